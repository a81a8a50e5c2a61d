// What the stand-in servers promise to those who write replies and tests.

#include "Classes/Common/ClientSettings.h"
#include "Classes/NetWork/LoginInfo.h"
#include "Classes/NetWork/MessageNames.h"
#include "standin/Faults.h"
#include "standin/Payload.h"
#include "standin/Player.h"
#include "standin/Server.h"
#include "standin/shared/Role.h"
#include "tests/network/GameLine.h"
#include "tests/support/TemporaryFolder.h"

#include <arpa/inet.h>
#include <csignal>
#include <fcntl.h>
#include <filesystem>
#include <gmock/gmock.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

using standin::Faults;
using standin::Payload;
using testing::HasSubstr;

TEST(Standin, faultsHaveNames) {
    Faults faults;
    EXPECT_TRUE(faults.add("silent"));
    EXPECT_TRUE(faults.add("close 40"));
    EXPECT_TRUE(faults.silent && faults.close == 40 && !faults.refuse);
    // A close needs its number, so the bare word is refused like an unknown name.
    EXPECT_FALSE(faults.add("close"));
    EXPECT_FALSE(faults.add("sing"));
    // "well" takes back what was set before it. A close of -1 stands for none, because 0 is a
    // usable value, as in "login close 0" further down.
    EXPECT_TRUE(faults.add("well"));
    EXPECT_TRUE(!faults.silent && faults.close == -1);
}

TEST(Standin, textsMayFillTheirFields) {
    // The field covers bytes 1 to 5. fillTexts() overwrites its unused tail with "~" up to the
    // last byte, so no zero is left inside the field, while bytes 6 and 7 lie outside it and stay
    // zero. A text that is too long is cut to leave room for its zero: 4 bytes hold "too".
    Payload payload = Payload(8).at(1).text("abc", 5);
    EXPECT_EQ(payload.str(), std::string("\0abc\0\0\0\0", 8));
    payload.fillTexts();
    EXPECT_EQ(payload.str(), std::string("\0abc~~\0\0", 8));
    EXPECT_EQ(Payload().text("too long", 4).str(), std::string("too\0", 4));
}

namespace {

// The servers as a program of their own.
class Program {
public:
    // Starts the program with its standard input and output tied to two pipes. A wanted port of 0
    // is passed on as it is, and the ports really in use come from hasStarted().
    explicit Program(const std::string &folder, int wantedLoginPort = 0) {
        const std::string port = std::to_string(wantedLoginPort);
        // O_CLOEXEC keeps the pipe ends themselves out of the new program. The copies made by dup2
        // lose that flag, so descriptors 0 and 1 survive the exec.
        int orders[2], lines[2];
        if (::pipe2(orders, O_CLOEXEC) != 0 || ::pipe2(lines, O_CLOEXEC) != 0)
            ADD_FAILURE() << "no pipes";
        // The program is found relative to the test binary, one folder up and across:
        // build/tests/run leads to build/standin/standin.
        const auto path =
            std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "standin/standin";
        // The child asks for SIGTERM when its parent dies, so a crashed test leaves no server
        // behind. If chdir or exec fails, _exit ends the child without running the test program's
        // own cleanup.
        m_process = ::fork();
        if (m_process == 0) {
            ::prctl(PR_SET_PDEATHSIG, SIGTERM);
            ::dup2(orders[0], 0);
            ::dup2(lines[1], 1);
            if (::chdir("/") == 0) // it must find its tables from anywhere
                ::execl(path.c_str(), path.c_str(), folder.c_str(), port.c_str(), "0", "0", nullptr);
            ::_exit(1);
        }
        ::close(orders[0]);
        ::close(lines[1]);
        // The child's ends are closed by now. Were the writing end of the lines still open here,
        // reading would not come to an end when the program does.
        m_orders = ::fdopen(orders[1], "w");
        m_lines = ::fdopen(lines[0], "r");
    }
    // Waiting after the signal collects the child, so that it doesn't remain as a zombie and its
    // ports are free for the next test.
    ~Program() {
        ::kill(m_process, SIGTERM);
        ::waitpid(m_process, nullptr, 0);
        std::fclose(m_orders);
        std::fclose(m_lines);
    }

