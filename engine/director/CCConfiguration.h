#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

#include <string>

namespace orvel2d {

class CCDictionary;

// What the engine was built with and what the GL driver can do, as members and as settings by name.
class CCConfiguration : public CCObject {
public:
    static CCConfiguration *sharedConfiguration();
    static void purgeConfiguration();

    CCConfiguration();
    ~CCConfiguration() override;

    bool init();
    void gatherGPUInfo(); // needs a current GL context
    std::string dumpInfo() const;

    int getMaxTextureSize() const { return m_maxTextureSize; }
    bool supportsNPOT() const { return m_supportsNPOT; }
    bool supportsPVRTC() const { return m_supportsPVRTC; }
    bool supportsBGRA8888() const { return m_supportsBGRA8888; }

    // A setting that is missing or of another kind gives the default.
    const char *getCString(const char *key, const char *defaultValue = nullptr) const;
    bool getBool(const char *key, bool defaultValue = false) const;
    double getNumber(const char *key, double defaultValue = 0) const;

private:
    StrongRef<CCDictionary> m_settings;
    int m_maxTextureSize = 0;
    bool m_supportsPVRTC = false;
    bool m_supportsNPOT = false;
    bool m_supportsBGRA8888 = false;
};

} // namespace orvel2d
