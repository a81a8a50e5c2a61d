#pragma once

namespace orvel2d::ui {
class ImageView;
class Label;
class Widget;
} // namespace orvel2d::ui

// How screens show pieces of equipment and items. The classes are made of the kind in kinds.ui that they name: a screen
// finds them once and tells them what to show; they keep nothing of it.

namespace Dunmarrow {

struct SEquipBaseData;
struct SItemBaseData;
namespace Data {
class CEquip;
}

// A thing's picture in the frame of its quality, its name in that colour and, where there is a label for it, its
// description: the head of a `detail` popup, or the left of a row. What the tables lack is blank.
struct ThingView {
    orvel2d::ui::ImageView *icon = nullptr;
    orvel2d::ui::Label *name = nullptr;
    orvel2d::ui::Label *description = nullptr;

    void show(const SEquipBaseData *equip) const;
    void show(const SItemBaseData *item) const;
};

// `equiprow`: a piece with its values, its levels and who wears it. The list adds its buttons or check box.
class EquipRow {
public:
    // What differs between the lists' layouts.
    struct Tags {
        int name = 5;
        int value = 13;
        int level = 18;
        int refineLevel = 19;
        int secondValue = 20;
        int wearer = 14;
    };

    EquipRow(orvel2d::ui::Widget *row, const Tags &tags);
    explicit EquipRow(orvel2d::ui::Widget *row) : EquipRow(row, {}) {}

    void show(const Data::CEquip &equip) const;

    ThingView thing;
    orvel2d::ui::Label *wearer;

private:
    orvel2d::ui::Label *m_value;
    orvel2d::ui::Label *m_level;
    orvel2d::ui::Label *m_refineLevel;
    orvel2d::ui::Label *m_secondValue;
};

// `equipslot`: one of the four places where a hero wears something. An empty one blinks.
class EquipSlot {
public:
    EquipSlot() = default;
    explicit EquipSlot(orvel2d::ui::Widget *slot);

    void show(const Data::CEquip *worn) const; // null: nothing, and a plus where something can be put on

    orvel2d::ui::Widget *widget = nullptr;

private:
    orvel2d::ui::ImageView *m_plus = nullptr;
    orvel2d::ui::ImageView *m_frame = nullptr;
    orvel2d::ui::ImageView *m_icon = nullptr;
    orvel2d::ui::Label *m_name = nullptr;
    orvel2d::ui::Label *m_level = nullptr;
};

} // namespace Dunmarrow
