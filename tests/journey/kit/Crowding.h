#pragma once

#include <string>
#include <vector>

namespace sights {

// What a person would call badly set, of the texts that show: one that runs over another, over the edge of the card,
// button or tag that it stands on, or out of the picture, and one that is squeezed because its box has no room for it.
std::vector<std::string> crowdedTexts();

} // namespace sights
