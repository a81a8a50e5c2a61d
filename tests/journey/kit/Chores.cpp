/*
 * Drives the real screens through a Traveller, and reads from the client's player what is worth
 * doing. Many chores are loops: they ask the player what comes next, open the screen for it, tap
 * by way of gains, and ask again. gains goes on only when the client's Beliefs have changed, so
 * such a loop can't repeat a tap that does nothing. clearsTheView is called between the steps, so
 * that the next tap finds no popup in its way. The four growths share nextStep and grows; what
 * differs between them stands in the table of wayOf.
 */
#include "tests/journey/kit/Chores.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Equipment/EquipRefineLayer.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/CRewardAnimationLayer.h"
#include "Classes/UI/Shops/ShopScreens.h"
#include "standin/shared/Heroes.h"
#include "tests/journey/kit/Beliefs.h"
#include "tests/journey/kit/Guide.h"

using namespace Dunmarrow;
using Data::CEquip;
using Data::CHero;
using standin::table;
using standin::TableRow;

namespace chores {

namespace {

constexpr orvel2d::CCPoint kAnywhere{384, 200};

bool canPay(int gold) {
    return player().GetCurGold() >= gold;
}

// In the order of their places.
std::vector<CHero *> team() {
    constexpr int kLineUp = 0;
    std::vector<CHero *> heroes;
    player().GetDeckHeroes(heroes, kLineUp);
    return heroes;
}

// Empty slots are left out, so the index in the result is not the slot. Slots count from 1.
std::vector<CEquip *> piecesOf(const CHero &hero) {
    std::vector<CEquip *> pieces;
    for (int slot = 1; slot <= CHero::kEquipSlots; ++slot)
        if (CEquip *piece = hero.GetEquipByPos(slot))
            pieces.push_back(piece);
    return pieces;
}

// A new screen can bring a lesson or a popup with it, so it gets two frames to appear before the
// view is cleared.
Script opens(Traveller &traveller, InterfaceIndex interface) {
    OpenInterface(interface);
    co_await traveller.frames(2);
    co_await clearsTheView(traveller);
}

Script trains(Traveller &traveller, CHero *hero, TrainingTab tab, std::string button) {
    openHeroTraining(hero, tab, true);
    co_await gains(traveller, button);
}

// The parts of a place have the tags of places, so a path can't name one.
Script tapsPlace(Traveller &traveller, int position) {
    constexpr int kPlaces = 11;
    co_await opens(traveller, DeckInterface);
    co_await traveller.scrollsTo("deckhero");
    orvel2d::CCNode *place = Traveller::find("deckhero")->getChildByTag(kPlaces)->getChildByTag(position + 1);
    co_await traveller.tapsAt(place->convertToWorldSpace({0, 0}));
}

} // namespace

// --- The view

Script clearsTheView(Traveller &traveller) {
    constexpr int kMostTaps = 500;
    // The foremost first. Without a button, a tap anywhere will do.
    static const std::pair<std::string, std::string> kPopups[] = {
        {"callonelayer", ""},
        {"plotlayer", ""},
        {"new_lvup_layer", "onward"},
        {"xingongneng_tips_layer", "'Later'"},
        {"jianglitips_001", "'Splendid'"},
        {"hero_call_animation", ""},
        {"moneysuccess_layer", ""},
        {"evolutionlayerCircle", ""},
        {"breakthroughlayer2", ""},
        {"sljianglilayer", "Button"},
        {"battle_faillayer", "BtnOk"},
        {"image_notice_layer", "'Go on'"},
        {"friend_searchl_ayer", "4"},
        {"equip_jinglianlayer", "11"},
    };
    // Each round deals with one thing, and then looks again from the foremost popup on, since
    // closing one may show another. Rounds that only wait for a button count too.
    for (int left = kMostTaps; left > 0; --left) {
        if (g_bGuideStepShown)
            co_await followsTheGuide(traveller);
        // Rewards still in flight are waited for before popups are looked for.
        co_await traveller.until("the rewards to land", [] { return !CRewardAnimationLayer::isOpen(); });
        const auto popup = std::ranges::find_if(kPopups, [](const auto &one) { return Traveller::find(one.first); });
        if (popup == std::end(kPopups))
            co_return;
        const std::string button = popup->first + "/" + popup->second;
        if (popup->second.empty())
            co_await traveller.tapsAt(kAnywhere);
        else if (Traveller::find(button))
            co_await traveller.tapsAt(Traveller::placeOf(button));
        else
            co_await traveller.frames(1);
    }
    // Reached only when the taps are used up. The condition can't come true, so the wait has to
    // run out, and names what was missing.
    co_await traveller.until("a clear view", [] { return false; });
}

// The beliefs are taken before the tap, for the answer may come at once. Stamina is excused
// because it rises with time, and would make a useless tap look like a success.
Script gains(Traveller &traveller, std::string button) {
    const Beliefs before = Beliefs::ofClient();
    co_await traveller.taps(button);
    co_await traveller.until("something to come of " + button,
                             [&] { return !Beliefs::ofClient().against(before, {"stamina"}).empty(); });
    co_await clearsTheView(traveller);
}

Script goesHome(Traveller &traveller) {
    // Ends after a visit that leaves g_GuideId as it was. With 5 at first and a lesson that makes
    // it 6, there are two visits: the second changes nothing. The way leads through the line-up,
    // so that the home page is opened anew each time.
    for (int step = -1; std::exchange(step, g_GuideId) != g_GuideId;) { // the guide gives one lesson a visit
        co_await opens(traveller, DeckInterface);
        co_await opens(traveller, HomePageInterface);
    }
}

// --- What comes for nothing

Script takesFreeSummons(Traveller &traveller) {
    while (player().IsAvailableFreeToCall()) {
        co_await opens(traveller, CallEquipInterface);
        // Button 22 is the one summonsForDiamonds taps too; here it is used only while it costs
        // nothing.
        co_await gains(traveller, player().IsFreeForIBCard() ? "conjure_equiplayer/22" : "conjure_equiplayer/9");
    }
}

// The first row of this type of which he holds at least one; null if there is none, which ends the
// loop of opensParcels.
static const TableRow *heldItem(int type) {
    return table("ItemBaseData").find([type](const TableRow &row) {
        return row["type"] == type && itemsHeld(row.id());
    });
}

static Script usesOne(Traveller &traveller, const TableRow &item) {
    co_await opens(traveller, HomePageInterface);
    co_await opens(traveller, ItemListInterface);
    const std::string use = "daojulayer/['" + item.text("name") + "']/'Use'";
    // Of a single item 'Use' takes effect at once; of several it first opens use_layer. That first
    // tap changes nothing of the player, so it must not go through gains, which would wait for a
    // change in vain.
    const bool isAskedHowMany = itemsHeld(item.id()) > 1;
    if (isAskedHowMany)
        co_await traveller.taps(use);
    co_await gains(traveller, isAskedHowMany ? "use_layer/'Use'" : use);
    // What the item gave may show up later than the change that gains saw, so the view is cleared
    // once more after a second.
    co_await traveller.waits(1);
    co_await clearsTheView(traveller);
}

Script opensParcels(Traveller &traveller) {
    constexpr int kParcel = 3;
    while (const TableRow *parcel = heldItem(kParcel))
        co_await usesOne(traveller, *parcel);
}

Script eats(Traveller &traveller) {
    constexpr int kFood = 2;
    if (const TableRow *food = heldItem(kFood))
        co_await usesOne(traveller, *food);
}

// Rows that are ready come first.
Script claimsAchievements(Traveller &traveller) {
    // Without this he would open the page for nothing, or before his level allows it.
    if (player().GetLevel() < LevelFunctionLimit.Open_Achievement || !hasEventReward(AchievementsPage))
        co_return;
    co_await opens(traveller, HomePageInterface);
    openEventPage(AchievementsPage);
    while (hasEventReward(AchievementsPage))
        co_await gains(traveller, "shape_list_inset/rows/[0]/'Claim'");
}

// The flag is brought up to date before it is read, so that the loop in claimsStarsOf sees the
// effect of each claim.
static bool isStarRewardReady(int chapter, int kind) {
    CBattleLvRewardData &rewards = CBattleLvRewardData::getInstance();
    rewards.updateChapterRewardFlag(chapter, kind);
    return rewards.getChapterRewardData(chapter, kind)->rewardReady;
}

static Script claimsStarsOf(Traveller &traveller, int chapter, int kind, InterfaceIndex map) {
    co_await opens(traveller, HomePageInterface);
    co_await opens(traveller, map);
    const auto page = [kind] { return CGmameResetBuyTimesData::getInstance().getChapterID(kind); };
    // Turns one page at a time and asks after each tap where it is: from chapter 5 to chapter 3 it
    // taps "earlier" twice.
    while (page() != chapter)
        co_await traveller.taps(page() < chapter ? "levelmap/later" : "levelmap/earlier");
    co_await traveller.taps("levelmap/rewards");
    while (isStarRewardReady(chapter, kind))
        co_await gains(traveller, "shape_list_popup/'Claim'");
    co_await traveller.taps("shape_list_popup/close");
}

Script claimsStarRewards(Traveller &traveller) {
    // Each chapter has rewards of two kinds, on two maps. The map is opened only if something can
    // be claimed there.
    for (int chapter = 1; chapter <= getMaxOpenChapterIndex(); ++chapter)
        for (const auto &[kind, map] : {std::pair(1, ChapterInterface), {2, EliteChapterInterface}})
            if (isStarRewardReady(chapter, kind))
                co_await claimsStarsOf(traveller, chapter, kind, map);
}

Script buysGold(Traveller &traveller) {
    const auto canBuy = [] {
        const int next = player().GetMoneyProductTimes() + 1;
        // The order matters: the price of the next purchase is looked up only if today still
        // allows one.
        return player().IsOneMoneyProductTimesEnough() &&
               player().GetCurDiamond() >= table("money_product").at(next)["diamonds"];
    };
    if (!canBuy())
        co_return;
    co_await opens(traveller, HomePageInterface);
    showMoneyProductLayer();
    while (canBuy()) {
        co_await gains(traveller, "money_product_layer/10");
        co_await traveller.waits(3);
        co_await clearsTheView(traveller);
    }
    co_await traveller.taps("money_product_layer/8");
}

Script summonsForDiamonds(Traveller &traveller) {
    constexpr int kOneForDiamonds = 2;
    // One summon a round, and the diamonds are counted again before the next.
    while (player().GetCurDiamond() >= table("HeroLottery").at(kOneForDiamonds)["diamonds"]) {
        co_await opens(traveller, CallEquipInterface);
        co_await gains(traveller, "conjure_equiplayer/22");
    }
}

Script sweeps(Traveller &traveller, int mission) {
    openEliteInnerLayer(mission);
    co_await traveller.taps("shape_list_popup/['" + table("MissionBaseData").at(mission).text("name") + "']/second");
    // A new level would cover 'Done', so it has to be tapped away first.
    co_await clearsTheView(traveller); // of new levels
    co_await traveller.taps("'Done'");
    co_await traveller.taps("shape_list_popup/close");
    co_await clearsTheView(traveller);
}

// --- The team

Script callsHeroesFromSouls(Traveller &traveller) {
    for (const int line : standin::heroLines()) {
        const TableRow &hero = table("HeroBaseData").at(line);
        // Heroes he already has are passed over: their souls are not for calling them again.
        if (player().IsTheHeroExistById(line) || soulsHeld(line) < hero.at("souls", 1))
            continue;
        co_await opens(traveller, HeroListInterface);
        co_await traveller.taps("herolistlayer/'Souls'");
        co_await traveller.taps("herolistlayer/['" + hero.text("name") + "']/8");
        // Here no gains waits for the answer, so the popup itself is waited for; clearsTheView
        // alone could find nothing yet and go on.
        co_await traveller.sees("jianglitips_001");
        co_await clearsTheView(traveller);
    }
}

Script fillsTheTeam(Traveller &traveller) {
    constexpr int kLineUp = 0;
    // The goal is the smaller of heroes owned and places open: 4 heroes and 5 places stop at 4.
    // The size of the team is also the position of the next free place, as long as the places fill
    // without gaps.
    while (std::ssize(team()) < std::min(player().GetHeroNum(), getThresholdGrade(player().GetLevel(), kLineUp))) {
        co_await tapsPlace(traveller, int(team().size()));
        co_await traveller.taps("selectherolayer/[0]/25");
        co_await gains(traveller, "selectherolayer/'Confirm'");
    }
}

// For an empty slot any loose piece will do; otherwise only a higher quality counts, not a level.
// Of the loose pieces only the first of each slot is compared.
static bool hasBetterPieceFor(const CHero &hero) {
    for (int slot = 1; slot <= CHero::kEquipSlots; ++slot) {
        const CEquip *loose = player().getFirstEquipForTypeInBag(EquipPos(slot)), *worn = hero.GetEquipByPos(slot);
        if (loose && (!worn || loose->GetQuality() > worn->GetQuality()))
            return true;
    }
    return false;
}

Script dressesTheTeam(Traveller &traveller) {
    for (const CHero *hero : team()) {
        // Asked for each hero in his turn, since the one before him may have taken the piece from
        // the bag.
        if (!hasBetterPieceFor(*hero))
            continue;
        co_await tapsPlace(traveller, hero->GetPos());
        co_await traveller.taps("deckhero/33");
    }
}

// --- What gold buys

static CHero *nextToTrain() {
    std::vector<CHero *> heroes = team();
    std::erase_if(heroes, std::not_fn(&CHero::IsCanLevelUp));
    // min needs at least one hero, hence the test. Among equals it returns the first, so the
    // foremost place wins.
    return heroes.empty() ? nullptr : std::ranges::min(heroes, {}, &CHero::GetLevel);
}

Script trainsHeroes(Traveller &traveller) {
    // The choice is made anew after each gain, so the levels draw even: of heroes at 10 and 12,
    // the first is trained until he is no longer the lowest.
    while (CHero *hero = nextToTrain())
        co_await trains(traveller, hero, EnhanceTab, "enhancelayer/5");
}

namespace {

struct Skill {
    CHero *hero;
    int slot;

