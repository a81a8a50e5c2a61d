#pragma once

#include "Classes/Data/Player/CHero.h"
#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/UI/Shared/BeforeAndAfter.h"
#include "Classes/UI/Shared/ScreenEffects.h"

#include <array>

namespace Dunmarrow {

// The properties that training raises: life, attack, defence and the rate of critical hits.
inline constexpr int kTrainedProps = CriticalRate + 1;
using TrainedProps = std::array<float, kTrainedProps>;
TrainedProps trainedPropsOf(const Data::CHero &hero);

// What the hero has of a gain in its own value: promotion and bonds add their share.
float withBonuses(const Data::CHero &hero, int prop, float gain);

// The lines of the kind `change` whose tags follow each other.
template <std::size_t Count>
std::array<BeforeAndAfter, Count> findChanges(orvel2d::ui::Widget *parent, int firstTag) {
    std::array<BeforeAndAfter, Count> lines;
    for (BeforeAndAfter &line : lines)
        line = BeforeAndAfter(findWidget(parent, firstTag++));
    return lines;
}

// What lies under one tab of the training. It keeps no hero: it shows what its kind of training would cost and bring
// the one who stands on the stage.
class CTrainingPage : public CGameBaseLayer {
public:
    virtual void refresh() = 0;

    void onExit() override;

protected:
    static constexpr orvel2d::CCPoint kMiddle{384, 640};

    [[nodiscard]] bool initPage(const char *layout);

    static Data::CHero *hero(); // null for none
    void onTrained();           // the page and the red dots follow

    // The headline rises from the stage, and below it what the hero has more than before.
    void showGains(const std::string &headline, const Data::CHero &hero, const TrainedProps &before,
                   std::function<void()> then = {});

    ScreenEffects m_effects;

private:
    orvel2d::CCNode *m_flyHost = nullptr;
};

} // namespace Dunmarrow
