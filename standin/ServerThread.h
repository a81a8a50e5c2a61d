#pragma once

#include "standin/Server.h"

#include <chrono>
#include <functional>
#include <future>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace standin {

// The servers in a thread of their own, for tests. What a test wants of them happens on that thread, between two rounds
// of their work.
class ServerThread {
public:
    explicit ServerThread(Server::Options options) : m_server(std::move(options)) {}
    explicit ServerThread(const std::string &folder) : ServerThread(Server::Options{.folder = folder}) {}
    ~ServerThread() { m_server.stop(); }

    std::uint16_t loginPort() const { return m_server.login.port(); }
    std::uint16_t gamePort() const { return m_server.game.port(); }
    std::uint16_t webPort() const { return m_server.webPort(); }
    const std::string &patchFolder() const { return m_server.patchFolder(); }

    // Moves the servers' clock on, without waiting for what falls due.
    void advance(double seconds) {
        m_server.clock.advance(seconds);
        m_server.wake();
    }

    // Whether the condition comes true; asked after every round, for as long as a minute.
    bool until(std::function<bool(Server &)> condition) {
        std::promise<void> promise;
        std::future<void> isTrue = promise.get_future();
        {
            const std::lock_guard guard(m_mutex);
            m_conditions.emplace_back(std::move(condition), std::move(promise));
        }
        m_server.wake();
        if (isTrue.wait_for(std::chrono::minutes(1)) == std::future_status::ready)
            return true;
        const std::lock_guard guard(m_mutex);
        m_conditions.clear();
        return false;
    }

    template <class Order>
    void tell(Order order) {
        until([&order](Server &server) {
            order(server);
            return true;
        });
    }

private:
    void checkConditions() {
        const std::lock_guard guard(m_mutex);
        std::erase_if(m_conditions, [this](auto &waiting) {
            if (!waiting.first(m_server))
                return false;
            waiting.second.set_value();
            return true;
        });
    }

    std::mutex m_mutex;
    std::vector<std::pair<std::function<bool(Server &)>, std::promise<void>>> m_conditions;
    Server m_server;
    std::jthread m_thread{[this] { m_server.run([this] { checkConditions(); }); }};
};

} // namespace standin
