// From the account to the player in the game.

#include "standin/Errors.h"
#include "standin/Player.h"
#include "standin/Replies.h"
#include "standin/Server.h"
#include "standin/shared/Bag.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Others.h"
#include "standin/shared/Role.h"
#include "standin/signin/newRole.h"

#include <algorithm>
#include <array>

namespace standin {

static constexpr int kTrapdoor = 3;
static constexpr struct {
    int id;
    const char *name;
    int state;
} kServers[] = {{1, "Dusk Row", 1}, {2, "The Gods", 2}, {kTrapdoor, "Trapdoor", 5}};

// The text takes 1024 bytes of the request when the platform isn't 0, otherwise 72. It is cut to
// 71 characters before the id is made, so that the id belongs to a name that fits the 72 bytes it
// has in this reply and in signIn's request.
static void listServers(Session &session, Fields request) {
    const int platform = request.u16();
    const std::string account = request.skip(14).text(platform ? 1024 : 72).substr(0, 71);
    const int error = session.refusal();
    // An empty account is refused even where the session itself has no objection. The 0 is then
    // raised to 1, because a reply that begins with 0 is the one with the list.
    if (account.empty() || error != 0) {
        session.send(1, 6, Payload(86).i32(std::max(error, 1)));
        return;
    }
    Payload reply;
    reply.i32(0).u64(idOf(account)).u16(std::size(kServers)).text(account, 72);
    for (const auto &[id, name, state] : kServers)
        reply.text("127.0.0.1", 40)
            .text("127.0.0.1", 20)
            .text(name, 28)
            .u16(id)
            .u16(session.server().game.port())
            .i32(state)
            .u16(0);
    session.send(1, 6, reply);
}

static Payload playerRecord(Player &player) {
    Role &role = player.part<Role>();
    // Comes before the stamina and the seconds to the next are written, since both are taken from
    // the role as this leaves it.
    countStamina(role, player.now());
    Payload record(753);
    record.u64(idOf(role.name)).text(role.name, 24).u8(role.gender).u16(role.level).i32(player.now());
    record.i32(role.stamina).i32(role.experience).i32(role.gold).u64(role.gold).i32(role.diamonds);
    record.at(76).i32(2 * 24 * 60 * 60).i32(0).u8(5); // free summons: one for diamonds now and then every two days
    // Has no offset of its own: it follows the 4 + 4 + 1 bytes written from 76 on, and so lies at
    // 85. A field put in before it would move it.
    record.u16(role.guideStep);
    record.at(120).u8(today(player).staminaPurchases).i32(20); // and points for skills
    record.at(130).i32(secondsToStamina(role, player.now()));
    record.at(158).i32(role.lastPlot).at(190).u16(role.lastFunction);
    record.at(240).u8(1); // the shop takes payments
    record.at(737).i32(role.created);
    return record;
}

// Puts all belongings into one list, kind after kind, and sends that in pieces. A record doesn't
// say what kind it is of, only the counts at the head of its message do, so records of a kind have
// to stay together.
static void sendBelongings(Session &session) {
    enum Kind { kHeroes, kFragments, kEquips, kPartners, kItems };
    std::vector<std::pair<Kind, Payload>> records;
    for (const Hero &hero : session.player().part<Heroes>().all)
        records.emplace_back(kHeroes, heroRecord(hero));
    const Bag &bag = session.player().part<Bag>();
    for (const auto &[kind, id, count] : bag.fragments)
        records.emplace_back(kFragments, Payload().u16(id).u8(kind).u16(count));
    for (const auto &[id, code, level, refineLevel] : bag.equips)
        records.emplace_back(kEquips, Payload().u16(id).u64(code).u16(0).u16(level).u8(refineLevel));
    for (const auto &[id, code, count] : bag.items)
        records.emplace_back(kItems, Payload().u16(id).u64(code).u16(count));

    constexpr std::size_t kMostRecords = 60; // the longest have 67 bytes
    // Somebody who owns nothing still gets one message, with counts of 0. 60 records go in one
    // message, 61 in two, the second with a single record.
    for (std::size_t first = 0; first == 0 || first < records.size(); first += kMostRecords) {
        std::array<int, 5> counts{};
        std::string bytes;
        for (const auto &[kind, record] :
             std::span(records).subspan(first).first(std::min(kMostRecords, records.size() - first))) {
            ++counts[kind];
            bytes += record.str();
        }
        Payload message;
        message.u16(counts[kFragments]).u16(counts[kHeroes]).u16(counts[kEquips]).u8(0).u16(counts[kItems]);
        session.send(2, 9, message.bytes(bytes));
    }
}

static void openTheDoor(Session &session) {
    const Missions &missions = session.player().part<Missions>();
    Payload message;
    message.i32(missions.current).i32(missions.currentElite).i32(std::ssize(missions.won));
    for (const auto &[id, attempts, resets, stars] : missions.won)
        message.i32(id).u8(attempts).u8(resets).u8(stars);
    session.send(2, 11, message);
}

// The way in for a role that exists as well as for a new one. The order matters to those who wait
// for an Arrival: onTheWay comes after the belongings are sent, inside only after the missions
// are.
static void enterGame(Session &session) {
    session.send(2, 8, playerRecord(session.player()));
    sendBelongings(session);
    Arrival::tellAll(session, Arrival::onTheWay);
    openTheDoor(session);
    Arrival::tellAll(session, Arrival::inside);
}

// Whether the request names an account that the login server knows.
static bool signIn(Session &session, Fields &request) {
    const std::string account = request.text(72);
    // The id is worked out again from the name and compared, so no list of accounts is kept. It
    // has to be the one that listServers sent.
    if (request.u64() != idOf(account)) {
        sendError(session, Error::InvalidAccount);
        return false;
    }
    session.signIn(account, request.skip(4).i32());
    return true;
}

static void loadPlayer(Session &session, Fields request) {
    if (!signIn(session, request))
        return;
    if (session.player().part<Role>().name.empty())
        session.send(2, 6);
    else
        enterGame(session);
}

static void reloadPlayer(Session &session, Fields request) {
    if (signIn(session, request))
        session.send(2, 31, playerRecord(session.player()));
}

static void createRole(Session &session, Fields request) {
    Role &role = session.player().part<Role>();
    const std::string name = request.text(24);
    if (name.empty())
        return sendError(session, Error::InvalidName);
    if (std::ranges::find(others(), name, &Other::name) != others().end())
        return sendError(session, Error::NameIsTaken);
    // The name also marks that the role exists, so begin runs once. A repeated request changes
    // neither name nor gender and just enters the game.
    if (role.name.empty()) {
        role.name = name;
        role.gender = request.u8();
        begin(session.player(), session.serverId() == kTrapdoor);
    }
    enterGame(session);
}

// Like the two below, stores what the client tells and sends no answer; playerRecord gives the
// values back.
static void rememberGuideStep(Session &session, Fields request) {
    session.player().part<Role>().guideStep = request.u16();
}

static void rememberPlot(Session &session, Fields request) {
    session.player().part<Role>().lastPlot = request.i32();
}

static void rememberFunction(Session &session, Fields request) {
    session.player().part<Role>().lastFunction = request.u16();
}

static const Replies s_replies{
    {1, 6, listServers},        {2, 29, loadPlayer},   {2, 31, reloadPlayer},     {2, 4, createRole},
    {2, 20, rememberGuideStep}, {2, 21, rememberPlot}, {2, 23, rememberFunction}, {17, 1, accept}, // reports
};

} // namespace standin
