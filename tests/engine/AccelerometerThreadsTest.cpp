/*
 * Sends datagrams to a port on the loopback address and compares the samples that arrive at the
 * delegate. They come in through the main queue, so the test has to run that queue on its own
 * thread, which waitFor does until enough samples are there.
 */
#include "engine/input/CCAccelerometer.h"
#include "platform/MainQueue.h"

#include <arpa/inet.h>
#include <chrono>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

using namespace orvel2d;
using testing::ElementsAre;

namespace {

using Sample = std::vector<double>;

// Hears samples that are sent to the port that the accelerometer listens on.
class Accelerometer : public testing::Test, protected CCAccelerometerDelegate {
protected:
    Accelerometer() : m_socket(socket(AF_INET, SOCK_DGRAM, 0)) {
        m_address.sin_family = AF_INET;
        m_address.sin_port = htons(10552);
        m_address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    }
    ~Accelerometer() override { close(m_socket); }

    void send(std::string_view text) {
        sendto(m_socket, text.data(), text.size(), 0, reinterpret_cast<sockaddr *>(&m_address), sizeof m_address);
    }
    // Gives up after 500 * 10 ms = 5 seconds without failing; the comparison after it then shows
    // what is missing.
    void waitFor(std::size_t samples) {
        for (int tries = 0; tries < 500 && m_samples.size() < samples; ++tries) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            platform::MainQueue::run();
        }
    }
    void didAccelerate(CCAcceleration *sample) override {
        EXPECT_EQ(std::this_thread::get_id(), m_thread);
        m_samples.push_back({sample->timestamp, sample->x, sample->y, sample->z});
    }

    int m_socket;
    sockaddr_in m_address{};
    std::thread::id m_thread = std::this_thread::get_id();
    std::vector<Sample> m_samples;
};

} // namespace

TEST_F(Accelerometer, samplesReachTheDelegateInOrder) {
    // Binding here only tests that the port is free. The socket has to be closed again before the
    // accelerometer is made, or it would hold the port itself, and a new one is used for sending.
    if (bind(m_socket, reinterpret_cast<sockaddr *>(&m_address), sizeof m_address) != 0)
        GTEST_SKIP() << "another program listens on the port";
    close(m_socket);
    m_socket = socket(AF_INET, SOCK_DGRAM, 0);

    CCAccelerometer accelerometer;
    accelerometer.setDelegate(this);
    send("x,1.5,0.25,-1,0");
    // This and the empty one give no sample: after the first field, four values are needed.
    send("x,too,few");
    send("");
    // A value is read as far as it is a number, nan and an empty field become 0, and further
    // fields are ignored.
    send("acc, 0.5abc,nan,,7,and,more");
    // This one still counts as a sample, with its four values 0.
    send("\xff,1,2,3,4");
    send("x,9,8,7,6," + std::string(2000, '5')); // cut, but whole as far as it is read
    waitFor(4);
    EXPECT_THAT(m_samples,
                ElementsAre(Sample{1.5, 0.25, -1, 0}, Sample{0.5, 0, 0, 7}, Sample{0, 0, 0, 0}, Sample{9, 8, 7, 6}));

    accelerometer.setDelegate(nullptr);
    send("x,1,1,1,1");
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    platform::MainQueue::run();
    EXPECT_EQ(m_samples.size(), 4u);
}
