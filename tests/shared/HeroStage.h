/*
 * Gives tests a player whose heroes and equipment are built from the same records that the server
 * would send. Each add function fills a record, has the object created from it and hands that to
 * the player, returning the player's pointer. What isn't passed keeps a plain default, such as
 * position -1 for a hero outside the team.
 */
#pragma once

#include "tests/kinds/KindsStage.h"

// A player who is given heroes and pieces as the test needs them.
class HeroStage : public KindsStage {
protected:
    static constexpr int kTilda = 10103, kOrrin = 10206; // with three stars, and with six
    static constexpr int kSword = 1081, kSawdust = 301;

    Dunmarrow::Data::CHero *addHero(int id, int evolutionStep = 0, int position = -1) {
        // The id, step and position are narrowed to the record's small fields, so they must fit:
        // an id up to 65535, a step up to 255.
        const Dunmarrow::GameNet::SSCHero record{.id = std::uint16_t(id),
                                                 .uniqueCode = ++m_lastCode,
                                                 .evolutionStep = std::uint8_t(evolutionStep),
                                                 .level = 30,
                                                 .position = std::int16_t(position)};
        return player.AddHero(Dunmarrow::Data::CHero::CreateHero(&record));
    }
    Dunmarrow::Data::CEquip *addEquip(int id, int level = 0, int refineLevel = 0) {
        const Dunmarrow::GameNet::SSCEquip record{.id = std::uint16_t(id),
                                                  .uniqueCode = ++m_lastCode,
                                                  .level = std::uint16_t(level),
                                                  .refineLevel = std::uint8_t(refineLevel)};
        return player.AddEquip(Dunmarrow::Data::CEquip::CreateEquip(&record));
    }

    // Empty for a label that is hidden.
    static std::string seen(orvel2d::ui::Widget *parent, const Dunmarrow::WidgetKey &key) {
        // The label must exist under this key, as it is read without a check.
        const auto *label = Dunmarrow::findWidget<orvel2d::ui::Label>(parent, key);
        return label->isVisible() ? label->getStringValue() : "";
    }

private:
    // Heroes and pieces count on together from 101, so no two of them share a code within a test.
    std::uint64_t m_lastCode = 100;
};
