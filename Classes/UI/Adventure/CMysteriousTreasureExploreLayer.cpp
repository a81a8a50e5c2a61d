/*
 * Runs the search of the selected treasure box through its states: free, searching and done. While
 * the box is free, heroes picked from the selection list are kept in m_chosen; send() packs them
 * into a request and marks the box as searching without waiting for an answer. From then on the
 * places are drawn from the box's own hero ids. When it is done the foot button harvests, and
 * onHarvested() frees the box. Nearly everything reads the shared selection in
 * CMyseriousTreasureUIData, so the right box must be selected first.
 */
#include "Classes/UI/Adventure/CMysteriousTreasureExploreLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/ListSelections.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/HeroTables.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/Tables/TreasureTable.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/HeroDisplay.h"
#include "Classes/UI/Shared/RewardCell.h"

#include <algorithm>

using namespace orvel2d;
using Dunmarrow::Data::CHero;

void setSelectedTreasureHero(CHero *hero) {
    // Without an open screen the choice is dropped, as only the screen could hold it.
    if (auto *screen = Dunmarrow::CMysteriousTreasureExploreLayer::instance())
        screen->setSelectedHero(hero);
}

bool isChosenForTreasure(const CHero &hero) {
    const auto *screen = Dunmarrow::CMysteriousTreasureExploreLayer::instance();
    return screen && screen->isChosen(hero);
}

