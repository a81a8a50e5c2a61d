/*
 * Reads the node tree of the running scene the way a player would see it: what is shown and in
 * which order, where it lies, and what text or picture it bears. Paths are cut into keys, and each
 * key is searched for among the shown nodes below the last find, with a step back whenever the
 * rest of the path fails there. Rows in brackets are looked up in lists, where a table view may
 * have to be scrolled first, so a search can end at a table instead of a node. All starts from the
 * root scene and nothing is cached, so node pointers hold only as long as the scene keeps those
 * nodes.
 */
#include "tests/journey/kit/Sights.h"

#include "Classes/Game/CRootScene.h"
#include "engine/base/CCArray.h"
#include "engine/labels/CCLabelProtocol.h"
#include "engine/rendering/CCTextureCache.h"
#include "extensions/Studio/GUI/Button.h"
#include "extensions/Studio/GUI/Label.h"
#include "extensions/Studio/GUI/LabelAtlas.h"
#include "extensions/Studio/GUI/LabelBMFont.h"
#include "extensions/Studio/GUI/ListView.h"
#include "extensions/Studio/GUI/RichText.h"
#include "extensions/Studio/GUI/TextField.h"
#include "extensions/Studio/GUI/TouchGroup.h"
#include "extensions/controls/CCEditBox.h"
#include "extensions/controls/CCTableView.h"

using namespace orvel2d;
using extension::CCScrollView;
using extension::CCTableView;
using ui::Widget;

