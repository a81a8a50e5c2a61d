#pragma once

#include "audio/SimpleAudioEngine.h"
#include "platform/SoundDevice.h"
#include "tests/support/writeSound.h"

#include <cmath>
#include <gmock/gmock.h>

// A quiet room: nothing is played, and the test hears every sample of what would be.
class Listening : public testing::Test {
protected:
    Listening() { platform::SoundDevice::hold(); }
    ~Listening() override {
        OrvelSound::SimpleAudioEngine::end();
        platform::SoundDevice::release();
    }

    // How loud it is now, in thousandths. Levels change softly, so some time passes first.
    static int level() {
        platform::SoundDevice::render(4096);
        return int(std::lround(platform::SoundDevice::render(1)[0] * 1000));
    }

    TemporaryFolder folder;
};
