/*
 * Collects what the client believes about the player as named values and compares it with a second
 * collection that holds the truth. ofClient runs the add functions, which read the game's own data
 * objects and store what they find under readable names. Those names are the only link between the
 * two sides, so rewording one here breaks the comparison unless the other side follows. Exact
 * values, times and rough values are kept apart because each has its own tolerance. Zero numbers
 * aren't stored as exact values, so a missing exact name means zero, whereas a time or rough value
 * known to one side alone isn't compared.
 */
#include "tests/journey/kit/Beliefs.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/BattleValueActivity.h"
#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Player/CGiftData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/Player/ListSelections.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Tables/AchieveTable.h"
#include "Classes/Data/Tables/ActivityTables.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "Classes/Data/Tables/SevenDayTables.h"
#include "Classes/Data/Tables/ShopTables.h"
#include "Classes/Data/shorthands.h"

using namespace Dunmarrow;
using namespace Dunmarrow::Data;

namespace {

// "hero 10101 "
std::string the(const std::string &what, std::uint64_t number) {
    // The space at the end lets the next word be joined directly, as in "hero 10101 level". It
    // also keeps prefixes apart: an excuse for "hero 1 " covers "hero 1 level" but not "hero 10
    // level".
    return what + " " + std::to_string(number) + " ";
}

// Reaches a member that the base class keeps from outsiders. Naming it through the derived class
// is what the access rules ask for, yet the resulting pointer belongs to the base, so it can be
// applied to the real player without a cast.
struct Counters : CPlayerCounters {
    static const GameNet::_SSCPlayerData &record() { return player().*&Counters::m_record; }
};

void addCounters(Beliefs &beliefs) {
    const GameNet::_SSCPlayerData &record = Counters::record();
    beliefs.add("name", record.name);
// The field's spelling becomes the name, for example "arena.used" or "staminaGifts[0]", so
// renaming a field in the record also renames the belief. The cast brings fields of different
// widths to the one number type that add takes.
#define ADD(FIELD) beliefs.add(#FIELD, std::int64_t(record.FIELD))
    // clang-format off
    ADD(roleId); ADD(gender); ADD(level); ADD(exp); ADD(gmFlag); ADD(createTime); ADD(announcedFunction);
    ADD(gold); ADD(diamonds); ADD(stamina); ADD(skillPoints); ADD(score); ADD(pkScore); ADD(honour); ADD(reputation);
    ADD(battleValue); ADD(donationPoints); ADD(bagEnlargements);
    ADD(staminaPurchases); ADD(skillPointPurchases); ADD(staminaGifts[0]); ADD(staminaGifts[1]); ADD(auguries);
    ADD(freeSummonInterval); ADD(freeGoldSummons); ADD(pkCount); ADD(wizardEntries); ADD(festivalChallenges);
    ADD(arena.used); ADD(arena.resets); ADD(arenaRank); ADD(bossAttacks); ADD(bossRevives);
    ADD(monstersKilled); ADD(arenaBattles); ADD(skillLevelUps);
    ADD(signInIndex); ADD(loginAwardIndex); ADD(growthGifts); ADD(plotCompetitionAwards);
    ADD(vipLevel); ADD(vipGifts); ADD(charged); ADD(realCharge); ADD(paidDiamonds); ADD(firstChargeTag);
    ADD(monthCardDays); ADD(moneyProductTimes); ADD(successiveChargeDays); ADD(successiveChargeAwards);
    ADD(isRechargeOpen); ADD(allianceId); ADD(allianceDonations); ADD(allianceBoxes); ADD(chatForbidCount);
    // clang-format on
#undef ADD
    // A flag that is off adds zero and leaves no entry, so just the set ones are stored.
    for (int bit = 0; bit < 32; ++bit)
        beliefs.add(the("state flag", bit), player().GetStateFlag(bit));

    const auto addGroup = [&](const std::string &name, const GameNet::SChargeGroup &group) {
        beliefs.addSeconds(name + "seconds left", group.secondsToEnd);
        beliefs.add(name + "reached", group.reached);
        beliefs.add(name + "received", group.received);
    };
    // The number goes up before it is used, so groups are counted from 1 in the order of the
    // record: "single charge 1 reached".
    for (int number = 0; const GameNet::SChargeGroup &group : record.extraCharges.single)
        addGroup(the("single charge", ++number), group);
    for (int number = 0; const GameNet::STotalChargeGroup &total : record.extraCharges.total)
        addGroup(the("total charge", ++number), total.group);
}

// What has its fill awaits nothing.
void addTimes(Beliefs &beliefs) {
    const GameNet::_SSCPlayerData &record = Counters::record();
    int minutes = 0, seconds = 0;
    player().GetCurTiliTickTime(minutes, seconds);
    // Minutes and seconds are joined into one number, so 3 and 20 give 200. Full stamina gives 0
    // whatever the clock still shows.
    beliefs.addSeconds("seconds to stamina", player().IsTiLiFull() ? 0 : 60 * minutes + seconds);
    beliefs.addSeconds("seconds to a skill point",
                       record.skillPoints < CPlayer::kMostSkillPoints ? record.skillPointTime : 0);
    beliefs.addSeconds("seconds to the augury", record.auguries > 0 ? record.auguryTime : 0);
    beliefs.addSeconds("seconds to the free summon", record.freeSummonTime);
    beliefs.addSeconds("seconds to the arena", record.arenaCoolDown);
    beliefs.addSeconds("seconds of the story competition", record.plotCompetitionTime);
    beliefs.addSeconds("seconds of successive charges", record.successiveChargeTime);
    beliefs.addSeconds("seconds of the carnival", CSevenDayUIData::getInstance().getCDTime());
    beliefs.addSeconds("seconds of the power event", g_nBattleValueActivityTime);
    // With no activity in the first place there is no time to add, and the comparison passes over
    // the name.
    if (const SLimitItemInfo *activity = CLimitUiData::getInstance().getLimitInfoBySequenceIndex(0))
        beliefs.addSeconds("seconds of the limited activities", activity->cdTime);
}

void addHero(Beliefs &beliefs, const CHero &hero) {
    const std::string name = the("hero", hero.GetID());
    beliefs.add(name + "code", hero.GetUniqueCode());
    beliefs.add(name + "level", hero.GetLevel());
    beliefs.add(name + "evolution step", hero.GetEvoLvl());
    beliefs.add(name + "rank", hero.GetShengGeLvl());
    beliefs.add(name + "rank points", hero.GetShengGeExp());
    beliefs.add(name + "place", hero.GetPos());
    // Skills are counted from 0, but pieces of equipment from 1 up to and including kEquipSlots.
    for (int slot = 0; slot < CHero::kSkillSlots; ++slot)
        beliefs.add(the(name + "skill", slot), hero.GetSkillLvlByPos(slot));
    for (int slot = 1; slot <= CHero::kEquipSlots; ++slot)
        beliefs.add(the(name + "piece in slot", slot), hero.GetEquipUniqueIdByPos(slot));
    // A bonus is stored by its mere presence. One that a single side has turns up as a difference
    // between 1 and 0.
    for (const int bonus : hero.GetActiveCollocations())
        beliefs.add(the(name + "bonus", bonus), true);
    // Properties are taken just for heroes on deck. They go in as rough values because they are
    // calculated, and the last digits may differ between the two sides.
    for (int prop = 0; hero.IsHeroOndeck() && prop < BattlePropCount; ++prop)
        beliefs.addRoughly(the(name + "property", prop), hero.GetBattlePropValue(prop));
}

void addBelongings(Beliefs &beliefs) {
    std::vector<CHero *> heroes;
    player().GetHeroInBag(heroes, false);
    for (const CHero *hero : heroes)
        addHero(beliefs, *hero);

    std::vector<CEquip *> pieces;
    const int slot = std::exchange(g_EquipDeckInfo.slot, -1); // or the bag lists only what fits there
    player().getEquipInBag(pieces);
    // Put back before anything else happens, so that taking the snapshot doesn't change which slot
    // the game has chosen.
    g_EquipDeckInfo.slot = slot;
    for (const CEquip *piece : pieces) {
        const std::string name = the("piece", piece->GetUniqueCode());
        beliefs.add(name + "id", piece->GetBase()->id);
        beliefs.add(name + "level", piece->GetLevel());
        beliefs.add(name + "refine level", piece->GetRefineLvl());
        // A piece that nobody wears has owner 0 and so gets no owner entry.
        beliefs.add(name + "owner", piece->GetOwner() ? piece->GetOwner()->GetID() : 0);
    }

    std::vector<CItem *> items;
    player().getItemInBag(items);
    for (const CItem *item : items) {
        beliefs.add(the("item", item->GetID()) + "count", item->GetPileNum());
        beliefs.add(the("item", item->GetID()) + "code", item->GetUniqueCode());
    }
    // The container type decides which base may be read: type 0 holds debris of heroes, type 1
    // debris of equipment.
    for (const auto &pile : player().GetDebrisInContainerByType(0))
        beliefs.add(the("souls of", pile->GetDebrisHeroBase()->id), pile->GetDebrisPileNum());
    for (const auto &pile : player().GetDebrisInContainerByType(1))
        beliefs.add(the("fragments of", pile->GetDebrisEquipBase()->id), pile->GetDebrisPileNum());
}

void addMissions(Beliefs &beliefs) {
    beliefs.add("mission reached", g_MissionProgress.missionId);
    beliefs.add("elite mission reached", g_MissionProgress.eliteMissionId);
    beliefs.add("story shown", g_MissionProgress.shownPlotId);
    const CGmameResetBuyTimesData &done = CGmameResetBuyTimesData::getInstance();
    for (const auto &[id, mission] : done.GetMissions()) {
        beliefs.add(the("mission", id) + "attempts", mission.attempts);
        beliefs.add(the("mission", id) + "resets", mission.resets);
        beliefs.add(the("mission", id) + "stars", mission.stars);
    }
    for (const auto &[id, activity] : done.GetActivitys()) {
        beliefs.add(the("activity", id) + "attempts", activity.challenges);
        beliefs.add(the("activity", id) + "resets", activity.resets);
    }
    const CBattleLvRewardData &boxes = CBattleLvRewardData::getInstance();
    // Positions start at 1 and include the last. The condition tests the kind of the box and not
    // the pointer, so each of these positions must have a row. Boxes of the crazy adventure are
    // left out.
    for (int position = 1; position <= boxes.GetBaseDataNum(); ++position)
        if (const SBattleLvRewardData *box = boxes.getBattleLvRewardBase(position); box->kind != kCrazyAdventureRewards)
            beliefs.add(the("star box", position) + "taken", box->received);

    const GameNet::_SAdventureInfo run = *CCrazyAdventureData::getInstance().getAdventureSelfData();
    beliefs.add("adventure floor", run.floor);
    beliefs.add("adventure stage", run.stage);
    beliefs.add("adventure best stars", run.bestStars);
    beliefs.add("adventure stars", run.ownedStars);
    beliefs.add("adventure stars spent", run.spentStars);
    beliefs.add("adventure resets", run.resetCount);
    beliefs.add("adventure perfect floors", run.perfectFloors);
    // The count comes from the array's type, so the loop follows if the record gets more buffs.
    for (std::size_t prop = 0; prop < std::extent_v<decltype(run.buffs)>; ++prop)
        beliefs.add(the("adventure buff", prop), run.buffs[prop]);
    beliefs.add("adventure stars of this floor", CCrazyAdventureData::getInstance().getNowFloorStarNum());
}

void addTasks(Beliefs &beliefs) {
    const CEveryDayUIData &today = CEveryDayUIData::getInstance();
    beliefs.add("task points", today.getTotalScore());
    // The place is used just to walk through the tasks on show. Names carry the task's id, so a
    // different order on the other side makes no difference.
    for (int place = 0; place < today.getShowItemNum(); ++place) {
        const CEveryDayUIData::TaskSlot &task = *today.getTaskInfo(place);
        beliefs.add(the("task", task.id) + "progress", task.progress);
        beliefs.add(the("task", task.id) + "taken", task.isReceived);
    }
    for (int box = 0; box < CEveryDayUIData::kBoxes; ++box)
        beliefs.add(the("task box", box) + "taken", today.getBoxFlag(box));

    CAchieveBaseDataList &achievements = tables().GetAchieveBaseDataList();
    // Achievement ids are taken to run from 1 to the number of rows without a gap, since the
    // result is used unchecked.
    for (int id = 1; id <= achievements.GetBaseDataNum(); ++id)
        beliefs.add(the("achievement", id) + "taken", achievements.GetAchieveIdx(id)->IsReceived());
}

void addEvents(Beliefs &beliefs) {
    for (int id = 1; id <= tables().GetSevenDayBaseDataNum(); ++id) {
        const SSevenDayCarnivalData &task = *tables().GetSevenDayBaseData(id);
        beliefs.add(the("carnival task", id) + "progress", CSevenDayUIData::getInstance().getTaskProgress(task));
        beliefs.add(the("carnival task", id) + "taken", task.claimed);
    }
    for (int slot = 0; slot < CLimitUiData::kSlots; ++slot) {
        const SLimitItemInfo *activity = CLimitUiData::getInstance().getLimitInfoBySequenceIndex(slot);
        // An empty slot adds nothing, which the comparison reads as zero progress.
        if (!activity)
            continue;
        beliefs.add(the("limited activity", slot) + "progress", activity->progress);
        // The span ends at rewardCount, so entries of the array beyond the filled ones aren't
        // read.
        for (const auto &[id, state] : std::span(activity->rewards, activity->rewardCount))
            beliefs.add(the("limited goal", id) + "state", state);
    }
    // Rows are counted from 1 and may be empty. The goal's own id goes into the name, not its row.
    for (int row = 1; row <= tables().GetBattleValueFinishedItemNum(); ++row)
        if (const SActivityBasicData *goal = tables().GetBattleValueFinishedInfo(row))
            beliefs.add(the("power goal", goal->id) + "taken", goal->collected);
}

void addShops(Beliefs &beliefs) {
    constexpr int kFixedShops = 4;
    // The shop tables answer for whichever type is set at the moment. The loop therefore sets
    // types 0 to 3 in turn, and the type the player was looking at is remembered here and restored
    // afterwards.
    const int shown = tables().getShopType();
    for (int shop = 0; shop < kFixedShops; ++shop) {
        tables().setShopType(shop);
        for (int position = 0; position < tables().getPkShopDataNum(); ++position)
            if (const SPkScoreShopData *goods = tables().GetPkShopData(position))
                beliefs.add(the("shop goods", goods->id) + "bought", goods->bought);
    }
    tables().setShopType(shown);

    const CGroceryShopData &random = CGroceryShopData::getInstance();
    beliefs.add("random shop refreshes", random.GetRefreshTimes());
    // The number of slots is taken from the state's type, so there is no second constant to keep
    // in step. Slots without goods are skipped.
    for (int slot = 0; slot < std::ssize(SGroceryShopState{}.slots); ++slot) {
        if (const SGroceryShop *goods = random.GetShopItemByIndex(slot)) {
            beliefs.add(the("random shop slot", slot) + "goods", goods->id);
            beliefs.add(the("random shop slot", slot) + "bought", random.GetBuyTimes(slot));
        }
    }
}

void addPeople(Beliefs &beliefs) {
    constexpr int kFriends = 4, kFollowers = 2;
    std::vector<CFriend *> people;
    player().GetFriendInBag(people, kFollowers);
    for (const CFriend *follower : people)
        beliefs.add(std::string("follower ") + follower->GetRoleName(), true);
    player().GetFriendInBag(people, kFriends);
    beliefs.add("friends", player().GetFriendNum());
    for (const CFriend *each : people) {
        const std::string name = std::string("friend ") + each->GetRoleName();
        // The bare name records the friendship itself. Without it, a friend whose two flags are
        // both off would leave no trace, and a missing one would go unnoticed.
        beliefs.add(name, true);
        beliefs.add(name + " may get stamina", each->IsGiveFlagAvailable());
        beliefs.add(name + " gave stamina", each->GetFriendGiveTiLiFlag());
    }

    const CGiftData &letters = CGiftData::getInstance();
    // Stored the other way round, as waiting and not as received. A letter already taken is then
    // zero, the same as a letter that the other side no longer keeps.
    for (int index = 0; index < letters.getGiftCount(); ++index)
        beliefs.add(the("letter", letters.getGift(index)->id) + "waits", !letters.getGift(index)->isReceived);
}

void addAlliance(Beliefs &beliefs) {
    // Without an alliance no name is added, so if the truth has one, its values appear as
    // differences from 0.
    if (!player().IsBelongAlliance())
        return;
    const GameNet::SSAllianceData &alliance = *player().GetAllianceData();
    beliefs.add("alliance name", fieldText(alliance.name));
    beliefs.add("alliance notice", fieldText(alliance.notice));
    beliefs.add("alliance icon", alliance.icon);
    beliefs.add("alliance level", alliance.level);
    beliefs.add("alliance experience", alliance.exp);
    beliefs.add("alliance join state", alliance.joinState);
    beliefs.add("alliance members", alliance.memberCount);
    beliefs.add("alliance points", alliance.points);
    // Members come first, then those who apply. The two prefixes keep a person who is in both
    // lists from overwriting the first entry.
    for (const bool applies : {false, true}) {
        std::vector<CAllianceMember *> members;
        player().GetAllianceMemberInBag(members, applies);
        for (const CAllianceMember *member : members) {
            const GameNet::SSAllianceMemberData &record = *member->GetMemberData();
            const std::string name = (applies ? "alliance applicant " : "alliance member ") + fieldText(record.name);
            beliefs.add(name, true);
            beliefs.add(name + " position", record.position);
            beliefs.add(name + " donations", record.donateValue);
        }
    }
}

} // namespace

