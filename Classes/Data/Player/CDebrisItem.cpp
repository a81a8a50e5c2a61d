/*
 * Turns awarded fragments into piles that the player owns, one object for each pile. An award
 * raises the pile that is there or makes a new one, which is tied to either a hero's or an
 * equipment's table row. Later changes of the count go through SetDebrisPileNum, which also ends
 * the pile.
 */
#include "Classes/Data/Player/CDebrisItem.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/fit.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EquipTables.h"
#include "Classes/Data/Tables/HeroTables.h"

namespace Dunmarrow::Data {

using GameNet::AwardEquipDebris;
using GameNet::AwardHeroDebris;

static const SHeroBaseData *firstFormOf(int heroId) {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    const SHeroBaseData *hero = tables.GetBaseHeroData(heroId);
    // Quality 1 is the first form itself; from another the row is looked up by its primitive id.
    // An unknown hero stays null.
    return hero && hero->quality != 1 ? tables.GetBaseHeroData(hero->GetHeroPrimitiveID()) : hero;
}

void CDebrisItem::CreateOrAddDebris(const GameNet::SSAwardItem &award) {
    CPlayer &player = CPlayer::getInstance();
    if (CDebrisItem *owned = player.GetDebrisById(award.kind, award.id)) {
        // A negative award may bring the count to 0 or less and destroy the pile, so owned mustn't
        // be used after this.
        owned->SetDebrisPileNum(fit<int>(std::int64_t{owned->GetDebrisPileNum()} + award.count));
        return;
    }
    const SHeroBaseData *hero = award.kind == AwardHeroDebris ? firstFormOf(award.id) : nullptr;
    const SEquipBaseData *equip =
        award.kind == AwardEquipDebris ? CGameDataManager::getInstance().GetEquipBaseData(award.id) : nullptr;
    if (award.count <= 0 || (!hero && !equip))
        return;
    // A new hero pile is kept under the id of the first form, whichever form the award named.
    const GameNet::SSCDebris record = {static_cast<std::uint16_t>(hero ? hero->id : award.id), award.kind,
                                       fit<std::uint16_t>(award.count)};
    player.AddDebris(std::unique_ptr<CDebrisItem>(new CDebrisItem(record, hero, equip)));
}

const SHeroBaseData *CDebrisItem::GetDebrisHeroBase() const {
    if (!m_hero)
        logAssert();
    return m_hero;
}

const SEquipBaseData *CDebrisItem::GetDebrisEquipBase() const {
    if (!m_equip)
        logAssert();
    return m_equip;
}

void CDebrisItem::SetDebrisPileNum(int count) {
    CPlayer &player = CPlayer::getInstance();
    if (count <= 0) {
        // This object is destroyed here, so no member may be touched afterwards.
        player.DestoryOneDebris(this);
        return;
    }
    m_record.count = fit<std::uint16_t>(count);
    player.OnDebrisChanged();
}

int CDebrisItem::GetComposeNum() const {
    // Relies on CreateOrAddDebris, which makes no pile without one of the two rows.
    return m_hero ? m_hero->composeFragments : m_equip->composeCount;
}

// From the highest weight down: heroes already owned fall below all else, then come enough
// fragments, equipment quality and count. The count has 16 bits and can't reach into the quality:
// 20 fragments of quality 3, not yet enough, give 3 * 65536 + 20 = 196628.
std::int64_t CDebrisItem::GetDebrisSortKey() const {
    const bool isOwned = m_hero && CPlayer::getInstance().GetHeroById(m_hero->id);
    const int quality = m_equip ? m_equip->quality : 0;
    return (isOwned ? -(std::int64_t{1} << 48) : 0) + (std::int64_t{IsEnough()} << 32) +
           std::int64_t{quality} * 0x10000 + m_record.count;
}

} // namespace Dunmarrow::Data
