/*
 * Checks the layers that lie over the game: floating messages, the wait for the server and the
 * pauses in which touches don't count. Time is moved on by frames or by calling a layer's clock
 * directly, and the result is read from scales, pixels and open layers. For touches, a screen
 * below counts the taps that get through to it.
 */
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/MessageNames.h"
#include "engine/base/CCArray.h"
#include "engine/labels/CCLabelTTF.h"
#include "tests/game/GameStage.h"
#include "tests/game/openLine.h"

using namespace Dunmarrow;
using namespace orvel2d;
using testing::ElementsAre;

namespace {

class Overlays : public GameStage {
protected:
    // A message on the scene, as ShowTipsMessage makes it.
    CTipsLayer *message(const char *text) {
        CTipsLayer *layer = CTipsLayer::create();
        layer->SetTipsText(text);
        scene->Add2ndNodeChild(layer);
        return layer;
    }
};

// A screen below the overlays that counts the taps that reach it.
class Screen : public CCLayer {
public:
    bool init() override {
        CCLayer::init();
        setTouchMode(kCCTouchesOneByOne);
        setTouchEnabled(true);
        return true;
    }
    bool ccTouchBegan(CCTouch *, CCEvent *) override { return true; }
    void ccTouchEnded(CCTouch *, CCEvent *) override { ++touches; }
    // Gives all touches since the last call, together with its own tap. A finger that was lifted
    // earlier is therefore counted as well.
    int takeTouches(Stage &stage) {
        stage.tap({10, 10});
        return std::exchange(touches, 0);
    }

    int touches = 0;
};

} // namespace

TEST_F(Overlays, aMessageUnrollsStaysAndGoes) {
    // Holds the message after it has left the scene, so it can still be asked for its parent.
    const StrongRef<CTipsLayer> layer = message("Saved");
    // Opening takes 0.25 seconds, so 0.125 give half the height. The text then stays for 0.125 +
    // 0.875 = 1 second, counted from the moment it is open. Closing takes 0.25 seconds again:
    // after 0.0625 the scale is 1 - 0.25 = 0.75, and it ends at 0.01, not at 0. The width stays 1
    // throughout.
    constexpr struct {
        float seconds, scale;
        const char *what;
    } kSteps[] = {
        {0.125f, 0.5f, "half open"},   {0.125f, 1, "open"}, {0.125f, 1, "begins anew"},
        {0.875f, 1, "a whole second"}, {0.01f, 1, "over"},  {0.0625f, 0.75f, "closing"},
        {0.25f, 0.01f, "closed"},
    };
    for (const auto &[seconds, scale, what] : kSteps) {
        EXPECT_TRUE(layer->getParent() && layer->isVisible()) << what;
        layer->update(seconds);
        EXPECT_NEAR(layer->getScaleY(), scale, 0.001f) << what;
        EXPECT_EQ(layer->getScaleX(), 1) << what;
    }
    EXPECT_FALSE(layer->isVisible());
    layer->SetTipsText("Saved again"); // on the way out it begins anew
    layer->setVisible(true);
    // 7 * 0.3 = 2.1 seconds are enough to open, stay and close once more, and then the layer takes
    // itself off the scene.
    for (int frames = 0; frames < 7; ++frames)
        layer->update(0.3f);
    EXPECT_EQ(layer->getParent(), nullptr);
}

TEST_F(Overlays, aSentenceStaysUntilItIsRead) {
    const StrongRef<CTipsLayer> layer = message("Please choose a name without spaces, signs or rude words.");
    layer->update(0.25f);
    // A short text would begin to close after one second. This one is still open after 2.5 + 0.1
    // seconds and closes within the next 0.6, so the time grows with the text.
    layer->update(2.5f);
    layer->update(0.1f);
    EXPECT_EQ(layer->getScaleY(), 1);
    layer->update(0.5f);
    layer->update(0.1f);
    EXPECT_LT(layer->getScaleY(), 1);
}

TEST_F(Overlays, messagesLieOnEachOther) {
    for (const char *text : {"one", "two", "three"})
        ShowTipsMessage(text);
    ShowTipsMessage(nullptr); // a text that the package lacks
    stage.frames(20);
    ShowTipsMessage("Nobody is online. 没有人在线。");
    stage.frames(40);
    stage.savePicture("message");
    stage.frames(200);
    EXPECT_EQ(stage.pixel(384, 640), ccBLACK);

    ShowTipsMessage("Please choose a name without spaces, signs or rude words.");
    stage.frames(30);
    ShowTipsMessage("Saved");
    // Both waits together are 130 frames, about 2.2 seconds, in which the sentence alone would
    // still be on the screen. The shorter message has ended it.
    stage.frames(100);
    EXPECT_EQ(stage.pixel(384, 640), ccBLACK) << "the first, which takes longer to read, hasn't come back";
}

