/*
 * Follows pieces of equipment and items through the screens where they are strengthened, refined,
 * changed, made, sold, taken apart and used. Helpers look a piece up by its table id, compare the
 * price on a button with the gold that goes, and tell which pieces have left the bag. The
 * veteran's steps run in a fixed order and share one bag, so later numbers depend on what earlier
 * steps did. The scripts about ticks and trouble make sure that nothing leaves the bag but what
 * was chosen, even when answers are refused, late or lost.
 */
#include "Classes/Data/Player/ListSelections.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Equipment/CItemSaleSelectLayer.h"
#include "Classes/UI/Equipment/EquipmentScreens.h"
#include "Classes/UI/Guide/GuideTargets.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Shared/Affording.h"
#include "extensions/Studio/Armature/CCArmature.h"
#include "tests/journey/kit/Steps.h"
#include "tests/journey/kit/Traveller.h"

#include <gmock/gmock.h>
#include <set>

using namespace Dunmarrow::Data;
using namespace orvel2d;
using testing::ElementsAre;

namespace {

constexpr int kBread = 101, kStew = 102, kParcel = 111, kSawdust = 301;
constexpr int kPropSword = 1011, kSpear = 1031, kWatchShield = 1032, kBow = 1081;

// The veteran's list begins with the captain's set, of which the weapon is the last, and then another hero's.
const std::string kCaptainsWeapon = "equiplistlayer/equips/[3]", kWornSpear = "equiplistlayer/equips/[7]";
const std::string kLooseBow = "equiplistlayer/equips/['The Final Bow']";

// The list holds worn pieces as well as loose ones, which is why piece asks which of them is
// meant. The pointers lead to the player's own pieces, not to copies, so a change of level or
// owner shows through them.
std::vector<CEquip *> pieces() {
    std::vector<CEquip *> all;
    player().GetEquipInBagForPro(all, 0, 9);
    return all;
}

// There must be such a piece, since the result of the search is dereferenced at once. If several
// fit, the first in the bag's order is taken. The reference follows the piece itself, so it still
// holds after the piece has gone to another hero.
CEquip &piece(int id, bool isWorn) {
    const std::vector<CEquip *> all = pieces();
    return **std::ranges::find_if(
        all, [=](CEquip *one) { return one->GetBase()->id == id && one->IsEquipUsed() == isWorn; });
}

// Tells which pieces have left the bag since it was made, or last asked.
class Losses {
public:
    // Puts a new picture of the bag in place of the old one and goes through the old one: a code
    // that is missing from the new picture is a lost piece. Pieces that have come in the meantime
    // aren't reported. Asking twice with no loss in between gives an empty set the second time. It
    // is a multiset because two lost pieces can have the same table id.
    std::multiset<int> ids() {
        std::multiset<int> lost;
        for (const auto &[code, id] : std::exchange(m_had, present()))
            if (!m_had.contains(code))
                lost.insert(id);
        return lost;
    }

private:
    // The unique code is the key, since pieces of one kind share their table id and would
    // otherwise hide each other.
    static std::map<std::uint64_t, int> present() {
        std::map<std::uint64_t, int> ids;
        for (const CEquip *one : pieces())
            ids[one->GetUniqueCode()] = one->GetBase()->id;
        return ids;
    }

