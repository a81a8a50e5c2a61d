/*
 * Builds a shader program from two sources, looks up its uniforms and feeds them values with as
 * few GL calls as it can. The setters record a value in m_set and pass it to `send`, which
 * compares it with m_sent and calls GL only on a difference. Matrices and the sampler unit go
 * straight to `send` and so stay out of m_set. GL uniform calls act on the program in use, so
 * `use` has to come before a value is sent. A source that fails to compile or a program that fails
 * to link ends the process.
 */
#include "engine/rendering/CCGLProgram.h"

#include "engine/director/CCDirector.h"
#include "engine/matrix/matrixStack.h"
#include "platform/Chance.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <string>

namespace orvel2d {

namespace {

// In the order of the kCCUniform enum, since updateUniforms stores each location at the index of
// its name. CC_Texture0 is looked up too but not declared in the header below: a source that
// samples it declares it itself.
constexpr const char *kBuiltinNames[kCCUniform_MAX] = {"CC_PMatrix", "CC_MVMatrix", "CC_MVPMatrix", "CC_Time",
                                                       "CC_SinTime", "CC_CosTime",  "CC_Random01",  "CC_Texture0"};

// Goes before the source in both stages. A uniform declared here that a program doesn't use isn't
// active in it, so its location comes back as -1 and nothing is sent to it.
constexpr char kBuiltinHeader[] = "uniform mat4 CC_PMatrix;\n"
                                  "uniform mat4 CC_MVMatrix;\n"
                                  "uniform mat4 CC_MVPMatrix;\n"
                                  "uniform vec4 CC_Time;\n"
                                  "uniform vec4 CC_SinTime;\n"
                                  "uniform vec4 CC_CosTime;\n"
                                  "uniform vec4 CC_Random01;\n"
                                  "//CC INCLUDES END\n\n";

// The programs are the engine's own: one that the driver refuses leaves nothing to go on with.
[[noreturn]] void refuse(const char *step, const std::string &driverText) {
    std::fprintf(stderr, "A shader program does not %s: %s\n", step, driverText.c_str());
    std::abort();
}

// Serves shaders and programs alike, as their GL query functions have the same form. The reported
// length counts the closing zero and the written one doesn't: for a log of 20 characters the text
// is first 21 long, then cut to 20.
template <class GetLength, class GetLog>
std::string infoLog(GLuint object, GetLength getLength, GetLog getLog) {
    GLint length = 0;
    getLength(object, GL_INFO_LOG_LENGTH, &length);
    std::string text(length, '\0');
    getLog(object, length, &length, text.data());
    text.resize(length);
    return text;
}

// An array of samplers is one active uniform whose size is its number of elements, so an active
// sampler2D[3] adds 3. The name isn't wanted: the buffer has room for its closing zero alone.
int countSamplers(GLuint program) {
    GLint uniforms = 0, samplers = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &uniforms);
    for (GLint i = 0; i < uniforms; ++i) {
        GLint size = 0;
        GLenum type = 0;
        char name[1];
        glGetActiveUniform(program, GLuint(i), sizeof name, nullptr, &size, &type, name);
        if (type == GL_SAMPLER_2D)
            samplers += size;
    }
    return samplers;
}

// False where it is there already.
bool store(std::vector<UniformValue> &values, GLint location, GLenum type, std::span<const std::byte> bytes) {
    auto value = std::ranges::find(values, location, &UniformValue::location);
    // A new entry starts without bytes and gets them below, as a changed one does. Inserting may
    // move the storage, so the iterator is taken anew from `insert`.
    if (value == values.end())
        value = values.insert(value, {location, type, {}});
    else if (std::ranges::equal(value->bytes, bytes))
        return false;
    value->bytes.assign(bytes.begin(), bytes.end());
    return true;
}

} // namespace

// Not an owner: the destructor clears it, so that `current` doesn't return a deleted program.
static CCGLProgram *s_current = nullptr;

CCGLProgram::~CCGLProgram() {
    if (s_current == this)
        s_current = nullptr;
    if (m_program != 0)
        ccGLDeleteProgram(m_program);
}

