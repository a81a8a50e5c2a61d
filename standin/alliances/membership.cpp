// Who comes into an alliance and who goes, and what its leaders decide.

#include "standin/Replies.h"
#include "standin/alliances/Alliances.h"
#include "standin/gm/GmCommands.h"
#include "standin/shared/Others.h"
#include "standin/shared/Purse.h"
#include "standin/shared/Role.h"

#include <algorithm>

namespace standin {

// Moves the player and the others into and out of alliances and lets leaders manage theirs. The
// player joins at once, after a wait, or by founding an alliance of his own, and each of these
// ways ends in join; leave is the one way out for him. As time passes, waiting applications come
// due, and the others apply one by one to the alliance that he has founded. What a leader does
// passes through allianceToLead or memberBelow, which check his rank before anything changes.
static constexpr int kSecondsToAdmit = 20, kSecondsBetweenApplicants = 5;

static int readEmblem(Fields &request) {
    constexpr int kEmblems = 20;
    // An emblem out of range is moved to the nearest one instead of refused: 0 becomes 1, and 200
    // becomes 20.
    return std::clamp(request.u8(), 1, kEmblems);
}

// --- Coming

static void join(Player &player, Alliance &alliance, Position position) {
    require(player.part<Membership>().allianceId == 0, Refusal::InAllianceAlready);
    // His other applications end here, or one of them would come due later and run into the
    // refusal above.
    for (Alliance &any : player.part<Alliances>().all)
        any.admitsPlayerAt = 0;
    alliance.members.push_back({roleIdOf(player), position});
    // This replaces the whole membership, so toApply is emptied too; found must fill it after
    // joining.
    player.part<Membership>() = {.allianceId = alliance.id};
    sendAlliance(player);
}

static void apply(Player &player, Fields request) {
    Alliance &alliance = player.part<Alliances>().withId(request.i32());
    require(player.part<Membership>().allianceId == 0, Refusal::InAllianceAlready);
    // A second application while the first is waiting changes nothing, so asking again doesn't put
    // off the admission.
    if (alliance.joinMode == JoinMode::AtOnce)
        join(player, alliance, Position::Member);
    else if (alliance.admitsPlayerAt == 0)
        alliance.admitsPlayerAt = player.now() + kSecondsToAdmit;
}

static void withdraw(Player &player, Fields request) {
    player.part<Alliances>().withId(request.i32()).admitsPlayerAt = 0;
}

static void answerPlayersApplication(Player &player) {
    // If several are due, the first in the list takes him: join sets the others to 0, and they no
    // longer match in the rest of the loop. It changes no more than fields of the alliances, so
    // the loop over them stays valid.
    for (Alliance &alliance : player.part<Alliances>().all)
        if (alliance.admitsPlayerAt != 0 && player.secondsUntil(alliance.admitsPlayerAt, kSecondsToAdmit) == 0)
            join(player, alliance, Position::Member);
}

static std::vector<std::uint64_t> othersWithoutAlliance(const Alliances &alliances) {
    std::vector<std::uint64_t> ids;
    for (const Other &other : others())
        if (std::ranges::none_of(alliances.all, [&](const Alliance &alliance) {
                return std::ranges::count(alliance.members, other.id, &Member::id) > 0;
            }))
            ids.push_back(other.id);
    return ids;
}

static void found(Player &player, Fields request) {
    constexpr int kPrice = 500, kLowestLevel = 20;
    constexpr std::size_t kLongestName = 24;
    // The name comes before the emblem in the request, so it must be read first.
    const std::string name = request.text(Alliance::kNameWidth);
    Alliances &alliances = player.part<Alliances>();
    Membership &membership = player.part<Membership>();
    require(membership.allianceId == 0, Refusal::InAllianceAlready);
    require(player.part<Role>().level >= kLowestLevel, Refusal::LevelTooLow);
    require(!name.empty() && name.size() <= kLongestName, Refusal::InvalidName);
    require(std::ranges::count(alliances.all, name, &Alliance::name) == 0, Refusal::AllianceNameIsTaken);
    // Paid after all the other conditions have been met, so that a bad name or a low level costs
    // nothing.
    pay(player, Kind::Diamonds, kPrice);

    // The id comes from a counter and not from the size of the list, so the id of a dissolved
    // alliance isn't given out again. Adding may move all alliances in memory, hence the fresh
    // reference from back() below.
    alliances.all.push_back({.id = ++alliances.lastId, .name = name, .emblem = readEmblem(request)});
    join(player, alliances.all.back(), Position::Leader);
    // Must follow join, which resets the membership.
    membership.toApply = othersWithoutAlliance(alliances);
    membership.nextApplication = player.now() + kSecondsBetweenApplicants;
}

static void letOthersApply(Player &player) {
    Membership &membership = player.part<Membership>();
    // A loop, since more than one may be due. Ten seconds after the first was due, three apply,
    // for the times 0, 5 and 10.
    while (!membership.toApply.empty() &&
           player.secondsUntil(membership.nextApplication, kSecondsBetweenApplicants) == 0) {
        const std::uint64_t id = membership.toApply.front();
        std::erase(membership.toApply, id);
        // Counted on from the time that was due and not from now, so that a late call doesn't lose
        // applicants.
        membership.nextApplication += kSecondsBetweenApplicants;
        // ownAlliance doesn't refuse here: ids wait in toApply only while the founder is a member,
        // for join and leave empty it.
        if (ownAlliance(player).joinMode == JoinMode::AtOnce) {
            admitOther(player, id);
        } else {
            ownAlliance(player).applicants.push_back(id);
            player.send(kAllianceApplicantChanged, Payload().u8(kComes).add(applicantRecord(player, id)));
        }
    }
}

// --- Leading

static Alliance &allianceToLead(Player &player, Position lowest) {
    // Ranks count downwards, Leader being 1 and Member 3, so a smaller number is the higher rank.
    // With ViceLeader as the lowest, 1 and 2 pass.
    require(ownMember(player).position <= lowest, Refusal::RankTooLow);
    return ownAlliance(player);
}

static Member &memberBelow(Player &player, Position lowest, std::uint64_t id) {
    Member &member = allianceToLead(player, lowest).member(id);
    // Strictly below: a vice leader can touch neither the leader, nor another vice leader, nor
    // himself.
    require(ownMember(player).position < member.position, Refusal::RankTooLow);
    return member;
}

static void answerApplicant(Player &player, Fields request) {
    const bool approves = request.u8() != 0;
    const std::uint64_t id = request.u64();
    // Erasing also proves that he had applied, so a second answer to the same applicant is refused
    // and can't admit him twice.
    require(std::erase(allianceToLead(player, Position::ViceLeader).applicants, id) > 0, Refusal::NoSuchApplicant);
    player.send(kAllianceApplicantChanged, Payload().u8(kGoes).u64(id));
    if (approves)
        admitOther(player, id);
}

static void appointOrDismiss(Player &player, Fields request) {
    Member &member = memberBelow(player, Position::Leader, request.u64());
    // One request serves both ways. The leader himself can't come here, as memberBelow lets
    // through lower ranks alone.
    member.position = member.position == Position::Member ? Position::ViceLeader : Position::Member;
}

static void handOver(Player &player, Fields request) {
    // The old leader gets the rank that his successor had, so there is exactly one leader before
    // and after.
    std::swap(memberBelow(player, Position::Leader, request.u64()).position, ownMember(player).position);
}

static void remove(Alliance &alliance, std::uint64_t id) {
    std::erase_if(alliance.members, [id](const Member &member) { return member.id == id; });
}

// The answer has another name: under its own it would throw the player out.
static void kick(Player &player, Fields request) {
    // The id is copied out, because the member it belongs to is gone after the next line.
    const std::uint64_t id = memberBelow(player, Position::ViceLeader, request.u64()).id;
    remove(ownAlliance(player), id);
    sendAllianceRecord(player);
    player.send(kAllianceMemberChanged, Payload().u8(kGoes).u64(id));
}

static void setJoinMode(Player &player, Fields request) {
    // Whatever isn't AtOnce counts as ByApplication, so no unknown mode is stored.
    const bool isOpen = JoinMode(request.u8()) == JoinMode::AtOnce;
    allianceToLead(player, Position::ViceLeader).joinMode = isOpen ? JoinMode::AtOnce : JoinMode::ByApplication;
}

static void setEmblem(Player &player, Fields request) {
    allianceToLead(player, Position::ViceLeader).emblem = readEmblem(request);
}

// --- Going

// An alliance doesn't outlive its last member, and is never without a leader.
static void leave(Player &player, MessageName answer) {
    Alliance &alliance = ownAlliance(player);
    remove(alliance, roleIdOf(player));
    alliance.applicants.clear();
    // The smallest position is the highest rank: a vice leader goes before a member, and among
    // equals the first in the list is taken. If the leader is still there, he is chosen and
    // nothing changes.
    if (!alliance.members.empty())
        std::ranges::min_element(alliance.members, {}, &Member::position)->position = Position::Leader;
    // From here on the reference to the alliance may no longer be used, as its place in the list
    // may be erased or taken by another.
    std::erase_if(player.part<Alliances>().all, [](const Alliance &any) { return any.members.empty(); });
    // Also clears toApply, so that nobody goes on applying to an alliance that the player has
    // left.
    player.part<Membership>() = {};
    player.send(answer);
}

static void dissolve(Player &player, Fields) {
    // With one member left, that is the player himself; leave then removes the empty alliance.
    require(ownAlliance(player).members.size() == 1, Refusal::LeaderCannotLeave);
    leave(player, kDissolveAlliance);
}

static void quit(Player &player, Fields) {
    require(ownMember(player).position != Position::Leader, Refusal::LeaderCannotLeave);
    leave(player, kQuitAlliance);
}

static void throwOut(Player &player, GmArguments) {
    // No rank is asked here, so this can take a leader away from his members; leave then names the
    // next one.
    leave(player, kKickMember);
}

static const TimePasses s_timePasses(answerPlayersApplication, letOthersApply);
static const GmCommands s_commands{{"kick", throwOut}};
static const Replies s_replies{{kApplyToAlliance, apply},
                               {kWithdrawApplication, withdraw},
                               {kFoundAlliance, found},
                               {kAnswerApplicant, answerApplicant},
                               {kAppointViceLeader, appointOrDismiss},
                               {kHandOverAlliance, handOver},
                               {kKickMember, kick},
                               {kSetAllianceJoinMode, setJoinMode},
                               {kSetAllianceEmblem, setEmblem},
                               {kDissolveAlliance, dissolve},
                               {kQuitAlliance, quit}};

} // namespace standin
