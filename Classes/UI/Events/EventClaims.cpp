/*
 * Brings what is on screen in line with a changed model: the hub refreshes its pages, the open
 * popups fill again and the home page's buttons follow. HomePopup also calls refreshEventButtons
 * by itself when it closes.
 */
#include "Classes/UI/Events/EventClaims.h"

#include "Classes/UI/Events/CBattleValueActivityLayer.h"
#include "Classes/UI/Events/CEventMainLayer.h"
#include "Classes/UI/Events/CEveryDayTaskLayer.h"
#include "Classes/UI/Events/CGrowUpLayer.h"
#include "Classes/UI/Events/CLimiteActivityLayer.h"
#include "Classes/UI/Events/CSevenDayCarnivalLayer.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Home/CMainBottomLayer2.h"
#include "Classes/UI/Shared/refillIfOpen.h"

namespace Dunmarrow::Event {

void refreshEventScreens() {
    if (CEventMainLayer::isOpen())
        CEventMainLayer::instance()->refreshAllPages();
    refillIfOpen<CEveryDayTaskLayer, CGrowUpLayer, CSevenDayCarnivalLayer, CSevenDayAllRewardLayer,
                 CLimiteActivityLayer, CBattleValueActivityLayer>();
    refreshEventButtons();
}

void refreshEventButtons() {
    CMainBottomLayer2 *bar = CMainBottomLayer2::instance();
    // Needs both the bar and a loaded player; without either, nothing is redrawn.
    if (bar && Data::CPlayer::getInstance().IsLoaded())
        bar->refreshButtons();
}

} // namespace Dunmarrow::Event

void refreshEventsAfterRecharge() {
    Dunmarrow::Event::refreshEventScreens();
}
