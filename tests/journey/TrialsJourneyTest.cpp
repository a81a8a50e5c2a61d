// What lies behind the doors of the trials, through the real battle and back.

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Trials/TrialScreens.h"
#include "standin/shared/Missions.h"
#include "tests/journey/kit/Battles.h"

using namespace Dunmarrow;

namespace {

constexpr double kLongFrame = 0.1;
const std::string kDoors = "shape_doors", kList = "shape_list_popup";

int shownInterface() {
    return Game::CRootScene::getInstance()->GetCurInterfaceLayer();
}

Script entersDoor(Traveller &traveller, std::string name) {
    co_await traveller.taps("mainbottomlayer/Button_activity");
    co_await traveller.taps(kDoors + "/['" + name + "']/enter");
}

Script huntsForMaterial(Traveller &traveller) {
    constexpr int kAttic = 2;
    traveller.serversPlayer().part<standin::TodaysAttempts>().activities[kAttic].used = 2;
    traveller.excuses("");
    co_await traveller.signsInAnew();
    co_await entersDoor(traveller, "Hunts for material");
    co_await traveller.shows("doors", kDoors + "/['The Props Attic']/'* 1/3'");
    co_await traveller.taps(kDoors + "/['The Props Attic']/enter");
    co_await traveller.shows("stages", kList + "/[2]/'1/3'");
    co_await traveller.taps(kList + "/[0]/fight");
    co_await fightsToTheEnd(traveller);
    co_await traveller.taps("sljianglilayer/Button");
    co_await traveller.sees(kDoors + "/['The Props Attic']/'* 0/3'");

    OpenInterface(HomePageInterface);
    openMaterialHunt(kAttic);
    co_await traveller.taps(kList + "/[0]/fight");
    co_await traveller.taps("shape_entry_popup/cost");
    co_await traveller.sees(kList + "/[0]/'3/3'");
    co_await traveller.taps(kList + "/close");
    co_await traveller.sees(kDoors + "/['The Props Attic']/'* 3/3'");
    co_await traveller.taps(kDoors + "/back");
    EXPECT_EQ(shownInterface(), EventCopyInterface);
}

Script fightsAnEventCopy(Traveller &traveller) {
    co_await traveller.orders("level 12");
    co_await entersDoor(traveller, "The Box Office");
    co_await traveller.shows("stages", kList + "/[1]/'Level 30'");
    co_await traveller.taps(kList + "/[0]/fight");
    co_await fightsToTheEnd(traveller);
    co_await traveller.taps("sljianglilayer/Button");
    co_await traveller.taps(kDoors + "/['The Box Office']/enter");
    co_await traveller.sees(kList + "/[0]/'1/2'");
}

} // namespace

TEST(TrialsJourney, aHuntUsesUpItsAttemptsAndDiamondsBringThemBack) {
    play({.name = "hunt", .frame = kLongFrame}, huntsForMaterial);
}

TEST(TrialsJourney, anEventCopyIsFoughtFromItsStages) {
    play({.name = "event-copy", .frame = kLongFrame}, fightsAnEventCopy);
}
