/*
 * Shows what a won battle brought and then lets the player go back or on to the next mission.
 * onEnter books the experience at once but keeps the old values, so that the bar can count from
 * them to the new ones after the card has slid in and any new heroes have been shown. The count
 * ends by itself, by a touch on the drop list, or at once if there is nothing to count.
 * FinishExpAnimation then opens the level-up layer or enables the buttons, hidden until then.
 */
#include "Classes/Battle/Results/CBattleWinLayer.h"

#include "Classes/Battle/Results/BattleResults.h"
#include "Classes/Battle/Results/waysOn.h"
#include "Classes/Battle/Scene/BattleScreens.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/fit.h"
#include "Classes/Data/Player/CBoxDropData.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CurrentBattle.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/NetDisconnectLayer.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "Classes/UI/Menu/COpenFunctionLayer.h"
#include "Classes/UI/Shared/CCallOnePreviewLayer.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/RewardCell.h"
#include "engine/actions/CCActionInterval.h"
#include "engine/actions/CCActionProperties.h"
#include "extensions/Studio/GUI/LoadingBar.h"
#include "extensions/Studio/GUI/ScrollView.h"

using namespace orvel2d;
using namespace Dunmarrow;
using namespace Dunmarrow::Battle;

void showBattleWinLayer() {
    if (!CBattleWinLayer::isOpen())
        showBattleResult(CBattleWinLayer::create());
}

namespace Dunmarrow {

static constexpr int kDropList = 60;
static constexpr float kMiddle = 384;
static constexpr float kTick = 0.01f; // seconds for a step of the count

// Gives 0 for a level without a row; showExperience checks for that before it divides.
static int experienceFor(int level) {
    const SPlayerBaseData *row = CGameDataManager::getInstance().GetPlayerBaseByLvl(level);
    return row ? row->exp : 0;
}

bool CBattleWinLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/sljianglilayer.json", kPopupPriority))
        return false;
    m_back = onTap("Button", [this] { OnButtonTouched(); });
    m_next = onTap("ButtonNext", [this] { OnNextButtonTouched(); });
    markGuideTarget(m_back, kBackToMapTrigger);
    // Both stay hidden until EnableButtons, so nobody leaves before the count is over.
    setShown(m_back, false);
    setShown(m_next, false);
    // The kind of touch is ignored, so the first event on the list already ends the count.
    onTouch(find(kDropList), [this](ui::TouchEventType) { SkipExpAnimation(); });
    // A copy, since the global may change while the layer is open. OnButtonTouched writes it back.
    m_mission = g_nCurMissionId;
    return true;
}

void CBattleWinLayer::onEnter() {
    // A guide step on show counts as clicked. One that still waits at the first battle is passed
    // by saving the next id, as that battle is now won.
    if (g_bGuideStepShown)
        checkNoviceGuideClickAtTrigger(kInFirstBattleTrigger);
    else if (isGuideTriggerIn({kBeforeFirstBattleTrigger, kInFirstBattleTrigger}))
        saveGuideIdToServer(g_GuideId + 1);
    CFilterLayer::onEnter();
    PushMusicMsg(kVictoryMusic);
    // Must come before takeExperience, which sets the two result values shown here to 0.
    ShowRewardSummary();
    takeExperience();
    shapeCard();
    slideIn(m_layout, [this] { onEnterActionDone(); });
}

void CBattleWinLayer::onExit() {
    PushMusicMsg(kHomeMusic);
    // The summary, the drop list and the new heroes all read these drops, so they are kept until
    // the layer goes.
    CBoxDropData::getInstance().Clear();
    CFilterLayer::onExit();
    if (isGuideTriggerIn({kInFirstBattleTrigger}))
        hideNoviceGuide();
}

// What was won

static int goldAmongDrops() {
    const CBoxDropData &drops = CBoxDropData::getInstance();
    // Added up in 64 bits, so that many large drops can't overflow before fit is applied.
    std::int64_t gold = 0;
    for (int n = 0; n < drops.GetDropNum(); ++n)
        if (const GameNet::SDropItem &drop = *drops.GetDropItem(n); drop.kind == GameNet::AwardGold)
            gold += drop.count;
    return fit<int>(gold);
}

