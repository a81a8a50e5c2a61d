// The player's alliance, its people, and the lists of all alliances. Requests that have no handler here are answered by
// these messages, or not at all.

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Player/CRankListData.h"
#include "Classes/Data/Player/ChatHistory.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/Awards.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/CTouchIsolationLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/awaitedPage.h"
#include "Classes/Messages/Reader.h"
#include "Classes/UI/Alliance/AllianceScreens.h"
#include "Classes/UI/Alliance/CAllianceHomeLayer.h"
#include "Classes/UI/Alliance/CAllianceShopListLayer.h"
#include "Classes/UI/Alliance/CCongressHallLayer.h"
#include "Classes/UI/Alliance/CDonatePlace.h"
#include "Classes/UI/Alliance/CTopMemberTipsLayer.h"
#include "Classes/UI/Shared/CDropItemFlyLayer.h"

#include <algorithm>

using namespace Dunmarrow;
using namespace Dunmarrow::Data;
using namespace Dunmarrow::GameNet;

static void Recv_NET_GS_ALLIANCE_INFO(Reader &reader) {
    const auto record = reader.PopRef<SSAllianceData>();
    player().SetPlayerExtData(&record);
}

// For answers that change nothing here, such as those to an application or to the choice of a vice
// leader. What they carry is left unread.
static void Recv_NET_GS_ALLIANCE_NONE(Reader &) {}

// --- All alliances

// The highest level first, and in one level the largest.
static GuildList readGuildList(Reader &reader) {
    GuildList alliances;
    reader.PopList<std::uint8_t, _SSCGuildListData>([&](const auto &alliance) { alliances.push_back(alliance); });
    // The level outweighs any number of members below 65536: level 3 with 20 members gives 196628,
    // level 2 with 50 gives 131122. Equal ones keep the order in which the server sent them.
    std::ranges::stable_sort(alliances, std::greater(),
                             [](const auto &alliance) { return alliance.level * 65536 + alliance.memberCount; });
    return alliances;
}

static void Recv_NET_GS_ALLIANCE_RANK_LIST(Reader &reader) {
    const GuildList alliances = readGuildList(reader);
    setAllianceRanking(alliances);
    // One message serves several screens. The ranking is stored in any case, then the first match
    // gets it: the application list before the congress hall, and the observers of the ranking
    // page only when neither is open and that page is set to alliances.
    if (CAllianceApplicationList::isOpen())
        CAllianceApplicationList::instance()->setGuildList(alliances);
    else if (CCongressHallLayer::isOpen())
        CCongressHallLayer::instance()->setGuildRankList(alliances);
    else if (CRankListData::getInstance().getRankType() == AllianceRanks)
        CPlayerObserver::tell(&CPlayerObserver::onRankList);
    RemoveNetDelayLayer();
}

// Answers both the request for alliances to join and the search. With the list closed, the message
// isn't even read, but the overlay still goes.
static void Recv_NET_GS_ALLIANCE_LIST(Reader &reader) {
    if (CAllianceApplicationList::isOpen())
        CAllianceApplicationList::instance()->setGuildList(readGuildList(reader));
    RemoveNetDelayLayer();
}

// --- Members and applicants

enum Change : std::uint8_t { Goes, Comes };

// Someone who applied before is already known under his role id. He is turned into a member in
// place, so that he doesn't stand in the list twice.
static void storeMember(const SSAllianceMemberData &record) {
    if (CAllianceMember *known = player().GetAllianceMemberByUniqueCode(record.roleId)) {
        known->SetcApplicantFlag(false);
        known->SetMemberData(&record);
    } else {
        player().AddAllianceMember(CAllianceMember::CreateMember(&record));
    }
}

// Applicants and members share one list. Whoever is in it already is left as he is, so a late
// application can't turn a member back into an applicant.
static void storeApplicant(const SSAllianceApplicantData &record) {
    if (!player().GetAllianceMemberByUniqueCode(record.roleId))
        player().AddAllianceMember(CAllianceMember::CreateApplicant(&record));
}

// Then he has just been admitted.
static bool isLookingForAlliance() {
    const int shown = Game::CRootScene::getInstance()->GetCurInterfaceLayer();
    // Relies on the order of the page numbers: whatever is numbered between these two counts as a
    // page of a player without an alliance.
    return shown >= NotAllianceMemberInterface && shown <= AllianceApplicationInterface;
}