namespace sights {

namespace {

using Nodes = std::vector<CCNode *>;
using Keys = std::span<const std::string_view>;

// A null array adds nothing, which is what a node without children may hand over.
void append(Nodes &nodes, CCArray *more) {
    for (unsigned i = 0; more && i < more->count(); ++i)
        nodes.push_back(static_cast<CCNode *>(more->objectAtIndex(i)));
}

// From the back to the front; a widget's renderers are none of them.
Nodes childrenOf(CCNode *node) {
    Nodes children;
    append(children, node->getChildren());
    if (auto *widget = dynamic_cast<Widget *>(node))
        append(children, widget->getNodes());
    // Stable, so that nodes of equal z-order stay in the order in which they were added.
    std::ranges::stable_sort(children, {}, &CCNode::getZOrder);
    return children;
}

// Looks at the node's own flags only. Hidden ancestors are dealt with by collect, which doesn't
// enter them.
bool isShown(CCNode *node) {
    const auto *widget = dynamic_cast<Widget *>(node);
    return node->isVisible() && (!widget || widget->isEnabled());
}

// All that is shown in a node, the foremost first.
void collect(CCNode *node, Nodes &shown) {
    const Nodes children = childrenOf(node);
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        if (isShown(*child)) {
            collect(*child, shown);
            // Added after its contents, because children are drawn over their parent. Scenery::now
            // relies on this to tell what lies behind a popup.
            shown.push_back(*child);
        }
    }
}

// The node itself isn't among the result.
Nodes shownIn(CCNode *node) {
    Nodes shown;
    collect(node, shown);
    return shown;
}

// A slash within quotes or brackets divides nothing.
std::vector<std::string_view> keysOf(std::string_view path) {
    std::vector<std::string_view> keys;
    while (!path.empty()) {
        // The search starts at 1 to pass over the opening sign. In "'Buy/Sell'/[2]/BtnOk" the
        // closing pair is found at 9, so end is 10 and the key is 'Buy/Sell' with its quotes; then
        // come [2] and BtnOk. The keys are views into the path, which must outlive them.
        const std::string_view closing = path[0] == '\'' ? "'/" : path[0] == '[' ? "]/" : "/";
        const std::size_t found = path.find(closing, 1);
        const std::size_t end = found == path.npos ? path.size() : found + closing.size() - 1;
        keys.push_back(path.substr(0, end));
        // The last key has no slash behind it, so the step is cut to what is left.
        path.remove_prefix(std::min(end + 1, path.size()));
    }
    return keys;
}

// Digits only: "-1" and "3a" are taken for names.
std::optional<int> numberIn(std::string_view key) {
    const bool isNumber = !key.empty() && key.find_first_not_of("0123456789") == key.npos;
    return isNumber ? std::optional(std::stoi(std::string(key))) : std::nullopt;
}

// Expects a key with both its signs: "[3]" gives "3".
std::string_view inside(std::string_view key) {
    return key.substr(1, key.size() - 2);
}

// "json/shoplayer.json" gives "shoplayer"; a widget with another kind of name is no layout root
// and gives "".
std::string_view layoutNameOf(const Widget &widget) {
    constexpr std::string_view kFolder = "json/", kEnding = ".json";
    const std::string_view name = widget.getName();
    return name.starts_with(kFolder) && name.ends_with(kEnding)
               ? name.substr(kFolder.size(), name.size() - kFolder.size() - kEnding.size())
               : "";
}

bool fits(CCNode *node, std::string_view key) {
    if (key.starts_with('\'')) {
        const auto text = textOf(node);
        return text && matches(*text, inside(key));
    }
    // A key of digits is compared with the tag alone, so a widget whose name is a number can't be
    // found by that name.
    if (const auto tag = numberIn(key))
        return node->getTag() == *tag;
    const auto *widget = dynamic_cast<Widget *>(node);
    return widget && (widget->getName() == key || layoutNameOf(*widget) == key);
}

// Beside its layout, a screen may hold table views and labels of its own.
CCNode *screenOf(CCNode *node) {
    const auto *widget = dynamic_cast<Widget *>(node);
    if (!widget || layoutNameOf(*widget).empty())
        return nullptr;
    // The layout hangs in a touch group, and the parent of that group is the screen. For anything
    // but the root of a layout the answer is null, which keeps follow from widening its search at
    // every step.
    while (node && !dynamic_cast<ui::TouchGroup *>(node))
        node = node->getParent();
    return node ? node->getParent() : nullptr;
}

// In their order, but for those of a table view.
Nodes rowsOf(CCNode *list) {
    Nodes rows;
    if (auto *view = dynamic_cast<ui::ListView *>(list))
        append(rows, view->getItems());
    else if (auto *plain = dynamic_cast<CCScrollView *>(list))
        append(rows, plain->getContainer()->getChildren());
    else
        append(rows, list->getChildren());
    return rows;
}

Sight numberedRow(CCNode *list, unsigned index) {
    auto *table = dynamic_cast<CCTableView *>(list);
    if (!table) {
        const Nodes rows = rowsOf(list);
        return {index < rows.size() && isShown(rows[index]) ? rows[index] : nullptr};
    }
    // The data source knows the full count, also of rows for which there is no cell yet. Beyond it
    // the sight has neither node nor table, so there is nothing to scroll for.
    if (index >= table->getDataSource()->numberOfCellsInTableView(table))
        return {};
    const CCSize size = table->getDataSource()->tableCellSizeForIndex(table, index);
    // The middle in the container's own points: a row at (0, 300) of 400 by 100 gives (200, 350).
    // Turned into a place of the scene, it may lie outside the table's window and tells how far to
    // scroll.
    const CCPoint middle = table->offsetFromIndex(index) + CCPoint(size.width, size.height) / 2;
    if (CCNode *cell = table->cellAtIndex(index))
        return {cell};
    return {.table = table, .row = table->getContainer()->convertToWorldSpace(middle)};
}

Sight follow(CCNode *from, Keys keys);

Sight rowOf(CCNode *list, std::string_view key) {
    if (const auto index = numberIn(key))
        return numberedRow(list, unsigned(*index));
    // A row is meant if it fits the key itself or if the key, read as a path of its own, leads to
    // something in it. So "['Sword']" finds the row that holds this text.
    for (CCNode *row : rowsOf(list))
        if (isShown(row) && (fits(row, key) || follow(row, keysOf(key)).node))
            return {row};
    // The row may exist without a cell, so a table is handed back as the place to go on looking.
    // For other lists this is null.
    return {.table = dynamic_cast<CCTableView *>(list)};
}

// Of lists in lists the outer one counts first.
Nodes listsIn(CCNode *from, Nodes shown) {
    // The start may be a list itself, and shownIn leaves it out.
    shown.push_back(from);
    std::erase_if(shown, [](CCNode *node) { return !isList(node); });
    const auto depth = [](CCNode *list) {
        int lists = 0;
        while ((list = list->getParent()))
            lists += isList(list);
        return lists;
    };
    // Stable again: among lists of equal depth the foremost stays first.
    std::ranges::stable_sort(shown, {}, depth);
    return shown;
}

// Each node that fits a key is tried until the rest of the path is found in one.
Sight follow(CCNode *from, Keys keys) {
    if (keys.empty())
        return {from};
    const std::string_view key = keys.front();
    const bool isRow = key.starts_with('[');
    Sight best;
    for (CCNode *node : isRow ? listsIn(from, shownIn(from)) : shownIn(from)) {
        Sight sight = isRow ? rowOf(node, inside(key)) : Sight{fits(node, key) ? node : nullptr};
        // The node found so far only counts if the remaining keys lead on from it. Otherwise the
        // sight loses its node and the loop tries the next one.
        if (sight.node)
            sight = follow(sight.node, keys.subspan(1));
        if (sight.node)
            return sight;
        // Keeps the first miss that ended at a table, in case no node is found at all.
        if (!best.table)
            best = sight;
    }
    CCNode *screen = screenOf(from);
    // The wider search takes the same keys, but is left out if a table may still show the row, or
    // for a bare number, since tags recur from layout to layout.
    return screen && !best.table && !numberIn(key) ? follow(screen, keys) : best;
}

// Of a text in many pieces.
std::string joinedText(CCNode *node) {
    if (const auto *label = dynamic_cast<CCLabelProtocol *>(node))
        return label->getString();
    Nodes pieces;
    // The qualified call passes by a widget's own getChildren, to reach the renderers that
    // childrenOf leaves out.
    append(pieces, node->CCNode::getChildren());
    std::string text;
    for (CCNode *piece : pieces)
        text += joinedText(piece);
    return text;
}

CCTableView *tableOfCell(CCNode *node) {
    const bool isCell = dynamic_cast<extension::CCTableViewCell *>(node);
    // Between a cell and its table lies the container, hence two steps up.
    return isCell ? dynamic_cast<CCTableView *>(node->getParent()->getParent()) : nullptr;
}

} // namespace