void CBattleWinLayer::ShowRewardSummary() {
    constexpr std::uint32_t kExperience = 94, kGold = 95, kCrystals = 96, kReputation = 132, kHonour = 127,
                            kLeftToday = 1248, kRank = 1322;
    const auto show = [this](int place, std::uint32_t text, const char *picture, int amount) {
        find<ui::Label>(formatString("LabelDes%d", place))->setText(GetString(text));
        find<ui::ImageView>(formatString("ImageDes%d", place))
            ->loadTexture(formatString("json/texture/%s.png", picture));
        // The two labels are used by place and not by meaning: in the arena LabelExp shows the
        // honour and LabelGold the rank.
        find<ui::Label>(place == 1 ? "LabelExp" : "LabelGold")->setText(std::to_string(amount));
    };
    if (IsCrazyAdventureBattle()) {
        const CCrazyAdventureData &adventure = CCrazyAdventureData::getInstance();
        // The chosen level counts from 1 here, so level 1 asks for entry 0. Without an entry both
        // amounts are 0.
        const SCrazyAdventureData *stage = adventure.getNowAdventureData(adventure.getSelectLv() - 1);
        show(1, kCrystals, "pic/pic_mojing_035", stage ? stage->crystals : 0);
        show(2, kReputation, "pic/pic_shengwang_036", stage ? stage->reputation : 0);
    } else if (isServerBattle()) { // the arena pays neither experience nor gold
        show(1, kHonour, "icon/cup", kHonourWon);
        show(2, kRank, "icon/crown", CCompetitionRankData::getInstance().getMyRankValue());
    } else if (IsFestivalChallengeBattle()) { // it pays no experience, and its gold comes as a drop
        show(1, kLeftToday, "icon/sword", festivalAttemptsLeft());
        show(2, kGold, "pic/pic_ditu_012", goldAmongDrops());
    } else {
        show(1, kExperience, "pic/pic_qianghua_017", g_nBattleResultExp);
        show(2, kGold, "pic/pic_ditu_012", g_nBattleResultValue);
    }
}

// Experience from tasks has waited for this moment too, and must not make the count slow.
void CBattleWinLayer::takeExperience() {
    constexpr int kTicks = 100;
    // Taking the value also sets it to 0, so it can't be booked twice. A negative one counts as no
    // gain.
    const int gained = std::max(std::exchange(g_nBattleResultExp, 0), 0);
    g_nBattleResultValue = 0;
    // Read before AddExp and CheckLevelUp change it, since the bar starts from here.
    m_shownExperience = player().GetExp();
    player().AddExp(gained);
    std::uint16_t oldLevel = 0, newLevel = 0;
    player().CheckLevelUp(oldLevel, newLevel);
    m_startLevel = m_shownLevel = oldLevel;
    // Aims at about 100 ticks, or one second: a gain of 2500 within a level moves 25 a tick. After
    // a new level the experience reached there counts if it is more: a gain of 300 that ends at
    // 4000 moves 40. Small gains move at least 1, or the count would never end.
    if (gained > 0)
        m_experienceStep = std::max(std::max(gained, newLevel > oldLevel ? player().GetExp() : 0) / kTicks, 1);
    showExperience(m_shownLevel, m_shownExperience);
}

void CBattleWinLayer::onEnterActionDone() {
    constexpr int kOverAll = 10;
    m_headline.show(m_layout, kOverAll, kVictoryEffect, {kMiddle, 1090});
    if (isServerBattle() && hasWonArenaRank())
        m_rankUp.show(m_layout, kOverAll, kRankUpEffect, {kMiddle, 320}, 0.7f, 0.7f); // below the card
    ShowStars();
    ShowDropList();
    // With new heroes the preview's callback starts the count instead. One of the two must do it,
    // as the buttons come only after the count.
    if (!ShowNewHeroes())
        StartExpAnimation();
}

void CBattleWinLayer::ShowStars() {
    constexpr float kApart = 60, kSeconds = 0.15f, kJump = 20;
    const int stars = getBattleStars();
    for (int i = 0; i < stars; ++i) {
        ui::Widget *star = find(formatString("start%d", i + 1));
        star->setVisible(true);
        // Spreads the row evenly around the middle: three stars stand at 324, 384 and 444, two at
        // 354 and 414.
        star->setPositionX(kMiddle + kApart * (float(i) - float(stars - 1) / 2));
        // Each star starts large and shrinks to 1.5 while it hops.
        star->setScale(4);
        star->runAction(CCSpawn::createWithTwoActions(CCScaleTo::create(kSeconds, 1.5f),
                                                      CCJumpBy::create(kSeconds, CCPointZero, kJump, 1)));
    }
}

