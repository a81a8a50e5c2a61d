/*
 * Turns a reward's kind and id into what an icon shows. findAward looks the reward up in the
 * tables and fills an Award, dress puts that on the image and the name label, and the public
 * setters add stars and a number. Decorations are children of the icon, found again by their tags,
 * so an icon that is dressed again is changed in place and doesn't collect copies. The rest are
 * helpers for currencies, digits, missions and deck sizes.
 */
#include "Classes/Game/RewardIcons.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/LayoutConstants.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EquipTables.h"
#include "Classes/Data/Tables/HeroTables.h"
#include "Classes/Data/Tables/ItemTable.h"
#include "Classes/NetWork/PlayerRecords.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/Label.h"

#include <algorithm>
#include <array>

using namespace Dunmarrow;
using namespace orvel2d;
using orvel2d::ui::ImageView;
using orvel2d::ui::Label;
using orvel2d::ui::Widget;
using enum Dunmarrow::GameNet::EAwardKind;

namespace {

// Tags of an icon's children. A new decoration needs a tag of its own, or it would be taken for
// another one. Only kStar is shared, by the whole row of stars.
enum Tag { kCorner = 1, kNumber, kMark = 201, kFrame = 501, kCount, kStar };

constexpr char kSoulMark[] = "json/texture/pic/pic_chenghao2_013.png";
constexpr char kShardMark[] = "json/texture/pic/pic_chenghao2_013_02.png";
constexpr std::uint32_t kSoulText = 50, kShardText = 206;
// The entry for a quality is at quality - 1. isQuality takes its upper limit from this array, so
// kQualityColorsOnDark must have as many entries.
constexpr std::array<ccColor3B, 6> kQualityColors{
    {{107, 107, 107}, {0, 161, 81}, {0, 92, 255}, {201, 0, 255}, {255, 120, 0}, {196, 0, 4}}};
constexpr std::array<ccColor3B, 6> kQualityColorsOnDark{
    {{199, 213, 219}, {123, 220, 139}, {125, 178, 255}, {231, 155, 255}, {255, 160, 64}, {255, 122, 92}}};

bool isQuality(int quality) {
    return quality >= 1 && quality <= int(kQualityColors.size());
}

// Currencies and what else needs no id.
constexpr struct {
    // The picture is a number among the daoju pictures, the text an id for GetString.
    int kind, picture;
    std::uint32_t text;
} kFixedGoods[] = {{AwardGold, 1, 7},  {AwardStamina, 3, 278}, {AwardDiamonds, 2, 8},      {AwardBattleValue, 6, 151},
                   {AwardExp, 5, 126}, {AwardHonour, 7, 127},  {AwardReputation, 36, 150}, {AwardDonatePts, 57, 253}};

// What the tables say of a reward.
struct Award {
    const char *picture = nullptr; // null: there is no such reward
    const char *name = "";         // null for the main role's heroes until the player has signed in
    int quality = 0;               // 0: a currency, which has none
    int stars = 0;
    const char *corner = nullptr;
};

// Finds the table row for the kind. An id without a row gives an empty Award, whose null picture
// makes dress hide the icon.
Award findAward(int kind, int id) {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    if (kind == AwardHero || kind == AwardHeroDebris) {
        const SHeroBaseData *hero = tables.GetBaseHeroData(id);
        if (!hero)
            return {};
        const char *picture = formatString("json/texture/monster/a/m_a_%04d.png", hero->icon);
        // A hero's own quality is shown as stars, while his frame is always of quality 1. His
        // debris has no stars, a frame of quality 4 and the soul mark.
        return kind == AwardHero ? Award{picture, hero->name, 1, hero->quality}
                                 : Award{picture, hero->name, 4, 0, kSoulMark};
    }
    if (kind == AwardItem) {
        const SItemBaseData *item = tables.GetItemBaseByID(id);
        return item ? Award{formatString("json/texture/daoju/daoju_%03d.png", item->icon), item->name, item->quality}
                    : Award{};
    }
    // Debris has the id of the whole equipment, so both share one row and differ only in the
    // corner mark.
    if (kind == AwardEquip || kind == AwardEquipDebris) {
        const SEquipBaseData *equip = tables.GetEquipBaseData(id);
        return equip ? Award{formatString("json/texture/zhuangbei/a/zb_a_%03d.png", equip->icon), equip->name,
                             equip->quality, 0, kind == AwardEquip ? nullptr : kShardMark}
                     : Award{};
    }
    // Quality stays 0 here, so dress gives these a black name and no frame.
    for (const auto &goods : kFixedGoods)
        if (goods.kind == kind)
            return {formatString("json/texture/daoju/daoju_%03d.png", goods.picture), GetString(goods.text)};
    return {};
}

// The icon's decoration of a tag, made on first use.
template <class Decoration>
Decoration *decoration(Widget *icon, int tag, const CCPoint &position, int z = 0) {
    // Position and z count only when the decoration is made; one that is already there stays where
    // it is. The cast keeps a child of another type with the same tag from being used as a
    // Decoration.
    if (auto *present = dynamic_cast<Decoration *>(icon->getChildByTag(tag)))
        return present;
    Decoration *made = Decoration::create();
    made->setPosition(position);
    icon->addChild(made, z, tag);
    return made;
}

// Without a picture it only hides the icon: the label keeps its text, and the old decorations stay
// on the hidden image. Callers use the result to skip the rest.
bool dress(ImageView *icon, Label *nameLabel, const Award &award) {
    icon->setVisible(award.picture);
    if (!award.picture)
        return false;
    icon->loadTexture(award.picture);
    nameLabel->setText(award.name);
    const bool hasQuality = isQuality(award.quality);
    nameLabel->setColor(hasQuality ? getQualityColor(award.quality) : ccBLACK);
    if (award.corner)
        setAwardCornerImage(icon, award.corner);
    else
        removeAwardCornerImage(icon);
    if (hasQuality)
        setAwardQualityFrame(icon, award.quality);
    else if (Widget *frame = icon->getChildByTag(kFrame))
        frame->setVisible(false);
    return true;
}

// White digits drown in a picture. Their tag belongs to the label, and hides with it.
void layTagUnder(Label *label) {
    constexpr int kTag = 1, kBehindText = -2;
    constexpr float kSide = 6, kHeight = 26;
    // This must be asked before decoration() makes the tag, or it would never look new and would
    // stay without its picture and insets.
    const bool isNew = !label->getChildByTag(kTag);
    auto *tag = decoration<ImageView>(label, kTag, ZeroPoint, kBehindText);
    if (isNew) {
        tag->setScale9Enabled(true);
        tag->loadTexture("json/texture/kind/count.png");
        tag->setCapInsets(CCRect(10, 10, 6, 6));
    }
    // The size follows the text on every call. A text 40 wide and 24 high gets a tag 52 wide at
    // (-20, 11); one 10 wide would need 22 and gets the least width of 26, which makes a square.
    const CCSize text = label->getSize();
    tag->setSize(CCSize(std::max(kHeight, text.width + 2 * kSide), kHeight));
    tag->setPosition(CCPoint(-text.width / 2, text.height / 2 - 1));
}

} // namespace

