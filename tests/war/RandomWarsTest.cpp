// Wars between decks that are put together by chance, of every kind of skill, target and buff.

#include "platform/Chance.h"
#include "tests/war/Field.h"

#include <map>

namespace Dunmarrow::Battle {

using platform::Chance::below;

class RandomWars : public Field {
protected:
    // Draws from the same stream of chances as the war itself, so the number and order of draws
    // are part of what a seed stands for.
    static float between(float least, float most) { return least + (most - least) * platform::Chance::fraction(); }

    // Healing stays below what hits do, or a war might rightly go on for ever.
    static Skill anySkill(bool mayHeal) {
        const bool heals = mayHeal && below(6) == 0;
        const auto kind = BuffKind(below(BuffKindCount));
        // Kinds that count in points get 1 to 20, the others a share of 0.05 to 0.5. The
        // comparisons lean on the order of BuffKind.
        const bool isAmount = kind <= Buff_RageVary || kind == Buff_CallGhost_Inc || kind == Buff_HurtHP_Inc;
        const bool isNegative = kind <= Buff_AttackSpeedVary && below(2) == 0;
        // Targets are ranges of TargetKind: five from TargetSelf on for healing, six from
        // TargetEnemyCaptain on for hits. The buff may go to any target, so a skill can also
        // strengthen enemies.
        return {.kind = heals ? Skill::Heals : Skill::Hits,
                .target = TargetKind(heals ? TargetSelf + below(5) : TargetEnemyCaptain + below(6)),
                .value = between(10, 80),
                .hits = 1 + below(3),
                .chant = below(3) == 0 ? between(0.1f, 2) : 0,
                .coolDown = between(2, 8),
                .buff = kind,
                .buffTarget = TargetKind(below(TargetKindCount)),
                .buffValue = (isAmount ? between(1, 20) : between(0.05f, 0.5f)) * (isNegative ? -1 : 1),
                .buffTime = between(0.1f, 1.5f)};
    }

    static Fighters anyDeck(int most) {
        Fighters deck(1 + below(most));
        for (Fighter &fighter : deck)
            fighter = {.life = between(300, 2000),
                       .attack = between(100, 200),
                       .defence = between(0, 50),
                       .interval = between(0.5f, 2),
                       .race = 1 + below(3),
                       .critical = between(0, 0.4f),
                       .block = between(0, 0.4f),
                       .blockShare = 0.3f,
                       .energyPerSecond = 50 + below(100),
                       .killEnergy = below(200),
                       .startEnergy = below(1000),
                       .blow = anySkill(false),
                       .small = anySkill(true),
                       .ultimate = anySkill(true)};
        return deck;
    }

    void setUp(unsigned seed) {
        signIn();
        // Has to follow signIn, which seeds with 1 and resets the tap state.
        platform::Chance::seed(seed);
        data.setTapState(AutoControl);
        stage.grade = Grade(below(4));
        lineUp(anyDeck(11));
        // Six seeds in a row cover each mix of bench and opponent: 2 has the bench alone, 3 the
        // opponent alone, 6 both and 1 neither. An opponent's deck of more than 11 fills his own
        // bench, and challenging him replaces the tap state above.
        if (seed % 2 == 0)
            bench(anyDeck(7));
        if (seed % 3 == 0)
            opponent(anyDeck(17));
        else
            waves({anyDeck(11), anyDeck(11)});
        war.InitWar();
    }

