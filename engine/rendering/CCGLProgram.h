#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "engine/rendering/ccGLStateCache.h"

#include <array>
#include <cstddef>
#include <span>
#include <vector>

namespace orvel2d {

inline constexpr char kCCAttributeNamePosition[] = "a_position";
inline constexpr char kCCAttributeNameColor[] = "a_color";
inline constexpr char kCCAttributeNameTexCoord[] = "a_texCoord";

// The uniforms that the engine fills by itself.
enum {
    kCCUniformPMatrix,
    kCCUniformMVMatrix,
    kCCUniformMVPMatrix,
    kCCUniformTime,
    kCCUniformSinTime,
    kCCUniformCosTime,
    kCCUniformRandom01,
    kCCUniformSampler,
    kCCUniform_MAX
};

struct UniformValue {
    GLint location;
    GLenum type; // as the GL names it
    std::vector<std::byte> bytes;

    bool operator==(const UniformValue &) const = default;
};

// One linked shader program. It remembers what was last sent to each uniform and sends only what changed.
// Order of use: init, addAttribute, link, updateUniforms; then `use` before any uniform is set.
class CCGLProgram : public CCObject {
public:
    CCGLProgram() = default;
    CCGLProgram(const CCGLProgram &) = delete;
    CCGLProgram &operator=(const CCGLProgram &) = delete;
    ~CCGLProgram() override;

    bool initWithVertexShaderByteArray(const char *vertexSource, const char *fragmentSource);
    void addAttribute(const char *name, GLuint index);
    bool link();
    void updateUniforms();
    void use();
    static CCGLProgram *current(); // the one used last
    GLuint getProgram() const { return m_program; }
    // Draws white vertices just as this one does, for less; without such a program, this one.
    CCGLProgram *untinted() { return m_untinted ? m_untinted.get() : this; }
    void setUntinted(CCGLProgram *program) { m_untinted = program; }
    // Whether it shows a texture as it is, but for the tint: what is opaque stays so.
    bool onlyTints() const { return m_untinted; }
    GLint getUniformLocation(const char *name) const { return glGetUniformLocation(m_program, name); }

    // A location of -1 is a uniform that the program doesn't have, and is skipped.
    void setUniformLocationWith1i(GLint location, GLint value);
    void setUniformLocationWith1f(GLint location, GLfloat value);
    void setUniformLocationWith4f(GLint location, GLfloat x, GLfloat y, GLfloat z, GLfloat w);
    void setUniformLocationWith4fv(GLint location, const GLfloat *values, unsigned count);
    void setUniformLocationWithMatrix4fv(GLint location, const GLfloat *values, unsigned count);
    int textures() const { return m_textures; } // that it reads at once
    void setUniformsForBuiltins();              // both of these
    void setMatrices();                         // from the matrix stacks
    void setMoment();                           // time, from the director's frames, and random numbers

    // All that was set beside the matrices. What is painted later than it was drawn takes it along, and sends it then.
    const std::vector<UniformValue> &uniforms() const { return m_set; }
    void send(const std::vector<UniformValue> &uniforms);

    // Remembers the bytes; true when they differ from those last sent.
    bool updateUniformLocation(GLint location, const void *bytes, std::size_t size);

private:
    bool compileShader(GLuint &shader, GLenum type, const char *source);
    void setTime();
    void set(GLint location, GLenum type, std::span<const std::byte> value);
    void send(GLint location, GLenum type, std::span<const std::byte> value);

    GLuint m_program = 0;
    GLuint m_vertexShader = 0;
    GLuint m_fragmentShader = 0;
    std::array<GLint, kCCUniform_MAX> m_uniforms{};
    std::vector<UniformValue> m_set;
    std::vector<UniformValue> m_sent;
    int m_textures = 0;
    bool m_usesTime = false;
    StrongRef<CCGLProgram> m_untinted;
};

} // namespace orvel2d
