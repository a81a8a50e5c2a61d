#pragma once

namespace orvel2d::extension {

// Below 0 the bones are still on their way to the movement.
enum LoopType : int { kBeforePlayingOnce = -3, kBeforeLooping = -2, kLooping = 0, kPlayingOnce = 2 };

// The clock of a movement. It counts frames, 60 a second times the process scale, through two phases: the way to the
// movement, from whatever the bones were doing, and the movement itself, once or again and again. With a scale below 0
// the movement runs backwards, from its end.
class CCProcessBase {
public:
    virtual void pause();
    virtual void resume();
    virtual void stop();
    // A jump inside the movement, which ends the way to it. The key frames on the way are not told.
    virtual void gotoAndPlay(float frameIndex) = 0;

    float getProcessScale() const { return m_processScale; }
    void setProcessScale(float scale) { m_processScale = scale; }
    bool isPause() const { return m_isPause; }
    void setIsPause(bool isPause) { isPause ? pause() : resume(); }
    bool isPlaying() const { return m_isPlaying; }
    void setIsPlaying(bool isPlaying) { setIsPause(!isPlaying); }
    bool isComplete() const { return m_isComplete; }
    virtual void setIsComplete(bool isComplete);                 // here and now; nobody is told
    float getCurrentPercent() const { return m_currentPercent; } // of the phase, as a fraction
    virtual void setCurrentPercent(float percent);               // of the movement; what stands stays standing there
    int getRawDuration() const { return m_rawDuration; }         // of the movement as it was drawn, in frames
    virtual void setRawDuration(int frames) { m_rawDuration = frames; }
    LoopType getLoopType() const { return m_loopType; }
    virtual void setLoopType(LoopType loopType) { m_loopType = loopType; }
    int getTweenEasing() const { return m_tweenEasing; }
    virtual void setTweenEasing(int tweenEasing) { m_tweenEasing = tweenEasing; }
    int getCurrentFrameIndex() const; // in the movement as it was drawn

protected:
    ~CCProcessBase() = default;
    void play(int rawDuration, int durationTo, int durationTween, bool loop, int tweenEasing);
    void gotoFrame(float frameIndex);
    bool advance(float dt); // false where the clock stands
    bool hasReachedEnd() const { return runsBackwards() ? m_currentPercent <= 0 : m_currentPercent >= 1; }
    // From the first phase into the second, with what is left of the step. One that loops may begin late, by a part of
    // its length.
    void beginMovement(float delay = 0);
    void complete(); // at the end of the movement
    bool runsBackwards() const { return m_processScale < 0 && m_loopType >= kLooping; }

    float m_processScale = 1;
    float m_currentFrame = 0; // of the phase
    float m_currentPercent = 0;
    int m_nextFrameIndex = 0; // the length of the phase
    int m_rawDuration = 0;
    LoopType m_loopType = kLooping;
    int m_tweenEasing = 0;
    int m_durationTween = 0; // the length of the movement as it is played
    bool m_isPause = true;
    bool m_isComplete = true;
    bool m_isPlaying = false;

private:
    float wrapped(float frame) const;
};

} // namespace orvel2d::extension
