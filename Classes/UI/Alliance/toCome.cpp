// What this folder offers, and has no screen for yet. Each goes from here to the screen that does it.

#include "Classes/UI/Alliance/AllianceScreens.h"

using namespace Dunmarrow;

std::span<const GameNet::_SSCGuildListData> getAllianceRanking() {
    return {};
}
