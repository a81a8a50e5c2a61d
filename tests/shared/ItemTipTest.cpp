/*
 * Opens the tip for a reward by kind and id and reads back the labels that can be seen, which show
 * whether the tables had something to tell. The fixture loads the packaged tables and texts first,
 * since names and descriptions come from them. Further tests move the tip at the screen's edge and
 * ask for what doesn't exist.
 */
#include "Classes/UI/Shared/ItemTipLayer.h"

#include "Classes/Common/GameTexts.h"
#include "tests/game/GameStage.h"
#include "tests/game/packageTables.h"

using namespace Dunmarrow;
using namespace orvel2d;
using testing::ElementsAre;

namespace {

class ItemTip : public GameStage {
protected:
    ItemTip() {
        loadPackageTables();
        LoadStrings();
    }

    // The texts that can be seen: name, caption, value, description.
    std::vector<std::string> show(int kind, int id) {
        AddItemTipInfoLayer(kind, id, {128, 640});
        stage.frame();
        std::vector<std::string> texts;
        // A hidden tip yields no texts, the same result as a tip without a visible label.
        if (!CItemTipInfoLayer::instance()->GetLayout()->isVisible())
            return texts;
        for (int tag : {4, 5, 6, 7}) {
            auto *label = static_cast<ui::Label *>(CItemTipInfoLayer::instance()->GetLayout()->getChildByTag(tag));
            if (label->isVisible())
                texts.emplace_back(label->getStringValue());
        }
        return texts;
    }
};

} // namespace

TEST_F(ItemTip, tellsWhatARewardIs) {
    EXPECT_THAT(show(1, 10104), ElementsAre("Tilda Weir", "Aptitude:", "11"));
    stage.savePicture("tip-hero");
    EXPECT_THAT(show(3, 1011), ElementsAre("Blunt Prop Sword", "Attack:", "10"));
    stage.savePicture("tip-equipment");
    EXPECT_THAT(show(2, 101), ElementsAre("Buttered Bread", "Restores 20 energy and some faith."));
    stage.savePicture("tip-item");
    // For these kinds the title is all there is: caption, value and description stay hidden.
    for (const auto &[kind, title] : {std::pair(4, "Gold"), {5, "Energy"}, {13, "Donation points"}})
        EXPECT_THAT(show(kind, 7), ElementsAre(title));
    EXPECT_THAT(show(7, 10101), ElementsAre("Tilda Weir", "Aptitude:", "11"));
    stage.savePicture("tip-soul");
    RemoveItemTipInfoLayer();
    EXPECT_FALSE(CItemTipInfoLayer::isOpen());
    // Closing a tip that is already gone must do no harm.
    RemoveItemTipInfoLayer();
}

TEST_F(ItemTip, staysOnTheScreen) {
    // In the middle the corner lies right at the finger. At (700, 1270) the tip would leave the
    // screen, so it is moved 444 to the left and 178 down.
    for (const auto &[finger, corner] : {std::pair(CCPoint(128, 640), CCPoint(128, 640)), {{700, 1270}, {256, 1092}}}) {
        AddItemTipInfoLayer(4, 0, finger);
        EXPECT_TRUE(CItemTipInfoLayer::instance()->getPosition().equals(corner));
    }
}

TEST_F(ItemTip, showsNothingOfWhatTheTablesLack) {
    // Both known kinds with an id that has no row and kinds that don't exist at all.
    for (const auto &[kind, id] : {std::pair(1, 1), {2, -1}, {3, 99999}, {0, 0}, {14, 1}, {-5, 0}})
        EXPECT_THAT(show(kind, id), ElementsAre()) << kind;
}
