/*
 * Builds the hero handbook, one race at a time. Selecting a race empties the list and then reads
 * four pages of the hero tables, from aptitude 14 down to 11; each page becomes a section that
 * grows to fit its heroes and clones a cell for each. Ownership is asked of the player while a
 * section is built, so a hero gained later shows only once the race is built again. The owned and
 * listed heroes are summed on the way and end in the progress bar.
 */
#include "Classes/UI/Team/CTuJianLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/HandbookTable.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Shared/HeroDisplay.h"
#include "Classes/UI/Shared/Kinds.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CPlayer;

namespace {

constexpr int kRaces = 3, kAptitudes = 4, kBestAptitude = 14;
constexpr int kInARow = 4;
constexpr float kColumnWidth = 136, kRowHeight = 150;

bool isOwned(const SHeroBaseData *hero) {
    return CPlayer::getInstance().IsTheHeroExistById(hero->id);
}

// The table counts its pages from the best aptitude downwards: 14 asks for page 0, 11 for page 3.
// Ids of 0 and ids without a table row are skipped, and a missing page gives an empty list, so
// callers never meet a null hero.
CTuJianItem::Heroes listedHeroes(int race, int aptitude) {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    CTuJianItem::Heroes heroes;
    if (const STuJianPage *page = tables.getTypeZiZHiHero(race, kBestAptitude - aptitude))
        for (const int id : page->heroes)
            if (const SHeroBaseData *hero = id != 0 ? tables.GetBaseHeroData(id) : nullptr)
                heroes.push_back(hero);
    return heroes;
}

} // namespace

CGameBaseLayer *createHandbookPopup() {
    return CTuJianLayer::create();
}

namespace Dunmarrow {

bool CTuJianItem::init() {
    Layout *layout = Layout::init() ? loadLayout("json/herotujian_item.json") : nullptr;
    if (!layout)
        return false;
    addChild(layout);
    // The item takes the size of its one-row layout here, because addRows adds to the present
    // size.
    setSize(layout->getSize());
    m_ground = findWidget(layout, "ground");
    m_content = findWidget(layout, "content");
    return true;
}

void CTuJianItem::SetHeroList(CGameBaseLayer &screen, int aptitude, const Heroes &heroes) {
    // One is taken off before dividing so that a full row doesn't open another: 4 heroes add 3 / 4
    // = 0 rows, 5 add 4 / 4 = 1. An empty list is held at 0 and keeps the height of one row.
    addRows(std::max(int(heroes.size()) - 1, 0) / kInARow);
    InitTitle(aptitude, heroes);
    InitHeroIcons(screen, heroes);
}

// The layout is that of one row, which stays at the top.
void CTuJianItem::addRows(int count) {
    const float growth = kRowHeight * float(count);
    for (Widget *growing : std::initializer_list<Widget *>{this, m_ground})
        growing->setSize({growing->getSize().width, growing->getSize().height + growth});
    // Upwards is positive. The content rises by all of the growth to stay at the top, the ground
    // by half of it, as it grows around its middle. For 9 heroes the growth is 300, so they move
    // by 300 and 150.
    m_ground->setPositionY(m_ground->getPositionY() + growth / 2);
    m_content->setPositionY(m_content->getPositionY() + growth);
}

void CTuJianItem::InitTitle(int aptitude, const Heroes &heroes) {
    constexpr std::uint32_t kOwnedText = 255;
    const int owned = int(std::ranges::count_if(heroes, isOwned));
    findWidget<ui::Label>(m_content, "aptitude")->setText(std::to_string(aptitude));
    findWidget<ui::Label>(m_content, "owned")->setText(say(kOwnedText, owned, int(heroes.size())));
}

// Clones the layout's one cell for each hero, placed from the model's own position. Hero 5 stands
// in column 5 % 4 = 1 and row 5 / 4 = 1, so 136 to the right and 150 down.
void CTuJianItem::InitHeroIcons(CGameBaseLayer &screen, const Heroes &heroes) {
    Widget *model = findWidget(m_content, "hero");
    for (int i = 0; i < std::ssize(heroes); ++i) {
        const SHeroBaseData *hero = heroes[i];
        Widget *cell = model->clone();
        cell->setPosition(model->getPosition() +
                          CCPoint(kColumnWidth * float(i % kInARow), -kRowHeight * float(i / kInARow)));
        m_content->addChild(cell);

        auto *icon = findWidget<ui::ImageView>(cell, "icon");
        setHeroPortrait(icon, hero->icon, 1);
        icon->setColor(isOwned(hero) ? ccWHITE : kDimmed);
        // The tap keeps the pointer to the hero's table row and not a copy, so the row has to
        // outlive the cell.
        screen.onTap(icon, [hero] { showHeroPreviewInfo(*hero); });
        auto *name = findWidget<ui::Label>(cell, "name");
        name->setText(hero->name);
        name->setColor(isOwned(hero) ? kInk : kSoft);
    }
    // The model goes last, since each cell is cloned from it and placed by it. It would otherwise
    // lie under the first hero, or stand alone in an empty section.
    model->removeFromParent();
}

bool CTuJianLayer::init() {
    constexpr int kFirstTab = 5;
    if (!initializeFilterLayerFromJsonFile("json/herotujian_layer.json", kSecondPopupPriority))
        return false;
    m_sections = find<ui::ListView>(11);
    for (int race = 1; race <= kRaces; ++race)
        m_tabs.add(*this, find<ui::Button>(kFirstTab + race - 1), [this, race] { SelectRace(race); });
    onTap("close", [this] { close(); });
    return true;
}

void CTuJianLayer::onEnter() {
    CFilterLayer::onEnter();
    SelectRace(1);
}

void CTuJianLayer::SelectRace(int race) {
    // A second tap on the open tab builds nothing. As m_race starts at 0, which is no race, the
    // first call always passes.
    if (std::exchange(m_race, race) == race)
        return;
    m_tabs.open(race - 1);
    m_sections->removeAllItems();
    std::int64_t owned = 0, listed = 0;
    for (int aptitude = kBestAptitude; aptitude > kBestAptitude - kAptitudes; --aptitude) {
        const CTuJianItem::Heroes heroes = listedHeroes(race, aptitude);
        if (CTuJianItem *section = CTuJianItem::create()) {
            section->SetHeroList(*this, aptitude, heroes);
            m_sections->pushBackCustomItem(section);
        }
        // Summed outside the check above, so the progress counts the heroes even where their
        // section could not be made.
        owned += std::ranges::count_if(heroes, isOwned);
        listed += std::ssize(heroes);
    }
    m_sections->refreshView();
    m_sections->jumpToTop();
    RefreshProgress(owned, listed);
}

void CTuJianLayer::RefreshProgress(std::int64_t owned, std::int64_t listed) {
    constexpr int kProgress = 8;
    setProgress(find(kProgress), owned, listed);
}

} // namespace Dunmarrow
