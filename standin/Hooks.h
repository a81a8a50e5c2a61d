#pragma once

#include <vector>

namespace standin {

class Payload;
class Player;

// A moment at which every theme may have something to do. A static one beside the function is all it takes:
//     static const OnTheWayIn s_onTheWayIn(sendCarnival, sendLimitedActivities);
// Those of one file run in its order; between files no order is promised.
template <class Occasion, class... Details>
class Hook {
public:
    using Function = void (*)(Player &player, Details... details);

    template <class... Functions>
    explicit Hook(Functions... added) {
        (functions().push_back(added), ...);
    }

    static void run(Player &player, Details... details) {
        for (const Function function : functions())
            function(player, details...);
    }

private:
    static std::vector<Function> &functions() {
        static std::vector<Function> s_functions;
        return s_functions;
    }
};

// What lies behind a role when it is made: nothing, a few evenings, or nearly everything.
enum class Start { newcomer, levelNine, veteran };

// A role is made. Its level, purse, heroes, bag and missions are there already.
using RoleBegins = Hook<struct RoleBeginsOccasion, Start>;

// Only a sign-in begins a day or a week, before anything is sent. While the old one ends, its Daily or Weekly parts can
// still be read; when the new one begins, they are fresh. A role's first day begins too.
using DayEnds = Hook<struct DayEndsOccasion>;
using DayBegins = Hook<struct DayBeginsOccasion>;
using WeekEnds = Hook<struct WeekEndsOccasion>;
using WeekBegins = Hook<struct WeekBeginsOccasion>;

// The player record is written: `record.at(196).u8(entries)`.
using RecordFields = Hook<struct RecordFieldsOccasion, Payload &>;

// What he is told between his belongings and the door, and behind it.
using OnTheWayIn = Hook<struct OnTheWayInOccasion>;
using OnceInside = Hook<struct OnceInsideOccasion>;

// He is in the game, and his clock has moved, by a second or by hours; also after each of his requests.
using TimePasses = Hook<struct TimePassesOccasion>;

} // namespace standin
