/*
 * A text field of one line: it edits UTF-8 text, scrolls it and paints it into a picture. Typing
 * arrives through TextEntry while the field is the responder, and touches through takeTouch().
 * Edits go through replace(), where the owner can refuse them, and changes end in update(), which
 * keeps the caret in view and asks for a new picture from repaint(). Caret and anchor are byte
 * positions in m_text; what the input method still holds stays apart in m_marked, and line() joins
 * the two for display only.
 */
#include "platform/TextField.h"
#include "platform/Clock.h"
#include "platform/text/Typesetter.h"

namespace platform {

using TextPainter::CaretPlace;
using TextPainter::typesetter;
using TextPainter::validText;

namespace {

constexpr std::string_view kBullet = "●";
constexpr std::int64_t kBlink = 500'000; // microseconds for which the caret shows, and then for which it doesn't
constexpr float kCaretWidth = 2;
constexpr std::array<std::uint8_t, 4> kSelected{20, 48, 102, 102}; // a light blue, premultiplied

// Each control character becomes one space, so a line break in pasted text doesn't join two words.
// Where char is signed, the bytes of longer characters are negative and must be left alone.
std::string oneLine(std::string_view text) {
    std::string line = validText(text);
    std::ranges::replace_if(
        line, [](char c) { return c >= 0 && c < ' '; }, ' ');
    return line;
}

// From a count of characters to a byte position, kept within the text: in "aé" both 2 and 9 give
// byte 3.
std::size_t characterAt(const std::string &text, long index) {
    index = std::clamp(index, 0L, g_utf8_strlen(text.c_str(), -1));
    return std::size_t(g_utf8_offset_to_pointer(text.c_str(), index) - text.c_str());
}

// Draws into a field's picture, between its insets.
class Canvas {
public:
    Canvas(Picture &picture, float inset)
        : m_picture(picture), m_left(int(inset)), m_right(picture.width - int(inset)) {}

    void fill(float x, float width, int y, int height, const std::array<std::uint8_t, 4> &color) {
        draw(int(x), y, int(std::ceil(width)), height, [&](int, int) { return color.data(); });
    }
    void lay(const Picture &other, int x, int y) {
        draw(x, y, other.width, other.height,
             [&](int column, int row) { return other.pixels.data() + (std::size_t(row) * other.width + column) * 4; });
    }

private:
    template <class Source>
    void draw(int x, int y, int width, int height, Source source) {
        // Only what falls between the insets is visited: with x at -5 and the left edge at 10,
        // columns start at 15.
        for (int row = std::max(0, -y); row < std::min(height, m_picture.height - y); ++row) {
            for (int column = std::max(0, m_left - x); column < std::min(width, m_right - x); ++column) {
                const std::uint8_t *from = source(column, row);
                std::uint8_t *to = m_picture.pixels.data() + (std::size_t(y + row) * m_picture.width + x + column) * 4;
                // The source is premultiplied, so only what lies beneath is weakened: 48 with an
                // alpha of 102 over 255 gives 48 + 153 = 201.
                for (int i = 0; i < 4; ++i)
                    to[i] = std::uint8_t(from[i] + to[i] * (255 - from[3]) / 255);
            }
        }
    }

    Picture &m_picture;
    int m_left;
    int m_right;
};

} // namespace

// What the field shows of its text, and where the characters stand.
struct TextField::Line {
    std::string text;
    std::vector<CaretPlace> places;
    float caret;

