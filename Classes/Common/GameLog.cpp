#include "Classes/Common/GameLog.h"

#include "engine/base/CCLog.h"
#include "engine/base/formatText.h"

#include <array>
#include <atomic>
#include <string>

using orvel2d::CCLog;

static std::atomic<std::FILE *> s_file{nullptr};

void setLogFile(std::FILE *file) {
    s_file = file;
}

const char *logLevelTag(int level) {
    constexpr std::array kTags{"[N]", "[T]", "[D]", "[I]", "[W]", "[E]", "[F]"};
    return kTags[level > 0 && level < static_cast<int>(kTags.size()) ? level : 0];
}

// Written at once, so that lines of several threads stay whole.
int logWrite(int level, const char *format, std::va_list arguments) {
    std::FILE *file = s_file;
    if (!file)
        return -1;
    const std::string line = logLevelTag(level) + orvel2d::formatText(std::string::npos / 2, format, arguments) + "\n";
    std::fwrite(line.data(), 1, line.size(), file);
    std::fflush(file);
    return 0;
}

#define WRITE_AT(LEVEL)                                                                                                \
    std::va_list arguments;                                                                                            \
    va_start(arguments, format);                                                                                       \
    const int result = logWrite(LEVEL, format, arguments);                                                             \
    va_end(arguments);                                                                                                 \
    return result

int logTrace(const char *format, ...) {
    WRITE_AT(1);
}
int logDebug(const char *format, ...) {
    WRITE_AT(2);
}
int logInfo(const char *format, ...) {
    WRITE_AT(3);
}
int logWarning(const char *format, ...) {
    WRITE_AT(4);
}
int logError(const char *format, ...) {
    WRITE_AT(5);
}
int logFatal(const char *format, ...) {
    WRITE_AT(6);
}

#undef WRITE_AT

// A line of the console and of the file alike; the format and the arguments are the same for both.
#define WRITE_BOTH(LOG, ...)                                                                                           \
    do {                                                                                                               \
        CCLog(__VA_ARGS__);                                                                                            \
        LOG(__VA_ARGS__);                                                                                              \
    } while (false)

static constexpr std::size_t kLongestText = 2047;

void logTipsFormat(const char *function, int line, const char *format, ...) {
    std::va_list arguments;
    va_start(arguments, format);
    const std::string text = orvel2d::formatText(kLongestText, format, arguments);
    va_end(arguments);
    WRITE_BOTH(logInfo, "[ORVEL]: TIPS: Info{%s} [func=%s,line=%d]", text.c_str(), function, line);
}

void logErrorFormat(const char *function, int line, const char *format, ...) {
    std::va_list arguments;
    va_start(arguments, format);
    const std::string text = orvel2d::formatText(kLongestText, format, arguments);
    va_end(arguments);
    WRITE_BOTH(logFatal, "[ORVEL]: ERROR: Info{%s} [func=%s,line=%d]", text.c_str(), function, line);
}

namespace gameLog {

void tips(const char *text, const char *function, int line) {
    WRITE_BOTH(logTrace, "[ORVEL]: TIPS: Info{%s} [func=%s,line=%d]", text, function, line);
}

void assertInfo(const char *text, const char *function, int line) {
    CCLog("[ORVEL]: TIPS: Info{%s} [func=%s,line=%d]", text, function, line);
    logError("[ORVEL]: ASSERT: Info{%s} {%s, %d}", text, function, line);
}

void assertion(const char *function, int line) {
    logError("[ORVEL]: ASSERT: {%s, %d}", function, line);
}

void errorValue(int value, const char *function, int line) {
    logError("[ORVEL]: ERROR: [%d] {%s, %d}", value, function, line);
}

void createNow(const char *className, const void *object, const char *function, int line) {
    WRITE_BOTH(logTrace, "[ORVEL]: TIPS: {%s}: create now![0x%p] [func=%s, line=%d]", className, object, function,
               line);
}

void destroyNow(const char *className, const void *object, const char *function, int line) {
    WRITE_BOTH(logTrace, "[ORVEL]: TIPS: {%s}: destroy now![0x%p] [func=%s, line=%d]", className, object, function,
               line);
}

} // namespace gameLog
