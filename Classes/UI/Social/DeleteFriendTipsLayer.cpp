/*
 * Asks before a friend is removed and sends the request once the player agrees.
 * AddDeleteFriendTipsLayer sets the friend's id before it hangs the popup in the scene, so the id
 * is in place before a button can be tapped.
 */
#include "Classes/UI/Social/DeleteFriendTipsLayer.h"

#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/MessageNames.h"

using Dunmarrow::DeleteFriendTipsLayer;

void AddDeleteFriendTipsLayer(std::uint64_t friendId) {
    DeleteFriendTipsLayer *question = DeleteFriendTipsLayer::create();
    // Without the popup no question appears, and nothing is deleted.
    if (!question)
        return;
    question->setFriendId(friendId);
    Dunmarrow::Game::CRootScene::getInstance()->Add2ndNodeChild(question);
}

namespace Dunmarrow {

bool DeleteFriendTipsLayer::init() {
    enum Tag : int { Keep = 1, Remove };
    if (!initializeFilterLayerFromJsonFile("json/cancelFriendsTips.json", kFrontPriority))
        return false;
    onTap(Keep, [this] { close(); });
    onTap(Remove, [this] { removeFriend(); });
    return true;
}

void DeleteFriendTipsLayer::removeFriend() {
    close();
    SendRequestAndWait(kDeleteFriend, m_friendId);
}

} // namespace Dunmarrow
