#pragma once

#include <array>

namespace orvel2d::ui {
class ImageView;
}

// How screens show the player.

const char *GetHeadPicture(int gender); // of any player; the text is formatString's
const char *GetPlayerHeadPicture();
int GetRoleFigure(int gender); // the effect that shows him from head to foot

using VipDigits = std::array<orvel2d::ui::ImageView *, 2>;
void setVipLevelDigits(const VipDigits &digits, int level);

// The sign with the player's VIP level. Without one it isn't there.
struct VipBadge {
    orvel2d::ui::ImageView *sign = nullptr;
    VipDigits digits{};

    void show(int level) const;
};
