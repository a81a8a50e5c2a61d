/*
 * Loads the game's texts from two XML files and looks them up by number, by word or by error code.
 * LoadStrings fills the numbered list and the word map, LoadErrorTips the table of error texts;
 * each empties its own tables first, so a failed load leaves no old texts behind. The texts are
 * copied into CCharBuffer and the tables hold just pointers to them. The loads must run before the
 * look-ups, which until then find nothing: GetString and GetErrorTips give null, GetWord the word
 * itself.
 */
#include "Classes/Common/GameTexts.h"

#include "Classes/Common/CharBuffer.h"
#include "Classes/Common/GameLog.h"
#include "Classes/Common/ResourceUnreadable.h"
#include "engine/base/CCDictionary.h"
#include "engine/base/CCString.h"

#include <algorithm>
#include <array>
#include <map>
#include <string>
#include <vector>

using orvel2d::CCDictionary;
using orvel2d::StrongRef;

// Under these keys stand the texts of the server's error codes, by code.
static constexpr std::array kErrorKeys{"ERROR_NONE",
                                       "ERROR_NONE",
                                       "ERROR_EXCEEDED_SERVER_MAXIMUM",
                                       "ERROR_ACCOUNT_LEN",
                                       "ERROR_ACCOUNT_KICKED",
                                       "ERROR_ACCOUNT_LOGIN_IN_OTHER_PLACE",
                                       "ERROR_MSG_SIZE",
                                       "ERROR_CREATE_CHAR_NAME",
                                       "ERROR_CREATE_CHAR_NAME_LEN",
                                       "ERROR_LOAD_NONEXISTENT",
                                       "ERROR_PLAYER_OFFLINE",
                                       "ERROR_NEW_CHAR",
                                       "ERROR_DEL_CHAR",
                                       "ERROR_SAVE_PLAYER",
                                       "ERROR_CREATECHAR_SAMENAME",
                                       "ERROR_SOCIAL_NOBODY",
                                       "ERROR_ROLE_BE_FREEZE",
                                       "ERROR_INVALID_ACCOUNT",
                                       "ERROR_ACCOUNT_KICKED_BY_GM",
                                       "ERROR_ACCOUNT_REGISTER_EXIST",
                                       "ERROR_ACCOUNT_REGISTER_FORBID",
                                       "ERROR_GM_COMMAND_ERROR",
                                       "ERROR_GOLDCOIN_MONEY_NOTENOUGH",
                                       "ERROR_GEM_MONEY_NOTENOUGH",
                                       "ERROR_NUMMBER_LIMIT",
                                       "ERROR_LEVEL_ERROR",
                                       "ERROR_VIP_LEVEL_ERROR",
                                       "ERROR_HERO_NONEXISTENT",
                                       "ERROR_HERO_EVOLUTION_LEVEL_LIMIT",
                                       "ERROR_HERO_ENHANCE_ERROR",
                                       "ERROR_HERO_ENHANCE_LEVEL_LIMIT",
                                       "ERROR_HERO_BREAK_LEVEL_NOMAX",
                                       "ERROR_HERO_BREAK_EVOLUTION_LEVEL",
                                       "ERROR_HERO_BREAK_LIMIT",
                                       "ERROR_HERO_VICTIM_NONEXISTENT",
                                       "ERROR_HERO_VICTIM_ERROR",
                                       "ERROR_HERO_VICTIM_LINEUP",
                                       "ERROR_HERO_NOLEADER",
                                       "ERROR_HERO_EQUIPED",
                                       "ERROR_HERO_COMPOSE_ERROR",
                                       "ERROR_HERO_GODHEAD_LEVEL_LIMIT",
                                       "ERROR_SKILL_NONEXISTENT",
                                       "ERROR_SKILL_LEVEL_LIMIT",
                                       "ERROR_SKILL_POINT_NOTENOUGH",
                                       "ERROR_ITEM_NONEXISTENT",
                                       "ERROR_ITEM_NUM",
                                       "ERROR_ITEM_USE",
                                       "ERROR_DEBRIS_NOTENOUGH",
                                       "ERROR_FORWARD_TASK_UNFINISH",
                                       "ERROR_BATTLE_UNKONWN",
                                       "ERROR_TASK_COUNT_LIMIT",
                                       "ERROR_BATTLE_TILI_NOT_ENOUGH",
                                       "ERROR_BATTLE_ACTIVITY_NOT_OPEN",
                                       "ERROR_BATTLE_ACTIVITY_CLOSED",
                                       "ERROR_BATTLE_CHALLENGE_LIMIT",
                                       "ERROR_BATTLE_SWEEP_RATE",
                                       "ERROR_BATTLE_NORMAL_FINISH",
                                       "ERROR_SHOP_ITEM_NONEXISTENT",
                                       "ERROR_SHOP_ITEM_NUMBER_LIMIT",
                                       "ERROR_SHOP_BUY_COUNT_LIMIT",
                                       "ERROR_SHOP_RESET_LIMIT",
                                       "ERROR_SHOP_NOT_EXHAUST_COUNT",
                                       "ERROR_SHOP_RESET_UNKONWN",
                                       "ERROR_SHOP_HONOR_NOTENOUGH",
                                       "ERROR_SHOP_PRESTIGE_NOTENOUGH",
                                       "ERROR_SHOP_BATTLEACHIEVEMENT_NOTENOUGH",
                                       "ERROR_SHOP_MONEYPRODUCT_COUNT_LIMIT",
                                       "ERROR_MAIL_NONEXISTENT",
                                       "ERROR_FRIEND_NOT_FIND",
                                       "ERROR_FRIEND_ADD",
                                       "ERROR_FRIEND_ADD_LIMIT",
                                       "ERROR_FRIEND_HAD_ADD",
                                       "ERROR_FRIEND_HAD_APPLY",
                                       "ERROR_FRIEND_OTHER_FRIEND_LIMIT",
                                       "ERROR_FRIEND_GIVEPHYSICAL_TIME",
                                       "ERROR_FRIEND_APPLY_LIMIT",
                                       "ERROR_FRIEND_GIVEPHYSICAL_ERROR",
                                       "ERROR_FRIEND_GIVEPHYSICAL_LIMIT",
                                       "ERROR_FRIEND_RECVPHYSICAL_ERROR",
                                       "ERROR_FRIEND_RECVPHYSICAL_LIMIT",
                                       "ERROR_AWARD_ERROR",
                                       "ERROR_AWARD_ALREADY_RECEIVE",
                                       "ERROR_AWARD_CONDITION",
                                       "ERROR_EQUIP_NONEXISTENT",
                                       "ERROR_EQUIP_BAG_EXPAND_LIMIT",
                                       "ERROR_EQUIP_MOVEFAILE",
                                       "ERROR_EQUIP_ENHANCE_LEVEL_LIMIT",
                                       "ERROR_EQUIP_ENHANCE_ERROR",
                                       "ERROR_EQUIP_EVOLUTION_LEVEL_LIMIT",
                                       "ERROR_EQUIP_EVOLUTION_ERROR",
                                       "ERROR_EQUIP_LOTTERY_FAILE",
                                       "ERROR_EQUIP_COMPOSE_ERROR",
                                       "ERROR_EQUIP_DECOMPOSE_ERROR",
                                       "ERROR_EQUIP_USE",
                                       "ERROR_ACHIEVE_ERROR",
                                       "ERROR_GROWTHPLAN_NOT_OPEN",
                                       "ERROR_MONTHCARD_OVERTIME",
                                       "ERROR_DIVINATION_COUNT_NOTENOUGH",
                                       "ERROR_DIVINATION_TIME_ERROR",
                                       "ERROR_PRAY_TILI_TIME_ERROR",
                                       "ERROR_PRAY_TILI_VALUE_LIMIT",
                                       "ERROR_PRAY_TILI_HAD",
                                       "ERROR_ARENA_REWARDING",
                                       "ERROR_COOLDOWN_ERROR",
                                       "ERROR_COOLDOWN_OVER",
                                       "ERROR_ADVENTURE_STAR",
                                       "ERROR_ADVENTURE_RESET",
                                       "ERROR_EXPLORE_NOT_JOIN",
                                       "ERROR_EXPLORE_NOT_OCCURY",
                                       "ERROR_EXPLORE_ALREADY_OCCURY",
                                       "ERROR_EXPLORE_NOT_CLOSED",
                                       "ERROR_EXPLORE_HERO_EXPLORING",
                                       "ERROR_EXPLORE_TREASURY_TYPE_ONLY",
                                       "ERROR_CDKEY_ERROR",
                                       "ERROR_CDKEY_NONEXISTENT",
                                       "ERROR_CDKEY_USED",
                                       "ERROR_CDKEY_TYPE",
                                       "ERROR_CDKEY_EXPIRE",
                                       "ERROR_CDKEY_INVALID",
                                       "ERROR_GUILD_NONEXISTENT",
                                       "ERROR_GUILD_MEMBER_NONEXISTENT",
                                       "ERROR_GUILD_NERVER_JOIN",
                                       "ERROR_GUILD_ALREADY_JOIN",
                                       "ERROR_GUILD_ALREADY_JOIN_OTHER",
                                       "ERROR_GUILD_PRIVILEGE",
                                       "ERROR_GUILD_MEMBER_NUM",
                                       "ERROR_GUILD_QUIT_LEADER",
                                       "ERROR_GUILD_NERVER_APPLY",
                                       "ERROR_GUILD_ALREADY_APPLY",
                                       "ERROR_GUILD_APPLICANT_NONEXISTENT",
                                       "ERROR_GUILD_MEMBER_NUM_LIMIT",
                                       "ERROR_GUILD_VICELEADER_NUM",
                                       "ERROR_GUILD_CONTRIBUTIONCOUNT_LIMIT",
                                       "ERROR_GUILD_SCORE",
                                       "ERROR_GUILD_CONTRIBUTIONVALUE",
                                       "ERROR_GUILD_LEVEL",
                                       "ERROR_GUILD_SAMENAME"};

