#include "rehearsal/sparring.h"

#include "Classes/Battle/Scene/CEffectManage.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/NetWork/GameEvents.h"
#include "standin/Tables.h"
#include "tests/war/StandInStage.h"

using namespace Dunmarrow;
using namespace Dunmarrow::Battle;

// A skill of several hits takes as long as its effect.
static void loadEffects() {
    for (const standin::TableRow &effect : standin::table("SkillEffectData").rows())
        EffectManage::CEffectManage::loadSkillEffect(effect.id());
}

static double secondsOfWar(Front::CWarFront &war) {
    constexpr float kFrame = 1.0f / 60;
    constexpr double kLongest = 600;
    constexpr double kOnTheRealStage = 1.2; // whose figures take their time; measured, from 1.1 to 1.3
    StandInStage stage;
    double seconds = 0;
    // A war that doesn't end is broken off after 600 simulated seconds.
    for (war.InitWar(); war.IsWarIng() && seconds < kLongest; seconds += kFrame)
        stage.frame(kFrame);
    return seconds * kOnTheRealStage;
}

Sparring spar(int mission, int fights) {
    loadEffects();
    Front::CWarFront &war = Front::CWarFront::getInstance();
    CBattleLayerData &data = CBattleLayerData::getInstance();
    Sparring sparring{fights};
    while (fights-- > 0) {
        g_nCurMissionId = mission;
        g_nBattleMode = 1;
        g_pveBattleType = MissionBattle;
        data.setTapState(AutoWithUltimates);
        const double seconds = secondsOfWar(war);
        if (war.GetWarStatus() == Front::WarWon) {
            // A running mean over the wins alone: after wins of 30 and 60 seconds it goes from 30
            // to 30 + (60 - 30) / 2 = 45.
            sparring.seconds += (seconds - sparring.seconds) / ++sparring.wins;
            sparring.flawless += war.GetWarStars() == kAllStars;
        }
        war.ResetWar();
        data.resetBattleData();
        ClearBaseEvents();
        ClearEvents(); // the sounds
    }
    return sparring;
}
