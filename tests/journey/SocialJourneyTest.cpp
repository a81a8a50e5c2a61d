/*
 * Plays out what passes between players: chat, friends with their gifts and messages, letters with
 * gift codes, and hostile text from strangers. A script acts on the client through a Traveller
 * and, where another person or the server has to act, changes the server's player or sends a raw
 * message with serverSends. It then checks the widgets and the client's own data. The chat and
 * friends journeys are split into scripts that build on one another, and the friends tests also
 * share a folder between three plays, so neither the scripts nor the plays can be reordered.
 */
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/CGiftData.h"
#include "Classes/Data/Player/ChatHistory.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Guide/GuideTargets.h"
#include "Classes/UI/Shared/CRewardAnimationLayer.h"
#include "Classes/UI/Social/DeleteFriendTipsLayer.h"
#include "engine/labels/CCLabelTTF.h"
#include "extensions/controls/CCEditBox.h"
#include "platform/TextEntry.h"
#include "standin/MessageNames.h"
#include "standin/alliances/Alliances.h"
#include "standin/friends/Friends.h"
#include "standin/letters/Letters.h"
#include "tests/journey/kit/Steps.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/Unpainted.h"
#include "tests/support/shownPicture.h"

using namespace Dunmarrow;
using namespace orvel2d;
using standin::Payload;

