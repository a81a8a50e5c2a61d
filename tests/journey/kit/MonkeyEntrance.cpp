// The screens before the game, which other players are led past.

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/NetWork/LoginRecords.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "platform/ChannelService.h"
#include "platform/Settings.h"
#include "standin/Server.h"
#include "tests/journey/kit/Monkey.h"

#include <filesystem>
#include <fstream>

Script Monkey::comesAndGoes(int actions) {
    constexpr int kLongestStay = 6, kVisitsForAWayHome = 4, kGuidedVisitsForAWayHome = 60;
    const int last = m_actions + actions;
    co_await waitsForTheUpdate();
    co_await findsTheWayIn();
    const int channel = g_nPlatformId;
    while (m_actions < last) {
        for (int left = m_dice.below(kLongestStay); left > 0; --left)
            co_await acts();
        const bool isGuided = g_playMode != OpeningFought || isNoviceGuideShown(); // which makes the way long
        if (m_dice.oneIn(isGuided ? kGuidedVisitsForAWayHome : kVisitsForAWayHome)) {
            co_await goesHome();
            co_await signsInAnew();
        }
        co_await isSignedOut(m_dice.oneIn(3) ? 0 : channel); // without one he must type an account
        co_await findsTheWayIn();
    }
    co_await goesHome();
    co_await isSignedOut(channel);
}

// If the game looks for one, what it is told at first makes no sense.
Script Monkey::waitsForTheUpdate() {
    constexpr int kActions = 20;
    const std::string folder = m_traveller.server().patchFolder(), versions = folder + "/http_server.json";
    std::filesystem::create_directories(folder);
    std::ofstream(versions) << "{";
    m_traveller.forgives("The update has failed");
    for (int left = kActions; left > 0; --left) {
        looks();
        co_await (m_dice.oneIn(4) ? tapsInHaste() : taps());
    }
    std::filesystem::remove(versions);
}

// The servers are often ill at first, and then well for as long as he needs.
Script Monkey::findsTheWayIn() {
    constexpr int kTroubledTries = 40, kMostTries = 1000, kTriesForATrouble = 5, kTriesForASignOut = 80;
    m_traveller.note("looks for the way in");
    for (int tries = 0; !g_bInGame; ++tries) {
        if (tries == kMostTries)
            m_traveller.giveUp("finds no way in");
        const bool mayBeTroubled = tries < kTroubledTries && !g_gsServerList.empty();
        if (mayBeTroubled && m_dice.oneIn(kTriesForASignOut))
            co_await isSignedOut(g_nPlatformId);
        else if (mayBeTroubled && m_dice.oneIn(kTriesForATrouble))
            co_await meetsAnIllServer();
        else
            co_await acts();
    }
}

Script Monkey::meetsAnIllServer() {
    constexpr int kMostActions = 4, kBytesOfAWayIn = 8000, kLongestSilence = 20;
    const std::string faults[] = {"refuse", "silent", "result 3", "close 0",
                                  "close " + std::to_string(m_dice.below(kBytesOfAWayIn))};
    const std::string &fault = m_dice.among(faults);
    m_traveller.note("finds the servers ill: " + fault);
    for (const char *error : {"Failed to read socket", "NetTcpUnit:socket err", Traveller::kWaitRunsOut})
        m_traveller.forgives(error);
    for (standin::Gate *gate : {&m_traveller.server().login, &m_traveller.server().game})
        gate->faults.add(fault);
    for (int left = 1 + m_dice.below(kMostActions); left > 0 && !g_bInGame; --left) {
        looks();
        co_await taps();
    }
    if (!g_bInGame && m_dice.oneIn(4))
        co_await m_traveller.waits(m_dice.below(kLongestSilence));
    m_traveller.recovers();
}

// By the channel, which may do so at any time. Mostly he comes back as somebody who has no role yet.
Script Monkey::isSignedOut(int platformId) {
    m_traveller.note("is signed out");
    if (!m_dice.oneIn(3))
        platform::Settings::setText("ChannelUser", "guest" + std::to_string(m_actions));
    if (std::exchange(g_nPlatformId, platformId) != platformId)
        CloseInterface(LoginInterface); // it is made for one of them
    platform::ChannelService::shared().logout();
    co_await m_traveller.frames(2);
}
