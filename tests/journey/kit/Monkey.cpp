/*
 * Plays the game at random through its screen, keyboard and window, and learns which controls lead
 * to something new. Each round of acts takes stock of the scenery with looks, draws a habit by
 * weight and runs it as a script that waits for frames. Most habits aim through picks, which
 * weighs controls by what m_memories holds of them; taps also leaves a pointer in m_lastPressed,
 * and the next looks credits that control with what has appeared. The outer loops count the
 * actions announced by does, not the rounds. Choices come from m_dice, so an added or reordered
 * draw changes what a given seed does afterwards.
 */
#include "tests/journey/kit/Monkey.h"

#include "Classes/Data/Player/PlayState.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "platform/TextEntry.h"
#include "standin/Replies.h"
#include "standin/Server.h"
#include "tests/journey/kit/Liar.h"
#include "tests/journey/kit/windowEvent.h"
#include "tests/support/shownPicture.h"

using orvel2d::CCPoint;
using platform::Touches::Phase;

Monkey::Monkey(Traveller &traveller, unsigned seed) : m_traveller(traveller), m_dice(seed) {
    traveller.server().onRequest = [this](const standin::Message &request) {
        const std::string name = std::to_string(request.type) + "/" + std::to_string(request.id);
        EXPECT_TRUE(standin::Replies::find({request.type, request.id})) << "Nothing answers " << name;
        meets("request " + name);
    };
}

// The callback holds this, so it must not outlive him on the server.
Monkey::~Monkey() {
    m_traveller.server().onRequest = nullptr;
}

// The end is counted from m_actions as it stands, so that a second call plays on. A habit may
// overshoot it: insists alone counts up to nine actions, while watches counts none.
Script Monkey::plays(int actions) {
    constexpr int kActionsOfAnOuting = 100, kOutingsOfASession = 8;
    const int last = m_actions + actions;
    while (m_actions < last) {
        // An outing lasts 1 to 200 actions, about 100 on average, and is cut short at the last
        // one.
        const int back = std::min(m_actions + 1 + m_dice.below(2 * kActionsOfAnOuting), last);
        while (m_actions < back)
            co_await acts();
        co_await goesHome();
        // No new session after the last outing, since the play has to end at home.
        if (m_actions < last && m_dice.oneIn(kOutingsOfASession))
            co_await signsInAnew();
    }
}

// A lie may end the line for good, and the popup's only button would end the program.
Script Monkey::playsAgainst(Liar &liar, int actions) {
    constexpr int kActionsOfASession = 150, kActionsForATale = 4;
    // One who only repeats what was truly said must leave the server's answers whole.
    liar.damagesAnswers = !liar.isTruthful();
    const int last = m_actions + actions;
    while (m_actions < last) {
        const int back = std::min(m_actions + kActionsOfASession, last);
        while (m_actions < back && !Traveller::find("duanxian_layer/BtnExit")) {
            co_await acts();
            if (m_dice.oneIn(kActionsForATale))
                liar.speaks();
        }
        // Each session ends with a true sign-in, also one cut short by the popup, so that damage
        // doesn't pile up from one to the next.
        co_await liar.makesAmends();
    }
    // The way home is judged on true answers only.
    liar.damagesAnswers = false;
    co_await goesHome();
}

Script Monkey::acts() {
    struct Habit {
        Script (Monkey::*act)();
        float usually, whileItRuns;
    };
    // The weights are relative. They add up to 1036 in the first column, so that a plain tap comes
    // about two times in three; in the second they add up to 1074, and watching takes more than
    // half.
    static constexpr Habit kHabits[] = {
        {&Monkey::taps, 700, 60},
        {&Monkey::insists, 30, 0},
        {&Monkey::tapsBlindly, 40, 300},
        {&Monkey::tapsInHaste, 50, 10},
        {&Monkey::tapsWithTwoFingers, 20, 10},
        {&Monkey::holds, 20, 10},
        {&Monkey::drags, 120, 10},
        {&Monkey::watches, 20, 600},
        {&Monkey::losesTheLine, 20, 60},
        {&Monkey::waitsForASlowServer, 10, 10},
        {&Monkey::putsTheWindowAway, 2, 4},
        {&Monkey::hasATurnOfFortune, 4, 0},
    };
    looks();
    // A popup over a battle needs a finger, and so does a guide that points somewhere: neither
    // counts as running by itself.
    const bool isInBattle = m_scenery.interface == BattleInterface && m_scenery.popups == 0;
    const bool isRunning = (isInBattle || m_scenery.controls.empty()) && !placeOfTheGuide(); // by itself
    const Habit &habit = m_dice.among(
        kHabits, [isRunning](const Habit &habit) { return isRunning ? habit.whileItRuns : habit.usually; });
    // With a text field open he types four times out of five, whatever habit was drawn.
    co_await (platform::TextEntry::responder() && !m_dice.oneIn(5) ? types() : (this->*habit.act)());
}

