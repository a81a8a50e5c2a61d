#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/NetWork/GameNetManager.h"

// While the server's answer is awaited, nothing can be touched. The answer's handler removes the overlay; without an
// answer it goes by itself after 15 seconds.
void AddNetDelayLayer(bool showLoading);
void RemoveNetDelayLayer();
void ProlongNetDelayLayer(); // a part of what is awaited has come: the 15 seconds begin anew

// Sends a request and waits. Nobody waits for one that could not be sent.
//     SendRequestAndWait(kBuyAgain, std::uint8_t{1});
template <class... Fields>
void SendRequestAndWait(MessageName message, const Fields &...fields) {
    if (SendRequest(message, fields...))
        AddNetDelayLayer(true);
}

// Nothing can be touched for two seconds.
void AddTouchIsolationLayer();
void RemoveTouchIsolationLayer();

namespace Dunmarrow {

class CNetDelayLayer : public CFilterLayer, public SingleInstance<CNetDelayLayer> {
public:
    static CNetDelayLayer *create() { return orvel2d::createObject<CNetDelayLayer>(); }
    bool init() override;
    void onEnter() override;

    void SetLoadingVisible(bool visible);
    void CheckTimeout(float dt); // once a frame
    void RestartTimeout() { m_elapsed = 0; }

private:
    orvel2d::ui::Widget *m_loading = nullptr;
    float m_elapsed = 0;
};

class CTouchIsolationLayer : public CFilterLayer, public SingleInstance<CTouchIsolationLayer> {
public:
    static CTouchIsolationLayer *create() { return orvel2d::createObject<CTouchIsolationLayer>(); }
    bool init() override;
    void update(float dt) override;

private:
    float m_elapsed = 0;
};

} // namespace Dunmarrow
