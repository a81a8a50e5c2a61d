/*
 * Holds what the alliance screens share: access to the player's own alliance, helpers that write
 * its data into widgets, and the base class of the pages. A page chooses its bars in initPage,
 * attaches them on entering and detaches the same ones on exit. The helpers read the alliance anew
 * at each call, so a screen has to call them again after a change.
 */
#include "Classes/UI/Alliance/AllianceViews.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/AllianceTables.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/UI/Alliance/CAllianceBoxTipsLayer.h"
#include "Classes/UI/Alliance/CAlliancePicSelectTipsLayer.h"
#include "Classes/UI/Alliance/CDonatePlace.h"
#include "Classes/UI/Alliance/CTopMemberTipsLayer.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Home/CTopMoneyLayer.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/closeIfOpen.h"
#include "Classes/UI/Social/People.h"
#include "extensions/Studio/GUI/LoadingBar.h"

#include <algorithm>

using namespace orvel2d;

namespace Dunmarrow {

// The pointer is dereferenced as it comes, so call this only while the player has alliance data.
const GameNet::SSAllianceData &ownAlliance() {
    return *Data::CPlayer::getInstance().GetAllianceData();
}

const SAllianceLvlData *ownAllianceLevel() {
    return CGameDataManager::getInstance().GetAllianceLvlData(ownAlliance().level);
}

void showEmblem(ui::ImageView *image, int emblem) {
    // Emblems run from 1 to 20, so 0 or 21 loads gh_016.png.
    const bool isKnown = emblem >= 1 && emblem <= kEmblems;
    image->loadTexture(formatString("json/texture/gonghui/gh_%03d.png", isKnown ? emblem : kUsualEmblem));
}

void showAllianceExperience(ui::Widget *gauge, ui::Label *label, const SAllianceLvlData &level) {
    constexpr std::uint32_t kHighestLevelText = 1600;
    constexpr int kBar = 1;
    const bool isHighest = Data::CPlayer::getInstance().IsAllianceLvlLimt();
    const int exp = ownAlliance().exp;
    // With 150 of 600 the bar stands at 25. The product is taken in 64 bits, since an int would
    // overflow above some 21 million experience. A level that needs 0 shows an empty bar instead
    // of dividing by zero, and the highest level is always full.
    const std::int64_t percent = isHighest ? 100 : level.exp > 0 ? std::int64_t{exp} * 100 / level.exp : 0;
    findWidget<ui::LoadingBar>(gauge, kBar)->setPercent(int(std::clamp<std::int64_t>(percent, 0, 100)));
    label->setText(isHighest ? GetString(kHighestLevelText) : formatString("%d/%d", exp, level.exp));
}

void showNotice(ui::Label *label) {
    constexpr std::uint32_t kNoNoticeText = 243;
    const std::string notice = fieldText(ownAlliance().notice);
    label->setColor(notice.empty() ? kSoft : kInk);
    setTextInside(label, notice.empty() ? GetString(kNoNoticeText) : notice);
}

std::string membersText(const SAllianceLvlData &level) {
    return formatString("%d/%d", int(ownAlliance().memberCount), level.memberLimit);
}

bool CAlliancePage::initPage(const char *layout, Bars bars) {
    m_bars = bars;
    return initializeLayerFromJsonFile(layout);
}

void CAlliancePage::onEnter() {
    CGameBaseLayer::onEnter();
    if (m_bars != NoBars)
        attachMainBottomLayer(this);
    if (m_bars == BottomBarAndMoney)
        AddTopMoneyLayer(this);
}

void CAlliancePage::onExit() {
    // The popups lie outside the page, so they wouldn't go with it. Closed here, none can act for
    // an alliance that the player has just left.
    closeIfOpen<CAllianceBoxTipsLayer>();
    closeIfOpen<CTopMemberTipsLayer>();
    closeIfOpen<CAlliancePicSelectTipsLayer>();
    closeIfOpen<CAllianceJiFenBoxLayer>();
    // These tests must match those in onEnter(), or a bar would stay behind or one be removed that
    // was never attached.
    if (m_bars != NoBars)
        detachMainBottomLayer();
    if (m_bars == BottomBarAndMoney)
        RemoveTopMoneyLayer();
    CGameBaseLayer::onExit();
}

} // namespace Dunmarrow
