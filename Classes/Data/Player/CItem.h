#pragma once

#include "Classes/Data/Player/CGameObject.h"
#include "Classes/Data/Tables/ItemTable.h"
#include "Classes/NetWork/PlayerRecords.h"

#include <cstdint>
#include <memory>

namespace Dunmarrow::Data {

// A pile of one kind of item.
class CItem : public CGameObject {
public:
    // Null for an unknown item, and for none of it.
    static std::unique_ptr<CItem> CreateItem(const GameNet::SSCItem *record);
    static std::unique_ptr<CItem> CreateItemByID(int itemId, std::uint64_t uniqueCode); // an empty pile

    const SItemBaseData *GetBase() const { return &m_base; }
    int GetID() const { return m_base.id & 0xFFFF; }
    int GetItemType() const { return m_base.type; }
    int GetSellPrice() const { return m_base.sellPrice; }
    const char *GetItemName() const { return m_base.name ? m_base.name : ""; }
    int GetItemSortKey() const { return m_base.canBeUsed * 65536 + m_base.id; }

    int GetPileNum() const { return m_count; }
    // With 0 the player loses the item: it is gone when this returns. More than 65535 don't fit.
    void SetPileNum(int count);

    // How many the player is about to sell.
    int GetSellNum() const { return m_sellCount; }
    void SetSellNum(int count) { m_sellCount = static_cast<std::uint16_t>(count); }

    explicit CItem(const SItemBaseData &base) : CGameObject(ItemObject), m_base(base) {}

private:
    const SItemBaseData &m_base;
    std::uint16_t m_count = 0;
    std::uint16_t m_sellCount = 1;
};

} // namespace Dunmarrow::Data