// In two rows; only what fits into neither lengthens them.
static int dropColumns() {
    constexpr int kColumnsInView = 4;
    const int drops = CBoxDropData::getInstance().GetDropNum();
    // Three drops give 3 columns in one row, six give 4, and eleven give 6, so that two rows hold
    // them all. Without drops the result is 0, which shapeCard uses as its sign for nothing.
    return std::max(std::min(drops, kColumnsInView), (drops + 1) / 2);
}

// Where nothing has fallen, the card ends where the place for it began.
void CBattleWinLayer::shapeCard() {
    constexpr int kColumnsBesideChest = 3;
    const int columns = dropColumns();
    find("drops")->setVisible(columns > 0);
    find("chest")->setVisible(columns > 0 && columns <= kColumnsBesideChest);
    if (columns > 0)
        return;
    // The card loses this height and moves up by half of it, so a card placed by its middle keeps
    // its upper edge. The buttons move up by all of it, to stay at the lower edge: with 280, the
    // card moves 140 and they move 280.
    const float height = find("drops")->getSize().height;
    ui::Widget *card = find("card");
    card->setSize({card->getSize().width, card->getSize().height - height});
    card->setPositionY(card->getPositionY() + height / 2);
    for (ui::Widget *button : {m_back, m_next})
        button->setPositionY(button->getPositionY() + height);
}

void CBattleWinLayer::ShowDropList() {
    constexpr float kFirstColumn = 74, kApart = 130, kUpperRow = 222, kLowerRow = 82, kScale = 0.86f;
    const CBoxDropData &drops = CBoxDropData::getInstance();
    const int columns = dropColumns();
    auto *list = find<ui::ScrollView>(kDropList);
    // The margin of 74 stands on both sides with 130 between columns: 4 columns make 538, 6 make
    // 798.
    list->setInnerContainerSize({2 * kFirstColumn + kApart * float(columns - 1), list->getSize().height});
    for (int n = 0; n < drops.GetDropNum(); ++n) {
        const GameNet::SDropItem &drop = *drops.GetDropItem(n);
        auto *cell = ui::ImageView::create();
        // Fills the upper row first. Of six drops in 4 columns, numbers 0 to 3 stand above, and 4
        // and 5 below under the first two. dropColumns gives at least half the drops, so a third
        // row is never needed.
        cell->setPosition({kFirstColumn + kApart * float(n % columns), n < columns ? kUpperRow : kLowerRow});
        cell->setScale(kScale);
        list->addChild(cell);
        showReward(*this, cell, {drop.kind, drop.id, drop.count});
    }
}

bool CBattleWinLayer::ShowNewHeroes() {
    const CBoxDropData &drops = CBoxDropData::getInstance();
    std::vector<GameNet::SShowRaiseHero> heroes;
    for (int n = 0; n < drops.GetDropNum(); ++n)
        if (const GameNet::SDropItem &drop = *drops.GetDropItem(n); drop.kind == GameNet::AwardHero)
            heroes.push_back({{GameNet::AwardHero, drop.id, drop.count}, false});
    CCallOnePreviewLayer *preview = heroes.empty() ? nullptr : CCallOnePreviewLayer::getInstance();
    // Without heroes or without a preview the caller starts the count itself.
    if (!preview)
        return false;
    preview->ShowHeroListFromBattle(heroes, [] {
        // The callback looks the layer up again instead of holding it, because it may be gone when
        // the preview ends.
        if (isOpen())
            instance()->StartExpAnimation();
    });
    return true;
}

// The count

void CBattleWinLayer::StartExpAnimation() {
    // Until this is set a touch on the list is ignored, so the count can't be finished while the
    // heroes are still shown.
    m_isCounting = true;
    // The level may have risen all the same, by experience that was waiting, and
    // FinishExpAnimation announces that too.
    if (m_experienceStep == 0)
        FinishExpAnimation();
    else
        schedule(schedule_selector(CBattleWinLayer::onExpTick), kTick);
}

// A frame is longer than a tick, and takes as many steps. From a full bar it goes straight to the level that is
// reached.
void CBattleWinLayer::onExpTick(float dt) {
    // A frame of 0.033 seconds takes 3 steps and one of 0.016 takes 2. Very short frames take one,
    // so the count always moves on.
    const std::int64_t steps = std::max(std::lround(dt / kTick), 1L);
    m_shownExperience = fit<int>(m_shownExperience + steps * m_experienceStep);
    // What goes beyond the full bar is dropped, and the new level counts from 0. From level 5 to 7
    // the bar fills once, for 5, and then runs on in 7.
    if (m_shownLevel < player().GetLevel() && m_shownExperience >= experienceFor(m_shownLevel)) {
        m_shownLevel = player().GetLevel();
        m_shownExperience = 0;
    }
    // Checked after the change of level, so a new level that was reached with 0 experience ends
    // the count in the same tick.
    if (m_shownLevel >= player().GetLevel() && m_shownExperience >= player().GetExp())
        FinishExpAnimation();
    else
        showExperience(m_shownLevel, m_shownExperience);
}

