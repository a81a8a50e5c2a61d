/*
 * Runs the update screen over a real patcher and a local server, and checks what the player sees
 * and when the game is told to go on. The patcher works on its own threads while the screen moves
 * only with the frames a test asks for, so a test either holds a file at the server or waits for
 * the patcher's end before it looks. open() shows the screen, settle() carries the outcome to it,
 * and the handler set by the fixture counts the resulting events.
 */
#include "Classes/UI/Update/CLoadResourcesLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Game/StartRoutine.h"
#include "engine/director/CCDirector.h"
#include "engine/rendering/CCTextureCache.h"
#include "tests/game/GameStage.h"
#include "tests/patch/Installation.h"
#include "tests/support/whitePng.h"

using namespace Dunmarrow;
using namespace orvel2d;
using testing::HasSubstr;

namespace {

class UpdateScreen : public GameStage, protected Installation {
protected:
    UpdateScreen() {
        LoadStrings();
        CCFileUtils::sharedFileUtils()->addSearchPath(kits.getPatchAssetsPath(), true);
        useServer(server.address());
        // Two files of 1 MB each make the sums easy: 2.0 MB in all, and each half of a file is a
        // quarter.
        server.offer("1.0.1", {{"early", std::string(1 << 20, 'e')}, {"late", std::string(1 << 20, 'l')}});
        // Static because the event handler captures nothing, and so set back for each test.
        s_goesOn = 0;
        RegisterEventHandler(EventSystem::GameEvent, [](EventSystem::strEventMsg *event) {
            constexpr int kLoadSettings = 3;
            s_goesOn += event->subType == kLoadSettings;
        });
    }
    ~UpdateScreen() override {
        // Stopped first, so that no update is under way while the handler is taken out and the
        // members go.
        kits.stop();
        RegisterEventHandler(EventSystem::GameEvent, nullptr);
    }

    CLoadResourcesLayer *open() {
        OpenInterface(UpdateInterface);
        return CLoadResourcesLayer::instance();
    }
    // Stops in a known state: "early" is complete and "late" is half there, so 1.5 of 2 MB or 75
    // percent have come.
    CLoadResourcesLayer *openWithOneFileHeld() {
        server.spoil("res/late", PatchServer::kStalls);
        CLoadResourcesLayer *screen = open();
        server.awaitStall();
        // The server's stall says that the first half was sent, not that the patcher has counted
        // it, so its own progress is awaited too.
        while (!kits.getProgressString().starts_with("75-"))
            std::this_thread::yield();
        return screen;
    }
    // How often the game has been told to go on, once the patcher has ended.
    int settle() {
        // The order matters: the patcher ends, the frames let the screen notice it, and the event
        // raised by that is delivered last.
        end();
        stage.frames(2);
        DispatchEvents(0);
        return s_goesOn;
    }
    void tap(CGameBaseLayer *popup, int tag) { stage.tap(popup->GetLayout()->getChildByTag(tag)->getWorldPosition()); }
    static std::string textOf(ui::Widget *parent, int tag) {
        return findWidget<ui::Label>(parent, tag)->getStringValue();
    }

    PatchServer server;
    static inline int s_goesOn = 0;
};

} // namespace

TEST_F(UpdateScreen, saysWhatWentWrongUntilItWorks) {
    useServer(kNoServer);
    CLoadResourcesLayer *screen = open();
    EXPECT_EQ(settle(), 0);
    ASSERT_TRUE(NetExceptionTipsLayer::isOpen());
    NetExceptionTipsLayer *box = NetExceptionTipsLayer::instance();
    EXPECT_THAT(textOf(box->GetLayout(), 3), HasSubstr("check your connection"));
    stage.savePicture("update-no-network");

    useServer(server.address());
    {
        // The limit holds for the whole process, so it must last until the patcher has ended and
        // be gone before the picture is saved. Files of 1 MB can't be written under it.
        const FullDisk disk;
        tap(box, 2);
        EXPECT_FALSE(NetExceptionTipsLayer::isOpen());
        end();
    }
    EXPECT_EQ(settle(), 0);
    EXPECT_THAT(textOf(box->GetLayout(), 3), HasSubstr("make some room"));
    stage.savePicture("update-no-room");

    // The same button tries again, now with room on the disk, and the game goes on once.
    tap(box, 2);
    EXPECT_EQ(settle(), 1);
    EXPECT_FALSE(NetExceptionTipsLayer::isOpen());
    EXPECT_EQ(textOf(screen->GetLayout(), 4), "Loading…");
    EXPECT_EQ(patched().size(), 2u);
}

