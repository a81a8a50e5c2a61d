/*
 * Works out which awards of the two weekly payment events are reached and puts their state into
 * one record. The same record goes out as a message of its own and as a piece of the player
 * record, so a change to its layout affects both.
 */
#include "standin/shops/ExtraCharges.h"

#include "standin/Hooks.h"
#include "standin/MessageNames.h"
#include "standin/shared/Days.h"

namespace standin {

int runningChargeGroup(Player &player) {
    // Even weeks run group 1, odd weeks group 2.
    return currentWeek(player) % 2 + 1;
}

std::vector<const TableRow *> chargeAwards(Player &player, ChargeEvent event) {
    std::vector<const TableRow *> awards;
    for (const TableRow &row : table("ChargeActivityAward").rows())
        if (row["activity"] == int(event) && row["group"] == runningChargeGroup(player))
            awards.push_back(&row);
    return awards;
}

std::uint32_t chargeAwardsReached(Player &player, ChargeEvent event) {
    const ExtraCharges &charges = player.part<ExtraCharges>();
    const int paid = event == ChargeEvent::Single ? charges.largest : charges.total;
    std::uint32_t reached = 0;
    // Bits follow the order of the rows: with awards at 100, 500 and 1000, a payment of 600 sets
    // bits 0 and 1, which makes 3. The bits of the awards taken are numbered alike, so moving rows
    // would change what they mean.
    for (int bit = 0; const TableRow *award : chargeAwards(player, event))
        reached |= std::uint32_t{paid >= (*award)["value"]} << bit++;
    return reached;
}

// Next week's group isn't told: it begins only with a sign-in.
static Payload extraChargeRecord(Player &player) {
    constexpr int kSize = 496, kSingleGroup = 16, kFirstTotalGroup = 256, kTotalGroup = 20;
    const ExtraCharges &charges = player.part<ExtraCharges>();
    // Only the running group is filled in. For group 2 the place is 1, so its single event lies at
    // 16 and its total at 256 + 20 = 276.
    const int place = runningChargeGroup(player) - 1, secondsLeft = secondsLeftInWeek(player);
    Payload record(kSize);
    record.at(place * kSingleGroup).i32(0).i32(secondsLeft);
    record.i32(chargeAwardsReached(player, ChargeEvent::Single)).i32(charges.singleTaken);
    record.at(kFirstTotalGroup + place * kTotalGroup).i32(0).i32(secondsLeft);
    record.i32(chargeAwardsReached(player, ChargeEvent::Total)).i32(charges.totalTaken);
    return record;
}

void sendExtraCharges(Player &player) {
    player.send(kExtraChargeState, extraChargeRecord(player));
}

static void writeExtraCharges(Player &player, Payload &record) {
    record.at(241).add(extraChargeRecord(player));
}

static const RecordFields s_recordFields(writeExtraCharges);

} // namespace standin
