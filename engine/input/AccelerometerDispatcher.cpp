/*
 * Turns UDP datagrams into acceleration samples for one delegate. A thread blocks on the socket
 * and posts each text to the main queue, where it is split at commas, read as numbers and handed
 * over. Since the delegate and the sample record are used there and not on the receiving thread,
 * they need no lock. If the port can't be opened, that is logged and no thread starts.
 */
#include "engine/input/AccelerometerDispatcher.h"
#include "engine/base/CCLog.h"
#include "engine/files/textEncoding.h"
#include "platform/MainQueue.h"

#include <cerrno>
#include <netinet/in.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace orvel2d {

// Waits for datagrams on a thread of its own and hands their texts to the main thread, in order.
class AccelerometerDispatcher::Receiver {
public:
    Receiver() : m_socket(socket(AF_INET, SOCK_DGRAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(10552);
        if (m_socket < 0 || bind(m_socket, reinterpret_cast<sockaddr *>(&address), sizeof address) != 0) {
            CCLog("No acceleration samples: UDP port 10552 can't be opened: %s", std::strerror(errno));
            return;
        }
        m_thread = std::thread([this] { receive(); });
    }
    Receiver(const Receiver &) = delete;
    Receiver &operator=(const Receiver &) = delete;
    ~Receiver() {
        // Set before the wake-up, so that the thread finds it when recv returns and leaves its
        // loop. The socket is closed only after the join, when nobody reads from it.
        m_stopping = true;
        if (m_thread.joinable()) {
            shutdown(m_socket, SHUT_RDWR); // wakes the thread
            m_thread.join();
        }
        if (m_socket >= 0)
            close(m_socket);
    }

private:
    void receive() {
        char text[1024];
        while (!m_stopping) {
            const ssize_t length = recv(m_socket, text, sizeof text, 0);
            // An empty datagram is skipped and an interrupted call repeated; another error ends
            // the thread.
            if (length > 0)
                platform::MainQueue::post([sample = std::string(text, std::size_t(length))] {
                    sharedAccelerometerDispather()->processSample(sample);
                });
            else if (length < 0 && errno != EINTR)
                return CCLog("No more acceleration samples: %s", std::strerror(errno));
        }
    }

    int m_socket;
    std::atomic<bool> m_stopping{false};
    std::thread m_thread;
};

AccelerometerDispatcher *AccelerometerDispatcher::sharedAccelerometerDispather() {
    static AccelerometerDispatcher dispatcher;
    return &dispatcher;
}

AccelerometerDispatcher::AccelerometerDispatcher() : m_receiver(std::make_unique<Receiver>()) {}

AccelerometerDispatcher::~AccelerometerDispatcher() = default;

// Text that doesn't start with a number gives 0, and so do "nan" and "inf"; "1.5x" gives 1.5.
static double readNumber(const std::string &text) {
    const double number = std::strtod(text.c_str(), nullptr);
    return std::isfinite(number) ? number : 0;
}

void AccelerometerDispatcher::processSample(const std::string &text) {
    // Starts with one empty field so that back() is valid; "a,,b" gives three, the middle one
    // empty.
    std::vector<std::string> fields(1);
    for (const char character : text)
        if (character == ',')
            fields.emplace_back();
        else
            fields.back() += character;
    if (!utf8ToUtf16(text.c_str()))
        fields.assign(5, ""); // no text at all: a sample of zeros
    if (!m_delegate || fields.size() < 5)
        return;
    // "7,12.5,0,1,0" gives timestamp 12.5, x 0, y 1 and z 0; fields after the fifth are ignored.
    m_acceleration = {readNumber(fields[2]), readNumber(fields[3]), readNumber(fields[4]), readNumber(fields[1])};
    m_delegate->didAccelerate(&m_acceleration);
}

} // namespace orvel2d
