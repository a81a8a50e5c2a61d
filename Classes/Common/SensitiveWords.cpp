/*
 * Loads words from a text file, split at commas, and adds them to the caller's list. When a line
 * fails, the words of the lines before it stay in the list.
 */
#include "Classes/Common/SensitiveWords.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/TextTools.h"

#include <algorithm>
#include <iterator>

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
        // A line such as "a,,b" adds two words; no empty piece gets into the list.
        std::ranges::copy_if(pieces, std::back_inserter(words), [](const auto &word) { return !word.empty(); });
    }
    logInfo("[ORVEL]: TIPS: LoadFromFile(%s) successful!", path.c_str());
    return true;
}