    // The first picture is taken when the object is made, so it has to be made before the step
    // whose losses it is to tell.
    std::map<std::uint64_t, int> m_had = present();
};

Script opens(Traveller &traveller, int interface, const char *layout) {
    OpenInterface(interface);
    co_await traveller.sees(layout);
}

Script takesRewards(Traveller &traveller) {
    co_await traveller.sees("jianglitips_001");
    // Several rewards may come one after another, so the button is tapped for as long as another
    // popup is open. At least one must come, for the wait above insists on it.
    while (Traveller::find("jianglitips_001")) {
        co_await traveller.waits(1.5);
        co_await traveller.taps("jianglitips_001/'Splendid'");
    }
}

// The price on the button is the price paid.
Script pays(Traveller &traveller, std::string button) {
    co_await traveller.sees(button);
    // The price has to be read before the tap, because the button shows another one afterwards, or
    // is gone. With 1000 gold and 200 on the button, 800 must be left. The check below rules out a
    // price of zero, with which the comparison would prove nothing.
    const std::int64_t left = player().GetCurGold() - numberAt(button + "/amount");
    EXPECT_LT(left, player().GetCurGold());
    co_await traveller.taps(button);
    EXPECT_EQ(player().GetCurGold(), left) << button;
}

// The veteran's way through all screens

Script strengthens(Traveller &traveller) {
    CEquip &spear = piece(kSpear, true);
    // The owner's attack is kept from before, to show at the end that strengthening a worn piece
    // also makes its hero stronger.
    const float attack = spear.GetOwner()->GetBattlePropValue(Dunmarrow::Attack);
    co_await traveller.taps(kWornSpear + "/3");
    co_await traveller.waits(0.5);
    co_await traveller.shows("piece", "equip_infolayer/'The Night Watch'");
    EXPECT_EQ(Traveller::textOf("equip_infolayer/level/2"), "20/60");
    EXPECT_EQ(Traveller::find<ui::Widget>("equip_infolayer/set/8")->getColor(), ccc3(51, 0, 1));
    EXPECT_EQ(findGuideTarget(1141), Traveller::find("equip_infolayer/'Strengthen'"));

    co_await traveller.taps("equip_infolayer/'Strengthen'");
    co_await traveller.shows("strengthening", "equip_qianghualayer");
    // The popup shows the present value beside the one of the next level. After one payment the
    // promised value must have become the present one.
    const std::string promised = Traveller::textOf("equip_qianghualayer/value/6");
    co_await pays(traveller, "equip_qianghualayer/18");
    EXPECT_EQ(Traveller::textOf("equip_qianghualayer/value/5"), promised);
    co_await traveller.waits(0.2);
    traveller.photograph("strengthened");
    // The spear began at level 20 and the press before made it 21. The player's level is 50, and a
    // piece can't pass it, so the second button offers 50 - 21 = 29 levels in one go. Once they
    // are paid it says 'Max'.
    co_await traveller.sees("equip_qianghualayer/19/'Up 29'");
    co_await pays(traveller, "equip_qianghualayer/19");
    EXPECT_EQ(spear.GetLevel(), player().GetLevel());
    co_await traveller.sees("equip_qianghualayer/19/'Max'");
    EXPECT_GT(spear.GetOwner()->GetBattlePropValue(Dunmarrow::Attack), attack);
    co_await traveller.taps("equip_qianghualayer/18");
    co_await traveller.glimpses("'A piece's level can't pass your own.'");
    co_await traveller.taps("equip_qianghualayer/7");
    EXPECT_FALSE(Dunmarrow::CFilterLayer::latest()) << "the texts don't keep the screen below waiting";
    co_await traveller.reads(kWornSpear + "/18", "Strengthened +50");
}

Script refines(Traveller &traveller) {
    const CEquip &spear = piece(kSpear, true);
    co_await traveller.taps(kWornSpear + "/'Refine'");
    co_await traveller.shows("refining", "equip_jinglianlayer");
    EXPECT_EQ(findGuideTarget(46), Traveller::find("equip_jinglianlayer/23"));
    co_await pays(traveller, "equip_jinglianlayer/23");
    co_await traveller.reads("equip_jinglianlayer/39", "You have 198");
    co_await traveller.waits(0.2);
    traveller.photograph("refined");
    // Closes the popup while the texts of the success may still be on their way and opens it again
    // at once, which works only if they don't hold back touches.
    co_await traveller.taps("equip_jinglianlayer/11");
    EXPECT_FALSE(Dunmarrow::CFilterLayer::latest()) << "the texts don't keep him";
    co_await traveller.taps(kWornSpear + "/'Refine'");
    // The first level is already paid, so the loop begins at 2 and goes up to the piece's own
    // limit, which is 8 here.
    for (int level = 2; level <= spear.GetRefineLimt(); ++level)
        co_await pays(traveller, "equip_jinglianlayer/23");
    co_await traveller.waits(2);
    co_await traveller.shows("finest", "equip_jinglianlayer/finished");
    EXPECT_FALSE(Traveller::find("equip_jinglianlayer/23"));
    co_await traveller.taps("equip_jinglianlayer/11");
    co_await traveller.reads(kWornSpear + "/19", "Refined +8");
    // At the limit the button in the list opens no popup and only brings a text.
    co_await traveller.taps(kWornSpear + "/'Refine'");
    co_await traveller.glimpses("'This piece can't be refined any further.'");
    co_await traveller.waits(2);
}

Script choosesFor(Traveller &traveller, std::string row) {
    co_await traveller.taps(row + "/3");
    co_await traveller.taps("equip_infolayer/'Change'");
    co_await traveller.sees("selectheequiplayer");
}

Script confirms(Traveller &traveller) {
    co_await traveller.taps("selectheequiplayer/'Done'");
    co_await traveller.seesNo("selectheequiplayer");
}

Script changes(Traveller &traveller) {
    CEquip &weapon = piece(1041, true), &spear = piece(kSpear, true), &bow = piece(kBow, false);
    CHero *captain = weapon.GetOwner(), *other = spear.GetOwner();
    co_await choosesFor(traveller, kCaptainsWeapon);
    co_await traveller.shows("choice", "selectheequiplayer");
    EXPECT_EQ(findGuideTarget(29), Traveller::find("selectheequiplayer/[0]/4"));
    // The worn piece is ticked when the list opens, so 'Done' without a tap must leave everything
    // as it was.
    co_await confirms(traveller);
    EXPECT_EQ(weapon.GetOwner(), captain) << "nothing was changed";

    co_await choosesFor(traveller, kCaptainsWeapon);
    // The bow is ticked first and the spear after it, and only the last choice counts. As the
    // other hero wears the spear, the two heroes trade: the captain gets the spear, the other one
    // gets the captain's weapon, and the bow stays loose.
    co_await traveller.taps("selectheequiplayer/['The Final Bow']/4");
    co_await traveller.taps("selectheequiplayer/[1]/4");
    co_await confirms(traveller);
    EXPECT_EQ(std::tuple(spear.GetOwner(), weapon.GetOwner(), bow.IsEquipUsed()), std::tuple(captain, other, false));

    co_await choosesFor(traveller, kCaptainsWeapon);
    // The same row now stands for the weapon that went to the other hero. Tapping the ticked piece
    // unticks it, and 'Done' with nothing ticked takes it off, so that hero's place 1 becomes
    // empty.
    co_await traveller.taps("selectheequiplayer/[0]/4");
    co_await confirms(traveller);
    EXPECT_FALSE(other->GetEquipByPos(1)) << "it was taken off";

    // An empty place has no row in the list to begin from, so the choice is opened by hand. The
    // global tells the list which hero and which place it is for, with no piece worn there, and
    // must be filled before the list is shown.
    g_EquipDeckInfo = {nullptr, other, 1, OpenedByEquipList};
    showEquipSelectListLayer(SelectToWear);
    co_await traveller.taps("selectheequiplayer/['The Final Bow']/4");
    co_await confirms(traveller);
    EXPECT_EQ(bow.GetOwner(), other);
    co_await traveller.reads("equiplistlayer/equips/[0]/5", "The Final Bow");

    co_await traveller.taps("equiplistlayer/equips/[0]/3");
    co_await traveller.sees("equip_infolayer");
    EXPECT_EQ(Traveller::find<ui::Widget>("equip_infolayer/set/6")->getColor(), ccc3(107, 107, 107));
    co_await traveller.taps("equip_infolayer/close");
}

Script makes(Traveller &traveller) {
    // The orders come while the list is open, so the script goes home and enters it anew to find
    // the shards there.
    co_await traveller.orders("souls 8 1032 39");
    co_await traveller.orders("souls 8 1011 4");
    co_await opens(traveller, HomePageInterface, "mainbottomlayer_01");
    co_await opens(traveller, EquipListInterface, "equiplistlayer");
    co_await traveller.taps("equiplistlayer/'Shards'");
    co_await traveller.shows("shards", "equiplistlayer/shards/[2]");
    co_await traveller.taps("equiplistlayer/shards/[2]/3");
    co_await traveller.shows("no-set", "equip_infolayer/alone");
    EXPECT_FALSE(Traveller::find("equip_infolayer/'Strengthen'"));
    co_await traveller.taps("equip_infolayer/close");

    // A shield takes 20 shards, so 39 make one and leave 19. The second round is therefore for
    // another kind, which has come to the top row by then. After that the row with the 19 is first
    // again, and its button must do nothing.
    for (int made = 0; made < 2; ++made) {
        co_await traveller.taps("equiplistlayer/shards/[0]/'Make'");
        co_await takesRewards(traveller);
    }
    co_await traveller.reads("equiplistlayer/shards/[0]/5", "19");
    EXPECT_FALSE(Traveller::find("equiplistlayer/9/1")) << "nothing more can be made";
    co_await traveller.taps("equiplistlayer/shards/[0]/'Make'");
    co_await traveller.taps("equiplistlayer/'Equipment'");
    co_await traveller.reads("equiplistlayer/foot/5", "42/200");
}

Script sells(Traveller &traveller) {
    Losses losses;
    co_await traveller.taps("equiplistlayer/'Sell'");
    co_await traveller.taps("sell_selectherolayer/[0]/4");
    co_await traveller.taps("sell_selectherolayer/['Hive Mace']/4");
    co_await traveller.shows("selling", "sell_selectherolayer");
    co_await traveller.taps("sell_selectherolayer/'By quality'");
    co_await traveller.taps("sell_selecthero_tipslayer/7/5");
    co_await traveller.taps("sell_selecthero_tipslayer/'Confirm'");
    // The popup's own total and count are read while it is still open. The sale must then bring
    // just that gold and take just that number of pieces, those ticked by hand and those ticked by
    // quality together.
    const std::int64_t gold = player().GetCurGold() + numberAt("sell_selectherolayer/foot/4");
    const std::int64_t count = numberAt("sell_selectherolayer/foot/5");
    co_await traveller.taps("sell_selectherolayer/'Sell'");
    co_await traveller.seesNo("sell_selectherolayer");
    EXPECT_EQ(player().GetCurGold(), gold);
    const std::multiset<int> lost = losses.ids();
    EXPECT_EQ(std::ssize(lost), count);
    // Relies on the changes made before: the weapon that was taken off is loose now and goes with
    // the others of its quality, though it had been strengthened. A piece that a hero wears must
    // stay.
    EXPECT_EQ(lost.count(1041), 2) << "the loose one, and the strengthened one that was taken off";
    EXPECT_EQ(lost.count(1042), 1) << "the captain keeps his";
}

Script takesApart(Traveller &traveller) {
    Losses losses;
    co_await traveller.taps("equiplistlayer/'Take apart'");
    co_await traveller.taps("Equipfenjie_layer/['Encore']/4");
    co_await traveller.shows("taking-apart", "Equipfenjie_layer");
    co_await traveller.taps("Equipfenjie_layer/['Blunt Prop Sword']/4");
    const int sawdust = itemsHeld(kSawdust);
    co_await traveller.taps("Equipfenjie_layer/6");
    co_await traveller.shows("last-question", "fenjietipslayer");
    // The first time the question is answered with no, which must cost nothing and keep the ticks:
    // the next tap on the same button asks again without anything being ticked anew.
    co_await traveller.taps("fenjietipslayer/'Keep them'");
    EXPECT_THAT(losses.ids(), ElementsAre());
    co_await traveller.taps("Equipfenjie_layer/6");
    co_await traveller.taps("fenjietipslayer/6");
    co_await takesRewards(traveller);
    // The set is sorted by id, so the sword comes before the Encore whatever the order in which
    // they were ticked.
    EXPECT_THAT(losses.ids(), ElementsAre(kPropSword, 1084));
    EXPECT_EQ(itemsHeld(kSawdust), sawdust + 1 + 40);
    co_await traveller.taps("Equipfenjie_layer/6");
    EXPECT_FALSE(Traveller::find("fenjietipslayer")) << "nothing is ticked any more";
    co_await traveller.taps("Equipfenjie_layer/2");
}

Script usesItems(Traveller &traveller) {
    co_await traveller.orders("item 102 1");
    co_await traveller.orders("item 101 3");
    co_await opens(traveller, ItemListInterface, "daojulayer");
    co_await traveller.shows("items", "daojulayer");
    EXPECT_FALSE(Traveller::find("daojulayer/'Sell'") || Traveller::find("daojulayer/[4]/'Use'"));
    const int stamina = player().GetCurTili();
    co_await traveller.taps("daojulayer/['Yesterday's Stew']/'Use'");
    co_await traveller.seesNo("daojulayer/'Yesterday's Stew'");

    co_await traveller.taps("daojulayer/['Buttered Bread']/'Use'");
    // Button 3 adds one, 4 takes one away and 5 goes to the most. With three loaves the count
    // stays between 1 and 3: it begins at 1, can't fall below it, rises to 2, jumps to 3, can't go
    // beyond, and ends at 2.
    for (const auto &[button, count] : {std::pair("4", "1"), {"3", "2"}, {"5", "3"}, {"3", "3"}, {"4", "2"}}) {
        co_await traveller.taps(std::string("use_layer/") + button);
        EXPECT_EQ(Traveller::textOf("use_layer/count"), count);
    }
    co_await traveller.shows("how-many", "use_layer");
    co_await traveller.taps("use_layer/'Use'");
    // The stew gave 60 stamina and each of the two loaves 20, which makes 100 in all, and one loaf
    // of three is left.
    EXPECT_EQ(std::pair(player().GetCurTili(), itemsHeld(kBread)), std::pair(stamina + 60 + 2 * 20, 1));

    co_await traveller.taps("daojulayer/['Forgotten Parcel']/'Use'");
    co_await traveller.taps("use_layer/'Max'");
    co_await traveller.taps("use_layer/'Use'");
    co_await takesRewards(traveller);
    // 'Max' doesn't empty the stack here, and the sale of items below counts on the 100 parcels
    // that remain.
    EXPECT_EQ(itemsHeld(kParcel), 100);
}

Script sellsItems(Traveller &traveller) {
    const std::string chests = "sell_daojulayer/['Prop Chest']", sawdust = "sell_daojulayer/['Sifted Sawdust']";
    co_await traveller.orders("item 301 40000");
    showItemSaleSelectLayer();
    // In a row, 7 adds one, 8 takes one away, 9 ticks or unticks, and 12 takes the whole stack. A
    // count begins at 1 and enters the total only once its row is ticked. So the first tap makes 2
    // chests but shows 0, the tick gives 2 * 2000 = 4000, and one more chest makes 6000. The next
    // row adds 500 and drops out again. One sawdust adds 50 and all 40000 make 2000000, and one
    // chest less leaves 2004000.
    for (const auto &[path, total] : {std::pair(chests + "/7", 0),
                                      {chests + "/9", 4000},
                                      {chests + "/7", 6000},
                                      {"sell_daojulayer/[1]/9", 6500},
                                      {"sell_daojulayer/[1]/9", 6000},
                                      {sawdust + "/9", 6050},
                                      {sawdust + "/12", 2006000},
                                      {chests + "/8", 2004000}}) {
        co_await traveller.taps(path);
        EXPECT_EQ(numberAt("sell_daojulayer/foot/3"), total) << path;
    }
    co_await traveller.shows("selling-items", "sell_daojulayer");
    const std::int64_t gold = player().GetCurGold();
    co_await traveller.taps("sell_daojulayer/'Sell'");
    co_await traveller.seesNo("sell_daojulayer");
    EXPECT_EQ(player().GetCurGold(), gold + 2004000);
    // Two chests and all the sawdust are gone. The parcels were ticked and unticked again, so they
    // must still be there.
    EXPECT_EQ(std::tuple(itemsHeld(112), itemsHeld(kParcel), itemsHeld(kSawdust)), std::tuple(198, 100, 0));
}

Script goesThroughHisBags(Traveller &traveller) {
    co_await opens(traveller, EquipListInterface, "equiplistlayer");
    co_await traveller.shows("list", "equiplistlayer");
    const std::string refine = "equiplistlayer/equips/[0]/'Refine'";
    EXPECT_EQ(findGuideTarget(45), Traveller::find(refine));
    // The guide is given a place on the screen, and its hand must come to lie on the button of the
    // first row. Tapping elsewhere in the screen then has to hide it.
    pointAtEquipFunction(630, 940);
    EXPECT_TRUE(GetGuideAnimation()->isVisible());
    EXPECT_TRUE(Traveller::find<ui::Widget>(refine)->hitTest(GetGuideAnimation()->getPosition()));
    co_await traveller.taps("equiplistlayer/'Equipment'");
    EXPECT_FALSE(GetGuideAnimation()->isVisible());
    // The order matters: selling counts on the weapon that changes took off, and selling items on
    // the parcels that usesItems left. Each step but the last two ends with the equipment list in
    // front, where the next one begins.
    for (const auto step : {strengthens, refines, changes, makes, sells, takesApart, usesItems, sellsItems})
        co_await step(traveller);
}

// From the team's screen, where the novice guide leads too.
Script dressesTheCaptain(Traveller &traveller) {
    const CHero &captain = *piece(1021, true).GetOwner();
    co_await traveller.orders("equip 1014");
    co_await traveller.orders("gold 9000");
    co_await traveller.taps("mainbottomlayer/Button_sprite");
    co_await traveller.taps("deckhero/19");
    co_await traveller.taps("selectheequiplayer/[1]/4");
    EXPECT_EQ(findGuideTarget(30), Traveller::find("selectheequiplayer/'Done'"));
    co_await confirms(traveller);
    co_await traveller.glimpses("'Life +80'");
    co_await traveller.reads("deckhero/19/4", "Curtain Ring");

    co_await traveller.taps("deckhero/19");
    co_await traveller.taps("equip_infolayer/'Strengthen'");
    EXPECT_EQ(findGuideTarget(1142), Traveller::find("equip_qianghualayer/19"));
    // This button goes as far as the player's own level allows, which is 9 here. Both the slot on
    // the team's screen and the piece itself must show it.
    co_await pays(traveller, "equip_qianghualayer/19");
    co_await traveller.reads("deckhero/19/7", "9");
    EXPECT_EQ(captain.GetEquipByPos(4)->GetLevel(), 9);
    co_await traveller.waits(2);
    EXPECT_EQ(findGuideTarget(1144), Traveller::find("equip_qianghualayer/7"));
    co_await traveller.taps("equip_qianghualayer/7");

    // The hero's own popup takes touches as early as those over it, and must get none.
    AddHeroInfoLayer(piece(1021, true).GetOwner());
    co_await traveller.sees("heroinfo_pro_layer");
    // The place of the hero's close button is kept while nothing covers it. Both popups that open
    // over it are then tapped at that very place, and the hero's popup must stay open under them.
    const CCPoint herosClose = Traveller::placeOf("heroinfo_pro_layer/13");
    co_await traveller.tapsAt(Traveller::placeOf("heroinfo_pro_layer/'Second-Best Mail'") + CCPoint(0, 68));
    for (const char *onward : {"equip_infolayer/'Strengthen'", "equip_qianghualayer/18"}) {
        co_await traveller.sees(onward);
        co_await traveller.tapsAt(herosClose);
        EXPECT_TRUE(Traveller::find("heroinfo_pro_layer")) << onward;
        co_await traveller.taps(onward);
    }
    co_await traveller.taps("equip_qianghualayer/7");
    co_await traveller.waits(2);
    // One press on the button for a single level brings the mail from 8 to 9. The hero's popup,
    // which was open all the while, must no longer show the 8.
    EXPECT_EQ(captain.GetEquipByPos(2)->GetLevel(), 9);
    EXPECT_FALSE(Traveller::find("heroinfo_pro_layer/15/'8'")) << "its level of before";
    co_await traveller.tapsAt(herosClose);

    // The slot that the team's screen was about doesn't thin out the list.
    co_await opens(traveller, EquipListInterface, "equiplistlayer");
    co_await traveller.reads("equiplistlayer/foot/5", "9/118");
    co_await traveller.taps("equiplistlayer/equips/[0]/'Refine'");
    co_await traveller.glimpses("'Refining opens at level 14.'");

    co_await traveller.waits(2);

    co_await traveller.orders("souls 8 1032 0");
    co_await opens(traveller, HomePageInterface, "mainbottomlayer_01");
    co_await opens(traveller, EquipListInterface, "equiplistlayer");
    co_await traveller.taps("equiplistlayer/'Shards'");
    co_await traveller.shows("no-shards", "'No shards yet.'");
}

// Only what is ticked goes

// One of the two popups in which pieces are given away.
struct Parting {
    // The opener is the button in the foot of the equipment list, and the layout is the popup it
    // brings. Both popups use the same numbers for their boxes, buttons and totals, so one set of
    // steps serves for selling and for taking apart.
    std::string opener, layout;

