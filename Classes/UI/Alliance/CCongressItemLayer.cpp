/*
 * Fills one row of the hall with a member or an applicant and sends what its buttons ask for.
 * setAllianceMember() draws the person and keeps just the role id, which answer() and act() use
 * later. An applicant's row has the two answers, a member's row one action: the popup for someone
 * else, the way out for the player himself. Drawing a member, his online state and a button's
 * pictures are free functions, so other views can use them too.
 */
#include "Classes/UI/Alliance/CCongressItemLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Alliance/AllianceViews.h"
#include "Classes/UI/Alliance/CTopMemberTipsLayer.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Social/People.h"

using namespace orvel2d;
using Dunmarrow::Data::CAllianceMember;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

namespace {

enum Tag { Approve = 1, Action, Power, Name, Level, Card, OnlineState, Head = 10, Refuse, Badge, Donated = 14 };

bool isAlone() {
    return ownAlliance().memberCount == 1;
}

// Runs once the player has agreed in the box. The head count is read again at that moment, so the
// request fits the alliance as it is then: the last member dissolves it, anyone else quits.
void leave() {
    if (isAlone())
        SendRequestAndWait(kDissolveAlliance);
    else
        SendRequestAndWait(kQuitAlliance, CPlayer::getInstance().GetRoleId());
}

} // namespace

void showMember(ui::Widget *parent, const CAllianceMember &member) {
    constexpr int kBadgesAfter = 28;
    const GameNet::SSAllianceMemberData &record = *member.GetMemberData();
    const PersonView person{findWidget<ui::ImageView>(parent, Head), findWidget<ui::Label>(parent, Name),
                            findWidget<ui::Label>(parent, Level)};
    person.show(fieldText(record.name), record.gender, record.level);
    findWidget<ui::Label>(parent, Power)->setText(std::to_string(member.GetMemberBattleVal()));

    auto *badge = findWidget<ui::ImageView>(parent, Badge);
    // Someone not at the top gets the badge of GuildMember, whatever position his record holds.
    // The picture's number is 28 plus the position, so position 1 would load pic_gonghui_029.png.
    const int position = member.IsTheMembeTop() ? record.position : GuildMember;
    badge->loadTexture(formatString("json/texture/pic/pic_gonghui_%03d.png", kBadgesAfter + position));
    badge->setVisible(!member.GetcApplicantFlag());
}

void setOnlineStateText(ui::Label *label, int offlineSeconds) {
    // Ordered from the largest unit down, since the loop below takes the first that fits. 90000
    // seconds give 1 day and 7300 give 2 hours, the rest being dropped; 59 fit none and are shown
    // as seconds.
    constexpr std::pair<int, const char *> kUnits[] = {{86400, "离线%d天"}, {3600, "离线%d小时"}, {60, "离线%d分钟"}};
    // Zero stands for a member who is online.
    if (offlineSeconds == 0)
        return label->setText(GetWord("在线"));
    for (const auto &[seconds, format] : kUnits)
        if (offlineSeconds >= seconds)
            return label->setText(formatString(GetWord(format), offlineSeconds / seconds));
    label->setText(formatString(GetWord("离线%d秒"), offlineSeconds));
}

// The pictures come in pairs: number 25 takes 025 for the normal look and 026 for the pressed one.
void setButtonPictures(ui::Button *button, int number) {
    button->loadTextureNormal(formatString("json/texture/btn/btn_gonghui_%03d.png", number));
    button->loadTexturePressed(formatString("json/texture/btn/btn_gonghui_%03d.png", number + 1));
}

bool CCongressItemLayer::init() {
    if (!initRow("json/gonghui_item_layer05.json"))
        return false;
    onTap(find(Head), [] {});
    onTap(Approve, [this] { answer(true); });
    onTap(Refuse, [this] { answer(false); });
    onTap(Action, [this] { act(); });
    return true;
}

void CCongressItemLayer::setAllianceMember(const CAllianceMember &member) {
    constexpr int kMorePicture = 25, kLeavePicture = 31;
    const CPlayer &player = CPlayer::getInstance();
    const GameNet::SSAllianceMemberData &record = *member.GetMemberData();
    const bool applies = member.GetcApplicantFlag();
    const bool isOwn = record.roleId == player.GetRoleId();
    // The buttons were wired in init(), before any member was known, and read this id when tapped.
    m_roleId = record.roleId;

    showMember(m_layout, member);
    find(Card)->setColor(isOwn ? kOwnRow : ccWHITE);
    find<ui::Label>(Donated)->setText(std::to_string(record.donateValue));
    setOnlineStateText(find<ui::Label>(OnlineState), record.offlineSeconds);
    setShown(find(OnlineState), !applies);
    setShown(find(Approve), applies);
    setShown(find(Refuse), applies);

    setButtonPictures(find<ui::Button>(Action), isOwn ? kLeavePicture : kMorePicture);
    setShown(find(Action), !applies);
}

void CCongressItemLayer::answer(bool approves) const {
    SendRequestAndWait(kAnswerApplicant, std::uint8_t{approves}, m_roleId);
}

void CCongressItemLayer::act() const {
    constexpr std::uint32_t kHandOverFirstText = 1605;
    const CPlayer &player = CPlayer::getInstance();
    // Looked up again, because the member may have gone since the row was filled; the tap then
    // does nothing.
    const CAllianceMember *member = player.GetAllianceMemberByUniqueCode(m_roleId);
    if (!member)
        return;
    if (m_roleId != player.GetRoleId())
        return CTopMemberTipsLayer::open(*member);
    // A leader can't leave others behind and is told to hand over first. Alone, he passes on to
    // the question about dissolving.
    if (player.IsAllianceLeader() && !isAlone())
        return ShowTipsMessage(GetString(kHandOverFirstText));
    CAllianceBoxTipsLayer::ask(isAlone() ? CAllianceBoxTipsLayer::Dissolve : CAllianceBoxTipsLayer::Leave,
                               fieldText(member->GetMemberData()->name), leave);
}

} // namespace Dunmarrow
