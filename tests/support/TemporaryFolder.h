#pragma once

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>
#include <string_view>

// A folder of a test's own, gone with the test.
class TemporaryFolder {
public:
    TemporaryFolder() {
        std::string name = std::filesystem::temp_directory_path() / "dunmarrow.XXXXXX";
        m_path = std::string(::mkdtemp(name.data())) + "/";
    }
    TemporaryFolder(const TemporaryFolder &) = delete;
    TemporaryFolder &operator=(const TemporaryFolder &) = delete;
    ~TemporaryFolder() { std::filesystem::remove_all(m_path); }

    const std::string &path() const { return m_path; } // ends with "/"

    // Writes a file, with the folders it lies in, and gives its full path.
    std::string write(const std::string &name, std::string_view content) const {
        const std::string path = m_path + name;
        std::filesystem::create_directories(std::filesystem::path(path).parent_path());
        std::ofstream(path, std::ios::binary) << content;
        return path;
    }

    std::string read(const std::string &name) const {
        std::ifstream file(m_path + name, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }

private:
    std::string m_path;
};