    // Blocks until a line comes and keeps its newline. The text is empty once the program has
    // closed its output, and a line beyond 399 characters comes in pieces.
    std::string nextLine() {
        char line[400] = "";
        return std::fgets(line, sizeof line, m_lines) ? line : "";
    }
    // Uses up one line and fills in both ports, so it has to succeed before either port is read.
    bool hasStarted() {
        return std::sscanf(nextLine().c_str(), "login server at 127.0.0.1:%d, game server at 127.0.0.1:%d", &loginPort,
                           &gamePort) == 2;
    }
    // Gives the program's next line.
    std::string order(const std::string &words) {
        // The words may hold several orders, one to a line, but a single answer is read. Without
        // the flush the order would stay in the buffer and nextLine() would wait for an answer to
        // something unsent.
        std::fprintf(m_orders, "%s\n", words.c_str());
        std::fflush(m_orders);
        return nextLine();
    }

    int loginPort = 0, gamePort = 0;

private:
    pid_t m_process;
    std::FILE *m_orders = nullptr;
    std::FILE *m_lines = nullptr;
};

} // namespace

TEST_F(GameLine, theServersAsAProgram) {
    const TemporaryFolder folder;
    Program program(folder.path());
    ASSERT_TRUE(program.hasStarted());
    setLoginServer(0, std::uint16_t(program.loginPort));
    copyStringN(LoginAccountRecord, "mara");
    // Static because the handler captures nothing and still has to hand the port out.
    static int s_port;
    manager.RegisterHandler(1, [](auto *packet) {
        Dunmarrow::Net::_SNetPacket::Iterator reader(packet);
        // This pop just moves the reader past the login part, since the game server's entry lies
        // behind it.
        reader.PopPtr<Dunmarrow::GameNet::_SLoginSucInfo>();
        s_port = reader.PopPtr<Dunmarrow::GameNet::_SGameServerInfo>()->port;
    });
    connectLoginServer();
    for (int step = 0; step < 4; ++step)
        unit.Step();
    manager.Update(0);
    EXPECT_EQ(s_port, program.gamePort);

    // The first order prints no line of its own, so the line read back belongs to the second. The
    // refused order leaves the first in force for the next connection.
    EXPECT_THAT(program.order("login close 0\nlogin sing"), HasSubstr("no such fault: sing"));
    connectLoginServer();
    unit.Step();
    unit.Step();
    EXPECT_EQ(g_nLastNetError, 11);
}

// Sends 1000 requests while the answers can't get through, and checks that the servers stop taking
// requests instead of piling up answers without limit, then take up the rest later.
TEST_F(GameLine, whoDoesNotReadHisAnswersGetsNoMoreOfThem) {
    constexpr int kRequests = 1000;
    const TemporaryFolder folder;
    standin::Server servers({.folder = folder.path()});
    int answered = 0;
    // Counts the guide requests alone, so the sign-in doesn't disturb the numbers. Each is
    // answered with a payload of 4000 bytes to the newest session, which is the one client here.
    servers.onRequest = [&](const standin::Message &request) {
        if (request.type != kGuideFinished.type || request.id != kGuideFinished.id)
            return;
        ++answered;
        servers.sessions().back().send({5, 1}, Payload(4000));
    };
    // One round: the client sends and receives, the servers work until nothing is left to do at
    // once, and the manager hands out what came.
    const auto goOn = [&] {
        unit.Step();
        while (servers.serve(0)) {
        }
        manager.Update(0);
    };
    setLoginServer(0, servers.login.port());
    connectLoginServer();
    for (int step = 0; step < 4; ++step)
        goOn();
    servers.login.faults.result = 1;
    servers.login.faults.silent = true;
    for (int sent = 0; sent < kRequests; ++sent) {
        SendRequest(kGuideFinished);
        goOn();
    }
    while (servers.serve(300)) { // small packets may be held back until those before them are acknowledged
    }
    // Of 1000 requests between 200 and 300 may be answered, which puts the limit between 800,000
    // and 1,200,000 bytes of payload.
    EXPECT_GT(answered, 200);
    EXPECT_LT(answered, 300);

    servers.login.faults.silent = false;
    // The requests held back must be answered after all, none lost or answered twice. The bound of
    // 100,000 rounds turns a stall into a failure instead of an endless loop.
    for (int step = 0; answered < kRequests && step < 100 * kRequests; ++step)
        goOn();
    EXPECT_EQ(answered, kRequests);
}

namespace {

// Mara asks for her role on the game server with that number.
void enter(standin::Server &servers, int id, NetTcpUnit &unit) {
    copyStringN(LoginAccountRecord, "mara");
    g_nAccountId = standin::idOf("mara");
    Dunmarrow::GameNet::_SGameServerInfo info{.id = std::uint16_t(id), .port = servers.game.port()};
    copyStringN(info.address, "127.0.0.1");
    g_gsServerList.assign(1, info);
    connectGameServer(0);
    for (int step = 0; step < 4; ++step) {
        unit.Step();
        while (servers.serve(0)) {
        }
    }
}

} // namespace

