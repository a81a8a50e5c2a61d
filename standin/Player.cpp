/*
 * Keeps a player's state as one JSON object, from which the parts are loaded and into which
 * storeParts writes them before the object is copied, compared or cut. An action run by act is
 * saved, or taken back when it throws. Messages gather in an outbox, and delayed actions in a
 * queue that passTime works off while the player is in the game.
 */
#include "standin/Player.h"

#include "standin/Hooks.h"
#include "standin/MessageNames.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <unistd.h>

namespace standin {

namespace {

// The player's own shift against the shared clock, and the state of his dice; both are kept with
// him.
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

    // Parts with a section lie one level deeper, which lets forget drop them all with one erase.
    nlohmann::json &placeOf(const Kept &part) {
        return part.section() ? state[part.section()][part.name()] : state[part.name()];
    }
};

Player::Player(Seat seat, const Clock &clock, std::uint64_t seed)
    : m_seat(std::move(seat)), m_clock(clock), m_file(std::make_unique<File>()) {
    read();
    // The seed counts only for a player without a kept World; otherwise his dice go on where they
    // stopped.
    if (!m_file->state.contains(World::kName))
        part<World>().chance = seed;
}

Player::~Player() = default;

// --- The file

namespace {

bool isThere(const std::string &file) { // also where it can't be read
    std::error_code ignored;
    return std::filesystem::exists(std::filesystem::symlink_status(file, ignored));
}

std::string nameForDamaged(const std::string &file) {
    std::string name = file + ".damaged";
    for (int number = 2; isThere(name); ++number)
        name = file + ".damaged" + std::to_string(number);
    return name;
}

// When this returns it is on the disk, whole; a failure leaves the old one.
bool replaceFile(const std::string &path, const std::string &text) {
    const std::string beside = path + ".new";
    std::FILE *file = std::fopen(beside.c_str(), "we");
    // The bytes must be on the disk before the rename gives them the old file's name.
    const bool isWritten = file && std::fwrite(text.data(), 1, text.size(), file) == text.size() &&
                           std::fflush(file) == 0 && ::fsync(::fileno(file)) == 0;
    // fclose comes before isWritten, so that the file is closed after a failed write too.
    return file && std::fclose(file) == 0 && isWritten && std::rename(beside.c_str(), path.c_str()) == 0;
}

} // namespace

// What can't be read now may be whole: a new role must not take its place.
void Player::read() {
    if (!isThere(m_seat.file))
        return;
    std::ifstream stream(m_seat.file);
    if (!stream || !std::filesystem::is_regular_file(m_seat.file))
        throw std::runtime_error(m_seat.file + " can't be read");
    const nlohmann::json saved = nlohmann::json::parse(stream, nullptr, false);
    if (saved.is_object()) {
        // Both copies start equal, so a save without changes writes nothing.
        m_file->state = m_file->written = saved;
        return;
    }
    const std::string aside = nameForDamaged(m_seat.file);
    std::filesystem::rename(m_seat.file, aside);
    std::printf("%s is damaged; it is kept as %s, and the player starts anew\n", m_seat.file.c_str(), aside.c_str());
}

void Player::save() {
    storeParts();
    if (m_file->state == m_file->written)
        return;
    m_file->written = m_file->state;
    if (replaceFile(m_seat.file, m_file->state.dump(2, ' ', false, nlohmann::json::error_handler_t::replace)))
        return;
    if (!std::exchange(m_file->hasComplained, true))
        std::printf("%s can't be written; what happens now is forgotten at the end\n", m_seat.file.c_str());
}

void Player::load(Kept &part) {
    part.reset();
    try {
        part.transfer(FilePlace::toRead(m_file->placeOf(part)));
    } catch (const nlohmann::json::exception &error) {
        throw std::runtime_error(m_seat.file + ", " + part.name() + ": " + error.what());
    }
}

void Player::storeParts() {
    // Set to null first, so that nothing of a part's former JSON stays behind.
    for (const auto &[name, part] : m_parts)
        part->transfer(FilePlace::toWrite(m_file->placeOf(*part) = nullptr));
}

void Player::loadParts() {
    for (const auto &[name, part] : m_parts)
        load(*part);
}

void Player::forget(const char *section) {
    // Without this, loadParts would put the parts outside the section back to their last stored
    // values.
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
    // The copy below is taken from the JSON, so changes still held in the parts must be in it
    // first.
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
        // Taken back before the error is sent, because this replaces the outbox and would lose the
        // message.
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
    // Pulls a moment that is too far off back to one interval from now, and leaves it so for the
    // caller: 500 seconds ahead with an interval of 300 becomes 300.
    awaited = std::min(awaited, now() + interval);
    return secondsUntil(awaited);
}

void Player::moveClock(int seconds) {
    part<World>().clockOffset += seconds;
}

void Player::later(double seconds, Action what) {
    // Measured on the shared clock, so moveClock doesn't bring it nearer.
    m_later.emplace(m_clock.seconds() + seconds, std::move(what));
}

void Player::passTime() {
    if (!m_isInGame)
        return;
    // The entry leaves the queue before it runs, so an action may add others, and one that is
    // refused isn't put back.
    while (!m_later.empty() && m_later.begin()->first <= m_clock.seconds())
        act(m_later.extract(m_later.begin()).mapped());
    // now() counts whole seconds, so several calls within one second run TimePasses once.
    if (std::exchange(m_lastTick, now()) != now())
        act(TimePasses::run);
}

// SplitMix64, because all its state is one number.
int Player::roll(int sides) {
    if (sides <= 0)
        throw std::invalid_argument("a die without sides");
    // The state lies in World, so act takes back the rolls of a refused request too. The result is
    // from 0 to sides - 1.
    std::uint64_t mixed = part<World>().chance += 0x9E3779B97F4A7C15;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    return int((mixed ^ mixed >> 31) % sides);
}

} // namespace standin
