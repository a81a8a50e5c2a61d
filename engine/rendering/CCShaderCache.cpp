/*
 * Holds the GLSL sources of the default programs, the table that pairs them with their attributes,
 * and the cache that builds them and hands them out. The first call of sharedShaderCache goes
 * through the whole table: each row is compiled, its attributes are bound, it is linked, its
 * uniforms are found and it is stored under its key. Later lookups only search the map. Building
 * calls GL, so a context has to be current at that first call.
 */
#include "engine/rendering/CCShaderCache.h"

#include <array>
#include <utility>

namespace orvel2d {

namespace {

// The lines that several of the sources share.
#define VERTEX_INPUTS "attribute vec4 a_position;\nattribute vec2 a_texCoord;\nattribute vec4 a_color;\n"
#define COLOR_AND_COORDINATE "varying lowp vec4 v_fragmentColor;\nvarying mediump vec2 v_texCoord;\n"
// Lowers the default precision that compileShader puts ahead of the source; texture coordinates
// are therefore declared mediump on their own.
#define FRAGMENT "precision lowp float;\n"
#define TEXTURE "uniform sampler2D CC_Texture0;\n"

constexpr char kPositionTextureColorVertex[] = VERTEX_INPUTS COLOR_AND_COORDINATE R"(
void main() {
    gl_Position = CC_MVPMatrix * a_position;
    v_fragmentColor = a_color;
    v_texCoord = a_texCoord;
})";

constexpr char kPositionTextureVertex[] = R"(
attribute vec4 a_position;
attribute vec2 a_texCoord;
varying mediump vec2 v_texCoord;
void main() {
    gl_Position = CC_MVPMatrix * a_position;
    v_texCoord = a_texCoord;
})";

constexpr char kPositionColorVertex[] = R"(
attribute vec4 a_position;
attribute vec4 a_color;
varying lowp vec4 v_fragmentColor;
void main() {
    gl_Position = CC_MVPMatrix * a_position;
    v_fragmentColor = a_color;
})";

constexpr char kPositionUniformColorVertex[] = R"(
attribute vec4 aVertex;
uniform vec4 u_color;
uniform float u_pointSize;
varying lowp vec4 v_fragmentColor;
void main() {
    gl_Position = CC_MVPMatrix * aVertex;
    gl_PointSize = u_pointSize;
    v_fragmentColor = u_color;
})";

// Multiplies the colour by its alpha before it is interpolated: (1, 0.5, 0, 0.5) goes on as (0.5,
// 0.25, 0, 0.5).
constexpr char kPositionLengthTextureColorVertex[] = VERTEX_INPUTS COLOR_AND_COORDINATE R"(
void main() {
    v_fragmentColor = vec4(a_color.rgb * a_color.a, a_color.a);
    v_texCoord = a_texCoord;
    gl_Position = CC_MVPMatrix * a_position;
})";

constexpr char kTextureTimesColor[] = FRAGMENT COLOR_AND_COORDINATE TEXTURE R"(
void main() {
    gl_FragColor = v_fragmentColor * texture2D(CC_Texture0, v_texCoord);
})";

constexpr char kAlphaTest[] = FRAGMENT COLOR_AND_COORDINATE TEXTURE R"(
uniform float CC_alpha_value;
void main() {
    vec4 texel = texture2D(CC_Texture0, v_texCoord);
    if (texel.a <= CC_alpha_value)
        discard;
    gl_FragColor = texel * v_fragmentColor;
})";

constexpr char kColor[] = FRAGMENT R"(
varying lowp vec4 v_fragmentColor;
void main() {
    gl_FragColor = v_fragmentColor;
})";

constexpr char kTexture[] = FRAGMENT TEXTURE R"(
varying mediump vec2 v_texCoord;
void main() {
    gl_FragColor = texture2D(CC_Texture0, v_texCoord);
})";

constexpr char kTextureTimesUniformColor[] = FRAGMENT TEXTURE R"(
varying mediump vec2 v_texCoord;
uniform vec4 u_color;
void main() {
    gl_FragColor = texture2D(CC_Texture0, v_texCoord) * u_color;
})";

// Takes only the alpha from the texture. GL samples the colour of a GL_ALPHA texture as black, so
// multiplying by the whole texel would lose the vertex colour.
constexpr char kAlphaTextureColor[] = FRAGMENT COLOR_AND_COORDINATE TEXTURE R"(
void main() {
    gl_FragColor = vec4(v_fragmentColor.rgb, v_fragmentColor.a * texture2D(CC_Texture0, v_texCoord).a);
})";

// Keeps the colour up to a distance of 1 from the coordinate (0, 0). At (0.6, 0), step(0.0, 0.4)
// is 1; at (1, 1) the length is about 1.41, the step gives 0 and the fragment is transparent
// black.
constexpr char kColorInUnitCircle[] = FRAGMENT COLOR_AND_COORDINATE R"(
void main() {
    gl_FragColor = v_fragmentColor * step(0.0, 1.0 - length(v_texCoord));
})";

