/*
 * Keeps the one awaited page in a static, which a successful take or a sign-out clears.
 */
#include "Classes/Game/awaitedPage.h"

#include "Classes/Game/SignOutReset.h"

static int s_awaited = 0;
static const SignOutReset s_reset([] { s_awaited = 0; });

void awaitPage(int index) {
    s_awaited = index;
}

bool takeAwaitedPage(int index) {
    if (s_awaited != index)
        return false;
    s_awaited = 0;
    return true;
}
