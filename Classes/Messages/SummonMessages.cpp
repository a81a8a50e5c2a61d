// What a summon has brought.

#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Game/Awards.h"
#include "Classes/Messages/Reader.h"
#include "Classes/UI/Summon/CCallEquipLayer.h"

using namespace Dunmarrow;

static void countDraws(CCallEquipLayer::CallType type) {
    using enum CCallEquipLayer::CallType;
    constexpr int kGoldTask = 3, kDiamondTask = 2, kGoldEvents = 10, kDiamondEvents = 11;
    if (type == NoCall)
        return;
    const bool isForGold = type == OneForGold || type == TenForGold;
    const int draws = type == TenForGold || type == TenForDiamonds ? 10 : 1;
    CEveryDayUIData::getInstance().AddTaskProgress(isForGold ? kGoldTask : kDiamondTask, draws);
    countForEvents(isForGold ? kGoldEvents : kDiamondEvents, draws);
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
