/*
 * Plays a sound file piece by piece through an OpenAL source. The player passes its calls to a
 * Stream, which the sound device also calls, by way of supply(), to refill played buffers; a lock
 * lets them in one at a time. The stream is registered as a supplier for as long as the player
 * lives. When the tune is over, the stream goes back to the start by itself and reports through
 * the main queue.
 */
#include "platform/MusicPlayer.h"

#include "platform/AudioSession.h"
#include "platform/MainQueue.h"
#include "platform/Notices.h"
#include "platform/SoundDevice.h"
#include "platform/SoundFile.h"

#include <AL/al.h>
#include <array>
#include <cmath>
#include <mutex>
#include <vector>

namespace platform {

// An OpenAL source with a queue of buffers, less than a second in all. The main thread steers it; the sound device
// has it refilled.
class MusicPlayer::Stream final : public SoundDevice::Supplier, public std::enable_shared_from_this<Stream> {
public:
    Stream(SoundDevice::Context context, std::unique_ptr<SoundFile> file)
        : m_context(std::move(context)), m_file(std::move(file)) {
        // OpenAL calls work on the current context, so the turn must begin before the source is
        // made.
        const Turn turn(*this);
        alGenSources(1, &m_source);
        alGenBuffers(int(m_buffers.size()), m_buffers.data());
        m_free.assign(m_buffers.begin(), m_buffers.end());
        // Four buffers of 8192 frames are 32768 frames, about 0.74 seconds at 44100 a second.
        fill();
    }
    ~Stream() {
        const Turn turn(*this);
        // The source goes first, because OpenAL doesn't delete buffers that are still queued on
        // one.
        alDeleteSources(1, &m_source);
        alDeleteBuffers(int(m_buffers.size()), m_buffers.data());
    }

    void play() {
        const Turn turn(*this);
        m_isPlaying = true;
        fill();
        alSourcePlay(m_source);
    }

    // False when it didn't play.
    bool pause() {
        const Turn turn(*this);
        alSourcePause(m_source);
        // The answer lets an interruption tell a tune it has cut off from one that was paused
        // already.
        return std::exchange(m_isPlaying, false);
    }

    void rewind() {
        const Turn turn(*this);
        goToStart();
        if (m_isPlaying)
            alSourcePlay(m_source);
    }

    bool isPlaying() const {
        const Turn turn(*this);
        return m_isPlaying;
    }

    void setVolume(float volume) {
        const Turn turn(*this);
        alSourcef(m_source, AL_GAIN, std::fmax(volume, 0.f));
    }

    void setNumberOfLoops(long loops) {
        const Turn turn(*this);
        // Setting the same number again doesn't start the count anew in the middle of a tune.
        if (loops != m_loops)
            m_loops = m_loopsLeft = loops;
    }

    // After fill(), a source that has stopped tells its reason by its queue: with buffers in it,
    // the refill came too late and playing goes on; with none, the file and its loops are used up.
    void supply() override {
        const Turn turn(*this);
        if (!m_isPlaying)
            return;
        fill();
        ALint state = 0, queued = 0;
        alGetSourcei(m_source, AL_SOURCE_STATE, &state);
        alGetSourcei(m_source, AL_BUFFERS_QUEUED, &queued);
        if (state == AL_PLAYING)
            return;
        if (queued > 0) // it ran dry
            return alSourcePlay(m_source);
        m_isPlaying = false;
        goToStart();
        // The listener is called later and without the lock: it may well call the player, and the
        // mutex can't be locked twice by one thread. The weak pointer covers a player that is gone
        // by then, and isPlaying() one that was started again.
        MainQueue::post([waiting = weak_from_this()] {
            const auto stream = waiting.lock();
            if (stream && stream->finished && !stream->isPlaying())
                stream->finished();
        });
    }

    std::function<void()> finished; // the main thread's

private:
    // The file and the source belong to one thread at a time.
    class Turn {
    public:
        explicit Turn(const Stream &stream) : m_guard(stream.m_mutex), m_use(stream.m_context) {}

    private:
        // Members go in reverse order, so the former context is back before the lock opens.
        std::lock_guard<std::mutex> m_guard;
        SoundDevice::Use m_use;
    };

    void goToStart() {
        alSourceRewind(m_source); // once stopped, it would take what is queued now for played
        // Takes the whole queue off the source, played or not; only then can all the buffers count
        // as free.
        alSourcei(m_source, AL_BUFFER, 0);
        m_free.assign(m_buffers.begin(), m_buffers.end());
        m_file->rewind();
        m_loopsLeft = m_loops;
        fill();
    }

