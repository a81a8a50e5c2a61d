/*
 * Fills ready-made widgets by looking up their named or numbered children and setting texts,
 * pictures, colours and visibility. Nothing is kept here between calls: what a widget shows
 * follows from the arguments and from the small tables at the top. The larger functions build on
 * the smaller ones, so a claim hides or shows its parts with setShown and then fills the one in
 * use with setProgress or showLockedUntil.
 */
#include "Classes/UI/Shared/Kinds.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Game/findWidget.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/Label.h"
#include "extensions/Studio/GUI/LoadingBar.h"

#include <algorithm>

using namespace orvel2d;
using namespace orvel2d::ui;

namespace Dunmarrow {

namespace {

constexpr std::uint32_t kLevelText = 300;
constexpr ccColor3B kFaint{0x8A, 0x7F, 0x69};

// Which pictures a button has is told by their height.
constexpr struct {
    // Compared exactly with the height of the button's content, so a button that is neither 72 nor
    // 86 high keeps the pictures it has.
    float height;
    ButtonLook look;
    const char *normal, *pressed;
} kButtonPictures[] = {
    {72, ButtonLook::Gold, "json/texture/kind/gold.png", "json/texture/kind/goldpressed.png"},
    {72, ButtonLook::Teal, "json/texture/kind/teal.png", "json/texture/kind/tealpressed.png"},
    {86, ButtonLook::Gold, "json/texture/btn/btn_gold_001.png", "json/texture/btn/btn_gold_002.png"},
    {86, ButtonLook::Teal, "json/texture/btn/btn_teal_001.png", "json/texture/btn/btn_teal_002.png"},
};

// Holds every value of Currency. One that is added there needs an entry here too, or setPrice
// leaves the former icon beside the new amount.
constexpr std::pair<Currency, const char *> kCurrencyIcons[] = {
    {Currency::Gold, "coins"},        {Currency::Energy, "bolt"},     {Currency::Diamonds, "diamond"},
    {Currency::Merit, "shield"},      {Currency::Experience, "book"}, {Currency::Honour, "cup"},
    {Currency::Reputation, "banner"}, {Currency::Donation, "bag"},
};

} // namespace

void setShown(Widget *widget, bool isShown) {
    widget->setVisible(isShown);
    widget->setEnabled(isShown);
}

void setButtonLook(Button *button, ButtonLook look) {
    const float height = button->getContentSize().height;
    // Grey has no entry, so a grey button keeps its last pictures; it is told apart by not being
    // bright and by its faint word.
    for (const auto &pictures : kButtonPictures) {
        if (pictures.height == height && pictures.look == look) {
            button->loadTextureNormal(pictures.normal);
            button->loadTexturePressed(pictures.pressed);
        }
    }
    const bool canBePressed = look != ButtonLook::Grey;
    if (button->isBright() != canBePressed) // one that is under a finger stays pressed
        button->setBright(canBePressed);
    button->setTouchEnabled(canBePressed);
    setWordColor(button, look == ButtonLook::Gold ? kInk : look == ButtonLook::Teal ? kCut : kFaint);
}

void setWordColor(Button *button, const ccColor3B &color) {
    button->setTitleColor(color);
    if (Widget *word = button->getChildByName("word"))
        word->setColor(color);
}

void setPrice(Widget *widget, Currency currency, std::int64_t amount) {
    setPrice(widget, currency, std::to_string(amount));
}

void setPrice(Widget *widget, Currency currency, const std::string &words) {
    // A button with a cost holds the pill as its child `price`; without such a child the widget
    // itself must have `amount` and `icon`.
    Widget *pill = widget->getChildByName("price") ? widget->getChildByName("price") : widget;
    findWidget<Label>(pill, "amount")->setText(words);
    for (const auto &[each, icon] : kCurrencyIcons)
        if (each == currency)
            findWidget<ImageView>(pill, "icon")->loadTexture(formatString("json/texture/icon/%s.png", icon));
}

void showStars(Widget *stars, int lit) {
    // The first missing tag ends the loop, so the stars must be numbered from 1 without a gap.
    // With 3 lit of 5, tags 1 to 3 get the bright picture and 4 and 5 the pale one; 0 leaves all
    // of them pale.
    for (int number = 1; auto *star = dynamic_cast<ImageView *>(stars->getChildByTag(number)); ++number)
        star->loadTexture(number <= lit ? "json/texture/icon/star.png" : "json/texture/icon/unlit.png");
}

std::string progressText(std::int64_t done, std::int64_t aim) {
    return std::to_string(done) + " / " + std::to_string(aim);
}

void setProgress(Widget *bar, std::int64_t done, std::int64_t aim) {
    // An aim of 0 or less gives an empty bar instead of a division by zero. Otherwise 212 of 300
    // gives 21200 / 300 = 70, rounded down, so 100 appears only once the aim is reached.
    const std::int64_t percent = aim > 0 ? std::clamp<std::int64_t>(done, 0, aim) * 100 / aim : 0;
    findWidget<LoadingBar>(bar, "bar")->setPercent(int(percent));
    // The text takes the number as it came, not clamped: 350 of 300 reads "350 / 300" over a full
    // bar.
    findWidget<Label>(bar, "text")->setText(progressText(done, aim));
}

void showLockedUntil(Widget *locked, int level) {
    findWidget<Label>(locked, "text")->setText(say(kLevelText, level));
}

void showClaim(Widget *claim, ClaimState state, std::int64_t done, std::int64_t aim) {
    using enum ClaimState;
    constexpr std::pair<ClaimState, const char *> kParts[] = {
        {OnTheWay, "progress"}, {Go, "go"}, {Ready, "claim"}, {Taken, "taken"}, {Locked, "locked"}};
    // None has no entry, so it hides all five parts. Any other state matches exactly one, which is
    // why a row can be filled again without clearing it first.
    for (const auto &[each, name] : kParts)
        setShown(findWidget(claim, name), each == state);
    if (state == OnTheWay)
        setProgress(findWidget(claim, "progress"), done, aim);
    if (state == Locked)
        showLockedUntil(findWidget(claim, "locked"), int(aim));
}

void showChest(Widget *chest, ClaimState state, int needed) {
    // Any state but these two adds nothing to the file name and gives chest.png; Ready gives
    // chestready.png.
    const char *look = state == ClaimState::Ready ? "ready" : state == ClaimState::Taken ? "taken" : "";
    findWidget<ImageView>(chest, "chest")->loadTexture(formatString("json/texture/kind/chest%s.png", look));
    findWidget<Label>(chest, "need")->setText(std::to_string(needed));
}

} // namespace Dunmarrow
