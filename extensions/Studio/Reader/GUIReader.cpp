/*
 * Reads a layout file, picks the properties reader for its version and returns the root widget
 * which that one builds. Both ways in first set m_filePath, so that it holds while the widgets are
 * made, and log a line where no root comes out. The shared GUIReader also keeps design sizes by
 * file name and listeners for custom properties by widget class; both maps stay filled from one
 * file to the next.
 */
#include "extensions/Studio/Reader/GUIReader.h"

#include "engine/base/CCLog.h"
#include "engine/director/CCDirector.h"
#include "engine/files/CCFileUtils.h"
#include "extensions/Studio/GUI/Widget.h"
#include "extensions/Studio/Reader/BinaryLayout.h"
#include "extensions/Studio/Reader/DictionaryHelper.h"
#include "extensions/Studio/Reader/WidgetPropertiesReader.h"

namespace orvel2d::extension {

namespace {

constexpr int kOldestWithReaders = 250; // files before it differ in their keys, and are never binary

std::string folderOf(const char *fileName) {
    const std::string path = CCFileUtils::sharedFileUtils()->fullPathForFilename(fileName);
    // Without a slash rfind gives npos, and npos + 1 is 0: the folder is then empty.
    return path.substr(0, path.rfind('/') + 1);
}

} // namespace

GUIReader *GUIReader::shareReader() {
    // Made on the first call and kept; nothing here deletes it.
    static GUIReader *const reader = new GUIReader;
    return reader;
}

ui::Widget *GUIReader::widgetFromJsonFile(const char *fileName) {
    m_filePath = folderOf(fileName);
    ui::Widget *root = nullptr;
    rapidjson::Document file;
    if (DictionaryHelper::readFile(fileName, file) && file.IsObject()) {
        const int version = getVersionInteger(DictionaryHelper::getStringValue_json(file, "version", ""));
        root = version < kOldestWithReaders ? WidgetPropertiesReader0250().createWidget(file, fileName)
                                            : WidgetPropertiesReader0300().createWidget(file, fileName);
    }
    if (!root)
        CCLogError("read json file[%s] error!", fileName);
    return root;
}

ui::Widget *GUIReader::widgetFromBinaryFile(const char *fileName) {
    m_filePath = folderOf(fileName);
    ui::Widget *root = nullptr;
    unsigned long size = 0;
    const auto bytes = CCFileUtils::sharedFileUtils()->getFileData(fileName, "rb", &size);
    // The nodes live in it, so it has to stay until the widgets are built.
    StudioLoader file;
    if (bytes && file.ReadStudioBinBuff({bytes.get(), size})) {
        const StudioNode &top = *file.GetRootStudioNode();
        const StudioNode *version = top.findChild(file, "version");
        // Unlike a JSON file, one without a version is refused.
        if (version && getVersionInteger(version->GetValue(file)) >= kOldestWithReaders)
            root = WidgetPropertiesReader0300().createWidgetFromBinary(file, top, fileName);
    }
    if (!root)
        CCLogError("read binary file[%s] error!", fileName);
    return root;
}

// Where a text runs out of points, each further number is what is left of it, without the last character.
int GUIReader::getVersionInteger(const std::string &version) {
    constexpr std::size_t kShortest = 7;
    if (version.size() < kShortest)
        return 0;
    std::string rest = version;
    // Unsigned, so that a sum too large wraps around instead of overflowing.
    unsigned number = 0;
    // "1.2.345" has a point too few: 1000 + 200, then 345 * 10, then 34 * 1 make 4684.
    for (const unsigned weight : {1000u, 100u, 10u, 1u}) {
        const std::size_t point = rest.find('.');
        number += weight * static_cast<unsigned>(valueToInt(rest.substr(0, point).c_str()));
        rest = point == std::string::npos ? rest.substr(0, rest.size() - 1) : rest.substr(point + 1);
    }
    return static_cast<int>(number);
}

void GUIReader::storeFileDesignSize(const std::string &fileName, const CCSize &size) {
    // Both sides must be above 0: for 960 by 0 the window's size of that moment is stored.
    const bool isUsable = size.width > 0 && size.height > 0;
    m_designSizes[fileName] = isUsable ? size : CCDirector::sharedDirector()->getWinSize();
}

CCSize GUIReader::getFileDesignSize(const std::string &fileName) const {
    const auto size = m_designSizes.find(fileName);
    return size != m_designSizes.end() ? size->second : CCSizeZero;
}

void GUIReader::setCustomPropertiesListener(const std::string &className, CCObject *target,
                                            CustomPropertiesListener::Selector selector) {
    // A new class gets its entry here; for a known one the same entry is set again.
    m_customPropertiesListeners[className].set(target, selector);
}

void GUIReader::setCustomWidgetPropsFromJsonDictionary(const std::string &className, ui::Widget *widget,
                                                       const char *properties) const {
    const auto listener = m_customPropertiesListeners.find(className);
    if (listener == m_customPropertiesListeners.end())
        return;
    rapidjson::Document document;
    // An error leaves document null, and the listener is called all the same. properties mustn't
    // be null, for parse makes a std::string of it.
    DictionaryHelper::parse(properties, document);
    // document ends with this call, so a listener that needs a value later has to copy it.
    listener->second.call(className, widget, document);
}

} // namespace orvel2d::extension
