// The treasure boxes, their logs and their harvest. The battles for them are with the other battles.

#include "Classes/Common/GameLog.h"
#include "Classes/Data/Player/CBoxDropData.h"
#include "Classes/Data/Player/CMyseriousTreasureUIData.h"
#include "Classes/Game/Awards.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/awaitedPage.h"
#include "Classes/Messages/Reader.h"
#include "Classes/UI/Adventure/CExploreRewardLayer.h"
#include "Classes/UI/Adventure/CMysteriousTreasureExploreLayer.h"
#include "Classes/UI/Shared/CRewardAnimationLayer.h"

using namespace Dunmarrow;
using namespace Dunmarrow::GameNet;

// Messages about the treasure boxes fill shared data, from which the screens are then opened or
// refilled. The list of boxes can open the treasure page, a harvest pays out its awards and shows
// them, and a log adds lines to one box. The data is stored even when no screen is there to show
// it.
static CMyseriousTreasureUIData &treasures() {
    return CMyseriousTreasureUIData::getInstance();
}

static void Recv_NET_GS_ACTIVITY_TREASURY_INFO(Reader &reader) {
    const int count = reader.PopRef<std::uint8_t>();
    if (count > kTreasureBoxes)
        gameLog::assertion(__func__, 70);
    for (int left = count; left > 0; --left)
        treasures().setTreasureBox(reader.PopRef<_STreasureBox>());
    // This has to follow the loop, so that it works on the boxes that have just come.
    treasures().unlockBoxesByLevel();
    treasures().setFirstReceiveBoxInfoFlag();
    // The page opens only if the player is still waiting for it; otherwise the list just updates
    // the data.
    if (takeAwaitedPage(TreasureInterface))
        OpenInterface(TreasureInterface);
    RemoveNetDelayLayer();
}

static void Recv_NET_GS_ACTIVITY_TREASURE_HARVEST(Reader &reader) {
    CBoxDropData &drops = CBoxDropData::getInstance();
    // Without this, the drops of an earlier harvest would be listed again with the new ones.
    drops.Clear();
    const auto property = reader.PopRef<std::uint8_t>();
    reader.PopList<std::uint8_t, SSAwardItem>([&drops](const SSAwardItem &award) {
        // Each award goes two ways: to the player, who owns it from now on, and to the drop list
        // that records this harvest.
        AddOneItemAward(award);
        drops.AddDropItem(award.kind, award.id, award.count);
    });
    // Created only after the list is filled, so the drops are complete by the time the layer
    // exists.
    Game::CRootScene::getInstance()->Add2ndNodeChild(CExploreRewardLayer::create());
    CMysteriousTreasureExploreLayer::onHarvested(property);
    playRewardAnimation(kChestAnimation);
}

static void Recv_NET_GS_ACTIVITY_TREASURE_LOG(Reader &reader) {
    const int box = reader.PopRef<std::uint8_t>();
    // The box number stands once, before the lines, and applies to all of them.
    reader.PopList<std::uint8_t, _STreasuryEventLog>(
        [box](const _STreasuryEventLog &line) { treasures().addEventLog(box, line); });
    if (CMysteriousTreasureExploreLayer *screen = CMysteriousTreasureExploreLayer::instance())
        screen->refill();
}

static constexpr MessageHandler kHandlers[] = {{kTreasureBoxList, Recv_NET_GS_ACTIVITY_TREASURY_INFO},
                                               {kHarvestTreasure, Recv_NET_GS_ACTIVITY_TREASURE_HARVEST},
                                               {kTreasureLog, Recv_NET_GS_ACTIVITY_TREASURE_LOG}};
static const MessageTable s_table(kHandlers);
