#pragma once

#include <memory>
#include <vector>

struct ALCcontext_struct;

// What the machine makes itself heard with.
namespace platform::SoundDevice {

using Context = std::shared_ptr<ALCcontext_struct>;

// Frames a second, asked of the device when it is opened next.
void setRate(double rate);

// An OpenAL context for one part of the program: its sources, its gain and its errors are nobody else's business. The
// device is open while there is one. Null on a machine without a device; the log says so once.
Context openContext();

// While it lives, what this thread asks of OpenAL goes to that context, whichever is the program's current one.
class Use {
public:
    explicit Use(const Context &context);
    Use(const Use &) = delete;
    Use &operator=(const Use &) = delete;
    ~Use();

private:
    ALCcontext_struct *m_before;
};

// Silence, in which nothing goes on.
void pause();
void resume();

// From here on the device that is opened next plays nothing: whoever holds it renders the sound of the time that it
// lets pass, as left and right samples in turn, from -1 to 1.
void hold();
std::vector<float> render(int frames);
void release();

} // namespace platform::SoundDevice
