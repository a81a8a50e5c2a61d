/*
 * Reads whole files, replaces them in one step and moves damaged ones out of the way. Descriptor
 * closes an opened file at whichever return is taken.
 */
#include "platform/WholeFile.h"
#include "platform/Complaint.h"

#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <unistd.h>

namespace platform {

namespace {

// Closes a file descriptor with its scope.
class Descriptor {
public:
    explicit Descriptor(int number) : m_number(number) {}
    Descriptor(const Descriptor &) = delete;
    Descriptor &operator=(const Descriptor &) = delete;
    ~Descriptor() {
        if (m_number >= 0)
            ::close(m_number);
    }
    operator int() const { return m_number; }

private:
    int m_number;
};

bool writeAll(int file, std::string_view content) {
    while (!content.empty()) {
        // May take only a part of the content, so the loop goes on with the rest.
        const ssize_t written = ::write(file, content.data(), content.size());
        if (written < 0)
            return false;
        content.remove_prefix(std::size_t(written));
    }
    // The content must be on the disk before replaceFile renames it, or a crash could leave the
    // new name with incomplete content.
    return ::fsync(file) == 0;
}

} // namespace

std::unique_ptr<unsigned char[]> readWholeFile(const std::string &path, std::size_t &size) {
    size = 0;
    struct stat status {};
    // Asked before opening, because opening a pipe waits for its writer.
    if (::stat(path.c_str(), &status) != 0 || !S_ISREG(status.st_mode))
        return nullptr;
    const Descriptor file(::open(path.c_str(), O_RDONLY | O_CLOEXEC));
    if (file < 0)
        return nullptr;

    const auto length = std::size_t(status.st_size);
    auto bytes = std::make_unique_for_overwrite<unsigned char[]>(length);
    // A read may give less than asked for. If the file has shrunk since stat, size tells how much
    // really came.
    while (size < length) {
        const ssize_t count = ::read(file, bytes.get() + size, length - size);
        if (count < 0) {
            size = 0;
            return nullptr;
        }
        if (count == 0)
            break;
        size += std::size_t(count);
    }
    return bytes;
}

bool replaceFile(const std::string &path, std::string_view content) {
    // In the same directory, because a rename replaces in one step only within a file system.
    // mkostemp fills in the X's and makes the file readable by its owner alone.
    std::string beside = path + ".XXXXXX";
    const Descriptor file(::mkostemp(beside.data(), O_CLOEXEC));
    if (file < 0)
        return false;
    if (writeAll(file, content) && std::rename(beside.c_str(), path.c_str()) == 0)
        return true;
    ::unlink(beside.c_str());
    return false;
}

bool isThere(const std::string &path) {
    std::error_code error;
    // Doesn't follow links, so one that leads nowhere counts as there.
    return std::filesystem::exists(std::filesystem::symlink_status(path, error));
}

bool putAside(const std::string &path) {
    if (!isThere(path))
        return true;
    std::string aside = path + ".damaged";
    // Earlier ones are kept: the names go on with .damaged2 and .damaged3.
    for (int number = 2; isThere(aside); ++number)
        aside = path + ".damaged" + std::to_string(number);
    const bool isMoved = std::rename(path.c_str(), aside.c_str()) == 0;
    if (isMoved)
        complain("%s can't be read; it is kept as %s", path.c_str(), aside.c_str());
    else
        complain("%s can't be read, and can't be put aside", path.c_str());
    return isMoved;
}

} // namespace platform
