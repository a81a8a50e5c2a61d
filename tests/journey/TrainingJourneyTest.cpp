#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/ListSelections.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Guide/GuideTargets.h"
#include "Classes/UI/Heroes/CHeroListLayer.h"
#include "Classes/UI/Heroes/CHeroTrainLayer.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "Classes/UI/Shared/Affording.h"
#include "standin/shared/Bag.h"
#include "standin/shared/Heroes.h"
#include "tests/journey/kit/Traveller.h"

#include <set>

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CHero;
using Dunmarrow::Data::CPlayer;

namespace {

constexpr int kCaptain = 20001, kTilda = 10101, kOrrin = 10201, kAilsa = 11101, kMaud = 11201, kTicket = 201;
constexpr CCPoint kBack{56, 1232};
const std::string kLevelOnce = "enhancelayer/5", kLevelTen = "enhancelayer/2", kSkill = "heroinfo_skill_layer/100",
                  kEvolve = "evolutionlayer/4", kBreak = "tupolayer/2", kPoint = "shengelayer01/4",
                  kPromote = "shengelayer01/2", kRaiseMaud = "herolistlayer/['Queen Maud']/8";

CPlayer &player() {
    return CPlayer::getInstance();
}

CHero &hero(int line) {
    return *player().GetHeroById(line);
}

int numberAt(const std::string &path) {
    return std::atoi(Traveller::textOf(path).c_str());
}

Script closesShow(Traveller &traveller, std::string layout) {
    co_await traveller.taps(layout + "/'Tap to go on'");
    co_await traveller.seesNo(layout);
}

// The gold on the button is the gold that goes, and the life in green is the life that comes.
Script getsWhatIsShown(Traveller &traveller, int line, std::string button, std::string life) {
    co_await traveller.sees(button);
    const int left = player().GetCurGold() - numberAt(button + "/amount");
    const int promised = numberAt(life + "/4");
    EXPECT_LT(left, player().GetCurGold()) << button;
    co_await traveller.taps(button);
    EXPECT_EQ(player().GetCurGold(), left) << button;
    EXPECT_NEAR(hero(line).GetBattlePropValue(MaxHp), promised, 1) << button;
}

Script looksAtAHero(Traveller &traveller) {
    OpenInterface(HeroListInterface);
    co_await traveller.shows("heroes", "herolistlayer/[5]/17");
    EXPECT_EQ(findGuideTarget(24), Traveller::find("herolistlayer/[1]/17")) << "the guide passes the captain by";
    co_await traveller.taps("herolistlayer/['Tilda Weir +1']/herolistitemlayer/3");
    co_await traveller.shows("hero", "heroinfo_pro_layer/'45/50'");
    co_await traveller.taps("heroinfo_pro_layer/12");
    co_await traveller.drags("heroinfo_pro_layer/'Skills'", {0, 200});
    co_await traveller.shows("values", "heroinfo_pro_layer/'Block rate'");
    co_await traveller.taps("heroinfo_pro_layer/15/5");
    co_await traveller.shows("skill", "heroskillinfo_tips_layer/'Level 20'");
    co_await traveller.tapsAt({384, 640});
    EXPECT_TRUE(Traveller::find("heroskillinfo_tips_layer")) << "a touch on its card keeps it";
    co_await traveller.tapsAt({384, 300});
    co_await traveller.seesNo("heroskillinfo_tips_layer");
    co_await traveller.taps("heroinfo_pro_layer/13");
}

Script callsUpMaud(Traveller &traveller) {
    co_await traveller.taps("herolistlayer/'Souls'");
    co_await traveller.shows("souls", "herolistlayer/[0]/'Queen Maud'");
    const int left = 200 - numberAt("herolistlayer/[0]/herolistitemlayer_1/5");
    co_await traveller.taps(kRaiseMaud);
    co_await traveller.waits(1.5);
    co_await traveller.taps("jianglitips_001/'Splendid'");
    co_await traveller.waits(1.5);
    co_await traveller.tapsAt({384, 640});
    co_await traveller.seesNo("callonelayer");
    EXPECT_EQ(soulsHeld(kMaud), left);
    co_await traveller.scrollsTo("herolistlayer/['Queen Maud']/'Yours'");
    co_await traveller.taps("herolistlayer/['Queen Maud']/12");
    co_await traveller.shows("souls-in-words", "hero_soul_skipinfo_layer/'Receives those who bring diamonds.'");
    co_await traveller.taps("hero_soul_skipinfo_layer/2");
    co_await traveller.taps("herolistlayer/'Heroes'");
    co_await traveller.reads("herolistlayer/5", "13");
}

Script promotes(Traveller &traveller) {
    co_await traveller.taps("shengelayer/'Promote'");
    co_await traveller.taps(kPoint);
    co_await traveller.reads("shengelayer01/22/text", "1 / 10");
    co_await traveller.reads(kPromote + "/amount", "9");
    co_await traveller.waits(1.5);
    traveller.photograph("promotion");
    co_await traveller.taps(kPromote);
    co_await traveller.reads("shengelayer01/22/text", "0 / 20");
    EXPECT_EQ(itemsHeld(kTicket), 4990);
}

Script buysLevels(Traveller &traveller) {
    co_await traveller.taps("shengelayer/'Level'");
    co_await traveller.shows("levels", kLevelTen + "/'Up 5'");
    co_await getsWhatIsShown(traveller, kTilda, kLevelOnce, "enhancelayer/24");
    co_await traveller.waits(0.3);
    traveller.photograph("level-up");

    const int twoLevels = standin::table("HeroEnhance").at(46)["gold"] + standin::table("HeroEnhance").at(47)["gold"];
    co_await traveller.orders("gold " + std::to_string(twoLevels + 7));
    co_await traveller.reads(kLevelTen + "/amount", std::to_string(twoLevels));
    co_await traveller.taps(kLevelTen + "/'Up 2'");
    EXPECT_EQ(hero(kTilda).GetLevel(), 48);
    EXPECT_EQ(player().GetCurGold(), 7);
    co_await traveller.orders("gold 5000000");
}

Script raisesSkills(Traveller &traveller) {
    co_await traveller.orders("points 1");
    co_await traveller.taps("shengelayer/'Skills'");
    co_await traveller.shows("skills", "heroinfo_skill_layer/9/'Opens at evolution 8'");
    const int left = player().GetCurGold() - numberAt(kSkill + "/8");
    co_await traveller.taps(kSkill);
    EXPECT_EQ(player().GetCurGold(), left);
    co_await traveller.reads("heroinfo_skill_layer/7/6", "Lv.21");
    co_await traveller.shows("no-points", "heroinfo_skill_layer/'Next point in 1:5*'");

    co_await traveller.taps("heroinfo_skill_layer/'Buy'");
    co_await traveller.shows("points-offered", "skill_buy_tips/4");
    const int diamonds = player().GetCurDiamond() - numberAt("skill_buy_tips/6");
    co_await traveller.taps("skill_buy_tips/4");
    co_await traveller.sees("heroinfo_skill_layer/'Full'");
    EXPECT_EQ(player().GetCurDiamond(), diamonds);
}

Script evolves(Traveller &traveller) {
    co_await traveller.taps("shengelayer/'Evolve'");
    co_await traveller.shows("evolution", kEvolve);
    co_await traveller.taps("evolutionlayer/5");
    co_await traveller.shows("material", "skipinfo_layer/'You have 200'");
    co_await traveller.taps("skipinfo_layer/2");
    co_await traveller.taps(kEvolve);
    co_await traveller.waits(0.7);
    co_await traveller.tapsAt({384, 640}); // too early to close it
    traveller.photograph("evolving");
    co_await traveller.shows("evolved", "evolutionlayerCircle/'New skill'");
    co_await closesShow(traveller, "evolutionlayerCircle");
    co_await traveller.sees("shengelayer/'Tilda Weir +2'");

    co_await getsWhatIsShown(traveller, kTilda, kEvolve, "evolutionlayer/28");
    co_await traveller.sees("evolutionlayerCircle/'Tap to go on'");
    EXPECT_FALSE(Traveller::find("evolutionlayerCircle/'New skill'"));
    co_await closesShow(traveller, "evolutionlayerCircle");
}

Script breaksThrough(Traveller &traveller) {
    co_await traveller.taps("shengelayer/'Break'");
    co_await traveller.shows("breakthrough", "tupolayer/'200/120'");
    co_await getsWhatIsShown(traveller, kTilda, kBreak, "tupolayer/28");
    co_await traveller.waits(1.6);
    co_await traveller.shows("broken-through", "breakthroughlayer2");
    co_await closesShow(traveller, "breakthroughlayer2");
    co_await traveller.sees("tupolayer/'80/180'");
    EXPECT_EQ(player().GetDeckHeroByPos(1)->GetID(), 10105);

    co_await traveller.taps("shengelayer/6/[0]"); // the captain, who needs no souls
    co_await getsWhatIsShown(traveller, kCaptain, kBreak, "tupolayer/28");
    co_await closesShow(traveller, "breakthroughlayer2");
    co_await traveller.taps("shengelayer/'Level'");
    co_await traveller.shows("captain", "enhancelayer/27");
    EXPECT_FALSE(Traveller::find("enhancelayer/'Up *'"));
}

Script trainsTilda(Traveller &traveller) {
    co_await looksAtAHero(traveller);
    co_await callsUpMaud(traveller);
    co_await traveller.taps("herolistlayer/['Tilda Weir +1']/17");
    co_await promotes(traveller);
    co_await buysLevels(traveller);
    co_await raisesSkills(traveller);
    co_await evolves(traveller);
    co_await breaksThrough(traveller);
    co_await traveller.tapsAt(kBack);
    co_await traveller.sees("herolistlayer");
}

// --- Where to get it

Script sweepsForMaterial(Traveller &traveller) {
    constexpr int kMoonSalt = 403;
    co_await traveller.orders("item 403 3");
    co_await traveller.taps("mainbottomlayer/Button_sprite");
    co_await traveller.taps("deckhero/'Train'");
    co_await traveller.sees("enhancelayer");
    openHeroTraining(&hero(kTilda), EvolutionTab, true);
    co_await traveller.shows("too-little", "evolutionlayer/5/1");
    co_await traveller.taps("evolutionlayer/5");
    co_await traveller.taps("skipinfo_layer/['Painted Forest']/go");
    co_await traveller.taps("shape_list_popup/['Painted Forest']/first");
    co_await traveller.taps("'Done'");
    co_await traveller.taps("shape_list_popup/close");
    EXPECT_GT(itemsHeld(kMoonSalt), 3);
    co_await traveller.reads("skipinfo_layer/17", "You have " + std::to_string(itemsHeld(kMoonSalt)));
    co_await traveller.taps("skipinfo_layer/2");
    EXPECT_FALSE(SkipLayerInfoData::getInstance().isActive());
    EXPECT_FALSE(Traveller::find("evolutionlayer/5/1")) << "nothing is short any more";
    co_await traveller.tapsAt(kBack);
    co_await traveller.sees("deckhero");
}

// --- What goes wrong

// All that a training can take or give.
std::vector<int> holdings() {
    std::vector<int> all{player().GetCurGold(), player().GetCurDiamond(), player().GetHeroNum(), itemsHeld(kTicket),
                         itemsHeld(403),        soulsHeld(kTilda),        soulsHeld(kMaud)};
    for (const CHero *each : {&hero(kTilda), &hero(kOrrin), &hero(kAilsa)})
        all.insert(all.end(), {each->GetID(), each->GetLevel(), each->GetEvoLvl(), each->GetShengGeLvl(),
                               each->GetShengGeExp(), each->GetSkillLvlByPos(0)});
    return all;
}

Script leavesPopups(Traveller &traveller) {
    co_await traveller.frames(2);
    while (const CFilterLayer *popup = CFilterLayer::latest())
        const_cast<CFilterLayer *>(popup)->removeFromParentAndCleanup(true);
}

Script lacksSomething(Traveller &traveller) {
    const std::string kGoldOffer = "shengelayer";
    standin::Hero &orrin = *traveller.serversPlayer().part<standin::Heroes>().ofLine(kOrrin);
    orrin.id = 10206, orrin.level = 60, orrin.step = 13, orrin.promotion = 30;
    traveller.serversPlayer().part<standin::Heroes>().ofLine(10301)->level = 50;
    traveller.excuses("");
    co_await traveller.signsInAnew();

    const struct {
        std::string order;
        int line;
        TrainingTab tab;
        std::string button, answer;
    } cases[] = {
        {"", 10301, EnhanceTab, kLevelOnce, "'This hero has reached the highest level.'"},
        {"", kOrrin, EvolutionTab, kEvolve, "'This hero can't evolve any further.'"},
        {"", kOrrin, PromotionTab, kPromote, "'This hero can't be promoted any further.'"},
        {"", kOrrin, BreakthroughTab, "tupolayer/4", "tupolayer/'Complete'"},
        {"", kAilsa, EvolutionTab, kEvolve, "'Needs level 2'"},
        {"", kAilsa, SkillTab, kSkill, "'A skill's level can't pass its hero's.'"},
        {"item 201 9", kTilda, PromotionTab, kPromote, "'You don't have enough material for a promotion.'"},
        {"item 403 3", kTilda, EvolutionTab, kEvolve, "'You don't have enough material.'"},
        {"souls 7 10101 119", kTilda, BreakthroughTab, kBreak, "'You don't have enough souls of this hero.'"},
        {"points 0", kTilda, SkillTab, kSkill, "'You have no skill points left.'"},
        {"gold 10", kTilda, EnhanceTab, kLevelOnce, kGoldOffer},
        {"", kTilda, EnhanceTab, kLevelTen, kGoldOffer},
        {"", kTilda, SkillTab, kSkill, kGoldOffer},
        {"", kTilda, EvolutionTab, kEvolve, kGoldOffer},
        {"", kTilda, BreakthroughTab, kBreak, kGoldOffer},
        {"level 45", kTilda, EnhanceTab, kLevelTen, "'A hero's level can't pass your own.'"},
        {"level 23", kTilda, EnhanceTab, "shengelayer/'Break'", "'Breaking through opens at level 24.'"},
    };
    for (const auto &each : cases) {
        if (!each.order.empty())
            co_await traveller.orders(each.order);
        const std::vector<int> before = holdings();
        openHeroTraining(&hero(each.line), each.tab, false);
        co_await traveller.taps(each.button);
        co_await traveller.glimpses(each.answer);
        EXPECT_EQ(holdings(), before) << each.answer;
        co_await traveller.waits(2);
        co_await leavesPopups(traveller);
    }
    EXPECT_TRUE(Traveller::find(kLevelTen)) << "a shut tab leaves the page";

    co_await traveller.orders("diamonds 1");
    co_await traveller.taps("shengelayer/'Skills'");
    co_await traveller.taps("heroinfo_skill_layer/'Buy'");
    co_await traveller.taps("skill_buy_tips/4");
    co_await traveller.taps("buy_tips_layer/7");
    EXPECT_FALSE(Traveller::find("skill_buy_tips"));

    co_await traveller.orders("souls 7 11201 3");
    OpenInterface(HeroListInterface);
    co_await traveller.taps("herolistlayer/'Souls'");
    co_await traveller.taps(kRaiseMaud);
    EXPECT_FALSE(player().GetHeroById(kMaud));
}

Script comesTo(Traveller &traveller, std::optional<TrainingTab> tab) {
    if (tab) {
        openHeroTraining(&hero(kTilda), *tab, false);
    } else {
        OpenInterface(HeroListInterface);
        co_await traveller.taps("herolistlayer/'Souls'");
    }
}

const struct Request {
    std::optional<TrainingTab> tab; // none: the souls
    std::string button;
} kAnswered[] = {{EvolutionTab, kEvolve}, {BreakthroughTab, kBreak}, {{}, kRaiseMaud}},
  kUnanswered[] = {{EnhanceTab, kLevelTen}, {SkillTab, kSkill}, {PromotionTab, kPromote}};

Script isRefused(Traveller &traveller) {
    const std::vector<int> before = holdings();
    for (const Request &request : kAnswered) {
        co_await comesTo(traveller, request.tab);
        traveller.suffers("result 22");
        co_await traveller.taps(request.button);
        traveller.recovers();
        co_await traveller.frames(2);
        EXPECT_FALSE(CFilterLayer::latest()) << request.button;
        EXPECT_EQ(holdings(), before) << request.button;
    }
}

// The wait runs out, and the player presses again, for another hero if he can.
Script isAnsweredLate(Traveller &traveller) {
    for (const Request &request : kAnswered) {
        co_await comesTo(traveller, request.tab);
        traveller.suffers("silent");
        traveller.expects(Traveller::kWaitRunsOut);
        co_await traveller.taps(request.button);
        if (request.tab)
            co_await traveller.taps("shengelayer/6/[0]");
        else
            co_await traveller.waits(16);
        co_await traveller.taps(request.button);
        traveller.recovers();
        co_await traveller.waits(4);
        if (request.tab)
            EXPECT_EQ(CHeroTrainLayer::instance()->GetCurHero(), &hero(kCaptain));
        co_await leavesPopups(traveller);
    }
    EXPECT_EQ(hero(kTilda).GetEvoLvl(), 8);
    EXPECT_EQ(hero(kTilda).GetID(), 10105);
    EXPECT_EQ(hero(kCaptain).GetEvoLvl(), 7);
    EXPECT_EQ(hero(kCaptain).GetID(), 20004);
    EXPECT_TRUE(player().GetHeroById(kMaud));
}

Script connectsAgain(Traveller &traveller) {
    co_await traveller.taps("duanxian_layer/BtnRestart");
    co_await traveller.seesNo("duanxian_layer");
    co_await traveller.waits(1);
    EXPECT_FALSE(CFilterLayer::latest()) << "nothing stays locked";
}

Script losesTheLine(Traveller &traveller) {
    const std::vector<int> before = holdings();
    for (const Request &request : kUnanswered) { // what can't be sent isn't applied
        co_await comesTo(traveller, request.tab);
        co_await traveller.losesTheLine();
        co_await traveller.taps(request.button);
        co_await connectsAgain(traveller);
        EXPECT_EQ(holdings(), before) << request.button;
    }
}

// The server has done it, and the client never hears of it until the next sign-in.
Script losesTheAnswer(Traveller &traveller) {
    const int step = hero(kTilda).GetEvoLvl();
    for (const Request &request : kAnswered) {
        co_await comesTo(traveller, request.tab);
        co_await traveller.sees(request.button);
        const int left = player().GetCurGold() - numberAt(request.button + "/amount");
        traveller.suffers("silent");
        co_await traveller.taps(request.button);
        co_await traveller.losesTheLine();
        traveller.recovers();
        co_await connectsAgain(traveller);
        if (request.tab != EvolutionTab) { // which has a next step to sell
            co_await traveller.taps(request.button);
            EXPECT_FALSE(CFilterLayer::latest()) << "it is asked again, and refused";
        }
        EXPECT_EQ(player().GetCurGold(), left) << request.button;
    }
    traveller.excuses("");
    co_await traveller.signsInAnew();
    EXPECT_EQ(hero(kTilda).GetEvoLvl(), step + 1);
    EXPECT_EQ(hero(kTilda).GetID(), 10105);
    EXPECT_EQ(soulsHeld(kMaud), 180);
}

// --- The lists

Script hasTheCaptainAlone(Traveller &traveller) {
    traveller.serversPlayer().part<standin::Heroes>().all.resize(1);
    traveller.serversPlayer().part<standin::Bag>().shards.clear();
    traveller.excuses("");
    co_await traveller.signsInAnew();

    OpenInterface(HeroListInterface);
    co_await traveller.reads("herolistlayer/5", "1");
    co_await traveller.taps("herolistlayer/'Souls'");
    co_await traveller.shows("no-souls", "herolistlayer/'No souls yet.'");
    co_await traveller.taps("herolistlayer/'Heroes'");
    co_await traveller.taps("herolistlayer/[0]/17");
    co_await traveller.shows("alone", "shengelayer/6/[0]/highlight");
    EXPECT_FALSE(Traveller::find("shengelayer/6/[1]"));
    EXPECT_FALSE(Traveller::find("shengelayer/8"));

    openHeroTraining(nullptr, SkillTab, false);
    co_await traveller.frames(2);
    EXPECT_FALSE(Traveller::find("heroinfo_skill_layer")) << "an empty place has no page";
}

Script readsTheWholeList(Traveller &traveller, std::vector<int> &powers, std::set<CCNode *> &cells) {
    powers.clear();
    for (int i = 0; i < player().GetHeroNum(); ++i) {
        const std::string row = "herolistlayer/[" + std::to_string(i) + "]/herolistitemlayer";
        co_await traveller.scrollsTo(row);
        powers.push_back(numberAt(row + "/10"));
        cells.insert(Traveller::find(row));
    }
}

Script hasEveryHero(Traveller &traveller) {
    constexpr int kRowsInView = 8, kCompanions = 10;
    co_await traveller.orders("hero 11201 9 0");
    OpenInterface(HeroListInterface);
    std::vector<int> powers;
    std::set<CCNode *> cells;
    co_await readsTheWholeList(traveller, powers, cells);
    EXPECT_EQ(powers.size(), standin::heroLines().size() + 1);
    EXPECT_EQ(powers[0], wholeOf(hero(kCaptain).GetHeroBattleValue()));
    EXPECT_TRUE(std::is_sorted(powers.begin() + 1, powers.end(), std::greater()));

    CHeroListLayer *list = CHeroListLayer::instance();
    int confirmed = 0;
    const auto confirm = [&] { ++confirmed, list->RefreshHeroList(); };
    showHeroesFilterLayer(list, confirm);
    co_await traveller.taps("shaixuanlayer/4");
    co_await traveller.taps("shaixuanlayer/1");
    co_await traveller.shows("filter", "shaixuanlayer/9");
    co_await traveller.tapsAt({384, 300});
    co_await traveller.seesNo("shaixuanlayer");
    EXPECT_EQ(confirmed, 0);
    EXPECT_EQ(g_HeroFilterKind, 3);
    showHeroesFilterLayer(list, confirm);
    co_await traveller.taps("shaixuanlayer/9");
    EXPECT_EQ(confirmed, 1);
    co_await readsTheWholeList(traveller, powers, cells);
    EXPECT_TRUE(std::is_sorted(powers.begin() + 1, powers.begin() + 1 + kCompanions));
    EXPECT_LE(cells.size(), kRowsInView);

    co_await traveller.taps("herolistlayer/['Queen Maud']/17");
    co_await traveller.shows("last-in-the-strip", "shengelayer/6/[12]/highlight");
    EXPECT_TRUE(Traveller::find("shengelayer/8"));

    showHeroPreviewInfo(*CGameDataManager::getInstance().GetBaseHeroData(11206));
    co_await traveller.taps("heroinfo_pro_layer/15/1");
    EXPECT_FALSE(g_EquipDeckInfo.hero) << "a preview wears nothing";
    co_await traveller.shows("preview", "heroinfo_pro_layer/'Queen Maud'");
}

} // namespace

TEST(TrainingJourney, makesAHeroStrongerInEveryWay) {
    play({"training"}, trainsTilda);
}

TEST(TrainingJourney, leadsToWhatIsLackingAndBack) {
    play({.name = "training-sources", .frame = 0.05}, sweepsForMaterial);
}

TEST(TrainingJourney, saysWhatIsLacking) {
    play({.name = "training-lacking", .frame = 0.05}, lacksSomething);
}

TEST(TrainingJourney, outlastsABadServer) {
    play({.name = "training-troubles", .frame = 0.05}, [](Traveller &traveller) -> Script {
        co_await isRefused(traveller);
        co_await isAnsweredLate(traveller);
    });
}

TEST(TrainingJourney, outlastsACutLine) {
    play({.name = "training-cut", .frame = 0.1}, [](Traveller &traveller) -> Script {
        co_await losesTheLine(traveller);
        co_await losesTheAnswer(traveller);
    });
}

TEST(TrainingJourney, listsTheCaptainAlone) {
    play({"training-alone", Start::levelNine}, hasTheCaptainAlone);
}

TEST(TrainingJourney, listsEveryHero) {
    play({"training-all"}, hasEveryHero);
}
