// What the server tells of the player's progress, and what is said.

#include "Classes/Common/ClientSettings.h"
#include "Classes/Data/Player/BattleValueActivity.h"
#include "Classes/Data/Player/CBoxDropData.h"
#include "Classes/Data/Player/CGiftData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Player/CRankListData.h"
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/Player/ChatHistory.h"
#include "Classes/Data/Tables/AchieveTable.h"
#include "Classes/Data/Tables/CrazyAdventure.h"
#include "Classes/Data/Tables/SevenDayTables.h"
#include "Classes/Game/Awards.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/Patch/AssetsKits.h"
#include "tests/game/MessageStage.h"
#include "tests/support/Browser.h"

using namespace Dunmarrow;
using standin::Payload;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Hears what the game tells the observers of the player and writes each notice as a short text
// into one list. Tests can so check what was told, how often and in which order.
class ProgressMessages : public MessageStage, private Data::CPlayerObserver {
protected:
    // Every test starts with player 7000 signed in. Chat lines from this number count as the
    // player's own.
    ProgressMessages() { receive(2, 8, Payload(753).u64(7000).at(33).u16(5).at(85).u16(kFirstStepAtHome)); }

    void onGiftsChanged() override { heard.push_back("gifts"); }
    void onAchievementsChanged() override { heard.push_back("achievements"); }
    void onLimitActivitiesChanged() override { heard.push_back("limited activities"); }
    void onHeroesAwarded(const HeroAwards &heroes) override {
        heard.push_back("heroes");
        // All heroes of one award go into a single entry, with "again" behind those that the
        // player had already.
        for (const auto &hero : heroes)
            heard.back() += " " + std::to_string(hero.id) + (hero.isOwned ? " again" : "");
    }
    void onWorldChat(const GameNet::SChatWorld &line) override { heard.push_back(fieldText(line.name)); }
    void onWorldNotice(const GameNet::S_Net_WorldNotice &notice) override { heard.push_back(fieldText(notice.name)); }
    void onChatChanged(int channel) override { heard.push_back("channel " + std::to_string(channel)); }
    void onRankList() override { heard.push_back("ranking"); }
    void onPurchase(int kind) override { heard.push_back("purchase " + std::to_string(kind)); }

    // A letter is 257 bytes long. The time stands at 252 and takes four bytes, and the mark for
    // received is the last byte.
    static Payload letter(int time, bool isReceived) { return Payload(257).at(252).i32(time).u8(isReceived); }
    // A line is 163 bytes long. The text starts at 43 and so has 163 - 43 = 120 bytes; the last
    // step fills the line up when the text is shorter.
    static Payload line(int speaker, const std::string &name, const std::string &text) {
        return Payload(163).u64(speaker).text(name, 24).at(43).bytes(text).at(163);
    }

    std::vector<std::string> heard;
};

// The letters are told apart by their times, given in the order of the list.
std::vector<int> letterTimes() {
    std::vector<int> times;
    for (int i = 0; i < CGiftData::getInstance().getGiftCount(); ++i)
        times.push_back(int(CGiftData::getInstance().getGift(i)->time));
    return times;
}

} // namespace

TEST_F(ProgressMessages, lettersComeInPages) {
    receive(
        2, 12,
        Payload().u8(0).u16(3).bytes(letter(100, false).str() + letter(200, true).str() + letter(300, false).str()));
    // The leading 0 says that more pages follow, so nobody is told yet. The page with the 1
    // completes the list.
    EXPECT_THAT(heard, IsEmpty());
    receive(2, 12, Payload().u8(1).u16(1).bytes(letter(50, true).str()));
    // Received letters stand before the others, and within both groups the newest is first: 200
    // and 50, then 300 and 100.
    EXPECT_THAT(letterTimes(), ElementsAre(200, 50, 300, 100));
    EXPECT_TRUE(CGiftData::getInstance().hasUnreceivedGift());
    // A page that comes after a completed list starts a new one, so the four old letters are gone.
    receive(2, 12, Payload().u8(1).u16(1).bytes(letter(7, true).str()));
    EXPECT_THAT(letterTimes(), ElementsAre(7));
    EXPECT_FALSE(CGiftData::getInstance().hasUnreceivedGift());
    EXPECT_THAT(heard, ElementsAre("gifts", "gifts"));
}

