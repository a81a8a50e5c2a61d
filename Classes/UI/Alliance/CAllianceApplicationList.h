#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/NetWork/AllianceRecords.h"
#include "Classes/UI/Alliance/CCreateAllianceLayer.h"
#include "Classes/UI/Shared/RowList.h"

namespace Dunmarrow {

using GuildList = std::vector<GameNet::_SSCGuildListData>;

// An alliance in a list of them: among those to join, in the hall and in the rankings.
class CAllianceApplyItemLayer : public ListRow {
public:
    static CAllianceApplyItemLayer *create() { return orvel2d::createObject<CAllianceApplyItemLayer>(); }
    bool init() override { return initRow("json/gonghui_item_layer03.json"); }

    // Without `apply` it has no button.
    void SetGuildInfo(std::size_t index, const GameNet::_SSCGuildListData &alliance, std::function<void()> apply = {});
};

// The alliances that a player can join, and a search for one by its name. It asks for them whenever it is entered.
class CAllianceApplicationList : public CInputTextBase, public SingleInstance<CAllianceApplicationList> {
public:
    static CAllianceApplicationList *create() { return orvel2d::createObject<CAllianceApplicationList>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void setGuildList(GuildList alliances);

private:
    void search();
    void apply(std::uint32_t allianceId);

    RowList *m_list = nullptr;
    GuildList m_alliances;
};

} // namespace Dunmarrow