    // False for a war that doesn't end.
    bool fight() {
        // A frame lasts 1/30 s on average, so 18000 of them are about ten minutes.
        constexpr int kTenMinutes = 600 * 30;
        const int resultsBefore = stage.resultsShown;
        for (int frame = 0; frame < kTenMinutes && stage.resultsShown == resultsBefore; ++frame)
            stage.frame(between(1 / 60.0f, 1 / 20.0f));
        // resultsShown goes on counting from war to war, hence the comparison. Running out of
        // frames and a result told twice both give false.
        return stage.resultsShown == resultsBefore + 1;
    }
};

TEST_F(RandomWars, TheSameSeedGivesTheSameWar) {
    std::vector<Chronicle::Lines> wars;
    // The war of seed 5 lies between the two of seed 4, so anything it left behind would show as a
    // difference.
    for (const unsigned seed : {4, 5, 4}) {
        setUp(seed);
        ASSERT_TRUE(fight());
        wars.push_back(chronicle.take());
    }
    EXPECT_TRUE(wars[0] == wars[2]);
    EXPECT_FALSE(wars[0] == wars[1]);
}

// The books are kept from the events alone. Healing may be cut short by full life or an injury, so life that was healed
// lies between two bounds; without healing they are one.
TEST_F(RandomWars, AllEndAndEveryFightersLifeAddsUp) {
    struct Account {
        int whole = 0, damage = 0, healing = 0;
        bool hasDied = false;
    };
    int victories = 0, exactAccounts = 0;
    for (unsigned seed = 1; seed <= 200; ++seed) {
        SCOPED_TRACE(seed);
        std::map<int, Account> books;
        const auto close = [&](int position) {
            const Account &account = books[position];
            // Someone who entered with 1000, took 300 and was healed by 100 must have between 700
            // and 800.
            const int left = at(position).GetHp() + at(position).GetShield();
            EXPECT_GE(left, account.whole - account.damage) << position;
            EXPECT_LE(left, account.whole - account.damage + account.healing) << position;
            EXPECT_LE(at(position).GetHp(), at(position).GetMaxHp());
            EXPECT_EQ(at(position).IsAlive(), at(position).GetHp() > 0);
            exactAccounts += account.healing == 0;
        };
        chronicle.listener = [&](const strBaseEvent &event) {
            if (event.getEventType() == FighterEnterEvent) {
                const int position = static_cast<const strFighterEnterEvent &>(event).position;
                // A reserve who takes over a position opens a new account there, so a second death
                // at that position is no error.
                books[position] = {at(position).GetMaxHp() + at(position).GetShield()};
            } else if (event.getEventType() == DamageEvent) {
                const auto &hit = static_cast<const strDamageEvent &>(event);
                // A hit that reaches a fighter already dead costs no life.
                books[hit.target].damage += at(hit.target).IsAlive() ? hit.damage : 0;
            } else if (event.getEventType() == NumberEvent) {
                // Poison sends a number from nobody and no damage event. Other numbers with an
                // attacker are left out, or those hits would count twice.
                const auto &number = static_cast<const strNumberEvent &>(event);
                if (number.kind == HealNumber)
                    books[number.target].healing += number.value;
                else if (number.attacker == kNobody)
                    books[number.target].damage += number.value;
            } else if (event.getEventType() == DeathEvent) {
                const int position = static_cast<const strDeathEvent &>(event).position;
                EXPECT_FALSE(std::exchange(books[position].hasDied, true));
                close(position);
            }
        };
        setUp(seed);
        ASSERT_TRUE(fight());
        const int losers = war.getWarSuccessFlag() ? -1 : 1;
        for (const auto &[position, account] : books) {
            // The product is negative for positions on the winning side; whoever stood last at
            // each of the others must have died.
            EXPECT_TRUE(position * losers < 0 || account.hasDied) << position;
            if (account.hasDied)
                continue;
            // Zero time applies hits that were told but not yet taken off the life, without
            // letting anything new begin to count down.
            at(position).Update(0); // the hits of the last frame
            close(position);
        }
        victories += war.getWarSuccessFlag();
    }
    // Both outcomes must be common, and many accounts free of healing, or the checks above would
    // prove little.
    EXPECT_THAT(victories, testing::AllOf(testing::Gt(20), testing::Lt(180)));
    EXPECT_GT(exactAccounts, 500);
}

} // namespace Dunmarrow::Battle