// Bounds what "Number" may ask for, so that a damaged file can't make the list huge; it also keeps
// count + 1 within an int.
static constexpr int kMostStrings = 1 << 16;

// Two slots exist even before loading, so GetString may read slot 0 at any time.
static std::vector<const char *> s_strings(2);
// std::less<> lets find take a string_view without building a std::string for each look-up.
static std::map<std::string, const char *, std::less<>> s_words;
// Runs in step with kErrorKeys: the text of code 2 belongs to the third key. A key put in the
// middle would shift the codes of those behind it.
static std::array<const char *, kErrorKeys.size()> s_errorTips{};

// Gives null when the file can't be loaded, after logging that and calling
// ResourceUnreadable::runAll. Callers have to test the result, and then leave their tables empty.
static StrongRef<CCDictionary> loadTexts(const char *path) {
    auto texts = StrongRef<CCDictionary>::adopt(CCDictionary::loadFromFile(path));
    if (!texts) {
        logErrorFormat(__func__, __LINE__, "%s is missing or damaged; its texts stay empty", path);
        ResourceUnreadable::runAll();
    }
    return texts;
}

// The copy in CCharBuffer is there to outlive the dictionary, which the loading functions hold
// only while they run. An empty text comes back as null, because cacheString refuses a length of
// 0, so a null in the tables means that there is nothing to show. As with other additions to
// CCharBuffer, one thread at a time may do this.
static const char *cacheText(const CCDictionary &texts, const std::string &key) {
    return Dunmarrow::CCharBuffer::getInstance().cacheString(texts.valueForKey(key)->getCString());
}

