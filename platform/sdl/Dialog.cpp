/*
 * Shows questions with buttons over the picture, one at a time, and gives the number of the
 * pressed button to a callback. ask queues a question, showFirst captures the touches, and paint
 * draws the first question with Cairo and passes the result to Screen::cover. touched follows the
 * finger and calls press, which removes the question, shows the next and then answers. They share
 * s_questions, s_layout and s_held without a lock, so all of it belongs on one thread.
 */
#include "platform/Dialog.h"
#include "platform/Display.h"
#include "platform/TextPainter.h"
#include "platform/sdl/Screen.h"

#include <cairo.h>
#include <cmath>
#include <deque>
#include <memory>
#include <utility>

namespace platform {

namespace {

struct Box {
    double x, y, width, height;

    // The right and lower edges don't belong to the box, so boxes that adjoin have no point in
    // common.
    bool contains(double px, double py) const { return px >= x && px < x + width && py >= y && py < y + height; }
};

// Places on a page 768 wide, like the game's.
constexpr double kPageWidth = 768, kPanelWidth = 600, kMargin = 40, kGap = 20, kButtonHeight = 84;
constexpr int kTitleSize = 36, kTextSize = 26, kLongestText = 700;

struct Layout {
    Box panel, title, text;
    std::vector<Box> buttons;
};

TextPainter::Style styleOf(int size, const TextPainter::Color &color) {
    TextPainter::Style style{.font = {"", size}, .box = {}, .fill = color, .stroke = {}, .shadow = {}};
    style.box.width = int(kPanelWidth - 2 * kMargin);
    style.horizontal = TextPainter::Horizontal::Center;
    return style;
}

// Places everything from the panel's top at 0, then moves it down once the height is known. A
// title 40 high and two buttons take y from 40 to 100, 204 and 308; the panel is 308 + 40 - 20 =
// 328 high, and on a page of 1024 its top is at 348.
Layout layOut(const Dialog::Question &question, double pageHeight) {
    const double left = (kPageWidth - kPanelWidth) / 2 + kMargin, width = kPanelWidth - 2 * kMargin;
    const auto heightOf = [&](const std::string &text, int size) {
        return text.empty()
                   ? 0.0
                   : double(std::min(TextPainter::measure(text, {"", size}, {int(width), 0}).height, kLongestText));
    };
    double y = kMargin;
    const auto place = [&](double height) {
        const Box box{left, y, width, height};
        // An empty text takes no gap either.
        y += height > 0 ? height + kGap : 0;
        return box;
    };
    // Braces evaluate from left to right, so the title gets its place before the text.
    Layout layout{{}, place(heightOf(question.title, kTitleSize)), place(heightOf(question.text, kTextSize)), {}};
    for (std::size_t i = 0; i < question.buttons.size(); ++i)
        layout.buttons.push_back(place(kButtonHeight));
    const double height = y + kMargin - kGap, top = (pageHeight - height) / 2;
    layout.panel = {left - kMargin, top, kPanelWidth, height};
    layout.title.y += top;
    layout.text.y += top;
    for (Box &button : layout.buttons)
        button.y += top;
    return layout;
}

// Cairo keeps blue where pictures keep red, so colours are given to it the other way round.
class Page {
public:
    // Draws straight into the picture's pixels, so the picture must outlive the page and keep its
    // size. The scale lets all else count in page units: on a picture 1536 wide, one unit is two
    // pixels.
    explicit Page(Picture &picture)
        : m_surface(cairo_image_surface_create_for_data(picture.pixels.data(), CAIRO_FORMAT_ARGB32, picture.width,
                                                        picture.height, picture.width * 4),
                    cairo_surface_destroy),
          m_cairo(cairo_create(m_surface.get()), cairo_destroy) {
        cairo_scale(m_cairo.get(), picture.width / kPageWidth, picture.width / kPageWidth);
    }

