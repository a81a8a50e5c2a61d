/*
 * Lists the star rewards of one chapter and kind, lets the player claim those he has enough stars
 * for, and marks them once the server has answered. A claim remembers its position in the reward
 * table outside the popup, so the answer can be matched after the popup has closed. The answer
 * first changes the shared reward data; an open popup then rebuilds its rows from that data and
 * tells its owner.
 */
#include "Classes/UI/Adventure/CBattleLvRewardLayer.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/PendingRequest.h"

using orvel2d::createWith;

namespace Dunmarrow {

enum Text : std::uint32_t { kTitleText = 920, kStarsWonText, kStarsNeededText };

// The handler of the answer gets no arguments, so this is how it learns which reward was meant.
static PendingRequest<int> s_claim; // of a position in the table

static CBattleLvRewardData &rewards() {
    return CBattleLvRewardData::getInstance();
}

static void claim(int position) {
    // The guide moves on only if the claim was really sent.
    if (s_claim.send(position, kClaimStarReward, static_cast<std::uint16_t>(position)))
        checkNoviceGuideClickAt(kClaimStarRewardStep);
}

CBattleLvRewardLayer *CBattleLvRewardLayer::create(const Stars &stars, std::function<void()> onClaimed) {
    return createWith<CBattleLvRewardLayer>(&CBattleLvRewardLayer::initWithStars, stars, std::move(onClaimed));
}

bool CBattleLvRewardLayer::initWithStars(const Stars &stars, std::function<void()> onClaimed) {
    // Kept before the list is set up, because fill and headLine read the stars.
    m_stars = stars;
    m_onClaimed = std::move(onClaimed);
    if (!initList(ShapeFrame::popup()))
        return false;
    setTitle(GetString(kTitleText));
    markGuideTarget(closeButton(), kLastStarRewardStep);
    return true;
}

std::string CBattleLvRewardLayer::headLine() const {
    return say(kStarsWonText, m_stars.won);
}

static ClaimRow rowOf(const SBattleLvRewardData &reward, int starsWon) {
    // A received reward stays taken whatever the number of stars. Otherwise, a reward for 20 stars
    // is on the way with 18 won and ready with exactly 20. The tap handler holds its own copy of
    // the position, since the reward it came from is a reference.
    return {.picture = reward.received ? "json/texture/map/opened.png" : "json/texture/map/shut.png",
            .title = say(kStarsNeededText, reward.stars),
            .done = starsWon,
            .aim = reward.stars,
            .rewards = {std::begin(reward.rewards), std::end(reward.rewards)},
            .state = reward.received           ? ClaimState::Taken
                     : reward.stars > starsWon ? ClaimState::OnTheWay
                                               : ClaimState::Ready,
            .verb = {.act = [position = reward.position] { claim(position); }, .guideMark = kClaimStarRewardStep}};
}

void CBattleLvRewardLayer::fill() {
    std::vector<ClaimRow> rows;
    // A group is a run of neighbouring positions: first 5 and count 3 give 5, 6 and 7. A chapter
    // without a group shows an empty list.
    if (const CBattleLvRewardData::Group *group = rewards().getChapterRewardData(m_stars.chapter, m_stars.kind))
        for (int position = group->first; position < group->first + group->count; ++position)
            rows.push_back(rowOf(*rewards().getBattleLvRewardBase(position), m_stars.won));
    // Counted before the rows are moved away, after which they can't be relied on.
    m_hasRewardReady = std::ranges::count(rows, ClaimState::Ready, &ClaimRow::state) > 0;
    showRows(std::move(rows));
}

void CBattleLvRewardLayer::leave() {
    endStarRewardGuide();
    CListShape::leave();
}

void CBattleLvRewardLayer::onRewardReceived() {
    // Taking the position also ends the wait; an answer without a waiting claim changes nothing.
    const std::optional<int> position = s_claim.take();
    if (!position)
        return;
    const SBattleLvRewardData &reward = *rewards().getBattleLvRewardBase(*position);
    // Marked before the refill, so that the row comes back as taken.
    rewards().setRewardReceived(reward.chapter, reward.kind, reward.stars);
    onStarRewardTaken();
    if (!isOpen())
        return;
    instance()->refill();
    if (instance()->m_onClaimed)
        instance()->m_onClaimed();
}

} // namespace Dunmarrow
