/*
 * Adds letters to the mail box and, when the player arrives, sends the whole box in pages,
 * received letters included, each as a record of 257 bytes.
 */
#include "standin/letters/Letters.h"

#include "standin/Player.h"
#include "standin/Replies.h"

namespace standin {

void Letters::add(std::int64_t now, const std::string &title, const std::string &text,
                  const std::vector<Reward> &rewards) {
    // The id is the letter's place counted from 1. Ids stay unique as long as no letter is taken
    // out of the list.
    all.push_back({all.size() + 1, title, text, rewards, now, false});
}

static Payload letterRecord(const Letters::Letter &letter) {
    Payload record(257);
    record.u64(letter.id).at(32).text(letter.title, 50).text(letter.text, 100);
    for (const Reward &reward : letter.rewards)
        record.u8(reward.kind).u16(reward.id).i32(reward.count);
    record.at(252).i32(letter.time).u8(letter.isReceived);
    return record;
}

static void sendLetters(Session &session) {
    std::vector<Payload> records;
    for (const Letters::Letter &letter : session.player().part<Letters>().all)
        records.push_back(letterRecord(letter));
    inPages(records, [&](const std::string &page, int count, bool isLast) {
        session.send(2, 12, Payload().u8(isLast).u16(count).bytes(page));
    });
}

static const Arrival s_arrival(sendLetters);

} // namespace standin