// The list may come in several parts. Each is stored at once, but the pages wait for the part
// whose first byte is 1.
static void Recv_NET_GS_ALLIANCE_MEMBERS(Reader &reader) {
    const bool isLast = reader.PopRef<std::uint8_t>() == 1;
    reader.PopList<std::uint16_t, SSAllianceMemberData>(storeMember);
    if (!isLast)
        return;
    // The awaited page is asked about first, so that the wait is used up even when the player is
    // also on one of the searching pages. The other way round, it would stay set and could open
    // the home page at a later list.
    if (takeAwaitedPage(AllianceHomeInterface) || isLookingForAlliance()) {
        RemoveNetDelayLayer();
        if (CAllianceHomeLayer *home = CAllianceHomeLayer::instance())
            home->refreshAllianceInfo();
        OpenInterface(AllianceHomeInterface);
    }
    // Stands outside the condition above, because the hall may be open when nobody waits for the
    // home page.
    if (CCongressHallLayer::isOpen())
        CCongressHallLayer::instance()->refreshMemberList();
}

// The first byte decides what follows it: only a role id when someone goes, a whole record when
// someone comes. With any other value nothing more is read or stored, though open lists are still
// refreshed.
static void Recv_NET_GS_ALLIANCE_MEMBER_CHANGE(Reader &reader) {
    const auto change = reader.PopRef<std::uint8_t>();
    if (change == Goes)
        player().DestoryAllianceMember(reader.PopRef<std::uint64_t>());
    else if (change == Comes)
        storeMember(reader.PopRef<SSAllianceMemberData>());
    if (CTopMemberTipsLayer::isOpen())
        CTopMemberTipsLayer::instance()->refreshMemberList();
    if (CCongressHallLayer::isOpen()) {
        RemoveNetDelayLayer();
        CCongressHallLayer::instance()->refreshMemberList();
    }
}

static void Recv_NET_GS_ALLIANCE_APPLICANTS(Reader &reader) {
    // Any value but 0 marks the last part.
    const bool isLast = reader.PopRef<std::uint8_t>() != 0;
    reader.PopList<std::uint16_t, SSAllianceApplicantData>(storeApplicant);
    if (isLast && CCongressHallLayer::isOpen())
        CCongressHallLayer::instance()->refreshApplicantList();
}

static void Recv_NET_GS_ALLIANCE_APPLICANT_CHANGE(Reader &reader) {
    const auto change = reader.PopRef<std::uint8_t>();
    if (change == Goes) {
        const CAllianceMember *someone = player().GetAllianceMemberByUniqueCode(reader.PopRef<std::uint64_t>());
        // If he has been admitted in the meantime, he stands in the same list as a member, and has
        // to stay there when his application goes.
        if (someone && someone->GetcApplicantFlag())
            player().DestoryAllianceMember(someone->GetUniqueCode());
    } else if (change == Comes) {
        storeApplicant(reader.PopRef<SSAllianceApplicantData>());
    }
    if (CCongressHallLayer::isOpen()) {
        RemoveNetDelayLayer();
        CCongressHallLayer::instance()->refreshApplicantList();
        // Only a departure moves another applicant up under the finger; an arrival needs no such
        // pause.
        if (change == Goes)
            awaitGlance(); // the next one stands there now
    }
}

// --- The player is out

// He may have gone to another page before the answer came; then he stays there.
static void leaveAlliance(std::uint32_t text) {
    // The data goes whatever page is shown; only the change of page at the end depends on where
    // the player is. The range there follows the order of the page numbers again.
    player().ClearAllianceMembers();
    player().SetAllianceJiFen(0);                 // or the home page would go on telling of its boxes
    g_ChatHistory[AllianceChat].ReleaseAllData(); // or the next alliance would seem to have said this
    CPlayerObserver::tell(&CPlayerObserver::onChatChanged, AllianceChat);
    ShowTipsMessage(GetString(text));
    const int shown = Game::CRootScene::getInstance()->GetCurInterfaceLayer();
    if (shown >= AllianceHomeInterface && shown <= AllianceShopInterface)
        OpenInterface(HomePageInterface);
}

static void Recv_NET_GS_ALLIANCE_DISSOLVED(Reader &) {
    constexpr std::uint32_t kDissolvedText = 247;
    RemoveNetDelayLayer();
    leaveAlliance(kDissolvedText);
}

