#pragma once

#include <string>
#include <unordered_map>
#include <vector>

class CDSoundEngine;

// Knows which file lies in which buffer of the sound engine.
class CDBufferManager {
public:
    explicit CDBufferManager(CDSoundEngine *engine) : m_soundEngine(engine) {}

    // -1 when the file isn't loaded and shall not be, or can't be.
    int bufferForFile(const std::string &path, bool create);
    void releaseBufferForFile(const std::string &path);

private:
    CDSoundEngine *m_soundEngine;
    std::unordered_map<std::string, int> m_loadedBuffers;
    std::vector<int> m_freedBuffers; // the last is taken first
    int m_nextBufferId = 0;
};
