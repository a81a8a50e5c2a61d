#pragma once

#include "standin/shared/Reward.h"
#include "tests/journey/kit/Chores.h"

#include <map>

// A player who works his way along the map. He fights the next mission, ordinary or elite, when his level allows it;
// else, and after a defeat, he fights again what he has won, until the day's attempts are used up; then he comes back
// the next day. In between he makes his team stronger with all that he has.
//
// The plain one takes what missions give and the free summons. The keen one also claims achievements and the rewards
// for stars, spends his diamonds on gold and summons, and goes back for souls, and after a defeat for what evolves his
// heroes. The hasty one is a plain one who sweeps whatever he can, until energy and food are gone.
class Campaign {
public:
    enum class Temper { plain, keen, hasty };

    struct Battle {
        int mission;
        int stars; // 0: lost
        double seconds;
        int level; // the player's, afterwards
    };
    struct FirstTime {
        int opened = 0; // after so many battles
        std::optional<int> battlesLater = {};
        bool wasGuided = false;
    };

    Campaign(Traveller &traveller, Temper temper) : m_traveller(traveller), m_temper(temper) {}

    Script playsUntil(std::function<bool()> isEnough);
    Script playsUntilWon(int mission);

    const std::vector<Battle> &battles() const { return m_battles; }
    const auto &firstTimes() const { return m_firstTimes; }  // of the ways to grow that are open
    double secondsWaited() const { return m_secondsWaited; } // for energy

    // Those of the opening with its lessons, of the battles and of waiting, and 20 s for all else that belongs to each
    // battle.
    double minutesPlayed() const;

    std::function<void(const Battle &)> onBattle;

private:
    Script seesToHisTeam();
    void noteFirstTimes(bool isAfterTheGuide);
    Script sweeps();
    Script eats(int needed); // until he has so much energy, or no food
    Script findsEnergy(int needed);
    Script fights(int mission);

    int chooseMission();
    bool isWorthATry(int mission);
    bool hasAttemptsAt(int mission);
    int missionThatGives(standin::Kind kind, bool (*isWanted)(int id));
    int bestMissionWon(int stars = 1);
    int starsOf(int mission);

    Traveller &m_traveller;
    Temper m_temper;
    std::vector<Battle> m_battles;
    std::map<int, int> m_powerAtDefeat; // by missions
    std::map<chores::Growth, FirstTime> m_firstTimes;
    double m_secondsOfOpening = 0;
    double m_secondsWaited = 0;
};
