/*
 * Serves all connections from one loop around poll. Each round lets time pass for the sessions,
 * waits, does posted work, reads and writes where a socket is ready, drops closed sessions and
 * takes new callers last. Other threads hand in work with post, which queues it under a mutex and
 * wakes the poll through an eventfd. Players are kept by file name apart from the sessions, so
 * they outlast a connection.
 */
#include "standin/Server.h"

#include "standin/Player.h"
#include "standin/Tables.h"

#include <algorithm>
#include <arpa/inet.h>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <random>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <system_error>
#include <unistd.h>
#include <vector>

namespace standin {

// The argument is evaluated before the old descriptor is closed, so a call like
// reset(::socket(...)) holds both for a moment. Passing the number that is already held would keep
// a closed one.
void Descriptor::reset(int number) {
    if (m_number >= 0)
        ::close(m_number);
    m_number = number;
}

Gate::Gate(std::uint16_t port) {
    open(port);
    listen(true);
}

void Gate::open(std::uint16_t port) {
    const auto check = [port](int result) {
        if (result < 0)
            throw std::system_error(errno, std::generic_category(), "port " + std::to_string(port));
    };
    // On reopening, this closes the old socket, which must be gone before bind asks for the same
    // port.
    m_socket.reset(::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
    check(m_socket);
    const int on = 1;
    ::setsockopt(m_socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    check(::bind(m_socket, reinterpret_cast<sockaddr *>(&address), size));
    // For port 0 the system has chosen one. Its number is kept, so that listen(false) can bind the
    // same port again.
    check(::getsockname(m_socket, reinterpret_cast<sockaddr *>(&address), &size));
    m_port = ntohs(address.sin_port);
}

void Gate::listen(bool isOpen) {
    if (isOpen == m_isListening)
        return;
    m_isListening = isOpen;
    if (isOpen) {
        ::listen(m_socket, SOMAXCONN);
        return;
    }
    // Bound and not listening: the port stays ours, and who calls is turned down.
    open(m_port);
}

// Where the folders can't be made the servers go on all the same, and each player says that he isn't saved.
static Server::Options withFolders(Server::Options options) {
    if (options.patchFolder.empty())
        options.patchFolder = options.folder + "/patch";
    std::error_code ignored;
    std::filesystem::create_directories(options.folder, ignored);
    std::filesystem::create_directories(options.patchFolder, ignored);
    return options;
}

// Members are made in the order of their declaration: the clock and the gates read the options
// before withFolders moves them away, and m_web, the last, finds m_options filled.
Server::Server(Options options)
    : clock(options.heldAt), login(options.loginPort), game(options.gamePort),
      m_options(withFolders(std::move(options))), m_wake(::eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)),
      m_spare(::eventfd(0, EFD_CLOEXEC)), m_web(*this, m_options.webPort, m_options.patchFolder) {
    readTables();
}

Server::~Server() {
    stop();
}

void Server::wake() {
    ::eventfd_write(m_wake, 1);
}

void Server::stop() {
    const std::lock_guard guard(m_postedMutex);
    // Set under the mutex, so that no post can slip a task in after the queue is cleared. A
    // dropped task breaks its promise, and whoever waits on the future gets an exception instead
    // of waiting for ever.
    m_isStopped = true;
    m_posted.clear();
    wake();
}

std::future<void> Server::post(std::function<void()> work) {
    std::packaged_task<void()> task(std::move(work));
    std::future<void> done = task.get_future();
    const std::lock_guard guard(m_postedMutex);
    if (!m_isStopped) {
        m_posted.push_back(std::move(task));
        wake();
    }
    return done;
}

void Server::doPostedWork() {
    std::unique_lock guard(m_postedMutex);
    // The tasks are taken out under the lock but run without it, so a task may itself call post or
    // stop without a deadlock. What it posts is done in the next round.
    auto posted = std::exchange(m_posted, {});
    guard.unlock();
    for (auto &task : posted)
        task();
}

// Who can't be answered would call without an end, and keep the loop awake.
void Server::sendCallerAway(Gate &gate) {
    // Giving up the spare frees a descriptor for accept4 to use. The next reset closes the caller,
    // and the last takes the spare back for another time.
    m_spare.reset();
    m_spare.reset(::accept4(gate.socket(), nullptr, nullptr, SOCK_CLOEXEC));
    m_spare.reset();
    m_spare.reset(::eventfd(0, EFD_CLOEXEC));
}

void Server::accept(Gate &gate) {
    const int socket = ::accept4(gate.socket(), nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (socket < 0) {
        if (errno == EMFILE || errno == ENFILE)
            sendCallerAway(gate);
        return;
    }
    const int on = 1;
    ::setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    m_sessions.emplace_back(*this, gate.faults, socket);
}

bool Server::serve(int milliseconds) {
    bool wasBusy = false;
    for (Session &session : m_sessions)
        wasBusy |= session.passTime();

    // Results are matched by position: the wake descriptor, the two gates, then the sessions in
    // their order. So m_sessions must not grow or shrink until the loop over them is done, which
    // is why erasing and accepting come after it.
    std::vector<pollfd> waiting{{.fd = m_wake, .events = POLLIN}};
    for (Gate *gate : {&login, &game}) {
        gate->listen(!gate->faults.refuse);
        // poll skips a negative descriptor and reports nothing for it, so a closed gate still
        // keeps its place.
        waiting.push_back({.fd = gate->faults.refuse ? -1 : gate->socket(), .events = POLLIN});
    }
    // A session that is behind isn't read from, so a client that doesn't take its answers can't
    // pile up more of them.
    for (const Session &session : m_sessions)
        waiting.push_back({.fd = session.socket(),
                           .events = short((session.isBehind() ? 0 : POLLIN) | (session.hasToSend() ? POLLOUT : 0))});
    wasBusy |= ::poll(waiting.data(), waiting.size(), wasBusy ? 0 : milliseconds) != 0;

    auto ready = waiting.begin();
    if (ready++->revents) {
        eventfd_t calls;
        ::eventfd_read(m_wake, &calls);
        doPostedWork();
    }
    const auto gates = ready;
    ready += 2;
    for (Session &session : m_sessions) {
        const int events = ready++->revents;
        // A hang-up or an error goes to receive as well, where recv tells what happened and the
        // session is marked closed.
        if (events & (POLLIN | POLLHUP | POLLERR))
            session.receive();
        if (events & POLLOUT && session.isOpen()) {
            session.flush();
            if (session.isOpen()) // what had to wait until the client reads
                session.answerArrived();
        }
    }
    std::erase_if(m_sessions, [](const Session &session) { return !session.isOpen(); });
    if (gates[0].revents)
        accept(login);
    if (gates[1].revents)
        accept(game);
    return wasBusy;
}

void Server::run(const std::function<void()> &afterRound) {
    // With a held clock or no sessions nothing falls due by itself, so poll waits without a limit
    // until a socket or wake calls. Otherwise the clock is looked at five times a second.
    constexpr int kUntilWoken = -1, kGlanceAtTheClock = 200;
    while (!m_isStopped) {
        serve(clock.isHeld() || m_sessions.empty() ? kUntilWoken : kGlanceAtTheClock);
        afterRound();
    }
}

// A file's name holds nothing but letters and digits, whatever the account is called.
static std::string fileName(const std::string &account) {
    std::string name;
    for (const unsigned char c : account) {
        // Room for a percent sign, two hex digits and the end: "a_b" becomes "a%5Fb". The percent
        // sign is itself replaced, so two accounts can't come to share a file. The character is
        // unsigned because isalnum must not be given a negative value.
        char code[4] = {char(c)};
        if (!std::isalnum(c))
            std::snprintf(code, sizeof code, "%%%02X", c);
        name += code;
    }
    return name;
}

std::shared_ptr<Player> Server::player(const std::string &account, int serverId) {
    const std::string file = m_options.folder + "/" + fileName(account) + "-" + std::to_string(serverId) + ".json";
    const auto known = m_players.find(file);
    if (known != m_players.end())
        return known->second;
    const auto player = std::make_shared<Player>(Player::Seat{account, serverId, file}, clock,
                                                 m_options.seed.value_or(std::random_device()()));
    return m_players[file] = player;
}

// Being in the game isn't enough, since a player stays in m_players when his connection is gone.
// The pointers stay good because that map owns the players.
std::vector<Player *> Server::playersInGame() {
    std::vector<Player *> players;
    for (const auto &[file, player] : m_players)
        if (player->isInGame() &&
            std::ranges::any_of(m_sessions, [&](const Session &session) { return session.isOf(*player); }))
            players.push_back(player.get());
    return players;
}

} // namespace standin
