/*
 * Lets the player choose a game server and connect to it. One screen shows the chosen server, the
 * other lists g_gsServerList in a table, and each opens the other through OpenInterface. They
 * share two globals: g_selectServerIndex, which a touched row writes and the connect button reads,
 * and g_selectServerId, which the first screen writes and the rows read to mark the current
 * server. ShowSelectedServer checks the index against the list on each entry, so the first screen
 * has to be entered before the index is used.
 */
#include "Classes/UI/Login/ServerSelection.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/NetWork/LoginInfo.h"
#include "Classes/NetWork/ServerConnections.h"
#include "Classes/UI/Social/CNoticeLayer.h"
#include "engine/actions/CCActionInterval.h"
#include "engine/actions/CCActionProperties.h"
#include "engine/nodes/CCSprite.h"

#include <algorithm>
#include <cstring>
#include <string>

using namespace orvel2d;
using namespace orvel2d::extension;
using Dunmarrow::GameNet::_SGameServerInfo;

namespace Dunmarrow {

static const InterfaceScreen<SelectServerLayer> s_chosen(SelectServerInterface);
static const InterfaceScreen<CLoginSelectServerLayer> s_list(ServerListInterface);

// Empty for a state of which the game doesn't know.
static const char *serverState(int state) {
    // State 1 gives text 256 and state 5 gives text 260. A null from GetString also becomes an
    // empty string, so callers don't have to check.
    constexpr int kBeforeFirst = 255, kLast = 5;
    const char *text = state >= 1 && state <= kLast ? GetString(std::uint32_t(kBeforeFirst + state)) : nullptr;
    return text ? text : "";
}

void ServerLabels::show(const _SGameServerInfo &server) const {
    id->setText(std::to_string(server.id));
    // The name may fill its array without a terminator, so the read stops at the array's size.
    name->setText(std::string(server.name, strnlen(server.name, sizeof server.name)));
    state->setText(serverState(server.state));
}

// The chosen server

bool SelectServerLayer::init() {
    if (!initializeLayerFromJsonFileWithTouch("json/accountlayer.json", true))
        return false;
    // The index is read at the tap, not here, so it is the one that ShowSelectedServer last
    // settled.
    onTap("Button_2344", [] { connectGameServer(std::uint16_t(g_selectServerIndex)); });
    auto *server = onTap("Button_5075_0", [] { OpenInterface(ServerListInterface); });
    m_labels = {.id = find<ui::Label>("Label_id", server),
                .name = find<ui::Label>("Label_name", server),
                .state = find<ui::Label>("Label_state_0", server)};
    return true;
}

void SelectServerLayer::onEnter() {
    CGameBaseLayer::onEnter();
    m_background.show(m_layout, 2, kServerHillEffect, {384, 640});
    ShowSelectedServer();
    openPopup(CNoticeLayer::create());
}

void SelectServerLayer::onExit() {
    m_background.remove();
    CGameBaseLayer::onExit();
}

void SelectServerLayer::ShowSelectedServer() {
    // The remembered server is found by id, since its place in the list may differ from last time.
    const auto last = LastLoginServerCount > 0
                          ? std::ranges::find(g_gsServerList, LastLoginServers[0].id, &_SGameServerInfo::id)
                          : g_gsServerList.end();
    // The remembered server overrides the player's choice only while the flag is LastLoginRead.
    // Once it is found the flag is cleared below, so a later choice from the list stands. If it
    // isn't found, the flag stays and the next entry looks again.
    const bool isLastThere = HasLastLoginInfo == LastLoginRead && last != g_gsServerList.end();
    if (isLastThere)
        g_selectServerIndex = std::int32_t(last - g_gsServerList.begin());
    if (g_gsServerList.empty())
        return;
    // An index of 7 in a list of 5 falls back to the first server.
    if (g_selectServerIndex < 0 || g_selectServerIndex >= std::ssize(g_gsServerList))
        g_selectServerIndex = 0; // the list was longer when it was chosen
    if (isLastThere || HasLastLoginInfo == BackAtLogin)
        HasLastLoginInfo = NoLastLogin;
    const _SGameServerInfo &server = g_gsServerList[std::size_t(g_selectServerIndex)];
    g_selectServerId = server.id;
    m_labels.show(server);
}

// All of them

bool CLoginSelectServerLayer::init() {
    if (!initializeLayerFromJsonFile("json/orvel_2.json"))
        return false;
    m_list = CCSprite::create("json/texture/pic/pic_ditu_056.png");
    if (!m_list)
        return false;
    // Anchored at its lower edge, the card unfolds upwards when onEnter scales it.
    m_list->setAnchorPoint({0.5f, 0});
    m_list->setPosition({384, 80});
    addChild(m_list);

    m_table = CCTableViewEX::create(this, {717, 810});
    m_table->setDirection(kCCScrollViewDirectionVertical);
    m_table->setPosition({5, 40});
    m_table->setDelegate(this);
    m_table->setBounceable(false);
    m_table->SetAdjustEnabled(true);
    m_table->SetAdjustRatio(0.1f);
    m_table->SetAdjustSpeed(1000);
    m_list->addChild(m_table);
    return true;
}

void CLoginSelectServerLayer::onEnter() {
    constexpr float kUnfolding = 1 / 3.f;
    CGameBaseLayer::onEnter();
    m_background.show(m_layout, 1, kServerHillEffect, {384, 640});
    // The rows are rebuilt on each entry, for the list and the marked server may have changed. The
    // offset comes after, as it depends on the height of the content.
    m_table->reloadData();
    m_table->setContentOffset(m_table->minContainerOffset());
    m_list->setScaleY(0.05f);
    m_list->runAction(CCScaleTo::create(kUnfolding, 1));
}

void CLoginSelectServerLayer::onExit() {
    // The unfolding may still be running, and the next entry starts its own.
    m_list->stopAllActions();
    m_background.remove();
    CGameBaseLayer::onExit();
}

unsigned CLoginSelectServerLayer::numberOfCellsInTableView(CCTableView *) {
    return unsigned(g_gsServerList.size());
}

CCTableViewCell *CLoginSelectServerLayer::tableCellAtIndex(CCTableView *table, unsigned index) {
    // The index isn't checked here: after the list changes its length, the table needs a
    // reloadData.
    return CCTableViewEX::cellWith<CLoginServerItemLayer>(
        table, [index](CLoginServerItemLayer &row) { row.SetServerInfo(g_gsServerList[index]); });
}

void CLoginSelectServerLayer::tableCellTouched(CCTableView *, CCTableViewCell *cell) {
    // Rows and list share their order, so the cell's index is the server's place. The id follows
    // when the first screen shows it.
    g_selectServerIndex = std::int32_t(cell->getIdx());
    OpenInterface(SelectServerInterface);
}

// A row

bool CLoginServerItemLayer::init() {
    constexpr int kBeforeTable = -1020;
    if (!initializeLayerFromJsonFileWithPriorityAndTouch("json/loginselectitem.json", kBeforeTable, true))
        return false;
    setPosition({0, -10});
    m_highlight = find<ui::ImageView>("highlight");
    auto *card = find<ui::ImageView>("fwqxz_0");
    m_labels = {.id = find<ui::Label>("Label_id", card),
                .name = find<ui::Label>("Label_name", card),
                .state = find<ui::Label>("Label_state", card)};
    return true;
}

void CLoginServerItemLayer::SetServerInfo(const _SGameServerInfo &server) {
    m_highlight->setVisible(server.id == g_selectServerId);
    m_labels.show(server);
}

} // namespace Dunmarrow
