#pragma once

#include "engine/actions/CCAction.h"
#include "engine/base/StrongRef.h"
#include "engine/base/TypeInfo.h"

#include <typeinfo>

namespace orvel2d {

// An action that does all its work in one update, and is its own reverse.
class CCActionInstant : public CCFiniteTimeAction {
public:
    CCObject *copyWithZone(CCZone *zone) override;
    void step(float) override { update(1); }
    CCFiniteTimeAction *reverse() override;
};

// Calls a member function of an object, which is kept until the action is gone. A null selector calls nothing.
class CCCallFunc : public CCActionInstant {
public:
    static CCCallFunc *create(CCObject *selectorTarget, SEL_CallFunc selector);
    virtual bool initWithTarget(CCObject *selectorTarget);
    virtual void execute();

    CCObject *copyWithZone(CCZone *zone) override;
    void update(float) override { execute(); }

protected:
    StrongRef<CCObject> m_selectorTarget;

private:
    SEL_CallFunc m_selector = nullptr;
};

// The same with the node that runs the action.
class CCCallFuncN : public CCCallFunc, public TypeInfo {
public:
    static CCCallFuncN *create(CCObject *selectorTarget, SEL_CallFuncN selector);
    using CCCallFunc::initWithTarget;
    virtual bool initWithTarget(CCObject *selectorTarget, SEL_CallFuncN selector);

    CCObject *copyWithZone(CCZone *zone) override;
    void execute() override;
    long getClassTypeInfo() override { return typeInfoOf(typeid(CCCallFunc).name()); }

private:
    SEL_CallFuncN m_nodeSelector = nullptr;
};

// The same with the node and a pointer, which must stay good as long as the action or a copy of it may run.
class CCCallFuncND : public CCCallFuncN {
public:
    static CCCallFuncND *create(CCObject *selectorTarget, SEL_CallFuncND selector, void *data);
    using CCCallFuncN::initWithTarget;
    virtual bool initWithTarget(CCObject *selectorTarget, SEL_CallFuncND selector, void *data);

    CCObject *copyWithZone(CCZone *zone) override;
    void execute() override;

private:
    SEL_CallFuncND m_dataSelector = nullptr;
    void *m_data = nullptr;
};

} // namespace orvel2d
