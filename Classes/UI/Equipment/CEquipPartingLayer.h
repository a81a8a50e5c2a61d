#pragma once

#include "Classes/UI/Equipment/CEquipChoiceLayer.h"

namespace Dunmarrow {

class QualityFilterLayer;

// The base of the two popups in which the player parts with pieces that nobody wears. It begins with nothing ticked;
// he ticks them one by one, or all of some qualities at once. What goes is what is ticked when the request leaves, and
// it leaves the bag with the answer, even one that comes when the popup is gone.
class CEquipPartingLayer : public CEquipChoiceLayer {
public:
    ~CEquipPartingLayer() override;
    void onEnter() override;
    void onExit() override;

protected:
    CEquipPartingLayer();
    [[nodiscard]] bool initParting(const char *layout, EquipSelectMode mode, std::function<void()> onConfirm);

    void
    RefreshEquipList(const std::vector<int> &qualities = {}); // those of these qualities, ticked; else all, and no tick
    virtual void onTicksChanged() {}

    void sendTicked(MessageName request);
    static bool removeSent(); // the answer is here; false when nothing was asked

private:
    static void SelectAllByQuality(const std::vector<Data::CEquip *> &ascending);
    void onTicked(Data::CEquip &equip, bool isTicked) override;
    void openFilter();

    orvel2d::StrongRef<QualityFilterLayer> m_filter;
};

} // namespace Dunmarrow
