/*
 * Finds the two texts and the arrow of a line by their tags, then writes both values and hides the
 * arrow and the second text when the two read the same.
 */
#include "Classes/UI/Shared/BeforeAndAfter.h"

#include "Classes/Game/findWidget.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/ValueTexts.h"
#include "extensions/Studio/GUI/Label.h"

using orvel2d::ui::Label;

namespace Dunmarrow {

// An object built without a line holds null parts, so assign one built here before calling show.
BeforeAndAfter::BeforeAndAfter(orvel2d::ui::Widget *line, const Tags &tags)
    : m_before(findWidget<Label>(line, tags.before)), m_arrow(findWidget(line, tags.arrow)),
      m_after(findWidget<Label>(line, tags.after)) {}

void BeforeAndAfter::blink() const {
    runBlinkAction(m_arrow);
    runBlinkAction(m_after);
}

void BeforeAndAfter::show(const std::string &before, const std::string &after) const {
    m_before->setText(before);
    m_after->setText(after);
    for (orvel2d::ui::Widget *part : {m_arrow, static_cast<orvel2d::ui::Widget *>(m_after)})
        part->setVisible(before != after);
}

// The texts are compared, not the numbers: two floats that battlePropText writes alike count as no
// change.
void BeforeAndAfter::showProp(int prop, float before, float after) const {
    show(battlePropText(prop, before), battlePropText(prop, after));
}

} // namespace Dunmarrow
