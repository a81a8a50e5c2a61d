/*
 * Draws the filter card from one table, kChoices: init wires a button to each row, and a tap
 * writes the row's value into the global setting it points to, then showChoices redraws all the
 * buttons. The callback that showHeroesFilterLayer hands over runs only after the confirming
 * button.
 */
#include "Classes/UI/Heroes/CHeroesFilterLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/CBag.h"
#include "Classes/Data/Player/ListSelections.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Heroes/HeroScreens.h"
#include "engine/input/CCTouch.h"

using namespace Dunmarrow;
using namespace orvel2d;

namespace {

// Rows with the same setting exclude each other, as it holds one value. With g_HeroFilterKind at
// 2, tag 3 shows picture 6, and its rivals keep 1, 3, 9 and 11.
constexpr struct {
    int tag;
    int *setting;
    int value;
    int picture; // the next is that of the chosen one
} kChoices[] = {
    {8, &g_HeroFilterKind, 0, 1},
    {7, &g_HeroFilterKind, 1, 3},
    {3, &g_HeroFilterKind, 2, 5},
    {4, &g_HeroFilterKind, 3, 9},
    {5, &g_HeroFilterKind, 4, 11},
    {2, &g_HeroSortType, WeakestFirst, 13},
    {1, &g_HeroSortType, StrongestFirst, 15},
};

} // namespace

void showHeroesFilterLayer(CCNode *parent, std::function<void()> onConfirm) {
    constexpr int kOverTheBars = 1000;
    if (CHeroesFilterLayer *popup = CHeroesFilterLayer::create()) {
        popup->SetCallback(std::move(onConfirm));
        parent->addChild(popup, kOverTheBars);
    }
}

namespace Dunmarrow {

bool CHeroesFilterLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/shaixuanlayer.json", kOverFrontPriority))
        return false;
    // The taps keep a reference to the row, which is sound only because kChoices is static.
    for (const auto &choice : kChoices)
        onTap(choice.tag, [this, &choice] {
            *choice.setting = choice.value;
            showChoices();
        });
    onTap(9, [this] {
        close();
        if (m_onConfirm)
            m_onConfirm();
    });
    onTap(13, [this] { close(); });
    showChoices();
    return true;
}

void CHeroesFilterLayer::showChoices() {
    for (const auto &[tag, setting, value, picture] : kChoices)
        find<ui::Button>(tag)->loadTextureNormal(
            formatString("json/texture/btn/btn_shaixuan_%03d.png", *setting == value ? picture + 1 : picture));
}

void CHeroesFilterLayer::ccTouchEnded(CCTouch *touch, CCEvent *) {
    // In the layout's own coordinates: x from 0 to 737, y from 390 to 882.
    const CCRect card(0, 390, 737, 492);
    if (!card.containsPoint(m_layout->convertTouchToNodeSpace(touch)))
        close();
}

} // namespace Dunmarrow