namespace {

constexpr std::uint64_t kBran = 1, kMerrow = 2;
constexpr const char *kFriendsButton = "mainbottomlayer_01/4", *kMenuButton = "mainbottomlayer_01/6",
                     *kChatButton = "mainbottomlayer_01/7";

// What stands in the box goes as if the button beside it were pressed.
Script pressesReturnIn(Traveller &traveller, std::string place) {
    // The child 100 is the field inside the box, and tapping it brings up the keyboard. The
    // responder is null until then, so the script has to wait before it sends the line break that
    // stands for Return.
    co_await traveller.taps(place + "/100");
    co_await traveller.until("the keyboard", [] { return platform::TextEntry::responder() != nullptr; });
    platform::TextEntry::responder()->insertText("\n");
}

// --- Chat

Script says(Traveller &traveller, std::string text) {
    // Scripts here take their strings by value: a coroutine copies its parameters into its frame,
    // so the text is still there after each wait, whatever becomes of the caller's.
    co_await fillsBox(traveller, "liaotianlayer/drawer/5", text);
    co_await traveller.taps("liaotianlayer/'Send'");
}

// Row 0 is the newest line, so older ones move down as others write.
std::string newestLine() {
    return Traveller::textOf("liaotianlayer/rows/[0]/speech/text");
}

Script talksToEverybody(Traveller &traveller) {
    co_await traveller.taps(kChatButton);
    co_await traveller.shows("world", "liaotianlayer/'the chandelier moved*'");
    co_await traveller.taps("liaotianlayer/'Alliance'");
    co_await isTold(traveller, "You aren't in an alliance.");

    co_await fillsBox(traveller, "liaotianlayer/drawer/5", "Who's the idiot in row G?");
    co_await pressesReturnIn(traveller, "liaotianlayer/drawer/5");
    // The word on the list is replaced by as many stars as it has letters, five here, and the rest
    // stays. The box is emptied because the line was sent.
    EXPECT_EQ(newestLine(), "Who's the ***** in row G?");
    EXPECT_EQ(Traveller::textOf("liaotianlayer/drawer/5/100"), "");
    co_await says(traveller, "Hello?");
    co_await isTold(traveller, "Please wait * s before you write again.");
    // A refused line stays in the box, so the player can send it later without typing it again.
    // Further down this is used to press 'Send' alone.
    EXPECT_EQ(Traveller::textOf("liaotianlayer/drawer/5/100"), "Hello?");
    co_await traveller.sees("liaotianlayer/rows/[1]/'Who's the *'"); // somebody has answered
    traveller.photograph("answered");

    // The answer has pushed his own line down to row 1, so this is his own head, and he can't ask
    // himself to be friends.
    co_await traveller.taps("liaotianlayer/rows/[1]/head");
    co_await traveller.sees("liaotian_tipslayer");
    EXPECT_FALSE(Traveller::find<ui::Widget>("liaotian_tipslayer/'Ask to be friends'")->isTouchEnabled()) << "himself";
    co_await traveller.taps("liaotian_tipslayer/2");
    co_await traveller.taps("liaotianlayer/rows/['Osk']/head");
    co_await traveller.shows("sender", "liaotian_tipslayer/'Osk'");
    co_await traveller.taps("liaotian_tipslayer/'Ask to be friends'");
    // Osk becomes his third friend, once the server has brought the answer.
    co_await traveller.until("Osk's yes", [] { return player().GetFriendNum() == 3; });

    // The limit counts bytes, not letters: 39 + 27 x 3 + 1 = 121 bytes in only 67 characters is
    // one byte too many.
    co_await says(traveller,
                  std::string(39, 'x') + "锅锅锅锅锅锅锅锅锅锅锅锅锅锅锅锅锅锅锅锅锅锅锅锅锅锅锅x"); // 121 bytes
    co_await isTold(traveller, "This text is too long.");
    // Lets the pause between two lines run out, so that the next line is judged by its length
    // alone. Its 120 bytes are the most that pass.
    co_await traveller.waits(10);
    co_await says(traveller, std::string(120, 'W'));
    EXPECT_EQ(newestLine(), std::string(120, 'W'));

    co_await traveller.orders("ban 600");
    co_await says(traveller, "Hello?");
    co_await isTold(traveller, "You can write to everybody again in * s.");
    // He is still banned, yet he is told about his level, so the level is checked before the ban.
    // 'Hello?' is still in the box from the refused attempt.
    co_await traveller.orders("level 9");
    co_await traveller.taps("liaotianlayer/'Send'");
    co_await isTold(traveller, "Writing to everybody opens at level 10.");
    co_await traveller.orders("level 50");

    // One notice of each of four types, with the name padded to its 24 bytes. Row 3 of the System
    // page then proves that none was dropped.
    for (const auto &[type, value] : {std::pair{1, 10803}, {2, 1041}, {4, 20003}, {5, 2}})
        co_await serverSends(traveller, standin::kWorldNotice, Payload().u8(type).text("Isolde", 24).u16(value));
    co_await traveller.taps("liaotianlayer/'System'");
    co_await traveller.shows("system", "liaotianlayer/rows/[3]/notice");
    EXPECT_FALSE(Traveller::find("liaotianlayer/'Send'") || Traveller::find("liaotianlayer/drawer/5"));
    co_await traveller.taps("liaotianlayer/drawer/4");
    co_await traveller.seesNo("liaotianlayer");
}

Script talksInTheAlliance(Traveller &traveller) {
    co_await traveller.findsChanged([](standin::Player &player) {
        player.part<standin::Membership>().allianceId = 1;
        // Bran has to be a member because he is the one who answers below. The list is replaced,
        // so nobody else can answer instead.
        standin::ownAlliance(player).members = {{kBran, standin::Position::Leader}, {standin::roleIdOf(player)}};
    });
    co_await traveller.taps(kChatButton);
    co_await traveller.scrollsTo("liaotianlayer/rows/['" + std::string(120, 'W') + "']"); // the server has kept it
    co_await traveller.taps("liaotianlayer/'Alliance'");
    co_await says(traveller, "Biscuits, anybody?"); // his ban is only for the world
    co_await traveller.shows("alliance", "liaotianlayer/rows/[0]/'Bran'");
    co_await traveller.sees("liaotianlayer/rows/[1]/'Biscuits, anybody?'");
    // The pause between lines holds in the alliance too, although the ban doesn't.
    co_await says(traveller, "Anybody else?");
    co_await isTold(traveller, "Please wait * s before you write again.");

    // Once he is thrown out, the alliance page has to give way to the world's lines, and what was
    // said there is forgotten.
    co_await traveller.orders("kick");
    co_await traveller.sees("liaotianlayer/rows/'Who's the *'");
    EXPECT_EQ(g_ChatHistory[AllianceChat].size(), 0) << "the next alliance hasn't said this";
}

// Nothing but the words of the list is changed, neither on his own page nor on the way to the others.
Script writesAsHeLikes(Traveller &traveller) {
    // Each pair holds what is typed and what must be shown. The first two keep their brackets,
    // quotes and signs as they are. In the third the words are hidden letter for letter, also
    // inside a longer one: 'idiotic' becomes five stars and 'ic', and 'stupid' six stars.
    const std::pair<std::string, std::string> sentences[] = {
        {"Well-done (all of you): 3/5 wins", "Well-done (all of you): 3/5 wins"},
        {":-) <3 100% [sic] = x++; 'tis a GM's judgment", ":-) <3 100% [sic] = x++; 'tis a GM's judgment"},
        {"idiot? An idiotic, stupid idiot!", "*****? An *****ic, ****** *****!"}};
    co_await traveller.taps(kChatButton);
    for (const auto &[written, shown] : sentences) {
        co_await says(traveller, written);
        EXPECT_EQ(newestLine(), shown);
        co_await traveller.waits(10);
    }
    co_await traveller.taps("liaotianlayer/drawer/4");
    // After the new sign-in the lines come from the server, so the second loop checks what was
    // sent, where the first checked what his own page showed.
    co_await traveller.signsInAnew();
    co_await traveller.taps(kChatButton);
    for (const auto &[written, shown] : sentences)
        co_await traveller.scrollsTo("liaotianlayer/rows/['" + shown + "']"); // as the server has heard it
    co_await traveller.taps("liaotianlayer/drawer/4");
}

// In frames that are painted, as the player sees them: each letter shows at once, and stands while the caret blinks.
Script seesWhatHeWrites(Traveller &traveller) {
    co_await traveller.taps(kChatButton);
    co_await traveller.taps("liaotianlayer/drawer/5/100");
    co_await traveller.until("the keyboard", [] { return platform::TextEntry::responder() != nullptr; });
    // Switches painting on for as long as this object lives, since the check compares pictures.
    const Unpainted painted(false);
    // The empty strings are frames in which nothing is typed. At 0.25 seconds a frame, the five of
    // them last 1.25 seconds, in which the caret can blink.
    for (const char *letter : {"S", "o", "u", "p", "", "", "", "", ""}) {
        if (*letter)
            platform::TextEntry::responder()->insertText(letter);
        co_await traveller.frames(1);
        // The picture left by the ordinary frame is compared with one of the whole scene painted
        // afresh. A difference means that the frame had left something out of date on the screen.
        const platform::Picture seen = shownPicture();
        paintScene(Game::CRootScene::getInstance());
        EXPECT_TRUE(seen.pixels == shownPicture().pixels) << "after " << letter;
    }
    saveShownPicture("chat-writing");
}

Script isSilenced(Traveller &traveller) {
    traveller.excuses("chatForbid"); // the server doesn't hear of this ban
    co_await traveller.taps(kChatButton);
    // One more than he has paid, with fractions cut off, so he just misses the limit. Taking one
    // off again below puts the limit at what he has paid, and he may write.
    Chat.ChatWorldChargeLimit = int(player().GetChargeRealRMB()) + 1;
    co_await says(traveller, "Soup!");
    co_await isTold(traveller, "Only those who have bought diamonds can write to everybody.");
    --Chat.ChatWorldChargeLimit;
    // The same words pass five times, ten seconds apart so that the pause between lines doesn't
    // interfere. The fifth is still shown but brings the warning, and with it the ban that meets
    // 'Sorry.'.
    for (int time = 1; time <= 5; ++time) {
        co_await traveller.waits(time > 1 ? 10 : 0);
        co_await says(traveller, "Soup!");
        EXPECT_EQ(newestLine(), "Soup!") << time;
    }
    co_await isTold(traveller, "You keep repeating yourself.*");
    co_await says(traveller, "Sorry.");
    co_await isTold(traveller, "You can write to everybody again in * s.");
    // The ban is over after a minute. 'Sorry.' has stayed in the box, so 'Send' is enough.
    co_await traveller.waits(60);
    co_await traveller.taps("liaotianlayer/'Send'");
    EXPECT_EQ(newestLine(), "Sorry.");
}

Script chats(Traveller &traveller) {
    co_await talksToEverybody(traveller);
    co_await talksInTheAlliance(traveller);
}

// --- Friends

Script searches(Traveller &traveller, std::string text) {
    co_await fillsBox(traveller, "friend_searchl_ayer/2", text);
    co_await traveller.taps("friend_searchl_ayer/'Search'");
}

Script findsFriends(Traveller &traveller) {
    constexpr int kSearchTrigger = 43;
    // The guide finds its target by number, and it must be the very widget that the player taps to
    // find friends.
    EXPECT_EQ(findGuideTarget(kSearchTrigger), Traveller::find("friendranklayer/9"));
    co_await traveller.taps("friendranklayer/'Find friends'");
    co_await traveller.shows("suggested", "friend_searchl_ayer/rows/[4]/'Ask'");
    co_await traveller.taps("friend_searchl_ayer/'Show others'");
    // The request comes from the server in its own time, and readsTheMail needs both followers.
    co_await traveller.until("a stranger's request", [] {
        std::vector<Data::CFriend *> followers;
        player().GetFriendInBag(followers, Data::CFriend::Followers);
        return followers.size() == 2;
    });

    co_await traveller.orders("gold 5");
    // Bran may be a friend already, so the search takes whichever name is still unknown to him.
    const std::string stranger = player().getFriendsNameInBag("Bran") ? "Nell" : "Bran";
    // Longer than a name may be at 9 + 200 + 2 bytes, so it shows that a command isn't held to
    // that limit. The leading zeros don't count, and the gold goes from 5 to 77.
    const std::string longCommand = "/gm gold " + std::string(200, '0') + "77";
    const struct {
        std::string typed, tip, left;
    } refused[] = {{"Merrow", "You know this player already.", "Merrow"},
                   {player().GetPlayerName(), "You know this player already.", player().GetPlayerName()},
                   {std::string(24, 'n'), "This text is too long.", std::string(24, 'n')},
                   {std::string(23, 'n'), "This player was not found.", ""},
                   {"/gm ", "This player was not found.", ""},
                   {longCommand, "77", longCommand}};
    for (const auto &search : refused) {
        co_await searches(traveller, search.typed);
        co_await traveller.sees("'" + search.tip + "'");
        EXPECT_EQ(Traveller::textOf("friend_searchl_ayer/2/100"), search.left);
        // Time for the tip to go. The first two searches earn the same words, so an old tip could
        // pass for the new one.
        co_await traveller.waits(2);
    }
    EXPECT_EQ(player().GetCurGold(), 77);

    co_await fillsBox(traveller, "friend_searchl_ayer/2", stranger);
    co_await pressesReturnIn(traveller, "friend_searchl_ayer/2");
    co_await traveller.sees("friend_searchl_ayer/rows/['" + stranger + "']");
    // The one player found replaces the strangers suggested before, and closing the window empties
    // the list again.
    EXPECT_EQ(getFriendListNum(), 1);
    co_await traveller.taps("friend_searchl_ayer/rows/['" + stranger + "']/'Ask'");
    co_await isTold(traveller, "Your request is on its way.");
    co_await traveller.reads("friend_searchl_ayer/9", "3/*");
    co_await traveller.shows("found", "friend_searchl_ayer/rows/[0]/'Asked'");
    co_await traveller.taps("friend_searchl_ayer/4");
    EXPECT_EQ(getFriendListNum(), 0);

    co_await traveller.taps("friendranklayer/rows/['" + stranger + "']/8");
    co_await traveller.shows("given", "friendranklayer/rows/['" + stranger + "']/'Given'");
    co_await traveller.waits(3); // he gives some back
}

Script readsTheMail(Traveller &traveller) {
    co_await traveller.taps("friendranklayer/7");
    co_await traveller.shows("no-messages", "newmessagelayer/'No new messages.'");
    co_await traveller.taps("newmessagelayer/'Energy'");
    const int stamina = player().GetCurTili();
    co_await traveller.taps("newmessagelayer/rows/['Perrin']/'Take'");
    co_await traveller.shows("energy", "newmessagelayer/rows/['Perrin']/'Taken'");
    co_await traveller.taps("newmessagelayer/'Take all'");
    // Three gifts of 5 each: Perrin's, taken by itself, and the two that 'Take all' collects.
    // Hence the wait at the end of findsFriends, without which a gift might still be on its way.
    EXPECT_EQ(player().GetCurTili(), stamina + 3 * 5);
    EXPECT_FALSE(player().HasFriendTip(Data::CFriend::WithWaitingGift));

    co_await traveller.taps("newmessagelayer/'Requests'");
    co_await traveller.shows("requests", "newmessagelayer/rows/[1]/'Accept'");
    // Refusing row 1 leaves one request, Wilgar's. Accepting it empties the page and makes him the
    // fourth friend.
    co_await traveller.taps("newmessagelayer/rows/[1]/'Refuse'");
    co_await traveller.reads("newmessagelayer/12/value", "1");
    co_await traveller.taps("newmessagelayer/rows/['Wilgar']/'Accept'");
    co_await traveller.sees("newmessagelayer/'Nobody is asking.'");
    co_await traveller.reads("newmessagelayer/9", "4/*");
    co_await traveller.taps("newmessagelayer/4");
    co_await traveller.seesNo("newmessagelayer");
    EXPECT_FALSE(Traveller::find<ui::ImageView>("friendranklayer/8")) << "nothing waits";
}

Script writes(Traveller &traveller, std::string text) {
    co_await fillsBox(traveller, "friendmessagelayer/10", text);
    co_await traveller.taps("friendmessagelayer/'Send'");
}

Script writesToMerrow(Traveller &traveller) {
    co_await traveller.taps("friendranklayer/rows/['Merrow']/'Write'");
    co_await traveller.sees("friendmessagelayer/'Nothing written yet.'");
    co_await writes(traveller, "Coming to the attic tonight?");
    co_await traveller.shows("answered", "friendmessagelayer/rows/[0]/friendmessageitem2layer");
    // The window was open when the answer came, so it counts as read at once.
    EXPECT_FALSE(player().HasFriendRedPoint()) << "he has read it";
    co_await fillsBox(traveller, "friendmessagelayer/10", "Bring the other boot.");
    co_await pressesReturnIn(traveller, "friendmessagelayer/10");
    // Closed before the second answer arrives, so that this one is unread: it lights the red point
    // and is listed among the new messages.
    co_await traveller.taps("friendmessagelayer/4");

    co_await traveller.until("her answer", [] { return player().HasFriendRedPoint(); });
    co_await traveller.taps("friendranklayer/7");
    co_await traveller.shows("message", "newmessagelayer/rows/['Merrow']");
    co_await traveller.taps("newmessagelayer/rows/['Merrow']/'Read'");
    // His two messages and her two answers make four rows, newest first, so his first message is
    // in row 3.
    co_await traveller.sees("friendmessagelayer/rows/[3]/'Coming to the attic tonight?'");
    co_await traveller.taps("friendmessagelayer/4");
    co_await traveller.sees("newmessagelayer/'No new messages.'");
    co_await traveller.taps("newmessagelayer/4");
}

Script makesFriends(Traveller &traveller) {
    co_await traveller.taps(kFriendsButton);
    co_await traveller.shows("list", "friendranklayer/rows/['Perrin']");
    co_await findsFriends(traveller);
    co_await readsTheMail(traveller);
    co_await writesToMerrow(traveller);
}

Script partsFromMerrow(Traveller &traveller) {
    // Time has passed at the new sign-in, which is why the message is now some hours old.
    co_await traveller.signsInAnew(2);
    co_await traveller.taps(kFriendsButton);
    co_await traveller.taps("friendranklayer/rows/['Merrow']/'Write'");
    co_await traveller.shows("remembered", "friendmessagelayer/rows/[3]/'Coming to the attic tonight?'");
    co_await traveller.reads("friendmessagelayer/rows/[3]/Label_state", "* h ago");
    EXPECT_FALSE(Traveller::find("friendmessagelayer/rows/[4]")) << "each is there once";

    // Asks the question directly, with the message window still open. Once Merrow is removed, that
    // window has to close too, as there is nobody left to write to.
    AddDeleteFriendTipsLayer(kMerrow);
    co_await traveller.taps("cancelFriendsTips/'Remove'");
    co_await traveller.seesNo("friendmessagelayer");
    co_await traveller.reads("friendranklayer/13", "3/*");
    EXPECT_FALSE(Traveller::find("friendranklayer/'Merrow'"));

    // Wilgar is removed from another place, the layer that shows his team, which must close as
    // well. The count goes from 4 to 3 with Merrow and to 2 with him.
    co_await traveller.taps("friendranklayer/rows/['Wilgar']/3");
    co_await traveller.shows("team", "jjc01_layer/10/1/'Wilgar'");
    co_await traveller.taps("jjc01_layer/'Remove'");
    co_await traveller.shows("question", "cancelFriendsTips/'Remove'");
    co_await traveller.taps("cancelFriendsTips/'Remove'");
    co_await traveller.seesNo("jjc01_layer");
    co_await traveller.reads("friendranklayer/13", "2/*");
}

// Each of them has asked to be the player's friend. Wherever he meets them, he can ask back.
Script asksBack(Traveller &traveller) {
    // The name is copied into the waiting condition, and the pointer found counts as true. The
    // lambda has a name because its captures live in the closure, which must outlast each wait.
    const auto becomesFriend = [&](std::string name) -> Script {
        co_await isTold(traveller, "Your request is on its way.");
        co_await traveller.until(name + "'s yes", [=] { return player().getFriendsNameInBag(name.c_str()); });
    };
    // The server's player gets the three followers before any request is made, and joins the
    // alliance in whose hall he will meet Pebble.
    co_await traveller.findsChanged([](standin::Player &player) {
        for (const char *name : {"Osk", "Nell", "Pebble"})
            player.part<standin::Friends>().all.push_back({.name = name, .follows = true});
        player.part<standin::Membership>().allianceId = 1;
        standin::ownAlliance(player).members.push_back({standin::roleIdOf(player)});
    });
    co_await traveller.taps(kChatButton);
    co_await traveller.taps("liaotianlayer/rows/['Osk']/head");
    co_await traveller.taps("liaotian_tipslayer/'Ask to be friends'");
    co_await becomesFriend("Osk");
    co_await traveller.taps("liaotianlayer/drawer/4");

    co_await traveller.taps("mainbottomlayer_01/17");
    co_await traveller.taps("gonghui_layer04/'Hall'");
    co_await traveller.taps("gonghui_layer05/5");
    co_await traveller.taps("gonghui_layer05/['Pebble']/2");
    co_await traveller.taps("gonghui_tips_layer05/'Befriend'");
    co_await becomesFriend("Pebble");
    // The same window is still open, but Pebble is a friend by now, so asking again is refused.
    co_await traveller.taps("gonghui_tips_layer05/'Befriend'");
    co_await isTold(traveller, "You know this player already.");

    OpenInterface(FriendInterface);
    co_await traveller.taps("friendranklayer/'Find friends'");
    co_await searches(traveller, "Nell");
    co_await traveller.taps("friend_searchl_ayer/rows/['Nell']/'Ask'");
    co_await becomesFriend("Nell");
    // The three have joined the two friends he began with.
    co_await traveller.reads("friend_searchl_ayer/9", "5/*");
}

// A role of the same account and the same name, on another server.
Script isAnotherRole(Traveller &traveller) {
    co_await traveller.taps(kFriendsButton);
    co_await traveller.taps("friendranklayer/rows/['Merrow']/'Write'");
    // This play shares its folder with the veteran's, whose messages to Merrow must not turn up
    // here.
    co_await traveller.sees("friendmessagelayer/'Nothing written yet.'");
    co_await traveller.taps("friendmessagelayer/4");

    co_await traveller.taps("friendranklayer/'Find friends'");
    co_await traveller.taps("friend_searchl_ayer/4");
    co_await traveller.taps("friendranklayer/7");
    co_await traveller.taps("newmessagelayer/'Requests'");
    co_await traveller.reads("newmessagelayer/12/value", "2");
    // Two requests are accepted with one tap, which brings his friends to 4 and puts out the
    // reminder.
    co_await traveller.taps("newmessagelayer/'Accept all'");
    co_await traveller.reads("newmessagelayer/9", "4/*");
    EXPECT_FALSE(player().HasFriendTip(Data::CFriend::Followers));
}

// --- Letters

Script claims(Traveller &traveller, std::string button) {
    co_await traveller.taps(button);
    // The reward chest covers the screen while it is open, so the script goes on when it has
    // closed.
    co_await traveller.until("the chest to close", [] { return !CRewardAnimationLayer::isOpen(); });
}

Script redeems(Traveller &traveller, std::string code) {
    co_await fillsBox(traveller, "jihuoma_layer/4", code);
    co_await traveller.taps("jihuoma_layer/'Redeem'");
}

Script readsLetters(Traveller &traveller) {
    // The starting point for both sums below: 100 after the first letter and 300 after the rest.
    const int diamonds = player().GetCurDiamond();
    co_await traveller.taps(kMenuButton);
    co_await traveller.taps("menulayer/Button_present");
    co_await traveller.taps("giftlayer/'The second half'");
    co_await traveller.shows("letter", "gifttips_layer/'It is still being rehearsed*'");
    co_await traveller.presses("gifttips_layer/50");
    co_await traveller.sees("item_tip_info/'Diamonds'");
    co_await traveller.lifts();
    co_await traveller.seesNo("item_tip_info");
    co_await claims(traveller, "gifttips_layer/'Claim'");
    EXPECT_EQ(player().GetCurDiamond(), diamonds + 100);
    // Once claimed, the letter is found in row 2 and opens without a button to claim it again.
    co_await traveller.shows("list", "giftlayer/rows/[2]/'Claimed'");
    co_await traveller.taps("giftlayer/rows/[2]/'The second half'");
    co_await traveller.sees("gifttips_layer/'Claimed'");
    EXPECT_FALSE(Traveller::find("gifttips_layer/'Claim'"));
    co_await traveller.taps("gifttips_layer/2");

    // A claim that was refused marks nothing, neither then nor when the next letter comes.
    traveller.suffers("result 67");
    co_await traveller.taps("giftlayer/'Claim all'");
    traveller.recovers();
    co_await isTold(traveller, "There is nothing left to claim.");
    co_await traveller.taps("giftlayer/'Gift code'");
    // 17 letters are one too many and are refused for their length. The 16 of the next code pass
    // that check and fail because nobody knows them.
    co_await redeems(traveller, "SEVENTEEN-LETTERS");
    co_await isTold(traveller, "A gift code has at most 16 letters.");
    co_await traveller.shows("code", "jihuoma_layer/'SEVENTEEN-LETTERS'");
    co_await redeems(traveller, "SIXTEEN--LETTERS");
    co_await isTold(traveller, "There is no such code.");
    // A letter that arrives while the code window is open must not be taken for the answer to a
    // code. The right code then closes the window and brings its own letter.
    standin::sendLetter(traveller.serversPlayer(), "Late", "It took the stairs.", {{standin::Kind::Gold, 0, 1}});
    co_await traveller.orders("points 20");
    EXPECT_TRUE(Traveller::find("jihuoma_layer")) << "it isn't the code's letter";
    co_await redeems(traveller, "ENCORE");
    co_await traveller.seesNo("jihuoma_layer");
    co_await traveller.sees("giftlayer/rows/['Encore']");
    // The newest letter must be unclaimed, even though a claim for the whole list was sent and
    // refused before it came.
    EXPECT_FALSE(Traveller::find("giftlayer/rows/[0]/'Claimed'"));

    co_await claims(traveller, "giftlayer/'Claim all'");
    EXPECT_EQ(player().GetCurDiamond(), diamonds + 300);
    EXPECT_FALSE(CGiftData::getInstance().hasUnreceivedGift());
    co_await traveller.taps("giftlayer/'Gift code'");
    // The code was good a moment ago, so this time the refusal is about its having been used.
    co_await redeems(traveller, "ENCORE");
    co_await isTold(traveller, "This code has been used.");
    co_await traveller.taps("jihuoma_layer/'Back'");
    co_await traveller.taps("giftlayer/BtnClose");
    co_await traveller.seesNo("giftlayer");
    EXPECT_FALSE(Traveller::find("menulayer/RedImage"));
}

// --- What strangers write

// Filled to its last byte, without an end.
std::string field(const std::string &pattern, std::size_t width) {
    // Repeats the pattern past the width and cuts off the surplus: field("a ", 5) is "a a a". The
    // pattern must not be empty, or the loop would never end.
    std::string text;
    while (text.size() < width)
        text += pattern;
    return text.substr(0, width);
}

// The picture of the text is no larger than its place, so nothing was cut or squeezed.
void expectInsideItsBubble(const std::string &path) {
    auto *label = Traveller::find<ui::Label>(path);
    ASSERT_TRUE(label) << path;
    // A renderer scaled below 1 would mean that the text had been squeezed to fit.
    EXPECT_EQ(label->getVirtualRenderer()->getScaleY(), 1) << label->getStringValue();
}

Script meetsStrangers(Traveller &traveller) {
    // Wide letters, signs that printf would take for conversions, characters of three bytes, line
    // breaks, and bytes that aren't UTF-8: C3 has to be followed by a continuation byte, which '('
    // isn't, and FF doesn't occur at all.
    const std::string patterns[] = {"W", "%s%n", "晚上好", "a\n", "\xC3(\xFF"};
    co_await traveller.taps(kChatButton);
    for (const std::string &pattern : patterns) {
        Payload line;
        // The name and the text fill their fields without a closing zero, so whoever reads them
        // has to stop at the width. The numbers between them are extreme as well: the largest
        // 16-bit value and two of -1.
        line.u64(99).bytes(field(pattern, 24)).u8(200).u16(65535).i32(-1).i32(-1).bytes(field(pattern, 120));
        co_await serverSends(traveller, standin::kWorldChatLine, line);
        co_await serverSends(traveller, standin::kWorldNotice, Payload().u8(1).bytes(field(pattern, 24)).u16(10803));
        expectInsideItsBubble("liaotianlayer/rows/[0]/speech/text");
    }
    // Line breaks are shown as spaces. The line sent last isn't valid UTF-8 and doesn't appear, so
    // the one before it is still the newest.
    EXPECT_EQ(newestLine(), field("a ", 120)) << "the malformed one is dropped";
    traveller.photograph("chat");
    // With the last one dropped, row 3 is the first of the four that remain, the one made of W.
    co_await traveller.taps("liaotianlayer/rows/[3]/head");
    co_await traveller.shows("sender", "liaotian_tipslayer");
    co_await traveller.taps("liaotian_tipslayer/2");
    co_await traveller.taps("liaotianlayer/'System'");
    co_await traveller.shows("notices", "liaotianlayer/rows/[3]/notice");
    co_await traveller.taps("liaotianlayer/drawer/4");

    co_await traveller.taps(kFriendsButton);
    co_await traveller.taps("friendranklayer/rows/['Merrow']/'Write'");
    for (const std::string &pattern : patterns) {
        co_await serverSends(traveller, standin::kPrivateChatLine, Payload().u64(kMerrow).bytes(field(pattern, 120)));
        expectInsideItsBubble("friendmessagelayer/rows/[0]/Label_message");
    }
    // 40 characters of three bytes make 120 bytes, which the world chat would take but a message
    // to a friend doesn't.
    co_await writes(traveller, field("晚上好", 120));
    co_await isTold(traveller, "This text is too long.");
    co_await fillsBox(traveller, "friendmessagelayer/10", field("Well, ", 119)); // as much as can be sent
    traveller.photograph("messages");
    co_await traveller.taps("friendmessagelayer/4");

    traveller.excuses("follower");
    // The id is raised before it is used, so the followers are 101 to 105 and none passes for
    // another.
    for (std::uint64_t id = 100; const std::string &pattern : patterns) {
        const Payload follower = Payload(114).u64(++id).bytes(field(pattern, 24)).u8(9).u16(65535);
        co_await serverSends(traveller, standin::kNewFollower, follower);
    }
    co_await traveller.taps("friendranklayer/7");
    co_await traveller.taps("newmessagelayer/'Requests'");
    co_await traveller.shows("followers", "newmessagelayer/rows/[4]");
    co_await traveller.taps("newmessagelayer/4");

    OpenInterface(HomePageInterface);
    standin::sendLetter(traveller.serversPlayer(), field("%s%n", 49), field("W", 99), {{standin::Kind::Gold, 0, 1}});
    co_await traveller.orders("points 20");
    co_await traveller.taps(kMenuButton);
    co_await traveller.taps("menulayer/Button_present");
    // The title has to appear with its percent signs as they were written; finding it by them
    // proves that it was never used as a format.
    co_await traveller.taps("giftlayer/'%s%n*'");
    co_await traveller.shows("letter", "gifttips_layer/'WWW*'");
    expectInsideItsBubble("gifttips_layer/'WWW*'");
}

} // namespace

