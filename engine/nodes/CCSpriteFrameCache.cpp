/*
 * Turns sprite sheets into named frames and finds them again by name or alias. A sheet is read
 * into a dictionary, its picture is found or given by the caller, and
 * addSpriteFramesWithDictionary has FrameReader build frames for the names not yet known. Aliases
 * are kept apart and hold only the name of their frame. The names of loaded sheets are remembered
 * to skip a second load, and removing a sheet by file name forgets that name too.
 */
#include "engine/nodes/CCSpriteFrameCache.h"

#include "engine/base/CCArray.h"
#include "engine/base/CCDictionary.h"
#include "engine/base/CCLog.h"
#include "engine/base/CCString.h"
#include "engine/files/CCFileUtils.h"
#include "engine/nodes/CCSpriteFrame.h"
#include "engine/rendering/CCTextureCache.h"

#include <cmath>
#include <filesystem>

namespace orvel2d {

namespace {

StrongRef<CCSpriteFrameCache> s_cache;

StrongRef<CCDictionary> readSheet(const char *sheet) {
    const std::string path = CCFileUtils::sharedFileUtils()->fullPathForFilename(sheet);
    return StrongRef<CCDictionary>::adopt(CCDictionary::loadFromFile(path.c_str()));
}

// Empty for a sheet that names no picture and has no extension of its own to replace.
std::string texturePath(const CCDictionary &sheet, const std::string &sheetName) {
    // The name given in the sheet comes first and is taken relative to the sheet; otherwise
    // ui.plist leads to ui.png.
    if (const auto *metadata = sheet.find<CCDictionary>("metadata")) {
        const std::string &name = metadata->valueForKey("textureFileName")->str();
        if (!name.empty())
            return CCFileUtils::sharedFileUtils()->fullPathFromRelativeFile(name, sheetName);
    }
    std::filesystem::path path = sheetName;
    return path.has_extension() ? path.replace_extension(".png").string() : "";
}

// Reads one frame of a sheet. The formats say the same in different words.
class FrameReader {
public:
    FrameReader(const CCDictionary &frame, int format) : m_frame(frame), m_format(format) {}

    // Format 0 has single numbers and no rotation, 1 and 2 have their geometry as text, with
    // rotation read only for 2, and 3 uses other keys. Null means an unknown format.
    CCSpriteFrame *read(CCTexture2D *texture) const {
        switch (m_format) {
        case 0:
            return CCSpriteFrame::createWithTexture(
                texture, CCRect(number("x"), number("y"), number("width"), number("height")), false,
                CCPoint(number("offsetX"), number("offsetY")),
                CCSize(std::abs(integer("originalWidth")), std::abs(integer("originalHeight"))));
        case 1:
        case 2:
            return CCSpriteFrame::createWithTexture(texture, CCRectFromString(text("frame")),
                                                    m_format == 2 && flag("rotated"), CCPointFromString(text("offset")),
                                                    CCSizeFromString(text("sourceSize")));
        case 3: {
            // The size comes from spriteSize; only the origin of textureRect is used.
            const CCSize size = CCSizeFromString(text("spriteSize"));
            const CCPoint origin = CCRectFromString(text("textureRect")).origin;
            return CCSpriteFrame::createWithTexture(texture, CCRect(origin.x, origin.y, size.width, size.height),
                                                    flag("textureRotated"), CCPointFromString(text("spriteOffset")),
                                                    CCSizeFromString(text("spriteSourceSize")));
        }
        default:
            return nullptr;
        }
    }

private:
    // Dereferenced unchecked: this counts on valueForKey to answer with an object for a missing
    // key too.
    const CCString &value(const char *key) const { return *m_frame.valueForKey(key); }
    const char *text(const char *key) const { return value(key).getCString(); }
    float number(const char *key) const { return value(key).floatValue(); }
    int integer(const char *key) const { return value(key).intValue(); }
    bool flag(const char *key) const { return value(key).boolValue(); }

