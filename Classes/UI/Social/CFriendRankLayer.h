#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/SingleInstance.h"

namespace Dunmarrow {

class RowList;

// The player's friends: he gives them stamina, writes to them and looks at their teams. From here he gets to what they
// have sent him, and to the search for more of them.
class CFriendRankLayer : public CGameBaseLayer, public SingleInstance<CFriendRankLayer>, public Data::CPlayerObserver {
public:
    static CFriendRankLayer *create() { return orvel2d::createObject<CFriendRankLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void refreshFriendList();
    void showNewTip(); // the dot of the mail, while something waits there

    void onFriendsChanged() override;
    void onFriendNews() override { showNewTip(); }

private:
    RowList *m_list = nullptr;
};

} // namespace Dunmarrow
