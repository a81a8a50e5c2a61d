#pragma once

#include "standin/Clock.h"

#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>

namespace standin {

// What one player has on one game server, kept in a file between runs. It is made of parts, which belong to the files
// of replies: a struct with a name and its members,
//     struct Purse {
//         static constexpr const char *kName = "purse";
//         int gold = 1000;
//         NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Purse, gold)
//     };
// is all there is to do; `player.part<Purse>().gold -= 10` is remembered.
class Player {
public:
    Player(std::string file, const Clock &clock, std::uint64_t seed); // the seed counts while the file has none

    Moment now();
    // Something that the world does in a while. It waits while the player is away, and isn't kept in the file.
    void later(double seconds, std::function<void(Player &)> what);
    bool runWhatIsDue(); // whether there was any

    template <class Part>
    Part &part() {
        std::unique_ptr<Kept> &kept = m_parts[Part::kName];
        if (!kept)
            kept = std::make_unique<KeptPart<Part>>(m_saved);
        return static_cast<KeptPart<Part> &>(*kept).part;
    }

    void save(); // when something has changed

private:
    struct Kept {
        virtual ~Kept() = default;
        virtual void save(nlohmann::json &file) const = 0;
    };
    template <class Part>
    struct KeptPart : Kept {
        Part part;

        explicit KeptPart(const nlohmann::json &file) : part(file.value(Part::kName, Part())) {}
        void save(nlohmann::json &file) const override { file[Part::kName] = part; }
    };

    std::string m_file;
    const Clock &m_clock;
    [[maybe_unused]] std::uint64_t m_seed;
    std::multimap<double, std::function<void(Player &)>> m_later;
    nlohmann::json m_saved = nlohmann::json::object();
    std::map<std::string, std::unique_ptr<Kept>> m_parts;
};

} // namespace standin
