/*
 * Shows the player's alliance at home and leads on to its hall, donations and shop. Entering draws
 * what is already known and then asks the server for fresh data, unless the way here has just done
 * so. Whoever receives newer data calls refreshAllianceInfo to draw it.
 */
#include "Classes/UI/Alliance/CAllianceHomeLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Alliance/AllianceScreens.h"
#include "Classes/UI/Social/People.h"

using namespace orvel2d;

namespace Dunmarrow {

namespace {

enum Tag { BoxMarker = 1, Level, Name, Members = 5, Notice = 8, Donate = 12, Shop = 14, Hall = 16, Emblem = 21 };

const InterfaceScreen<CAllianceHomeLayer> s_screen(AllianceHomeInterface);

void enterHall() {
    OpenInterface(CongressHallInterface);
    SendRequestAndWait(kAllianceRanking);
}

} // namespace

bool CAllianceHomeLayer::init() {
    if (!initPage("json/gonghui_layer04.json", BottomBar))
        return false;
    // The button and the building in the picture get the same action, so a tap on either does the
    // same.
    const auto addWay = [this](Tag button, const char *building, const std::function<void()> &go) {
        onTap(button, go);
        onTap(find(building), go);
    };
    addWay(Hall, "hall", enterHall);
    addWay(Donate, "well", [] { OpenInterface(DonateInterface); });
    addWay(Shop, "stall", [] { OpenInterface(AllianceShopInterface); });
    return true;
}

void CAllianceHomeLayer::onEnter() {
    CAlliancePage::onEnter();
    refreshAllianceInfo();
    // The flag is read and cleared in one step. If it was true, this entry doesn't ask, but the
    // next one does unless the flag has been set again.
    if (!std::exchange(g_bAllianceHomeIsAsked, false))
        askForAllianceHome(kAllianceInfo);
}

void CAllianceHomeLayer::refreshAllianceInfo() {
    const GameNet::SSAllianceData &alliance = ownAlliance();
    find<ui::Label>(Name)->setText(oneLine(fieldText(alliance.name)));
    find<ui::Label>(Level)->setText(std::to_string(alliance.level));
    find<ui::Label>(Members)->setText(std::to_string(alliance.memberCount));
    showNotice(find<ui::Label>(Notice));
    showEmblem(find<ui::ImageView>(Emblem), alliance.icon);
    // The marker is looked up inside the Donate button, so its tag 1 need not be unique on the
    // whole page.
    find(BoxMarker, find(Donate))->setVisible(Data::CPlayer::getInstance().HasAllianceBoxToOpen());
}

} // namespace Dunmarrow
