// Who is the strongest: the player among the others.

#include "standin/Replies.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Others.h"
#include "standin/shared/Role.h"

#include <algorithm>
#include <numeric>

namespace standin {

// Sends the ranking by battle value, with the player among the others. rememberBattleValue stores
// the sum of what the client tells, and sendRanks sorts it among the others' values, highest
// first, and numbers the records from 1. A record has a head of 52 bytes and 17 slots of 55;
// heroes outside these slots are left out.
static Payload rankRecord(const Other &other, int value, int rank) {
    Payload record(987);
    record.u64(other.id).text(other.name, 24).u8(other.gender).u16(other.level).u64(value).i32(rank);
    for (const Hero &hero : other.heroes) {
        if (hero.slot < 0 || hero.slot >= 17)
            continue;
        record.at(52 + 55 * hero.slot).u16(hero.id).u16(hero.level).u8(hero.step);
        record.i32(battleValue(hero)).u16(hero.promotion);
        for (const int level : hero.skills)
            record.u16(0).u16(level);
    }
    return record;
}

// What the client has told of the formation's worth counts, which includes what is worn.
static void rememberBattleValue(Player &player, Fields request) {
    int sum = 0;
    while (!request.isEmpty())
        sum += request.i32();
    player.part<Role>().battleValue = sum;
}

template <MessageName kName>
static void sendRanks(Player &player, Fields) {
    const Role &role = player.part<Role>();
    // Lives until the end of the method, since the list points to it.
    const Other self{roleIdOf(player), role.name, role.gender, role.level, player.part<Heroes>().all};
    std::vector<std::pair<int, const Other *>> ranked{{role.battleValue, &self}};
    for (const Other &other : others())
        ranked.emplace_back(other.value(), &other);
    // Pairs compare by value first and then by pointer, so the order among equals follows their
    // addresses.
    std::ranges::sort(ranked, std::greater());

    std::vector<Payload> records;
    int ownRank = 0;
    for (int i = 0; i < int(ranked.size()); ++i) {
        const auto &[value, other] = ranked[i];
        records.push_back(rankRecord(*other, value, i + 1));
        // He is recognised by address, so another with the same name or value is not taken for
        // him.
        if (other == &self)
            ownRank = i + 1;
    }
    inPages(records, [&](const std::string &page, int count, bool isLast) {
        Payload message;
        message.u8(isLast).u8(count).bytes(page);
        // His own rank follows the records on the last page alone.
        player.send(kName, isLast ? message.i32(ownRank) : message);
    });
}

static const Replies s_replies{{kHeroBattleValues, rememberBattleValue},
                               {kBattleValueRanking, sendRanks<kBattleValueRanking>}};

} // namespace standin
