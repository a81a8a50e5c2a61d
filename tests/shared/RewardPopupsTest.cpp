/*
 * Drives the popups that present rewards and heroes by tapping them and letting time pass. Rewards
 * come up in rows that a button confirms, and heroes among them follow one at a time on the
 * preview, where a touch calls the next. Both ignore input while something is still arriving, so
 * most tests wait before they tap. Chest, gold rain and summons lead into the same preview, which
 * onStage() reads.
 */
#include "Classes/Game/Awards.h"
#include "Classes/UI/Shared/CCallOnePreviewLayer.h"
#include "Classes/UI/Shared/CDropItemFlyLayer.h"
#include "Classes/UI/Shared/CRewardAnimationLayer.h"
#include "Classes/UI/Summon/CCallHeroFirstStatgeAnimationLayer.h"
#include "engine/rendering/CCTextureCache.h"
#include "tests/shared/HeroStage.h"

using namespace Dunmarrow;
using namespace Dunmarrow::GameNet;
using namespace orvel2d;
using standin::Payload;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class RewardPopups : public HeroStage {
protected:
    static SShowRaiseHero hero(int id, bool isOwned = false) { return {{AwardHero, std::uint16_t(id), 1}, isOwned}; }
    static SShowRaiseHero sawdust(int count) { return {{AwardItem, kSawdust, count}}; }

    static ui::Widget *panel() { return findWidget(CDropItemFlyLayer::instance()->GetLayout(), 1); }
    // Reads the four slots of a row in the order of their tags and leaves out hidden ones, so the
    // size tells how many rewards have arrived.
    static std::vector<float> placesOfRewards() {
        std::vector<float> places;
        for (int tag = 4; tag <= 7; ++tag)
            if (const ui::Widget *slot = findWidget(panel(), tag); slot->isVisible())
                places.push_back(slot->getPositionX());
        return places;
    }
    void confirm() { stage.tap(findWidget(panel(), 9)->convertToWorldSpace(CCPointZero)); }

    static ui::Widget *ofPreview(int tag) { return findWidget(CCallOnePreviewLayer::instance()->GetLayout(), tag); }
    static std::string onStage() { return CCallOnePreviewLayer::isOpen() ? seen(ofPreview(7), 3) : "nobody"; }
    void touch() { stage.tap({384, 640}); }
};

} // namespace

TEST_F(RewardPopups, showRewardsRowByRowAndThenTheHeroesAmongThem) {
    // Five rewards make a row of four, 180 apart around the centre, and a second row with one at
    // 0. Orrin is marked as owned and will bring souls instead of himself.
    showDropItemFly({hero(kTilda), sawdust(20), {{4, 0, 30000}}, {{AwardEquipDebris, 1083, 3}}, hero(kOrrin, true)});
    EXPECT_THAT(placesOfRewards(), IsEmpty());
    pass(0.65);
    EXPECT_THAT(placesOfRewards(), ElementsAre(-270, -90));
    confirm(); // too early
    pass(1.2);
    EXPECT_THAT(placesOfRewards(), ElementsAre(-270, -90, 90, 270));
    stage.frame();
    stage.savePicture("rewards-popup");

    confirm();
    pass(0.4);
    EXPECT_THAT(placesOfRewards(), ElementsAre(0));
    // Too early again: 0.4 s after the row began the tap doesn't count, so the popup is still open
    // and takes the next one.
    confirm();
    ASSERT_TRUE(CDropItemFlyLayer::isOpen());
    pass(0.4);
    confirm();
    EXPECT_FALSE(CDropItemFlyLayer::isOpen());

    touch(); // she is still on her way
    EXPECT_EQ(onStage(), "Tilda Weir");
    EXPECT_FALSE(ofPreview(11)->isVisible());
    pass(1.3);
    touch();
    EXPECT_EQ(onStage(), "King Orrin");
    EXPECT_TRUE(ofPreview(11)->isVisible());
    // The number is made of one image per digit, the 8 under tag 1 and the 0 under tag 2. The
    // cache returns the same texture for the same path, so comparing pointers is enough.
    for (const auto &[tag, digit] : {std::pair(1, "008"), {2, "000"}}) {
        const auto *sprite =
            dynamic_cast<CCSprite *>(findWidget<ui::ImageView>(ofPreview(11), tag)->getVirtualRenderer());
        const std::string file = std::string("json/texture/pic/sz/pic_shuzi10_") + digit + ".png";
        EXPECT_EQ(sprite->getTexture(), CCTextureCache::sharedTextureCache()->addImage(file.c_str())) << "80 souls";
    }
    pass(1.3);
    stage.frame();
    stage.savePicture("hero-preview");
    touch();
    EXPECT_EQ(onStage(), "nobody");
}

TEST_F(RewardPopups, beginAnewWithOtherRewardsAndCloseWithoutAny) {
    showDropItemFly({hero(kTilda), sawdust(2), sawdust(3), sawdust(4)});
    pass(0.3);
    // Takes the place of the first list, of which nothing may be left: neither its fourth place
    // nor Tilda, who would otherwise come on stage at the end.
    showDropItemFly({sawdust(1), sawdust(2), sawdust(3)});
    pass(2);
    EXPECT_THAT(placesOfRewards(), ElementsAre(-180, 0, 180));

    showDropItemFly({});
    EXPECT_THAT(placesOfRewards(), IsEmpty());
    confirm();
    EXPECT_FALSE(CDropItemFlyLayer::isOpen());
    EXPECT_EQ(onStage(), "nobody");
}

