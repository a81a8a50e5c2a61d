#include "platform/Folders.h"
#include "platform/MainQueue.h"
#include "platform/Notices.h"
#include "platform/Settings.h"
#include "platform/StandInChannel.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace platform;

TEST(StandInChannel, answersAFrameLaterAndFailsWhenTold) {
    const TemporaryFolder folder;
    Folders::setWritable(folder.path());
    std::string heard;
    std::vector<Notices::Observer> observers;
    for (const char *name : {ChannelService::kLogin, ChannelService::kLogout, ChannelService::kPayment})
        observers.push_back(Notices::observe(name, [&](const Notices::Notice &notice) {
            // Cuts the common start off the name, so a login without an error becomes "login0 ".
            heard += notice.name.substr(std::strlen("channel service ")) + std::to_string(notice.error) + " ";
            for (const char *key : {"uid", "cpOrderId"})
                if (notice.texts.contains(key))
                    heard += notice.texts.at(key) + " ";
        }));

    StandInChannel &channel = StandInChannel::instance();
    const std::string options[] = {"--quiet", "--user=anna"};
    EXPECT_EQ(channel.initialise({}, options), 0);
    channel.login();
    EXPECT_EQ(heard, "");
    MainQueue::run();
    EXPECT_EQ(heard, "login0 anna ");
    EXPECT_EQ(channel.userId(), "anna");

    heard.clear();
    EXPECT_EQ(channel.initialise({}, {}), 0); // the next start finds the same player
    channel.login();
    // failNext() holds for one call: the payment after it fails with this code, and the calls that
    // follow succeed again unless told otherwise.
    channel.failNext(ChannelService::kPaymentCancelled);
    channel.pay({.gameOrderId = "7_1_2"}, {});
    channel.failNext(3);
    channel.pay({.gameOrderId = "7_2_2"}, {});
    channel.failNext(5);
    channel.logout();
    // A failed logout keeps the player; the next one removes them before its notice is delivered.
    EXPECT_EQ(channel.userId(), "anna");
    channel.logout();
    EXPECT_EQ(channel.userId(), "");
    MainQueue::run();
    EXPECT_EQ(heard, "login0 anna payment-401 7_1_2 payment3 7_2_2 logout5 logout0 ");
    channel.failNext(12);
    EXPECT_EQ(channel.initialise({}, {}), 12);
    MainQueue::run();
}
