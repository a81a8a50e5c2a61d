/*
 * Runs a small web server on the loopback address for the patch files and for the routes that
 * other code registers. Static WebRoutes objects collect the routes in one list, which the
 * constructor of WebPort reads once, so a route added later isn't served by it. Requests arrive on
 * the library's threads, but their answers are made by work posted to the game server, while the
 * web thread waits.
 */
#include "standin/WebPort.h"

#include "standin/Server.h"

#include <httplib.h>
#include <system_error>

namespace standin {

static constexpr const char *kLoopback = "127.0.0.1";

// The list lives in a function because static objects of other files add to it, in no fixed order:
// it is made when the first of them asks.
static std::vector<WebRoutes::Route> &routes() {
    static std::vector<WebRoutes::Route> s_routes;
    return s_routes;
}

WebRoutes::WebRoutes(std::initializer_list<Route> added) {
    routes().insert(routes().end(), added);
}

static httplib::Server::Handler handedOver(Server &server, WebRoutes::Answer answer) {
    return [&server, answer](const httplib::Request &request, httplib::Response &response) {
        constexpr int kUnavailable = 503;
        const WebRequest asked{{request.params.begin(), request.params.end()}, request.body};
        // This status goes out unless the posted work replaces it.
        WebAnswer given{kUnavailable};
        // The work refers to local variables here, so the wait must not be dropped.
        server.post([&] { given = answer(server, asked); }).wait();
        response.status = given.status;
        response.set_content(given.body, "text/plain");
    };
}

WebPort::WebPort(Server &server, std::uint16_t port, const std::string &patchFolder)
    : m_http(std::make_unique<httplib::Server>()), m_port(port) {
    m_http->new_task_queue = [] { return new httplib::ThreadPool(4); };
    m_http->set_tcp_nodelay(true);
    m_http->set_keep_alive_max_count(1); // or the end waits for connections that stay open
    // The library's own options would let a second server take the same port without a word.
    m_http->set_socket_options([](int socket) {
        // Lets a restarted server take its port again while old connections still linger in the
        // system.
        const int on = 1;
        ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    });
    m_http->set_mount_point("/", patchFolder);
    for (const auto &[path, answer] : routes())
        m_http->Get(path, handedOver(server, answer)).Post(path, handedOver(server, answer));

    // Binding happens here and not in the thread, so that a port in use throws to the caller and
    // port() is right as soon as the constructor returns.
    const int bound = port == 0                               ? m_http->bind_to_any_port(kLoopback)
                      : m_http->bind_to_port(kLoopback, port) ? port
                                                              : -1;
    if (bound < 0)
        throw std::system_error(errno, std::generic_category(), "port " + std::to_string(port));
    m_port = std::uint16_t(bound);
    m_thread = std::thread([this] { m_http->listen_after_bind(); });
}

WebPort::~WebPort() {
    while (!m_http->is_running()) // it doesn't hear a stop before it runs
        std::this_thread::yield();
    m_http->stop();
    m_thread.join();
}

} // namespace standin
