// What a summon has brought.

#include "Classes/Data/Player/Counting.h"
#include "Classes/Game/Awards.h"
#include "Classes/Messages/Reader.h"
#include "Classes/UI/Summon/CCallEquipLayer.h"

using namespace Dunmarrow;

// The heroes and items of a summon are read and handed to its screen, which answers with the type
// of call it had made. From that type the draws are counted for tasks and events. The message does
// not say the type, so without the screen nothing is counted.
static void countDraws(CCallEquipLayer::CallType type) {
    using enum CCallEquipLayer::CallType;
    if (type == NoCall)
        return;
    const bool isForGold = type == OneForGold || type == TenForGold;
    // TenForGold counts 10 gold draws and OneForGold 1. Any type that is not for gold counts as
    // diamonds.
    const int draws = type == TenForGold || type == TenForDiamonds ? 10 : 1;
    countForTask(isForGold ? kGoldSummonTask : kDiamondSummonTask, draws);
    countForEvents(isForGold ? kGoldSummons : kDiamondSummons, draws);
}

static void Recv_NET_GS_SHOP_SUMMON(Reader &reader) {
    RemoveNetDelayLayer();
    std::vector<GameNet::SNetDropLottery> awards;
    ReadShowRaiseHeroes(reader, awards);
    if (CCallEquipLayer *screen = CCallEquipLayer::instance())
        countDraws(screen->OnCallSuccess(awards));
}

static constexpr MessageHandler kHandlers[] = {{kSummonHeroes, Recv_NET_GS_SHOP_SUMMON}};
static const MessageTable s_table(kHandlers);
