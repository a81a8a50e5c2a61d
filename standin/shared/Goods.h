#pragma once

namespace standin {

// The rows of the tables that the rules name themselves.

enum ItemId : int {
    kButteredBread = 101,
    kYesterdaysStew = 102,
    kForgottenParcel = 111,
    kEncoreTicket = 201, // for promotions
    kSiftedSawdust = 301,
    kSpareCog = 302,
    kTideTable = 401,
    kScorchedScript = 411,
    kWrenFeather = 421,
};

// A line of heroes goes by the id of its first form.
enum HeroLine : int {
    kTilda = 10101,
    kOrrin = 10201,
    kHob = 10301,
    kFinnock = 10401,
    kRusk = 10501,
    kFenn = 10601,
    kBrine = 10701,
};

} // namespace standin