// Stars and number are left as they are; only setAwardIcon sets them.
bool setAwardPicture(ImageView *icon, Label *nameLabel, int kind, int id) {
    return dress(icon, nameLabel, findAward(kind, id));
}

void setAwardIcon(ImageView *icon, Label *nameLabel, int kind, int id, int count) {
    const Award award = findAward(kind, id);
    if (!dress(icon, nameLabel, award))
        return;
    // Called for 0 stars as well, because that clears the row an earlier reward has left.
    addAwardStarIcons(icon, award.stars);
    setAwardNumberLabel(icon, count);
}

void setGoodsIcon(ImageView *icon, Label *nameLabel, int kind, int id, int count) {
    setAwardIcon(icon, nameLabel, kind, id, count);
    // Replaces the name set by dress. It also runs when the reward wasn't found; then a kind that
    // is not debris empties the label, which dress leaves alone.
    nameLabel->setText(getAwardNameText(kind, id));
}

const char *getAwardNameText(std::uint8_t kind, std::uint16_t id) {
    const char *name = findAward(kind, id).name;
    if (kind == AwardHeroDebris || kind == AwardEquipDebris)
        return formatString("%s%s", name, GetString(kind == AwardHeroDebris ? kSoulText : kShardText));
    // A main role's hero has a null name until the player has signed in; callers get an empty text
    // for it.
    return name ? name : "";
}

ccColor3B getQualityColor(int quality) {
    return isQuality(quality) ? kQualityColors[quality - 1] : ccWHITE;
}

ccColor3B getQualityColorOnDark(int quality) {
    return isQuality(quality) ? kQualityColorsOnDark[quality - 1] : ccWHITE;
}

// The number goes into the path unchecked. dress calls this only for 1 to 6, and other callers
// must see to that themselves. It shows the frame again because dress may have hidden it.
void setAwardQualityFrame(ImageView *icon, int quality) {
    auto *frame = decoration<ImageView>(icon, kFrame, ZeroPoint);
    frame->setVisible(true);
    frame->loadTexture(formatString("json/texture/pic/pic_biankuang_Q_%d.png", quality));
}

// Unlike setAwardNumberLabel, which writes any number, this hides itself for 0 and below.
void setAwardCountLabel(ImageView *icon, int count) {
    auto *label = decoration<Label>(icon, kCount, CCPoint(35, -40));
    label->setVisible(count > 0);
    if (count > 0)
        label->setText(formatString("%d", count));
}

