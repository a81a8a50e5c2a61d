// The house's one rule: no file includes one from a higher floor.

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace {

// From the ground up. Folders of one floor may know each other.
const std::vector<std::vector<std::string_view>> kFloors = {
    {"platform/"},
    {"engine/"},
    {"audio/", "extensions/"},
    {"Classes/Common/"},
    {"Classes/NetWork/", "Classes/Patch/"},
    {"Classes/Data/Tables/"},
    {"Classes/Data/"},
    {"Classes/Game/"},
    {"Classes/Channel/"},
    {"Classes/UI/", "Classes/Battle/"},
    {"Classes/Messages/"},
    {"ios/"},
};
constexpr int kOutside = -1;

int floorOf(std::string_view path) {
    for (int floor = 0; floor < std::ssize(kFloors); ++floor)
        for (const std::string_view folder : kFloors[floor])
            if (path.starts_with(folder))
                return floor;
    return kOutside;
}

struct Include {
    std::string file;
    std::string header;
};

// Of our own headers, which stand in quotes with their whole path.
std::vector<Include> includesIn(std::initializer_list<const char *> rooms) {
    constexpr std::string_view kStart = "#include \"";
    std::vector<Include> includes;
    for (const char *room : rooms)
        for (const auto &entry : std::filesystem::recursive_directory_iterator(room)) {
            if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp")
                continue;
            std::ifstream file(entry.path());
            for (std::string line; std::getline(file, line);)
                if (line.starts_with(kStart))
                    includes.push_back(
                        {entry.path(), line.substr(kStart.size(), line.find('"', kStart.size()) - kStart.size())});
        }
    EXPECT_FALSE(includes.empty());
    return includes;
}

} // namespace

TEST(Floors, nobodyLooksUp) {
    for (const auto &[file, header] : includesIn({"platform", "engine", "audio", "extensions", "Classes", "ios"})) {
        EXPECT_NE(floorOf(header), kOutside) << file << " includes " << header << ", which lies on no floor";
        EXPECT_LE(floorOf(header), floorOf(file)) << file << " includes " << header << " from a higher floor";
    }
}

// The battle knows the screens that it leads to, and they know only how to reach it.
TEST(Floors, screensReachTheBattleByOneHeader) {
    for (const auto &[file, header] : includesIn({"Classes/UI"}))
        EXPECT_TRUE(!header.starts_with("Classes/Battle/") || header == "Classes/Battle/Scene/BattleScreens.h")
            << file << " includes " << header;
}

// Else the client would be tested against itself.
TEST(Floors, theStandInKnowsNothingOfTheClient) {
    for (const auto &[file, header] : includesIn({"standin"}))
        EXPECT_EQ(floorOf(header), kOutside) << file << " includes " << header;
}
