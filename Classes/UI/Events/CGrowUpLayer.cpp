/*
 * Lists the growth fund's steps, adds up what they pay and offers the fund for sale until it is
 * opened. The table, the sum and the player's word of gifts all go by giftBit, so a step whose
 * level has no bit appears nowhere. A fill builds title, button and rows anew from CPlayer and the
 * tables. A claim leaves through claimVerb with the step's level, the same key that markTaken
 * turns into a bit.
 */
#include "Classes/UI/Events/CGrowUpLayer.h"

#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/PaymentTables.h"
#include "Classes/Data/Tables/TaskTables.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Events/EventTexts.h"
#include "Classes/UI/Shops/ShopScreens.h"

using namespace Dunmarrow::Event;
using Dunmarrow::Data::CPlayer;

Dunmarrow::CGameBaseLayer *createGrowthFundPopup() {
    return Dunmarrow::CGrowUpLayer::create();
}

namespace Dunmarrow {

// The player's word of gifts has a bit for every five levels; 0 for a level beyond it.
static std::uint32_t giftBit(int level) {
    // Level 5 gives bit 1 and level 155 bit 31; level 160 would be bit 32, past the word, and
    // gives 0.
    constexpr int kLevelsApart = 5, kBits = 32;
    const int bit = level / kLevelsApart;
    return bit >= 0 && bit < kBits ? 1u << bit : 0;
}

static std::vector<const SGrowUpData *> steps() {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    std::vector<const SGrowUpData *> steps;
    // Ids count from 1, so the last one equals the number of steps.
    for (int id = 1; id <= tables.GetGrowUpDataNum(); ++id)
        if (const SGrowUpData *step = tables.GetGrowUpData(id); step && giftBit(step->level) != 0)
            steps.push_back(step);
    return steps;
}

void CGrowUpLayer::markTaken(int level) {
    CPlayer &player = CPlayer::getInstance();
    player.setGrowUpGiftJudge(player.getGrowUpGiftJudge() | giftBit(level));
}

void CGrowUpLayer::fill() {
    setTitle(say(kFundText));
    updateBuyButton();
    reloadTable();
}

std::string CGrowUpLayer::headLine() const {
    int sum = 0;
    for (const SGrowUpData *step : steps())
        sum += step->amount;
    return say(kFundLineText, sum);
}

void CGrowUpLayer::updateBuyButton() {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    Verb verb;
    // Once the fund is open no offer matches, and the empty verb replaces the button set earlier.
    for (int index = 0; index < tables.GetShopRechargeDataNum(); ++index) {
        const SShopRechargeBaseData &offer = *tables.GetShopRechargeDataIndex(index);
        if (offer.IsGrowthPlan() && !CPlayer::getInstance().getGrowUpOpenFlag())
            verb = {say(kFundPriceText, offer.money), [this] { buy(); }};
    }
    setFootButton(verb);
}

void CGrowUpLayer::reloadTable() {
    const CPlayer &player = CPlayer::getInstance();
    std::vector<ClaimRow> rows;
    for (const SGrowUpData *step : steps()) {
        // At level 12 without the fund, steps 5 and 10 are None and 15 is Locked; buying it makes
        // 5 and 10 Ready until their bits are set.
        const bool isReached = player.GetLevel() >= step->level;
        rows.push_back({.picture = "json/texture/pic/achieve_levels.png",
                        .title = say(kFundStepText, step->level),
                        .aim = step->level,
                        .rewards = {{int(Currency::Diamonds), 0, step->amount}},
                        .state = stateOf(player.getGrowUpGiftJudge() & giftBit(step->level),
                                         isReached && player.getGrowUpOpenFlag(),
                                         isReached ? ClaimState::None : ClaimState::Locked),
                        .verb = claimVerb(step->level, kClaimGrowthFund, std::uint16_t(step->level))});
    }
    showRows(std::move(rows));
}

void CGrowUpLayer::buy() {
    showRechargeShopLayer(this, false);
}

} // namespace Dunmarrow
