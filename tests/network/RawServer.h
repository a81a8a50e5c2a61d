/*
 * Plays the server's side of a connection on a loopback socket, under the test's control. The
 * constructor opens the port, accept takes a client and starts a fresh protocol state, send writes
 * raw bytes, and received decodes what has come in by way of requests and arrived. A client has to
 * be accepted before anything is sent or read, since these calls use the current line.
 */
#pragma once

#include "standin/Wire.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <netinet/in.h>
#include <string>
#include <string_view>
#include <sys/socket.h>
#include <unistd.h>
#include <vector>

// One port and one line at a time, for tests that say themselves when the server speaks.
class RawServer {
public:
    RawServer() {
        // The port stays 0, so the system picks a free one; getsockname fetches it below.
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        ::bind(m_listener, reinterpret_cast<sockaddr *>(&address), size);
        ::listen(m_listener, 5);
        const timeval patience{.tv_sec = 20, .tv_usec = 0};
        ::setsockopt(m_listener, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        ::getsockname(m_listener, reinterpret_cast<sockaddr *>(&address), &size);
        m_port = ntohs(address.sin_port);
    }
    ~RawServer() {
        hangUp();
        ::close(m_listener);
    }

    std::uint16_t port() const { return m_port; }

    // The next client in line; a test fails when none comes.
    void accept(bool sendsKeys = true) {
        hangUp();
        m_line = ::accept(m_listener, nullptr, nullptr);
        ASSERT_NE(m_line, -1);
        // Protocol state and undecoded bytes belong to one line and must not carry over to the
        // next.
        wire = {};
        m_arrived.clear();
        if (sendsKeys)
            send(wire.keyRecord());
    }
    void hangUp() {
        if (m_line != -1)
            ::close(m_line);
        m_line = -1;
    }
    void send(std::string_view bytes) {
        EXPECT_EQ(::send(m_line, bytes.data(), bytes.size(), 0), ssize_t(bytes.size()));
    }

    // What has arrived so far, as it stands on the wire.
    std::string &arrived() {
        char buffer[65536];
        // Doesn't wait: a negative count means that nothing is there yet, 0 that the client has
        // closed.
        for (ssize_t count; (count = ::recv(m_line, buffer, sizeof buffer, MSG_DONTWAIT)) > 0;)
            m_arrived.append(buffer, count);
        return m_arrived;
    }
    std::vector<standin::Message> requests() {
        std::vector<standin::Message> all;
        // Decoding takes messages off the front of m_arrived, so a second call returns just the
        // newer ones.
        while (const auto message = wire.decode(arrived()))
            all.push_back(*message);
        return all;
    }
    // The same as "type/id:size".
    std::vector<std::string> received() {
        std::vector<std::string> all;
        for (const auto &[type, id, payload] : requests())
            all.push_back(std::to_string(type) + "/" + std::to_string(id) + ":" + std::to_string(payload.size()));
        return all;
    }

    standin::Wire wire;

private:
    int m_listener = ::socket(AF_INET, SOCK_STREAM, 0);
    int m_line = -1;
    std::uint16_t m_port;
    std::string m_arrived;
};