static void Recv_NET_GS_ALLIANCE_QUIT(Reader &) {
    constexpr std::uint32_t kLeftText = 234;
    RemoveNetDelayLayer();
    leaveAlliance(kLeftText);
}

// Leaves a waiting overlay alone, unlike the two above, which end one.
static void Recv_NET_GS_ALLIANCE_REMOVED(Reader &) {
    constexpr std::uint32_t kThrownOutText = 235;
    leaveAlliance(kThrownOutText);
}

// --- Donations, and what they bring

static void Recv_NET_GS_ALLIANCE_DONATE(Reader &reader) {
    // The five values are read in the order of the message before any is stored.
    const int level = reader.PopRef<std::uint8_t>();
    const int exp = reader.PopRef<std::int32_t>();
    const int points = reader.PopRef<std::int32_t>();
    const int donated = reader.PopRef<std::int32_t>();
    const int donationPoints = reader.PopRef<std::int32_t>();
    player().SetAllianceLvl(level);
    player().SetAllianceExp(exp);
    player().SetAllianceJiFen(points);
    // The message has no count of donations, so each answer adds one.
    player().SetAllianceDonateTimes(player().GetAllianceDonateTimes() + 1);
    // Without an entry of his own in the member list, only this one value is passed over.
    if (CAllianceMember *self = player().GetAllianceMemberSelf())
        self->SetDonateVal(donated);
    // The message tells the new total, while the player's record takes a difference: with 120 held
    // and 150 reported, 30 are added. Widening to 64 bits first keeps the subtraction from
    // overflowing.
    player().AddDonatePts(std::int64_t{donationPoints} - player().GetCurDonatePts());
    RemoveNetDelayLayer();
    if (CDonatePlace::isOpen())
        CDonatePlace::instance()->refreshDonateInfo();
    awaitGlance(); // a double click gives once
}

static void Recv_NET_GS_ALLIANCE_DONATE_AWARD(Reader &reader) {
    std::vector<SShowRaiseHero> awards;
    ReadShowRaiseHeroes(reader, awards);
    // The place is told even when the box held nothing.
    CDonatePlace::onBoxOpened();
    showDropItemFly(awards);
}

static void Recv_NET_GS_ALLIANCE_SHOP_BUY(Reader &reader) {
    ReadAwardItems(reader, true);
    CAllianceShopListLayer::onBuyResult();
}

static constexpr MessageHandler kHandlers[] = {
    {kAllianceInfo, Recv_NET_GS_ALLIANCE_INFO},
    {kAllianceRanking, Recv_NET_GS_ALLIANCE_RANK_LIST},
    {kAlliancesToJoin, Recv_NET_GS_ALLIANCE_LIST},
    {kAllianceMemberList, Recv_NET_GS_ALLIANCE_MEMBERS},
    {kAllianceMemberChanged, Recv_NET_GS_ALLIANCE_MEMBER_CHANGE},
    {kAllianceApplicantList, Recv_NET_GS_ALLIANCE_APPLICANTS},
    {kAllianceApplicantChanged, Recv_NET_GS_ALLIANCE_APPLICANT_CHANGE},
    {kFoundAlliance, Recv_NET_GS_ALLIANCE_NONE},
    {kDissolveAlliance, Recv_NET_GS_ALLIANCE_DISSOLVED},
    {kQuitAlliance, Recv_NET_GS_ALLIANCE_QUIT},
    {kApplyToAlliance, Recv_NET_GS_ALLIANCE_NONE},
    {kWithdrawApplication, Recv_NET_GS_ALLIANCE_NONE},
    {kAnswerApplicant, Recv_NET_GS_ALLIANCE_NONE},
    {kAppointViceLeader, Recv_NET_GS_ALLIANCE_NONE},
    {kKickMember, Recv_NET_GS_ALLIANCE_REMOVED},
    {kHandOverAlliance, Recv_NET_GS_ALLIANCE_NONE},
    {kSetAllianceJoinMode, Recv_NET_GS_ALLIANCE_NONE},
    {kDonateToAlliance, Recv_NET_GS_ALLIANCE_DONATE},
    {kClaimAllianceBox, Recv_NET_GS_ALLIANCE_DONATE_AWARD},
    {kBuyAllianceGoods, Recv_NET_GS_ALLIANCE_SHOP_BUY},
    {kSearchAlliance, Recv_NET_GS_ALLIANCE_LIST},
};
static const MessageTable s_table(kHandlers);
