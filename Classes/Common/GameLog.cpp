/*
 * Formats log lines and sends them to the console, a listener and a file. The functions named
 * after a level go through logWrite and reach only the listener and the file, while tips,
 * createNow and their like go through writeToBoth, which prints to the console first. Both ways
 * end in writeToFile. The state they share is the file and the listener, both atomic and null
 * until set.
 */
#include "Classes/Common/GameLog.h"

#include "engine/base/CCLog.h"
#include "engine/base/formatText.h"

#include <array>
#include <atomic>
#include <limits>
#include <string>

static std::atomic<std::FILE *> s_file{nullptr};
static std::atomic<void (*)(int, const char *)> s_listener{nullptr};

void setLogFile(std::FILE *file) {
    s_file = file;
}

// The listener gets the text without tag or newline. It must not log through these functions
// itself, since each line would call it again.
void setLogListener(void (*listener)(int level, const char *text)) {
    s_listener = listener;
}

const char *logLevelTag(int level) {
    constexpr std::array kTags{"[N]", "[T]", "[D]", "[I]", "[W]", "[E]", "[F]"};
    // A level outside 1 to 6 gets "[N]": 7 and -1 both fall to index 0.
    return kTags[level > 0 && level < static_cast<int>(kTags.size()) ? level : 0];
}

static std::string formatAll(const char *format, std::va_list arguments) {
    return orvel2d::formatText(std::numeric_limits<int>::max(), format, arguments);
}

// Written at once, so that lines of several threads stay whole.
static int writeToFile(int level, const std::string &text) {
    if (const auto listener = s_listener.load())
        listener(level, text.c_str());
    // Read once, so that the test and the write use the same file even if another thread sets a
    // new one in between.
    std::FILE *file = s_file;
    if (!file)
        return -1;
    const std::string line = logLevelTag(level) + text + "\n";
    std::fwrite(line.data(), 1, line.size(), file);
    // Hands each line to the system at once, so that a later crash of the program doesn't lose it.
    std::fflush(file);
    return 0;
}

int logWrite(int level, const char *format, std::va_list arguments) {
    return s_file || s_listener ? writeToFile(level, formatAll(format, arguments)) : -1;
}

// Stands as the whole body of a function whose last named parameter is called format: it declares
// variables and returns.
#define WRITE_AT(LEVEL)                                                                                                \
    std::va_list arguments;                                                                                            \
    va_start(arguments, format);                                                                                       \
    const int result = logWrite(LEVEL, format, arguments);                                                             \
    va_end(arguments);                                                                                                 \
    return result

int logTrace(const char *format, ...) {
    WRITE_AT(TraceLevel);
}
int logDebug(const char *format, ...) {
    WRITE_AT(DebugLevel);
}
int logInfo(const char *format, ...) {
    WRITE_AT(InfoLevel);
}
int logWarning(const char *format, ...) {
    WRITE_AT(WarningLevel);
}
int logError(const char *format, ...) {
    WRITE_AT(ErrorLevel);
}
int logFatal(const char *format, ...) {
    WRITE_AT(FatalLevel);
}

#undef WRITE_AT

// A line of the console and of the file alike.
__attribute__((format(printf, 2, 3))) static void writeToBoth(int level, const char *format, ...) {
    std::va_list arguments;
    va_start(arguments, format);
    const std::string line = formatAll(format, arguments);
    va_end(arguments);
    // Passed through "%s" because the finished line may hold percent signs, which would otherwise
    // be read as a format.
    orvel2d::CCLog("%s", line.c_str());
    writeToFile(level, line);
}

static constexpr std::size_t kLongestText = 2047;

void logTipsFormat(const char *function, int line, const char *format, ...) {
    std::va_list arguments;
    va_start(arguments, format);
    // Only the caller's text is cut at 2047 bytes; the frame, function and line are added
    // afterwards.
    const std::string text = orvel2d::formatText(kLongestText, format, arguments);
    va_end(arguments);
    gameLog::tips(text.c_str(), function, line, InfoLevel);
}

void logErrorFormat(const char *function, int line, const char *format, ...) {
    std::va_list arguments;
    va_start(arguments, format);
    const std::string text = orvel2d::formatText(kLongestText, format, arguments);
    va_end(arguments);
    writeToBoth(FatalLevel, "[ORVEL]: ERROR: Info{%s} [func=%s,line=%d]", text.c_str(), function, line);
}

namespace gameLog {

void tips(const char *text, const char *function, int line, int level) {
    writeToBoth(level, "[ORVEL]: TIPS: Info{%s} [func=%s,line=%d]", text, function, line);
}

// The console line reads TIPS and the file line ASSERT, so this can't go through writeToBoth,
// which sends one text to both.
void assertInfo(const char *text, const char *function, int line) {
    orvel2d::CCLog("[ORVEL]: TIPS: Info{%s} [func=%s,line=%d]", text, function, line);
    logError("[ORVEL]: ASSERT: Info{%s} {%s, %d}", text, function, line);
}

void assertion(const char *function, int line) {
    logError("[ORVEL]: ASSERT: {%s, %d}", function, line);
}

void errorValue(int value, const char *function, int line) {
    logError("[ORVEL]: ERROR: [%d] {%s, %d}", value, function, line);
}

void createNow(const char *className, const void *object, const char *function, int line) {
    writeToBoth(TraceLevel, "[ORVEL]: TIPS: {%s}: create now![0x%p] [func=%s, line=%d]", className, object, function,
                line);
}

// The object is only printed as an address, never read, so it may be partly destroyed by now.
void destroyNow(const char *className, const void *object, const char *function, int line) {
    writeToBoth(TraceLevel, "[ORVEL]: TIPS: {%s}: destroy now![0x%p] [func=%s, line=%d]", className, object, function,
                line);
}

} // namespace gameLog