Sight follow(const std::string &path) {
    return follow(Dunmarrow::Game::CRootScene::getInstance(), keysOf(path));
}

std::vector<CCNode *> allShown() {
    return shownIn(Dunmarrow::Game::CRootScene::getInstance());
}

std::string_view layoutOf(CCNode *node) {
    const auto *widget = dynamic_cast<Widget *>(node);
    return widget ? layoutNameOf(*widget) : "";
}

CCRect inScene(CCNode *node, const CCRect &box) {
    const CCPoint from = node->convertToWorldSpace(box.origin);
    // Two opposite corners are enough here, and their order may turn: in a mirrored node they may
    // come out at x 300 and 200, which gives a box from 200 with width 100.
    const CCPoint to = node->convertToWorldSpace({box.getMaxX(), box.getMaxY()});
    return {std::min(from.x, to.x), std::min(from.y, to.y), std::abs(to.x - from.x), std::abs(to.y - from.y)};
}

CCRect boxOf(CCNode *node) {
    CCSize size = node->getContentSize();
    CCPoint anchor;
    if (auto *widget = dynamic_cast<Widget *>(node)) {
        size = widget->getSize();
        // A widget's points are counted from its anchor, but those of a ui::Layout from its
        // corner. For nodes that are no widgets the anchor stays zero too.
        anchor = dynamic_cast<ui::Layout *>(widget) ? CCPointZero : widget->getAnchorPoint();
    } else if (const auto *view = dynamic_cast<CCScrollView *>(node)) {
        // The content size of a scroll view is that of all it holds; the window is meant here.
        size = view->getViewSize();
    } else if (CCTableView *table = tableOfCell(node)) {
        const unsigned index = static_cast<extension::CCTableViewCell *>(node)->getIdx();
        size = table->getDataSource()->tableCellSizeForIndex(table, index);
    }
    // With a size of 100 by 40 and the anchor in the middle, the box runs from (-50, -20) to (50,
    // 20) before it is moved into the scene.
    return inScene(node, {-size.width * anchor.x, -size.height * anchor.y, size.width, size.height});
}

CCPoint middleOf(CCNode *node) {
    const CCRect box = boxOf(node);
    return box.origin + CCPoint(box.size.width, box.size.height) / 2;
}

