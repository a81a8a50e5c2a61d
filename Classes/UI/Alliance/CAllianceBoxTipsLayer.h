#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

namespace Dunmarrow {

// Asks before something is done to a member, or the player leaves.
class CAllianceBoxTipsLayer : public CFilterLayer, public SingleInstance<CAllianceBoxTipsLayer> {
public:
    enum Question { Dismiss, Appoint, HandOver, Kick, Leave, Dissolve }; // in the order of their texts

    static void ask(Question question, const std::string &name, std::function<void()> onConfirm); // unless it is open
    bool init() override;

private:
    void setTipsContent(std::function<void()> onConfirm, const std::string &name, Question question);

    std::function<void()> m_onConfirm;
};

} // namespace Dunmarrow
