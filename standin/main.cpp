// The stand-in servers as a program: standin [FOLDER [LOGIN-PORT [GAME-PORT [WEB-PORT [PATCH-FOLDER]]]]]
// Every line it reads makes a server misbehave: "silent", "game close 40", "login refuse"; "well" ends it (Faults.h).

#include "standin/Server.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <iostream>
#include <string>
#include <system_error>
#include <thread>
#include <vector>

using namespace standin;

static std::string usualFolder() {
    const char *data = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
    return (data && *data ? std::string(data) : std::string(home ? home : ".") + "/.local/share") +
           "/dunmarrow-servers";
}

static void misbehave(Server &server, std::string words) {
    std::vector<Gate *> gates{&server.login, &server.game};
    if (words.starts_with("login ") || words.starts_with("game ")) {
        gates = {words.starts_with("login ") ? &server.login : &server.game};
        words.erase(0, words.find(' ') + 1);
    }
    for (Gate *gate : gates)
        if (!gate->faults.add(words)) {
            std::printf("no such fault: %s\n", words.c_str());
            break;
        }
}

// Where the game is open twice, both play on the servers of the first; when those end, the second's take over.
static std::unique_ptr<Server> startOnceThePortsAreFree(const Server::Options &options) {
    for (int tries = 0;; ++tries) {
        try {
            return std::make_unique<Server>(options);
        } catch (const std::system_error &error) {
            if (error.code() != std::errc::address_in_use)
                throw;
            if (tries == 0 || tries == 10) // once more below what the game says while it starts
                std::printf(
                    "The stand-in servers wait for %s. If the game is open elsewhere, this one plays on the same "
                    "servers. Otherwise nobody can sign in until the program that holds the port ends.\n",
                    error.what());
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(500));
    }
}

int main(int count, char **arguments) {
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    const auto port = [&](int index, int usual) {
        return std::uint16_t(count > index ? std::atoi(arguments[index]) : usual);
    };
    try {
        const auto server = startOnceThePortsAreFree({.folder = count > 1 ? arguments[1] : usualFolder(),
                                                      .patchFolder = count > 5 ? arguments[5] : "",
                                                      .loginPort = port(2, 9001),
                                                      .gamePort = port(3, 9002),
                                                      .webPort = port(4, 9080)});
        std::printf("login server at 127.0.0.1:%d, game server at 127.0.0.1:%d\n", server->login.port(),
                    server->game.port());

        std::thread([&server = *server] {
            for (std::string line; std::getline(std::cin, line);)
                server.post([&server, line] { misbehave(server, line); });
        }).detach();
        server->run();
    } catch (const std::exception &error) {
        std::fprintf(stderr, "The stand-in servers stop: %s\n", error.what());
        return 1;
    }
}
