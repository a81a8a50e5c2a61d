/*
 * Lists the alliances a player can join, searches them by name, and applies to one or withdraws.
 * Entering asks the server for a list; setGuildList stores what it is given and builds the rows
 * from it. A tap on a row's button comes back to apply() with the alliance's id. An alliance that
 * admits at once leads to its home, while an application just changes the row.
 */
#include "Classes/UI/Alliance/CAllianceApplicationList.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Alliance/AllianceScreens.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/SharedTexts.h"
#include "Classes/UI/Social/People.h"

#include <algorithm>

using namespace orvel2d;
using Dunmarrow::GameNet::_SSCGuildListData;

namespace Dunmarrow {

static const InterfaceScreen<CAllianceApplicationList> s_screen(AllianceApplicationInterface,
                                                                ScreenNeeds::OnlyTheModel);

// The rank shown is the place in the list, so index 0 reads 1. Numbers left out of the tags follow
// on: Level is 3, Members 6, Leader 11 and Rank 12.
void CAllianceApplyItemLayer::SetGuildInfo(std::size_t index, const _SSCGuildListData &alliance,
                                           std::function<void()> apply) {
    enum { Apply = 2, Level, Name = 5, Members, Emblem = 10, Leader, Rank };
    find<ui::Label>(Rank)->setText(std::to_string(index + 1));
    find<ui::Label>(Name)->setText(oneLine(fieldText(alliance.name)));
    find<ui::Label>(Leader)->setText(oneLine(fieldText(alliance.leaderName)));
    find<ui::Label>(Level)->setText(say(kLevelNumberText, alliance.level));
    find<ui::Label>(Members)->setText(std::to_string(alliance.memberCount));
    showEmblem(find<ui::ImageView>(Emblem), alliance.emblem);

    auto *button = find<ui::ImageView>(Apply);
    // The button is hidden as well as left without an action, so lists that are only for reading
    // can use the same row.
    setShown(button, bool(apply));
    if (!apply)
        return;
    button->loadTexture(alliance.hasApplied ? "json/texture/btn/btn_gonghui_004.png"
                                            : "json/texture/btn/btn_gonghui_003.png");
    onTap(button, std::move(apply));
}

bool CAllianceApplicationList::init() {
    enum { ShowAll = 1, Name = 3, Search = 5, Back = 7 };
    constexpr int kMostCharacters = 27;
    if (!initPage("json/gonghui_layer03.json", NoBars) || !initNameBox(Name, kMostCharacters, [this] { search(); }))
        return false;
    m_list = RowList::create(find("rows"));
    onTap(Back, [] { OpenInterface(NotAllianceMemberInterface); });
    onTap(Search, [this] { search(); });
    onTap(ShowAll, [] { SendRequestAndWait(kAlliancesToJoin); });
    return true;
}

void CAllianceApplicationList::onEnter() {
    CInputTextBase::onEnter();
    SendRequestAndWait(kAllianceRanking);
}

void CAllianceApplicationList::onExit() {
    CInputTextBase::onExit();
    // Emptying the list and the name here keeps old entries from showing at the next entry, before
    // the server has answered.
    setGuildList({});
    clearName();
}

void CAllianceApplicationList::setGuildList(GuildList alliances) {
    // The list has to be stored before the rows are shown, as they are filled from m_alliances by
    // index.
    m_alliances = std::move(alliances);
    m_list->show<CAllianceApplyItemLayer>(m_alliances.size(), [this](CAllianceApplyItemLayer &row, std::size_t index) {
        // The button keeps the id and not the index, which could mean another alliance once the
        // list has been replaced.
        row.SetGuildInfo(index, m_alliances[index], [this, id = m_alliances[index].id] { apply(id); });
    });
    m_list->toStart();
}

void CAllianceApplicationList::search() {
    // Without a usable name nothing is sent, and the box keeps what was typed.
    if (const std::optional<NameField> name = typedName()) {
        SendRequestAndWait(kSearchAlliance, *name);
        clearName();
    }
}

// Only an admission is answered.
void CAllianceApplicationList::apply(std::uint32_t allianceId) {
    // The alliance is looked up again at the tap, and one that is no longer listed is ignored.
    const auto alliance = std::ranges::find_if(m_alliances, [=](const auto &one) { return one.id == allianceId; });
    if (alliance == m_alliances.end())
        return;
    // Joining at once is answered with the members, so this way waits for the home page. An
    // alliance already applied to takes the other branch even in this mode, as the tap then
    // withdraws.
    if (alliance->joinMode == JoinAtOnce && !alliance->hasApplied) {
        askForAllianceHome(kApplyToAlliance, allianceId);
    } else if (SendRequestAndApply(alliance->hasApplied ? kWithdrawApplication : kApplyToAlliance, allianceId)) {
        // The mark is turned here because no answer will bring it. The refill then swaps the
        // picture on the button, and the next tap sends the opposite request.
        alliance->hasApplied = !alliance->hasApplied;
        m_list->refill();
    }
}

} // namespace Dunmarrow
