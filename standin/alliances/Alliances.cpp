// The alliances that there are, and what the player is told of them.

#include "standin/alliances/Alliances.h"

#include "standin/Replies.h"
#include "standin/chat/Chat.h"
#include "standin/shared/Others.h"
#include "standin/shared/Role.h"

#include <algorithm>

namespace standin {

// Keeps the alliances of the player's world, finds them and their members by id, and writes the
// messages that describe them. Membership holds just an id; ownAlliance looks it up in Alliances
// and ownMember goes on from there, so a player in none is refused before anything is read.
// sendAlliance builds on the same lookups and sends the record, the applicants and the members, in
// that order. The references handed out point into vectors, so they must not be kept while an
// alliance or a member is added or removed.
std::vector<Alliance> Alliances::firstOnes() {
    const auto membersFrom = [](std::size_t leader) {
        std::vector<Member> members;
        for (const Position position : {Position::Leader, Position::ViceLeader, Position::Member, Position::Member}) {
            // The list's own length moves the index on by two each time: from 0 it takes the
            // others 0, 2, 4 and 6, from 1 it takes 1, 3, 5 and 7. So nobody is in both alliances,
            // and there must be at least eight others.
            const Other &other = others()[leader + 2 * members.size()];
            members.push_back({other.id, position, 40 * other.level});
        }
        return members;
    };
    return {{.id = 1,
             .name = "NightShift",
             .notice = "We meet Curtain Call at eight.\nPlease donate before supper, not during.\n"
                       "Nobody feeds the bouquet.",
             .emblem = 1,
             .level = 4,
             .experience = 3100,
             .points = 4 * Alliance::kPointsOfAMember,
             .joinMode = JoinMode::AtOnce,
             .members = membersFrom(0)},
            {.id = 2,
             .name = "LostProperty",
             .notice = "Whoever finds a boot: it is Merrow's.",
             .emblem = 9,
             .level = 3,
             .experience = 4400,
             .points = 4 * Alliance::kPointsOfAMember,
             .members = membersFrom(1)}};
}

Member &Alliance::member(std::uint64_t memberId) {
    const auto found = std::ranges::find(members, memberId, &Member::id);
    require(found != members.end(), Refusal::NoSuchMember);
    return *found;
}

Alliance &Alliances::withId(int id) {
    const auto found = std::ranges::find(all, id, &Alliance::id);
    require(found != all.end(), Refusal::NoSuchAlliance);
    return *found;
}

Alliance &ownAlliance(Player &player) {
    const int id = player.part<Membership>().allianceId;
    // The id 0 means no alliance and must be caught here, or the player would be told that the
    // alliance doesn't exist instead of that he is in none.
    require(id != 0, Refusal::NotInAlliance);
    return player.part<Alliances>().withId(id);
}

Member &ownMember(Player &player) {
    return ownAlliance(player).member(roleIdOf(player));
}

std::vector<std::uint64_t> fellowsOf(Player &player) {
    std::vector<std::uint64_t> fellows;
    // Asked first because ownAlliance refuses; a player without an alliance simply gets an empty
    // list.
    if (player.part<Membership>().allianceId != 0)
        for (const Member &member : ownAlliance(player).members)
            if (member.id != roleIdOf(player))
                fellows.push_back(member.id);
    return fellows;
}

static Other personWithId(Player &player, std::uint64_t id) {
    // The player is not looked for among the others, so his own id needs its own branch. Any other
    // id must belong to one of the others, for the result of the search is used unchecked.
    return id == roleIdOf(player) ? asOthersSee(player) : *std::ranges::find(others(), id, &Other::id);
}

Payload applicantRecord(Player &player, std::uint64_t id) {
    const Other person = personWithId(player, id);
    Payload record;
    record.u64(id).text(person.name, 24).u8(person.gender).u16(person.level).add(heroSummaries(person.heroes, 17));
    return record;
}

// Everybody has his own rhythm, and stays for some hours when he comes. Who says something is there too.
static int secondsAway(Player &player, std::uint64_t id) {
    constexpr int kStay = 2 * kHour, kRhythms[] = {5 * kHour, 23 * kHour, 7 * kHour, 3 * kDay, 11 * kHour};
    const Moment now = player.now();
    // The id shifts the start of the rhythm by 47 minutes each, so that people don't all come at
    // once. Id 5 has the rhythm of 5 hours, shifted by 235 minutes.
    const Moment sinceHeCame = (now + Moment(id) * 47 * kMinute) % kRhythms[id % std::size(kRhythms)];
    // He is there for the first two hours of each round, and after that his absence grows: three
    // hours into the round he is 3600 seconds away. If he spoke 600 seconds ago, it is 600
    // instead. The inner max keeps the upper bound from falling below 0, which std::clamp doesn't
    // allow.
    return int(std::clamp<Moment>(now - lastHeard(player, id), 0, std::max<Moment>(0, sinceHeCame - kStay)));
}

static Payload memberRecord(Player &player, const Member &member) {
    const int away = member.id == roleIdOf(player) ? 0 : secondsAway(player, member.id);
    // A member's record is an applicant's with three more fields behind it, so a change to
    // applicantRecord changes both lists.
    return applicantRecord(player, member.id).u8(int(member.position)).i32(away).i32(member.donated);
}

void sendAllianceRecord(Player &player) {
    const Alliance &alliance = ownAlliance(player);
    Payload record;
    record.i32(alliance.id).text(alliance.name, Alliance::kNameWidth).text(alliance.notice, 303).u8(alliance.emblem);
    record.u8(alliance.level).i32(alliance.experience).u8(int(alliance.joinMode));
    player.send(kAllianceInfo, record.u16(int(alliance.members.size())).i32(alliance.points));
}

static void sendPeople(Player &player, MessageName list, const std::vector<Payload> &records) {
    inPages(records, [&](const std::string &page, int count, bool isLast) {
        player.send(list, Payload().u8(isLast).u16(count).bytes(page));
    });
}

// The members come last, for they open the screen.
void sendAlliance(Player &player) {
    sendAllianceRecord(player);
    std::vector<Payload> applicants, members;
    for (const std::uint64_t id : ownAlliance(player).applicants)
        applicants.push_back(applicantRecord(player, id));
    for (const Member &member : ownAlliance(player).members)
        members.push_back(memberRecord(player, member));
    sendPeople(player, kAllianceApplicantList, applicants);
    sendPeople(player, kAllianceMemberList, members);
}

void admitOther(Player &player, std::uint64_t id) {
    // He is added before the record is sent, so that the number of members in it counts him
    // already. Whether he is a member yet is not checked here; the callers pass applicants.
    const Member &member = ownAlliance(player).members.emplace_back(Member{id});
    sendAllianceRecord(player);
    player.send(kAllianceMemberChanged, Payload().u8(kComes).add(memberRecord(player, member)));
}

template <MessageName kName>
static void listAlliances(Player &player, Fields request) {
    // The message name decides at compile time whether a name is read from the request, and it is
    // also the name of the answer.
    const std::string sought = kName == kSearchAlliance ? request.text(Alliance::kNameWidth) : "";
    // The count is known only after the loop, so its byte is left free at the front and filled in
    // at the end.
    Payload list(1);
    int count = 0;
    list.at(1);
    for (const Alliance &alliance : player.part<Alliances>().all) {
        if (alliance.name.find(sought) == std::string::npos)
            continue;
        // Used unchecked: each alliance must have a leader, which leave and handOver see to.
        const Member &leader = *std::ranges::find(alliance.members, Position::Leader, &Member::position);
        list.i32(alliance.id).text(alliance.name, Alliance::kNameWidth).u8(alliance.emblem).u8(alliance.level);
        list.text(personWithId(player, leader.id).name, 24).u16(int(alliance.members.size()));
        // Tells whether the player's own application to this alliance is still waiting.
        list.u8(alliance.admitsPlayerAt != 0).u8(int(alliance.joinMode));
        ++count;
    }
    player.send(kName, list.at(0).u8(count));
}

static void tellMember(Player &player) {
    if (player.part<Membership>().allianceId != 0)
        sendAlliance(player);
}

static void writeAlliance(Player &player, Payload &record) {
    const AllianceDay &today = player.part<AllianceDay>();
    // These fields have a fixed place in the player's record: the id from 230 on, then one byte
    // each for the donations and the opened boxes.
    record.at(230).i32(player.part<Membership>().allianceId).u8(today.donations).u8(today.boxesOpened);
}

static const RecordFields s_recordFields(writeAlliance);
static const OnTheWayIn s_onTheWayIn(tellMember);
static const Replies s_replies{{kAllianceInfo, answerWith<sendAlliance>},
                               {kAllianceRanking, listAlliances<kAllianceRanking>},
                               {kAlliancesToJoin, listAlliances<kAlliancesToJoin>},
                               {kSearchAlliance, listAlliances<kSearchAlliance>}};

} // namespace standin