// --- Curiosity

void Monkey::looks() {
    const Scenery before = std::exchange(m_scenery, Scenery::now());
    meets("interface " + std::to_string(m_scenery.interface));
    for (const std::string &layout : m_scenery.layouts)
        meets("layout " + layout);

    // Taken out at once, so that a press is credited only with the first change seen after it.
    Memory *pressed = std::exchange(m_lastPressed, nullptr);
    if (!pressed)
        return;
    // Once a way out, a control stays one, even if it later leads elsewhere.
    pressed->leadsOut |= m_scenery.popups < before.popups ||
                         (m_scenery.interface == HomePageInterface && before.interface != HomePageInterface);
    // The promise is measured anew after each press: a control whose novelties have been tried
    // loses its pull. If an untried button appears, worth 1, the promise is 1, and the control
    // that led there is worth 0.8 even after three presses, when its own novelty is down to 0.25.
    pressed->promise = 0;
    for (const Control &control : m_scenery.controls)
        if (std::ranges::find(before.controls, control.name, &Control::name) == before.controls.end())
            pressed->promise = std::max(pressed->promise, worthOf(control));
}

void Monkey::meets(const std::string &thing) {
    if (m_met.insert(thing).second)
        std::printf("%s%s\n", kMeets.data(), thing.c_str());
}

// Pictures mostly only tell of themselves. A way out is always worth a little: he leaves a screen when he has tried the
// rest of it.
float Monkey::worthOf(const Control &control) {
    constexpr float kShareOfPromise = 0.8f, kWayOut = 0.15f, kShareOfAPicture = 0.4f;
    const Memory &memory = m_memories[control.name];
    const float novelty = (control.isButton ? 1 : kShareOfAPicture) / float(1 + memory.presses);
    // For a way out the promise is left aside, or all that shows at home would make leaving the
    // best choice on each screen. After nine presses its novelty is 0.1, and the floor of 0.15
    // holds.
    return std::max(novelty, memory.leadsOut ? kWayOut : kShareOfPromise * memory.promise);
}

Monkey::Control Monkey::picks() {
    // The guide's place is followed three times out of four; otherwise he picks as if it weren't
    // there.
    if (const auto shown = placeOfTheGuide(); shown && !m_dice.oneIn(4))
        return {"what the guide shows", *shown};
    if (m_scenery.controls.empty())
        return anywhere();
    // Squaring sharpens the choice: an untried button weighs 1 and an untried picture 0.16, not
    // 0.4.
    const Control &control =
        m_dice.among(m_scenery.controls, [this](const Control &each) { return std::pow(worthOf(each), 2.f); });
    // Counted when picked, whatever gesture follows, so that held or dragged controls lose their
    // novelty too.
    ++m_memories[control.name].presses;
    return control;
}

Monkey::Control Monkey::anywhere() {
    return {"anywhere", {m_dice.between(0, 768), m_dice.between(0, 1280)}};
}

// --- Finger and keyboard

void Monkey::does(const std::string &what) {
    m_traveller.note("#" + std::to_string(++m_actions) + " " + what);
}

void Monkey::does(const std::string &verb, const Control &control) {
    does(verb + " " + control.name + " at " + std::to_string(int(control.place.x)) + "," +
         std::to_string(int(control.place.y)));
}

static void tapAt(const CCPoint &place) {
    touchAt(Phase::began, place);
    touchAt(Phase::ended, place);
}

