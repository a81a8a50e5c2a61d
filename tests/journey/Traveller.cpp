/*
 * Plays a coroutine script against the running game, one look at its window at a time. Awaiting a
 * Wait parks the script's handle, condition and deadline in the traveller; look() runs from the
 * main queue, tests that condition and resumes the script, which then parks its next wait or ends.
 * When it ends, a quit event lets the main loop return to play(), which turns the outcome and the
 * log into the exit code. One wait is held at a time, so a script must await its steps one after
 * another.
 */
#include "tests/journey/Traveller.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Game/CRootScene.h"
#include "engine/base/CCArray.h"

#include "extensions/Studio/GUI/Layout.h"
#include "ios/AppController.h"
#include "platform/Display.h"
#include "platform/Folders.h"
#include "platform/MainQueue.h"
#include "platform/TextEntry.h"
#include "platform/Touches.h"
#include "tests/support/shownPicture.h"

#include <SDL.h>
#include <cstdio>
#include <iostream>
#include <sstream>

using namespace orvel2d;
using Dunmarrow::Game::CRootScene;
using orvel2d::ui::Widget;
using platform::Touches::Phase;

namespace {

// Calls `visit` for every visible widget, the foremost first, until it gives true.
template <class Visit>
bool visitWidgets(CCNode *node, const Visit &visit) {
    // A hidden node or a disabled widget shuts out everything beneath it, so a path never leads
    // through one.
    if (!node || !node->isVisible())
        return false;
    auto *widget = dynamic_cast<Widget *>(node);
    if (widget && !widget->isEnabled())
        return false;
    const auto visitAll = [&](CCArray *children) {
        for (unsigned i = children ? children->count() : 0; i-- > 0;)
            if (visitWidgets(static_cast<CCNode *>(children->objectAtIndex(i)), visit))
                return true;
        return false;
    };
    // Later children are drawn over earlier ones, and children over their parent, hence the
    // backward loop and the widget itself last.
    return visitAll(node->getChildren()) || (widget && (visitAll(widget->getNodes()) || visit(*widget)));
}

CCPoint middleOf(Widget &widget) {
    const CCSize &size = widget.getSize();
    // The offset is counted from a layout's corner but from another widget's anchor point: 100
    // wide with an anchor of 0.25 gives 25, a layout 50.
    const CCPoint anchor = dynamic_cast<ui::Layout *>(&widget) ? CCPointZero : widget.getAnchorPoint();
    return toPixels(widget.convertToWorldSpace({size.width * (0.5f - anchor.x), size.height * (0.5f - anchor.y)}));
}

void touch(Phase phase, const CCPoint &pixels) {
    // Touches count y from the top, the world from the bottom: on a display 1000 high, 200 becomes
    // 800.
    const platform::Touches::Touch finger{0, pixels.x, float(platform::Display::size().height) - pixels.y};
    platform::Touches::send(phase, {&finger, 1});
}

} // namespace

Traveller::Traveller(std::string journey)
    : servers(platform::Folders::writable() + "servers"), m_journey(std::move(journey)) {}

void Traveller::play(const std::string &journey, const std::function<Script(Traveller &)> &script) {
    int result = 0;
    {
        // The block destroys controller, script and traveller, in that order, before std::exit,
        // which would leave locals undestroyed.
        Traveller traveller(journey);
        Script whole = script(traveller);
        AppController controller({});
        whole.start();
        platform::MainQueue::post([&] { traveller.look(); });
        result = platform::Life::run(controller);
        if (!whole.hasEnded()) {
            std::cerr << "The game ended before the journey did.\n";
            result = 1;
        }
        for (const std::string &line : traveller.m_log.take())
            if (traveller.minds(line)) {
                std::cerr << line << '\n';
                result = 1;
            }
    }
    std::exit(result); // the sanitizer counts what is left
}

bool Traveller::minds(const std::string &line) const {
    return (line.starts_with("[E]") || line.starts_with("[F]")) &&
           std::ranges::none_of(m_forgiven,
                                [&](const std::string &error) { return line.find(error) != std::string::npos; });
}

Traveller::Wait Traveller::until(std::string what, std::function<bool()> condition) {
    return {*this, std::move(what), std::move(condition)};
}

Traveller::Wait Traveller::frames(int count) {
    // The stored copy counts down once a look: frames(3) tests 3, 2, 1 and 0, and passes at the
    // fourth look.
    return until("frames", [count]() mutable { return count-- <= 0; });
}

