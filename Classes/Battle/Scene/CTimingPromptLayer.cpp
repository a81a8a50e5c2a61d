/*
 * Shows a ring for each hero whose ultimate is due and turns the moment of the touch into a grade.
 * The ring's frame events keep the slot's grade up to date; a touch, an automatic hit or the end
 * of the animation then goes through releaseUltimate(), which pushes the action and takes the ring
 * down. A slot holds at most one ring, and the ring's tag leads its events back to the slot.
 * Events from a ring that has left its slot or is held are ignored.
 */
#include "Classes/Battle/Scene/CTimingPromptLayer.h"

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/DelayedEvents.h"
#include "Classes/Battle/Rules/WarEvents.h"
#include "Classes/Battle/Scene/BattleEffects.h"
#include "Classes/Battle/Scene/BattleField.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/NetWork/GameEvents.h"
#include "engine/director/CCDirector.h"
#include "platform/Chance.h"

using namespace orvel2d;
using namespace orvel2d::extension;

namespace Dunmarrow::Battle {

static bool isAutomatic() {
    return CBattleLayerData::getInstance().getTapState() == AutoWithUltimates;
}

CTimingPromptLayer *CTimingPromptLayer::create(Listener listener) {
    auto *layer = createObject<CTimingPromptLayer>();
    layer->m_listener = std::move(listener);
    return layer;
}

void CTimingPromptLayer::ResetTimingPrompts() {
    // The slots are emptied without a release, so the ultimates of these rings are not pushed.
    m_prompts = {};
    removeAllChildrenWithCleanup(true);
}

void CTimingPromptLayer::ShowPrompt(int slot, const CCPoint &place) {
    if (!isOwnPosition(slot) || hasPrompt(slot))
        return;
    CCArmature *ring = createArmatureAndPlayDefaultByName("qte_01", AsDrawn);
    // Without a picture there is nothing to hit, so the ultimate goes off at once rather than
    // being lost.
    if (!ring)
        return PushHeroActionEvent(slot, Ultimate);
    ring->setPosition(place);
    ring->getAnimation()->setFrameEventCallFunc(this, frameevent_selector(CTimingPromptLayer::OnPromptFrameEvent));
    ring->getAnimation()->setMovementEventCallFunc(this,
                                                   movementevent_selector(CTimingPromptLayer::OnPromptMovementEvent));
    addChild(ring, 0, slot);
    m_prompts[slot] = {ring};
    PushShadeEvent(slot, true, 0.5f);
    PushSoundEffectMsg(kPromptSound);
}

void CTimingPromptLayer::holdPrompt(int slot) {
    if (!hasPrompt(slot))
        return;
    m_prompts[slot].isHeld = true;
    // The animation may already have run past the graded frame within this step, so it is set back
    // to the frame that the grade belongs to.
    m_prompts[slot].ring->getAnimation()->gotoAndPause(m_prompts[slot].frame);
}

// A long frame tells several moments in a row. Those that were on their way when the ring was hit or held come too
// late.
bool CTimingPromptLayer::isClosing(CCArmature *ring) const {
    const Prompt &prompt = m_prompts[ring->getTag()];
    return prompt.ring == ring && !prompt.isHeld;
}

void CTimingPromptLayer::OnPromptFrameEvent(CCBone *bone, const std::string &event, int frame, int) {
    constexpr Grade kGrades[] = {GoodGrade, GreatGrade, PerfectGrade, GreatGrade, GoodGrade, NoGrade}; // of "1" to "6"
    constexpr int kAutoHitPercent = 51;
    CCArmature *ring = bone->getArmature();
    if (!isClosing(ring))
        return;
    // The event "3" gives moment 2, the perfect one, and "6" takes the grade away again. Other
    // events, an empty one included, leave the grade as it was.
    const int slot = ring->getTag(), moment = event[0] - '1';
    Grade &grade = m_prompts[slot].grade;
    if (moment >= 0 && moment < std::ssize(kGrades)) {
        grade = kGrades[moment];
        // Has to be stored before onBestMoment(), since a listener that holds the ring there goes
        // back to this frame.
        m_prompts[slot].frame = frame;
        if (grade == PerfectGrade)
            m_listener.onBestMoment();
    }
    // Rolled anew at each event while there is a grade. Over five graded moments, a ring escapes
    // all the rolls in about 3 of 100 cases (0.49 to the fifth) and then ends without a grade.
    if (isAutomatic() && platform::Chance::below(100) < kAutoHitPercent && grade != NoGrade)
        releaseUltimate(slot, grade);
}

void CTimingPromptLayer::OnPromptMovementEvent(CCArmature *ring, int event, const std::string &) {
    // Whatever is not a start counts as the end. A held ring is not released by it.
    if (event != kMovementStart && isClosing(ring))
        releaseUltimate(ring->getTag(), NoGrade);
}

bool CTimingPromptLayer::HitTestPrompts(const CCPoint &touch) {
    constexpr float kRadius = 92.5f;
    bool hasHit = false;
    // The search goes on after a hit, so one touch where two rings overlap releases both. A ring
    // without a grade, before its first moment or after its last, does not answer.
    for (int slot = 1; slot <= kSideSize; ++slot) {
        const Prompt &prompt = m_prompts[slot];
        if (!prompt.ring || prompt.grade == NoGrade || pointLength(touch - prompt.ring->getPosition()) >= kRadius)
            continue;
        releaseUltimate(slot, prompt.grade);
        hasHit = true;
    }
    return hasHit;
}

void CTimingPromptLayer::releaseUltimate(int slot, Grade grade) {
    // The slot is emptied first, so that late events of this ring no longer pass isClosing() and
    // cannot release the ultimate twice.
    CCArmature *ring = std::exchange(m_prompts[slot], {}).ring;
    PushHeroActionEvent(slot, Ultimate, grade);
    CCDirector::sharedDirector()->clearAnimationAllStopIndex();
    if (grade != NoGrade)
        PlayPromptHitEffect(ring->getPosition(), grade);
    // Comes last, because the effect still needs the ring's position.
    ring->removeFromParentAndCleanup(true);
}

void CTimingPromptLayer::PlayPromptHitEffect(const CCPoint &place, Grade grade) {
    constexpr int kEffects[] = {GoodEffect, GreatEffect, PerfectEffect};
    constexpr float kWidthOfWords = 340;
    // The index needs the three grades to follow each other from GoodGrade on; NoGrade must not
    // get here.
    CCArmature *words = addSkillEffect(this, kEffects[grade - GoodGrade], Once, keptOnField(place, kWidthOfWords), 1);
    if (!words)
        return;
    removeAtEnd(words);
    m_listener.onHit(grade);
}

} // namespace Dunmarrow::Battle
