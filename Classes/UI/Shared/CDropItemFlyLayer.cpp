/*
 * Reveals a list of rewards row by row, with the slots of a row appearing one after another.
 * SetDropItems merges like equipment and starts the first row; ShowNextRow fills the slots and
 * schedules their appearance on m_panel, then sets m_isRowThere when the row has been seen.
 * confirm obeys that flag: it brings the next row, or closes and passes the heroes on to their
 * preview.
 */
#include "Classes/UI/Shared/CDropItemFlyLayer.h"

#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/CCallOnePreviewLayer.h"
#include "Classes/UI/Shared/HeroDisplay.h"
#include "Classes/UI/Shared/RewardCell.h"

using namespace orvel2d;
using Dunmarrow::CDropItemFlyLayer;

void showDropItemFly(const std::vector<Dunmarrow::GameNet::SShowRaiseHero> &rewards) {
    PushSoundEffectMsg(kRewardSound);
    if (CDropItemFlyLayer *popup = showPopup<CDropItemFlyLayer>())
        popup->SetDropItems(rewards);
}

namespace Dunmarrow {

bool CDropItemFlyLayer::init() {
    constexpr int kFirstSlot = 4, kConfirm = 9;
    if (!initializeFilterLayerFromJsonFile("json/jianglitips_001.json", kRewardsPriority))
        return false;
    m_panel = find(1);
    for (int i = 0; i < kInARow; ++i)
        m_slots[i] = find<ui::ImageView>(kFirstSlot + i, m_panel);
    onQuietTap(find(kConfirm, m_panel), [this] { confirm(); });
    return true;
}

// Pieces come singly, for each has its own code; here those that are alike share a place.
static std::vector<GameNet::SShowRaiseHero> heap(const std::vector<GameNet::SShowRaiseHero> &rewards) {
    std::vector<GameNet::SShowRaiseHero> heaps;
    for (const GameNet::SShowRaiseHero &reward : rewards) {
        // Only equipment is merged, for the first test fails for any other kind. Three pieces with
        // the same id and a count of 1 become one heap of 3, at the place of the first; two equal
        // heroes keep two places.
        const auto alike = std::ranges::find_if(heaps, [&reward](const auto &other) {
            return reward.kind == GameNet::AwardEquip && other.kind == reward.kind && other.id == reward.id;
        });
        if (alike == heaps.end())
            heaps.push_back(reward);
        else
            alike->count += reward.count;
    }
    return heaps;
}

// m_shown must be back at 0 before ShowNextRow, which goes on from there in m_rewards.
void CDropItemFlyLayer::SetDropItems(const std::vector<GameNet::SShowRaiseHero> &rewards) {
    PlayOpenEffect();
    m_rewards = heap(rewards);
    m_shown = 0;
    ShowNextRow();
}

void CDropItemFlyLayer::PlayOpenEffect() {
    m_effects.play(m_layout, kThingsFlyEffect, {.position = {384, 640}});
}

void CDropItemFlyLayer::ShowNextRow() {
    constexpr int kApart = 180;
    constexpr float kFirstAfter = 0.15f, kNextAfter = 0.35f, kSecondsToLook = 0.45f;
    m_panel->stopAllActions(); // of a row that these rewards interrupt
    for (ui::ImageView *slot : m_slots)
        slot->setVisible(false);

    // The last row may be shorter: with 6 rewards and 4 shown, min(4, 6 - 4) leaves 2.
    const int count = std::min(kInARow, int(m_rewards.size()) - m_shown);
    std::vector<float> places;
    calcCenteredPositionsX(places, count, kInARow, 0, kApart);
    for (int i = 0; i < count; ++i) {
        const GameNet::SShowRaiseHero &reward = m_rewards[m_shown++];
        ui::ImageView *slot = m_slots[i];
        slot->setPositionX(places[i]);
        ShowGiftImage(slot, reward.kind, reward.id, reward.count);
        if (slot->isVisible()) // else the tables lack it
            callAfter(m_panel, kFirstAfter + kNextAfter * float(i), [slot] { slot->setVisible(true); });
        // The visibility that ShowGiftImage left has been read above, so the slot can be hidden
        // until its turn: 0.15 s for the first, 0.5 s for the second, 1.2 s for the fourth.
        slot->setVisible(false);
    }
    // An empty row counts as there at once, so that the button can close the popup. A full one
    // holds the button back for 0.15 + 3 * 0.35 + 0.45 = 1.65 s. A reward that the tables lack
    // still takes its share of that time.
    m_isRowThere = count == 0;
    if (!m_isRowThere)
        callAfter(m_panel, kFirstAfter + kNextAfter * float(count - 1) + kSecondsToLook,
                  [this] { m_isRowThere = true; });
}

void CDropItemFlyLayer::confirm() {
    if (!m_isRowThere)
        return;
    if (m_shown < std::ssize(m_rewards))
        return ShowNextRow();
    // ShowHeroList copies what it needs into its own queue, so m_rewards may vanish with this
    // popup afterwards.
    if (std::ranges::any_of(m_rewards, [](const auto &reward) { return reward.kind == GameNet::AwardHero; }))
        if (CCallOnePreviewLayer *preview = CCallOnePreviewLayer::getInstance())
            preview->ShowHeroList(m_rewards);
    close();
}

} // namespace Dunmarrow
