/*
 * Makes the battle's effects from their rows in the skill effect table and takes them away again.
 * An effect id leads to a row, the row to an armature and a sound, and a missing step ends in
 * null, silence or NoFlight instead of a failure. Removal is timed by a delayed call on the node
 * itself.
 */
#include "Classes/Battle/Scene/BattleEffects.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/ScreenEffects.h"

using namespace orvel2d;
using orvel2d::extension::CCArmature;

namespace Dunmarrow::Battle {

static const SSkillEffectData *rowOf(int effectId) {
    // Id 0 stands for no effect and is never looked up.
    return effectId != 0 ? CGameDataManager::getInstance().GetSkillEffectByID(effectId) : nullptr;
}

CCArmature *createArmatureAndPlayDefaultByName(const char *name, int loop) {
    CCArmature *armature = CCArmature::create(name);
    if (armature)
        armature->getAnimation()->playWithIndex(0, -1, -1, loop);
    else
        gameLog::assertion(__func__, 387);
    return armature;
}

CCArmature *createSkillEffect(int effectId, Looping loop) {
    const SSkillEffectData *row = rowOf(effectId);
    return row ? createArmatureAndPlayDefaultByName(row->armatureName, loop) : nullptr;
}

CCArmature *addSkillEffect(CCNode *parent, int effectId, Looping loop, const CCPoint &position, int z) {
    CCArmature *effect = createSkillEffect(effectId, loop);
    // Checked before the sound, so an effect that can't be drawn isn't heard either.
    if (!effect)
        return nullptr;
    playSkillEffectSound(effectId);
    effect->setPosition(position);
    addPlainNode(parent, effect, z);
    return effect;
}

void playSkillEffectSound(int effectId) {
    if (const SSkillEffectData *row = rowOf(effectId))
        PushSoundEffectMsg(row->soundId);
}

Flight flightOf(int effectId) {
    const SSkillEffectData *row = rowOf(effectId);
    return row ? Flight(row->flight) : NoFlight;
}

float removeAtEnd(CCArmature *effect) {
    if (!effect)
        return 0;
    // One pass of the animation decides the moment, and the same time is returned so that a caller
    // can schedule what follows.
    removeAfter(effect, effect->GetArmatureTotalTime());
    return effect->GetArmatureTotalTime();
}

void removeAfter(CCNode *node, float seconds) {
    // The node must not be null, as the callback calls it without a test.
    callAfter(node, seconds, [node] { node->removeFromParentAndCleanup(true); });
}

} // namespace Dunmarrow::Battle
