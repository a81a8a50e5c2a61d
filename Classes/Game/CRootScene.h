#pragma once

#include "Classes/Game/CInterfaceLayer.h"
#include "engine/nodes/CCScene.h"

namespace orvel2d::extension {
class CCArmature;
}

namespace Dunmarrow::Game {

// The one scene of the game: the current interface, and above it the containers for popups, overlays and messages. From
// the back to the front these are the item tip, the second (popups), the first (what must lie over them), the lost
// connection, and the floating messages.
class CRootScene : public orvel2d::CCScene {
public:
    static CRootScene *getInstance();
    static void releaseInstance(); // the program ends

    void initializeInterface();
    void onEnter() override;

    void OpenInterfaceLayer(int index);
    orvel2d::CCLayer *CreateInterfaceLayer(int index) const; // null, with a line in the log, for one that isn't there
    int GetCurInterfaceLayer() const;                        // its index; 0 for none
    void CloseInterfaceLayer(int index);
    void ClearAllLayers(); // every interface but the login screen, and whatever is in the containers

    // A child that could not be made is reported and left out.
    void Add1stNodeChild(orvel2d::CCNode *node);
    void Add2ndNodeChild(orvel2d::CCNode *node);
    void AddItemTipNodeChild(orvel2d::CCNode *node);
    void AddNDTipsNodeChild(orvel2d::CCNode *node);
    void Remove1stNodeChild(orvel2d::CCNode *node);
    void Remove2ndNodeChildByTag(int tag);
    void ShowTipsMessage(const char *text);

    // The channel service tells the game of sign-ins through these. They are registered once.
    void RegisterPlatformNotifiers();
    void SetRegisterSDKNotifierStatus(int status) { m_notifierStatus = status; }

private:
    void add(orvel2d::CCNode *container, orvel2d::CCNode *node, const char *function);

    CInterfaceLayer *m_interfaces = nullptr; // it and the containers are children of the scene
    orvel2d::CCNode *m_first = nullptr;
    orvel2d::CCNode *m_second = nullptr;
    orvel2d::CCNode *m_itemTip = nullptr;
    orvel2d::CCNode *m_disconnected = nullptr;
    orvel2d::CCNode *m_messages = nullptr;
    int m_notifierStatus = 0; // 0 not registered, 1 registered, 2 initialised, 3 that failed
};

} // namespace Dunmarrow::Game

inline constexpr int kBattleResultTag = 36; // of the battle's result in the second container

// A screen that is kept whether it is shown or not, until the player signs out: the bars and the story dialogue.
void KeepSharedLayer(orvel2d::CCNode *layer);
void ReleaseSharedLayers();

// The pointer of the novice guide, made hidden. Null while there is none.
void CreateGuideAnimation();
orvel2d::extension::CCArmature *GetGuideAnimation();
void HideGuideAnimation();
