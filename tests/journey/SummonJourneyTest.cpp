#include "Classes/Common/GameTexts.h"
#include "Classes/Data/shorthands.h"
#include "standin/Tables.h"
#include "standin/heroes/Summons.h"
#include "tests/journey/kit/OtherServers.h"
#include "tests/journey/kit/Traveller.h"

namespace {

const std::string kOneForGold = "conjure_equiplayer/9", kTenForGold = "conjure_equiplayer/12",
                  kOneForDiamonds = "conjure_equiplayer/22", kTenForDiamonds = "conjure_equiplayer/23";

// He taps all the time, which hurries nothing but a hero who has been looked at.
Script watchesTheShow(Traveller &traveller, int cards, std::string picture = "") {
    // The two shows have different grounds, so finding this one at the end also proves that the
    // right show was played.
    const std::string ground = cards == 1 ? "hero_call_animation/one" : "hero_call_animation/ten";
    co_await traveller.sees("hero_call_animation");
    EXPECT_FALSE(Traveller::find(ground)) << "there is nothing on it yet";
    const auto isUnderWay = [] {
        return Traveller::find("hero_call_animation") && !Traveller::find("hero_call_animation/onward");
    };
    // Five hundred rounds are the limit, so a show that gets stuck fails at the checks below and
    // doesn't hold up the run.
    for (int patience = 500; patience > 0 && isUnderWay(); --patience) {
        if (Traveller::find("callonelayer") || !Traveller::find("hero_call_animation/gate"))
            co_await traveller.tapsAt({384, 200});
        co_await traveller.frames(1);
    }
    // A single hero may end with the show closed and no button to go on. With ten that is a
    // failure. Either way nothing is left to tap.
    if (!Traveller::find("hero_call_animation")) {
        EXPECT_EQ(cards, 1) << "only a single hero has been seen by now";
        co_return;
    }
    co_await traveller.sees("hero_call_animation/onward");
    EXPECT_TRUE(Traveller::find(ground));
    EXPECT_EQ(Traveller::find<orvel2d::ui::Widget>("hero_call_animation/cards")->getChildrenCount(), unsigned(cards));
    if (!picture.empty()) {
        co_await traveller.waits(1);
        traveller.photograph(picture);
    }
    co_await traveller.taps("hero_call_animation/onward");
    co_await traveller.seesNo("hero_call_animation");
}

Script paysWhatIsShown(Traveller &traveller, std::string button, std::string price, std::string picture = "") {
    // One sum serves both currencies, since a draw costs one of them: with 100000 gold and 500
    // diamonds, ten for gold take 100500 down to 10500, a difference of 90000.
    const auto money = [] { return player().GetCurGold() + player().GetCurDiamond(); };
    const int before = money();
    co_await traveller.reads(button + "/amount", price);
    co_await traveller.taps(button);
    co_await watchesTheShow(traveller, button == kTenForGold || button == kTenForDiamonds ? 10 : 1, picture);
    EXPECT_EQ(before - money(), price == "Free" ? 0 : std::stoi(price));
}

Script readsTheChances(Traveller &traveller, std::string button, std::string popup, std::string source) {
    std::map<int, int> weights;
    int total = 0;
    // The chances are worked out from the table: a kind's weight against the weights of all rows
    // of the source, including kinds that have no line in the popup.
    for (const standin::TableRow &row : standin::table("Loot").rows())
        if (row.text("source") == source)
            total += row["weight"], weights[row["kind"]] += row["weight"];

    co_await traveller.taps("conjure_equiplayer/" + button);
    co_await traveller.shows(popup, popup);
    // Integer division rounds down, so a weight of 1 in 3 reads 33%, and the four lines may add up
    // to less than 100. A kind without rows counts as 0.
    for (const auto &[line, kind] : {std::pair{"hero", 1}, {"items", 2}, {"pieces", 3}, {"souls", 7}})
        EXPECT_EQ(Traveller::textOf(popup + "/" + line + "/'*%'"), std::to_string(100 * weights[kind] / total) + "%");
    // The button for ten lies under the popup, which has to swallow this tap, or a show would
    // open.
    co_await traveller.tapsAt(Traveller::placeOf(kTenForGold));
    co_await traveller.taps(popup + "/4");
    EXPECT_FALSE(Traveller::find("hero_call_animation"));
}

// The day is over for the server, and not yet for the player.
Script getsOneForNothing(Traveller &traveller) {
    traveller.serversPlayer().part<standin::FreeDiamondSummon>().next = traveller.serversPlayer().now();
    // The client still counts 60 seconds and so shows the price, while the server finds the free
    // draw due and takes nothing. paysWhatIsShown would expect 2500 to be gone, hence the separate
    // count of diamonds.
    player().SetIBFriendCardLeftTime(60);
    const int diamonds = player().GetCurDiamond();
    co_await traveller.reads(kOneForDiamonds + "/amount", "2500");
    co_await traveller.taps(kOneForDiamonds);
    co_await watchesTheShow(traveller, 1);
    EXPECT_EQ(player().GetCurDiamond(), diamonds);
    co_await traveller.reads("conjure_equiplayer/24", "23:59:*");
}

Script summonsInEveryWay(Traveller &traveller) {
    co_await traveller.taps("mainbottomlayer/Button_call");
    co_await traveller.shows("free", "conjure_equiplayer/'This one is free'");
    co_await readsTheChances(traveller, "40", "probability_silver", "gold summon");
    co_await readsTheChances(traveller, "41", "probability_gold", "diamond summon");

    // The free draws have to go first: the counter runs from 5/5 down to 1/5, and the draw after
    // that costs 10000.
    for (int left = 5; left > 0; --left) {
        co_await traveller.reads("conjure_equiplayer/16", std::to_string(left) + "/5");
        co_await paysWhatIsShown(traveller, kOneForGold, "Free", left == 5 ? "one" : "");
    }
    co_await paysWhatIsShown(traveller, kOneForGold, "10000");
    co_await paysWhatIsShown(traveller, kTenForGold, "90000");
    co_await paysWhatIsShown(traveller, kOneForDiamonds, "Free");
    // The mark on the bar is gone now that the free draws for gold and for diamonds are used up.
    // It comes back below when the countdown ends.
    EXPECT_FALSE(Traveller::find("mainbottomlayer/Button_call/1"));
    co_await paysWhatIsShown(traveller, kTenForDiamonds, "22500", "ten");
    co_await traveller.reads("conjure_equiplayer/24", "23:59:*");
    // The free draw and the ten leave this in place; the first single draw paid with diamonds
    // takes it away.
    co_await traveller.shows("paid", "conjure_equiplayer/31");
    co_await paysWhatIsShown(traveller, kOneForDiamonds, "2500");
    EXPECT_FALSE(Traveller::find("conjure_equiplayer/31"));

    co_await getsOneForNothing(traveller);

    // A day has nearly passed.
    traveller.serversPlayer().part<standin::FreeDiamondSummon>().next = traveller.serversPlayer().now();
    player().SetIBFriendCardLeftTime(3);
    co_await traveller.reads("conjure_equiplayer/24", "00:00:01");
    co_await traveller.sees("mainbottomlayer/Button_call/1");
    co_await paysWhatIsShown(traveller, kOneForDiamonds, "Free");
}

Script meetsWithTrouble(Traveller &traveller) {
    co_await traveller.taps("mainbottomlayer/Button_call");
    // One short of the 90000 and the 22500 that ten cost, so neither button may lead to a draw.
    co_await traveller.orders("gold 89999");
    co_await traveller.orders("diamonds 22499");
    co_await traveller.taps(kTenForDiamonds);
    co_await traveller.taps("buy_tips_layer/7");
    co_await traveller.taps(kTenForGold);
    co_await traveller.taps("money_product_layer/8");
    co_await traveller.taps("conjure_equiplayer/4");
    co_await traveller.taps("shoplayer/close");

    traveller.suffers("result 22");
    co_await traveller.taps(kOneForGold);
    co_await traveller.sees("'" + std::string(GetErrorTips(22)) + "'");
    traveller.recovers();
    EXPECT_EQ(player().GetFreeCallLeftTimesForGold(), 5);

    // The answer is late. A second press only waits again, and he has left when it comes.
    traveller.suffers("silent");
    for (const std::string &button : {kOneForGold, kOneForDiamonds}) {
        traveller.expects(Traveller::kWaitRunsOut);
        co_await traveller.taps(button);
        co_await traveller.waits(16);
    }
    co_await traveller.taps("mainbottomlayer/Button_friends");
    traveller.recovers();
    co_await traveller.rests();
    EXPECT_FALSE(Traveller::find("hero_call_animation"));
    co_await traveller.taps("mainbottomlayer/Button_call");
    // The gold draw was counted once, from 5 to 4. The diamond button was pressed while that
    // answer was still out, so its free draw is untouched.
    co_await traveller.reads("conjure_equiplayer/16", "4/5");
    co_await traveller.reads(kOneForDiamonds + "/amount", "Free");

    // The answer is lost with the line: the server has counted the draw.
    traveller.suffers("silent");
    co_await traveller.taps(kOneForGold);
    co_await traveller.losesTheLine();
    traveller.recovers();
    co_await traveller.taps("duanxian_layer/BtnRestart");
    // The count went from 4 to 3 on the server though no show was seen, and the client has it
    // after the restart.
    co_await traveller.reads("conjure_equiplayer/16", "3/5");
    co_await paysWhatIsShown(traveller, kOneForGold, "Free");
    co_await traveller.signsInAnew();

    co_await traveller.taps("mainbottomlayer/Button_call");
    while (!player().IsEquipBagFull())
        co_await traveller.orders("equip 1011");
    co_await traveller.taps(kOneForGold);
    co_await traveller.sees("'Your equipment bag is full.'");
    // One of the 3 left was drawn before he signed in anew, and the full bag stops the next before
    // it is counted.
    EXPECT_EQ(player().GetFreeCallLeftTimesForGold(), 2);
}

// What is left of his diamonds comes long after the heroes.
Script paysBeforeTheNextFreeOne(Traveller &traveller) {
    constexpr int kHour = 3600;
    traveller.serversPlayer().part<standin::FreeDiamondSummon>().next = traveller.serversPlayer().now() + kHour;
    player().SetIBFriendCardLeftTime(kHour);
    co_await traveller.taps("mainbottomlayer/Button_call");
    co_await traveller.taps(kOneForDiamonds);
    co_await watchesTheShow(traveller, 1);
    // A paid draw leaves the countdown alone. Had it been taken for the free one, this would read
    // 23:59.
    co_await traveller.reads("conjure_equiplayer/24", "00:59:*");
    EXPECT_FALSE(Traveller::find("conjure_equiplayer/31"));
    co_await traveller.waits(otherServers().back().delay);
}

} // namespace

TEST(SummonJourney, aPaidOneIsNotTheFreeOne) {
    play({.name = "summon-paid", .frame = 0.05, .prepare = otherServers().back().prepare}, paysBeforeTheNextFreeOne);
}

TEST(SummonJourney, theVeteranDrawsInEveryWay) {
    play({.name = "summon", .frame = 0.05}, summonsInEveryWay);
}

TEST(SummonJourney, nothingIsPaidOrWonTwice) {
    play({.name = "summon-trouble", .frame = 0.1}, meetsWithTrouble);
}
