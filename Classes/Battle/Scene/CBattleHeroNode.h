#pragma once

#include "Classes/Battle/Rules/WarEvents.h"
#include "Classes/Battle/Scene/BattleEffects.h"
#include "Classes/Battle/Scene/BattleField.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/LoadingBar.h"

#include <functional>
#include <vector>

namespace Dunmarrow::Battle {

// What is seen of one of the war's 22 places: a group of bars on the field, on which the fighter's body and all that
// befalls it hang. The field keeps the group; the node only steers it, and does nothing while nobody stands here.
class CBattleHeroNode {
public:
    enum Movement { Breathing, Attack, GreatAttack, Hurt };

    // Coming and going
    void ResetNode() { *this = {}; } // forgets its group, wherever that is
    void InitHero(int lookId, int race, int slot, orvel2d::ui::Widget *field);
    void ReplaceHero(int lookId, int race, int slot, orvel2d::ui::Widget *field);
    void InitMonster(int lookId, int race, int slot, bool isBoss, float scale, orvel2d::ui::Widget *field);
    void BecomeCaptain(int captainSlot, int ownSlot);
    float PlayDeath();                                // gone at once, though it is seen for so many seconds
    void RemoveFighter(std::function<void()> onGone); // live until its effect is over; only the first call counts

    bool IsLive() const { return m_group != nullptr; }
    bool IsMonster() const;
    bool IsMonsterBoss() const { return m_isBoss; }
    int getHeroPos() const { return m_slot; }
    const orvel2d::CCPoint &getGroupPoint() const { return m_groupPoint; }
    orvel2d::CCPoint GetBodyCenterPoint() const; // on the field; it stays when the fighter has gone
    void setLit(bool isLit);                     // in front of the shade

    // Bars
    void SetHpPercent(int percent);
    void SetEnergyPercent(int percent);
    void UpdateHpTrail(float dt); // a boss's lost life stays for a moment
    void StartChant(int startEffectId, int chantEffectId);
    void SetChantPercent(int percent);
    void StopChant();

    // Movements, and their seconds: 0 for one that isn't played. Nothing interrupts an attack, and captains only swing.
    float PlayAction(Movement movement);
    void StrikeAfter(float seconds); // draws out the wind-up of the attack that has just begun
    // Is beside that point of the target by then, and comes back. Of two who go for each other, one stays.
    void StepUpTo(CBattleHeroNode &target, const orvel2d::CCPoint &aim, float seconds);
    void PlaySwingAction(int index);
    float PlayUltimateSkill(const strAttack &attack); // it hits when the movement ends
    void PlayDeadAction();

    // Effects
    float PlayHitEffect(int effectId); // the body is squashed under it
    void PlayAttackedEffect(int effectId, Flight flight, int attacker);
    void PlayEffect(int effectId);
    void ShowBuffEffect(const strBuffIconEvent &event);
    orvel2d::CCPoint getEffectPoint() const; // on the field, wherever the body is just now
    orvel2d::CCNode *getStand() const { return m_stand; }

private:
    struct BuffSign {
        BuffKind kind;
        bool isPositive;
        bool isLasting;
        orvel2d::StrongRef<orvel2d::CCNode> picture;
    };

    void createGroup(orvel2d::ui::ImageView *group, const orvel2d::CCPoint &place, orvel2d::ui::Widget *field);
    void CreateBodyArmature(int lookId, float scale, bool mayTurn);
    void CreateHeroArmature(int lookId, float scale, float height, bool mayTurn);
    void CreateCaptainArmature();
    void SetCaptainIcon(int iconId);
    void popUp();
    float fall(int effectId);

    FieldDepth depth() const { return m_isBoss ? BossDepth : IsMonster() ? MonsterDepth : HeroDepth; }
    bool isCaptain() const;
    bool canMove() const { return IsLive() && m_body && !m_isLeaving; }
    bool IsAttacking() const { return m_movement == Attack || m_movement == GreatAttack; }
    float play(const char *movement);
    void breatheAfter(float seconds);
    void PlayHitShake();
    void runOnBody(int tag, orvel2d::CCAction *action);

    orvel2d::extension::CCArmature *CreateEffectArmature(int effectId, Looping loop);
    orvel2d::extension::CCArmature *CreateBuffArmature(const strBuffIconEvent &event);
    void arrangeBuffSigns();
    void RemoveBuffEffects();

    int m_slot = kNobody;
    bool m_isBoss = false;
    bool m_isLeaving = false;
    Movement m_movement = Breathing;

    orvel2d::ui::ImageView *m_group = nullptr; // all that follow are in it
    orvel2d::CCNode *m_stand = nullptr;        // carries body, signs and effects: they leave the bars together
    orvel2d::ui::LoadingBar *m_hpBar = nullptr;
    orvel2d::ui::LoadingBar *m_energyBar = nullptr;
    orvel2d::ui::LoadingBar *m_trailBar = nullptr;
    orvel2d::ui::ImageView *m_chantBar = nullptr;
    orvel2d::extension::CCArmature *m_chantEffect = nullptr;
    orvel2d::extension::CCArmature *m_body = nullptr; // null when its file is missing
    std::vector<BuffSign> m_buffSigns;

    orvel2d::CCPoint m_groupPoint;
    orvel2d::CCPoint m_bodyPoint; // these two in the group
    orvel2d::CCPoint m_topPoint;  // where effects play
    float m_bodyHeight = 0;
    float m_scale = 1;
    float m_facing = 1; // -1 when mirrored
    float m_trailTimer = 0;
};

} // namespace Dunmarrow::Battle
