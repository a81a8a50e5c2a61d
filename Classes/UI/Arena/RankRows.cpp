/*
 * Turns the records of the current ranking into rows for the list screens, and makes the player's
 * own row. Each value gets a caption that fits the ranking type. The trial of WizardRanks has its
 * own path, because its value packs two numbers into one.
 */
#include "Classes/UI/Arena/RankRows.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/CRankListData.h"
#include "Classes/UI/Arena/ArenaScreens.h"
#include "Classes/UI/Social/People.h"

namespace Dunmarrow {

using Data::CPlayer;

namespace {

enum Text : std::uint32_t {
    kScoreText = 104,
    kDamageText = 131,
    kStarsText = 153,
    kPowerText = 158,
    kTitleText = 1300, // and the type
    kNobodyText = 1320,
    kTimedScoreText,
};

// The arena goes by places alone.
void setValue(RankRow &row, int type, std::uint64_t value) {
    // The index is the ranking type. A 0 means that the row gets neither caption nor value, and
    // both stay as they were.
    constexpr std::uint32_t kCaptions[CRankListData::kTypes] = {0,          kPowerText, kStarsText,  0,
                                                                kScoreText, kStarsText, kDamageText, 0};
    if (kCaptions[type] == 0)
        return;
    row.caption = GetString(kCaptions[type]);
    row.value = std::to_string(value);
}

// The score stands above the best time, in milliseconds.
void setWizardValue(RankRow &row, std::uint64_t value) {
    // The lower 32 bits hold the time and the upper ones the score. For 30064854572, which is 7 *
    // 2^32 + 83500, the caption gets 83.5 and the value is "7".
    row.caption = say(kTimedScoreText, std::uint32_t(value) / 1000.0);
    row.value = std::to_string(value >> 32);
}

} // namespace

std::vector<RankRow> rankRows() {
    const CRankListData &ranking = CRankListData::getInstance();
    std::vector<RankRow> rows;
    for (int index = 0; index < ranking.getRankNum(); ++index) {
        const GameNet::SRankBaseInfo &record = *ranking.getRankInfo(index);
        // The place comes from the position, so the records must already be in the order of the
        // ranking: index 0 is place 1.
        RankRow row{.place = index + 1,
                    .gender = record.gender,
                    .name = fieldText(record.name),
                    .level = record.level,
                    .isOwn = record.roleId == CPlayer::getInstance().GetRoleId()};
        if (ranking.getRankType() == WizardRanks)
            setWizardValue(row, record.value);
        else
            setValue(row, ranking.getRankType(), record.value);
        rows.push_back(std::move(row));
    }
    return rows;
}

// Where the list has him it knows best: of his damage, for one, the client hears only on the boss's own page.
RankRow ownRankRow() {
    const CRankListData &ranking = CRankListData::getInstance();
    const CPlayer &player = CPlayer::getInstance();
    RankRow row{.place = ranking.getSelfRank(),
                .gender = player.GetRoleGender(),
                .name = player.GetPlayerName(),
                .level = player.GetLevel()};
    // This stands only if the player isn't in the list. For WizardRanks too it takes the plain
    // caption and the undivided number, unlike the listed rows.
    setValue(row, ranking.getRankType(), ranking.getSelfRankValue());
    for (const RankRow &listed : rankRows()) {
        if (listed.isOwn) {
            // Only the caption and the value are taken over; the place remains that of
            // getSelfRank().
            row.caption = listed.caption;
            row.value = listed.value;
        }
    }
    return row;
}

const char *rankingTitle(int type) {
    // The texts of the titles lie in the order of the types, so type 2 takes text 1302.
    return GetString(kTitleText + type);
}

void setNobodyIsRanked(RowList &list) {
    list.setEmptyTexts(GetString(kNobodyText), "");
}

} // namespace Dunmarrow
