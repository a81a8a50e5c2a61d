/*
 * Checks that counts, ids and pools hold up when several threads use the same objects. Each loader
 * thread opens a pool per frame, fills a temporary list and keeps two objects in its own result
 * array. The totals are read after the threads are joined.
 */
#include "engine/base/CCArray.h"
#include "engine/base/CCAutoreleasePool.h"
#include "engine/base/CCString.h"
#include <gtest/gtest.h>
#include <thread>

using namespace orvel2d;

// Loaders make objects on threads of their own while the game keeps and drops the same ones.
TEST(ObjectThreads, objectsAreMadeSharedAndReleasedSideBySide) {
    const StrongRef<CCString> shared = StrongRef<CCString>::adopt(new CCString("shared"));
    std::vector<StrongRef<CCArray>> results(4);
    std::vector<std::thread> threads;
    for (auto &result : results)
        threads.emplace_back([&] {
            result = StrongRef<CCArray>::adopt(new CCArray());
            for (int frame = 0; frame < 200; ++frame) {
                CCThreadAutoreleasePool pool;
                shared->retain();
                shared->autorelease();
                CCArray *list = CCArray::create();
                for (int i = 0; i < 10; ++i)
                    list->addObject(CCString::createWithFormat("%d", i));
                result->addObject(list->lastObject());
                result->addObject(shared);
            }
        });
    for (auto &thread : threads)
        thread.join();

    // One reference from the test plus one per frame kept: 1 + 4 * 200 = 801. The retain and
    // autorelease of a frame cancel out when its pool closes.
    EXPECT_EQ(shared->retainCount(), 1 + 4 * 200u);
    std::set<unsigned> ids;
    for (const auto &result : results)
        for (CCString *string : result->as<CCString>())
            ids.insert(string->objectId());
    // The strings kept all read "9", so ids and not texts tell them apart: 800 strings and the
    // shared one.
    EXPECT_EQ(ids.size(), 1 + 4 * 200u);
    results.clear();
    EXPECT_EQ(shared->retainCount(), 1u);
}

TEST(ObjectThreads, aThreadWithoutAPoolLeavesNothingBehind) {
    CCString *string = new CCString("kept");
    // No pool is opened here, so the pending release has to be carried out by the time the thread
    // ends.
    std::thread([&] {
        string->retain();
        string->autorelease();
        EXPECT_EQ(string->retainCount(), 2u);
    }).join();
    EXPECT_EQ(string->retainCount(), 1u);
    string->release();
}
