/*
 * Shows what a sweep has brought, with one row for each run, and tells of a level that has risen
 * with it. showSweepResult takes the experience and gold from two globals, which init() writes
 * into the head of the list. The drops come from CBoxDropData when the rows are filled, and they
 * are cleared when the layer exits. Leaving brings the elite screen up to date before a waiting
 * way to another screen is followed.
 */
#include "Classes/UI/Adventure/CSaoDangEndLayer.h"

#include "Classes/Battle/Scene/BattleScreens.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CBoxDropData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CurrentBattle.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/UI/Adventure/CEliteInnerLayer.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "Classes/UI/Menu/COpenFunctionLayer.h"
#include "Classes/UI/Shared/refillIfOpen.h"

using namespace orvel2d;
using namespace Dunmarrow;

void showSweepResult() {
    std::uint16_t oldLevel = 0, newLevel = 0;
    Data::CPlayer::getInstance().CheckLevelUp(oldLevel, newLevel);
    if (CSaoDangEndLayer *result = CSaoDangEndLayer::create())
        Game::CRootScene::getInstance()->Add2ndNodeChild(result);
    // init() has copied both numbers into the head by now. Cleared before create(), they would
    // show as 0.
    g_nBattleResultExp = g_nBattleResultValue = 0;
    // This doesn't hang on the result popup: a rise from 9 to 10 is shown even if create() gave
    // null.
    if (newLevel > oldLevel)
        showPlayerLvUpLayer(oldLevel, newLevel);
}

namespace Dunmarrow {

enum Text : std::uint32_t { kTitleText = 912, kRunText, kNothingText, kDoneText };

bool CSaoDangEndLayer::init() {
    if (!initList(ShapeFrame::popup("sweep", kSecondPopupPriority)))
        return false;
    setTitle(GetString(kTitleText));
    ui::Widget *head = addHead("json/sweep_head.json");
    find<ui::Label>("LabelExp", head)->setText(std::to_string(g_nBattleResultExp));
    find<ui::Label>("LabelGold", head)->setText(std::to_string(g_nBattleResultValue));
    setFootButton({GetString(kDoneText), [this] { leave(); }});
    return true;
}

void CSaoDangEndLayer::fill() {
    const CBoxDropData &drops = CBoxDropData::getInstance();
    std::vector<ClaimRow> rows;
    for (int run = 0; run < drops.GetSaoDangSumTimes(); ++run) {
        ClaimRow row{.title = say(kRunText, run + 1)};
        // The drops of a run end at the first null, so no count is needed. Their names are joined
        // by commas, with none before the first.
        for (int index = 0; const GameNet::SDropItem *drop = drops.GetRunDropItem(run, index); ++index) {
            row.rewards.push_back({drop->kind, drop->id, drop->count});
            row.text += (index > 0 ? ", " : "") + std::string(getAwardNameText(drop->kind, drop->id));
        }
        // A run without drops keeps its row and says so, which leaves the numbering of the runs
        // unbroken.
        if (row.rewards.empty())
            row.text = GetString(kNothingText);
        rows.push_back(std::move(row));
    }
    showRows(std::move(rows));
}

void CSaoDangEndLayer::onExit() {
    CBoxDropData::getInstance().Clear(); // or the arena's next victory would show them
    CListShape::onExit();
}

void CSaoDangEndLayer::leave() {
    CListShape::leave();
    refillIfOpen<CEliteInnerLayer>();
    if (const SkipLayerInfoData &way = SkipLayerInfoData::getInstance(); way.isActive())
        way.ExuteFunc();
    ShowOpenFunctionTips();
}

} // namespace Dunmarrow
