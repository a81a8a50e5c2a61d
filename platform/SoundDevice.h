#pragma once

#include <memory>
#include <vector>

struct ALCcontext_struct;

// What the machine makes itself heard with.
namespace platform::SoundDevice {

using Context = std::shared_ptr<ALCcontext_struct>;

// An OpenAL context for one part of the program: its sources, its gain and its errors are nobody else's business. The
// device is open as long as there is one. Null on a machine without a device; the log says so once.
Context openContext();

void setRate(int rate); // frames a second, asked of the device that is opened next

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

// Somebody who must keep the sound coming. While he is there, he is asked twenty times a second, on another thread.
class Supplier {
public:
    virtual void supply() = 0;

protected:
    ~Supplier() = default;
};

void addSupplier(Supplier *supplier);
void removeSupplier(Supplier *supplier); // waits until he has finished

// Silence, in which nothing goes on.
void pause();
void resume();

// From here on a device that is opened plays nothing, and time passes for it only in `render`. That gives the sound of
// so many frames, left and right in turn, from -1 to 1.
void hold();
std::vector<float> render(int frames);
void release();

} // namespace platform::SoundDevice
