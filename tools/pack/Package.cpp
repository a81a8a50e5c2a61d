#include "tools/pack/Package.h"

#include "tools/pack/files.h"

#include <algorithm>
#include <atomic>
#include <mutex>
#include <set>
#include <sstream>
#include <thread>

namespace fs = std::filesystem;

namespace pack {

namespace {

std::string printOf(const std::string &text) {
    return std::to_string(std::hash<std::string>()(text));
}

// Calls work(0) to work(count - 1) on all processors.
void inParallel(size_t count, const std::function<void(size_t)> &work) {
    std::atomic<size_t> next = 0;
    std::vector<std::jthread> workers(std::min<size_t>(count, std::max(1u, std::thread::hardware_concurrency())));
    for (std::jthread &worker : workers) {
        worker = std::jthread([&] {
            for (size_t i = next++; i < count; i = next++) {
                work(i);
            }
        });
    }
}

} // namespace

Package::Package(fs::path folder) : m_folder(std::move(folder)), m_recordPath(m_folder.string() + ".made") {
    readRecord();
}

std::vector<std::string> Package::update(const std::vector<Recipe> &recipes) {
    // A file made by an older version of this program is made again.
    static const std::string program = printOf(readFile("/proc/self/exe"));
    std::vector<std::string> faults;
    std::map<std::string, Place> asked;
    std::vector<std::pair<const Recipe *, std::string>> stale;
    for (const Recipe &recipe : recipes) {
        bool isNew = true;
        for (const std::string &file : recipe.files) {
            if (auto [first, inserted] = asked.emplace(file, recipe.place); !inserted) {
                faults.push_back(recipe.place.text() + ": " + file + " is already made by " + first->second.text());
                isNew = false;
            }
        }
        std::string print = printOf(program + recipe.from);
        if (isNew && !isFresh(recipe, print)) {
            stale.emplace_back(&recipe, print);
        }
    }

    for (auto entry = m_record.begin(); entry != m_record.end();) {
        if (asked.contains(entry->first)) {
            ++entry;
        } else {
            fs::remove(m_folder / entry->first);
            entry = m_record.erase(entry);
        }
    }

    std::mutex mutex;
    inParallel(stale.size(), [&](size_t i) {
        const auto &[recipe, print] = stale[i];
        try {
            std::vector<std::string> contents = recipe->make();
            for (size_t file = 0; file < recipe->files.size(); ++file) {
                writeFile(m_folder / recipe->files[file], contents[file]);
            }
            std::lock_guard lock(mutex);
            for (const std::string &file : recipe->files) {
                m_record[file] = print;
            }
            m_made += int(recipe->files.size());
        } catch (const std::exception &fault) {
            std::lock_guard lock(mutex);
            faults.emplace_back(fault.what());
        }
    });
    writeRecord();
    std::ranges::sort(faults);
    return faults;
}

bool Package::isFresh(const Recipe &recipe, const std::string &print) const {
    return std::ranges::all_of(recipe.files, [&](const std::string &file) {
        auto entry = m_record.find(file);
        return entry != m_record.end() && entry->second == print && fs::exists(m_folder / file);
    });
}

void Package::readRecord() {
    if (!fs::exists(m_recordPath)) {
        return;
    }
    std::istringstream lines(readFile(m_recordPath));
    for (std::string print, file; lines >> print && std::getline(lines >> std::ws, file);) {
        m_record[file] = print;
    }
}

void Package::writeRecord() const {
    std::string text;
    for (const auto &[file, print] : m_record) {
        text += print + ' ' + file + '\n';
    }
    writeFile(m_recordPath, text);
}

} // namespace pack
