/*
 * Makes and ends the one shared manager and fits the game's sound to the platform's audio session.
 * The mode picks a session category and sets m_willPlayBackgroundMusic, which is asked before
 * music starts or goes on. Notices bring interruptions, a missing OpenAL context and, if wished,
 * the program's leaving and return; flags pair each end with its beginning, so that an end alone
 * does nothing. s_lock guards the shared manager and its state. After end() the next
 * sharedManager() makes a new manager in the mode configured last.
 */
#include "audio/CDAudioManager.h"

#include "audio/CDSoundEngine.h"
#include "platform/Life.h"

#include <AL/alc.h>
#include <chrono>
#include <future>
#include <mutex>
#include <thread>

using platform::AudioSession::Category;

static std::recursive_mutex s_lock; // observers of a new manager may ask for it
static CDAudioManager *s_sharedManager = nullptr;
static CDAudioManagerState s_state = CDAudioManagerState::none;
static CDAudioMode s_configuredMode = CDAudioMode::musicWhenAlone;
static std::future<void> s_creation;

CDAudioManager *CDAudioManager::sharedManager() {
    const std::lock_guard guard(s_lock);
    if (!s_sharedManager) {
        s_sharedManager = new CDAudioManager(s_configuredMode);
        s_state = CDAudioManagerState::created;
        // Posted after s_sharedManager is set, so that an observer calling sharedManager() gets
        // this manager instead of making a second one.
        platform::Notices::post({.name = kCDN_AudioManagerInitialised});
    }
    return s_sharedManager;
}

CDAudioManagerState CDAudioManager::sharedManagerState() {
    const std::lock_guard guard(s_lock);
    return s_state;
}

void CDAudioManager::configure(CDAudioMode mode) {
    const std::lock_guard guard(s_lock);
    s_configuredMode = mode;
}

void CDAudioManager::initAsynchronously(CDAudioMode mode) {
    const std::lock_guard guard(s_lock);
    // While a manager is being made or is there, a further call changes neither the configured
    // mode nor the thread.
    if (s_state != CDAudioManagerState::none)
        return;
    s_state = CDAudioManagerState::beingCreated;
    configure(mode);
    // The new thread waits in sharedManager() until this function gives up s_lock. The future is
    // kept, since that of std::async waits for its thread when destroyed.
    s_creation = std::async(std::launch::async, [] { sharedManager(); });
}

void CDAudioManager::end() {
    // Waits before taking s_lock: the creating thread needs that lock to finish, so waiting with
    // it held would never end.
    if (s_creation.valid())
        s_creation.get();
    const std::lock_guard guard(s_lock);
    if (CDAudioManager *manager = std::exchange(s_sharedManager, nullptr))
        manager->release();
    s_state = CDAudioManagerState::none;
}

CDAudioManager::CDAudioManager(CDAudioMode mode) {
    using platform::Notices::observe;
    setMode(mode);
    m_soundEngine = orvel2d::StrongRef<CDSoundEngine>::adopt(new CDSoundEngine);
    for (auto &channel : m_audioSourceChannels)
        channel = orvel2d::StrongRef<CDLongAudioSource>::adopt(new CDLongAudioSource);
    backgroundMusic()->setBackgroundMusic(true);
    backgroundMusic()->setDelegate(this);
    m_observers.push_back(
        observe(platform::AudioSession::kInterruptionBegan, [this](const auto &) { audioSessionInterrupted(); }));
    m_observers.push_back(
        observe(platform::AudioSession::kInterruptionEnded, [this](const auto &) { audioSessionResumed(); }));
    m_observers.push_back(observe(kCDN_BadAlContext, [this](const auto &) { badAlContextHandler(); }));
}

CDAudioManager::~CDAudioManager() {
    stopBackgroundMusic();
    backgroundMusic()->setDelegate(nullptr); // others may still have it
    m_soundEngine = nullptr;
    m_observers.clear();
    audioSessionSetActive(false);
}

void CDAudioManager::setMode(CDAudioMode mode) {
    m_mode = mode;
    switch (mode) {
    case CDAudioMode::effectsOnly:
        return takeCategory(Category::ambient, false);
    case CDAudioMode::effectsAndMusic:
        return takeCategory(Category::soloAmbient, true);
    case CDAudioMode::mediaPlayback:
        return takeCategory(Category::playback, true);
    case CDAudioMode::playAndRecord:
        return takeCategory(Category::playAndRecord, true);
    // For musicWhenAlone the machine decides: ambient without music while other sound plays,
    // otherwise soloAmbient with music. It is asked anew at each setMode().
    default:
        return isOtherAudioPlaying() ? takeCategory(Category::ambient, false)
                                     : takeCategory(Category::soloAmbient, true);
    }
}

void CDAudioManager::takeCategory(Category category, bool withMusic) {
    m_willPlayBackgroundMusic = withMusic;
    audioSessionSetCategory(category);
}

bool CDAudioManager::audioSessionSetCategory(Category category) {
    return platform::AudioSession::setCategory(category);
}

bool CDAudioManager::audioSessionSetActive(bool active) {
    return platform::AudioSession::setActive(active);
}

bool CDAudioManager::isOtherAudioPlaying() const {
    return platform::AudioSession::isOtherAudioPlaying();
}

bool CDAudioManager::isDeviceMuted() const {
    return platform::AudioSession::route().empty();
}

CDLongAudioSource *CDAudioManager::audioSourceForChannel(int channel) const {
    const bool isThere = channel >= 0 && channel < static_cast<int>(m_audioSourceChannels.size());
    return isThere ? m_audioSourceChannels[static_cast<std::size_t>(channel)].get() : nullptr;
}

