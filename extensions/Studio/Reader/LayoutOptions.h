#pragma once

#include "extensions/Studio/GUI/Widget.h"
#include "extensions/Studio/Reader/BinaryLayout.h"
#include "extensions/Studio/Reader/DictionaryHelper.h"

#include <initializer_list>
#include <string>
#include <vector>

namespace orvel2d::extension {

class WidgetReaderProtocol;

// Where a picture or a font of a layout file is to be found. An empty path stands for none.
struct ResourcePath {
    std::string path;
    ui::TextureResType type = ui::TextureResType::file;
};

// An object of a layout file: a widget's node, its options, an animation, or what lies in them. JSON and binary files
// read alike; whoever reads them asks for the form only where the two differ on purpose.
class LayoutOptions {
public:
    explicit LayoutOptions(const JsonValue &json) : m_json(&json) {}
    LayoutOptions(const StudioLoader &loader, const StudioNode *node) : m_loader(&loader), m_node(node) {}

    bool isBinary() const { return !m_json; }

    // The value of a key. One that is missing, null or of another kind gives the fallback.
    bool get(const char *key, bool fallback) const;
    int get(const char *key, int fallback) const;
    float get(const char *key, float fallback) const;
    const char *get(const char *key, const char *fallback) const;
    // These have a key for each of their parts: "textColor" stands for textColorR, textColorG and textColorB, and
    // "capInsets" for capInsetsX, capInsetsY, capInsetsWidth and capInsetsHeight.
    ccColor3B get(const char *key, const ccColor3B &fallback) const;
    CCPoint get(const char *key, const CCPoint &fallback) const;
    CCSize get(const char *key, const CCSize &fallback) const;
    CCRect get(const char *key, const CCRect &fallback) const;
    LayoutOptions getObject(const char *key) const;               // an empty one where there is none
    std::vector<LayoutOptions> getObjects(const char *key) const; // those in an array
    std::vector<float> getNumbers(const char *key) const;

    // Whether a key is there, be it null. Of several parts a JSON file must give all, a binary one any.
    bool has(const char *key, std::initializer_list<const char *> parts = {""}) const;

    // What this object names. Files of a JSON layout lie in the folder, those of a binary one beside it.
    ResourcePath getResourcePath(const std::string &folder = "json/") const;

    void giveTo(WidgetReaderProtocol &reader, ui::Widget *widget) const;

private:
    const StudioNode *findNode(const char *key) const;
    const char *findText(const char *key) const; // of a binary file; null where there is none

    const JsonValue *m_json = nullptr;
    const StudioLoader *m_loader = nullptr;
    const StudioNode *m_node = nullptr; // null for an empty object
};

} // namespace orvel2d::extension
