// The veteran is there to be shown everything, so he must lack nothing: no game master helps him here.

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/UI/Shops/ShopScreens.h"
#include "rehearsal/Verdict.h"
#include "tests/journey/kit/Chores.h"

using Dunmarrow::Data::CPlayer;

namespace {

// From an interface, by these taps.
struct Way {
    const char *name;
    InterfaceIndex from;
    std::vector<std::string> taps = {};
};

Script follows(Traveller &traveller, const Way &way) {
    co_await traveller.signsInAnew(); // which closes whatever is open
    OpenInterface(way.from);
    for (const std::string &path : std::span(way.taps).first(way.taps.size() - 1))
        co_await traveller.taps(path);
}

std::string door(const std::string &name) {
    return "shape_doors/['" + name + "']/enter";
}

Script opensEveryPlace(Traveller &traveller) {
    const std::pair<Way, InterfaceIndex> places[] = {
        {{"the map", HomePageInterface, {"mainbottomlayer/Button_risk"}}, ChapterInterface},
        {{"the elite map", ChapterInterface, {"levelmap/elite"}}, EliteChapterInterface},
        {{"the team", HomePageInterface, {"mainbottomlayer/Button_sprite"}}, DeckInterface},
        {{"the training", DeckInterface, {"deckhero/'Train'"}}, HeroTrainInterface},
        {{"the events", HomePageInterface, {"mainbottomlayer_01/12"}}, EventInterface},
        {{"the shops", HomePageInterface, {"mainbottomlayer_01/8"}}, AllShopInterface},
        {{"the trials", HomePageInterface, {"mainbottomlayer/Button_activity"}}, EventCopyInterface},
        {{"the hunts", EventCopyInterface, {"shape_doors/[0]/enter"}}, EventMaterialInterface},
        {{"the wizard contest", EventCopyInterface, {door("The wizard contest")}}, EventWizardInterface},
        {{"the treasure", EventCopyInterface, {door("Hidden treasure")}}, TreasureInterface},
        {{"the crazy adventure", EventCopyInterface, {door("The crazy adventure")}}, CrazyAdventureInterface},
        {{"the world boss", EventCopyInterface, {door("The big door")}}, KillBossShowInterface},
        {{"the quiz", EventCopyInterface, {door("The quiz")}}, EventPkInterface},
    };
    for (const auto &[way, interface] : places) {
        co_await follows(traveller, way);
        co_await traveller.taps(way.taps.back());
        judge(Dunmarrow::Game::CRootScene::getInstance()->GetCurInterfaceLayer() == interface, "he opens %s", way.name);
    }
}

Way training(const char *name, const std::string &tab, const std::string &button) {
    return {name, HeroListInterface, {"herolistlayer/[1]/17", "shengelayer/'" + tab + "'", button}};
}

Way shopping(const char *name, const std::string &tab) {
    return {name,
            HomePageInterface,
            {"mainbottomlayer_01/8", "all_shop_layer/'" + tab + "'", "all_shop_layer/rows/[0]/BtnBuy",
             "bulk_purchase_layer/10"}};
}

Script paysForEverything(Traveller &traveller) {
    const std::string piece = "equiplistlayer/equips/[0]/";
    const Way ways[] = {
        training("a level", "Level", "enhancelayer/5"),
        training("a skill", "Skills", "heroinfo_skill_layer/100"),
        training("an evolution", "Evolve", "evolutionlayer/4"),
        training("a breakthrough", "Break", "tupolayer/2"),
        training("a promotion", "Promote", "shengelayer01/2"),
        {"a hero from souls", HeroListInterface, {"herolistlayer/'Souls'", "herolistlayer/[0]/8"}},
        {"strengthening", EquipListInterface, {piece + "'Strengthen'", "equip_qianghualayer/18"}},
        {"refining", EquipListInterface, {piece + "'Refine'", "equip_jinglianlayer/23"}},
        {"a piece from fragments", EquipListInterface, {"equiplistlayer/'Shards'", "equiplistlayer/[0]/'Make'"}},
        {"a summon for gold", CallEquipInterface, {"conjure_equiplayer/9"}},
        {"ten summons for gold", CallEquipInterface, {"conjure_equiplayer/12"}},
        {"a summon for diamonds", CallEquipInterface, {"conjure_equiplayer/22"}},
        {"ten summons for diamonds", CallEquipInterface, {"conjure_equiplayer/23"}},
        {"energy", HomePageInterface, {"topinfolayer/4", "TiliTipsLayer/'Buy'"}},
        {"gold", HomePageInterface, {"topinfolayer/8", "money_product_layer/10"}},
        {"new goods", HomePageInterface, {"mainbottomlayer_01/8", "all_shop_layer/'Refresh'"}},
        shopping("goods of the market", "Market"),
        shopping("goods for honour", "Honour"),
        shopping("goods for reputation", "Reputation"),
        shopping("goods for merit", "Merit"),
        {"goods of an alliance",
         HomePageInterface,
         {"mainbottomlayer_01/17", "gonghui_layer01/'Join one'", "gonghui_layer03/['Bran']/2", "gonghui_layer04/'Shop'",
          "gonghui_layer07/[0]/'Buy'"}},
    };
    for (const Way &way : ways) {
        co_await follows(traveller, way);
        co_await chores::gains(traveller, way.taps.back());
        judge(true, "he gets %s", way.name);
    }
}

Script buysSkillPoints(Traveller &traveller) {
    co_await traveller.signsInAnew();
    co_await chores::raisesSkills(traveller);
    co_await traveller.taps("heroinfo_skill_layer/'Buy'");
    co_await traveller.taps("skill_buy_tips/4");
    judge(CPlayer::getInstance().GetCurSkillTips() >= CPlayer::kMostSkillPoints, "he gets skill points");
}

Script buysTheGiftOfHisLevel(Traveller &traveller) {
    co_await traveller.signsInAnew();
    showVipPrivilegePage(nullptr, false);
    co_await chores::gains(traveller, "shoplayer/19/10");
    judge(true, "he gets the gift of his VIP level");
}

bool veteran(const Run::Arguments &) {
    return rehearse({.name = "veteran", .frame = 0.25}, [](Traveller &traveller) -> Script {
        for (const auto part : {opensEveryPlace, paysForEverything, buysSkillPoints, buysTheGiftOfHisLevel})
            co_await part(traveller);
    });
}

const Run s_veteran("veteran", "", "the veteran goes everywhere, and pays for each training and purchase once",
                    veteran);

} // namespace
