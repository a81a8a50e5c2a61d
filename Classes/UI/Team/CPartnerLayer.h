#pragma once

#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/EquipViews.h"
#include "Classes/UI/Shared/HeroViews.h"
#include "Classes/UI/Shared/PendingRequest.h"
#include "Classes/UI/Shared/ScreenEffects.h"
#include "Classes/UI/Team/DeckGroup.h"
#include "extensions/Studio/GUI/ListView.h"

namespace Dunmarrow {

// The team's screen: the places of the main group or of the bench above, one of their heroes on the stage, and below
// him what he is worth and what he wears. A change of the formation counts as soon as it has left for the server; one
// of the equipment waits for the answer, and then goes to the hero that it was asked for, whoever is shown by then.
class CPartnerLayer : public CGameBaseLayer, public SingleInstance<CPartnerLayer>, public Data::CPlayerObserver {
public:
    static CPartnerLayer *create() { return orvel2d::createObject<CPartnerLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void showCaptain(); // now, or when it is next seen
    void RefreshEquipInfo();

    void onPlayerChanged() override; // other gold buys another number of levels
    void onLevelSet(bool) override { RefreshLockedSlots(); }
    void onHeroPutOnDeck(int, Data::CHero &) override { OnAutoPutHero(); }

    // For the list from which a hero is chosen. An empty place takes only heroes that have none.
    bool isFillingEmptySlot() const { return m_excludesOnDeck; }
    void RecvDeckInfoAfterSelect(); // the choice, if there is one, is in g_SelectIndexList

    void ShowEquipChangeProp(int property, float change);
    void OnBatchEquipSuccess();
    void OnOneKeyEnhanceSuccess(Net::_SNetPacket::Iterator &reader);

private:
    using Gains = std::array<int, Data::CHero::kEquipSlots>; // of the property that each place's piece raises
    struct Outfit {
        Remembered<Data::CHero> hero;
        std::vector<Remembered<Data::CEquip>> pieces;
    };

    // CPartnerLayer.cpp
    void initMainGroup();
    void initBench();
    void initGroup(DeckGroup::Kind kind, orvel2d::ui::Widget *panel, std::vector<orvel2d::ui::Widget *> slots,
                   int pagesTag);
    void SlotTouchEvent(orvel2d::ui::Widget *widget, std::function<void()> handler);
    DeckGroup &group() { return m_groups[m_group]; }
    Data::CHero *shownHero() { return group().shownHero(); }
    void ApplyGroup();
    void ShowPage(int page);
    void SelectHero(const Data::CHero &hero);
    void RefreshLockedSlots();
    void RefreshHeroInfo(const Data::CHero &hero);
    void RefreshCollocation(const Data::CHero &hero);
    void TrainBtn();
    void HeroPicTouchEvent();
    void MainSlotTouchEvent(int index);
    void PicpageViewEvent(orvel2d::CCObject *pages, orvel2d::ui::PageViewEventType);
    void BenchListScrollEvent();

    // CPartnerLayerFormation.cpp
    void SwitchGroupBtn();
    void SwitchGroup();
    bool CanAutoSwitchToBench() const;
    void ChangeHeroBtn();
    void chooseForEmptySlot();
    void appendHero(Data::CHero &hero);
    void replaceShownHero(Data::CHero &hero);
    void OnAutoPutHero();

    // CPartnerLayerEquipment.cpp
    void initEquipment();
    void EquipSelectBtn(int slot);
    void RequestBatchEquip();
    void OneKeyEnhanceBtn();
    void showEnhancingPrice(const Data::CHero &hero);
    void showGains(const Data::CHero &hero, const Gains &gains, bool areLevels);
    void PlayEquipEffects(const Gains &gains, bool areLevels);
    void ShowPropChangeTexts(const Gains &gains, bool areLevels);

    std::array<DeckGroup, 2> m_groups;
    DeckGroup::Kind m_group = DeckGroup::Main;
    bool m_isFirstEnter = true;
    bool m_excludesOnDeck = false;
    bool m_isTouchMoved = false;

    orvel2d::ui::ListView *m_benchList = nullptr;
    orvel2d::ui::ImageView *m_selectionFrame = nullptr;
    std::optional<bool> m_isFrameOnCaptain;
    HeroNameCard m_nameCard;

    std::array<EquipSlot, Data::CHero::kEquipSlots> m_equipSlots;
    int m_touchedSlot = 1;
    orvel2d::CCNode *m_risingTexts = nullptr;
    ScreenEffects m_effects;
    PendingRequest<Outfit> m_outfitting;
    PendingRequest<Remembered<Data::CHero>> m_enhancing;
};

} // namespace Dunmarrow