namespace Dunmarrow {

static const InterfaceScreen<CMysteriousTreasureExploreLayer> s_screen(TreasureExploreInterface);

enum Text : std::uint32_t {
    kLogTexts = 196, // and the kind
    kSendText = 960,
    kHarvestText,
    kNoHeroText,
    kTakesText,
    kBackInText,
    kBackText,
    kEmptyLogText,
    kEmptyLogHintText
};

static PendingRequest<int> s_harvest; // of the box in this place

static CMyseriousTreasureUIData &treasures() {
    return CMyseriousTreasureUIData::getInstance();
}

static bool isFree() {
    return treasures().getSelectTreasureBox().state == TreasureFree;
}

bool CMysteriousTreasureExploreLayer::init() {
    if (!initList(ShapeFrame::page(TreasureInterface)))
        return false;
    setBackdrop("json/texture/treasure/cellar.png");
    m_head = addHead("json/treasure_party.json");
    // Places count from 0, but their widgets are named from 1.
    for (int place = 0; place < kTreasurePlaces; ++place)
        onTap(find(place + 1, m_head), [this, place] { chooseFor(place); });
    list()->setEmptyTexts(GetString(kEmptyLogText), GetString(kEmptyLogHintText));
    return true;
}

void CMysteriousTreasureExploreLayer::onEnter() {
    // Heroes picked on an earlier visit and never sent are forgotten.
    m_chosen = {};
    CListShape::onEnter();
}

// What it shows

void CMysteriousTreasureExploreLayer::fill() {
    const SMyseriousTreasureBaseData *row = treasures().getSelectTreasureBase();
    setTitle(row && row->name ? row->name : "");
    for (int place = 0; place < kTreasurePlaces; ++place)
        showPlace(place);
    showTime();
    // The button is set on each fill, since its word and action follow the state of the box.
    setFootButton(mainVerb());
    showLog();
}

void CMysteriousTreasureExploreLayer::showPlace(int place) {
    const int sent = treasures().getSelectTreasureBox().heroIds[place];
    const SHeroBaseData *form = sent != 0 ? CGameDataManager::getInstance().GetBaseHeroData(sent) : nullptr;
    // A hero id in the box wins over the player's choice. If the id has table data but the player
    // no longer has that hero, form alone is left to draw from.
    const CHero *hero = form ? Data::CPlayer::getInstance().GetHeroById(sent) : m_chosen[place].find();
    if (hero)
        form = hero->GetBase();

    ui::Widget *cell = find(place + 1, m_head);
    auto *portrait = find<ui::ImageView>("portrait", cell);
    if (hero)
        setHeroPortrait(portrait, *hero);
    else if (form) // he has taken another form since
        setHeroPortrait(portrait, form->icon, 1);
    portrait->setVisible(form != nullptr);
    find("open", cell)->setVisible(!form && isFree());
    find("shut", cell)->setVisible(!form && !isFree());
    find<ui::Label>("name", cell)->setText(form && form->name ? form->name : "");
    // The places can be tapped only while the box is free, so heroes already sent cannot be
    // exchanged.
    cell->setTouchEnabled(isFree());
}

void CMysteriousTreasureExploreLayer::showTime() {
    const GameNet::_STreasureBox &box = treasures().getSelectTreasureBox();
    const SMyseriousTreasureBaseData *row = treasures().getSelectTreasureBase();
    // A free box counts its whole time as left, so the gauge stands at 0. During a search of 3600
    // seconds with 900 left it shows 2700 of 3600.
    const int whole = row ? row->seconds : 0, left = isFree() ? whole : box.secondsLeft;
    ui::Widget *gauge = find("time", m_head);
    setProgress(gauge, whole - left, whole);
    find<ui::Label>("text", gauge)
        ->setText(box.state == TreasureDone ? GetString(kBackText)
                                            : say(isFree() ? kTakesText : kBackInText, clockText(left).c_str()));
}

static void showLogLine(ListRow &row, const GameNet::_STreasuryEventLog &line) {
    constexpr float kBesideRewards = 190, kAlone = 640;
    // Kinds up to the last with rewards use their text as it is and leave room for the cells.
    // Later kinds have a format that takes the line's own text, and get the wider label.
    const bool hasRewards = line.kind <= line.kLastWithRewards;
    const char *text = GetString(kLogTexts + line.kind);
    ui::Widget *card = row.find("card");
    auto *words = row.find<ui::Label>("words", card);
    words->setFitWidth(hasRewards ? kBesideRewards : kAlone);
    words->setText(hasRewards ? text : formatString(text, fieldText(line.text).c_str()));
    for (int tag = 1; const auto &reward : line.rewards)
        showReward(row, row.find(tag++, card),
                   hasRewards ? SRewardItem{reward.kind, reward.id, reward.count} : SRewardItem{});
}

void CMysteriousTreasureExploreLayer::showLog() {
    const CMyseriousTreasureUIData::EventLog &log = treasures().getSelectEventLog();
    // The log is captured by value, so the rows keep their own copy if the shared one is cleared
    // or grows.
    list()->show("json/treasure_log_row.json", log.size(),
                 [log](ListRow &row, std::size_t index) { showLogLine(row, log[index]); });
}

// What the player does

static void harvest() {
    // The box's index is what s_harvest remembers for onHarvested(), while the message carries the
    // treasure's table id.
    s_harvest.send(treasures().getSelectIndex(), kHarvestTreasure,
                   static_cast<std::uint8_t>(treasures().getSelectTreasureBaseID()));
}

Verb CMysteriousTreasureExploreLayer::mainVerb() {
    if (isFree())
        return {GetString(kSendText), [this] { send(); }};
    // Until the search is done the harvest button is there without an action.
    return {GetString(kHarvestText), treasures().getSelectTreasureBox().state == TreasureDone ? harvest : nullptr};
}

void CMysteriousTreasureExploreLayer::chooseFor(int place) {
    // The place must be noted before the list opens, because setSelectedHero() is told only the
    // hero.
    m_place = place;
    g_SelectIndexList.clear();
    showHeroSelectListLayer(TreasureExploreInterface);
}

bool CMysteriousTreasureExploreLayer::isChosen(const CHero &hero) const {
    return std::ranges::count(m_chosen, hero.GetUniqueCode(), &Remembered<CHero>::code) > 0;
}

void CMysteriousTreasureExploreLayer::setSelectedHero(CHero *hero) {
    m_chosen[m_place] = hero;
    refill();
}

// No answer comes but a line for the log. The heroes go without gaps between them.
void CMysteriousTreasureExploreLayer::send() {
    // Codes always has one entry for each place. Heroes in the first and third of three places
    // would go as a, b, 0 with a count of 2.
    std::vector<std::uint64_t> codes(kTreasurePlaces);
    CMyseriousTreasureUIData::Heroes ids{};
    std::uint8_t count = 0;
    for (const Remembered<CHero> &chosen : m_chosen) {
        // A remembered hero who can no longer be found is passed over and not counted.
        if (const CHero *hero = chosen.find()) {
            codes[count] = hero->GetUniqueCode();
            ids[count++] = static_cast<std::uint16_t>(hero->GetID());
        }
    }
    const SMyseriousTreasureBaseData *row = treasures().getSelectTreasureBase();
    if (count == 0 || !row)
        return ShowTipsMessage(GetString(kNoHeroText));
    const SMissionBaseData *guard = CGameDataManager::getInstance().GetBaseMissionData(row->missionId);
    // The search costs the stamina of its guard's mission, or none if that mission has no table
    // data. When the request is not sent, the chosen heroes stay in their places.
    if (!SendRequestAndApply({.stamina = guard ? guard->staminaCost : 0}, kExploreTreasure,
                             static_cast<std::uint8_t>(row->id), count, codes))
        return;
    // The ids go in closed up as they were sent, so after the refill the heroes may stand in other
    // places than the player chose.
    treasures().beginSearch(ids, row->seconds);
    m_chosen = {};
    refill();
}

void CMysteriousTreasureExploreLayer::onHarvested(std::uint8_t property) {
    const int shown = treasures().getSelectIndex();
    // The reset and the clearing act on the selected box, so the harvested one is selected for
    // just these calls and the player's selection is put back after them. If no harvest is
    // pending, the selected box itself is reset.
    treasures().setSelectIndex(s_harvest.take().value_or(shown));
    treasures().resetSelectTreasureBox(property);
    treasures().clearSelectEventLog();
    treasures().setSelectIndex(shown);
    // The data is reset even when the screen is closed; only the redrawing needs it.
    if (instance())
        instance()->refill();
}

} // namespace Dunmarrow
