#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

#include <string>
#include <vector>

class CDSoundEngine;

constexpr const char *kCDN_AsynchLoadComplete = "kCDN_AsynchLoadComplete";

class CDBufferLoadRequest : public orvel2d::CCObject {
public:
    CDBufferLoadRequest(int soundId, std::string filePath) : m_soundId(soundId), m_filePath(std::move(filePath)) {}

    int soundId() const { return m_soundId; }
    const std::string &filePath() const { return m_filePath; }

private:
    int m_soundId;
    std::string m_filePath;
};

// Loads a list of buffers, keeps the engine's progress and posts the notice at the end, all on the thread that runs it.
class CDAsynchBufferLoader {
public:
    CDAsynchBufferLoader(std::vector<orvel2d::StrongRef<CDBufferLoadRequest>> requests, CDSoundEngine *engine)
        : m_loadRequests(std::move(requests)), m_soundEngine(engine) {}

    void operator()(const std::atomic<bool> &closing) const; // the engine ends: what isn't loaded yet is left out

private:
    std::vector<orvel2d::StrongRef<CDBufferLoadRequest>> m_loadRequests;
    CDSoundEngine *m_soundEngine;
};