// Mostly he sees the answer before he goes on.
Script Monkey::pauses() {
    co_await m_traveller.frames(m_dice.oneIn(5) ? 1 : 2);
}

Script Monkey::taps() {
    for (const Control &list : m_scenery.lists) {
        // A list keeps its turns in the same memory as presses. A new one is leafed through every
        // second time; after eight turns it is one time in four.
        if (int &turns = m_memories[list.name].presses; m_dice.oneIn(2 + turns / 4)) {
            ++turns;
            co_return co_await leafsThrough(list);
        }
    }
    const Control control = picks();
    does("taps", control);
    // Entries of a std::map stay where they are when others are added, so the pointer holds until
    // looks takes it.
    m_lastPressed = &m_memories[control.name];
    touchAt(Phase::began, control.place);
    // The bool serves as a number of frames: mostly the finger is lifted within the same frame,
    // one time in four a frame later.
    co_await m_traveller.frames(m_dice.oneIn(4));
    touchAt(Phase::ended, control.place);
    co_await pauses();
}

// Until the day's attempts, the gold or the list is at its end.
Script Monkey::insists() {
    // Picked once and tapped two to nine times at the same place, even if something else shows
    // there by then.
    const Control control = picks();
    for (int left = 2 + m_dice.below(8); left > 0; --left) {
        does("insists on", control);
        tapAt(control.place);
        co_await pauses();
    }
}

Script Monkey::tapsBlindly() {
    // Half the time he aims at a covered control, if there is one. m_lastPressed stays unset, so
    // that a blind tap teaches him nothing.
    const Control control =
        !m_scenery.covered.empty() && m_dice.oneIn(2) ? m_dice.among(m_scenery.covered) : anywhere();
    does("taps", control);
    tapAt(control.place);
    co_await pauses();
}

// The second tap comes before the answer to the first.
Script Monkey::tapsInHaste() {
    // Both are picked from the same scenery, before the first tap can change it.
    const Control first = picks(), second = m_dice.oneIn(2) ? first : picks();
    does("taps", first);
    tapAt(first.place);
    does("at once taps", second);
    tapAt(second.place);
    co_await pauses();
}

Script Monkey::tapsWithTwoFingers() {
    const Control held = picks(), tapped = picks();
    does("holds", held);
    touchAt(Phase::began, held.place);
    does("meanwhile taps", tapped);
    // The last argument tells the second finger from the first, which is still down and lifts up
    // to two frames later.
    touchAt(Phase::began, tapped.place, 1);
    touchAt(Phase::ended, tapped.place, 1);
    co_await m_traveller.frames(m_dice.below(3));
    touchAt(Phase::ended, held.place);
    co_await pauses();
}

Script Monkey::holds() {
    const Control control = picks();
    does("holds", control);
    touchAt(Phase::began, control.place);
    co_await m_traveller.frames(2 + m_dice.below(8));
    // One hold in five is cancelled, as when the system takes the touch away.
    touchAt(m_dice.oneIn(5) ? Phase::cancelled : Phase::ended, control.place);
    co_await pauses();
}

// Onwards, whichever way the list runs.
Script Monkey::leafsThrough(Control list) {
    // The diagonal step has a part along either axis, and three of them make 450 points each way.
    constexpr float kStep = 150;
    co_await pulls(list, {-kStep, kStep});
}

Script Monkey::drags() {
    constexpr float kLongestStep = 200;
    // Without a list there is little to drag, so three times out of four he taps instead.
    if (m_scenery.lists.empty() && !m_dice.oneIn(4))
        co_return co_await taps();
    const Control control = m_scenery.lists.empty() || m_dice.oneIn(4) ? picks() : m_dice.among(m_scenery.lists);
    // One axis gets up to 200 points a step and the other at most 10: nearly straight, as a finger
    // moves.
    const float length = m_dice.between(-kLongestStep, kLongestStep), aside = m_dice.between(-10, 10);
    const CCPoint step = m_dice.oneIn(2) ? CCPoint(length, aside) : CCPoint(aside, length);
    co_await pulls(control, step);
}

