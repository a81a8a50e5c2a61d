/*
 * Lets two threads raise one unprotected counter under a CLightLock.
 */
#include "Classes/Common/Locks.h"

#include <gmock/gmock.h>
#include <thread>

TEST(LocksThreads, oneThreadAtATime) {
    CLightLock lock;
    int count = 0;
    const auto work = [&] {
        for (int i = 0; i < 10000; ++i) {
            const CAutoLock guard(&lock);
            ++count;
        }
    };
    {
        // Its destructor joins at the closing brace, before the count is read.
        const std::jthread other(work);
        work();
    }
    EXPECT_EQ(count, 20000);
}
