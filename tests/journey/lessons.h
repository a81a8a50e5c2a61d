#pragma once

#include "Classes/UI/Guide/NoviceGuide.h"
#include "standin/Replies.h"
#include "standin/Tables.h"
#include "standin/shared/Bag.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Levels.h"
#include "standin/shared/Missions.h"
#include "standin/shared/Role.h"
#include "tests/journey/kit/Guide.h"

// What the journeys of the novice guide share.

// The server alone plays the missions that lead to a level: each once, and the last again where the next is shut. So
// the player has what a plain one has by then. He is on the home page afterwards.
inline Script risesTo(Traveller &traveller, int level) {
    using namespace standin;
    co_await traveller.findsChanged([level](Player &player) {
        const auto ask = [&](standin::MessageName name, const Payload &request) {
            follow(Replies::find(name)->rule, player, Fields(request.str()));
        };
        for (int left = 100; left > 0 && player.part<Role>().level < level; --left) {
            const Missions &missions = player.part<Missions>();
            const bool isShut = table("MissionBaseData").at(missions.current).at("kind", 3) > player.part<Role>().level;
            const int mission = isShut ? missions.stars.rbegin()->first : missions.current;
            addStamina(player, 6);
            ask(standin::kMissionStart, Payload().i32(mission));
            ask(standin::kMissionResult, Payload().i32(mission).u8(1).u8(3));
        }
    });
}

// The hero of the first summons, who takes the lessons.
inline const standin::Hero &pupil(Traveller &traveller) {
    return traveller.serversPlayer().part<standin::Heroes>().all.at(1);
}

// As one who has come so far before.
inline Script beginsAt(Traveller &traveller, int step) {
    saveGuideIdToServer(step);
    co_await traveller.signsInAnew();
}
