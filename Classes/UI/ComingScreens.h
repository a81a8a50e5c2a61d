#pragma once

#include "Classes/Common/GameLog.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

// What others call already of screens that the game doesn't have yet. Opening one leaves the player where he is, with a
// line in the log. Whoever builds a screen takes it out of here.

namespace Dunmarrow {

struct SFunctionOpen;
struct SPlotBaseData;
namespace Data {
class CHero;
}

template <class Screen>
class ComingScreen : public CFilterLayer, public SingleInstance<Screen> {
public:
    static Screen *create() {
        gameLog::tips("this screen is still to come", __PRETTY_FUNCTION__, __LINE__);
        return nullptr;
    }
};

// Popups
class CEveryDayTaskLayer : public ComingScreen<CEveryDayTaskLayer> {};
class CGrowUpLayer : public ComingScreen<CGrowUpLayer> {};
class CChristmasLayer : public ComingScreen<CChristmasLayer> {};
class CSevenDayCarnivalLayer : public ComingScreen<CSevenDayCarnivalLayer> {};
class CLimiteActivityLayer : public ComingScreen<CLimiteActivityLayer> {};
class CTuJianLayer : public ComingScreen<CTuJianLayer> {};
class ChatMsgLayer : public ComingScreen<ChatMsgLayer> {};     // tells CMainBottomLayer2::ShowLatestChat when it closes
class CPlotRevalLayer : public ComingScreen<CPlotRevalLayer> { // the story's dialogues
public:
    void setPlotData(const SPlotBaseData *plot) {}
};

// Interfaces, by what they are told once they are open
class CPartnerLayer : public ComingScreen<CPartnerLayer> {
public:
    void showCaptain() {} // on entering, in place of the page that was open last
};
class CHeroTrainLayer : public ComingScreen<CHeroTrainLayer> {
public:
    void setReturnToDeck(bool isFromDeck) {}
    void SetCurHero(Data::CHero *hero) {}
    void SelectTab(int tab) {}
};
class CEquipListLayer : public ComingScreen<CEquipListLayer> {
public:
    void ShowFunctionPointer(int x, int y) {} // the guide's finger
};
class CEventCopyLayer : public ComingScreen<CEventCopyLayer> {
public:
    void setFuncBase(const SFunctionOpen &function) {}
};
class CEventMainLayer : public ComingScreen<CEventMainLayer> {
public:
    void setJumpEventIndex(int page) {}
};
class CCompetitionLayer : public ComingScreen<CCompetitionLayer> { // the arena
public:
    void reloadList() {}
};

// The way to where an item can be had, while the player is on it.
struct SkipLayerInfoData {
    static void RestSkipData() {}
};

} // namespace Dunmarrow

inline void openGiftLayer() {
    logTips("the letters are still to come");
}
inline void showBattleWinLayer() {
    logTips("the screen of a victory is still to come");
}
inline void showMoneyProductLayer() {
    logTips("gold can't be bought yet");
}
// The opener takes touches while the shop is open if `enabled`.
inline void showRechargeShopLayer(Dunmarrow::CGameBaseLayer *opener, bool enabled) {
    logTips("the shop for diamonds is still to come");
}
inline void showVipPrivilegePage(Dunmarrow::CGameBaseLayer *opener, bool enabled) {
    logTips("the page of the VIP levels is still to come");
}

inline bool g_bAllianceOpenHome = false;   // the alliance's home opens when its members have arrived
inline bool g_bAllianceHomeIsAsked = true; // it doesn't ask for them itself this time
inline bool g_bAllShopIsOpen = false;      // answers to purchases go to the shop with all goods
