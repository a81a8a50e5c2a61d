/*
 * Holds the signed-in player's record and owns his heroes, equipment, items, friends, alliance
 * members and fragments. Objects with a unique code enter through AddGameObject, which enters them
 * in the map of their kind and in the bag, and leave through DestoryGameObject. The bag, the
 * formation, the waiting heroes, m_ownMember and g_EquipDeckInfo hold plain pointers, which the
 * Destory methods clear before the object is freed. InitPlayerData starts a session and
 * ReleaseAllData ends it, also emptying the other stores that belong to the player.
 */
#include "Classes/Data/Player/CPlayer.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/BattleValueActivity.h"
#include "Classes/Data/Player/CBoxDropData.h"
#include "Classes/Data/Player/CCompetitionRankData.h"
#include "Classes/Data/Player/CEveryDayUIData.h"
#include "Classes/Data/Player/CGiftData.h"
#include "Classes/Data/Player/CGmameResetBuyTimesData.h"
#include "Classes/Data/Player/CKillBossData.h"
#include "Classes/Data/Player/CLimitUiData.h"
#include "Classes/Data/Player/CRankListData.h"
#include "Classes/Data/Player/CSevenDayUIData.h"
#include "Classes/Data/Player/ChatHistory.h"
#include "Classes/Data/Player/ListSelections.h"
#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/PlayerTables.h"
#include "Classes/Data/shorthands.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/NetWork/ServerConnections.h"
#include "engine/base/CCLog.h"
#include "platform/Clock.h"

#include <algorithm>
#include <ctime>
#include <iterator>
#include <span>
#include <utility>

std::uint8_t g_bCollocationEnabled = 0;

