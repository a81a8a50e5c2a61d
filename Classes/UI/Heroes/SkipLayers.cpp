/*
 * Tells the player where a material or a hero's souls can be found, and takes him there. The Add
 * functions open a popup over the given parent and fill it; each popup turns its table row into a
 * list of sources, which CSkipLayer shows as rows. Going to a mission first leaves a way back in
 * SkipLayerInfoData, with a callback that refills the popup. The refill also updates the pages
 * beneath that show the same count.
 */
#include "Classes/UI/Heroes/SkipLayers.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/Tables/WhereToGetTables.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Adventure/AdventureScreens.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/CEvolutionLayer.h"
#include "Classes/UI/Heroes/CHeroListLayer.h"
#include "Classes/UI/Heroes/CTuPoLayer.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/EquipViews.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Trials/TrialScreens.h"

using namespace Dunmarrow;
using namespace orvel2d;

namespace {

// Both popups' layouts share these tags.
constexpr int kCloseTag = 2, kNameTag = 3, kIconTag = 6;
constexpr std::uint32_t kChapterText = 62, kEventText = 68, kHuntText = 69, kEliteChapterText = 134,
                        kHuntsOpenText = 142, kHeldText = 148;

// Null while one is open.
template <class Popup>
Popup *openOn(CCNode *parent) {
    constexpr int kOverTheBars = 1000;
    Popup *popup = Popup::isOpen() ? nullptr : Popup::create();
    if (popup)
        parent->addChild(popup, kOverTheBars);
    return popup;
}

void leaveForHunt(int activityId) {
    // Below the needed level nothing changes. Otherwise RestSkipData is called and, unlike in
    // leaveFor, no way back is set up.
    if (!hasLevel(LevelFunctionLimit.Open_MateialForEvo, kHuntsOpenText))
        return;
    SkipLayerInfoData::getInstance().RestSkipData();
    openMaterialHunt(activityId);
}

} // namespace

void AddMaterialSkipLayer(CCNode *parent, int itemId, int returnInterface, int heroId) {
    if (auto *popup = openOn<MaterialSkipLayer>(parent))
        popup->SetMaterialSkipInfo(itemId, returnInterface, heroId);
}

void AddHeroSoulSkipLayer(CCNode *parent, int heroId, int returnInterface) {
    if (auto *popup = openOn<HeroSoulSkipLayer>(parent))
        popup->SetHeroSoulSkipInfo(heroId, returnInterface);
}

void closeSkipLayers() {
    // The type is spelled out because the two popups have different classes and the list needs one
    // common pointer type. Either entry may be null.
    for (CCNode *popup : std::initializer_list<CCNode *>{MaterialSkipLayer::instance(), HeroSoulSkipLayer::instance()})
        if (popup)
            popup->removeFromParentAndCleanup(true);
}