Label *setAwardNumberLabel(ImageView *icon, int number) {
    // Font, colour and anchor are set once, so what a caller changes on the returned label lasts
    // through later calls.
    const bool isNew = !icon->getChildByTag(kNumber);
    auto *label = decoration<Label>(icon, kNumber, CCPoint(48, -54), 3);
    if (isNew) {
        label->setAnchorPoint(AnchorBottomRight);
        label->setFontSize(20);
        label->setColor(ccWHITE);
    }
    label->setText(formatString("%d", number));
    // Comes after the text is set, because the tag is measured from it.
    layTagUnder(label);
    return label;
}

// Apart from the corner image: it has its own tag and lies far above it, and
// removeAwardCornerImage doesn't take it away.
void setAwardMark(ImageView *icon, int kind) {
    auto *mark = decoration<ImageView>(icon, kMark, CCPoint(39, 41), 1001);
    mark->setVisible(true);
    if (kind == AwardHeroDebris || kind == AwardEquipDebris)
        mark->loadTexture(kind == AwardHeroDebris ? kSoulMark : kShardMark);
}

void setAwardCornerImage(ImageView *icon, const char *path) {
    decoration<ImageView>(icon, kCorner, CCPoint(38, 40), 3)->loadTexture(path);
}

void removeAwardCornerImage(ImageView *icon) {
    if (auto *image = dynamic_cast<ImageView *>(icon->getChildByTag(kCorner)))
        icon->removeChild(image);
}

void addAwardStarIcons(ImageView *icon, int count) {
    // All stars have one tag and a search finds one child at a time, so it repeats until none is
    // left.
    while (Widget *old = icon->getChildByTag(kStar))
        icon->removeChild(old);
    constexpr float kApart = 18, kBelowTheTag = -58;
    for (int i = 0; i < count; ++i) {
        auto *star = ImageView::create();
        star->loadTexture("json/texture/pic/pic_wuxing_001.png");
        star->setScale(0.65f);
        // Centres the row on the icon: three stars lie at -18, 0 and 18, two at -9 and 9.
        star->setPosition(CCPoint(kApart * (float(i) - float(count - 1) / 2), kBelowTheTag));
        icon->addChild(star, 0, kStar);
    }
}

void setCurrencyIcon(ImageView *image, int currency) {
    image->loadTexture(currency == AwardDiamonds    ? "json/texture/pic/pic_shop_006.png"
                       : currency == AwardDonatePts ? "json/texture/pic/pic_gonghui_027.png"
                                                    : "json/texture/pic/pic_ditu_012.png");
    // The scale is set back to 1 for the others, so an image that showed diamonds before doesn't
    // stay small.
    image->setScale(currency == AwardDiamonds ? 0.7f : 1);
}

// With a step of 20, the value 305 gives digits at 0, 20 and 40. A negative value is shown as 0,
// so there is at least one digit and the result is never null. Moving the first digit moves the
// whole number.
ImageView *createDigitSpriteNumber(int value, int step, int style) {
    constexpr int kFirstStyle = 3;
    constexpr const char *kStyles[] = {"baojihuang", "shuzi",  "shuzi1", "shuzi2", "shuzi3",  "shuzi4", "shuzi5",
                                       "shuzi6",     "shuzi7", "shuzi8", "shuzi9", "shuzi10", "shuzi11"};
    const std::string digits = std::to_string(std::max(value, 0));
    ImageView *number = nullptr;
    for (std::size_t i = 0; i < digits.size(); ++i) {
        auto *digit = ImageView::create();
        // Styles 3 to 15 pick a row of kStyles: 3 is the first, 12 is "shuzi8". With any other
        // style the digits are made but get no picture.
        if (const int row = style - kFirstStyle; row >= 0 && row < int(std::size(kStyles)))
            digit->loadTexture(formatString("json/texture/pic/sz/pic_%s_%03d.png", kStyles[row], digits[i] - '0'));
        digit->setAnchorPoint(ZeroPoint);
        digit->setPosition(CCPoint(float(step) * float(i), 0));
        if (number)
            number->addChild(digit);
        else
            number = digit;
    }
    return number;
}

bool isValueInList(int value, std::initializer_list<int> list) {
    return std::ranges::find(list, value) != list.end();
}

bool isEliteMission(int mission) {
    return mission >= EliteMissionIDBegin && mission <= EliteMissionIDEnd;
}

// The highest limit reached decides: in LineUpRange level 24 gives 9 and level 30 gives 11, in
// BenchRange level 47 gives 4. A negative level in LineUpRange gives 3, as does any other range.
int getThresholdGrade(int level, int range) {
    if (range == LineUpRange)
        return level >= 30 ? 11 : level >= 20 ? 9 : level >= 5 ? 7 : level >= 0 ? 5 : 3;
    if (range == BenchRange)
        return level >= 50 ? 6 : level >= 45 ? 4 : 2;
    return 3;
}
