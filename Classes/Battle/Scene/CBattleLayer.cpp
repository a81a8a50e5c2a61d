// The screen round the field: how it is set up and cleared, its buttons, and the player's touches.

#include "Classes/Battle/Scene/CBattleLayer.h"

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Rules/DelayedEvents.h"
#include "Classes/Battle/Scene/BattleField.h"
#include "Classes/Battle/Scene/CEffectManage.h"
#include "Classes/Battle/Scene/CExitBattleLayer.h"
#include "Classes/Common/CCWidgetFadeTo.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/ScreenResolution.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/connectAgain.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/Kinds.h"
#include "engine/base/CCArray.h"
#include "engine/input/CCTouch.h"
#include "extensions/Studio/GUI/LabelAtlas.h"
#include "platform/Chance.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using namespace orvel2d;
using orvel2d::extension::CCArmature;
using orvel2d::extension::CCBone;

namespace Dunmarrow::Battle {

using Data::CPlayer;
using Front::CWarFront;
using Game::CRootScene;

static const InterfaceScreen<CBattleLayer> s_screen(BattleInterface);
// The layer counts only while it hangs in a scene: one that is made but not yet added, or already
// taken out, is no battle under way.
static const UnderWay s_underWay([] { return g_CurBattleLayer && g_CurBattleLayer->getParent(); });

static constexpr int kExitButton = 25;

CBattleLayer::CBattleLayer() {
    // Two battle layers must not be in a scene together, as all others reach the battle through
    // this one pointer.
    if (g_CurBattleLayer && g_CurBattleLayer->getParent())
        gameLog::assertion("CBattleLayer", 858);
    g_CurBattleLayer = this;
    gameLog::createNow("CBattleLayer", this, "CBattleLayer", 858);
}

CBattleLayer::~CBattleLayer() {
    gameLog::destroyNow("CBattleLayer", this, "~CBattleLayer", 869);
    // A newer layer may have taken over the pointer, and then it must stay.
    if (g_CurBattleLayer == this)
        g_CurBattleLayer = nullptr;
}

bool CBattleLayer::init() {
    constexpr int kLootDepth = 5, kBehindWidgets = 1;
    // Without its layout the layer fails before any widget is looked up, so the members below stay
    // unset.
    if (!initializeLayerFromJsonFileWithTouch("json/pvebattlelayer.json", true))
        return false;
    m_boxLabel = find<ui::Label>("LabelBox", find("ImageBoxBack"));
    m_goldLabel = find<ui::Label>("LabelGold", find("ImageGoldBack"));
    m_waveLabel = find<ui::LabelAtlas>("nowSchedule", find("ImageScheduleBlack"));
    m_shade = find<ui::ImageView>("ShadeImage");
    m_shields = {{{find("SelfCaptainBack"), find<ui::LoadingBar>("ShieldBar")},
                  {find("EnemyCaptainBack"), find<ui::LoadingBar>("EnemyShieldBar")}}};
    m_autoButton = onQuietTap("AutoBtn", [this] { OnAutoButton(); });
    onTap(kExitButton, [this] { OnExitButton(); });
    m_icons.init(*this, [this](int slot) { OnUltimateIconTouched(slot); });

    m_loot = Effect::CGoldSystemLayer::create([this](Effect::LootKind kind, int value) { count(kind, value); });
    m_touchGroup->addChild(m_loot, kLootDepth);
    m_prompts = CTimingPromptLayer::create(
        {.onHit = [this](Grade grade) { GrantPromptReward(grade); }, .onBestMoment = [this] { onBestMoment(); }});
    addChild(m_prompts);

    setTouchMode(kCCTouchesOneByOne);
    setTouchPriority(kBehindWidgets);
    setTouchEnabled(true);
    return true;
}

// Coming and going

void CBattleLayer::onEnter() {
    CGameBaseLayer::onEnter();
    const std::span<CCObject *> widgets = m_layout->getChildren()->slots();
    // Remembers what belongs to the layout itself, before fighters are added to it.
    // ClearSceneNodes removes every widget that isn't in this list.
    m_layoutWidgets.assign(widgets.begin(), widgets.end());
    // Null outside client battles. It must be set before the bar, the counters and the banner,
    // which all read it.
    m_mission = isClientBattle() ? CGameDataManager::getInstance().GetBaseMissionData(g_nCurMissionId) : nullptr;
    closeEliteInnerLayer();
    SetupTopBar();
    SetupCounters();
    ShowStageBanner();
    RefreshAutoButton();
    markGuideTargets(true);
    scheduleUpdate();
    PushMusicMsg(kBattleMusic[platform::Chance::below(std::size(kBattleMusic))]);
    // The opening battle starts with its own intro, and only the others fade in from the dark
    // here.
    if (isOpeningBattle())
        StartPrologueIntro();
    else
        fadeIn();
}

// The war already runs.
void CBattleLayer::fadeIn() {
    ui::Widget *dark = find("Entrance");
    // A fade that is still running would go on lowering the opacity set here and hide the widget
    // too early.
    dark->stopAllActions();
    dark->setVisible(true);
    dark->setOpacity(255);
    dark->runAction(
        CCSequence::create(CCWidgetFadeTo::create(0.2f, 0), callAction([dark] { dark->setVisible(false); })));
}

std::string CBattleLayer::stageImage() const {
    constexpr int kArena = 102;
    // Stage image 7 gives gk_007.png; without a mission it is gk_102.png.
    return formatString("json/texture/guanka/gk_%03d.png", m_mission ? m_mission->stageImage : kArena);
}

void CBattleLayer::SetupTopBar() {
    constexpr int kLevelToGiveUp = 8;
    // The last battle may have ended while the stage was dark. Clearing only stops the shade's
    // actions, so it is made invisible here.
    m_shade->setVisible(false);
    m_shade->setOpacity(0);
    m_loot->setVisible(true);
    find<ui::ImageView>("ImageBlack")->loadTexture(stageImage().c_str());
    for (const char *ofMissions : {"ImageBoxBack", "ImageGoldBack", "ImageScheduleBlack", "ImageRaceType", "Sockets"})
        find(ofMissions)->setVisible(isClientBattle());
    find("ArenaTitle")->setVisible(!isClientBattle());
    showShield(kOwnCaptain, false); // until he comes
    showShield(kEnemyCaptain, false);
    // Giving up is offered only in client battles, and from level 8 on.
    setShown(find(kExitButton), isClientBattle() && CPlayer::getInstance().GetLevel() >= kLevelToGiveUp);
}

void CBattleLayer::SetupCounters() {
    m_gold = m_boxes = 0;
    m_goldLabel->setText("0");
    m_boxLabel->setText("0");
    m_waveLabel->setStringValue("1");
    // The total is 0 without a mission; outside client battles SetupTopBar has hidden this counter
    // anyway.
    find<ui::LabelAtlas>("Schedule", find("ImageScheduleBlack"))
        ->setStringValue(std::to_string(m_mission ? m_mission->waveCount : 0));
}

// The stage's own picture, twice, on cards that move.
void CBattleLayer::ShowStageBanner() {
    // Without a banner m_banner stays null, and OnWarOver checks for that.
    if (!m_mission || m_mission->stageBanner == 0)
        return;
    EffectManage::CEffectManage::loadArmature("json/texture/guanka/guanka_tj.ExportJson");
    m_banner = createArmatureAndPlayDefaultByName("guanka_tj", AsDrawn);
    if (!m_banner)
        return;
    for (const char *card : {"Layer1", "Layer2"}) {
        CCBone *bone = m_banner->getBone(card);
        if (!bone)
            continue;
        ui::ImageView *picture = ui::ImageView::create();
        picture->loadTexture(stageImage().c_str());
        // The picture takes the card's first display and is made the current one, so it moves with
        // the bone. A card that the figure lacks is passed over.
        bone->addDisplay(picture, 0);
        bone->changeDisplayWithIndex(0, true);
    }
    m_banner->setPosition(kFieldCentre);
    m_layout->addNode(m_banner, GroundDepth);
}

void CBattleLayer::onExit() {
    CWarFront &war = CWarFront::getInstance();
    // The war and its data are reset only if it runs or is over.
    if (war.IsWarIng() || war.IsWarOver()) {
        war.ResetWar();
        CBattleLayerData::getInstance().resetBattleData();
    }
    // Waiting events are dropped along with the scene, or they would reach the next battle and
    // speak of fighters that have gone.
    CBattleLayerData::getInstance().clearAttackEffectUIEvents();
    ClearMoreTimeAtkList();
    ClearShadeEventList();
    ClearBaseEvents();
    CExitBattleLayer::dismiss();
    unscheduleUpdate();
    stopAllActions();
    // The shake moves the root scene and not this layer. Once the updates stop, nobody else would
    // bring it back if the battle is left in the middle of a shake.
    if (std::exchange(m_shakeTime, std::nullopt))
        CRootScene::getInstance()->setPosition(GetScreenOffset());
    markGuideTargets(false);
    ClearSceneNodes();
    CGameBaseLayer::onExit();
}

void CBattleLayer::ClearSceneNodes() {
    m_prompts->ResetTimingPrompts();
    m_icons.clear();
    // The nodes only forget their groups here; the groups themselves are removed from the layout
    // below.
    m_fighters = {};
    m_numbers = {};
    m_lit.clear();
    m_swingPool = {};
    m_backdrop = nullptr;
    m_banner = m_strikeMark = nullptr;
    m_isCaptainChanging = false;
    m_heldAtStep = 0;
    m_touchCoolDown = m_guideCountdown = 0;
    // Stops a fade whose end would still change the shade after the scene is cleared.
    m_shade->stopAllActions();
    // Banner and ripples were added as nodes and go here. Fighter groups are widgets and need the
    // loop that follows.
    m_layout->removeAllNodes();
    const std::span<CCObject *> widgets = m_layout->getChildren()->slots();
    // Walks over a copy, because removing a child changes the array that is being read.
    for (CCObject *widget : std::vector(widgets.begin(), widgets.end()))
        if (std::ranges::count(m_layoutWidgets, widget) == 0)
            m_layout->removeChild(static_cast<ui::Widget *>(widget), true);
}

bool CBattleLayer::OpenBattleStory() {
    return !isOpeningBattle() && OpenPlotLayer(PlotBeforeMission, 1); // the opening has told its own
}

void CBattleLayer::OnWarOver() {
    // Nothing may be pressed once the war is decided, so the exit dialogue, the prompts and the
    // icons go before the end is handled.
    CExitBattleLayer::dismiss();
    m_prompts->ResetTimingPrompts();
    m_icons.clear();
    if (m_banner)
        m_banner->getAnimation()->pause();
    // The opening battle has an ending of its own and sends no result from here.
    if (isOpeningBattle())
        return EndPrologueBattle();
    CBattleLayerData::getInstance().sendBattleResult();
}

// Frame by frame

void CBattleLayer::update(float dt) {
    m_touchCoolDown = std::max(m_touchCoolDown - dt, 0.0f);
    UpdateShake(dt);
    for (CBattleHeroNode &fighter : m_fighters)
        fighter.UpdateHpTrail(dt);
    // Comes after the layer's own shake and trails, and once in every frame, so the numbers keep
    // up with bodies that step.
    m_numbers.followFighters();
    UpdateGuideCountdown(dt);
    // Ultimates are pressed for the player only in the third mode, and not before the war has
    // started.
    if (CBattleLayerData::getInstance().getTapState() == AutoWithUltimates && CWarFront::getInstance().IsWarStart())
        m_icons.AutoPressUltimateIcons();
}

void CBattleLayer::StartShake() {
    // A shake that already runs isn't started anew, so many hits at once don't prolong it.
    if (!m_shakeTime)
        m_shakeTime = 0.0f;
}

void CBattleLayer::UpdateShake(float dt) {
    // The pace of 40 pi makes one full swing in 0.05 seconds: 15 to the right after 0.0125, 15 to
    // the left after 0.0375.
    constexpr float kLength = 0.05f, kWay = 15, kPace = 40 * std::numbers::pi_v<float>;
    if (!m_shakeTime)
        return;
    *m_shakeTime += dt;
    if (*m_shakeTime > kLength)
        m_shakeTime.reset();
    // When the time is over, the reset value counts as 0 and its sine is 0, so the last step puts
    // the scene exactly on its offset.
    CRootScene::getInstance()->setPosition(GetScreenOffset() +
                                           CCPoint(kWay * std::sin(kPace * m_shakeTime.value_or(0)), 0));
}

// Shades overlap. The stage is dark until the last has ended.
void CBattleLayer::SetFighterShade(int position, bool isOn) {
    constexpr std::uint8_t kDarkest = 150;
    // A position is listed once for each shade. If fighter 3 is lit twice, the first end leaves
    // one entry and he stays in front.
    if (isOn)
        m_lit.push_back(position);
    else if (const auto lit = std::ranges::find(m_lit, position); lit != m_lit.end())
        m_lit.erase(lit);
    GetFighterNode(position).setLit(std::ranges::count(m_lit, position) > 0);
    // The end of a former fade would hide the shade while it darkens again, so that fade must go
    // first.
    m_shade->stopAllActions();
    m_shade->setVisible(true);
    if (m_lit.empty())
        m_shade->runAction(
            CCSequence::create(CCWidgetFadeTo::create(0.25f, 0), callAction([this] { m_shade->setVisible(false); })));
    else
        m_shade->runAction(CCWidgetFadeTo::create(0.1f, kDarkest));
}

// The player

void CBattleLayer::ccTouchEnded(CCTouch *touch, CCEvent *) {
    constexpr float kCoolDown = 0.064f, kLowestAttack = 190;
    const CCPoint place = convertToNodeSpace(touch->getLocation());
    // The loot learns of every touch, even of those that are ignored below.
    m_loot->setLastTouchPoint(place);
    // While the war waits for a message, a touch goes to that alone and neither attacks nor starts
    // the cool-down.
    if (CWarFront::getInstance().IsWaitMsg())
        return CBattleLayerData::getInstance().onBattleScreenTouched();
    if (m_touchCoolDown > 0)
        return;
    // For 0.064 seconds further touches are dropped, which leaves about 15 a second at most.
    m_touchCoolDown = kCoolDown;
    if (isRingTaught() && m_prompts->HitTestPrompts(place))
        CheckBattleGuideClick();
    // Touches in the lowest 190 units don't attack, nor do any outside the normal tap state.
    if (place.y > kLowestAttack && CBattleLayerData::getInstance().isTapStateNormal())
        attackByTouch(place);
}

void CBattleLayer::attackByTouch(const CCPoint &place) {
    if (g_GuideId == kTapStageStep)
        CheckBattleGuideClick();
    // The ripple answers the touch even before the war has started; an attack is released only
    // afterwards.
    if (CCArmature *ripple = CGameDataManager::getInstance().createAnimationByID(kTouchEffect, place, AsDrawn, 1, 0)) {
        m_layout->addNode(ripple, EffectDepth);
        OnEffectDoneAfter(ripple, ripple->GetArmatureTotalTime());
    }
    if (CWarFront::getInstance().IsWarStart())
        PushAutoReleaseEvent();
}

void CBattleLayer::OnAutoButton() {
    constexpr std::uint32_t kOpensAtLevel = 164;
    CBattleLayerData &data = CBattleLayerData::getInstance();
    const ControlMode mode = data.getTapState();
    // In the opening battle the button doesn't lead beyond AutoControl, so the mode with ultimates
    // can't be reached by it there.
    if (isGuideBefore(kAutoButtonStep) || (isOpeningBattle() && mode == AutoControl) || IsFestivalChallengeBattle())
        return;
    PushSoundEffectMsg(kButtonSound);
    // Below the needed level the tap only brings a tip, and the mode stays as it was.
    if (CPlayer::getInstance().GetLevel() < LevelFunctionLimit.Open_Auto_Tap)
        return ShowTipsMessage(say(kOpensAtLevel, LevelFunctionLimit.Open_Auto_Tap).c_str());
    // Goes on by one and returns from AutoWithUltimates to ManualControl, so the values of the
    // modes must follow each other.
    data.setTapState(mode == AutoWithUltimates ? ManualControl : ControlMode(mode + 1));
    RefreshAutoButton();
    CheckBattleGuideClick();
}

void CBattleLayer::RefreshAutoButton() {
    constexpr const char *kPictures[] = {"json/texture/btn/btn_guaji_001.png", "json/texture/btn/btn_guaji_002.png",
                                         "json/texture/btn/btn_guaji_002_001.png"};
    // The pictures stand in the order of the modes, counted from ManualControl; a mode outside
    // these three would read past the array.
    const char *picture = kPictures[CBattleLayerData::getInstance().getTapState() - ManualControl];
    setShown(m_autoButton, !isServerBattle());
    m_autoButton->loadTextures(picture, picture, picture);
}

void CBattleLayer::OnExitButton() {
    // Before the war starts and after it has ended the button does nothing.
    if (CWarFront::getInstance().IsWarStart())
        showPopup<CExitBattleLayer>();
}

void CBattleLayer::UpdateMaxSkillIcon(UltimateState state, int position, int iconId) {
    // Every state but the armed one takes the icon away.
    if (state != UltimateArmed)
        return m_icons.RemoveUltimateIcon(position);
    // The position is noted only if the fighter is live, since the second test isn't reached
    // otherwise. A negative answer means that no icon is shown.
    if (!GetFighterNode(position).IsLive() || CBattleLayerData::getInstance().pushBackMaxSkillIcon(position) < 0)
        return;
    m_icons.AddUltimateIcon(iconId, position);
    // Comes last, when the icon it may point to exists.
    teachUltimate();
}

void CBattleLayer::OnUltimateIconTouched(int slot) {
    // Until the guide has come to this step, a touch on an icon is ignored.
    if (isGuideBefore(kPressIconStep))
        return;
    CheckBattleGuideClick();
    m_icons.showPress(slot);
    // The touch itself doesn't strike; it only queues an event for the slot.
    PushUltimateReadyEvent(slot, false);
}

} // namespace Dunmarrow::Battle
