#pragma once

#include <cstdarg>
#include <cstdio>

// What the game has to say about itself: progress, broken expectations, failed look-ups. None of it ever stops the
// program. A line goes to the console first, then to the log file, if one is set; some forms go to the file only.
// Any thread may write.

enum LogLevel : int { TraceLevel = 1, DebugLevel, InfoLevel, WarningLevel, ErrorLevel, FatalLevel };

// Null: no file. Whoever opens the file closes it.
void setLogFile(std::FILE *file);
// Hears every line that is meant for the file, with or without one, on the thread that writes it.
void setLogListener(void (*listener)(int level, const char *text));

// Lines of the log file: 0 when written, -1 without a file.
int logWrite(int level, const char *format, std::va_list arguments) __attribute__((format(printf, 2, 0)));
int logTrace(const char *format, ...) __attribute__((format(printf, 1, 2)));
int logDebug(const char *format, ...) __attribute__((format(printf, 1, 2)));
int logInfo(const char *format, ...) __attribute__((format(printf, 1, 2)));
int logWarning(const char *format, ...) __attribute__((format(printf, 1, 2)));
int logError(const char *format, ...) __attribute__((format(printf, 1, 2)));
int logFatal(const char *format, ...) __attribute__((format(printf, 1, 2)));
const char *logLevelTag(int level);

// At most 2047 bytes of the formatted text are written.
void logTipsFormat(const char *function, int line, const char *format, ...) __attribute__((format(printf, 3, 4)));
void logErrorFormat(const char *function, int line, const char *format, ...) __attribute__((format(printf, 3, 4)));

// These add the calling function and its line by themselves.
#define logTips(TEXT) gameLog::tips(TEXT, __func__, __LINE__)
#define logAssertInfo(TEXT) gameLog::assertInfo(TEXT, __func__, __LINE__)   // the text says what should have held
#define logAssert() gameLog::assertion(__func__, __LINE__)                  // file only
#define logErrorValue(VALUE) gameLog::errorValue(VALUE, __func__, __LINE__) // file only: an id that was not found
#define logCreateNow(CLASS_NAME, OBJECT) gameLog::createNow(CLASS_NAME, OBJECT, __func__, __LINE__)
#define logDestroyNow(CLASS_NAME, OBJECT) gameLog::destroyNow(CLASS_NAME, OBJECT, __func__, __LINE__)

namespace gameLog {

void tips(const char *text, const char *function, int line, int level = TraceLevel);
void assertInfo(const char *text, const char *function, int line);
void assertion(const char *function, int line);
void errorValue(int value, const char *function, int line);
void createNow(const char *className, const void *object, const char *function, int line);
void destroyNow(const char *className, const void *object, const char *function, int line);

} // namespace gameLog