namespace Dunmarrow::Data {

using orvel2d::CCLog;

// Stands in where the level has no row, so m_levelRow can be read without a null check and the
// limits taken from it are 0.
static constexpr SPlayerBaseData kNoLevel{};

CPlayer &CPlayer::getInstance() {
    static CPlayer s_player;
    return s_player;
}

CPlayer::CPlayer() : m_levelRow(&kNoLevel) {}

// --- Signing in and out

void CPlayer::InitPlayerData(const GameNet::_SSCPlayerData *record) {
    // The copy's last name character is overwritten with a zero below, so a name that fills its
    // field still ends inside it.
    m_record = *record;
    m_paidGold.clear();
    *std::rbegin(m_record.name) = '\0';
    // The record brings a remaining time, which becomes a moment on the clock: 600 seconds
    // received at 1000 give 1600. The record must therefore be converted just once.
    m_record.chatForbidTime = sum(m_record.chatForbidTime, platform::Clock::seconds());

    constexpr int kFirstMainRole = 20001, kLastMainRole = 20006;
    // The main role's heroes bear the player's own name and gender, which are written into the
    // shared table rows. IDs without a row are skipped.
    for (int id = kFirstMainRole; id <= kLastMainRole; ++id) {
        if (SHeroBaseData *hero = tables().GetBaseHeroData(id)) {
            hero->SetHeroName(m_record.name);
            hero->SetMainRoleGender(m_record.gender);
        }
    }

    // Counted anew from zero, so a second record doesn't add the same slots twice. Enlargements
    // are numbered from 1, and the count is capped at the table's length because the row is used
    // without a null check. Three enlargements of 5, 5 and 10 slots give 20.
    m_extraEquipSlots = 0;
    for (int n = 1; n <= std::min<int>(m_record.bagEnlargements, tables().GetLageBagDataNum()); ++n)
        m_extraEquipSlots += tables().GetEnlargeBagBaseByTimes(n)->equipSlots;
    takeLevelRow();
    m_isLoaded = true;
    CCLog("role create time:%d", static_cast<int>(GetCreateTime()));
}

// Has to run again when the level changes, since the limits for equipment, friends and gifts are
// read from the row kept here.
void CPlayer::takeLevelRow() {
    const SPlayerBaseData *row = tables().GetPlayerBaseByLvl(GetLevel());
    m_levelRow = row ? row : &kNoLevel;
}

// The assignment of a fresh CPlayer frees the objects, so pointers to them end here, and the
// globals that may still hold some are reset right after. A store of player data that isn't a
// CPlayerObserver has to be emptied in this list, or the next player would see its content.
void CPlayer::ReleaseAllData() {
    // First, while it is known under whose name things are saved.
    CPlayerObserver::tell(&CPlayerObserver::onPlayerLeaves);
    *this = CPlayer();
    g_bCollocationEnabled = 0;

    g_HeroSortType = WeakestFirst;
    g_HeroFilterKind = 0;
    g_SelectIndexList.clear();
    g_EquipDeckInfo.InitData();
    g_selectRoleIndex = 0;
    g_MissionProgress.InitData();
    releaseFriendList();
    CGmameResetBuyTimesData::getInstance().ResetData();
    CEveryDayUIData::getInstance().Reset();
    CCompetitionRankData::getInstance().ResetData();
    CRankListData::getInstance().clearAllRankData();
    CKillBossData::getInstance() = {};
    CBoxDropData::getInstance() = {};
    CGiftData::getInstance().clearGiftList();
    for (GameNet::SAllChatWorlMsg &channel : g_ChatHistory)
        channel.ReleaseAllData();
    g_WorldNotices.ReleaseAllData();
    g_nBattleValueActivityTime = 0;
    if (g_nTableLoadState != TablesPending) { // until then the loading thread has them
        CGameDataManager::getInstance().clearPlayerMarks();
        CSevenDayUIData::getInstance().clearPlayerMarks();
        CLimitUiData::getInstance().clearPlayerMarks();
    }
}

// --- Objects

CGameObject *CPlayer::AddGameObject(std::unique_ptr<CGameObject> object) {
    if (!object)
        return nullptr;
    // An empty entry reserves the code first, so a duplicate is noticed before the bag is touched.
    // On failure the new object is freed with the parameter, and the caller gets null.
    const auto [place, isNew] = m_objects[object->GetType()].try_emplace(object->GetUniqueCode());
    if (!isNew)
        return nullptr;
    // When the bag refuses the object, the reserved entry must go again. Otherwise the code would
    // stay taken by a null pointer, and a later try with it would fail.
    if (!m_bag.AddObject(object.get())) {
        m_objects[object->GetType()].erase(place);
        return nullptr;
    }
    place->second = std::move(object);
    return place->second.get();
}

// Codes are looked up within their kind, so a hero and an item may have the same code.
CGameObject *CPlayer::GetGameObject(std::uint64_t uniqueCode, EObjectKind kind) const {
    const auto found = m_objects[kind].find(uniqueCode);
    return found != m_objects[kind].end() ? found->second.get() : nullptr;
}

bool CPlayer::DestoryGameObject(std::uint64_t uniqueCode, EObjectKind kind) {
    CGameObject *object = GetGameObject(uniqueCode, kind);
    if (!object) {
        CCLog("destory, not find the Item[type=%d, code=%lld]!", kind, static_cast<long long>(uniqueCode));
        return false;
    }
    // The bag comes first, because erasing the map entry frees the object that the bag still
    // points to.
    m_bag.RemoveObject(object);
    m_objects[kind].erase(uniqueCode);
    return true;
}

// Takes the objects out of the bag before clear() frees them, and leaves the other kinds alone.
void CPlayer::releaseObjects(EObjectKind kind) {
    for (const auto &[code, object] : m_objects[kind])
        m_bag.RemoveObject(object.get());
    m_objects[kind].clear();
}

// --- Heroes

CHero *CPlayer::AddHero(std::unique_ptr<CHero> newHero) {
    // The new hero belongs to the map from here on; what is returned is a plain pointer, null when
    // the code was taken or the bag refused him.
    auto *hero = static_cast<CHero *>(AddGameObject(std::move(newHero)));
    if (!hero)
        return nullptr;
    OnDebrisChanged(); // fragments of an owned hero stand elsewhere
    // A hero may arrive with a place already set. The one who stood there is told that he has none
    // before the pointer is overwritten, or two heroes would claim the same place.
    if (hero->IsHeroOndeck()) {
        if (CHero *before = GetDeckHeroByPos(hero->GetPos())) // a place has room for one
            before->SetHeroPos(-1, g_bCollocationEnabled != 0);
        SetDeckHeroByPos(hero, hero->GetPos());
    }
    if (g_bCollocationEnabled)
        hero->UpdateCollocation();
    return hero;
}

bool CPlayer::DestoryHero(std::uint64_t uniqueCode) {
    // While the hero still exists he gives up his equipment and place, and the pointers to him in
    // the formation, the waiting list and g_EquipDeckInfo are removed. An unknown code skips this
    // and fails in DestoryGameObject, which logs it.
    if (CHero *hero = GetHeroByUniqueCode(uniqueCode)) {
        hero->UnequipAll();
        hero->SetHeroPos(-1, true);
        std::ranges::replace(m_formation, hero, nullptr);
        std::erase(m_waitingHeroes, hero);
        if (g_EquipDeckInfo.hero == hero)
            g_EquipDeckInfo.InitData();
        OnDebrisChanged();
    }
    return DestoryGameObject(uniqueCode, HeroObject);
}

// --- The formation

static bool isInFormation(int position) {
    return position >= 0 && position < CPlayer::kFormationSize;
}

// Position -1, the value for a hero without a place, gives null here and is ignored by
// SetDeckHeroByPos.
CHero *CPlayer::GetDeckHeroByPos(int position) const {
    return isInFormation(position) ? m_formation[position] : nullptr;
}

void CPlayer::SetDeckHeroByPos(CHero *hero, int position) {
    if (isInFormation(position))
        m_formation[position] = hero;
}

// Counts by subtraction: of 18 places with 7 empty, 11 are taken.
int CPlayer::GetDeckHeroNum() const {
    return kFormationSize - static_cast<int>(std::ranges::count(m_formation, nullptr));
}

// BenchRange starts behind the line-up, LineUpRange stops at its end, and other values give the
// whole formation. Empty places are squeezed out, so an index in the result is not a position.
void CPlayer::GetDeckHeroes(std::vector<CHero *> &heroes, int range) const {
    const int first = range == BenchRange ? kLineUpSize : 0;
    const int end = range == LineUpRange ? kLineUpSize : kFormationSize;
    heroes.assign(m_formation.begin() + first, m_formation.begin() + end);
    std::erase(heroes, nullptr);
}

int CPlayer::GetCaptainHeroID() const {
    return m_formation[0] ? m_formation[0]->GetID() : 0;
}

// Added up in 64 bits, since the values of a full formation together may exceed an int.
int CPlayer::GetDeckBattleValue() const {
    std::int64_t value = 0;
    for (const CHero *hero : m_formation)
        value += hero ? wholeOf(hero->GetHeroBattleValue()) : 0;
    return fit<int>(value);
}

// Works in two passes: first the received passives are cleared for the whole formation, then the
// heroes give theirs to the line-up. In a single pass, clearing a later hero would wipe what an
// earlier one had just given him.
void CPlayer::CalcDeckPassiveSkills() const {
    std::vector<CHero *> lineUp;
    GetDeckHeroes(lineUp, LineUpRange);
    for (CHero *hero : m_formation) // also the bench, which gives and doesn't receive
        if (hero)
            hero->ClearReceivedPassives();
    for (const CHero *hero : m_formation)
        if (hero)
            hero->CalcPassiveSkillForDeck(lineUp);
}

CHero *CPlayer::GetHeroByUniqueCode(std::uint64_t uniqueCode) const {
    return static_cast<CHero *>(GetGameObject(uniqueCode, HeroObject));
}

// Empty places leave no gap: three heroes send three values. With wait set, a successful send
// blocks the calling thread for a second.
void CPlayer::SendHeroBattleValue(bool wait) const {
    if (!g_bInGame)
        return;
    std::vector<std::int32_t> values;
    for (const CHero *hero : std::span(m_formation).first(m_formation.size() - 1)) // the server knows 17 places
        if (hero)
            values.push_back(wholeOf(hero->GetHeroBattleValue()));
    if (SendRequest(kHeroBattleValues, values) && wait) {
        CCLog("send hero battle_val to server, and sleep 1 s ...");
        sleepMs(1000);
    }
}

// Puts the first waiting hero on the first empty place of the line-up while fewer than five stand
// in the whole formation, bench included. With heroes on 0 and 1 and three waiting, the first goes
// to 2. The other two are not placed, as the list is emptied in either case and the batch ends.
void CPlayer::AutoPutHeroOnDeck() {
    constexpr int kFewHeroes = 5;
    const auto lineUp = std::span(m_formation).first(kLineUpSize);
    const auto place = std::ranges::find(lineUp, nullptr);
    if (!m_waitingHeroes.empty() && GetDeckHeroNum() < kFewHeroes && place != lineUp.end()) {
        CHero *hero = m_waitingHeroes.front();
        const int position = static_cast<int>(place - lineUp.begin());
        hero->SetHeroPos(position, true);
        *place = hero;
        SendRequestAndApply(kPlaceHero, static_cast<std::uint8_t>(position), hero->GetUniqueCode());
        CPlayerObserver::tell(&CPlayerObserver::onHeroPutOnDeck, position, *hero);
    }
    ClearWaitingHeroes();
}

// --- Equipment and items

CEquip *CPlayer::AddEquip(std::unique_ptr<CEquip> equip) {
    return static_cast<CEquip *>(AddGameObject(std::move(equip)));
}

bool CPlayer::DestoryEquip(std::uint64_t uniqueCode) {
    // The hero who wears it is detached first. The selection loses its equipment but keeps its
    // hero, unlike in DestoryHero, which resets it whole.
    if (CEquip *equip = GetEquipByUniqueCode(uniqueCode)) {
        equip->SetOwner(nullptr);
        if (g_EquipDeckInfo.equip == equip)
            g_EquipDeckInfo.equip = nullptr;
    }
    return DestoryGameObject(uniqueCode, EquipObject);
}

// The level's limit plus the slots that InitPlayerData added up from the bag enlargements.
int CPlayer::GetEquipNumLimt() const {
    return m_levelRow->equipLimit + m_extraEquipSlots;
}

CEquip *CPlayer::GetEquipByUniqueCode(std::uint64_t uniqueCode) const {
    return static_cast<CEquip *>(GetGameObject(uniqueCode, EquipObject));
}

CItem *CPlayer::GetItemByUniqueCode(std::uint64_t uniqueCode) const {
    return static_cast<CItem *>(GetGameObject(uniqueCode, ItemObject));
}

CItem *CPlayer::AddItem(std::unique_ptr<CItem> item) {
    return static_cast<CItem *>(AddGameObject(std::move(item)));
}

bool CPlayer::DestoryItem(std::uint64_t uniqueCode) {
    return DestoryGameObject(uniqueCode, ItemObject);
}

// --- Fragments

static int debrisTypeOf(int kind) {
    // Turns an award kind into an index of m_debris; -1 means no fragment and must be caught
    // before indexing.
    return kind == GameNet::AwardHeroDebris ? HeroDebris : kind == GameNet::AwardEquipDebris ? EquipDebris : -1;
}

// Takes ownership; a fragment of another kind is freed without being stored.
void CPlayer::AddDebris(std::unique_ptr<CDebrisItem> debris) {
    const int type = debrisTypeOf(debris->GetDebrisType());
    if (type == -1)
        return;
    m_debris[type].push_back(std::move(debris));
    OnDebrisChanged();
}

// Finds the fragment by address, so the caller's pointer is dead afterwards. Removing one leaves
// the others in order, and they needn't be sorted again. A pointer found in neither list is
// reported.
void CPlayer::DestoryOneDebris(const CDebrisItem *debris) {
    const auto isIt = [debris](const auto &owned) { return owned.get() == debris; };
    for (DebrisList &list : m_debris)
        if (std::erase_if(list, isIt) > 0)
            return;
    logAssert();
}

// The key is worked out once for each fragment rather than at each comparison. The pointers move
// out into pairs and back into the same list, whose size doesn't change. Equal keys keep their
// order: 5, 2, 5 becomes 2, then the first 5, then the second.
void CPlayer::sortDebris() {
    for (DebrisList &list : m_debris) {
        std::vector<std::pair<std::int64_t, std::unique_ptr<CDebrisItem>>> keyed;
        for (auto &debris : list)
            keyed.emplace_back(debris->GetDebrisSortKey(), std::move(debris));
        std::ranges::stable_sort(keyed, {}, [](const auto &entry) { return entry.first; });
        std::ranges::transform(keyed, list.begin(), [](auto &entry) { return std::move(entry.second); });
    }
    m_isDebrisSorted = true;
}

// Sorts on demand, so adding many fragments in a row costs one sort at the next look. The result
// is a reference to the living list and changes with it.
const CPlayer::DebrisList &CPlayer::GetDebrisInContainerByType(int type) {
    static const DebrisList kNone;
    if (type != HeroDebris && type != EquipDebris) {
        logAssert();
        return kNone;
    }
    if (!m_isDebrisSorted)
        sortDebris();
    return m_debris[type];
}

// Hero fragments are kept under the primitive ID, so the ID of a later form is translated first
// and finds the same fragment. Equipment is compared by its own ID. A hero ID without a table row
// gives null.
CDebrisItem *CPlayer::GetDebrisById(int kind, int id) const {
    const int type = debrisTypeOf(kind);
    const SHeroBaseData *hero = type == HeroDebris ? tables().GetBaseHeroData(id) : nullptr;
    if (type == -1 || (type == HeroDebris && !hero))
        return nullptr;
    const auto isIt = [&](const auto &debris) {
        return type == HeroDebris ? debris->GetDebrisHeroBase()->id == hero->GetHeroPrimitiveID()
                                  : debris->GetDebrisEquipBase()->id == id;
    };
    const auto found = std::ranges::find_if(m_debris[type], isIt);
    return found != m_debris[type].end() ? found->get() : nullptr;
}

// Equipment needs room in the bag for the result, so a full bag rules it out at once. Complete
// hero fragments count just while that hero isn't owned.
bool CPlayer::IsDebrisCanCompose(int type) const {
    if ((type != HeroDebris && type != EquipDebris) || (type == EquipDebris && IsEquipBagFull()))
        return false;
    return std::ranges::any_of(m_debris[type], [&](const auto &debris) {
        return debris->IsEnough() && (type == EquipDebris || !GetHeroById(debris->GetDebrisHeroBase()->id));
    });
}

// --- Awards

void CPlayer::ClearWaitingHeroes() {
    // Ends the batch and forgets who was waiting; the heroes themselves stay with the player.
    m_isAwardBatch = false;
    m_waitingHeroes.clear();
}

// During a batch the new hero is also noted for AutoPutHeroOnDeck. The note is a plain pointer,
// which DestoryHero takes out again.
CHero *CPlayer::AddHeroAward(int heroId, std::uint64_t uniqueCode) {
    CHero *hero = AddHero(CHero::CreateHeroByID(heroId, uniqueCode));
    if (hero && m_isAwardBatch)
        m_waitingHeroes.push_back(hero);
    return hero;
}

// An item already owned grows in its pile and keeps its code; uniqueCode serves for a new one. The
// amount may be negative: a pile of 3 and -1 leave 2, while 3 and -3 set the pile to 0 and return
// null. The object still exists then, and DestoryItem is what removes it.
CItem *CPlayer::AddItemAward(int itemId, std::uint64_t uniqueCode, int amount) {
    CItem *item = GetItemInBagById(itemId);
    const std::int64_t count = std::int64_t{item ? item->GetPileNum() : 0} + amount;
    if (!item && count > 0)
        item = AddItem(CItem::CreateItemByID(itemId, uniqueCode));
    if (!item)
        return nullptr;
    item->SetPileNum(fit<std::uint16_t>(count));
    return count > 0 ? item : nullptr;
}

// --- Friends

CFriend *CPlayer::AddFriend(std::unique_ptr<CFriend> newFriend) {
    return static_cast<CFriend *>(AddGameObject(std::move(newFriend)));
}

bool CPlayer::DestoryFriend(std::uint64_t roleId) {
    return DestoryGameObject(roleId, FriendObject);
}

CFriend *CPlayer::GetFriendByUniqueCode(std::uint64_t roleId) const {
    return static_cast<CFriend *>(GetGameObject(roleId, FriendObject));
}

// Being found isn't enough, because the same map also holds people who are not friends, such as
// followers.
bool CPlayer::isFriend(std::uint64_t roleId) const {
    const CFriend *someone = GetFriendByUniqueCode(roleId);
    return someone && someone->IsClose();
}

int CPlayer::GetFriendNum() const {
    std::vector<CFriend *> friends;
    GetFriendInBag(friends, CFriend::Friends);
    return int(friends.size());
}

int CPlayer::GetFriendsNumLimt() const {
    return m_levelRow->friendsLimit;
}

// When no more gifts can be taken today's waiting ones are no reason for a tip, so their bit is
// removed from the mask before the bag is asked.
bool CPlayer::HasFriendTip(int mask) const {
    const bool mayTake = GetGiveFriendTiliTimes(FromFriends) > 0;
    return m_bag.HasFriendTip(mayTake ? mask : mask & ~CFriend::WithWaitingGift);
}

bool CPlayer::HasFriendRedPoint() const {
    return HasFriendTip(CFriend::Followers | CFriend::WithNewMessage | CFriend::WithWaitingGift);
}

// The level's limit less the gifts already counted: 10 allowed and 4 used leave 6. The difference
// is taken in 64 bits, as it may be negative when more are counted than the level allows.
int CPlayer::GetGiveFriendTiliTimes(int kind) const {
    if (kind != ToFriends && kind != FromFriends)
        return 0;
    return fit<std::uint8_t>(std::int64_t{m_levelRow->giftLimits[kind]} - m_record.staminaGifts[kind]);
}

// Raises the used count, which lowers what is left. An unknown kind has 0 left, so this check also
// keeps it from being used as an index.
void CPlayer::DecGiveFriendTiliTimes(int kind) {
    if (GetGiveFriendTiliTimes(kind) > 0)
        m_record.staminaGifts[kind] = sum(m_record.staminaGifts[kind], 1);
}

// --- The alliance

void CPlayer::SetPlayerExtData(const GameNet::SSAllianceData *record) {
    // Name and notice get a closing zero for the same reason as the player's name.
    m_alliance = *record;
    *std::rbegin(m_alliance.name) = '\0';
    *std::rbegin(m_alliance.notice) = '\0';
    SetAllianceId(m_alliance.id);
}

bool CPlayer::IsAllianceLvlLimt() const {
    return m_alliance.level == tables().GetMaxAllianceLvl();
}

// A box opens once: its flag must still be unset and the alliance's points must reach its
// threshold, equality included.
bool CPlayer::CanOpenAllianceBox(int box) const {
    return !GetAllianceBoxFlag(box) && m_alliance.points >= PointsForAllianceBox(box);
}

bool CPlayer::HasAllianceBoxToOpen() const {
    return CanOpenAllianceBox(0) || CanOpenAllianceBox(1) || CanOpenAllianceBox(2);
}

// The player's own entry is also kept in m_ownMember, for quick questions about his position. It
// is recognised by the role ID, so the player's record has to be there before the members arrive.
CAllianceMember *CPlayer::AddAllianceMember(std::unique_ptr<CAllianceMember> member) {
    auto *added = static_cast<CAllianceMember *>(AddGameObject(std::move(member)));
    if (added && added->GetUniqueCode() == GetRoleId())
        m_ownMember = added;
    return added;
}

// The shortcut is dropped before the entry is freed, or hasAlliancePosition would read a dead
// object.
bool CPlayer::DestoryAllianceMember(std::uint64_t roleId) {
    if (m_ownMember && m_ownMember->GetUniqueCode() == roleId)
        m_ownMember = nullptr;
    return DestoryGameObject(roleId, AllianceMemberObject);
}

// Used when there is no alliance any more: the ID becomes 0, and m_ownMember is cleared before its
// object goes with the others.
void CPlayer::ClearAllianceMembers() {
    SetAllianceId(0);
    m_ownMember = nullptr;
    releaseObjects(AllianceMemberObject);
}

CAllianceMember *CPlayer::GetAllianceMemberByUniqueCode(std::uint64_t roleId) const {
    return static_cast<CAllianceMember *>(GetGameObject(roleId, AllianceMemberObject));
}

// False for any position until the player's own entry has been added.
bool CPlayer::hasAlliancePosition(EGuildPosition position) const {
    return m_ownMember && m_ownMember->GetMemberData()->position == position;
}

} // namespace Dunmarrow::Data
