/*
 * Fills one row of the arena, either as an opponent to challenge or as a place in the ranking,
 * depending on whether setItemInfo is given a callback.
 */
#include "Classes/UI/Arena/CCompetitionRankItem.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/PlayerLook.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Social/People.h"

using namespace orvel2d;

namespace Dunmarrow {

bool CCompetitionRankItem::init() {
    if (!initRow("json/jjc_itemlayer_01.json"))
        return false;
    // The player is read at the tap, not here, so these handlers serve whoever setItemInfo has put
    // in the row last.
    for (const char *opener : {"ImageHead", "Btn1"})
        onTap<ui::Widget>(opener, [this] { AddDeckHeroesLayer(m_player); });
    return true;
}

void CCompetitionRankItem::setItemInfo(const GameNet::SRankBaseInfo &player, std::function<void()> challenge) {
    m_player = player;
    const bool isOwn = player.roleId == Data::CPlayer::getInstance().GetRoleId();
    // The colour is set in both cases, so a row that is filled again for somebody else loses the
    // mark.
    find("ImageItem")->setColor(isOwn ? kOwnRow : ccWHITE);
    find<ui::ImageView>("ImageHead")->loadTexture(GetHeadPicture(player.gender));
    find<ui::Label>("LabelName")->setText(oneLine(fieldText(player.name)));
    find<ui::Label>("LableLv")->setText(formatString("Lv.%d", int(player.level)));
    find<ui::Label>("LabelHonur")->setText(std::to_string(player.value));
    find<ui::Label>("LabelStone")->setText(std::to_string(CCompetitionRankData::getStoneByRank(player)));
    find<ui::Label>("LabelRank")->setText(std::to_string(player.arenaRank));
    // At most one of the two buttons shows. The player's own row among the opponents has a
    // callback but is his own, which hides both.
    setShown(find("Btn1"), !challenge);
    setShown(find("Btn2"), challenge && !isOwn);
    // This has to stay last: the callback is moved away here, and the visibility above still needs
    // to know whether there was one.
    if (challenge)
        onTap("Btn2", std::move(challenge));
}

} // namespace Dunmarrow
