#pragma once

#include "tools/pack/Recipe.h"

#include <filesystem>
#include <map>
#include <mutex>
#include <string>
#include <vector>

namespace pack {

// The package folder. A record beside it says what each file was made from, so that only what changed is made again.
class Package {
public:
    explicit Package(std::filesystem::path folder);

    // Brings the folder to what the recipes say, and removes what none of them gives any more. What is wrong with the
    // sources is returned, a line for each fault; everything else is made nonetheless.
    std::vector<std::string> update(const std::vector<Recipe> &recipes);

    int made() const { return m_made; }

private:
    struct Stale {
        const Recipe *recipe;
        std::string print;
    };
    std::vector<Stale> findStale(const std::vector<Recipe> &recipes);
    size_t removeOthers(const std::vector<Recipe> &recipes); // gives how many
    void make(const Stale &stale);

    bool isFresh(const Recipe &recipe, const std::string &print) const;
    void readRecord();
    void writeRecord() const;

    std::filesystem::path m_folder;
    std::filesystem::path m_recordPath;
    std::mutex m_mutex;                          // for the members below, while files are made
    std::map<std::string, std::string> m_record; // by file: a print of what it was made from
    std::vector<std::string> m_faults;
    int m_made = 0;
};

} // namespace pack
