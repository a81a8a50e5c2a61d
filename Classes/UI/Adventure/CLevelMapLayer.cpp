/*
 * Draws one page of the ordinary or elite map and leads from its houses to the stage list.
 * onEnter() settles the page, turnTo() changes it, and fill() brings it into range, stores it in
 * the shared record for this kind of map and builds everything anew. The star rewards popup later
 * reads that stored page and refills the map through its callback. A battle can leave its mission
 * in s_missionFought, which decides the page once.
 */
#include "Classes/UI/Adventure/CLevelMapLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/SignOutReset.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Adventure/CBattleLvRewardLayer.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/SharedTexts.h"

using namespace orvel2d;

static int s_missionFought = 0; // until the map has opened on it
static const SignOutReset s_reset([] { s_missionFought = 0; });

void reopenChapterOfBattle() {
    // The id is copied now, so a later change of the current mission does not move the page.
    s_missionFought = g_nCurMissionId;
}

namespace Dunmarrow {

static const InterfaceScreen<COrdinaryLevelLayer> s_ordinary(ChapterInterface, ScreenNeeds::OnlyTheModel);
static const InterfaceScreen<CEliteLevelLayer> s_elite(EliteChapterInterface, ScreenNeeds::OnlyTheModel);

enum Text : std::uint32_t { kChapterText = 900, kEliteChapterText };

static CGmameResetBuyTimesData &done() {
    return CGmameResetBuyTimesData::getInstance();
}

bool CLevelMapLayer::initMap(MapKind kind) {
    m_kind = kind;
    if (!initShape("json/levelmap.json", ShapeFrame::page()))
        return false;
    if (kind == EliteMap)
        setBackdrop("json/texture/map/elite.png");
    // The button of the map already shown is the one drawn dim.
    onTap("story", [] { OpenInterface(ChapterInterface); })->setBright(kind != OrdinaryMap);
    onTap("elite", [] { OpenInterface(EliteChapterInterface); })->setBright(kind != EliteMap);
    // The page may step out of range here, since fill() clamps it.
    onTap("earlier", [this] { turnTo(m_page - 1); });
    onTap("later", [this] { turnTo(m_page + 1); });
    markGuideTarget(onTap("rewards", [this] { openStarRewards(); }), kStarButtonStep);
    return true;
}

int CLevelMapLayer::latestPage() const {
    // An elite player who has won everything has no next mission to look up, so he gets the
    // highest open page, as on the ordinary map.
    if (m_kind == OrdinaryMap || g_MissionProgress.eliteMissionId == kAllEliteMissionsWon)
        return getMaxOpenChapterIndex();
    const SChapterBaseData *chapter = getChapterOfMission(g_MissionProgress.eliteMissionId);
    // If the next elite mission lies in big chapter 5 but only 4 are open, the page is 4. A
    // mission without a chapter gives page 1.
    return chapter ? std::min(chapter->bigId, getMaxOpenChapterIndex()) : 1;
}

void CLevelMapLayer::onEnter() {
    // Taking the id also sets it to 0, so the next entry goes to the latest page unless another
    // battle has been noted.
    const SChapterBaseData *fought = getChapterOfMission(std::exchange(s_missionFought, 0));
    m_page = fought ? fought->bigId : latestPage();
    CShapeLayer::onEnter();
    if (m_kind == OrdinaryMap && isStarRewardReady())
        offerStarRewardGuide();
}

void CLevelMapLayer::turnTo(int page) {
    m_page = page;
    refill();
}

void CLevelMapLayer::fill() {
    // The upper bound is at least 1 because std::clamp needs its bounds in order; with no chapter
    // open the range is 1 to 1.
    m_page = std::clamp(m_page, 1, std::max(getMaxOpenChapterIndex(), 1));
    // openStarRewards() reads this page back, so it must be stored after the clamp.
    done().setChapterID(m_page, m_kind);
    setTitle(say(m_kind == EliteMap ? kEliteChapterText : kChapterText, m_page));
    setShown(find("earlier"), m_page > 1);
    setShown(find("later"), m_page < getMaxOpenChapterIndex());
    showPageDots();
    find<ui::ImageView>("player")->loadTexture(
        formatString("json/texture/map/walker%d.png", Data::CPlayer::getInstance().GetRoleGender() != 0 ? 1 : 0));
    find("ready")->setVisible(isStarRewardReady());
    find("news", find("rewards"))->setVisible(isStarRewardReady());

    // Every refill adds the houses again, so those of the last one must go first.
    find("chapters")->removeAllChildren();
    for (int index = 0; const auto *chapter = CGameDataManager::getInstance().GetBaseChapterDataByIndex(index); ++index)
        if (chapter->bigId == m_page)
            addChapter(*chapter);
}

void CLevelMapLayer::showPageDots() {
    constexpr float kApart = 30;
    const int pages = getMaxOpenChapterIndex();
    ui::Widget *dots = find("dots");
    dots->removeAllChildren();
    // A single page gets no dots at all.
    for (int page = 1; pages > 1 && page <= pages; ++page) {
        auto *dot = ui::ImageView::create();
        dot->loadTexture(page == m_page ? "json/texture/kind/dothere.png" : "json/texture/kind/dot.png");
        // The dots are centred on the strip: three pages stand at -30, 0 and 30 from its middle,
        // four at -45, -15, 15 and 45.
        dot->setPosition({dots->getSize().width / 2 + kApart * (float(page) - float(pages + 1) / 2), 0});
        dots->addChild(dot);
    }
}

static std::string starsText(const std::vector<int> &missions) {
    int stars = 0;
    // A mission without a record adds no stars, yet it still counts in the total after the slash.
    for (const int mission : missions)
        if (const auto *record = done().getMissionChallengeData(mission))
            stars += record->stars;
    return formatString("%d/%d", stars, kAllStars * int(missions.size()));
}

// On its latest mission that is open.
static void openChapter(const std::vector<int> &missions) {
    // Finds the first mission that is shut, and the one before it is opened: with three of five
    // open, the third. If all are open, that is the last. An empty list ends at begin() too and
    // gets the tip, so std::prev is never asked to step before the start.
    const auto shut = std::ranges::find_if_not(missions, isMissionOpen);
    if (shut == missions.begin())
        return ShowTipsMessage(GetString(kNotReachedText));
    checkNoviceGuideClickAtTrigger(kChapterTrigger);
    openEliteInnerLayer(*std::prev(shut));
}

void CLevelMapLayer::addChapter(const SChapterBaseData &chapter) {
    constexpr int kHouses = 3;
    constexpr float kWipe = 60;
    constexpr ccColor3B kShut{0x8A, 0x8A, 0x8A};
    ui::Layout *place = loadLayout("json/levelmap_chapter.json");
    if (!place)
        return;
    const std::vector<int> missions = getMissionsOfChapter(chapter, m_kind == EliteMap);
    const bool isOpen = !missions.empty() && isMissionOpen(missions.front());
    // The gate, not the layout's origin, lands on the table's point: for a chapter at 200, 300 and
    // a gate at 40, 20 the layout goes to 160, 280.
    place->setPosition(CCPoint(float(chapter.x), float(chapter.y)) - find("gate", place)->getPosition());
    find("chapters")->addChild(place);

    auto *house = find<ui::ImageView>("house", place);
    // Three pictures take turns by index: 3 gives picture 1, 4 gives 2 and 5 gives 3.
    house->loadTexture(
        formatString("json/texture/map/%s%d.png", m_kind == EliteMap ? "lair" : "house", chapter.index % kHouses + 1));
    house->setColor(isOpen ? ccWHITE : kShut);
    auto *button = find<ui::Button>("name", place);
    button->setTitleText(chapter.name);
    setButtonLook(button, isOpen ? ButtonLook::Gold : ButtonLook::Teal);
    find("lock", place)->setVisible(!isOpen);
    find<ui::Label>("amount", find("stars", place))->setText(starsText(missions));
    // The list of missions is captured by value, because the local one is gone by the time of a
    // tap.
    for (ui::Widget *way : std::initializer_list<ui::Widget *>{house, button})
        onTap(way, [way, missions] {
            // A finger that moved more than 60 sideways was wiping, not tapping: from 300 to 350
            // opens the chapter, from 300 to 370 does not. Vertical movement is not counted.
            if (std::abs(way->getTouchEndPos().x - way->getTouchStartPos().x) <= kWipe)
                openChapter(missions);
        });
    if (m_kind == OrdinaryMap && chapter.id == g_MissionProgress.chapterId)
        markGuideTarget(button, kChapterTrigger);
}

bool CLevelMapLayer::isStarRewardReady() const {
    CBattleLvRewardData &rewards = CBattleLvRewardData::getInstance();
    // The flag is brought up to date before it is read, so this const method does change the
    // shared reward data.
    rewards.updateChapterRewardFlag(m_page, m_kind);
    const CBattleLvRewardData::Group *group = rewards.getChapterRewardData(m_page, m_kind);
    return group && group->rewardReady;
}

void CLevelMapLayer::openStarRewards() {
    checkNoviceGuideClickAt(kStarButtonStep);
    const int page = done().getChapterID(m_kind);
    // The callback holds a strong reference, which keeps the map alive for as long as the popup
    // may still call it.
    openPopup(CBattleLvRewardLayer::create({page, m_kind, done().getChapterLvNum(page, m_kind)},
                                           [map = StrongRef<CLevelMapLayer>(this)] { map->refill(); }));
}

} // namespace Dunmarrow
