/*
 * Keeps the player's plain numbers in one record and gives typed access to them. Getters read a
 * field of m_record, setters replace it, and the adding and subtracting methods go through sum and
 * difference, which compute in 64 bits and fit the result to the field. Yes-or-no marks share
 * words, one bit each, which flag reads and withFlag changes. CPlayer derives from this class and
 * works on the same record, so a value set here is seen there at once. The setters here tell no
 * observer and raise no change flag.
 */
#pragma once

#include "Classes/Common/fit.h"
#include "Classes/NetWork/PlayerRecords.h"

#include <cstdint>
#include <ctime>
#include <limits>

namespace Dunmarrow::Data {

// What of the player is no more than a number: as the server sent it at the sign-in, changed since by its replies.
// Sums stay within what their field holds. Whatever does more than store and add stands in CPlayer.
class CPlayerCounters {
public:
    // Who it is
    std::uint64_t GetRoleId() const { return m_record.roleId; }
    // Points into the record itself, so a caller that needs the name beyond the record's next
    // change must copy it.
    const char *GetPlayerName() const { return m_record.name; }
    int GetRoleGender() const { return m_record.gender; }
    int GetLevel() const { return m_record.level; }
    int GetExp() const { return m_record.exp; }
    // Only the low byte is the level: 0x0103 reads as 3. SetVipLvl replaces the whole word, the
    // upper byte included.
    int GetVipLvl() const { return m_record.vipLevel & 0xFF; }
    void SetVipLvl(int level) { m_record.vipLevel = fit<std::uint16_t>(level); }
    int GetGMFlag() const { return m_record.gmFlag; }
    std::uint32_t GetCreateTime() const { return m_record.createTime; }
    int GetAnnouncedFunction() const { return m_record.announcedFunction; } // the last level that opened a feature
    void SetAnnouncedFunction(int level) { m_record.announcedFunction = fit<std::uint16_t>(level); }
    std::tm GetServerGmTime() const;

    // What can be spent
    int GetCurGold() const { return m_record.gold; }
    // Gold, diamonds and stamina have no setter here, because changing them involves change flags,
    // events or pending payments.
    int GetCurDiamond() const { return m_record.diamonds; }
    int GetCurTili() const { return m_record.stamina; }
    int getHonor() const { return m_record.honour; }
    void setHonor(int value) { m_record.honour = value; }
    void AddHonor(int amount) { m_record.honour = sum(m_record.honour, amount); }
    void subHonor(int amount) { m_record.honour = difference(m_record.honour, amount); }
    int getReputation() const { return m_record.reputation; }
    void setReputation(int value) { m_record.reputation = value; }
    void AddReputation(int amount) { m_record.reputation = sum(m_record.reputation, amount); }
    void subReputation(int amount) { m_record.reputation = difference(m_record.reputation, amount); }
    int getBattleValue() const { return m_record.battleValue; }
    void setBattleValue(int value) { m_record.battleValue = value; }
    void AddBattleValue(int amount) { m_record.battleValue = sum(m_record.battleValue, amount); }
    void subBattleValue(int amount) { m_record.battleValue = difference(m_record.battleValue, amount); }
    int getPkScroce() const { return m_record.pkScore; }
    void setPkScroce(int value) { m_record.pkScore = fit<std::int16_t>(value); }
    void addPkScroce(int amount) { m_record.pkScore = sum(m_record.pkScore, amount); }
    void subPkScore(int amount) { m_record.pkScore = difference(m_record.pkScore, amount); }
    int GetCurDonatePts() const { return m_record.donationPoints; }
    void AddDonatePts(std::int64_t amount) { m_record.donationPoints = sum(m_record.donationPoints, amount); }

