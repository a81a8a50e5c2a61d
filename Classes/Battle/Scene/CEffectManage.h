#pragma once

#include "engine/base/CCObject.h"

#include <functional>
#include <string>
#include <vector>

namespace Dunmarrow::EffectManage {

// Loads the armatures of a battle. It counts the files that it has asked for, because the reader's progress is that of
// everybody's: it may reach 1 before the last file is named, or at somebody else's file.
class CEffectManage : public orvel2d::CCObject {
public:
    static CEffectManage &getInstance();

    // On the loading thread. Of several calls that overlap, only the last one's `then` is called.
    void loadAsync(const std::vector<int> &skillEffects, const std::vector<std::string> &armatureFiles,
                   std::function<void()> then);
    void cancel() { m_then = nullptr; } // the files still arrive

    static void loadSkillEffect(int effectId);
    static void loadArmature(const std::string &file);

private:
    CEffectManage() = default;

    void loadSkillEffectAsync(int effectId);
    void loadArmatureAsync(const std::string &file);
    void onArmatureLoaded(float progress);
    void completeMore(float);

    int m_awaited = 0;
    std::function<void()> m_then;
};

} // namespace Dunmarrow::EffectManage
