#pragma once

#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/EffectFigure.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/PendingRequest.h"

namespace Dunmarrow {

// The two booths where heroes and goods are drawn, once or ten times, for gold or for diamonds. A few single draws for
// gold are free each day, and one for diamonds whenever its time has run down. The server draws and takes the price;
// the screen keeps count of what is free.
class CCallEquipLayer : public CGameBaseLayer, public SingleInstance<CCallEquipLayer>, public Data::CPlayerObserver {
public:
    enum CallType : std::uint8_t { NoCall, OneForGold, TenForGold, OneForDiamonds, TenForDiamonds };

    static CCallEquipLayer *create() { return orvel2d::createObject<CCallEquipLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void onFreeSummonTick() override { UpdateFriendCardTime(); }

    // The player has the awards already. Gives what he had asked for, if anything.
    CallType OnCallSuccess(const std::vector<GameNet::SNetDropLottery> &awards);

private:
    struct Call {
        CallType type = NoCall;
        bool isFree = false;
        std::int64_t spentIfPaid = 0; // diamonds, with all before, where a free one may come due on the way
    };

    void RefreshCallInfo();
    void UpdateFriendCardTime();
    void SendCallRequest(CallType type);
    void openRechargeShop();

    std::array<EffectFigure, 2> m_lights;
    PendingRequest<Call> m_call;
};

} // namespace Dunmarrow
