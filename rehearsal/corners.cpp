/*
 * Draws one of several prepared situations by lot and walks the traveller into it, so that
 * whatever the caller does next begins there. A situation is usually made in two steps: the player
 * on the server is changed first, and then the screens are opened by taps, which would find the
 * old state if they came earlier. Where no such preparation is needed, the screen is opened
 * directly. One game may visit the same corner repeatedly, so the stories that need a fresh state
 * reset what an earlier visit has left.
 */
#include "rehearsal/corners.h"

#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/UI/Equipment/CItemSaleSelectLayer.h"
#include "Classes/UI/Events/EventScreens.h"
#include "standin/Replies.h"
#include "standin/adventure/Adventure.h"
#include "standin/alliances/Alliances.h"
#include "standin/shared/Heroes.h"
#include "tests/journey/kit/Steps.h"

using standin::Payload;

namespace {

// The others return from the alliances that he has left to them, so that they can apply again.
Script isAboutToFound(Traveller &traveller, Dice &) {
    standin::Player &player = traveller.serversPlayer();
    // He has to be out of his alliance before the alliances are replaced below, or he would still
    // belong to one that is gone.
    if (player.part<standin::Membership>().allianceId != 0)
        co_await traveller.orders("kick");
    player.part<standin::Alliances>() = {};
    co_await traveller.orders("diamonds 9000");
    co_await traveller.taps("mainbottomlayer_01/17");
    co_await traveller.taps("gonghui_layer01/'Start one'");
    // Stops with the form filled in but not sent. As a corner of its own this leaves the decision
    // to whoever plays on, while leadsAnAlliance goes on to create it.
    co_await fillsBox(traveller, "gonghui_layer02/11", "Kettle");
}

// Some have applied meanwhile, and he may have let some of them in.
Script leadsAnAlliance(Traveller &traveller, Dice &dice) {
    constexpr int kSecondsForAllToApply = 20, kMostMembers = 3;
    co_await isAboutToFound(traveller, dice);
    co_await traveller.taps("gonghui_layer02/'Create'");
    co_await traveller.taps("gonghui_layer04/'Hall'");
    co_await traveller.waits(kSecondsForAllToApply);
    co_await traveller.taps("gonghui_layer05/'Applicants'");
    // The draw is from 0 to 3, so he may let nobody in. It is row 0 each time, as the list is
    // expected to close up behind an approved applicant.
    for (int left = dice.below(kMostMembers + 1); left > 0; --left)
        co_await traveller.taps("gonghui_layer05/[0]/'Approve'");
    co_await traveller.taps("gonghui_layer05/" + std::string(dice.oneIn(4) ? "4" : "5"));
}

Script hasFloorsToPass(Traveller &traveller, Dice &) {
    // All three parts are set in one change, so that the game never sees the new floors together
    // with an old run or an old defeat.
    co_await traveller.findsChanged([](standin::Player &player) {
        player.part<standin::PerfectFloors>().bits = 0b11111;
        player.part<standin::CrazyRun>() = {};
        standin::setFlag(player, standin::Flag::AdventureLost, false);
    });
    co_await traveller.taps("mainbottomlayer/Button_activity");
    co_await traveller.taps("shape_doors/['The crazy adventure']/enter");
}

// A step that he has behind him is refused, which changes nothing.
Script hasATreasureToHarvest(Traveller &traveller, Dice &) {
    constexpr int kLeftLuggage = 1, kHoursOfTheSearch = 1;
    // Puts the requests through the server's own rules instead of writing the state by hand, so
    // the treasure is as real play would leave it. The order matters: the search is started, its
    // result is won, and then a hero, the last of his list, is sent to explore.
    const auto searches = [](standin::Player &player) {
        const auto asks = [&](standin::MessageName name, const Payload &request) {
            standin::follow(standin::Replies::find(name)->rule, player, standin::Fields(request.str()));
        };
        asks(standin::kTreasureStart, Payload().u8(kLeftLuggage));
        asks(standin::kTreasureResult, Payload().u8(kLeftLuggage).u8(true));
        asks(standin::kExploreTreasure,
             Payload().u8(kLeftLuggage).u8(1).u64(player.part<standin::Heroes>().all.back().code));
    };
    // The hour passes after the requests, so that the hero has been searching for a while when the
    // page is opened.
    co_await traveller.findsChanged(searches, kHoursOfTheSearch);
    co_await traveller.taps("mainbottomlayer/Button_activity");
    co_await traveller.taps("shape_doors/['Hidden treasure']/enter");
    co_await traveller.taps("shape_doors/['Left Luggage']/enter");
}

Script seesTheRace(Traveller &traveller, Dice &) {
    openEventPage(PlotCompetitionPage);
    co_await traveller.rests();
}

// No button leads there at present.
Script sellsItems(Traveller &traveller, Dice &) {
    OpenInterface(ItemListInterface);
    showItemSaleSelectLayer();
    co_await traveller.rests();
}

} // namespace

Script goesIntoACorner(Traveller &traveller, Dice &dice) {
    // Repetition is weight: an alliance of his own comes up 3 times in 8, each other corner once
    // in 8. All must share this signature, which is why some leave the dice unnamed.
    constexpr Script (*kCorners[])(Traveller &, Dice &) = {isAboutToFound,  leadsAnAlliance, leadsAnAlliance,
                                                           leadsAnAlliance, hasFloorsToPass, hasATreasureToHarvest,
                                                           seesTheRace,     sellsItems};
    co_await dice.among(kCorners)(traveller, dice);
}
