/*
 * Signs accounts in and brings players into the game. listServers() hands out an account's id
 * together with the servers, and signIn() checks that id and the server before it runs
 * loadPlayer() or reloadPlayer() as an action of the player. Loading makes a role where the
 * server's start calls for one, or reports that none exists, in which case createRole() makes it
 * and loads again. enterGame() then sends the record, the belongings and the missions in a fixed
 * order, with hooks in between where other parts of the game add theirs.
 */
#include "standin/signin/SignIn.h"

#include "standin/Replies.h"
#include "standin/Server.h"
#include "standin/chat/Chat.h"
#include "standin/shared/Bag.h"
#include "standin/shared/Days.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Others.h"
#include "standin/shared/Role.h"

#include <algorithm>
#include <array>
#include <stdexcept>

namespace standin {

enum ServerState { kQuiet = 1, kBusy, kFull, kResting, kNew };

// One row serves two purposes: the client is shown the id, name and state, while the start decides
// what a role made there begins with.
static constexpr struct GameServer {
    int id;
    const char *name;
    ServerState state;
    Start start;
} kServers[] = {{1, "Dusk Row", kQuiet, Start::newcomer},
                {2, "The Gods", kBusy, Start::veteran},
                {3, "Trapdoor", kNew, Start::levelNine}};

Start startOn(int serverId) {
    const auto server = std::ranges::find(kServers, serverId, &GameServer::id);
    return server == std::end(kServers) ? Start::newcomer : server->start;
}

static void listServers(Session &session, Fields request) {
    const int platform = request.u16();
    // Cut to 71 bytes, the name leaves a byte free in the 72-byte field of the reply. The cut
    // comes before idOf(), so the id belongs to the name that the client will send back.
    const std::string account = request.skip(14).text(platform ? 1024 : 72).substr(0, 71);
    const int error = session.refusal();
    if (account.empty() || error != 0) {
        // An empty account has no refusal of its own, so 0 becomes 1; any positive refusal goes
        // out unchanged.
        session.send(kAccountSignIn, Payload(86).i32(std::max(error, 1)));
        return;
    }
    Payload reply;
    reply.i32(0).u64(idOf(account)).u16(std::size(kServers)).text(account, 72);
    for (const auto &[id, name, state, start] : kServers)
        reply.text("127.0.0.1", 40)
            .text("127.0.0.1", 20)
            .text(name, 28)
            .u16(id)
            .u16(session.server().game.port())
            .i32(state)
            .u16(0);
    session.send(kAccountSignIn, reply);
}

static Payload playerRecord(Player &player) {
    Payload record(753);
    // The record is filled by whatever is registered with RecordFields, so a new field needs no
    // change here.
    RecordFields::run(player, record);
    return record;
}

static void sendBelongings(Player &player) {
    // Used as an index into the counts of a page. No record is made for kPartners.
    enum Group { kHeroes, kShards, kEquips, kPartners, kItems };
    std::vector<std::pair<Group, Payload>> records;
    for (const Hero &hero : player.part<Heroes>().all)
        records.emplace_back(kHeroes, heroRecord(hero));
    const Bag &bag = player.part<Bag>();
    for (const auto &[kind, id, count] : bag.shards)
        records.emplace_back(kShards, Payload().u16(id).u8(int(kind)).u16(count));
    for (const auto &[id, code, level, refineLevel] : bag.equips)
        records.emplace_back(kEquips, Payload().u16(id).u64(code).u16(0).u16(level).u8(refineLevel));
    for (const auto &[id, code, count] : bag.items)
        records.emplace_back(kItems, Payload().u16(id).u64(code).u16(count));

    constexpr std::size_t kMostRecords = 60; // the longest have 67 bytes
    // The test for 0 lets a player without belongings still get one message, with all counts zero.
    // 125 records make pages of 60, 60 and 5, while exactly 60 make one. A full page holds at most
    // 60 * 67 = 4020 bytes of records.
    for (std::size_t first = 0; first == 0 || first < records.size(); first += kMostRecords) {
        // A page may end in the middle of a group, so the counts are taken anew for each page and
        // describe that page alone.
        std::array<int, 5> counts{};
        Payload page;
        for (const auto &[group, record] :
             std::span(records).subspan(first).first(std::min(kMostRecords, records.size() - first))) {
            ++counts[group];
            page.add(record);
        }
        // The counts stand before the records but are known only after the page is filled, so the
        // two are built apart and joined here.
        Payload message;
        message.u16(counts[kShards]).u16(counts[kHeroes]).u16(counts[kEquips]).u8(0).u16(counts[kItems]);
        player.send(kObjectList, message.add(page));
    }
}

static void enterGame(Player &player) {
    // The calendar turns first, so that the record and the lists below already show the new day.
    turnTheCalendar(player);
    player.takeMessages(); // what a new role or a new day has brought is in what follows
    player.send(kPlayerData, playerRecord(player));
    sendBelongings(player);
    OnTheWayIn::run(player);
    sendMissions(player);
    // The player counts as inside only after the lists are sent, and the OnceInside hooks rely on
    // that order.
    player.enterGame();
    OnceInside::run(player);
}

// It stands there until he does, for he may be asleep.
static void tellOfNewDay(Player &player) {
    if (hasNewDayToBeTold(player))
        announce(player, "A new day has begun. Close the game and open it again.", kDay);
}

// Without what a channel or a mail address adds to it, and no longer than a name may be.
static std::string nameAfter(const std::string &account) {
    constexpr std::size_t kLongest = 18;
    // The search starts at 1 to keep at least the first character of a name that begins with a
    // mark. If no mark is found, npos is the largest number and loses to the other two: "ab_12"
    // gives "ab".
    std::size_t end = std::min({account.find_first_of("_@", 1), account.size(), kLongest});
    // UTF-8 continuation bytes have the form 10xxxxxx. After one letter and six characters of
    // three bytes, byte 18 is inside the last character, so the end steps back to 16. At the full
    // length the string yields a zero byte, which ends the loop.
    while (end > 0 && (account[end] & 0xC0) == 0x80) // within a character
        --end;
    return account.substr(0, end);
}

// A role that begins further on is there without being made, for making one leads into the opening.
void loadPlayer(Player &player) {
    // He may still be in the game from before, and enterGame() lets him in again once everything
    // has been sent.
    player.leaveGame();
    const Start start = startOn(player.seat().serverId);
    if (player.part<Role>().name.empty() && start != Start::newcomer)
        makeRole(player, nameAfter(player.seat().account), 0, start);
    // Asked a second time because makeRole() may just have given the role its name.
    if (player.part<Role>().name.empty())
        player.send(kNoRoleYet);
    else
        enterGame(player);
}

// The line was cut. What he missed meanwhile is in the record, or waits for his next sign-in.
static void reloadPlayer(Player &player) {
    player.takeMessages();
    player.send(kReloadPlayer, playerRecord(player));
    if (!player.part<Role>().name.empty())
        player.enterGame();
}

// The loader is a template argument so that each message gets a plain function of its own, which
// fits the table of replies.
template <void (*kLoad)(Player &)>
static void signIn(Session &session, Fields request) {
    const std::string account = request.text(72);
    if (request.u64() != idOf(account))
        return session.send(kServerError, Payload().i32(int(Refusal::InvalidAccount)));
    const int serverId = request.skip(4).i32();
    // Checked before the session signs in, so that no player is opened for a server that is not in
    // the list.
    if (std::ranges::find(kServers, serverId, &GameServer::id) == std::end(kServers))
        throw std::out_of_range("there is no server " + std::to_string(serverId));
    session.signIn(account, serverId);
    session.player().act(kLoad);
}

static void createRole(Player &player, Fields request) {
    const std::string name = request.text(24);
    require(!name.empty(), Refusal::InvalidName);
    require(std::ranges::find(others(), name, &Other::name) == others().end(), Refusal::NameIsTaken);
    // If the role has been made already, the request makes nothing and the load below simply lets
    // the player in.
    if (player.part<Role>().name.empty())
        makeRole(player, name, request.u8(), startOn(player.seat().serverId));
    loadPlayer(player);
}

static void rememberGuideStep(Player &player, Fields request) {
    player.part<Role>().guideStep = request.u16();
}

static void finishGuide(Player &player, Fields) {
    setFlag(player, Flag::GuideFinished);
}

static void rememberPlot(Player &player, Fields request) {
    player.part<Role>().lastPlot = request.i32();
}

static void rememberFunction(Player &player, Fields request) {
    player.part<Role>().lastFunction = request.u16();
}

static const TimePasses s_timePasses(tellOfNewDay);
static const Replies s_replies{
    {kAccountSignIn, listServers}, {kLoadPlayer, signIn<loadPlayer>},      {kReloadPlayer, signIn<reloadPlayer>},
    {kCreateRole, createRole},     {kSaveGuideStep, rememberGuideStep},    {kGuideFinished, finishGuide},
    {kPlotShown, rememberPlot},    {kFunctionAnnounced, rememberFunction}, {kReportText, accept},
};

} // namespace standin
