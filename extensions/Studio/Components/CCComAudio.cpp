/*
 * Sets up a sound from a component's description and forwards playing and stopping to the shared
 * audio engine. `serialize` resolves the path, and the description's class then decides between
 * music, which starts at once, and an effect, which is just preloaded. Both preload methods also
 * record the file and reset the loop flag.
 */
#include "extensions/Studio/Components/CCComAudio.h"

#include "audio/SimpleAudioEngine.h"
#include "engine/files/CCFileUtils.h"
#include "extensions/Studio/Components/ComponentDescription.h"
#include "extensions/Studio/Reader/ObjectFactory.h"

namespace orvel2d::extension {

namespace {

const ObjectFactory::TInfo s_type("CCComAudio", &CCComAudio::createInstance);

OrvelSound::SimpleAudioEngine *engine() {
    return OrvelSound::SimpleAudioEngine::sharedEngine();
}

} // namespace

CCComAudio::CCComAudio() {
    setName("CCComAudio");
}

CCComAudio *CCComAudio::create() {
    return createObject<CCComAudio>();
}

void CCComAudio::onExit() {
    stopBackgroundMusic(true);
    stopAllEffects();
}

bool CCComAudio::serialize(void *data) {
    const auto description = readDescription(data, {.file = 4, .count = 6});
    if (!description || !description->path || description->resourceType != 0)
        return false;
    nameComponent(*this, *description);
    // An empty path is not null and so gets past the first check; it is refused here, after the
    // component has its name.
    if (!*description->path)
        return false;
    const std::string path = CCFileUtils::sharedFileUtils()->fullPathForFilename(description->path);
    // Never null here, as `readDescription` gives no description without a class.
    const std::string_view className = description->className;
    if (className == "CCBackgroundAudio") {
        preloadBackgroundMusic(path.c_str());
        // Must follow the preloading, which sets the flag back to false.
        setLoop(description->loop);
        playBackgroundMusic(path.c_str(), description->loop);
        return true;
    }
    if (className == "CCComAudio") {
        preloadEffect(path.c_str());
        return true;
    }
    return false;
}

void CCComAudio::preloadBackgroundMusic(const char *path) {
    engine()->preloadBackgroundMusic(path);
    setFile(path);
    setLoop(false);
}

void CCComAudio::playBackgroundMusic(const char *path, bool loop) {
    engine()->playBackgroundMusic(path, loop);
}

void CCComAudio::stopBackgroundMusic(bool releaseData) {
    engine()->stopBackgroundMusic(releaseData);
}

void CCComAudio::preloadEffect(const char *path) {
    engine()->preloadEffect(path);
    setFile(path);
    setLoop(false);
}

void CCComAudio::stopAllEffects() {
    engine()->stopAllEffects();
}

} // namespace orvel2d::extension
