/*
 * Tests the kit that plays the journeys. Where a script should pass, play runs it; where it should
 * go wrong, troublesOf runs it and hands back what was reported as text, in which the test looks
 * for each complaint. The scripts steer the server through the traveller: orders changes what the
 * player has, suffers starts a fault, recovers ends it and rests lets the late answers in.
 */
#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/findWidget.h"
#include "Classes/NetWork/GameEvents.h"
#include "extensions/Studio/Armature/CCArmature.h"
#include "extensions/Studio/GUI/Button.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/Label.h"
#include "platform/Chance.h"
#include "platform/Clock.h"
#include "standin/Server.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Purse.h"
#include "tests/journey/kit/Traveller.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <thread>

// What every journey relies on: that it notices what goes wrong, and is the same every time.

using namespace orvel2d;
using namespace orvel2d::extension;
using Dunmarrow::Data::CPlayer;
using testing::HasSubstr;

namespace {

Script buysStamina(Traveller &traveller) {
    co_await traveller.taps("topinfolayer/4");
    co_await traveller.taps("TiliTipsLayer/6");
}

} // namespace

TEST(Kit, keepsBothSidesInStepWhileTimePasses) {
    play({.name = "kit-time", .frame = 0.25}, [](Traveller &traveller) -> Script {
        co_await traveller.orders("gold 5");
        co_await traveller.reads("topinfolayer/3/3", "5");
        co_await traveller.shows("five-gold", "topinfolayer");
        co_await traveller.orders("stamina 10");
        // Time is what brings stamina back: eleven minutes take it from 10 to 12, and the client
        // has to reach that number too.
        co_await traveller.waits(11 * 60);
        EXPECT_EQ(CPlayer::getInstance().GetCurTili(), 12);
    });
}

TEST(Kit, namesWhatTheServerKeepsOtherwise) {
    const std::string troubles = troublesOf({.name = "kit-beliefs"}, [](Traveller &traveller) -> Script {
        co_await traveller.orders("gold 5");
        standin::Player &kept = traveller.serversPlayer();
        // From here on the two sides are changed separately and nothing tells the other one. Gold
        // is 5 for the client and 6 for the server; honour differs as well but is excused, so it
        // must be absent from the troubles.
        kept.part<standin::Purse>().gold = 6;
        kept.part<standin::Purse>().honour = 7;
        traveller.excuses("honour");
        kept.part<standin::Heroes>().all.back().level += 1;
        CPlayer::getInstance().GetItemInBagById(101)->SetPileNum(0);
    });
    EXPECT_THAT(troubles, HasSubstr("gold: the client believed 5, the server says 6"));
    EXPECT_THAT(troubles, testing::ContainsRegex("hero [0-9]+ level: "));
    EXPECT_THAT(troubles, HasSubstr("item 101 count: the client believed 0, the server says 200"));
    EXPECT_THAT(troubles, testing::Not(HasSubstr("honour")));
}

TEST(Kit, failsOnAllThatIsMissingOrWrong) {
    const std::string troubles = troublesOf({.name = "kit-troubles"}, [](Traveller &traveller) -> Script {
        // Each of the next steps causes a trouble of its own, and the script has to go on after
        // it, or the later ones would be missing from the list below.
        Dunmarrow::findWidget<ui::Button>(Traveller::find<ui::Widget>("topinfolayer"), "NoButton");
        ui::ImageView::create()->loadTexture("json/texture/no_picture.png");
        ui::ImageView::create()->loadTexture("no_frame.png", ui::TextureResType::spriteFrame);
        CCArmature::create("no_figure");
        PushSoundEffectMsg(54321);
        GetString(65432);
        EXPECT_EQ(1 + 1, 3);
        traveller.expects("no such error");
        // The overlong text has to be in place before the picture is taken; it accounts for the
        // word touches below.
        Traveller::find<ui::Label>("topinfolayer/3/4")->setText("far more energy than there is room for");
        co_await traveller.shows("crowded", "topinfolayer");
        traveller.suffers("silent");
        co_await buysStamina(traveller);
        co_await traveller.waits(16);
    });
    for (const char *trouble : {"NoButton", "no_picture.png", "no_frame.png", "no_figure", "54321", "65432", "1 + 1",
                                "touches", "never said: no such error", Traveller::kWaitRunsOut})
        EXPECT_THAT(troubles, HasSubstr(trouble));
}

TEST(Kit, tellsWhatItAwaitedInVainAndWhatShowed) {
    const std::string troubles = troublesOf({.name = "kit-vain", .start = Start::launch, .frame = 0.25},
                                            [](Traveller &traveller) -> Script { co_await traveller.taps("'Exit'"); });
    EXPECT_THAT(troubles, HasSubstr("waits in vain for 'Exit'"));
    EXPECT_THAT(troubles, HasSubstr("loginlayer_1"));
}

TEST(Kit, holdsBackAndRefusesAnswers) {
    play({.name = "kit-faults", .frame = 0.25}, [](Traveller &traveller) -> Script {
        const CPlayer &player = CPlayer::getInstance();
        // A refused purchase shows the tip for its result and isn't counted, which the count of 1
        // after the second purchase proves further down.
        traveller.suffers("result 23");
        co_await buysStamina(traveller);
        co_await traveller.sees("'" + std::string(GetErrorTips(23)) + "'");
        traveller.recovers();

        traveller.suffers("silent");
        // Without this the wait that runs out would itself be a trouble, as it is in
        // failsOnAllThatIsMissingOrWrong.
        traveller.expects(Traveller::kWaitRunsOut);
        co_await buysStamina(traveller);
        co_await traveller.waits(16);
        EXPECT_EQ(player.GetTiLiBuyTimes(), 0);
        traveller.recovers();
        // The answer was only held back, so the purchase counts as soon as it is let in.
        co_await traveller.rests();
        EXPECT_EQ(player.GetTiLiBuyTimes(), 1);

        co_await traveller.comesBackTomorrow();
        EXPECT_EQ(player.GetTiLiBuyTimes(), 0);
    });
}

// The second time, the machine is slow at other moments.
TEST(Kit, playsTheSameGameEveryTime) {
    const TemporaryFolder folder;
    for (const int delay : {0, 30}) {
        play({.name = "kit-same", .start = Start::newPlayer}, [&](Traveller &traveller) -> Script {
            // frames is counted down from 5 in the closure itself, so the sixth call is the first
            // to return true. With a delay of 30 that takes at least 180 ms of real time, which
            // mustn't show in the game's clock.
            co_await traveller.until("a slow machine", [&, frames = 5]() mutable {
                std::this_thread::sleep_for(std::chrono::milliseconds(delay));
                return frames-- == 0;
            });
            co_await traveller.signsInAnew(1);
            EXPECT_NEAR(traveller.server().clock.seconds(), double(platform::Clock::now()) / 1e6, 0.001);
            folder.write(std::to_string(delay), std::to_string(platform::Clock::now()) + " " +
                                                    std::to_string(platform::Chance::below(1'000'000)));
        });
    }
    // Two empty records would be equal as well, so the first one has to hold something.
    EXPECT_NE(folder.read("0"), "");
    EXPECT_EQ(folder.read("0"), folder.read("30"));
}
