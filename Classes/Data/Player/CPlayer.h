#pragma once

#include "Classes/Data/Player/CAllianceMember.h"
#include "Classes/Data/Player/CBag.h"
#include "Classes/Data/Player/CDebrisItem.h"
#include "Classes/Data/Player/CEquip.h"
#include "Classes/Data/Player/CFriend.h"
#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/Player/CItem.h"
#include "Classes/Data/Player/CPlayerCounters.h"
#include "Classes/Data/Player/CPlayerObserver.h"

#include <array>
#include <cstdint>
#include <ctime>
#include <map>
#include <memory>
#include <vector>

extern std::uint8_t g_bCollocationEnabled; // all of the player is there: heroes that come now get their bonuses at once
extern int g_nLevelUpStamina;              // that the last rise in level brought

enum DeckRange : int { LineUpRange, BenchRange, WholeDeckRange };
enum DebrisType : int { HeroDebris, EquipDebris };
enum GiftWay : int { ToFriends, FromFriends };

// Something has happened that the carnival and the limited activities may ask for; they number it alike.
void countForEvents(int kind, std::int64_t amount);

// When stamina is given for a prayer: 0 from 11 to 13 o'clock, 1 from 17 to 19, else -1.
int getPrayTimeIndex(const std::tm &localTime);

namespace Dunmarrow {

struct SPlayerBaseData;

namespace Data {

// The player who is signed in: numbers, heroes and all other belongings, and the formation that fights. Replies of the
// server change it, screens ask it, and whoever must follow at once is a CPlayerObserver.
//
// Every object that is added belongs to it. One whose code is there already is refused: it is destroyed, and null comes
// back. Main thread only.
class CPlayer : public CPlayerCounters {
public:
    static constexpr int kFormationSize = 18; // 0 the captain's place, from 11 on the bench
    static constexpr int kLineUpSize = 11;
    static constexpr int kMostSkillPoints = 20, kMostStamina = 9999;

    static CPlayer &getInstance();

    // Signing in and out. After ReleaseAllData nothing of the player is left, here or elsewhere.
    void InitPlayerData(const GameNet::_SSCPlayerData *record);
    void ReleaseAllData();
    bool IsLoaded() const { return m_isLoaded; }

    // Heroes
    CHero *AddHero(std::unique_ptr<CHero> hero);
    bool DestoryHero(std::uint64_t uniqueCode);
    bool DestoryHeroObject(const CHero *hero) { return DestoryHero(hero->GetUniqueCode()); }
    int GetHeroNum() const { return count(HeroObject); }
    CHero *GetHeroByUniqueCode(std::uint64_t uniqueCode) const;
    CHero *GetHeroById(int heroId) const { return m_bag.GetHeroById(heroId); }
    bool IsTheHeroExistById(int heroId) const { return m_bag.IsTheHeroExistById(heroId); }
    CHero *GetHeroInBagByIdx(int index) const { return m_bag.GetHeroInBagByIdx(index); }
    void GetHeroInBag(std::vector<CHero *> &heroes, bool isSorted) const { m_bag.GetHeroInBag(heroes, isSorted); }
    void GetHeroInBagForPro(std::vector<CHero *> &heroes, int threshold, int kind) const {
        m_bag.GetHeroInBagForPro(heroes, threshold, kind);
    }
    bool HasHeroUpgradeTip() const { return m_bag.HasHeroUpgradeTip(); }

    // The formation
    CHero *GetDeckHeroByPos(int position) const; // null for an empty or unknown place
    void SetDeckHeroByPos(CHero *hero, int position);
    int GetDeckHeroNum() const;
    void GetDeckHeroes(std::vector<CHero *> &heroes, int range) const; // a DeckRange
    int GetCaptainHeroID() const;                                      // 0 without a captain
    int GetDeckBattleValue() const;
    void CalcDeckPassiveSkills() const;        // when all have been added
    void SendHeroBattleValue(bool wait) const; // wait: a second, because the program is about to be stopped
    // Of the heroes that the last award brought, the first takes a free place while there are fewer than five.
    void AutoPutHeroOnDeck();

