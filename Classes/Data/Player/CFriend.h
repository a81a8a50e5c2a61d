#pragma once

#include "Classes/Data/Player/CGameObject.h"
#include "Classes/NetWork/PlayerRecords.h"

#include <cstdint>
#include <memory>

namespace Dunmarrow::Data {

// Another player: a friend, a follower who asks to become one, or one whom the search has found.
class CFriend : public CGameObject {
public:
    enum Relation { Close, Fan };
    enum Gift { NoGift, GiftWaits, GiftCollected };
    // What CPlayer::GetFriendInBag selects, and HasFriendTip asks for.
    enum Selection { WithNewMessage = 1, Followers = 2, Friends = 4, WithWaitingGift = 8, WithGift = 16 };

    static std::unique_ptr<CFriend> CreateFriend(const GameNet::SSCFriendData *record); // null for null
    void SetFriendData(const GameNet::SSCFriendData *record);

    const GameNet::SSCFriendData *GetFriendDetailInfo() const { return &m_record; }
    const char *GetRoleName() const { return m_record.name; }
    int GetLevel() const { return m_record.level; }
    int GetGender() const { return m_record.gender; }
    int GetFriendBattleVal() const { return m_battleValue; } // of all heroes in the formation

    void SetFriendTag(int tag) { m_tag = static_cast<std::uint8_t>(tag); } // a Relation
    bool IsClose() const { return m_tag == Close; }
    bool IsFan() const { return m_tag == Fan; }

    void SetNewMessageTag(bool isNew) { m_hasNewMessage = isNew; }
    bool GetNewMessageTag() const { return m_hasNewMessage; }
    bool HasNewMessage() const { return IsClose() && m_hasNewMessage; }

    // Stamina: whether the player may still give some today, and the Gift that came back.
    void SetGiveTiLiFlag(bool isAvailable) { m_canGive = isAvailable; }
    bool IsGiveFlagAvailable() const { return m_canGive; }
    void SetFriendGiveTiLiFlag(int state) { m_record.staminaGift = static_cast<std::uint8_t>(state); }
    int GetFriendGiveTiLiFlag() const { return m_record.staminaGift; }
    bool HasTiliFriend() const { return IsClose() && m_record.staminaGift != NoGift; }

    // The player has asked from the search screen.
    void SetStateHasDone(bool hasAsked) { m_hasAsked = hasAsked; }
    bool GetStateHasDone() const { return m_hasAsked; }

private:
    CFriend() : CGameObject(FriendObject) {}

    GameNet::SSCFriendData m_record{};
    std::int32_t m_battleValue = 0;
    std::uint8_t m_tag = 0;
    bool m_hasNewMessage = false;
    bool m_hasAsked = false;
    bool m_canGive = false;
};

} // namespace Dunmarrow::Data

// Whom the friend search has found. Those who are friends already are left out.
void addToFriendList(const Dunmarrow::GameNet::SSCFriendData *record);
void resetFriendList(const Dunmarrow::GameNet::SSCFriendData *record); // only this one
void releaseFriendList();
int getFriendListNum();
Dunmarrow::Data::CFriend *getFriendListItem(unsigned index); // null outside
