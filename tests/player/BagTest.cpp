/*
 * Fills the bag of a signed-in player and checks the lists, searches and counts it gives back.
 * addHero and addEquip number what they make from one counter, lastCode, and codes() turns a list
 * into those numbers, so an expected 3 means the third thing added. What a list holds and its
 * order depend partly on its arguments and partly on globals such as g_HeroSortType and
 * g_EquipDeckInfo, which have to be set before the call.
 */
#include "tests/player/World.h"

#include "Classes/Data/Player/ListSelections.h"

using namespace Dunmarrow;
using namespace Dunmarrow::Data;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {
class Bag : public SignedIn {
protected:
    template <class Object>
    static std::vector<std::uint64_t> codes(const std::vector<Object *> &objects) {
        std::vector<std::uint64_t> all;
        for (const Object *object : objects)
            all.push_back(object->GetUniqueCode());
        return all;
    }
};
} // namespace

TEST_F(Bag, GivesFreeNumbersAgainOldestFirst) {
    const GameNet::SSCEquip record{.id = 301};
    // The bag is given bare pointers and the vector owns the pieces. It is declared first, so it
    // outlives the bag.
    std::vector<std::unique_ptr<CEquip>> equips;
    CBag bag;
    const auto add = [&] {
        equips.push_back(CEquip::CreateEquip(&record));
        bag.AddObject(equips.back().get());
        return equips.back()->GetIndex();
    };
    // Makes 201 pieces with the indexes 0 to 200, so that equips[n] has index n below.
    while (add() < 200)
        ;
    bag.RemoveObject(equips[5].get());
    bag.RemoveObject(equips[2].get());
    // Removing a piece twice must not free its number twice, or the third add() below would give 2
    // again instead of 201.
    bag.RemoveObject(equips[2].get());
    EXPECT_FALSE(bag.GetEquipInBagByIdx(5));
    EXPECT_EQ(add(), 5);
    EXPECT_EQ(add(), 2);
    EXPECT_EQ(add(), 201);
    EXPECT_EQ(bag.GetEquipInBagByIdx(200), equips[200].get());
    // Just outside the numbers in use on both sides: the last one given is 201.
    EXPECT_FALSE(bag.GetEquipInBagByIdx(-1));
    EXPECT_FALSE(bag.GetEquipInBagByIdx(202));
}

TEST_F(Bag, RefusesACodeThatIsThere) {
    CEquip *first = addEquip(301);
    // Turns the counter back, so the next piece asks for code 1, which the first one has. The
    // refused piece comes back as null.
    lastCode -= 1;
    EXPECT_FALSE(addEquip(302));
    EXPECT_EQ(player.GetEquipByUniqueCode(1), first);
    lastCode -= 1;
    EXPECT_TRUE(addHero(10101)) << "another kind of thing";
    EXPECT_FALSE(player.DestoryEquip(77));
}

TEST_F(Bag, ListsHeroes) {
    addHero(10101, 1, 0);  // strong, the captain
    addHero(10301);        // weak
    addHero(10201);        // strong
    addHero(10401, 1, 12); // weak, on the bench
    const auto list = [&](int sortType) {
        g_HeroSortType = sortType;
        std::vector<CHero *> heroes;
        player.GetHeroInBag(heroes, true);
        return codes(heroes);
    };
    // Heroes with a place in the team stand last in both orders, the captain behind the bench.
    // Among the others, 5 puts the weak first and 6 the strong.
    EXPECT_THAT(list(5), ElementsAre(2, 3, 4, 1));
    EXPECT_THAT(list(6), ElementsAre(3, 2, 4, 1));
    std::vector<CHero *> heroes;
    // Without sorting, the heroes stay in the order they were added.
    player.GetHeroInBag(heroes, false);
    EXPECT_THAT(codes(heroes), ElementsAre(1, 2, 3, 4));
}

