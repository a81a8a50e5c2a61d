// The stand-in servers as a program: standin [FOLDER [LOGIN-PORT [GAME-PORT [WEB-PORT]]]]
// Every line it reads makes a server misbehave: "silent", "game close 40", "login refuse"; "well" ends it (Faults.h).

#include "standin/Server.h"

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

int main(int count, char **arguments) {
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    const auto port = [&](int index, int usual) {
        return std::uint16_t(count > index ? std::atoi(arguments[index]) : usual);
    };
    try {
        Server server({.folder = count > 1 ? arguments[1] : usualFolder(),
                       .loginPort = port(2, 9001),
                       .gamePort = port(3, 9002),
                       .webPort = port(4, 9080)});
        std::printf("login server at 127.0.0.1:%d, game server at 127.0.0.1:%d\n", server.login.port(),
                    server.game.port());

        std::thread([&server] {
            for (std::string line; std::getline(std::cin, line);)
                server.post([&server, line] { misbehave(server, line); });
        }).detach();
        server.run();
    } catch (const std::exception &error) {
        std::fprintf(stderr, "The stand-in servers stop: %s\n", error.what());
        const auto *systemError = dynamic_cast<const std::system_error *>(&error);
        if (systemError && systemError->code() == std::errc::address_in_use)
            std::fprintf(stderr,
                         "If the game is open elsewhere, this one plays on the same servers. Otherwise some other "
                         "program holds the port, and nobody can sign in until it ends.\n");
        return 1;
    }
}
