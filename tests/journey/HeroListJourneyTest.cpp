/*
 * Walks through the hero list at its two extremes, with one hero and with all of them. The first
 * journey cuts down the server's player and looks at the pages that have nothing to show. The
 * second reads the power of every row by scrolling, changes the order through the filter and reads
 * the rows again. The cells met on the way are gathered over both readings, to show that a few are
 * used again for all rows.
 */
#include "Classes/Data/Player/ListSelections.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/UI/Heroes/CHeroListLayer.h"
#include "standin/shared/Bag.h"
#include "tests/journey/training.h"

#include <set>

using namespace Dunmarrow;
using namespace orvel2d;
using namespace training;

namespace {

// Keeping the first hero keeps the captain; the shards go too, or the page of souls wouldn't be
// empty.
Script hasTheCaptainAlone(Traveller &traveller) {
    co_await traveller.findsChanged([](standin::Player &player) {
        player.part<standin::Heroes>().all.resize(1);
        player.part<standin::Bag>().shards.clear();
    });

    OpenInterface(HeroListInterface);
    co_await traveller.reads("herolistlayer/5", "1");
    co_await traveller.taps("herolistlayer/'Souls'");
    co_await traveller.shows("no-souls", "herolistlayer/'No souls yet.'");
    co_await traveller.taps("herolistlayer/'Heroes'");
    co_await traveller.taps("herolistlayer/[0]/17");
    co_await traveller.shows("alone", "shengelayer/6/[0]/highlight");
    EXPECT_FALSE(Traveller::find("shengelayer/6/[1]"));
    EXPECT_FALSE(Traveller::find("shengelayer/8"));

    openHeroTraining(nullptr, SkillTab, false);
    // A page would need a moment to appear, so its absence counts only after some frames.
    co_await traveller.frames(2);
    EXPECT_FALSE(Traveller::find("heroinfo_skill_layer")) << "an empty place has no page";
}

// A row is scrolled into view before it is read. `powers` starts anew on each call, but `cells`
// keeps growing; its pointers are only counted.
Script readsTheWholeList(Traveller &traveller, std::vector<int> &powers, std::set<CCNode *> &cells) {
    powers.clear();
    for (int i = 0; i < player().GetHeroNum(); ++i) {
        const std::string row = "herolistlayer/[" + std::to_string(i) + "]/herolistitemlayer";
        co_await traveller.scrollsTo(row);
        powers.push_back(numberAt(row + "/10"));
        cells.insert(Traveller::find(row));
    }
}

Script hasEveryHero(Traveller &traveller) {
    constexpr int kRowsInView = 8, kCompanions = 10;
    co_await traveller.orders("hero 11201 9 0");
    OpenInterface(HeroListInterface);
    std::vector<int> powers;
    std::set<CCNode *> cells;
    co_await readsTheWholeList(traveller, powers, cells);
    EXPECT_EQ(powers.size(), standin::heroLines().size() + 1);
    EXPECT_EQ(powers[0], wholeOf(hero(kCaptain).GetHeroBattleValue()));
    // The captain stands first whatever his power, so the order is checked from the second row on.
    EXPECT_TRUE(std::is_sorted(powers.begin() + 1, powers.end(), std::greater()));

    CHeroListLayer *list = CHeroListLayer::instance();
    int confirmed = 0;
    const auto confirm = [&] { ++confirmed, list->RefreshHeroList(); };
    showHeroesFilterLayer(list, confirm);
    co_await traveller.taps("shaixuanlayer/4");
    co_await traveller.taps("shaixuanlayer/1");
    co_await traveller.shows("filter", "shaixuanlayer/9");
    // A tap outside closes the filter without calling `confirm`. The kind chosen is kept all the
    // same, so the second opening needs no new choice, only the button.
    co_await traveller.tapsAt({384, 300});
    co_await traveller.seesNo("shaixuanlayer");
    EXPECT_EQ(confirmed, 0);
    EXPECT_EQ(g_HeroFilterKind, 3);
    showHeroesFilterLayer(list, confirm);
    co_await traveller.taps("shaixuanlayer/9");
    EXPECT_EQ(confirmed, 1);
    co_await readsTheWholeList(traveller, powers, cells);
    // The order is now reversed, weakest first, and is checked for the ten rows after the captain,
    // 1 to 10.
    EXPECT_TRUE(std::is_sorted(powers.begin() + 1, powers.begin() + 1 + kCompanions));
    // Both readings together may have met no more than eight cells, however many heroes there are.
    EXPECT_LE(cells.size(), kRowsInView);

    co_await traveller.taps("herolistlayer/['Queen Maud']/17");
    co_await traveller.shows("last-in-the-strip", "shengelayer/6/[12]/highlight");
    EXPECT_TRUE(Traveller::find("shengelayer/8"));

    // The preview is made from the table's entry and not from a hero of the player; the entry must
    // exist, as it is dereferenced at once.
    showHeroPreviewInfo(*CGameDataManager::getInstance().GetBaseHeroData(11206));
    co_await traveller.shows("preview", "heroinfo_pro_layer/'Queen Maud'");
    EXPECT_FALSE(Traveller::find("heroinfo_pro_layer/15/1/2")) << "a preview puts nothing on";
}

} // namespace

TEST(HeroListJourney, listsTheCaptainAlone) {
    play({"training-alone", Start::levelNine}, hasTheCaptainAlone);
}

TEST(HeroListJourney, listsEveryHero) {
    play({"training-all"}, hasEveryHero);
}
