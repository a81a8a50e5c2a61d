/*
 * Shows numbered pictures in turn, each tap on the button bringing the next, and closes after the
 * last.
 */
#include "Classes/UI/Social/CImageNoticeLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Game/TouchPriorities.h"

using namespace orvel2d;

namespace Dunmarrow {

bool CImageNoticeLayer::init() {
    enum Tag : int { Picture = 1, Next };
    if (!initializeFilterLayerFromJsonFile("json/image_notice_layer.json", kFrontPriority))
        return false;
    m_picture = find<ui::ImageView>(Picture);
    onTap(Next, [this] { onNextPage(); });
    showPage();
    return true;
}

// Counts first, then compares: from page 3 the tap makes 4, which closes the layer.
void CImageNoticeLayer::onNextPage() {
    constexpr int kPages = 3;
    if (++m_page > kPages)
        close();
    else
        showPage();
}

void CImageNoticeLayer::showPage() {
    // The number is padded to three digits: page 2 loads pic_huodonginfo_002.png.
    m_picture->loadTexture(formatString("json/texture/pic/pic_huodonginfo_%03d.png", m_page));
}

} // namespace Dunmarrow
