/*
 * Steps a new player through the novice guide, or past it. followsTheGuide() looks at the screen
 * once per beat and picks one action: tap where the finger points, tap on through shows and
 * notices, fight, or wait. It is done when nothing has been going on for a run of beats, or when
 * the wanted step comes up. The small queries above it tell these states apart.
 */
#include "tests/journey/kit/Guide.h"

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/NetDelayLayer.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/CGrayBackground.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "tests/journey/kit/Battles.h"

using Dunmarrow::CGrayBackground;
using Dunmarrow::Data::CPlayer;
using Dunmarrow::Front::CWarFront;

static const orvel2d::CCPoint kMiddle{384, 640};

static bool isFingerReady() {
    return isNoviceGuideShown() && CGrayBackground::instance()->isReady();
}

Script followsTheFinger(Traveller &traveller) {
    co_await traveller.until("the guide", isFingerReady);
    co_await traveller.tapsAt(CGrayBackground::instance()->placeToTap());
}

// The order of the list is the priority when several show; null means that none does.
static const char *firstOf(std::initializer_list<const char *> paths) {
    const auto found = std::ranges::find_if(paths, [](const char *path) { return Traveller::find(path) != nullptr; });
    return found == paths.end() ? nullptr : *found;
}

// What any tap leads on from, sooner or later.
static bool isShowRunning() {
    return firstOf({"plotlayer", "callonelayer", "hero_call_animation", "new_lvup_layer", "evolutionlayerCircle"});
}

static const char *wayOn() {
    return firstOf(
        {"xingongneng_tips_layer/4", "sljianglilayer/Button", "battle_faillayer/BtnOk", "image_notice_layer/2"});
}

// Or waiting for it: long frames make its files come slowly.
static bool isOnStage() {
    const int shown = Dunmarrow::Game::CRootScene::getInstance()->GetCurInterfaceLayer();
    return shown == OpeningInterface || shown == BattleInterface || Dunmarrow::CNetDelayLayer::isOpen();
}

Script followsTheGuide(Traveller &traveller, Following how) {
    constexpr double kBeat = 0.3;
    constexpr int kQuietBeats = 12, kMostBeats = 1000;
    const CWarFront &war = CWarFront::getInstance();
    for (int beats = 0, quiet = 0; quiet < kQuietBeats && beats < kMostBeats; ++beats) {
        const bool isBusy = isShowRunning() || isOnStage() || wayOn() || Dunmarrow::CNetDelayLayer::isOpen();
        // One busy beat sets the count back to 0, so it takes twelve quiet ones in a row, about
        // 3.6 seconds of waiting, to end.
        quiet = isBusy || isNoviceGuideShown() ? 0 : quiet + 1;
        if (isFingerReady()) {
            if (how.isPhotographed)
                traveller.photograph(std::to_string(g_GuideId));
            // Checked after the photograph and before the tap, so the wanted step can be pictured
            // but is left undone.
            if (g_GuideId == how.until)
                co_return;
            co_await followsTheFinger(traveller);
        } else if (isNoviceGuideShown()) {
            co_await traveller.waits(kBeat);
        } else if (isShowRunning() || (war.IsWarStart() && Dunmarrow::Battle::isOpeningBattle())) {
            co_await traveller.tapsAt(kMiddle);
        } else if (wayOn()) {
            co_await traveller.taps(wayOn());
        } else if (war.IsWarStart()) {
            co_await fightsToTheEnd(traveller);
        } else {
            co_await traveller.waits(kBeat);
        }
    }
    EXPECT_FALSE(isOnStage() || isNoviceGuideShown()) << "It doesn't go on from " << g_GuideId;
    // Reaching a wanted step returns from inside the loop, so getting here with one set means that
    // its finger never came up.
    EXPECT_EQ(how.until, 0) << "The guide rests at " << g_GuideId;
}

Script createsRoleWithoutGuide(Traveller &traveller) {
    // Held at 0 while the role is created and the requests after it go out, then put back at the
    // end.
    const int status = std::exchange(FreshmanStatus, 0);
    co_await traveller.taps("createnamelayer/3");
    saveGuideIdToServer(g_GuideId = kNoMoreLessonsStep);
    CPlayer::getInstance().SetStateFlag(CPlayer::ChapterMapGuided, true);
    SendRequest(kGuideFinished);
    co_await traveller.rests();
    FreshmanStatus = status;
}
