#pragma once

#include "audio/CDSoundEngine.h"

// One source of the sound engine in the hands of one caller, who can change the sound while it plays. When the engine
// goes first, it only falls silent.
class CDSoundSource : public CDAudioInterruptTarget {
public:
    ~CDSoundSource() override;

    // These tell whether OpenAL agreed.
    bool play();
    bool stop();
    bool pause();
    bool rewind();
    bool isPlaying() const;

    float pitch() const;
    void setPitch(float pitch);
    float gain() const { return m_gain; }
    void setGain(float gain); // kept for later while muted
    float pan() const;
    void setPan(float pan); // below 0 left, above 0 right
    bool looping() const;
    void setLooping(bool looping);

    int soundId() const { return m_soundId; }
    void setSoundId(int soundId); // stops what it played
    float durationInSeconds() const;
    std::int32_t lastError() const { return m_lastError; }

protected:
    void muteChanged() override;
    void enabledChanged() override;

private:
    friend class CDSoundEngine;

    CDSoundSource(CDSoundEngine *engine, CDSoundEngine::Source &source, int soundId);

    template <class... Arguments>
    bool ask(void (*function)(std::uint32_t, Arguments...), std::type_identity_t<Arguments>... arguments) const;
    std::int32_t integer(std::int32_t property) const;

    CDSoundEngine *m_engine; // null once it is gone
    CDSoundEngine::Source *m_source;
    int m_soundId;
    float m_gain = 1; // also while muted
    mutable std::int32_t m_lastError = 0;
};
