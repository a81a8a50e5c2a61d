// What the server has done with the player's equipment and items. Most answers say no more than that: the screen that
// has asked knows what it was about.

#include "Classes/Data/Player/Counting.h"
#include "Classes/Game/Awards.h"
#include "Classes/Messages/Reader.h"
#include "Classes/UI/Equipment/CEquipFenJieSelectLayer.h"
#include "Classes/UI/Equipment/CEquipListLayer.h"
#include "Classes/UI/Equipment/CEquipSaleSelectLayer.h"
#include "Classes/UI/Equipment/CEquipSelectListLayer.h"
#include "Classes/UI/Equipment/CItemListLayer.h"
#include "Classes/UI/Equipment/CItemSaleSelectLayer.h"
#include "Classes/UI/Equipment/EquipRefineLayer.h"
#include "Classes/UI/Shared/CDropItemFlyLayer.h"

using namespace Dunmarrow;

static void Recv_NGE_EQUIP_SALE(Reader &reader) {
    reader.PopRef<std::int32_t>(); // the gold, whose new sum has come already
    CEquipSaleSelectLayer::OnSaleSuccess();
}

static void Recv_NGE_EQUIP_REFINE(Reader &) {
    // The screen is told before the task is counted. The task moves on only with this answer, not
    // with the request.
    EquipRefineLayer::OnRefineSuccess();
    countForTask(kRefiningTask);
}

static void Recv_NGE_EQUIP_CHANGE(Reader &) {
    CEquipSelectListLayer::OnEquipChangeSuccess();
}

static void Recv_NGE_EQUIP_COMPOSE(Reader &reader) {
    // The code of the new piece is all that is sent. If the list has been closed in the meantime,
    // there is nobody to tell and the answer is dropped.
    const std::uint64_t uniqueCode = reader.PopRef<std::uint64_t>();
    if (CEquipListLayer *list = CEquipListLayer::instance())
        list->OnComposeEquipSuccess(uniqueCode);
}

static void Recv_NGE_EQUIP_DECOMPOSE(Reader &reader) {
    // There are always three piles and no count before them, so the size of this array is part of
    // the message's layout. Another size would read too little or too much.
    std::array<GameNet::SFenJieDropInfo, 3> piles;
    for (GameNet::SFenJieDropInfo &pile : piles)
        pile = reader.PopRef<GameNet::SFenJieDropInfo>();
    CEquipFenJieSelectLayer::OnDecomposeSuccess(piles);
}

// Also called by the handler below; it reads nothing, so it can follow on any message.
static void Recv_NET_GS_ITEM_USE(Reader &) {
    if (CItemListLayer *list = CItemListLayer::instance())
        list->OnUseItemSuccess();
}

static void Recv_NET_GS_ITEM_USE_AWARDS(Reader &reader) {
    // The awards are read in full and sent flying first; then the use is finished in the same way
    // as for an item that brings none.
    std::vector<GameNet::SShowRaiseHero> awards;
    ReadShowRaiseHeroes(reader, awards);
    showDropItemFly(awards);
    Recv_NET_GS_ITEM_USE(reader);
}

static void Recv_NET_GS_ITEM_SALE(Reader &reader) {
    // The number goes to the screen as it came, whatever it is; this handler keeps nothing of it.
    CItemSaleSelectLayer::ReceiveItemSaleInfoFromServer(reader.PopRef<std::int32_t>());
}

static constexpr MessageName kEquipUnused{15, 1}; // nothing asks for it

// Messages with ignore are known but need no action. They are listed so that each has its handler
// like the others.
static constexpr MessageHandler kHandlers[] = {
    {kEquipUnused, ignore},
    {kSellEquips, Recv_NGE_EQUIP_SALE},
    {kRefineEquip, Recv_NGE_EQUIP_REFINE},
    {kEnhanceEquip, ignore},
    {kChangeEquip, Recv_NGE_EQUIP_CHANGE},
    {kComposeEquip, Recv_NGE_EQUIP_COMPOSE},
    {kDecomposeEquips, Recv_NGE_EQUIP_DECOMPOSE},
    {kItemAwards, Recv_NET_GS_ITEM_USE_AWARDS},
    {kSellItems, Recv_NET_GS_ITEM_SALE},
    {kUseItem, Recv_NET_GS_ITEM_USE},
};
static const MessageTable s_table(kHandlers);