TEST_F(ProgressMessages, theLastTwentyLinesStay) {
    Payload history;
    history.u8(25);
    for (int i = 0; i < 25; ++i)
        history.bytes(line(i, "speaker " + std::to_string(i), i == 24 ? "\xff" : "good evening").str());
    // The last of the 25 lines holds a byte that can't occur in UTF-8 and isn't kept. Of the
    // speakers 0 to 23, the last twenty are 4 to 23.
    receive(2, 34, history);
    const auto &lines = g_ChatHistory[WorldChat];
    ASSERT_EQ(lines.size(), 20);
    EXPECT_EQ(int(lines[0].roleId), 4);
    EXPECT_EQ(int(lines[19].roleId), 23);
    EXPECT_EQ(heard.size(), 25u); // the ticker gets them all

    // Three characters of three bytes and 111 signs make 120 bytes. The text fills its field to
    // the end, with no room for a closing zero.
    const std::string full = "晚上好" + std::string(111, '!');
    // A good line is told as a change of its channel and then to the ticker. The player's own
    // line, an empty one and one that breaks off after the first byte of a character are told to
    // nobody. The alliance's lines change their channel but don't go to the ticker.
    const struct {
        int id, speaker;
        std::string text;
        std::vector<std::string> heard;
    } cases[] = {{2, 1, full, {"channel 0", "Osk"}},
                 {2, 7000, "my own", {}},
                 {2, 1, "", {}},
                 {2, 1, "\xe6", {}},
                 {5, 1, "hush", {"channel 1"}}};
    for (const auto &[id, speaker, text, expected] : cases) {
        heard.clear();
        receive(10, id, line(speaker, "Osk", text));
        EXPECT_EQ(heard, expected) << text;
    }
    // The full line is still the newest, so the three refused ones after it haven't entered the
    // history.
    EXPECT_EQ(fieldText(lines[19].text), full);
    EXPECT_EQ(g_ChatHistory[AllianceChat].size(), 1);

    heard.clear();
    receive(10, 3, Payload().u8(5).text("Bran", 24).u16(7));
    EXPECT_THAT(heard, ElementsAre("channel 2", "Bran"));
    // Releasing the player's data empties the chat too. The lines are a reference to the history,
    // so they show it.
    player.ReleaseAllData();
    EXPECT_EQ(lines.size() + g_WorldNotices.size(), 0);
}

TEST_F(ProgressMessages, currencies) {
    receive(2, 15, Payload().u8(0).i32(5000));
    receive(2, 15, Payload().u8(1).i32(300));
    receive(2, 37, Payload().i32(7 * 86400 - 1).u8(0).u8(0));
    // The message gives the new balance, not a difference: after 300 and then 100, there are 100.
    receive(2, 15, Payload().u8(1).i32(100));
    // A kind without a value behind it touches neither gold nor diamonds.
    receive(2, 15, Payload().u8(2));
    EXPECT_EQ(player.GetCurGold(), 5000);
    EXPECT_EQ(player.GetCurDiamond(), 100);
    receive(2, 17, Payload().i32(4));
    receive(2, 18, Payload().i32(88));
    EXPECT_EQ(player.GetCurSkillTips(), 4);
    EXPECT_EQ(player.GetCurTili(), 88);

    AddNetDelayLayer(true);
    receive(7, 4, Payload().u8(1));
    // The purchase adds 100 to the 88 from before, counts as the first one and ends the wait.
    EXPECT_EQ(player.GetCurTili(), 188);
    EXPECT_EQ(player.GetTiLiBuyTimes(), 1);
    EXPECT_FALSE(CNetDelayLayer::isOpen());
    EXPECT_THAT(heard, ElementsAre("purchase 1"));
}