    Script opens(Traveller &traveller) const { co_await traveller.taps("equiplistlayer/foot/" + opener); }
    Script ticks(Traveller &traveller, std::string name) const {
        co_await traveller.taps(layout + "/['" + name + "']/4");
    }
    // Taking apart asks once more before it begins, and a sale doesn't. With nothing ticked no
    // question comes either, so it is answered only if it is there.
    Script asks(Traveller &traveller) const {
        co_await traveller.taps(layout + "/6");
        if (Traveller::find("fenjietipslayer"))
            co_await traveller.taps("fenjietipslayer/6");
    }
    // The rewards are taken first, as they come on top of the popup. The popup may have closed
    // itself after the deed, so it is closed only if it is still there.
    Script closes(Traveller &traveller) const {
        if (Traveller::find("jianglitips_001"))
            co_await takesRewards(traveller);
        if (Traveller::find(layout))
            co_await traveller.taps(layout + "/2");
    }
};

// Selling comes first and taking apart second; isRefused, hearsLate and losesTheLine pick them by
// this order.
const Parting kPartings[] = {{"3", "sell_selectherolayer"}, {"10", "Equipfenjie_layer"}};

// Each ends in the open popup, with nothing ticked.
const std::pair<const char *, Script (*)(Traveller &, const Parting &)> kWaysIn[] = {
    {"from another list, which has left the numbers of a worn piece, a loose one and none",
     [](Traveller &traveller, const Parting &parting) -> Script {
         g_SelectIndexList = {piece(kSpear, true).GetIndex(), piece(kSpear, false).GetIndex(), 999};
         co_await parting.opens(traveller);
     }},
    {"after a choice that was given up",
     [](Traveller &traveller, const Parting &parting) -> Script {
         // Leaves a tick behind in both popups, not only in the one to be tested, since a choice
         // could also be carried from one to the other.
         for (const Parting &before : kPartings) {
             co_await before.opens(traveller);
             co_await before.ticks(traveller, "Encore");
             co_await before.closes(traveller);
         }
         co_await parting.opens(traveller);
     }},
    {"after a worn piece was ticked to be worn",
     [](Traveller &traveller, const Parting &parting) -> Script {
         co_await choosesFor(traveller, kCaptainsWeapon);
         co_await confirms(traveller);
         co_await parting.opens(traveller);
     }},
    {"after a tick that was taken back",
     [](Traveller &traveller, const Parting &parting) -> Script {
         co_await parting.opens(traveller);
         co_await parting.ticks(traveller, "Encore");
         co_await parting.ticks(traveller, "Encore");
     }},
    {"after a scroll that began on a box",
     [](Traveller &traveller, const Parting &parting) -> Script {
         co_await parting.opens(traveller);
         // The finger goes down on a box and moves before it is lifted. That is a scroll, and the
         // box must not take it for a tap.
         co_await traveller.presses(parting.layout + "/[3]/4");
         co_await traveller.moves({0, 200});
         co_await traveller.lifts();
     }},
};

Script givesAwayMany(Traveller &traveller, const Parting &parting) {
    constexpr int kButton = 1024;
    // Orders pieces of quality 2 until there are 260, worn ones included, so that choosing by
    // quality runs into the limit of 255.
    while (std::ranges::count(pieces(), 2, &CEquip::GetQuality) < 260)
        co_await traveller.orders("equip " + std::to_string(kButton));
    Losses losses;
    const std::int64_t gold = player().GetCurGold();
    co_await parting.opens(traveller);
    co_await traveller.taps(parting.layout + "/'By quality'");
    co_await traveller.taps("sell_selecthero_tipslayer/5/3");
    co_await traveller.taps("sell_selecthero_tipslayer/'Confirm'");
    co_await traveller.glimpses("'Up to 255 at once'");
    // The choice is full, so a tap on a box that was left out must not tick it. The gold shown is
    // then that of the 255 ticked pieces, and just as many must go.
    co_await traveller.taps(parting.layout + "/[0]/4");
    EXPECT_FALSE(Traveller::find<ui::CheckBox>(parting.layout + "/[0]/4")->getSelectedState());
    const std::int64_t shown = numberAt(parting.layout + "/foot/4");
    co_await parting.asks(traveller);
    co_await parting.closes(traveller);
    EXPECT_EQ(losses.ids().size(), 255);
    EXPECT_EQ(player().GetCurGold(), gold + shown);
}

Script givesAwayOnlyWhatIsTicked(Traveller &traveller) {
    co_await opens(traveller, EquipListInterface, "equiplistlayer");
    for (const Parting &parting : kPartings) {
        for (const auto &[way, entersBy] : kWaysIn) {
            // Made before the way in, so that a piece lost on the way would be noticed too. Asking
            // with nothing ticked must take nothing, and then one tick must take the bow alone.
            Losses losses;
            co_await entersBy(traveller, parting);
            co_await parting.asks(traveller);
            EXPECT_THAT(losses.ids(), ElementsAre()) << way;
            co_await parting.ticks(traveller, "The Final Bow");
            co_await parting.asks(traveller);
            co_await parting.closes(traveller);
            EXPECT_THAT(losses.ids(), ElementsAre(kBow)) << way;
            // Brings a new bow, since the next way in needs one to tick again.
            co_await traveller.orders("equip 1081");
        }
        co_await givesAwayMany(traveller, parting);
    }

    co_await traveller.orders("item 102 1");
    co_await opens(traveller, ItemListInterface, "daojulayer");
    // A drag that begins on the button scrolls the list and must not use up the only stew.
    co_await traveller.drags("daojulayer/['Yesterday's Stew']/'Use'", {0, 150});
    EXPECT_EQ(itemsHeld(kStew), 1);
}

// When things go wrong

Script isOfferedGold(Traveller &traveller) {
    co_await traveller.taps("money_product_layer/8");
    co_await traveller.seesNo("money_product_layer");
}

Script lacksThings(Traveller &traveller) {
    const CEquip &bow = piece(kBow, false);
    // The first refinement of the bow takes 4 sawdust, so 3 are one too few. With 4 the material
    // suffices and the gold falls short, and the popup that offers gold comes in place of the
    // text. Nothing may be taken in either case.
    co_await traveller.orders("item 301 3");
    co_await traveller.taps(kLooseBow + "/'Refine'");
    co_await traveller.taps("equip_jinglianlayer/23");
    co_await traveller.glimpses("'You don't have enough material to refine it.'");
    co_await traveller.orders("item 301 4");
    co_await traveller.orders("gold 1849");
    co_await traveller.taps("equip_jinglianlayer/23");
    co_await isOfferedGold(traveller);
    EXPECT_EQ(std::pair(bow.GetRefineLvl(), itemsHeld(kSawdust)), std::pair(0, 4));
    co_await traveller.taps("equip_jinglianlayer/11");

    // 500 and 660 for the first two levels: the second press comes before the server has told of the first.
    co_await traveller.orders("gold 1159");
    co_await traveller.taps(kLooseBow + "/'Strengthen'");
    traveller.suffers("silent");
    // 1159 gold pays for the first level and leaves 659, one less than the second costs. The game
    // must reckon with the first press although it is unanswered: by the old 1159 the second would
    // seem affordable.
    co_await traveller.taps("equip_qianghualayer/19");
    co_await traveller.taps("equip_qianghualayer/18");
    co_await isOfferedGold(traveller);
    traveller.recovers();
    co_await traveller.rests();
    EXPECT_EQ(std::pair(bow.GetLevel(), int(player().GetCurGold())), std::pair(1, 659));

    co_await traveller.orders("gold 100000");
    // The button's place is kept, so that it can be tapped again while the popup is going away.
    // Only the first press may count, which makes level 2 out of 1.
    const CCPoint button = Traveller::placeOf("equip_qianghualayer/18");
    co_await traveller.taps("equip_qianghualayer/18");
    co_await traveller.taps("equip_qianghualayer/7");
    co_await traveller.tapsAt(button);
    EXPECT_EQ(bow.GetLevel(), 2) << "a popup that hides has no buttons";
    co_await traveller.waits(2);
}

Script isRefused(Traveller &traveller) {
    Losses losses;
    const Parting &sale = kPartings[0];
    co_await sale.opens(traveller);
    co_await sale.ticks(traveller, "Encore");
    traveller.suffers("result 83");
    co_await sale.asks(traveller);
    co_await traveller.glimpses("'You don't have this piece of equipment.'");
    traveller.recovers();
    EXPECT_THAT(losses.ids(), ElementsAre());
    // The refusal leaves the popup open with its tick, so asking again sells the piece without a
    // new choice.
    co_await sale.asks(traveller);
    EXPECT_THAT(losses.ids(), ElementsAre(1084));
}

Script waitsInVain(Traveller &traveller) {
    // The wait is meant to run out here, so its message is announced as expected beforehand. The
    // server stays silent for longer than the game is willing to wait.
    traveller.expects(Traveller::kWaitRunsOut);
    co_await traveller.waits(15.5);
}

// He has gone on to something else when the answer comes.
Script hearsLate(Traveller &traveller) {
    Losses losses;
    const auto &[sale, takingApart] = kPartings;
    co_await sale.opens(traveller);
    co_await sale.ticks(traveller, "Safety Curtain");
    traveller.suffers("silent");
    co_await sale.asks(traveller);
    co_await waitsInVain(traveller);
    co_await sale.closes(traveller);
    // The answer to the sale comes while the other popup is open with a different piece ticked.
    // The sold piece must vanish from this list too, and the Standing Ovation, asked for while the
    // server was silent, must stay in the bag.
    co_await takingApart.opens(traveller);
    co_await takingApart.ticks(traveller, "Standing Ovation");
    co_await takingApart.asks(traveller);
    traveller.recovers();
    co_await traveller.seesNo("Equipfenjie_layer/'Safety Curtain'");
    co_await takingApart.closes(traveller);
    EXPECT_THAT(losses.ids(), ElementsAre(1082));

    co_await traveller.taps(kLooseBow + "/'Refine'");
    traveller.suffers("silent");
    co_await traveller.taps("equip_jinglianlayer/23");
    co_await waitsInVain(traveller);
    co_await traveller.taps("equip_jinglianlayer/11");
    // The popup now shows the spear while the answer about the bow is still to come. That answer
    // must raise the bow and use up the 4 sawdust left by lacksThings, and the spear must stay
    // unrefined.
    co_await traveller.taps(kWornSpear + "/'Refine'");
    traveller.recovers();
    co_await traveller.reads("equip_jinglianlayer/39", "You have 0");
    EXPECT_EQ(std::pair(piece(kBow, false).GetRefineLvl(), piece(kSpear, true).GetRefineLvl()), std::pair(1, 0));
    co_await traveller.taps("equip_jinglianlayer/11");

    co_await opens(traveller, ItemListInterface, "daojulayer");
    co_await traveller.taps("daojulayer/['Buttered Bread']/'Use'");
    co_await traveller.taps("use_layer/3");
    traveller.suffers("silent");
    co_await traveller.taps("use_layer/'Use'");
    co_await waitsInVain(traveller);
    // The answer about two loaves arrives while the popup asks how many stews to use. Only the
    // bread may shrink, and the stews stay untouched since their popup is closed without using
    // them.
    co_await traveller.taps("daojulayer/['Yesterday's Stew']/'Use'");
    co_await traveller.taps("use_layer/'Max'");
    traveller.recovers();
    co_await traveller.rests();
    co_await traveller.taps("use_layer/2");
    EXPECT_EQ(std::pair(itemsHeld(kBread), itemsHeld(kStew)), std::pair(198, 200));
    co_await opens(traveller, EquipListInterface, "equiplistlayer");
}

Script losesTheLine(Traveller &traveller) {
    co_await traveller.taps(kWornSpear + "/'Strengthen'");
    // The finger is still on the button when the line breaks, and is lifted after that. This must
    // not count as a tap, so the spear is still at level 20 when he is back.
    co_await traveller.presses("equip_qianghualayer/18");
    co_await traveller.losesTheLine();
    co_await traveller.lifts();
    co_await connectsAgain(traveller);
    co_await traveller.taps(kWornSpear + "/'Strengthen'");
    EXPECT_EQ(piece(kSpear, true).GetLevel(), 20);
    co_await pays(traveller, "equip_qianghualayer/18");
    co_await traveller.taps("equip_qianghualayer/7");
    co_await traveller.waits(2);

    // A request that is lost with the line takes nothing, and doesn't stand in the way of the next.
    Losses losses;
    const Parting &sale = kPartings[0];
    co_await sale.opens(traveller);
    co_await sale.ticks(traveller, "Hive Mace");
    // Both troubles hold at once: the server refuses the sale, and its refusal isn't heard. They
    // end before the line is back, so that the second try is an ordinary sale.
    traveller.suffers("result 83");
    traveller.suffers("silent");
    co_await sale.asks(traveller);
    co_await traveller.losesTheLine();
    traveller.recovers();
    co_await connectsAgain(traveller);
    EXPECT_THAT(losses.ids(), ElementsAre());
    co_await sale.opens(traveller);
    co_await sale.ticks(traveller, "Hive Mace");
    co_await sale.asks(traveller);
    EXPECT_THAT(losses.ids(), ElementsAre(1071));
}

Script hasAFullBag(Traveller &traveller) {
    while (!player().IsEquipBagFull())
        co_await traveller.orders("equip 1011");
    co_await traveller.taps("equiplistlayer/'Shards'");
    co_await traveller.taps("equiplistlayer/shards/['Watchman's Shield']/'Make'");
    co_await traveller.glimpses("'Your equipment bag is full.'");
    // Twenty shards are enough for a shield, so it is the full bag alone that stops it. The shards
    // must not be spent on the attempt.
    EXPECT_EQ(player().GetDebrisById(Dunmarrow::GameNet::AwardEquipDebris, kWatchShield)->GetDebrisPileNum(), 20);
    co_await traveller.taps("equiplistlayer/'Equipment'");
}

Script meetsTrouble(Traveller &traveller) {
    co_await opens(traveller, EquipListInterface, "equiplistlayer");
    // hearsLate needs the 4 sawdust that lacksThings leaves, and losesTheLine needs the spear at
    // its first level. The full bag comes last, as nothing empties it afterwards.
    for (const auto step : {lacksThings, isRefused, hearsLate, losesTheLine, hasAFullBag})
        co_await step(traveller);

    // There is a last level.
    co_await traveller.orders("level 60");
    co_await traveller.orders("gold 9000000");
    co_await traveller.taps(kCaptainsWeapon + "/'Strengthen'");
    co_await pays(traveller, "equip_qianghualayer/19");
    // At level 60 there is no next level to show and nothing to pay for, so the value of the next
    // level and both buttons are gone and a text stands there.
    EXPECT_FALSE(Traveller::find("equip_qianghualayer/level/14"));
    EXPECT_FALSE(Traveller::find("equip_qianghualayer/18") || Traveller::find("equip_qianghualayer/19"));
    co_await traveller.sees("equip_qianghualayer/'This piece can't be strengthened any further.'");
    co_await traveller.taps("equip_qianghualayer/7");

    // He signs out under an open popup.
    co_await traveller.orders("level 13");
    co_await traveller.taps(kCaptainsWeapon + "/3");
    co_await traveller.taps("equip_infolayer/'Refine'");
    co_await traveller.glimpses("'Refining opens at level 14.'");
    co_await traveller.taps("equip_infolayer/'Strengthen'");
}

} // namespace

TEST(EquipmentJourney, leadsTheVeteranThroughHisBags) {
    play({"equipment"}, goesThroughHisBags);
}

TEST(EquipmentJourney, dressesAHeroOfTheTeam) {
    play({"equipment-team", Start::levelNine}, dressesTheCaptain);
}

TEST(EquipmentJourney, givesAwayOnlyWhatIsTicked) {
    play({"equipment-ticks"}, givesAwayOnlyWhatIsTicked);
}

TEST(EquipmentJourney, losesNothingInTrouble) {
    play({.name = "equipment-trouble", .frame = 1.0 / 30}, meetsTrouble);
}
