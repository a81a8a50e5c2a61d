/*
 * Tests what screens and popups share: finding widgets, tap handlers, the order of touches, the
 * single instance and how long a layer lives. The tests mostly open a Popup from a layout that the
 * fixture writes, and touch it at (384, 640), where its button is. What happens is noted as
 * strings in one list, reached through s_events, so a test can compare the order too. A closed
 * popup leaves the scene at once but lives until the frame ends, which is why many tests run
 * stage.frame() before they look again.
 */
#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "extensions/Studio/GUI/Slider.h"
#include "tests/game/GameStage.h"

using namespace Dunmarrow;
using namespace orvel2d;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using Events = std::vector<std::string>;
// Points into the running fixture, because popups and handlers without captures have no other way
// to its list. It is valid only as long as that fixture lives.
Events *s_events = nullptr;

// A popup with a button "Tap", as screens have them.
class Popup : public CFilterLayer, public SingleInstance<Popup> {
public:
    static Popup *create(int priority = 0) { return createWith<Popup>(&Popup::initAt, priority); }
    bool initAt(int priority) {
        if (!initializeFilterLayerFromJsonFile("json/popup.json", priority))
            return false;
        // The tap is noted before react runs, since react may close the popup. The priority in the
        // text tells which of two popups at the same place was hit.
        onTap("Tap", [this] {
            s_events->push_back("tap " + std::to_string(m_popupPriority));
            if (react)
                react(*this);
        });
        return true;
    }
    // Notes the call and still switches the touch group, so that a test can see both that an
    // opener was blocked and that its button works again.
    void SetLayerTouchEnabled(bool enabled) override {
        s_events->push_back(enabled ? "touchable" : "untouchable");
        m_touchGroup->setTouchEnabled(enabled);
    }

    using CFilterLayer::close;
    using CFilterLayer::find;
    using CFilterLayer::onTap;
    using CFilterLayer::openPopup;
    std::function<void(Popup &)> react;
};

class BaseLayer : public GameStage {
protected:
    BaseLayer() {
        s_events = &events;
        // The numbers 1, 2 and 5 are tags. Widgets are looked up by name or by tag, and "Name"
        // lies inside "Row" so that a search below a parent can be tested.
        writeLayout("json/popup.json", {widget("Button", "Tap", 1, 384, 640),
                                        widget("Panel", "Row", 2, 0, 0, {widget("Label", "Name", 5)})});
    }

    // The pointer does not keep the popup alive. After close() it may be used until the frame
    // ends, unless something else holds the popup.
    Popup *open(int priority = 0) {
        Popup *popup = Popup::create(priority);
        scene->Add2ndNodeChild(popup);
        return popup;
    }
    void tap() { stage.tap({384, 640}); }

    Events events;
};

} // namespace

TEST_F(BaseLayer, findsWidgetsAndGoesOnWithoutThem) {
    Popup *popup = open();
    EXPECT_STREQ(popup->find<ui::Button>("Tap")->getName(), "Tap");
    EXPECT_STREQ(popup->find<ui::Label>("Name", popup->find(2))->getName(), "Name");

    LogLines log;
    // A missing widget yields a substitute instead of null, so callers can use the result
    // unchecked. The same search gives the same substitute again, and the log gets one line for
    // it.
    ui::Label *missing = popup->find<ui::Label>("Title");
    missing->setText("nobody sees it");
    EXPECT_THAT(log.take(), ElementsAre(HasSubstr("Info{json/popup.json has no Label \"Title\"}")));
    EXPECT_EQ(popup->find<ui::Label>("Title"), missing); // it is told once
    EXPECT_THAT(log.take(), ElementsAre());

    // A widget of another type counts as missing, so the button is not handed out as an image.
    popup->find<ui::ImageView>("Tap")->loadTexture("json/texture/pic/pic_loading.png"); // is a button
    popup->find<ui::Slider>(9, popup->find("Row"))->setPercent(5);
    EXPECT_THAT(log.take(), ElementsAre(HasSubstr("no ImageView \"Tap\""), HasSubstr("no Slider with the tag 9")));
    // The substitute must outlive the frame, as a screen may keep the pointer.
    stage.frame();
    EXPECT_FALSE(missing->isEnabled());
}

