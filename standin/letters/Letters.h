#pragma once

#include <cstdint>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

namespace standin {

struct Reward {
    int kind = 0;
    int id = 0;
    int count = 0;

    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Reward, kind, id, count)
};

// The player's mail box.
struct Letters {
    static constexpr const char *kName = "letters";

    struct Letter {
        std::uint64_t id = 0;
        std::string title;
        std::string text;
        std::vector<Reward> rewards; // at most five
        std::int64_t time = 0;
        bool isReceived = false;

        NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Letter, id, title, text, rewards, time, isReceived)
    };

    std::vector<Letter> all;

    void add(std::int64_t now, const std::string &title, const std::string &text, const std::vector<Reward> &rewards);

    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Letters, all)
};

} // namespace standin
