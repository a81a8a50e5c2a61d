/*
 * Reads and writes whole files byte for byte and lists those in a folder; a file that can't be
 * read or written ends in an exception that names its path.
 */
#include "tools/pack/files.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <stdexcept>

namespace fs = std::filesystem;

namespace pack {

std::string readFile(const fs::path &path) {
    std::ifstream file(path, std::ios::binary);
    std::string content{std::istreambuf_iterator<char>(file), {}};
    if (!file.is_open() || file.bad())
        throw std::runtime_error(path.string() + ": can't be read");
    return content;
}

void writeFile(const fs::path &path, std::string_view content) {
    fs::create_directories(path.parent_path());
    fs::path fresh = path;
    fresh += ".new";
    std::ofstream file(fresh, std::ios::binary);
    file.write(content.data(), std::ssize(content));
    // Closing sends out what is still buffered, so a full disk shows here, before the old file is
    // replaced.
    file.close();
    if (!file) {
        std::error_code ignored;
        fs::remove(fresh, ignored);
        throw std::runtime_error(path.string() + ": can't be written");
    }
    fs::rename(fresh, path);
}

std::vector<fs::path> filesBelow(const fs::path &folder, std::string_view extension) {
    std::vector<fs::path> files;
    if (!fs::is_directory(folder))
        return files;
    // A hidden folder is not entered either, so nothing below it is listed.
    for (auto entry = fs::recursive_directory_iterator(folder); entry != fs::recursive_directory_iterator(); ++entry)
        if (entry->path().filename().string().starts_with('.'))
            entry.disable_recursion_pending();
        else if (entry->is_regular_file() && (extension.empty() || entry->path().extension() == extension))
            files.push_back(entry->path());
    // The file system gives them in no certain order.
    std::ranges::sort(files);
    return files;
}

} // namespace pack
