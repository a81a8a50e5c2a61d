#pragma once

#include "Classes/Game/CGameBaseLayer.h"

#include <cstdint>
#include <string_view>
#include <vector>

// How screens show other players and what they write. All of it comes from strangers.

namespace Dunmarrow {

namespace Data {
class CFriend;
}

// Into a label with a size, in letters as large as it has room for.
void setTextInside(orvel2d::ui::Label *label, std::string_view text);

// Portrait, name and level.
struct PersonView {
    orvel2d::ui::ImageView *head = nullptr;
    orvel2d::ui::Label *name = nullptr;
    orvel2d::ui::Label *level = nullptr;
    orvel2d::ui::Label *power = nullptr; // only for a friend, and only where the layout has it

    void show(std::string_view roleName, int gender, int roleLevel) const;
    void show(const Data::CFriend &someone) const;
};

// Screens keep the ids of friends and followers, and look them up when they need them: any of them can go at any time.
std::vector<std::uint64_t> friendIds(int selection); // a CFriend::Selection
Data::CFriend *findFriend(std::uint64_t id);         // null when he is gone

// Says that the request is on its way, or that they are friends already. False when the line is down.
bool askToBeFriends(std::uint64_t roleId);

const char *friendCountText(); // against the limit; the text is formatString's
void showDeckOf(const Data::CFriend &someone, bool canDelete);

} // namespace Dunmarrow
