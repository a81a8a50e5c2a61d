/*
 * Answers HTTP on a loopback port from a thread of its own, one connection after another. The
 * socket listens before the thread starts, so address() can be used as soon as the constructor is
 * done. The serving thread and request() share m_request under m_lock; the answer doesn't change.
 */
#pragma once

#include <arpa/inet.h>
#include <mutex>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

// A web server on this machine that gives each request the same answer.
class WebPage {
public:
    explicit WebPage(std::string answer) : m_answer(std::move(answer)) {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof address;
        // Port 0 lets the system choose a free one, and getsockname() then tells which.
        bind(m_socket, reinterpret_cast<sockaddr *>(&address), size);
        listen(m_socket, 8);
        getsockname(m_socket, reinterpret_cast<sockaddr *>(&address), &size);
        m_port = ntohs(address.sin_port);
        m_thread = std::thread([this] { serve(); });
    }
    WebPage(const WebPage &) = delete;
    WebPage &operator=(const WebPage &) = delete;
    ~WebPage() {
        // This wakes the thread from accept() with an error, which ends its loop. The socket is
        // closed after the join, so its number can't pass to another file while the thread still
        // uses it.
        shutdown(m_socket, SHUT_RDWR);
        m_thread.join();
        close(m_socket);
    }

    std::string address() const { return "http://127.0.0.1:" + std::to_string(m_port) + "/"; }
    // The last one that came whole; "" for none.
    std::string request() {
        const std::lock_guard guard(m_lock);
        return m_request;
    }

    static std::string ok(const std::string &body) {
        return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
    }

private:
    void serve() {
        for (int line; (line = accept(m_socket, nullptr, nullptr)) >= 0; close(line)) {
            char bytes[4096];
            std::string request;
            // A request may come in pieces. Reading stops at the blank line after the headers, so
            // a body isn't waited for.
            while (!request.ends_with("\r\n\r\n")) {
                const ssize_t count = recv(line, bytes, sizeof bytes, 0);
                if (count <= 0)
                    break;
                request.append(bytes, std::size_t(count));
            }
            {
                const std::lock_guard guard(m_lock);
                m_request = request;
            }
            // Without the flag, a client that has already gone would raise SIGPIPE and could end
            // the whole test program.
            send(line, m_answer.data(), m_answer.size(), MSG_NOSIGNAL);
        }
    }

    std::string m_answer;
    std::mutex m_lock;
    std::string m_request;
    int m_socket = socket(AF_INET, SOCK_STREAM, 0);
    int m_port = 0;
    std::thread m_thread;
};
