/*
 * Builds the small animations that screens share, and lets any function run as an action. Call
 * wraps the function in an engine object, because the engine's call actions want a target and a
 * selector. callAction makes such an action, and callAfter and callSoon run it on a node. The
 * number effects share fadeUp for their last stretch.
 */
#include "Classes/UI/Shared/Animations.h"

#include "Classes/Common/CCWidgetFadeTo.h"
#include "engine/actions/CCActionInstant.h"
#include "engine/actions/CCActionInterval.h"
#include "engine/actions/CCActionProperties.h"
#include "engine/nodes/CCNodeRGBA.h"

using namespace orvel2d;
using Dunmarrow::CCWidgetFadeTo;

namespace {

class Call : public CCObject {
public:
    explicit Call(std::function<void()> call) : m_call(std::move(call)) {}

    void execute() {
        const StrongRef<Call> self = this; // the call may end the action that keeps it
        m_call();
    }

private:
    std::function<void()> m_call;
};

// What rises can be read before it fades.
CCFiniteTimeAction *fadeUp(int rise, float seconds) {
    // The rise takes the whole time, the fade only the last two fifths: of 1.5 seconds, 0.9 are
    // clear and 0.6 fade.
    const float clear = 0.6f * seconds;
    return CCSpawn::create(CCMoveBy::create(seconds, {0, float(rise)}),
                           CCSequence::create(CCDelayTime::create(clear), CCFadeOut::create(seconds - clear)));
}

} // namespace

CCFiniteTimeAction *callAction(std::function<void()> call) {
    return CCCallFunc::create(StrongRef<Call>::adopt(new Call(std::move(call))), callfunc_selector(Call::execute));
}

// The wait belongs to the node: if its actions are stopped first, the call is never made. The
// returned action lets a caller stop just this one.
CCAction *callAfter(CCNode *node, float seconds, std::function<void()> call) {
    return node->runAction(CCSequence::create(CCDelayTime::create(seconds), callAction(std::move(call))));
}

// While one call waits on the node, further ones are dropped, even with a different function,
// because they all share the tag. Many changes in one frame thus lead to a single call.
void callSoon(CCNode *node, std::function<void()> call) {
    constexpr int kSoonTag = 2503;
    if (!node->getActionByTag(kSoonTag))
        node->runAction(callAction(std::move(call)))->setTag(kSoonTag);
}

CCAction *runBlinkAction(CCNode *node) {
    constexpr int kBlinkTag = 2502, kFaintest = 10;
    constexpr float kSeconds = 0.75f;
    // A blink stopped halfway leaves the node faint, so the opacity is restored before the new one
    // starts.
    node->stopActionByTag(kBlinkTag);
    if (auto *coloured = dynamic_cast<CCRGBAProtocol *>(node))
        coloured->setOpacity(255);
    CCAction *blink = CCRepeatForever::create(
        CCSequence::create(CCWidgetFadeTo::create(kSeconds, kFaintest), CCWidgetFadeTo::create(kSeconds, 255)));
    blink->setTag(kBlinkTag);
    return node->runAction(blink);
}

// Without a target the selector and data are ignored. With one, it is called after the fade, and
// receives the node and the data.
CCAction *runFadeUpAction(CCNode *node, int rise, CCObject *target, SEL_CallFuncND selector, void *data,
                          float seconds) {
    CCFiniteTimeAction *way = fadeUp(rise, seconds);
    return node->runAction(target ? CCSequence::create(way, CCCallFuncND::create(target, selector, data)) : way);
}

void runNumberFlyAction(CCNode *node, int rise, CCObject *target, SEL_CallFunc selector, CCFiniteTimeAction *leading) {
    constexpr float kPopSeconds = 0.15f;
    // Set at once, so the node is already large while a leading action runs. The pop then brings
    // it to 1, and the jump lands where it began.
    node->setScale(1.5f);
    CCFiniteTimeAction *way = CCSequence::create(
        CCSpawn::create(CCScaleTo::create(kPopSeconds, 1), CCJumpBy::create(kPopSeconds, {0, 0}, 20, 1)),
        CCDelayTime::create(0.25f), fadeUp(rise, 1.5f));
    if (leading)
        way = CCSequence::create(leading, way);
    if (target)
        way = CCSequence::create(way, CCCallFunc::create(target, selector));
    node->runAction(way);
}

CCAction *createScalePulseAction(float first, float second) {
    return CCRepeatForever::create(
        CCSequence::create(CCScaleTo::create(second, first), CCScaleTo::create(first, second)));
}