    // The places are in order of their bytes. A byte between two places gets the later one, and
    // one past the end the last; there has to be at least one place.
    float x(std::size_t byte) const {
        const auto place = std::ranges::lower_bound(places, byte, {}, &CaretPlace::byte);
        return place == places.end() ? places.back().x : place->x;
    }
};

TextField::~TextField() {
    // TextEntry::end() calls back into didResignResponder(), which must not turn to the owner or
    // repaint now.
    m_isDying = true;
    TextEntry::end(*this);
}

// Looks

void TextField::setFrame(const Rect &frame) {
    const bool isResized = frame.width != m_frame.width || frame.height != m_frame.height;
    const bool isMoved = frame.x != m_frame.x || frame.y != m_frame.y;
    m_frame = frame;
    // An unchanged frame is passed over, or setting it again and again would keep restarting the
    // caret's blinking.
    if (isResized || isMoved)
        update();
}

void TextField::setInset(float inset) {
    m_inset = inset;
    update();
}

void TextField::setStyle(const TextPainter::Style &style) {
    m_style = style;
    update();
}

void TextField::setPlaceholder(const std::string &text, const TextPainter::Color &color) {
    m_placeholder = oneLine(text);
    m_placeholderColor = color;
    update();
}

void TextField::setSecure(bool secure) {
    m_secure = secure;
    update();
}

// A secure field shows one bullet for each character. A bullet takes three bytes, so positions in
// m_text have to be converted by the size of the shown part before they are used in a Line.
std::string TextField::shown(std::string_view part) const {
    if (!m_secure)
        return std::string(part);
    std::string bullets;
    for (long i = g_utf8_strlen(part.data(), gssize(part.size())); i > 0; --i)
        bullets += kBullet;
    return bullets;
}

// With "abcd", the caret at 2, and "xy" marked with its own caret at 1, the line is "abxycd" and
// the caret stands at 3.
TextField::Line TextField::line() const {
    const std::string_view text = m_text, marked = m_marked;
    Line line;
    line.text = shown(text.substr(0, m_caret)) + shown(marked.substr(0, m_markedCaret));
    const std::size_t caret = line.text.size();
    line.text += shown(marked.substr(m_markedCaret)) + shown(text.substr(m_caret));
    line.places = typesetter().caretPlaces(line.text, m_style.font);
    line.caret = line.x(caret);
    return line;
}

// After every change: the caret stays in the field, and shows.
void TextField::update() {
    m_mustPaint = true;
    m_lastChange = Clock::now();
    const Line line = this->line();
    // Leaves room for the caret behind the last character.
    const float width = m_frame.width - 2 * m_inset - kCaretWidth;
    // Scrolls no further than needed: with a width of 100 and no scroll, a caret at 130 moves it
    // to 30; back at 20, the caret pulls it to 20.
    m_scroll = std::min(std::max(m_scroll, line.caret - width), line.caret);
    // After a deletion no gap stays at the right: a text of 110 in a width of 100 scrolls by 10 at
    // most, and a shorter one not at all.
    m_scroll = std::max(0.0f, std::min(m_scroll, line.places.back().x - width));
    if (isEditing())
        TextEntry::placeCaret({m_frame.x + m_inset + line.caret - m_scroll, m_frame.y, kCaretWidth, m_frame.height});
}

bool TextField::caretShows() const {
    // Counted from the last change, so the caret stays visible while someone types. After 0.7
    // seconds the quotient is 1 and it is hidden, after 1.2 it is 2 and it shows.
    return isEditing() && (Clock::now() - m_lastChange) / kBlink % 2 == 0;
}

std::optional<Picture> TextField::repaint() {
    const bool caret = caretShows();
    // Nothing means the last picture still holds. The exchange stands first so that it runs every
    // time; paint() reads the value it stores.
    if (std::exchange(m_caretWasShown, caret) == caret && !m_mustPaint)
        return std::nullopt;
    m_mustPaint = false;
    Picture picture{.premultiplied = true};
    if (picture.resize(std::size_t(std::max(1.0f, m_frame.width)), std::size_t(std::max(1.0f, m_frame.height))))
        paint(picture);
    return picture;
}

void TextField::paint(Picture &picture) const {
    const Line line = this->line();
    // Measured on a fixed character, so caret and selection keep their height whatever the text
    // is.
    const int height = TextPainter::measure("|", m_style.font).height, top = (picture.height - height) / 2;
    // Where the start of the line falls in the picture; it is left of the inset once the text has
    // scrolled.
    const float left = m_inset - m_scroll;
    Canvas canvas(picture, m_inset);

    const auto [begin, end] = selection();
    if (begin != end) {
        const float from = line.x(shown(std::string_view(m_text).substr(0, begin)).size());
        const float to = line.x(shown(std::string_view(m_text).substr(0, end)).size());
        canvas.fill(left + from, to - from, top, height, kSelected);
    }

    // Only the characters in the field: a long text makes no larger picture.
    const auto first = std::ranges::upper_bound(line.places, m_scroll, {}, &CaretPlace::x);
    // One place back from the first beyond the scroll, so that a character cut by the left edge is
    // drawn: with places at 0, 10 and 20 and a scroll of 15, it starts at 10.
    const CaretPlace start = first == line.places.begin() ? *first : *std::prev(first);
    const auto last = std::ranges::lower_bound(line.places, m_scroll + m_frame.width, {}, &CaretPlace::x);
    const std::size_t stop = last == line.places.end() ? line.text.size() : last->byte;
    TextPainter::Style style = m_style;
    // The line includes marked text, so the placeholder goes as soon as the input method holds
    // something.
    if (line.text.empty()) {
        style.fill = m_placeholderColor;
        if (style.stroke)
            style.stroke->color = m_placeholderColor;
    }
    const std::string text = line.text.empty() ? m_placeholder : line.text.substr(start.byte, stop - start.byte);
    if (const auto painted = TextPainter::paint(text, style))
        canvas.lay(*painted, int(left + start.x), (picture.height - painted->height) / 2);

    const auto byte = [](float part) { return std::uint8_t(std::lround(part * 255)); };
    const std::array<std::uint8_t, 4> ink{byte(m_style.fill.red), byte(m_style.fill.green), byte(m_style.fill.blue),
                                          255};
    // Marked text is underlined, two pixels high, until it is accepted.
    if (!m_marked.empty()) {
        const std::size_t before = shown(std::string_view(m_text).substr(0, m_caret)).size();
        const float from = line.x(before), to = line.x(before + shown(m_marked).size());
        canvas.fill(left + from, to - from, top + height - 2, 2, ink);
    }
    if (m_caretWasShown)
        canvas.fill(left + line.caret, kCaretWidth, top, height, ink);
}

// Editing

void TextField::beginEditing() {
    if (isEditing())
        return;
    // The caret is set before begin(), which may make another field resign and call its owner.
    // update() comes after it, because begin() puts the input method's place at the lower edge of
    // the screen.
    m_caret = m_anchor = m_text.size();
    TextEntry::begin(*this);
    update();
    m_owner.didBeginEditing();
}

void TextField::endEditing() {
    TextEntry::end(*this);
}

// What the input method still holds was typed, too.
void TextField::didResignResponder() {
    if (m_isDying)
        return;
    // Passed as a copy, because insertText() clears m_marked before it uses its argument. Marked
    // text has no line breaks, so this can't be taken for the return key.
    if (!m_marked.empty())
        insertText(std::string(m_marked));
    m_anchor = m_caret;
    update();
    m_owner.didEndEditing();
}

// Set by the program, so the owner is neither asked nor told.
void TextField::setText(const std::string &text) {
    m_text = oneLine(text);
    m_marked.clear();
    m_markedCaret = 0;
    m_caret = m_anchor = m_text.size();
    update();
}

// The caret may stand on either side of the anchor; this puts them in order.
TextField::Selection TextField::selection() const {
    return {std::min(m_caret, m_anchor), std::max(m_caret, m_anchor)};
}

void TextField::replace(const Selection &range, const std::string &text) {
    std::string after = m_text;
    after.replace(range.begin, range.end - range.begin, text);
    // An edit that changes nothing, breaks a character apart or is refused leaves text, caret and
    // selection as they are.
    if (after == m_text || validText(after) != after || !m_owner.shouldChangeTo(after))
        return update();
    m_text = after;
    // Behind what was put in: "x" in place of bytes 1 to 3 of "abcd" gives "axd" with the caret at
    // 2.
    m_caret = m_anchor = range.begin + text.size();
    update();
    m_owner.textChanged();
}

void TextField::insertText(const std::string &text) {
    // Only a line break on its own is the return key; inside a longer text it becomes a space.
    // Editing ends first, so text still marked is in place when the owner hears of the key.
    if (text == "\n") {
        endEditing();
        return m_owner.didPressReturn();
    }
    m_marked.clear();
    m_markedCaret = 0;
    replace(selection(), oneLine(text));
}

void TextField::deleteBackward() {
    const Selection selected = selection();
    // While text is marked, the key belongs to the input method. At the start of the text the
    // range is empty, and replace() finds nothing to change.
    if (m_marked.empty())
        replace(selected.begin == selected.end ? Selection{neighbour(-1), m_caret} : selected, "");
}

void TextField::setMarkedText(const std::string &text, int caret) {
    m_marked = oneLine(text);
    m_markedCaret = characterAt(m_marked, caret);
    const Selection selected = selection();
    // New marked text takes the place of the selection, but clearing it must not delete anything.
    // replace() ends in update() on every path, so one of the two calls is enough.
    if (selected.begin != selected.end && !m_marked.empty())
        replace(selected, "");
    else
        update();
}

// The next place for the caret in one direction.
std::size_t TextField::neighbour(int direction) const {
    const std::vector<CaretPlace> places = typesetter().caretPlaces(m_text, m_style.font);
    // Works on m_text itself, not on bullets, so the result is a position in it for secure fields
    // too. With places 0, 1 and 3 and the caret at 3, one step left is 1, and one to the right
    // stays at 3.
    const auto here = std::ranges::lower_bound(places, m_caret, {}, &CaretPlace::byte) - places.begin();
    return places[std::size_t(std::clamp<std::ptrdiff_t>(here + direction, 0, std::ssize(places) - 1))].byte;
}

void TextField::moveCaret(std::size_t place, bool selecting) {
    m_caret = place;
    // While selecting, the anchor stays behind and the selection grows from it.
    if (!selecting)
        m_anchor = place;
    update();
}

void TextField::pressEditKey(EditKey key, bool selecting) {
    if (!m_marked.empty())
        return; // it edits what the input method holds
    const Selection selected = selection();
    const bool hasSelection = selected.begin != selected.end;
    switch (key) {
    case EditKey::left:
        // Without selecting, an arrow key only closes a selection, at the edge on its side.
        return moveCaret(hasSelection && !selecting ? selected.begin : neighbour(-1), selecting);
    case EditKey::right:
        return moveCaret(hasSelection && !selecting ? selected.end : neighbour(1), selecting);
    case EditKey::home:
        return moveCaret(0, selecting);
    case EditKey::end:
        return moveCaret(m_text.size(), selecting);
    case EditKey::selectAll:
        // The anchor goes to the start, and selecting keeps it there while the caret goes to the
        // end.
        m_anchor = 0;
        return moveCaret(m_text.size(), true);
    case EditKey::deleteForward:
        return replace(hasSelection ? selected : Selection{m_caret, neighbour(1)}, "");
    case EditKey::copy:
    case EditKey::cut:
        // A secure field doesn't give its text to the clipboard, and so doesn't cut it either.
        if (!hasSelection || m_secure)
            return;
        TextEntry::setClipboard(m_text.substr(selected.begin, selected.end - selected.begin));
        return key == EditKey::cut ? replace(selected, "") : void();
    case EditKey::paste:
        return replace(selected, oneLine(TextEntry::clipboard()));
    }
}

bool TextField::takeTouch(float x, float y) {
    x -= m_frame.x;
    y -= m_frame.y;
    if (x < 0 || y < 0 || x > m_frame.width || y > m_frame.height)
        return false;
    // The touch counts as the field's, but the caret stays, since the marked text hangs on it.
    if (!m_marked.empty())
        return true;
    const Line line = this->line();
    // Undoes the inset and scroll that paint() applies, which gives a place along the whole line.
    const float wanted = x - m_inset + m_scroll;
    const auto nearest =
        std::ranges::min_element(line.places, {}, [&](const CaretPlace &place) { return std::abs(place.x - wanted); });
    // In a secure field the places are those of the bullets: byte 6 is the start of the third, so
    // index 2 is looked up in the real text.
    moveCaret(m_secure ? characterAt(m_text, long(nearest->byte / kBullet.size())) : nearest->byte, false);
    return true;
}

} // namespace platform
