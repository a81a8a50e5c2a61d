/*
 * Feeds small tables, written as text, to the rules that guard the game's data, and compares the
 * one fault reported with the one expected. Each case goes through expectFaults to faultOf, which
 * parses the table, checks it against a fixed set of other rows and turns a thrown SourceError
 * into its text. The tests cover references and order of rows, then prices and rewards that could
 * be turned into endless gain, then gifts, descriptions and places.
 */
#include "tools/pack/tableRules.h"

#include <gtest/gtest.h>

using namespace pack;

namespace {

// What is wrong with a table, beside others that have just the ids 1 to 3; empty when nothing is. As missions, 1 and 2
// give four of item 1, and 3 souls of hero 1; as hunts, 2 has the first two of them and 3 the last two. Refining takes
// item 1 for the first quality and 2, which is dearer, for the second; 100 gold bring 10 donation points. The market
// has ten of item 1 for 10 diamonds or half as much gold, and a shard of the second quality for 10 diamonds. An energy
// brings 10 experience in mission 1, and 20 in mission 2, from level 2 on.
std::string faultOf(const std::string &name, const std::string &text) {
    // One table plays all the others, so it has the columns of many and each row is an item, a
    // mission, a hero and more at once. Changing a number here can shift the limits in several
    // tests: the sellPrice of 50, 800 and 900, for example, decides which prices count as too low
    // below.
    const SourceTable others(
        parseCsv("id, quality, skills[4], levelLimit, item, reward[4], missions[2], rewards, items, "
                 "sellPrice, souls, costs[6], donations[4], goods[3], costType, price, kind[4]\n"
                 "1, 1, 1 1 1 1, 2, 1, 2 1, , 1, 4, 50, 5, 1 2 10 2 2 10, 100 0 0 10, 2 1 10, 6, 10, 1 0 0 1\n"
                 "2, 2, , 2, 1, 3 1 2 1, 1 2, 2, 4, 800, 5, 1 4 20 2 4 20, 100 0 0 10, 2 1 10, 4, 6000, 1 0 0 2\n"
                 "3, 3, , 2, 1, 7 1, 2 3, 1, 6, 900, 5, 1 6 30 2 6 30, 100 0 0 10, 8 2 3, 6, 30, 1 0 0 3\n",
                 "other"));
    try {
        // The lookup ignores the name it is asked for. The table under test is called t, which is
        // why the faults begin with it, followed by the line, where the header is 1, and the
        // character in that line. In "3, 1, 2 0 4" the 4 is the eleventh character, hence t:3:11.
        checkTable(name, SourceTable(parseCsv(text, "t")),
                   [&](const std::string &) -> const SourceTable & { return others; });
    } catch (const SourceError &fault) {
        // Only the first fault is seen, since it ends the check; a case should therefore break a
        // single rule.
        return fault.what();
    }
    return "";
}

struct Case {
    const char *table;
    // A string of its own, so that tests can glue a shared beginning to the part that differs.
    std::string text;
    const char *fault;
};

void expectFaults(const std::vector<Case> &cases) {
    // A failed case doesn't stop the rest, and the message shows which table and text it was.
    for (const auto &[table, text, fault] : cases)
        EXPECT_EQ(faultOf(table, text), fault) << table << ": " << text;
}

} // namespace

