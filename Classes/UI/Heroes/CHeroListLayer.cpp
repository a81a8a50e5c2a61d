/*
 * Lists the player's heroes or his souls, whichever tab is open. Both tabs go through turnTo,
 * which opens the page, has refill build its rows and scrolls to the start; refill alone redraws
 * without scrolling. Hero rows lead on to the hero's details and training, soul rows to the
 * sources of souls or to raise. A raise is remembered until the server's answer brings the new
 * hero's code; then hero and souls are booked, and the screen is redrawn if it is still running.
 */
#include "Classes/UI/Heroes/CHeroListLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Heroes/WhereToGet.h"
#include "Classes/UI/Home/CMainBottomLayer.h"
#include "Classes/UI/Home/CMainTopLayer.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/CDropItemFlyLayer.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/RewardCell.h"

#include <ranges>

using namespace orvel2d;
using Dunmarrow::Data::CHero;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

static const InterfaceScreen<CHeroListLayer> s_screen(HeroListInterface, ScreenNeeds::OnlyTheModel);

bool CHeroListLayer::init() {
    if (!initializeLayerFromJsonFile("json/herolistlayer.json"))
        return false;
    m_list = RowList::create(find("rows"));
    m_tabs.add(*this, find<ui::Button>(8), [this] { turnTo(Heroes); });
    m_tabs.add(*this, find<ui::Button>(9), [this] { turnTo(Souls); });
    // No list knows a filter, so its button isn't offered.
    setShown(onTap(3, [this] { showHeroesFilterLayer(this, [this] { RefreshHeroList(); }); }), false);
    // Without a row list init fails, since the methods below use m_list unchecked.
    return m_list;
}

void CHeroListLayer::onEnter() {
    CGameBaseLayer::onEnter();
    attachMainBottomLayer(this);
    AddMainTopLayer(this);
    SkipLayerInfoData &way = SkipLayerInfoData::getInstance();
    // A way that leads back to this list is carried on with, and what it does takes the place of
    // the usual refresh.
    if (way.isActive() && way.returnInterface() == HeroListInterface) {
        way.ExuteFunc();
    } else {
        way.RestSkipData(); // the player has left it for this list
        RefreshHeroList();
    }
    tryShowNoviceGuide();
}

// He mostly comes back from the hero that he has chosen: the pictures stay.
void CHeroListLayer::onExit() {
    detachMainBottomLayer();
    RemoveMainTopLayer();
    CCLayer::onExit();
}

void CHeroListLayer::RefreshHeroList() {
    turnTo(Heroes);
}

void CHeroListLayer::turnTo(Page page) {
    // The tab has to be open before refill, which asks m_tabs which list to build.
    m_tabs.open(page);
    refill();
    m_list->toStart();
}

void CHeroListLayer::refill() {
    constexpr int kCaptionTag = 4, kCountTag = 5;
    const CPlayer &player = CPlayer::getInstance();
    const bool showsHeroes = m_tabs.opened() == Heroes;
    // Both tabs get their marks whichever is open, so news on the hidden list can be seen.
    m_tabs.setNews(Heroes, player.HasHeroUpgradeTip());
    m_tabs.setNews(Souls, player.IsDebrisCanCompose(HeroDebris));
    find(kCaptionTag)->setVisible(showsHeroes);
    find(kCountTag)->setVisible(showsHeroes);
    find<ui::Label>(kCountTag)->setText(std::to_string(player.GetHeroNum()));
    showsHeroes ? ShowHeroList() : ShowSoulList();
}

void CHeroListLayer::ShowHeroList() {
    constexpr std::uint32_t kNoHeroesText = 502, kWhereFromText = 503;
    std::vector<CHero *> heroes;
    CPlayer::getInstance().GetHeroInBag(heroes, true);
    m_list->setEmptyTexts(GetString(kNoHeroesText), GetString(kWhereFromText));
    // The sorted list is kept inside the callback, and each row finds its hero when it is filled.
    // If he is gone by then, the row isn't set.
    m_list->show<CHeroListItem>(heroes.size(), [listed = bestFirst(heroes)](CHeroListItem &row, std::size_t index) {
        if (const CHero *hero = listed[index].find())
            row.SetHero(*hero);
    });
}

void CHeroListLayer::ShowSoulList() {
    constexpr std::uint32_t kNoSoulsText = 504, kWhereFromText = 505;
    std::vector<const SHeroBaseData *> lines;
    // The last pile comes first. Only the table rows are collected; the number held is looked up
    // when a row is filled.
    for (const auto &pile : CPlayer::getInstance().GetDebrisInContainerByType(HeroDebris) | std::views::reverse)
        lines.push_back(pile->GetDebrisHeroBase());
    m_list->setEmptyTexts(GetString(kNoSoulsText), GetString(kWhereFromText));
    // The vector is captured by copy, because the local one ends with this method.
    m_list->show<CHeroSoulListItem>(lines.size(), [this, lines](CHeroSoulListItem &row, std::size_t index) {
        row.SetDebris(*lines[index], *this);
    });
}

