#pragma once

#include "Classes/UI/Events/HomePopup.h"
#include "Classes/UI/Shared/CListShape.h"

namespace Dunmarrow {

// The growth fund: bought once, it pays diamonds at every fifth level.
class CGrowUpLayer : public Event::HomePopup<CListShape>, public SingleInstance<CGrowUpLayer> {
public:
    static CGrowUpLayer *create() { return orvel2d::createObject<CGrowUpLayer>(); }
    bool init() override { return initList(ShapeFrame::popup("growth")); }

    static void markTaken(int level);

private:
    void fill() override;
    std::string headLine() const override;
    void updateBuyButton();
    void reloadTable();
    void buy();
};

} // namespace Dunmarrow
