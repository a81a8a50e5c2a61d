#pragma once

#include "audio/CDAudioInterruptTarget.h"

#include <cstdint>

class CDSoundEngine;

// One source of the sound engine in the hands of one caller, who can change the sound while it plays. When the engine
// goes first, it only falls silent.
class CDSoundSource : public CDAudioInterruptTarget {
public:
    CDSoundSource(CDSoundEngine *engine, int sourceIndex);
    ~CDSoundSource() override;

    // These tell whether OpenAL agreed.
    bool play();
    bool stop();
    bool pause();
    bool rewind();
    bool isPlaying() const;

    float pitch() const;
    void setPitch(float pitch);
    float gain() const;
    void setGain(float gain); // kept for later while muted
    float pan() const;
    void setPan(float pan); // -1 left, 1 right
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

    template <class Ask>
    bool ask(Ask ask) const;

    CDSoundEngine *m_engine; // null once it is gone
    int m_sourceIndex;
    std::uint32_t m_source;
    int m_soundId = 0;
    float m_preMuteGain;
    mutable std::int32_t m_lastError = 0;
};
