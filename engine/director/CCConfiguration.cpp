/*
 * Collects facts about the build and the GL driver in one dictionary and answers typed questions
 * from it. The shared object is built on first use with the build settings; the driver's are added
 * by gatherGPUInfo, and until then the members behind the getters hold 0 and false. The getters
 * look at the stored object's class and fall back to the caller's default.
 */
#include "engine/director/CCConfiguration.h"

#include "engine/base/CCDictionary.h"
#include "engine/base/CCString.h"
#include "engine/base/CCValues.h"

#include <GLES2/gl2.h>

namespace orvel2d {

namespace {

CCConfiguration *s_sharedConfiguration = nullptr;

const char *glText(GLenum name) {
    // The driver may answer null, for instance without a current context, and neither CCString nor
    // string_view can be built from that.
    const auto *text = reinterpret_cast<const char *>(glGetString(name));
    return text ? text : "";
}

int glNumber(GLenum name) {
    // Starts at 0, because a failed query leaves the variable untouched.
    GLint number = 0;
    glGetIntegerv(name, &number);
    return number;
}

} // namespace

// Defined here, where CCDictionary is complete: the header only declares it, and destroying the
// StrongRef member calls its release.
CCConfiguration::CCConfiguration() = default;
CCConfiguration::~CCConfiguration() = default;

CCConfiguration *CCConfiguration::sharedConfiguration() {
    if (!s_sharedConfiguration) {
        s_sharedConfiguration = new CCConfiguration;
        s_sharedConfiguration->init();
    }
    return s_sharedConfiguration;
}

void CCConfiguration::purgeConfiguration() {
    // The shared pointer is cleared before the release, so the next sharedConfiguration call
    // builds a new object, which needs gatherGPUInfo again.
    if (CCConfiguration *configuration = std::exchange(s_sharedConfiguration, nullptr))
        configuration->release();
}

bool CCConfiguration::init() {
    m_settings = StrongRef<CCDictionary>::adopt(new CCDictionary);
    m_settings->setObject(CCString::create("orvel2d 2.2.6"), "orvel2d.x.version");
    m_settings->setObject(CCBool::create(false), "orvel2d.x.compiled_with_profiler");
    m_settings->setObject(CCBool::create(true), "orvel2d.x.compiled_with_gl_state_cache");
    return true;
}

void CCConfiguration::gatherGPUInfo() {
    m_settings->setObject(CCString::create(glText(GL_VENDOR)), "gl.vendor");
    m_settings->setObject(CCString::create(glText(GL_RENDERER)), "gl.renderer");
    m_settings->setObject(CCString::create(glText(GL_VERSION)), "gl.version");

    m_maxTextureSize = glNumber(GL_MAX_TEXTURE_SIZE);
    m_settings->setObject(CCInteger::create(m_maxTextureSize), "gl.max_texture_size");
    m_settings->setObject(CCInteger::create(glNumber(GL_MAX_COMBINED_TEXTURE_IMAGE_UNITS)), "gl.max_texture_units");
    m_settings->setObject(CCInteger::create(0), "gl.max_samples_allowed"); // the view has no multisampling

    const std::string_view extensions = glText(GL_EXTENSIONS);
    const auto note = [&](const char *key, const char *extension) {
        // A plain search for part of the list. Names given without their prefix match whichever
        // vendor's spelling the driver reports, such as GL_OES_vertex_array_object for
        // vertex_array_object.
        const bool supported = extensions.find(extension) != std::string_view::npos;
        m_settings->setObject(CCBool::create(supported), key);
        return supported;
    };
    m_supportsPVRTC = note("gl.supports_PVRTC", "GL_IMG_texture_compression_pvrtc");
    m_supportsBGRA8888 = note("gl.supports_BGRA8888", "texture_format_BGRA888");
    note("gl.supports_discard_framebuffer", "GL_EXT_discard_framebuffer");
    note("gl.supports_vertex_array_object", "vertex_array_object");
    m_supportsNPOT = true;
    m_settings->setObject(CCBool::create(true), "gl.supports_NPOT");
}

std::string CCConfiguration::dumpInfo() const {
    CCPrettyPrinter printer;
    m_settings->acceptVisitor(printer);
    return printer.getResult();
}

// The text belongs to the setting, so the pointer must not outlive it.
const char *CCConfiguration::getCString(const char *key, const char *defaultValue) const {
    const auto *text = m_settings->find<CCString>(key);
    return text ? text->getCString() : defaultValue;
}

// A number counts as another kind here: a CCInteger of 1 gives the default, while the text "1"
// gives true.
bool CCConfiguration::getBool(const char *key, bool defaultValue) const {
    CCObject *setting = m_settings->objectForKey(key);
    if (const auto *value = dynamic_cast<CCBool *>(setting))
        return value->getValue();
    if (const auto *text = dynamic_cast<CCString *>(setting))
        return text->boolValue();
    return defaultValue;
}

// The text "30" gives 30.0; a CCBool or CCFloat gives the default.
double CCConfiguration::getNumber(const char *key, double defaultValue) const {
    CCObject *setting = m_settings->objectForKey(key);
    if (const auto *value = dynamic_cast<CCDouble *>(setting))
        return value->getValue();
    if (const auto *value = dynamic_cast<CCInteger *>(setting))
        return value->getValue();
    if (const auto *text = dynamic_cast<CCString *>(setting))
        return text->doubleValue();
    return defaultValue;
}

} // namespace orvel2d