TEST_F(Overlays, theWaitForTheServerEndsByItselfAndTakesAllTouches) {
    auto *screen = createObject<Screen>();
    scene->Add2ndNodeChild(screen);
    EXPECT_EQ(screen->takeTouches(stage), 1);

    AddNetDelayLayer(true);
    CNetDelayLayer *overlay = CNetDelayLayer::instance();
    constexpr CCPoint kRimOfTheWheel{384 + 30, 640};
    stage.frame(0.4);
    EXPECT_EQ(stage.pixel(kRimOfTheWheel.x, kRimOfTheWheel.y), ccBLACK) << "most answers come sooner";
    // The overlay is there from the start, but its wheel shows up only when the wait gets long:
    // not after 0.4 seconds, but after 1.2.
    stage.frames(2, 0.4);
    EXPECT_NE(stage.pixel(kRimOfTheWheel.x, kRimOfTheWheel.y), ccBLACK);
    stage.savePicture("waiting");
    EXPECT_EQ(screen->takeTouches(stage), 0);
    overlay->CheckTimeout(10);
    AddNetDelayLayer(false); // the same, and its clock goes on
    EXPECT_EQ(CNetDelayLayer::instance(), overlay);
    stage.frame();
    EXPECT_EQ(stage.pixel(384, 640), ccBLACK);
    // 10 + 5 = 15 seconds are still allowed, and the next 0.01 ends the wait. Asking for the
    // overlay in between hasn't set the clock back.
    overlay->CheckTimeout(5);
    EXPECT_TRUE(CNetDelayLayer::isOpen());
    overlay->CheckTimeout(0.01f);
    EXPECT_FALSE(CNetDelayLayer::isOpen());

    AddNetDelayLayer(true); // in the same frame, while the old one still lives
    EXPECT_TRUE(CNetDelayLayer::isOpen());
    EXPECT_NE(CNetDelayLayer::instance(), overlay);
    RemoveNetDelayLayer();
    // The second removal finds the overlay already on its way out and changes nothing.
    RemoveNetDelayLayer();
    stage.frame();
    EXPECT_EQ(CNetDelayLayer::instance(), nullptr);
    EXPECT_EQ(screen->takeTouches(stage), 1);
}

TEST_F(Overlays, onlyARequestThatWasSentIsWaitedFor) {
    // There is no line yet, so nothing is sent and no answer can come.
    SendRequestAndWait(kHeroBattleValues);
    EXPECT_FALSE(CNetDelayLayer::isOpen());

    RawServer server;
    openLine(unit, server);
    SendRequestAndWait(kHeroBattleValues);
    EXPECT_TRUE(CNetDelayLayer::isOpen());
    RemoveNetDelayLayer();

    // Takes packets until the pool gives none. The next request can't be built then, and a wait
    // for its answer would be in vain.
    while (manager.CreatePacket({1, 1}, 8)) // the pool is short
        ;
    SendRequestAndWait(kHeroBattleValues, std::int32_t{1});
    EXPECT_FALSE(CNetDelayLayer::isOpen());
}

TEST_F(Overlays, noTapCountsBeforeAGlance) {
    auto *screen = createObject<Screen>();
    scene->Add2ndNodeChild(screen);
    stage.touchBegan({10, 10});
    awaitGlance(0.25f);
    // The pause lasts about 45 frames. After 44, neither the finger that was down before nor a new
    // tap gets through; after two more, a tap does.
    stage.frames(44);
    stage.touchEnded({10, 10});
    EXPECT_EQ(screen->takeTouches(stage), 0) << "one began too early, one came too early";
    stage.frames(2);
    EXPECT_EQ(screen->takeTouches(stage), 1);

    awaitGlance(1);
    awaitGlance(); // asks for less
    // The shorter pause doesn't cut the longer one: taps are still held back after 60 frames.
    stage.frames(60);
    EXPECT_EQ(screen->takeTouches(stage), 0);
    stage.frames(30);

    awaitGlance();
    stage.frame(3); // it took long to load, and is seen only now
    EXPECT_EQ(screen->takeTouches(stage), 0);
}

TEST_F(Overlays, touchesAreOffForTwoSeconds) {
    auto *screen = createObject<Screen>();
    scene->Add2ndNodeChild(screen);
    AddTouchIsolationLayer();
    stage.frames(100);
    AddTouchIsolationLayer(); // doesn't begin anew
    EXPECT_EQ(screen->takeTouches(stage), 0);
    // 100 + 22 frames are just over two seconds from the first call. Had the second call begun
    // anew, the tap below would still be lost.
    stage.frames(22);
    EXPECT_EQ(screen->takeTouches(stage), 1);
    EXPECT_EQ(CTouchIsolationLayer::instance(), nullptr);
}
