#include "Classes/UI/Team/CHeroSelectListLayer.h"

#include "Classes/Data/Player/CMyseriousTreasureUIData.h"
#include "Classes/Data/Player/ListSelections.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Team/CPartnerLayer.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CHero;
using Dunmarrow::Data::CPlayer;

void showHeroSelectListLayer(int mode) {
    showPopup<CHeroSelectListLayer>(mode);
}

namespace Dunmarrow {

bool CHeroSelectListItem::init() {
    if (!initRow("json/selectheroitemlayer.json"))
        return false;
    m_hero.emplace(m_layout, HeroRow::Tags{.aptitude = 28, .deckBadge = 26});
    m_box = find<ui::CheckBox>(25);
    m_box->addEventListenerCheckBox(this, checkboxevent_selector(CHeroSelectListItem::OnCheckBoxEvent));
    markGuideTarget(m_box, kTickHeroTrigger);
    return true;
}

void CHeroSelectListItem::SetHeroInfo(const CHero &hero, bool showsPlace, std::function<void()> onChosen) {
    m_hero->show(hero);
    if (!showsPlace)
        m_hero->deckBadge->setVisible(false);
    m_box->setSelectedState(std::ranges::count(g_SelectIndexList, hero.GetIndex()) > 0);
    m_onChosen = std::move(onChosen);
}

void CHeroSelectListItem::OnCheckBoxEvent(CCObject *, ui::CheckBoxEventType event) {
    if (event == ui::CheckBoxEventType::unselected)
        return m_box->setSelectedState(true);
    const std::function<void()> onChosen = m_onChosen; // it fills this row anew
    onChosen();
}

bool CHeroSelectListLayer::initWithMode(int mode) {
    if (!initializeFilterLayerFromJsonFile("json/selectherolayer.json", kPopupPriority))
        return false;
    m_mode = mode;
    m_list = RowList::create(find("rows"));
    setShown(onTap(2, [this] { OnFilterClicked(); }), false);
    markGuideTarget(onTap(4, [this] { OnConfirmClicked(); }), kConfirmHeroTrigger);
    return true;
}

void CHeroSelectListLayer::onEnter() {
    CFilterLayer::onEnter();
    RefreshHeroList();
    nextGuideStepIfTriggerIn({kTickHeroTrigger});
}

bool CHeroSelectListLayer::canBeChosen(const CHero &hero) const {
    if (hero.IsHeroBeMainRole())
        return false;
    if (m_mode == TreasureExploreInterface)
        return !CMyseriousTreasureUIData::getInstance().isHeroInTreasure(hero.GetID()) && !isChosenForTreasure(hero);
    const CPartnerLayer *deck = CPartnerLayer::instance();
    return !(deck && deck->isFillingEmptySlot() && hero.IsHeroOndeck());
}

void CHeroSelectListLayer::RefreshHeroList() {
    std::vector<CHero *> heroes;
    CPlayer::getInstance().GetHeroInBag(heroes, true);
    std::erase_if(heroes, [this](const CHero *hero) { return !canBeChosen(*hero); });
    m_heroes = bestFirst(heroes);
    m_list->show<CHeroSelectListItem>(m_heroes.size(), [this](CHeroSelectListItem &row, std::size_t index) {
        if (const CHero *hero = m_heroes[index].find())
            row.SetHeroInfo(*hero, m_mode == DeckInterface, [this, bagIndex = hero->GetIndex()] { choose(bagIndex); });
    });
    m_list->toStart();
}

void CHeroSelectListLayer::choose(std::int16_t bagIndex) {
    g_SelectIndexList = {bagIndex};
    m_list->refill();
    checkNoviceGuideClickAtTrigger(kTickHeroTrigger);
    nextGuideStepIfTriggerIn({kConfirmHeroTrigger});
}

void CHeroSelectListLayer::OnFilterClicked() {
    showHeroesFilterLayer(this, [this] { RefreshHeroList(); });
}

void CHeroSelectListLayer::OnConfirmClicked() {
    checkNoviceGuideClickAtTrigger(kConfirmHeroTrigger);
    ConfirmSelection();
}

void CHeroSelectListLayer::ConfirmSelection() {
    if (m_mode == DeckInterface && CPartnerLayer::instance())
        CPartnerLayer::instance()->RecvDeckInfoAfterSelect();
    if (m_mode == TreasureExploreInterface && !g_SelectIndexList.empty())
        if (CHero *hero = CPlayer::getInstance().GetHeroInBagByIdx(g_SelectIndexList.front()))
            setSelectedTreasureHero(hero);
    g_SelectIndexList.clear();
    close();
}

} // namespace Dunmarrow
