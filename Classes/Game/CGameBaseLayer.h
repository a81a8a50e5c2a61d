#pragma once

#include "Classes/Game/findWidget.h"
#include "engine/nodes/CCLayer.h"
#include "extensions/Studio/GUI/Button.h"
#include "extensions/Studio/GUI/ImageView.h"
#include "extensions/Studio/GUI/Label.h"
#include "extensions/Studio/GUI/Layout.h"
#include "extensions/Studio/GUI/TextField.h"
#include "extensions/Studio/GUI/TouchGroup.h"

#include <functional>
#include <vector>

namespace Dunmarrow {

inline constexpr int kButtonSound = 2;

// The base of every screen, popup and panel: a tree of widgets from a layout file, the touches on them, and the link to
// the screen that opened this one. A screen loads its layout in `init`, finds its widgets and says what a tap on them
// does:
//
//     bool CHelpLayer::init() {
//         if (!initializeLayerFromJsonFile("json/helplayer.json"))
//             return false;
//         m_title = find<ui::Label>("Label_title");
//         onTap("Button_close", [this] { close(); });
//         return true;
//     }
//
// A handler may end its own screen: the screen lives until the handler has returned.
class CGameBaseLayer : public orvel2d::CCLayer {
public:
    CGameBaseLayer();
    ~CGameBaseLayer() override;

    void onEnter() override;
    void onExit() override;
    void cleanup() override;
    void keyBackClicked() override {}

    virtual void OnInterfaceClosed() {} // the interface switch lets go of it
    // A popup opens or closes over this layer. Those that must not be touched meanwhile tell their touch group.
    virtual void SetLayerTouchEnabled(bool enabled) {}
    virtual bool IsLayoutRunning() const; // on screen, and not only kept for later

    orvel2d::ui::Layout *GetLayout() const { return m_layout; } // the root of the widgets
    // Who opened this layer. It hears `enabled` now, and true when this layer leaves the scene.
    void SetParentLayer(CGameBaseLayer *opener, bool enabled);

    // The finger has left the widget where it pressed it. The sound goes first; 0 is none.
    void onTap(orvel2d::ui::Widget *widget, std::function<void()> handler, int sound = kButtonSound);
    template <class T = orvel2d::ui::Button>
    T *onTap(const WidgetKey &key, std::function<void()> handler, int sound = kButtonSound) {
        T *widget = find<T>(key);
        onTap(widget, std::move(handler), sound);
        return widget;
    }
    template <class Where> // a widget, its name or its tag
    auto onQuietTap(Where where, std::function<void()> handler) {
        return onTap(where, std::move(handler), 0);
    }
    // Every step of a touch that began on the widget.
    void onTouch(orvel2d::ui::Widget *widget, std::function<void(orvel2d::ui::TouchEventType)> handler);

protected:
    // The first step of `init`. False, with a line in the log, when the file holds no panel: then `init` fails too.
    [[nodiscard]] bool initializeLayerFromJsonFile(const char *file);
    [[nodiscard]] bool initializeLayerFromJsonFileWithPriority(const char *file, int priority);
    [[nodiscard]] bool initializeLayerFromJsonFileWithTouch(const char *file, bool enabled);
    [[nodiscard]] bool initializeLayerFromJsonFileWithPriorityAndTouch(const char *file, int priority, bool enabled);

    // A widget by name or tag, directly below the root or another widget. Never null: see findWidget.
    template <class T = orvel2d::ui::Widget>
    T *find(const WidgetKey &key) const {
        return findWidget<T>(m_layout, key);
    }
    template <class T = orvel2d::ui::Widget>
    T *find(const WidgetKey &key, orvel2d::ui::Widget *parent) const {
        return findWidget<T>(parent, key);
    }

    // A text field, and the golden edge that its layout shows while the player types into it.
    orvel2d::ui::TextField *findEntry(const WidgetKey &key, orvel2d::ui::Widget *parent);

    // Above this layer, which takes no touches until the popup is closed if it minds SetLayerTouchEnabled. Null is no
    // popup.
    void openPopup(CGameBaseLayer *popup);
    void close() { removeFromParentAndCleanup(true); }

    orvel2d::ui::TouchGroup *m_touchGroup = nullptr; // both are in the tree once a layout is loaded
    orvel2d::ui::Layout *m_layout = nullptr;

private:
    void forgetOpener();
    void onTyping(orvel2d::CCObject *field, orvel2d::ui::TextFieldEventType event);

    CGameBaseLayer *m_opener = nullptr; // until either of the two dies
    std::vector<CGameBaseLayer *> m_opened;
};

} // namespace Dunmarrow
