/*
 * Fills the widgets of an equipment row, an equipment slot or a thing's head from the records
 * given to it. Widgets are looked up by tag when a view is built, and each show then overwrites
 * what the last one left, hiding or blanking what doesn't apply. EquipRow leaves picture, name and
 * description to its ThingView, which treats equipment and items alike through one template;
 * EquipSlot sets its own parts.
 */
#include "Classes/UI/Shared/EquipViews.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CEquip.h"
#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/Tables/ItemTable.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/Game/findWidget.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/HeroDisplay.h"
#include "Classes/UI/Shared/ValueTexts.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/Label.h"

#include <algorithm>

using orvel2d::ui::ImageView;
using orvel2d::ui::Label;
using orvel2d::ui::Widget;

namespace Dunmarrow {

namespace {

constexpr char kEquipPicture[] = "json/texture/zhuangbei/a/zb_a_%03d.png";

// Keeps the quality within the frames that are used: 0 gives 1, and 9 gives 6. Name colours take
// the raw quality, because getGradeColor clamps it itself.
int knownQuality(int quality) {
    return std::clamp(quality, 1, 6);
}

// Works for any record with a name, description, icon and quality. The picture is a format with
// one place for the icon's number.
template <class Thing>
void showThing(const ThingView &view, const Thing *thing, const char *picture) {
    view.icon->setVisible(thing);
    view.name->setText(thing ? thing->name : "");
    if (view.description)
        view.description->setText(thing ? thing->description : "");
    // Without a record the icon is hidden and the texts are empty by now; what follows reads the
    // record.
    if (!thing)
        return;
    view.icon->loadTexture(formatString(picture, thing->icon));
    setAwardQualityFrame(view.icon, knownQuality(thing->quality));
    view.name->setColor(getGradeColor(thing->quality));
}

// Level 0 hides the label, so a row that is used again for a piece without levels doesn't show the
// old number.
void showLevel(Label *label, std::uint32_t caption, int level) {
    label->setVisible(level != 0);
    label->setText(formatString("%s%d", GetString(caption), level));
}

} // namespace

void ThingView::show(const SEquipBaseData *equip) const {
    showThing(*this, equip, kEquipPicture);
}

void ThingView::show(const SItemBaseData *item) const {
    showThing(*this, item, "json/texture/daoju/daoju_%03d.png");
}

EquipRow::EquipRow(Widget *row, const Tags &tags)
    : thing{findWidget<ImageView>(row, 3), findWidget<Label>(row, tags.name)},
      wearer(findWidget<Label>(row, tags.wearer)), m_value(findWidget<Label>(row, tags.value)),
      m_level(findWidget<Label>(row, tags.level)), m_refineLevel(findWidget<Label>(row, tags.refineLevel)),
      m_secondValue(findWidget<Label>(row, tags.secondValue)) {}

// The piece must have its base record: the head could do without one, but the second value is read
// from it.
void EquipRow::show(const Data::CEquip &equip) const {
    constexpr std::uint32_t kWornByText = 45, kLevelText = 124, kRefineLevelText = 125;
    thing.show(equip.GetBase());
    m_value->setText(formatString("%s: %d", battlePropName(equip.GetEquipProType()), equip.GetRefinePropSum()));
    showLevel(m_level, kLevelText, equip.GetLevel());
    showLevel(m_refineLevel, kRefineLevelText, equip.GetRefineLvl());

    // Index 1 is the second of the refine properties, and the same index goes to
    // GetRefinePropValueByLvl below. It is shown from refine level 1 on, unless it is the attack
    // interval. The text is set even when hidden.
    const int secondProp = equip.GetBase()->refineProps[1].kind;
    m_secondValue->setVisible(equip.GetRefineLvl() != 0 && secondProp != AttackInterval);
    setBattlePropText(m_secondValue, secondProp, formatString("%s: ", battlePropName(secondProp)),
                      equip.GetRefinePropValueByLvl(equip.GetRefineLvl(), 1));

    // Visibility follows IsEquipUsed, while the text needs the owner. The label is written anew
    // for each piece that has one, in the colour of the wearer's quality.
    wearer->setVisible(equip.IsEquipUsed());
    if (const Data::CHero *hero = equip.GetOwner()) {
        wearer->setText(say(kWornByText, hero->GetHeroName()));
        wearer->setColor(getGradeColor(hero->GetQuality()));
    }
}

EquipSlot::EquipSlot(Widget *slot)
    : widget(slot), m_plus(findWidget<ImageView>(slot, 2)), m_frame(findWidget<ImageView>(slot, 3)),
      m_icon(findWidget<ImageView>(slot, 5)), m_name(findWidget<Label>(slot, 4)), m_level(findWidget<Label>(slot, 7)) {
    // The blinking is started once, here; show then just hides or shows the plus.
    runBlinkAction(m_plus);
}

void EquipSlot::show(const Data::CEquip *worn) const {
    // The plus invites a tap, so an empty slot that can't be touched stays without it. A screen
    // must set whether the slot is touchable before it calls show.
    m_plus->setVisible(!worn && widget->isTouchEnabled());
    for (Widget *part : std::initializer_list<Widget *>{m_frame, m_icon, m_name})
        part->setVisible(worn);
    // A worn piece of level 0 has no number.
    m_level->setVisible(worn && worn->GetLevel() > 0);
    if (!worn)
        return;
    const SEquipBaseData &base = *worn->GetBase();
    m_frame->loadTexture(formatString("json/texture/pic/pic_biankuang_Q_%d.png", knownQuality(base.quality)));
    m_icon->loadTexture(formatString(kEquipPicture, base.icon));
    m_name->setText(base.name);
    m_name->setColor(getGradeColor(base.quality));
    m_level->setText(std::to_string(worn->GetLevel()));
}

} // namespace Dunmarrow
