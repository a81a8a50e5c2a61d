/*
 * Runs a ServerThread on a temporary folder and speaks to its web port with a real HTTP client:
 * files, a route, the store's look-up and a port already in use. The route leaves the id of the
 * thread it ran on in s_answeredOn, and a later tell() compares it with the game server's thread,
 * so the request must come before that check.
 */
#include "standin/ServerThread.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>
#include <httplib.h>
#include <nlohmann/json.hpp>

using namespace standin;

namespace {

std::thread::id s_answeredOn;

WebAnswer greet(Server &, const WebRequest &request) {
    s_answeredOn = std::this_thread::get_id();
    return {201, "Good evening, " + request.parameters.at("name")};
}

const WebRoutes s_routes{{"/greet", greet}};

class WebPortTest : public testing::Test {
protected:
    WebPortTest() { client.set_read_timeout(kMinute); }

    TemporaryFolder folder;
    // Members are made in this order: the server needs the folder's path, the client the server's
    // port. They go in reverse, so the server ends before its folder is deleted.
    ServerThread servers{folder.path()};
    httplib::Client client{"127.0.0.1", servers.webPort()};
};

} // namespace

TEST_F(WebPortTest, servesThePatchFolderAndNothingBesideIt) {
    folder.write("patch/list.txt", "0123456789");
    folder.write("mara-1.json", "{}");
    EXPECT_EQ(client.Get("/list.txt")->body, "0123456789");
    // An open range from byte 6 of these ten leaves the last four.
    const auto rest = client.Get("/list.txt", {{"Range", "bytes=6-"}});
    EXPECT_EQ(rest->status, 206);
    EXPECT_EQ(rest->body, "6789");
    EXPECT_EQ(client.Get("/../mara-1.json")->status, 404);
}

TEST_F(WebPortTest, aRouteIsAnsweredOnTheGameServersThread) {
    const auto answer = client.Post("/greet", httplib::Params{{"name", "Mara"}});
    EXPECT_EQ(answer->status, 201);
    EXPECT_EQ(answer->body, "Good evening, Mara");
    servers.tell([](Server &) { EXPECT_EQ(s_answeredOn, std::this_thread::get_id()); });
    // This request carries no name, so at() in greet() throws.
    EXPECT_EQ(client.Get("/greet")->status, 503); // the route has thrown
}

TEST_F(WebPortTest, theStoreHasThisGameAndNoOther) {
    const auto lookUp = [&](const std::string &bundle) {
        return nlohmann::json::parse(client.Get("/lookup?country=cn&bundleId=" + bundle)->body);
    };
    const auto found = lookUp("game.dunmarrow.client");
    EXPECT_EQ(found["resultCount"], 1);
    EXPECT_TRUE(found["results"][0]["version"].is_string());
    EXPECT_EQ(lookUp("game.another")["resultCount"], 0);
}

TEST_F(WebPortTest, aPortThatIsTakenIsRefused) {
    EXPECT_THROW(Server({.folder = folder.path(), .webPort = servers.webPort()}), std::system_error);
}
