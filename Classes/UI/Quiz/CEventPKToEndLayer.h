#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/CEntryShape.h"

void returnToQuizEntry(); // from a match or the wait for one, with the usual music

// Neither a match nor the wait for one has a button that leads out: they give up on the server after so many seconds.
inline constexpr float kQuizPatience = 15;

namespace Dunmarrow {

// The way into the quiz, with its rules and its shop.
class CEventPKToEndLayer : public CEntryShape, public SingleInstance<CEventPKToEndLayer> {
public:
    static CEventPKToEndLayer *create() { return orvel2d::createObject<CEventPKToEndLayer>(); }
    bool init() override;

    void updatePkInfo() { refill(); }

private:
    Poster poster() override;
};

} // namespace Dunmarrow
