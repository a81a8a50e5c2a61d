/*
 * Loads the list of words that players may not use, checks names against it and masks it in
 * messages. InitSensitiveData fills the vector it is given, while the check and the masking read
 * the list that CGameDataManager holds. Words are matched byte for byte, anywhere in the text.
 */
#include "Classes/Data/Tables/SensitiveWords.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "engine/files/textEncoding.h"

#include <algorithm>
#include <iterator>
#include <string_view>

bool InitSensitiveData(std::vector<std::string> &words, const std::string &path) {
    std::vector<std::string> lines;
    if (readLines(lines, path) == 0) {
        logInfo("[ORVEL]: ERROR: InitSensitiveData(%s) failed! DataNum=0", path.c_str());
        return false;
    }
    for (std::size_t i = 0; i < lines.size(); ++i) {
        std::vector<std::string> pieces;
        // A line without pieces ends the loading with false, but the words of the lines before it
        // stay in the vector.
        if (splitString(lines[i], ",", pieces) == 0) {
            logInfo("[ORVEL]: ERROR: InitSensitiveData(%s) failed! Line=(%d)", path.c_str(), static_cast<int>(i));
            return false;
        }
        // An empty piece, as in "a,,b", must not get in: it would be found in every name, and the
        // loop in ReplaceSensitiveWord would never move on.
        std::ranges::copy_if(pieces, std::back_inserter(words), [](const auto &word) { return !word.empty(); });
    }
    logInfo("[ORVEL]: TIPS: LoadFromFile(%s) successful!", path.c_str());
    return true;
}

// What no name may hold.
static constexpr std::string_view kForbiddenInNames[] = {"/", "\\", " ",  "`",  "'",    "-",    "=",
                                                         "%", ";",  "(",  ")",  "+",    ">",    "<",
                                                         "[", "]",  "GM", "gm", "ＧＭ", "ｇｍ", "锛э辑"};

static const std::vector<std::string> &sensitiveWords() {
    return Dunmarrow::CGameDataManager::getInstance().GetSensitiveWord();
}

bool IsContainSensitiveWord(const char *text) {
    if (!isNonEmptyString(text))
        return true;
    const auto isInText = [text = std::string_view(text)](std::string_view word) {
        return text.find(word) != std::string_view::npos;
    };
    return std::ranges::any_of(kForbiddenInNames, isInText) || std::ranges::any_of(sensitiveWords(), isInText);
}

std::string ReplaceSensitiveWord(std::string sentence) {
    for (const std::string &word : sensitiveWords()) {
        // Counts letters, not bytes: a word of three letters in nine bytes becomes "***", and the
        // sentence gets six bytes shorter.
        const std::string marks(orvel2d::countUtf8Chars(word), '*');
        // Goes on behind the marks just written. Words are masked in list order, so one masked
        // early can break up a later one that overlaps it.
        for (std::size_t place = 0; (place = sentence.find(word, place)) != std::string::npos; place += marks.size())
            sentence.replace(place, word.size(), marks);
    }
    return sentence;
}
