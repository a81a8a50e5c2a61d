#pragma once

#include "Classes/Game/CFilterLayer.h"

namespace Dunmarrow {

// Three pictures of what there is to see, one after another. The home page shows them once a run.
class CImageNoticeLayer : public CFilterLayer {
public:
    static CImageNoticeLayer *create() { return orvel2d::createObject<CImageNoticeLayer>(); }
    bool init() override;

private:
    void onNextPage();
    void showPage();

    int m_page = 1;
    orvel2d::ui::ImageView *m_picture = nullptr;
};

} // namespace Dunmarrow