namespace Dunmarrow {

bool CSkipLayer::initSkipLayer(const char *layout) {
    if (!initializeFilterLayerFromJsonFile(layout, kUnderResultsPriority))
        return false;
    m_list = RowList::create(find("rows"));
    // Nothing of the popup is captured, so the guide can still be told if the popup is gone after
    // the first call.
    onTap(kCloseTag, [] {
        SkipLayerInfoData::getInstance().RestSkipData();
        checkNoviceGuideClickAtTrigger(kCloseSourcesTrigger);
    });
    return m_list;
}

// Only remembers where to return; leaveFor uses it when a mission is chosen. Both popups set it
// before they show any source.
void CSkipLayer::setWayBack(int returnInterface, int heroId) {
    m_returnInterface = returnInterface;
    m_heroId = heroId;
}

void CSkipLayer::showSources(std::vector<Source> sources) {
    // The sources are captured by copy: the list may call this for a row after showSources has
    // returned, when the parameter no longer exists.
    m_list->show("json/skipinfo_row.json", sources.size(), [sources](ListRow &row, std::size_t index) {
        const Source &source = sources[index];
        row.find<ui::Label>("place")->setText(source.place);
        row.find<ui::Label>("name")->setText(source.name);
        // One of the two is shown, and both run the same function, so the source itself must
        // answer a tap on a locked row.
        setShown(row.onTap("go", source.go), source.isOpen);
        setShown(row.onTap<ui::Widget>("locked", source.go), !source.isOpen);
    });
}

CSkipLayer::Source CSkipLayer::missionSource(int missionId, const std::string &chapter) {
    const SMissionBaseData *mission = tables().GetBaseMissionData(missionId);
    // An id without a mission counts as shut and has an empty name. The state is fixed when the
    // source is made; refill makes the sources anew.
    const bool isOpen = mission && isMissionOpen(missionId);
    return {chapter, mission ? mission->name : "", isOpen,
            [=, this] { isOpen ? leaveFor(missionId) : ShowTipsMessage(GetString(kNotReachedText)); }};
}

void CSkipLayer::leaveFor(int missionId) {
    SkipLayerInfoData &way = SkipLayerInfoData::getInstance();
    way.InitData(true, m_returnInterface, m_heroId);
    // The strong reference keeps the popup alive for as long as the callback is held, even if its
    // screen goes away meanwhile. On the way back, refill then shows the new count.
    way.SetCallBackFunc([popup = StrongRef<CSkipLayer>(this)] { popup->refill(); });
    openEliteInnerLayer(missionId);
}

bool MaterialSkipLayer::init() {
    if (!initSkipLayer("json/skipinfo_layer.json"))
        return false;
    markGuideTarget(find(kCloseTag), kCloseSourcesTrigger);
    return true;
}

void MaterialSkipLayer::SetMaterialSkipInfo(int itemId, int returnInterface, int heroId) {
    constexpr int kDescriptionTag = 8;
    // Set before refill, which reads the item from here both now and after a return.
    m_itemId = itemId;
    setWayBack(returnInterface, heroId);
    ThingView{find<ui::ImageView>(kIconTag), find<ui::Label>(kNameTag), find<ui::Label>(kDescriptionTag)}.show(
        tables().GetItemBaseByID(itemId));
    refill();
}

void MaterialSkipLayer::refill() {
    constexpr int kHeldTag = 17, kHunt = 1, kMissionsToChapter = 10000;
    find<ui::Label>(kHeldTag)->setText(say(kHeldText, itemsHeld(m_itemId)));
    if (CEvolutionLayer *page = CEvolutionLayer::instance())
        page->RefreshMaterialCount();

    std::vector<Source> sources;
    // A material without a row gets an empty list, as the loop checks the row first.
    const SMaterialSkipData *row = tables().GetSkipMaterialBaseByID(m_itemId);
    for (int i = 0; row && i < row->sourceCount; ++i) {
        // The id is an activity for a hunt and a mission for everything else.
        const int id = row->sources[i].value;
        if (row->sources[i].kind == kHunt)
            sources.push_back({GetString(kEventText), GetString(kHuntText),
                               Data::CPlayer::getInstance().GetLevel() >= LevelFunctionLimit.Open_MateialForEvo,
                               [id] { leaveForHunt(id); }});
        else
            sources.push_back(missionSource(id, say(kChapterText, id / kMissionsToChapter)));
    }
    showSources(std::move(sources));
}

void HeroSoulSkipLayer::SetHeroSoulSkipInfo(int heroId, int returnInterface) {
    m_soulsOf = heroId;
    setWayBack(returnInterface, heroId);
    // For an unknown hero the portrait, race and name stay as they are, but the sources are still
    // filled in.
    if (const SHeroBaseData *hero = tables().GetBaseHeroData(heroId)) {
        setHeroPortrait(find<ui::ImageView>(kIconTag), hero->icon, kGradeOfSouls);
        setRaceBadge(find<ui::ImageView>("race"), hero->race);
        find<ui::Label>(kNameTag)->setText(hero->name);
    }
    refill();
}

void HeroSoulSkipLayer::refill() {
    constexpr int kHeldTag = 8, kSentenceTag = 17, kInEliteMissions = 1;
    find<ui::Label>(kHeldTag)->setText(std::to_string(soulsHeld(m_soulsOf)));
    // Pages that exist but aren't running are passed over.
    if (CTuPoLayer *page = CTuPoLayer::instance(); page && page->isRunning())
        page->RefreshFragmentProgress();
    if (CHeroListLayer *list = CHeroListLayer::instance(); list && list->isRunning())
        list->refill();

    const SHeroSoulSkipData *row = tables().GetSkipHeroSoulDataBaseByID(m_soulsOf);
    // Just one kind of row lists missions. For the others a sentence takes the place of the list,
    // which stays empty; without a row the sentence is empty too.
    const bool hasMissions = row && row->kind == kInEliteMissions;
    find(kSentenceTag)->setVisible(!hasMissions);
    find<ui::Label>("text", find(kSentenceTag))->setText(row ? row->text : "");
    std::vector<Source> sources;
    for (int i = 0; hasMissions && i < row->missionCount; ++i) {
        const int id = row->missionIds[i];
        const SChapterBaseData *chapter = tables().GetChapterBaseByEliteMissionID(id);
        // Chapters count from 0 in the table: index 4 is shown as chapter 5. If no chapter has the
        // mission, the place stays empty.
        sources.push_back(missionSource(id, chapter ? say(kEliteChapterText, chapter->index + 1) : ""));
    }
    showSources(std::move(sources));
}

} // namespace Dunmarrow