    // Equipment
    CEquip *AddEquip(std::unique_ptr<CEquip> equip);
    bool DestoryEquip(std::uint64_t uniqueCode);
    bool DestoryEquipObject(const CEquip *equip) { return DestoryEquip(equip->GetUniqueCode()); }
    int GetEquipNumLimt() const;
    bool IsEquipBagFull() const { return count(EquipObject) >= GetEquipNumLimt(); }
    CEquip *GetEquipByUniqueCode(std::uint64_t uniqueCode) const;
    CEquip *GetEquipInBagByIdx(int index) const { return m_bag.GetEquipInBagByIdx(index); }
    CEquip *getFirstEquipForTypeInBag(EquipPos slot) const { return m_bag.getFirstEquipForTypeInBag(slot); }
    void getEquipInBag(std::vector<CEquip *> &equips) const { m_bag.getEquipInBag(equips); }
    void GetEquipNotUseInBagForQuality(std::vector<CEquip *> &equips, const std::vector<int> &qualities) const {
        m_bag.GetEquipNotUseInBagForQuality(equips, qualities);
    }
    void GetEquipInBagForPro(std::vector<CEquip *> &equips, int threshold, int kind) const {
        m_bag.GetEquipInBagForPro(equips, threshold, kind);
    }

    // Items
    CItem *AddItem(std::unique_ptr<CItem> item);
    bool DestoryItem(std::uint64_t uniqueCode);
    CItem *GetItemByUniqueCode(std::uint64_t uniqueCode) const;
    CItem *GetItemInBagById(int itemId) const { return m_bag.GetItemInBagById(itemId); }
    CItem *GetItemInBagByIdx(int index) const { return m_bag.GetItemInBagByPos(index); }
    void getItemInBag(std::vector<CItem *> &items) const { m_bag.getItemInBag(items); }

    // Fragments. A type is a DebrisType, a kind that of their award.
    using DebrisList = std::vector<std::unique_ptr<CDebrisItem>>;
    void AddDebris(std::unique_ptr<CDebrisItem> debris);
    void DestoryOneDebris(const CDebrisItem *debris);
    void OnDebrisChanged() { m_isDebrisSorted = false; }
    const DebrisList &GetDebrisInContainerByType(int type); // in the order of their sort keys
    CDebrisItem *GetDebrisById(int kind, int id) const;
    bool IsDebrisCanCompose(int type) const;

    // Awards. Between Begin and End, the heroes wait for AutoPutHeroOnDeck.
    void BeginAwardBatch() { m_isAwardBatch = true; }
    void EndAwardBatch() { m_isAwardBatch = false; }
    void ClearWaitingHeroes();
    CHero *AddHeroAward(int heroId, std::uint64_t uniqueCode);
    CItem *AddItemAward(int itemId, std::uint64_t uniqueCode, int amount);

    // Friends and followers
    CFriend *AddFriend(std::unique_ptr<CFriend> newFriend);
    bool DestoryFriend(std::uint64_t roleId);
    CFriend *GetFriendByUniqueCode(std::uint64_t roleId) const;
    bool isFriend(std::uint64_t roleId) const; // not only a follower
    int GetFriendNum() const;                  // followers don't count
    int GetFriendsNumLimt() const;
    void GetFriendInBag(std::vector<CFriend *> &friends, int selection) const {
        m_bag.GetFriendInBag(friends, selection);
    }
    bool getFriendsNameInBag(const char *name) const { return m_bag.getFriendsNameInBag(name); }
    bool HasFriendTip(int mask) const; // energy counts only while he may take some today
    bool HasFriendRedPoint() const;
    // Gifts of stamina left today, by their GiftWay.
    int GetGiveFriendTiliTimes(int kind) const;
    void DecGiveFriendTiliTimes(int kind);

