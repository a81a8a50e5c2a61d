// How a battle hangs in the life of the game: it moves with the frames, and ends when the player leaves.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Battle/Rules/DelayedEvents.h"
#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/FrameRoutine.h"
#include "engine/director/CCDirector.h"

using namespace Dunmarrow;

namespace {

// The frame routine goes on while the game is put away, but the figures stand still, and so must the war.
template <void (*tick)(float)>
void withTheDirector(float dt) {
    if (!orvel2d::CCDirector::sharedDirector()->isResting())
        tick(dt);
}

const FrameTicker s_tickers[] = {{FrameStep::warFront, withTheDirector<Front::tickWarFront>},
                                 {FrameStep::battleData, withTheDirector<Battle::battleDataUpdate>}};

// The heroes go with the player; nothing of the war may outlive them.
struct Retreat : Data::CPlayerObserver {
    void onPlayerLeaves() override {
        Front::CWarFront::getInstance().ReleasePrologueHeroes();
        Battle::CBattleLayerData::getInstance().resetBattleData();
        Battle::ClearMoreTimeAtkList();
        Battle::ClearShadeEventList();
        ClearBaseEvents();
    }
};
const Retreat s_retreat;

} // namespace
