/*
 * Plays a player's dealings with alliances: looking for one, joining, donating, buying, founding,
 * leading, handing over and being thrown out. Each test gives play() a coroutine that taps items
 * by path and waits for what appears; steps that several journeys need are coroutines of their
 * own. player() is the client's view, while serversPlayer() reaches the server's, to prepare a
 * state or to see what was kept. The steps build on one another, so a later one relies on the
 * points, members and open screen that the earlier ones left.
 */
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Alliance/AllianceScreens.h"
#include "Classes/UI/Alliance/CCongressItemLayer.h"
#include "standin/MessageNames.h"
#include "standin/alliances/Alliances.h"
#include "standin/shared/Heroes.h"
#include "standin/shared/Purse.h"
#include "tests/journey/kit/Steps.h"

using namespace Dunmarrow;
using Dunmarrow::Data::CPlayer;

namespace {

// Screens and popups as beginnings of paths, each with its slash; only the door is a whole path,
// that of the button on the home page.
const std::string kDoor = "mainbottomlayer_01/17", kEntry = "gonghui_layer01/", kFounding = "gonghui_layer02/",
                  kList = "gonghui_layer03/", kHome = "gonghui_layer04/", kHall = "gonghui_layer05/",
                  kWell = "gonghui_layer06/", kShop = "gonghui_layer07/", kMember = "gonghui_tips_layer05/",
                  kQuestion = "gonghui_tips_layer08/", kEmblems = "gonghui_tips_layer02/";

// Rows are found by a name in them and not by place, since the order changes with the ranks.
std::string rowOf(const std::string &name) {
    return kHall + "['" + name + "']/";
}

std::string ownRow() {
    return rowOf(player().GetPlayerName());
}

// The question is read before it is answered, so that a button which asks the wrong thing fails
// here. An asterisk in the question matches any text.
Script confirms(Traveller &traveller, std::string button, std::string question) {
    co_await traveller.taps(button);
    co_await traveller.reads(kQuestion + "3", question);
    co_await traveller.taps(kQuestion + "'Yes'");
}

Script takesRewards(Traveller &traveller) {
    co_await traveller.sees("jianglitips_001/'Donation points'");
    co_await traveller.waits(2);
    co_await traveller.taps("jianglitips_001/'Splendid'");
}

// Starts on the home page. This alliance needs no approval: the tap on its row leads straight to
// its home screen.
Script joinsBran(Traveller &traveller) {
    co_await traveller.taps(kDoor);
    co_await traveller.taps(kEntry + "'Join one'");
    co_await traveller.taps(kList + "['Bran']/2");
    co_await traveller.reads(kHome + "3", "NightShift");
}

// The player must already have the level and the diamonds for it. The name on the home screen
// shows that the alliance exists.
Script founds(Traveller &traveller, std::string name) {
    co_await traveller.taps(kDoor);
    co_await traveller.taps(kEntry + "'Start one'");
    co_await fillsBox(traveller, kFounding + "11", name);
    co_await traveller.taps(kFounding + "'Create'");
    co_await traveller.reads(kHome + "3", name);
}

// Starts from the alliance's home screen; a script that is inside the hall must go back first or
// tap the tab itself.
Script opensTab(Traveller &traveller, std::string tab) {
    co_await traveller.taps(kHome + "'Hall'");
    co_await traveller.taps(kHall + tab);
}

// Its button says already that he has applied, and comes back as it was.
Script findsOutThatItIsGone(Traveller &traveller) {
    const auto renumber = [&](int from, int to) {
        traveller.serversPlayer().part<standin::Alliances>().withId(from).id = to;
    };
    // With another number on the server, the alliance that the client still lists as 2 can't be
    // found, as if it had been dissolved. It gets its number back before the list is fetched
    // again, because later steps apply to it.
    renumber(2, 99);
    co_await traveller.taps(kList + "['Merrow']/2");
    co_await isTold(traveller, "*connected*");
    renumber(99, 2);
    co_await traveller.taps(kList + "'Show all'");
}

Script looksForOne(Traveller &traveller) {
    co_await traveller.taps(kDoor);
    co_await traveller.shows("none", kEntry + "2");
    co_await traveller.taps(kEntry + "'Join one'");
    co_await traveller.sees(kList + "[0]/'NightShift'");
    // Asks the server's record and not the button: a time of 0 means that no application is
    // waiting.
    const auto hasApplied = [&] {
        return traveller.serversPlayer().part<standin::Alliances>().withId(2).admitsPlayerAt != 0;
    };
    co_await traveller.taps(kList + "['Merrow']/2");
    EXPECT_TRUE(hasApplied());
    co_await traveller.shows("list", kList + "1");

    // The limit lies at 24: one letter more is refused, while exactly 24 are searched for and
    // merely find nothing.
    co_await fillsBox(traveller, kList + "3", std::string(25, 'a'));
    co_await traveller.taps(kList + "'Search'");
    co_await isTold(traveller, "This text is too long.");
    co_await fillsBox(traveller, kList + "3", std::string(24, 'a'));
    co_await traveller.taps(kList + "'Search'");
    co_await traveller.shows("nothing-found", kList + "empty");
    // Part of a name is enough: "Lost" keeps LostProperty, in Merrow's row, and drops Bran's.
    co_await fillsBox(traveller, kList + "3", "Lost");
    co_await traveller.taps(kList + "'Search'");
    co_await traveller.seesNo(kList + "'Bran'");
    // The second tap on the same button takes the application back.
    co_await traveller.taps(kList + "['Merrow']/2");
    EXPECT_FALSE(hasApplied());

    co_await traveller.taps(kList + "'Show all'");
    // The server answers the tap with result 125, which the client has to put into words; Bran's
    // alliance itself stays as it is.
    traveller.suffers("result 125");
    co_await traveller.taps(kList + "['Bran']/2");
    co_await isTold(traveller, "This alliance is full.");
    traveller.recovers();
    co_await findsOutThatItIsGone(traveller);
    co_await traveller.taps(kList + "['Merrow']/2");
    co_await traveller.reads(kHome + "3", "LostProperty"); // it has admitted him
}

Script donates(Traveller &traveller) {
    co_await traveller.taps(kHome + "'Donate'");
    // This box isn't earned yet, so the tap only shows what is in it. Box 27 is earned and hands
    // over its rewards, which sets flag 0.
    co_await traveller.taps(kWell + "29");
    co_await traveller.shows("box", "AllianceJifenBox/5");
    co_await traveller.taps("AllianceJifenBox/5");
    co_await traveller.taps(kWell + "27");
    co_await takesRewards(traveller);
    EXPECT_TRUE(player().GetAllianceBoxFlag(0));
    co_await traveller.shows("well", kWell + "30");

    // One short of the price leads to the layer for getting gold; exactly 15000 then pays.
    co_await traveller.orders("gold 14999");
    co_await traveller.taps(kWell + "30/1");
    co_await traveller.taps("money_product_layer/8");
    co_await traveller.orders("gold 15000");
    // Three donations are allowed, and they bring the counter to 0/3. The fourth tap must pass
    // without a message.
    for (const char *kind : {"30/1", "31/1", "32/1", "32/1"})
        co_await traveller.taps(kWell + kind);
    EXPECT_FALSE(Traveller::find("'You can*'")) << "the fourth isn't even asked for";
    EXPECT_EQ(Traveller::textOf(kWell + "19"), "0/3");
    EXPECT_EQ(Traveller::textOf(kWell + "26/2"), "584/400");
    co_await traveller.shows("donated", kWell + "30");

    traveller.suffers("silent"); // the box is his although the screen has gone
    // With 584 of 400 points the same box can now be taken. The screen closes before the answer
    // comes, so rewards and flag 2 must not depend on it.
    co_await traveller.taps(kWell + "29");
    CloseInterface(DonateInterface);
    g_bAllianceHomeIsAsked = true;
    OpenInterface(AllianceHomeInterface);
    traveller.recovers();
    co_await takesRewards(traveller);
    EXPECT_TRUE(player().GetAllianceBoxFlag(2));
}

Script buys(Traveller &traveller) {
    // Server and client keep their own counts, so both are set to 99. AddDonatePts() adds, hence
    // the difference: with 30 in hand it is given 69. One purchase at 50 then leaves 49, one too
    // few for the second.
    traveller.serversPlayer().part<standin::Purse>().donationPoints = 99;
    player().AddDonatePts(99 - player().GetCurDonatePts());
    co_await traveller.taps(kHome + "'Shop'");
    co_await traveller.shows("shop", kShop + "[0]/'50'");
    co_await traveller.taps(kShop + "9");
    co_await isTold(traveller, "This shop isn* open yet.");
    co_await traveller.taps(kShop + "[0]/'Buy'");
    co_await traveller.reads(kShop + "7", "49");
    co_await traveller.taps(kShop + "[0]/'Buy'");
    co_await isTold(traveller, "You don* have enough donation points.");
    co_await traveller.taps(kShop + "13");
}

// That of the home page, in which a hero on the bench counts too.
Script findsHisPowerInTheHall(Traveller &traveller) {
    // The first place behind the line-up. The last hero is moved there on the server, the battle
    // value grows, and the row in the hall must show the same number.
    constexpr int kBench = CPlayer::kLineUpSize;
    const int before = player().GetDeckBattleValue();
    co_await traveller.findsChanged(
        [](standin::Player &player) { player.part<standin::Heroes>().all.back().slot = kBench; });
    EXPECT_GT(player().GetDeckBattleValue(), before);
    co_await traveller.taps(kDoor);
    co_await opensTab(traveller, "5");
    co_await traveller.scrollsTo(ownRow() + "'" + std::to_string(player().GetDeckBattleValue()) + "'");
    // The caller goes on with the door, which is on the home page.
    OpenInterface(HomePageInterface);
}

Script isAMember(Traveller &traveller) {
    co_await joinsBran(traveller);
    co_await traveller.shows("home", kHome + "12/1");
    co_await donates(traveller);
    co_await buys(traveller);
    // From here on the client knows only what the server kept of the donations and purchases.
    co_await traveller.signsInAnew();
    co_await findsHisPowerInTheHall(traveller);

    co_await traveller.taps(kDoor);
    co_await traveller.taps(kHome + "'Hall'");
    co_await traveller.shows("hall", kHall + "'5/26'");
    // A plain member gets neither the applicants nor the button for changes, and below no button
    // to remove others.
    EXPECT_FALSE(Traveller::find(kHall + "'Applicants'") || Traveller::find(kHall + "'Change'"));
    co_await traveller.taps(kHall + "'Ranking'");
    co_await traveller.shows("ranking", kHall + "[1]/'LostProperty'");
    co_await traveller.taps(kHall + "5");
    co_await traveller.shows("members", kHall + "[0]/'Bran'");
    co_await traveller.taps(rowOf("Pebble") + "2");
    co_await traveller.shows("member", kMember + "'Pebble'");
    EXPECT_FALSE(Traveller::find(kMember + "'Kick'"));
    co_await traveller.taps(kMember + "'Befriend'");
    // Befriending goes through the server, so the friend appears only after a while; 3 is Pebble's
    // unique code.
    co_await traveller.until("a new friend", [] { return player().GetFriendByUniqueCode(3) != nullptr; });
    co_await traveller.taps(kMember + "'Pebble'");
    EXPECT_TRUE(Traveller::find(kMember + "4"));
    // A tap beside the popup closes it.
    co_await traveller.tapsAt({384, 300});
    co_await traveller.seesNo(kMember + "4");

    // The same button in the player's own row asks by rank: a member about leaving, a leader who
    // is alone about dissolving. A leader with others in the alliance is told to hand it over
    // first.
    co_await confirms(traveller, ownRow() + "2", "*, do you want to leave the alliance?");
    co_await traveller.sees(kDoor);
    // The boxes must go with the alliance, or the client would still count one as waiting.
    EXPECT_FALSE(player().IsBelongAlliance() || player().HasAllianceBoxToOpen());
}

Script isTurnedAway(Traveller &traveller) {
    co_await traveller.taps(kDoor);
    co_await traveller.taps(kEntry + "'Start one'");
    // The rows follow the order of the tests. Level 19 is too low in the first three, yet an empty
    // or overlong name is reported first. Nine of these characters take 27 bytes in UTF-8, over
    // the limit of 24. A name with a space is turned down only once the level is enough.
    const struct {
        const char *order, *name, *told;
    } cases[] = {{"level 19", "", "Please enter a name."},
                 {"level 19", "夜夜夜夜夜夜夜夜夜", "This text is too long."},
                 {"level 19", "Kettle", "You need level 20 to found an alliance."},
                 {"level 50", "two words", "Please choose a name without*"}};
    for (const auto &[order, name, told] : cases) {
        co_await traveller.orders(order);
        co_await fillsBox(traveller, kFounding + "11", name);
        co_await traveller.taps(kFounding + "'Create'");
        co_await isTold(traveller, told);
    }
    // Founding costs 500. At 499 the player is led to buying diamonds; he then gets exactly 500,
    // which foundsAndDissolves() spends down to 0.
    co_await traveller.orders("diamonds 499");
    co_await traveller.taps(kFounding + "'Create'");
    co_await traveller.taps("buy_tips_layer/7");
    co_await traveller.orders("diamonds 500");
}

Script foundsAndDissolves(Traveller &traveller) {
    co_await isTurnedAway(traveller);
    co_await traveller.taps(kFounding + "5");
    co_await traveller.taps(kEmblems + "5/14");
    co_await traveller.shows("emblems", kEmblems + "'Done'");
    co_await traveller.taps(kEmblems + "'Done'");
    // Eight characters of three bytes each are 24 bytes, the longest name that is allowed.
    co_await fillsBox(traveller, kFounding + "11", "夜夜夜夜夜夜夜夜");
    co_await traveller.shows("founding", kFounding + "5");
    co_await traveller.taps(kFounding + "'Create'");
    co_await traveller.reads(kHome + "3", "夜夜夜夜夜夜夜夜");
    EXPECT_EQ(player().GetAllianceData()->icon, 14);
    EXPECT_EQ(player().GetCurDiamond(), 0);

    co_await opensTab(traveller, "5");
    co_await traveller.taps(ownRow() + "2");
    co_await traveller.shows("dissolve", kQuestion + "3");
    // First a no, after which the alliance must still be there for the same question to be asked
    // again.
    co_await traveller.taps(kQuestion + "'No'");
    co_await confirms(traveller, ownRow() + "2", "*Dissolve the alliance?");
    co_await isTold(traveller, "The alliance has been dissolved.");
    // Only the two alliances from the beginning are left on the server.
    EXPECT_EQ(traveller.serversPlayer().part<standin::Alliances>().all.size(), 2);
}

Script leads(Traveller &traveller) {
    co_await founds(traveller, "Kettle");
    co_await opensTab(traveller, "'Applicants'");
    // The list is empty at first and fills while it is open, without another tap.
    co_await traveller.shows("nobody", kHall + "empty");
    co_await traveller.shows("applicants", rowOf("Nell") + "1");
    co_await traveller.taps(rowOf("Nell") + "'Refuse'");
    // One is refused and three are let in, which with the player makes the 4 of 20 in the hall and
    // the 4 in the ranking.
    for (const char *name : {"Wilgar", "Thornby", "Ketterick"})
        co_await traveller.taps(rowOf(name) + "'Approve'");
    co_await traveller.sees(kHall + "empty");

    co_await traveller.taps(kHall + "4");
    co_await traveller.taps(kHall + "'Change'");
    co_await traveller.taps(kHall + "10/1/2");
    co_await traveller.taps(kEmblems + "5/3");
    co_await traveller.taps(kEmblems + "'Done'");
    co_await traveller.shows("hall", kHall + "'4/20'");
    co_await traveller.taps(kHall + "'Ranking'");
    co_await traveller.reads(rowOf("Kettle") + "6", "4"); // he has admitted them since he came in

    co_await traveller.taps(kHall + "5");
    co_await traveller.sees(kHall + "[1]/'Wilgar'");
    // The way out is barred while others are in the alliance and he leads it.
    co_await traveller.taps(ownRow() + "2");
    co_await isTold(traveller, "Hand the alliance over to somebody first.*");
    co_await traveller.taps(rowOf("Thornby") + "2");
    co_await traveller.shows("member", kMember + "'Thornby'");
    // One button serves both ways: it appoints a plain member and dismisses a vice leader. The new
    // rank moves Thornby up to the place behind the leader, where Wilgar stood.
    co_await confirms(traveller, kMember + "3/2", "Appoint Thornby vice leader?");
    co_await traveller.sees(kHall + "[1]/'Thornby'");
    co_await traveller.taps(rowOf("Thornby") + "2");
    co_await confirms(traveller, kMember + "3/2", "Dismiss Thornby as vice leader?");
    co_await traveller.taps(rowOf("Ketterick") + "2");
    co_await confirms(traveller, kMember + "'Kick'", "Remove Ketterick from the alliance?");
    co_await traveller.seesNo(kHall + "'Ketterick'");
    co_await traveller.taps(rowOf("Wilgar") + "2");
    co_await confirms(traveller, kMember + "'Hand over'", "Hand the alliance over to Wilgar?");
    co_await traveller.shows("handed-over", kHall + "[0]/'Wilgar'");
    // Wilgar had no rank of his own to give in exchange, so the player is now a plain member and
    // loses the applicants.
    EXPECT_FALSE(Traveller::find(kHall + "'Applicants'"));
    co_await traveller.taps(rowOf("Wilgar") + "2");
    co_await traveller.taps(kMember + "'Team'");
    co_await traveller.seesNo(kMember + "4");
    co_await traveller.shows("team", "jjc01_layer/10/1/'Wilgar'");
    EXPECT_FALSE(Traveller::find("jjc01_layer/'Remove'"));
    co_await traveller.taps("jjc01_layer/9");
}

// The lead goes to a vice leader, whose place the player takes.
Script stepsDown(Traveller &traveller) {
    co_await founds(traveller, "Kettle");
    co_await opensTab(traveller, "'Applicants'");
    co_await traveller.sees(rowOf("Ketterick") + "1"); // the third to ask
    for (const char *name : {"Wilgar", "Thornby"})
        co_await traveller.taps(rowOf(name) + "'Approve'");
    co_await traveller.taps(kHall + "5");
    // First Wilgar is appointed, then he gets the lead. Because he was vice leader, the two change
    // ranks, and the player doesn't fall to plain member as he does in leads().
    for (const char *deed : {"3/2", "'Hand over'"}) {
        co_await traveller.taps(rowOf("Wilgar") + "2");
        co_await confirms(traveller, kMember + deed, "* Wilgar*");
    }
    EXPECT_TRUE(player().IsAllianceViceLeader());

    co_await traveller.taps(rowOf("Wilgar") + "2");
    co_await traveller.shows("leader", kMember + "4/'Kick'");
    EXPECT_FALSE(Traveller::find(kMember + "'Hand over'"));
    // The button is there even for the leader; the refusal comes only after the question has been
    // answered.
    co_await confirms(traveller, kMember + "'Kick'", "Remove Wilgar from the alliance?");
    co_await isTold(traveller, "Your rank doesn* allow this.");
    co_await traveller.taps(rowOf("Thornby") + "2");
    co_await confirms(traveller, kMember + "'Kick'", "Remove Thornby from the alliance?");
    co_await traveller.seesNo(kHall + "'Thornby'");
    // A vice leader may still let people in: with the player and Wilgar, Ketterick makes the 3 of
    // 20.
    co_await traveller.taps(kHall + "'Applicants'");
    co_await traveller.taps(rowOf("Ketterick") + "'Approve'");
    co_await traveller.taps(kHall + "4");
    co_await traveller.sees(kHall + "'3/20'");
}

Script isThrownOut(Traveller &traveller) {
    // Ways from the alliance's home screen to the places where the news may reach the player; the
    // empty one stays at home. Each round begins with joining again from the home page, which
    // works only if the round before has ended there.
    const std::vector<std::string> ways[] = {{},
                                             {kHome + "'Shop'"},
                                             {kHome + "'Donate'", kWell + "29"},
                                             {kHome + "'Hall'", kHall + "5", rowOf("Bran") + "2"},
                                             {kHome + "'Hall'", kHall + "5", ownRow() + "2"}};
    for (const auto &way : ways) {
        co_await joinsBran(traveller);
        for (const std::string &button : way)
            co_await traveller.taps(button);
        co_await traveller.orders("kick");
        co_await isTold(traveller, "You are no longer in the alliance.");
    }
    co_await joinsBran(traveller); // no popup is left in his way
    // With a screen open that isn't the alliance's, the news must not take the player away from
    // it.
    OpenInterface(DeckInterface);
    co_await traveller.orders("kick");
    EXPECT_EQ(Game::CRootScene::getInstance()->GetCurInterfaceLayer(), DeckInterface);
}

Script isThrownOutWithoutALine(Traveller &traveller) {
    co_await joinsBran(traveller);
    // The line falls silent before the order, so the news can't reach the client as a message. It
    // has to learn of it when it connects again, and then show the entry screen instead of the old
    // home.
    traveller.suffers("silent");
    co_await traveller.orders("kick");
    co_await traveller.losesTheLine();
    traveller.recovers();
    co_await connectsAgain(traveller);
    co_await traveller.taps(kDoor);
    co_await traveller.sees(kEntry + "'Join one'");
}

// Somebody whom the server doesn't know comes under this name, and goes while the player is asked about him.
Script meetsStranger(Traveller &traveller, std::string name) {
    using standin::Payload;
    constexpr std::uint64_t kStranger = 99;
    // The name's field is 24 bytes wide: longer names are cut, shorter ones filled up with zeros.
    name.resize(24);
    Payload stranger(1 + 163);
    // One byte for the kind of change stands before a record of 163, hence the 1 in both sums. The
    // values written at 154 take 1 + 4 + 4 bytes and end exactly at 163. Numbers at the edge of
    // their range test the display as much as the name does.
    stranger.u8(standin::kComes).u64(kStranger).bytes(name).u8(200).u16(65535).at(1 + 154).u8(77).i32(-5).i32(INT_MAX);
    traveller.serversPlayer().send(standin::kAllianceMemberChanged, stranger);
    // The row is looked up by its level, since the name may not be readable text.
    co_await traveller.taps(kHall + "['Lv.65535']/2");
    co_await traveller.taps(kMember + "'Kick'");
    co_await traveller.shows("stranger", kQuestion + "3");
    // The question and the popup beneath it both speak of a member who is gone, so both must close
    // by themselves.
    traveller.serversPlayer().send(standin::kAllianceMemberChanged, Payload().u8(standin::kGoes).u64(kStranger));
    co_await traveller.seesNo(kQuestion + "3");
    EXPECT_FALSE(Traveller::find(kMember + "3"));
}

Script readsWhatStrangersWrite(Traveller &traveller) {
    std::string chinese;
    // Each character has three bytes, so the loop ends at exactly 303, after 101 of them.
    while (chinese.size() < 303)
        chinese += "夜";
    co_await founds(traveller, "Kettle");
    standin::Alliance &alliance = standin::ownAlliance(traveller.serversPlayer());
    // Nobody is to apply during this script.
    traveller.serversPlayer().part<standin::Membership>().toApply.clear();
    alliance.emblem = 250;
    alliance.level = 10;
    alliance.experience = INT_MAX;
    // In turn: signs that a formatting function would take for directives, bytes that aren't valid
    // UTF-8, a long text of many-byte characters, and a long word without a place to break.
    for (const std::string &text :
         {std::string("%s%n%s%n"), std::string("\xC3\x28\xFF\xE5\xA4"), chinese, std::string(120, 'W')}) {
        alliance.name = alliance.notice = text;
        co_await opensTab(traveller, "5");
        co_await meetsStranger(traveller, text);
        // Back to the home screen, where opensTab() of the next round has to begin.
        co_await traveller.taps(kHall + "9");
        co_await traveller.shows("home", kHome + "8");
    }

    traveller.suffers("endless");
    co_await opensTab(traveller, "'Ranking'");
    co_await traveller.shows("ranking", kHall + "[0]");
    co_await traveller.taps(kHall + "9");
    co_await traveller.shows("endless", kHome + "8");
    co_await traveller.taps(kHome + "'Hall'");
    co_await traveller.shows("hall", kHall + "'Highest level'");
    traveller.recovers();
    co_await traveller.taps(kHall + "9");
}

Script tellsWhenMembersWereSeen(Traveller &) {
    // The unit changes at exactly 60, 3600 and 86400 seconds, and parts are dropped: 3599 / 60
    // gives 59 and 86399 / 3600 gives 23. Only 0 counts as online; a negative time is written as
    // it is.
    const std::pair<int, std::string> cases[] = {{0, "Online"},        {59, "59 s ago"},  {60, "1 min ago"},
                                                 {3599, "59 min ago"}, {3600, "1 h ago"}, {86399, "23 h ago"},
                                                 {86400, "1 d ago"},   {-5, "-5 s ago"}};
    auto *label = orvel2d::ui::Label::create();
    for (const auto &[seconds, text] : cases) {
        setOnlineStateText(label, seconds);
        EXPECT_EQ(label->getStringValue(), text);
    }
    // Nothing here waits, but without this statement the function would be no coroutine and would
    // have to return a Script by itself.
    co_return;
}

} // namespace