    // The alliance
    void SetPlayerExtData(const GameNet::SSAllianceData *record);
    GameNet::SSAllianceData *GetAllianceData() { return &m_alliance; }
    void SetAllianceLvl(int level) { m_alliance.level = fit<std::uint8_t>(level); }
    void SetAllianceExp(int exp) { m_alliance.exp = exp; }
    void SetAllianceState(int state) { m_alliance.joinState = fit<std::uint8_t>(state); }
    void SetAllianceMemberNum(int count) { m_alliance.memberCount = fit<std::uint16_t>(count); }
    void SetAllianceJiFen(int points) { m_alliance.points = points; }
    bool IsAllianceLvlLimt() const;
    static int PointsForAllianceBox(int box) { return 100 * (box + 1); }
    bool CanOpenAllianceBox(int box) const;
    bool HasAllianceBoxToOpen() const;
    CAllianceMember *AddAllianceMember(std::unique_ptr<CAllianceMember> member);
    bool DestoryAllianceMember(std::uint64_t roleId);
    void ClearAllianceMembers(); // the player has left it
    CAllianceMember *GetAllianceMemberByUniqueCode(std::uint64_t roleId) const;
    CAllianceMember *GetAllianceMemberSelf() const { return m_ownMember; }
    bool IsAllianceLeader() const { return hasAlliancePosition(GuildLeader); }
    bool IsAllianceViceLeader() const { return hasAlliancePosition(GuildViceLeader); }
    void GetAllianceMemberInBag(std::vector<CAllianceMember *> &members, bool applicants) const {
        m_bag.GetAllianceMemberInBag(members, applicants);
    }

    // Gold, diamonds and stamina. What is spent and gained counts for the events that ask for it.
    void SetCurGold(int value); // as the server tells it
    void PayGold(int price);    // as the request leaves (UI/Shared/Affording.h)
    void ForgetPaidGold();      // the server has taken it: what it has told since counts
    void SetCurDiamond(int value);
    std::int64_t GetDiamondsSpent() const { return m_diamondsSpent; } // since the sign-in
    void AddChargeValue(int amount);
    std::int64_t GetGoldCoinRecord() const { return m_record.goldCoinRecord; }
    void SetGoldCoinRecord(std::int64_t value) { m_record.goldCoinRecord = value; }
    void SetCurTili(int value);
    void AddCurTili(int amount);
    void SubCurTili(int amount);
    void ResetCurTili(int value); // the server has added some: the next comes in five minutes
    int GetTiliLimt() const;
    bool IsTiLiFull() const { return GetCurTili() >= GetTiliLimt(); }
    void SetCurTiliTickTime(int seconds);
    void GetCurTiliTickTime(int &minutes, int &seconds) const;

    // Experience and level
    void AddExp(int amount);
    void SetExp(int value);
    void SetLevel(int level);
    void CheckLevelUp(std::uint16_t &oldLevel, std::uint16_t &newLevel);
    const SPlayerBaseData *GetPlayerBaseData() const { return m_levelRow; } // of the level; all 0 before the sign-in

    // VIP level and what depends on it
    void UpdateVipLvl();
    void ClampAuguryLeftTime();
    bool IsOneMoneyProductTimesEnough() const;
    bool IsTenMoneyProductTimesEnough() const;

    // Skill points
    void AddCurSkillTips(std::int64_t amount);
    void SetCurSkillTips(int value);
    void ResetCurSkillTips(int value); // the server has added one: the next comes in two minutes

    // Summons and boss fights
    void AddEquipCallLeftTimesForGold(int amount);
    int GetReviveCost() const;
    bool IsReviveCostEnough() const { return GetCurDiamond() >= GetReviveCost(); }

    // Achievements, by kind
    void AddAchieveCount(int amount, int kind);
    int GetAchieveProgress(int kind, int threshold) const;

