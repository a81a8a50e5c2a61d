/*
 * Gives a screen its frame and drives its filling. initShape stores the frame, and its kind then
 * decides which button leaves, which base class enters and exits, and whether the two main bars
 * are attached. onEnter fills the screen after that, and update calls everySecond while it is
 * shown. So initShape has to succeed before the layer is entered.
 */
#include "Classes/UI/Shared/CShapeLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Guide/GuideTargets.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Home/CMainTopLayer.h"

#include <cmath>

using namespace orvel2d;

namespace Dunmarrow {

static int currentInterface() {
    return Game::CRootScene::getInstance()->GetCurInterfaceLayer();
}

// A bare page shares the layout of a page: "list" gives json/shape_list_page.json for both, and
// json/shape_list_popup.json for a popup.
std::string CShapeLayer::layoutOf(const char *shape, const ShapeFrame &frame) {
    const char *form = frame.kind == ShapeFrame::Popup ? "popup" : frame.kind == ShapeFrame::Inset ? "inset" : "page";
    return std::string("json/shape_") + shape + '_' + form + ".json";
}

bool CShapeLayer::initShape(const std::string &layout, const ShapeFrame &frame) {
    m_frame = frame;
    if (!initializeFilterLayerFromJsonFile(layout.c_str(), frame.priority))
        return false;
    // An inset gets neither button. On the pages a back of 0 hides the button, as there is no
    // interface to open. m_close stays null for all but a popup.
    if (frame.kind == ShapeFrame::Popup)
        m_close = onTap("close", [this] { leave(); });
    else if (frame.kind != ShapeFrame::Inset)
        setShown(onTap("back", [this] { leave(); }), frame.back != 0);
    if (frame.marquee)
        find<ui::ImageView>("marquee")->loadTexture(formatString("json/texture/marquee/%s.png", frame.marquee));
    return true;
}

void CShapeLayer::leave() {
    if (m_frame.kind == ShapeFrame::Popup)
        close();
    else
        OpenInterface(m_frame.back);
}

// Only a popup keeps touches from what lies below it.
void CShapeLayer::onEnter() {
    if (m_frame.kind == ShapeFrame::Popup)
        CFilterLayer::onEnter();
    else
        CGameBaseLayer::onEnter();
    // Taken anew at each entering; update compares it with the current one to learn that the
    // interface under a popup has changed.
    m_interface = currentInterface();
    scheduleUpdate();
    if (m_frame.kind == ShapeFrame::Page) {
        attachMainBottomLayer(this);
        AddMainTopLayer(this);
    }
    fill();
}

void CShapeLayer::onExit() {
    unscheduleUpdate();
    if (m_frame.kind == ShapeFrame::Page) {
        detachMainBottomLayer();
        RemoveMainTopLayer();
    }
    // The choice must match the one in onEnter, so that the base class that was entered is the one
    // that is left.
    if (m_frame.kind == ShapeFrame::Popup)
        CFilterLayer::onExit();
    else
        CGameBaseLayer::onExit();
}

void CShapeLayer::update(float dt) {
    // Closing, or what everySecond does, may release the last other reference to this layer; this
    // one keeps it alive until the method returns.
    const StrongRef<CShapeLayer> self = this;
    if (m_frame.kind == ShapeFrame::Popup && m_interface != currentInterface())
        return close();
    m_sinceSecond += dt;
    if (m_sinceSecond < 1)
        return;
    // The fraction is kept, so the seconds don't drift. After a frame of 2.3 seconds everySecond
    // runs once, not twice, and 0.3 is carried over.
    m_sinceSecond = std::fmod(m_sinceSecond, 1.0f);
    everySecond();
}

void CShapeLayer::refill() {
    if (isRunning())
        fill();
}

// The bars are shared with other screens, so a layer that isn't running leaves them as they are,
// and so does one that isn't a page.
void CShapeLayer::SetLayerTouchEnabled(bool enabled) {
    if (!isRunning())
        return;
    m_touchGroup->setTouchEnabled(enabled);
    if (m_frame.kind != ShapeFrame::Page)
        return;
    if (CMainBottomLayer *bar = CMainBottomLayer::instance())
        bar->SetLayerTouchEnabled(enabled);
    if (CMainTopLayer *bar = CMainTopLayer::instance())
        bar->SetLayerTouchEnabled(enabled);
}

void CShapeLayer::setTitle(const std::string &title) {
    find<ui::Label>("text", find("title"))->setText(title);
}

void CShapeLayer::setBackdrop(const char *picture) {
    auto *backdrop = find<ui::ImageView>("backdrop");
    backdrop->loadTexture(picture);
    backdrop->setPositionY(m_layout->getSize().height / 2);
}

void setVerb(CGameBaseLayer &screen, ui::Button *button, const Verb &verb, ButtonLook look) {
    setShown(button, !verb.word.empty());
    if (auto *word = dynamic_cast<ui::Label *>(button->getChildByName("word")))
        word->setText(verb.word);
    else
        button->setTitleText(verb.word.c_str());
    // The act is copied, so the button doesn't depend on the caller's Verb. It may be empty, and
    // calling an empty function would throw.
    screen.onTap(button, [act = verb.act] { // it may have turned grey under the finger
        if (act)
            act();
    });
    setButtonLook(button, verb.act ? look : ButtonLook::Grey);
    // A grey button gets mark 0, so the guide isn't given a target that does nothing.
    markGuideTarget(button, verb.act ? verb.guideMark : 0);
}

} // namespace Dunmarrow
