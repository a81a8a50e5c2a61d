/*
 * Starts at the home page, taps one random red dot, then further dots that turn up behind it, and
 * checks that the trail was worth it. follows() runs one trail per round; goesToTheLast() walks it
 * and takesWhatIsThere() presses buttons if walking has changed nothing. m_chosen remembers, per
 * group of neighbouring controls, the dot gone after, and newsAhead() uses it to leave out the
 * siblings; it has to be refilled at home for each trail. Gain means that the client's beliefs
 * differ from those before, stamina aside.
 */
#include "tests/journey/kit/DotFollower.h"

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "tests/journey/kit/Beliefs.h"
#include "tests/journey/kit/Chores.h"

using Dunmarrow::CFilterLayer;

namespace {

using Control = Scenery::Control;

// A name without a slash is its own group, as rfind() then returns npos; "a/b/3" gives "a/b".
std::string groupOf(const Control &control) {
    return control.name.substr(0, control.name.rfind('/'));
}

// The name alone isn't enough: one that stands 8 or more away on either axis counts as another.
bool isSame(const Control &one, const Control &other) {
    constexpr float kMoved = 8;
    return one.name == other.name && std::abs(one.place.x - other.place.x) < kMoved &&
           std::abs(one.place.y - other.place.y) < kMoved;
}

std::vector<Control> newsInSight() {
    std::vector<Control> controls = Scenery::now().controls;
    std::erase_if(controls, [](const Control &control) { return !control.hasNews; });
    return controls;
}

} // namespace

Script DotFollower::follows(int dots) {
    for (; dots > 0; --dots) {
        co_await comesHome();
        const std::vector<Control> news = newsInSight();
        if (news.empty())
            co_return m_traveller.note("sees no dot any more");
        m_chosen.clear();
        for (const Control &control : news)
            m_chosen[groupOf(control)] = {}; // the bars stay when he goes on
        const Control first = m_dice.among(news);
        m_way = first.name;
        const Beliefs before = Beliefs::ofClient();
        co_await taps(first);
        co_await goesToTheLast();
        bool hasGained = !Beliefs::ofClient().against(before, {"stamina"}).empty();
        if (!hasGained)
            co_await takesWhatIsThere(hasGained);
        // A gain settles the round, whether or not the dot is still there.
        if (hasGained)
            continue;
        // Back home, where the dot was first seen, because isSame() compares places as well.
        co_await comesHome();
        EXPECT_TRUE(std::ranges::none_of(newsInSight(), [&](const Control &each) { return isSame(each, first); }))
            << "A red dot leads to nothing: " << m_way;
    }
}

Script DotFollower::comesHome() {
    co_await m_traveller.rests();
    co_await chores::clearsTheView(m_traveller);
    while (const CFilterLayer *popup = CFilterLayer::latest())
        const_cast<CFilterLayer *>(popup)->removeFromParentAndCleanup(true);
    OpenInterface(HomePageInterface);
    co_await m_traveller.waits(1.5); // the dots are looked up each second
    co_await chores::clearsTheView(m_traveller);
}

// A choice counts for as long as its dot is there: another hero may need another tab.
std::vector<Scenery::Control> DotFollower::newsAhead() const {
    const std::vector<Control> all = newsInSight();
    std::vector<Control> ahead = all;
    // A group is closed while its chosen dot still shows, or for the whole trail if it was entered
    // without a name. Of two tabs with dots, the second is left out until the first one's dot goes
    // out.
    std::erase_if(ahead, [&](const Control &control) {
        const auto chosen = m_chosen.find(groupOf(control));
        return chosen != m_chosen.end() &&
               (chosen->second.name.empty() ||
                std::ranges::any_of(all, [&](const Control &each) { return isSame(each, chosen->second); }));
    });
    return ahead;
}

Script DotFollower::goesToTheLast() {
    // Dots that lead round in a circle would otherwise keep him walking forever.
    constexpr int kMostSteps = 8;
    for (int left = kMostSteps; left > 0; --left) {
        const std::vector<Control> ahead = newsAhead();
        if (ahead.empty())
            co_return;
        const Control next = m_dice.among(ahead);
        m_chosen[groupOf(next)] = next;
        m_way += " > " + next.name;
        co_await taps(next);
    }
}

Script DotFollower::takesWhatIsThere(bool &hasGained) {
    constexpr int kMostPresses = 12;
    const Beliefs before = Beliefs::ofClient();
    if (Scenery::now().interface == DeckInterface)
        co_await chores::fillsTheTeam(m_traveller);
    hasGained = !Beliefs::ofClient().against(before, {"stamina"}).empty();
    std::map<std::string, int> presses;
    for (int left = kMostPresses; left > 0 && !hasGained; --left) {
        std::vector<Control> controls = Scenery::now().controls;
        std::erase_if(controls, [&](const Control &control) { // ways to elsewhere
            return m_chosen.contains(groupOf(control)) || control.name.starts_with("CMain") ||
                   control.name.ends_with("/close");
        });
        if (controls.empty())
            co_return;
        // Gold buttons start at 0 and others at 3, so a gold one is pressed three times before it
        // ties with an untouched plain one, and the dice decide between equals.
        const auto rankOf = [&presses](const Control &control) {
            constexpr int kPressesBeforeOthers = 3;
            return presses[control.name] + (control.isGold ? 0 : kPressesBeforeOthers);
        };
        const int first = rankOf(std::ranges::min(controls, {}, rankOf));
        std::erase_if(controls, [&](const Control &control) { return rankOf(control) > first; });
        const Control next = m_dice.among(controls);
        ++presses[next.name];
        co_await taps(next);
        hasGained = !Beliefs::ofClient().against(before, {"stamina"}).empty();
    }
}

Script DotFollower::taps(Control control) {
    m_traveller.note("follows " + control.name);
    co_await m_traveller.tapsAt(control.place);
    co_await m_traveller.rests();
    co_await m_traveller.waits(0.5);
}
