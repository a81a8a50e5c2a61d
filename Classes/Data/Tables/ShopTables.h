#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "Classes/Data/Tables/Rewards.h"

#include <cstdint>
#include <optional>

// The shops that take the game's own currencies, the ranks of the arena that earn some, and the price of summoning.

// By what they take. The grocery offers at random, and has a table of its own.
enum ShopType { QuizShop, HonourShop, ReputationShop, MeritShop, GroceryShop };

namespace Dunmarrow {

struct SPkScoreShopData {
    std::int32_t id; // from 1, 100, 200 and 300 on for the four shops
    SRewardItem goods;
    std::int32_t price;
    std::int32_t limit; // purchases allowed, 0 without limit
    std::int32_t bought;
    std::int32_t position; // of the row, from 0
};

// The goods of all shops but the grocery. What is asked by position concerns the shop chosen last.
class CSpkScoreShopData : public CRowTable<SPkScoreShopData> {
public:
    void setShopType(int type) { m_shopType = type; }
    int getShopBaseType() const { return m_shopType; }
    int getShopBaseID() const; // the id of its first goods
    int getPkShopDataNum() const;
    const SPkScoreShopData *GetPkShopDataByID(int position) const;
    bool IsShopCanBuy(int position) const;

    void setPkShopBuyTime(int id, int count); // adds to what was bought
    void clearPkShopBuyTimes();               // before the server tells what was bought, in all four shops

protected:
    void readBuffer() override;
    void rowRead(SPkScoreShopData &row) override;

private:
    int m_goodsCounts[4] = {};
    int m_shopType = 0;
};

struct SCompetitionHonurData {
    std::int32_t id;
    std::int32_t rankFrom, rankTo;
    std::int32_t stones;
    std::int32_t honour;
};

// What the ranks of the arena bring. The ids run from 1 to GetDataNum().
class CSCompetitionHonurData : public CRowTable<SCompetitionHonurData> {
public:
    const SCompetitionHonurData *GetCompetitionHonurDataByID(int id) const;
    int GetDataNum() const { return keyCount(); }

protected:
    void readBuffer() override;
};

struct SGroceryShop {
    std::int32_t id;
    std::int32_t values2[2];
    SRewardItem goods;
    std::int32_t costType; // 4 gold, else diamonds
    std::int32_t price;
};

#pragma pack(push, 1)
// What the random shop offers at present, as the server sends it.
struct SGroceryShopState {
    std::uint8_t refreshTimes; // bought by the player
    std::uint32_t refreshLeftTime;
    std::uint8_t value5;
    struct Slot {
        std::uint16_t id; // 0: empty
        std::uint8_t bought;
    } slots[10];
};
#pragma pack(pop)
static_assert(sizeof(SGroceryShopState) == 36);

// The random shop: all that it may ever offer, and the ten goods that it does.
class CGroceryShopData : public CRowTable<SGroceryShop> {
public:
    static CGroceryShopData &getInstance();

    const SGroceryShop *GetGroceryShopDataByID(int id) const;

    void SetShopInfo(const SGroceryShopState &state) { m_state = state; }
    // Slots count from 0 to 9. Before the server's first word there is nothing in them.
    const SGroceryShop *GetShopItemByIndex(int slot) const;
    int GetShopItemCostType(int slot) const;
    int GetBuyTimes(int slot) const;
    void AddBuyTimes(int slot);
    int GetRefreshTimes() const { return m_state ? m_state->refreshTimes : 0; }
    unsigned int GetRefreshLeftTime() const { return m_state ? m_state->refreshLeftTime : 0; }
    void SubRefreshLeftTime(int seconds);
    // Another player signs in.
    void clearPlayerMarks() { m_state.reset(); }

protected:
    void readBuffer() override;

private:
    const SGroceryShopState::Slot *slotAt(int slot) const;

    std::optional<SGroceryShopState> m_state;
};

struct SHeroLotteryData {
    std::int32_t type; // 0 and 1 are paid in gold, 2 and 3 in diamonds
    std::int32_t gold;
    std::int32_t diamonds;
    std::int32_t freeTimes;
};

class CHeroLotteryDataList : public CRowTable<SHeroLotteryData> {
public:
    const SHeroLotteryData *GetLotteryDataByType(int type) const;

protected:
    void readBuffer() override;
    void rowRead(SHeroLotteryData &row) override;

private:
    SHeroLotteryData m_draws[4] = {}; // the rows of known types, in their order
    int m_drawCount = 0;
};

} // namespace Dunmarrow
