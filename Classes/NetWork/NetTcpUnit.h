#pragma once

#include "Classes/Common/Locks.h"
#include "Classes/NetWork/BSDSocket.h"
#include "Classes/NetWork/NetPacketPool.h"
#include "Classes/NetWork/NetStates.h"

#include <array>
#include <atomic>
#include <cstdint>
#include <deque>
#include <functional>
#include <optional>
#include <string>

// Messages on their way from one thread to the other, oldest first.
class NetPacketList {
public:
    void push(Dunmarrow::Net::_SNetPacket *packet);
    Dunmarrow::Net::_SNetPacket *pop(); // null when empty
    bool empty();

private:
    CLightLock m_lock;
    std::deque<Dunmarrow::Net::_SNetPacket *> m_packets;
};

// The client's one connection. The game names a server and asks to connect or disconnect; the network thread does it,
// one step after the other: it exchanges keys, sends what is queued and splits what arrives into messages. A failure is
// told to the exception callback, and the thread goes on.
class NetTcpUnit {
public:
    // Both are called on the network thread.
    using NetworkCallback = std::function<void(int kind, int code, const char *text)>;
    using ExceptionCallback = std::function<void(int code, const char *text)>;
    static constexpr int kKeyExchange = 1, kSucceeded = 1; // the one kind and code that the network callback hears

    enum Status : std::uint16_t { Idle, ConnectRequested, KeyExchange, Open, CloseRequested };

    NetTcpUnit();
    NetTcpUnit(const NetTcpUnit &) = delete;
    NetTcpUnit &operator=(const NetTcpUnit &) = delete;
    ~NetTcpUnit();

    // --- Main thread. The next Connect uses what was set before it.
    void SetServerAddress(const std::string &ip, std::uint16_t port); // keeps the host
    void SetServerAddress(const std::string &ip, const std::string &host, std::uint16_t port, bool useHost);
    void SetKeyText(const std::string &text) { m_wanted.keyText = text; } // opens the server's key record
    void SetNetworkCallback(NetworkCallback callback) { m_wanted.networkCallback = std::move(callback); }
    void SetExceptionCallback(ExceptionCallback callback) { m_wanted.exceptionCallback = std::move(callback); }
    void Connect();
    void Disconnect(); // what the server still says on this connection is dropped
    void SetNetStatus(int status);

    // --- Any thread.
    bool IsConnected() const { return m_connected; }
    bool IsDisconnected() const { return !m_connected; }
    ConnectState GetConnectState() const;

    Dunmarrow::Net::_SNetPacket *ExtractSendPacket(std::uint16_t size) { return m_sendPool.ExtractFreePacket(size); }
    void ReleaseSendPacket(Dunmarrow::Net::_SNetPacket *packet) { m_sendPool.ReleasUsedPacket(packet); }
    void PushSendPacket(Dunmarrow::Net::_SNetPacket *packet);
    Dunmarrow::Net::_SNetPacket *PopRecvPacket();
    void ReleaseRecvPacket(Dunmarrow::Net::_SNetPacket *packet) { m_recvPool.ReleasUsedPacket(packet); }

    // Whether a connection has failed since the last call: the screen that waits for an answer gets none.
    bool takeFailure() { return m_failed.exchange(false); }

    // What has gone over the present connection, as long as the network thread has nothing to do but to wait for more.
    struct Traffic {
        bool isOpen;
        std::uint64_t bytesOut, bytesIn;
    };
    std::optional<Traffic> trafficAtRest();
    bool hasUnread() { return !m_recvList.empty(); } // messages that wait for the game

    // --- Network thread.
    void Run(); // until stop is called
    void Step();
    void stop();
    // Closes the failed connection, unless the game has asked for another or for its end meanwhile.
    bool disconnectFailed();

    bool ReadKey();
    // The length of the frame, or why there is none.
    static constexpr int kPayloadTooLong = -1, kTooLittleRoom = -2;
    int EncodePacket(const Dunmarrow::Net::_SNetPacket *packet, std::uint8_t *out, int room);
    // Null when the body is damaged or the pool is short.
    Dunmarrow::Net::_SNetPacket *ParseRecv(const std::uint8_t *body, int length);

    NetPacketPool &sendPool() { return m_sendPool; }

private:
    struct Target {
        std::string ip;
        std::string host;
        std::string keyText = "7K4M9P5";
        std::uint16_t port = 0;
        bool useHost = false;
        NetworkCallback networkCallback;
        ExceptionCallback exceptionCallback;
    };

    void wake();
    bool waitForData(int milliseconds);
    bool advanceTo(Status next);
    void ConnectSocket();
    void Close(bool reset);
    void WriteSocket();
    void ReadSocket();
    bool splitFrames();
    void useKeyRecord(std::uint8_t *record);
    void DealNetException(int code, const std::string &text);
    [[noreturn]] static void ThrowNetException(const char *text, int code);

    std::atomic<bool> m_running = true;
    std::atomic<bool> m_connected = false;
    std::atomic<bool> m_failed = false;
    std::atomic<bool> m_isGivenUp = false; // from Disconnect or Connect until the next connection begins
    std::atomic<std::uint16_t> m_status = Idle;
    std::atomic<unsigned> m_turns = 0; // from waiting to working and back: odd while the network thread works
    std::atomic<std::uint64_t> m_bytesOut = 0, m_bytesIn = 0;
    int m_wake; // ends the network thread's wait for data

    Target m_wanted; // main thread
    CLightLock m_targetLock;
    Target m_requested; // under the lock
    Target m_target;    // network thread

    NetPacketPool m_sendPool;
    NetPacketPool m_recvPool;
    NetPacketList m_sendList;
    NetPacketList m_recvList;

    // The network thread's own.
    std::uint16_t m_stepStatus = Idle;
    BSDSocket m_socket;
    std::uint32_t m_sendSequence = 0;
    std::uint32_t m_maskKey = 0;
    std::array<char, 17> m_xorKey{};
    std::array<std::uint8_t, 65536> m_writeBuffer;
    std::array<std::uint8_t, 65536> m_recvBuffer;
    int m_received = 0; // bytes in the buffer that wait for the rest of their frame
};
