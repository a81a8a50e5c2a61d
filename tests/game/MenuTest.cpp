/*
 * Plays through the menu and the popups around it as a player does: it presses widgets or touches
 * points of the screen, then checks which layers are open, what their texts say and which requests
 * went out. Each test starts on the home page, mostly goes on through the bottom bar or the menu,
 * and finds the open layers by their instance or type. Player, presents and volumes are shared by
 * the whole program, so tests set the values they rely on and put some of them back.
 */
#include "Classes/UI/Menu/CMenuLayer.h"

#include "Classes/Common/ClientSettings.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/CGiftData.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CSoundManager.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/StartRoutine.h"
#include "Classes/UI/Home/CMainBottomLayer2.h"
#include "Classes/UI/Menu/CJoinQQGroupsTipsLayer.h"
#include "Classes/UI/Menu/COpenFunctionLayer.h"
#include "Classes/UI/Menu/CSelf_RoleInfoLayer.h"
#include "Classes/UI/Menu/CSettingLayer.h"
#include "Classes/UI/Social/DeleteFriendTipsLayer.h"
#include "tests/game/HomeStage.h"

using namespace Dunmarrow;
using namespace orvel2d;
using testing::ElementsAre;

namespace {

class Menu : public HomeStage {
protected:
    Menu() {
        openHomePage();
        // Takes the requests that opening the home page has caused, so that later checks see what
        // the test itself brings about.
        requests();
    }

    CMenuLayer *openMenu() {
        press(CMainBottomLayer2::instance(), 6);
        return CMenuLayer::instance();
    }
};

} // namespace

TEST_F(Menu, saysWhetherAPresentWaits) {
    CMenuLayer *menu = openMenu();
    stage.savePicture("menu");
    ui::Widget *dot = findWidget(menu->GetLayout(), "RedImage");
    EXPECT_FALSE(dot->isEnabled());
    CGiftData::getInstance().addGift({}, false);
    // The menu is told by hand here that the presents have changed, and looks at the list again.
    menu->onGiftsChanged();
    EXPECT_TRUE(dot->isEnabled());
    // The list outlives the test, so the present is taken out again.
    CGiftData::getInstance().clearGiftList();
    press(menu, "Button_help");
    // Pressing for help leaves the menu open.
    EXPECT_TRUE(CMenuLayer::isOpen());
    press(menu, "Button_close");
    EXPECT_FALSE(CMenuLayer::isOpen());
}

TEST_F(Menu, comesUpOnTheDarkAndAnswersMeanwhile) {
    constexpr float kRise = 0.16f;
    showPopup<CMenuLayer>();
    const CCNode *card = CMenuLayer::instance()->GetLayout();
    stage.frame();
    // The point lies close to the edge of the screen. If the dark rose together with the card, its
    // colour would change between the first frame and the end of the rise.
    const ccColor3B dark = stage.pixel(384, 1278);
    EXPECT_LT(card->getPositionY(), 0);
    stage.frame(kRise);
    EXPECT_EQ(card->getPositionY(), 0);
    EXPECT_EQ(stage.pixel(384, 1278), dark) << "it reaches the edge all the time";

    // The menu is opened a second time to catch it in mid-rise, one frame after it appears.
    CMenuLayer::instance()->removeFromParentAndCleanup(true);
    showPopup<CMenuLayer>();
    stage.frame();
    // The button still moves with the card, so its place is asked for at the moment of the tap.
    stage.tap(findWidget(CMenuLayer::instance()->GetLayout(), "Button_close")->getWorldPosition());
    EXPECT_FALSE(CMenuLayer::isOpen());
}

TEST_F(Menu, volumesFollowTheFingerAndStay) {
    MusicVolume = 50;
    EffectsVolume = 100;
    CMenuLayer *menu = openMenu();
    press(menu, "Button_setting");
    stage.savePicture("settings");
    stage.touchBegan({455, 730});
    // The finger also leaves the bar upwards, from 730 to 800, and is still followed. The volume
    // stops at 0 and doesn't go below.
    stage.touchMoved({100, 800}); // beyond its end
    stage.touchEnded({100, 800});
    // A tap is enough to set a volume: 101 to the right of the point touched on the other bar
    // means 75.
    stage.tap({455 + 101, 598});
    press(menu, "Button_shop"); // it can't be touched now
    EXPECT_TRUE(CMenuLayer::isOpen());
    press(shown<CSettingLayer>(), "BtnClose");
    EXPECT_EQ(shown<CSettingLayer>(), nullptr);
    EXPECT_EQ(MusicVolume, 0);
    EXPECT_EQ(EffectsVolume, 75);
    // Reads the settings back, to see that the volumes were stored and not merely set in the
    // variables.
    readMusicSettings();
    EXPECT_EQ(MusicVolume, 0);
    EXPECT_EQ(EffectsVolume, 75);
    press(menu, "Button_close");
    EXPECT_FALSE(CMenuLayer::isOpen());
    // The volumes are global and stored, so later tests would otherwise start with these.
    SetMusicVolume(100);
    SetEffectVolume(100);
}

