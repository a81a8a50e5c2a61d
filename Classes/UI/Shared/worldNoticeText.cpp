/*
 * Turns one notice from the server into coloured pieces of text. The notice is first resolved to a
 * Subject, which settles whose table row is read and what name, quality or number goes in. Then
 * the row's segments are walked in order, each becoming one piece through textOf. Nothing is kept
 * between calls.
 */
#include "Classes/UI/Shared/worldNoticeText.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EquipTables.h"
#include "Classes/Data/Tables/HeroTables.h"
#include "Classes/Data/Tables/NoticeTables.h"
#include "Classes/Game/RewardIcons.h"

using namespace orvel2d;

namespace Dunmarrow {

using GameNet::S_Net_WorldNotice;

namespace {

enum NoticeType { kHero = 1, kEquip, kHandbook, kOwnFigure, kOfNumber };

// What a notice is about: a hero or a piece of equipment with its quality, or a number.
struct Subject {
    int type; // whose row of the table tells it
    int value = 0;
    const char *name = "";
};

// A hero who isn't a main role is told by the kHero row even if the notice came as kOwnFigure. An
// id that the tables lack keeps the notice's type, with value 0 and an empty name.
Subject subjectOf(const S_Net_WorldNotice &notice) {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    if (notice.type == kHero || notice.type == kOwnFigure) {
        if (const SHeroBaseData *hero = tables.GetBaseHeroData(notice.value))
            return {hero->IsMainRoleHero() ? notice.type : kHero, hero->quality, hero->name};
    } else if (notice.type == kEquip) {
        if (const SEquipBaseData *equip = tables.GetEquipBaseData(notice.value))
            return {notice.type, equip->quality, equip->name};
    } else if (notice.type == kOfNumber) {
        return {notice.type, notice.value};
    }
    return {notice.type};
}

// The third segment of some notices names the colour of the piece.
bool namesQuality(int noticeType, std::size_t segment) {
    return (noticeType == kEquip || noticeType == kHandbook) && segment == 2;
}

ColoredText textOf(const SWorldNoticeItem &segment, bool isQualityNamed, const S_Net_WorldNotice &notice,
                   const Subject &subject) {
    constexpr std::uint32_t kBeforeQualities = 164;
    enum Kind { kText = 1, kPlayer, kNumber, kName };
    switch (segment.kind) {
    case kText:
        if (!isQualityNamed)
            return {segment.text};
        // Quality 3 reads text 167. At 0, which an unknown piece leaves, the placeholder is filled
        // with nothing.
        return {formatString(segment.text, subject.value > 0 ? GetString(kBeforeQualities + subject.value) : "")};
    case kPlayer:
        return {oneLine(fieldText(notice.name)), ccc3(255, 122, 92)}; // pure red would drown on the dark
    case kNumber:
        return {std::to_string(subject.value), ccc3(0, 255, 0)};
    case kName:
        return {subject.name, getQualityColorOnDark(subject.value)};
    default:
        return {segment.text};
    }
}

} // namespace

std::vector<ColoredText> worldNoticeText(const S_Net_WorldNotice &notice) {
    const Subject subject = subjectOf(notice);
    // Looked up by the subject's type, not the notice's, because subjectOf may have turned
    // kOwnFigure into kHero. Without a row the loop below doesn't run and the caller gets no
    // pieces.
    const SWorldNoticeData *row = CGameDataManager::getInstance().GetNoticeBaseByType(subject.type);
    std::vector<ColoredText> pieces;
    for (std::size_t i = 0; row && i < row->segments.size(); ++i)
        pieces.push_back(textOf(row->segments[i], namesQuality(notice.type, i), notice, subject));
    return pieces;
}

} // namespace Dunmarrow
