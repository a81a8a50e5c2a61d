#include "Classes/UI/Menu/COpenFunctionLayer.h"

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/GuideTables.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/SignOutReset.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Equipment/EquipmentScreens.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "Classes/UI/Home/CMainBottomLayer2.h"
#include "Classes/UI/Trials/TrialScreens.h"

#include <algorithm>
#include <optional>
#include <utility>
#include <vector>

using namespace orvel2d;
using namespace Dunmarrow;
using Dunmarrow::Data::CPlayer;

namespace {

// "Show me" has led away from the news of the levels above this one. They come after the next battle.
std::optional<int> s_toldUpTo;
const SignOutReset s_reset([] { s_toldUpTo.reset(); });

enum Result { kNothing, kAnnouncedBefore, kShown };

Result announceLevel(int level) {
    CPlayer &player = CPlayer::getInstance();
    const SFunctionOpen *row = CGameDataManager::getInstance().GetOpenFunctionBaseByLvl(level);
    if (!row)
        return kNothing;
    if (row->level <= player.GetAnnouncedFunction())
        return kAnnouncedBefore;
    player.SetAnnouncedFunction(row->level);
    SendRequest(kFunctionAnnounced, static_cast<std::uint16_t>(row->level));
    if (COpenFunctionLayer *popup = COpenFunctionLayer::create()) {
        Game::CRootScene::getInstance()->Add2ndNodeChild(popup);
        popup->setZOrder(100);
        popup->SetFunctionInfo(row);
    }
    return kShown;
}

} // namespace

int ShowOpenFunctionTips(int levelBefore) {
    const int reached = CPlayer::getInstance().GetLevel();
    const int told = std::exchange(s_toldUpTo, {}).value_or(levelBefore);
    int level = std::min({levelBefore + 1, told + 1, reached});
    Result result = announceLevel(level);
    while (result != kShown && level < reached)
        result = announceLevel(++level);
    return result;
}

namespace Dunmarrow {

bool COpenFunctionLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/xingongneng_tips_layer.json", kFrontPriority))
        return false;
    m_name = find<ui::Label>(3);
    m_description = find<ui::Label>(7);
    onTap(4, [this] {
        close();
        if (m_row)
            ShowOpenFunctionTips(m_row->level); // several levels may have come at once
    });
    onTap(5, [this] { OnGoButton(); });
    awaitGlance();
    return true;
}

void COpenFunctionLayer::SetFunctionInfo(const SFunctionOpen *row) {
    m_row = row;
    m_name->setText(row->name);
    m_description->setText(row->description);
}

static void showBreakthrough() {
    std::vector<Data::CHero *> heroes;
    CPlayer::getInstance().GetDeckHeroes(heroes, LineUpRange);
    if (!heroes.empty())
        openHeroTraining(heroes.front(), BreakthroughTab, true);
}

static void showOnHomePage(int button) {
    enum { kEquips = 2, kDailyTasks = 5 };
    CMainBottomLayer2 *bar = CMainBottomLayer2::instance();
    if (bar && button == kEquips)
        bar->OpenEquipListLayer();
    else if (bar && button == kDailyTasks)
        bar->OpenEveryDayTaskLayer();
}

// Opens the screen of the new function and shows where on it to begin.
static void jumpTo(const SFunctionOpen &function) {
    constexpr int kArena = 28;
    switch (function.jumpCode) {
    case kArena:
        requestArenaRanks();
        return;
    case EventCopyInterface:
        return openTrialsAt(function);
    case EventInterface:
        return openEventPage(static_cast<EventPage>(function.jumpParameter));
    case HeroTrainInterface:
        return showBreakthrough();
    case EquipListInterface:
        OpenInterface(EquipListInterface);
        return pointAtEquipFunction(function.pointerX, function.pointerY);
    case HomePageInterface:
        OpenInterface(HomePageInterface);
        return showOnHomePage(function.jumpParameter);
    default:
        return OpenInterface(function.jumpCode);
    }
}

void COpenFunctionLayer::OnGoButton() {
    if (m_row) {
        s_toldUpTo = m_row->level;
        jumpTo(*m_row);
    }
    close();
    SkipLayerInfoData::getInstance().RestSkipData();
}

} // namespace Dunmarrow
