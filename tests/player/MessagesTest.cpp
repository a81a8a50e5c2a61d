/*
 * Checks the messages that the player model sends to the server when heroes, equipment or the
 * formation change. Each test changes the model and compares what sent() collects with payloads
 * built by hand, so order and width of the fields count. Battle values go out only while g_bInGame
 * is set; the other messages here go without it.
 */
#include "tests/network/GameLine.h"
#include "tests/player/World.h"

#include "Classes/Data/Player/PlayState.h"
#include "Classes/NetWork/MessageNames.h"
#include "standin/Payload.h"

using standin::Payload;
using testing::ElementsAre;

namespace {

// What the player model itself tells the server.
class PlayerMessages : public GameLine {
protected:
    PlayerMessages() : player(Dunmarrow::Data::CPlayer::getInstance()) {
        world::load();
        const Dunmarrow::GameNet::_SSCPlayerData record{.level = 5};
        // The player is a single instance shared by the tests, so what the last one left is
        // released before the new record goes in.
        player.ReleaseAllData();
        player.InitPlayerData(&record);
    }
    ~PlayerMessages() override {
        player.ReleaseAllData();
        g_bInGame = false;
    }

    // "type/id " and the payload.
    std::vector<std::string> sent() {
        unit.Step();
        std::vector<std::string> all;
        for (const standin::Message &message : server.requests())
            if (message.type != kHeartbeat.type || message.id != kHeartbeat.id)
                all.push_back(line(message.type, message.id, message.payload));
        return all;
    }
    static std::string line(int type, int id, const std::string &payload) {
        return std::to_string(type) + "/" + std::to_string(id) + " " + payload;
    }

    Dunmarrow::Data::CHero *addHero(int id, std::uint64_t code, int position = -1) {
        Dunmarrow::GameNet::SSCHero hero{.id = std::uint16_t(id), .uniqueCode = code};
        hero.position = std::int16_t(position);
        return player.AddHero(Dunmarrow::Data::CHero::CreateHero(&hero));
    }

    Dunmarrow::Data::CPlayer &player;
};

} // namespace

TEST_F(PlayerMessages, tellWhatTheFormationIsWorth) {
    connect();
    const auto *captain = addHero(10101, 1, 0), *onBench = addHero(10201, 2, 16);
    addHero(10301, 3, 17); // the server doesn't know the last place
    player.SendHeroBattleValue(false);
    g_bInGame = true; // until here nothing was sent
    player.SendHeroBattleValue(false);
    // Each value is cut to an int, and the places follow in ascending order.
    const Payload values = Payload().i32(int(captain->GetHeroBattleValue())).i32(int(onBench->GetHeroBattleValue()));
    EXPECT_THAT(sent(), ElementsAre(line(2, 10, values.str())));
}

TEST_F(PlayerMessages, tellWhoWasPutIntoTheFormation) {
    connect();
    player.BeginAwardBatch();
    // The eight bytes of the code all differ, so a lost half or a swapped order shows in the
    // payload.
    player.AddHeroAward(10101, 0x1122334455667788);
    player.AutoPutHeroOnDeck();
    EXPECT_THAT(sent(), ElementsAre(line(4, 4, Payload().u8(0).u64(0x1122334455667788).str())));
}

TEST_F(PlayerMessages, tellWhichBonusesCount) {
    connect();
    addHero(10201, 2);
    addHero(10301, 3);
    auto *wren = addHero(10101, 1);
    wren->UpdateCollocation();
    // The payload holds the number of heroes, on or off, the bonus and then one code for each
    // hero.
    EXPECT_THAT(sent(), ElementsAre(line(4, 11, Payload().u8(3).u8(1).u16(11).u64(2).u64(3).u64(1).str())));

    auto *fern = addHero(10401, 4);
    std::vector<Dunmarrow::Data::CEquip *> equips;
    for (const int id : {302, 312}) {
        const Dunmarrow::GameNet::SSCEquip equip{std::uint16_t(id), std::uint64_t(id)};
        equips.push_back(player.AddEquip(Dunmarrow::Data::CEquip::CreateEquip(&equip)));
    }
    const auto bonus = [](int isActive, int id) {
        return line(4, 11, Payload().u8(1).u8(isActive).u16(id).u64(4).str());
    };
    equips[0]->SetOwner(fern);
    EXPECT_THAT(sent(), ElementsAre(bonus(1, 41)));
    equips[1]->SetOwner(fern);
    // The second piece replaces bonus 41 by 42, and the old one is switched off before the new one
    // is switched on.
    EXPECT_THAT(sent(), ElementsAre(bonus(0, 41), bonus(1, 42)));
}

TEST_F(PlayerMessages, areNotNeeded) {
    g_bInGame = true;
    for (int i = 0; i < 10000; ++i) // more than can wait
        player.SendHeroBattleValue(false);
    // Even with no manager to send through, the awarded hero must still get a place.
    g_pGameNetManager = nullptr;
    player.SendHeroBattleValue(true);
    player.BeginAwardBatch();
    player.AddHeroAward(10101, 1);
    player.AutoPutHeroOnDeck();
    EXPECT_EQ(player.GetDeckHeroNum(), 1);
}