TEST(TableRules, SayWhichRowTheGameWouldNotFind) {
    // Many limits come from the other rows. Their levelLimit is 2, so HeroEnhance needs three
    // rows. The places of SkipToMaterial are pairs with the mission second: 1 2 2 1 names missions
    // 2 and 1, both of which give item 1, while 2 1 alone leaves out mission 2. A 0 among missions
    // is passed over, as in 2 0 4, where only the 4 is a fault. When rows are lacking, the fault
    // points at the last row there is or at the one where the order breaks.
    expectFaults({
        {"PlayerBaseData", "level, exp, levelUpStamina\n1, 5, 0\n2, 5, 0\n", ""},
        {"PlayerBaseData", "level, exp\n1, 5\n3, 5\n", "t:3:1: this must be 2: these rows are found by their place"},
        {"PlayerBaseData", "lvl, exp\n1, 5\n", "t:1:1: this table needs a column named 'level'"},
        {"ItemBaseData", "name:text, id\na, 1\nb, 2\nc, 1\n", "t:4:4: line 2 has the same id"},
        {"AllianceJiFen", "points, level, rewards[3]\n100, 2,\n100, 1,\n",
         "t:3:1: the rows must stand in the order of their points"},
        {"SkipToSoul", "line, kind, missions[2]\n1, 1, 2 3\n3, 1, 2 0 4\n", "t:3:11: MissionBaseData has no id 4"},
        {"SkipToMaterial", "item, places[4]\n1, 1 2 2 9\n", "t:2:10: MissionBaseData has no id 9"},
        {"VIP", "level, gifts[6]\n1, 4 0 5000 2 3 1\n2, 6 0 9 3 7 1\n", "t:3:12: EquipBaseData has no id 7"},
        {"HeroLottery", "type\n0\n1\n2\n", "t:4:1: this table has 4 rows, not 3"},
        {"fresh_player_Tips", "id, nextStep\n1101, 1101\n1102, 1700\n1700, 1700\n", ""},
        {"fresh_player_Tips", "id, nextStep\n1101, 1200\n1700, 1700\n", "t:2:7: there is no such step"},
        {"fresh_player_Tips", "id, nextStep\n1101, 1700\n1102, 1102\n1700, 1700\n",
         "t:3:1: the steps must lead from 1101 to 1700"},
        {"HeroEnhance", "level\n1\n2\n3\n", ""},
        {"HeroEnhance", "level\n1\n2\n", "t:3:1: heroes reach level 2; this table must have a row more"},
        {"CrazyAdventureData", "mission\n1\n", "t:2:1: a floor has nine rows: three stages with three battles each"},
        {"PKScoreShop", "id, goods[3]\n1,\n2,\n100,\n102,\n",
         "t:5:1: the ids of a shop run without a gap from 1, 100, 200 or 300"},
        {"plot",
         "mission, kind, step, text1:text, text2:text, text3:text, text4:text\n1, 1, 1, \"Come, x!\", , Next please,\n",
         "t:2:24: an x stands for the player's name, so the words before it can't have one"},
        {"SkillBaseData", "id, description:text, values[3], effects[3]\n1, 5% for %s, 2,\n",
         "t:2:4: a skill's text has a %s for each of its values, one to three"},
        {"HeroBaseData", "id, quality, skills[4], effects[3], sound\n101, 1, 1 1 1 1, , 0\n103, 3, 1 1 1 1, , 0\n",
         "t:3:1: the forms of a hero stand in the order of their qualities, from 1, with ids that follow each other"},
        {"ChapterData", "id, bigId, missions[9], eliteMission\n101, 1, 10101 10103, 0\n",
         "t:2:15: the missions of a chapter are its id * 100 + 1, 2 and so on; this must be 10102"},
        {"MissionBaseData", "id, kind[2], waves, wave[12], reward[2]\n2, 1, 1, 1 0 0 1 0 0,\n1, 2, 0, ,\n3, 1, 0, ,\n",
         "t:4:1: the ordinary missions stand first, in the order of their ids"},
        {"MissionBaseData", "id, kind[2], waves, wave[12], reward[2]\n2, 1, 2, 1 0 0 1 0 0,\n",
         "t:2:7: 1 waves are written"},
        {"MissionBaseData",
         "id, kind[2], waves, wave[12], reward[2], costs[5]\n1, 1, 0, , , 6 10 40\n2, 1, 0, , , 6 10\n",
         "t:3:14: a mission brings experience if it takes energy, and only then"},
        {"SkipToMaterial", "item, places[4]\n1, 1 2 2 1\n", ""},
        {"SkipToMaterial", "item, places[4]\n1, 1 3\n", "t:2:6: mission 3 has no 1 among its rewards"},
        {"SkipToMaterial", "item, places[4]\n2, 2 1\n", "t:2:6: mission 1 has no 2 among its rewards"},
        {"SkipToMaterial", "item, places[4]\n1, 2 1\n", "t:2:1: mission 2 gives it too"},
        {"SkipToSoul", "line, missions[2]\n1, 3 2\n", "t:2:6: mission 2 has no 1 among its rewards"},
        {"HeroEvolutionValue", "step\n1\n2\n",
         "t:3:1: a hero's fourth skill opens at step 13, which this table must have"},
        {"HeroEvolutionMaterial", "race, step, items[2]\n1, 1, 2 5\n", "t:2:7: SkipToMaterial has no item 2"},
        {"HeroEvolutionMaterial", "race, step, items[2]\n1, 1, 1 5\n",
         "t:2:1: race 1 needs a row for each step of HeroEvolutionValue"},
        {"HeroCollocation",
         "line, count, bonus1[7], name1\n1, 1, 1 9 2 0 0 1 8, \"Us \"\n2, 1, 1 9 1 0 0 1 8, \"Us \"\n", ""},
        {"HeroCollocation",
         "line, count, bonus1[7], name1\n1, 1, 1 9 2 0 0 1 8, \"Us \"\n2, 1, 1 8 1 0 0 1 8, \"Us \"\n",
         "t:2:11: this bonus must stand in the row of 2 too, under the same id"},
        {"HeroCollocation", "line, count, bonus1[7], name1\n1, 1, 3 9 2 0 0 1 8, Mine\n",
         "t:2:22: a bonus's name has at most 15 bytes, and the last is a blank"},
        {"Unknown", "id\n1\n1\n", ""},
    });
}

