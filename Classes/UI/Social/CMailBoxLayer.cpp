/*
 * Shows one letter with its rewards and lets the player claim them. It is opened by the letter's
 * index but remembers the id, since an index may point elsewhere once the letters change. Claiming
 * only sends the request; the layer closes later, in onGiftsChanged(), when the letter's state has
 * changed.
 */
#include "Classes/UI/Social/CMailBoxLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CGiftData.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/RewardCell.h"
#include "Classes/UI/Social/CGiftLayer.h"
#include "Classes/UI/Social/People.h"

using namespace Dunmarrow;
using namespace orvel2d;

namespace {

enum Tag : int { Close = 2, Title, Text, Claim, FirstReward = 50 };

CMailBoxLayer *getMailBoxLayer() {
    return showFrontPopup<CMailBoxLayer>();
}

} // namespace

void openMailBox(int index) {
    if (CMailBoxLayer *letter = getMailBoxLayer())
        letter->ShowGiftInfo(index);
}

namespace Dunmarrow {

bool CMailBoxLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/gifttips_layer.json", kOverFrontPriority))
        return false;
    onTap(Close, [this] { close(); });
    onTap(Claim, [this] {
        if (m_letterId)
            claimGifts(m_letterId);
    });
    return true;
}

void CMailBoxLayer::ShowGiftInfo(int index) {
    const GameNet::_SSCPresent_Login *gift = CGiftData::getInstance().getGift(index);
    // Forgotten before the check, so that without a letter the claim button does nothing instead
    // of claiming the former one.
    m_letterId.reset();
    if (!gift)
        return;
    m_letterId = std::uint64_t{gift->id};
    m_isReceived = gift->isReceived;
    find<ui::Label>(Title)->setText(oneLine(gift->title));
    setTextInside(find<ui::Label>(Text), gift->text);
    setShown(find(Claim), !gift->isReceived);
    find("taken")->setVisible(gift->isReceived);
    // Rewards fill widgets with tags in a row: the first 50, the third 52.
    for (int tag = FirstReward; const GameNet::SDropItem &reward : gift->rewards)
        showReward(*this, find(tag++), {reward.kind, reward.id, reward.count});
}

void CMailBoxLayer::onGiftsChanged() {
    const CGiftData &gifts = CGiftData::getInstance();
    // Compared with the state at opening, so a letter that was already received when opened stays
    // open while other letters change.
    const GameNet::_SSCPresent_Login *gift = m_letterId ? gifts.getGift(gifts.findGift(*m_letterId)) : nullptr;
    if (!gift || bool(gift->isReceived) != m_isReceived)
        close();
}

} // namespace Dunmarrow
