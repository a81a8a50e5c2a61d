#pragma once

namespace Dunmarrow::Battle {

// What a battle is about, apart from its rules.
class CBattleLayerData {
public:
    static CBattleLayerData &getInstance();

    void setPveBattleType(int type) { m_pveType = type; } // a PveBattleType of BattleEntry.h; 0: none
    int getPveBattleType() const { return m_pveType; }
    void initPreloadEffectList(); // loads what the battle will show, then opens it

private:
    int m_pveType = 0;
};

} // namespace Dunmarrow::Battle