TEST(TableRules, LetNobodyProfitFromACircle) {
    // The cases add only the numbers that differ, so the positions in the faults count from the
    // start of these beginnings.
    const std::string pieces = "id, quality, sellPrice, takenApart[3]\n1, ", alliance = "level, goods[3], price\n1, ",
                      market = "id, goods[3], costType, price\n1, ", levels = "level, exp, levelUpStamina\n1, 100, ";
    // Breaking even is allowed for goods, one more is not. Two of item 1 sell for 2 * 50 = 100, so
    // a piece sold for 99 is a fault. Three of item 2 sell for 3 * 800 = 2400. Ten shards at five
    // a piece make two pieces of 900, so 1800. 40 donation points cost 400 gold, so goods worth
    // 401 pay. For energy even is too much: 100 experience takes 10 energy in mission 1, so level
    // 1 may give back 9, and 5 in mission 2, so level 2 may give 4.
    expectFaults({
        {"EquipBaseData", pieces + "1, 100, 1 2 1", ""},
        {"EquipBaseData", pieces + "2, 100, 1 2 1", ""},
        {"EquipBaseData", pieces + "2, 99, 1 2 1", "t:2:13: so many are worth more than the piece"},
        {"EquipBaseData", pieces + "1, 900, 2 1 1", "t:2:12: this is dearer than 1, which refining takes"},
        {"randomShop", market + "2 2 3, 4, 2400", ""},
        {"randomShop", market + "2 2 3, 4, 2399", "t:2:14: whoever sells these goods gets 2400 gold"},
        {"randomShop", market + "3 3 1, 4, 899", "t:2:14: whoever sells these goods gets 900 gold"},
        {"randomShop", market + "8 3 10, 4, 1799", "t:2:15: whoever sells these goods gets 1800 gold"},
        {"randomShop", market + "2 2 3, 6, 1", ""},
        {"AllianceShop", alliance + "4 0 400, 40", ""},
        {"AllianceShop", alliance + "4 0 401, 40",
         "t:2:13: whoever sells these goods gets 401 gold, and can donate less for them"},
        {"PlayerBaseData", levels + "9\n2, 100, 4", ""},
        {"PlayerBaseData", levels + "10", "t:2:9: in mission 1 this level takes no more than that"},
        {"PlayerBaseData", levels + "9\n2, 100, 5", "t:3:9: in mission 2 this level takes no more than that"},
    });
}

TEST(TableRules, LetAVipGiftBeABargain) {
    const std::string gifts = "level, gifts[6], giftPrice\n1, ";
    // A gift must cost less than the market asks, not the same. With 6000 gold worth 5 diamonds,
    // 12000 gold count as 10, and 20 of item 1, bought for gold, as another 10: together 20. A
    // whole piece of the second quality takes five shards at 10 diamonds each, so 50.
    expectFaults({
        {"VIP", gifts + "4 0 12000 2 1 20, 19", ""},
        {"VIP", gifts + "4 0 12000 2 1 20, 20", "t:2:22: the market has all this for 20 diamonds"},
        {"VIP", gifts + "3 2 1, 49", ""},
        {"VIP", gifts + "3 2 1, 50", "t:2:11: the market has all this for 50 diamonds"},
    });
}

TEST(TableRules, SayWhatThingsAreForAndWhatPlacesBring) {
    const std::string items = "id, type, description:text\n", hunts = "id, missions[2]\n";
    // Item 1 is taken by refining, so its text must say so, while an item of type 2 has to mention
    // energy. Item 9 of type 1 fails whatever it says. For the hunts, mission 1 gives four items
    // and mission 2 no more, so 1 2 is a fault, but mission 3 gives six. The row with id 101 may
    // have 1 2 all the same, as this rule doesn't hold for it.
    expectFaults({
        {"ItemBaseData", items + "1, 1, Refines equipment.", ""},
        {"ItemBaseData", items + "1, 1, Fits something.", "t:2:7: this must say what the item is for: 'Refines'"},
        {"ItemBaseData", items + "4, 1, Evolves heroes.", ""},
        {"ItemBaseData", items + "9, 2, Buttered.", "t:2:7: this must say what the item is for: 'energy'"},
        {"ItemBaseData", items + "9, 1, Refines nothing.", "t:2:7: nothing takes this item"},
        {"GameActivity", hunts + "1, 1 3", ""},
        {"GameActivity", hunts + "1, 1 2", "t:2:6: this must bring more items than the place before it, and show them"},
        {"GameActivity", hunts + "101, 1 2", ""},
    });
}