Traveller::Wait Traveller::glimpses(const std::string &name) {
    return until(name, [name] { return find(name) != nullptr; });
}

Traveller::Wait Traveller::sees(const std::string &name) {
    constexpr int kRest = 5; // frames
    // For a widget resting at (200, 300), the first look notes the place and the next five count
    // it as still, so it passes at the sixth. A move or a disappearance starts the count again.
    return until(name, [name, place = CCPoint(), still = 0]() mutable {
        Widget *widget = find(name);
        const CCPoint before = std::exchange(place, widget ? middleOf(*widget) : CCPoint(-1, -1));
        still = widget && place.equals(before) ? still + 1 : 0;
        return still >= kRest;
    });
}

Script Traveller::shows(std::string picture, std::string widget) {
    co_await sees(widget);
    co_await frames(30); // what fades in has come
    photograph(picture);
}

void Traveller::photograph(const std::string &picture) {
    char number[8];
    std::snprintf(number, sizeof number, "-%02d-", ++m_pictures);
    saveShownPicture(m_journey + number + picture);
}

Script Traveller::taps(std::string widget) {
    co_await sees(widget);
    // sees() passed in this same look, so find() can't give null. The place is kept because the
    // widget may be gone when the finger lifts.
    const CCPoint place = middleOf(*find(widget));
    touch(Phase::began, place);
    co_await frames(3);
    touch(Phase::ended, place);
    co_await frames(3);
}

Script Traveller::types(std::string text, std::string intoWidget) {
    co_await taps(std::move(intoWidget));
    co_await until("the keyboard", [] { return platform::TextEntry::responder() != nullptr; });
    platform::TextEntry::responder()->insertText(text + "\n"); // which puts the keyboard away
    co_await frames(1);
}

// The foremost visible widget in a node, or the node itself, that a test is true for.
template <class Test>
static Widget *foremost(CCNode *node, const Test &test) {
    Widget *found = nullptr;
    visitWidgets(node, [&](Widget &widget) {
        if (test(widget))
            found = &widget;
        return found != nullptr;
    });
    return found;
}

Widget *Traveller::find(const std::string &path) {
    std::istringstream keys(path);
    std::string key;
    std::getline(keys, key, '/');
    Widget *widget = foremost(CRootScene::getInstance(),
                              [&](const Widget &each) { return each.getName() == "json/" + key + ".json"; });
    // Each key searches only the foremost match of the key before, without going back:
    // "loginlayer_1/5/1" takes json/loginlayer_1.json, in it tag 5, in that tag 1.
    while (widget && std::getline(keys, key, '/')) {
        const int tag = std::isdigit(key[0]) ? std::stoi(key) : kCCNodeTagInvalid;
        // foremost() tests the node it starts from too; without the parent check, a key could
        // match the widget just found.
        widget = foremost(widget, [&, parent = widget](const Widget &each) {
            return &each != parent && (tag == kCCNodeTagInvalid ? each.getName() == key : each.getTag() == tag);
        });
    }
    return widget;
}

void Traveller::wait(std::coroutine_handle<> script, const Wait &wait) {
    m_script = script;
    m_awaited = wait.m_what;
    m_condition = wait.m_condition;
    // Each wait gets its own 30 seconds, by the real clock.
    m_end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
}

void Traveller::look() {
    // Posted before the early return below, which would otherwise end the looking for good.
    platform::MainQueue::post([this] { look(); });
    for (SLoginServerAddress &address : LoginServerAddress)
        address.Port = servers.loginPort(); // whatever the package says: many tests run at once
    if (!m_script)
        return;
    if (m_condition()) {
        // The handle is cleared first because the script, once resumed, may park a new one through
        // wait(). Clearing it afterwards would lose that one.
        std::exchange(m_script, nullptr).resume();
        if (!m_script) { // nothing more is awaited
            SDL_Event close{.type = SDL_QUIT};
            SDL_PushEvent(&close);
        }
    } else if (std::chrono::steady_clock::now() > m_end) {
        giveUp();
    }
}

void Traveller::giveUp() {
    std::cerr << m_journey << " waits in vain for " << m_awaited << ". These show:";
    visitWidgets(CRootScene::getInstance(), [](const Widget &widget) {
        if (std::string_view(widget.getName()).ends_with(".json"))
            std::cerr << ' ' << widget.getName();
        return false;
    });
    std::cerr << "\nThe game says:\n";
    for (const std::string &line : m_log.take())
        std::cerr << line << '\n';
    saveShownPicture(m_journey + "-stuck");
    std::_Exit(1);
}
