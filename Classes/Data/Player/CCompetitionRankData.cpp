/*
 * Holds the arena's two lists and builds the challenged opponent's heroes for battle. A list is
 * opened by its first packet, filled record by record up to its capacity and closed by finish;
 * takeBothLists then reports once that both are there. The opponent's slot is remembered, and his
 * record is looked up in the present list each time. The heroes are owned here and handed out as
 * plain pointers, split into line-up and bench.
 */
#include "Classes/Data/Player/CCompetitionRankData.h"

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EquipTables.h"
#include "Classes/Data/Tables/ShopTables.h"

#include <iterator>
#include <utility>

namespace Dunmarrow {

using Data::CHero;
using GameNet::SRankHeroInfo;

// Both stand here because destroying the heroes needs the whole CHero, which the header only
// declares.
CCompetitionRankData::CCompetitionRankData() = default;
CCompetitionRankData::~CCompetitionRankData() = default;

CCompetitionRankData &CCompetitionRankData::getInstance() {
    static CCompetitionRankData s_arena;
    return s_arena;
}

void CCompetitionRankData::ResetData() {
    // A new List also resets the own slot to -1 and both flags, which clear() doesn't do.
    m_ranking = {kRankingSize};
    m_opponents = {kOpponents};
    m_ownRank = 0;
    m_challenged = -1;
    m_openLaterType = OpenArena;
    m_heroes.clear();
}

// The lists

void CCompetitionRankData::List::beginPacket() {
    // Only the first packet finds the flag down and clears; those that follow add to it until
    // finish lowers the flag again.
    if (!std::exchange(isArriving, true))
        clear();
}

void CCompetitionRankData::List::clear() {
    records.clear();
    isFinished = false;
}

// With false the list is closed and can be shown, but takeBothLists doesn't count it as arrived.
void CCompetitionRankData::List::finish(bool isAwaited) {
    isArriving = false;
    isFinished = isAwaited;
}

const CCompetitionRankData::Record &CCompetitionRankData::List::at(int slot) const {
    static constexpr Record kNobody{};
    return slot >= 0 && slot < std::ssize(records) ? records[slot] : kNobody;
}

static const SCompetitionHonurData *rewardsOf(std::uint32_t rank) {
    const CGameDataManager &tables = CGameDataManager::getInstance();
    // Ids count from 1, and both ends of a row's range belong to it. A missing row is skipped.
    for (int id = 1; id <= tables.getCompetitionHonurDataNum(); ++id) {
        const SCompetitionHonurData *row = tables.GetCompetitionHonurData(id);
        if (row && std::uint32_t(row->rankFrom) <= rank && rank <= std::uint32_t(row->rankTo))
            return row;
    }
    return nullptr;
}

static void setHonurByRank(GameNet::SRankBaseInfo &record) {
    // A rank that no row covers keeps the value that came with the record.
    if (const SCompetitionHonurData *rewards = rewardsOf(record.arenaRank))
        record.value = rewards->honour;
}

int CCompetitionRankData::getStoneByRank(const Record &record) {
    const SCompetitionHonurData *rewards = rewardsOf(record.arenaRank);
    return rewards ? rewards->stones : 0;
}

void CCompetitionRankData::add(List &list, const Record &record) {
    // What exceeds the capacity is dropped before anything else, so it can't change the player's
    // own slot or rank either.
    if (list.records.size() == list.capacity)
        return;
    if (record.roleId == Data::CPlayer::getInstance().GetRoleId()) {
        // The size before the record is added is the slot that it is about to get.
        list.ownSlot = static_cast<int>(list.records.size());
        setMyRankValue(record.arenaRank);
    }
    // The honour goes into the list's copy; the caller's record stays as it was.
    setHonurByRank(list.records.emplace_back(record));
}

void CCompetitionRankData::forgetOpenLists() {
    // The records received so far stay visible, but the next packet begins a new list.
    m_ranking.finish(false);
    m_opponents.finish(false);
}

bool CCompetitionRankData::takeBothLists() {
    const auto isThere = [](const List &list) { return list.isFinished && !list.records.empty(); };
    if (!isThere(m_ranking) || !isThere(m_opponents))
        return false;
    // Lowering both flags makes the next call answer false until both lists have been finished
    // anew.
    m_ranking.isFinished = m_opponents.isFinished = false;
    return true;
}

// The challenge

const CCompetitionRankData::Record &CCompetitionRankData::getCompetitionRankData(int slot) {
    setComIndex(slot);
    return getCompetitionRankData();
}

bool CCompetitionRankData::isRankImproved() const {
    // The own slot outlives a cleared list, so the role id must confirm that the record there is
    // still the player's. A smaller rank is better: from 50, a win over 30 improves it, one over
    // 70 doesn't.
    const Record &own = m_opponents.at(m_opponents.ownSlot), &other = getCompetitionRankData();
    return own.roleId == Data::CPlayer::getInstance().GetRoleId() && other.roleId != 0 &&
           other.arenaRank < own.arenaRank;
}

static void wear(CHero &hero, int slot, const SRankHeroInfo::Equip &piece) {
    const SEquipBaseData *base = CGameDataManager::getInstance().GetEquipBaseData(piece.id);
    // The slot is set even for a piece that the tables don't know, with null; only its values are
    // left out.
    hero.InitPvpEquipBaseData(base, slot);
    if (!base)
        return;
    // Adds to what is there, so that several pieces with the same property sum up.
    const auto raise = [&](int prop, float value) {
        hero.SetEquipBattlePropVal(prop, hero.GetEquipBattlePropVal(prop) + value);
    };
    raise(base->propKind, base->GetBasePropValueByLvl(piece.level));
    for (int index = 0; index < std::ssize(base->refineProps); ++index)
        raise(base->refineProps[index].kind, base->GetRefinePropValue(piece.refineLevel, index));
}

static std::unique_ptr<CHero> buildPvpHero(const SRankHeroInfo &info) {
    GameNet::SSCHero record{
        .id = info.id, .evolutionStep = info.evolutionStep, .rankUpLevel = info.rankUpLevel, .level = info.level};
    for (int i = 0; i < CHero::kSkillSlots; ++i)
        record.skillLevels[i] = info.skills[i].level;
    for (int i = 0; i < GameNet::SSCHero::kCombinations; ++i)
        record.combinations[i] = info.combinations[i];
    std::unique_ptr<CHero> hero = CHero::CreateHeroForPvp(&record);
    if (!hero)
        return nullptr;
    // The hero counts his slots from 1, the record from 0.
    for (int slot = 1; slot <= CHero::kEquipSlots; ++slot)
        if (info.equips[slot - 1].id != 0)
            wear(*hero, slot, info.equips[slot - 1]);
    // Runs once, when all pieces are on.
    hero->CalcEquipCollocationProp();
    return hero;
}

// Passive skills work only between heroes who have a place in a formation.
void CCompetitionRankData::buildChallengeHeroes(int slot) {
    // Pointers that getChallengeHeroes or getChallengeBenchHeroes gave out before are dead from
    // here on.
    m_heroes.clear();
    for (const SRankHeroInfo &info : m_opponents.at(slot).heroes) {
        std::unique_ptr<CHero> hero = info.id != 0 ? buildPvpHero(info) : nullptr;
        if (!hero)
            continue;
        // The position is the number of heroes made so far, so an empty or unknown entry leaves no
        // gap: if the second is missing, the third gets position 1.
        hero->SetHeroPos(static_cast<int>(m_heroes.size()), false);
        m_heroes.push_back(std::move(hero));
    }
    // This takes a second pass, since each hero must be given the complete list.
    const Heroes all = challengeHeroes(0, m_heroes.size());
    for (const auto &hero : m_heroes)
        hero->CalcPassiveSkillForDeck(all);
}

CCompetitionRankData::Heroes CCompetitionRankData::challengeHeroes(std::size_t first, std::size_t end) const {
    Heroes heroes;
    // With fewer heroes than the range asks for, it ends early; a bench that starts past the last
    // hero is empty.
    for (std::size_t i = first; i < std::min(end, m_heroes.size()); ++i)
        heroes.push_back(m_heroes[i].get());
    return heroes;
}

CCompetitionRankData::Heroes CCompetitionRankData::getChallengeHeroes() const {
    return challengeHeroes(0, Data::CPlayer::kLineUpSize);
}

CCompetitionRankData::Heroes CCompetitionRankData::getChallengeBenchHeroes() const {
    return challengeHeroes(Data::CPlayer::kLineUpSize, m_heroes.size());
}

} // namespace Dunmarrow
