#pragma once

#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Alliance/CAllianceBoxTipsLayer.h"

#include <cstdint>

namespace Dunmarrow {

namespace Data {
class CAllianceMember;
}

// What the player's position allows him to do with another member. It knows that one only by his id, and closes when
// he leaves the alliance, or at a touch beside its card.
class CTopMemberTipsLayer : public CFilterLayer, public SingleInstance<CTopMemberTipsLayer> {
public:
    static void open(const Data::CAllianceMember &member); // unless it is open
    bool init() override;
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;

    void refreshMemberList(); // somebody has left

private:
    using Deed = void (*)(Data::CAllianceMember &member);

    void setAllianceMember(const Data::CAllianceMember &member);
    void offerLeadersDeeds(const Data::CAllianceMember &member);
    void offer(int button, CAllianceBoxTipsLayer::Question question, Deed deed);
    void showDeck();

    orvel2d::ui::Widget *m_panel = nullptr; // the leader's, or that of the others
    std::uint64_t m_roleId = 0;
    std::string m_name;
};

} // namespace Dunmarrow
