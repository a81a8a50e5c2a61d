/*
 * Makes other players' objects from the server's records and keeps a file-wide list of those the
 * search found, which owns them. CreateFriend copies the record, so the message may go afterwards.
 */
#include "Classes/Data/Player/CFriend.h"

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/heroSummaries.h"

#include <iterator>
#include <vector>

namespace Dunmarrow::Data {

std::unique_ptr<CFriend> CFriend::CreateFriend(const GameNet::SSCFriendData *record) {
    if (!record)
        return nullptr;
    std::unique_ptr<CFriend> created(new CFriend);
    // SetFriendData leaves the unique code alone, so it is set here once.
    created->SetUniqueCode(record->roleId);
    created->SetFriendData(record);
    return created;
}

void CFriend::SetFriendData(const GameNet::SSCFriendData *record) {
    if (!record)
        return;
    m_record = *record;
    *std::rbegin(m_record.name) = '\0';
    m_battleValue = battleValueOf(m_record.heroes);
}

} // namespace Dunmarrow::Data

using Dunmarrow::Data::CFriend;

static std::vector<std::unique_ptr<CFriend>> g_FriendList;

void addToFriendList(const Dunmarrow::GameNet::SSCFriendData *record) {
    if (record && !Dunmarrow::Data::CPlayer::getInstance().isFriend(record->roleId))
        g_FriendList.push_back(CFriend::CreateFriend(record));
}

void resetFriendList(const Dunmarrow::GameNet::SSCFriendData *record) {
    // This destroys the listed objects, so pointers from getFriendListItem die here. The list
    // stays empty if the record is null or belongs to a friend.
    releaseFriendList();
    addToFriendList(record);
}

void releaseFriendList() {
    g_FriendList.clear();
}

int getFriendListNum() {
    return static_cast<int>(g_FriendList.size());
}

CFriend *getFriendListItem(unsigned index) {
    return index < g_FriendList.size() ? g_FriendList[index].get() : nullptr;
}
