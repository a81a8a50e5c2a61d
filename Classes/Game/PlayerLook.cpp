/*
 * Turns a gender or a VIP level into the pictures and effect ids that screens show.
 */
#include "Classes/Game/PlayerLook.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "extensions/Studio/GUI/ImageView.h"

#include <algorithm>

const char *GetHeadPicture(int gender) {
    return formatString("json/texture/monster/a/m_a_%04d.png", gender == 0 ? 5 : 6);
}

// Works only on the signed-in player's own gender; GetHeadPicture serves anyone else.
const char *GetPlayerHeadPicture() {
    return GetHeadPicture(Dunmarrow::Data::CPlayer::getInstance().GetRoleGender());
}

int GetRoleFigure(int gender) {
    return gender == 0 ? kFirstRoleEffect : kSecondRoleEffect;
}

// The level is held to 0 to 99, since there are two images: 7 shows one wide digit and hides the
// second image, 42 shows a narrow 4 and 2, 150 shows 99.
void setVipLevelDigits(const VipDigits &digits, int level) {
    constexpr int kHighest = 99;
    level = std::clamp(level, 0, kHighest);
    const bool isLong = level > 9; // then the digits are narrower
    digits[1]->setVisible(isLong);
    if (!isLong)
        return digits[0]->loadTexture(formatString("json/texture/pic/sz/pic_shuzi8_%03d.png", level));
    digits[0]->loadTexture(formatString("json/texture/pic/sz/pic_baojihuang_%03d.png", level / 10));
    digits[1]->loadTexture(formatString("json/texture/pic/sz/pic_baojihuang_%03d.png", level % 10));
}

void VipBadge::show(int level) const {
    for (orvel2d::ui::ImageView *image : {sign, digits[0], digits[1]})
        image->setVisible(level > 0);
    // At 0 or below, the images are hidden and keep their old pictures.
    if (level > 0)
        setVipLevelDigits(digits, level);
}
