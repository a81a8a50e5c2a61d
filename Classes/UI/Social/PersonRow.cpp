/*
 * Fills a row with one person and passes taps on to the subclass. The handlers for the portrait
 * and the verb ask person() anew at the tap, so a friend who has gone since the row was filled is
 * skipped.
 */
#include "Classes/UI/Social/PersonRow.h"

#include "Classes/UI/Shared/Kinds.h"

using namespace orvel2d;

namespace Dunmarrow {

using Data::CFriend;

bool PersonRow::init() {
    if (!initRow("json/newmessageitemlayer.json"))
        return false;
    m_person = {find<ui::ImageView>(Head), find<ui::Label>(Name), find<ui::Label>(Level), find<ui::Label>(Power)};
    onTap(m_person.head, [this] {
        if (const CFriend *someone = person())
            showDeckOf(*someone, false);
    });
    onTap(Verb, [this] {
        if (CFriend *someone = person())
            onVerb(*someone);
    });
    setShown(onTap(Decline, [this] { onDecline(); }), false);
    return true;
}

void PersonRow::show(const CFriend &someone, const char *verb) {
    m_person.show(someone);
    find<ui::Button>(Verb)->setTitleText(verb);
    setShown(find(Verb), true);
    // Undoes showDone, so that a row filled again shows its button and not the old word.
    find("done")->setVisible(false);
}

void PersonRow::showDone(const char *word) {
    setShown(find(Verb), false);
    find<ui::Label>("text", find("done"))->setText(word);
    find("done")->setVisible(true);
}

} // namespace Dunmarrow
