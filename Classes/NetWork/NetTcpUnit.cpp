/*
 * Runs one TCP connection on a network thread while the game steers it through a status and two
 * message lists. Run repeats Step, which acts on the status it finds: connect, read the keys,
 * write and read, or close. Outgoing messages go from the send pool through the send list into
 * encoded frames; incoming bytes gather in a buffer until splitFrames makes messages of them for
 * PopRecvPacket. The game can replace the status in the middle of a step, so a step moves it on by
 * compare-and-exchange, and requests wake the thread through an event descriptor.
 */
#include "Classes/NetWork/NetTcpUnit.h"

#include "Classes/Common/Exceptions.h"
#include "Classes/Common/GameLog.h"
#include "Classes/Common/TextTools.h"
#include "Classes/NetWork/Des.h"
#include "Classes/NetWork/FrameCoding.h"
#include "engine/base/CCLog.h"

#include <cerrno>
#include <chrono>
#include <cstring>
#include <sys/eventfd.h>
#include <unistd.h>

using Dunmarrow::Net::_SNetPacket;
using Dunmarrow::Net::NetException;

static constexpr int kPoolSize = 524288;
static constexpr int kFramesInAStep = 20;
static constexpr int kClientFrame = 14; // bytes around the payload
static constexpr int kServerBody = 4;   // bytes before the payload
static constexpr int NP_XORKeyLen = 16;

template <class Number>
static Number readNumber(const std::uint8_t *bytes) {
    Number number;
    std::memcpy(&number, bytes, sizeof number);
    return number;
}

template <class Number>
static void writeNumber(std::uint8_t *bytes, Number number) {
    std::memcpy(bytes, &number, sizeof number);
}

void NetPacketList::push(_SNetPacket *packet) {
    const CAutoLock guard(&m_lock);
    m_packets.push_back(packet);
}

_SNetPacket *NetPacketList::pop() {
    const CAutoLock guard(&m_lock);
    if (m_packets.empty())
        return nullptr;
    _SNetPacket *packet = m_packets.front();
    m_packets.pop_front();
    return packet;
}

bool NetPacketList::empty() {
    const CAutoLock guard(&m_lock);
    return m_packets.empty();
}