    // Only a reference, so the dictionary must outlive the reader.
    const CCDictionary &m_frame;
    int m_format;
};

} // namespace

CCSpriteFrameCache *CCSpriteFrameCache::sharedSpriteFrameCache() {
    if (!s_cache) {
        s_cache = StrongRef<CCSpriteFrameCache>::adopt(new CCSpriteFrameCache());
        s_cache->init();
    }
    return s_cache;
}

void CCSpriteFrameCache::purgeSharedSpriteFrameCache() {
    // The next call of sharedSpriteFrameCache makes an empty cache; frames live on only where
    // others hold them.
    s_cache = nullptr;
}

CCSpriteFrameCache::~CCSpriteFrameCache() = default;

bool CCSpriteFrameCache::init() {
    m_spriteFrames = StrongRef<CCDictionary>::adopt(new CCDictionary());
    m_spriteFrameAliases = StrongRef<CCDictionary>::adopt(new CCDictionary());
    m_loadedFileNames.clear();
    return true;
}

void CCSpriteFrameCache::addSpriteFramesWithFile(const char *sheet) {
    if (m_loadedFileNames.contains(sheet))
        return;
    const StrongRef<CCDictionary> dictionary = readSheet(sheet);
    if (!dictionary)
        return;
    const std::string path = texturePath(*dictionary, sheet);
    CCTexture2D *texture = path.empty() ? nullptr : CCTextureCache::sharedTextureCache()->addImage(path.c_str());
    if (!texture) {
        CCLogError("The picture of the sprite sheet %s cannot be loaded", sheet);
        return;
    }
    addSpriteFramesWithDictionary(dictionary, texture);
    // Noted only after success, so a sheet whose picture failed can be tried again.
    m_loadedFileNames.insert(sheet);
}

void CCSpriteFrameCache::addSpriteFramesWithFile(const char *sheet, const char *textureFileName) {
    // The picture is fetched before the sheet is looked up among the loaded ones; without it
    // nothing is read.
    if (CCTexture2D *texture = CCTextureCache::sharedTextureCache()->addImage(textureFileName))
        addSpriteFramesWithFile(sheet, texture);
}

void CCSpriteFrameCache::addSpriteFramesWithFile(const char *sheet, CCTexture2D *texture) {
    if (m_loadedFileNames.contains(sheet))
        return;
    if (const StrongRef<CCDictionary> dictionary = readSheet(sheet)) {
        addSpriteFramesWithDictionary(dictionary, texture);
        m_loadedFileNames.insert(sheet);
    }
}

void CCSpriteFrameCache::addSpriteFramesWithDictionary(CCDictionary *sheet, CCTexture2D *texture) {
    const auto *metadata = sheet->find<CCDictionary>("metadata");
    const auto *frames = sheet->find<CCDictionary>("frames");
    // A sheet without metadata counts as format 0.
    const int format = metadata ? metadata->valueForKey("format")->intValue() : 0;
    if (!frames)
        return;
    for (CCDictElement *element : *frames) {
        const char *name = element->getStrKey();
        const auto *description = dynamic_cast<CCDictionary *>(element->getObject());
        // A name already present keeps its frame, and the aliases of the skipped entry are not
        // read either.
        if (!description || m_spriteFrames->objectForKey(name))
            continue;
        CCSpriteFrame *frame = FrameReader(*description, format).read(texture);
        if (!frame) {
            CCLogError("Sprite sheets of format %d are unknown; its frames are left out", format);
            // The format holds for the whole sheet, so the first failure ends the loop.
            return;
        }
        m_spriteFrames->setObject(frame, name);
        if (format == 3)
            addAliases(*description, name);
    }
}

void CCSpriteFrameCache::addAliases(const CCDictionary &frame, const char *name) {
    const auto *aliases = frame.find<CCArray>("aliases");
    if (!aliases)
        return;
    // One string serves all aliases of the frame; spriteFrameByName looks its text up again.
    const auto target = StrongRef<CCString>::adopt(new CCString(name));
    for (CCObject *object : *aliases)
        if (const auto *alias = dynamic_cast<CCString *>(object))
            m_spriteFrameAliases->setObject(target, alias->str());
}

void CCSpriteFrameCache::removeSpriteFramesFromFile(const char *sheet) {
    // The sheet is read again to learn which names to remove. Its file name is forgotten even if
    // that fails, so the sheet can be loaded anew.
    if (const StrongRef<CCDictionary> dictionary = readSheet(sheet))
        removeSpriteFramesFromDictionary(dictionary);
    m_loadedFileNames.erase(sheet);
}

void CCSpriteFrameCache::removeSpriteFramesFromDictionary(CCDictionary *sheet) {
    // Aliases stay behind; they find nothing until a frame of the target name is loaded again.
    if (const auto *frames = sheet->find<CCDictionary>("frames"))
        for (CCDictElement *element : *frames)
            m_spriteFrames->removeObjectForKey(element->getStrKey());
}

CCSpriteFrame *CCSpriteFrameCache::spriteFrameByName(const char *name) {
    // A real frame name wins over an alias of the same text. An alias is followed one step only,
    // so it cannot lead to another alias.
    if (auto *frame = m_spriteFrames->find<CCSpriteFrame>(name))
        return frame;
    const auto *target = m_spriteFrameAliases->find<CCString>(name);
    return target ? m_spriteFrames->find<CCSpriteFrame>(target->str()) : nullptr;
}

} // namespace orvel2d
