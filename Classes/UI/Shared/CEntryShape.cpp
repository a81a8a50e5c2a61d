/*
 * Draws a poster into the widgets of its layout. initEntry loads the layout and notes the room for
 * the picture; fill then asks poster() and passes its parts to the show methods. Since fill runs
 * again each second on the same widgets, each step sets both states, shown and hidden, and
 * computes places afresh instead of moving things from where they are.
 */
#include "Classes/UI/Shared/CEntryShape.h"

#include "Classes/Common/TextTools.h"
#include "Classes/UI/Shared/RewardCell.h"

#include <algorithm>

using namespace orvel2d;
using namespace orvel2d::ui;

namespace Dunmarrow {

bool CEntryShape::initEntry(const ShapeFrame &frame) {
    if (!initShape(layoutOf("entry", frame), frame))
        return false;
    auto *picture = find<ImageView>("picture");
    // Measured before the next call lets the widget take the size of its texture. Later the room
    // could no longer be read from it, and showPicture needs it for each new picture.
    const CCSize size = picture->getSize();
    m_picturePlace = CCRect(picture->getLeftInParent(), picture->getBottomInParent(), size.width, size.height);
    picture->ignoreContentAdaptWithSize(true);
    return true;
}

void CEntryShape::fill() {
    const Poster shown = poster();
    setTitle(shown.title);
    showPicture(shown.picture);
    find<Label>("rules")->setText(shown.rules);
    showFacts(shown.facts);
    showRewards(shown.rewards);
    find("facts")->setVisible(!shown.facts.empty() || !shown.rewards.empty());
    // The layout has two buttons for the one verb: with a price `cost` gets it and `main` an empty
    // one, without a price the other way round.
    setVerb(*this, find<Button>("main"), shown.price ? Verb{} : shown.verb, ButtonLook::Gold);
    setVerb(*this, find<Button>("cost"), shown.price ? shown.verb : Verb{}, ButtonLook::Gold);
    if (shown.price)
        setPrice(find("cost"), shown.price->currency, shown.price->amount);
    showWays(shown.ways);
}

// It stands on the lower edge of its place, and is never blown up.
void CEntryShape::showPicture(const std::string &file) {
    auto *picture = find<ImageView>("picture");
    picture->setVisible(!file.empty());
    if (file.empty())
        return;
    picture->loadTexture(file.c_str());
    const CCSize size = picture->getSize();
    // A picture of 920x450 in a place of 460x450 gets min(1, 0.5, 1) = 0.5. It is then 225 high,
    // and its middle goes 112.5 above the lower edge.
    const float scale =
        std::min({1.0f, m_picturePlace.size.width / size.width, m_picturePlace.size.height / size.height});
    picture->setScale(scale);
    picture->setPositionY(m_picturePlace.getMinY() + size.height * scale / 2);
}

// Up to three side by side; more in two rows.
void CEntryShape::showFacts(const std::vector<Fact> &facts) {
    constexpr float kRowsApart = 68, kBetween = 24;
    constexpr int kMostFacts = 5;
    Widget *card = find("facts");
    const int count = std::min(int(facts.size()), kMostFacts);
    // Five facts make 3 above and 2 below, four make 2 and 2. Facts beyond the fifth are not
    // shown.
    const int inFirstRow = count > 3 ? (count + 1) / 2 : count;
    // Ends at the first missing tag, so the fact widgets must be numbered from 1 without a gap.
    // Those left over are hidden.
    for (int i = 0; Widget *fact = card->getChildByTag(i + 1); ++i) {
        fact->setVisible(i < count);
        if (i >= count)
            continue;
        const bool isFirstRow = i < inFirstRow;
        const int column = isFirstRow ? i : i - inFirstRow, columns = isFirstRow ? inFirstRow : count - inFirstRow;
        const float width = card->getSize().width / float(inFirstRow);
        // Counted from the middle of the card. Both rows use the column width of the first, so a
        // shorter second row is centred: with five facts on a card 600 wide, a column is 200 and
        // the lower two stand at -100 and 100.
        const CCPoint middle(width * (float(column) - float(columns - 1) / 2), count == inFirstRow ? 0
                                                                               : isFirstRow        ? kRowsApart / 2
                                                                                                   : -kRowsApart / 2);
        // A fact is placed by its lower left corner, so half its size is taken off the middle.
        fact->setPosition(middle - CCPoint(fact->getSize().width, fact->getSize().height) / 2);
        for (const auto &[name, text] : {std::pair("caption", facts[i].caption), {"value", facts[i].value}}) {
            find<Label>(name, fact)->setFitWidth(width - kBetween);
            find<Label>(name, fact)->setText(text);
        }
    }
}

// Side by side, each with its name below it.
void CEntryShape::showRewards(const std::vector<SRewardItem> &rewards) {
    // The cells share the card with the facts, so their tags start beyond those of the facts.
    constexpr int kFirstCell = 11;
    constexpr float kRoomForName = 28;
    Widget *card = find("facts");
    const auto count = float(std::min<std::size_t>(rewards.size(), 4));
    for (std::size_t i = 0; Widget *cell = card->getChildByTag(kFirstCell + int(i)); ++i) {
        // Cells past the last reward get an empty item, which clears what an earlier fill left
        // there.
        showReward(*this, cell, i < rewards.size() ? rewards[i] : SRewardItem{});
        // Without rewards the count is 0; the max keeps the division valid while the cells are
        // being cleared.
        const CCPoint middle(card->getSize().width / std::max(count, 1.0f) * (float(i) - (count - 1) / 2),
                             kRoomForName / 2);
        cell->setPosition(middle - CCPoint(cell->getSize().width, cell->getSize().height) / 2);
    }
}

// The kind is the index into kPictures, so the names must keep the order of Way::Kind. The tap is
// set again at each fill, because `act` belongs to the new poster.
void CEntryShape::showWays(const std::vector<Way> &ways) {
    constexpr const char *kPictures[] = {"ranking", "shop", "rules", "rewards"};
    for (std::size_t i = 0; auto *button = dynamic_cast<Button *>(m_layout->getChildByTag(int(i) + 1)); ++i) {
        setShown(button, i < ways.size());
        if (i >= ways.size())
            continue;
        button->loadTextureNormal(formatString("json/texture/kind/%s.png", kPictures[ways[i].kind]));
        onTap(button, ways[i].act);
    }
}

} // namespace Dunmarrow
