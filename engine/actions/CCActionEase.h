/*
 * Wraps an action so that its progress follows a curve. A step of the ease becomes a progress,
 * update sends that through the curve, and the inner action gets the result. Most of the classes
 * come from templates that take the class itself, the class of its reverse and a curve function;
 * knowing the class itself lets create and copy produce the right type. Eases with values of their
 * own, a period or control values, have to carry these through copying and reversing themselves.
 */
#pragma once

#include "engine/actions/CCActionInterval.h"

namespace orvel2d {

// Runs another action over the same time with a reshaped progress. It keeps the time itself: the inner action is
// started, updated and stopped by it, and never stepped.
class CCActionEase : public CCActionInterval {
public:
    static CCActionEase *create(CCActionInterval *inner);
    // Also used on copies, where it puts in the copied inner action and takes the duration from
    // it.
    bool initWithAction(CCActionInterval *inner);
    // The ease still owns what this returns; a caller that keeps it for longer than the ease needs
    // its own reference.
    virtual CCActionInterval *getInnerAction() { return m_inner; }

    CCObject *copyWithZone(CCZone *zone) override;
    void startWithTarget(CCNode *target) override;
    void stop() override;
    // The plain ease leaves the progress as it is; derived classes put their curve here.
    void update(float progress) override { m_inner->update(progress); }
    CCActionInterval *reverse() override;

protected:
    // Gives the copy an inner action of its own, since two eases sharing one would overwrite each
    // other's target. Fields that a derived class adds are not copied here.
    template <class Ease>
    static Ease *copyEase(const Ease &source, CCZone *zone) {
        Ease *copy = copyAction(source, zone);
        // The reference that copy() hands over is adopted without adding another. It is dropped at
        // the end of the scope, when initWithAction has already stored its own.
        const auto inner = StrongRef<CCObject>::adopt(source.m_inner->copy());
        copy->initWithAction(static_cast<CCActionInterval *>(inner.get()));
        return copy;
    }

    // Set by initWithAction. Starting, stopping, updating, copying and reversing all use it
    // unchecked, so an ease without it can't be run.
    StrongRef<CCActionInterval> m_inner;
};

// The curves, from progress to progress.
namespace ease {
float exponentialIn(float t);
float exponentialOut(float t);
float exponentialInOut(float t);
float sineIn(float t);
float sineOut(float t);
float sineInOut(float t);
// In the three elastic curves a period of 0 picks a default: 0.3, or 0.45 for the last one.
float elasticIn(float t, float period);
float elasticOut(float t, float period);
float elasticInOut(float t, float period);
float bounceIn(float t);
float bounceOut(float t);
float bounceInOut(float t);
// Like the elastic curves, the back curves leave the range 0 to 1 on the way, so the inner action
// has to cope with a progress below 0 or above 1.
float backIn(float t);
float backOut(float t);
float backInOut(float t);
float quadraticIn(float t);
float quadraticOut(float t);
float quadraticInOut(float t);
float quarticIn(float t);
float quarticOut(float t);
float quarticInOut(float t);
float quinticIn(float t);
float quinticOut(float t);
float quinticInOut(float t);
float circleIn(float t);
float circleOut(float t);
float circleInOut(float t);
float cubicIn(float t);
float cubicOut(float t);
float cubicInOut(float t);
} // namespace ease

// One ease class: its curve, and the class that eases the reversed action.
template <class Ease, class Reversed, float (*curve)(float), class Base = CCActionEase>
class CCEaseCurve : public Base {
public:
    // Makes an object of the final class, such as CCEaseSineIn, and not of this template.
    static Ease *create(CCActionInterval *inner) { return createWith<Ease>(&Ease::initWithAction, inner); }

    // The cast holds as long as a class passes itself as the first argument; naming another class
    // there would break it. The base is a template parameter, so its members are found only
    // through this.
    CCObject *copyWithZone(CCZone *zone) override { return this->copyEase(static_cast<const Ease &>(*this), zone); }
    // The curve belongs to the type, so an object has nothing to store or copy for it.
    void update(float progress) override { this->m_inner->update(curve(progress)); }
    // Turning the action round also swaps the ends of the curve: a slow start has to become a slow
    // end, which is why an In class names its Out class and the other way round.
    CCActionInterval *reverse() override {
        CCActionInterval *inner = this->m_inner->reverse();
        return inner ? Reversed::create(inner) : nullptr;
    }
};

// Named ahead because each In class is defined before the Out class that it gives as its reverse.
class CCEaseExponentialOut;
class CCEaseSineOut;
class CCEaseBackOut;
class CCEaseBounceOut;
class CCEaseElasticOut;

class CCEaseExponentialIn : public CCEaseCurve<CCEaseExponentialIn, CCEaseExponentialOut, ease::exponentialIn> {};
class CCEaseExponentialOut : public CCEaseCurve<CCEaseExponentialOut, CCEaseExponentialIn, ease::exponentialOut> {};
// The curve is symmetric about its middle, so the class is its own reverse; the other InOut
// classes do the same.
class CCEaseExponentialInOut
    : public CCEaseCurve<CCEaseExponentialInOut, CCEaseExponentialInOut, ease::exponentialInOut> {};
class CCEaseSineIn : public CCEaseCurve<CCEaseSineIn, CCEaseSineOut, ease::sineIn> {};
class CCEaseSineOut : public CCEaseCurve<CCEaseSineOut, CCEaseSineIn, ease::sineOut> {};
class CCEaseSineInOut : public CCEaseCurve<CCEaseSineInOut, CCEaseSineInOut, ease::sineInOut> {};
class CCEaseBackIn : public CCEaseCurve<CCEaseBackIn, CCEaseBackOut, ease::backIn> {};
class CCEaseBackOut : public CCEaseCurve<CCEaseBackOut, CCEaseBackIn, ease::backOut> {};
class CCEaseBackInOut : public CCEaseCurve<CCEaseBackInOut, CCEaseBackInOut, ease::backInOut> {};

// Adds no behaviour, only a common base for the bounce classes, which pass it to the template as
// Base.
class CCEaseBounce : public CCActionEase {};
class CCEaseBounceIn : public CCEaseCurve<CCEaseBounceIn, CCEaseBounceOut, ease::bounceIn, CCEaseBounce> {};
class CCEaseBounceOut : public CCEaseCurve<CCEaseBounceOut, CCEaseBounceIn, ease::bounceOut, CCEaseBounce> {};
class CCEaseBounceInOut : public CCEaseCurve<CCEaseBounceInOut, CCEaseBounceInOut, ease::bounceInOut, CCEaseBounce> {};

// Swings with a period, measured in progress.
class CCEaseElastic : public CCActionEase {
protected:
    // In the In and Out curves one swing takes this share of the progress, so 0.3 fits about 3.3
    // swings into the run.
    float m_period = 0.3f;
};

// The counterpart of CCEaseCurve for curves that take a period as well.
template <class Ease, class Reversed, float (*curve)(float, float)>
class CCEaseElasticCurve : public CCEaseElastic {
public:
    static Ease *create(CCActionInterval *inner, float period = 0.3f) {
        Ease *result = createWith<Ease>(&Ease::initWithAction, inner);
        result->m_period = period;
        return result;
    }

