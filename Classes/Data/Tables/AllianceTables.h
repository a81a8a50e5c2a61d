#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "Classes/Data/Tables/Rewards.h"

#include <cstdint>
#include <vector>

namespace Dunmarrow {

struct SAllianceShopData {
    std::int32_t id;
    std::int32_t level; // of the alliance, from which it is sold
    SRewardItem goods;
    std::int32_t currency; // 13: donation points
    std::int32_t price;
};

struct SAllianceLvlData {
    std::int32_t level;
    std::int32_t exp; // that leads to the next level
    std::int32_t value3;
    std::int32_t memberLimit;
    std::int32_t goodsCount;
    std::int32_t donationsPerDay;
    std::int32_t goodsIncrease; // goods that the next level adds
    struct Donation {
        std::int32_t cost; // gold for the first kind, diamonds for the others
        std::int32_t gains[3];

        template <class Cells>
        void readCells(Cells &cells) {
            cells(cost, gains);
        }
    } donations[3];
    std::vector<SAllianceShopData> goods; // goodsCount of them, if the shop's table has them
};

class CAllianceLvlData : public CRowTable<SAllianceLvlData> {
public:
    const SAllianceLvlData *GetAllianceLvlData(int level) const; // from 1
    int GetDataNum() const { return GetBaseDataNum(); }
    // The shops of all levels that may sell it have it as their next goods.
    void addGoods(const SAllianceShopData &goods);

protected:
    void readBuffer() override;
    void rowRead(SAllianceLvlData &row) override;
};

// Tells each level what its shop sells, so it is loaded after the levels. The rows stand in the order of their levels.
class CAllianceShopData : public CRowTable<SAllianceShopData> {
public:
    explicit CAllianceShopData(CAllianceLvlData &levels) : m_levels(levels) {}

protected:
    void readBuffer() override;
    void rowRead(SAllianceShopData &row) override { m_levels.addGoods(row); }

private:
    CAllianceLvlData &m_levels;
};

struct SAllianceJiFenData {
    std::int32_t points; // that open the box: 100, 200 or 300
    std::int32_t level;  // of the alliance, from which the row counts
    SRewardItem rewards[4];

    static std::int64_t keyOf(int points, int level) { return std::int64_t{points} * 65536 + level; }
    std::int64_t key() const { return keyOf(points, level); }
};

// What the three boxes of an alliance hold. The rows stand in the order of their keys.
class CAllianceJiFenData : public CRowTable<SAllianceJiFenData> {
public:
    // Key: points times 65536, and the alliance's level.
    const SAllianceJiFenData *GetAllianceJiFenData(int key) const;

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
