/*
 * Checks how reference counts, object ids and autorelease pools work together. Two helper classes
 * make endings visible: one writes its name into a list from its destructor, the other
 * autoreleases a child from its own. Tests compare that list before and after a pool closes, so it
 * is declared ahead of whatever may still end an object.
 */
#include "engine/base/CCArray.h"
#include "engine/base/CCAutoreleasePool.h"
#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

// Says when it ends.
class Mortal : public CCObject {
public:
    explicit Mortal(std::string name, std::vector<std::string> &ended) : m_name(std::move(name)), m_ended(ended) {}
    ~Mortal() override { m_ended.push_back(m_name); }

private:
    std::string m_name;
    std::vector<std::string> &m_ended;
};

// Leaves another object to the pool as it ends.
class Parent : public CCObject {
public:
    explicit Parent(CCObject *child) : m_child(child) {}
    ~Parent() override { m_child->autorelease(); }

private:
    CCObject *m_child;
};

using Names = std::vector<std::string>;

} // namespace

TEST(Object, idsRiseAndEqualityIsIdentity) {
    CCObject one, two;
    EXPECT_EQ(two.objectId(), one.objectId() + 1);
    EXPECT_TRUE(one.isEqual(&one));
    EXPECT_FALSE(one.isEqual(&two));
    EXPECT_EQ(one.copy(), nullptr);
}

TEST(Object, copyingLeavesIdsAndCountsAlone) {
    CCObject *original = new CCObject();
    original->retain();
    // A copy starts at one reference although the original holds two, and assigning it back leaves
    // those two alone. Hence one release for the copy and two for the original.
    CCObject *copy = new CCObject(*original);
    EXPECT_EQ(copy->retainCount(), 1u);
    EXPECT_NE(copy->objectId(), original->objectId());
    *original = *copy;
    EXPECT_EQ(original->retainCount(), 2u);
    copy->release();
    original->release();
    original->release();
}

TEST(AutoreleasePool, endsWhatNobodyKept) {
    Names ended;
    const StrongRef<CCArray> array = StrongRef<CCArray>::adopt(new CCArray());
    {
        CCThreadAutoreleasePool pool;
        (new Mortal("forgotten", ended))->autorelease();
        // The count starts at 1, and the pending release does not lower it yet. The array raises
        // it to 2, then the closing pool takes it back to 1.
        CCObject *kept = new Mortal("kept", ended);
        EXPECT_EQ(kept->autorelease()->retainCount(), 1u);
        array->addObject(kept);
        EXPECT_EQ(ended, Names{});
    }
    EXPECT_EQ(ended, Names{"forgotten"});
    EXPECT_EQ(array->lastObject()->retainCount(), 1u);
}

TEST(AutoreleasePool, owesOneReleaseForEachCall) {
    Names ended;
    CCObject *object = new Mortal("twice", ended);
    object->retain();
    object->retain();
    {
        CCThreadAutoreleasePool pool;
        object->autorelease();
        object->autorelease();
        EXPECT_EQ(object->retainCount(), 3u);
    }
    EXPECT_EQ(object->retainCount(), 1u);
    object->release();
}

TEST(AutoreleasePool, forgetsWhatEndedTooEarly) {
    Names ended;
    CCThreadAutoreleasePool outer;
    CCObject *object = new Mortal("early", ended);
    object->retain();
    // This entry goes to the outer pool, the next one to the inner pool. The object ends with both
    // pending, so each pool has to drop its entry or it would release a dead object.
    object->autorelease();
    {
        CCThreadAutoreleasePool inner;
        object->autorelease();
        (new Mortal("other", ended))->autorelease();
        object->release();
        object->release(); // no reference left, two entries pending
        EXPECT_EQ(ended, Names{"early"});
    }
    EXPECT_EQ(ended, (Names{"early", "other"}));
}

// The parent hands over the child's first reference while the pool is already clearing, so going
// once through the entries present at the start would miss the child.
TEST(AutoreleasePool, alsoEndsWhatIsLeftToItWhileItIsCleared) {
    Names ended;
    {
        CCThreadAutoreleasePool pool;
        (new Parent(new Mortal("child", ended)))->autorelease();
    }
    EXPECT_EQ(ended, Names{"child"});
}

TEST(AutoreleasePool, keepsTheBottomPoolAndBeginsAnewAfterPurge) {
    Names ended;
    CCPoolManager::purge();
    CCPoolManager::sharedPoolManager()->pop(); // nothing to pop

    CCPoolManager::sharedPoolManager()->push();
    (new Mortal("frame 1", ended))->autorelease();
    CCPoolManager::sharedPoolManager()->pop();
    (new Mortal("frame 2", ended))->autorelease();
    EXPECT_EQ(ended, Names{"frame 1"});
    CCPoolManager::purge();
    EXPECT_EQ(ended, (Names{"frame 1", "frame 2"}));

    (new Mortal("later", ended))->autorelease(); // makes the pool it needs
    CCPoolManager::purge();
    EXPECT_EQ(ended.back(), "later");
}
