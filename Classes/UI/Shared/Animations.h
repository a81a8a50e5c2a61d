#pragma once

#include "engine/actions/CCAction.h"

#include <functional>

// The small movements that many screens share.

// An action that calls. What the function captures must outlive the node that runs it, as a screen does its widgets.
orvel2d::CCFiniteTimeAction *callAction(std::function<void()> call);
// Unless the node is taken away before.
orvel2d::CCAction *callAfter(orvel2d::CCNode *node, float seconds, std::function<void()> call);
// In the next frame, and only once, however often the node is asked until then: hundreds of messages can come in one.
void callSoon(orvel2d::CCNode *node, std::function<void()> call);

// A widget blinks without end. Asked again, it begins anew.
orvel2d::CCAction *runBlinkAction(orvel2d::CCNode *node);

// Rises and fades. Then the target, if there is one, is called with the node and the data.
orvel2d::CCAction *runFadeUpAction(orvel2d::CCNode *node, int rise, orvel2d::CCObject *target,
                                   orvel2d::SEL_CallFuncND selector, void *data, float seconds);

// Pops in, waits, then rises and fades; `leading` goes before all that.
void runNumberFlyAction(orvel2d::CCNode *node, int rise, orvel2d::CCObject *target = nullptr,
                        orvel2d::SEL_CallFunc selector = nullptr, orvel2d::CCFiniteTimeAction *leading = nullptr);

// Between two scales without end. The way to each takes as many seconds as the other is large.
orvel2d::CCAction *createScalePulseAction(float first, float second);
