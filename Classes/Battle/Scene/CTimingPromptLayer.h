#pragma once

#include "Classes/Battle/Rules/WarTerms.h"
#include "engine/nodes/CCLayer.h"
#include "extensions/Studio/Armature/CCArmature.h"

#include <array>
#include <functional>

namespace Dunmarrow::Battle {

// The rings that close on heroes whose ultimates were asked for. The key frames of a ring grade the moment; a touch on
// it releases the ultimate with that grade, and a ring that nobody has hit releases it without one. With automatic
// ultimates, chance does the touching.
class CTimingPromptLayer : public orvel2d::CCLayer {
public:
    struct Listener {
        std::function<void(Grade)> onHit;
        std::function<void()> onBestMoment;
    };

    static CTimingPromptLayer *create(Listener listener);

    void ShowPrompt(int slot, const orvel2d::CCPoint &place); // not while the hero has one
    bool HitTestPrompts(const orvel2d::CCPoint &touch);       // true when it has hit any
    void holdPrompt(int slot);                                // it waits for the touch, with the grade that it has
    Grade gradeOf(int slot) const { return m_prompts[slot].grade; }
    bool hasPrompt(int slot) const { return m_prompts[slot].ring != nullptr; }
    void ResetTimingPrompts();

private:
    struct Prompt {
        orvel2d::extension::CCArmature *ring = nullptr; // its tag is the slot
        Grade grade = NoGrade;
        int frame = 0; // of that grade
        bool isHeld = false;
    };

    void OnPromptFrameEvent(orvel2d::extension::CCBone *bone, const std::string &event, int, int);
    void OnPromptMovementEvent(orvel2d::extension::CCArmature *ring, int event, const std::string &);
    bool isClosing(orvel2d::extension::CCArmature *ring) const;
    void releaseUltimate(int slot, Grade grade);
    void PlayPromptHitEffect(const orvel2d::CCPoint &place, Grade grade);

    Listener m_listener;
    std::array<Prompt, kSideSize + 1> m_prompts; // by slot
};

} // namespace Dunmarrow::Battle