TEST_F(ProgressMessages, eventsAndActivities) {
    const auto &game = CGameDataManager::getInstance();
    auto &carnival = CSevenDayUIData::getInstance();
    // First come the seconds that are left, then three counters, then a mark for each of two days.
    // Type 2 reads the second counter, 12, and of the marks 0 and 1 the second says that day 2 is
    // claimed.
    receive(2, 37, Payload().i32(100).u8(3).i32(11).i32(12).i32(13).u8(2).u8(0).u8(1));
    // With 100 seconds left of seven days, the last day is running.
    EXPECT_EQ(carnival.getOpenDay(), 7);
    EXPECT_EQ(carnival.getTaskProgress({.type = 2}), 12);
    EXPECT_TRUE(!game.GetSevenDayBaseData(1)->claimed && game.GetSevenDayBaseData(2)->claimed);

    auto &limited = CLimitUiData::getInstance();
    receive(2, 39, Payload().u8(1).u8(2).i32(12).i32(60).u8(1).u16(1));
    ASSERT_TRUE(limited.IsShow() && limited.getLimitInfoBySequenceIndex(0));
    const SLimitItemInfo &missions = *limited.getLimitInfoBySequenceIndex(0);
    // Checks two values in one number: 12 * 100 + 60 = 1260.
    EXPECT_EQ(missions.progress * 100 + missions.cdTime, 1260);
    EXPECT_EQ(missions.rewards[0].state, SLimitItemInfo::Received);
    // An empty list takes the activities away again, and the observers hear of that as well.
    receive(2, 39, Payload().u8(0).u8(0));
    EXPECT_FALSE(limited.IsShow());

    receive(2, 38, Payload().i32(3600).u16(1).u16(2));
    EXPECT_EQ(g_nBattleValueActivityTime, 3600);

    auto &attempts = CGmameResetBuyTimesData::getInstance();
    receive(2, 13, Payload().u8(2).u16(1).u8(2).u8(3).u16(101).u8(1).u8(0));
    // Changes the entry that the message before has brought: there is still one, now with 3
    // challenges.
    receive(2, 13, Payload().u8(1).u16(101).u8(3).u8(0));
    EXPECT_EQ(attempts.GetActivitys().size(), 1u);
    EXPECT_EQ(attempts.getActivityInfo(101)->challenges, 3);

    // Behind 41 fixed bytes come a count of 2 and the heights 1 and 3.
    receive(2, 27, Payload(41).u8(3).u8(2).at(41).u8(2).u8(1).u8(3));
    EXPECT_EQ(CCrazyAdventureData::getInstance().getFloorNowHeight(), 3);

    auto &achievements = CGameDataManager::getInstance().GetAchieveBaseDataList();
    // The achievements come as words of 64 bits, here a single one. Just the bit that belongs to
    // achievement 1 is set.
    receive(2, 19, Payload().u16(1).u64(1 << achievements.GetAchieveIdx(1)->bit));
    EXPECT_TRUE(achievements.GetAchieveIdx(1)->IsReceived());
    receive(2, 33, Payload().u16(1604));
    EXPECT_EQ(g_GuideId, 1604);
    // The guide's step is global, so it is set to another value for the tests that follow.
    g_GuideId = 1101;
    EXPECT_THAT(heard, ElementsAre("limited activities", "limited activities", "achievements"));
}

