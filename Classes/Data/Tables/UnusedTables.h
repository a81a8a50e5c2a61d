#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>

// Tables that are loaded with the others and that nothing in the client asks.

namespace Dunmarrow {

struct SWorldDrop {
    std::int32_t id;
    std::int32_t values2[3];
    std::int32_t groups[30][5];
};

class CWorldDropBaseData : public CRowTable<SWorldDrop> {
protected:
    void readBuffer() override;
};

struct SAuguryDataBase {
    std::int32_t id;
    std::int32_t values2[4];
};

class CAuguryBaseData : public CRowTable<SAuguryDataBase> {
protected:
    void readBuffer() override;
};

struct SReportBuffData {
    std::int32_t id;
    std::int32_t values2[3];
};

class CReportBuffData : public CRowTable<SReportBuffData> {
protected:
    void readBuffer() override;
};

// The score for answers given right in a row.
struct SContinueAnswerData {
    std::int32_t answers;
    std::int32_t score;
};

class CContinueAnswerData : public CRowTable<SContinueAnswerData> {
protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
