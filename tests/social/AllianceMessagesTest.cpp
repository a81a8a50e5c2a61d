// What the stand-in's alliances never do.

#include "Classes/Game/CRootScene.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Alliance/AllianceScreens.h"
#include "Classes/UI/Alliance/CCongressHallLayer.h"
#include "Classes/UI/Alliance/CDonatePlace.h"
#include "tests/game/HomeStage.h"

#include <gmock/gmock.h>

using namespace Dunmarrow;
using standin::Payload;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The first byte of the messages about a changed member or applicant: after 0 comes a bare id,
// after 1 a whole record.
enum Change { Goes, Comes };

class AllianceMessages : public HomeStage {
protected:
    static Payload alliance(int level = 1, int points = 0) {
        return Payload(347).i32(7).text("Kettle", 27).at(334).u8(1).u8(level).at(343).i32(points);
    }
    static Payload listed(int id, int level, int members) {
        return Payload(61).i32(id).at(31).u8(1).u8(level).at(57).u16(members);
    }
    static Payload applicant(std::uint64_t id) { return Payload(154).u64(id); }
    // A member's record is an applicant's 154 bytes with a byte of rank and two numbers behind:
    // 154 + 1 + 4 + 4 = 163.
    static Payload member(std::uint64_t id) { return applicant(id).at(154).u8(GuildMember).i32(0).i32(0); }

    void hear(MessageName name, const Payload &payload) { receive(name.type, name.id, payload); }
    static orvel2d::ui::Widget *donateGold() {
        constexpr int kInGold = 30, kDonate = 1;
        return findWidget(findWidget(CDonatePlace::instance()->GetLayout(), kInGold), kDonate);
    }
    // Applicants are found here too, told apart by their flag; null means that the id is neither.
    Data::CAllianceMember *known(std::uint64_t id) { return player.GetAllianceMemberByUniqueCode(id); }
};

} // namespace

// Level 4 wins with a single member, then 12 members come before 10 at level 3, so the ids run 3,
// 2, 1 although they came as 1, 2, 3.
TEST_F(AllianceMessages, theHighestLevelIsRankedFirstAndThenTheLargest) {
    hear(kAllianceRanking, Payload().u8(3).add(listed(1, 3, 10)).add(listed(2, 3, 12)).add(listed(3, 4, 1)));
    std::vector<int> ids;
    for (const GameNet::_SSCGuildListData &each : getAllianceRanking())
        ids.push_back(int(each.id));
    EXPECT_THAT(ids, ElementsAre(3, 2, 1));
}

// The first byte of a page is 1 on the last one. The page with member 1 must not open the home,
// the one with member 2 must, and the members of both are kept.
TEST_F(AllianceMessages, theLastPageOfMembersOpensTheHomeOnce) {
    hear(kAllianceInfo, alliance());
    enterAlliance();
    hear(kAllianceMemberList, Payload().u8(0).u16(1).add(member(1)));
    EXPECT_NE(scene->GetCurInterfaceLayer(), AllianceHomeInterface);
    hear(kAllianceMemberList, Payload().u8(1).u16(1).add(member(2)));
    EXPECT_EQ(scene->GetCurInterfaceLayer(), AllianceHomeInterface);
    EXPECT_TRUE(known(1) && known(2));
    EXPECT_THAT(requests(), ElementsAre("16/1:0")) << "the home doesn't ask again";

    leaveHomePage();
    // A last page that nobody waits for, here without a member, must not pull the player back to
    // the home he has left.
    hear(kAllianceMemberList, Payload().u8(1).u16(0));
    EXPECT_NE(scene->GetCurInterfaceLayer(), AllianceHomeInterface);
}

