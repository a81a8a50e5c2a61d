/*
 * Plays a customer who makes random deals while the connection misbehaves, and checks afterwards
 * what the server took from him. The two tables hold ways to a button; deals() draws one, makes()
 * walks to its last tap and hands that button to a randomly drawn mishap. isHeard() hangs on the
 * server's request hook, counts requests and sign-ins, and fires the one-shot m_atNextRequest with
 * which a mishap interferes. makes() sets m_agreed, m_shownBefore and m_isUndone before the press,
 * and the mishaps read or change them, so a mishap can't be run without it.
 */
#include "tests/journey/kit/Dealer.h"

#include "Classes/Data/Player/EventPages.h"
#include "Classes/Data/shorthands.h"
#include "Classes/NetWork/GameNetManager.h"
#include "standin/MessageNames.h"
#include "standin/Player.h"
#include "standin/Server.h"
#include "standin/shared/Purse.h"
#include "tests/journey/kit/Steps.h"

namespace {

Way training(const char *name, const std::string &tab, const std::string &button) {
    return {name, HeroListInterface, {"herolistlayer/[1]/17", "shengelayer/'" + tab + "'", button}};
}

Way shopping(const char *name, const std::string &tab) {
    return {name,
            HomePageInterface,
            {"mainbottomlayer_01/8", "all_shop_layer/'" + tab + "'", "all_shop_layer/rows/[0]/BtnBuy",
             "bulk_purchase_layer/10"}};
}

Way eventReward(const char *name, EventPage page, const std::string &button) {
    return {name, HomePageInterface, {"mainbottomlayer_01/12", "events_hub/strip/" + std::to_string(page), button}};
}

const std::string kPiece = "equiplistlayer/equips/[0]/", kAlliance = "mainbottomlayer_01/17",
                  kFirstReward = "shape_list_inset/rows/[0]/'Claim'",
                  kPopupReward = "shape_list_popup/rows/[0]/'Claim'", kPoster = "shape_entry_inset/main";

} // namespace

// The span looks into a static array, so it and references to its entries stay valid after the
// call. The first entry has to stay the training of a level, because deals() takes it as front()
// for its extra deal.
std::span<const Way> payments() {
    static const Way s_deals[] = {
        training("a level", "Level", "enhancelayer/5"),
        training("a skill", "Skills", "heroinfo_skill_layer/100"),
        training("an evolution", "Evolve", "evolutionlayer/4"),
        training("a breakthrough", "Break", "tupolayer/2"),
        training("a promotion", "Promote", "shengelayer01/2"),
        {"a hero from souls", HeroListInterface, {"herolistlayer/'Souls'", "herolistlayer/[0]/8"}},
        {"strengthening", EquipListInterface, {kPiece + "'Strengthen'", "equip_qianghualayer/18"}},
        {"refining", EquipListInterface, {kPiece + "'Refine'", "equip_jinglianlayer/23"}},
        {"a piece from fragments", EquipListInterface, {"equiplistlayer/'Shards'", "equiplistlayer/[0]/'Make'"}},
        {"a summon for gold", CallEquipInterface, {"conjure_equiplayer/9"}},
        {"ten summons for gold", CallEquipInterface, {"conjure_equiplayer/12"}},
        {"a summon for diamonds", CallEquipInterface, {"conjure_equiplayer/22"}},
        {"ten summons for diamonds", CallEquipInterface, {"conjure_equiplayer/23"}},
        {"energy", HomePageInterface, {"topinfolayer/4", "TiliTipsLayer/'Buy'"}},
        {"gold", HomePageInterface, {"topinfolayer/8", "money_product_layer/10"}},
        {"new goods", HomePageInterface, {"mainbottomlayer_01/8", "all_shop_layer/'Refresh'"}},
        shopping("goods of the market", "Market"),
        shopping("goods for honour", "Honour"),
        shopping("goods for reputation", "Reputation"),
        shopping("goods for merit", "Merit"),
        {"a place in an alliance",
         HomePageInterface,
         {kAlliance, "gonghui_layer01/'Join one'", "gonghui_layer03/['Bran']/2"}},
        {"goods of an alliance", HomePageInterface, {kAlliance, "gonghui_layer04/'Shop'", "gonghui_layer07/[0]/'Buy'"}},
        {"a gift to his alliance", HomePageInterface, {kAlliance, "gonghui_layer04/'Donate'", "gonghui_layer06/30/1"}},
        {"a sold piece",
         EquipListInterface,
         {"equiplistlayer/'Sell'", "sell_selectherolayer/[0]/4", "sell_selectherolayer/'Sell'"}},
        {"diamonds", HomePageInterface, {"topinfolayer/3/2", "shoplayer/'6 yuan'"}},
        {"the gift of his VIP level",
         HomePageInterface,
         {"topinfolayer/3/2", "shoplayer/'Privileges'", "shoplayer/19/10"}},
        {"better pieces", DeckInterface, {"deckhero/33"}},
        {"stronger pieces", DeckInterface, {"deckhero/27"}},
    };
    return s_deals;
}

