/*
 * Shows text 399 of the game's texts as a passing tip.
 */
#include "Classes/Game/sayNotOpenYet.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Game/TipsMessage.h"

void sayNotOpenYet() {
    constexpr std::uint32_t kNotOpenYet = 399;
    ShowTipsMessage(GetString(kNotOpenYet));
}
