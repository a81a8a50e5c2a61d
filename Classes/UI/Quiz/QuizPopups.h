#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

namespace Dunmarrow {

// The server looks for an opponent. The seconds are only for show: it stays until the match begins, or its patience
// ends.
class CPkToTheEndWaitLayer : public CFilterLayer, public SingleInstance<CPkToTheEndWaitLayer>, Data::CPlayerObserver {
public:
    static CPkToTheEndWaitLayer *create() { return orvel2d::createObject<CPkToTheEndWaitLayer>(); }
    bool init() override;
    void onEnter() override;

    void stopWaiting() { close(); }

private:
    void countDown(float dt);
    void onNobodyCame(float dt);
    void onPlayerLoaded(bool isAgain) override;
    void giveUp();

    int m_secondsLeft = 10;
};

// The rules of the quiz.
class CPkToTheEndInfo : public CFilterLayer {
public:
    static CPkToTheEndInfo *create() { return orvel2d::createObject<CPkToTheEndInfo>(); }
    bool init() override;
};

// How the match has ended, and its points. Leaving it uses up one of the day's matches.
class CPkEndLayer : public CGameBaseLayer, Data::CPlayerObserver {
public:
    static CPkEndLayer *create() { return orvel2d::createObject<CPkEndLayer>(); }
    bool init() override;
    void onEnter() override;

private:
    void showResult();
    void showTotal(int points);
    void leave();
    void onPlayerLoaded(bool isAgain) override { m_isCounted = true; }

    bool m_isCounted = false; // a new line has brought the server's count, which has this match in it
};

} // namespace Dunmarrow
