// Who stands where: the bench, and placing, replacing and swapping heroes.

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/ListSelections.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Team/CPartnerLayer.h"

using Dunmarrow::Data::CHero;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

namespace {

constexpr std::uint32_t kNoOtherHeroText = 86, kBenchOpensText = 186, kFillMainGroupText = 187;

void put(CHero &hero, int position, bool joinsOrLeaves) {
    hero.SetHeroPos(position, joinsOrLeaves);
    CPlayer::getInstance().SetDeckHeroByPos(&hero, position);
}

// Whoever stood there goes to where the hero comes from, which may be outside the formation. False, and nothing has
// changed, when the server can't be told.
bool placeHero(CHero &hero, int position) {
    if (!SendRequestAndApply(kPlaceHero, std::uint8_t(position), hero.GetUniqueCode()))
        return false;
    const bool joins = !hero.IsHeroOndeck();
    if (CHero *displaced = CPlayer::getInstance().GetDeckHeroByPos(position))
        put(*displaced, hero.GetPos(), joins);
    put(hero, position, joins);
    CPlayer::getInstance().CalcDeckPassiveSkills(); // the bench has no share in them
    if (CMainBottomLayer *bar = CMainBottomLayer::instance())
        bar->RefreshSpriteRedPoint();
    return true;
}

} // namespace

void CPartnerLayer::SwitchGroupBtn() {
    if (!hasLevel(LevelFunctionLimit.Open_Bench_Mode, kBenchOpensText))
        return;
    if (m_groups[DeckGroup::Main].count() < m_groups[DeckGroup::Main].openSlots())
        return ShowTipsMessage(GetString(kFillMainGroupText));
    SwitchGroup();
}

// An empty bench is shown once its first hero has been chosen.
void CPartnerLayer::SwitchGroup() {
    if (m_groups[DeckGroup::Bench].count() == 0)
        return chooseForEmptySlot();
    m_group = m_group == DeckGroup::Main ? DeckGroup::Bench : DeckGroup::Main;
    ApplyGroup();
}

bool CPartnerLayer::CanAutoSwitchToBench() const {
    return CPlayer::getInstance().GetLevel() >= LevelFunctionLimit.Open_Bench_Mode &&
           m_groups[DeckGroup::Bench].count() == 0 && m_groups[DeckGroup::Main].freePosition() < 0;
}

void CPartnerLayer::ChangeHeroBtn() {
    if (const CHero *hero = shownHero()) {
        g_SelectIndexList = {hero->GetIndex()};
        showHeroSelectListLayer(DeckInterface);
    }
}

void CPartnerLayer::chooseForEmptySlot() {
    if (CPlayer::getInstance().GetHeroNum() <= CPlayer::getInstance().GetDeckHeroNum())
        return ShowTipsMessage(GetString(kNoOtherHeroText));
    g_SelectIndexList.clear();
    m_excludesOnDeck = true;
    showHeroSelectListLayer(DeckInterface);
}

void CPartnerLayer::RecvDeckInfoAfterSelect() {
    const bool isForEmptySlot = std::exchange(m_excludesOnDeck, false);
    const std::list<std::int16_t> choice = std::exchange(g_SelectIndexList, {});
    if (choice.empty())
        return;
    CHero *hero = CPlayer::getInstance().GetHeroInBagByIdx(choice.front());
    if (!hero)
        return logAssert();
    if (isForEmptySlot)
        appendHero(*hero);
    else
        replaceShownHero(*hero);
}

// He takes the next free place, whichever was tapped.
void CPartnerLayer::appendHero(CHero &hero) {
    const DeckGroup::Kind kind = CanAutoSwitchToBench() ? DeckGroup::Bench : m_group;
    const int position = m_groups[kind].freePosition();
    if (position < 0 || hero.IsHeroOndeck())
        return logAssert();
    if (!placeHero(hero, position))
        return;
    m_group = kind;
    const std::vector<CHero *> heroes = group().heroes();
    group().setPage(group().GetPageOfDeckIndex(int(std::ranges::find(heroes, &hero) - heroes.begin())));
    ApplyGroup();
}

void CPartnerLayer::replaceShownHero(CHero &hero) {
    const CHero *shown = shownHero();
    if (shown && shown != &hero && placeHero(hero, shown->GetPos()))
        ShowPage(group().page());
}

void CPartnerLayer::OnAutoPutHero() {
    group().setPage(0);
    if (isRunning())
        ApplyGroup();
}

} // namespace Dunmarrow
