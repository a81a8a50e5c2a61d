/*
 * Turns picture files and images in memory into textures and keeps them in a map from path to
 * texture. A request looks in the map first; on a miss the file is read, unwrapped if it is a
 * wrapped copy, decoded, uploaded and then stored. The map holds a reference to what it stores,
 * and the pointers handed out are plain ones, so a caller that wants a texture to survive its
 * removal has to retain it.
 */
#include "engine/rendering/CCTextureCache.h"

#include "engine/base/CCLog.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/CCImage.h"

#include <array>
#include <cstdint>
#include <cstring>
#include <span>
#include <utility>

namespace orvel2d {

namespace {

CCTextureCache *s_sharedTextureCache = nullptr;

std::string fullPath(const char *name) {
    return CCFileUtils::sharedFileUtils()->fullPathForFilename(name);
}

// By the name, wherever in it the ending stands; the bytes tell the rest.
CCImageFormat formatOf(const char *path) {
    constexpr std::pair<const char *, CCImageFormat> kEndings[] = {{".png", kCCImageFormatPNG},
                                                                   {".jpg", kCCImageFormatJPEG},
                                                                   {".jpeg", kCCImageFormatJPEG},
                                                                   {".tif", kCCImageFormatTIFF}};
    // The first hit in the table's order wins, whatever the case of the letters: "a.jpg.png" is
    // taken for a PNG.
    for (const auto &[ending, format] : kEndings)
        if (strcasestr(path, ending))
            return format;
    return kCCImageFormatUnknown;
}

// A wrapper is 16 bytes, the picture file and a trailer as long as the last of the 16 says. Nothing for a damaged one.
std::span<const std::uint8_t> unwrap(std::span<const std::uint8_t> file) {
    constexpr std::size_t kHeader = 16;
    constexpr std::size_t kLongestTrailer = 127;
    if (file.size() < kHeader)
        return {};
    const std::size_t trailer = file[kHeader - 1];
    // Checked before the subtraction below, which would wrap around otherwise. For a file of 1000
    // bytes whose 16th byte is 24, the picture is the 960 bytes from offset 16 on.
    if (trailer > kLongestTrailer || kHeader + trailer > file.size())
        return {};
    return file.subspan(kHeader, file.size() - kHeader - trailer);
}

StrongRef<CCTexture2D> readTexture(const std::string &path, bool wrapped, CCImageFormat format) {
    unsigned long size = 0;
    const auto bytes = CCFileUtils::sharedFileUtils()->getFileData(path, "rb", &size);
    std::span<const std::uint8_t> picture(bytes.get(), bytes ? size : 0);
    if (wrapped)
        picture = unwrap(picture);
    // One for all files: fresh memory for each backdrop would cost more than its decoding.
    static const auto s_image = StrongRef<CCImage>::adopt(new CCImage);
    auto texture = StrongRef<CCTexture2D>::adopt(new CCTexture2D);
    if (s_image->initWithImageData(picture.data(), picture.size(), format) && texture->initWithImage(s_image))
        return texture;
    // Only bytes that were read but couldn't be used are reported here; a file that gave no bytes
    // just yields null.
    if (bytes)
        CCLogError("The picture %s is damaged, or too large", path.c_str());
    return nullptr;
}

} // namespace

CCTextureCache *CCTextureCache::sharedTextureCache() {
    if (!s_sharedTextureCache)
        s_sharedTextureCache = new CCTextureCache;
    return s_sharedTextureCache;
}

void CCTextureCache::purgeSharedTextureCache() {
    // The pointer is cleared before the release, so a call to sharedTextureCache while the old
    // cache is being destroyed makes a new one instead of returning the dying one.
    if (s_sharedTextureCache)
        std::exchange(s_sharedTextureCache, nullptr)->release();
}

CCTexture2D *CCTextureCache::addImage(const char *path) {
    if (!path || !*path)
        return nullptr;
    const std::string plain = fullPath(path);
    if (CCTexture2D *texture = cached(plain)) // without asking the disk for the other file each time
        return texture;
    const std::string wrapper = fullPath((std::string(path) + ".zrt").c_str());
    const bool wrapped = CCFileUtils::sharedFileUtils()->isFileExist(wrapper);
    // The key is the path of the file that is really read: for "hero.png" with a wrapped copy
    // beside it, the full path of "hero.png.zrt".
    const std::string &key = wrapped ? wrapper : plain;
    if (CCTexture2D *texture = cached(key))
        return texture;
    if (strcasestr(path, ".pvr"))
        return addPVRImage(key.c_str());
    // The format comes from the name that was asked for. A failure isn't stored, so the next
    // request tries the file again.
    const StrongRef<CCTexture2D> texture = readTexture(key, wrapped, formatOf(path));
    if (texture)
        m_textures[key] = texture;
    return texture;
}

CCTexture2D *CCTextureCache::addPVRImage(const char *path) {
    if (CCTexture2D *texture = cached(path))
        return texture;
    CCTexture2D *texture = createWith<CCTexture2D>(&CCTexture2D::initWithPVRFile, fullPath(path).c_str());
    if (texture)
        m_textures[path] = texture;
    return texture;
}

CCTexture2D *CCTextureCache::addUIImage(CCImage *image, const char *key) {
    if (CCTexture2D *texture = textureForKey(key))
        return texture;
    auto *texture = new CCTexture2D;
    texture->initWithImage(image); // one that is too large stays empty, and shows nothing
    if (key) {
        m_textures[fullPath(key)] = texture;
        // The map has its own reference by now; this gives up the one from new, and leaves the
        // caller a texture it doesn't have to release.
        texture->autorelease();
    }
    return texture;
}

CCTexture2D *CCTextureCache::addPlainImage(const char *key, std::uint8_t channel) {
    if (CCTexture2D *texture = cached(key))
        return texture;
    // 2 x 2 pixels of four channels with 8 bits each are 16 bytes.
    std::array<std::uint8_t, 16> pixels;
    pixels.fill(channel);
    const auto image = StrongRef<CCImage>::adopt(new CCImage());
    image->initWithImageData(pixels.data(), pixels.size(), kCCImageFormatRawData, 2, 2, 8);
    return addUIImage(image, key);
}

CCTexture2D *CCTextureCache::textureForKey(const char *key) {
    return key ? cached(fullPath(key)) : nullptr;
}

void CCTextureCache::removeTextureForKey(const char *key) {
    // Drops the cache's reference only: the texture lives on while somebody else holds it.
    if (key)
        m_textures.erase(fullPath(key));
}

void CCTextureCache::removeUnusedTextures() {
    // A count of 1 is the map's own reference.
    std::erase_if(m_textures, [](const auto &entry) { return entry.second->retainCount() == 1; });
}

CCTexture2D *CCTextureCache::cached(const std::string &key) const {
    const auto found = m_textures.find(key);
    return found == m_textures.end() ? nullptr : found->second.get();
}

} // namespace orvel2d
