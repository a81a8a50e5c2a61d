#pragma once

#include "Classes/NetWork/NetPacket.h"
#include "Classes/NetWork/PlayerRecords.h"

#include <vector>

// The rewards that come with many of the server's answers: a count in one byte, then as many awards.

// Gives it to the player. What the tables don't know is left out.
void AddOneItemAward(const Dunmarrow::GameNet::SSAwardItem &award);

// Gives the awards that come next in a message, and ends the waiting for it. `show`: the heroes among them are
// presented.
void ReadAwardItems(Dunmarrow::Net::_SNetPacket::Iterator &reader, bool show);
// Gives them and lists them, for a screen that shows them by itself.
void ReadShowRaiseHeroes(Dunmarrow::Net::_SNetPacket::Iterator &reader,
                         std::vector<Dunmarrow::GameNet::SShowRaiseHero> &awards);
