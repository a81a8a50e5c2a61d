#pragma once

#include "Classes/Game/CInterfaceLayer.h"
#include "engine/nodes/CCScene.h"

namespace orvel2d::extension {
class CCArmature;
}

namespace Dunmarrow::Game {

// The one scene of the game: the current interface, and above it the containers for popups, overlays and messages. From
// the back to the front these are the second (popups), the first (what must lie over them), the item tip, the lost
// connection, and the floating messages.
class CRootScene : public orvel2d::CCScene {
public:
    static CRootScene *getInstance(); // the director keeps it
    CRootScene();
    ~CRootScene() override;

    bool init() override;
    void initializeInterface(); // puts the layouts' area in the middle of the screen
    void onEnter() override;

    void OpenInterfaceLayer(int index);
    int GetCurInterfaceLayer() const; // its index; 0 for none
    void CloseInterfaceLayer(int index);
    void ClearAllLayers(); // every interface but the login screen, and whatever is in the containers but the messages

    // A child is taken away from where it was. One that could not be made is reported and left out.
    void Add1stNodeChild(orvel2d::CCNode *node);
    void Add2ndNodeChild(orvel2d::CCNode *node);
    void AddItemTipNodeChild(orvel2d::CCNode *node);
    void AddNDTipsNodeChild(orvel2d::CCNode *node);
    void Remove1stNodeChild(orvel2d::CCNode *node);
    void Remove2ndNodeChildByTag(int tag);
    void ShowTipsMessage(const char *text);

    // The channel service tells the game of sign-ins through these. They are registered once.
    void RegisterPlatformNotifiers();
    enum NotifierStatus { NotRegistered, Registered, ServiceReady, ServiceFailed };
    void SetRegisterSDKNotifierStatus(NotifierStatus status) { m_notifierStatus = status; }

private:
    CInterfaceLayer *m_interfaces = nullptr; // it and the containers are children of the scene
    orvel2d::CCNode *m_first = nullptr;
    orvel2d::CCNode *m_second = nullptr;
    orvel2d::CCNode *m_itemTip = nullptr;
    orvel2d::CCNode *m_disconnected = nullptr;
    orvel2d::CCNode *m_messages = nullptr;
    NotifierStatus m_notifierStatus = NotRegistered;
};

} // namespace Dunmarrow::Game

// Makes a popup of which there is one at a time and shows it, unless it is open. Gives the open one, or null when it
// can't be made.
template <class Popup, class... Arguments>
Popup *showPopup(Arguments &&...arguments) {
    if (!Popup::isOpen())
        Dunmarrow::Game::CRootScene::getInstance()->Add2ndNodeChild(Popup::create(arguments...));
    return Popup::isOpen() ? Popup::instance() : nullptr;
}

// The same for one that must lie over the other popups.
template <class Popup, class... Arguments>
Popup *showFrontPopup(Arguments &&...arguments) {
    if (!Popup::isOpen())
        Dunmarrow::Game::CRootScene::getInstance()->Add1stNodeChild(Popup::create(arguments...));
    return Popup::isOpen() ? Popup::instance() : nullptr;
}

inline constexpr int kBattleResultTag = 36; // of the battle's result in the second container

// A bar or a dialogue that is made once, and kept whether it is shown or not, until the player signs out.
void KeepSharedLayer(orvel2d::CCNode *layer);
void ReleaseSharedLayers(); // and runs every SignOutReset

// The finger of the novice guide, hidden at first. Null while there is none.
void CreateGuideAnimation();
orvel2d::extension::CCArmature *GetGuideAnimation();
void HideGuideAnimation();
