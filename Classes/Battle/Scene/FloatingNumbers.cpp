#include "Classes/Battle/Scene/FloatingNumbers.h"

#include "Classes/Battle/Scene/BattleEffects.h"
#include "Classes/Battle/Scene/BattleField.h"
#include "Classes/Battle/Scene/FighterBars.h"
#include "Classes/Common/CCWidgetFadeTo.h"
#include "Classes/Common/TextTools.h"
#include "Classes/UI/Shared/Animations.h"
#include "engine/actions/CCActionInterval.h"

using namespace orvel2d;
using orvel2d::extension::CCArmature;
using orvel2d::extension::CCBone;

namespace Dunmarrow::Battle {

static CCFiniteTimeAction *vanish(ui::Widget *label, float seconds, float rise) {
    return CCSequence::create(CCSpawn::create(CCMoveBy::create(seconds, {0, rise}), CCWidgetFadeTo::create(seconds, 0)),
                              callAction([label] { label->removeFromParentAndCleanup(true); }));
}

static void RunCriticalNumberAction(ui::Widget *field, ui::Widget *label, const CCPoint &place) {
    constexpr float kScale = 1.5f;
    label->setPosition(keptOnField(place, label->getContentSize().width * kScale));
    label->setScale(0);
    field->addChild(label, NumberDepth + 1);
    label->runAction(CCSequence::create(CCScaleTo::create(0.1f, 1.8f), CCScaleTo::create(0.2f, kScale),
                                        CCDelayTime::create(0.5f), vanish(label, 0.5f, 140)));
}

static void RunRisingNumberAction(ui::Widget *field, ui::Widget *label, const CCPoint &place, float scale) {
    label->setPosition(keptOnField(place, label->getContentSize().width * scale));
    label->setScale(scale);
    field->addChild(label, NumberDepth);
    label->runAction(CCSequence::create(CCMoveBy::create(0.6f, {0, 120}), vanish(label, 0.3f, 40)));
}

// The carrier's first movement goes to the left, its second to the right.
static void ShowNumberInEffect(ui::Widget *field, ui::Widget *label, const CCPoint &place, bool toTheRight) {
    constexpr float kWay = 60;
    CCArmature *carrier = createSkillEffect(NumberCarrierEffect, Once);
    CCBone *bone = carrier ? carrier->getBone("Layer1") : nullptr;
    if (!bone)
        return;
    bone->addDisplay(label, 0);
    bone->changeDisplayWithIndex(0, true);
    carrier->getAnimation()->playWithIndex(toTheRight ? 1 : 0, -1, -1, Once);
    const CCPoint halfway(toTheRight ? kWay / 2 : -kWay / 2, 0);
    carrier->setPosition(keptOnField(place + halfway, label->getContentSize().width + kWay) - halfway);
    field->addNode(carrier, NumberDepth + 1);
    removeAtEnd(carrier);
}

void showFloatingNumber(ui::Widget *field, const CCPoint &place, const strNumberEvent &number, bool isFromTheLeft) {
    ui::LabelAtlas *label = createNumberAtlasLabel(
        number.value, formatString("json/texture/pic/sz/pic_shuzizuhe_%03d.png", int{number.kind}));
    if (number.critical > 0)
        RunCriticalNumberAction(field, label, place);
    else if (number.kind == StrikeNumber) // seven a second: they must not drown the others
        RunRisingNumberAction(field, label, place, 0.55f);
    else if (number.kind == AttackNumber || number.kind == HealNumber)
        RunRisingNumberAction(field, label, place, 0.8f);
    else
        ShowNumberInEffect(field, label, place, isFromTheLeft);
}

} // namespace Dunmarrow::Battle
