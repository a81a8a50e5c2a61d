#include "Classes/UI/Home/PurchaseTips.h"

#include "Classes/Common/GameLog.h"

bool AddTiLiTipsLayer() {
    logTips("stamina can't be bought yet");
    return false;
}