TEST_F(Menu, signingOutEndsAllThatIsOpenEvenUnderAFinger) {
    press(openMenu(), "Button_roleinfo");
    press(shown<CSelf_RoleInfoLayer>(), 6);
    press(CMenuLayer::instance(), "Button_setting");
    stage.touchBegan({455, 730}); // on a volume
    onReturnToLogin(nullptr);
    OpenInterface(LoginInterface);
    // The frame lets the layers go while the finger is still down. Its end then comes when the
    // settings that it touched are no longer there.
    stage.frame();
    stage.touchEnded({455, 730});
    stage.frame();
    EXPECT_EQ(scene->GetCurInterfaceLayer(), LoginInterface);
    EXPECT_EQ(shown<CFilterLayer>(), nullptr);
    // The bar has to go as well, since it belongs to the player who signed out. Opening the home
    // page below makes a new one.
    EXPECT_EQ(CMainBottomLayer2::instance(), nullptr);

    openHomePage(); // the next player finds new bars
    EXPECT_TRUE(openMenu());
}

TEST_F(Menu, playersPageCountsTheStaminaThatIsMissing) {
    press(openMenu(), "Button_roleinfo");
    stage.savePicture("player");
    CSelf_RoleInfoLayer *page = CSelf_RoleInfoLayer::instance();
    AddSelfRoleInfoLayer();
    // Asking for a page that is already open keeps the same one.
    EXPECT_EQ(CSelf_RoleInfoLayer::instance(), page);
    const int limit = player.GetTiliLimt();
    // One point takes 300 seconds to come back, and the point under way has the given seconds
    // left. With 10 missing and 200 seconds left that makes 200 + 9 * 300 = 2900 seconds, or
    // 00:48:20; with 1 missing, both texts show the same 245 seconds. With none missing, or 20
    // above the limit, the sign for full takes the place of the clocks.
    const struct {
        int missing, seconds;
        const char *next, *full; // null: nothing is counted
    } cases[] = {
        {10, 200, "3:20", "00:48:20"},
        {0, 100, nullptr, nullptr},
        {1, 245, "4:05", "00:04:05"},
        {-20, 100, nullptr, nullptr},
    };
    ui::Widget *counting = findWidget(page->GetLayout(), "counting"), *isFull = findWidget(page->GetLayout(), "full");
    for (const auto &[missing, seconds, next, full] : cases) {
        player.SetCurTili(limit - missing);
        player.SetCurTiliTickTime(seconds);
        page->onStaminaChanged();
        EXPECT_EQ(counting->isVisible(), next != nullptr) << missing;
        EXPECT_EQ(isFull->isVisible(), !next) << missing;
        if (next) {
            EXPECT_EQ(textOf(findWidget<ui::Label>(counting, 14)), next) << missing;
            EXPECT_EQ(textOf(findWidget<ui::Label>(counting, 15)), full) << missing;
        }
        // The count isn't cut at the limit: a player who is 20 above it sees the larger number
        // before the slash.
        EXPECT_EQ(textOf(page, 10), std::to_string(limit - missing) + "/" + std::to_string(limit));
    }
    press(page, 17); // its VIP sign leads on
    EXPECT_FALSE(CSelf_RoleInfoLayer::isOpen());
}