// Linking waits, because attribute indexes are bound in between. Both lists are emptied, as a new
// program has received none of the values they hold.
bool CCGLProgram::initWithVertexShaderByteArray(const char *vertexSource, const char *fragmentSource) {
    m_program = glCreateProgram();
    m_set.clear();
    m_sent.clear();
    if (compileShader(m_vertexShader, GL_VERTEX_SHADER, vertexSource))
        glAttachShader(m_program, m_vertexShader);
    if (compileShader(m_fragmentShader, GL_FRAGMENT_SHADER, fragmentSource))
        glAttachShader(m_program, m_fragmentShader);
    return true;
}

bool CCGLProgram::compileShader(GLuint &shader, GLenum type, const char *source) {
    if (!source)
        return false;
    // GLSL ES gives fragment shaders no default precision for floats, and the header declares
    // float uniforms, so this statement has to come first. A later one in the source overrides it
    // from there on.
    const char *precision = type == GL_VERTEX_SHADER ? "precision highp float;\n" : "precision mediump float;\n";
    const char *sources[] = {precision, kBuiltinHeader, source};
    shader = glCreateShader(type);
    glShaderSource(shader, std::size(sources), sources, nullptr);
    glCompileShader(shader);
    GLint compiled = GL_FALSE;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (!compiled)
        refuse("compile", infoLog(shader, glGetShaderiv, glGetShaderInfoLog));
    return true;
}

void CCGLProgram::use() {
    s_current = this;
    ccGLUseProgram(m_program);
}

CCGLProgram *CCGLProgram::current() {
    return s_current;
}

// GL applies the index at the next link, so a call after `link` has no effect on the program as
// linked.
void CCGLProgram::addAttribute(const char *name, GLuint index) {
    glBindAttribLocation(m_program, index, name);
}

bool CCGLProgram::link() {
    glLinkProgram(m_program);
    GLint linked = GL_FALSE;
    glGetProgramiv(m_program, GL_LINK_STATUS, &linked);
    if (!linked)
        refuse("link", infoLog(m_program, glGetProgramiv, glGetProgramInfoLog));
    for (GLuint *shader : {&m_vertexShader, &m_fragmentShader}) {
        // A shader still attached is only marked for deletion and goes with the program. GL
        // ignores the 0 of a stage that had no source.
        glDeleteShader(*shader);
        *shader = 0;
    }
    return true;
}

void CCGLProgram::updateUniforms() {
    std::transform(std::begin(kBuiltinNames), std::end(kBuiltinNames), m_uniforms.begin(),
                   [this](const char *name) { return getUniformLocation(name); });
    m_usesTime =
        m_uniforms[kCCUniformTime] != -1 || m_uniforms[kCCUniformSinTime] != -1 || m_uniforms[kCCUniformCosTime] != -1;
    m_textures = countSamplers(m_program);
    use();
    const GLint unit = 0;
    send(m_uniforms[kCCUniformSampler], GL_INT, std::as_bytes(std::span(&unit, 1)));
}

bool CCGLProgram::updateUniformLocation(GLint location, const void *bytes, std::size_t size) {
    // The bytes count as sent from here on, so a caller that gets true must pass them to GL
    // itself. GL_NONE will do as the type because only the bytes in m_sent are compared.
    return location >= 0 && store(m_sent, location, GL_NONE, {static_cast<const std::byte *>(bytes), size});
}

void CCGLProgram::set(GLint location, GLenum type, std::span<const std::byte> value) {
    // Kept apart from m_sent: replaying an older list through `send` changes what GL holds, but
    // not what was set on this program.
    if (location >= 0)
        store(m_set, location, type, value);
    send(location, type, value);
}

