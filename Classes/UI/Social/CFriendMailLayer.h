#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/Tabs.h"

void openFriendMailLayer();

namespace Dunmarrow {

class RowList;

// What other players have sent, on three tabs: messages that weren't read, requests to be a friend, and stamina.
class CFriendMailLayer : public CFilterLayer, public SingleInstance<CFriendMailLayer>, public Data::CPlayerObserver {
public:
    static CFriendMailLayer *create() { return orvel2d::createObject<CFriendMailLayer>(); }
    bool init() override;

    void refreshTab(); // the list that is open, and the dots and counts of all

    void onFriendsChanged() override { refreshTab(); }
    void onFriendNews() override { refreshTab(); }

private:
    void onTabButton();
    void onBatchButton() const;

    Tabs m_tabs;
    RowList *m_list = nullptr;
};

} // namespace Dunmarrow