    // What was paid
    int GetNoGiveAwayStone() const { return m_record.paidDiamonds; }
    // This total decides the VIP level, but adding to it doesn't change the level; that takes a
    // call of UpdateVipLvl.
    void AddNoGiveAwayStone(int amount) { m_record.paidDiamonds = sum(m_record.paidDiamonds, amount); }
    std::uint32_t GetChargeRealRMB() const { return m_record.realCharge; }
    void SetRealCharge(std::uint32_t value) { m_record.realCharge = value; }
    int getFeeRewardTag() const { return m_record.firstChargeTag; }
    // The VIP level itself is the bit number, so level 3 has bit 3.
    bool GetVipGiftFlag(int vipLevel) const { return flag(m_record.vipGifts, vipLevel); }
    void SetVipGiftFlag(int vipLevel, bool on) { m_record.vipGifts = withFlag(m_record.vipGifts, vipLevel, on); }
    int GetMoneyProductTimes() const { return m_record.moneyProductTimes; }
    void SetMoneyProductTimes(int times) { m_record.moneyProductTimes = fit<std::uint16_t>(times); }

    // Month card and growth plan
    int getMonthlyCardDays() const { return m_record.monthCardDays; }
    // The days and the card's remaining seconds are separate fields; setting one leaves the other
    // as it was.
    void setMonthlyCardDays(int days) { m_record.monthCardDays = fit<std::uint8_t>(days); }
    std::uint32_t getGrowUpGiftJudge() const { return m_record.growthGifts; }
    void setGrowUpGiftJudge(std::uint32_t gifts) { m_record.growthGifts = gifts; }
    bool getGrowUpOpenFlag() const { return GetStateFlag(GrowthPlanBought); }
    void setGrowUpOpenFlag(bool on) { SetStateFlag(GrowthPlanBought, on); }

    // Marks for what happens once, or once a day
    enum StateFlag {
        // These are bit numbers, not masks: 7 stands for the value 128. The word comes from the
        // server, so a number can't be changed on this side alone.
        SignedInToday = 1,
        LoginAwardTaken = 2,
        MonthCardAwardGone = 4, // taken, or the card ran out
        FirstDiamondSpent = 6,
        GrowthPlanBought = 7,
        PrayedInFirstWindow = 8, // the second window follows
        CrazyAdventureLost = 11,
        CrazyAdventureRewardTaken = 12,
        ChapterMapGuided = 14,
        SevenDayRewardTaken = 16
    };
    bool GetStateFlag(int bit) const { return flag(m_record.stateFlags, bit); }
    void SetStateFlag(int bit, bool on) { m_record.stateFlags = withFlag(m_record.stateFlags, bit, on); }
    bool GetFirstDiamondCostFlag() const { return GetStateFlag(FirstDiamondSpent); }
    void SetFirstDiamondCostFlag(bool on) { SetStateFlag(FirstDiamondSpent, on); }
    // Window 0 is bit 8, window 1 bit 9. The check matters because getPrayTimeIndex may give -1,
    // which would read bit 7, GrowthPlanBought.
    bool GetPrayFlag(int window) const { return isPrayWindow(window) && GetStateFlag(PrayedInFirstWindow + window); }
    // For another window nothing is stored; -1 would otherwise overwrite the mark of the growth
    // plan.
    void SetPrayFlag(bool on, int window) {
        if (isPrayWindow(window))
            SetStateFlag(PrayedInFirstWindow + window, on);
    }
    bool getCrazyAdventureFlag() const { return GetStateFlag(CrazyAdventureLost); }
    void setCrazyAdventureFlag(bool on) { SetStateFlag(CrazyAdventureLost, on); }
    bool getCrazyAdventureRewardFlag() const { return GetStateFlag(CrazyAdventureRewardTaken); }
    void setCrazyAdventureRewardFlag(bool on) { SetStateFlag(CrazyAdventureRewardTaken, on); }
    int GetSignIndx() const { return m_record.signInIndex; }
    int GetLoginAwardIndx() const { return m_record.loginAwardIndex; }

