/*
 * Keeps the engine's default shader programs and gives them out by key. The shared cache builds
 * them all when it is first asked for, and programForKey then only looks them up. The cache holds
 * references to its programs and programForKey returns a plain pointer, so a caller that keeps one
 * beyond a purge needs a reference of its own.
 */
#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "engine/rendering/CCGLProgram.h"

#include <map>
#include <string>
#include <string_view>

namespace orvel2d {

inline constexpr char kCCShader_PositionTextureColor[] = "ShaderPositionTextureColor";
inline constexpr char kCCShader_PositionTextureColorAlphaTest[] = "ShaderPositionTextureColorAlphaTest";
inline constexpr char kCCShader_PositionColor[] = "ShaderPositionColor";
inline constexpr char kCCShader_PositionTexture[] = "ShaderPositionTexture";
inline constexpr char kCCShader_PositionTexture_uColor[] = "ShaderPositionTexture_uColor";
inline constexpr char kCCShader_PositionTextureA8Color[] = "ShaderPositionTextureA8Color";
inline constexpr char kCCShader_Position_uColor[] = "ShaderPosition_uColor";
inline constexpr char kCCShader_PositionLengthTextureColor[] = "ShaderPositionLengthTextureColor";
inline constexpr char kCCShader_ControlSwitch[] = "Shader_ControlSwitch";

// The default shader programs by name, built at first use.
class CCShaderCache : public CCObject {
public:
    static CCShaderCache *sharedShaderCache();
    static void purgeSharedShaderCache();

    bool init();
    void loadDefaultShaders();
    CCGLProgram *programForKey(std::string_view key); // null when there is none

private:
    void loadDefaultShader(CCGLProgram *program, unsigned type);

    // std::less<> lets programForKey search with a string_view without making a string of it.
    std::map<std::string, StrongRef<CCGLProgram>, std::less<>> m_programs;
};

} // namespace orvel2d
