/*
 * Holds a walk through the game's screens as two tables of stops, and plays one stop at a time.
 * `goesTo` sees which field of a stop is set and taps, waits, opens an interface or runs a script;
 * the small scripts cover what a single path cannot. Order matters, since a path must be on the
 * screen that the stops before it have left. The round trip ends on the home page and leaves the
 * alliance it joined, so that it can be walked again.
 */
#include "rehearsal/Tour.h"

#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "tests/journey/kit/Battles.h"

namespace {

// The game's own names are no guide here: `Button_friends` leads to the home page, while the
// friends are behind `mainbottomlayer_01/4`.
constexpr const char *kHome = "mainbottomlayer/Button_friends", *kTrials = "mainbottomlayer/Button_activity";
constexpr const char *kAlliance = "mainbottomlayer_01/17", *kMenu = "mainbottomlayer_01/6";
constexpr const char *kCloseList = "shape_list_popup/close";

// Notices may come one after another, so it looks again after each tap; with none open it ends at
// once.
Script readsTheNotices(Traveller &traveller) {
    while (Traveller::find("image_notice_layer"))
        co_await traveller.taps("image_notice_layer/2");
}

Script isRested(Traveller &traveller) {
    return traveller.orders("stamina 100");
}

Script looksAtTheFirstStages(Traveller &traveller) {
    openEliteInnerLayer(10101);
    co_return;
}

// The five in view can be won twice a day each: enough for ten rounds.
Script fightsWhereItMay(Traveller &traveller) {
    // Rounds one to five each find a '2/2' and leave it at '1/2'. From the sixth on no '2/2' is
    // left and the second path is used, until ten wins have spent all five.
    constexpr const char *kUntouched = "shape_list_popup/['2/2']/fight", *kWonOnce = "shape_list_popup/['1/2']/fight";
    return traveller.taps(Traveller::find(kUntouched) ? kUntouched : kWonOnce);
}

Script closesTheStages(Traveller &traveller) {
    closeEliteInnerLayer();
    co_return;
}

// Each round joins an alliance, so the player has to be out of it before the next one comes to the
// stop "no alliance".
Script isThrownOut(Traveller &traveller) {
    return traveller.orders("kick");
}

// The first round fights for the treasure; once the 'Yours' text is there, nothing is left to do.
// Either way the list of doors has to be in view at the end, as the next stop enters 'Left
// Luggage' from it.
Script holdsTheFirstTreasure(Traveller &traveller) {
    if (Traveller::find("shape_doors/['Left Luggage']/'Yours.*'"))
        co_return;
    co_await traveller.taps("shape_doors/['Left Luggage']/enter");
    co_await traveller.taps("shape_entry_page/main");
    co_await fightsToTheEnd(traveller);
    co_await traveller.taps("sljianglilayer/Button");
}

// `gonggaolayer/6` comes twice: before the list of servers is opened, and again after 'The Gods'
// has been chosen in it.
constexpr Stop kWayIn[] = {
    {.name = "login", .awaits = "loginlayer_1"},
    {"server", "loginlayer_1/5/1"},
    {.taps = "gonggaolayer/6"},
    {"list of servers", "accountlayer/Button_5075_0"},
    {.taps = "orvel_2/['The Gods']"},
    {.taps = "gonggaolayer/6"},
    {"  sign-in, home, notice", "accountlayer/Button_2344"},
    {.does = readsTheNotices},
};

// The stages need their order: stamina first, then the list, the fight, the waits for battle and
// victory, and last the closing of the list.
constexpr Stop kRoundTrip[] = {
    {"  player", "topinfolayer/13"},
    {.taps = "roleinfolayer/6"},
    {"  energy", "topinfolayer/4"},
    {.taps = "TiliTipsLayer/7"},
    {"  gold", "topinfolayer/8"},
    {.taps = "money_product_layer/8"},
    {"  diamonds", "topinfolayer/3/2"},
    {.taps = "shoplayer/close"},
    {"  menu", kMenu},
    {"  settings", "menulayer/Button_setting"},
    {.taps = "shezhilayer/BtnOk"},
    {"  letters", "menulayer/Button_present"},
    {.taps = "giftlayer/BtnClose"},
    {"  handbook", "menulayer/Button_shop"},
    {.taps = "herotujian_layer/close"},
    {"  chat", "mainbottomlayer_01/7"},
    {.taps = "liaotianlayer/drawer/4"},
    {"  daily tasks", "mainbottomlayer_01/5"},
    {.taps = kCloseList},
    {"  growth fund", "mainbottomlayer_01/11"},
    {.taps = kCloseList},
    {"  carnival", "mainbottomlayer_01/16"},
    {.taps = kCloseList},
    {"  offers", "mainbottomlayer_01/20"},
    {.taps = kCloseList},
    {"events", "mainbottomlayer_01/12"},
    {"home", "events_hub/back"},
    {"power", "mainbottomlayer_01/18"},
    {.taps = "shape_list_page/back"},
    {"rankings", "mainbottomlayer_01/10"},
    {.taps = "shape_list_page/back"},

    {.name = "heroes", .opens = HeroListInterface},
    {"  a hero", "herolistlayer/[0]/herolistitemlayer/3"},
    {.taps = "heroinfo_pro_layer/13"},
    {"training", "herolistlayer/[1]/17"},
    {"  skills", "shengelayer/'Skills'"},
    {"  evolution", "shengelayer/'Evolve'"},
    {"  breakthrough", "shengelayer/'Break'"},
    {"  promotion", "shengelayer/'Promote'"},
    {.taps = "shengelayer/5"},
    {.taps = kHome},
    {.name = "equipment", .opens = EquipListInterface},
    {"  a piece", "equiplistlayer/equips/[3]/3"},
    {"  choice of a piece", "equip_infolayer/'Change'"},
    {.taps = "selectheequiplayer/'Done'"},
    {.taps = kHome},
    {"bag", "mainbottomlayer_01/3"},
    {.taps = kHome},
    {"shops", "mainbottomlayer_01/8"},
    {.taps = kHome},
    {"friends", "mainbottomlayer_01/4"},
    {"  mail", "friendranklayer/7"},
    {.taps = "newmessagelayer/4"},
    {.taps = kHome},

    {"no alliance", kAlliance},
    {"founding one", "gonghui_layer01/'Start one'"},
    {.taps = "gonghui_layer02/12"},
    {"alliances", "gonghui_layer01/'Join one'"},
    {"alliance", "gonghui_layer03/['Bran']/2"},
    {"its hall", "gonghui_layer04/'Hall'"},
    {.taps = "gonghui_layer05/9"},
    {"its well", "gonghui_layer04/'Donate'"},
    {.taps = "gonghui_layer06/11"},
    {"its shop", "gonghui_layer04/'Shop'"},
    {.taps = "gonghui_layer07/13"},
    {.taps = kHome},
    {.does = isThrownOut},

    {"team", "mainbottomlayer/Button_sprite"},
    {"summoning", "mainbottomlayer/Button_call"},
    {"arena", "mainbottomlayer/Button_competiton"},
    {"  a rival's team", "jjc_layer/rows/[0]/ImageHead"},
    {.taps = "jjc01_layer/9"},

    {"map", "mainbottomlayer/Button_risk"},
    {"elite map", "levelmap/elite"},
    {.taps = kHome},
    {.does = isRested},
    {.name = "  stages", .does = looksAtTheFirstStages},
    {.name = "  its loading", .does = fightsWhereItMay},
    {.name = "battle", .awaits = "pvebattlelayer"},
    {.name = "  victory", .awaits = "sljianglilayer"},
    {.taps = "sljianglilayer/Button"},
    {.does = closesTheStages},

    {"trials", kTrials},
    {.name = "hunts", .opens = EventMaterialInterface},
    {.taps = kTrials},
    {"wizard contest", "shape_doors/['The wizard contest']/enter"},
    {.name = "its end", .opens = WizardEndInterface},
    {.taps = "shape_entry_page/main"},
    {.taps = kTrials},
    {"boss", "shape_doors/['Curtain Call']/enter"},
    {"its fight", "shape_entry_page/'Challenge'"},
    {.taps = kTrials},
    {"crazy adventure", "shape_doors/['The crazy adventure']/enter"},
    {.taps = kTrials},
    {"quiz", "shape_doors/['The quiz']/enter"},
    {.taps = "shape_entry_page/'Find a rival'"},
    {.name = "its match", .awaits = "askbattlelayer"},
    {.name = "  its end", .awaits = "askpk_endlayer"},
    {.taps = "askpk_endlayer/BtnExit"},
    {.taps = kTrials},
    {"treasures", "shape_doors/['Hidden treasure']/enter"},
    {"a guard", "shape_doors/['The Wardrobe']/enter"},
    {.taps = "shape_entry_page/back"},
    {.does = holdsTheFirstTreasure},
    {"a search", "shape_doors/['Left Luggage']/enter"},
    {"  choice of a hero", "treasure_party/1"},
    {.taps = "selectherolayer/4"},
    {.taps = kHome},
};

} // namespace

std::span<const Stop> wayIn() {
    return kWayIn;
}

std::span<const Stop> roundTrip() {
    return kRoundTrip;
}

// `stop` is held by reference across suspensions and has to outlive the script, as those in the
// static tables do; `onStart` is copied. The fields are tried in the order taps, awaits, opens,
// does, so a stop without the first three must have `does`.
Script goesTo(Traveller &traveller, const Stop &stop, std::function<void()> onStart) {
    constexpr double kLongestMatch = 900;
    // Each check that does not find the screen calls `onStart` again. If the fourth check finds
    // it, the call made by the third is the one that counts.
    const std::function<bool()> hasCome = [&] {
        if (Traveller::find(stop.awaits))
            return true;
        onStart();
        return false;
    };
    if (stop.taps)
        co_await traveller.presses(stop.taps);
    // For a tap this falls between press and lift, so the time spent on pressing is not counted.
    onStart();
    if (stop.taps)
        co_return co_await traveller.lifts();
    if (stop.awaits)
        co_await traveller.until(stop.awaits, hasCome, kLongestMatch);
    else if (stop.opens)
        OpenInterface(stop.opens);
    else
        co_await stop.does(traveller);
    co_await traveller.rests();
}
