#pragma once

#include "extensions/Studio/GUI/Widget.h"

#include <vector>

namespace orvel2d::ui {

// A piece of a rich text.
class RichElement : public CCObject {
public:
    enum class Type : int { text, image, customNode };

    virtual bool init(int tag, const ccColor3B &color, std::uint8_t opacity);

protected:
    explicit RichElement(Type type) : m_type(type) {}

private:
    friend class RichText;

    Type m_type;
    int m_tag = 0;
    ccColor3B m_color = ccWHITE;
    std::uint8_t m_opacity = 255;
};

class RichElementText : public RichElement {
public:
    // A run that ends its line takes the rest of it, and whatever follows begins on the next. The font is the game's,
    // whatever the name.
    static RichElementText *create(int tag, bool endsLine, const ccColor3B &color, std::uint8_t opacity,
                                   const char *text, const char *fontName, float fontSize);

    RichElementText() : RichElement(Type::text) {}
    using RichElement::init;
    virtual bool init(int tag, const ccColor3B &color, std::uint8_t opacity, const char *text, const char *fontName,
                      float fontSize);
    virtual bool init(int tag, bool endsLine, const ccColor3B &color, std::uint8_t opacity, const char *text,
                      const char *fontName, float fontSize);

private:
    friend class RichText;

    std::string m_text;
    float m_fontSize = 0;
    bool m_endsLine = false;
};

class RichElementImage : public RichElement {
public:
    static RichElementImage *create(int tag, const ccColor3B &color, std::uint8_t opacity, const char *filePath);

    RichElementImage() : RichElement(Type::image) {}
    using RichElement::init;
    virtual bool init(int tag, const ccColor3B &color, std::uint8_t opacity, const char *filePath);

private:
    friend class RichText;

    std::string m_filePath;
};

class RichElementCustomNode : public RichElement {
public:
    static RichElementCustomNode *create(int tag, const ccColor3B &color, std::uint8_t opacity, CCNode *node);

    RichElementCustomNode() : RichElement(Type::customNode) {}
    using RichElement::init;
    virtual bool init(int tag, const ccColor3B &color, std::uint8_t opacity, CCNode *node);

private:
    friend class RichText;

    StrongRef<CCNode> m_node;
};

// Texts, pictures and other nodes in a row. With a custom size they wrap at its width and run from its top downwards;
// without, they make one line, and the widget is as large as that. The next draw after a change lays them out.
class RichText : public Widget {
public:
    static RichText *create();
    bool init() override;

    void pushBackElement(RichElement *element);
    void removeAllElements();
    void formatText(); // now, for whoever needs the size before the next draw

    void setAnchorPoint(const CCPoint &anchor) override;
    const CCSize &getContentSize() const override;
    void ignoreContentAdaptWithSize(bool ignore) override;
    const char *getDescription() const override { return "RichText"; }
    void visit() override;

protected:
    void initRenderer() override;

private:
    using Line = std::vector<StrongRef<CCNode>>;

    CCNode *createRenderer(const RichElement &element) const;
    void startNewLine();
    void appendToLine(CCNode *renderer);
    void layoutTextRun(const RichElementText &element);
    void layoutNode(CCNode *node);
    void placeRenderers();

    StrongRef<CCArray> m_elements;
    CCNode *m_container = nullptr; // of all renderers
    bool m_formatDirty = true;
    std::vector<Line> m_lines; // while they are being laid out
    float m_spaceLeft = 0;     // on the last line
};

} // namespace orvel2d::ui
