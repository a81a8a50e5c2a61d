#pragma once

#include "engine/base/StrongRef.h"
#include "engine/nodes/CCLayer.h"

#include <array>

// The full-screen interfaces. One is shown at a time; the others wait as they were left until they are closed.
enum InterfaceIndex : int {
    LoginInterface = 1,
    ServerListInterface = 2,
    CreateRoleInterface = 3,
    ChapterInterface = 4,
    SelectRoleInterface = 6,
    SelectServerInterface = 7,
    DeckInterface = 9,
    HeroTrainInterface = 10,
    HeroListInterface = 11,
    FriendInterface = 13,
    EventInterface = 14,
    WizardEndInterface = 15,
    HomePageInterface = 16,
    UpdateInterface = 17,
    PkToTheEndInterface = 18,
    EquipListInterface = 19,
    CallEquipInterface = 20,
    LogoInterface = 24,
    CompetitionInterface = 25,
    EventCopyInterface = 26,
    EventWizardInterface = 27,
    EventPkInterface = 28,
    EventMaterialInterface = 29,
    BattleInterface = 30,
    ItemListInterface = 31,
    KillBossShowInterface = 32,
    KillBossChallengeInterface = 33,
    CrazyAdventureInterface = 34,
    EliteChapterInterface = 35,
    RankListInterface = 37,
    AllShopInterface = 38,
    TreasureInterface = 39,
    TreasureDescribeInterface = 40,
    TreasureExploreInterface = 41,
    OpeningInterface = 42,
    NotAllianceMemberInterface = 43,
    CreateAllianceInterface = 44,
    AllianceApplicationInterface = 45,
    AllianceHomeInterface = 46,
    CongressHallInterface = 47,
    DonateInterface = 48,
    AllianceShopInterface = 49,
    BattleValueActivityInterface = 50,
    kInterfaceCount // index 0 stands for none
};

void OpenInterface(int index); // the one that is shown already stays as it is
void CloseInterface(int index);

using InterfaceCreator = orvel2d::CCLayer *(*)();
InterfaceCreator RegisterInterface(int index, InterfaceCreator create); // gives the one before; null is none

// Whether all that a screen needs to be opened is in the player's model. Then he comes back to it when his line was
// lost there, and else to the home page.
enum class ScreenNeeds { More, OnlyTheModel };
void RegisterNeeds(int index, ScreenNeeds needs);
bool canComeBackTo(int index);

// Beside the code of a screen, this is all it takes to be opened by its index:
//     static const InterfaceScreen<CHomePageLayer> s_screen(HomePageInterface);
template <class Screen>
struct InterfaceScreen {
    explicit InterfaceScreen(int index, ScreenNeeds needs = ScreenNeeds::More) {
        RegisterNeeds(index, needs);
        RegisterInterface(index, []() -> orvel2d::CCLayer * { return Screen::create(); });
    }
};

namespace Dunmarrow::Game {

// Holds the interfaces that were opened, and shows one of them. Screens call OpenInterface and CloseInterface.
class CInterfaceLayer : public orvel2d::CCLayer {
public:
    void onEnter() override;
    void onEnterTransitionDidFinish() override;

    static orvel2d::CCLayer *CreateInterfaceLayer(int index); // null, with a line in the log, when it can't be

    orvel2d::CCLayer *GetInterfaceLayer(int index) const; // null when it isn't open
    void AddInterfaceLayer(orvel2d::CCLayer *layer, int index);
    void switchTo(int index);
    void CloseInterfaceLayer(int index);
    void CloseAllInterfaceLayers(); // all but the login screen
    int GetCurInterfaceLayer() const { return m_current; }

private:
    void showNothing(int next = 0);

    int m_current = 0;
    std::array<orvel2d::StrongRef<orvel2d::CCLayer>, kInterfaceCount> m_layers;
};

} // namespace Dunmarrow::Game
