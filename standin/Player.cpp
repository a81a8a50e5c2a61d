#include "standin/Player.h"

#include "standin/Hooks.h"
#include "standin/MessageNames.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

namespace standin {

namespace {

struct World {
    int clockOffset = 0;
    std::uint64_t chance = 0;

    REMEMBERED(World, clockOffset, chance)
};

} // namespace

struct Player::File {
    nlohmann::json state = nlohmann::json::object(); // also of the parts that nobody has asked for
    nlohmann::json written;
    bool hasComplained = false;

    nlohmann::json &placeOf(const Kept &part) {
        return part.section() ? state[part.section()][part.name()] : state[part.name()];
    }
};

Player::Player(Seat seat, const Clock &clock, std::uint64_t seed)
    : m_seat(std::move(seat)), m_clock(clock), m_file(std::make_unique<File>()) {
    read();
    if (!m_file->state.contains(World::kName))
        part<World>().chance = seed;
}

Player::~Player() = default;

// --- The file

void Player::read() {
    std::ifstream stream(m_seat.file);
    if (!stream)
        return;
    const nlohmann::json saved = nlohmann::json::parse(stream, nullptr, false);
    if (saved.is_object()) {
        m_file->state = m_file->written = saved;
        return;
    }
    std::error_code ignored;
    std::filesystem::rename(m_seat.file, m_seat.file + ".damaged", ignored);
    std::printf("%s is damaged; it is put aside, and the player starts anew\n", m_seat.file.c_str());
}

void Player::save() {
    storeParts();
    if (m_file->state == m_file->written)
        return;
    m_file->written = m_file->state;
    const std::string beside = m_seat.file + ".new";
    const std::string text = m_file->state.dump(2, ' ', false, nlohmann::json::error_handler_t::replace);
    if (std::ofstream(beside) << text << std::flush && std::rename(beside.c_str(), m_seat.file.c_str()) == 0)
        return;
    if (!std::exchange(m_file->hasComplained, true))
        std::printf("%s can't be written; what happens now is forgotten at the end\n", m_seat.file.c_str());
}

void Player::load(Kept &part) {
    part.reset();
    part.transfer(FilePlace::toRead(m_file->placeOf(part)));
}

void Player::storeParts() {
    for (const auto &[name, part] : m_parts)
        part->transfer(FilePlace::toWrite(m_file->placeOf(*part) = nullptr));
}

void Player::loadParts() {
    for (const auto &[name, part] : m_parts)
        load(*part);
}

void Player::forget(const char *section) {
    storeParts();
    m_file->state.erase(section);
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
    const auto takeBack = [this, state = m_file->state, later = m_later, told = m_outbox] {
        m_file->state = state;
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

int Player::secondsUntil(Moment &awaited, int interval) {
    awaited = std::min(awaited, now() + interval);
    return secondsUntil(awaited);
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
