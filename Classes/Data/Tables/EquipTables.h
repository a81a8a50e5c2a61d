#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>

// Equipment: what each piece gives, the sets that pieces make, and what it costs to better them.

namespace Dunmarrow {

// A battle property by its number. Values of the kinds 0 to 2 are plain, those above are fractions shown as percent.
struct SEquipProp {
    std::int32_t kind;
    float value;

    template <class Cells>
    void readCells(Cells &cells) {
        cells(kind, value);
    }
};

struct SEquipCollocationData {
    std::int32_t id;
    const char *name;
    std::int32_t pieces[4]; // equipment ids
    struct Bonus {
        std::int32_t value1;
        SEquipProp prop;
        const char *text;

        template <class Cells>
        void readCells(Cells &cells) {
            cells(value1, prop, text);
        }
    } bonuses[2]; // for two and for three pieces worn
    struct FullBonus {
        std::int32_t value1;
        SEquipProp props[2];
        const char *text;

        template <class Cells>
        void readCells(Cells &cells) {
            cells(value1, props, text);
        }
    } fullBonus; // for all four
};

struct SEquipBaseData {
    std::int32_t id;
    const char *name;
    const char *description;
    std::int32_t sellPrice; // as found, neither enhanced nor refined
    std::int32_t value2;
    std::int32_t icon;
    std::int32_t quality; // 1 to 6
    std::int32_t type;    // the slot it is worn in, 1 to 4
    std::int32_t value6;
    std::int32_t refineLimit;
    std::int32_t value8;
    std::int32_t propKind; // the property that it raises, numbered like SEquipProp
    float baseValue;       // at enhancement level 0
    float growth;          // for each level
    float value3;
    // The same three as screens write them: whole numbers, or percent.
    std::int32_t baseValueShown;
    std::int32_t growthShown;
    std::int32_t value3Shown;
    std::int32_t composeCount; // souls that make a piece
    struct Decompose {
        std::int32_t itemId;
        std::int32_t baseCount;
        float factor;

        template <class Cells>
        void readCells(Cells &cells) {
            cells(itemId, baseCount, factor);
        }
    } decompose[2];
    SEquipProp refineProps[2];        // for each refine level
    const SEquipCollocationData *set; // null: it belongs to none

    float GetBasePropValueByLvl(int level) const { return baseValue + growth * level; }
    float GetRefinePropValue(int refineLevel, int index) const;
};

class CEquipBaseData : public CRowTable<SEquipBaseData> {
public:
    const SEquipBaseData *GetEquipBaseByID(int id) const;
    void setCollocation(int id, const SEquipCollocationData *set);

protected:
    void readBuffer() override;
};

// Tells the pieces which set they belong to, so it is loaded after them and must live as long as they do.
class CEquipCollocationData : public CRowTable<SEquipCollocationData> {
public:
    explicit CEquipCollocationData(CEquipBaseData &equips) : m_equips(equips) {}

protected:
    void readBuffer() override;
    void rowRead(SEquipCollocationData &row) override;

private:
    CEquipBaseData &m_equips;
};

struct SEquipEhanceData {
    std::int32_t level;
    std::int32_t costs[6]; // gold that leads to this level, for the qualities 1 to 6
};

class CEquipEhanceData : public CRowTable<SEquipEhanceData> {
public:
    const SEquipEhanceData *GetEquipEhanceDataByLvl(int level) const;
    int GetEquipEhanceLvlLimt() const { return GetBaseDataNum(); }

protected:
    void readBuffer() override;
};

struct SEquipRefineData {
    std::int32_t level;
    struct Cost {
        std::int32_t itemId;
        std::int32_t itemCount;
        std::int32_t gold;

        template <class Cells>
        void readCells(Cells &cells) {
            cells(itemId, itemCount, gold);
        }
    } costs[6]; // of this level, for the qualities 1 to 6
};

class CEquipRefineData : public CRowTable<SEquipRefineData> {
public:
    const SEquipRefineData *GetEquipRefineDataByRefineLvl(int level) const;

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
