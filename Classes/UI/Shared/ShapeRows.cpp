/*
 * Fills the widgets of ready-made list rows from plain data: claims, stages, doors and ranks. A
 * showRow finds its card, then hands it to helpers that set words, pictures, rewards and buttons.
 * Rows are filled again for other entries, so the code sets hidden parts, colours and positions
 * for both cases instead of relying on the layout's state. Places are worked out from the card's
 * left edge and from labels just written, which makes the order of the steps matter. Stage rows
 * can also be built from a mission's table entry and the player's record.
 */
#include "Classes/UI/Shared/ShapeRows.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/MissionTables.h"
#include "Classes/Data/Tables/MonsterTable.h"
#include "Classes/Game/PlayerLook.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/RewardCell.h"
#include "Classes/UI/Shared/SharedTexts.h"

#include <algorithm>
#include <span>

using namespace orvel2d;
using namespace orvel2d::ui;

namespace Dunmarrow {

namespace {

// The names after kFightText count on from 304 to 308, so one put between them shifts those below
// it. kShortLevelText comes out as 307, the same text as the shared kLevelNumberText.
enum Text : std::uint32_t {
    kGoText = 301,
    kFightText = 303,
    kAttemptsText,
    kNotYetText,
    kVipText,
    kShortLevelText,
    kEnterText
};

// Works on a copy, so the entry's own verb keeps its empty word. Callers that want no button pass
// a plain Verb{} instead of coming through here.
Verb withWord(Verb verb, std::uint32_t usual) {
    if (verb.word.empty())
        verb.word = GetString(usual);
    return verb;
}

Label *setText(Widget *parent, const char *name, const std::string &text) {
    auto *label = findWidget<Label>(parent, name);
    label->setText(text);
    return label;
}

// Children count from the middle of their card.
float leftEdge(const Widget *card) {
    // A card 700 wide begins at -350, so what belongs 24 behind its edge is placed at -326.
    return -card->getSize().width / 2;
}

// A player exactly at the level gets in.
bool isBelowLevel(int level) {
    return Data::CPlayer::getInstance().GetLevel() < level;
}

// The blanks go before the cut, so they use up no places: of seven rewards with two blanks, five
// remain when `most` is 5.
std::vector<SRewardItem> realRewards(std::vector<SRewardItem> rewards, std::size_t most) {
    std::erase_if(rewards, [](const SRewardItem &reward) { return reward.kind == 0; });
    rewards.resize(std::min(rewards.size(), most));
    return rewards;
}

// Into the cells with the tags from 1 on; the others are emptied.
void showRewards(ListRow &row, Widget *card, std::span<const SRewardItem> rewards, float left, float apart) {
    constexpr float kBeforeCount = 64;
    // Runs over the cells, not the rewards: it stops at the first missing tag, so the tags must
    // have no gaps, and rewards beyond the last cell aren't shown.
    for (std::size_t i = 0; Widget *cell = card->getChildByTag(int(i) + 1); ++i) {
        showReward(row, cell, i < rewards.size() ? rewards[i] : SRewardItem{});
        cell->setPositionX(leftEdge(card) + left + apart * float(i));
        findWidget<Label>(cell, "count")->setFitWidth(apart - kBeforeCount);
    }
}

void showClaimWords(Widget *card, const ClaimRow &claim, float left, float right) {
    constexpr float kBadge = 96;
    const bool isPast = claim.state == ClaimState::Taken || claim.state == ClaimState::Locked;
    Label *title = setText(card, "title", claim.title);
    title->setColor(isPast ? kSoft : kInk);
    title->setPositionX(leftEdge(card) + left);
    // From 104 to 504 the title gets 400, or 304 when the badge needs its room.
    title->setFitWidth(right - left - (claim.vipLevel > 0 ? kBadge : 0));

    std::string line = claim.text;
    // Progress is told here only on the way; three spaces part it from the text, if there is one.
    if (claim.state == ClaimState::Go && claim.aim > 0)
        line += (line.empty() ? "" : "   ") + progressText(claim.done, claim.aim);
    Label *text = setText(card, "text", line);
    text->setPositionX(title->getPositionX());
    text->setFitWidth(right - left);

    Widget *badge = findWidget(card, "vip");
    badge->setVisible(claim.vipLevel > 0);
    // Reads the title's right end, so the title's text, place and fit width must be set before.
    badge->setPositionX(title->getRightInParent() + kBadge - badge->getSize().width / 2);
    setText(badge, "text", say(kVipText, claim.vipLevel));
}

void showArch(Widget *card, const StageRow &stage, bool isLocked) {
    constexpr int kHarderEvery = 3;
    // Being the latest comes before the count: stage 6 is plum and stage 7 pine, but either is
    // rust while it is the latest.
    const char *colour = stage.isLatest ? "rust" : stage.number % kHarderEvery == 0 ? "plum" : "pine";
    auto *arch = findWidget<ImageView>(card, "arch");
    arch->loadTexture(formatString("json/texture/kind/arch%s.png", colour));
    auto *enemy = findWidget<ImageView>(arch, "enemy");
    showEnemy(enemy, stage.enemy);
    enemy->setColor(isLocked ? kDimmed : ccWHITE);
}

void showStageWords(Widget *card, const StageRow &stage, bool isLocked) {
    constexpr float kGap = 12;
    const Label *number = setText(card, "number", stage.number > 0 ? std::to_string(stage.number) : "");
    Widget *stars = findWidget(card, "stars");
    stars->setVisible(stage.stars != StageRow::kNoStars);
    showStars(stars, stage.stars);

    Label *name = setText(card, "name", stage.name);
    name->setColor(isLocked ? kSoft : kInk);
    // Without a number the name moves up into the number's place. The number's text has to be set
    // first, as its width decides where the name begins.
    name->setPositionX(stage.number > 0 ? number->getRightInParent() + kGap : number->getPositionX());
    name->setFitWidth(stars->getPositionX() - kGap - name->getPositionX());

    const Label *value = setText(card, "value", stage.fact.value);
    // The caption ends 12 before the value, so it can only be placed once the value is written.
    setText(card, "caption", stage.fact.caption)->setPositionX(value->getLeftInParent() - kGap);
}

// As many as there are share the room up to the fact, or up to how many fall of each.
void showDrops(ListRow &row, Widget *card, const StageRow &stage) {
    constexpr float kLeft = 167, kUsual = 62, kWhole = 56, kForEach = 52;
    std::vector<SRewardItem> drops = realRewards(stage.rewards, 7);
    for (SRewardItem &drop : drops)
        drop.count = 0;
    Label *each = setText(card, "each", stage.each > 0 ? formatString("×%d", stage.each) : "");
    const float room =
        findWidget(card, "caption")->getLeftInParent() - leftEdge(card) - kLeft - (stage.each > 0 ? kForEach : 0);
    // With 400 of room, five drops keep the usual 62, while seven get about 57 each. The lower
    // bound of 1 avoids a division by zero when nothing drops.
    const float apart = std::min(kUsual, room / float(std::max<std::size_t>(drops.size(), 1)));
    showRewards(row, card, drops, kLeft, apart);
    each->setPositionX(leftEdge(card) + kLeft + apart * float(drops.size()));
    // Cells shrink only when they stand closer than 56: at 50 apart the scale is about 0.89. It is
    // set for every cell, so a row that was crowded before gets its full size back.
    for (int tag = 1; Widget *cell = card->getChildByTag(tag); ++tag)
        cell->setScale(std::min(1.0f, apart / kWhole));
}

// A locked stage passes empty verbs to all three buttons instead of skipping them, so that none
// keeps what an earlier entry gave it.
void showStageVerbs(ListRow &row, Widget *card, const StageRow &stage, bool isLocked) {
    auto *fight = findWidget<Button>(card, "fight");
    setVerb(row, fight, isLocked ? Verb{} : withWord(stage.fight, kFightText),
            stage.isLatest ? ButtonLook::Gold : ButtonLook::Teal);
    setPrice(fight, Currency::Energy, stage.staminaCost);
    setVerb(row, findWidget<Button>(card, "first"), isLocked ? Verb{} : stage.first, ButtonLook::Teal);
    setVerb(row, findWidget<Button>(card, "second"), isLocked ? Verb{} : stage.second, ButtonLook::Teal);

    Widget *locked = findWidget(card, "locked");
    setShown(locked, isLocked);
    // A level that is too low is told before stages that are still to be won, even when both hold
    // the row back.
    if (isBelowLevel(stage.level))
        showLockedUntil(locked, stage.level);
    else
        setText(locked, "text", GetString(kNotYetText));
    // Only the level is captured, since the stage is a reference that needn't outlive the filling.
    // It is checked anew at the tap; if it suffices, what remains is that the stage isn't reached.
    row.onTap(locked, [level = stage.level] {
        if (hasLevel(level))
            ShowTipsMessage(GetString(kNotReachedText));
    });
}

} // namespace

void showRow(ListRow &row, const ClaimRow &claim) {
    constexpr float kMargin = 24, kBehindPicture = 104, kBeforeClaim = 504, kUsualApart = 136;
    constexpr float kClaimUsual = -28, kClaimRaised = -4; // where many rewards run below it
    Widget *card = row.find("card");
    auto *picture = findWidget<ImageView>(card, "picture");
    picture->setVisible(!claim.picture.empty());
    if (picture->isVisible())
        picture->loadTexture(claim.picture.c_str());
    const float left = picture->isVisible() ? kBehindPicture : kMargin, width = card->getSize().width;
    // A row without a claim state has nothing at its end, so its words may run on to the margin.
    showClaimWords(card, claim, left, claim.state == ClaimState::None ? width - kMargin : kBeforeClaim);

    const std::vector<SRewardItem> rewards = realRewards(claim.rewards, 5);
    // One or two rewards are spaced as if there were three. On a card 640 wide without a picture,
    // three stand 136 apart and five 123, since 616 is shared among them.
    const auto count = float(std::max<std::size_t>(rewards.size(), 3));
    const float apart = std::min(kUsualApart, (width - left) / count);
    showRewards(row, card, rewards, left, apart);

    Widget *end = findWidget(card, "claim");
    end->setPositionY(count > 3 ? kClaimRaised : kClaimUsual);
    // Gives the verb only to the button whose state is the claim's own, so at most one of the two
    // gets it.
    const auto verbOf = [&claim](ClaimState state, std::uint32_t word) {
        return claim.state == state ? withWord(claim.verb, word) : Verb{};
    };
    setVerb(row, findWidget<Button>(end, "go"), verbOf(ClaimState::Go, kGoText), ButtonLook::Teal);
    setVerb(row, findWidget<Button>(end, "claim"), verbOf(ClaimState::Ready, kClaimText), ButtonLook::Gold);
    showClaim(end, claim.state, claim.done, claim.aim);
    // Comes after showClaim, so that the entry's own words are the ones that stay.
    if (!claim.opens.empty())
        setText(findWidget(end, "locked"), "text", claim.opens);
}

int enemyOf(const SMissionBaseData &mission) {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    // A wave count outside the array is brought into it: 0 reads the first wave, too many the last
    // one.
    const auto &wave = mission.waves[std::clamp(mission.waveCount, 1, int(std::size(mission.waves))) - 1];
    const SMonsterGroupData *group = tables.GetMonsterGroup(wave.monsterGroup);
    if (!group)
        return 0;
    int id = 0;
    for (int position = 1; const auto &each : group->positions) {
        // Positions count from 1. The first monster is taken for the time being and gives way to
        // the one at bossPosition; if that position is empty, it stays. With 0, 12, 0, 15 and a
        // boss position of 4 the result is 15, with 3 it is 12.
        if (each.monsterId != 0 && (id == 0 || position == wave.bossPosition))
            id = each.monsterId;
        ++position;
    }
    const SMonsterBaseData *monster = id != 0 ? tables.GetBaseMonsterData(id) : nullptr;
    return monster ? monster->model : 0;
}

// Nobody only hides the figure, which keeps its old picture. Model 37 loads m_c_0037.png.
void showEnemy(ImageView *figure, int model) {
    figure->setVisible(model != 0);
    if (model != 0)
        figure->loadTexture(formatString("json/texture/monster/c/m_c_%04d.png", model));
}

// A mission without a record has 0 stars, not kNoStars, so its stars are still shown, and all its
// daily attempts are left. Whether it is reached or the latest, and its verbs, are for the caller
// to set.
StageRow StageRow::ofMission(const SMissionBaseData &mission, int number) {
    const auto *record = CGmameResetBuyTimesData::getInstance().getMissionChallengeData(std::uint32_t(mission.id));
    StageRow row{.number = number,
                 .name = mission.name ? mission.name : "",
                 .enemy = enemyOf(mission),
                 .stars = record ? record->stars : 0,
                 .staminaCost = mission.staminaCost,
                 .level = mission.playerLevel};
    for (const auto &[kind, id] : mission.rewards)
        row.rewards.push_back({kind, id, 0});
    row.setAttempts(mission.dailyAttempts - (record ? record->attempts : 0), mission.dailyAttempts);
    return row;
}

// Replaces the whole fact. With more attempts made than the daily number it says "0/5", not a
// negative count.
void StageRow::setAttempts(int left, int daily) {
    fact = {GetString(kAttemptsText), formatString("%d/%d", std::max(left, 0), daily)};
}

void showRow(ListRow &row, const StageRow &stage) {
    Widget *card = row.find("card");
    const bool isLocked = isBelowLevel(stage.level) || !stage.isReached;
    showArch(card, stage, isLocked);
    // Has to run before showDrops, which measures its room up to the caption placed here.
    showStageWords(card, stage, isLocked);
    showDrops(row, card, stage);
    showStageVerbs(row, card, stage, isLocked);
}

void showRow(ListRow &row, const DoorRow &door) {
    constexpr ccColor3B kShut{0x6B, 0x6B, 0x6B};
    Widget *panel = row.find("door");
    const bool isShut = isBelowLevel(door.level);
    auto *picture = findWidget<ImageView>(panel, "picture");
    picture->loadTexture(door.picture.c_str());
    picture->setColor(isShut ? kShut : ccWHITE);
    setText(panel, "name", door.name);
    setText(panel, "line", door.line)->setVisible(!isShut);
    Widget *locked = findWidget(panel, "locked");
    locked->setVisible(isShut);
    showLockedUntil(locked, door.level);
    setVerb(row, findWidget<Button>(panel, "enter"), isShut ? Verb{} : withWord(door.enter, kEnterText),
            ButtonLook::Gold);
    // The whole panel stays tappable while the door is shut, so that the tap can be answered.
    // Level and action are copied, as the tap comes after the entry was shown, and the level is
    // checked again then.
    row.onTap(panel, [level = door.level, enter = door.enter.act] {
        if (hasLevel(level) && enter)
            enter();
    });
}

void showRow(ListRow &row, const RankRow &rank) {
    showRank(row.find("row"), rank);
    Widget *head = findWidget(findWidget(row.find("row"), "card"), "head");
    row.onTap(head, [act = rank.onHead] {
        if (act)
            act();
    });
    // Follows onTap so that this setting is the last: a portrait without a handler takes no
    // touches, even if the row's earlier entry had one.
    head->setTouchEnabled(bool(rank.onHead));
}

// Needs only the widget, not a ListRow, so it sets the look without any taps. The value sits in
// the middle, or 14 lower when a caption stands above it.
void showRank(Widget *rankrow, const RankRow &rank) {
    constexpr float kBelowCaption = -14;
    Widget *card = findWidget(rankrow, "card");
    card->setColor(rank.isOwn ? kOwnRow : ccWHITE);
    setText(card, "place", rank.place > 0 ? std::to_string(rank.place) : "–");
    findWidget<ImageView>(card, "head")->loadTexture(GetHeadPicture(rank.gender));
    setText(card, "name", oneLine(rank.name));
    setText(card, "level", rank.level > 0 ? say(kShortLevelText, rank.level) : "");
    setText(card, "caption", rank.caption);
    setText(card, "value", rank.value)->setPositionY(rank.caption.empty() ? 0 : kBelowCaption);
}

} // namespace Dunmarrow
