#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "engine/rendering/CCTexture2D.h"

#include <cstdint>
#include <string>
#include <unordered_map>

namespace orvel2d {

// The one place where picture files become textures: each file is read once, and its texture stays until it is removed.
// A wrapped copy of a file (its name and ".zrt") is taken in place of the file. Keys are full paths.
class CCTextureCache : public CCObject {
public:
    static CCTextureCache *sharedTextureCache();
    static void purgeSharedTextureCache();

    CCTexture2D *addImage(const char *path); // null when it can't be read
    CCTexture2D *addPVRImage(const char *path);
    // The texture cached under the key, or a new one from the image. Without a key nothing is cached and the texture is
    // the caller's to release.
    CCTexture2D *addUIImage(CCImage *image, const char *key);
    CCTexture2D *addPlainImage(const char *key, std::uint8_t channel); // 2 x 2 pixels, all four channels alike
    CCTexture2D *textureForKey(const char *key);
    void removeTextureForKey(const char *key);
    void removeUnusedTextures(); // those that nobody else holds

private:
    CCTexture2D *cached(const std::string &key) const;

    std::unordered_map<std::string, StrongRef<CCTexture2D>> m_textures;
};

} // namespace orvel2d
