// A traveller's eyes and finger.

#include "tests/journey/kit/Traveller.h"

#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/UI/Shared/CRewardAnimationLayer.h"
#include "engine/platform/ios/EAGLView.h"
#include "platform/TextEntry.h"
#include "tests/journey/kit/Crowding.h"
#include "tests/journey/kit/Sights.h"
#include "tests/journey/kit/World.h"
#include "tests/support/shownPicture.h"

using namespace orvel2d;
using platform::Touches::Phase;

// --- Waiting

long Traveller::framesIn(double seconds) const {
    // At least one frame, so that a wait is never empty. At 1/60 s a frame, 0.2 s make 12 frames;
    // at 0.1 s a frame, 0.02 s would round to 0 and become 1.
    return std::max(std::lround(seconds / m_journey.frame), 1L);
}

Traveller::Wait Traveller::until(std::string what, std::function<bool()> condition, double seconds) {
    return {*this, std::move(what), std::move(condition), seconds};
}

Traveller::Wait Traveller::frames(int count) {
    // The last frame is fixed when this is called, not when it is awaited. The time allowed is one
    // frame longer than the count needs, so the limit can't strike first.
    return until(
        "frames", [this, last = m_frame + count] { return m_frame >= last; }, (count + 1) * m_journey.frame);
}

Traveller::Wait Traveller::waits(double seconds) {
    return frames(int(framesIn(seconds)));
}

// A message is handled in one frame, the event that it posts in the next, and the screen follows in the third.
Traveller::Wait Traveller::rests() {
    constexpr int kQuietFrames = 3;
    // Asking for the activity also clears it, so each look learns only of what came since the one
    // before. Anything new starts the three frames over.
    return until("the server to fall silent", [this, since = m_frame]() mutable {
        if (m_world.takeActivity())
            since = m_frame;
        return m_frame - since >= kQuietFrames;
    });
}

// What bobs up and down for ever is taken as it is, after a while.
Traveller::Wait Traveller::comesToRest(std::string what, std::function<std::optional<CCPoint>()> place) {
    constexpr double kRest = 0.05, kLongestUnrest = 3;
    // It counts looks that find the same place as the look before. At 1/60 s a frame, three such
    // looks are enough, or more than 180 looks in a row that find it at all. One look that finds
    // nothing sets both counts back to 0.
    return until(std::move(what), [=, this, before = std::optional<CCPoint>(), there = 0L, still = 0L]() mutable {
        const std::optional<CCPoint> now = place();
        there = now ? there + 1 : 0;
        still = now && before && now->equals(*before) ? still + 1 : 0;
        before = now;
        return still >= framesIn(kRest) || there > framesIn(kLongestUnrest);
    });
}

// --- Looking

CCNode *Traveller::find(const std::string &path) {
    return sights::follow(path).node;
}

std::string Traveller::textOf(const std::string &path) {
    CCNode *node = find(path);
    // A node that has no text gives "" as well, so an empty answer doesn't prove that the node is
    // missing.
    return node ? sights::textOf(node).value_or("") : "";
}

CCPoint Traveller::placeOf(const std::string &path) {
    CCNode *node = find(path);
    // This doesn't end the script: the failure is recorded, and the caller goes on with the
    // scene's origin.
    EXPECT_TRUE(node) << path << " isn't there";
    return node ? sights::middleOf(node) : CCPointZero;
}

Traveller::Wait Traveller::glimpses(std::string path) {
    return until(path, [path] { return find(path) != nullptr; });
}

Traveller::Wait Traveller::sees(std::string path) {
    return comesToRest(path, [path] {
        CCNode *node = find(path);
        return node ? std::optional(sights::middleOf(node)) : std::nullopt;
    });
}

Traveller::Wait Traveller::seesNo(std::string path) {
    return until(path + " to go", [path] { return !find(path); });
}

Traveller::Wait Traveller::reads(std::string path, std::string text) {
    return until(path + " to read '" + text + "'", [=] {
        CCNode *node = find(path);
        // A node without a text never fits, not even "*", and the wait goes on.
        const auto shown = node ? sights::textOf(node) : std::nullopt;
        return shown && sights::matches(*shown, text);
    });
}

Script Traveller::shows(std::string picture, std::string path) {
    constexpr double kFading = 0.5;
    co_await sees(path);
    // A layer that fades in may already stand still, so being at rest isn't enough for a picture.
    // The texts are checked after it is taken, so that each complaint has its picture.
    co_await waits(kFading);
    photograph(picture);
    for (const std::string &trouble : sights::crowdedTexts())
        ADD_FAILURE() << "In the picture " << picture << ", " << trouble;
}

void Traveller::photograph(const std::string &picture) {
    note("photographs " + picture);
    char number[16];
    // Counted up before use: the first picture of the journey "stamina", called "asked", becomes
    // "stamina-01-asked".
    std::snprintf(number, sizeof number, "-%02d-", ++m_pictures);
    paintScene(Dunmarrow::Game::CRootScene::getInstance());
    saveShownPicture(m_journey.name + number + picture);
}

// --- Touching

static bool areFingersKeptOff() {
    return Dunmarrow::CNetDelayLayer::isOpen() || Dunmarrow::CTouchIsolationLayer::isOpen() ||
           Dunmarrow::CRewardAnimationLayer::isOpen();
}

void Traveller::putsFingerDown(const CCPoint &place) {
    // The place is remembered, for moves and lifts go on from wherever the finger was last.
    touchAt(Phase::began, m_finger = place);
}