// The result is a snapshot. Values are copied as they are now, so it has to be taken again after
// the client has heard something new.
Beliefs Beliefs::ofClient() {
    Beliefs beliefs;
    for (const auto add :
         {addCounters, addTimes, addBelongings, addMissions, addTasks, addEvents, addShops, addPeople, addAlliance})
        add(beliefs);
    return beliefs;
}

// Leaving zeros out makes "not there" and "zero" the same, which against relies on. A zero doesn't
// erase a number that was stored earlier under the same name.
void Beliefs::add(const std::string &name, std::int64_t number) {
    if (number != 0)
        m_exact[name] = std::to_string(number);
}

// The direction matters: this object is the client's side and the argument the server's. Each
// difference becomes one readable line, and an empty result means that the two agree apart from
// what is excused.
std::vector<std::string> Beliefs::against(const Beliefs &truth, const std::vector<std::string> &excused) const {
    std::vector<std::string> differences;
    // An excuse covers each name that starts with it. Spaces at the end are cut for the message,
    // so "state flag 3 " is reported as "state flag 3: the client believed 1, the server says 0".
    const auto differs = [&](const std::string &name, const std::string &believed, const std::string &kept) {
        if (std::ranges::none_of(excused, [&](const std::string &start) { return name.starts_with(start); }))
            differences.push_back(name.substr(0, name.find_last_not_of(' ') + 1) + ": the client believed " + believed +
                                  ", the server says " + kept);
    };
    for (const auto &[name, believed] : m_exact) {
        const auto kept = truth.m_exact.find(name);
        if (kept == truth.m_exact.end() || kept->second != believed)
            differs(name, believed, kept == truth.m_exact.end() ? "0" : kept->second);
    }
    // The first pass goes through the client's names, so it can't see what the server alone has.
    // This one adds those, with 0 as the belief.
    for (const auto &[name, kept] : truth.m_exact)
        if (!m_exact.contains(name))
            differs(name, "0", kept);
    for (const auto &[name, believed] : m_seconds) {
        // Both clocks run on while the snapshots are taken. With 120 believed, 118 to 122 pass and
        // 117 is a difference.
        constexpr int kSlack = 2;
        const auto kept = truth.m_seconds.find(name);
        if (kept != truth.m_seconds.end() && std::abs(kept->second - believed) > kSlack)
            differs(name, std::to_string(believed), std::to_string(kept->second));
    }
    for (const auto &[name, believed] : m_rough) {
        // The tolerance grows with the value: 2500 may be off by 2.5. Below 1 it stays at 0.001,
        // or a belief of 0 would allow no deviation at all.
        constexpr double kLastDigits = 1e-3;
        const auto kept = truth.m_rough.find(name);
        if (kept != truth.m_rough.end() &&
            std::abs(kept->second - believed) > kLastDigits * std::max(std::abs(believed), 1.0))
            differs(name, std::to_string(believed), std::to_string(kept->second));
    }
    return differences;
}
