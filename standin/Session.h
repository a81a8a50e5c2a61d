#pragma once

#include "standin/MessageName.h"
#include "standin/Payload.h"
#include "standin/Wire.h"

#include <memory>
#include <string>

namespace standin {

class Player;
class Server;
struct Faults;

// One connection of a client, and the player who signed in over it.
class Session {
public:
    Session(Server &server, const Faults &faults, int socket);
    Session(const Session &) = delete;
    Session &operator=(const Session &) = delete;
    ~Session();

    void send(MessageName name, const Payload &payload = Payload());
    void close() { m_isOpen = false; }

    Server &server() { return m_server; }
    Player &player(); // throws before the sign-in
    bool isOf(const Player &player) const { return m_isOpen && m_player.get() == &player; }
    int refusal() const; // the code with which everything is turned down now, or 0
    void signIn(const std::string &account, int serverId);

    // Nothing is in flight when the client has sent and read just as much, and there is nothing left to send.
    int bytesIn() const { return m_received; }
    int bytesOut() const { return m_sent; }

    // The server's loop.
    int socket() const { return m_socket; }
    bool isOpen() const { return m_isOpen; }
    bool hasToSend() const; // or to close the line
    bool isBehind() const;  // the client doesn't read its answers, and is given no more of them until it does
    void receive();
    void answerArrived();
    void flush();
    bool passTime(); // whether there is something new to send

private:
    void answer(const Message &request);
    void passOnMessages(); // those that the rules have sent to the player
    template <class Work>
    void orSendAway(Work work);

    Server &m_server;
    const Faults &m_faults;
    int m_socket;
    bool m_isOpen = true;
    Wire m_wire;
    std::string m_arrived;
    std::string m_toSend;
    std::size_t m_next = 0; // the first byte of it that isn't out yet
    int m_messages = 0;     // in it
    int m_sent = 0;         // bytes in all
    int m_received = 0;     // likewise
    std::shared_ptr<Player> m_player;
};

} // namespace standin
