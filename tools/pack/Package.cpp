/*
 * Brings a folder in line with a list of recipes while making as little as possible. update finds
 * the recipes whose files are out of date, removes recorded files that nobody asks for, makes the
 * stale ones on several threads and then writes the manifest and the record. The record, the
 * faults and the count are shared: make changes them under m_mutex, the other steps run while no
 * worker does. The record is read once, in the constructor, and written at the end of each update.
 */
#include "tools/pack/Package.h"

#include "tools/pack/files.h"
#include "tools/pack/patches.h"

#include <algorithm>
#include <atomic>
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
    // Each worker fetches the next free number, so none is done twice. The jthreads join as they
    // are destroyed, before next is, and so the call returns only when all work is done. An
    // exception leaving work would end the program.
    std::atomic<size_t> next = 0;
    // With nothing to do there is no thread. The number of processors may be given as 0, when one
    // thread must still run.
    std::vector<std::jthread> workers(std::min<size_t>(count, std::max(1u, std::thread::hardware_concurrency())));
    for (std::jthread &worker : workers) {
        worker = std::jthread([&] {
            for (size_t i = next++; i < count; i = next++)
                work(i);
        });
    }
}

} // namespace

// The parameter has been moved from by then, so the path is built from m_folder, which is declared
// first and must stay so. "out" gives "out.made".
Package::Package(fs::path folder) : m_folder(std::move(folder)), m_recordPath(m_folder.string() + ".made") {
    readRecord();
}

std::vector<std::string> Package::update(const std::vector<Recipe> &recipes) {
    m_faults.clear();
    std::vector<Stale> stale = findStale(recipes);
    const size_t removed = removeOthers(recipes);
    inParallel(stale.size(), [&](size_t i) { make(stale[i]); });
    if (removed > 0 || !stale.empty() || !fs::exists(m_folder / kManifest))
        writeManifest(m_folder);
    writeRecord();
    // The threads finish in any order; sorting makes the list the same each time.
    std::ranges::sort(m_faults);
    return m_faults;
}

std::vector<Package::Stale> Package::findStale(const std::vector<Recipe> &recipes) {
    // A file made by an older version of this program is made again.
    static const std::string program = printOf(readFile("/proc/self/exe"));
    std::map<std::string, const Recipe *> makers;
    std::vector<Stale> stale;
    for (const Recipe &recipe : recipes) {
        bool isFirst = true;
        for (const std::string &file : recipe.files) {
            // emplace leaves an entry that is there alone, so this is the first recipe to ask for
            // the file. A later one is reported and not made at all, not even its other files.
            const Recipe *first = makers.emplace(file, &recipe).first->second;
            if (first != &recipe) {
                m_faults.push_back(recipe.place.text() + ": " + file + " is already made by " + first->place.text());
                isFirst = false;
            }
        }
        // Covers the program and the recipe's sources, so a change in either makes the files
        // stale.
        std::string print = printOf(program + recipe.from);
        if (isFirst && !isFresh(recipe, print))
            stale.push_back({&recipe, print});
    }
    return stale;
}

size_t Package::removeOthers(const std::vector<Recipe> &recipes) {
    std::set<std::string> asked;
    for (const Recipe &recipe : recipes)
        asked.insert(recipe.files.begin(), recipe.files.end());
    // Goes by the record: a file in the folder that was never recorded stays.
    return std::erase_if(m_record, [&](const auto &entry) {
        const std::string &file = entry.first;
        if (asked.contains(file))
            return false;
        fs::remove(m_folder / file);
        return true;
    });
}

void Package::make(const Stale &stale) {
    const auto &[recipe, print] = stale;
    try {
        std::vector<std::string> contents = recipe->make();
        // Drawing and writing need no lock, as each file belongs to one recipe only. There must
        // not be more contents than files.
        for (size_t i = 0; i < contents.size(); ++i)
            writeFile(m_folder / recipe->files[i], contents[i]);
        std::lock_guard lock(m_mutex);
        for (const std::string &file : recipe->files) {
            // Reached only when all files are written; a recipe that fails keeps its old entries.
            m_record[file] = print;
            m_made += 1;
        }
    } catch (const SourceError &fault) {
        std::lock_guard lock(m_mutex);
        m_faults.emplace_back(fault.what());
    } catch (const std::exception &fault) {
        std::lock_guard lock(m_mutex);
        m_faults.push_back(recipe->place.text() + ": " + fault.what());
    }
}

bool Package::isFresh(const Recipe &recipe, const std::string &print) const {
    // One missing or outdated file is enough to make all files of the recipe again.
    return std::ranges::all_of(recipe.files, [&](const std::string &file) {
        auto entry = m_record.find(file);
        return entry != m_record.end() && entry->second == print && fs::exists(m_folder / file);
    });
}

void Package::readRecord() {
    if (!fs::exists(m_recordPath))
        return;
    std::istringstream lines(readFile(m_recordPath));
    // The print ends at the first blank and the rest of the line is the path, which may have
    // blanks itself.
    for (std::string print, file; lines >> print && std::getline(lines >> std::ws, file);)
        m_record[file] = print;
}

void Package::writeRecord() const {
    std::string text;
    for (const auto &[file, print] : m_record)
        text.append(print).append(" ").append(file).append("\n");
    writeFile(m_recordPath, text);
}

} // namespace pack
