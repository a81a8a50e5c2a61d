/*
 * Lets the player pick one of the emblems and hands the choice to the caller when he confirms.
 * open() adds the picker and then sets the callback and the first selection. A tap moves the mark
 * and m_selected together, and nothing is reported before the confirmation.
 */
#include "Classes/UI/Alliance/CAlliancePicSelectTipsLayer.h"

#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Alliance/AllianceViews.h"
#include "engine/base/CCLog.h"
#include "extensions/Studio/GUI/ScrollView.h"

using namespace orvel2d;

namespace Dunmarrow {

void CAlliancePicSelectTipsLayer::open(int emblem, OnChosen onChosen) {
    auto *picker = isOpen() ? nullptr : createObject<CAlliancePicSelectTipsLayer>();
    if (!picker)
        return;
    Game::CRootScene::getInstance()->Add2ndNodeChild(picker);
    picker->InitSelectPic(std::move(onChosen), emblem);
}

bool CAlliancePicSelectTipsLayer::init() {
    enum { Confirm = 4, Emblems };
    if (!initializeFilterLayerFromJsonFile("json/gonghui_tips_layer02.json", kSecondPopupPriority))
        return false;
    m_emblems = find<ui::ScrollView>(Emblems);
    // The emblem's number is also the tag of its image, so the scroll view needs images tagged 1
    // to 20. Raising kEmblems needs more of them in the layout.
    for (int emblem = 1; emblem <= kEmblems; ++emblem) {
        auto *image = find<ui::ImageView>(emblem, m_emblems);
        showEmblem(image, emblem);
        onQuietTap(image, [this, emblem] { select(emblem); });
    }
    const auto confirm = [this] {
        close();
        m_onChosen(m_selected);
    };
    onQuietTap(Confirm, confirm);
    return true;
}

void CAlliancePicSelectTipsLayer::InitSelectPic(OnChosen onChosen, int emblem) {
    constexpr float kRowHeight = 130, kTopRow = 460;
    m_onChosen = std::move(onChosen);
    // A number outside 1 to 20 selects 16, so find() below is given a tag that exists.
    select(emblem >= 1 && emblem <= kEmblems ? emblem : kUsualEmblem);
    const float y = find(m_selected, m_emblems)->getPositionY();
    // Heights count from the bottom and percentages from the top: y = 460 gives 0, 230 gives 50,
    // and anything below 130 gives 100, the very end.
    const int percent = int(100 - (y < kRowHeight ? 0 : y) * 100 / kTopRow);
    m_emblems->jumpToPercentVertical(float(percent));
    CCLog("scroll to percent=%d", percent);
}

void CAlliancePicSelectTipsLayer::select(int emblem) {
    constexpr int kMark = 6003;
    m_selected = emblem;
    find(kMark, m_emblems)->setPosition(find(emblem, m_emblems)->getPosition());
}

} // namespace Dunmarrow
