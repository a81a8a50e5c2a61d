// From the account to the player in the game.

#include "standin/Heroes.h"
#include "standin/Player.h"
#include "standin/Replies.h"
#include "standin/Role.h"
#include "standin/Server.h"

#include <array>
#include <ctime>

namespace standin {

// Takes a connection from the choice of a server to a player in the game. listServers() gives out
// an id computed from the account name, and signIn() accepts a request only if it brings that same
// id back. After that, loadPlayer() either sends the player into the game or reports that there is
// no role, and createRole() makes one. An empty role name is the sign, throughout, that no role
// has been made.
static constexpr int kFirstMission = 10101;
static constexpr int kMainRoleHero = 20001;

enum Error { InvalidName = 7, InvalidAccount = 17 };

static void sendError(Session &session, Error error) {
    session.send(2, 1, Payload().i32(error));
}

// The same for an account in every run.
static std::uint64_t accountId(const std::string &account) {
    // This is 64-bit FNV-1a. It is written out because std::hash promises no equal results between
    // runs, and a client may return an id that it was given in an earlier one.
    std::uint64_t id = 0xCBF29CE484222325;
    // As unsigned char, bytes above 0x7F are not sign-extended, which would change the upper bits
    // of the id.
    for (const unsigned char c : account)
        id = (id ^ c) * 0x100000001B3;
    return id;
}

static void listServers(Session &session, Fields request) {
    const int platform = request.u16();
    // The width of the account field depends on the platform: 1024 bytes if the number is not
    // zero, otherwise 72.
    const std::string account = request.skip(14).text(platform ? 1024 : 72);
    if (account.empty()) {
        session.send(1, 6, Payload(86).i32(1));
        return;
    }
    struct {
        int id;
        const char *name;
        int state;
    } const servers[] = {{1, "Dusk Row", 1}, {2, "The Gods", 2}, {3, "Trapdoor", 5}};
    Payload reply;
    // The leading 0 stands where the refusal above sends 1. The id must come from accountId(), for
    // signIn() computes it again and compares.
    reply.i32(0).u64(accountId(account)).u16(std::size(servers)).text(account, 72);
    for (const auto &[id, name, state] : servers)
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
    const Role &role = player.part<Role>();
    // The record has a fixed layout, and at() moves to an offset in it. The first line below fills
    // 8 + 24 + 1 + 2 + 4 = 39 bytes and three more numbers reach 51, so at(59) skips 8 bytes. A
    // field put in between would shift those that follow it up to the next at().
    Payload record(753);
    record.u64(accountId(role.name)).text(role.name, 24).u8(role.gender).u16(role.level).i32(std::time(nullptr));
    record.i32(role.stamina).i32(role.experience).i32(role.gold).at(59).i32(role.diamonds);
    record.at(85).u16(role.guideStep);
    record.at(130).i32(300); // seconds to the next point of stamina
    record.at(158).i32(role.lastPlot).at(190).u16(role.lastFunction);
    record.at(240).u8(1); // the shop takes payments
    record.at(737).i32(role.created);
    return record;
}

static void enterGame(Session &session) {
    Player &player = session.player();
    session.send(2, 8, playerRecord(player));

    const auto &heroes = player.part<Heroes>().all;
    Payload objects;
    // The counts come before the records. Heroes are the only group sent here, so the other counts
    // are zero.
    objects.u16(0).u16(int(heroes.size())).u16(0).u8(0).u16(0);
    for (const Hero &hero : heroes)
        objects.bytes(heroRecord(hero).str());
    session.send(2, 9, objects);

    session.send(2, 11, Payload().i32(kFirstMission).i32(0).i32(0));
}

// Whether the request names an account that the login server knows.
static bool signIn(Session &session, Fields &request) {
    const std::string account = request.text(72);
    // The request is taken by reference, so the reads here and below move on through the same
    // fields.
    if (request.u64() != accountId(account)) {
        sendError(session, InvalidAccount);
        return false;
    }
    // From here on session.player() is the player of this account, which is why the callers touch
    // it only after signIn() has returned true.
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
    if (name.empty()) {
        sendError(session, InvalidName);
        return;
    }
    // A role that exists is left as it is, so a repeated request changes nothing and just leads
    // into the game.
    if (role.name.empty()) {
        role.name = name;
        role.gender = request.u8();
        role.created = std::time(nullptr);
        // The first hero goes straight to slot 0, so a new player has somebody in his line.
        session.player().part<Heroes>().add(kMainRoleHero).slot = 0;
    }
    enterGame(session);
}

static void heartbeat(Session &session, Fields) {
    session.send(2, 7);
}

static void rememberGuideStep(Session &session, Fields request) {
    session.player().part<Role>().guideStep = request.u16();
}

static void rememberPlot(Session &session, Fields request) {
    session.player().part<Role>().lastPlot = request.i32();
}

static void rememberFunction(Session &session, Fields request) {
    session.player().part<Role>().lastFunction = request.u16();
}

// Being static, the table is built at program start and ties each pair of message numbers to its
// handler.
static const Replies s_replies{
    {1, 6, listServers},   {2, 29, loadPlayer},       {2, 31, reloadPlayer},
    {2, 4, createRole},    {2, 7, heartbeat},         {2, 20, rememberGuideStep},
    {2, 21, rememberPlot}, {2, 23, rememberFunction}, {2, 10, accept}, // battle values
    {17, 1, accept},                                                   // reports
};

} // namespace standin
