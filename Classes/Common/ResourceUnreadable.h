#pragma once

#include "Classes/Common/Hook.h"

// Something that the game's files should hold is missing or damaged. Whoever has said so in the log calls runAll, on
// any thread; who looks after the files hears of it.
using ResourceUnreadable = Hook<struct UnreadableResource, void()>;
