#include "standin/Player.h"

#include <cstdio>
#include <filesystem>
#include <fstream>

namespace standin {

Player::Player(std::string file, const Clock &clock, std::uint64_t seed)
    : m_file(std::move(file)), m_clock(clock), m_seed(seed) {
    if (!std::filesystem::exists(m_file))
        return;
    std::ifstream stream(m_file);
    nlohmann::json saved = nlohmann::json::parse(stream, nullptr, false);
    if (saved.is_object()) {
        m_saved = std::move(saved);
        return;
    }
    std::filesystem::rename(m_file, m_file + ".damaged");
    std::printf("%s is damaged; it is put aside, and the player starts anew\n", m_file.c_str());
}

Moment Player::now() {
    return Moment(m_clock.seconds());
}

void Player::later(double seconds, std::function<void(Player &)> what) {
    m_later.emplace(m_clock.seconds() + seconds, std::move(what));
}

bool Player::runWhatIsDue() {
    const auto isDue = [this] { return !m_later.empty() && m_later.begin()->first <= m_clock.seconds(); };
    if (!isDue())
        return false;
    while (isDue())
        m_later.extract(m_later.begin()).mapped()(*this);
    save();
    return true;
}

void Player::save() {
    nlohmann::json now = m_saved;
    for (const auto &[name, kept] : m_parts)
        kept->save(now);
    if (now == m_saved)
        return;
    m_saved = std::move(now);
    const std::string beside = m_file + ".new";
    if (std::ofstream(beside) << m_saved.dump(2) << std::flush)
        std::filesystem::rename(beside, m_file);
    else
        std::printf("%s can't be written; what happens now is forgotten at the end\n", m_file.c_str());
}

} // namespace standin
