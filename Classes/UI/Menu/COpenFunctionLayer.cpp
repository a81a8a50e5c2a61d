/*
 * Announces the functions that a new level has opened and leads the player to them.
 * ShowOpenFunctionTips walks the levels not yet announced, and stops at the first that needs a
 * popup. The popup keeps a pointer to its table row, and OnGoButton passes that row to jumpTo,
 * which picks the screen by its jump code.
 */
#include "Classes/UI/Menu/COpenFunctionLayer.h"

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/GuideTables.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Equipment/EquipmentScreens.h"
#include "Classes/UI/Events/EventScreens.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "Classes/UI/Home/CMainBottomLayer2.h"
#include "Classes/UI/Trials/TrialScreens.h"

#include <vector>

using namespace orvel2d;
using namespace Dunmarrow;
using Dunmarrow::Data::CPlayer;

int ShowOpenFunctionTips() {
    enum Result { kNothing, kAnnouncedBefore, kShown };
    const CGameDataManager &tables = CGameDataManager::getInstance();
    CPlayer &player = CPlayer::getInstance();
    const int reached = player.GetLevel();
    beginLessonOfLevel(reached);
    // With level 9 announced, level 12 reached and rows for 10 and 12 without lessons, the first
    // call shows 10, the second skips 11 and shows 12, and the third finds nothing left.
    for (int level = player.GetAnnouncedFunction() + 1; level <= reached; ++level) {
        const SFunctionOpen *row = tables.GetOpenFunctionBaseByLvl(level);
        if (!row)
            continue;
        // Recorded and sent before anything shows: the next call starts from this number, so the
        // level isn't announced twice.
        player.SetAnnouncedFunction(level);
        SendRequest(kFunctionAnnounced, static_cast<std::uint16_t>(level));
        // A lesson takes the popup's place, and the search goes on with the next level.
        if (beginLessonOfLevel(level))
            continue;
        if (COpenFunctionLayer *popup = COpenFunctionLayer::create()) {
            Game::CRootScene::getInstance()->Add2ndNodeChild(popup);
            popup->setZOrder(100);
            popup->SetFunctionInfo(row);
        }
        return kShown;
    }
    // Nothing was left to show, so the answer depends on whether the level reached has a row of
    // its own.
    return tables.GetOpenFunctionBaseByLvl(reached) ? kAnnouncedBefore : kNothing;
}

namespace Dunmarrow {

bool COpenFunctionLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/xingongneng_tips_layer.json", kFrontPriority))
        return false;
    m_name = find<ui::Label>(3);
    m_description = find<ui::Label>(7);
    onTap(4, [this] {
        close();
        ShowOpenFunctionTips(); // several levels may have come at once
    });
    onTap(5, [this] { OnGoButton(); });
    awaitGlance();
    return true;
}

void COpenFunctionLayer::SetFunctionInfo(const SFunctionOpen *row) {
    // The row is not copied, so it must outlive the popup.
    m_row = row;
    m_name->setText(row->name);
    m_description->setText(row->description);
}

static void showBreakthrough() {
    std::vector<Data::CHero *> heroes;
    CPlayer::getInstance().GetDeckHeroes(heroes, LineUpRange);
    // The training opens for the first hero of the deck, and without one nothing opens.
    if (!heroes.empty())
        openHeroTraining(heroes.front(), BreakthroughTab, true);
}

static void showOnHomePage(int button) {
    enum { kEquips = 2, kDailyTasks = 5 };
    // The bar is looked up after jumpTo has opened the home page. Without a bar, or with another
    // number, the player just stays on that page.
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
        // A code without a case of its own is taken as the id of the screen to open.
        return OpenInterface(function.jumpCode);
    }
}

void COpenFunctionLayer::OnGoButton() {
    // The row is used before close(), after which the layer may be gone. The last call needs only
    // a singleton.
    if (m_row)
        jumpTo(*m_row);
    close();
    SkipLayerInfoData::getInstance().RestSkipData();
}

} // namespace Dunmarrow
