/*
 * Plays the way from the sign-in page to the home page twice, as a player who has no role yet and
 * as the same one coming back. Each script is a coroutine that awaits one step after another, and
 * the longer ones await shared pieces such as signIn and comeHome. The second play is handed the
 * same folder as the first, so it can't come first or stand alone: it looks for the role that was
 * named Wren there.
 */
#include "platform/ChannelService.h"
#include "platform/Settings.h"
#include "tests/journey/kit/Guide.h"
#include "tests/journey/kit/Steps.h"
#include "tests/support/TemporaryFolder.h"

namespace {

Script signIn(Traveller &traveller) {
    co_await traveller.shows("sign-in", "loginlayer_1");
    co_await traveller.taps("loginlayer_1/5/1");
    co_await traveller.shows("notices", "gonggaolayer");
    co_await traveller.taps("gonggaolayer/6");
    co_await traveller.shows("server", "accountlayer");
}

Script comeHome(Traveller &traveller) {
    co_await traveller.shows("tonight", "image_notice_layer");
    // However many notices lie on top of each other, this goes on until none is found. A notice
    // that its own button didn't remove would be tapped again and again.
    while (Traveller::find("image_notice_layer"))
        co_await traveller.taps("image_notice_layer/2");
    co_await traveller.shows("home", "topinfolayer");
}

Script newPlayer(Traveller &traveller) {
    co_await traveller.glimpses("logolayer");
    traveller.photograph("logo");
    co_await signIn(traveller);
    co_await traveller.taps("accountlayer/Button_5075_0");
    co_await traveller.shows("all-servers", "orvel_2");
    co_await traveller.taps("orvel_2/['Dusk Row']");
    co_await traveller.taps("gonggaolayer/6"); // the notices come each time
    co_await traveller.taps("accountlayer/Button_2344");

    co_await traveller.shows("choice-of-role", "roleselectlayer");
    co_await traveller.taps("roleselectlayer/9");
    co_await traveller.taps("roleselectlayer/7");
    co_await traveller.shows("name", "createnamelayer");
    // Nothing has been typed yet, so this press has to be refused before a name is given.
    co_await traveller.taps("createnamelayer/3");
    co_await isTold(traveller, "Please choose a name*");
    co_await traveller.types("Wren", "createnamelayer/8");
    co_await createsRoleWithoutGuide(traveller);
    co_await comeHome(traveller);
}

struct Popup {
    const char *picture, *button, *screen, *closing;
};

// Every popup of the home page that can be opened from there, and back.
Script lookAround(Traveller &traveller) {
    // The order counts: the menu has no closing path because the button of the settings lies in
    // it. It stays open beneath them and is closed after the loop.
    constexpr Popup kPopups[] = {
        {"player", "topinfolayer/13", "roleinfolayer", "roleinfolayer/6"},
        {"stamina", "topinfolayer/4", "TiliTipsLayer", "TiliTipsLayer/7"},
        {"groups", "mainbottomlayer_01/9", "QQ_quntips_layer", "topinfolayer/13"}, // a tap beside it
        {"menu", "mainbottomlayer_01/6", "menulayer", nullptr},
        {"settings", "menulayer/Button_setting", "shezhilayer", "shezhilayer/BtnOk"},
    };
    for (const Popup &popup : kPopups) {
        co_await traveller.taps(popup.button);
        co_await traveller.shows(popup.picture, popup.screen);
        if (popup.closing)
            co_await traveller.taps(popup.closing);
    }
    co_await traveller.taps("menulayer/Button_close");
}

Script getsTheLineBack(Traveller &traveller) {
    co_await traveller.losesTheLine();
    co_await traveller.shows("line-cut", "duanxian_layer");
    co_await connectsAgain(traveller);
}

Script oldPlayer(Traveller &traveller) {
    co_await signIn(traveller);
    co_await traveller.taps("accountlayer/Button_2344");
    co_await comeHome(traveller);
    co_await traveller.sees("topinfolayer/'Wren'");
    co_await lookAround(traveller);
    co_await traveller.minimises(0);
    co_await getsTheLineBack(traveller);
    co_await traveller.shows("home-again", "topinfolayer");
    co_await traveller.signsInAnew();

    // The setting has to change before the logout, so that the next sign-in is made as another
    // user. That one has no role yet, so he ends at the choice of role and not at home.
    platform::Settings::setText("ChannelUser", "another");
    platform::ChannelService::shared().logout();
    co_await traveller.taps("loginlayer_1/5/1");
    co_await traveller.taps("gonggaolayer/6");
    co_await traveller.taps("accountlayer/Button_2344");
    co_await traveller.shows("another-player", "roleselectlayer");
}

} // namespace

TEST(WayInJourney, aNewPlayerComesHomeAndIsFoundAgain) {
    const TemporaryFolder saved;
    play({.name = "new-player", .start = Start::launch, .folder = saved.path()}, newPlayer);
    play({.name = "old-player", .start = Start::launch, .folder = saved.path()}, oldPlayer);
}
