#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "extensions/Studio/GUI/CheckBox.h"

#include <array>

namespace Dunmarrow {

// Asks which of the three middle qualities a list shall choose at once. Its owner may keep it and show it again; it
// always begins with none ticked.
class QualityFilterLayer : public CFilterLayer {
public:
    static QualityFilterLayer *create() { return orvel2d::createObject<QualityFilterLayer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    // Called when the player confirms at least one. Only meanwhile are they told, the lowest first.
    void SetCallback(std::function<void()> callback) { m_callback = std::move(callback); }
    const std::vector<int> &GetSelectedQualities() const { return m_qualities; }

private:
    void tickAll(bool isTicked);
    void OnSelectAllClicked() { tickAll(true); }
    void OnConfirmClicked();

    std::array<orvel2d::ui::CheckBox *, 3> m_boxes{};
    std::function<void()> m_callback;
    std::vector<int> m_qualities;
};

} // namespace Dunmarrow