void CHeroListLayer::raise(const SHeroBaseData &line) {
    // The line is remembered because the answer carries only the new hero's unique code, not which
    // souls he was made of.
    m_raising.send(&line, kRaiseHeroFromSouls, fit<std::uint16_t>(line.id));
}

void CHeroListLayer::ReceiveRaiseHeroFromServer(std::uint64_t uniqueCode) {
    // Taking the line also clears it, so an answer that no request waits for finds null and adds
    // nobody.
    const SHeroBaseData *line = m_raising.take().value_or(nullptr);
    if (!line)
        return;
    // The hero is made from the line's raise target, while the souls are used up under the line's
    // own id. Holding 40 where 30 are needed leaves 10.
    const GameNet::SSCHero record{.id = fit<std::uint16_t>(line->raiseTargetId), .uniqueCode = uniqueCode};
    CPlayer::getInstance().AddHero(CHero::CreateHero(&record));
    useUpFragments(GameNet::AwardHeroDebris, line->id, line->composeFragments);
    // Hero and souls are booked by now, even if the player has left; only the show and the
    // redrawing need the screen.
    if (!isRunning())
        return;
    showDropItemFly({{{.kind = GameNet::AwardHero, .id = record.id, .count = 1}}});
    refill();
}

bool CHeroListItem::init() {
    if (!initRow("json/herolistitemlayer.json"))
        return false;
    // SetHero uses the view unchecked, so a row must have passed init first.
    m_view.emplace(m_layout);
    onTap(m_view->portrait, [this] { AddHeroInfoLayer(m_hero.find()); });
    m_train = onTap(17, [this] {
        checkNoviceGuideClickAtTrigger(kTrainFromListTrigger);
        // The last argument says that the player doesn't come from the deck, so the back button of
        // the training screen returns to this list.
        openHeroTraining(m_hero.find(), EnhanceTab, false);
    });
    return true;
}

// The guide wants to buy levels, which the captain can't.
void CHeroListItem::SetHero(const CHero &hero) {
    constexpr int kNewsTag = 1;
    m_hero = &hero;
    m_view->show(hero);
    setButtonLook(m_train, hero.HasUpgradeTip() ? ButtonLook::Gold : ButtonLook::Teal);
    find(kNewsTag, m_train)->setVisible(hero.HasUpgradeTip());
    // Set on both branches, so that a row which is given another hero doesn't keep the former
    // one's mark. Trigger 0 stands for none.
    markGuideTarget(m_train, hero.IsHeroBeMainRole() ? 0 : kTrainFromListTrigger);
}

void CHeroSoulListItem::SetDebris(const SHeroBaseData &line, CHeroListLayer &screen) {
    // Tags without a number count on from the one before: Name is 3, Held 4, Needed 5, Owned 11
    // and WhereToGet 12. A new entry in between would shift those after it.
    enum Tag { Portrait = 2, Name, Held, Needed, Raise = 8, Race = 10, Owned, WhereToGet, Aptitude = 14 };
    constexpr int kToFormInTip = 2;
    auto *portrait = find<ui::ImageView>(Portrait);
    setHeroPortrait(portrait, line.icon, kGradeOfSouls);
    setAwardMark(portrait, GameNet::AwardHeroDebris);
    showTipWhileHeld(*this, portrait, GameNet::AwardHeroDebris, line.GetHeroPrimitiveID() + kToFormInTip);
    setRaceBadge(find<ui::ImageView>(Race), line.race);
    find<ui::Label>(Name)->setText(line.name);
    find(Name)->setColor(getGradeColor(kGradeOfSouls));
    const int held = soulsHeld(line.id);
    for (const auto &[tag, number] :
         {std::pair{Held, held}, {Needed, line.composeFragments}, {Aptitude, line.displayNumber}})
        find<ui::Label>(tag)->setText(std::to_string(number));

    const bool isOwned = CPlayer::getInstance().IsTheHeroExistById(line.id);
    find(Owned)->setVisible(isOwned);
    // The taps are bound here rather than in init because they need the line and the screen. Both
    // are held by reference and must outlive the row's use.
    ui::Button *raise = onTap(Raise, [&screen, &line] { screen.raise(line); });
    setShown(raise, !isOwned);
    // Exactly enough is enough: 30 held of 30 needed already turns the button gold.
    setButtonLook(raise, held >= line.composeFragments ? ButtonLook::Gold : ButtonLook::Grey);
    onTap(WhereToGet, [&screen, &line] { AddHeroSoulSkipLayer(&screen, line.id, HeroListInterface); });
}

} // namespace Dunmarrow
