#pragma once

#include <cstdint>
#include <netdb.h>
#include <string>

// The one TCP socket of the transport. Failures are thrown as NetException. Only the network thread uses it.
class BSDSocket {
public:
    BSDSocket() = default;
    BSDSocket(const BSDSocket &) = delete;
    BSDSocket &operator=(const BSDSocket &) = delete;
    ~BSDSocket() { Close(); }

    // Looks up the host when useHost is set, else the ip, which may be a name as well.
    bool Connect(const std::string &ip, const std::string &host, std::uint16_t port, bool useHost);
    int Close();
    bool IsValid() const { return m_handle != -1; }

    int SendAll(const void *data, int length, int flags);
    // Whether there is something to read, the peer's goodbye included. A signal on the wake handle ends the wait early.
    bool WaitReadable(int milliseconds, int wakeHandle = -1);
    int Recv(void *buffer, int length, int flags);

    static int LastError();

    bool Create(int addressKind, int socketType, int protocol);
    bool SetOptions();

    const char *address() const { return m_address; } // of the last connect, as a number
    std::uint16_t port() const { return m_port; }

    // The first IPv6 address; without one, the last IPv4 address; else null.
    static const addrinfo *chooseAddress(const addrinfo *found);

private:
    [[noreturn]] static void ThrowError(const char *text, int code);

    int m_handle = -1;
    char m_address[32] = "";
    std::uint16_t m_port = 0;
};
