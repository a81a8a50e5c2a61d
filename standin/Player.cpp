#include "standin/Player.h"

#include "standin/Hooks.h"
#include "standin/MessageNames.h"

#include <cstdio>
#include <filesystem>
#include <fstream>

namespace standin {

namespace {

struct World {
    int clockOffset = 0;
    std::uint64_t chance = 0;

    REMEMBERED(World, clockOffset, chance)
};

} // namespace

Player::Player(Seat seat, const Clock &clock, std::uint64_t seed) : m_seat(std::move(seat)), m_clock(clock) {
    read();
    if (!m_state.contains(World::kName))
        part<World>().chance = seed;
}

// --- The file

void Player::read() {
    std::ifstream stream(m_seat.file);
    if (!stream)
        return;
    const nlohmann::json saved = nlohmann::json::parse(stream, nullptr, false);
    if (saved.is_object()) {
        m_state = m_written = saved;
        return;
    }
    std::error_code ignored;
    std::filesystem::rename(m_seat.file, m_seat.file + ".damaged", ignored);
    std::printf("%s is damaged; it is put aside, and the player starts anew\n", m_seat.file.c_str());
}

void Player::save() {
    storeParts();
    if (m_state == m_written)
        return;
    m_written = m_state;
    const std::string beside = m_seat.file + ".new";
    const std::string text = m_state.dump(2, ' ', false, nlohmann::json::error_handler_t::replace);
    if (std::ofstream(beside) << text << std::flush && std::rename(beside.c_str(), m_seat.file.c_str()) == 0)
        return;
    if (!std::exchange(m_hasComplained, true))
        std::printf("%s can't be written; what happens now is forgotten at the end\n", m_seat.file.c_str());
}

void Player::storeParts() {
    for (const auto &[name, kept] : m_parts)
        kept->store(m_state);
}

void Player::loadParts() {
    for (const auto &[name, kept] : m_parts)
        kept->load(m_state);
}

void Player::forget(const char *section) {
    storeParts();
    m_state.erase(section);
    loadParts();
}

// --- What happens

void Player::send(MessageName name, const Payload &payload) {
    if (payload.str().size() > Payload::kMostBytes)
        throw std::length_error(std::to_string(name.type) + "/" + std::to_string(name.id) + " is too long");
    m_outbox.push_back({name, payload});
}

void Player::act(const Action &what) {
    storeParts();
    const auto takeBack = [this, state = m_state, later = m_later, told = m_outbox] {
        m_state = state;
        loadParts();
        m_later = later;
        m_outbox = told;
    };
    try {
        what(*this);
    } catch (const Refused &refused) {
        takeBack();
        send(kServerError, Payload().i32(int(refused.why)));
    } catch (...) {
        takeBack();
        throw;
    }
    save();
}

void Player::leaveGame() {
    m_isInGame = false;
    m_later.clear();
    m_outbox.clear();
}

// --- Time and chance

Moment Player::now() {
    return Moment(m_clock.seconds()) + part<World>().clockOffset;
}

int Player::secondsUntil(Moment moment) {
    return int(std::max<Moment>(moment - now(), 0));
}

void Player::moveClock(int seconds) {
    part<World>().clockOffset += seconds;
}

void Player::later(double seconds, Action what) {
    m_later.emplace(m_clock.seconds() + seconds, std::move(what));
}

void Player::passTime() {
    if (!m_isInGame)
        return;
    while (!m_later.empty() && m_later.begin()->first <= m_clock.seconds())
        act(m_later.extract(m_later.begin()).mapped());
    if (std::exchange(m_lastTick, now()) != now())
        act(TimePasses::run);
}

// SplitMix64, because all its state is one number.
int Player::roll(int sides) {
    if (sides <= 0)
        throw std::invalid_argument("a die without sides");
    std::uint64_t mixed = part<World>().chance += 0x9E3779B97F4A7C15;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    return int((mixed ^ mixed >> 31) % sides);
}

} // namespace standin
