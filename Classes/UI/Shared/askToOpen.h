#pragma once

#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/Game/NetDelayLayer.h"

// For a screen that the answer to an empty request opens. While there is no such screen nobody would take the answer,
// and the player is told so at once.
inline void askToOpen(InterfaceIndex screen, MessageName request) {
    if (HasInterface(screen))
        SendRequestAndWait(request);
    else
        OpenInterface(screen);
}
