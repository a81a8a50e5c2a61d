/*
 * Runs the hall's four tabs over two areas: a panel with the alliance's facts, and one list that
 * members, applicants and ranking share. switchTab() sets m_tab and shows the right area, and
 * showTab() fills it from the player's data or from m_ranking. Changes that come from elsewhere go
 * through the refresh methods and setGuildRankList(), which redraw the open tab. A new join mode
 * or emblem is written to the local data once its request is sent, and the panel is then drawn
 * from that data.
 */
#include "Classes/UI/Alliance/CCongressHallLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/AllianceTables.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Alliance/CAlliancePicSelectTipsLayer.h"
#include "Classes/UI/Alliance/CCongressItemLayer.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Social/People.h"

#include <algorithm>

using namespace orvel2d;
using Dunmarrow::Data::CAllianceMember;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

namespace {

enum RootTag { FirstTab = 4, Back = 9, InfoPanel };
enum Block { FactsBlock = 1, GrowthBlock, NoticeBlock };
enum FactsTag { Emblem = 2, Level, Name, Members = 6, ChangeMode, Mode = 9, Experience, Gauge, EmblemSign };

const InterfaceScreen<CCongressHallLayer> s_screen(CongressHallInterface);

// Asked anew at each use, since the player's position can change while the hall is open. Without a
// member record of his own he counts as not at the top.
bool isTop() {
    const CAllianceMember *self = CPlayer::getInstance().GetAllianceMemberSelf();
    return self && self->IsTheMembeTop();
}

// The highest position first, and in one position the strongest.
std::vector<std::uint64_t> roleIdsOf(bool applicants) {
    std::vector<CAllianceMember *> people;
    CPlayer::getInstance().GetAllianceMemberInBag(people, applicants);
    // Sized beforehand, because transform writes into existing elements and doesn't add any.
    std::vector<std::uint64_t> ids(people.size());
    // Writing through rbegin() turns the order round: people A, B, C give the ids C, B, A.
    std::ranges::transform(people, ids.rbegin(), &CAllianceMember::GetUniqueCode);
    return ids;
}

} // namespace

bool CCongressHallLayer::init() {
    if (!initPage("json/gonghui_layer05.json", BottomBar))
        return false;
    for (int tab = InfoTab; tab < kTabs; ++tab)
        m_tabs.add(*this, find<ui::Button>(FirstTab + tab), [this, tab] {
            // A tap on the open tab does nothing, as switchTab() would send the list back to its
            // start.
            if (tab != m_tab)
                switchTab(Tab(tab));
        });
    // Read here, before updateTabButtons() first moves the button; later the original place could
    // no longer be read from it.
    m_rankingTabPlace = m_tabs.buttons()[RankingTab]->getPosition();
    m_info = find(InfoPanel);
    // Tags are used again inside the panel: Members is 6, and so is the applicants' tab button (4
    // + 2). Facts are therefore looked up below m_facts and not from the root.
    m_facts = find(FactsBlock, m_info);
    m_list = RowList::create(find("rows"));

    onTap(Back, [] { OpenInterface(AllianceHomeInterface); });
    onTap(find(ChangeMode, m_facts), [this] { changeJoinMode(); });
    onTap(find(Emblem, m_facts), [this] {
        CAlliancePicSelectTipsLayer::open(ownAlliance().icon, [this](int emblem) { changeEmblem(emblem); });
    });
    return true;
}

void CCongressHallLayer::onEnter() {
    CAlliancePage::onEnter();
    switchTab(InfoTab);
}

void CCongressHallLayer::switchTab(Tab tab) {
    // Must come before showTab(), which picks the content by m_tab.
    m_tab = tab;
    m_tabs.open(tab);
    updateTabButtons();
    setShown(m_info, tab == InfoTab);
    setShown(find("rows"), tab != InfoTab);
    showTab();
    m_list->toStart();
}

void CCongressHallLayer::updateTabButtons() {
    ui::Button *applicants = m_tabs.buttons()[ApplicantsTab];
    setShown(applicants, isTop());
    // Without the applicants' tab the ranking moves into its place, so no gap stays in the row of
    // tabs.
    m_tabs.buttons()[RankingTab]->setPosition(isTop() ? m_rankingTabPlace : applicants->getPosition());
}

void CCongressHallLayer::showTab() {
    if (m_tab == InfoTab)
        return refreshInfoPanel();
    if (m_tab != RankingTab)
        return showPeople(m_tab == ApplicantsTab);
    // The list is shared, so the texts that showPeople() set are cleared here; an empty ranking
    // would otherwise speak of applicants.
    m_list->setEmptyTexts("", "");
    m_list->show<CAllianceApplyItemLayer>(m_ranking.size(), [this](CAllianceApplyItemLayer &row, std::size_t index) {
        // A copy, so the corrections below change what the row shows and leave m_ranking as it was
        // received.
        GameNet::_SSCGuildListData alliance = m_ranking[index];
        if (const GameNet::SSAllianceData &own = ownAlliance(); own.id == alliance.id) { // changed since, perhaps
            alliance.memberCount = own.memberCount;
            alliance.emblem = own.icon;
        }
        row.SetGuildInfo(index, alliance);
    });
}

