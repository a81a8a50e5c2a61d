#pragma once

#include "platform/TextEntry.h"
#include "platform/TextPainter.h"

#include <cstdint>
#include <optional>
#include <string>

namespace platform {

// A text field of one line, as a phone's system gives it: with a caret, a selection, the clipboard and what an input
// method composes. A text that is longer than the field moves inside it.
//
// It has a place on the game's picture, where a touch sets the caret and an input method shows its choices, but its
// owner draws it there.
class TextField final : public TextResponder {
public:
    // None of these may destroy the field.
    class Owner {
    public:
        virtual void didBeginEditing() = 0;
        virtual void didEndEditing() = 0;
        virtual void didPressReturn() = 0; // after the end that it brings
        virtual bool shouldChangeTo(const std::string &text) = 0;
        virtual void textChanged() = 0;

    protected:
        ~Owner() = default;
    };

    explicit TextField(Owner &owner) : m_owner(owner) {}
    TextField(const TextField &) = delete;
    TextField &operator=(const TextField &) = delete;
    ~TextField(); // without a word to the owner

    // Pixels of the game's picture, from its top left corner.
    void setFrame(const Rect &frame);
    void setInset(float inset); // of the text, from each side
    void setStyle(const TextPainter::Style &style);
    void setPlaceholder(const std::string &text, const TextPainter::Color &color);
    void setSecure(bool secure); // shows bullets, and nothing of it reaches the clipboard
    bool isSecure() const { return m_secure; }
    void setText(const std::string &text); // asks and tells nobody
    const std::string &text() const { return m_text; }

    void beginEditing(); // takes the keyboard
    void endEditing();
    bool isEditing() const { return TextEntry::responder() == this; }

    // What it looks like, where that has changed since the last call.
    std::optional<Picture> repaint();

    void insertText(const std::string &text) override;
    void deleteBackward() override;
    void setMarkedText(const std::string &text, int caret) override;
    bool showsMarkedText() const override { return true; }
    void pressEditKey(EditKey key, bool selecting) override;
    bool takeTouch(float x, float y) override;
    void didResignResponder() override;

private:
    struct Selection {
        std::size_t begin, end; // bytes
    };
    struct Line;

    std::string shown(std::string_view part) const;
    Line line() const;
    void update();
    bool caretShows() const;
    void paint(Picture &picture) const;
    Selection selection() const;
    void replace(const Selection &range, const std::string &text);
    std::size_t neighbour(int direction) const;
    void moveCaret(std::size_t place, bool selecting);

    Owner &m_owner;
    Rect m_frame;
    float m_inset = 0;
    TextPainter::Style m_style;
    std::string m_placeholder;
    TextPainter::Color m_placeholderColor;
    bool m_secure = false;
    std::string m_text;
    std::size_t m_caret = 0; // in bytes; what lies between it and the anchor is selected
    std::size_t m_anchor = 0;
    std::string m_marked; // stands at the caret
    std::size_t m_markedCaret = 0;
    float m_scroll = 0; // pixels of the text that are left of the field
    bool m_mustPaint = true;
    bool m_caretWasShown = false;
    std::int64_t m_lastChange = 0; // the caret blinks from here on
    bool m_isDying = false;
};

} // namespace platform
