// What a game master changes of the player. The screens show it when they next look at the model.

#include "Classes/Common/GameLog.h"
#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Tables/ChapterTables.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Messages/Reader.h"
#include "Classes/NetWork/GameNetManager.h"

#include <algorithm>

using namespace Dunmarrow;
using namespace Dunmarrow::Data;
using namespace Dunmarrow::GameNet;

namespace Dunmarrow::GameNet {

#pragma pack(push, 1)

// Read straight from the bytes of the message, so order and width of the fields are its layout: 1
// + 2 + 8 + 2 + 1 + 2 = 16 bytes.
struct _t_gm_hero_update {
    std::uint8_t unused0;
    std::uint16_t id;
    std::uint64_t uniqueCode;
    std::uint16_t level; // 0 removes the hero
    std::uint8_t evolutionStep;
    std::uint16_t skillLevel; // of all four
};

struct _t_gm_equip_update {
    std::uint8_t unused0;
    std::uint16_t id;
    std::uint64_t uniqueCode;
    std::uint16_t level;
    std::uint8_t refineLevel;
};

struct _t_gm_item_update {
    std::uint8_t unused0;
    std::uint16_t id;
    std::uint64_t uniqueCode; // counts only for a new pile
    std::uint16_t count;      // 0 removes the item
};

#pragma pack(pop)

static_assert(sizeof(_t_gm_hero_update) == 16 && sizeof(_t_gm_equip_update) == 14 && sizeof(_t_gm_item_update) == 13);

} // namespace Dunmarrow::GameNet

// --- Belongings

static void Recv_NET_GS_GM_HERO(Reader &reader) {
    const auto &update = reader.PopRef<_t_gm_hero_update>();
    // Only the code is used to remove a hero; the other fields don't matter then.
    if (update.level == 0) {
        player().DestoryHero(update.uniqueCode);
        return;
    }
    const std::uint16_t skill = update.skillLevel;
    // A full record is made up from the update, so the hero is created in the same way as from any
    // other record. The single skill level is given to all four skills.
    const SSCHero record{.id = update.id,
                         .uniqueCode = update.uniqueCode,
                         .evolutionStep = update.evolutionStep,
                         .level = update.level,
                         .skillLevels = {skill, skill, skill, skill}};
    player().AddHero(CHero::CreateHero(&record));
}

static void Recv_NET_GS_GM_DEBRIS(Reader &reader) {
    const auto &update = reader.PopRef<SSCDebris>();
    // The update brings the new total, but the call below adds to what is there. Emptied first, a
    // pile of 30 that is set to 50 ends at 50 and not at 80.
    if (CDebrisItem *pile = player().GetDebrisById(update.kind, update.id))
        pile->SetDebrisPileNum(0);
    CDebrisItem::CreateOrAddDebris({update.kind, update.id, update.count});
}

static void Recv_NET_GS_GM_EQUIP(Reader &reader) {
    // Each entry is added as a piece of equipment of its own; unlike items below, none is looked
    // up first.
    reader.PopList<std::uint8_t, _t_gm_equip_update>([](const _t_gm_equip_update &update) {
        const SSCEquip record{
            .id = update.id, .uniqueCode = update.uniqueCode, .level = update.level, .refineLevel = update.refineLevel};
        player().AddEquip(CEquip::CreateEquip(&record));
    });
}

static void Recv_NET_GS_GM_ITEM(Reader &reader) {
    reader.PopList<std::uint16_t, _t_gm_item_update>([](const _t_gm_item_update &update) {
        const SSCItem record{update.id, update.uniqueCode, update.count};
        // Items are found by id and not by code: a pile in the bag just gets the new count in
        // place of the old one, and only an item that isn't there is created from the record.
        if (CItem *item = player().GetItemInBagById(update.id))
            item->SetPileNum(update.count);
        else
            player().AddItem(CItem::CreateItem(&record));
    });
}

static void Recv_NET_GS_GM_CHARGE_RESET(Reader &) {
    player().setMonthlyCardDays(0);
    player().setFeeRewardTag(0);
}

// --- Counters

static void openFirstEliteOfGroup(const SChapterBaseData &left) {
    if (tables().GetEndChapterBaseByBigID(left.bigId) != &left)
        gameLog::assertion("Recv_NET_GS_GM_DATA", 135);
    // Positions in a group count from 1 and the ids within it follow one another, so the first
    // chapter is position - 1 ids back: chapter 13 in position 3 leads to 11. Its elite mission
    // becomes the current one.
    if (const SChapterBaseData *first = tables().GetBaseChapterData(left.id - (left.positionInGroup - 1)))
        g_MissionProgress.eliteMissionId = first->eliteMission;
}

