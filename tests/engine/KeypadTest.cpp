/*
 * Checks through retain counts that the dispatcher holds one reference for each time a delegate
 * was added, and ignores null.
 */
#include "engine/base/CCAutoreleasePool.h"
#include "engine/input/CCKeypadDispatcher.h"

#include <gtest/gtest.h>

using namespace orvel2d;

TEST(Keypad, keepsADelegateForEachTimeItWasAdded) {
    struct Keys final : CCObject, CCKeypadDelegate {};
    const auto dispatcher = StrongRef<CCKeypadDispatcher>::adopt(new CCKeypadDispatcher);
    const auto keys = StrongRef<Keys>::adopt(new Keys);
    {
        // Ends before the counts are read, so references parked in the pool are not counted.
        const CCThreadAutoreleasePool pool;
        dispatcher->addDelegate(nullptr);
        dispatcher->addDelegate(keys);
        dispatcher->addDelegate(keys);
    }
    // One reference is the test's own, two come from the dispatcher.
    EXPECT_EQ(keys->retainCount(), 3u);
    dispatcher->removeDelegate(keys);
    EXPECT_EQ(keys->retainCount(), 2u);
    dispatcher->removeDelegate(nullptr);
    EXPECT_EQ(keys->retainCount(), 2u);
}
