#pragma once

namespace platform {

// Every new screen unpacks pictures of megabytes, and where the GL draws without a graphics card it keeps them in the
// heap too, and takes and frees as much in each frame. Left to itself the system would take that memory back at once,
// and hand it out again in small pages, which costs more than the unpacking and the drawing.
void readyHeapForPictures();

} // namespace platform
