#pragma once

#include "engine/nodes/CCComponent.h"

#include <string>

namespace orvel2d::extension {

// A sound that belongs to a node: music that starts as soon as it is read, or an effect made ready. When it leaves the
// node, all sound stops.
class CCComAudio : public CCComponent {
public:
    CCComAudio();

    static CCComAudio *create();
    static CCObject *createInstance() { return create(); }

    void onExit() override;
    bool serialize(void *description) override; // a ComSerializeData

    void preloadBackgroundMusic(const char *path); // which becomes the component's file, as below
    void playBackgroundMusic(const char *path, bool loop);
    void stopBackgroundMusic(bool releaseData);
    void preloadEffect(const char *path);
    void stopAllEffects();

    void setFile(const char *path) { m_file = path; }
    const char *getFile() const { return m_file.c_str(); }
    void setLoop(bool loop) { m_loop = loop; }
    bool isLoop() const { return m_loop; }

private:
    std::string m_file;
    bool m_loop = false;
};

} // namespace orvel2d::extension