void CCongressHallLayer::showPeople(bool applicants) {
    constexpr std::uint32_t kNoApplicantsText = 1602, kNoApplicantsHint = 1603;
    const std::vector<std::uint64_t> ids = roleIdsOf(applicants);
    m_list->setEmptyTexts(GetString(kNoApplicantsText), GetString(kNoApplicantsHint));
    // The rows hold ids and look the member up when they are filled. For someone who has left the
    // alliance data by then, the row isn't set.
    m_list->show<CCongressItemLayer>(ids.size(), [ids](CCongressItemLayer &row, std::size_t index) {
        if (const CAllianceMember *member = CPlayer::getInstance().GetAllianceMemberByUniqueCode(ids[index]))
            row.setAllianceMember(*member);
    });
}

void CCongressHallLayer::refreshInfoPanel() {
    constexpr int kNotice = 2;
    const SAllianceLvlData *level = ownAllianceLevel();
    if (!level)
        return;
    const GameNet::SSAllianceData &alliance = ownAlliance();
    find<ui::Label>(Name, m_facts)->setText(oneLine(fieldText(alliance.name)));
    find<ui::Label>(Level, m_facts)->setText(std::to_string(alliance.level));
    find<ui::Label>(Members, m_facts)->setText(membersText(*level));
    find<ui::ImageView>(Mode, m_facts)
        ->loadTexture(alliance.joinState == JoinAtOnce ? "json/texture/pic/pic_gonghui_013_001.png"
                                                       : "json/texture/pic/pic_gonghui_013.png");
    showEmblem(find<ui::ImageView>(Emblem, m_facts), alliance.icon);
    showAllianceExperience(find(Gauge, m_facts), find<ui::Label>(Experience, m_facts), *level);
    showGrowth(*level);
    showNotice(find<ui::Label>(kNotice, find(NoticeBlock, m_info)));

    // What only the top may do is set again at each refresh, so a promotion or demotion shows the
    // next time the panel is drawn.
    find(Emblem, m_facts)->setTouchEnabled(isTop());
    setShown(find(EmblemSign, m_facts), isTop());
    setShown(find(ChangeMode, m_facts), isTop());
}

void CCongressHallLayer::showGrowth(const SAllianceLvlData &level) {
    enum { MemberLimit = 2, Goods, Gains, HighestLevel };
    enum { MoreMembers = 1, MoreGoods };
    ui::Widget *block = find(GrowthBlock, m_info), *gains = find(Gains, block);
    find<ui::Label>(MemberLimit, block)->setText(std::to_string(level.memberLimit));
    find<ui::Label>(Goods, block)->setText(std::to_string(level.goodsCount));

    const bool isHighest = CPlayer::getInstance().IsAllianceLvlLimt();
    // Null at the highest level, and the gains are then hidden. Otherwise they are differences:
    // limits of 30 now and 35 at the next level show "+5".
    const SAllianceLvlData *next =
        isHighest ? nullptr : CGameDataManager::getInstance().GetAllianceLvlData(level.level + 1);
    find(HighestLevel, block)->setVisible(isHighest);
    gains->setVisible(next != nullptr);
    if (!next)
        return;
    find<ui::Label>(MoreMembers, gains)->setText(formatString("+%d", next->memberLimit - level.memberLimit));
    find<ui::Label>(MoreGoods, gains)->setText(formatString("+%d", next->goodsCount - level.goodsCount));
}

// The server answers neither this nor a new emblem.
void CCongressHallLayer::changeJoinMode() {
    // The remainder decides: an even state such as 0 or 2 turns to JoinAtOnce, an odd one to
    // JoinByApplication.
    const JoinMode mode = ownAlliance().joinState % 2 == 0 ? JoinAtOnce : JoinByApplication;
    // With no answer to wait for, the local state changes as soon as the call reports success;
    // after a failure the refresh below draws the old one.
    if (SendRequestAndApply(kSetAllianceJoinMode, std::uint8_t{mode}))
        CPlayer::getInstance().SetAllianceState(mode);
    refreshInfoPanel();
}

void CCongressHallLayer::changeEmblem(int emblem) {
    if (SendRequestAndApply(kSetAllianceEmblem, std::uint8_t(emblem)))
        CPlayer::getInstance().GetAllianceData()->icon = std::uint8_t(emblem);
    refreshInfoPanel();
}

void CCongressHallLayer::refreshMemberList() {
    // The count is taken from the members held now, with the applicants left out.
    CPlayer::getInstance().SetAllianceMemberNum(int(roleIdsOf(false).size()));
    refreshApplicantList(); // a new member may have been one
}

void CCongressHallLayer::refreshApplicantList() {
    // The player has lost his position with the applicants open, so he goes to the first tab.
    // switchTab() already updates the buttons and the content, hence the return.
    if (m_tab == ApplicantsTab && !isTop())
        return switchTab(InfoTab);
    updateTabButtons();
    showTab();
}

void CCongressHallLayer::setGuildRankList(GuildList alliances) {
    // Kept whichever tab is open; when the ranking is opened later, showTab() draws it from here.
    m_ranking = std::move(alliances);
    if (m_tab == RankingTab)
        showTab();
}

} // namespace Dunmarrow