static void moveToMission(int missionId) {
    if (missionId == 0)
        missionId = kFirstMission;
    // An elite mission moves only the elite progress and leaves chapter and ordinary mission as
    // they are.
    if (tables().GetChapterBaseByEliteMissionID(missionId)) {
        g_MissionProgress.eliteMissionId = missionId;
        return;
    }
    // Taken before chapterId is overwritten: the chapter being left is needed at the end to see
    // whether a new group was entered.
    const SChapterBaseData *before = tables().GetBaseChapterData(g_MissionProgress.chapterId);
    // The chapter is the mission's number without its last two digits: 1203 belongs to chapter 12.
    g_MissionProgress.chapterId = missionId / 100;
    const SChapterBaseData *chapter = tables().GetBaseChapterData(g_MissionProgress.chapterId);
    if (!chapter) {
        gameLog::assertInfo("error wStoryId", "Recv_NET_GS_GM_DATA", 127);
        return;
    }
    g_MissionProgress.missionIndex = missionIndexOf(missionId);
    // The mission is taken from the chapter's own list and not from the message. If the two
    // differ, this is logged and the one from the list stands.
    g_MissionProgress.missionId = chapter->missions[g_MissionProgress.missionIndex];
    if (g_MissionProgress.missionId != missionId)
        gameLog::assertInfo("error wMisssionId", "Recv_NET_GS_GM_DATA", 130);
    const auto *won = CGmameResetBuyTimesData::getInstance().getMissionChallengeData(g_MissionProgress.missionId);
    // No record of the mission means no stars.
    g_MissionProgress.hasStars = won && won->stars > 0;
    // Only a step up to a later group opens an elite mission; moving back or within the group
    // leaves it alone.
    if (before && before->bigId < chapter->bigId)
        openFirstEliteOfGroup(*before);
}

static void setGold(int gold) {
    player().SetCurGold(gold);
    // The record is the highest sum so far and never falls: at 500, setting the gold to 300 leaves
    // it at 500, and 800 raises it to 800. The type is named because the two arguments needn't
    // have the same one.
    player().SetGoldCoinRecord(std::max<std::int64_t>(player().GetGoldCoinRecord(), gold));
}

static void Recv_NET_GS_GM_DATA(Reader &reader) {
    // The numbers are those of the message. They run from 1, so Padded is 6; 7 has no name, and
    // from SkillPoints at 8 they go on to VipLevel at 14. A kind that isn't listed falls through
    // the switch and changes nothing.
    enum Kind {
        Stamina = 1,
        QuizScore,
        Gold,
        Diamonds,
        Level,
        Padded,
        SkillPoints = 8,
        Mission,
        Exp,
        Honour,
        Reputation,
        Merit,
        VipLevel
    };
    const int kind = reader.PopRef<std::uint8_t>();
    // Every kind carries this value, so it is read before the choice is made, even for Padded,
    // which doesn't use it.
    const int value = reader.PopRef<std::int32_t>();
    switch (kind) {
    case Stamina:
        return player().SetCurTili(value);
    case QuizScore:
        // The score is kept in 16 bits, as are the two levels further down, so the value is cut to
        // that width.
        return player().setPkScroce(std::int16_t(value));
    case Gold:
        return setGold(value);
    case Diamonds:
        return player().SetCurDiamond(value);
    case Level:
        player().SetLevel(std::uint16_t(value));
        // The tasks are reloaded after the level is set, so that they are chosen by the new one.
        return CEveryDayUIData::getInstance().ReloadTasks(); // also when it has fallen
    case Padded:                                             // two bytes that mean nothing
        // Read only to get past them, so that the message is used up to its end.
        reader.PopPtr<std::uint8_t[2]>();
        return;
    case SkillPoints:
        return player().SetCurSkillTips(value);
    case Mission:
        return moveToMission(value);
    case Exp:
        return player().SetExp(value);
    case Honour:
        return player().setHonor(value);
    case Reputation:
        return player().setReputation(value);
    case Merit:
        return player().setBattleValue(value);
    case VipLevel:
        player().SetVipLvl(std::uint16_t(value));
        // The VIP level calls for the same reload as the level does, and again after it is set.
        return CEveryDayUIData::getInstance().ReloadTasks();
    }
}

static constexpr MessageHandler kHandlers[] = {
    {kGmHero, Recv_NET_GS_GM_HERO},
    {kGmData, Recv_NET_GS_GM_DATA},
    {kGmDebris, Recv_NET_GS_GM_DEBRIS},
    {kGmEquip, Recv_NET_GS_GM_EQUIP},
    {kGmChargeReset, Recv_NET_GS_GM_CHARGE_RESET},
    {kGmItem, Recv_NET_GS_GM_ITEM},
};
static const MessageTable s_table(kHandlers);
