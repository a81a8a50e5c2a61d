/*
 * Plays a story dialogue over the current screen and then lets the step that waited for it go on.
 * showPlotDialogue puts up the layer and hands it the plot, and each tap moves m_line forward
 * until no line is left. The layer then closes, and endPlotDialogue picks the next step from the
 * plot's kind. A kind without a branch there just ends the dialogue.
 */
#include "Classes/UI/Adventure/CPlotRevalLayer.h"

#include "Classes/Battle/Scene/BattleScreens.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/StoryTable.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Adventure/BattleEntry.h"
#include "Classes/UI/Guide/NoviceGuide.h"

using namespace orvel2d;
using namespace Dunmarrow;

// False means that there were no lines or no layer could be made. No tap will then lead to
// endPlotDialogue, so the caller has to go on by itself.
bool showPlotDialogue(const SPlotBaseData &plot) {
    CPlotRevalLayer *dialogue = plot.lines.empty() ? nullptr : CPlotRevalLayer::create();
    if (!dialogue)
        return false;
    dialogue->setPlotData(plot);
    Game::CRootScene::getInstance()->Add1stNodeChild(dialogue);
    return true;
}

static void leaveOpening() {
    leaveOpeningBattle();
    g_GuideId = kFirstStepAtHome;
    g_bGuideStepShown = false;
    saveGuideIdToServer(kFirstStepAtHome);
    OpenInterface(HomePageInterface);
}

void endPlotDialogue(int kind) {
    // The opening mission has to be tested before the general case, as both share one kind. The
    // other way round, it would start the war without showing the formation.
    if (kind == PlotBeforeMission && g_nCurMissionId == kOpeningMission)
        prologueShowFormation();
    else if (kind == PlotBeforeMission)
        startWar();
    else if (kind == PlotOfOpeningCompany)
        prologueStartWar();
    else if (kind == PlotAfterOpening)
        leaveOpening();
}

namespace Dunmarrow {

bool CPlotRevalLayer::init() {
    return initializeFilterLayerFromJsonFile("json/plotlayer.json", kDialoguePriority);
}

void CPlotRevalLayer::setPlotData(const SPlotBaseData &plot) {
    // Only the address is kept, so the plot must outlive the dialogue.
    m_plot = &plot;
    m_line = 0;
    showLine();
}

static std::string spokenText(const SPlotLineData &line) {
    std::string text = line.text ? line.text : "";
    // The first x in a line gives way to the player's name, and later ones stay as they are.
    if (const std::size_t place = text.find('x'); place != std::string::npos)
        text.replace(place, 1, Data::CPlayer::getInstance().GetPlayerName());
    return text;
}

void CPlotRevalLayer::showLine() {
    enum Position { Left, Player, Right };
    constexpr float kFirstPlace = 204, kApart = 180;
    const SPlotLineData &line = m_plot->lines[m_line];
    const Data::CPlayer &player = Data::CPlayer::getInstance();
    const bool isPlayer = line.position == Player;
    // Positions 0, 1 and 2 put the parts at x = 204, 384 and 564. Numbers beyond either end are
    // clamped to it.
    for (const char *part : {"beam", "portrait", "speaker"})
        find(part)->setPositionX(kFirstPlace + kApart * float(std::clamp<int>(line.position, Left, Right)));

    auto *portrait = find<ui::ImageView>("portrait");
    // The comparison counts as 0 or 1: with portrait 7, a player whose gender isn't 0 gets
    // npc_008.png, and everyone else npc_007.png.
    portrait->loadTexture(
        formatString("json/texture/npc/npc_%03d.png", line.portrait + (isPlayer && player.GetRoleGender() != 0)));
    portrait->setScaleX(line.position == Left ? -1 : 1); // figures look to the left
    find<ui::Label>("text", find("speaker"))
        ->setText(isPlayer       ? player.GetPlayerName()
                  : line.speaker ? line.speaker
                                 : "");
    find<ui::Label>("words")->setText(spokenText(line));
    awaitGlance();
}

void CPlotRevalLayer::ccTouchEnded(CCTouch *, CCEvent *) {
    PushSoundEffectMsg(kButtonSound);
    if (m_line + 1 < m_plot->lines.size()) {
        ++m_line;
        return showLine();
    }
    // The kind is copied first, so that nothing of the layer or its plot is read after close().
    const int kind = m_plot->kind;
    close();
    endPlotDialogue(kind);
}

} // namespace Dunmarrow
