#pragma once

#include "Classes/Battle/Rules/WarTerms.h"
#include "Classes/Data/Player/CurrentBattle.h"

#include <array>
#include <string>
#include <vector>

namespace Dunmarrow {
struct SHeroBaseData;
}

namespace Dunmarrow::Battle {

enum ControlMode {
    ManualControl = 1,     // the captain shoots at each tap
    AutoControl = 2,       // he shoots by himself
    AutoWithUltimates = 3, // and the icons of the ultimates are pressed for the player
};

enum ResultStatus { ResultNotSent, ResultSent, ResultAnswered };

// An attack that is being shown, and hits when both delays are over.
struct strAttackEffectUIEvent {
    strAttack attack;
    int effectId = 0; // what flies after the first delay; without one the hit follows at once
    int displayValue = 0;
    float speed = 0;
    float firstDelay = 0;  // seconds: the attacker's movement
    float secondDelay = 0; // the flight
    bool isFirstPhase = false;

    // A captain's shot, which is in the air already.
    static strAttackEffectUIEvent shot(int attacker, int target, float flightTime);
};

// The armature files of what a battle shows. A buff's effect has four variants, from 0.
std::string skillEffectFile(int effectId);
std::string buffEffectFile(int effectId, int variant);
std::string fighterFigureFile(int figureId);

// What a battle is about, apart from its rules: its kind, how the player steers it, what has dropped, which ultimates
// wait to be pressed, which attacks are in the air, and which files were loaded for it. Screens set the kind before
// they ask for a battle; it stays, as the control mode does, until another is set.
class CBattleLayerData {
public:
    static CBattleLayerData &getInstance();

    void setPveBattleType(int type) { g_pveBattleType = type; }
    void initPveBattleType() { g_pveBattleType = 0; } // of no kind
    bool isBattlePveType(int type) const { return IsBattlePveType(type); }

    void setTapState(ControlMode mode) { m_controlMode = mode; }
    ControlMode getTapState() const; // a festival's battle is always automatic
    bool isTapStateNormal() const { return m_controlMode == ManualControl; }

    // Loot. The server says beforehand which waves, from 0, drop a box.
    void addGoldDropNum(int gold);
    int getGoldDropNum() const { return m_gold; }
    void addBoxDropNum(int boxes) { m_boxes += boxes; }
    int getBoxDropNum() const { return m_boxes; }
    void clearDropNums() { m_gold = m_boxes = 0; }
    void setDropBoxFlagFromServer(int flag, int wave);
    int getDropBoxFlag(int wave) const;

    void setWorldBossHp(int hp) { m_worldBossHp = hp; }
    int getWorldBossHp() const { return m_worldBossHp; }
    void setEndMsgStatus(ResultStatus status) { m_resultStatus = status; }
    ResultStatus getEndMsgStatus() const { return m_resultStatus; }

    void setGuidTime(float seconds) { m_guideTime = seconds; } // then the stage lets the guide go on
    void updateGuideTime(float dt);

    // The row of icons of the ultimates that are armed. Slots are own positions; places count from 0.
    int pushBackMaxSkillIcon(int slot); // its place, or -1 if it has one already
    int removeMaxSkillIcon(int slot);   // the place that it had, or -1
    bool hasMaxSkillIcon(int slot) const;
    int getMaxSkillIconSlot(int place) const; // 0 for an empty place
    int getMaxSkillIconCount() const { return static_cast<int>(m_iconSlots.size()); }

    // Attacks in the air.
    void pushAttackEffectUIEvent(const strAttackEffectUIEvent &record) { m_attacks.push_back(record); }
    void removeAttackEffectUIEvent(int attacker); // its first
    void clearAttackEffectUIEvents() { m_attacks.clear(); }
    void updateAttackEffectUIEvents(float dt);

    // The files of this battle, each listed once.
    enum PreloadList { SkillEffects, Figures };
    void initPreloadEffectList();                           // loads what the battle will show, then opens it
    void loadReserveHeroEffects(const SHeroBaseData &hero); // at once, in the middle of the battle
    static int getCaptainGender(int side);                  // above 0 the player's, else the opponent's
    static int getCaptainArmatureId(int side);
    void addPreloadId(PreloadList list, int id);
    bool hasPreloadId(PreloadList list, int id) const; // also for 0, which needs no file
    const std::vector<int> &getPreloadIds(PreloadList list) const { return m_preloadIds[list]; }
    void addBuffEffect(int effectId, int variant); // loads it at once
    void clearBuffEffects() { m_buffEffects.clear(); }
    void releasePreloadEffects();

    // The war is over: the server is told, and a result screen opens, at once or with its reply. While that is overdue,
    // a touch on the scene tells the server again.
    void sendBattleResult();
    void onBattleScreenTouched();

    // When the battle is over. What its result needs stays: kind, control mode, drop counts, the boss's life, the
    // status.
    void resetBattleData();

private:
    struct SBuffEffect {
        int effectId;
        int variant;

        bool operator==(const SBuffEffect &) const = default;
    };

    void onPreloadComplete();
    void addLoadedId(PreloadList list, int id);

    ControlMode m_controlMode = ManualControl;
    ResultStatus m_resultStatus = ResultNotSent;
    int m_gold = 0;
    int m_boxes = 0;
    std::array<int, 30> m_dropBoxFlags{};
    int m_worldBossHp = 0;
    float m_guideTime = 0;
    std::vector<int> m_iconSlots;
    std::vector<strAttackEffectUIEvent> m_attacks;
    std::array<std::vector<int>, 2> m_preloadIds;
    std::vector<SBuffEffect> m_buffEffects;
};

void battleDataUpdate(float dt); // once a frame, after the war front

} // namespace Dunmarrow::Battle
