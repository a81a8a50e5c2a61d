/*
 * Shows the notices as a list of titles, of which at most one is unfolded. The unfolded notice is
 * a list item of its own, right behind its title, and m_openTitle is the only record of it. So
 * closeNotice() must run before another notice is opened, or the former content would stay in the
 * list.
 */
#include "Classes/UI/Social/CNoticeLayer.h"

#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/NoticeTables.h"
#include "Classes/Game/TouchPriorities.h"

#include <string>

using namespace orvel2d;
using orvel2d::ui::Widget;

namespace Dunmarrow {

static void showFolded(Widget *title, bool isFolded) {
    findWidget<ui::ImageView>(title, "ground")
        ->loadTexture(isFolded ? "json/texture/pic/pic_gonggao_003.png" : "json/texture/social/unfolded.png");
}

static Widget *makeTitle(const char *text) {
    constexpr int kSize = 30;
    constexpr float kLeft = -320;
    auto *ground = ui::ImageView::create();
    ground->setName("ground");
    ground->loadTexture("json/texture/pic/pic_gonggao_003.png");
    auto *label = ui::Label::create();
    label->setText(text);
    label->setFontSize(kSize);
    label->setColor({66, 66, 66});
    label->setAnchorPoint({0, 0.5f});
    label->setPosition({kLeft, 0});
    ground->addChild(label);

    auto *title = ui::Layout::create();
    title->setSize(ground->getSize());
    // The picture is placed by its middle, so half its size brings its corner to that of the
    // layout, which has taken the same size.
    ground->setPosition({ground->getSize().width / 2, ground->getSize().height / 2});
    title->addChild(ground);
    return title;
}

// Each notice has a layout of its own. One without is empty.
static Widget *makeContent(int number) {
    ui::Layout *layout = loadLayout(("json/gonggaotxt" + std::to_string(number) + ".json").c_str());
    // An empty layout still takes a place in the list, so closeNotice() can remove the item behind
    // the title without asking whether a notice was found.
    return layout ? layout : ui::Layout::create();
}

bool CNoticeLayer::init() {
    enum Tag : int { List = 5, Close };
    if (!initializeFilterLayerFromJsonFile("json/gonggaolayer.json", kSecondPopupPriority))
        return false;
    onTap(Close, [this] { close(); });
    m_list = find<ui::ListView>(List);
    const CGameDataManager &tables = CGameDataManager::getInstance();
    for (int i = 0; i < tables.GetNoticeDataLine(); ++i) {
        Widget *title = makeTitle(tables.GetNoticeDataIndex(i)->text);
        m_list->pushBackCustomItem(title);
        onQuietTap(title, [this, title, number = i + 1] { onNoticeItemTouched(title, number); });
    }
    if (Widget *first = m_list->getItem(0))
        openNotice(first, 1);
    return true;
}

void CNoticeLayer::onNoticeItemTouched(Widget *title, int number) {
    // Must be read before closeNotice(), which clears m_openTitle; otherwise a touch on the open
    // title would fold it and unfold it again.
    const bool wasOpen = title == m_openTitle;
    closeNotice();
    if (!wasOpen)
        openNotice(title, number);
}

void CNoticeLayer::openNotice(Widget *title, int number) {
    m_openTitle = title;
    showFolded(title, false);
    // The index is asked for now, as folding shifts the items. With the first of three titles
    // open, the third stands at 3; after folding it is at 2, and its notice goes in at 3.
    m_list->insertCustomItem(makeContent(number), m_list->getIndex(title) + 1);
}

void CNoticeLayer::closeNotice() {
    if (!m_openTitle)
        return;
    m_list->removeItem(m_list->getIndex(m_openTitle) + 1);
    showFolded(std::exchange(m_openTitle, nullptr), true);
}

} // namespace Dunmarrow
