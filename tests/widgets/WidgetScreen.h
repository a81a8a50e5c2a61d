#pragma once

#include "extensions/Studio/GUI/Layout.h"
#include "extensions/Studio/GUI/TouchGroup.h"
#include "tests/support/Stage.h"

#include <functional>
#include <string>
#include <vector>

// A screen as the game has them: a layer with a touch group, the panel of its layout, and handlers for what is touched.
// Nobody keeps it but the scene.
class WidgetScreen : public orvel2d::CCLayer {
public:
    using Events = std::vector<std::string>;

    // Into `events` goes what the handlers hear: "name began", "name moved", "name ended", "name cancelled".
    explicit WidgetScreen(Events &events) : m_events(events) {
        init();
        group = orvel2d::ui::TouchGroup::create();
        addChild(group);
        panel = addPanel(group);
        panel->setSize(orvel2d::CCSize(768, 1280));
    }

    static WidgetScreen *show(Stage &stage, Events &events) {
        auto *screen = new WidgetScreen(events);
        screen->autorelease();
        stage.show(screen);
        return screen;
    }

    // A widget whose box has this lower left corner and size.
    template <class Widget = orvel2d::ui::Widget>
    Widget *add(const char *name, const orvel2d::CCRect &box, orvel2d::ui::Widget *parent = nullptr) {
        Widget *widget = Widget::create();
        widget->setName(name);
        widget->ignoreContentAdaptWithSize(false);
        widget->setSize(box.size);
        widget->setAnchorPoint(orvel2d::CCPointZero);
        widget->setPosition(box.origin);
        widget->setTouchEnabled(true);
        widget->addTouchEventListener(this, touchevent_selector(WidgetScreen::onTouch));
        (parent ? parent : panel)->addChild(widget);
        return widget;
    }

    orvel2d::ui::TouchGroup *group;
    orvel2d::ui::Layout *panel;
    std::function<void(orvel2d::ui::Widget *, orvel2d::ui::TouchEventType)> react;

private:
    static orvel2d::ui::Layout *addPanel(orvel2d::ui::TouchGroup *group) {
        auto *panel = orvel2d::ui::Layout::create();
        group->addWidget(panel);
        return panel;
    }

    void onTouch(orvel2d::CCObject *sender, orvel2d::ui::TouchEventType event) {
        constexpr const char *kEvents[] = {" began", " moved", " ended", " cancelled"};
        auto *widget = static_cast<orvel2d::ui::Widget *>(sender);
        m_events.push_back(widget->getName() + std::string(kEvents[static_cast<int>(event)]));
        if (react)
            react(widget, event);
        m_isAlive = m_events.size(); // a screen that is gone is caught here
    }

    Events &m_events;
    std::size_t m_isAlive = 0;
};
