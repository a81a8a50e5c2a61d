// The world boss: his poster, the step before a fight, and what his fall has brought. CKillBossData holds all that they
// show.

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/Game/awaitedPage.h"
#include "Classes/Game/connectAgain.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shops/ShopScreens.h"
#include "Classes/UI/Trials/CAfterBattlePage.h"
#include "Classes/UI/Trials/TrialScreens.h"
#include "Classes/UI/Trials/TrialTexts.h"

using namespace Dunmarrow::Trial;

namespace Dunmarrow {

// Who has done what to him today. A fight that is won ends here.
class CKillBossShowLayer : public CAfterBattlePage {
public:
    static CKillBossShowLayer *create() { return orvel2d::createObject<CKillBossShowLayer>(); }
    bool init() override { return initEntry(ShapeFrame::page(EventCopyInterface)); }

private:
    Poster poster() override;
};

// The way into the fight. One that is lost ends here too, and the player waits for the next, or pays.
class CKillBossChallengeLayer : public CAfterBattlePage, public SingleInstance<CKillBossChallengeLayer> {
public:
    static CKillBossChallengeLayer *create() { return orvel2d::createObject<CKillBossChallengeLayer>(); }
    bool init() override { return initEntry(ShapeFrame::page(KillBossShowInterface)); }

private:
    Poster poster() override;
};

// Over his poster, when he has fallen.
class CKillBossEndLayer : public CEntryShape, public SingleInstance<CKillBossEndLayer> {
public:
    static CKillBossEndLayer *create() { return orvel2d::createObject<CKillBossEndLayer>(); }
    bool init() override { return initEntry(ShapeFrame::popup()); }

private:
    Poster poster() override;
};

static const InterfaceScreen<CKillBossShowLayer> s_showScreen(KillBossShowInterface);
static const InterfaceScreen<CKillBossChallengeLayer> s_challengeScreen(KillBossChallengeInterface);
static const UnderWay s_underWay(CKillBossEndLayer::isOpen);

// Stands in a fact for a name or a number that doesn't exist yet.
static constexpr const char *kNone = "–";

static const CKillBossData &boss() {
    return CKillBossData::getInstance();
}

// There is no flag for his fall: the name of whoever struck the last blow tells it, and an empty
// one means that he still stands. The name is read at once, so it must not be null. Pictures,
// rules and buttons of both pages hang on this one test.
static bool isBeaten() {
    return *boss().getKillBossName() != '\0';
}

static const char *bossPicture() {
    return isBeaten() ? "json/texture/trials/beaten.png" : "json/texture/trials/boss.png";
}

static Fact ownDamage() {
    return {GetString(kOwnDamageText), std::to_string(boss().getSelfHurtValue())};
}

static Fact ownRank() {
    // Ranks count from 1. With 0 or less the player has none, and the dash is shown instead of a
    // number.
    return {GetString(kOwnRankText), boss().getSelfRank() > 0 ? std::to_string(boss().getSelfRank()) : kNone};
}

static Fact fighter(Text caption, const char *name) {
    // An empty name gives the dash, so the last blow reads "–" for as long as isBeaten() is false.
    return {GetString(caption), *name ? name : kNone};
}

// Grey once he is beaten.
static Verb whileHeStands(Text word, std::function<void()> act) {
    // The empty function is what takes the action off the button; its word stays.
    return {GetString(word), isBeaten() ? nullptr : std::move(act)};
}

// Built from the present data each time it is asked for. The picture, the rules and the button all
// follow isBeaten(), so they change together.
CEntryShape::Poster CKillBossShowLayer::poster() {
    return {.title = GetString(kBossText),
            .picture = bossPicture(),
            .rules = GetString(isBeaten() ? kBossBeatenText : kBossRulesText),
            .facts = {ownDamage(), fighter(kMostDamageText, boss().getFirstHurtName()), ownRank(),
                      fighter(kLastBlowText, boss().getKillBossName())},
            .verb = whileHeStands(kChallengeText, [] { OpenInterface(KillBossChallengeInterface); }),
            .ways = {{Way::Ranking, [] { requestRanking(BossRanks, RanksForPopup); }},
                     {Way::Shop, [this] { openPopup(createExchangeShop(MeritShop)); }}}};
}

static void fight() {
    SendEnterBattleRequest(KillBossMissionID, 0, BossBattle, false);
}

// The button may be up to a second behind the end of the wait.
static void revive() {
    // If the wait has run out meanwhile, there is nothing left to pay for: the page is filled anew
    // and offers the fight. Otherwise the price is checked before the request goes out.
    if (!boss().IsReviveTimeIng())
        refreshKillBossChallenge();
    else if (canPayDiamonds(Data::CPlayer::getInstance().GetReviveCost()))
        SendRequestAndWait(kBuyBossRevive);
}

// First describes a player who may fight now, or a boss who is beaten. A running wait then
// replaces the rules, the last fact and the button, and adds a price.
CEntryShape::Poster CKillBossChallengeLayer::poster() {
    const Data::CPlayer &player = Data::CPlayer::getInstance();
    Poster poster{.title = GetString(kBossText),
                  .picture = bossPicture(),
                  .rules = GetString(isBeaten() ? kBossBeatenText : kReadyText),
                  .facts = {ownDamage(),
                            {GetString(kFightsTodayText), std::to_string(player.GetAttackBossCount())},
                            {GetString(kNextFightText), isBeaten() ? kNone : GetString(kNowText)}},
                  .verb = whileHeStands(kFightText, fight)};
    // His fall comes before the wait: once he is beaten, a wait that still runs changes nothing
    // here, and nobody is offered a revival for a fight that can't be had.
    if (!isBeaten() && boss().IsReviveTimeIng()) {
        poster.rules = GetString(kFallenText);
        // back() is the fact about the next fight, so that one has to stay last in the list above.
        // With 12 seconds to go, the 12 takes the place of the word for "now".
        poster.facts.back().value = say(kSecondsText, boss().getReviveTime());
        poster.verb = {GetString(kReviveText), revive};
        // The same cost that revive() checks, so the price on the button and the one that must be
        // affordable agree.
        poster.price = Price{Currency::Diamonds, player.GetReviveCost()};
    }
    return poster;
}

CEntryShape::Poster CKillBossEndLayer::poster() {
    return {.title = GetString(kVictoryText),
            .picture = "json/texture/trials/cup.png",
            .rules = GetString(kBossBeatenText),
            .facts = {ownDamage(), ownRank(), {GetString(kGoldWonText), std::to_string(boss().getRankGold())}},
            .verb = {GetString(kOnwardText), [this] { close(); }}};
}

} // namespace Dunmarrow

using namespace Dunmarrow;

void enterEventWithLevel14() {
    // Below the needed level it ends here, and no request is sent.
    if (!hasLevel(LevelFunctionLimit.Open_KillBoss))
        return;
    // The awaited page is named before the request leaves, so that it is already known when the
    // answer comes.
    awaitPage(KillBossShowInterface);
    SendRequestAndWait(kBossState);
}

void refreshKillBossChallenge() {
    // The wait may end while the player is elsewhere. Then there is no page to fill, and the next
    // one that opens reads the present state by itself.
    if (CKillBossChallengeLayer *page = CKillBossChallengeLayer::instance())
        page->refill();
}

void showKillBossEndLayer() {
    Game::CRootScene::getInstance()->Add2ndNodeChild(CKillBossEndLayer::create());
    awaitGlance();
}
