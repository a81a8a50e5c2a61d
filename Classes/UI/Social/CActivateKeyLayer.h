#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

namespace Dunmarrow {

class TextBox;

// Asks for a gift code. A good one brings a letter, which closes this popup; a bad one brings the server's refusal.
class CActivateKeyLayer : public CFilterLayer, public SingleInstance<CActivateKeyLayer>, public Data::CPlayerObserver {
public:
    static CActivateKeyLayer *create() { return orvel2d::createObject<CActivateKeyLayer>(); }
    bool init() override;
    void onGiftsChanged() override;
    void onRefusal() { m_isCodeSent = false; } // the next letter is another one

private:
    void redeem();

    TextBox *m_code = nullptr;
    bool m_isCodeSent = false; // and its letter awaited
};

} // namespace Dunmarrow
