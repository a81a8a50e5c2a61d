#pragma once

#include "Classes/NetWork/RankRecords.h"
#include "Classes/UI/Shared/ListRow.h"

namespace Dunmarrow {

// A place of the arena: who holds it, and what it brings him each day. His portrait opens his team.
class CCompetitionRankItem : public ListRow {
public:
    static CCompetitionRankItem *create() { return orvel2d::createObject<CCompetitionRankItem>(); }
    bool init() override;

    // Among the opponents the button challenges, and the player's own row has none. Without `challenge` it is a row
    // of the ranking, whose button opens the team too.
    void setItemInfo(const GameNet::SRankBaseInfo &player, std::function<void()> challenge = {});

private:
    GameNet::SRankBaseInfo m_player{};
};

} // namespace Dunmarrow