    int level() const { return hero->GetSkillLvlByPos(slot); }
};

} // namespace

// A skill may rise while it is below its hero's level and the gold suffices for that one step.
// Slots run from 0 to GetOpenSkillNum inclusive. Without skill points there is no next skill,
// whatever the gold.
static std::optional<Skill> nextSkill() {
    std::vector<Skill> skills;
    for (CHero *hero : team())
        for (Skill skill{hero, 0}; skill.slot <= hero->GetOpenSkillNum(); ++skill.slot)
            if (skill.level() < hero->GetLevel() &&
                canPay(table("SkillEnhance").at(skill.level()).at("gold", skill.slot)))
                skills.push_back(skill);
    if (skills.empty() || player().GetCurSkillTips() == 0)
        return {};
    return std::ranges::min(skills, {}, &Skill::level);
}

Script raisesSkills(Traveller &traveller) {
    constexpr int kFirstButton = 100;
    // The buttons are numbered by slot: slot 2 has button 102.
    while (const std::optional<Skill> skill = nextSkill())
        co_await trains(traveller, skill->hero, SkillTab,
                        "heroinfo_skill_layer/" + std::to_string(kFirstButton + skill->slot));
}

Script strengthensPieces(Traveller &traveller) {
    const auto canRise = [](const CEquip *piece) {
        // The price is read only for a piece that can rise; the order of the two tests guards the
        // dereference.
        return piece->IsCanLevelUp() && canPay(*piece->priceOfLevel(piece->GetLevel() + 1));
    };
    for (const CHero *hero : team()) {
        if (std::ranges::none_of(piecesOf(*hero), canRise))
            continue;
        co_await tapsPlace(traveller, hero->GetPos());
        co_await traveller.taps("deckhero/27");
    }
}

// --- What takes a material

namespace {

// The next step of a hero or a piece, for which the material is there.
struct Step {
    int taken; // before it
    int gold;
    CHero *hero = nullptr;
    CEquip *piece = nullptr;
};
using Steps = std::vector<Step>;

void addEvolution(Steps &steps, CHero &hero) {
    // No price means that the step can't be taken now, so nothing is added.
    if (const std::optional<int> price = hero.priceOfEvolution())
        steps.push_back({hero.GetEvoLvl(), *price, &hero});
}

void addRefining(Steps &steps, CHero &hero) {
    for (CEquip *piece : piecesOf(hero)) {
        // At the limit there is no next step, so its costs are not looked up.
        if (piece->GetRefineLvl() >= piece->GetRefineLimt())
            continue;
        const TableRow &costs = table("EquipEvolution").at(piece->GetRefineLvl() + 1);
        // Costs lie in threes for each quality: the item, how many of it, and the gold. Quality 2
        // begins at 3 * (2 - 1) = 3, so its gold is entry 5.
        const auto cost = [&](int place) { return costs.at("costs", 3 * (piece->GetQuality() - 1) + place); };
        if (itemsHeld(cost(0)) >= cost(1))
            steps.push_back({.taken = piece->GetRefineLvl(), .gold = cost(2), .piece = piece});
    }
}

void addPromotion(Steps &steps, CHero &hero) {
    constexpr int kTicket = 201;
    const TableRow &rank = table("shenge").at(hero.GetShengGeLvl() + 1);
    // He must hold the tickets for all points still missing. With 10 points to reach, 4 already
    // there and 2 tickets a point, that is (10 - 4) * 2 = 12. The step costs no gold, so promotion
    // never makes him save.
    if (itemsHeld(kTicket) >= (rank["points"] - hero.GetShengGeExp()) * rank["itemsPerPoint"])
        steps.push_back({hero.GetShengGeLvl(), 0, &hero});
}

void addBreakthrough(Steps &steps, CHero &hero) {
    constexpr int kLevelsAhead = 6; // sooner than that before his limit the gold is better spent on others
    const std::optional<int> price = hero.priceOfBreakThrough();
    // For a player of level 30 a hero with the limit 36 is taken, one with 37 is not yet. Quality
    // counts from 1, so 1 is subtracted to make the first step 0, as for the other growths.
    if (price && hero.GetLevelUpLimit() <= player().GetLevel() + kLevelsAhead)
        steps.push_back({hero.GetQuality() - 1, *price, &hero});
}

struct Way {
    const char *name;
    // A reference, so that the level is read anew whenever isOpen asks, though the table is built
    // only once.
    const int &opensAt;
    void (*addSteps)(Steps &, CHero &);
    bool (*hasTaken)(const CHero &);
    TrainingTab tab = EnhanceTab;
    const char *button;
};

const Way &wayOf(Growth growth) {
    // In the order of the enum Growth, which is the index here; kGrowths has another order, that
    // in which he goes about them. Refining leaves the tab at its default, since refines opens a
    // layer of its own.
    static const Way kWays[] = {
        {"evolution", LevelFunctionLimit.Open_HeroEvo, addEvolution,
         [](const CHero &hero) { return hero.GetEvoLvl() > 0; }, EvolutionTab, "evolutionlayer/4"},
        {.name = "refining",
         .opensAt = LevelFunctionLimit.Open_EquipRefine,
         .addSteps = addRefining,
         .hasTaken = [](const CHero &hero) { return std::ranges::any_of(piecesOf(hero), &CEquip::GetRefineLvl); },
         .button = "equip_jinglianlayer/23"},
        {"promotion", LevelFunctionLimit.Open_HeroShenGe, addPromotion,
         [](const CHero &hero) { return hero.GetShengGeLvl() > 0; }, PromotionTab, "shengelayer01/2"},
        {"breakthrough", LevelFunctionLimit.Open_TuPo, addBreakthrough,
         [](const CHero &hero) { return hero.GetQuality() > 1; }, BreakthroughTab, "tupolayer/2"},
    };
    return kWays[int(growth)];
}

std::optional<Step> nextStep(Growth growth) {
    Steps steps;
    for (CHero *hero : team())
        wayOf(growth).addSteps(steps, *hero);
    if (steps.empty() || !isOpen(growth))
        return {};
    // Fewest steps taken first, and the price only decides between equals: a first step for 5000
    // goes before a second for 100. Only this one step is then held against his gold, so a cheaper
    // one behind it waits.
    return std::ranges::min(steps, {}, [](const Step &step) { return std::pair(step.taken, step.gold); });
}

// gains also closes the layer afterwards, for equip_jinglianlayer is among the popups of
// clearsTheView.
Script refines(Traveller &traveller, const CEquip &piece) {
    co_await opens(traveller, EquipListInterface);
    showEquipRefineLayer(piece);
    co_await gains(traveller, wayOf(Growth::refining).button);
}

} // namespace

const char *nameOf(Growth growth) {
    return wayOf(growth).name;
}

bool isOpen(Growth growth) {
    return player().GetLevel() >= wayOf(growth).opensAt;
}

bool wasTried(Growth growth) {
    return std::ranges::any_of(team(), [growth](const CHero *hero) { return wayOf(growth).hasTaken(*hero); });
}

// nextStep lists only steps whose material is there, so gold is all that can be missing.
bool lacksOnlyGold(Growth growth) {
    const std::optional<Step> step = nextStep(growth);
    return step && !canPay(step->gold);
}

Script grows(Traveller &traveller, Growth growth) {
    // The step is chosen anew each round, since the last one used up material and gold.
    for (std::optional<Step> step; (step = nextStep(growth)) && canPay(step->gold);)
        if (step->piece)
            co_await refines(traveller, *step->piece);
        else
            co_await trains(traveller, step->hero, wayOf(growth).tab, wayOf(growth).button);
}

} // namespace chores
