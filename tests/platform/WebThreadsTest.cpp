/*
 * Checks what Web::get hands its callback for answers that are whole, cut short, too long or
 * redirected, and that a request under way does not keep the process from ending. The first two
 * tests go through fetch(), which runs the main queue until the callback has been called and so
 * turns it into a return value.
 */
#include "platform/MainQueue.h"
#include "platform/Web.h"
#include "tests/support/WebPage.h"

#include <gtest/gtest.h>
#include <optional>

using namespace platform;

static Web::Reply fetch(const std::string &address) {
    std::optional<Web::Reply> reply;
    // The callback writes to locals by reference, which holds because fetch() does not return
    // before it has run.
    Web::get(address, [&, main = std::this_thread::get_id()](const Web::Reply &answer) {
        EXPECT_EQ(std::this_thread::get_id(), main);
        reply = answer;
    });
    // The answer has to be delivered on this very thread, so the wait must keep running the queue.
    // It has no time limit: a request that fails must call back too.
    while (!reply) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        MainQueue::run();
    }
    return *reply;
}

TEST(Web, givesStatusAndBody) {
    WebPage page(WebPage::ok("新版本"));
    const Web::Reply reply = fetch(page.address() + "lookup?a=1");
    EXPECT_EQ(reply.status, 200);
    EXPECT_EQ(reply.body, "新版本");
    EXPECT_TRUE(page.request().starts_with("GET /lookup?a=1 HTTP")) << page.request();

    WebPage missing("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n");
    EXPECT_EQ(fetch(missing.address()).status, 404);
}

TEST(Web, givesNothingOfWhatDidNotComeWhole) {
    // Promises 100 bytes and sends 4.
    WebPage cut("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf");
    WebPage endless(WebPage::ok(std::string(2 << 20, 'x')));
    WebPage elsewhere("HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n");
    for (const std::string &address :
         {cut.address(), endless.address(), elsewhere.address(), std::string("file:///etc/passwd"), std::string()}) {
        const Web::Reply reply = fetch(address);
        // Status 0 with an empty body is the one sign of failure, unlike a 404, which is an answer
        // and keeps its status.
        EXPECT_EQ(reply.status, 0) << address;
        EXPECT_EQ(reply.body, "") << address;
    }
}

TEST(WebDeathTest, aSilentServerDoesNotHoldUpTheEnd) {
    // This style starts the test program anew for the child, instead of forking one in which
    // threads may be running.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const int silent = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    socklen_t size = sizeof address;
    // Nothing ever accepts or answers here, so the request is still waiting when the child exits.
    listen(silent, 1); // on a port of the system's choice
    getsockname(silent, reinterpret_cast<sockaddr *>(&address), &size);
    const auto begin = std::chrono::steady_clock::now();
    EXPECT_EXIT(
        {
            Web::get("http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)), nullptr);
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
            std::exit(0);
        },
        testing::ExitedWithCode(0), "");
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(20));
    close(silent);
}
