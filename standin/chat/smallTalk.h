/*
 * Holds the fixed texts and events from which the talk on the server is made. Chat.cpp passes each
 * list to nextOf with a counter kept for that list; the length comes from the array's type, so
 * entries can be added or removed without a change there. The order in which they are heard is
 * worked out from the day and need not match the order here, so an entry can't count on its
 * neighbour having gone before. Lines and the answers to world and alliance are stored as chat;
 * events and answers to friends are only sent.
 */
#pragma once

// What the other people say, and what happens to them. Chat.cpp gives each its turn.

namespace standin {

// The name is the key by which the speaker is found among others(), so it has to match there
// exactly; the id, gender and level shown with the text come from that entry.
struct Line {
    const char *name, *text;
};

// There are 51 lines, and 51 is 3 times 17, so strides that share 3 or 17 with it are passed over.
// On a day with remainder 2 the stride 3 becomes 4, and the indexes 2, 6 and 10 come first:
// Pebble, Halvin, Nell. Keep a text within 120 bytes, because chatRecord cuts off the rest.
inline constexpr Line kLines[] = {
    {"Bran", "two places left in our alliance"},
    {"Merrow", "has anybody seen my other boot"},
    {"Pebble", "who is up for the attic tonight? I bring soup"},
    {"Osk", "the chandelier moved. it was not me"},
    {"Isolde", "selling nothing, just saying good evening"},
    {"Halvin", "row G again. seat 12 again"},
    {"Perrin", "Hob built me a door. there was no wall"},
    {"Dunya", "Finnock apologised to a trout. twice"},
    {"Thornby", "is the soup meant to look back"},
    {"Wilgar", "lost in the arena to somebody called Nell. she said sorry"},
    {"Nell", "which of these doors growls? asking before I open it"},
    {"Ketterick", "level 11!! nobody told me the stairs go on"},
    {"Bran", "if you wonder what a great strike is: tap when the ring closes. not before. never before"},
    {"Merrow", "found a boot. it is a left one. I have a left one"},
    {"Pebble", "the soup is ready. the soup has been ready for an hour"},
    {"Isolde", "somebody left a violin in my dressing room. it isn't mine, but it knows my name"},
    {"Osk", "the chandelier moved back"},
    {"Perrin", "does anyone need a door"},
    {"Dunya", "my handbook has a page with nothing but hats"},
    {"Halvin", "seat 13 was free today. I sat in 12. one doesn't just change"},
    {"Thornby", "Lady Fenn gave me tea. I can hear colours, but the arm is fine"},
    {"Wilgar", "who do I ask about a moth the size of a curtain? it IS the curtain"},
    {"Nell", "the cloakroom took my coat and gave me a number. the number is warm"},
    {"Ketterick", "can heroes be asked to stand still for a portrait? Rusk can't"},
    {"Bran", "anyone else up to place four in the arena? I was. for a minute"},
    {"Merrow", "offering one left boot for one right boot"},
    {"Pebble", "no, the attic isn't haunted. it's just very well attended"},
    {"Isolde", "the quiz asked me which fruit becomes a raisin. I have thought about it all day"},
    {"Osk", "to whoever applauds in the empty hall at three: thank you, but please stop"},
    {"Perrin", "Hob says the stage holds eleven. he says it looking at Gilt"},
    {"Dunya", "I drew Old Moss on a summon. he brought the garden"},
    {"Halvin", "they are playing the second half first tonight. I prefer it"},
    {"Thornby", "fed the well in our hall. it said thanks. wells don't say thanks"},
    {"Wilgar", "day three of asking the ticket man where the stairs lead. he has sold me a ticket"},
    {"Nell", "I won! against a chair, but I won!"},
    {"Ketterick", "is it normal that my shield looks worried"},
    {"Bran", "energy is back to full, so goodbye, family, it was a nice minute"},
    {"Merrow", "Pebble, there was a sock in the soup. whose sock"},
    {"Pebble", "it isn't a sock. it's a tradition"},
    {"Isolde", "tonight I sing. bring something for your ears"},
    {"Osk", "counted the posters on the stairs. one more than yesterday, and he is looking at me"},
    {"Perrin", "sold the door. now there's a hole where the door was. there still is no wall"},
    {"Dunya", "never play cards with Brother Brine. he says nothing, and he says it so well"},
    {"Halvin", "somebody in row F is wearing a hat. I won't name names. Dunya"},
    {"Thornby", "how do I get a bouquet off a hero? it has bitten him"},
    {"Wilgar", "the big fellow downstairs has more life than I have plans"},
    {"Nell", "somebody sent me energy!! thank you, somebody"},
    {"Ketterick", "went to bed at level 11, woke up at level 11. what am I doing wrong"},
    {"Bran", "remember: donate before supper. the alliance eats at eight"},
    {"Merrow", "the bird has moved out of my boot. it left a note, and the note is rude"},
    {"Pebble", "good night, all. I say that every night and then stay until two"},
};

// Counts from 1, so kVipLevel is 5. The number itself is sent as one byte, so a new type belongs
// at the end; in between it would renumber those behind it.
enum NoticeType { kHeroWon = 1, kPieceWon, kHandbookPage, kPoster, kVipLevel };

// Unlike that of a Line, the name is sent as it stands and isn't looked up among others(). What
// value tells depends on the type: a level for kVipLevel, while the handbook pages here have 0. It
// is sent as u16, so it must lie between 0 and 65535.
struct Luck {
    NoticeType type;
    const char *name;
    int value;
};

// Lines and notices take turns, so one round of these 25 needs about 50 turns; with a pause of 30
// seconds between them that is some 25 minutes.
inline constexpr Luck kLuck[] = {
    {kHeroWon, "Merrow", 10803},  {kPieceWon, "Osk", 1041},       {kHandbookPage, "Isolde", 0},
    {kPoster, "Bran", 20003},     {kVipLevel, "Halvin", 2},       {kHeroWon, "Pebble", 10902},
    {kPieceWon, "Bran", 1063},    {kHeroWon, "Nell", 10101},      {kPieceWon, "Dunya", 1032},
    {kHandbookPage, "Merrow", 0}, {kHeroWon, "Thornby", 10602},   {kVipLevel, "Isolde", 4},
    {kPieceWon, "Pebble", 1054},  {kHeroWon, "Ketterick", 10301}, {kPoster, "Perrin", 20002},
    {kHeroWon, "Bran", 10704},    {kPieceWon, "Wilgar", 1031},    {kHeroWon, "Isolde", 10403},
    {kHandbookPage, "Pebble", 0}, {kPieceWon, "Merrow", 1061},    {kHeroWon, "Dunya", 10502},
    {kVipLevel, "Pebble", 3},     {kPieceWon, "Halvin", 1034},    {kHeroWon, "Wilgar", 10201},
    {kPoster, "Osk", 20002},
};

// What they answer, whatever was said: to everybody, in the alliance, and to a friend.
inline constexpr const char *kWorldAnswers[] = {
    "hear, hear",
    "that is what the owl said too",
    "good evening to you too",
    "ask Mrs. Latch, she knows everything",
    "I was just about to say that",
    "say it again, but slower",
    "you sound like row G",
    "not in front of the chandelier, please",
    "finally somebody says it",
    "I don't know, but I'm for it",
    "happened to me once. the scar has gone, the hat hasn't",
    "there is a hero for that. there is always a hero for that",
};
// The speaker is drawn from the player's fellows independently of the text, so each answer must
// suit any of them. There are nine: on a day with remainder 2 the stride 3 becomes 4, and the
// indexes 2, 6 and 1 come first.
inline constexpr const char *kAllianceAnswers[] = {
    "agreed. who has donated today?",
    "count me in",
    "noted. there are biscuits in the hall",
    "after the interval, then",
    "yes, but not before the soup",
    "I'll bring the lantern",
    "we tried that on Tuesday. it was a good Tuesday",
    "fine with me. somebody wake the others",
    "write it on the board, or it didn't happen",
};
// One counter serves all friends, so two of them written to on the same day don't give the same
// answer until all eleven have been used.
inline constexpr const char *kFriendsAnswers[] = {
    "Good to hear from you! How is the team?",
    "Only if there is soup.",
    "I am in the attic, write slowly.",
    "Send energy and I will think about it.",
    "Ha! I read that twice, and the second time aloud.",
    "Can't talk, there is something on the stairs.",
    "Tomorrow, then. I'll wear the good hat.",
    "You always know what to say. I never do.",
    "I asked my mother. She says no, but she was smiling.",
    "Wait, I have to win something first.",
    "True. Don't tell the others.",
};

} // namespace standin
