#pragma once

#include "standin/Faults.h"
#include "standin/Session.h"

#include <atomic>
#include <cstdint>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <string>

namespace standin {

class Player;

// A port of the loopback address where one of the servers can be reached.
class Gate {
public:
    explicit Gate(std::uint16_t port); // 0: any free one
    Gate(const Gate &) = delete;
    Gate &operator=(const Gate &) = delete;
    ~Gate();

    std::uint16_t port() const { return m_port; }
    int socket() const { return m_socket; }
    void listen(bool isOpen); // closed, it refuses

    Faults faults;

private:
    void open(std::uint16_t port);

    std::uint16_t m_port = 0;
    int m_socket = -1;
    bool m_isListening = false;
};

// The login server and the game server. Each has its gate, so that one can misbehave while the other is well; the
// replies are the same behind both.
class Server {
public:
    struct Options {
        std::string folder; // of the players' files
        std::uint16_t loginPort = 0;
        std::uint16_t gamePort = 0;
    };

    explicit Server(Options options);
    ~Server();

    // Serves until stop is called. After each round of work it calls `afterRound`.
    void run(const std::function<void()> &afterRound = [] {});
    // From any thread.
    void stop();
    void wake();

    Gate login;
    Gate game;

    std::list<Session> &sessions() { return m_sessions; }
    std::shared_ptr<Player> player(const std::string &account, int serverId);

private:
    void accept(Gate &gate);

    std::string m_folder;
    int m_wake;
    std::atomic<bool> m_isStopped = false;
    std::list<Session> m_sessions;
    std::map<std::string, std::weak_ptr<Player>> m_players;
};

} // namespace standin
