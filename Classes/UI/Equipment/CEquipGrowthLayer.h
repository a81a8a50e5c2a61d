#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/UI/Shared/EquipViews.h"
#include "Classes/UI/Shared/PendingRequest.h"
#include "Classes/UI/Shared/ScreenEffects.h"

namespace Dunmarrow {

// The base of the two popups in which a piece grows: it stands at their head, and they celebrate each step alike.
class CEquipGrowthLayer : public CFilterLayer {
public:
    void onExit() override;

protected:
    [[nodiscard]] bool initGrowth(const char *layout, int priority, int iconTag, int nameTag,
                                  const Data::CEquip &equip);

    // The screens below show the piece, and its wearer, as they are now.
    static void showGrowthBelow();
    // An effect on the piece, and what it has gained rises below the headline.
    void celebrate(std::uint32_t headline, const std::vector<std::string> &gains, std::function<void()> then);
    void setCaption(const char *line, const char *caption); // of a `growth`

    Remembered<Data::CEquip> m_equip;

private:
    ThingView m_thing;
    orvel2d::CCNode *m_texts = nullptr;
    ScreenEffects m_effects;
};

} // namespace Dunmarrow