// Other keys are numbers, or "Number".
static void loadWords(const CCDictionary &texts) {
    const auto isWord = [](const std::string &key) {
        // A single character that isn't a digit makes a word: "OK" and "12a" are words, "12" is
        // not. An empty key isn't one either, as there is nothing to find in it.
        return key != "Number" && key.find_first_not_of("0123456789") != std::string::npos;
    };
    for (const orvel2d::CCDictElement *entry : texts) {
        const std::string key = entry->getStrKey();
        // Words with an empty text are left out of the map, so that GetWord falls back to the word
        // itself instead of giving null.
        if (const char *text = isWord(key) ? cacheText(texts, key) : nullptr)
            s_words[key] = text;
    }
}

// May be called again: pointers given out earlier stay good, since CCharBuffer frees nothing, but
// each call stores its texts anew and takes more room there.
void LoadStrings() {
    s_strings.assign(2, nullptr);
    s_words.clear();
    const char *path = "localization/chs/fonts/strings.xml";
    const auto texts = loadTexts(path);
    if (!texts)
        return;
    // Words come before the check of "Number", so a bad count costs only the numbered texts.
    loadWords(*texts);
    const int count = texts->valueForKey("Number")->intValue();
    if (count < 1 || count > kMostStrings) {
        logErrorFormat(__func__, __LINE__, "%s gives %d as its \"Number\" of texts; they stay empty", path, count);
        return;
    }
    // The ids start at 1, so three texts need four slots, 0 to 3; resize sets the new ones to
    // null.
    s_strings.resize(count + 1);
    // Text i stands under its number as the key: "1", "2" and so on. A number whose text is empty
    // leaves null in its slot, and the others keep their ids.
    for (int i = 1; i <= count; ++i)
        s_strings[i] = cacheText(*texts, std::to_string(i));
    // Slot 0 answers for ids that aren't listed, so these show text 1. This has to follow the
    // loop, which fills slot 1.
    s_strings[0] = s_strings[1];
}

void LoadErrorTips() {
    s_errorTips.fill(nullptr);
    // Each text lands at the position of its key. The first two keys are equal, so codes 0 and 1
    // get the same text, stored twice.
    if (const auto texts = loadTexts("localization/chs/fonts/errortips.xml"))
        std::ranges::transform(kErrorKeys, s_errorTips.begin(),
                               [&](const char *key) { return cacheText(*texts, key); });
}

// With three texts loaded, id 2 gives its own text, and id 9 is logged and gives text 1 from slot
// 0. A listed id whose text is empty is logged too but gives null, not text 1, so callers must be
// ready for null. Id 0 gives text 1 and is logged only if that is missing.
const char *GetString(std::uint32_t id) {
    // A negative number passed as the id turns into a large unsigned one and so counts as not
    // listed.
    const bool isListed = id < s_strings.size();
    if (!isListed || !s_strings[id])
        logError("There is no text %u", id);
    return s_strings[isListed ? id : 0];
}

// An unknown word comes back as the caller's own pointer, so the result then lasts no longer than
// the argument; a known one points into CCharBuffer and stays. The word must not be null, since
// string_view measures its length.
const char *GetWord(const char *word) {
    const auto found = s_words.find(std::string_view(word));
    return found != s_words.end() ? found->second : word;
}

// Null means either a code past the end of the table or one without a text; unlike in GetString,
// neither is logged.
const char *GetErrorTips(std::uint32_t code) {
    return code < s_errorTips.size() ? s_errorTips[code] : nullptr;
}