void CBattleWinLayer::SkipExpAnimation() {
    // Without this, a touch after the end would open the level-up layer a second time.
    if (m_isCounting)
        FinishExpAnimation();
}

void CBattleWinLayer::FinishExpAnimation() {
    m_isCounting = false;
    unschedule(schedule_selector(CBattleWinLayer::onExpTick));
    // Writes the booked values, so the display is exact however far the count had come or
    // overshot.
    showExperience(player().GetLevel(), player().GetExp());
    // Compared with the level from before the booking. After a rise the buttons are not enabled
    // here, as the level-up layer comes first.
    if (m_startLevel < player().GetLevel())
        showPlayerLvUpLayer(m_startLevel, player().GetLevel());
    else
        EnableButtons();
}

void CBattleWinLayer::showExperience(int level, int experience) {
    const int needed = experienceFor(level);
    // At the highest level there is nothing left to fill, so the bar is shown full whatever the
    // player holds.
    if (level >= tables().GetMaxPlayerLvl())
        experience = needed;
    // Multiplied in 64 bits, because experience above some 21 million times 100 doesn't fit an
    // int. A need of 0 gives an empty bar instead of a division by zero.
    const std::int64_t percent = needed > 0 ? std::int64_t{experience} * 100 / needed : 0;
    find<ui::Label>("lvLabel")->setText(std::to_string(level));
    find<ui::Label>("LabelNextExp")->setText(progressText(experience, needed));
    // Only the bar is held at 100; the text above may show more than is needed.
    find<ui::LoadingBar>("LoadingBar", find("LoadingBarImage"))->setPercent(int(std::min<std::int64_t>(percent, 100)));
}

// The ways on

static void announceWhatOpens() {
    if (areFirstLessonsOver())
        ShowOpenFunctionTips();
    // The guide is tried only below that level, and its step is moved on only when it had nothing
    // to show.
    if (player().GetLevel() < LevelFunctionLimit.Open_Friend && !tryShowNoviceGuide())
        nextGuideStepIfTriggerIn({kInFirstBattleTrigger, kAfterLaterBattleTrigger});
}

void CBattleWinLayer::EnableButtons() {
    constexpr float kAlone = 380;
    // The first lessons are held at home, and the third mission is too hard without them.
    const bool hasNext = IsMissionBattle() && areFirstLessonsOver() && !SkipLayerInfoData::getInstance().isActive();
    setShown(m_back, true);
    setShown(m_next, hasNext);
    awaitGlance();
    // Without its neighbour the button moves to the middle.
    if (!hasNext)
        m_back->setPositionX(kAlone);
    // The way back gets the gold look when it is the only real way, either because the next button
    // is missing or because no mission follows.
    if (!hasNext || !isMissionAfter(m_mission))
        setButtonLook(m_back, ButtonLook::Gold);
    if (hasNext && !isMissionAfter(m_mission))
        setButtonLook(m_next, ButtonLook::Teal); // it only says why
    if (IsMissionBattle()) {
        announceWhatOpens();
        OpenPlotLayer(PlotAfterMission, 1);
    }
}

void CBattleWinLayer::OnButtonTouched() {
    // Without a line nothing is changed and the layer stays, so the button can be tapped again
    // later.
    if (!hasLine())
        return;
    // Put back before the steps below, which may look at the current mission and must find the one
    // that was won.
    g_nCurMissionId = m_mission;
    if (IsMissionBattle())
        checkNoviceGuideClickAtTrigger(kBackToMapTrigger);
    else if (IsChallengeBattle())
        CGmameResetBuyTimesData::getInstance().changeActivityChallengeTimes(g_nCurActivityId);
    leaveBattle(true);
    if (IsCrazyAdventureBattle())
        onCrazyAdventureWon();
    close();
    CloseInterface(BattleInterface);
}

void CBattleWinLayer::OnNextButtonTouched() {
    // Goes on from the mission kept at init, not from the global.
    if (hasLine())
        enterMissionAfter(m_mission);
}

} // namespace Dunmarrow