TEST_F(UpdateScreen, asksAndShowsItsBarWhenItIsToldASize) {
    CLoadResourcesLayer *screen = openWithOneFileHeld();
    // Small sizes show as at least 1 KB and others are cut, not rounded: 1048575 / 1024 is just
    // under 1024 and gives 1023. The 5 GB need more than 32 bits.
    for (const auto &[bytes, text] : {std::pair<std::uint64_t, const char *>{100, "1 KB"},
                                      {1048575, "1023 KB"},
                                      {5ull << 30, "5120 MB"},
                                      {2 << 20, "2 MB"}}) {
        // The test asks in the patcher's place, which allows sizes that the server doesn't have.
        screen->onNeedDownload(2, bytes);
        stage.frame();
        EXPECT_EQ(textOf(shown<UpdateTipsLayer>()->GetLayout(), 6), text);
    }
    stage.savePicture("update-question");

    tap(shown<UpdateTipsLayer>(), 4);
    EXPECT_FALSE(shown<UpdateTipsLayer>());
    ui::Widget *panel = findWidget(screen->GetLayout(), 2);
    // The figures are not refreshed at once: after 0.9 the text is still the initial one, and at
    // 0.9 + 0.2 = 1.1 it has caught up.
    stage.frame(0.9);
    EXPECT_EQ(textOf(panel, 3), "0MB/0MB");
    stage.frame(0.2);
    EXPECT_EQ(textOf(panel, 3), "1.5MB/2.0MB");

    server.mend();
    EXPECT_EQ(settle(), 1);
    EXPECT_FALSE(panel->isVisible());
}

TEST_F(UpdateScreen, showsHowMuchHasComeWhenThatTakesLong) {
    CLoadResourcesLayer *screen = openWithOneFileHeld();
    ui::Widget *panel = findWidget(screen->GetLayout(), 2), *looking = findWidget(screen->GetLayout(), 4);
    // The bar takes the place of the notice somewhere between 0.5 and 1.1, so a quick update
    // wouldn't show it.
    stage.frame(0.5);
    EXPECT_TRUE(looking->isVisible() && !panel->isVisible());
    stage.frame(0.6);
    EXPECT_TRUE(!looking->isVisible() && panel->isVisible());
    EXPECT_EQ(textOf(panel, 3), "1.5MB/2.0MB");
    // 1.5 of 2.0 MB is 75 percent.
    EXPECT_EQ(findWidget<ui::LoadingBar>(panel, 1)->getPercent(), 75);
    stage.savePicture("update-bar");
    server.mend();
    EXPECT_EQ(settle(), 1);
}

TEST_F(UpdateScreen, whoeverRefusesLeavesTheGame) {
    // The update is still under way, with "late" held at the server, when the player refuses.
    openWithOneFileHeld()->onNeedDownload(1, 1);
    stage.frame();
    tap(shown<UpdateTipsLayer>(), 5);
    // Refusing has to stop the patcher, record no version and keep the half file out of the
    // patched ones.
    EXPECT_FALSE(kits.isBusy());
    EXPECT_EQ(recorded(), "");
    EXPECT_FALSE(patched().contains("late"));
}

TEST_F(UpdateScreen, isNotToldOnceItIsGone) {
    openWithOneFileHeld();
    // The screen goes while the patcher still runs, and the frame lets the closing take effect.
    // What the patcher reports afterwards must not reach the screen, so no event is counted.
    CloseInterface(UpdateInterface);
    stage.frame();
    ASSERT_FALSE(CLoadResourcesLayer::instance());
    server.mend();
    EXPECT_EQ(settle(), 0);
}

TEST_F(UpdateScreen, picturesInUseAreLookedUpAnew) {
    // A picture already in the cache is returned without a look at the disk, so its width tells
    // which file was loaded last.
    const auto width = [](const char *picture) {
        return CCTextureCache::sharedTextureCache()->addImage(picture)->getPixelsWide();
    };
    const char *plain = "json/texture/pic/pic_logo_001.png", *wrapped = "json/texture/pic/pic_bar_005.png",
               *patchedBefore = "json/texture/pic/pic_bar_006.png";
    // A patch from before the update, 2 wide. The new pictures have widths of 4, 8 and 16, so none
    // can be taken for another.
    folder.write("download/assets/" + std::string(patchedBefore), whitePng(2));
    // The wrapped picture comes with ".zrt" behind its name and 16 bytes in front of its content,
    // yet is asked for by its plain name.
    server.offer("1.0.1", {{plain, whitePng(4)},
                           {wrapped + std::string(".zrt"), std::string(16, '\0') + whitePng(8)},
                           {patchedBefore, whitePng(16)}});
    open(); // which shows all three
    EXPECT_EQ(settle(), 1);
    EXPECT_EQ(width(plain), 4u);
    EXPECT_EQ(width(wrapped), 8u);
    EXPECT_EQ(width(patchedBefore), 16u);
}
