#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/NetWork/OpenRequests.h"

namespace Dunmarrow {

class TextBox;

// Asks for a gift code. A good one brings a letter, which closes this popup; a bad one brings the server's refusal.
class CActivateKeyLayer : public CFilterLayer, public SingleInstance<CActivateKeyLayer>, public Data::CPlayerObserver {
public:
    static CActivateKeyLayer *create() { return orvel2d::createObject<CActivateKeyLayer>(); }
    bool init() override;
    void onGiftsChanged() override;

private:
    void redeem();

    TextBox *m_code = nullptr;
    OpenRequests::Number m_request = 0; // with the last code
};

} // namespace Dunmarrow
