#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/NetWork/GameNetManager.h"

// While the server's answer is awaited, nothing can be touched; after half a second a wheel says so. The answer's
// handler removes the overlay; without an answer it goes by itself after 15 seconds.
void AddNetDelayLayer(bool showLoading);
void RemoveNetDelayLayer();
void ProlongNetDelayLayer(); // a part of what is awaited has come: the 15 seconds begin anew

// What SendRequestAndWait and PendingRequest are made of.
OpenRequests::Number sendAndWait(Dunmarrow::Net::_SNetPacket *request); // 0 when nothing is awaited
bool isAwaited(OpenRequests::Number request);
void waitAgain(OpenRequests::Number request);

// Asks for what the answer brings, and waits. Nobody waits for a request that could not be sent, and nobody pays twice
// for one whose answer is late: until it is answered, refused or lost with the line, the same request only waits again.
//     SendRequestAndWait(kBuyAgain, std::uint8_t{1});
// Where the answer won't say what it is about, a PendingRequest keeps that (UI/Shared/PendingRequest.h).
template <class... Fields>
void SendRequestAndWait(MessageName message, const Fields &...fields) {
    sendAndWait(writeRequest(message, fields...));
}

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

} // namespace Dunmarrow
