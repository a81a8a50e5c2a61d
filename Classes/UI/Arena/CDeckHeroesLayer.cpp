/*
 * Shows another player's team in a popup, whatever kind of record the caller has. The entry
 * functions bring the record into the form of SSCFriendData, createDeck makes and fills the layer
 * unless one is open, and they differ in the node of the root scene that takes it. setDeckInfo
 * then fills the head of the card and passes each hero to showHero for his place. The battle value
 * comes from the caller and isn't worked out from the heroes shown.
 */
#include "Classes/UI/Arena/CDeckHeroesLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/HeroGrowthTables.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/PlayerLook.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/RankRecords.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Shared/HeroDisplay.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/closeIfOpen.h"
#include "Classes/UI/Social/DeleteFriendTipsLayer.h"
#include "Classes/UI/Social/People.h"

#include <algorithm>

using namespace orvel2d;
using namespace Dunmarrow;
using Competition::CDeckHeroesLayer;
using Game::CRootScene;
using GameNet::SSCFriendData;

// Null while one is open.
static CDeckHeroesLayer *createDeck(const SSCFriendData &player, std::uint32_t battleValue, bool canDelete) {
    CDeckHeroesLayer *deck = CDeckHeroesLayer::isOpen() ? nullptr : CDeckHeroesLayer::create();
    if (deck)
        deck->setDeckInfo(player, battleValue, canDelete);
    return deck;
}

// Those on the bench aren't shown, but count.
void AddDeckHeroesLayer(const GameNet::SRankBaseInfo &player) {
    // The role id stays 0 here. Only the delete button uses it, and that is hidden because
    // canDelete is false.
    SSCFriendData shown{.gender = player.gender, .level = player.level};
    std::ranges::copy(player.name, shown.name);
    std::uint32_t battleValue = 0;
    for (std::size_t slot = 0; slot < std::size(player.heroes); ++slot) {
        const GameNet::SRankHeroInfo &hero = player.heroes[slot];
        battleValue += hero.battleValue;
        // The sum runs over all heroes, the places only as far as the target array reaches. With
        // eleven places, a twelfth hero worth 300 adds his 300 to the total and appears nowhere.
        if (slot < std::size(shown.heroes))
            shown.heroes[slot] = {hero.id, hero.evolutionStep, std::int32_t(hero.battleValue)};
    }
    AddFriendDeckHeroesLayer(shown, battleValue, false);
}

void AddMemberDeckHeroesLayer(const SSCFriendData &player, std::uint32_t battleValue) {
    // The deck of a member goes to the first node, those from the function below to the second.
    if (CDeckHeroesLayer *deck = createDeck(player, battleValue, false))
        CRootScene::getInstance()->Add1stNodeChild(deck);
}

void AddFriendDeckHeroesLayer(const SSCFriendData &player, std::uint32_t battleValue, bool canDelete) {
    if (CDeckHeroesLayer *deck = createDeck(player, battleValue, canDelete))
        CRootScene::getInstance()->Add2ndNodeChild(deck);
}

void closeDeckHeroesLayer() {
    closeIfOpen<CDeckHeroesLayer>();
}

namespace Dunmarrow::Competition {

namespace {

// The tags must match the layout file. Those without a number count on from Level: Name is 8,
// Close 9, Places 10 and Delete 11.
enum Tag { Head = 2, Power = 5, Level = 7, Name, Close, Places, Delete };
// These repeat in every place, so they are looked up from the place and not from the layer.
enum PlaceTag { HeroName = 1, Portrait, Plus };

// A place stays empty for a hero that the tables don't have. The captain is the player himself.
void showHero(ui::Widget *place, const GameNet::SHeroSummary &hero, const SSCFriendData &player) {
    constexpr int kFirstPlayerHead = 5;
    // An id of 0 means an empty place and isn't looked up at all.
    const SHeroBaseData *base = hero.heroId ? CGameDataManager::getInstance().GetBaseHeroData(hero.heroId) : nullptr;
    auto *portrait = findWidget<ui::ImageView>(place, Portrait);
    auto *name = findWidget<ui::Label>(place, HeroName), *plus = findWidget<ui::Label>(place, Plus);
    // The parts are switched both ways, so the place is right whether it was filled or empty
    // before.
    for (ui::Widget *part : std::initializer_list<ui::Widget *>{portrait, name, plus})
        part->setVisible(base);
    if (!base)
        return;
    const SEvolutionCoefficientData *evolution = Data::CHero::GetEvolutionCoefficientData(hero.evolutionStep);
    // Without a record for the evolution step the hero still appears, in grade 1 and with "+0".
    const int grade = evolution ? evolution->colourGrade : 1;
    // The main hero's portrait depends on the player's gender: 0 gives picture 5, anything else 6.
    // Other heroes bring their own icon.
    setHeroPortrait(portrait, base->IsMainRoleHero() ? kFirstPlayerHead + (player.gender != 0) : base->icon, grade);
    name->setText(base->IsMainRoleHero() ? oneLine(fieldText(player.name)) : base->name);
    plus->setText(formatString("+%d", evolution ? evolution->nameSuffix : 0));
    for (ui::Label *label : {name, plus})
        label->setColor(getGradeColor(grade));
}

} // namespace

bool CDeckHeroesLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/jjc01_layer.json", kOverDetailsPriority))
        return false;
    onTap(Close, [this] { close(); });
    // The id is read at the tap, since setDeckInfo stores it only after init.
    onTap(Delete, [this] { AddDeleteFriendTipsLayer(m_roleId); });
    return true;
}

void CDeckHeroesLayer::setDeckInfo(const SSCFriendData &player, std::uint32_t battleValue, bool canDelete) {
    m_roleId = player.roleId;
    setShown(find(Delete), canDelete);
    find<ui::ImageView>(Head)->loadTexture(GetHeadPicture(player.gender));
    find<ui::Label>(Name)->setText(oneLine(fieldText(player.name)));
    find<ui::Label>(Level)->setText(std::to_string(player.level));
    find<ui::Label>(Power)->setText(std::to_string(battleValue));
    // The places are tagged from 1 in the order of the heroes, so the first hero goes to place 1.
    // The search starts in Places because Head, Power and Level use the numbers 2, 5 and 7 as
    // well.
    for (int tag = 1; const GameNet::SHeroSummary &hero : player.heroes)
        showHero(find(tag++, find(Places)), hero, player);
}

} // namespace Dunmarrow::Competition