TEST(SocialJourney, theVeteranChats) {
    play({.name = "chat", .frame = 0.05}, chats);
}

TEST(SocialJourney, whatThePlayerWritesArrivesAsHeWroteIt) {
    play({.name = "chat-sentences", .frame = 0.05}, writesAsHeLikes);
}

TEST(SocialJourney, whatHeWritesStands) {
    play({.name = "chat-writing", .frame = 0.25}, seesWhatHeWrites);
}

TEST(SocialJourney, whoHasAskedIsAskedBack) {
    play({.name = "friends-asked-back", .frame = 0.05}, asksBack);
}

TEST(SocialJourney, whoHasNotPaidOrRepeatsHimselfIsSilenced) {
    play({.name = "chat-silenced", .frame = 0.25}, isSilenced);
}

TEST(SocialJourney, friendsComeAndGoAndTheirMessagesOutliveARestart) {
    // The folder lasts until the end of the test, and the three plays share what is kept there.
    // The other role comes in between to show that it sees nothing of the first one's messages and
    // that they are still there when the first role returns.
    const TemporaryFolder folder;
    play({.name = "friends", .frame = 0.05, .folder = folder.path()}, makesFriends);
    play({.name = "friends-other", .start = Start::levelNine, .frame = 0.05, .folder = folder.path()}, isAnotherRole);
    play({.name = "friends-again", .frame = 0.05, .folder = folder.path()}, partsFromMerrow);
}

TEST(SocialJourney, lettersAreClaimed) {
    play({.name = "letters", .frame = 0.05}, readsLetters);
}

TEST(SocialJourney, whatStrangersWriteDoesNoHarm) {
    play({.name = "strangers", .frame = 0.05}, meetsStrangers);
}