TEST_F(BaseLayer, isNotMadeWithoutItsLayout) {
    // A layout without widgets still makes a popup, and the handler for "Tap" goes to a
    // substitute. Only the layout that cannot be loaded, below, makes creation fail and return
    // null.
    writeLayout("json/popup.json", {});
    Popup *empty = Popup::create();
    ASSERT_TRUE(empty); // it lacks the button, and says so
    EXPECT_TRUE(empty->find("Tap")->isTouchEnabled());

    class Lost : public CGameBaseLayer {
    public:
        bool init() override { return initializeLayerFromJsonFile("json/lost.json"); }
    };
    LogLines log;
    EXPECT_EQ(createObject<Lost>(), nullptr);
    EXPECT_THAT(log.take(), testing::Contains(HasSubstr("ASSERT: {initializeLayerFromJsonFile")));
}

TEST_F(BaseLayer, soundsBeforeItsHandler) {
    RegisterEventHandler(Dunmarrow::EventSystem::SoundEvent, [](Dunmarrow::EventSystem::strEventMsg *event) {
        const auto *sound = static_cast<Dunmarrow::EventSystem::Sound::strSoundMsg *>(event);
        s_events->push_back("sound " + std::to_string(sound->soundId));
    });
    Popup *popup = open();
    // A press that is released away from the button leaves neither a tap nor a sound.
    stage.touchBegan({384, 640});
    stage.touchMoved({384, 900});
    stage.touchEnded({384, 900}); // released outside
    tap();
    // This replaces the first handler, so the second tap does not add "tap 0" again. The last
    // argument, 0, makes the button silent.
    popup->onTap(
        popup->find("Tap"), [] { s_events->push_back("silent"); }, 0);
    tap();
    // The sound waits in the event queue until here, so it comes last in the list although it
    // belongs to the first tap.
    DispatchEvents(0);
    EXPECT_THAT(events, ElementsAre("tap 0", "silent", "sound 2"));
    // The handler writes through s_events and would outlive the list it points to.
    RegisterEventHandler(Dunmarrow::EventSystem::SoundEvent, nullptr);
}

TEST_F(BaseLayer, handlerMayEndItsScreen) {
    Popup *popup = open();
    // The worst a handler can do: it removes its own screen, lets a frame free what was waiting
    // and then goes on using the screen. Both the popup and the running function must be held
    // until the handler returns, even when onTap() replaces that function.
    popup->react = [this](Popup &self) {
        self.close();
        scene->ClearAllLayers();
        ReleaseSharedLayers();
        stage.frame(); // whatever waited for release is gone
        EXPECT_EQ(Popup::instance(), nullptr);
        self.find<ui::Label>("Name", self.find("Row"))->setText("still here");
        self.onTap("Tap", [] {}); // and so is the handler itself
    };
    tap();
    stage.frame();
    EXPECT_THAT(events, ElementsAre("tap 0"));
    tap();
    EXPECT_EQ(events.size(), 1u);
}

// What it begins to move would keep it, and free it the next time that it hears.
TEST_F(BaseLayer, aClosedScreenHearsNoMore) {
    class Listener : public CGameBaseLayer, public Data::CPlayerObserver {
    public:
        bool init() override { return CCLayer::init(); }
        void onGiftsChanged() override {
            s_events->push_back("heard");
            if (leaves)
                close();
            // This touches the object after its own close(), so the screen must be kept while it
            // is being told.
            s_events->push_back(leaves ? "still there" : "");
        }
        bool leaves = false;
    };
    const auto tell = [] { Data::CPlayerObserver::tell(&Data::CPlayerObserver::onGiftsChanged); };
    const StrongRef<Listener> shared = createObject<Listener>();
    // Each round is heard once, while the layer is on the scene. The second round shows that
    // leaving the scene does not end the listening for good.
    for (int times = 2; times > 0; --times) { // as a bar that goes from screen to screen
        scene->Add2ndNodeChild(shared);
        tell();
        shared->removeFromParentAndCleanup(true);
        tell();
    }
    EXPECT_THAT(events, ElementsAre("heard", "", "heard", ""));

    events.clear();
    // A new object starts with one reference and the scene adds its own. After release() the
    // scene's is the last, so close() would free the listener in the middle of its call if nothing
    // else held it.
    auto *leaving = new Listener();
    leaving->leaves = leaving->init();
    scene->Add2ndNodeChild(leaving);
    leaving->release(); // only the scene keeps it
    tell();
    EXPECT_THAT(events, ElementsAre("heard", "still there"));
}

