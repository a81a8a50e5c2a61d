/*
 * Carries one client's bytes to the rules and back. What arrives is gathered in m_arrived, decoded
 * into requests and answered through the Replies table; what the player has been told is then
 * encoded into m_toSend, which flush writes as the socket allows. The faults of the gate bend the
 * sending side on purpose, by cutting, delaying or splitting what goes out.
 */
#include "standin/Session.h"

#include "standin/Faults.h"
#include "standin/Player.h"
#include "standin/Replies.h"
#include "standin/Server.h"

#include <algorithm>
#include <array>
#include <cerrno>
#include <cstdio>
#include <exception>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

namespace standin {

static constexpr std::size_t kMostWaiting = 1 << 20; // bytes

// The key record heads the output and isn't counted in m_messages. m_wire must be made before
// m_toSend, which asks it for that record.
Session::Session(Server &server, const Faults &faults, int socket)
    : m_server(server), m_faults(faults), m_socket(socket), m_toSend(m_wire.keyRecord()) {}

Session::~Session() {
    ::close(m_socket);
}

void Session::send(MessageName name, const Payload &payload) {
    Payload sent = payload;
    if (m_faults.endless)
        sent.fillTexts();
    Message message{.type = name.type, .id = name.id, .payload = sent.str()};
    // A negative cut means none. The smaller size counts, as resize would otherwise lengthen the
    // payload: with a cut of 40, one of 10 bytes stays at 10.
    if (m_faults.cut >= 0)
        message.payload.resize(std::min<std::size_t>(message.payload.size(), m_faults.cut));
    if (m_server.onAnswer)
        m_server.onAnswer(message);
    m_toSend += m_wire.encode(message);
    ++m_messages;
}

Player &Session::player() {
    if (!m_player)
        throw std::runtime_error("nobody has signed in");
    return *m_player;
}

// A role is played by one client, for of two each would hear half of what happens. The one that had it is told why, and
// sent away when it next asks for something.
void Session::signIn(const std::string &account, int serverId) {
    m_player = m_server.player(account, serverId);
    for (Session &other : m_server.sessions())
        if (&other != this && other.isOf(*m_player)) {
            // From now on player() throws for that client, so its next request that follows a rule
            // ends in orSendAway. The refusal is only queued here, and its own flush sends it.
            other.m_player.reset();
            other.send(kServerError, Payload().i32(int(Refusal::SignedInElsewhere)));
        }
}

int Session::refusal() const {
    return m_faults.result;
}

void Session::answer(const Message &request) {
    const MessageName name{request.type, request.id};
    if (m_server.onRequest)
        m_server.onRequest(request);
    const bool isRefusable = name != kAccountSignIn && name != kHeartbeat; // one has an answer of its own for it
    if (refusal() != 0 && isRefusable)
        return send(kServerError, Payload().i32(refusal()));
    const Reply *reply = Replies::find(name);
    // An unknown request is noted and the connection goes on; a rule without a signed-in player
    // makes player() throw, which ends it.
    if (!reply)
        std::printf("nothing answers %d/%d (%zu bytes)\n", name.type, name.id, request.payload.size());
    else if (reply->rule)
        follow(reply->rule, player(), Fields(request.payload));
    else
        reply->answer(*this, Fields(request.payload));
    passOnMessages();
}

void Session::passOnMessages() {
    if (m_player)
        for (const auto &[name, payload] : m_player->takeMessages())
            send(name, payload);
}

template <class Work>
void Session::orSendAway(Work work) {
    // An exception costs this client its connection, and the loop goes on serving the others.
    try {
        work();
    } catch (const std::exception &error) {
        std::printf("a client is sent away: %s\n", error.what());
        close();
    }
}

void Session::receive() {
    std::array<char, 65536> buffer;
    const auto count = ::recv(m_socket, buffer.data(), buffer.size(), 0);
    // 0 means that the client has closed its end. EAGAIN only means that nothing is there yet, so
    // the session stays open.
    if (count <= 0) {
        m_isOpen = count < 0 && errno == EAGAIN;
        return;
    }
    m_received += int(count);
    m_arrived.append(buffer.data(), count);
    answerArrived();
}

void Session::answerArrived() {
    orSendAway([this] {
        // Requests left over when the output is too long stay in m_arrived, and serve calls this
        // again after a flush.
        while (!isBehind()) {
            const auto request = m_wire.decode(m_arrived);
            if (!request)
                break;
            answer(*request);
        }
    });
}

bool Session::passTime() {
    if (!m_player)
        return false;
    const int waiting = m_messages;
    orSendAway([this] { m_player->passTime(); });
    passOnMessages();
    return m_messages > waiting;
}

bool Session::hasToSend() const {
    // A close that is due counts as something to send, even with nothing queued, because it is
    // flush that carries it out.
    if (m_faults.close >= 0 && m_sent >= m_faults.close)
        return true;
    const bool areKeysOut = m_sent > 0;
    // The keys go out at once; after them, messages wait until enough have gathered. With a join
    // of 3, two are held back and the third lets all go.
    return !m_toSend.empty() && !m_faults.silent && (!areKeysOut || m_messages >= m_faults.join);
}

bool Session::isBehind() const {
    return m_toSend.size() - m_next > kMostWaiting;
}

void Session::flush() {
    std::string_view next = std::string_view(m_toSend).substr(m_next);
    if (m_faults.pieces > 0)
        next = next.substr(0, m_faults.pieces);
    // Stops at the exact byte: with a close at 100 and 96 sent, at most 4 more go out.
    if (m_faults.close >= 0)
        next = next.substr(0, std::max(m_faults.close - m_sent, 0));
    // Without MSG_NOSIGNAL, writing to a connection that the client has closed would raise SIGPIPE
    // and end the process.
    const auto sent = ::send(m_socket, next.data(), next.size(), MSG_NOSIGNAL);
    if (sent < 0) {
        m_isOpen = errno == EAGAIN;
        return;
    }
    m_sent += int(sent);
    m_next += sent;
    if (m_next == m_toSend.size()) {
        m_toSend.clear();
        m_next = 0;
        m_messages = 0;
    } else if (m_next > kMostWaiting) {
        // Erasing moves all that remains, so the sent part is cut off only once it exceeds
        // kMostWaiting, not after every send.
        m_toSend.erase(0, std::exchange(m_next, 0));
    }
    if (m_faults.close >= 0 && m_sent >= m_faults.close)
        close();
}

} // namespace standin
