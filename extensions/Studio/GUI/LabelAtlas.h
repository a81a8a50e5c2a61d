#pragma once

#include "engine/labels/CCLabelAtlas.h"
#include "extensions/Studio/GUI/TextWidget.h"

namespace orvel2d::ui {

// The character-map text of a LabelAtlas. It shows nothing before its first properties, and takes the widget's opacity.
class UICCLabelAtlas : public CCLabelAtlas {
public:
    static UICCLabelAtlas *create();

    // False where the picture is missing or no cell fits into it.
    bool setProperty(const std::string &text, const std::string &charMapFile, int itemWidth, int itemHeight,
                     int startCharMap);
    void updateDisplayedOpacity(std::uint8_t opacity) override;
};

// A text, mostly a number, made of the equal cells of a character picture.
class LabelAtlas : public TextWidget<UICCLabelAtlas> {
public:
    static LabelAtlas *create();
    static CCObject *createInstance() { return create(); }

    // The first character of `startCharMap` is that of the picture's first cell.
    void setProperty(const std::string &text, const std::string &charMapFile, int itemWidth, int itemHeight,
                     const std::string &startCharMap);
    void setStringValue(const std::string &text);
    const char *getStringValue() const { return m_text.c_str(); }

    const char *getDescription() const override { return "LabelAtlas"; }

protected:
    void copySpecialProperties(Widget *model) override;

private:
    std::string m_text;
    std::string m_charMapFile;
    int m_itemWidth = 0;
    int m_itemHeight = 0;
    std::string m_startCharMap;
};

} // namespace orvel2d::ui
