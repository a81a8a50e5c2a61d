// The proof that a way leads home.

#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/UI/Guide/CGrayBackground.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "platform/TextEntry.h"
#include "tests/journey/kit/Monkey.h"

using Dunmarrow::CGrayBackground;
using orvel2d::CCPoint;

std::optional<CCPoint> Monkey::placeOfTheGuide() {
    if (!isNoviceGuideShown() || !CGrayBackground::instance()->isReady())
        return std::nullopt;
    return CGrayBackground::instance()->placeToTap();
}

// The guide lets nobody go before it has shown him all, so each of its steps counts as getting nearer.
Script Monkey::goesHome() {
    constexpr int kMostTries = 400, kHastyTries = 30; // a battle or a quiz may have to be sat out
    constexpr double kWait = 1;
    m_traveller.note("looks for the way home");
    std::map<std::string, int> tries;
    std::set<int> guideSteps;
    for (int left = kMostTries; left > 0; --left) {
        if (guideSteps.insert(g_GuideId).second) {
            left = kMostTries;
            tries.clear(); // it may have led him away from home
        }
        looks();
        if (m_scenery.interface == HomePageInterface && m_scenery.popups == 0 && !isNoviceGuideShown()) {
            bool isHome = false;
            co_await triesTheMenu(isHome);
            if (isHome)
                co_return;
            looks();
        }
        const Control control = likeliestWayOut(tries);
        does("tries", control);
        co_await m_traveller.tapsAt(control.place);
        if (platform::TextEntry::responder())
            platform::TextEntry::responder()->insertText("Wren\n");
        if (!m_lastPressed || left < kMostTries - kHastyTries)
            co_await m_traveller.waits(kWait);
    }
    m_traveller.giveUp("finds no way home");
}

// What can't be seen may still lie over the page and take every touch.
Script Monkey::triesTheMenu(bool &isHome) {
    constexpr const char *kOpen = "mainbottomlayer_01/6", *kClose = "menulayer/Button_close";
    for (const char *button : {kOpen, kClose}) {
        if (!Traveller::find(button))
            co_return;
        co_await m_traveller.tapsAt(Traveller::placeOf(button));
    }
    isHome = !Traveller::find(kClose) && g_pGameNetManager->IsConnected();
}

// Everything gets its turn, a tap beside all controls too: first what has led out before, or is called so.
Monkey::Control Monkey::likeliestWayOut(std::map<std::string, int> &tries) {
    constexpr std::string_view kWaysOut[] = {"close", "Close", "back", "Back", "'Leave'", "Button_friends"};
    constexpr float kLiked = 0, kBeside = 1, kOther = 2;
    if (const auto shown = placeOfTheGuide(); shown && !m_dice.oneIn(4))
        return {"what the guide shows", *shown};

    Control best = anywhere();
    const std::string beside = "interface " + std::to_string(m_scenery.interface) + std::to_string(m_scenery.popups);
    float least = kBeside + float(tries[beside]);
    for (const Control &control : m_scenery.controls) {
        const bool isLiked = m_memories[control.name].leadsOut || std::ranges::any_of(kWaysOut, [&](auto word) {
                                 return control.name.find(word) != std::string::npos;
                             });
        const float doubt = (isLiked ? kLiked : kOther) + float(tries[control.name]) + m_dice.between(0, 1);
        if (doubt < least) {
            least = doubt;
            best = control;
            m_lastPressed = &m_memories[control.name];
        }
    }
    ++tries[m_lastPressed ? best.name : beside];
    return best;
}

// A new day brings new attempts and rewards.
Script Monkey::signsInAnew() {
    constexpr double kHoursAway[] = {0, 0, 1, 7, 24, 24};
    co_await m_traveller.signsInAnew(m_dice.among(kHoursAway));
}