TEST_F(BaseLayer, lowerPriorityIsInFrontAndNothingPassesAPopup) {
    open(-100);
    Popup *front = open(-200);
    tap();
    // With its button disabled the front popup still takes the touch on its filter, so the one
    // behind hears nothing until the front one is closed.
    front->find("Tap")->setEnabled(false);
    tap(); // on the filter
    front->close();
    tap();
    EXPECT_THAT(events, ElementsAre("tap -200", "tap -100"));
}

TEST_F(BaseLayer, popupThatComesOverAHeldButtonTakesThePressAway) {
    open(-100);
    stage.touchBegan({384, 640});
    Popup *front = open(-200);
    // The release belongs to a press that began before the front popup came, so neither popup may
    // count it as a tap.
    stage.touchEnded({384, 640});
    EXPECT_THAT(events, ElementsAre());
    front->close();
    tap();
    EXPECT_THAT(events, ElementsAre("tap -100"));
}

TEST_F(BaseLayer, buttonThatGoesUnderTheFingerIsNotPressed) {
    Popup *popup = open();
    stage.touchBegan({384, 640});
    // The button is enabled when the press begins and not when it ends; the state at the end
    // decides.
    popup->find("Tap")->setEnabled(false);
    stage.touchEnded({384, 640});
    EXPECT_THAT(events, ElementsAre());
}

TEST_F(BaseLayer, openerTakesNoTouchesUntilItsPopupIsGone) {
    Popup *opener = open(-1);
    Popup *popup = Popup::create(-2);
    // openPopup() blocks the opener's touches, and closing the popup gives them back.
    opener->openPopup(popup);
    popup->close();
    EXPECT_THAT(events, ElementsAre("untouchable", "touchable"));
    tap();
    EXPECT_EQ(events.back(), "tap -1");

    opener->openPopup(nullptr);
    events.clear();
    opener->openPopup(Popup::create(-2));
    // Here the popup outlives its opener. Its closing must not call back to an opener that is
    // gone, so no "touchable" follows.
    opener->close(); // as at a reset: the opener dies first
    stage.frame();
    scene->ClearAllLayers();
    EXPECT_THAT(events, ElementsAre("untouchable"));
}

TEST_F(BaseLayer, isRunningOnlyOnScreen) {
    // The popup is on no scene yet, so the reference must keep it alive, and again after close().
    const StrongRef<Popup> popup = Popup::create();
    EXPECT_FALSE(popup->IsLayoutRunning());
    scene->Add2ndNodeChild(popup);
    EXPECT_TRUE(popup->IsLayoutRunning());
    // Moving the popup to another node takes it off the first one, and it must be running again
    // afterwards.
    scene->Add1stNodeChild(popup); // taken from where it was
    EXPECT_TRUE(popup->IsLayoutRunning());
    popup->close();
    EXPECT_FALSE(popup->IsLayoutRunning());
}

TEST_F(BaseLayer, thereIsOneInstanceAtATime) {
    EXPECT_FALSE(Popup::isOpen());
    Popup *first = open();
    EXPECT_EQ(Popup::instance(), first);
    LogLines log;
    // The second popup becomes the instance at once. When the first one dies later, it must not
    // clear the entry that now belongs to the second.
    Popup *second = open();
    EXPECT_THAT(log.take(), testing::Contains(HasSubstr("ASSERT: {Popup, ")));
    first->close();
    stage.frame();
    EXPECT_EQ(Popup::instance(), second);

    second->close();
    EXPECT_FALSE(Popup::isOpen()); // though it lives until the frame's end
    log.take();
    open(); // nothing to complain about
    EXPECT_THAT(log.take(), testing::Not(testing::Contains(HasSubstr("ASSERT"))));
}

TEST_F(BaseLayer, sharedLayersLiveUntilThePlayerLeaves) {
    Popup *bar = open();
    // The extra reference outlasts close() and the frame. instance() goes by whether the popup
    // lives, whereas isOpen() is false as soon as it is closed.
    KeepSharedLayer(bar);
    bar->close();
    stage.frame();
    EXPECT_EQ(Popup::instance(), bar);
    ReleaseSharedLayers();
    EXPECT_EQ(Popup::instance(), nullptr);
}
