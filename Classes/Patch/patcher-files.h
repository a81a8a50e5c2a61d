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
bool isFolder(const std::string &path);

// 0 when the file has this digest, written in lower case, and 1 when not. A missing file counts as an empty one.
int checkFileMd5WithHex(const std::string &path, const std::string &digest, bool logMismatch);

// Every folder up to the last "/". Both are true when it is there afterwards.
bool createDirectories(const std::string &path);
bool makeDirectory(const std::string &path);

// A file that one process at a time can hold, for as long as this lives.
class FileLock {
public:
    explicit FileLock(const std::string &path);
    FileLock(const FileLock &) = delete;
    FileLock &operator=(const FileLock &) = delete;
    ~FileLock();

    // False while another holds it. Where the disk knows no locks there is nobody to wait for.
    bool take() const;

private:
    int m_file;
};

bool moveFile(const std::string &path, const std::string &target); // in one step, in place of what was there
int removeFile(const std::string &path);
void removeFolder(const std::string &path); // with all that is in it

} // namespace patcher
