#include "Classes/UI/Heroes/WhereToGet.h"

#include "Classes/Game/SignOutReset.h"

namespace Dunmarrow {

static const SignOutReset s_reset([] { SkipLayerInfoData::getInstance().RestSkipData(); });

SkipLayerInfoData &SkipLayerInfoData::getInstance() {
    static auto &s_way = *new SkipLayerInfoData; // the scene still resets it when the program ends
    return s_way;
}

void SkipLayerInfoData::InitData(bool isActive, int returnInterface, int heroId) {
    m_isActive = isActive;
    m_returnInterface = returnInterface;
    m_heroId = heroId;
}

void SkipLayerInfoData::ExuteFunc() const {
    if (const std::function<void()> refresh = m_refresh) // a copy: it may end the way
        refresh();
}

void SkipLayerInfoData::RestSkipData() {
    *this = {};
    closeSkipLayers();
}

} // namespace Dunmarrow
