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
        if (splitString(lines[i], ",", pieces) == 0) {
            logInfo("[ORVEL]: ERROR: InitSensitiveData(%s) failed! Line=(%d)", path.c_str(), static_cast<int>(i));
            return false;
        }
        std::ranges::copy_if(pieces, std::back_inserter(words), [](const auto &word) { return !word.empty(); });
    }
    logInfo("[ORVEL]: TIPS: LoadFromFile(%s) successful!", path.c_str());
    return true;
}

// In this order; each masks one place, so that some stand here twice.
static constexpr std::string_view kForbidden[] = {
    "//", "/", "/*", "*/", "\\\\", "\\", "\\r", "\\n", "\\t", "\\b", " ", "`",  "'",  "' ",   "-",    "=",
    "%",  ";", "(",  ")",  "%",    "+",  ">",   "<",   "--",  "[",   "]", "GM", "gm", "ＧＭ", "ｇｍ", "锛э辑"};

static const std::vector<std::string> &sensitiveWords() {
    return Dunmarrow::CGameDataManager::getInstance().GetSensitiveWord();
}

bool IsContainSensitiveWord(const char *text) {
    if (!isNonEmptyString(text))
        return true;
    const auto isInText = [text = std::string_view(text)](std::string_view word) {
        return text.find(word) != std::string_view::npos;
    };
    return std::ranges::any_of(kForbidden, isInText) || std::ranges::any_of(sensitiveWords(), isInText);
}

void ReplaceSensitiveWord(char *text, std::string_view spared) {
    if (!isNonEmptyString(text))
        return;
    std::string masked = text;
    const std::size_t length = masked.size();
    const auto mask = [&masked](std::string_view word, std::size_t marks) {
        if (const std::size_t place = masked.find(word); place != std::string::npos)
            masked.replace(place, word.size(), marks, '*');
    };
    for (const std::string_view word : kForbidden)
        if (word.find_first_not_of(spared) != std::string_view::npos)
            mask(word, word.size());
    for (const std::string &word : sensitiveWords())
        mask(word, orvel2d::countUtf8Chars(word));
    std::fill_n(text, length, '\0');
    masked.copy(text, masked.size());
}

std::string maskedSentence(std::string text) {
    ReplaceSensitiveWord(text.data(), " '");
    return text.c_str();
}