// Both samplers read unit 0 after linking, and updateUniforms sets neither, so the drawing code
// has to point them at the units of picture and mask.
constexpr char kMaskedTexture[] = FRAGMENT COLOR_AND_COORDINATE R"(
uniform sampler2D u_texture;
uniform sampler2D u_mask;
void main() {
    vec4 texel = texture2D(u_texture, v_texCoord);
    vec4 mask = texture2D(u_mask, v_texCoord);
    gl_FragColor = v_fragmentColor * vec4(texel.rgb, mask.a * texel.a);
})";

struct Input {
    const char *name;
    GLuint index;
};
constexpr Input kPosition{kCCAttributeNamePosition, kCCVertexAttrib_Position};
constexpr Input kInputColor{kCCAttributeNameColor, kCCVertexAttrib_Color};
constexpr Input kTexCoord{kCCAttributeNameTexCoord, kCCVertexAttrib_TexCoords};

struct DefaultProgram {
    const char *key;
    const char *vertexSource;
    const char *fragmentSource;
    std::array<Input, 3> inputs; // those without a name are none
};

// Rows with fewer than three inputs are filled up with null names, which loadDefaultShader passes
// over. A name must match the attribute in the vertex source, hence `aVertex` in the one row whose
// source calls it that.
constexpr DefaultProgram kDefaultPrograms[] = {
    {kCCShader_PositionTextureColor,
     kPositionTextureColorVertex,
     kTextureTimesColor,
     {kPosition, kInputColor, kTexCoord}},
    {kCCShader_PositionTextureColorAlphaTest,
     kPositionTextureColorVertex,
     kAlphaTest,
     {kPosition, kInputColor, kTexCoord}},
    {kCCShader_PositionColor, kPositionColorVertex, kColor, {kPosition, kInputColor}},
    {kCCShader_PositionTexture, kPositionTextureVertex, kTexture, {kPosition, kTexCoord}},
    {kCCShader_PositionTexture_uColor, kPositionTextureVertex, kTextureTimesUniformColor, {kPosition, kTexCoord}},
    {kCCShader_PositionTextureA8Color,
     kPositionTextureColorVertex,
     kAlphaTextureColor,
     {kPosition, kInputColor, kTexCoord}},
    {kCCShader_Position_uColor, kPositionUniformColorVertex, kColor, {{{"aVertex", kCCVertexAttrib_Position}}}},
    {kCCShader_PositionLengthTextureColor,
     kPositionLengthTextureColorVertex,
     kColorInUnitCircle,
     {kPosition, kTexCoord, kInputColor}},
    {kCCShader_ControlSwitch, kPositionTextureColorVertex, kMaskedTexture, {kPosition, kInputColor, kTexCoord}},
};

CCShaderCache *s_sharedShaderCache = nullptr;

} // namespace

CCShaderCache *CCShaderCache::sharedShaderCache() {
    if (!s_sharedShaderCache) {
        s_sharedShaderCache = new CCShaderCache;
        s_sharedShaderCache->init();
    }
    return s_sharedShaderCache;
}

void CCShaderCache::purgeSharedShaderCache() {
    // The pointer is cleared before the release, so a later call of sharedShaderCache builds a new
    // cache.
    if (s_sharedShaderCache)
        std::exchange(s_sharedShaderCache, nullptr)->release();
}

bool CCShaderCache::init() {
    loadDefaultShaders();
    return true;
}

void CCShaderCache::loadDefaultShaders() {
    for (std::size_t type = 0; type < std::size(kDefaultPrograms); ++type) {
        const auto program = StrongRef<CCGLProgram>::adopt(new CCGLProgram);
        loadDefaultShader(program, type);
        m_programs[kDefaultPrograms[type].key] = program;
    }
    // Both programs have to be in the map by now, so this can't move ahead of the loop.
    programForKey(kCCShader_PositionTextureColor)->setUntinted(programForKey(kCCShader_PositionTexture));
}

void CCShaderCache::loadDefaultShader(CCGLProgram *program, unsigned type) {
    if (type >= std::size(kDefaultPrograms))
        return;
    const DefaultProgram &source = kDefaultPrograms[type];
    program->initWithVertexShaderByteArray(source.vertexSource, source.fragmentSource);
    // Has to stay between init and link: the program must exist, and GL fixes the attribute
    // indexes when it links.
    for (const Input &input : source.inputs)
        if (input.name)
            program->addAttribute(input.name, input.index);
    program->link();
    program->updateUniforms();
}

CCGLProgram *CCShaderCache::programForKey(std::string_view key) {
    auto found = m_programs.find(key);
    return found == m_programs.end() ? nullptr : found->second.get();
}

} // namespace orvel2d