void CCGLProgram::send(GLint location, GLenum type, std::span<const std::byte> value) {
    if (!updateUniformLocation(location, value.data(), value.size()))
        return;
    // Counts come from the byte size: 32 bytes of GL_FLOAT_VEC4 are 2 vectors, 128 bytes of
    // matrices are 2 matrices. A type other than the three tested is taken for a matrix.
    const auto *floats = reinterpret_cast<const GLfloat *>(value.data());
    if (type == GL_INT)
        glUniform1iv(location, 1, reinterpret_cast<const GLint *>(value.data()));
    else if (type == GL_FLOAT)
        glUniform1fv(location, 1, floats);
    else if (type == GL_FLOAT_VEC4)
        glUniform4fv(location, GLsizei(value.size() / (4 * sizeof(GLfloat))), floats);
    else
        glUniformMatrix4fv(location, GLsizei(value.size() / sizeof(kmMat4)), GL_FALSE, floats);
}

void CCGLProgram::send(const std::vector<UniformValue> &uniforms) {
    for (const auto &[location, type, bytes] : uniforms)
        send(location, type, bytes);
}

void CCGLProgram::setUniformLocationWith1i(GLint location, GLint value) {
    set(location, GL_INT, std::as_bytes(std::span(&value, 1)));
}

void CCGLProgram::setUniformLocationWith1f(GLint location, GLfloat value) {
    set(location, GL_FLOAT, std::as_bytes(std::span(&value, 1)));
}

void CCGLProgram::setUniformLocationWith4f(GLint location, GLfloat x, GLfloat y, GLfloat z, GLfloat w) {
    const GLfloat values[] = {x, y, z, w};
    setUniformLocationWith4fv(location, values, 1);
}

void CCGLProgram::setUniformLocationWith4fv(GLint location, const GLfloat *values, unsigned count) {
    set(location, GL_FLOAT_VEC4, std::as_bytes(std::span(values, count * 4)));
}

void CCGLProgram::setUniformLocationWithMatrix4fv(GLint location, const GLfloat *values, unsigned count) {
    set(location, GL_FLOAT_MAT4, std::as_bytes(std::span(values, count * 16)));
}

void CCGLProgram::setUniformsForBuiltins() {
    setMatrices();
    setMoment();
}

void CCGLProgram::setMatrices() {
    kmMat4 projection, modelView, both;
    kmGLGetMatrix(KM_GL_PROJECTION, &projection);
    kmGLGetMatrix(KM_GL_MODELVIEW, &modelView);
    const auto sendMatrix = [this](int uniform, const kmMat4 &matrix) {
        send(m_uniforms[uniform], GL_FLOAT_MAT4, std::as_bytes(std::span(matrix.mat)));
    };
    sendMatrix(kCCUniformPMatrix, projection);
    sendMatrix(kCCUniformMVMatrix, modelView);
    // The check saves the multiplication; `send` would skip a location of -1 anyway.
    if (m_uniforms[kCCUniformMVPMatrix] != -1)
        sendMatrix(kCCUniformMVPMatrix, *kmMat4Multiply(&both, &projection, &modelView));
}

void CCGLProgram::setMoment() {
    if (m_usesTime)
        setTime();
    if (m_uniforms[kCCUniformRandom01] != -1) {
        using platform::Chance::fraction;
        const GLfloat values[] = {fraction(), fraction(), fraction(), fraction()};
        setUniformLocationWith4fv(m_uniforms[kCCUniformRandom01], values, 1);
    }
}

// Only the last part of the sine and cosine vectors is one; the others are the time at several speeds.
void CCGLProgram::setTime() {
    const CCDirector *director = CCDirector::sharedDirector();
    // With 120 frames at an interval of 1/60, t is 2 and CC_Time becomes (0.2, 2, 4, 8). Time
    // follows the frame count, not a clock.
    const float t = director->getTotalFrames() * director->getAnimationInterval();
    setUniformLocationWith4f(m_uniforms[kCCUniformTime], t / 10, t, t + t, t * 4);
    setUniformLocationWith4f(m_uniforms[kCCUniformSinTime], t * 0.125f, t * 0.25f, t * 0.5f, std::sin(t));
    setUniformLocationWith4f(m_uniforms[kCCUniformCosTime], t * 0.125f, t * 0.25f, t * 0.5f, std::cos(t));
}

} // namespace orvel2d