TEST_F(Bag, ListsEquipment) {
    addEquip(304);       // 1, worn below
    addEquip(302, 2);    // 2
    addEquip(301, 0, 2); // 3
    addEquip(301, 5, 0); // 4
    addEquip(311, 5, 0); // 5, as good as the one before
    addEquip(303);       // 6
    player.GetEquipByUniqueCode(1)->SetOwner(addHero(10101));
    std::vector<CEquip *> equips;
    player.getEquipInBag(equips);
    // Slot 1 comes first, and within it level 5 goes before level 0 with two refinements. 4 and 5
    // are equal here and keep the order they were added in.
    EXPECT_THAT(codes(equips), ElementsAre(4, 5, 3, 2, 6, 1)) << "worn ones last";
    // Narrows getEquipInBag to one slot. The calls for quality below take no notice of it. Each
    // call replaces what the vector held.
    g_EquipDeckInfo.slot = 1;
    player.getEquipInBag(equips);
    EXPECT_THAT(codes(equips), ElementsAre(4, 5, 3));
    player.GetEquipNotUseInBagForQuality(equips, {2, 35});
    EXPECT_THAT(codes(equips), ElementsAre(2, 6));
    // No qualities given means no narrowing, but the worn piece 1 is left out all the same.
    player.GetEquipNotUseInBagForQuality(equips, {});
    EXPECT_THAT(codes(equips), ElementsAre(4, 5, 3, 2, 6));

    EXPECT_EQ(player.getFirstEquipForTypeInBag(EquipPos(1))->GetUniqueCode(), 5u) << "311 is worth more than 301";
    EXPECT_FALSE(player.getFirstEquipForTypeInBag(EquipPos(4))) << "worn";
    EXPECT_EQ(player.getFirstEquipForTypeInBag(EquipAnyPos)->GetUniqueCode(), 6u);
}

TEST_F(Bag, ListsItems) {
    // Each item gets its id as its unique code too, so the codes below can be read as ids.
    for (const int id : {502, 503, 501})
        player.AddItemAward(id, id, 1);
    std::vector<CItem *> items;
    player.getItemInBag(items);
    EXPECT_THAT(codes(items), ElementsAre(501, 503, 502)) << "what can be used stands last";
    EXPECT_EQ(player.GetItemInBagByIdx(items[0]->GetIndex()), items[0]);
}

TEST_F(Bag, CountsForAchievements) {
    addHero(10101, 5, -1, 2);
    addHero(10201, 3, -1, 1);
    addEquip(302, 0, 1);
    addEquip(304, 0, 3);
    // The threshold itself counts. Kind 13 goes by the second number given to addHero, here 5 and
    // 3: a threshold of 3 counts both heroes, 4 only one. Kind 8 goes by the last number given to
    // addEquip, 1 and 3: 1 counts both pieces, 2 only one. A kind that is not known, like 16,
    // gives 0.
    struct {
        int kind, threshold, count;
    } const cases[] = {{11, 1, 2}, {11, 2, 0}, {12, 2, 1}, {13, 3, 2}, {13, 4, 1}, {14, 1, 0},
                       {14, 0, 2}, {8, 2, 1},  {8, 1, 2},  {9, 3, 1},  {9, 2, 2},  {16, 0, 0}};
    for (const auto &[kind, threshold, count] : cases)
        EXPECT_EQ(player.GetAchieveProgress(kind, threshold), count) << kind << " " << threshold;
}

TEST_F(Bag, ListsFriendsAndFollowers) {
    const auto add = [&](int id, int tag, bool canGive, int gift, bool hasMessage) {
        GameNet::SSCFriendData data{.roleId = std::uint64_t(id)};
        std::memset(data.name, 'a' + id, sizeof(data.name)); // no zero at its end
        data.staminaGift = std::uint8_t(gift);
        auto someone = CFriend::CreateFriend(&data);
        someone->SetFriendTag(tag);
        someone->SetGiveTiLiFlag(canGive);
        someone->SetNewMessageTag(hasMessage);
        return player.AddFriend(std::move(someone));
    };
    add(0, 0, true, 1, false);
    add(1, 0, false, 2, true);
    add(2, 1, true, 1, true);
    add(3, 0, true, 0, false);
    // The one with tag 1 is a follower and is not counted as a friend.
    EXPECT_EQ(player.GetFriendNum(), 3);
    EXPECT_TRUE(player.HasFriendRedPoint());

    std::vector<CFriend *> friends;
    const auto list = [&](int selection) {
        player.GetFriendInBag(friends, selection);
        return codes(friends);
    };
    // 1 stands before 0 although it was added later, while 0 and 3 keep their order. The follower
    // appears under selection 2 alone.
    EXPECT_THAT(list(4), ElementsAre(1, 0, 3));
    EXPECT_THAT(list(6), ElementsAre(1, 0, 3));
    EXPECT_THAT(list(2), ElementsAre(2));
    // Leaves out 3, whose gift is 0.
    EXPECT_THAT(list(16), ElementsAre(1, 0));
    EXPECT_THAT(list(1), ElementsAre(1));
    EXPECT_THAT(list(8), IsEmpty());
    // The tip is on although the list for the same selection is empty, so one can't be worked out
    // from the other.
    EXPECT_TRUE(player.HasFriendTip(8));

    // The names came in without a closing zero, and are still found by exactly 23 letters. Null
    // and empty names find nobody.
    EXPECT_TRUE(player.getFriendsNameInBag(std::string(23, 'b').c_str()));
    EXPECT_FALSE(player.getFriendsNameInBag(std::string(23, 'c').c_str())) << "she only follows";
    EXPECT_FALSE(player.getFriendsNameInBag(""));
    EXPECT_FALSE(player.getFriendsNameInBag(nullptr));

    player.DestoryFriend(2);
    player.DestoryFriend(1);
    EXPECT_EQ(player.GetFriendNum(), 2);
    EXPECT_TRUE(player.HasFriendRedPoint()) << "a gift waits";
    // Gift state 1 is a gift that waits and 2 is one that no longer does. With the message of
    // friend 1 gone as well, nothing is left to point at.
    player.GetFriendByUniqueCode(0)->SetFriendGiveTiLiFlag(2);
    EXPECT_FALSE(player.HasFriendRedPoint());
}