// The list has three of them, and a role for each other number would fill the disk.
TEST_F(GameLine, nobodyEntersAServerThatIsNotInTheList) {
    const TemporaryFolder folder;
    standin::Server servers({.folder = folder.path() + "players"});
    // The listed number comes first, so the count of 0 after 9 shows two things: the newcomer was
    // turned away and the session from before has ended.
    for (const int id : {1, 9, -1}) {
        enter(servers, id, unit);
        EXPECT_EQ(servers.sessions().size(), id == 1 ? 1u : 0u) << id;
    }
}

TEST_F(GameLine, whoSignsInLastHasTheRoleAndTheOtherIsTold) {
    const TemporaryFolder folder;
    standin::Server servers({.folder = folder.path()});
    enter(servers, 1, unit);
    NetTcpUnit elsewhere;
    // The global and the manager must point to the same unit. They are switched together, here and
    // on the way back, or requests and packets would belong to different clients.
    g_pNetTcpUnit = &elsewhere;
    manager.SetNetUnit(&elsewhere);
    enter(servers, 1, elsewhere);
    // The first session is still there, because its client has yet to be told why it must go.
    ASSERT_EQ(servers.sessions().size(), 2u);

    g_pNetTcpUnit = &unit;
    manager.SetNetUnit(&unit);
    static int s_error;
    manager.RegisterHandler(2, [](auto *packet) {
        if (packet->MsgId == 1)
            s_error = Dunmarrow::Net::_SNetPacket::Iterator(packet).PopRef<std::int32_t>();
    });
    // Back on the first client's line, the waiting message is received and handed to the handler,
    // which notes error 5.
    unit.Step();
    manager.Update(0);
    EXPECT_EQ(s_error, 5);

    SendRequest(kGuideFinished);
    unit.Step();
    while (servers.serve(0)) {
    }
    // Once the first client has spoken again a single session is left, and it still has the
    // account's seat.
    ASSERT_EQ(servers.sessions().size(), 1u);
    EXPECT_EQ(servers.sessions().front().player().seat().account, "mara");
}

TEST(Standin, whoCallsWhenNoDescriptorIsFreeIsSentAway) {
    const TemporaryFolder folder;
    standin::Server servers({.folder = folder.path()});
    // Made before the limit is lowered, as a socket needs a descriptor too.
    const standin::Descriptor caller(::socket(AF_INET, SOCK_STREAM, 0));
    const sockaddr_in address{
        .sin_family = AF_INET, .sin_port = htons(servers.game.port()), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    rlimit usual;
    ::getrlimit(RLIMIT_NOFILE, &usual);
    // dup gives the lowest free number. If that is 9, a soft limit of 9 allows new descriptors up
    // to 8, which are taken, while those already open go on working.
    const int next = ::dup(caller);
    ::close(next);
    const rlimit none{rlim_t(next), usual.rlim_max};
    ::setrlimit(RLIMIT_NOFILE, &none);
    // The kernel completes the connection while it waits in the listening queue, so this works
    // before the servers have accepted anybody.
    ASSERT_EQ(::connect(caller, reinterpret_cast<const sockaddr *>(&address), sizeof address), 0);
    int rounds = 0;
    // A caller left in the queue would wake the servers again at once. Reaching 100 rounds means
    // that they spin.
    while (servers.serve(100) && rounds < 100)
        ++rounds;
    ::setrlimit(RLIMIT_NOFILE, &usual);
    EXPECT_LT(rounds, 100) << "the servers never rest";
    char byte;
    // recv leaves errno alone when it returns 0 for a closed line, so an old value must not be
    // left there. EAGAIN would mean that the caller is still kept waiting.
    errno = 0;
    EXPECT_LE(::recv(caller, &byte, 1, MSG_DONTWAIT), 0);
    EXPECT_NE(errno, EAGAIN);
}

TEST(Standin, theProgramGoesOnWithoutAFolderAndTakesOverFromAnother) {
    const TemporaryFolder folder;
    // Takes any free port and sits in an optional, so that the port can be given up in the middle
    // of the test.
    std::optional<standin::Gate> first(std::in_place, 0);
    const int port = first->port();
    // A folder can't be made below a plain file, so the program has to do without one. The port is
    // still taken at this point.
    Program second(folder.write("a file", "") + "/players", port);
    EXPECT_THAT(second.nextLine(), HasSubstr("wait for port " + std::to_string(port)));
    // Freeing the port is what lets the program go on. Its notice about waiting was read before,
    // so hasStarted() gets the line with the ports.
    first.reset();
    ASSERT_TRUE(second.hasStarted());
    EXPECT_EQ(second.loginPort, port);
}
