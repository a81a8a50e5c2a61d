#include "Classes/Data/Tables/SensitiveWords.h"
#include "standin/alliances/Alliances.h"
#include "standin/shared/Others.h"
#include "tests/game/GameStage.h"
#include "tests/game/packageTables.h"

using Names = GameStage;

TEST_F(Names, ofTheServersPeopleAndAlliancesAreAllowedToPlayersToo) {
    loadPackageTables();
    std::vector<std::string> names;
    for (const standin::Other &other : standin::others())
        names.push_back(other.name);
    for (const standin::Alliance &alliance : standin::Alliances::firstOnes())
        names.push_back(alliance.name);
    for (const std::string &name : names)
        EXPECT_FALSE(IsContainSensitiveWord(name.c_str())) << name;
}
