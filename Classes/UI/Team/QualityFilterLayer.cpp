/*
 * Lets the player tick qualities in three boxes and hands the choice to the owner's callback on
 * confirming.
 */
#include "Classes/UI/Team/QualityFilterLayer.h"

#include "Classes/Game/TouchPriorities.h"

using namespace orvel2d;

namespace Dunmarrow {

bool QualityFilterLayer::init() {
    constexpr int kFirstHolder = 5, kFirstBox = 3;
    if (!initializeFilterLayerFromJsonFile("json/sell_selecthero_tipslayer.json", kFrontPriority))
        return false;
    // The boxes have tags 3 to 5 and are sought within their holders, 5 to 7, because the layer
    // itself uses 4 for the confirm button and 5 for a holder.
    for (int i = 0; i < std::ssize(m_boxes); ++i)
        m_boxes[i] = find<ui::CheckBox>(kFirstBox + i, find(kFirstHolder + i));
    onTap(2, [this] { OnSelectAllClicked(); });
    onTap(4, [this] { OnConfirmClicked(); });
    return true;
}

void QualityFilterLayer::onEnter() {
    CFilterLayer::onEnter();
    tickAll(false);
}

void QualityFilterLayer::onExit() {
    m_qualities.clear();
    CFilterLayer::onExit();
}

void QualityFilterLayer::tickAll(bool isTicked) {
    for (ui::CheckBox *box : m_boxes)
        box->setSelectedState(isTicked);
}

void QualityFilterLayer::OnConfirmClicked() {
    constexpr int kLowestQuality = 2;
    for (int i = 0; i < std::ssize(m_boxes); ++i)
        if (m_boxes[i]->getSelectedState())
            m_qualities.push_back(kLowestQuality + i);
    if (!m_qualities.empty() && m_callback)
        m_callback();
    close();
}

} // namespace Dunmarrow