    // Fills the path that rectangle has left, and uses it up. Of 0xFFB526, Cairo gets 0x26 as red
    // and 0xFF as blue.
    void fill(unsigned color, double alpha = 1) {
        cairo_set_source_rgba(m_cairo.get(), (color & 255) / 255.0, (color >> 8 & 255) / 255.0, (color >> 16) / 255.0,
                              alpha);
        cairo_fill(m_cairo.get());
    }
    void rectangle(const Box &box, double radius = 0) {
        cairo_t *cairo = m_cairo.get();
        cairo_new_path(cairo);
        // Cairo's angles run clockwise from the right, as y points down: the corners come as lower
        // right, lower left, upper left, upper right. Cairo joins the arcs by straight lines.
        for (int corner = 0; corner < 4; ++corner) {
            const bool isRight = corner == 0 || corner == 3, isBelow = corner < 2;
            cairo_arc(cairo, isRight ? box.x + box.width - radius : box.x + radius,
                      isBelow ? box.y + box.height - radius : box.y + radius, radius, corner * M_PI_2,
                      (corner + 1) * M_PI_2);
        }
        cairo_close_path(cairo);
    }
    // In the middle of the box; what is longer is cut off.
    void write(const std::string &text, int size, const TextPainter::Color &color, const Box &box) {
        auto painted = TextPainter::paint(text, styleOf(size, color));
        if (!painted)
            return;
        cairo_t *cairo = m_cairo.get();
        cairo_surface_t *surface = cairo_image_surface_create_for_data(
            painted->pixels.data(), CAIRO_FORMAT_ARGB32, painted->width, painted->height, painted->width * 4);
        cairo_save(cairo);
        rectangle(box);
        cairo_clip(cairo);
        // Text higher than its box starts at the top, so its end is what gets cut off.
        cairo_set_source_surface(cairo, surface, std::round(box.x + (box.width - painted->width) / 2),
                                 std::round(box.y + std::max(0.0, (box.height - painted->height) / 2)));
        cairo_paint(cairo);
        // Lifts the clip and lets go of the surface as source, while the pixels in painted still
        // exist.
        cairo_restore(cairo);
        cairo_surface_destroy(surface);
    }

private:
    // Declared before m_cairo, which is made from it and goes first.
    std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> m_surface;
    std::unique_ptr<cairo_t, decltype(&cairo_destroy)> m_cairo;
};

struct Waiting {
    Dialog::Question question;
    std::function<void(int)> answered;
};
std::deque<Waiting> s_questions; // the first is shown
// From the latest paint; buttonAt looks up touches in it.
Layout s_layout;
int s_held = -1; // the button under the finger

// Needs a question in the queue. While the display isn't open, it leaves the layout and the cover
// as they are.
void paint() {
    constexpr TextPainter::Color kInk{0.08f, 0.16f, 0.18f};
    constexpr unsigned kInkGround = 0x14242E, kPanel = 0xF3E8D0, kFirst = 0xFFB526, kOther = 0xC9B68C,
                       kPressed = 0xB9781A;
    const Display::Size size = Display::size();
    Picture picture{.premultiplied = true, .pixels = {}};
    if (!Display::isOpen() || !picture.resize(std::size_t(size.width), std::size_t(size.height)))
        return;
    const Dialog::Question &question = s_questions.front().question;
    // In page units: a display of 1536 by 2048 gives 768 * 2048 / 1536 = 1024.
    const double pageHeight = kPageWidth * size.height / size.width;
    s_layout = layOut(question, pageHeight);
    {
        // The block ends Cairo's use of the pixels before the picture is moved away.
        Page page(picture);
        page.rectangle({0, 0, kPageWidth, pageHeight});
        page.fill(kInkGround, 0.62);
        page.rectangle(s_layout.panel, 24);
        page.fill(kPanel);
        page.write(question.title, kTitleSize, kInk, s_layout.title);
        page.write(question.text, kTextSize, kInk, s_layout.text);
        for (int i = 0; i < int(s_layout.buttons.size()); ++i) {
            page.rectangle(s_layout.buttons[i], 16);
            page.fill(i == s_held ? kPressed : i == 0 ? kFirst : kOther);
            page.write(question.buttons[i], 30, kInk, s_layout.buttons[i]);
        }
    }
    Screen::cover(std::move(picture));
}

int buttonAt(const Touches::Touch &touch) {
    // Touches come in pixels, the layout is in page units.
    const double scale = kPageWidth / Display::size().width;
    const auto button = std::ranges::find_if(
        s_layout.buttons, [&](const Box &box) { return box.contains(touch.x * scale, touch.y * scale); });
    return button == s_layout.buttons.end() ? -1 : int(button - s_layout.buttons.begin());
}

void hold(int button) {
    // Paints only when the held button changes, not for each move of the finger.
    if (std::exchange(s_held, button) != button)
        paint();
}

// A button is pressed by a finger that comes down and leaves on it.
void touched(Touches::Phase phase, std::span<const Touches::Touch> touches) {
    // Only the first touch counts, so there must be one. A finger that slides off its button lets
    // go of it, and doesn't take hold again by sliding back.
    const int button = buttonAt(touches.front());
    if (phase == Touches::Phase::began)
        hold(button);
    else if (phase == Touches::Phase::ended && button >= 0 && button == s_held)
        Dialog::press(button);
    else if (phase != Touches::Phase::moved || button != s_held)
        hold(-1);
}

void showFirst() {
    // Must come before capture, which cancels the touches still down. That can reach touched and
    // hold(-1), which would paint if a button were still held, even with no question left.
    s_held = -1;
    Touches::capture(s_questions.empty() ? nullptr : touched);
    if (s_questions.empty())
        Screen::cover(std::nullopt);
    else
        paint();
}

} // namespace

void Dialog::ask(Question question, std::function<void(int button)> answered) {
    s_questions.push_back({std::move(question), std::move(answered)});
    // Later questions wait until press has removed those before them.
    if (s_questions.size() == 1)
        showFirst();
}

const Dialog::Question *Dialog::current() {
    return s_questions.empty() ? nullptr : &s_questions.front().question;
}

void Dialog::press(int button) {
    if (s_questions.empty())
        return;
    // Moved out, because pop_front destroys the question's entry. The callback runs last, when the
    // queue and the screen are settled, so it may itself ask a new question.
    const std::function<void(int)> answered = std::move(s_questions.front().answered);
    s_questions.pop_front();
    showFirst();
    answered(button);
}

} // namespace platform
