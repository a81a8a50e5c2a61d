/*
 * Checks that CAutoLock unlocks at the end of its scope only if its Lock() call succeeded.
 */
#include "Classes/Common/Locks.h"

#include <gmock/gmock.h>

namespace {

class CountingLock : public ILock {
public:
    explicit CountingLock(bool works) : m_works(works) {}

    bool Lock() override {
        // A failed attempt adds nothing, so an unlock after it would leave -1 and fail the test.
        held += m_works;
        return m_works;
    }
    void Unlock() override { --held; }

    int held = 0;

private:
    bool m_works;
};

} // namespace

TEST(Locks, guardGivesBackOnlyWhatItHolds) {
    for (const bool works : {true, false}) {
        CountingLock lock(works);
        {
            const CAutoLock guard(&lock);
            EXPECT_EQ(lock.held, works);
        }
        EXPECT_EQ(lock.held, 0);
    }
}
