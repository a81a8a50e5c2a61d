#include "Classes/UI/Shared/ListRow.h"

#include "Classes/Game/TouchGroupEx.h"
#include "extensions/controls/CCScrollView.h"

using namespace orvel2d;

namespace Dunmarrow {

ListRow *ListRow::create(const char *layout) {
    return createWith<ListRow>(&ListRow::initRow, layout);
}

bool ListRow::initRow(const char *layout) {
    m_layout = CCLayer::init() ? loadLayout(layout) : nullptr;
    if (!m_layout)
        return false;
    TouchGroupEx *group = TouchGroupEx::create();
    group->swallowsTouches = false;
    group->addWidget(m_layout);
    addChild(m_touchGroup = group);
    return true;
}

// Of equal priorities the later is asked first: the row, then its list, then the screen.
void ListRow::onEnter() {
    if (const auto *list = enclosing<extension::CCScrollView>(this))
        m_touchGroup->setTouchPriority(list->getTouchPriority());
    CGameBaseLayer::onEnter();
}

// Rows leave all the time: the pictures that they no longer need stay until their screen goes.
void ListRow::onExit() {
    CCLayer::onExit();
}

} // namespace Dunmarrow
