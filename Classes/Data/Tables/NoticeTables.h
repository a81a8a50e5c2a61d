#pragma once

#include "Classes/Data/Tables/CRowTable.h"

#include <cstdint>
#include <vector>

namespace Dunmarrow {

// A piece of a notice's line.
struct SWorldNoticeItem {
    std::int32_t kind; // 1 this text, 2 the player, 3 a number, 4 the hero or equipment that the notice is about
    const char *text;

    void readCells(auto &cells) { cells(kind, text); }
};

struct SWorldNoticeData {
    std::int32_t type;
    std::vector<SWorldNoticeItem> segments;
};

// What all players are told when one of them was lucky; the type is the row's place, from 1.
class CWorldNoticeDataList : public CRowTable<SWorldNoticeData> {
public:
    const SWorldNoticeData *GetNoticeBaseByType(int type) const;

protected:
    void readBuffer() override;
};

struct SNoticeData {
    std::int32_t number;
    const char *text;
};

// The announcements of the notice popup.
class CNoticeData : public CRowTable<SNoticeData> {
public:
    const SNoticeData *GetNoticeData(unsigned int index) const; // from 0
    int GetNoticeDataLine() const { return GetBaseDataNum(); }

protected:
    void readBuffer() override;
};

} // namespace Dunmarrow
