/*
 * Finds each folder on first use and keeps it in a string, where empty means not yet known. The
 * getters fill these strings through the setters, so that a folder found here and one given by a
 * caller end in the same slash, and the writable one is made in both cases.
 */
#include "platform/Folders.h"
#include "platform/Complaint.h"

#include <filesystem>

namespace platform::Folders {

static std::string s_package;
static std::string s_writable;

static std::string withSlash(std::string path) {
    if (!path.empty() && path.back() != '/')
        path += '/';
    return path;
}

// Beside the folder that holds the program.
static std::string findPackage() {
    std::error_code error;
    const auto program = std::filesystem::read_symlink("/proc/self/exe", error);
    // A program at /opt/game/bin/run gives /opt/game/package/.
    return program.parent_path().parent_path() / "package/";
}

static std::string findWritable() {
    const auto variable = [](const char *name) {
        const char *value = std::getenv(name);
        return std::string(value ? value : "");
    };
    const std::string data = variable("XDG_DATA_HOME"); // a relative one is to be ignored
    // With HOME as /home/u and no absolute XDG_DATA_HOME this gives
    // /home/u/.local/share/dunmarrow/.
    return withSlash(data.starts_with('/') ? data : variable("HOME") + "/.local/share") + "dunmarrow/";
}

const std::string &package() {
    if (s_package.empty())
        setPackage(findPackage());
    return s_package;
}

const std::string &writable() {
    if (s_writable.empty())
        setWritable(findWritable());
    return s_writable;
}

void setPackage(const std::string &path) {
    s_package = withSlash(path);
}

void setWritable(const std::string &path) {
    s_writable = withSlash(path);
    if (path.empty())
        return;
    std::error_code error;
    // A folder that was already there keeps its permissions.
    if (std::filesystem::create_directories(s_writable, error))
        std::filesystem::permissions(s_writable, std::filesystem::perms::owner_all, error);
    if (!std::filesystem::is_directory(s_writable))
        complain("Nothing can be saved: there is no folder %s", s_writable.c_str());
}

} // namespace platform::Folders
