/*
 * Turns a number event into a label over its fighter that leaves by its own actions.
 * ShowFloatingNumber builds the label, gives it a movement, looks for a place and puts it on the
 * field, then records it in m_shown. The search for a place measures against that list, and
 * followFighters shifts its entries when their stands move. An entry holds strong references, so a
 * node that has left the field can still be asked for its parent until the next number clears it
 * out.
 */
#include "Classes/Battle/Scene/FloatingNumbers.h"

#include "Classes/Battle/Scene/BattleEffects.h"
#include "Classes/Battle/Scene/BattleField.h"
#include "Classes/Battle/Scene/FighterBars.h"
#include "Classes/Common/CCWidgetFadeTo.h"
#include "Classes/Common/TextTools.h"
#include "Classes/UI/Shared/Animations.h"
#include "engine/actions/CCActionInterval.h"

#include <algorithm>
#include <cmath>
#include <utility>

using namespace orvel2d;
using orvel2d::extension::CCArmature;
using orvel2d::extension::CCBone;

namespace Dunmarrow::Battle {

static CCFiniteTimeAction *vanish(ui::Widget *label, float seconds, float rise) {
    return CCSequence::create(CCSpawn::create(CCMoveBy::create(seconds, {0, rise}), CCWidgetFadeTo::create(seconds, 0)),
                              callAction([label] { label->removeFromParentAndCleanup(true); }));
}

// The scale has to be set before, as it is read here as the size to settle at. A critical shot of
// 0.8 grows to 0.96 in 0.1 s, is back at 0.8 after 0.3 s and gone after 1.1 s.
static void RunCriticalNumberAction(ui::Widget *label) {
    const float scale = label->getScaleX();
    label->setScale(0);
    label->runAction(CCSequence::create(CCScaleTo::create(0.1f, scale * 1.2f), CCScaleTo::create(0.2f, scale),
                                        CCDelayTime::create(0.5f), vanish(label, 0.3f, 80)));
}

static void RunRisingNumberAction(ui::Widget *label) {
    label->runAction(CCSequence::create(CCMoveBy::create(0.6f, {0, 90}), vanish(label, 0.2f, 30)));
}

// The carrier's first movement goes to the left, its second to the right.
static CCNode *ShowNumberInEffect(ui::Widget *label, bool toTheRight) {
    // Without the effect or its bone the result is null, and the caller drops the number.
    CCArmature *carrier = createSkillEffect(NumberCarrierEffect, Once);
    CCBone *bone = carrier ? carrier->getBone("Layer1") : nullptr;
    if (!bone)
        return nullptr;
    bone->addDisplay(label, 0);
    bone->changeDisplayWithIndex(0, true);
    carrier->getAnimation()->playWithIndex(toTheRight ? 1 : 0, -1, -1, Once);
    removeAtEnd(carrier);
    return carrier;
}

// A captain's shots come seven a second, and must not drown the others.
static float scaleOf(const strNumberEvent &number) {
    const bool isShot = number.kind == StrikeNumber || number.kind == HeavyStrikeNumber;
    if (number.critical > 0)
        return isShot ? 0.8f : 1.1f;
    return isShot ? 0.55f : 0.72f;
}

// Half of both widths less the distance of the middles: widths 60 and 40, 30 apart, overlap by 20.
// The height loses one more unit, so that numbers stacked exactly one height apart count as clear.
float FloatingNumbers::Shown::areaUnder(const CCPoint &middle, const CCSize &cover) const {
    const CCPoint apart = place() - middle;
    return std::max((cover.width + size.width) / 2 - std::abs(apart.x), 0.0f) *
           std::max((cover.height + size.height) / 2 - std::abs(apart.y) - 1, 0.0f);
}

CCPoint FloatingNumbers::freePlaceNear(const CCPoint &wish, const CCSize &size) const {
    // The order is the order of preference, because min_element returns the first of equal areas.
    // With nothing in the way the wish itself wins. A number 30 high tries 30 lower next, then 30
    // higher.
    static const CCPoint kSteps[] = {{0, 0},  {0, -1},     {0, 1},     {-0.6f, 0}, {0.6f, 0},
                                     {0, -2}, {-0.6f, -1}, {0.6f, -1}, {0, 2},     {0, -3}}; // in its own size
    const auto placeOf = [&](const CCPoint &step) {
        return keptOnField(wish + CCPoint(step.x * size.width, step.y * size.height), size.width);
    };
    const auto coveredAt = [&](const CCPoint &step) {
        float area = 0;
        for (const Shown &other : m_shown)
            area += other.areaUnder(placeOf(step), size);
        return area;
    };
    return placeOf(*std::ranges::min_element(kSteps, {}, coveredAt));
}

// Of two numbers on one place neither can be read.
void FloatingNumbers::makeWayFor(const CCPoint &place, const CCSize &size) {
    // An older number of 60 by 30 goes once more than 360 of its 1800 are covered. It only leaves
    // its parent here; m_shown stays as it is, so the loop can go on.
    constexpr float kBearable = 0.2f; // of the older one
    for (const Shown &old : m_shown)
        if (old.areaUnder(place, size) > kBearable * old.size.width * old.size.height)
            old.node->removeFromParentAndCleanup(true);
}

void FloatingNumbers::followFighters() {
    for (Shown &shown : m_shown) {
        // The exchange stores the stand's new point and gives back the last one, so the step is
        // what the stand has moved since the last call.
        const CCPoint step = shown.stand->getPosition() - std::exchange(shown.standPoint, shown.stand->getPosition());
        // The edge matters for where the number is read, not for its node, so the offset is added
        // before the check and taken off after it.
        shown.node->setPosition(keptOnField(shown.place() + step, shown.size.width) - shown.offset);
    }
}

void FloatingNumbers::ShowFloatingNumber(ui::Widget *field, const CCPoint &fighter, CCNode *stand,
                                         const strNumberEvent &number, bool isFromTheLeft) {
    constexpr float kHeightOfDigits = 42; // in their cells
    const char *digits = formatString("json/texture/pic/sz/pic_shuzizuhe_%03d.png", int{number.kind});
    ui::LabelAtlas *label = createNumberAtlasLabel(number.value, digits);
    const float scale = scaleOf(number);
    label->setScale(scale);
    Shown shown{.node = label,
                .size = {label->getContentSize().width * scale, kHeightOfDigits * scale},
                .stand = stand,
                .standPoint = stand->getPosition()};
    // Looked at only when the number is not critical: a critical hit pops, whatever its kind.
    const bool isRising = number.kind == AttackNumber || number.kind == HealNumber || number.kind == StrikeNumber;
    if (number.critical > 0) {
        RunCriticalNumberAction(label);
    } else if (isRising) {
        RunRisingNumberAction(label);
    } else {
        shown.node = ShowNumberInEffect(label, isFromTheLeft);
        shown.offset = CCPoint(isFromTheLeft ? 24 : -24, 56);
    }
    if (!shown.node)
        return;
    // Numbers that have faded or made way must go first, or they would still take up room in the
    // search below.
    std::erase_if(m_shown, [](const Shown &old) { return !old.node->getParent(); });
    // For a carrier the wish contains its own offset, so in a free spot the carrier stands at the
    // fighter's point itself.
    const CCPoint wish = fighter + (shown.node.get() == label ? CCPoint(0, 20) : shown.offset);
    const CCPoint place = freePlaceNear(wish, shown.size);
    makeWayFor(place, shown.size);
    shown.node->setPosition(place - shown.offset);
    field->addChild(shown.node, number.critical > 0 || !isRising ? GreatNumberDepth : NumberDepth);
    // Recorded last: if it were in the list already, makeWayFor would find the new number covered
    // by itself and remove it.
    m_shown.push_back(shown);
}

} // namespace Dunmarrow::Battle