std::span<const Way> claims() {
    static const Way s_deals[] = {
        {"another in the team", DeckInterface, {"deckhero/29", "selectherolayer/[0]/25", "selectherolayer/'Confirm'"}},
        {"a parcel", ItemListInterface, {"daojulayer/['Forgotten Parcel']/'Use'", "use_layer/'Use'"}},
        {"a meal", ItemListInterface, {"daojulayer/['Buttered Bread']/'Use'", "use_layer/'Use'"}},
        {"skill points",
         HeroListInterface,
         {"herolistlayer/[1]/17", "shengelayer/'Skills'", "heroinfo_skill_layer/'Buy'", "skill_buy_tips/4"}},
        eventReward("an achievement", AchievementsPage, kFirstReward),
        eventReward("a sign-in", SignInPage, kFirstReward),
        eventReward("a first day", FirstDaysPage, kFirstReward),
        eventReward("the month card", MonthCardPage, kFirstReward),
        eventReward("a single charge", SingleChargePage, kFirstReward),
        eventReward("a total charge", TotalChargePage, kFirstReward),
        eventReward("days of charging", SuccessiveChargePage, kFirstReward),
        eventReward("a chapter won early", PlotCompetitionPage, kFirstReward),
        eventReward("a prayer", PrayerPage, kPoster),
        eventReward("an augury", AuguryPage, kPoster),
        {"a daily task", HomePageInterface, {"mainbottomlayer_01/5", kPopupReward}},
        {"a box of the day", HomePageInterface, {"mainbottomlayer_01/5", "daily_boxes/1"}},
        {"the carnival", HomePageInterface, {"mainbottomlayer_01/16", kPopupReward}},
        {"an offer", HomePageInterface, {"mainbottomlayer_01/20", kPopupReward}},
        {"power", HomePageInterface, {"mainbottomlayer_01/18", "shape_list_page/rows/[0]/'Claim'"}},
        {"stars", ChapterInterface, {"levelmap/rewards", "shape_list_popup/'Claim'"}},
        {"letters", HomePageInterface, {"mainbottomlayer_01/6", "menulayer/Button_present", "giftlayer/'Claim all'"}},
        {"energy of friends",
         HomePageInterface,
         {"mainbottomlayer_01/4", "friendranklayer/7", "newmessagelayer/'Energy'", "newmessagelayer/'Take all'"}},
        {"energy for a friend", HomePageInterface, {"mainbottomlayer_01/4", "friendranklayer/rows/[0]/8"}},
        {"a box of the alliance", HomePageInterface, {kAlliance, "gonghui_layer04/'Donate'", "gonghui_layer06/27"}},
        {"a new friend",
         HomePageInterface,
         {"mainbottomlayer_01/4", "friendranklayer/7", "newmessagelayer/'Requests'", "newmessagelayer/'Accept all'"}},
    };
    return s_deals;
}

// The hook holds `this`, so the dealer must stay where it is and end before the traveller does; a
// second dealer on the same traveller would take the first one's place.
Dealer::Dealer(Traveller &traveller, unsigned seed, const OtherServer &server)
    : m_traveller(traveller), m_dice(seed), m_delay(server.delay) {
    traveller.server().onRequest = [this](const standin::Message &request) { isHeard(request); };
}

Dealer::~Dealer() {
    m_traveller.server().onRequest = nullptr;
}

void Dealer::isHeard(const standin::Message &request) {
    const standin::MessageName name{request.type, request.id};
    // These messages are neither counted nor allowed to use up m_atNextRequest, which is meant for
    // the request of the press.
    if (name == standin::kHeartbeat || name == standin::kHeroBattleValues) // it leaves by itself
        return;
    ++m_heard;
    m_signIns += name == standin::kLoadPlayer;
    // The member is emptied before the call, so the handler may arm a successor, as isRefused()
    // does, and one that throws, as in losesTheRequest(), isn't called twice.
    if (m_atNextRequest)
        std::exchange(m_atNextRequest, nullptr)(request);
}

