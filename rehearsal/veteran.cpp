// The veteran is there to be shown everything, so he must lack nothing: no game master helps him here.

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CRootScene.h"
#include "rehearsal/Verdict.h"
#include "tests/journey/kit/Chores.h"
#include "tests/journey/kit/Dealer.h"

using Dunmarrow::Data::CPlayer;

namespace {

// Stops before the last tap, which is left to the caller, since that is the one whose effect is
// judged. A way needs at least one tap: with none, size() - 1 would wrap round.
Script follows(Traveller &traveller, const Way &way) {
    co_await traveller.signsInAnew(); // which closes whatever is open
    OpenInterface(way.from);
    for (const std::string &path : std::span(way.taps).first(way.taps.size() - 1))
        co_await traveller.taps(path);
}

// Finds a door by its name instead of its position: "The quiz" becomes shape_doors/['The
// quiz']/enter.
std::string door(const std::string &name) {
    return "shape_doors/['" + name + "']/enter";
}

Script opensEveryPlace(Traveller &traveller) {
    // Each entry holds a way, with its name, the interface it starts from and its taps, and then
    // the interface that must be current after the last tap.
    const std::pair<Way, InterfaceIndex> places[] = {
        {{"the map", HomePageInterface, {"mainbottomlayer/Button_risk"}}, ChapterInterface},
        {{"the elite map", ChapterInterface, {"levelmap/elite"}}, EliteChapterInterface},
        {{"the team", HomePageInterface, {"mainbottomlayer/Button_sprite"}}, DeckInterface},
        {{"the training", DeckInterface, {"deckhero/'Train'"}}, HeroTrainInterface},
        {{"the events", HomePageInterface, {"mainbottomlayer_01/12"}}, EventInterface},
        {{"the shops", HomePageInterface, {"mainbottomlayer_01/8"}}, AllShopInterface},
        {{"the trials", HomePageInterface, {"mainbottomlayer/Button_activity"}}, EventCopyInterface},
        {{"the hunts", EventCopyInterface, {"shape_doors/[0]/enter"}}, EventMaterialInterface},
        {{"the wizard contest", EventCopyInterface, {door("The wizard contest")}}, EventWizardInterface},
        {{"the treasure", EventCopyInterface, {door("Hidden treasure")}}, TreasureInterface},
        {{"the crazy adventure", EventCopyInterface, {door("The crazy adventure")}}, CrazyAdventureInterface},
        {{"the world boss", EventCopyInterface, {door("Curtain Call")}}, KillBossShowInterface},
        {{"the quiz", EventCopyInterface, {door("The quiz")}}, EventPkInterface},
    };
    // Each place is reached from a new sign-in, so what the one before left open doesn't matter to
    // the next.
    for (const auto &[way, interface] : places) {
        co_await follows(traveller, way);
        co_await traveller.taps(way.taps.back());
        judge(Dunmarrow::Game::CRootScene::getInstance()->GetCurInterfaceLayer() == interface, "he opens %s", way.name);
    }
}

// The verdict is fixed at true because it is only reached once gains has come back; a payment that
// throws there never gets this far.
Script paysForEverything(Traveller &traveller) {
    for (const Way &way : payments()) {
        co_await follows(traveller, way);
        co_await chores::gains(traveller, way.taps.back());
        judge(true, "he gets %s", way.name);
    }
}

// Raises skills before it buys, and then reads the client's own count, which must have come to at
// least kMostSkillPoints.
Script buysSkillPoints(Traveller &traveller) {
    co_await traveller.signsInAnew();
    co_await chores::raisesSkills(traveller);
    co_await traveller.taps("heroinfo_skill_layer/'Buy'");
    co_await traveller.taps("skill_buy_tips/4");
    judge(CPlayer::getInstance().GetCurSkillTips() >= CPlayer::kMostSkillPoints, "he gets skill points");
}

bool veteran(const Run::Arguments &) {
    // The lambda captures nothing, and as a coroutine it shouldn't: captures live in the lambda
    // object, not in the coroutine's frame, and could be gone when it resumes.
    return rehearse({.name = "veteran", .frame = 0.25}, [](Traveller &traveller) -> Script {
        // The parts run one after the other with the same traveller, so what one spends or gains
        // is there for the next. A new part needs the same signature to stand in this list.
        for (const auto part : {opensEveryPlace, paysForEverything, buysSkillPoints})
            co_await part(traveller);
    });
}

const Run s_veteran("veteran", "", "the veteran goes everywhere, and pays for each training and purchase once",
                    veteran);

} // namespace
