#pragma once

#include "standin/Replies.h"
#include "standin/letters/Letters.h"
#include "standin/signin/SignIn.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <optional>

namespace standin {

inline void PrintTo(MessageName name, std::ostream *stream) {
    *stream << name.type << "/" << name.id;
}

inline void PrintTo(Refusal refusal, std::ostream *stream) {
    *stream << "refusal " << int(refusal);
}

// What the server has said.
struct Answers {
    std::vector<Player::Told> all;

    std::vector<MessageName> names() const {
        std::vector<MessageName> names;
        for (const Player::Told &told : all)
            names.push_back(told.name);
        return names;
    }
    bool has(MessageName name) const { return std::ranges::count(all, name, &Player::Told::name) > 0; }
    Refusal refusal() const { return has(kServerError) ? Refusal((*this)[kServerError].i32()) : Refusal::None; }

    // The last message of that name, to be read while these answers live.
    Fields operator[](MessageName name) const {
        for (auto told = all.rbegin(); told != all.rend(); ++told)
            if (told->name == name)
                return Fields(told->payload.str());
        throw std::out_of_range("the server hasn't said " + testing::PrintToString(name));
    }
};

// A player who has just signed in, and the game server's rules without a client or a socket. The clock stands at a
// local noon, and chance has its seed.
//     TEST_F(Prayers, comeOnceADay) {
//         EXPECT_EQ(ask(kClaimPrayer, Payload().u8(0))[kClaimPrayer].i32(), 50);
//         EXPECT_EQ(ask(kClaimPrayer, Payload().u8(0)).refusal(), Refusal::PrayedAlready);
//         nextDay();
//         …
class RuleStage : public testing::Test {
protected:
    explicit RuleStage(Start start = Start::veteran) { beginAs(start); }

    // With another role, in place of the one before.
    Answers beginAs(Start start) {
        m_seat = {"mara", 1, m_folder.path() + std::to_string(++m_roles) + ".json"};
        m_player.emplace(m_seat, m_clock, 1);
        m_player->act([start](Player &player) { makeRole(player, "Mara", 0, start); });
        return signInAnew();
    }

    Player &player() { return *m_player; }
    template <class Part>
    Part &part() { // until the next sign-in
        return m_player->part<Part>();
    }

    Answers ask(MessageName name, const Payload &request = Payload()) {
        const Reply *reply = Replies::find(name);
        if (!reply || !reply->rule)
            throw std::out_of_range("no rule for " + testing::PrintToString(name));
        follow(reply->rule, player(), Fields(request.str()));
        return answers();
    }
    Answers gm(const std::string &command) { return ask(kGmCommand, Payload().bytes("/gm " + command).u8(0)); }
    Answers act(const Player::Action &what) { // as a rule would
        player().act(what);
        return answers();
    }

    Answers wait(double seconds) {
        m_clock.advance(seconds);
        player().passTime();
        return answers();
    }
    // He is read from his file again, so what isn't remembered is gone.
    Answers signInAnew(int secondsAway = 0) {
        player().save();
        m_clock.advance(secondsAway);
        m_player.emplace(m_seat, m_clock, 1);
        return act(loadPlayer);
    }
    Answers nextDay() { return signInAnew(kDay); }

    // The player record as it is now, from an offset on.
    Fields record(int offset) {
        m_record = Payload(753);
        RecordFields::run(player(), m_record);
        return Fields(m_record.str()).skip(offset);
    }

    // What each letter with that title has brought him.
    std::vector<Rewards> lettersOf(const std::string &title) {
        std::vector<Rewards> rewards;
        for (const Letter &letter : part<Letters>().all)
            if (letter.title == title)
                rewards.push_back(letter.rewards);
        return rewards;
    }

private:
    Answers answers() { return {player().takeMessages()}; }

    static Moment noon() { // of the tenth of a month without a change of the clocks
        std::tm local{.tm_hour = 12, .tm_mday = 10, .tm_mon = 5, .tm_year = 2030 - 1900, .tm_isdst = -1};
        return std::mktime(&local);
    }

    TemporaryFolder m_folder;
    Clock m_clock{noon()};
    int m_roles = 0;
    Player::Seat m_seat;
    std::optional<Player> m_player;
    Payload m_record;
};

} // namespace standin
