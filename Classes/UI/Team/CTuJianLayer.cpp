#include "Classes/UI/Team/CTuJianLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/HandbookTable.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Shared/HeroDisplay.h"
#include "Classes/UI/Shared/Kinds.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CPlayer;

namespace {

constexpr int kRaces = 3, kAptitudes = 4, kBestAptitude = 14;

bool isOwned(const SHeroBaseData *hero) {
    return CPlayer::getInstance().IsTheHeroExistById(hero->id);
}

std::vector<const SHeroBaseData *> listedHeroes(int race, int aptitude) {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    std::vector<const SHeroBaseData *> heroes;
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

bool CTuJianLayer::init() {
    constexpr int kFirstTab = 5;
    if (!initializeFilterLayerFromJsonFile("json/herotujian_layer.json", -200))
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
    constexpr int kProgress = 8;
    if (std::exchange(m_race, race) == race)
        return;
    m_tabs.open(race - 1);
    m_sections->removeAllItems();
    std::int64_t owned = 0, listed = 0;
    for (int aptitude = kBestAptitude; aptitude > kBestAptitude - kAptitudes; --aptitude) {
        const Heroes heroes = listedHeroes(race, aptitude);
        addSection(aptitude, heroes);
        owned += std::ranges::count_if(heroes, isOwned);
        listed += std::ssize(heroes);
    }
    m_sections->refreshView();
    m_sections->jumpToTop();
    setProgress(find(kProgress), owned, listed);
}

// The layout is that of one row of heroes; it grows downwards for more.
void CTuJianLayer::addSection(int aptitude, const Heroes &heroes) {
    constexpr std::uint32_t kOwnedText = 255;
    constexpr int kInARow = 4;
    constexpr float kColumnWidth = 136, kRowHeight = 150;
    ui::Layout *section = loadLayout("json/herotujian_item.json");
    if (!section)
        return;
    const int count = int(heroes.size());
    const float growth = kRowHeight * float(std::max(count - 1, 0) / kInARow);
    ui::Widget *ground = find("ground", section), *content = find("content", section);
    for (ui::Widget *growing : std::initializer_list<ui::Widget *>{section, ground})
        growing->setSize({growing->getSize().width, growing->getSize().height + growth});
    ground->setPositionY(ground->getPositionY() + growth / 2);
    content->setPositionY(content->getPositionY() + growth);

    find<ui::Label>("aptitude", content)->setText(std::to_string(aptitude));
    find<ui::Label>("owned", content)
        ->setText(formatString(GetString(kOwnedText), int(std::ranges::count_if(heroes, isOwned)), count));
    ui::Widget *model = find("hero", content);
    for (int i = 0; i < count; ++i) {
        ui::Widget *cell = model->clone();
        cell->setPosition(model->getPosition() +
                          CCPoint(kColumnWidth * float(i % kInARow), -kRowHeight * float(i / kInARow)));
        content->addChild(cell);
        showHero(cell, *heroes[i]);
    }
    model->removeFromParent();
    m_sections->pushBackCustomItem(section);
}

void CTuJianLayer::showHero(ui::Widget *cell, const SHeroBaseData &hero) {
    auto *icon = find<ui::ImageView>("icon", cell);
    setHeroPortrait(icon, hero.icon, 1);
    icon->setColor(isOwned(&hero) ? ccWHITE : kDimmed);
    auto *name = find<ui::Label>("name", cell);
    name->setText(hero.name);
    name->setColor(isOwned(&hero) ? kInk : kSoft);
    onTap(icon, [&hero] { showHeroPreviewInfo(hero); });
}

} // namespace Dunmarrow
