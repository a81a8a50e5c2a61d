/*
 * A blocking TCP connection is wrapped over the POSIX socket calls. Connect does the whole
 * opening: it looks up the name, chooses an address, creates a socket of that family, connects it
 * and sets its options. Failures while opening or sending are logged and thrown, whereas
 * WaitReadable and Recv leave it to the caller to judge what they return. The handle is -1
 * whenever there is no socket.
 */
#include "Classes/NetWork/BSDSocket.h"

#include "Classes/Common/Exceptions.h"
#include "Classes/Common/GameLog.h"
#include "Classes/Common/TextTools.h"
#include "Classes/NetWork/NetStates.h"
#include "engine/base/CCLog.h"

#include <arpa/inet.h>
#include <array>
#include <cerrno>
#include <memory>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <unistd.h>

void BSDSocket::ThrowError(const char *text, int code) {
    orvel2d::CCLog("BSDSocket:socket err =%d, exception err = %d, desc = %s", LastError(), code, text);
    throw Dunmarrow::Net::NetException(text, code);
}

int BSDSocket::LastError() {
    return errno;
}

bool BSDSocket::Create(int addressKind, int socketType, int protocol) {
    // An earlier socket is closed first, so connecting again does not leak its handle.
    Close();
    m_handle = ::socket(addressKind, socketType | SOCK_CLOEXEC, protocol);
    if (!IsValid())
        ThrowError("Create socket failed!", NoSocket);
    logInfo("BSDSocket::Create Success!");
    return true;
}

bool BSDSocket::SetOptions() {
    if (!IsValid())
        ThrowError("Invalid Socket handle", NoSocket);
    // The size passed on is that of the value's own type, so an option must be given exactly the
    // type the system expects: an int for the flags and buffers, a timeval for the timeouts. The
    // first one refused throws, and the rest stay unset.
    const auto set = [this](int option, const auto &value) {
        if (::setsockopt(m_handle, SOL_SOCKET, option, &value, sizeof value) != 0)
            ThrowError("setsockopt error", OptionRefused);
    };
    set(SO_REUSEADDR, 1);
    set(SO_SNDTIMEO, timeval{.tv_sec = 5, .tv_usec = 0});
    set(SO_RCVTIMEO, timeval{.tv_sec = 3, .tv_usec = 0});
    set(SO_RCVBUF, 32768);
    set(SO_SNDBUF, 32768);
    return true;
}

const addrinfo *BSDSocket::chooseAddress(const addrinfo *found) {
    const addrinfo *chosen = nullptr;
    for (; found; found = found->ai_next) {
        if (found->ai_family == AF_INET6)
            return found;
        // The search goes on after an IPv4 address, as an IPv6 one may still follow. Of IPv4 A,
        // IPv4 B and IPv6 C it gives C; without C it gives B.
        if (found->ai_family == AF_INET)
            chosen = found;
    }
    return chosen;
}

bool BSDSocket::Connect(const std::string &ip, const std::string &host, std::uint16_t port, bool useHost) {
    // Both address families are welcome. Naming the stream type keeps the lookup from listing an
    // address once more for each other socket type.
    const addrinfo wanted{.ai_family = AF_UNSPEC, .ai_socktype = SOCK_STREAM};
    addrinfo *found = nullptr;
    if (::getaddrinfo((useHost ? host : ip).c_str(), std::to_string(port).c_str(), &wanted, &found) != 0)
        found = nullptr;
    // Frees the list on every way out, the throwing ones included. The chosen address points into
    // this list, so the owner must live until the last use of it.
    const std::unique_ptr<addrinfo, decltype([](addrinfo *list) { ::freeaddrinfo(list); })> owner(found);

    const addrinfo *address = chooseAddress(found);
    if (!address) {
        orvel2d::CCLog("BSDSocket: create socket failed,{Ip=%s,Port=%u}", ip.c_str(), port);
        ThrowError("Connect Socket handle failed!", ConnectFailed);
    }
    Create(address->ai_family, SOCK_STREAM, 0);
    if (::connect(m_handle, address->ai_addr, address->ai_addrlen) != 0)
        ThrowError("Connect Socket handle failed!", ConnectFailed);

    char text[NI_MAXHOST] = "";
    ::getnameinfo(address->ai_addr, address->ai_addrlen, text, sizeof text, nullptr, 0, NI_NUMERICHOST);
    copyStringN(m_address, text);
    m_port = port;
    const char *line = address->ai_family == AF_INET6 ? "[BSDSocket]Connect IpV6 successfully{Ip=%s,Port=%d}"
                                                      : "[BSDSocket]Connect successfully{Ip=%s,Port=%d}";
    logInfo(line, text, port);
    return SetOptions();
}

int BSDSocket::Close() {
    // The handle is forgotten even if close fails. A second call then does nothing and returns 0,
    // rather than closing a number the system may have given to another file.
    const int result = IsValid() ? ::close(m_handle) : 0;
    m_handle = -1;
    return result;
}

int BSDSocket::SendAll(const void *data, int length, int flags) {
    const auto *next = static_cast<const char *>(data);
    // The system may take only a part at a time. Of 1000 bytes with 600 taken, the next turn sends
    // the remaining 400 from where the first stopped. A length of 0 sends nothing.
    for (int left = length; left > 0;) {
        // Without MSG_NOSIGNAL, sending to a peer that has closed would raise SIGPIPE, which by
        // default ends the process.
        const auto sent = ::send(m_handle, next, left, flags | MSG_NOSIGNAL);
        if (sent <= 0)
            ThrowError("send data failed!", SendFailed);
        next += sent;
        left -= int(sent);
    }
    return length;
}

bool BSDSocket::WaitReadable(int milliseconds, int wakeHandle) {
    // poll skips negative handles, so the default wake handle of -1 needs no case of its own.
    std::array waiting{pollfd{.fd = m_handle, .events = POLLIN}, pollfd{.fd = wakeHandle, .events = POLLIN}};
    // Only the socket's own entry decides. A wake signal alone, a timeout and a failed poll all
    // give false.
    return ::poll(waiting.data(), waiting.size(), milliseconds) > 0 && waiting[0].revents & (POLLIN | POLLHUP);
}

int BSDSocket::Recv(void *buffer, int length, int flags) {
    // Gives 0 when the peer has closed the connection and -1 on an error or a timeout, with the
    // reason in LastError.
    return int(::recv(m_handle, buffer, length, flags));
}
