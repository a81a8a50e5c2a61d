#pragma once

#include "Classes/NetWork/PlayerRecords.h"

#include <vector>

namespace Dunmarrow::Net {
struct _SNetPacket;
}

// The rewards that come with many of the server's answers: a count in one byte, then as many awards.

// Gives it to the player. What the tables don't know is left out.
void AddOneItemAward(const Dunmarrow::GameNet::SSAwardItem &award);

// Gives the awards that a message begins with, and ends the waiting for it. `show`: the heroes among them are
// presented.
void ReadAwardItems(const Dunmarrow::Net::_SNetPacket *packet, bool show);
// Gives them and lists them, for a screen that shows them by itself.
void ReadShowRaiseHeroes(const Dunmarrow::Net::_SNetPacket *packet,
                         std::vector<Dunmarrow::GameNet::SShowRaiseHero> &awards);