TEST_F(ProgressMessages, awards) {
    // An award takes 1 + 2 + 4 + 8 = 15 bytes: kind, id, count and the unique code.
    const auto award = [](int kind, int id, int count, int code = 0) {
        return Payload().u8(kind).u16(id).i32(count).u64(code).str();
    };
    // A sweep's run gives what the lists of other messages give too.
    receive(2, 16,
            Payload()
                .u8(14)
                .bytes(award(1, 10101, 1, 1) + award(1, 10102, 1, 2) + award(2, 101, 3, 3) + award(2, 101, 4, 9))
                .bytes(award(3, 1011, 1, 4) + award(3, 9, 1, 5) + award(7, 10203, 5) + award(8, 1031, 6))
                .bytes(award(9, 0, 90) + award(10, 0, 10) + award(11, 0, 11) + award(12, 0, 12) + award(13, 0, 13))
                .bytes(award(5, 0, 1)));
    // 10102 counts as the same hero as 10101. The player keeps one hero, and the second turns into
    // 15 pieces that are stored under 10101.
    EXPECT_EQ(player.GetHeroNum(), 1);
    EXPECT_EQ(player.GetDebrisById(7, 10101)->GetDebrisPileNum(), 15);
    // The two awards of item 101 go onto one pile, 3 + 4 = 7.
    EXPECT_EQ(player.GetItemInBagById(101)->GetPileNum(), 7);
    // Code 5 came with the id 9, for which no equipment is made. The awards behind it are still
    // read.
    EXPECT_TRUE(player.GetEquipByUniqueCode(4) && !player.GetEquipByUniqueCode(5));
    // Pieces that come as 10203 are stored under 10201, in the same way as those of the hero
    // above.
    EXPECT_EQ(player.GetDebrisById(7, 10201)->GetDebrisPileNum(), 5);
    EXPECT_EQ(player.GetDebrisById(8, 1031)->GetDebrisPileNum(), 6);
    EXPECT_EQ(player.getBattleValue(), 90);
    EXPECT_EQ(player.GetExp(), 10);
    EXPECT_EQ(player.getHonor(), 11);
    EXPECT_EQ(player.getReputation(), 12);
    EXPECT_EQ(player.GetCurDonatePts(), 13);
    // 4 + 4 + 5 + 1 = 14: the run counts all its entries, including the one that gave no
    // equipment.
    EXPECT_EQ(CBoxDropData::getInstance().GetSaoDangEveryTimesNum(0), 14);

    const Payload list = Payload().u8(3).bytes(award(1, 10401, 1, 6) + award(1, 10401, 1, 7) + award(2, 101, 1));
    ReceivedPacket packet(11, 18, list.str());
    Net::_SNetPacket::Iterator reader(packet);
    AddNetDelayLayer(true);
    ReadAwardItems(reader, true);
    // The same hero comes twice in one list. The first is new and the second is already owned; the
    // item isn't part of this notice.
    EXPECT_THAT(heard, ElementsAre("heroes 10401 10401 again"));
    EXPECT_FALSE(CNetDelayLayer::isOpen());
}

TEST_F(ProgressMessages, rankingsAreDroppedWhenAnotherIsShown) {
    auto &rankings = CRankListData::getInstance();
    // An entry is 987 bytes long, and the player's own rank follows the entries on the last page
    // alone.
    const auto page = [](bool isLast, int count) {
        Payload message;
        message.u8(isLast).u8(count).bytes(std::string(987 * count, '\1'));
        return isLast ? message.i32(7) : message;
    };
    rankings.setRankType(2);
    AddNetDelayLayer(true);
    receive(13, 7, page(false, 15));
    // This page belongs to another ranking than the one that is set. It is dropped although it is
    // marked as the last, so the wait goes on and nothing is told.
    receive(13, 5, page(true, 4));
    EXPECT_TRUE(CNetDelayLayer::isOpen() && heard.empty());
    receive(13, 7, page(true, 15));
    EXPECT_FALSE(CNetDelayLayer::isOpen());
    EXPECT_THAT(heard, ElementsAre("ranking"));
    // The two pages bring 15 + 15 entries, of which 20 are kept. With the own rank of 7 that gives
    // 20 * 100 + 7 = 2007.
    EXPECT_EQ(rankings.getRankNum() * 100 + rankings.getSelfRank(), 2007);
    rankings.setRankType(8); // there is none
    rankings.clearRankData(2);
    // The entries are gone, but the own rank stays: 0 * 100 + 7.
    EXPECT_EQ(rankings.getRankNum() * 100 + rankings.getSelfRank(), 7);
    rankings.clearAllRankData();
}

