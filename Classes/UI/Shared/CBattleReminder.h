#pragma once

#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/CEntryShape.h"
#include "Classes/UI/Shared/PendingRequest.h"

namespace Dunmarrow {

// Whose attempts are used up. The id is that of the mission or of the copy.
enum ReminderKind { MissionReminder = 1, ArenaReminder, CopyReminder, CrazyAdventureReminder };

struct ResetPurchase {
    ResetKind kind;
    std::uint32_t id;
};
PendingRequest<ResetPurchase> &pendingReset(); // it outlasts the popup

// Offers all of today's attempts anew, for diamonds.
class CBattleReminder : public CEntryShape, public SingleInstance<CBattleReminder> {
public:
    static CBattleReminder *create(ReminderKind kind, std::uint32_t id, std::function<void()> onReset);

    void onBuyResult(std::uint8_t kind, std::uint32_t id); // the model has the reset already

private:
    bool initWithOffer(ReminderKind kind, std::uint32_t id, std::function<void()> onReset);
    Poster poster() override;
    void buy(int price);

    ReminderKind m_kind = MissionReminder;
    std::uint32_t m_subject = 0; // the mission or the copy
    std::function<void()> m_onReset;
};

} // namespace Dunmarrow

// Opens the offer, or says that no reset is left today. After a reset an opener that is a shape is filled anew; any
// other screen says in `onReset` what to do. The opener lives until then.
void showBattleReminder(Dunmarrow::ReminderKind kind, Dunmarrow::CGameBaseLayer *opener, std::uint32_t id = 0,
                        std::function<void()> onReset = {});
