/*
 * Loads the widgets of a screen from a layout file, turns touches on them into handler calls, and
 * links a popup with the screen that opened it. Loading comes first, since `find` searches below
 * m_layout; then onTap and onTouch hang a TouchHandler on a widget, which sorts out lost presses
 * before the handler hears of them. The link runs both ways, m_opener up and m_opened down, and
 * lets the opener hear when its popup comes and goes.
 */
#include "Classes/Game/CGameBaseLayer.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/NetWork/GameEvents.h"
#include "engine/rendering/CCTextureCache.h"

using namespace orvel2d;
using orvel2d::ui::TouchEventType;
using orvel2d::ui::TouchGroup;
using orvel2d::ui::Widget;

namespace Dunmarrow {

namespace {

// What a touch on a widget does. The widget keeps it; the screen that it belongs to lives until the frame ends.
// While the finger is down, an answer or another finger may bring a popup or take the widget away: the press is lost.
class TouchHandler : public CCObject {
public:
    TouchHandler(CGameBaseLayer *screen, std::function<void(TouchEventType)> handle)
        : m_screen(screen), m_handle(std::move(handle)) {}

    // The handler gets the event as it came, except that the end of a lost press arrives as
    // `cancelled`. If popup A was latest at the press and B is latest at the end, the press is
    // lost; if no popup is left by then, it counts, provided the widget is still enabled.
    void onTouch(CCObject *widget, TouchEventType event) {
        ui::keepUntilFrameEnds(m_screen);
        const CFilterLayer *popup = CFilterLayer::latest();
        if (event == TouchEventType::began)
            m_popupAtPress = popup;
        const bool isLost = (popup && popup != m_popupAtPress) || !static_cast<Widget *>(widget)->isEnabled();
        m_handle(event == TouchEventType::ended && isLost ? TouchEventType::cancelled : event);
    }

private:
    // A bare pointer on purpose: the screen holds the widget through its tree and the widget holds
    // this handler, so a strong reference here would close a ring that never gets freed.
    CGameBaseLayer *m_screen; // the widget is in its tree
    std::function<void(TouchEventType)> m_handle;
    // Only compared. A row that is filled anew under the finger gets a new handler, which hears of no beginning.
    const CFilterLayer *m_popupAtPress = CFilterLayer::latest();
};

} // namespace

CGameBaseLayer::CGameBaseLayer() = default;

// Cuts the link on both sides, so that neither the opener's list nor a popup's m_opener points to
// a dead layer.
CGameBaseLayer::~CGameBaseLayer() {
    forgetOpener();
    for (CGameBaseLayer *popup : m_opened)
        popup->m_opener = nullptr;
}

// Does nothing for a layer that isn't a CPlayerObserver as well. Hearing is switched on in onEnter
// but off only in cleanup, so an interface that is merely out of sight keeps it.
static void setHearing(CGameBaseLayer *screen, bool hears) {
    if (auto *observer = dynamic_cast<Data::CPlayerObserver *>(screen))
        observer->setHearing(hears);
}

void CGameBaseLayer::onEnter() {
    setHearing(this, true);
    CCLayer::onEnter();
}

// It is closed. A bar that many screens share may enter again.
void CGameBaseLayer::cleanup() {
    setHearing(this, false);
    CCLayer::cleanup();
}

void CGameBaseLayer::onExit() {
    // Said at every exit, with or without cleanup. The link itself stays until one of the two dies
    // or SetParentLayer sets another.
    if (m_opener)
        m_opener->SetLayerTouchEnabled(true);
    CCTextureCache::sharedTextureCache()->removeUnusedTextures();
    CCLayer::onExit();
}

bool CGameBaseLayer::IsLayoutRunning() const {
    return m_layout && m_layout->isRunning();
}

void CGameBaseLayer::SetParentLayer(CGameBaseLayer *opener, bool enabled) {
    // The old link goes first, so that this layer stands in one m_opened list at most. With a null
    // opener that is all that happens.
    forgetOpener();
    m_opener = opener;
    if (!opener)
        return;
    opener->m_opened.push_back(this);
    opener->SetLayerTouchEnabled(enabled);
}

void CGameBaseLayer::forgetOpener() {
    if (CGameBaseLayer *opener = std::exchange(m_opener, nullptr))
        std::erase(opener->m_opened, this);
}

bool CGameBaseLayer::initializeLayerFromJsonFile(const char *file) {
    if (!CCLayer::init())
        return false;
    m_touchGroup = TouchGroup::create();
    addChild(m_touchGroup);
    m_layout = loadLayout(file);
    if (!m_layout) {
        logAssert();
        return false;
    }
    m_touchGroup->addWidget(m_layout);
    return true;
}

bool CGameBaseLayer::initializeLayerFromJsonFileWithPriority(const char *file, int priority) {
    const bool isLoaded = initializeLayerFromJsonFile(file);
    m_touchGroup->setTouchPriority(priority);
    return isLoaded;
}

bool CGameBaseLayer::initializeLayerFromJsonFileWithTouch(const char *file, bool enabled) {
    const bool isLoaded = initializeLayerFromJsonFile(file);
    m_touchGroup->setTouchEnabled(enabled);
    return isLoaded;
}

bool CGameBaseLayer::initializeLayerFromJsonFileWithPriorityAndTouch(const char *file, int priority, bool enabled) {
    const bool isLoaded = initializeLayerFromJsonFileWithPriority(file, priority);
    m_touchGroup->setTouchEnabled(enabled);
    return isLoaded;
}

ui::TextField *CGameBaseLayer::findEntry(const WidgetKey &key, Widget *parent) {
    auto *field = find<ui::TextField>(key, parent);
    field->addEventListenerTextField(this, textfieldevent_selector(CGameBaseLayer::onTyping));
    return field;
}

void CGameBaseLayer::onTyping(CCObject *sender, ui::TextFieldEventType event) {
    using enum ui::TextFieldEventType;
    const auto *field = static_cast<ui::TextField *>(sender);
    // A field without a name goes by its tag: tag 12 looks for a sibling called "focus12", the
    // name "Mail" for "focusMail". A layout without such a widget simply shows no edge.
    const std::string name = *field->getName() ? field->getName() : std::to_string(field->getTag());
    Widget *edge = field->getWidgetParent()->getChildByName(("focus" + name).c_str());
    // Other events, such as typed text, leave the edge as it is.
    if (edge && (event == attachWithIME || event == detachWithIME))
        edge->setVisible(event == attachWithIME);
}

void CGameBaseLayer::onTap(Widget *widget, std::function<void()> handler, int sound) {
    // Only `ended` counts, and TouchHandler has already turned the end of a lost press into
    // `cancelled`, so no check for popups is needed here.
    onTouch(widget, [handler = std::move(handler), sound](TouchEventType event) {
        if (event != TouchEventType::ended)
            return;
        PushSoundEffectMsg(sound);
        handler();
    });
}

void CGameBaseLayer::onTouch(Widget *widget, std::function<void(TouchEventType)> handler) {
    const auto listener = StrongRef<TouchHandler>::adopt(new TouchHandler(this, std::move(handler)));
    widget->keepTouchEventListener(listener, touchevent_selector(TouchHandler::onTouch));
    widget->setTouchEnabled(true);
}

void CGameBaseLayer::openPopup(CGameBaseLayer *popup) {
    if (!popup)
        return;
    Game::CRootScene::getInstance()->Add2ndNodeChild(popup);
    // Linked after it is added. If the popup was in the scene already, adding takes it out first,
    // and its onExit would tell a linked opener `true`; the `false` from here has to be the last
    // word.
    popup->SetParentLayer(this, false);
}

} // namespace Dunmarrow
