// How a fighter comes and goes, and its bars.

#include "Classes/Battle/Scene/CBattleHeroNode.h"

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Scene/BattleField.h"
#include "Classes/Battle/Scene/CEffectManage.h"
#include "Classes/Battle/Scene/FighterBars.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/MonsterTable.h"
#include "Classes/Game/findWidget.h"
#include "Classes/UI/Shared/Animations.h"
#include "engine/actions/CCActionProperties.h"
#include "engine/base/CCArray.h"
#include "extensions/Studio/GUI/Label.h"

using namespace orvel2d;

namespace Dunmarrow::Battle {

// Enemy slots are negative, so the tags lie on both sides of 1000: slot 3 gets 1003, slot -3 gets
// 997.
static constexpr int kGroupTags = 1000; // and the slot
static constexpr int kBodyDepth = 2, kBossBodyDepth = 1, kChantBarDepth = 3;
static constexpr ccColor3B kOwnLife{0x58, 0xAE, 0x6C}, kEnemyLife{0xE2, 0x50, 0x3C};
static constexpr ccColor3B kEnergy{0x3F, 0x8F, 0xDB}, kEnergyFull{0xFF, 0xB5, 0x26};

// The slot must hold a fighter of the war, for the pointer is dereferenced unchecked.
static const Hero::CHeroInWar &fighterAt(int slot) {
    return *Front::CWarFront::getInstance().GetHeroInWar(slot);
}

// The enemy's slots are monsters only in a client battle. In other battles the same slots hold
// heroes, with a hero's depth and figure.
bool CBattleHeroNode::IsMonster() const {
    return isClientBattle() && m_slot < 0;
}

bool CBattleHeroNode::isCaptain() const {
    return std::abs(m_slot) == kOwnCaptain && !IsMonster();
}

// The middle lies half a body above the group's point, or below it for a boss, who hangs under his
// bars: with a height of 200 that is +100 or -100.
CCPoint CBattleHeroNode::GetBodyCenterPoint() const {
    return m_groupPoint + CCPoint(m_topPoint.x, (m_isBoss ? -m_bodyHeight : m_bodyHeight) / 2);
}

// The stand is off its zero only during a step. It belongs to the group and goes with it, so it is
// read only while the group is held.
CCPoint CBattleHeroNode::getEffectPoint() const {
    return m_groupPoint + m_topPoint + (IsLive() ? m_stand->getPosition() : CCPointZero);
}

void CBattleHeroNode::setLit(bool isLit) {
    if (IsLive())
        m_group->setZOrder(isLit ? LitDepth : depth());
}

// Coming

void CBattleHeroNode::InitHero(int lookId, int race, int slot, ui::Widget *field) {
    constexpr float kHeight = 10;
    ResetNode();
    // The slot must be set before the group is made: createGroup takes colour, depth and tag from
    // it, and isCaptain chooses the figure by it.
    m_slot = slot;
    createGroup(createHeroBloodBar(raceImageFile(race)), GetHeroNodePoint(slot), field);
    if (isCaptain())
        CreateCaptainArmature();
    else
        CreateHeroArmature(lookId, HeroScale.Hero_scale, kHeight, true);
    popUp();
}

void CBattleHeroNode::ReplaceHero(int lookId, int race, int slot, ui::Widget *field) {
    // Looked up by tag because the node may have let go already: after PlayDeath m_group is null
    // while the figure still fades on the field. Once InitHero has run, two groups would share the
    // tag.
    if (ui::Widget *fallen = field->getChildByTag(kGroupTags + slot))
        fallen->removeFromParentAndCleanup(true);
    InitHero(lookId, race, slot, field);
}

void CBattleHeroNode::InitMonster(int lookId, int race, int slot, bool isBoss, float scale, ui::Widget *field) {
    ResetNode();
    m_slot = slot;
    m_isBoss = isBoss;
    if (isBoss) {
        const SMonsterBaseData *monster = fighterAt(slot).getMonsterBase();
        createGroup(createBossBloodBar(raceImageFile(race)), GetMonsterBossNodePoint(), field);
        findWidget<ui::Label>(m_group, NameTag)->setText(monster ? monster->name : "");
        // Only a boss has this bar. For the others it stays null, which makes UpdateHpTrail do
        // nothing.
        m_trailBar = findWidget<ui::LoadingBar>(m_group, TrailBarTag);
    } else {
        createGroup(createHeroBloodBar(raceImageFile(race)), GetMonsterNodePoint(slot), field);
    }
    CreateBodyArmature(lookId, scale, true);
    // A boss hangs below its bars by its middle, wherever its figure has its origin. The others stand on theirs.
    m_bodyPoint = isBoss ? CCPoint(-10, -272) : CCPoint(0, 30 * scale);
    // Needs the height that CreateBodyArmature has just measured. A common monster 240 high at
    // scale 1 stands at 30 and has its effects at 120 + 15 = 135.
    m_topPoint = isBoss ? m_bodyPoint : CCPoint(0, m_bodyHeight / 2 + m_bodyPoint.y / 2);
    // Without a figure the bars still stand, and both points are already set, so effects find
    // their place.
    if (!m_body)
        return;
    if (isBoss)
        m_body->setAnchorPoint({0.5f, 0.5f});
    m_body->setPosition(m_bodyPoint);
    popUp();
}

void CBattleHeroNode::createGroup(ui::ImageView *group, const CCPoint &place, ui::Widget *field) {
    m_group = group;
    m_groupPoint = place;
    m_hpBar = findWidget<ui::LoadingBar>(group, HpBarTag);
    m_energyBar = findWidget<ui::LoadingBar>(group, EnergyBarTag);
    m_hpBar->setColor(m_slot > 0 ? kOwnLife : kEnemyLife);
    // Works only now that m_group and m_energyBar are set; before that, the node counts as empty
    // and the call would return.
    SetEnergyPercent(0);
    m_stand = CCNode::create();
    group->addNode(m_stand, m_isBoss ? kBossBodyDepth : kBodyDepth);
    group->setPosition(place);
    field->addChild(group, depth(), kGroupTags + m_slot);
}

// All figures look to the left; those on the left of the field are turned to its middle.
void CBattleHeroNode::CreateBodyArmature(int lookId, float scale, bool mayTurn) {
    m_scale = scale;
    // Even slots are mirrored: 4 and -4 give -1. Odd ones keep 1, also below zero, where -3 % 2 is
    // -1 and so not 0 either.
    m_facing = mayTurn && m_slot % 2 == 0 ? -1 : 1;
    EffectManage::CEffectManage::loadArmature(fighterFigureFile(lookId)); // a screen that went may have taken it along
    m_body = createArmatureAndPlayDefaultByName(formatString("m_b_%04d", lookId), AsDrawn);
    if (!m_body)
        return;
    m_bodyHeight = m_body->getContentSize().height * scale;
    m_body->setScale(m_facing * scale, scale);
    m_stand->addChild(m_body);
    // Twins don't breathe in step.
    extension::CCArmatureAnimation &breath = *m_body->getAnimation();
    // The slot picks the first frame: of 50 frames, slot 3 starts at 201 % 50 = 1 and slot 5 at
    // 335 % 50 = 35. The lower limit of 1 prevents a division by zero when there are no frames.
    breath.gotoAndPlay(std::abs(m_slot) * 67 % std::max(breath.getFrameCount(), 1));
}

void CBattleHeroNode::CreateHeroArmature(int lookId, float scale, float height, bool mayTurn) {
    CreateBodyArmature(lookId, scale, mayTurn);
    if (!m_body)
        return;
    // The offset of the figure's origin is scaled and mirrored along with it: 20 at scale 0.5
    // becomes 10, or -10 for a turned figure.
    m_bodyPoint = CCPoint(m_body->getOffsetOriginPoint().x * m_facing * scale, height);
    m_topPoint = CCPoint(0, m_bodyHeight / 2);
    m_body->setAnchorPoint({0.5f, 0});
    m_body->setPosition(m_bodyPoint);
}

void CBattleHeroNode::CreateCaptainArmature() {
    const bool isOwn = m_slot > 0;
    // Captains aren't turned, whatever their slot, so m_facing is 1 on both sides.
    CreateHeroArmature(CBattleLayerData::getCaptainArmatureId(m_slot), HeroScale.Hero_Captain, isOwn ? 30 : 40, false);
    m_topPoint.y -= isOwn ? 0 : 30;
}

// Exchanges the figure and keeps the group with its bars and their values. Of captainSlot only the
// sign counts; ownSlot is the fighter whose icon is shown.
void CBattleHeroNode::BecomeCaptain(int captainSlot, int ownSlot) {
    if (!IsLive())
        return;
    // CreateCaptainArmature overwrites m_body, with null if the file is missing, so the pointer to
    // the removed figure isn't used again.
    if (m_body)
        m_body->removeFromParentAndCleanup(true);
    m_slot = captainSlot > 0 ? kOwnCaptain : kEnemyCaptain;
    // The action that would have ended a running attack went with the old figure. Without this
    // line IsAttacking could stay true for good.
    m_movement = Breathing;
    CreateCaptainArmature();
    SetCaptainIcon(fighterAt(ownSlot).GetHeroIconId());
    // The stored point must move with the group, since body centre and effect point are reckoned
    // from it.
    m_groupPoint = GetHeroNodePoint(m_slot);
    m_group->setPosition(m_groupPoint);
}

void CBattleHeroNode::SetCaptainIcon(int iconId) {
    // The icon is made once; later calls only change its picture.
    if (!m_group->getChildByTag(CaptainIconTag)) {
        ui::ImageView *icon = ui::ImageView::create();
        icon->setPosition({-90, 0});
        icon->setScale(0.5f);
        m_group->addChild(icon, 0, CaptainIconTag);
    }
    findWidget<ui::ImageView>(m_group, CaptainIconTag)
        ->loadTexture(formatString("json/texture/monster/a/m_a_%04d.png", iconId));
}

// Going

float CBattleHeroNode::fall(int effectId) {
    constexpr float kFading = 0.3f;
    // Hides the group's own picture and not the whole group, because the stand in it must stay
    // visible. The loop below hides the bars; the stand was added with addNode and isn't among
    // those children.
    m_group->getVirtualRenderer()->setVisible(false);
    for (ui::Widget *bar : m_group->getChildren()->as<ui::Widget>())
        bar->setVisible(false);
    RemoveBuffEffects();
    StopChant();
    PlayDeadAction();
    m_stand->stopAllActions(); // it falls where it is
    // Set only after PlayDeadAction, which does nothing once the fighter is leaving. From here on
    // bars, buffs and new movements are refused.
    m_isLeaving = true;
    const float seconds = removeAtEnd(CreateEffectArmature(effectId, Once));
    // The figure fades during the last 0.3 seconds of the effect: with 1 second it waits 0.7. If
    // the effect is shorter than the fading, it begins at once.
    if (m_body)
        m_body->runAction(
            CCSequence::create(CCDelayTime::create(std::max(seconds - kFading, 0.0f)), CCFadeOut::create(kFading)));
    return seconds;
}

float CBattleHeroNode::PlayDeath() {
    if (!IsLive() || m_isLeaving)
        return 0;
    const float seconds = fall(DeathEffect);
    // Must come before the group is given up, as setLit does nothing without one.
    setLit(false);
    // With m_group null the place counts as empty at once and can be filled again, while the old
    // group lives on until the effect has ended.
    removeAfter(std::exchange(m_group, nullptr), seconds);
    return seconds;
}

void CBattleHeroNode::RemoveFighter(std::function<void()> onGone) {
    if (!IsLive() || m_isLeaving)
        return;
    const float seconds = fall(m_isBoss ? BossDeathEffect : DeathEffect);
    callAfter(m_group, seconds, [this, group = m_group, onGone = std::move(onGone)] {
        // The place may have been filled anew in the meantime. Then m_group is another group and
        // must be kept; only the captured one is removed.
        if (m_group == group)
            m_group = nullptr;
        group->removeFromParentAndCleanup(true);
        onGone();
    });
}

// Bars

void CBattleHeroNode::SetHpPercent(int percent) {
    if (IsLive() && !m_isLeaving)
        m_hpBar->setPercent(percent);
}

void CBattleHeroNode::SetEnergyPercent(int percent) {
    if (!IsLive() || m_isLeaving)
        return;
    m_energyBar->setPercent(percent);
    m_energyBar->setColor(percent >= 100 ? kEnergyFull : kEnergy);
}

void CBattleHeroNode::UpdateHpTrail(float dt) {
    constexpr float kInterval = 0.3f;
    // The gap is 0 for an empty place or a fighter without a trail. After healing it can be
    // negative, and then the trail isn't raised.
    const int gap = IsLive() && m_trailBar ? m_trailBar->getPercent() - m_hpBar->getPercent() : 0;
    if (gap <= 0)
        return;
    m_trailTimer += dt;
    if (m_trailTimer < kInterval)
        return;
    m_trailTimer = 0;
    // A third of the gap goes every 0.3 seconds: with life at 70 the trail falls from 100 to 90,
    // 84 and 80. At least 1 goes each time, or a gap below 3 would never close.
    m_trailBar->setPercent(m_trailBar->getPercent() - std::max(gap / 3, 1));
}

void CBattleHeroNode::StartChant(int startEffectId, int chantEffectId) {
    // The chant bar also marks a running chant: a second start is ignored until StopChant has
    // cleared it.
    if (!IsLive() || m_isLeaving || m_chantBar)
        return;
    PlayHitEffect(startEffectId);
    m_chantEffect = CreateEffectArmature(chantEffectId, AsDrawn);
    m_chantBar = createChantBar(IsMonster());
    m_chantBar->setPosition(IsMonster() ? CCPoint(0, m_isBoss ? -30 : -22) : m_topPoint);
    m_group->addChild(m_chantBar, kChantBarDepth);
}

void CBattleHeroNode::SetChantPercent(int percent) {
    // The chant bar's filling has the same tag as the life bar, so the search must begin at
    // m_chantBar and not at the group.
    if (m_chantBar)
        findWidget<ui::LoadingBar>(m_chantBar, HpBarTag)->setPercent(percent);
}

// Can be called at any time, also twice, because both pointers are emptied as their nodes are
// removed.
void CBattleHeroNode::StopChant() {
    if (m_chantBar)
        std::exchange(m_chantBar, nullptr)->removeFromParentAndCleanup(true);
    if (m_chantEffect)
        std::exchange(m_chantEffect, nullptr)->removeFromParentAndCleanup(true);
}

} // namespace Dunmarrow::Battle
