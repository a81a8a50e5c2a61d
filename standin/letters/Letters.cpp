/*
 * Keeps the player's letters and hands out the gifts in them. sendLetter puts a letter into the
 * box and, if he is in the game, shows it at once; the whole box goes out on his way in. Taking
 * gifts marks a letter as received but leaves it in the box. The gift code and the first letters
 * go through sendLetter too.
 */
#include "standin/letters/Letters.h"

#include "standin/Replies.h"
#include "standin/shared/Awards.h"
#include "standin/shared/Goods.h"

namespace standin {

// A reward takes 1 + 2 + 4 = 7 bytes, so the five of a full letter take 35. They must end before
// byte 252, where the time and the flag fill the last five.
static Payload letterRecord(const Letter &letter) {
    Payload record(257);
    record.u64(letter.id).at(32).text(letter.title, 50).text(letter.text, 100);
    for (const Reward &reward : letter.rewards)
        record.u8(int(reward.kind)).u16(reward.id).i32(reward.count);
    record.at(252).i32(letter.time).u8(letter.isReceived);
    return record;
}

void sendLetter(Player &player, const std::string &title, const std::string &text, const Rewards &rewards) {
    constexpr std::ptrdiff_t kMostRewards = 5;
    Letters &letters = player.part<Letters>();
    auto next = rewards.begin();
    // The loop runs at least once, so a letter without rewards is sent too. Twelve rewards make
    // three letters, of 5, 5 and 2.
    do {
        const auto first = std::exchange(next, next + std::min(kMostRewards, rewards.end() - next));
        letters.all.push_back({++letters.lastId, title, text, {first, next}, player.now()});
        if (player.isInGame())
            player.send(kGiftArrived, letterRecord(letters.all.back()));
    } while (next != rewards.end());
}

static void sendMailBox(Player &player) {
    std::vector<Payload> records;
    for (const Letter &letter : player.part<Letters>().all)
        records.push_back(letterRecord(letter));
    inPages(records, [&](const std::string &page, int count, bool isLast) {
        player.send(kGiftList, Payload().u8(isLast).u16(count).bytes(page));
    });
}

// Like things lie on one heap, so that the gifts of any number of letters fit into one answer.
static void addTo(Rewards &heaps, const Reward &reward) {
    const auto heap = std::ranges::find_if(
        heaps, [&](const Reward &other) { return other.kind == reward.kind && other.id == reward.id; });
    if (heap == heaps.end())
        heaps.push_back(reward);
    else
        heap->count += reward.count;
}

// The request names one letter by its id; a single byte stands for all.
static void takeGifts(Player &player, Fields request) {
    // The length is tried on a copy, so that request still stands at its start when the id is
    // read.
    const bool takesAll = Fields(request).skip(1).isEmpty();
    const std::uint64_t id = takesAll ? 0 : request.u64();
    Rewards gifts;
    bool isAnyOpen = false;
    for (Letter &letter : player.part<Letters>().all) {
        if (letter.isReceived || (!takesAll && letter.id != id))
            continue;
        // The mark keeps a second request from granting the same gifts again.
        letter.isReceived = isAnyOpen = true;
        for (const Reward &reward : letter.rewards)
            addTo(gifts, reward);
    }
    require(isAnyOpen, Refusal::NoSuchLetter);
    player.send(kTakeGift, awardList(grant(player, gifts)));
}

static void redeemCode(Player &player, Fields request) {
    require(request.text(16) == "ENCORE", Refusal::NoSuchCode);
    // The exchange sets the flag and returns its old value. A wrong word is refused before this
    // and does not use up the code.
    require(!std::exchange(player.part<Letters>().isCodeUsed, true), Refusal::CodeUsed);
    sendLetter(player, "Encore", "You kept clapping, so here is some more. Please stop now.",
               {{Kind::Diamonds, 0, 200}, {Kind::Gold, 0, 20000}, {Kind::Item, kButteredBread, 3}});
}

static void writeFirstLetters(Player &player, Start start) {
    if (start == Start::newcomer)
        return;
    sendLetter(player, "First night", "You were on before the soup got cold. Here is your share.",
               {{Kind::Gold, 0, 5000}, {Kind::Item, kButteredBread, 2}});
    // back() is the letter just sent, as its two rewards fit into one. This must come before the
    // next sendLetter.
    player.part<Letters>().all.back().isReceived = start == Start::levelNine;
    sendLetter(player, "From the cloakroom", "You left this here in spring. It was no trouble. It hummed a little.",
               {{Kind::Item, kForgottenParcel, 1}});
    sendLetter(player, "The second half", "It is still being rehearsed. Something for the wait.",
               {{Kind::Diamonds, 0, 100}, {Kind::Item, kYesterdaysStew, 1}, {Kind::Souls, kRusk, 3}});
}

static const RoleBegins s_roleBegins(writeFirstLetters);
static const OnTheWayIn s_onTheWayIn(sendMailBox);
static const Replies s_replies{{kTakeGift, takeGifts}, {kRedeemGiftCode, redeemCode}};

} // namespace standin
