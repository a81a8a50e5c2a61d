#pragma once

#include <functional>

namespace orvel2d {
class CCNode;
}

// The popups that say where a material or a hero's souls can be had, and lead there. They are children of the screen
// that opens them, so they are still there when the player comes back to `returnInterface`.
void AddMaterialSkipLayer(orvel2d::CCNode *parent, int itemId, int returnInterface, int heroId);
void AddHeroSoulSkipLayer(orvel2d::CCNode *parent, int heroId, int returnInterface);
void closeSkipLayers();

namespace Dunmarrow {

// The way from such a popup to a mission and back, while the player is on it. The battle's and the sweep's results lead
// back by it; the screen that he returns to lets the popup count anew.
class SkipLayerInfoData {
public:
    static SkipLayerInfoData &getInstance();

    void InitData(bool isActive, int returnInterface, int heroId);
    void SetCallBackFunc(std::function<void()> refresh) { m_refresh = std::move(refresh); }
    void ExuteFunc() const; // runs the refresh
    void RestSkipData();    // the way ends, and the popups close

    bool isActive() const { return m_isActive; }
    int returnInterface() const { return m_returnInterface; }
    int heroId() const { return m_heroId; } // whom the screen was about

private:
    bool m_isActive = false;
    int m_returnInterface = 0;
    int m_heroId = 0;
    std::function<void()> m_refresh;
};

} // namespace Dunmarrow
