/*
 * Declares the popup that asks before a friend is deleted; the free function is the way to open
 * it, as it also sets the friend's id.
 */
#pragma once

#include "Classes/Game/CFilterLayer.h"

#include <cstdint>

// Asks whether the friend shall go.
void AddDeleteFriendTipsLayer(std::uint64_t friendId);

namespace Dunmarrow {

class DeleteFriendTipsLayer : public CFilterLayer {
public:
    static DeleteFriendTipsLayer *create() { return orvel2d::createObject<DeleteFriendTipsLayer>(); }
    bool init() override;

    void setFriendId(std::uint64_t friendId) { m_friendId = friendId; }

private:
    void removeFriend();

    std::uint64_t m_friendId = 0;
};

} // namespace Dunmarrow
