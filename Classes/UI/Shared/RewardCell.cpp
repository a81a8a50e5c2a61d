/*
 * Puts a reward into a cell and ties a tip to holding a finger on it. The picture is set first,
 * and whether the icon is visible afterwards decides if the cell shows and if a count is written.
 * showReward joins both halves and lets only a visible cell take touches.
 */
#include "Classes/UI/Shared/RewardCell.h"

#include "Classes/Game/RewardIcons.h"
#include "Classes/UI/Shared/ItemTipLayer.h"

using namespace Dunmarrow;
using namespace orvel2d;
using namespace orvel2d::ui;

// That of a bare image is made as the kind `reward` has it; that of a small reward is never shown.
static Label *nameLabel(Widget *cell, bool isShown) {
    // Found by name on later calls, so a cell that is filled again gets no second label. isShown
    // matters only when the label is made.
    if (auto *present = dynamic_cast<Label *>(cell->getChildByName("name")))
        return present;
    auto *name = Label::create();
    name->setName("name");
    name->setFontSize(20);
    name->setFitWidth(130);
    name->setPosition(CCPoint(0, -78));
    name->setVisible(isShown);
    cell->addChild(name);
    return name;
}

void ShowGiftImage(Widget *cell, int kind, int id, int count, const ccColor3B &color) {
    auto *bare = dynamic_cast<ImageView *>(cell);
    // A bare image is cell and icon in one; any other cell must have a child `icon`.
    ImageView *icon = bare ? bare : findWidget<ImageView>(cell, "icon");
    setAwardIcon(icon, nameLabel(cell, bare), kind, id, count);
    cell->setVisible(icon->isVisible());
    if (!icon->isVisible())
        return;
    auto *beside = dynamic_cast<Label *>(cell->getChildByName("count"));
    if (beside)
        beside->setText(count > 0 ? std::to_string(count) : "");
    // Fetched even when the count stands beside the icon, because the tag must then be hidden: the
    // number shows in one place only.
    Label *onTag = setAwardNumberLabel(icon, count);
    onTag->setVisible(count > 0 && !beside);
    onTag->setColor(color);
}

namespace Dunmarrow {

void showTipWhileHeld(CGameBaseLayer &screen, Widget *widget, int kind, int id) {
    constexpr float kTipLeft = 128;
    // The handler keeps copies of kind and id, so a cell that gets another reward needs this call
    // again.
    screen.onTouch(widget, [=](TouchEventType event) {
        if (event == TouchEventType::began)
            AddItemTipInfoLayer(kind, id, CCPoint(kTipLeft, widget->getTouchStartPos().y));
        else if (event != TouchEventType::moved)
            RemoveItemTipInfoLayer();
    });
}

void showReward(CGameBaseLayer &screen, Widget *cell, const SRewardItem &reward) {
    ShowGiftImage(cell, reward.kind, reward.id, reward.count);
    showTipWhileHeld(screen, cell, reward.kind, reward.id);
    // Comes after ShowGiftImage, which settles the visibility; an invisible widget would still
    // take touches.
    cell->setTouchEnabled(cell->isVisible());
}

} // namespace Dunmarrow