TEST_F(Menu, newFunctionsAreAnnouncedOnce) {
    player.SetAnnouncedFunction(12);
    player.SetLevel(13);
    // Three answers are seen in these tests: 0 here, where level 13 brings no news, 2 when an
    // announcement comes up, and 1 when the news was announced before.
    EXPECT_EQ(ShowOpenFunctionTips(), 0);
    player.SetAnnouncedFunction(9);
    player.SetLevel(10);
    EXPECT_EQ(ShowOpenFunctionTips(), 2);
    stage.frame();
    stage.savePicture("new-function");
    EXPECT_EQ(ShowOpenFunctionTips(), 1);
    // There is one request for the two calls, so the second call has announced nothing.
    EXPECT_THAT(requests(), ElementsAre("2/23:2"));
    press(shown<COpenFunctionLayer>(), 5); // to the arena
    EXPECT_EQ(shown<COpenFunctionLayer>(), nullptr);
    EXPECT_THAT(requests(), ElementsAre("13/3:0", "13/4:0"));
    EXPECT_EQ(scene->GetCurInterfaceLayer(), HomePageInterface);

    player.SetLevel(8); // announced after a later one
    EXPECT_EQ(ShowOpenFunctionTips(), 1);
}

TEST_F(Menu, severalLevelsAtOnceAnnounceWhatEachHasOpened) {
    player.SetAnnouncedFunction(8);
    // Going from 8 to 12 passes three functions. The one call below shows the first, and each
    // press that closes an announcement brings up the next.
    player.SetLevel(12);
    EXPECT_EQ(ShowOpenFunctionTips(), 2);
    for (const char *name : {"The arena", "The augur", "Event copies"}) {
        ASSERT_TRUE(shown<COpenFunctionLayer>()) << name;
        EXPECT_EQ(textOf(shown<COpenFunctionLayer>(), 3), name);
        press(shown<COpenFunctionLayer>(), 4);
    }
    EXPECT_FALSE(shown<COpenFunctionLayer>());
    // Each announcement sends its own request, not one for all three.
    EXPECT_THAT(requests(), ElementsAre("2/23:2", "2/23:2", "2/23:2"));
}

TEST_F(Menu, whoFollowsTheFirstOfSeveralNewsHearsTheOthersAfterHisNextBattle) {
    player.SetAnnouncedFunction(8);
    player.SetLevel(12);
    for (const char *name : {"The arena", "The augur", "Event copies"}) {
        EXPECT_EQ(ShowOpenFunctionTips(), 2);
        EXPECT_EQ(textOf(shown<COpenFunctionLayer>(), 3), name);
        // This button leads to the function, so the next announcement isn't shown behind it. It
        // waits until the next call, which goes on where the last one stopped.
        press(shown<COpenFunctionLayer>(), 5);
        EXPECT_FALSE(shown<COpenFunctionLayer>());
    }
    EXPECT_EQ(ShowOpenFunctionTips(), 1);
}

TEST_F(Menu, groupsCloseWithATouchBesideTheirCard) {
    press(CMainBottomLayer2::instance(), 9);
    stage.savePicture("groups");
    EXPECT_EQ(textOf(shown<CJoinQQGroupsTipsLayer>(), 3), QQJoinGroups["QQ1"].Id);
    // A touch closes the layer if it ends beside the card and didn't begin on the button. From the
    // card at {200, 600} down to {200, 500} it closes; from the button out to {20, 20} it doesn't,
    // because the button holds that touch. The closing case has to be the last, as the others need
    // an open layer.
    const struct {
        CCPoint from, to;
        bool closes;
    } touches[] = {
        {{200, 600}, {200, 600}, false}, // on the card
        {{370, 590}, {370, 590}, false}, // the button
        {{370, 590}, {20, 20}, false},
        {{200, 600}, {200, 500}, true},
    };
    for (const auto &[from, to, closes] : touches) {
        stage.touchBegan(from);
        stage.touchEnded(to);
        stage.frame();
        EXPECT_EQ(shown<CJoinQQGroupsTipsLayer>() == nullptr, closes) << from.x << ' ' << to.y;
    }
}

TEST_F(Menu, friendsGoAfterAQuestion) {
    AddDeleteFriendTipsLayer(77);
    stage.frame();
    stage.savePicture("remove-friend");
    press(shown<DeleteFriendTipsLayer>(), 1);
    // The first button declines, and nothing is sent.
    EXPECT_THAT(requests(), ElementsAre());
    AddDeleteFriendTipsLayer(77);
    press(shown<DeleteFriendTipsLayer>(), 2);
    EXPECT_EQ(shown<DeleteFriendTipsLayer>(), nullptr);
    EXPECT_THAT(requests(), ElementsAre("9/8:8"));
    // Takes away a wait that the request has brought up, so it doesn't stay behind.
    RemoveNetDelayLayer();
}
