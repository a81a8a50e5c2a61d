/*
 * Shows a short message that unfolds, stays long enough to be read, folds up and removes itself.
 * SetTipsText starts it, and update carries it from stage to stage on the time since the last
 * enter. It runs only while the layer is in the scene, as onEnter and onExit switch the updates on
 * and off.
 */
#include "Classes/Game/TipsMessage.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Game/CRootScene.h"
#include "engine/base/CCArray.h"
#include "engine/labels/CCLabelTTF.h"
#include "extensions/controls/CCScale9Sprite.h"

using namespace orvel2d;

void ShowTipsMessage(const char *text) {
    Dunmarrow::Game::CRootScene::getInstance()->ShowTipsMessage(text);
}

namespace Dunmarrow {

constexpr CCPoint kCenter{384, 640};
constexpr float kFolded = 0.01f;

bool CTipsLayer::init() {
    if (!CCLayer::init())
        return false;
    setContentSize(CCSize(kCenter.x * 2, kCenter.y * 2)); // it folds towards the middle, on taller screens too
    if (auto *background = extension::CCScale9Sprite::create("json/texture/pic/pic_ditu_079.png")) {
        background->setAnchorPoint({0.5f, 0.5f});
        background->setPosition(kCenter);
        addChild(background);
    }
    m_label = CCLabelTTF::create();
    m_label->setAnchorPoint({0.5f, 0.5f});
    m_label->setPosition(kCenter);
    m_label->setFontName("AmericanTypewriter");
    m_label->setFontSize(36);
    m_label->setDimensions(CCSize(500, 250));
    m_label->setHorizontalAlignment(kCCTextAlignmentCenter);
    m_label->setVerticalAlignment(kCCVerticalTextAlignmentCenter);
    addChild(m_label);
    setPosition(CCPointZero);
    return true;
}

constexpr float kLeastSeconds = 1;

// A few words are read in a second, a sentence in three.
static float secondsToRead(std::string_view text) {
    // 40 characters give 2 seconds, 20 or fewer the least of 1. Bytes are counted, so a letter of
    // several bytes counts several times.
    constexpr float kForLetter = 0.05f;
    return std::max(kLeastSeconds, kForLetter * float(text.size()));
}

// One that a newer one lies on must not come back when that has gone.
static bool isCovered(const CTipsLayer &message) {
    // The newest message is the parent's last child. This needs a parent, which a layer has while
    // it is being updated.
    return message.getParent()->getChildren()->lastObject() != &message;
}

void CTipsLayer::SetTipsText(const char *text) {
    enter(kOpening);
    setScaleY(kFolded);
    m_label->setString(text ? text : "");
    m_holdSeconds = secondsToRead(m_label->getString());
}

void CTipsLayer::onEnter() {
    CCLayer::onEnter();
    scheduleUpdate();
}

void CTipsLayer::onExit() {
    unscheduleUpdate();
    CCLayer::onExit();
}

// Each stage measures its time from 0, so the stage must be changed through here.
void CTipsLayer::enter(Stage stage) {
    m_stage = stage;
    m_elapsed = 0;
}

void CTipsLayer::update(float dt) {
    constexpr float kFoldSeconds = 0.25f;
    if (m_stage == kWaiting)
        return;
    m_elapsed += dt;
    const float folded = m_elapsed / kFoldSeconds;
    switch (m_stage) {
    case kWaiting:
        return;
    case kOpening:
        setScaleY(std::min(folded, 1.0f));
        if (folded >= 1)
            enter(kHolding);
        return;
    case kHolding:
        // Looked at on every update: a message covered after 2 seconds closes at once, even if its
        // text had earned 3.
        if (m_elapsed > (isCovered(*this) ? kLeastSeconds : m_holdSeconds))
            enter(kClosing);
        return;
    case kClosing:
        // After 0.1 of the 0.25 seconds, 0.6 of the height is left.
        setScaleY(std::max(1 - folded, kFolded));
        if (folded >= 1) {
            setVisible(false);
            // The layer is hidden now and removed on the next update.
            enter(kRemoving);
        }
        return;
    case kRemoving:
        unscheduleUpdate();
        // The parent may hold the last reference, so nothing of the layer may be used after this.
        removeFromParentAndCleanup(true);
        return;
    }
}

} // namespace Dunmarrow
