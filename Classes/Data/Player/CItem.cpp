/*
 * Creates piles of items from the item table and lets a pile that falls to 0 remove itself from
 * the player.
 */
#include "Classes/Data/Player/CItem.h"

#include "Classes/Common/fit.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"

namespace Dunmarrow::Data {

std::unique_ptr<CItem> CItem::CreateItem(const GameNet::SSCItem *record) {
    auto item = record && record->count > 0 ? CreateItemByID(record->id, record->uniqueCode) : nullptr;
    // Written directly, as SetPileNum is meant for a pile the player already holds.
    if (item)
        item->m_count = record->count;
    return item;
}

std::unique_ptr<CItem> CItem::CreateItemByID(int itemId, std::uint64_t uniqueCode) {
    const SItemBaseData *base = itemId != 0 ? CGameDataManager::getInstance().GetItemBaseByID(itemId) : nullptr;
    if (!base)
        return nullptr;
    auto item = std::make_unique<CItem>(*base);
    item->SetUniqueCode(uniqueCode);
    return item;
}

void CItem::SetPileNum(int count) {
    m_count = fit<std::uint16_t>(count);
    // This destroys the object itself, so no member may be touched afterwards.
    if (m_count == 0)
        CPlayer::getInstance().DestoryItem(GetUniqueCode());
}

} // namespace Dunmarrow::Data