TEST_F(AllianceMessages, newsOfAnApplicantLeaveAMemberAlone) {
    hear(kAllianceApplicantChanged, Payload().u8(Comes).add(applicant(1)));
    hear(kAllianceMemberChanged, Payload().u8(Comes).add(member(1)));
    // The applicant's leaving is told after he has become a member, and a list that still names
    // him comes later still; neither may remove him or turn him back into an applicant.
    hear(kAllianceApplicantChanged, Payload().u8(Goes).u64(1));
    hear(kAllianceApplicantList, Payload().u8(1).u16(1).add(applicant(1)));
    ASSERT_TRUE(known(1));
    EXPECT_FALSE(known(1)->GetcApplicantFlag());
}

TEST_F(AllianceMessages, aDoubleClickDonatesOnce) {
    hear(kAllianceInfo, alliance(1, 0));
    OpenInterface(DonateInterface);
    press(donateGold());
    EXPECT_THAT(requests(), ElementsAre("16/20:1"));
    hear(kDonateToAlliance, Payload().u8(1).i32(11).i32(22).i32(22).i32(22));
    stage.tap(donateGold()->convertToWorldSpace(orvel2d::CCPointZero)); // the server was quicker than his finger
    EXPECT_THAT(requests(), IsEmpty());
    press(donateGold());
    EXPECT_THAT(requests(), ElementsAre("16/20:1"));
}

TEST_F(AllianceMessages, theHighestLevelTakesDonationsUntilItsLastBoxIsOpen) {
    const int highest = CGameDataManager::getInstance().GetMaxAllianceLvl();
    // Takes away what the player had, so that the 20 read below comes from the answer alone.
    player.AddDonatePts(INT32_MIN);
    // One point below the 300 of the last box: a donation still goes out although the level can't
    // rise, and at 300 no request leaves any more.
    hear(kAllianceInfo, alliance(highest, 299));
    OpenInterface(DonateInterface);
    press(donateGold());
    EXPECT_THAT(requests(), ElementsAre("16/20:1"));

    hear(kDonateToAlliance, Payload().u8(highest).i32(0).i32(300).i32(1).i32(20)); // he has no member's record
    EXPECT_EQ(player.GetCurDonatePts(), 20);
    press(donateGold());
    EXPECT_THAT(requests(), IsEmpty());
}

TEST_F(AllianceMessages, mayBeCutAnywhere) {
    hear(kAllianceInfo, alliance());
    OpenInterface(CongressHallInterface);
    constexpr int kMembersTab = 5;
    press(CCongressHallLayer::instance(), kMembersTab);
    // The order counts, as later messages build on earlier ones: members 1 and 2 are listed, 3
    // comes, 1 goes; applicant 4 is listed, 5 comes, 4 goes. That leaves members 2 and 3 and
    // applicant 5, who isn't in the count of members.
    const std::pair<MessageName, Payload> messages[] = {
        {kAllianceInfo, alliance(2)},
        {kAllianceRanking, Payload().u8(1).add(listed(1, 1, 1))},
        {kAllianceMemberList, Payload().u8(1).u16(2).add(member(1)).add(member(2))},
        {kAllianceMemberChanged, Payload().u8(Comes).add(member(3))},
        {kAllianceMemberChanged, Payload().u8(Goes).u64(1)},
        {kAllianceApplicantList, Payload().u8(1).u16(1).add(applicant(4))},
        {kAllianceApplicantChanged, Payload().u8(Comes).add(applicant(5))},
        {kAllianceApplicantChanged, Payload().u8(Goes).u64(4)},
        {kDonateToAlliance, Payload().u8(2).i32(1).i32(2).i32(3).i32(4)},
    };
    for (const auto &[name, payload] : messages)
        feedEveryLength(name.type, name.id, payload.str(), [this](auto &&packet) { manager.Dispatch(packet); });
    EXPECT_TRUE(known(2) && known(3) && known(5));
    EXPECT_FALSE(known(1) || known(4));
    EXPECT_EQ(int{player.GetAllianceData()->memberCount}, 2);
    EXPECT_EQ(player.GetAllianceDonateTimes(), 1) << "half an answer counts no donation";
}
