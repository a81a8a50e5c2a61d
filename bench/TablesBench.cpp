#include "Classes/Common/Paths.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/CProperty.h"
#include "engine/files/CCFileUtils.h"
#include "tests/support/TemporaryFolder.h"

#include <benchmark/benchmark.h>

using Dunmarrow::CGameDataManager;

namespace {

std::uint32_t wordAt(const unsigned char *bytes) {
    std::uint32_t word;
    std::memcpy(&word, bytes, 4);
    return word;
}

// Calls visit(kind, cell, size) for each cell of a table's file. Kind 2 is a text.
template <class Visit>
void walkCells(const unsigned char *file, Visit visit) {
    constexpr std::uint32_t kText = 2;
    const std::uint32_t rows = wordAt(file + 4), columns = wordAt(file + 8);
    const unsigned char *kinds = file + 12, *cell = kinds + 4 * columns;
    for (std::uint32_t row = 0; row < rows; ++row)
        for (std::uint32_t column = 0; column < columns; ++column) {
            const std::size_t size = 4 + (wordAt(kinds + 4 * column) == kText ? wordAt(cell) : 0);
            visit(column, cell, size);
            cell += size;
        }
}

std::unique_ptr<unsigned char[]> readFile(const std::string &path, unsigned long &size) {
    return orvel2d::CCFileUtils::sharedFileUtils()->getFileData(path, "rb", &size);
}

// The package's tables, or copies with every row `times` over, whose first cells differ.
std::string folderOf(int times) {
    static const TemporaryFolder s_folder;
    const std::string package = getBundlePath() + "data/";
    if (times == 1)
        return package;
    for (const auto &[name, table] : CGameDataManager().tables()) {
        unsigned long size;
        const auto file = readFile(package + name + ".dat", size);
        const std::uint32_t rows = wordAt(file.get() + 4), columns = wordAt(file.get() + 8);
        std::string large(reinterpret_cast<const char *>(file.get()), 12 + 4 * columns);
        const std::uint32_t allRows = rows * times;
        std::memcpy(large.data() + 4, &allRows, 4);
        for (std::uint32_t copy = 0; copy < static_cast<std::uint32_t>(times); ++copy)
            walkCells(file.get(), [&](std::uint32_t column, const unsigned char *cell, std::size_t bytes) {
                const std::uint32_t first = wordAt(cell) + copy * 1000000;
                const bool isKey = column == 0 && bytes == 4;
                large.append(isKey ? reinterpret_cast<const char *>(&first) : reinterpret_cast<const char *>(cell),
                             bytes);
            });
        s_folder.write(name + ".dat", large);
    }
    return s_folder.path();
}

void load(benchmark::State &state, int times) {
    const std::string folder = folderOf(times);
    for (auto _ : state) {
        CGameDataManager manager;
        for (const auto &[name, table] : manager.tables())
            table->LoadDataFile((folder + name + ".dat").c_str());
    }
}

// What loading is measured against: the same files in memory, each cell looked at once.
void walk(benchmark::State &state, int times) {
    const std::string folder = folderOf(times);
    const auto tables = CGameDataManager().tables();
    std::size_t bytes = 0;
    for (auto _ : state)
        for (const auto &[name, table] : tables) {
            unsigned long size;
            const auto file = readFile(folder + name + ".dat", size);
            bytes += size;
            std::uint32_t sum = 0;
            walkCells(file.get(), [&](std::uint32_t, const unsigned char *cell, std::size_t) { sum += wordAt(cell); });
            benchmark::DoNotOptimize(sum);
        }
    state.SetBytesProcessed(static_cast<std::int64_t>(bytes));
}

// Texts that were read stay until the program ends, and every further one looks for room among them. The game loads its
// tables once, so a few rounds are measured, the long ones first.
BENCHMARK_CAPTURE(walk, large, 100)->Name("Tables/large/walked")->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK_CAPTURE(load, large, 100)->Name("Tables/large")->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK_CAPTURE(walk, all, 1)->Name("Tables/all/walked")->Unit(benchmark::kMicrosecond)->Iterations(100);
BENCHMARK_CAPTURE(load, all, 1)->Name("Tables/all")->Unit(benchmark::kMicrosecond)->Iterations(100);

} // namespace
