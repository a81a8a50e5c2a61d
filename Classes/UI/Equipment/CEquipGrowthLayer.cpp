/*
 * Sets up the head of a popup in which a piece grows, and plays the effect, the sound and the
 * rising texts of a step. initGrowth has to succeed before celebrate is called, which needs the
 * icon and the m_texts node made there.
 */
#include "Classes/UI/Equipment/CEquipGrowthLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/SoundIds.h"
#include "Classes/NetWork/GameEvents.h"
#include "Classes/UI/Equipment/CEquipListLayer.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "Classes/UI/Shared/RisingTexts.h"

using namespace orvel2d;

namespace Dunmarrow {

bool CEquipGrowthLayer::initGrowth(const char *layout, int priority, int iconTag, int nameTag,
                                   const Data::CEquip &equip) {
    if (!initializeFilterLayerFromJsonFile(layout, priority))
        return false;
    m_equip = &equip;
    m_thing = {find<ui::ImageView>(iconTag), find<ui::Label>(nameTag), find<ui::Label>("description")};
    m_thing.show(equip.GetBase());
    // The texts hang on a node of the popup, so they leave the screen together with it.
    m_texts = CCNode::create();
    addChild(m_texts);
    return true;
}

void CEquipGrowthLayer::onExit() {
    m_effects.clear();
    CFilterLayer::onExit();
}

void CEquipGrowthLayer::showGrowthBelow() {
    refreshWornEquipment();
    refillEquipRows();
}

void CEquipGrowthLayer::celebrate(std::uint32_t headline, const std::vector<std::string> &gains,
                                  std::function<void()> then) {
    constexpr int kRise = 175;
    constexpr float kLowestY = 825, kApart = 50, kBelowHeadline = 75, kSeconds = 1.5f;
    m_effects.play(m_thing.icon, kEnhancedEffect, {.scale = 0.5f});
    PushSoundEffectMsg(kEnhanceSound);
    // Heights are counted from below, so that the last gain starts at 825 however many there are.
    // Three gains give a top of 925: the headline stands at 1000 and the gains at 925, 875 and
    // 825.
    const float top = kLowestY + kApart * (std::ssize(gains) - 1);
    std::vector<RisingText> texts{{GetString(headline), top + kBelowHeadline}};
    for (std::size_t i = 0; i < gains.size(); ++i)
        texts.push_back({gains[i], top - kApart * i});
    showRisingTexts(m_texts, texts, kRise, kSeconds, std::move(then));
}

void CEquipGrowthLayer::setCaption(const char *line, const char *caption) {
    find<ui::Label>("caption", find(line))->setText(caption);
}

} // namespace Dunmarrow
