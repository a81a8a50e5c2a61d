/*
 * Runs the two popups between floors of the crazy adventure: the box of the floor just climbed,
 * then the offer of buffs. Both read and change the one CCrazyAdventureData, and the adventure
 * screen is refreshed when that has changed. Leaving the box asks the screen to offer buffs, while
 * its exit moves the run to the next stage. Buying a buff takes its price from the stars and
 * closes the offer.
 */
#include "Classes/UI/Adventure/CrazyAdventurePopups.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/connectAgain.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Adventure/CCrazyAdventureLayer.h"
#include "Classes/UI/Shared/ValueTexts.h"
#include "platform/Chance.h"

namespace Dunmarrow {

enum Text : std::uint32_t {
    kBuyText = 319,
    kBoxTitleText = 940,
    kBoxLineText,
    kOnwardText,
    kOfferTitleText,
    kOfferLineText,
    kPriceText,
    kLeftInBoxText
};

static CCrazyAdventureData &run() {
    return CCrazyAdventureData::getInstance();
}

static void refreshAdventure() {
    if (CCrazyAdventureLayer *screen = CCrazyAdventureLayer::instance())
        screen->refreshLayer();
}

// The box

// He is on the next floor already, where nothing leads back to it.
static const UnderWay s_boxOrOffer([] {
    // isOpen() and instance() are inherited from the reward layer, so they can answer for another
    // kind of it. The cast makes sure that it is a floor box.
    const bool isBoxOpen = CFloorBoxLayer::isOpen() && dynamic_cast<CFloorBoxLayer *>(CFloorBoxLayer::instance());
    return isBoxOpen || CBuffOfferLayer::isOpen();
});

bool CFloorBoxLayer::init() {
    constexpr float kDoorScale = 0.62f;
    if (!initWithStars({run().getFloorNowHeight(), kCrazyAdventureRewards, run().getNowFloorStarNum()}, {}))
        return false;
    setTitle(say(kBoxTitleText, run().getFloorNowHeight()));
    m_door.show(find("marquee"), 1, kAdventureDoorEffect, {0, -10}, kDoorScale, kDoorScale);
    return true;
}

// What he leaves in it is lost, so the way on shows only when it is empty.
void CFloorBoxLayer::fill() {
    CBattleLvRewardLayer::fill();
    setFootButton(hasRewardReady() ? Verb{} : Verb{GetString(kOnwardText), [this] { leave(); }});
}

std::string CFloorBoxLayer::headLine() const {
    return say(kBoxLineText, run().getNowFloorStarNum());
}

void CFloorBoxLayer::leave() {
    // The first try to leave with rewards in the box only warns and sets m_isWarned; the second
    // goes through. With an empty box the flag isn't touched, as the test stops before the
    // exchange.
    if (hasRewardReady() && !std::exchange(m_isWarned, true))
        return ShowTipsMessage(GetString(kLeftInBoxText));
    CListShape::leave();
    if (CCrazyAdventureLayer *screen = CCrazyAdventureLayer::instance())
        screen->offerBuffs();
}

void CFloorBoxLayer::onExit() {
    CBattleLvRewardLayer::onExit();
    if (run().getGuangKaId() != CCrazyAdventureData::kStages) // he has signed out
        return;
    // The stage moves on here and not in leave(), so that it also does when the layer goes in some
    // other way. The refresh has to follow it to show the new floor.
    run().nextStage();
    refreshAdventure();
}

// The buffs

bool CBuffOfferLayer::init() {
    if (!initList(ShapeFrame::popup("potions")))
        return false;
    // The price is also the key of the table row, and the property picks the percentage within
    // that row. Each property is drawn by itself, so two offers can have the same one. A price
    // without a row gives no offer.
    for (const int price : {3, 6, 9}) {
        const int property = int(platform::Chance::below(CCrazyAdventureData::kBuffs));
        if (const SCrazyAdventureAddBuffData *row = CGameDataManager::getInstance().GetCrazyAddBuffDataByID(price))
            m_offers.push_back({price, property, row->percents[property]});
    }
    setTitle(GetString(kOfferTitleText));
    return true;
}

std::string CBuffOfferLayer::headLine() const {
    return say(kOfferLineText, run().getNowRelayStarNum());
}

void CBuffOfferLayer::fill() {
    const int stars = run().getNowRelayStarNum();
    std::vector<ClaimRow> rows;
    // With 7 stars, the offers for 3 and 6 are Ready and the one for 9 is OnTheWay. The verb holds
    // a copy of its offer, since the loop's reference is gone when the button is tapped.
    for (const Offer &offer : m_offers)
        rows.push_back({.picture = formatString("json/texture/crazy/buff%d.png", offer.property),
                        .title = formatString("%s +%d%%", battlePropName(offer.property), offer.percent),
                        .text = say(kPriceText, offer.price),
                        .done = stars,
                        .aim = offer.price,
                        .state = stars >= offer.price ? ClaimState::Ready : ClaimState::OnTheWay,
                        .verb = {GetString(kBuyText), [this, offer] { buy(offer); }}});
    showRows(std::move(rows));
}

void CBuffOfferLayer::buy(Offer offer) {
    // When this fails, no stars are taken and the offers stay open for another try.
    if (!SendRequestAndApply(kBuyCrazyAdventureBuff, std::uint8_t(offer.price), std::uint8_t(offer.property)))
        return;
    run().addCrazyAdventureAddBuff(offer.property, offer.percent);
    run().addConsumStarNum(offer.price);
    close();
    refreshAdventure();
}

} // namespace Dunmarrow
