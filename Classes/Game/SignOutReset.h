#pragma once

#include "Classes/Common/Hook.h"

// What a feature keeps beside the player's model and its screens must not reach the next player. Beside such a value,
// this is all it takes to have it put back when he signs out:
//     static const SignOutReset s_reset([] { s_sale = {}; });
// The model is empty by then, and the screens have left the scene.
using SignOutReset = Hook<struct SignOut, void()>;