TEST(AllianceJourney, isSoughtAndAppliedTo) {
    play({.name = "alliance-search", .frame = 0.05}, looksForOne);
}

TEST(AllianceJourney, isJoinedDonatedToBoughtFromAndLeft) {
    play({.name = "alliance-member", .frame = 0.05}, isAMember);
}

TEST(AllianceJourney, isFoundedAndDissolved) {
    play({.name = "alliance-founder", .frame = 0.05}, foundsAndDissolves);
}

TEST(AllianceJourney, isLedAndHandedOn) {
    play({.name = "alliance-leader", .frame = 0.05}, leads);
}

TEST(AllianceJourney, isServedAsAViceLeader) {
    play({.name = "alliance-vice", .frame = 0.05}, stepsDown);
}

TEST(AllianceJourney, throwsThePlayerOutOfAnyOfItsScreens) {
    play({.name = "alliance-kicked", .frame = 0.05}, isThrownOut);
}

TEST(AllianceJourney, knowsThatHeWasThrownOutMeanwhile) {
    play({"alliance-kicked-line"}, isThrownOutWithoutALine);
}

TEST(AllianceJourney, showsWhatStrangersWriteHarmlessly) {
    // The lambda captures nothing, so the coroutine doesn't depend on how long the lambda object
    // lives.
    play({.name = "alliance-strangers", .frame = 0.05}, [](Traveller &traveller) -> Script {
        co_await tellsWhenMembersWereSeen(traveller);
        co_await readsWhatStrangersWrite(traveller);
    });
}
