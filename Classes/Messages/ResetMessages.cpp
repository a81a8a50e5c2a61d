// Attempts that the player has bought anew.

#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "Classes/Messages/Reader.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/UI/Adventure/CCrazyAdventureLayer.h"
#include "Classes/UI/Shared/CBattleReminder.h"

using namespace Dunmarrow;

// Once the server confirms a purchase of new attempts, the client's own counters are reset to
// match. The handler reads the kind and the id, resets what the kind names, takes the pending
// reset and last tells the reminder if it is open. In this order the reminder hears of the
// purchase when the data has already changed.
static void resetCrazyAdventure() {
    Data::CPlayer::getInstance().setCrazyAdventureFlag(false);
    CCrazyAdventureData::getInstance().ResetAdventure();
    CBattleLvRewardData::getInstance().clearRewardsReceived(kCrazyAdventureRewards);
    if (CCrazyAdventureLayer *screen = CCrazyAdventureLayer::instance())
        screen->refreshLayer();
}

static void resetAttempts(int kind, std::uint32_t id) {
    Data::CPlayer &player = Data::CPlayer::getInstance();
    CGmameResetBuyTimesData &attempts = CGmameResetBuyTimesData::getInstance();
    // Only missions and copies look at the id; the arena and the crazy adventure are reset as a
    // whole. A kind without a case changes nothing here, yet the handler still takes the pending
    // reset and tells the reminder.
    switch (kind) {
    case MissionReset:
        return attempts.changeMissionChallengeTimes(id, CGmameResetBuyTimesData::BoughtReset, 1);
    case ArenaReset:
        return player.resetPvPChallengeInfo();
    case CopyReset:
        return attempts.resertActivityChallenge(std::uint16_t(id));
    case CrazyAdventureReset:
        return resetCrazyAdventure();
    }
}

static void tellReminder(std::uint8_t kind, std::uint32_t id) {
    if (CBattleReminder::isOpen())
        CBattleReminder::instance()->onBuyResult(kind, id);
}

static void Recv_NET_GS_SHOP_RESET(Reader &reader) {
    const auto kind = reader.PopRef<std::uint8_t>();
    const auto id = reader.PopRef<std::uint32_t>();
    resetAttempts(kind, id);
    pendingReset().take();
    tellReminder(kind, id);
}

static constexpr MessageHandler kHandlers[] = {{kResetAttempts, Recv_NET_GS_SHOP_RESET}};
static const MessageTable s_table(kHandlers);
