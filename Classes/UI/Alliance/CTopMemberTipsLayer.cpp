/*
 * Fills and runs the popup for one alliance member, on the leader's panel or on that of the
 * others, and wires its buttons to a deck, a friend request or a deed. A deed passes through a
 * question box: offer() binds the button to the question, and once that is confirmed the popup
 * closes, the member is looked up again by his id and the deed runs on him. Handing over and
 * appointing send a request and then change the positions on the client, while a kick only sends
 * and waits. setAllianceMember has to run before the popup is touched, because it sets the panel
 * that the touch handler tests.
 */
#include "Classes/UI/Alliance/CTopMemberTipsLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Alliance/CCongressHallLayer.h"
#include "Classes/UI/Alliance/CCongressItemLayer.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/closeIfOpen.h"
#include "Classes/UI/Social/People.h"
#include "engine/input/CCTouch.h"

#include <algorithm>

using namespace orvel2d;
using Dunmarrow::Data::CAllianceMember;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

namespace {

enum Panel { LeadersPanel = 3, OthersPanel };
// The tags of the two panels overlap: 2 is Appoint here and OthersKick on the other panel. A
// button is therefore looked up within m_panel.
enum LeadersButton { HandOver = 1, Appoint, Kick, Deck, Befriend };
enum OthersButton { OthersDeck = 1, OthersKick, OthersBefriend };

CAllianceMember *memberWithId(std::uint64_t roleId) {
    return CPlayer::getInstance().GetAllianceMemberByUniqueCode(roleId);
}

void showPositions() {
    if (CCongressHallLayer *hall = CCongressHallLayer::instance())
        hall->refreshMemberList();
}

// The server answers neither this nor an appointment.
void handOver(CAllianceMember &member) {
    if (!SendRequestAndApply(kHandOverAlliance, member.GetUniqueCode()))
        return;
    // This comes before the member's own change, because the former leader takes over the position
    // that the member still has. The other way round both would end up as GuildLeader.
    if (CAllianceMember *self = CPlayer::getInstance().GetAllianceMemberSelf())
        self->SetAllianceMemberPosition(EGuildPosition(member.GetMemberData()->position));
    member.SetAllianceMemberPosition(GuildLeader);
    showPositions();
}

void appointOrDismiss(CAllianceMember &member) {
    if (!SendRequestAndApply(kAppointViceLeader, member.GetUniqueCode()))
        return;
    // A plain member becomes vice leader, and whoever is anything else becomes a plain member. The
    // position is read after the confirmation, not when the popup was filled.
    member.SetAllianceMemberPosition(member.GetMemberData()->position == GuildMember ? GuildViceLeader : GuildMember);
    showPositions();
}

void kick(CAllianceMember &member) {
    SendRequestAndWait(kKickMember, member.GetUniqueCode());
}

} // namespace

void CTopMemberTipsLayer::open(const CAllianceMember &member) {
    auto *popup = isOpen() ? nullptr : createObject<CTopMemberTipsLayer>();
    if (!popup)
        return;
    popup->setAllianceMember(member);
    Game::CRootScene::getInstance()->Add2ndNodeChild(popup);
}

bool CTopMemberTipsLayer::init() {
    return initializeFilterLayerFromJsonFile("json/gonghui_tips_layer05.json", kDetailPriority);
}

void CTopMemberTipsLayer::setAllianceMember(const CAllianceMember &member) {
    const CPlayer &player = CPlayer::getInstance();
    const bool leads = player.IsAllianceLeader();
    // The id, the name and the panel are set first: offer() copies m_roleId into its closure and
    // looks for the button in m_panel.
    m_roleId = member.GetUniqueCode();
    m_name = oneLine(fieldText(member.GetMemberData()->name));
    m_panel = find(leads ? LeadersPanel : OthersPanel);
    setShown(find(leads ? OthersPanel : LeadersPanel), false);
    showMember(find("member", m_panel), member);

    onQuietTap(find(leads ? int(Deck) : OthersDeck, m_panel), [this] { showDeck(); });
    onQuietTap(find(leads ? int(Befriend) : OthersBefriend, m_panel), [this] { askToBeFriends(m_roleId); });
    // The return keeps the leader away from the lines below. On his panel OthersKick, tag 2, would
    // find the Appoint button and bind a kick to it.
    if (leads)
        return offerLeadersDeeds(member);
    offer(OthersKick, CAllianceBoxTipsLayer::Kick, kick);
    // The button is wired for everyone who doesn't lead, but only a vice leader gets to see it.
    setShown(find(OthersKick, m_panel), player.IsAllianceViceLeader());
}

void CTopMemberTipsLayer::offerLeadersDeeds(const CAllianceMember &member) {
    constexpr int kAppointPicture = 33, kDismissPicture = 35;
    const bool isPlain = member.GetMemberData()->position == GuildMember;
    setButtonPictures(find<ui::Button>(Appoint, m_panel), isPlain ? kAppointPicture : kDismissPicture);
    offer(Appoint, isPlain ? CAllianceBoxTipsLayer::Appoint : CAllianceBoxTipsLayer::Dismiss, appointOrDismiss);
    offer(HandOver, CAllianceBoxTipsLayer::HandOver, handOver);
    offer(Kick, CAllianceBoxTipsLayer::Kick, kick);
}

void CTopMemberTipsLayer::offer(int button, CAllianceBoxTipsLayer::Question question, Deed deed) {
    // The closure holds copies of the id and the deed and nothing of the popup, since its first
    // step closes that popup. If the member has left while the question was open, the lookup gives
    // null and no request goes out.
    const auto confirmed = [roleId = m_roleId, deed] {
        closeIfOpen<CTopMemberTipsLayer>();
        if (CAllianceMember *member = memberWithId(roleId))
            deed(*member);
    };
    onTap(find(button, m_panel), [=, this] { CAllianceBoxTipsLayer::ask(question, m_name, confirmed); });
}

// A deck shows the team without its bench.
void CTopMemberTipsLayer::showDeck() {
    close();
    const CAllianceMember *member = memberWithId(m_roleId);
    if (!member)
        return;
    const GameNet::SSAllianceMemberData &record = *member->GetMemberData();
    GameNet::SSCFriendData someone{.roleId = record.roleId, .gender = record.gender, .level = record.level};
    copyStringN(someone.name, record.name);
    // The target array sets the count, so record.heroes must hold at least that many; the rest is
    // left out.
    std::copy_n(record.heroes, std::size(someone.heroes), someone.heroes);
    AddMemberDeckHeroesLayer(someone, std::uint32_t(member->GetMemberBattleVal()));
}

void CTopMemberTipsLayer::ccTouchEnded(CCTouch *touch, CCEvent *) {
    if (!m_panel->hitTest(touch->getLocation()))
        close();
}

void CTopMemberTipsLayer::refreshMemberList() {
    // Only the loss of the member closes the popup. A mere change of his position leaves it as it
    // was filled.
    if (memberWithId(m_roleId))
        return;
    // An open question goes first, as it would ask about somebody who is no longer in the
    // alliance.
    closeIfOpen<CAllianceBoxTipsLayer>();
    close();
}

} // namespace Dunmarrow