TEST_F(ProgressMessages, aNewerProgramIsShownInTheBrowser) {
    // Has to exist before the message arrives, to catch the page that the game opens.
    const Browser browser;
    patcher::AssetsKits::getInstance().setPaths(platform::Folders::package(), platform::Folders::writable());
    receive(2, 26, Payload().i32(1).text("2.0", 20).text("", 20));
    EXPECT_EQ(browser.opened(), "http://127.0.0.1:9080/ipa/vemto-ios.html");
}

// Every message, cut at every byte or full of the oddest numbers, must be read within its bounds.
TEST_F(ProgressMessages, mayEndAnywhereAndHoldAnything) {
    // One of the messages below can open a page, as the test above shows.
    const Browser browser;
    const std::string award(15, '\1');
    // The lengths are those of whole entries, such as 257 for a letter, 163 for a chat line, 987
    // for a rank and 15 for an award. Cutting such a message therefore also stops in the middle of
    // an entry. Some rows hold values out of range as well, such as negative times or the id 9999.
    const struct {
        int type, id;
        Payload payload;
    } messages[] = {
        {1, 6, Payload(86 + 98).at(12).u16(1)},
        {2, 1, Payload().i32(5)},
        {2, 8, Payload(753)},
        {2, 9, Payload().u16(1).u16(1).u16(1).u8(1).u16(1).bytes(std::string(67 + 5 + 15 + 5 + 12, '\1'))},
        {2, 11, Payload().i32(10101).i32(0).i32(1).bytes(std::string(7, '\1'))},
        {2, 12, Payload().u8(1).u16(1).bytes(std::string(257, '\1'))},
        {2, 13, Payload().u8(1).i32(1)},
        {2, 15, Payload().u8(1).i32(1)},
        {2, 16, Payload().u8(1).bytes(award)},
        {2, 17, Payload().i32(1)},
        {2, 18, Payload().i32(1)},
        {2, 19, Payload().u16(2).u64(~0ull).u64(1)},
        {2, 22, Payload().u16(1).u16(1).u8(1)},
        {2, 26, Payload(44)},
        {2, 27, Payload(41).at(41).u8(200).bytes(std::string(200, '\1'))},
        {2, 28, Payload().u8(1).i32(-1)},
        {2, 31, Payload(753)},
        {2, 33, Payload().u16(1)},
        {2, 34, Payload().u8(1).bytes(std::string(163, '\1'))},
        {2, 35, Payload(14)},
        {2, 37, Payload().i32(-1).u8(30).bytes(std::string(120, '\1')).u8(200).bytes(std::string(200, '\1'))},
        {2, 38, Payload().i32(1).u16(1).u16(9999)},
        {2, 39, Payload().u8(1).u8(99).u64(1).u8(1).u16(9999)},
        {2, 40, Payload().u8(1).bytes(std::string(163, '\1'))},
        {7, 4, Payload().u8(1)},
        {9, 4, Payload().u8(0).u16(1).bytes(std::string(114, '\1'))},
        {9, 8, Payload().u64(0x0101010101010101)},
        {10, 2, Payload(163)},
        {10, 3, Payload(27)},
        {10, 4, Payload(304)},
        {10, 5, Payload(163)},
        {10, 6, Payload().i32(600).i32(1)},
        {13, 8, Payload().u8(1).u8(1).bytes(std::string(987, '\1')).i32(1)},
    };
    for (const auto &[type, id, payload] : messages) {
        feedEveryLength(std::uint8_t(type), std::uint8_t(id), payload.str(),
                        [&](Net::_SNetPacket *packet) { manager.Dispatch(packet); });
        // Filled with these bytes, a count is large, or negative where it is read as signed, and
        // may promise more entries than the 4096 bytes can hold.
        for (const char byte : {'\x7f', '\x80', '\xff'}) {
            receive(type, id, Payload().bytes(std::string(4096, byte)));
            // Lets two seconds pass, so that the clocks that were set to such numbers run too.
            player.UpdateTime(2);
        }
    }
}