std::optional<std::string> textOf(CCNode *node) {
    if (const auto *label = dynamic_cast<ui::Label *>(node))
        return label->getStringValue();
    if (const auto *button = dynamic_cast<ui::Button *>(node))
        return button->getTitleText();
    if (const auto *digits = dynamic_cast<ui::LabelAtlas *>(node))
        return digits->getStringValue();
    if (const auto *label = dynamic_cast<ui::LabelBMFont *>(node))
        return label->getStringValue();
    if (const auto *field = dynamic_cast<ui::TextField *>(node))
        return field->getStringValue();
    if (auto *box = dynamic_cast<extension::CCEditBox *>(node))
        return box->getText();
    if (dynamic_cast<ui::RichText *>(node) || dynamic_cast<CCLabelProtocol *>(node))
        return joinedText(node);
    // Tells a node that can't bear text from one whose text is empty.
    return std::nullopt;
}

// A stretched picture lies in a node of its own.
static CCTexture2D *textureOf(CCNode *node) {
    if (const auto *drawn = dynamic_cast<CCTextureProtocol *>(node))
        return drawn->getTexture();
    CCArray *children = node->CCNode::getChildren();
    return children && children->count() > 0 ? textureOf(static_cast<CCNode *>(children->objectAtIndex(0))) : nullptr;
}

bool hasPicture(CCNode *node, const std::string &name) {
    auto *widget = dynamic_cast<Widget *>(node);
    const std::string file = "json/texture/" + name + ".png";
    // This only looks the picture up and loads nothing. One that was never loaded gives null and
    // so isn't shown anywhere. Textures are then compared by pointer, as the cache holds one for
    // each file.
    CCTexture2D *texture = CCTextureCache::sharedTextureCache()->textureForKey(file.c_str());
    return widget && texture && textureOf(widget->getVirtualRenderer()) == texture;
}

bool matches(std::string_view text, std::string_view pattern) {
    const std::size_t star = pattern.find('*');
    if (star == pattern.npos)
        return text == pattern;
    if (!text.starts_with(pattern.substr(0, star)))
        return false;
    // The star may stand for nothing, so rest runs up to the very end and "Buy" fits "Buy*". For
    // "Buy 5 now" and "Buy * now" the start fits, rest 4 leaves "5 now", which fails, and rest 5
    // leaves " now", which fits.
    for (std::size_t rest = star; rest <= text.size(); ++rest)
        if (matches(text.substr(rest), pattern.substr(star + 1)))
            return true;
    return false;
}

bool isList(CCNode *node) {
    return dynamic_cast<CCScrollView *>(node) || dynamic_cast<ui::ScrollingLayout *>(node);
}

CCNode *listThatHides(CCNode *node) {
    constexpr float kRim = 2; // a finger at the very edge may miss
    const CCPoint middle = middleOf(node);
    CCNode *outermost = nullptr;
    for (CCNode *list = node->getParent(); list; list = list->getParent()) {
        if (!isList(list))
            continue;
        const CCSize window = boxOf(list).size;
        const CCPoint off = middle - middleOf(list);
        // Measured from middle to middle: in a window 200 wide a node may be up to 98 away. The
        // climb goes on after a hit, so the last one found is the outermost.
        if (std::abs(off.x) > window.width / 2 - kRim || std::abs(off.y) > window.height / 2 - kRim)
            outermost = list;
    }
    return outermost;
}

// The value itself means little; it changes as the content moves, so two readings tell whether a
// list has scrolled. A list without rows gives zero.
CCPoint contentPlaceOf(CCNode *list) {
    if (const auto *view = dynamic_cast<CCScrollView *>(list))
        return view->getContainer()->convertToWorldSpace(CCPointZero);
    const Nodes rows = rowsOf(list);
    return rows.empty() ? CCPointZero : rows.front()->convertToWorldSpace(CCPointZero);
}

// The node must be a table view, as the cast isn't checked. Content follows the finger: upwards,
// where y grows, for rows below, and to the left for those on the right.
CCPoint directionOf(CCNode *table) {
    const bool isSideways =
        static_cast<CCTableView *>(table)->getDirection() == extension::kCCScrollViewDirectionHorizontal;
    return isSideways ? CCPoint(-1, 0) : CCPoint(0, 1);
}

std::string describeScene() {
    const Nodes shown = allShown();
    std::string words;
    // Backwards through allShown each node comes before its contents, so a layout's line stands
    // ahead of its texts.
    for (auto node = shown.rbegin(); node != shown.rend(); ++node)
        if (!layoutOf(*node).empty())
            words += "\n    " + std::string(layoutOf(*node));
        else if (const auto text = textOf(*node); text && !text->empty())
            words += " '" + *text + "'";
    return words;
}

} // namespace sights
