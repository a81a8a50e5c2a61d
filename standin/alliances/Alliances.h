#pragma once

#include "standin/Player.h"
#include "standin/Tables.h"
#include "standin/shared/Role.h"

namespace standin {

enum class Position { Leader = 1, ViceLeader, Member };
enum class JoinMode { AtOnce = 1, ByApplication };

struct Member {
    std::uint64_t id = 0; // of the player's role, or of one of the others
    Position position = Position::Member;
    int donated = 0;

    REMEMBERED(Member, id, position, donated)
};

struct Alliance {
    static constexpr int kNameWidth = 27;
    static constexpr int kPointsOfAMember = 60; // that each of the others brings a day

    int id = 0;
    std::string name;
    std::string notice;
    int emblem = 0;
    int level = 1;
    int experience = 0; // since its last level
    int points = 0;     // today
    JoinMode joinMode = JoinMode::ByApplication;
    std::vector<Member> members;
    std::vector<std::uint64_t> applicants; // of the others
    Moment admitsPlayerAt = 0;             // 0: he hasn't applied

    const TableRow &row() const { return table("AllianceLVL").at(level); }
    Member &member(std::uint64_t memberId); // or refuses

    REMEMBERED(Alliance, id, name, notice, emblem, level, experience, points, joinMode, members, applicants,
               admitsPlayerAt)
};

// All in the player's world: two that the others lead, and those that he has founded.
struct Alliances {
    static std::vector<Alliance> firstOnes();

    std::vector<Alliance> all = firstOnes();
    int lastId = int(all.size());

    Alliance &withId(int id); // or refuses

    REMEMBERED(Alliances, all, lastId)
};

// The donation points lie in the purse.
struct Membership {
    int allianceId = 0;                 // 0: in none
    std::vector<std::uint64_t> toApply; // the others who will ask to join the one that he has founded
    Moment nextApplication = 0;

    REMEMBERED(Membership, allianceId, toApply, nextApplication)
};

struct AllianceDay : Daily {
    int donations = 0;
    int boxesOpened = 0; // a bit for each

    REMEMBERED(AllianceDay, donations, boxesOpened)
};

// Both refuse a player who is in none.
Alliance &ownAlliance(Player &player);
Member &ownMember(Player &player);

std::vector<std::uint64_t> fellowsOf(Player &player); // the other members of his alliance

// For the rules of this folder.
enum Change { kGoes, kComes };
Payload applicantRecord(Player &player, std::uint64_t id);
void sendAllianceRecord(Player &player);
void sendAlliance(Player &player);                 // its record, and its people
void admitOther(Player &player, std::uint64_t id); // to the player's alliance; he is told

} // namespace standin
