/*
 * Gives each loaded file a buffer number and takes freed numbers again before new ones.
 */
#include "audio/CDBufferManager.h"

#include "audio/CDSoundEngine.h"

int CDBufferManager::bufferForFile(const std::string &path, bool create) {
    if (const auto loaded = m_loadedBuffers.find(path); loaded != m_loadedBuffers.end())
        return loaded->second;
    if (!create)
        return -1;
    if (m_freedBuffers.empty())
        m_freedBuffers.push_back(m_nextBufferId++);
    // Popped only after loading succeeded. If the very first file fails, 0 stays in m_freedBuffers
    // and the next file tries it again.
    const int buffer = m_freedBuffers.back();
    if (!m_soundEngine->loadBuffer(buffer, path))
        return -1;
    m_freedBuffers.pop_back();
    return m_loadedBuffers[path] = buffer;
}

void CDBufferManager::releaseBufferForFile(const std::string &path) {
    const int buffer = bufferForFile(path, false);
    if (buffer < 0)
        return;
    m_soundEngine->unloadBuffer(buffer);
    m_loadedBuffers.erase(path);
    m_freedBuffers.push_back(buffer);
}
