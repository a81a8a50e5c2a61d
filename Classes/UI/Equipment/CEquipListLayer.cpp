/*
 * Lists the pieces in the bag on one page and the fragments for new ones on another, and has
 * fragments made into a piece. onEnter and refreshEquipList go through RefreshEquipList, which
 * reads the bag anew and returns to the top of the first page, while refillEquipRows redraws the
 * rows where they stand. compose remembers in m_composing which piece was asked for;
 * OnComposeEquipSuccess takes it from there, adds the piece, uses up its fragments and fills both
 * lists again.
 */
#include "Classes/UI/Equipment/CEquipListLayer.h"

#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/Awards.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Equipment/CEquipFenJieSelectLayer.h"
#include "Classes/UI/Equipment/CEquipSaleSelectLayer.h"
#include "Classes/UI/Equipment/EquipListItems.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Home/CMainTopLayer.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/CDropItemFlyLayer.h"
#include "Classes/UI/Shared/Kinds.h"

#include <ranges>

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CEquip;
using Dunmarrow::Data::CPlayer;

static const InterfaceScreen<CEquipListLayer> s_screen(EquipListInterface, ScreenNeeds::OnlyTheModel);

static CEquipListLayer *shownList() {
    CEquipListLayer *list = CEquipListLayer::instance();
    return list && list->isRunning() ? list : nullptr;
}

void refreshEquipList() {
    if (CEquipListLayer *list = shownList())
        list->RefreshEquipList();
}

void refillEquipRows() {
    if (CEquipListLayer *list = shownList())
        list->refillRows();
}

void pointAtEquipFunction(int x, int y) {
    if (CEquipListLayer *list = shownList())
        list->setFuncBase(CCPoint(x, y));
}

namespace Dunmarrow {

bool CEquipListLayer::init() {
    constexpr int kSell = 3, kCount = 5, kEquipTab = 8, kSoulTab = 9, kDecompose = 10;
    if (!initializeLayerFromJsonFile("json/equiplistlayer.json"))
        return false;
    m_equipRows = RowList::create(find("equips"));
    m_soulRows = RowList::create(find("shards"));
    for (const auto &[tag, page] : {std::pair(kEquipTab, EquipPage), {kSoulTab, SoulPage}})
        m_tabs.add(*this, find<ui::Button>(tag), [this, page = page] {
            HideGuideAnimation();
            showPage(page);
        });

    ui::Widget *foot = find("foot");
    m_count = find<ui::Label>(kCount, foot);
    for (const auto &[tag, open] :
         {std::pair(kSell, &showEquipSaleSelectLayer), {kDecompose, &showEquipFenJieSelectLayer}}) {
        const auto tapped = [open = open] {
            HideGuideAnimation();
            open();
        };
        onTap(find(tag, foot), tapped, kSaleSound);
    }
    return true;
}

void CEquipListLayer::onEnter() {
    tryShowNoviceGuide();
    CGameBaseLayer::onEnter();
    attachMainBottomLayer(this);
    AddMainTopLayer(this);
    RefreshEquipList();
}

void CEquipListLayer::onExit() {
    detachMainBottomLayer();
    RemoveMainTopLayer();
    CGameBaseLayer::onExit();
    HideGuideAnimation();
}

void CEquipListLayer::RefreshEquipList() {
    g_EquipDeckInfo.InitData();
    showEquips();
    showSouls();
    ShowEquipList();
    m_equipRows->toStart();
}

void CEquipListLayer::showPage(Page page) {
    m_tabs.open(page);
    setShown(find("equips"), page == EquipPage);
    setShown(find("foot"), page == EquipPage);
    setShown(find("shards"), page == SoulPage);
}

void CEquipListLayer::showEquips() {
    std::vector<CEquip *> equips;
    // getEquipInBag heeds this slot, so it is -1 for the length of the call and then put back for
    // whoever else reads it.
    const int slot = std::exchange(g_EquipDeckInfo.slot, -1); // or the bag lists only what fits there
    CPlayer::getInstance().getEquipInBag(equips);
    g_EquipDeckInfo.slot = slot;
    m_count->setText(equipCountText(equips.size()));
    // The filler keeps its own sorted copy, since a refill calls it again long after this method
    // has ended. find() looks the piece up anew each time.
    m_equipRows->show<CEquipListItem>(
        equips.size(),
        [listed = bestFirst(equips)](CEquipListItem &row, std::size_t index) { row.SetEquip(listed[index].find()); });
}

void CEquipListLayer::showSouls() {
    CPlayer &player = CPlayer::getInstance();
    std::vector<const SEquipBaseData *> pieces;
    // The container is read from its end, so the last pile stands at the top of the page.
    for (const auto &pile : player.GetDebrisInContainerByType(EquipDebris) | std::views::reverse)
        pieces.push_back(pile->GetDebrisEquipBase());
    m_soulRows->show<CEquipSoulListItem>(
        pieces.size(), [pieces](CEquipSoulListItem &row, std::size_t index) { row.SetDebris(*pieces[index]); });
    // The mark on the tab tells that some piece can be made. It is worked out only here, so this
    // method has to run after the fragments change.
    m_tabs.setNews(SoulPage, player.IsDebrisCanCompose(EquipDebris));
}

void CEquipListLayer::setFuncBase(const CCPoint &pointer) {
    // Without a guide animation there is no finger to move, and the call does nothing.
    if (extension::CCArmature *finger = GetGuideAnimation()) {
        finger->setVisible(true);
        finger->setPosition(pointer);
    }
}

void CEquipListLayer::compose(const SEquipBaseData &piece) {
    // With no room for another piece, nothing is sent or remembered.
    if (hasRoomForEquip())
        m_composing.send(&piece, kComposeEquip, static_cast<std::uint16_t>(piece.id));
}

void CEquipListLayer::OnComposeEquipSuccess(std::uint64_t uniqueCode) {
    // Null when no request is remembered, and then the answer is ignored.
    const SEquipBaseData *piece = m_composing.take().value_or(nullptr);
    if (!piece)
        return;
    // The answer brings only the unique code; which piece was made comes from the remembered
    // request.
    const GameNet::SSAwardItem made{GameNet::AwardEquip, static_cast<std::uint16_t>(piece->id), 1, uniqueCode};
    AddOneItemAward(made);
    showDropItemFly({{made}});
    // The fragments go before showSouls, which would otherwise still count them. The lists are
    // filled without RefreshEquipList, so the player stays on the page that he has open.
    useUpFragments(GameNet::AwardEquipDebris, piece->id, piece->composeCount);
    showSouls();
    showEquips();
}

} // namespace Dunmarrow