    // Purchases and attempts of the day
    int GetTiLiBuyTimes() const { return m_record.staminaPurchases; }
    void AddTiLiBuyTimes(int count) { m_record.staminaPurchases = sum(m_record.staminaPurchases, count); }
    int GetSkillPointsBuyTimes() const { return m_record.skillPointPurchases; }
    void AddSkillPointsBuyTimes(int count) { m_record.skillPointPurchases = sum(m_record.skillPointPurchases, count); }
    int getPkNum() const { return m_record.pkCount; }
    void addPkNum() { m_record.pkCount = sum(m_record.pkCount, 1); }
    int getWizardTime() const { return m_record.wizardEntries; }
    void addWizardTime() { m_record.wizardEntries = sum(m_record.wizardEntries, 1); }
    int getFestivalLimtChallengeTime() const { return m_record.festivalChallenges; }
    void addFestivalLimtChallengeTime() { m_record.festivalChallenges = sum(m_record.festivalChallenges, 1); }

    // Arena, boss and other contests
    const GameNet::SArenaChallenges &getPvPChallengeInfo() const { return m_record.arena; }
    int getPvPChallengeNum() const { return m_record.arena.used; }
    void addPvPChallengeNum() { m_record.arena.used = sum(m_record.arena.used, 1); }
    // Fills used and resets in that order: 5 used and 1 reset become 0 and 2. The old number of
    // resets is read before the assignment replaces it.
    void resetPvPChallengeInfo() { m_record.arena = {0, sum(m_record.arena.resets, 1)}; }
    int getPvPCDTime() const { return m_record.arenaCoolDown; }
    void setPvPCDTime(int seconds) { m_record.arenaCoolDown = seconds; }
    void setArenaNo(std::uint32_t rank) { m_record.arenaRank = rank; }
    int GetAttackBossCount() const { return m_record.bossAttacks; }
    // Attacks and revives both feed GetReviveCost; as soon as either isn't 0, a revive costs
    // diamonds.
    void AddAttackBossCount(int count) { m_record.bossAttacks = sum(m_record.bossAttacks, count); }
    void AddReviveCount(int count) { m_record.bossRevives = sum(m_record.bossRevives, count); }
    int GetScore() const { return m_record.score; }
    void AddScore(int amount) { m_record.score = sum(m_record.score, amount); }

    // Summons, skill points and auguries
    int GetFreeCallLeftTimesForGold() const { return m_record.freeGoldSummons; }
    int GetOneSpanTimeForCall() const { return m_record.freeSummonInterval; }
    int GetIBFriendCardLeftTime() const { return m_record.freeSummonTime; }
    void SetIBFriendCardLeftTime(int seconds) { m_record.freeSummonTime = seconds; }
    // The time has three meanings: -1 means that the mode is closed, 0 that a summon is free now,
    // and more that it is still to wait for.
    bool IsOpenFreeIbCallHeroMode() const { return m_record.freeSummonTime != -1; }
    bool IsFreeForIBCard() const { return m_record.freeSummonTime == 0; }
    bool IsAvailableFreeToCall() const { return m_record.freeGoldSummons != 0 || IsFreeForIBCard(); }
    int GetCurSkillTips() const { return m_record.skillPoints; }
    int GetLeftSkillPointsTime() const { return m_record.skillPointTime; }
    int GetCurAuguryVal() const { return m_record.auguries; }
    void AddCurAuguryVal(int amount) { m_record.auguries = sum(m_record.auguries, amount); }
    int GetAuguryLeftTime() const { return m_record.auguryTime; }
    // Stores any time; ClampAuguryLeftTime cuts it to what the VIP level allows.
    void SetAuguryLeftTime(int seconds) { m_record.auguryTime = seconds; }

