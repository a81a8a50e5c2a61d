/*
 * Surrounds one journey with a held clock, seeded chance, folders of its own, and servers whose
 * ports are written into a copy of the package made mostly of links. The constructor sets all this
 * up, and the destructor saves the time for a later journey in the same folder. In between, client
 * and servers share one clock, which advance moves for both, and settle lets the servers work
 * until the line is quiet.
 */
#include "tests/journey/kit/World.h"

#include "Classes/NetWork/NetTcpUnit.h"
#include "Classes/NetWork/ServerConnections.h"
#include "platform/Chance.h"
#include "platform/Clock.h"
#include "platform/Errand.h"
#include "platform/Folders.h"
#include "platform/Settings.h"
#include "platform/SoundDevice.h"
#include "tests/support/isLineAtRest.h"

#include <chrono>
#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

// Where the last journey in this folder has left off, or at the first noon.
static std::time_t beginning(const std::string &folder) {
    // One second after the time saved, so the new journey never begins at the very moment the last
    // one ended. Without a readable clock file it begins at noon, local time; months count from 0,
    // so 5 is June.
    if (std::time_t left = 0; std::ifstream(folder + "clock") >> left)
        return left + 1;
    std::tm noon{.tm_hour = 12, .tm_mday = 11, .tm_mon = 5, .tm_year = 2025 - 1900, .tm_isdst = -1};
    return std::mktime(&noon);
}

World::World(const std::string &folder, unsigned seed)
    : server({.folder = folder + "servers", .heldAt = beginning(folder), .seed = seed}), m_folder(folder) {
    platform::Clock::hold(beginning(folder) * 1'000'000);
    platform::Chance::seed(seed);
    platform::SoundDevice::hold(); // nobody listens, so nothing is mixed
    platform::Folders::setWritable(folder + "client");
    platform::Settings::setText("ChannelPayURL", "http://127.0.0.1:" + std::to_string(server.webPort()) + "/pay");
    // Comes last, because the servers must already have their ports for the package to name them.
    makePackage(folder + "package/");
}

World::~World() {
    std::ofstream(m_folder + "clock") << platform::Clock::seconds();
}

static void linkEntries(const fs::path &from, const fs::path &to) {
    // Removing a link leaves its target alone, so an earlier package can be cleared without harm
    // to the real one.
    fs::remove_all(to);
    fs::create_directory(to);
    for (const fs::directory_entry &entry : fs::directory_iterator(from))
        fs::create_symlink(entry.path(), to / entry.path().filename());
}

// The link becomes a file of its own.
static void changePort(const fs::path &file, const std::string &before, int usual, int port) {
    std::ifstream linked(file);
    std::string text(std::istreambuf_iterator<char>(linked), {});
    const std::string from = before + std::to_string(usual), to = before + std::to_string(port);
    // The search goes on behind the text just put in, so a new port that begins with the old
    // digits isn't replaced again.
    for (std::size_t at = text.find(from); at != text.npos; at = text.find(from, at + to.size()))
        text.replace(at, from.size(), to);
    // The link must go before the file is written, or the writing would pass through it into the
    // real package.
    fs::remove(file);
    std::ofstream(file) << text;
}

// Links to the real one, but for the two files that name ports.
void World::makePackage(const std::string &folder) {
    const std::string real = platform::Folders::package();
    linkEntries(real, folder);
    // The call before made this folder a single link. Here that is replaced by a real folder of
    // links, so that its config.json can be changed alone.
    linkEntries(real + "localization", folder + "localization");
    changePort(folder + "app_internal.json", "127.0.0.1:", 9080, server.webPort());
    changePort(folder + "localization/config.json", "\"Port\": ", 9001, server.login.port());
    platform::Folders::setPackage(folder);
}

void World::advance(double seconds) {
    // Rounded once to whole microseconds, so that both clocks move by the same amount.
    const std::int64_t microseconds = std::llround(seconds * 1e6);
    platform::Clock::advance(microseconds);
    server.clock.advance(double(microseconds) / 1e6);
}

bool World::serve(int milliseconds) {
    const auto threadsTime = [] {
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
    };
    // The thread's processor time, so what serve spends asleep isn't counted.
    const double before = threadsTime();
    const bool hasServed = server.serve(milliseconds);
    s_serversTime += threadsTime() - before;
    return hasServed;
}

bool World::settle(bool waitsForErrands) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
    // The first round doesn't wait; later ones may take a millisecond each. The limit is two
    // minutes of real time, as the game's clock is held.
    for (int milliseconds = 0; std::chrono::steady_clock::now() < end; milliseconds = 1) {
        // Asked first: an errand's last act may leave work for the servers.
        const bool hasErrands = waitsForErrands && platform::Errand::isAnyUnderWay();
        const bool hasServed = serve(milliseconds);
        m_wasActive |= hasServed;
        if (hasErrands || hasServed || !isLineAtRest(*g_pNetTcpUnit, server))
            continue;
        const int errands = platform::Errand::begun();
        // Errands begun since the last settling count as activity even if they are already over,
        // and so do bytes that the game hasn't read yet.
        m_wasActive |= std::exchange(m_errands, errands) != errands || g_pNetTcpUnit->hasUnread();
        return true;
    }
    return false;
}
