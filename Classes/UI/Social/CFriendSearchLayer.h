#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

void requestFriendRecommend(); // opens the search, empty, and waits for whom the server suggests
void openFriendSearchLayer();  // with those who were found

namespace Dunmarrow {

class RowList;
class TextBox;

// Strangers whom the player can ask to be friends: suggested ones, or the one whose name he has typed. A game master
// types his commands there too.
class CFriendSearchLayer : public CFilterLayer,
                           public SingleInstance<CFriendSearchLayer>,
                           public Data::CPlayerObserver {
public:
    static CFriendSearchLayer *create() { return orvel2d::createObject<CFriendSearchLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void reloadList();
    void onFriendsChanged() override;

private:
    void onSearchButton();
    void searchFor(const std::string &name);

    TextBox *m_name = nullptr;
    RowList *m_list = nullptr;
};

} // namespace Dunmarrow
