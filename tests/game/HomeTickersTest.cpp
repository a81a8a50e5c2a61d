/*
 * Checks the three running texts on the second bottom bar of the home page: chat lines, world
 * notices and the heralds of game masters. The tests push messages to the bar, to the shared chat
 * history or through the player observer, let time pass and read visibility, text and position.
 * Chat lines and notices queue behind the one on show, while a new herald replaces the old. After
 * the shared layers are released, the bar pointer has to be fetched again, because the page then
 * makes a new bar.
 */
#include "Classes/Data/Player/ChatHistory.h"
#include "Classes/Game/StartRoutine.h"
#include "Classes/UI/Home/CMainBottomLayer2.h"
#include "Classes/UI/Shared/worldNoticeText.h"
#include "extensions/Studio/GUI/RichText.h"
#include "tests/game/HomeStage.h"

using namespace Dunmarrow;
using namespace orvel2d;

namespace {

class HomeTickers : public HomeStage {
protected:
    HomeTickers() {
        openHomePage();
        bar = CMainBottomLayer2::instance();
    }
    // The chat history is global, and a later bar would begin with its lines.
    ~HomeTickers() override { g_ChatHistory[WorldChat].ReleaseAllData(); }

    static GameNet::SChatWorld said(const std::string &name, const std::string &text) {
        // The copy adds no terminator, so the zeroed struct supplies it for text shorter than the
        // array.
        GameNet::SChatWorld line{};
        text.copy(line.text, sizeof line.text);
        name.copy(line.name, sizeof line.name);
        return line;
    }
    static GameNet::S_Net_WorldNotice lucky(int type, const std::string &name, int value) {
        GameNet::S_Net_WorldNotice notice{.type = std::uint8_t(type), .value = std::uint16_t(value)};
        name.copy(notice.name, sizeof notice.name);
        return notice;
    }

    ui::Widget *chat() const { return findWidget(findWidget(bar->GetLayout(), 7), 1); }
    // The height is part of the result: 22 is where a line rests, so a line still rolling gives
    // another string. A hidden chat gives an empty one.
    std::string chatLine() const {
        const auto *line = findWidget<ui::Label>(chat(), 1);
        return chat()->isVisible() ? textOf(line) + " " + std::to_string(int(line->getPositionY())) : "";
    }
    ui::Widget *notices() const { return findWidget(bar->GetLayout(), 13); }
    ui::RichText *noticeText() const {
        for (CCObject *child : *notices()->getChildren())
            if (auto *text = dynamic_cast<ui::RichText *>(child))
                return text;
        return nullptr;
    }
    ui::Widget *heralds() const { return findWidget(bar->GetLayout(), 19); }

    CMainBottomLayer2 *bar;
};

} // namespace

TEST_F(HomeTickers, chatRollsOnWhileLinesWait) {
    EXPECT_EQ(chatLine(), "");
    leaveHomePage(); // nothing rolls while the bar is away
    for (const char *name : {"Bran", "Merrin", "Osk"})
        bar->PushChatWorld(said(name, "hello"));
    EXPECT_EQ(chatLine(), "");
    OpenInterface(HomePageInterface);
    pass(0.75);
    EXPECT_EQ(chatLine(), "Bran: hello 22");
    stage.frame();
    stage.savePicture("home-chat");
    // Bran's line still stands after 2.65 seconds in all and has given way to Merrin's after 4.25;
    // Osk's follows by 7.65.
    pass(1.9);
    EXPECT_EQ(chatLine(), "Bran: hello 22");
    pass(1.6);
    EXPECT_EQ(chatLine(), "Merrin: hello 22");
    pass(3.4);
    EXPECT_EQ(chatLine(), "Osk: hello 22");
    pass(10);
    EXPECT_EQ(chatLine(), "Osk: hello 22"); // the last one stays

    bar->PushChatWorld(said("Bran", "first"));
    // A name of 24 and a text of 120 characters must come through whole.
    bar->PushChatWorld(said(std::string(24, 'n'), std::string(120, 't')));
    pass(0.75);
    pass(0.75);
    EXPECT_EQ(chatLine(), std::string(24, 'n') + ": " + std::string(120, 't') + " 22");
}

// Or one player's words would seem to be another's.
TEST_F(HomeTickers, nobodyBeginsALineOfHisOwn) {
    // The Unicode line ends take several bytes in UTF-8, yet each has to become a single space.
    // The notice's first piece is the name, which needs the same treatment.
    for (const std::string lineEnd : {"\n", "\r", "\u0085", "\u2028", "\u2029"}) {
        g_ChatHistory[WorldChat].PushBackData(said("Osk", "well" + lineEnd + "Merrow: I quit"));
        bar->ShowLatestChat();
        EXPECT_EQ(chatLine(), "Osk: well Merrow: I quit 22");
        EXPECT_EQ(worldNoticeText(lucky(5, "Osk" + lineEnd + "Merrow", 2)).front().text, "Osk Merrow");
    }
}

