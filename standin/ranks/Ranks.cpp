/*
 * Ranks the player among the others and sends him the lists. His own value comes from a function
 * registered through OwnValue, theirs from valueOf. rankOthers sorts them by merit, and placeIn
 * compares him by the same merit, so that the place it tells is also the spot where sendRanking
 * puts him into the list.
 */
#include "standin/ranks/Ranks.h"

#include "standin/Replies.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Role.h"

#include <algorithm>
#include <limits>

namespace standin {

// Values

static std::map<Ranking, OwnValue::Function> &ownValues() {
    // Built at first use, because OwnValue objects in different source files are constructed in no
    // fixed order and may come before anything else here.
    static std::map<Ranking, OwnValue::Function> s_functions;
    return s_functions;
}

OwnValue::OwnValue(Ranking ranking, Function valueOf) {
    ownValues()[ranking] = valueOf;
}

static std::int64_t ownValue(Player &player, Ranking ranking) {
    const auto found = ownValues().find(ranking);
    // A ranking without a function gives 0, which placeIn turns into no place.
    return found == ownValues().end() ? 0 : found->second(player);
}

std::int64_t wizardValue(int score, int bestMilliseconds) {
    // The score fills the upper half, so it decides before the time does. Score 2 with 1500 ms
    // gives 2 * 2^32 + 1500 = 8589936092. The unsigned cast keeps a negative time from spilling
    // into the score.
    return std::int64_t(score) << 32 | std::uint32_t(bestMilliseconds);
}

static bool isOpenTo(const Other &other, Ranking ranking) {
    static const std::map<Ranking, std::string> s_features{
        {Ranking::Wizard, "Open_Wizard"}, {Ranking::CrazyAdventure, "Open_Crazy"}, {Ranking::Boss, "Open_KillBoss"}};
    const auto feature = s_features.find(ranking);
    return feature == s_features.end() || isOpenAt(other.level, feature->second);
}

static std::int64_t valueOf(const Other &other, Ranking ranking) {
    switch (ranking) {
    case Ranking::BattleValue:
        return other.value();
    case Ranking::MissionStars:
        return other.level * 3 / 2;
    case Ranking::Wizard:
        // Level 20 has a score of 2000 and a time of 87400 ms. The time stays above 0 up to level
        // 97, where it is 390.
        return wizardValue(100 * other.level, 110'000 - 1130 * other.level);
    case Ranking::CrazyAdventure:
        return other.level * 3 / 4;
    case Ranking::Boss:
        return 97 * other.level * other.level;
    }
    return 0;
}

// The more of it, the better the place: a wizard's time counts the other way round.
static std::int64_t merit(Ranking ranking, std::int64_t value) {
    constexpr std::int64_t kTime = 0xFFFF'FFFF;
    // Flipping the lower 32 bits turns a time t into 0xFFFFFFFF - t and leaves the score alone, so
    // 1500 ms beats 2000.
    return ranking == Ranking::Wizard ? value ^ kTime : value;
}

static std::vector<Ranked> rankOthers(Ranking ranking) {
    std::vector<Ranked> all;
    for (const Other &other : others())
        if (isOpenTo(other, ranking))
            all.push_back({&other, valueOf(other, ranking), 0});
    // Being stable, the sort keeps equals in the order of others().
    std::ranges::stable_sort(all, std::greater(), [ranking](const Ranked &one) { return merit(ranking, one.value); });
    return all;
}

const Other &bestOther(Ranking ranking) {
    // At least one of the others must be open to this ranking, or front() has nothing to return.
    return *rankOthers(ranking).front().who;
}

// He is ahead of those whom he equals.
int placeIn(Player &player, Ranking ranking) {
    const std::int64_t own = ownValue(player, ranking);
    const auto isAhead = [&](const Ranked &other) { return merit(ranking, other.value) > merit(ranking, own); };
    return own == 0 ? 0 : 1 + int(std::ranges::count_if(rankOthers(ranking), isAhead));
}

// Lists

static Payload fighterRecord(const Fighter &fighter) {
    Payload record(55);
    record.u16(fighter.id).u16(fighter.level).u8(fighter.step).i32(fighter.value).u16(fighter.promotion);
    for (const int level : fighter.skills)
        record.u16(0).u16(level);
    for (const Equip &piece : fighter.pieces)
        record.u16(piece.id).u16(piece.level).u8(piece.refineLevel);
    for (const int bonus : fighter.bonuses)
        record.u16(bonus);
    return record;
}

static Payload rankRecord(const Ranked &ranked) {
    constexpr int kSlots = 17;
    const Other &who = *ranked.who;
    // A head of 52 bytes and 17 slots of 55 make 987. A hero in a slot from 17 on would lie beyond
    // the end and is left out.
    Payload record(987);
    record.u64(who.id).text(who.name, 24).u8(who.gender).u16(who.level).u64(ranked.value).i32(ranked.place);
    for (const Fighter &fighter : who.heroes)
        if (fighter.slot < kSlots)
            record.at(52 + 55 * fighter.slot).add(fighterRecord(fighter));
    return record;
}

void sendRanked(Player &player, MessageName list, std::span<const Ranked> all, int ownPlace) {
    std::vector<Payload> records;
    std::ranges::transform(all, std::back_inserter(records), rankRecord);
    inPages(records, [&](const std::string &page, int count, bool isLast) {
        Payload message;
        message.u8(isLast).u8(count).bytes(page);
        player.send(list, isLast ? message.i32(ownPlace) : message);
    });
}

template <MessageName kName, Ranking kRanking>
static void sendRanking(Player &player, Fields) {
    // The list holds a pointer to self, so self must live until the list is sent.
    const Other self = asOthersSee(player);
    const int ownPlace = placeIn(player, kRanking);
    std::vector<Ranked> all = rankOthers(kRanking);
    // With two ahead of him his place is 3 and he goes in at index 2, before those he equals.
    // Places are numbered afterwards, as those behind him move down by one.
    if (ownPlace > 0)
        all.insert(all.begin() + ownPlace - 1, {&self, ownValue(player, kRanking), 0});
    for (int place = 0; Ranked & ranked : all)
        ranked.place = ++place;
    sendRanked(player, kName, all, ownPlace);
}

// The two rankings that belong to no other theme

static void rememberBattleValue(Player &player, Fields request) {
    std::int64_t sum = 0;
    while (!request.isEmpty())
        sum += request.i32();
    // The sum is taken in 64 bits and then cut to what an int holds. A negative one becomes 0,
    // which means no place.
    player.part<Role>().battleValue = int(std::clamp<std::int64_t>(sum, 0, std::numeric_limits<int>::max()));
}

static std::int64_t toldBattleValue(Player &player) {
    return player.part<Role>().battleValue;
}

static std::int64_t missionStars(Player &player) {
    int sum = 0;
    for (const auto &[mission, stars] : player.part<Missions>().stars)
        sum += stars;
    return sum;
}

static const OwnValue s_ownBattleValue(Ranking::BattleValue, toldBattleValue);
static const OwnValue s_ownStars(Ranking::MissionStars, missionStars);
static const Replies s_replies{{kHeroBattleValues, rememberBattleValue},
                               {kBattleValueRanking, sendRanking<kBattleValueRanking, Ranking::BattleValue>},
                               {kMissionStarRanking, sendRanking<kMissionStarRanking, Ranking::MissionStars>},
                               {kWizardRanking, sendRanking<kWizardRanking, Ranking::Wizard>},
                               {kCrazyAdventureRanking, sendRanking<kCrazyAdventureRanking, Ranking::CrazyAdventure>},
                               {kBossRanking, sendRanking<kBossRanking, Ranking::Boss>}};

} // namespace standin
