#include "Classes/UI/Social/CNoticeLayer.h"

#include "Classes/Common/GameLog.h"

namespace Dunmarrow {

CNoticeLayer *CNoticeLayer::create() {
    logTips("there are no notices yet");
    return nullptr;
}

} // namespace Dunmarrow
