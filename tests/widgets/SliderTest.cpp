/*
 * Drives a slider with simulated touches and checks its percent, the events it sends and the
 * pixels it draws. The fixture puts the slider into a touch group on a Volume layer, which is also
 * the listener and records the percent at each event. Tests compare that record with what the
 * finger did. The layer can also remove itself from inside an event, while the slider is still at
 * work.
 */
#include "extensions/Studio/GUI/Slider.h"

#include "engine/nodes/CCScene.h"
#include "extensions/Studio/GUI/TouchGroup.h"
#include "tests/widgets/PackageStage.h"

#include <gmock/gmock.h>

using namespace orvel2d;
using namespace orvel2d::ui;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr ccColor3B kGold{0xFF, 0xB5, 0x26}, kSlab{0xC9, 0xB6, 0x8C};

class Volume : public CCLayer {
public:
    void onPercent(CCObject *sender, SliderEventType) {
        percents.push_back(static_cast<Slider *>(sender)->getPercent());
        // Removal comes after the record, since it may free this layer and no member may be used
        // afterwards.
        if (closes)
            removeFromParent();
    }
    std::vector<int> percents;
    bool closes = false;
};

class SliderTest : public testing::Test {
protected:
    SliderTest() {
        volume->init();
        auto *group = TouchGroup::create();
        group->addWidget(slider);
        volume->addChild(group);
        stage.show(volume);
        slider->loadBarTexture("json/texture/pic/pic_slider_001.png"); // 180 x 16
        slider->loadProgressBarTexture("json/texture/pic/pic_slider_002.png");
        slider->setPosition(CCPoint(300, 300));
        slider->addEventListenerSlider(volume, sliderevent_selector(Volume::onPercent));
    }

    PackageStage stage;
    StrongRef<Volume> volume = StrongRef<Volume>::adopt(new Volume);
    StrongRef<Slider> slider = Slider::create();
};

} // namespace

TEST_F(SliderTest, followsTheFinger) {
    slider->ignoreContentAdaptWithSize(false);
    slider->setSize(CCSize(200, 40));
    // The bar runs from x 200 to 400, so the percent is (x - 200) / 2 cut to a whole number: 209
    // gives 4.5 and thus 4. Beyond either end it stays at 0 or 100.
    const std::pair<float, int> cases[] = {{200, 0},   {209, 4}, {301, 50},   {399, 99},
                                           {450, 100}, {100, 0}, {250.5f, 25}};
    stage.touchBegan({300.5f, 300});
    for (const auto &[x, percent] : cases) {
        stage.touchMoved({x, 500});
        EXPECT_EQ(slider->getPercent(), percent) << x;
    }
    stage.touchEnded({250.5f, 300});
    // The leading 50 comes from the first touch itself; the release at the last x adds nothing.
    EXPECT_THAT(volume->percents, ElementsAre(50, 0, 4, 50, 99, 100, 0, 25));

    volume->percents.clear();
    stage.touchBegan({450, 300});
    stage.touchMoved({300, 300});
    stage.touchEnded({300, 300});
    EXPECT_THAT(volume->percents, IsEmpty()) << "the touch began elsewhere";
    slider->setPercent(120);
    EXPECT_EQ(slider->getPercent(), 100);
    slider->setPercent(-5);
    EXPECT_EQ(slider->getPercent(), 0);
    EXPECT_THAT(volume->percents, IsEmpty());
}

TEST_F(SliderTest, coversItsBarUpToItsValue) {
    // The 180 wide bar starts at x 210. Counting gold pixels begins a little inside, at 215, and
    // the 5 is added back, so 25 percent should give 45.
    const auto shownUpTo = [&] {
        stage.frame();
        int x = 0;
        while (stage.pixel(float(215 + x), 300) == kGold)
            ++x;
        EXPECT_EQ(stage.pixel(float(218 + x), 300), kSlab);
        return x + 5;
    };
    slider->setPercent(25);
    EXPECT_NEAR(shownUpTo(), 45, 1);
    slider->setScale9Enabled(true);
    slider->setCapInsetsBarRenderer(CCRect(8, 4, 164, 8));
    slider->setCapInsetsProgressBarRenderer(CCRect(8, 4, 164, 8));
    slider->setSize(CCSize(180, 16));
    EXPECT_NEAR(shownUpTo(), 45, 2) << "its end is round";
    slider->setScale9Enabled(false);
    slider->ignoreContentAdaptWithSize(false);
    slider->setSize(CCSize(180, 32));
    EXPECT_NEAR(shownUpTo(), 45, 1);

    auto *copy = dynamic_cast<Slider *>(slider->clone());
    EXPECT_EQ(copy->getPercent(), 25);
    EXPECT_TRUE(copy->getSize().equals(slider->getSize()));
}

TEST_F(SliderTest, keepsItsValueWithoutALength) {
    slider->ignoreContentAdaptWithSize(false);
    stage.touchBegan({250, 300});
    const int percent = slider->getPercent();
    // Without a width no percent follows from the finger's place, so the old one must stay.
    slider->setSize(CCSize(0, 40));
    stage.touchMoved({300, 300});
    EXPECT_EQ(slider->getPercent(), percent);
}

TEST_F(SliderTest, mayCloseItsScreen) {
    volume->closes = true;
    // The test gives up both its references, so that only the scene keeps the layer when its
    // handler removes it.
    slider = nullptr;
    CCLayer *screen = std::exchange(volume, nullptr).get();
    stage.frame();
    EXPECT_EQ(screen->getParent(), stage.scene());
    stage.tap({300, 300});
    EXPECT_EQ(stage.scene()->getChildrenCount(), 0u);
}
