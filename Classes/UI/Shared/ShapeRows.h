#pragma once

#include "Classes/Data/Tables/Rewards.h"
#include "Classes/UI/Shared/CShapeLayer.h"
#include "Classes/UI/Shared/ListRow.h"

#include <cstdint>
#include <vector>

// The rows that a CListShape can show, as data. Pictures are whole paths.

namespace Dunmarrow {

struct SMissionBaseData;

// Something to reach, and what it brings.
struct ClaimRow {
    static constexpr const char *kLayout = "json/shape_claim_row.json";

    std::string picture; // of 100; may be empty
    std::string title;
    std::string text;
    std::int64_t done = 0, aim = 0;   // told on the way and beside "Go"; a locked row's aim is the level that opens it
    std::vector<SRewardItem> rewards; // up to five; those of kind 0 are left out
    int vipLevel = 0;                 // on a badge
    ClaimState state = ClaimState::None;
    Verb verb{};         // of Go and Ready; without a word it says "Go" or "Claim"
    std::string opens{}; // what a locked row waits for, if not for a level
};

// A battle to choose.
struct StageRow {
    static constexpr const char *kLayout = "json/shape_stage_row.json";
    static constexpr int kNoStars = -1;

    // Name, enemy, rewards, energy and level from the table; stars and attempts left from what the player has done.
    static StageRow ofMission(const SMissionBaseData &mission, int number);
    void setAttempts(int left, int daily);

    int number = 0;
    std::string name;
    int enemy = 0; // a monster's model
    int stars = kNoStars;
    std::vector<SRewardItem> rewards; // up to seven, without counts
    int each = 0;                     // how many fall of each, told behind them; 0 isn't
    Fact fact;
    int staminaCost = 0;
    int level = 0;         // below it the row is locked, and a tap says so;
    bool isReached = true; // likewise when those before it are still to be won
    bool isLatest = false; // its button is golden
    Verb fight;            // without a word it says "Fight"
    Verb first, second;    // to the left of it
};

// The model of who leads the last wave; without a leader, of the first in it. 0 is nobody.
int enemyOf(const SMissionBaseData &mission);
void showEnemy(orvel2d::ui::ImageView *figure, int model);

// A way to another screen.
struct DoorRow {
    static constexpr const char *kLayout = "json/shape_door_row.json";

    std::string picture; // 736x200, with corners of 24
    std::string name;
    std::string line;
    int level = 0; // below it the door is grey, and a tap says so
    Verb enter;    // a tap anywhere does it; without a word it says "Enter"
};

struct RankRow {
    static constexpr const char *kLayout = "json/shape_rank_row.json";

    int place = 0; // 0: none yet
    int gender = 0;
    std::string name;
    int level = 0;
    std::string value;
    bool isOwn = false;
    std::string caption{};          // above the value
    std::function<void()> onHead{}; // the portrait is tapped
};

void showRow(ListRow &row, const ClaimRow &claim);
void showRow(ListRow &row, const StageRow &stage);
void showRow(ListRow &row, const DoorRow &door);
void showRow(ListRow &row, const RankRow &rank);
void showRank(orvel2d::ui::Widget *rankrow, const RankRow &rank);

} // namespace Dunmarrow
