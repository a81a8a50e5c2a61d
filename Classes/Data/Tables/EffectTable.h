#pragma once

#include "Classes/Data/Tables/CRowTable.h"
#include "engine/base/CCGeometry.h"
#include "engine/base/CCObject.h"

#include <cstdint>
#include <initializer_list>

namespace orvel2d::extension {
class CCArmature;
}

namespace Dunmarrow {

// The files of an effect, all in json/texture/FOLDER/.
struct SEffectAnimationData {
    std::int32_t id;
    const char *armatureName = "";
    const char *imageFile = ""; // these three without their endings
    const char *plistFile = "";
    const char *armatureFile = "";
    std::int32_t value6; // unused, as value8
    const char *folder = "";
    const char *value8 = "";
    enum LoadState : std::int32_t { Unloaded, Loaded } loadState = Unloaded; // of its files

    bool syncLoadArmatureFile(); // false when they were loaded already, or can't be
    void loadArmatureFileAsync(orvel2d::CCObject *target, orvel2d::SEL_SCHEDULE selector);
    orvel2d::extension::CCArmature *syncCreateAnimation();
};

// The effects that screens show, by their place in the table, from 1; numbers outside it are passed over. What a screen
// shows for long it gives back when it goes: the armatures that still play keep what they need.
class CEffectAnimationData : public CRowTable<SEffectAnimationData> {
public:
    void syncLoadEffects(std::initializer_list<int> effects);
    // The target hears of the progress of all that is being loaded; at 1 it calls setEffectLoaded.
    void loadEffectAsync(int effect, orvel2d::CCObject *target, orvel2d::SEL_SCHEDULE selector);
    void setEffectLoaded(int effect) { setEffectsLoaded({effect}); }
    void setEffectsLoaded(std::initializer_list<int> effects);
    void releaseEffect(int effect) { releaseEffects({effect}); }
    void releaseEffects(std::initializer_list<int> effects);

    // Loads the files when they aren't there yet. Null when that fails.
    orvel2d::extension::CCArmature *createEffectArmature(int effect, const orvel2d::CCPoint &position, int loop,
                                                         float scale, int movement);

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