    CCObject *copyWithZone(CCZone *zone) override {
        Ease *copy = copyEase(static_cast<const Ease &>(*this), zone);
        // Without this a new copy would swing with 0.3, whatever the source had.
        copy->m_period = m_period;
        return copy;
    }
    void update(float progress) override { m_inner->update(curve(progress, m_period)); }
    CCActionInterval *reverse() override {
        CCActionInterval *inner = m_inner->reverse();
        // The reversed ease swings with the same period.
        return inner ? Reversed::create(inner, m_period) : nullptr;
    }
};

class CCEaseElasticIn : public CCEaseElasticCurve<CCEaseElasticIn, CCEaseElasticOut, ease::elasticIn> {};
class CCEaseElasticOut : public CCEaseElasticCurve<CCEaseElasticOut, CCEaseElasticIn, ease::elasticOut> {};
class CCEaseElasticInOut : public CCEaseElasticCurve<CCEaseElasticInOut, CCEaseElasticInOut, ease::elasticInOut> {};

// The eases of the layout editor. They keep their class when reversed.
namespace extension {

// Passes the class as its own reverse, so reversing turns only the inner action round and the
// curve stays.
template <class Ease, float (*curve)(float)>
using CCEditorEase = CCEaseCurve<Ease, Ease, curve>;

class CCEaseQuadraticActionIn : public CCEditorEase<CCEaseQuadraticActionIn, ease::quadraticIn> {};
class CCEaseQuadraticActionOut : public CCEditorEase<CCEaseQuadraticActionOut, ease::quadraticOut> {};
class CCEaseQuadraticActionInOut : public CCEditorEase<CCEaseQuadraticActionInOut, ease::quadraticInOut> {};
class CCEaseQuarticActionIn : public CCEditorEase<CCEaseQuarticActionIn, ease::quarticIn> {};
class CCEaseQuarticActionInOut : public CCEditorEase<CCEaseQuarticActionInOut, ease::quarticInOut> {};
class CCEaseQuinticActionIn : public CCEditorEase<CCEaseQuinticActionIn, ease::quinticIn> {};
class CCEaseQuinticActionOut : public CCEditorEase<CCEaseQuinticActionOut, ease::quinticOut> {};
class CCEaseQuinticActionInOut : public CCEditorEase<CCEaseQuinticActionInOut, ease::quinticInOut> {};
class CCEaseCircleActionIn : public CCEditorEase<CCEaseCircleActionIn, ease::circleIn> {};
class CCEaseCircleActionOut : public CCEditorEase<CCEaseCircleActionOut, ease::circleOut> {};
class CCEaseCircleActionInOut : public CCEditorEase<CCEaseCircleActionInOut, ease::circleInOut> {};
class CCEaseCubicActionIn : public CCEditorEase<CCEaseCubicActionIn, ease::cubicIn> {};
class CCEaseCubicActionOut : public CCEditorEase<CCEaseCubicActionOut, ease::cubicOut> {};
class CCEaseCubicActionInOut : public CCEditorEase<CCEaseCubicActionInOut, ease::cubicInOut> {};

// A curve drawn by hand: a cubic Bezier through four control values, all 0 until they are set.
class CCEaseBezierAction : public CCActionEase {
public:
    static CCEaseBezierAction *create(CCActionInterval *inner);
    // The curve starts at p0 and ends at p3, while p1 and p2 pull it in between. Call this after
    // create and before the action runs, or the inner action stays at progress 0.
    virtual void setBezierParameters(float p0, float p1, float p2, float p3);

    CCObject *copyWithZone(CCZone *zone) override;
    void update(float progress) override;
    CCActionInterval *reverse() override;

private:
    std::array<float, 4> m_controls{};
};

} // namespace extension
} // namespace orvel2d