Script Monkey::pulls(Control control, CCPoint step) {
    constexpr int kSteps = 3;
    does("drags", control);
    CCPoint finger = control.place;
    touchAt(Phase::began, finger);
    for (int left = kSteps; left > 0; --left) {
        touchAt(Phase::moved, finger = finger + step);
        // Zero or one frame, so that several moves may fall into the same frame.
        co_await m_traveller.frames(m_dice.below(2));
    }
    touchAt(Phase::ended, finger);
    co_await pauses();
}

Script Monkey::types() {
    // Input that is awkward in different ways: a number too large for 32 bits, a negative one, a
    // lone space, format specifiers, quotes and markup, letters outside ASCII with a combining
    // mark and a change of direction, and 300 letters in a row.
    static const std::string kTexts[] = {"Wren",
                                         "Merrow",
                                         "Bran",
                                         "ENCORE",
                                         "7",
                                         "99999999999",
                                         "-1",
                                         " ",
                                         "a b",
                                         "%s%n%d",
                                         "'\";--",
                                         "../<b>[x]\\",
                                         "/gm",
                                         "/gm gold",
                                         "你好",
                                         "e\u0301🙂\u202e",
                                         std::string(300, 'W')};
    // Counts the keys up to paste; one added after it in the enum wouldn't be drawn.
    constexpr int kEditKeys = int(platform::EditKey::paste) + 1;
    const std::string &text = m_dice.among(kTexts);
    does("types " + text.substr(0, 20));
    platform::TextResponder *keyboard = platform::TextEntry::responder();
    for (int left = m_dice.oneIn(2) ? 0 : m_dice.below(20); left > 0; --left)
        keyboard->deleteBackward();
    if (m_dice.oneIn(4))
        keyboard->pressEditKey(platform::EditKey(m_dice.below(kEditKeys)), m_dice.oneIn(2));
    // One time in eight the text is only marked, as by an input method that is still composing.
    if (m_dice.oneIn(8))
        keyboard->setMarkedText(text, m_dice.below(4));
    else
        keyboard->insertText(text);
    // Asked again, since the keys before may have ended the entry.
    if (platform::TextEntry::responder() && !m_dice.oneIn(4))
        keyboard->insertText("\n");
    co_await pauses();
}

Script Monkey::watches() {
    co_await m_traveller.frames(4 + m_dice.below(12));
}

// --- What befalls him

Script Monkey::losesTheLine() {
    co_await m_traveller.losesTheLine();
}

// He plays on while the answers are held back, but not so long that the game gives them up.
Script Monkey::waitsForASlowServer() {
    constexpr int kMostActions = 3;
    if (!g_bInGame || !g_pGameNetManager->IsConnected())
        co_return;
    m_traveller.suffers("silent");
    m_traveller.forgives("Parse NetWork Packet out of range"); // a new line's keys, when they come too late
    // These taps run outside acts, so looks has to be called here to renew the scenery and credit
    // the press before.
    for (int left = 1 + m_dice.below(kMostActions); left > 0; --left) {
        looks();
        co_await taps();
    }
    if (m_dice.oneIn(5))
        co_await losesTheLine();
    // The server must speak again before he rests, or its silence would last into the next habit.
    m_traveller.recovers();
    co_await m_traveller.rests();
}

Script Monkey::putsTheWindowAway() {
    m_traveller.note("puts the window away");
    // All three events come without a frame between them.
    for (const auto event : {SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED, SDL_WINDOWEVENT_FOCUS_GAINED})
        sendWindowEvent(event);
    co_await pauses();
}

// So that he meets both what the poor are told and what the rich may do.
Script Monkey::hasATurnOfFortune() {
    // Doubled entries are drawn twice as often: gold 9000000 two times in twelve, gold 0 once.
    constexpr const char *kOrders[] = {"gold 0",         "gold 9000000",   "gold 9000000", "diamonds 0",
                                       "diamonds 90000", "diamonds 90000", "stamina 0",    "stamina 300",
                                       "stamina 300",    "points 0",       "exp 600",      "exp 9000"};
    if (g_bInGame && g_pGameNetManager->IsConnected() && !isNoviceGuideShown())
        co_await m_traveller.orders(m_dice.among(kOrders));
}
