#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

namespace Dunmarrow {

// The server looks for an opponent. The seconds are only for show: it stays until the match begins, or its patience
// ends.
class CPkToTheEndWaitLayer : public CFilterLayer, public SingleInstance<CPkToTheEndWaitLayer> {
public:
    static CPkToTheEndWaitLayer *create() { return orvel2d::createObject<CPkToTheEndWaitLayer>(); }
    bool init() override;
    void onEnter() override;

    void stopWaiting() { close(); }

private:
    void countDown(float dt);
    void onNobodyCame(float dt);

    int m_secondsLeft = 10;
};

// The rules of the quiz.
class CPkToTheEndInfo : public CFilterLayer {
public:
    static CPkToTheEndInfo *create() { return orvel2d::createObject<CPkToTheEndInfo>(); }
    bool init() override;
};

// How the match has ended, and its points. Leaving it uses up one of the day's matches.
class CPkEndLayer : public CGameBaseLayer {
public:
    static CPkEndLayer *create() { return orvel2d::createObject<CPkEndLayer>(); }
    bool init() override;
    void onEnter() override;

private:
    void showResult();
    void showTotal(int points);
    void leave();
};

} // namespace Dunmarrow
