#pragma once

#include <cstdint>
#include <optional>
#include <string>

// What the patcher does with the disk. Any thread may call these.
namespace patcher {

int usleepMs(int milliseconds);

std::optional<std::string> readWholeFile(const std::string &path);
std::optional<std::int64_t> fileSize(const std::string &path);
bool isFile(const std::string &path); // and no folder

// 0 when the file has this digest, written in lower case, and 1 when not. A missing file counts as an empty one.
int checkFileMd5WithHex(const std::string &path, const std::string &digest, bool logMismatch);

// Every folder up to the last "/". Both are true when it is there afterwards.
bool createDirectories(const std::string &path);
bool makeDirectory(const std::string &path);

bool moveFile(const std::string &path, const std::string &target); // in one step, in place of what was there
int removeFile(const std::string &path);
void removeFolder(const std::string &path); // with all that is in it

} // namespace patcher