    // Events
    int GetCZSuccessionDays() const { return m_record.successiveChargeDays; }
    bool GetCZSuccessionAwardFlag(int award) const { return flag(m_record.successiveChargeAwards, award); }
    void SetCZSuccessionAwardFlag(int award, bool on) {
        m_record.successiveChargeAwards = withFlag(m_record.successiveChargeAwards, award, on);
    }
    int GetCZSuccessioTime() const { return m_record.successiveChargeTime; }
    // Exactly 0 means over; a negative time would count as still running.
    bool IsCZSuccessionEventOver() const { return m_record.successiveChargeTime == 0; }
    bool GetPlotCompetitionAwardFlag(int award) const { return flag(m_record.plotCompetitionAwards, award); }
    void SetPlotCompetitionAwardFlag(int award, bool on) {
        m_record.plotCompetitionAwards = withFlag(m_record.plotCompetitionAwards, award, on);
    }
    int GetPlotCompetitionTime() const { return m_record.plotCompetitionTime; }
    bool IsPlotCompetitionEventOver() const { return m_record.plotCompetitionTime == 0; }
    const GameNet::SDailyTaskRecord &GetPlayerEveryDayBaseInfo() const { return m_record.dailyTasks; }

    // Alliance and chat
    bool IsBelongAlliance() const { return m_record.allianceId != 0; }
    // An id of 0 means no alliance. The list of members isn't touched; ClearAllianceMembers does
    // that.
    void SetAllianceId(std::uint32_t id) { m_record.allianceId = id; }
    int GetAllianceDonateTimes() const { return m_record.allianceDonations; }
    void SetAllianceDonateTimes(int times) { m_record.allianceDonations = fit<std::uint8_t>(times); }
    bool GetAllianceBoxFlag(int box) const { return flag(m_record.allianceBoxes, box); }
    // The flag comes first and the box second, the reverse of SetStateFlag. Swapped arguments
    // would still compile, since bool and int convert to each other.
    void SetAllianceBoxFlag(bool on, int box) { m_record.allianceBoxes = withFlag(m_record.allianceBoxes, box, on); }
    // Being a moment and not a remaining time, it must not be counted down like the arena's
    // cool-down.
    int GetChatForbidTime() const { return m_record.chatForbidTime; } // when it ends, in seconds since 1970
    void SetChatForbidTime(int time) { m_record.chatForbidTime = time; }
    int GetChatForbidAccumulation() const { return m_record.chatForbidCount; }
    void SetChatForbidAccumulation(int count) { m_record.chatForbidCount = count; }

protected:
    // The addition runs in 64 bits, before the result is fitted: 65530 plus 10 in a 16-bit field
    // is 65540 at first and doesn't wrap round to 4. A negative amount subtracts.
    template <class Number>
    static Number sum(Number value, std::int64_t amount) {
        return fit<Number>(value + amount);
    }
    // Doesn't stop at 0: in a signed field, 3 less 5 gives -2. Callers must check beforehand that
    // enough is there.
    template <class Number>
    static Number difference(Number value, std::int64_t amount) {
        return fit<Number>(value - amount);
    }

    // Bits that a word doesn't have are never set.
    template <class Word>
    static bool flag(Word word, int bit) {
        // The range is tested first, because shifting by a negative number or by the word's width
        // or more is undefined. For a signed word digits leaves out the sign bit, so 32 bits offer
        // 0 to 30.
        return bit >= 0 && bit < std::numeric_limits<Word>::digits && (word >> bit & 1);
    }
    // Returns the new word and changes nothing itself, so the caller has to store it.
    template <class Word>
    static Word withFlag(Word word, int bit, bool on) {
        if (bit < 0 || bit >= std::numeric_limits<Word>::digits)
            return word;
        // A narrow word is widened to int by the shift, hence the cast. From 0101, setting bit 1
        // gives 0111 and clearing bit 0 gives 0100.
        const Word mask = static_cast<Word>(Word{1} << bit);
        return on ? word | mask : word & ~mask;
    }

    // All zero at first. It is protected because CPlayer reads and writes the fields directly, and
    // must then keep timers, flags and observers in step itself.
    GameNet::_SSCPlayerData m_record{};

private:
    // Just two windows have bits of their own; a window 3 would land on bit 11,
    // CrazyAdventureLost.
    static bool isPrayWindow(int window) { return window == 0 || window == 1; }
};

} // namespace Dunmarrow::Data