TEST_F(RewardPopups, putPiecesThatAreAlikeIntoOnePlace) {
    std::vector<SShowRaiseHero> pieces(100, {{AwardEquip, 1042, 1}});
    // Leaves 98 pieces of one id and 2 of the other, scattered among them. They need two places,
    // so a single confirmation closes the popup.
    pieces[7].id = pieces[70].id = 1044;
    showDropItemFly(pieces);
    pass(2);
    EXPECT_THAT(placesOfRewards(), ElementsAre(-90, 90));
    confirm();
    EXPECT_FALSE(CDropItemFlyLayer::isOpen());
}

TEST_F(RewardPopups, presentTheHeroesOfAwardsBehindTheChest) {
    for (const int id : {kTilda, kOrrin}) { // the second comes while the chest plays
        ReceivedPacket packet(11, 1, Payload().u8(1).u8(AwardHero).u16(id).i32(1).u64(id).str());
        Net::_SNetPacket::Iterator reader(packet);
        ReadAwardItems(reader, true);
        touch();
        pass(0.5);
        EXPECT_EQ(onStage(), "nobody");
    }
    // Long enough for the rest of the chest and for Tilda's entrance, so the next touch counts at
    // once. Orrin arrives with that touch and needs 1.3 s of his own.
    pass(2);
    EXPECT_FALSE(CRewardAnimationLayer::isOpen());
    EXPECT_EQ(onStage(), "Tilda Weir");
    touch();
    EXPECT_EQ(onStage(), "King Orrin");
    touch();
    EXPECT_EQ(onStage(), "King Orrin") << "he hasn't been seen yet";
    pass(1.3);
    touch();
    EXPECT_EQ(onStage(), "nobody");
}

TEST_F(RewardPopups, letNothingBeTouchedWhileGoldRains) {
    showDropItemFly({});
    playRewardAnimation(kGoldRainAnimation);
    // The rain swallows this tap, so the popup must still be open afterwards and close with the
    // same tap later.
    confirm();
    pass(2);
    EXPECT_EQ(onStage(), "nobody");
    ASSERT_TRUE(CDropItemFlyLayer::isOpen());
    confirm();
    EXPECT_FALSE(CDropItemFlyLayer::isOpen());
}

TEST_F(RewardPopups, putASummonedHeroIntoTheTeamBeforeTheSummonGoesOn) {
    player.BeginAwardBatch();
    const Data::CHero *tilda = player.AddHeroAward(kTilda, 7);
    player.EndAwardBatch();
    SHeroBaseData faceless = *CGameDataManager::getInstance().GetBaseHeroData(kOrrin);
    // The hero is a copy with another icon id, shown to make sure that the show goes on with it.
    // It must outlive the callbacks, which hold it by reference.
    faceless.icon = 9999;
    bool isOver = false;

    CCallOnePreviewLayer::getInstance()->updateCallHeroInfo(tilda->GetBase(), false, [&] {
        EXPECT_TRUE(tilda->IsHeroOndeck());
        CCallOnePreviewLayer::getInstance()->updateCallHeroInfo(&faceless, false, [&] {
            // Without a hero there is nobody to wait for, so this callback needs no touch: two
            // touches are enough to reach it.
            CCallOnePreviewLayer::getInstance()->updateCallHeroInfo(nullptr, false, [&] { isOver = true; });
        });
    });
    for (const char *name : {"Tilda Weir", "King Orrin"}) {
        pass(1.3);
        EXPECT_EQ(onStage(), name);
        touch();
    }
    EXPECT_TRUE(isOver);
    EXPECT_EQ(onStage(), "nobody");
}

TEST_F(RewardPopups, tellOnASummonsCardHowManySoulsAKnownHeroBrings) {
    constexpr int kCountTag = 2;
    auto *show = CCallHeroFirstStatgeAnimationLayer::getInstance();
    // She is marked as owned, so her card bears the number of souls she brings, 25.
    show->StartCallAnimation({hero(kTilda, true)});
    pass(2);
    auto *card = static_cast<ui::Widget *>(findWidget(show->GetLayout(), "cards")->getChildren()->objectAtIndex(0));
    EXPECT_EQ(seen(card, kCountTag), "25");
}

TEST_F(RewardPopups, beginASummonsShowAnewWhileAHeroIsStillOnStage) {
    const auto summon = [](int id) {
        CCallHeroFirstStatgeAnimationLayer::getInstance()->StartCallAnimation({hero(id)});
    };
    summon(kTilda);
    pass(3);
    EXPECT_EQ(onStage(), "Tilda Weir");
    // Starting again clears the stage at once, without waiting for a touch that would have sent
    // Tilda off.
    summon(kOrrin);
    EXPECT_EQ(onStage(), "nobody");
    touch();
    pass(3);
    EXPECT_EQ(onStage(), "King Orrin");
    touch();
    EXPECT_EQ(onStage(), "nobody");
    EXPECT_FALSE(CCallHeroFirstStatgeAnimationLayer::isOpen());
}

TEST_F(RewardPopups, goWithThePlayer) {
    showDropItemFly({hero(kTilda)});
    // The first id belongs to no hero and is passed over, so Orrin is on stage right away.
    CCallOnePreviewLayer::getInstance()->ShowHeroList(std::vector{hero(9999), hero(kOrrin)});
    EXPECT_EQ(onStage(), "King Orrin");
    showRewardItems({hero(kTilda)});
    pass(0.2);
    // The player's data goes while three shows are under way. The three seconds after it give
    // anything left behind the time to run, and it must bring nobody on stage.
    player.ReleaseAllData();
    scene->ClearAllLayers();
    stage.frame();
    pass(3);
    EXPECT_EQ(onStage(), "nobody");
}
