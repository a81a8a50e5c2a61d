#pragma once

#include <array>
#include <nlohmann/json.hpp>

namespace standin {

class Player;

// What the carnival of a role's first seven days and the limited activities count, by the kinds of the table SevenDay.
struct Events {
    static constexpr const char *kName = "events";
    static constexpr int kKinds = 21;

    std::array<int, kKinds> carnival{}; // each kind from its own day on
    std::array<int, kKinds> limited{};

    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Events, carnival, limited)
};

enum EventKind { StaminaPurchases = 5, DiamondsSpent = 12 };
void countForEvents(Player &player, EventKind kind, int amount);

} // namespace standin
