#pragma once

#include "Classes/Game/CCTableViewEX.h"
#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/EffectFigure.h"
#include "Classes/NetWork/LoginRecords.h"

#include <cstdint>

// The game server that the player has chosen: its place in g_gsServerList, and the id that was shown last.
inline std::int32_t g_selectServerIndex = 0;
inline std::uint16_t g_selectServerId = 0xFFFF;

namespace Dunmarrow {

// What the player reads of a game server.
struct ServerLabels {
    orvel2d::ui::Label *id;
    orvel2d::ui::Label *name;
    orvel2d::ui::Label *state;

    void show(const GameNet::_SGameServerInfo &server) const;
};

// After the sign-in: the player enters the chosen server, or goes on to the list for another.
class SelectServerLayer : public CGameBaseLayer {
public:
    static SelectServerLayer *create() { return orvel2d::createObject<SelectServerLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

private:
    void ShowSelectedServer();

    ServerLabels m_labels{};
    EffectFigure m_background;
};

// All game servers, the last of the list on top. A touch on one chooses it and leads back.
class CLoginSelectServerLayer : public CGameBaseLayer,
                                public orvel2d::extension::CCTableViewDataSource,
                                public orvel2d::extension::CCTableViewDelegate {
public:
    static CLoginSelectServerLayer *create() { return orvel2d::createObject<CLoginSelectServerLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    unsigned numberOfCellsInTableView(orvel2d::extension::CCTableView *table) override;
    orvel2d::CCSize cellSizeForTable(orvel2d::extension::CCTableView *table) override { return {717, 60}; }
    orvel2d::extension::CCTableViewCell *tableCellAtIndex(orvel2d::extension::CCTableView *table,
                                                          unsigned index) override;
    void tableCellTouched(orvel2d::extension::CCTableView *table, orvel2d::extension::CCTableViewCell *cell) override;

private:
    orvel2d::CCSprite *m_list = nullptr; // the card that the table lies on
    CCTableViewEX *m_table = nullptr;
    EffectFigure m_background;
};

class CLoginServerItemLayer : public CGameBaseLayer {
public:
    static CLoginServerItemLayer *create() { return orvel2d::createObject<CLoginServerItemLayer>(); }
    bool init() override;

    void SetServerInfo(const GameNet::_SGameServerInfo &server);

private:
    ServerLabels m_labels{};
    orvel2d::ui::ImageView *m_highlight = nullptr;
};

} // namespace Dunmarrow
