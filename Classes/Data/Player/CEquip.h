#pragma once

#include "Classes/Data/Player/BattleProps.h"
#include "Classes/Data/Player/CGameObject.h"
#include "Classes/Data/Tables/EquipTables.h"
#include "Classes/NetWork/PlayerRecords.h"

#include <array>
#include <cstdint>
#include <memory>
#include <optional>

namespace Dunmarrow::Data {

class CHero;

// A piece of equipment. While a hero wears it, its values count among the hero's.
class CEquip : public CGameObject {
public:
    // Null for an unknown piece.
    static std::unique_ptr<CEquip> CreateEquip(const GameNet::SSCEquip *record);

    const SEquipBaseData *GetBase() const { return &m_base; }
    int GetQuality() const { return m_base.quality; }
    int GetEquipType() const { return m_base.type; } // the slot that it is worn in, 1 to 4
    int GetEquipProType() const { return m_base.propKind; }
    float GetBasePropValue() const { return m_base.baseValue; }
    float GetModifyPropValue() const { return m_base.growth; }

    int GetLevel() const { return m_level; }
    void SetLevel(int level);
    int GetLevelUpLimit() const;
    bool IsReachMaxLvl() const { return m_level == GetLevelUpLimit(); }
    std::optional<int> priceOfLevel(int level) const; // in gold; empty for a level that it can't reach
    bool IsCanLevelUp() const;                        // for enough gold: nor can it pass the player's level
    int GetRefineLvl() const { return m_refineLevel; }
    void SetRefineLvl(int level);
    int GetRefineLimt() const { return m_base.refineLimit; }

    // The base property first, then the two that refining brings.
    using PropValues = std::array<float, 3>;
    const PropValues &GetAllPropValue() const { return m_values; }
    float GetCurPropValue(int index) const { return m_values[index]; }
    int GetCurBasePropValue() const { return wholeOf(m_values[0]); }
    int GetRefinePropSum() const { return wholeOf(m_values[0] + m_values[1]); }
    float GetRefinePropValue(int refineLevel, int index) const { // index 0 or 1
        return m_base.GetRefinePropValue(refineLevel, index);
    }
    float GetRefinePropValueByLvl(int refineLevel, int index) const { return GetRefinePropValue(refineLevel, index); }

    int GetSellPrice() const;
    int GetRefineSellValue() const;

    CHero *GetOwner() const { return m_owner; }
    bool IsEquipUsed() const { return m_owner; }
    // Puts it on the hero, or takes it off for null. What the hero wore in that slot comes off, or goes to the hero
    // from whom this piece comes.
    void SetOwner(CHero *hero);

    // By these the bag orders equipment, so it has them worked out before.
    void UpdateQSortKey();      // by quality and value
    void UpdateAscendSortKey(); // by use, quality, refine level and level
    int GetEquipQSortKey() const { return m_qualityKey; }
    int GetEquipAscendSortKey() const { return m_ascendKey; }

    explicit CEquip(const SEquipBaseData &base) : CGameObject(EquipObject), m_base(base) {}

private:
    void UpdatePropValue();

    const SEquipBaseData &m_base;
    std::uint16_t m_level = 0;
    std::uint16_t m_refineLevel = 0;
    PropValues m_values{};
    CHero *m_owner = nullptr;
    std::int32_t m_qualityKey = 0;
    std::int32_t m_ascendKey = 0;
};

} // namespace Dunmarrow::Data
