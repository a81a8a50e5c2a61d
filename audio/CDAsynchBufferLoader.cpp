/*
 * Loads the requested sounds in turn and reports the share done; if the closing flag is set before
 * one of them, it stops without the notice.
 */
#include "audio/CDAsynchBufferLoader.h"

#include "audio/CDSoundEngine.h"
#include "platform/Notices.h"

void CDAsynchBufferLoader::operator()(const std::atomic<bool> &closing) const {
    float progress = 0;
    m_soundEngine->setAsynchLoadProgress(progress);
    for (const auto &request : m_loadRequests) {
        if (closing)
            return;
        m_soundEngine->loadBuffer(request->soundId(), request->filePath());
        progress += 1 / static_cast<float>(m_loadRequests.size());
        m_soundEngine->setAsynchLoadProgress(progress);
    }
    // The added fractions may miss 1 slightly, and an empty list adds none.
    m_soundEngine->setAsynchLoadProgress(1);
    platform::Notices::post({.name = kCDN_AsynchLoadComplete});
}