    void fill() {
        ALint played = 0;
        alGetSourcei(m_source, AL_BUFFERS_PROCESSED, &played);
        // OpenAL writes the buffer's name into the new place at the end of m_free.
        for (; played > 0; --played)
            alSourceUnqueueBuffers(m_source, 1, &m_free.emplace_back());
        // The free buffer is checked first, since a piece that is read with nowhere to put it
        // would be lost.
        while (!m_free.empty() && readPiece()) {
            alBufferData(m_free.back(), AL_FORMAT_STEREO16, m_piece.data(), int(m_piece.size() * sizeof m_piece[0]),
                         m_file->rate());
            alSourceQueueBuffers(m_source, 1, &m_free.back());
            m_free.pop_back();
        }
    }

    // Reads on across the end of a loop. False when there is nothing more.
    bool readPiece() {
        constexpr std::size_t kFrames = 8192;
        m_piece.clear();
        std::size_t frames = 0;
        // A file of 3000 frames with one loop gives 3000, then nothing, is rewound and gives 3000
        // more: a piece of 6000. isFresh is true just after a rewind; a file that has nothing even
        // then would otherwise keep a negative loop count running for ever.
        for (bool isFresh = false; frames < kFrames;) {
            const std::size_t count = m_file->read(kFrames - frames, m_piece);
            frames += count;
            if (count > 0) {
                isFresh = false;
            } else {
                if (isFresh || m_loopsLeft == 0)
                    break;
                // Only a positive count goes down, so a negative one loops without end.
                m_loopsLeft -= m_loopsLeft > 0;
                m_file->rewind();
                isFresh = true;
            }
        }
        if (m_file->channels() == 1)
            spread();
        return frames > 0;
    }

    // Mono sound goes to both sides as it is; OpenAL would place it in a room, and soften it.
    void spread() {
        // From the back, so that no sample is overwritten before it is read: {a, b} becomes {a, a,
        // b, b}.
        m_piece.resize(m_piece.size() * 2);
        for (std::size_t i = m_piece.size(); i-- > 0;)
            m_piece[i] = m_piece[i / 2];
    }

    mutable std::mutex m_mutex;
    SoundDevice::Context m_context;
    std::unique_ptr<SoundFile> m_file;
    ALuint m_source = 0;
    std::array<ALuint, 4> m_buffers{};
    std::vector<ALuint> m_free; // buffers that wait for something to hold
    std::vector<std::int16_t> m_piece;
    long m_loops = 0;
    long m_loopsLeft = 0;
    bool m_isPlaying = false;
};

// A context is megabytes of voices, too much to make anew with each tune: one player hands it on to the next.
static SoundDevice::Context sharedContext() {
    // Weak, so that the context, and the device with it, closes when the last player goes.
    static SoundDevice::Context::weak_type s_shared;
    SoundDevice::Context context = s_shared.lock();
    if (!context)
        s_shared = context = SoundDevice::openContext();
    return context;
}

std::unique_ptr<MusicPlayer> MusicPlayer::open(const std::string &path) {
    auto file = SoundFile::open(path);
    // Buffers are filled as stereo, and only mono is converted to it.
    if (!file || file->channels() > 2)
        return nullptr;
    auto context = sharedContext();
    if (!context)
        return nullptr;
    return std::unique_ptr<MusicPlayer>(new MusicPlayer(std::make_shared<Stream>(std::move(context), std::move(file))));
}

MusicPlayer::MusicPlayer(std::shared_ptr<Stream> stream) : m_stream(std::move(stream)) {
    SoundDevice::addSupplier(m_stream.get());
    m_interruptionBegan =
        Notices::observe(AudioSession::kInterruptionBegan, [this](const auto &) { m_isCutOff = m_stream->pause(); });
    // The listener hears of the end only if this tune was playing when the interruption began;
    // play() and pause() clear the mark, as the user's later wish counts for more.
    m_interruptionEnded = Notices::observe(AudioSession::kInterruptionEnded, [this](const auto &) {
        if (std::exchange(m_isCutOff, false) && m_onInterruptionEnded)
            m_onInterruptionEnded();
    });
}

MusicPlayer::~MusicPlayer() {
    // Suppliers are called under the lock that this call takes, so once it returns no supply() is
    // under way and the stream can go.
    SoundDevice::removeSupplier(m_stream.get());
}

void MusicPlayer::play() {
    m_isCutOff = false;
    m_stream->play();
}

void MusicPlayer::pause() {
    m_isCutOff = false;
    m_stream->pause();
}

void MusicPlayer::rewind() {
    m_stream->rewind();
}

bool MusicPlayer::isPlaying() const {
    return m_stream->isPlaying();
}

void MusicPlayer::setVolume(float volume) {
    m_stream->setVolume(volume);
}

void MusicPlayer::setNumberOfLoops(long loops) {
    m_stream->setNumberOfLoops(loops);
}

void MusicPlayer::listen(std::function<void()> finished, std::function<void()> interruptionEnded) {
    m_stream->finished = std::move(finished);
    m_onInterruptionEnded = std::move(interruptionEnded);
}

} // namespace platform