TEST_F(Bag, KeepsWhomTheSearchFinds) {
    GameNet::SSCFriendData data{.roleId = 5};
    data.heroes[0] = {10101, 0, 100};
    data.heroes[1] = {0, 0, 1000}; // an empty place
    data.heroes[10] = {10201, 0, 50};
    player.AddFriend(CFriend::CreateFriend(&data));
    // 100 + 50: a place with hero id 0 adds nothing, whatever value it carries, and counting goes
    // on past it up to place 10.
    EXPECT_EQ(player.GetFriendByUniqueCode(5)->GetFriendBattleVal(), 150);
    addToFriendList(&data);
    EXPECT_EQ(getFriendListNum(), 0) << "a friend already";
    // Adds 6, 7 and 8 and leaves roleId at 9, so the reset below drops these three and keeps only
    // 9.
    for (data.roleId = 6; data.roleId < 9; ++data.roleId)
        addToFriendList(&data);
    EXPECT_EQ(getFriendListItem(2)->GetUniqueCode(), 8u);
    EXPECT_FALSE(getFriendListItem(3));
    resetFriendList(&data);
    EXPECT_EQ(getFriendListNum(), 1);
}

TEST_F(Bag, ListsTheAlliance) {
    GameNet::SSAllianceData alliance{.id = 9};
    std::memset(alliance.name, 'x', sizeof(alliance.name));
    alliance.points = 200;
    player.SetPlayerExtData(&alliance);
    EXPECT_TRUE(player.IsBelongAlliance());
    EXPECT_EQ(std::strlen(player.GetAllianceData()->name), 26u);
    EXPECT_TRUE(player.HasAllianceBoxToOpen());
    // Marks the first box as opened. Only boxes that are both paid for and unopened count.
    player.SetAllianceBoxFlag(true, 0);
    EXPECT_TRUE(player.HasAllianceBoxToOpen()) << "exactly enough for the second";
    player.SetAllianceBoxFlag(true, 1);
    EXPECT_FALSE(player.HasAllianceBoxToOpen()) << "the third asks for 300 points";

    const auto addMember = [&](std::uint64_t id, int position, int donated) {
        GameNet::SSAllianceMemberData member{{.roleId = id}};
        member.position = std::uint8_t(position);
        member.donateValue = donated;
        return player.AddAllianceMember(CAllianceMember::CreateMember(&member));
    };
    addMember(1, GuildLeader, 0);
    // 7000 is the role of the signed-in player, so this entry decides what the player may do.
    addMember(7000, GuildViceLeader, 5);
    addMember(2, GuildMember, 20);
    addMember(3, GuildMember, 10);
    GameNet::SSAllianceApplicantData asks{.roleId = 4};
    player.AddAllianceMember(CAllianceMember::CreateApplicant(&asks));

    std::vector<CAllianceMember *> members;
    player.GetAllianceMemberInBag(members, false);
    // Plain members come first and the leader last. Between the two plain members, the one who
    // donated less, 10 against 20, goes first.
    EXPECT_THAT(codes(members), ElementsAre(3, 2, 7000, 1));
    player.GetAllianceMemberInBag(members, true);
    // Applicants share the container with the members but are listed only when asked for.
    EXPECT_THAT(codes(members), ElementsAre(4));
    EXPECT_EQ(members[0]->GetMemberData()->position, 0);

    EXPECT_EQ(player.GetAllianceMemberSelf()->GetUniqueCode(), 7000u);
    EXPECT_TRUE(player.IsAllianceViceLeader());
    EXPECT_FALSE(player.IsAllianceLeader());
    // The entry that is there must stay as it was: a second record for the same role does not
    // raise the player to leader.
    EXPECT_FALSE(addMember(7000, GuildLeader, 0)) << "there already";
    EXPECT_TRUE(player.IsAllianceViceLeader());
    // Clearing the members also ends the player's own membership.
    player.ClearAllianceMembers();
    EXPECT_FALSE(player.GetAllianceMemberSelf());
    EXPECT_FALSE(player.IsBelongAlliance());
    EXPECT_FALSE(player.GetAllianceMemberByUniqueCode(1));
}
