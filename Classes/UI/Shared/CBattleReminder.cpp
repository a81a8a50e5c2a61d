/*
 * Offers a reset of used-up attempts for diamonds. showBattleReminder first checks that a reset is
 * left, then opens the popup; poster works out the count and the price anew at each fill. A tap
 * goes to buy, which sends the request through pendingReset, and the answer comes back to
 * onBuyResult, which closes the popup and runs the callback. Each helper starts from the
 * ReminderKind, which offerOf turns into the ResetKind that the tables and the request use.
 */
#include "Classes/UI/Shared/CBattleReminder.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Shared/Affording.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CPlayer;

namespace {

// The kinds run from 1 to 4, so the titles take 311 to 314 and the next text starts at 315. A
// fifth kind would land on kUsedUpText.
enum Text : std::uint32_t {
    kTitleTexts = 310, // and the kind
    kUsedUpText = 315,
    kRunOverText,
    kResetsLeftText,
    kOwnDiamondsText,
    kBuyText,
    kNoResetLeftText,
    kPaidText,
};

// The order must be that of ReminderKind, since offerOf takes the kind less MissionReminder as the
// index: ArenaReminder is 2, and 2 - 1 = 1 is the row with ArenaReset.
constexpr struct Offer {
    ResetKind reset;
    const char *picture;
} kOffers[] = {
    {MissionReset, "json/texture/kind/subjectmap.png"},
    {ArenaReset, "json/texture/kind/subjectsword.png"},
    {CopyReset, "json/texture/kind/subjectglass.png"},
    {CrazyAdventureReset, "json/texture/kind/subjectboots.png"},
};

const Offer &offerOf(ReminderKind kind) {
    return kOffers[kind - MissionReminder];
}

// A mission or copy without a record counts as never reset. The other two kinds ignore the id, and
// that of a copy is cut to 16 bits for the lookup.
int resetsBought(ReminderKind kind, std::uint32_t id) {
    const auto resetsOf = [](const auto *record) { return record ? int(record->resets) : 0; };
    const CGmameResetBuyTimesData &records = CGmameResetBuyTimesData::getInstance();
    switch (kind) {
    case MissionReminder:
        return resetsOf(records.getMissionChallengeData(id));
    case ArenaReminder:
        return CPlayer::getInstance().getPvPChallengeInfo().resets;
    case CopyReminder:
        return resetsOf(records.getActivityInfo(std::uint16_t(id)));
    case CrazyAdventureReminder:
        return CCrazyAdventureData::getInstance().getAdventureSelfData()->resetCount;
    }
    return 0;
}

// Nothing here stops the difference from going below zero, so test it with <= 0, as
// showBattleReminder does.
int resetsLeft(ReminderKind kind, std::uint32_t id) {
    return CGameDataManager::getInstance().getVipResetTimes(offerOf(kind).reset) - resetsBought(kind, id);
}

// `bought` is the number of resets before the one that is priced: 2 gives the price of the third.
// A kind without a row costs 0.
int priceAfter(ReminderKind kind, int bought) {
    const SResetPurchaseData *row = CGameDataManager::getInstance().getRestTimeBaseData(offerOf(kind).reset);
    return row ? row->costAfter(bought) : 0;
}

} // namespace

void showBattleReminder(ReminderKind kind, CGameBaseLayer *opener, std::uint32_t id, std::function<void()> onReset) {
    // While an offer is open, a second call is dropped together with its callback, even if it is
    // for another kind or id.
    if (CBattleReminder::isOpen())
        return;
    if (resetsLeft(kind, id) <= 0)
        return ShowTipsMessage(GetString(kNoResetLeftText));
    // The popup keeps this callback, and the StrongRef in it keeps the opener alive just as long.
    // An opener that is no CShapeLayer fails the cast and is left to `onReset`.
    auto refresh = [opener = StrongRef(opener), onReset = std::move(onReset)] {
        if (auto *shape = dynamic_cast<CShapeLayer *>(opener.get()))
            shape->refill();
        if (onReset)
            onReset();
    };
    Game::CRootScene::getInstance()->Add2ndNodeChild(CBattleReminder::create(kind, id, std::move(refresh)));
}

namespace Dunmarrow {

PendingRequest<ResetPurchase> &pendingReset() {
    static PendingRequest<ResetPurchase> s_reset;
    return s_reset;
}

CBattleReminder *CBattleReminder::create(ReminderKind kind, std::uint32_t id, std::function<void()> onReset) {
    return createWith<CBattleReminder>(&CBattleReminder::initWithOffer, kind, id, std::move(onReset));
}

bool CBattleReminder::initWithOffer(ReminderKind kind, std::uint32_t id, std::function<void()> onReset) {
    m_kind = kind;
    m_subject = id;
    m_onReset = std::move(onReset);
    return initEntry(ShapeFrame::popup(kSecondPopupPriority));
}

// The button captures the price of this fill, so buy checks the same amount that the player sees.
// The next fill replaces both.
CEntryShape::Poster CBattleReminder::poster() {
    const int price = priceAfter(m_kind, resetsBought(m_kind, m_subject));
    return {.title = GetString(kTitleTexts + std::uint32_t(m_kind)),
            .picture = offerOf(m_kind).picture,
            .rules = GetString(m_kind == CrazyAdventureReminder ? kRunOverText : kUsedUpText),
            .facts = {{GetString(kResetsLeftText), std::to_string(resetsLeft(m_kind, m_subject))},
                      {GetString(kOwnDiamondsText), std::to_string(CPlayer::getInstance().GetCurDiamond())}},
            .verb = {GetString(kBuyText), [this, price] { buy(price); }},
            .price = Price{Currency::Diamonds, price}};
}

// If the diamonds do not suffice, the popup closes and nothing is sent. Otherwise it stays open
// until onBuyResult. The price is not part of the request, which carries just the kind and the id.
void CBattleReminder::buy(int price) {
    if (!canPayDiamonds(price))
        return close();
    const ResetPurchase purchase{offerOf(m_kind).reset, m_subject};
    pendingReset().send(purchase, kResetAttempts, std::uint8_t{purchase.kind}, purchase.id);
}

void CBattleReminder::onBuyResult(std::uint8_t kind, std::uint32_t id) {
    if (kind != offerOf(m_kind).reset || id != m_subject) // the late answer to another offer
        return;
    // Holds the popup beyond close(), which might otherwise free it before m_onReset is read.
    const StrongRef<CBattleReminder> self = this;
    // The new reset is already counted, so one is taken off to find what was paid: with 3 bought
    // now, the price is that after 2.
    ShowTipsMessage(say(kPaidText, priceAfter(m_kind, resetsBought(m_kind, m_subject) - 1)).c_str());
    close();
    // The callback must not be empty, for calling an empty std::function throws.
    // showBattleReminder hands over its own lambda even when its caller gave none.
    m_onReset();
}

} // namespace Dunmarrow
