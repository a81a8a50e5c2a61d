/*
 * Handles the parting with several pieces: listing them, ticking them by hand or by quality,
 * sending the request and removing them when the answer comes. sendTicked leaves the codes in
 * s_parting and removeSent takes them from there, so the answer still counts if the popup has
 * closed in between. s_shown is the popup on the scene, set from onEnter to onExit, which
 * removeSent refreshes if there is one.
 */
#include "Classes/UI/Equipment/CEquipPartingLayer.h"

#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/SignOutReset.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Equipment/CEquipListLayer.h"
#include "Classes/UI/Team/QualityFilterLayer.h"

using namespace orvel2d;
using Dunmarrow::Data::CEquip;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

static PendingRequest<std::vector<std::uint64_t>> s_parting; // the codes of the pieces
static CEquipPartingLayer *s_shown = nullptr;
// Codes that still wait at sign-out are dropped, so that they aren't applied to the bag of whoever
// signs in next.
static const SignOutReset s_reset([] { s_parting = {}; });

CEquipPartingLayer::CEquipPartingLayer() = default;
CEquipPartingLayer::~CEquipPartingLayer() = default;

bool CEquipPartingLayer::initParting(const char *layout, EquipSelectMode mode, std::function<void()> onConfirm) {
    constexpr int kClose = 2, kFilter = 3, kConfirm = 6;
    if (!initChoice(layout, kPopupPriority, mode))
        return false;
    onTap(kClose, [this] { close(); });
    onTap(kFilter, [this] { openFilter(); });
    onTap(kConfirm, std::move(onConfirm), kSaleSound);
    return true;
}

void CEquipPartingLayer::onEnter() {
    CEquipChoiceLayer::onEnter();
    s_shown = this;
    RefreshEquipList();
}

void CEquipPartingLayer::onExit() {
    // The filter hangs on the root scene, not on this popup, and its callback uses this popup, so
    // it has to be removed first. The local reference holds it until that is done.
    if (const StrongRef<QualityFilterLayer> filter = std::exchange(m_filter, nullptr))
        filter->removeFromParentAndCleanup(true);
    s_shown = nullptr;
    CEquipChoiceLayer::onExit();
}

void CEquipPartingLayer::openFilter() {
    if (!m_filter)
        m_filter = QualityFilterLayer::create();
    // The filter is kept and used again; while it is on the scene, another tap must not add it
    // twice.
    if (!m_filter || m_filter->getParent())
        return;
    m_filter->SetCallback([this] { RefreshEquipList(m_filter->GetSelectedQualities()); });
    Game::CRootScene::getInstance()->Add1stNodeChild(m_filter);
}

void CEquipPartingLayer::RefreshEquipList(const std::vector<int> &qualities) {
    std::vector<CEquip *> equips;
    CPlayer::getInstance().GetEquipNotUseInBagForQuality(equips, qualities);
    // Old ticks go first, or they would take up places that the new choice needs.
    g_SelectIndexList.clear();
    if (!qualities.empty())
        SelectAllByQuality(equips);
    showEquips(equips);
    onTicksChanged();
}

// Of more than a request holds the best stay unticked, and the player is told so once.
void CEquipPartingLayer::SelectAllByQuality(const std::vector<CEquip *> &ascending) {
    // The loop goes one step past the limit to bring up the message. Of 300 pieces the first 255
    // are ticked, the 256th is refused, and the other 44 aren't tried.
    for (std::size_t i = 0; i < ascending.size() && i <= kMostTicked; ++i)
        setTicked(*ascending[i], true);
}

void CEquipPartingLayer::onTicked(CEquip &equip, bool isTicked) {
    setTicked(equip, isTicked);
    onTicksChanged();
}

void CEquipPartingLayer::sendTicked(MessageName request) {
    std::vector<std::uint64_t> codes;
    for (const CEquip *equip : tickedEquips())
        codes.push_back(equip->GetUniqueCode());
    // setTicked holds the ticks to 255, so the count fits into its byte.
    if (!codes.empty())
        s_parting.send(codes, request, static_cast<std::uint8_t>(codes.size()), codes);
}

bool CEquipPartingLayer::removeSent() {
    const std::optional<std::vector<std::uint64_t>> codes = s_parting.take();
    if (!codes)
        return false;
    for (const std::uint64_t code : *codes)
        CPlayer::getInstance().DestoryEquip(code);
    // The pieces have left the bag by now, so both lists are read without them. The popup's
    // refresh also clears the ticks, including those set since the request left.
    if (s_shown)
        s_shown->RefreshEquipList();
    refreshEquipList();
    return true;
}

} // namespace Dunmarrow
