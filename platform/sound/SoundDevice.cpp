/*
 * Opens the OpenAL device and its contexts, and has a thread ask the suppliers for more sound
 * every 50 milliseconds. The contexts own the device; here only a weak pointer is kept, so it
 * closes with the last of them. When held, a loopback device takes its place, no thread is
 * started, and render() calls the suppliers itself and hands back the mixed samples. One lock
 * guards the device and its settings, another the list of suppliers.
 */
#include "platform/SoundDevice.h"
#include "platform/Complaint.h"

#include <AL/alc.h>
#include <AL/alext.h>
#include <algorithm>
#include <cassert>
#include <condition_variable>
#include <cstdlib>
#include <dlfcn.h>
#include <mutex>
#include <thread>

namespace platform::SoundDevice {

namespace {

constexpr int kHeldRate = 44100;
constexpr std::chrono::milliseconds kRound{50};

// The name and the type must belong together, as the cast checks nothing.
template <class Function>
Function extension(const char *name) {
    return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}

std::mutex s_lock; // for the device and what it is to be
std::weak_ptr<ALCdevice> s_device;
int s_rate = 0; // 0: the machine's own
bool s_isHeld = false;
bool s_isPaused = false;
bool s_isMissing = false; // we looked for a device once, and in vain

std::mutex s_suppliersLock;
std::vector<Supplier *> s_suppliers;
std::jthread s_rounds;

// OpenAL and ALSA fill the console when they find no device. What there is to say, we say ourselves.
const int s_quietOpenAL = ::setenv("ALSOFT_LOGLEVEL", "0", 0); // now, because no other thread may run yet
void dropMessage(const char *file, int line, const char *function, int error, const char *format, ...) {}
void quietAlsa() {
    // Looked up at run time, so that nothing here has to be linked with ALSA; where it isn't
    // loaded, there is nothing to quiet.
    if (void *setHandler = ::dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"))
        reinterpret_cast<int (*)(decltype(&dropMessage))>(setHandler)(&dropMessage);
}

// The caller holds s_lock. After one vain search the answer is null at once, without a second
// complaint.
std::shared_ptr<ALCdevice> openDevice() {
    ALCdevice *device = nullptr;
    if (s_isHeld) {
        device = extension<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT")(nullptr);
    } else if (!s_isMissing) {
        quietAlsa();
        device = alcOpenDevice(nullptr);
        s_isMissing = !device;
        if (s_isMissing)
            complain("This machine has no sound device; the game plays in silence");
    }
    // A shared pointer calls its deleter for a null device too, hence the check.
    return {device, [](ALCdevice *opened) {
                if (opened)
                    alcCloseDevice(opened);
            }};
}

void supplyAll() {
    const std::lock_guard guard(s_suppliersLock);
    for (Supplier *supplier : s_suppliers)
        supplier->supply();
}

void makeRounds(const std::stop_token &stop) {
    std::mutex lock;
    std::condition_variable_any wake;
    std::unique_lock guard(lock);
    // The wait returns false after each round and true as soon as a stop is requested, so stopping
    // doesn't have to sit out the 50 milliseconds.
    while (!wake.wait_for(guard, stop, kRound, [&] { return stop.stop_requested(); }))
        supplyAll();
}

void setPaused(bool paused) {
    const std::lock_guard guard(s_lock);
    s_isPaused = paused;
    const auto device = s_device.lock();
    // A held device isn't paused itself; render() looks at the flag and gives silence.
    if (device && !s_isHeld)
        extension<LPALCDEVICEPAUSESOFT>(paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT")(device.get());
}

} // namespace

Context openContext() {
    const std::lock_guard guard(s_lock);
    std::shared_ptr<ALCdevice> device = s_device.lock();
    const bool isFirst = !device;
    if (isFirst)
        s_device = device = openDevice();
    if (!device)
        return nullptr;

    std::vector<ALCint> attributes;
    // A loopback context has to be told its rate and format. Stereo floats are what render() makes
    // room for.
    if (s_isHeld) {
        attributes = {ALC_FREQUENCY,
                      s_rate > 0 ? s_rate : kHeldRate,
                      ALC_FORMAT_CHANNELS_SOFT,
                      ALC_STEREO_SOFT,
                      ALC_FORMAT_TYPE_SOFT,
                      ALC_FLOAT_SOFT};
    } else if (isFirst) {                                 // later it would interrupt what already plays
        attributes = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE}; // or a great battle is cut off where it is loudest
        if (s_rate > 0)
            attributes.insert(attributes.end(), {ALC_FREQUENCY, s_rate});
    }
    // Zero ends the list. For a later context on the machine's own device it is the whole list.
    attributes.push_back(0);
    ALCcontext *context = alcCreateContext(device.get(), attributes.data());
    if (!context)
        return nullptr;
    // The deleter holds the device, so the device outlasts each of its contexts.
    return {context, [device](ALCcontext *opened) mutable {
                // A context must not be current when it is destroyed.
                if (alcGetCurrentContext() == opened)
                    alcMakeContextCurrent(nullptr);
                alcDestroyContext(opened);
                device.reset(); // a weak pointer to the context would keep it
            }};
}

// Read when a context is opened; those already open keep their rate.
void setRate(int rate) {
    const std::lock_guard guard(s_lock);
    s_rate = rate;
}

static PFNALCSETTHREADCONTEXTPROC setThreadContext() {
    static const auto function = extension<PFNALCSETTHREADCONTEXTPROC>("alcSetThreadContext");
    return function;
}

// Sets the context for this thread alone and remembers the one before, so that uses can be nested
// and other threads aren't disturbed.
Use::Use(const Context &context) {
    static const auto threadContext = extension<PFNALCGETTHREADCONTEXTPROC>("alcGetThreadContext");
    m_before = threadContext();
    setThreadContext()(context.get());
}

Use::~Use() {
    setThreadContext()(m_before);
}

void addSupplier(Supplier *supplier) {
    const std::lock_guard guard(s_suppliersLock);
    s_suppliers.push_back(supplier);
    if (!s_isHeld && !s_rounds.joinable())
        s_rounds = std::jthread(makeRounds);
}

// Not to be called from within supply(): that runs under the same lock.
void removeSupplier(Supplier *supplier) {
    // Declared before the guard, so it is destroyed after the lock is open. The thread may be
    // waiting for that lock in supplyAll(), and joining it while holding the lock would never end.
    std::jthread finished; // waits for its thread when it goes
    const std::lock_guard guard(s_suppliersLock);
    std::erase(s_suppliers, supplier);
    if (s_suppliers.empty())
        std::swap(finished, s_rounds);
}

void pause() {
    setPaused(true);
}

void resume() {
    setPaused(false);
}

void hold() {
    const std::lock_guard guard(s_lock);
    // The kind of device is chosen when it is opened, so it can change only while none is open.
    assert(s_device.expired());
    s_isHeld = true;
}

void release() {
    const std::lock_guard guard(s_lock);
    assert(s_device.expired());
    s_isHeld = s_isPaused = false;
}

std::vector<float> render(int frames) {
    // 44100 / 20 is 2205 frames, one round of 50 milliseconds. A call for 5000 frames renders
    // 2205, 2205 and 590, with the suppliers asked before each.
    constexpr int kPiece = kHeldRate / 20;
    std::vector<float> samples(static_cast<std::size_t>(frames) * 2);
    const auto device = s_device.lock();
    // The samples start as zeros, so this is silence of the full length.
    if (!device || s_isPaused)
        return samples;
    const auto renderSamples = extension<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
    for (int at = 0; at < frames; at += kPiece) {
        supplyAll();
        renderSamples(device.get(), &samples[static_cast<std::size_t>(at) * 2], std::min(kPiece, frames - at));
    }
    return samples;
}

} // namespace platform::SoundDevice
