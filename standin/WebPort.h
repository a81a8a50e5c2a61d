#pragma once

#include <cstdint>
#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <thread>

namespace httplib {
class Server;
}

namespace standin {

class Server;

struct WebRequest {
    std::map<std::string, std::string> parameters; // of the query, and of a posted form
    std::string body;
};

struct WebAnswer {
    int status = 200;
    std::string body = "";
};

// What a theme answers on the web port, to GET and POST alike. It is called on the game server's own thread:
//     static const WebRoutes s_routes{{"/pay", takePayment}};
class WebRoutes {
public:
    using Answer = WebAnswer (*)(Server &server, const WebRequest &request);
    struct Route {
        const char *path;
        Answer answer;
    };

    WebRoutes(std::initializer_list<Route> routes);
};

// The web server on the loopback address: the files of the patch folder, whole or in ranges, and the themes' routes.
// It has threads of its own.
class WebPort {
public:
    WebPort(Server &server, std::uint16_t port, const std::string &patchFolder); // port 0: any free one
    ~WebPort();

    std::uint16_t port() const { return m_port; }

private:
    std::unique_ptr<httplib::Server> m_http;
    std::uint16_t m_port;
    std::thread m_thread;
};

} // namespace standin
