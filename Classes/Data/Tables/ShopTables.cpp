/*
 * Fills the tables of the currency shops, arena ranks, grocery and summoning prices, and keeps the
 * player's purchases beside them. In the currency shops a position becomes an id by adding the
 * base of the shop chosen last, so setShopType must come before questions by position. The grocery
 * instead finds its goods through the slots of the state last given to SetShopInfo.
 */
#include "Classes/Data/Tables/ShopTables.h"

namespace Dunmarrow {

// Indexed by ShopType. The first four must rise, as rowRead relies on it.
static constexpr int kShopBaseIds[] = {1, 100, 200, 300, 0};

void CSpkScoreShopData::readBuffer() {
    readRows([](auto &cells, SPkScoreShopData &row) { cells(row.id, row.goods, row.price, row.limit); },
             &SPkScoreShopData::id);
}

void CSpkScoreShopData::rowRead(SPkScoreShopData &row) {
    row.position = indexOf(row);
    // Tries the highest base first, so the first one not above the id names the shop: 205 is below
    // 300 but not below 200, hence type 2. Ids below 1 count for no shop.
    for (int type = GroceryShop - 1; type >= 0; --type)
        if (row.id >= kShopBaseIds[type]) {
            m_goodsCounts[type] += 1;
            break;
        }
}

int CSpkScoreShopData::getShopBaseID() const {
    return m_shopType >= 0 && m_shopType <= GroceryShop ? kShopBaseIds[m_shopType] : 0;
}

int CSpkScoreShopData::getPkShopDataNum() const {
    if (m_shopType == GroceryShop)
        return std::size(SGroceryShopState{}.slots);
    return m_shopType >= 0 && m_shopType < GroceryShop ? m_goodsCounts[m_shopType] : 0;
}

const SPkScoreShopData *CSpkScoreShopData::GetPkShopDataByID(int position) const {
    // Positions count from 0: position 3 of the shop with base 300 is id 303. The ids of a shop
    // must therefore have no gaps.
    return findRow(position + getShopBaseID(), assertLine("GetPkShopDataByID", 98));
}

bool CSpkScoreShopData::IsShopCanBuy(int position) const {
    const SPkScoreShopData *goods = findRow(position + getShopBaseID());
    return goods && (goods->limit == 0 || goods->bought < goods->limit);
}

void CSpkScoreShopData::setPkShopBuyTime(int id, int count) {
    // Takes the full id, so it doesn't depend on the shop chosen.
    if (SPkScoreShopData *goods = findRow(id))
        goods->bought += count;
}

void CSpkScoreShopData::clearPkShopBuyTimes() {
    for (SPkScoreShopData &goods : rows())
        goods.bought = 0;
}

void CSCompetitionHonurData::readBuffer() {
    const auto readRow = [](auto &cells, SCompetitionHonurData &row) {
        cells(row.id, row.rankFrom, row.rankTo, row.stones, row.honour);
    };
    readRows(readRow, &SCompetitionHonurData::id);
}

const SCompetitionHonurData *CSCompetitionHonurData::GetCompetitionHonurDataByID(int id) const {
    return findRow(id, assertLine("GetCompetitionHonurDataByID", 161));
}

CGroceryShopData &CGroceryShopData::getInstance() {
    static CGroceryShopData s_shop;
    return s_shop;
}

void CGroceryShopData::readBuffer() {
    const auto readRow = [](auto &cells, SGroceryShop &row) {
        cells(row.id, row.values2, row.goods, row.costType, row.price);
    };
    readRows(readRow, &SGroceryShop::id);
}

const SGroceryShop *CGroceryShopData::GetGroceryShopDataByID(int id) const {
    return findRow(id, assertLine("GetGroceryShopDataByID", 223));
}

const SGroceryShopState::Slot *CGroceryShopData::slotAt(int slot) const {
    // Null covers both a slot out of range and a state that hasn't come yet, so the callers need
    // only one test.
    return m_state && slot >= 0 && slot < std::ssize(m_state->slots) ? &m_state->slots[slot] : nullptr;
}

const SGroceryShop *CGroceryShopData::GetShopItemByIndex(int slot) const {
    const SGroceryShopState::Slot *offered = slotAt(slot);
    return offered ? GetGroceryShopDataByID(offered->id) : nullptr;
}

int CGroceryShopData::GetShopItemCostType(int slot) const {
    const SGroceryShop *goods = GetShopItemByIndex(slot);
    return goods ? goods->costType : 0;
}

int CGroceryShopData::GetBuyTimes(int slot) const {
    const SGroceryShopState::Slot *offered = slotAt(slot);
    return offered ? offered->bought : 0;
}

void CGroceryShopData::AddBuyTimes(int slot) {
    if (slotAt(slot))
        m_state->slots[slot].bought += 1;
}

void CGroceryShopData::SubRefreshLeftTime(int seconds) {
    const unsigned left = GetRefreshLeftTime();
    // Takes off no more than is left, because the unsigned time would wrap below 0: 5 left less 8
    // seconds gives 0. A time above 0 also means that m_state holds a value.
    if (left > 0)
        m_state->refreshLeftTime = left - std::min<unsigned>(seconds, left);
}

void CHeroLotteryDataList::readBuffer() {
    readRows([](auto &cells, SHeroLotteryData &row) {
        // Takes up 42 cells that have no fields in the row.
        static constexpr SkippedNumber kChances[42] = {};
        cells(row.type, row.gold, row.diamonds, row.freeTimes, kChances);
    });
}

void CHeroLotteryDataList::rowRead(SHeroLotteryData &row) {
    // Rows are put in by arrival, not at the index of their type. GetLotteryDataByType finds the
    // right one only if the types come as 0, 1, 2, 3.
    if (row.type >= 0 && row.type < std::ssize(m_draws) && m_drawCount < std::ssize(m_draws))
        m_draws[m_drawCount++] = row;
}

const SHeroLotteryData *CHeroLotteryDataList::GetLotteryDataByType(int type) const {
    if (type < 0 || type >= std::ssize(m_draws)) {
        gameLog::assertion("GetLotteryDataByType", 47);
        return nullptr;
    }
    // Once the table has rows, a type in range without one of its own gets a zeroed entry, not
    // null.
    return GetBaseDataNum() > 0 ? &m_draws[type] : nullptr;
}

} // namespace Dunmarrow