Script Dealer::deals(int times) {
    constexpr int kDealsOfADay = 10, kDealsForATurnOfFortune = 4, kDealsForATraining = 3;
    // The copy lives in the coroutine's frame, so the references that makes() holds last through
    // its waits.
    std::vector<Way> all(payments().begin(), payments().end());
    all.insert(all.end(), claims().begin(), claims().end());
    for (; times > 0; --times) {
        if (m_dice.oneIn(kDealsForATraining)) // which nobody answers
            co_await makes(all.front());
        co_await makes(m_dice.among(all));
        co_await m_traveller.signsInAnew(m_dice.oneIn(kDealsOfADay) ? 24 : 0);
        if (m_dice.oneIn(kDealsForATurnOfFortune))
            co_await hasATurnOfFortune();
    }
}

// Gold and diamonds go into one sum, so a price in either is measured alike: 500 gold and 40
// diamonds make 540, and 520 after paying 20 diamonds. Widening the first term keeps the addition
// in 64 bits.
static std::int64_t moneyOf(standin::Player &player) {
    const standin::Purse &purse = player.part<standin::Purse>();
    return std::int64_t{purse.gold} + purse.diamonds;
}

static std::int64_t moneyShown() {
    return std::int64_t{player().GetCurGold()} + player().GetCurDiamond();
}

static int priceOn(const std::string &button) {
    return numberAt(button + "/amount");
}

Script Dealer::makes(const Way &deal) {
    static const struct {
        const char *name;
        Script (Dealer::*press)(std::string button);
    } kFortunes[] = {
        {"all goes well", &Dealer::presses},
        {"the answer is slow", &Dealer::pressesTwice},
        {"the answer is late", &Dealer::waitsInVain},
        {"it is refused", &Dealer::isRefused},
        {"the line is cut before the press", &Dealer::losesTheLineBefore},
        {"the request is lost", &Dealer::losesTheRequest},
        {"the answer is lost", &Dealer::losesTheAnswer},
        {"the line is cut afterwards", &Dealer::losesTheLineAfter},
    };
    const auto &[fortune, press] = m_dice.among(kFortunes);
    m_traveller.note("wants " + std::string(deal.name) + "; " + fortune);
    bool isThere = false;
    co_await comesTo(deal, isThere);
    // Also taken for a way without taps, since isThere then stays false; so back() below has an
    // entry to return.
    if (!isThere)
        co_return m_traveller.note("finds none");

    const std::string &button = deal.taps.back();
    // Looked up before the press, which may take the button away. Ways without an amount skip the
    // check of what was paid.
    const bool hasPrice = Traveller::find(button + "/amount");
    m_agreed = priceOn(button);
    m_shownBefore = moneyShown();
    // The server's purse is what the final check measures, while m_shownBefore is the client's
    // view, by which pressesAgain() tells whether the first payment already shows.
    const std::int64_t before = moneyOf(m_traveller.serversPlayer());
    const int signInsBefore = m_signIns;
    m_isUndone = false;
    co_await (this->*press)(button);
    // A cut line calls for a new sign-in, so none are checked then. On a line that held, the count
    // must grow by exactly one if the client had to take back what it showed, and by none
    // otherwise.
    if (!g_pGameNetManager->IsConnected())
        co_await connectsAgain(m_traveller);
    else
        EXPECT_EQ(m_signIns - signInsBefore, int(m_isUndone)) << "he was signed in anew, or had to be";
    co_await m_traveller.rests();
    if (m_delay > 0)
        co_await m_traveller.waits(m_delay);
    // An upper bound, so a refused or lost deal that cost nothing passes. With 1000 before and 100
    // agreed, 900 left passes and 800 fails, unless pressesAgain() has raised the sum agreed.
    if (hasPrice)
        EXPECT_LE(before - moneyOf(m_traveller.serversPlayer()), m_agreed) << deal.name << "; " << fortune;
}

// What isn't offered today isn't there.
Script Dealer::comesTo(const Way &deal, bool &isThere) {
    constexpr double kPatience = 2, kGlance = 0.25;
    OpenInterface(deal.from);
    for (const std::string &path : deal.taps) {
        for (double waited = 0; waited < kPatience && !Traveller::find(path); waited += kGlance)
            co_await m_traveller.waits(kGlance);
        isThere = Traveller::find(path);
        if (!isThere)
            co_return;
        // Compares addresses, not texts, so the last entry alone is left untapped, for the mishap
        // to press, even if an earlier one reads the same.
        if (&path != &deal.taps.back())
            co_await m_traveller.taps(path);
    }
}

