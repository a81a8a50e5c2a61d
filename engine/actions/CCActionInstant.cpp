/*
 * Actions that take no time: they are copied, reversed and, in the call classes, made to call a
 * stored member function. An update leads to execute, and the class decides what the function is
 * given: nothing, the running node, or the node and a data pointer. The classes copy themselves,
 * so a copy keeps its type and its selector.
 */
#include "engine/actions/CCActionInstant.h"

namespace orvel2d {

CCObject *CCActionInstant::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone);
}

CCFiniteTimeAction *CCActionInstant::reverse() {
    // The copy arrives with a reference of its own, which autorelease gives to the pool. It does
    // the same work, so a reversed call is still a call.
    return static_cast<CCFiniteTimeAction *>(copy()->autorelease());
}

CCCallFunc *CCCallFunc::create(CCObject *selectorTarget, SEL_CallFunc selector) {
    auto *action = createWith<CCCallFunc>(&CCCallFunc::initWithTarget, selectorTarget);
    action->m_selector = selector;
    return action;
}

bool CCCallFunc::initWithTarget(CCObject *selectorTarget) {
    m_selectorTarget = selectorTarget;
    return true;
}

void CCCallFunc::execute() {
    // Once a selector is set, there must be an object to call it on.
    if (m_selector)
        (m_selectorTarget->*m_selector)();
}

CCObject *CCCallFunc::copyWithZone(CCZone *zone) {
    return copyAction(*this, zone, &CCCallFunc::m_selectorTarget, &CCCallFunc::m_selector);
}

CCCallFuncN *CCCallFuncN::create(CCObject *selectorTarget, SEL_CallFuncN selector) {
    auto *action = new CCCallFuncN();
    action->initWithTarget(selectorTarget, selector);
    action->autorelease();
    return action;
}

bool CCCallFuncN::initWithTarget(CCObject *selectorTarget, SEL_CallFuncN selector) {
    m_nodeSelector = selector;
    return initWithTarget(selectorTarget);
}

void CCCallFuncN::execute() {
    // The node comes from startWithTarget, so the action has to be started before its update.
    if (m_nodeSelector)
        (m_selectorTarget->*m_nodeSelector)(m_target);
}

CCObject *CCCallFuncN::copyWithZone(CCZone *zone) {
    // The selector of CCCallFunc is left out, as execute doesn't use it here.
    return copyAction(*this, zone, &CCCallFuncN::m_selectorTarget, &CCCallFuncN::m_nodeSelector);
}

CCCallFuncND *CCCallFuncND::create(CCObject *selectorTarget, SEL_CallFuncND selector, void *data) {
    auto *action = new CCCallFuncND();
    action->initWithTarget(selectorTarget, selector, data);
    action->autorelease();
    return action;
}

bool CCCallFuncND::initWithTarget(CCObject *selectorTarget, SEL_CallFuncND selector, void *data) {
    m_dataSelector = selector;
    m_data = data;
    return initWithTarget(selectorTarget);
}

void CCCallFuncND::execute() {
    if (m_dataSelector)
        (m_selectorTarget->*m_dataSelector)(m_target, m_data);
}

CCObject *CCCallFuncND::copyWithZone(CCZone *zone) {
    // Only the pointer is copied, so both actions pass on the same data.
    return copyAction(*this, zone, &CCCallFuncND::m_selectorTarget, &CCCallFuncND::m_dataSelector,
                      &CCCallFuncND::m_data);
}

} // namespace orvel2d