TEST_F(HomeTickers, chatScreenTakesTheLineOver) {
    g_ChatHistory[WorldChat].PushBackData(said("Bran", "before"));
    g_ChatHistory[WorldChat].PushBackData(said("Osk", "latest"));
    // Shows the newest line at its resting place at once, without rolling through the older one.
    bar->ShowLatestChat();
    EXPECT_EQ(chatLine(), "Osk: latest 22");
    ReleaseSharedLayers(); // a bar that is made later begins with what was said
    scene->ClearAllLayers();
    OpenInterface(HomePageInterface);
    bar = CMainBottomLayer2::instance();
    pass(0.75);
    EXPECT_EQ(chatLine(), "Bran: before 22");
}

TEST_F(HomeTickers, luckIsToldInColoursOneAfterAnother) {
    EXPECT_FALSE(notices()->isVisible());
    bar->PushWorldNotice(lucky(2, "Ailsa", 1033));
    EXPECT_TRUE(notices()->isVisible());
    pass(3);
    stage.frame();
    stage.savePicture("home-notice");
    // Far more notices than the queue takes: of the 31 pushed, 20 are seen and the rest are
    // dropped.
    for (int i = 0; i < 30; ++i)
        bar->PushWorldNotice(lucky(5, std::string(24, 'w'), 65535));
    int shown = 0;
    for (float before = 0; notices()->isVisible() && shown < 30; pass(0.25)) {
        // A notice runs to the left, so a position greater than the one a quarter of a second
        // before means that the next has begun.
        shown += noticeText()->getPositionX() > before;
        before = noticeText()->getPositionX();
    }
    EXPECT_EQ(shown, 20);
}

TEST_F(HomeTickers, noticesOfUnknownThingsPassToo) {
    // Unknown types, unknown values and an empty name must not block the queue; 40 seconds are
    // enough for the four to pass.
    for (const auto &notice : {lucky(99, "Ailsa", 0), lucky(1, "Ailsa", 9), lucky(4, "Ailsa", 20003), lucky(0, "", 0)})
        bar->PushWorldNotice(notice);
    pass(40);
    EXPECT_FALSE(notices()->isVisible());
}

// The bar of who has signed out lives until the frame ends.
TEST_F(HomeTickers, heraldsCallOnThePageThatIsShown) {
    GameNet::SGMNoticeInfo notice{.seconds = 20};
    const auto call = [&] { Data::CPlayerObserver::tell(&Data::CPlayerObserver::onGMNotice, notice); };
    // This reference keeps the old bar alive after the reset, so that the second call meets a bar
    // that is no longer shown. A count of 1 at the end means that no action or timer holds it.
    const StrongRef<CMainBottomLayer2> before = bar;
    call();
    resetGameState();
    call();
    OpenInterface(HomePageInterface);
    bar = CMainBottomLayer2::instance();
    call();
    stage.frame();
    EXPECT_EQ(before->retainCount(), 1u) << "nothing on it moves";
    EXPECT_TRUE(heralds()->isVisible());
}

TEST_F(HomeTickers, heraldsRepeatUntilTheirTimeIsUp) {
    GameNet::SGMNoticeInfo notice{.seconds = 20};
    std::string("The house closes at ten for the night.").copy(notice.text, sizeof notice.text);
    bar->onGMNotice(notice);
    // Scrolling follows the scheduler, but the remaining time of a herald is counted by
    // updateGMNoticeTime, so both are moved on for each second. After 4 + 15 = 19 of 20 seconds
    // the herald is still there, and the next second ends it.
    const auto step = [&](int seconds) {
        for (int i = 0; i < seconds; ++i) {
            for (int frame = 0; frame < 10; ++frame)
                pass(0.1);
            updateGMNoticeTime(1);
        }
    };
    step(4);
    stage.frame();
    stage.savePicture("home-herald");
    step(15);
    EXPECT_TRUE(heralds()->isVisible());
    step(1);
    EXPECT_FALSE(heralds()->isVisible());

    // Zero seconds means no end, so the herald stays until another one, here of 5 seconds, takes
    // over.
    notice.seconds = 0;
    bar->onGMNotice(notice);
    step(60);
    EXPECT_TRUE(heralds()->isVisible()) << "until they say something else";
    notice.seconds = 5;
    bar->onGMNotice(notice);
    step(5);
    EXPECT_FALSE(heralds()->isVisible());
}
