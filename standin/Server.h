#pragma once

#include "standin/Clock.h"
#include "standin/Faults.h"
#include "standin/Session.h"
#include "standin/WebPort.h"

#include <atomic>
#include <cstdint>
#include <functional>
#include <future>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

namespace standin {

class Player;

// A file descriptor that closes itself.
class Descriptor {
public:
    explicit Descriptor(int number = -1) : m_number(number) {}
    Descriptor(const Descriptor &) = delete;
    Descriptor &operator=(const Descriptor &) = delete;
    ~Descriptor() { reset(); }

    operator int() const { return m_number; }
    void reset(int number = -1);

private:
    int m_number;
};

// A port of the loopback address where one of the servers can be reached.
class Gate {
public:
    explicit Gate(std::uint16_t port); // 0: any free one

    std::uint16_t port() const { return m_port; }
    int socket() const { return m_socket; }
    void listen(bool isOpen); // closed, it refuses

    Faults faults;

private:
    void open(std::uint16_t port);

    std::uint16_t m_port = 0;
    Descriptor m_socket;
    bool m_isListening = false;
};

// The login server, the game server and the web port. The first two have a gate each, so that one can misbehave while
// the other is well; the replies are the same behind both. All rules run on one thread, the one that calls run.
class Server {
public:
    struct Options {
        std::string folder;           // of the players' files
        std::string patchFolder = ""; // what the web port serves; without a name "patch" in the players' folder
        std::uint16_t loginPort = 0;
        std::uint16_t gamePort = 0;
        std::uint16_t webPort = 0;
        std::optional<Moment> heldAt = {};      // the clock stands there, in place of the real one
        std::optional<std::uint64_t> seed = {}; // of every new player's chance
    };

    explicit Server(Options options);
    ~Server();

    // Serves until stop is called. After each round of work it calls `afterRound`.
    void run(const std::function<void()> &afterRound = [] {});
    // One round, for a test that runs the servers on its own thread: takes calls, answers what has arrived, does what
    // is due by the clock or was posted, and sends. Waits that long for work at most, and tells whether there was any:
    // `while (server.serve(0))` leaves nothing undone.
    bool serve(int milliseconds);

    // From any thread.
    void stop();
    void wake();
    std::future<void> post(std::function<void()> work); // done on the server's thread; never, once it has stopped

    Clock clock;
    Gate login;
    Gate game;
    // For tests: these hear of every message on its way, and the second may change it.
    std::function<void(const Message &)> onRequest;
    std::function<void(Message &)> onAnswer;

    std::uint16_t webPort() const { return m_web.port(); }
    const std::string &patchFolder() const { return m_options.patchFolder; }

    std::list<Session> &sessions() { return m_sessions; }
    std::shared_ptr<Player> player(const std::string &account, int serverId);
    std::vector<Player *> playersInGame();

private:
    void accept(Gate &gate);
    void sendCallerAway(Gate &gate);
    void doPostedWork();

    const Options m_options;
    Descriptor m_wake;
    Descriptor m_spare; // for when there is no other left
    std::atomic<bool> m_isStopped = false;
    std::mutex m_postedMutex;
    std::vector<std::packaged_task<void()>> m_posted;
    std::map<std::string, std::shared_ptr<Player>> m_players;
    std::list<Session> m_sessions;
    WebPort m_web; // the last, for its threads call the rest
};

} // namespace standin
