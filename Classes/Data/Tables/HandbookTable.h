#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>

namespace Dunmarrow {

struct STuJianHeroData {
    std::int32_t id;
    std::int32_t type;     // 0 to 3
    std::int32_t aptitude; // 11 to 14
    std::int32_t heroes[12];
};

struct STuJianPage {
    std::int32_t count;      // of the places that are filled
    std::int32_t heroes[12]; // 0: an empty place
};

// The heroes of the handbook, by type and aptitude.
class CTuJianHeroData : public CRowTable<STuJianHeroData> {
public:
    // The best aptitude, 14, has the slot 0, the aptitude 11 the slot 3. Null outside.
    const STuJianPage *getTypeZiZHiHero(int type, int slot) const;

protected:
    void readBuffer() override;
    void rowRead(STuJianHeroData &row) override;

private:
    STuJianPage m_pages[4][4] = {};
};

} // namespace Dunmarrow