CDLongAudioSource *CDAudioManager::audioSourceLoad(const std::string &path, int channel) {
    CDLongAudioSource *source = audioSourceForChannel(channel);
    if (source)
        source->load(path);
    // Given back even when the file couldn't be opened; null tells only that there is no such
    // channel.
    return source;
}

void CDAudioManager::preloadBackgroundMusic(const std::string &path) {
    backgroundMusic()->load(path);
}

void CDAudioManager::playBackgroundMusic(const std::string &path, bool loop) {
    backgroundMusic()->load(path);
    backgroundMusic()->setNumberOfLoops(loop ? -1 : 0);
    // When music may not play or is muted, the file is still loaded and its loops are set, but it
    // isn't started. resumeBackgroundMusic() won't start it either, as load() clears paused().
    if (m_willPlayBackgroundMusic && !mute())
        backgroundMusic()->play();
}

void CDAudioManager::stopBackgroundMusic() {
    backgroundMusic()->stop();
}

void CDAudioManager::pauseBackgroundMusic() {
    backgroundMusic()->pause();
}

void CDAudioManager::resumeBackgroundMusic() {
    if (m_willPlayBackgroundMusic && !mute() && backgroundMusic()->paused())
        backgroundMusic()->resume();
}

void CDAudioManager::rewindBackgroundMusic() {
    backgroundMusic()->rewind();
}

bool CDAudioManager::isBackgroundMusicPlaying() const {
    return backgroundMusic()->isPlaying();
}

void CDAudioManager::setBackgroundMusicCompletionListener(std::function<void()> listener) {
    m_backgroundMusicCompletionListener = std::move(listener);
}

void CDAudioManager::cdAudioSourceDidFinishPlaying(CDLongAudioSource *source) {
    if (const auto listener = m_backgroundMusicCompletionListener) // it may name another
        listener();
}

void CDAudioManager::muteChanged() {
    m_soundEngine->setMute(mute());
    for (const auto &channel : m_audioSourceChannels)
        channel->setMute(mute());
}

void CDAudioManager::enabledChanged() {
    m_soundEngine->setEnabled(enabled());
    for (const auto &channel : m_audioSourceChannels)
        channel->setEnabled(enabled());
}

void CDAudioManager::setResignBehavior(CDResignBehavior behavior, bool autoHandle) {
    using platform::Notices::observe;
    m_resignBehavior = behavior;
    // The order matters: without autoHandle the flag stays untouched, so that a later call with it
    // still sets up the observers. Once they are there, further calls change only the behaviour
    // and add no second set.
    if (!autoHandle || std::exchange(m_isObservingAppEvents, true))
        return;
    m_observers.push_back(
        observe(platform::Life::kWillResignActive, [this](const auto &) { applicationWillResignActive(); }));
    m_observers.push_back(
        observe(platform::Life::kDidBecomeActive, [this](const auto &) { applicationDidBecomeActive(); }));
    m_observers.push_back(
        observe(platform::Life::kWillTerminate, [this](const auto &) { applicationWillTerminate(); }));
}

void CDAudioManager::applicationWillResignActive() {
    m_resigned = true;
    audioSessionSetCategory(Category::ambient);
    if (m_resignBehavior == CDResignBehavior::playOn)
        return;
    for (const auto &channel : m_audioSourceChannels) {
        // Noted before stop(), after which isPlaying() would no longer tell. With `stop` nothing
        // is noted, and the return resumes nothing.
        if (m_resignBehavior == CDResignBehavior::stopAndResume)
            channel->setSystemPaused(channel->isPlaying());
        channel->stop();
    }
}

void CDAudioManager::applicationDidBecomeActive() {
    if (!std::exchange(m_resigned, false))
        return;
    setMode(m_mode); // other programs may play by now, or have stopped
    // setMode() may just have turned m_willPlayBackgroundMusic off: in musicWhenAlone, what was
    // stopped on leaving stays stopped if another program plays now.
    if (m_resignBehavior != CDResignBehavior::stopAndResume || !m_willPlayBackgroundMusic)
        return;
    for (const auto &channel : m_audioSourceChannels) {
        if (channel->systemPaused())
            channel->resume();
        channel->setSystemPaused(false);
    }
}

void CDAudioManager::applicationWillTerminate() {
    stopBackgroundMusic();
}

// Without a current context the sound engine plays nothing new.
void CDAudioManager::audioSessionInterrupted() {
    if (std::exchange(m_interrupted, true))
        return;
    audioSessionSetActive(false);
    alcMakeContextCurrent(nullptr);
}

void CDAudioManager::audioSessionResumed() {
    constexpr int kTries = 11;
    if (!std::exchange(m_interrupted, false))
        return;
    // Up to 11 tries with 10 pauses of 500 ms between them, so five seconds of sleep at most, all
    // on the calling thread.
    for (int tries = 1; !audioSessionSetActive(true) && tries < kTries; ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(500));
    // A context that was made current in the meantime is left as it is.
    if (!alcGetCurrentContext())
        alcMakeContextCurrent(m_soundEngine->openALContext());
}

void CDAudioManager::badAlContextHandler() {
    // Reached when CDSoundEngine::playSound() finds no current context. It ends the interruption
    // without waiting for kInterruptionEnded; that notice then finds m_interrupted false and does
    // nothing. Outside an interruption a missing context is left alone.
    if (m_interrupted && !alcGetCurrentContext())
        audioSessionResumed();
}
