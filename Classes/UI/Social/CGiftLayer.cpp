/*
 * Lists the player's letters from CGiftData and asks the server for their gifts. A claim is
 * remembered in s_claim when it is sent, and markClaimedGifts() takes it back to know which
 * letters to mark. The layer keeps no letters itself: it rebuilds its rows from CGiftData when the
 * gifts change. A row knows its letter by index, which holds only until that rebuilding.
 */
#include "Classes/UI/Social/CGiftLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CGiftData.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/PendingRequest.h"
#include "Classes/UI/Shared/RowList.h"
#include "Classes/UI/Shared/ValueTexts.h"
#include "Classes/UI/Social/CActivateKeyLayer.h"
#include "Classes/UI/Social/CMailBoxLayer.h"
#include "Classes/UI/Social/People.h"
#include "Classes/UI/Social/SocialScreens.h"

#include <ctime>

using namespace Dunmarrow;
using namespace orvel2d;

namespace {

// What the claim on its way was for: a letter's id, or an empty optional for all letters.
PendingRequest<std::optional<std::uint64_t>> s_claim;

// The day is reckoned in UTC, so it doesn't depend on the device's time zone.
std::string dayOf(std::time_t time) {
    std::tm date{};
    gmtime_r(&time, &date);
    return dateText(date);
}

// A letter by its title and date. It swells under the finger, and a tap opens it.
class CGiftItemLayer : public ListRow {
public:
    static CGiftItemLayer *create() { return createObject<CGiftItemLayer>(); }

    bool init() override {
        if (!initRow("json/giftitemlayer.json"))
            return false;
        onTouch(find(Frame), [this](ui::TouchEventType event) { touch(event); });
        return true;
    }

    void InitLayerInfo(int index) {
        const GameNet::_SSCPresent_Login *gift = CGiftData::getInstance().getGift(index);
        if (!gift)
            return logAssert();
        m_index = index;
        find<ui::Label>(Date)->setText(dayOf(gift->time));
        find<ui::Label>(Title)->setText(oneLine(gift->title));
        find<ui::Label>(Title)->setColor(gift->isReceived ? kSoft : kInk);
        find<ui::ImageView>(Chest)->loadTexture(gift->isReceived ? "json/texture/kind/chesttaken.png"
                                                                 : "json/texture/kind/chestready.png");
        find("taken")->setVisible(gift->isReceived);
        find("open")->setVisible(!gift->isReceived);
    }

private:
    enum Tag : int { Date = 1, Title, Frame, Chest };

    // Any event but the beginning brings the chest back to its size, so it doesn't stay swollen
    // when the finger moves or the touch is cancelled. Only a touch that ends on the row opens the
    // letter.
    void touch(ui::TouchEventType event) {
        constexpr float kSwollen = 1.1f;
        find(Chest)->setScale(event == ui::TouchEventType::began ? kSwollen : 1);
        if (event == ui::TouchEventType::ended)
            openMailBox(m_index);
    }

    int m_index = -1;
};

} // namespace

void openGiftLayer() {
    showFrontPopup<CGiftLayer>();
}

// The same message carries either a 64-bit id or the one-byte kAll; the types of the arguments
// matter, so keep them when changing this.
void claimGifts(std::optional<std::uint64_t> letterId) {
    constexpr std::uint8_t kAll = 2;
    if (letterId)
        s_claim.send(letterId, kTakeGift, *letterId);
    else
        s_claim.send(letterId, kTakeGift, kAll);
}

void markClaimedGifts() {
    CGiftData &gifts = CGiftData::getInstance();
    // Two optionals lie in each other. The outer one is empty when no claim is pending, and then
    // nothing is marked; the inner one is empty when all letters were asked for.
    const auto claim = s_claim.take();
    if (!claim)
        return;
    if (const std::optional<std::uint64_t> letterId = *claim)
        gifts.setGiftReceived(gifts.findGift(*letterId), true);
    else
        gifts.setAllGiftsReceived(true);
}

namespace Dunmarrow {

bool CGiftLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/giftlayer.json", kFrontPriority))
        return false;
    m_count = find<ui::Label>("LabelNum");
    m_list = RowList::create(find("rows"));
    onTap("Button", [] { claimGifts(std::nullopt); });
    onTap("Button_jh", [this] { askForCode(); });
    onTap("BtnClose", [this] { close(); });
    refreshAfterReceive();
    return true;
}

// Rows run against the order of CGiftData: with 3 letters, place 0 shows index 2 and place 2 shows
// index 0. The count is captured so that this sum fits the rows being made.
void CGiftLayer::refreshAfterReceive() {
    const int count = CGiftData::getInstance().getGiftCount();
    m_count->setText(std::to_string(count));
    setButtonLook(find<ui::Button>("Button"), count > 0 ? ButtonLook::Gold : ButtonLook::Grey);
    m_list->show<CGiftItemLayer>(
        count, [count](CGiftItemLayer &row, std::size_t place) { row.InitLayerInfo(count - 1 - int(place)); });
}

// The popup is a child of this layer and so goes away with it. A second one isn't opened over the
// first.
void CGiftLayer::askForCode() {
    if (CActivateKeyLayer::isOpen())
        return;
    if (CActivateKeyLayer *popup = CActivateKeyLayer::create())
        addChild(popup);
}

} // namespace Dunmarrow