NetTcpUnit::NetTcpUnit() : m_wake(::eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {
    // The types start at 1 because the pools mark messages of a lost connection with 0.
    enum PoolType { Receiving = 1, Sending };
    m_sendPool.Initialize(Sending, kPoolSize);
    m_recvPool.Initialize(Receiving, kPoolSize);
}

NetTcpUnit::~NetTcpUnit() {
    ::close(m_wake);
}

void NetTcpUnit::SetServerAddress(const std::string &ip, std::uint16_t port) {
    SetServerAddress(ip, m_wanted.host, port, false);
}

void NetTcpUnit::SetServerAddress(const std::string &ip, const std::string &host, std::uint16_t port, bool useHost) {
    m_wanted.ip = ip;
    m_wanted.host = host;
    m_wanted.port = port;
    m_wanted.useHost = useHost;
}

void NetTcpUnit::Connect() {
    {
        const CAutoLock guard(&m_targetLock);
        m_requested = m_wanted;
    }
    // Set before the status: once the network thread sees the request, ConnectSocket clears this
    // flag, and setting it after that would make PopRecvPacket drop the messages of the new
    // connection.
    m_isGivenUp = true;
    SetNetStatus(ConnectRequested);
}

void NetTcpUnit::Disconnect() {
    m_isGivenUp = true;
    SetNetStatus(CloseRequested);
}

void NetTcpUnit::SetNetStatus(int status) {
    m_status = std::uint16_t(status);
    orvel2d::CCLog("NetTcpUnit::SetNetStatus[%d]", status);
    wake();
}

ConnectState NetTcpUnit::GetConnectState() const {
    switch (m_status) {
    case Idle:
    case CloseRequested:
        return LineClosed;
    case ConnectRequested:
    case KeyExchange:
    case Open:
        return LineConnectingOrOpen;
    default:
        return LineUnknown;
    }
}

void NetTcpUnit::PushSendPacket(_SNetPacket *packet) {
    m_sendList.push(packet);
    wake();
}

// A new connection may begin between the two questions; what was taken before it is forgotten then.
_SNetPacket *NetTcpUnit::PopRecvPacket() {
    _SNetPacket *packet = m_recvList.pop();
    for (; packet && (m_isGivenUp || m_recvPool.isForgotten(packet)); packet = m_recvList.pop())
        ReleaseRecvPacket(packet);
    return packet;
}

std::optional<NetTcpUnit::Traffic> NetTcpUnit::trafficAtRest() {
    // The counter is read before and after the other values, so that they belong to one rest of
    // the thread. Twice 8 is a rest, 9 is work in progress, and 8 followed by 9 means that the
    // thread woke in between.
    const unsigned turns = m_turns;
    const int status = m_status;
    const bool hasWork = status == Open ? !m_sendList.empty() : status != Idle;
    const Traffic traffic{status == Open, m_bytesOut, m_bytesIn};
    if (hasWork || turns % 2 != 0 || turns != m_turns)
        return std::nullopt;
    return traffic;
}

void NetTcpUnit::wake() {
    ::eventfd_write(m_wake, 1);
}

bool NetTcpUnit::waitForData(int milliseconds) {
    ++m_turns;
    const bool isReadable = m_socket.WaitReadable(milliseconds, m_wake);
    ++m_turns;
    // Reading sets the descriptor back to zero, or the next wait would end at once. A wake that
    // comes before the wait is not lost, since the descriptor counts it.
    eventfd_t calls;
    ::eventfd_read(m_wake, &calls);
    return isReadable;
}

void NetTcpUnit::Run() {
    while (m_running) {
        ++m_turns;
        Step();
        if (m_status == Idle)
            waitForData(1000); // there is none, but whatever is asked of the connection ends the wait
        ++m_turns;
        sleepMs(15);
    }
}

void NetTcpUnit::stop() {
    m_running = false;
    wake();
}

// The game may have asked for something else since the step began; then that holds.
bool NetTcpUnit::advanceTo(Status next) {
    std::uint16_t expected = m_stepStatus;
    if (!m_status.compare_exchange_strong(expected, next))
        return false;
    // Moves along with m_status, so that DealNetException can tell the step's own change from one
    // that the game made.
    m_stepStatus = next;
    return true;
}

void NetTcpUnit::Step() {
    m_stepStatus = m_status;
    try {
        switch (m_stepStatus) {
        case ConnectRequested:
            // Idle stands while connecting. A second Connect in that time sets ConnectRequested
            // anew, so advanceTo(KeyExchange) fails and the next step connects to the newer
            // target. When connecting throws, the status stays Idle and the attempt is not
            // repeated by itself.
            if (advanceTo(Idle)) {
                ConnectSocket();
                advanceTo(KeyExchange);
            }
            break;
        case KeyExchange:
            if (ReadKey() && advanceTo(Open)) {
                m_connected = true;
                if (m_target.networkCallback)
                    m_target.networkCallback(kKeyExchange, kSucceeded, "Read key successful!");
            }
            break;
        case Open:
            WriteSocket();
            ReadSocket();
            break;
        case CloseRequested:
            Close(false);
            advanceTo(Idle);
            break;
        default:
            break;
        }
    } catch (const NetException &exception) {
        DealNetException(exception.code(), exception.GetDisplayText());
    } catch (...) {
        DealNetException(OtherNetError, "other network exceptions");
    }
}

void NetTcpUnit::ConnectSocket() {
    Close(true);
    // Cleared after Close has marked the old messages as forgotten. PopRecvPacket asks for this
    // flag first, so that one of its two tests catches an old message at either moment.
    m_isGivenUp = false;
    {
        const CAutoLock guard(&m_targetLock);
        m_target = m_requested;
    }
    m_socket.Connect(m_target.ip, m_target.host, m_target.port, m_target.useHost);
    m_sendSequence = 0;
    m_bytesOut = m_bytesIn = 0;
}

// Without a reset the lists and pools stay as they are, so after a failure the game can still take
// what had arrived. ConnectSocket clears them for the next connection. Queued messages are
// released one by one, since nobody else would do it and their slots would hold up the ring.
void NetTcpUnit::Close(bool reset) {
    m_connected = false;
    m_socket.Close();
    if (!reset)
        return;
    while (_SNetPacket *packet = m_sendList.pop())
        m_sendPool.ReleasUsedPacket(packet);
    while (_SNetPacket *packet = m_recvList.pop())
        m_recvPool.ReleasUsedPacket(packet);
    m_sendPool.Reset();
    m_recvPool.Reset();
    m_received = 0;
}

bool NetTcpUnit::disconnectFailed() {
    // Belongs on the network thread, for instance in the exception callback: m_stepStatus still
    // holds the status of the failed step, and a request made since then differs from it.
    return advanceTo(CloseRequested);
}

void NetTcpUnit::ThrowNetException(const char *text, int code) {
    throw NetException(text, code);
}

void NetTcpUnit::DealNetException(int code, const std::string &text) {
    constexpr const char *kFormat = "[RUD]: NetTcpUnit:socket err =%d, exception err = %d, desc = %s";
    const int error = BSDSocket::LastError();
    if (m_status != m_stepStatus) { // the end of a connection that the game has given up is no news
        logTipsFormat(__func__, __LINE__, kFormat, error, code, text.c_str());
        return;
    }
    logErrorFormat(__func__, __LINE__, kFormat, error, code, text.c_str());
    if (m_target.exceptionCallback)
        m_target.exceptionCallback(code, text.c_str());
    m_failed = true;
}

// A server that sends no key record leaves the keys of the last connection in force.
bool NetTcpUnit::ReadKey() {
    using Clock = std::chrono::steady_clock;
    using std::chrono::milliseconds;
    const auto end = Clock::now() + milliseconds(3000);
    std::array<std::uint8_t, 32> record;
    int size = 0;
    while (size < int(record.size())) {
        // Rounded up, so that 0.4 ms still counts as 1 and 0 means that the time is really over.
        const auto left = std::chrono::ceil<milliseconds>(end - Clock::now()).count();
        if (left <= 0 && size == 0)
            return true;
        // A wake ends the wait as well. If the status is unchanged, as after PushSendPacket,
        // waiting goes on with the time that is left; after a new request Step must not open this
        // connection.
        if (left > 0 && !waitForData(int(left))) {
            if (m_status != m_stepStatus)
                return false;
            continue;
        }
        // When the time runs out in the middle of a record, the count is 0 and fails like a closed
        // socket: 20 of the 32 bytes after three seconds end in KeyRecordShort.
        const int count = left > 0 ? m_socket.Recv(record.data() + size, int(record.size()) - size, 0) : 0;
        if (count <= 0)
            ThrowNetException("ReadKey-error", KeyRecordShort);
        size += count;
        m_bytesIn += count;
    }
    useKeyRecord(record.data());
    return true;
}

void NetTcpUnit::useKeyRecord(std::uint8_t *record) {
    char keyText[8 + 1]; // a shorter one is filled up with zeros
    copyStringN(keyText, m_target.keyText.c_str());
    DesCryptBuffer(keyText, record, 32, DesDecrypt);
    // Of the decrypted record, bytes 4 to 7 are the mask and bytes 8 to 23 the XOR key. A zero
    // byte inside the key would cut it short, which the length check reports.
    m_maskKey = readNumber<std::uint32_t>(record + 4);
    copyStringN(m_xorKey.data(), reinterpret_cast<const char *>(record + 8), NP_XORKeyLen);
    if (std::strlen(m_xorKey.data()) != NP_XORKeyLen)
        logAssertInfo("strlen(_XORKey) == NP_XORKeyLen");
    logTipsFormat("ReadKey", __LINE__, "Server(Ip=%s, Port=%d) ReadKey Successful!", m_target.ip.c_str(),
                  m_target.port);
}

// A frame is length (2 bytes), sequence (4), MsgId, MsgType, payload size (2), payload and
// checksum (4). A payload of 100 makes 114 bytes: the length field holds 112, as it leaves itself
// out, and the checksum covers the first 110. Both refusals come before the sequence number is
// used, so a message that is tried again leaves no gap in the numbering.
int NetTcpUnit::EncodePacket(const _SNetPacket *packet, std::uint8_t *out, int room) {
    const std::uint16_t size = packet->Size;
    if (size >= NM_MaxPackDataLen)
        return kPayloadTooLong;
    const int length = size + kClientFrame;
    if (length > room)
        return kTooLittleRoom;
    writeNumber(out, std::uint16_t((length - 2) ^ m_maskKey));
    writeNumber(out + 2, m_sendSequence++ ^ m_maskKey);
    out[6] = packet->MsgId;
    out[7] = packet->MsgType;
    writeNumber(out + 8, size);
    std::memcpy(out + 10, packet->Data, size);
    writeNumber(out + 10 + size, Crc32(out, 10 + size));
    // Scrambling comes last, so the checksum is that of the plain frame with masked length and
    // sequence. The length field itself is not scrambled.
    XorScramble(out + 2, length - 2, m_xorKey.data());
    return length;
}

void NetTcpUnit::WriteSocket() {
    if (!m_socket.IsValid())
        return;
    int size = 0;
    // The frames of a step go out in one send. The largest has 4095 + 14 = 4109 bytes, so 20 of
    // those exceed the 65536 of the buffer and EncodePacket can run out of room.
    for (int i = 0; i < kFramesInAStep; ++i) {
        _SNetPacket *packet = m_sendList.pop();
        if (!packet)
            break;
        if (m_sendPool.isForgotten(packet)) { // asked of an earlier connection
            m_sendPool.ReleasUsedPacket(packet);
            continue;
        }
        const int length = EncodePacket(packet, m_writeBuffer.data() + size, int(m_writeBuffer.size()) - size);
        if (length == kTooLittleRoom) {
            m_sendList.push(packet);
            logTips("buffer over flow!");
            break;
        }
        // Released before the throw below, or the slot would stay in use and stop the ring behind
        // it.
        m_sendPool.ReleasUsedPacket(packet);
        if (length == kPayloadTooLong)
            ThrowNetException("[BSDSocket]. package data error!", PayloadTooLong);
        size += length;
    }
    if (size > 0)
        m_bytesOut += m_socket.SendAll(m_writeBuffer.data(), size, 0);
}

// The code depends on the count and on errno: 0 bytes with EAGAIN give ReadEndedEarly, -1 with
// EAGAIN gives ReadInterrupted, and 0 bytes with errno 0 give ReadFailed.
static void throwReadError(int received) {
    const int error = BSDSocket::LastError();
    const bool isClosed = error == ENOTCONN || error == ESHUTDOWN, isInterrupted = error == EAGAIN || error == EINTR;
    if (received == 0)
        throw isClosed  ? NetException("Failed to read socket. disconnect", ReadFoundClosed)
        : isInterrupted ? NetException("Failed to read socket. Will Disconnect Server", ReadEndedEarly)
                        : NetException("Failed to read socket. unknown error", ReadFailed);
    orvel2d::CCLog("NetTcpUnit::ReadSocket failed[%d]!", error);
    logError("Failed to read socket. ErrorNo[%d], ret[%d]", error, received);
    throw NetException("Failed to read socket.", isClosed        ? ReadFoundClosed
                                                 : isInterrupted ? ReadInterrupted
                                                                 : ReadFailed);
}

// On the way to Recv, splitFrames has left at most one unfinished frame, fewer than 4102 bytes, so
// the buffer has room. Reading into a full one would ask for 0 bytes, and the 0 that comes back
// would pass for the end of the connection.
void NetTcpUnit::ReadSocket() {
    // While the game lags behind, the rest waits in the buffer, and then at the server.
    if (!m_socket.IsValid() || !splitFrames())
        return;
    // With messages still queued this only looks for data, so that the next step can go on
    // writing. Otherwise PushSendPacket cuts the wait short.
    if (!waitForData(m_sendList.empty() ? 1000 : 0))
        return;
    // An orderly end returns 0 without setting errno, and a value left from an earlier call would
    // then choose the code in throwReadError.
    errno = 0;
    const int count = m_socket.Recv(m_recvBuffer.data() + m_received, int(m_recvBuffer.size()) - m_received, 0);
    if (count <= 0)
        throwReadError(count);
    m_received += count;
    m_bytesIn += count;
    splitFrames();
}

// The size of the payload, or -1 when the body holds less than it says.
static int payloadSize(const std::uint8_t *body, int length) {
    if (!body || length < kServerBody)
        return -1;
    const int size = readNumber<std::uint16_t>(body + 2);
    // Bytes behind the payload are accepted: a body of 10 can hold a payload of up to 6, while a
    // stated size of 7 gives -1.
    return size <= NM_MaxPackDataLen && size + kServerBody <= length ? size : -1;
}

// Makes messages of the frames that have arrived whole; the beginning of the next one stays in the buffer. False when
// the pool is short and frames have to wait.
bool NetTcpUnit::splitFrames() {
    std::uint8_t *next = m_recvBuffer.data();
    int left = m_received;
    bool isPoolShort = false;
    while (left >= 2) {
        const int length = readNumber<std::uint16_t>(next);
        if (length > kServerBody + NM_MaxPackDataLen) {
            // Emptied before the throw, or the next step would meet the same length again.
            m_received = 0;
            ThrowNetException("Parse NetWork Packet out of range. decoded", FrameTooLong);
        }
        // The length leaves out its own 2 bytes, so a length of 10 needs 12 in the buffer. An
        // unfinished frame is not unscrambled yet; that happens once it is whole.
        if (left < 2 + length)
            break;
        std::uint8_t *body = next + 2;
        XorScramble(body, length, m_xorKey.data());
        if (_SNetPacket *packet = ParseRecv(body, length)) {
            m_recvList.push(packet);
        } else if (payloadSize(body, length) >= 0) {
            // The body is sound, so the pool was short and a later step parses this frame again;
            // the second XOR pass puts it back as it came. A damaged body gets -1 from payloadSize
            // and is skipped.
            XorScramble(body, length, m_xorKey.data());
            isPoolShort = true;
            break;
        }
        next += 2 + length;
        left -= 2 + length;
    }
    std::memmove(m_recvBuffer.data(), next, left);
    m_received = left;
    return !isPoolShort;
}

_SNetPacket *NetTcpUnit::ParseRecv(const std::uint8_t *body, int length) {
    const int size = payloadSize(body, length);
    if (size < 0) {
        if (body && length >= kServerBody && readNumber<std::uint16_t>(body + 2) > NM_MaxPackDataLen)
            logError("1-NetTcpUnit::ParseRecv. Id[%d], Size[%d]", readNumber<std::uint16_t>(body),
                     readNumber<std::uint16_t>(body + 2));
        return nullptr;
    }
    _SNetPacket *packet = m_recvPool.ExtractFreePacket(std::uint16_t(size));
    if (!packet)
        return nullptr;
    packet->MsgId = body[0];
    packet->MsgType = body[1];
    // Copied, because splitFrames moves the buffer's contents while the game may still hold the
    // message.
    std::memcpy(packet->Data, body + kServerBody, size);
    return packet;
}
