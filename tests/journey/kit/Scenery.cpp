/*
 * Takes a snapshot of the running scene: the current interface, the layouts, and the controls and
 * lists that a finger could reach just now, each with a name and a place. One pass over
 * sights::allShown() sorts the nodes and leans on its order, the foremost first and contents
 * before their holder, to tell what a popup covers. Red dots are gathered on the way and given to
 * their controls after the pass. Nothing is kept between calls.
 */
#include "tests/journey/kit/Scenery.h"

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchGroupEx.h"
#include "Classes/UI/Shared/ListRow.h"
#include "engine/director/CCDirector.h"
#include "extensions/Studio/GUI/ListView.h"
#include "extensions/controls/CCEditBox.h"
#include "extensions/controls/CCTableView.h"
#include "tests/journey/kit/Sights.h"

#include <cxxabi.h>

using namespace orvel2d;
using namespace Dunmarrow;

// The demangled text is malloc'd, so it is copied and then freed. What follows the last colon
// stays: Dunmarrow::ListRow becomes ListRow. Without a colon rfind gives npos, and npos + 1 is 0,
// which keeps the whole name.
static std::string classOf(const CCNode *node) {
    char *whole = abi::__cxa_demangle(typeid(*node).name(), nullptr, nullptr, nullptr);
    const std::string name = whole;
    std::free(whole);
    return name.substr(name.rfind(':') + 1);
}

// Many screens share a layout, so the name begins with the screen's class. A button's word tells what it does just now.
static std::string nameOf(CCNode *control) {
    std::string path;
    CCNode *node = control;
    // Climbs to the root of the layout, or to the first node that is no widget, and puts each step
    // in front of the path. A tag above 0 goes before a name.
    for (; dynamic_cast<ui::Widget *>(node) && sights::layoutOf(node).empty(); node = node->getParent()) {
        const std::string name = static_cast<ui::Widget *>(node)->getName();
        path = "/" + (node->getTag() > 0 || name.empty() ? std::to_string(node->getTag()) : name) + path;
    }
    // The path is empty only if the loop stopped at the control itself, so classOf gets a node
    // even where the climb ran out of parents.
    path = (path.empty() ? classOf(node) : std::string(sights::layoutOf(node))) + path;
    CGameBaseLayer *screen = enclosing<CGameBaseLayer>(control);
    if (dynamic_cast<ListRow *>(screen))
        screen = enclosing<CGameBaseLayer>(screen);
    if (screen)
        path = classOf(screen) + " " + path;

    if (sights::layoutOf(node) == "shape_door_row") // each of these rows leads somewhere else
        if (auto *cell = enclosing<extension::CCTableViewCell>(node))
            path += " " + std::to_string(cell->getIdx());

    std::string word = dynamic_cast<ui::Button *>(control) ? *sights::textOf(control) : "";
    // Digits and signs go, so a changing price or count makes no new control: "Buy 5" and "Buy 10"
    // both end in 'Buy'.
    std::erase_if(word, [](unsigned char letter) { return !std::isalpha(letter); });
    return word.empty() ? path : path + " '" + word + "'";
}

static bool takesTaps(CCNode *node) {
    const auto *widget = dynamic_cast<ui::Widget *>(node);
    return widget ? widget->isTouchEnabled()
                  : dynamic_cast<extension::CCEditBox *>(node) || dynamic_cast<extension::CCTableViewCell *>(node);
}

static bool isGold(CCNode *node) {
    const auto *widget = dynamic_cast<ui::Widget *>(node);
    // A chest that isn't there stays null, for which hasPicture answers false.
    CCNode *chest = widget ? widget->getChildByName("chest") : nullptr;
    return sights::hasPicture(node, "btn/btn_gold_001") || sights::hasPicture(node, "btn/btn_gold_011") ||
           sights::hasPicture(node, "kind/gold") || sights::hasPicture(chest, "kind/chestready");
}

// Which control a red dot is on. Most dots lie in theirs; the others hang over the edge of the smallest near them.
static std::optional<std::size_t> wearerOf(CCNode *dot, const std::vector<CCNode *> &controls) {
    constexpr float kRim = 24;
    for (CCNode *node = dot->getParent(); node && sights::layoutOf(node).empty(); node = node->getParent())
        if (const auto found = std::ranges::find(controls, node); found != controls.end())
            return found - controls.begin();
    std::optional<std::size_t> smallest;
    float least = std::numeric_limits<float>::infinity();
    for (std::size_t i = 0; i < controls.size(); ++i) {
        const CCRect box = sights::boxOf(controls[i]);
        // The box grows by the rim on every side: one from 200 to 300 catches dots from 176 to
        // 324. Sizes are compared without the rim.
        const CCRect reach(box.getMinX() - kRim, box.getMinY() - kRim, box.size.width + 2 * kRim,
                           box.size.height + 2 * kRim);
        if (reach.containsPoint(sights::middleOf(dot)) && box.size.width * box.size.height < least) {
            least = box.size.width * box.size.height;
            smallest = i;
        }
    }
    return smallest;
}

Scenery Scenery::now() {
    const CCSize screen = CCDirector::sharedDirector()->getWinSize();
    Scenery scenery{.interface = Game::CRootScene::getInstance()->GetCurInterfaceLayer()};
    std::vector<CCNode *> controls, dots; // those that are within reach
    for (CCNode *node : sights::allShown()) {
        if (const std::string_view layout = sights::layoutOf(node); !layout.empty())
            scenery.layouts.emplace_back(layout);
        // Counted before isCovered is worked out. The contents of the foremost filter layer have
        // passed by then, so they count as free, while the layer itself and all that follows is
        // covered.
        scenery.popups += dynamic_cast<CFilterLayer *>(node) != nullptr;
        const bool isCovered = scenery.popups > 0 || !isWithinReach(node);
        if (!isCovered && sights::hasPicture(node, "pic/pic_news_001") && !sights::listThatHides(node))
            dots.push_back(node);
        const bool isList = sights::isList(node);
        if (!isList && !takesTaps(node))
            continue;
        const CCPoint place = sights::middleOf(node);
        if (!CCRect(0, 0, screen.width, screen.height).containsPoint(place) || sights::listThatHides(node))
            continue;
        if (isCovered) {
            scenery.covered.push_back({"what is covered", place});
            continue;
        }
        (isList ? scenery.lists : scenery.controls)
            .push_back({.name = nameOf(node),
                        .place = place,
                        .isButton = dynamic_cast<ui::Button *>(node) != nullptr,
                        .isGold = isGold(node)});
        // Must grow in step with scenery.controls, since wearerOf returns an index into this
        // vector that is used for the other.
        if (!isList)
            controls.push_back(node);
    }
    // A dot inside a control is met before that control, so this has to wait until the pass is
    // over.
    for (CCNode *dot : dots)
        if (const auto wearer = wearerOf(dot, controls))
            scenery.controls[*wearer].hasNews = true;
    return scenery;
}