Script Traveller::presses(std::string path) {
    note("touches " + path);
    co_await scrollsTo(path);
    // The place is asked for only now, since scrolling may have moved the target.
    putsFingerDown(placeOf(path));
    co_await frames(1);
}

Script Traveller::moves(CCPoint way, double seconds) {
    constexpr long kFewestSteps = 6; // a list takes the first for a tap's trembling
    // At 1/60 s a frame, 0.2 s are 12 steps. At 0.1 s they would be 2, which is raised to 6, so
    // the move then takes 0.6 s.
    const long steps = std::max(framesIn(seconds), kFewestSteps);
    for (long left = steps; left > 0; --left) {
        touchAt(Phase::moved, m_finger = m_finger + way / float(steps));
        co_await frames(1);
    }
}

Script Traveller::lifts() {
    touchAt(Phase::ended, m_finger);
    co_await rests();
}

Script Traveller::taps(std::string path) {
    co_await presses(path);
    co_await lifts();
}

Script Traveller::tapsAt(CCPoint place) {
    note("taps at " + std::to_string(int(place.x)) + "," + std::to_string(int(place.y)));
    // Unlike taps, this neither scrolls nor waits for overlays to close.
    putsFingerDown(place);
    co_await frames(1);
    co_await lifts();
}

Script Traveller::drags(std::string path, CCPoint way) {
    co_await presses(path);
    co_await moves(way);
    co_await lifts();
}

Script Traveller::types(std::string text, std::string path) {
    co_await taps(path);
    co_await until("the keyboard", [] { return platform::TextEntry::responder() != nullptr; });
    platform::TextEntry::responder()->insertText(text);
    // Asked for again, because the insertion may have changed who receives the keys. If nobody
    // does any more, there is nothing left to end.
    platform::TextResponder *responder = platform::TextEntry::responder();
    if (responder == EAGLView::sharedEGLView())
        responder->insertText("\n");
    else if (responder)
        platform::TextEntry::end(*responder); // in a TextBox, return would press the button too
    co_await rests();
}

// Across the middle of the list, as far as its window allows. The finger stops before it leaves, or the list would
// coast past what is wanted.
Script Traveller::swipes(CCNode *list, CCPoint way) {
    constexpr float kShare = 0.8f;
    constexpr double kPause = 0.8;
    // Held for the whole swipe: the script sleeps several times below, and the game may drop the
    // list meanwhile.
    const StrongRef<CCNode> kept = list;
    const CCRect window = sights::boxOf(list);
    const CCPoint most = CCPoint(window.size.width, window.size.height) * kShare;
    // One axis only, the one on which the way is longer in proportion to the window. In a window
    // of 400 by 300 the most is 320 by 240; a way of (100, -200) is 0.31 against 0.83, so it
    // becomes (0, -200).
    const bool isSideways = std::abs(way.x) / most.x > std::abs(way.y) / most.y;
    way = isSideways ? CCPoint(std::clamp(way.x, -most.x, most.x), 0) : CCPoint(0, std::clamp(way.y, -most.y, most.y));

    // Begins half the way before the middle, so that the stroke lies evenly about it.
    putsFingerDown(sights::middleOf(list) - way / 2);
    co_await moves(way);
    // Half a point more, spread over the pause, brings the finger almost to a stop. A pause of 0
    // still takes the fewest steps that moves allows.
    co_await moves(pointNormalize(way) / 2, dynamic_cast<ui::Widget *>(list) ? kPause : 0);
    co_await lifts();
    co_await comesToRest("the list to stop", [list] { return sights::contentPlaceOf(list); });
}

// A table's row that is known only by what it shows is looked for down to the end, and then back up.
Script Traveller::scrollsTo(std::string path) {
    constexpr int kMostSwipes = 200;
    constexpr float kFar = 10'000;
    float onwards = kFar;
    bool wasInVain = false; // a list that the server has just filled jumps back under his finger
    for (int left = kMostSwipes; left > 0; --left) {
        sights::Sight sight;
        // Each look overwrites the sight, and the wait can end only on a look that gave a place.
        // Afterwards the sight therefore holds the node, or else a table to search. While an
        // overlay is open there is no place, and the wait goes on.
        co_await comesToRest(path, [&]() -> std::optional<CCPoint> {
            sight = sights::follow(path);
            if (areFingersKeptOff() || (!sight.node && !sight.table))
                return std::nullopt;
            return sight.node ? sights::middleOf(sight.node) : sights::contentPlaceOf(sight.table);
        });
        // Without a list that hides it, the node is in view, and the work is done.
        const StrongRef<CCNode> list = sight.node ? sights::listThatHides(sight.node) : sight.table;
        if (!list)
            co_return;

        const std::optional<CCPoint> wanted = sight.node ? sights::middleOf(sight.node) : sight.row;
        const CCPoint before = sights::contentPlaceOf(list);
        // With a known place, the drag would bring it to the middle of the list: from y 100 to a
        // middle at y 300 is 200 up. Otherwise it goes as far as one swipe can, onwards or back.
        co_await swipes(list, wanted ? sights::middleOf(list) - *wanted : sights::directionOf(list) * onwards);
        const bool isAtItsEnd = pointDistance(before, sights::contentPlaceOf(list)) < 1;
        // A known place is given up after two swipes in a row that moved nothing. An unknown one
        // turns the search round at the first end, and gives up at the next.
        if (isAtItsEnd && (wanted ? wasInVain : onwards < 0))
            break;
        wasInVain = isAtItsEnd;
        if (isAtItsEnd)
            onwards = -kFar;
    }
    giveUp("drags the list in vain to " + path);
}