Script Dealer::hasATurnOfFortune() {
    constexpr const char *kOrders[] = {"gold 20000",     "gold 9000000", "diamonds 600",
                                       "diamonds 90000", "stamina 300",  "points 0"};
    co_await m_traveller.orders(m_dice.among(kOrders));
}

// --- What may happen at the press

Script Dealer::presses(std::string button) {
    co_await m_traveller.taps(button);
}

// What a late answer begins ends as much later.
void Dealer::serverFallsSilent() {
    for (const char *countdown : {"seconds to ", "single charge ", "total charge "})
        m_traveller.excuses(countdown);
    // The silence lasts until recovers(), which the caller has to call once it is done.
    m_traveller.suffers("silent");
}

Script Dealer::pressesTwice(std::string button) {
    serverFallsSilent();
    co_await m_traveller.taps(button);
    co_await pressesAgain(button);
    m_traveller.recovers();
}

Script Dealer::waitsInVain(std::string button) {
    constexpr double kPastTheOverlay = 16;
    m_traveller.forgives(Traveller::kWaitRunsOut);
    serverFallsSilent();
    co_await m_traveller.taps(button);
    co_await m_traveller.waits(kPastTheOverlay);
    // Where no heartbeat says what the server has counted, a point that it told of earlier now hides the one spent.
    if (!g_pGameNetManager->openRequests().isAnyApplied())
        m_traveller.excuses("skillPoints");
    co_await pressesAgain(button);
    m_traveller.recovers();
}

// What the first press has bought for certain shows in his purse. Otherwise it is still the same deal.
Script Dealer::pressesAgain(std::string button) {
    if (!Traveller::find(button))
        co_return;
    // Once the first payment shows, a second press is a deal of its own at the price now on the
    // button: 50 agreed, then 60, allows 110. While the purse looks untouched the sum stays 50,
    // and being charged for both presses fails the check in makes().
    if (moneyShown() != m_shownBefore)
        m_agreed += priceOn(button);
    co_await m_traveller.tapsAt(Traveller::placeOf(button));
}

// Only this once. He presses again, unless he had been shown the result already: then all comes anew.
Script Dealer::isRefused(std::string button) {
    // Runs inside the server's handling of the first request after the tap. It sets the refusal
    // and arms a second handler that lifts it at the next request, so one request is refused even
    // if the tap sends several.
    m_atNextRequest = [&](const standin::Message &request) {
        constexpr int kTooLittleGold = 22;
        const MessageName name{std::uint8_t(request.type), std::uint8_t(request.id)};
        // Has to be read now, before the refusal is answered: makes() expects a new sign-in
        // exactly when the client had already shown the result.
        m_isUndone = g_pGameNetManager->openRequests().isApplied(name);
        m_traveller.server().game.faults.result = kTooLittleGold;
        m_atNextRequest = [&](const standin::Message &) { m_traveller.recovers(); };
    };
    const int heardBefore = m_heard;
    co_await m_traveller.taps(button);
    // If no request or just one came, a handler is still armed and the fault may still be set;
    // both are cleared here so that they don't hit the second press.
    m_atNextRequest = nullptr;
    m_traveller.recovers();
    const int heard = m_heard;
    // Nothing was sent, the result was withdrawn, or the button is gone: in these cases there is
    // nothing to press again.
    if (heard == heardBefore || m_isUndone || !Traveller::find(button))
        co_return;
    co_await pressesAgain(button);
    EXPECT_GT(m_heard, heard) << "he has pressed in vain";
}

Script Dealer::losesTheLineBefore(std::string button) {
    co_await m_traveller.presses(button);
    // The cut falls between finger down and finger up, so the button is released on a dead line.
    co_await m_traveller.losesTheLine();
    co_await m_traveller.lifts();
}

Script Dealer::losesTheRequest(std::string button) {
    m_traveller.forgives("Failed to read socket");
    m_atNextRequest = [](const standin::Message &) { throw std::runtime_error("the line is cut"); };
    co_await m_traveller.taps(button);
    // Disarms the handler if the tap sent nothing, or it would cut the line in a later deal.
    m_atNextRequest = nullptr;
}

Script Dealer::losesTheAnswer(std::string button) {
    m_traveller.suffers("silent");
    co_await m_traveller.taps(button);
    // Cut while the server is still silent; recovering first could let the answer through.
    co_await m_traveller.losesTheLine();
    m_traveller.recovers();
}

Script Dealer::losesTheLineAfter(std::string button) {
    co_await m_traveller.taps(button);
    co_await m_traveller.losesTheLine();
}
