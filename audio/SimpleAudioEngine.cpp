/*
 * Turns file names into full paths, limits volumes and hands each request to the class of the same
 * name outside this namespace. It holds no sound state of its own, only the pointer to its single
 * instance. The other engine is looked up at each call, so work after `end` reaches a new one.
 */
#include "audio/SimpleAudioEngine.h"

#include "audio/SimpleAudioFacade.h"
#include "engine/files/CCFileUtils.h"

#include <algorithm>
#include <typeinfo>

namespace OrvelSound {

static SimpleAudioEngine *s_sharedEngine = nullptr;

// The leading `::` matters: without it the name would mean the class of this namespace.
static ::SimpleAudioEngine *facade() {
    return ::SimpleAudioEngine::sharedEngine();
}

static std::string fullPath(const std::string &path) {
    return orvel2d::CCFileUtils::sharedFileUtils()->fullPathForFilename(path);
}

SimpleAudioEngine *SimpleAudioEngine::sharedEngine() {
    if (!s_sharedEngine)
        s_sharedEngine = new SimpleAudioEngine;
    return s_sharedEngine;
}

void SimpleAudioEngine::end() {
    // The pointer is cleared before the delete. The outer engine is ended even if no instance was
    // ever made here.
    delete std::exchange(s_sharedEngine, nullptr);
    ::SimpleAudioEngine::end();
}

long SimpleAudioEngine::getClassTypeInfo() {
    return orvel2d::typeInfoOf(typeid(SimpleAudioEngine).name());
}

void SimpleAudioEngine::preloadBackgroundMusic(const std::string &path) {
    facade()->preloadBackgroundMusic(fullPath(path));
}

void SimpleAudioEngine::playBackgroundMusic(const std::string &path, bool loop) {
    facade()->playBackgroundMusic(fullPath(path), loop);
}

void SimpleAudioEngine::stopBackgroundMusic(bool releaseData) {
    facade()->stopBackgroundMusic();
}

void SimpleAudioEngine::pauseBackgroundMusic() {
    facade()->pauseBackgroundMusic();
}

void SimpleAudioEngine::resumeBackgroundMusic() {
    facade()->resumeBackgroundMusic();
}

void SimpleAudioEngine::setBackgroundMusicVolume(float volume) {
    // 1.5 becomes 1 and -0.2 becomes 0 before the value goes on.
    facade()->setBackgroundMusicVolume(std::clamp(volume, 0.f, 1.f));
}

void SimpleAudioEngine::preloadEffect(const std::string &path) {
    facade()->preloadEffect(fullPath(path));
}

// A sound that can't play still gives a number: `CD_SOUND_REFUSED` or `CD_SOURCE_NONE`.
std::uint32_t SimpleAudioEngine::playEffect(const std::string &path, bool loop) {
    return facade()->playEffect(fullPath(path), loop);
}

void SimpleAudioEngine::stopAllEffects() {
    facade()->stopAllEffects();
}

void SimpleAudioEngine::setEffectsVolume(float volume) {
    facade()->setEffectsVolume(std::clamp(volume, 0.f, 1.f));
}

} // namespace OrvelSound