    // Events. Groups of charge rewards count from 1; 0: none runs.
    void InitExtraChargeData(const void *record); // GameNet::_SSCExtraCharge
    int GetValidEachExtraCharge() const { return m_singleCharge; }
    int GetVaildTotalExtraCharge() const { return m_totalCharge; }
    int GetEachExtraChargeValue(int group) const { return singleCharge(group).secondsToEnd; }
    int GetTotalExtraChargeValue(int group) const { return totalCharge(group).secondsToEnd; }
    bool IsEachExtraChargeAwardReached(int group, int award) const { return flag(singleCharge(group).reached, award); }
    bool IsEachExtraChargeAwardReceived(int group, int award) const {
        return flag(singleCharge(group).received, award);
    }
    bool IsTotalExtraChargeAwardReached(int group, int award) const { return flag(totalCharge(group).reached, award); }
    bool IsTotalExtraChargeAwardReceived(int group, int award) const {
        return flag(totalCharge(group).received, award);
    }
    void setFeeRewardTag(int tag);
    void SetCZSuccessionDays(int days);
    void SetPlotCompetitionDoneNum(const std::uint16_t *counts); // 7
    int GetPlotCompetitionDoneNum(int award) const;
    void setMonthlyCardTime(int seconds);
    bool checkAwardMonthlyCardAward() const { return m_record.monthCardTime <= 0; } // the card has run out
    bool IsLoginAwardOver() const;
    bool IsEventAwardCanReceive(int page) const; // 6 the plot competition, 7 successive charges
    bool IsEventRedPoint() const;

    void UpdateTime(int seconds); // have passed of every time that the server told
    void DispatchChangeFlags();   // once a frame: tells observers what has changed since

private:
    static constexpr int kStaminaSeconds = 300, kSkillPointSeconds = 120; // for a point

    enum ChangeFlag : std::uint32_t {
        GoldChanged = 0x01,
        DiamondsChanged = 0x02,
        StaminaChanged = 0x04,
        ExpChanged = 0x08,
        LevelChanged = 0x10,
        SkillPointsChanged = 0x20
    };
    using ObjectMap = std::map<std::uint64_t, std::unique_ptr<CGameObject>>;

    CPlayer();

    void takeLevelRow();
    void releaseObjects(EObjectKind kind);
    CGameObject *AddGameObject(std::unique_ptr<CGameObject> object);
    CGameObject *GetGameObject(std::uint64_t uniqueCode, EObjectKind kind) const;
    bool DestoryGameObject(std::uint64_t uniqueCode, EObjectKind kind);
    int count(EObjectKind kind) const { return static_cast<int>(m_objects[kind].size()); }
    bool hasAlliancePosition(EGuildPosition position) const;
    void sortDebris();

    std::int64_t paidGold() const;
    void setStamina(std::int64_t value);
    void tickEvents(int seconds);
    void tickFreeSummon(int seconds);
    void tickMonthCard(int seconds);
    void tickSkillPoints(int seconds);
    void tickStamina(int seconds);
    void updateChargeGroups(int seconds, bool force);
    const GameNet::SChargeGroup &singleCharge(int group) const;
    const GameNet::SChargeGroup &totalCharge(int group) const;

    std::array<ObjectMap, ObjectKindCount> m_objects;
    CBag m_bag;
    std::array<CHero *, kFormationSize> m_formation{};
    std::array<DebrisList, 2> m_debris; // by type
    bool m_isDebrisSorted = true;
    CAllianceMember *m_ownMember = nullptr;
    GameNet::SSAllianceData m_alliance{};

    bool m_isLoaded = false;
    const SPlayerBaseData *m_levelRow;
    int m_extraEquipSlots = 0; // from enlargements of the bag
    std::uint32_t m_changeFlags = 0;
    std::int64_t m_diamondsSpent = 0;
    std::vector<int> m_paidGold; // prices, until the server has told what they have left
    bool m_isGoldTold = false;   // since the last of them

    bool m_isAwardBatch = false;
    std::vector<CHero *> m_waitingHeroes;

    std::array<std::uint16_t, 7> m_plotCompetitionDone{};
    int m_singleCharge = 0; // the group that runs
    int m_totalCharge = 0;

    int m_staminaTime = 0; // until the next point comes
};

} // namespace Data
} // namespace Dunmarrow
