/*
 * Checks the engine's containers for order, ownership and changes made while a loop runs over
 * them. Small helpers join elements or keys into one string, so that a single comparison shows
 * both content and order. Retain counts show who holds an object at each step.
 */
#include "engine/base/CCArray.h"
#include "engine/base/CCAutoreleasePool.h"
#include "engine/base/CCDictionary.h"
#include "engine/base/CCSet.h"
#include "engine/base/CCString.h"
#include "engine/base/CCValues.h"
#include <gtest/gtest.h>

using namespace orvel2d;

namespace {

std::string texts(const CCArray *array) {
    std::string all;
    for (CCString *string : array->as<CCString>())
        all += string->str();
    return all;
}

std::string keys(const CCDictionary *dictionary) {
    std::string all;
    for (CCDictElement *element : *dictionary)
        all += element->getStrKey();
    return all;
}

CCArray *arrayOf(std::initializer_list<const char *> texts) {
    CCArray *array = CCArray::create();
    for (const char *text : texts)
        array->addObject(CCString::create(text));
    return array;
}

} // namespace

class Containers : public testing::Test {
protected:
    // Holds a reference to what create() returns until the test ends, so the retain counts below
    // include one for the pool, and an object stays usable after a container drops it.
    CCThreadAutoreleasePool m_pool;
};

TEST_F(Containers, arrayKeepsOrderAndReferences) {
    CCArray *array = arrayOf({"a", "b", "c"});
    EXPECT_EQ(array->capacity(), 4u);
    CCObject *b = array->objectAtIndex(1);
    array->insertObject(b, 0);
    EXPECT_EQ(texts(array), "babc");
    EXPECT_EQ(b->retainCount(), 3u); // twice here, once in the pool

    // Only the first match goes: "babc" becomes "abc", and the count falls from 3 to 2.
    array->removeObject(b);
    EXPECT_EQ(texts(array), "abc");
    EXPECT_EQ(b->retainCount(), 2u);
    // With false the array gives up its place but not its reference, so the count stays at 2 until
    // the release below.
    array->removeObjectAtIndex(1, false); // the reference is ours now
    EXPECT_EQ(texts(array), "ac");
    EXPECT_EQ(b->retainCount(), 2u);
    b->release();

    // From here b is in the pool alone; looking for it or removing it again must do no harm.
    EXPECT_EQ(array->indexOfObject(b), kNotFound);
    array->removeObject(b);
    array->removeAllObjects();
    EXPECT_EQ(array->lastObject(), nullptr);
}

TEST_F(Containers, arrayMayChangeWhileALoopRuns) {
    CCArray *array = arrayOf({"a", "b", "c", "d"});
    std::string seen;
    for (CCString *string : array->as<CCString>()) {
        seen += string->str();
        // Twenty additions outgrow the room for four, so the loop must not hold on to the old
        // storage.
        if (string->str() == "a")
            for (int i = 0; i < 20; ++i)
                array->addObject(CCString::create("."));
        // Emptying the array ends the loop, which is why "d" and the added dots are never seen.
        if (string->str() == "c")
            array->removeAllObjects();
    }
    EXPECT_EQ(seen, "abc");
}

TEST_F(Containers, arrayCopiesItsElementsAndSharesWhatCannotBeCopied) {
    CCArray *array = arrayOf({"a"});
    CCObject *plain = (new CCObject())->autorelease();
    array->addObject(plain);
    // copy() hands its reference to the caller, so it is adopted, not retained again. The string
    // is duplicated and held by the copy alone, while the plain object is the same one in both
    // arrays.
    const auto copy = StrongRef<CCArray>::adopt(static_cast<CCArray *>(array->copy()));
    EXPECT_EQ(copy->retainCount(), 1u);
    EXPECT_NE(copy->objectAtIndex(0), array->objectAtIndex(0));
    EXPECT_TRUE(copy->objectAtIndex(0)->isEqual(array->objectAtIndex(0)));
    EXPECT_EQ(copy->objectAtIndex(0)->retainCount(), 1u);
    EXPECT_EQ(copy->objectAtIndex(1), plain);
}

TEST_F(Containers, setHoldsEachObjectOnceInAddressOrder) {
    const auto set = StrongRef<CCSet>::adopt(new CCSet());
    std::vector<CCObject *> objects;
    for (int i = 0; i < 8; ++i)
        objects.push_back(CCString::create(""));
    // 3 and 0 come twice, and a null follows; neither may add an element to the eight.
    for (int i : {3, 0, 7, 1, 6, 2, 5, 4, 3, 0})
        set->addObject(objects[i]);
    set->addObject(nullptr);
    // From here the indices follow addresses, not the order of creation.
    std::sort(objects.begin(), objects.end());
    EXPECT_EQ(std::vector<CCObject *>(set->begin(), set->end()), objects);
    EXPECT_EQ(objects[3]->retainCount(), 2u);

    // The set's copy shares its elements: the count is 3 for pool, set and copy, and back to 2
    // once the set lets go. The second removal changes nothing.
    const auto copy = StrongRef<CCSet>::adopt(set->mutableCopy());
    EXPECT_EQ(copy->retainCount(), 1u);
    EXPECT_EQ(objects[3]->retainCount(), 3u);
    set->removeObject(objects[3]);
    set->removeObject(objects[3]);
    EXPECT_FALSE(set->containsObject(objects[3]));
    EXPECT_TRUE(copy->containsObject(objects[3]));
    EXPECT_EQ(objects[3]->retainCount(), 2u);
}

TEST_F(Containers, dictionaryReplacesValuesAndKeepsTheOrderOfInsertion) {
    CCDictionary *dictionary = CCDictionary::create();
    EXPECT_EQ(dictionary->objectForKey("a"), nullptr);
    // Removing a number key from an empty dictionary does nothing, and text keys are still
    // accepted afterwards.
    dictionary->removeObjectForKey(5);
    CCObject *first = CCInteger::create(1), *second = CCInteger::create(2);
    for (const char *key : {"a", "b", "c"})
        dictionary->setObject(first, key);
    dictionary->setObject(first, "a"); // the same again: nothing changes
    EXPECT_EQ(keys(dictionary), "abc");
    // One reference for each of the three keys and one for the pool.
    EXPECT_EQ(first->retainCount(), 4u);

    // A different value moves its key to the end, so "abc" becomes "bca"; setting the same value
    // left it in place.
    dictionary->setObject(second, "a");
    EXPECT_EQ(keys(dictionary), "bca");
    EXPECT_EQ(first->retainCount(), 3u);
    EXPECT_EQ(dictionary->find<CCInteger>("a")->getValue(), 2);
    // find checks the type of the value: an integer asked for as a string gives null.
    EXPECT_EQ(dictionary->find<CCString>("a"), nullptr);
    EXPECT_EQ(dictionary->valueForKey("a")->str(), "");

    dictionary->removeObjectsForKeys(arrayOf({"c", "absent"}));
    EXPECT_EQ(keys(dictionary), "ba");
    dictionary->removeAllObjects();
    EXPECT_EQ(dictionary->count(), 0u);
    EXPECT_EQ(first->retainCount(), 1u);
}

TEST_F(Containers, dictionaryLoopMayRemoveWhatItIsGiven) {
    CCDictionary *dictionary = CCDictionary::create();
    for (int key = 0; key < 100; ++key)
        dictionary->setObject(CCInteger::create(key), key);
    // The loop must get to the next element even though the current one has just been removed.
    // Keys 0, 2 and so on to 98 go, leaving the 50 odd ones.
    for (CCDictElement *element : *dictionary)
        if (element->getIntKey() % 2 == 0)
            dictionary->removeObjectForKey(element->getIntKey());
    EXPECT_EQ(dictionary->count(), 50u);
    EXPECT_EQ(dictionary->find<CCInteger>(31)->getValue(), 31);
}

TEST_F(Containers, dictionaryCutsLongKeysToTheirEnd) {
    CCDictionary *dictionary = CCDictionary::create();
    const std::string key = std::string(100, 'x') + std::string(200, 'y');
    dictionary->setObject(CCInteger::create(1), key);
    dictionary->setObject(CCInteger::create(2), key);
    // Of 300 characters the last 256 are kept, 56 x and 200 y, and setting the key twice leaves
    // one entry. Lookups do not shorten their key, so the full one finds nothing.
    EXPECT_EQ(keys(dictionary), key.substr(44));
    EXPECT_EQ(dictionary->objectForKey(key), nullptr);
    EXPECT_EQ(dictionary->find<CCInteger>(key.substr(44))->getValue(), 2);
}

TEST_F(Containers, dictionaryCopiesItsValuesUnderEitherKindOfKey) {
    CCDictionary *texts = CCDictionary::create(), *numbers = CCDictionary::create();
    texts->setObject(CCString::create("value"), "");
    texts->setObject(CCInteger::create(3), "b");
    numbers->setObject(CCString::create("value"), -7);

    // The copy has its own value objects, and the kind of key carries over, negative numbers
    // included.
    CCDictionary *copy = CCDictionary::createWithDictionary(texts);
    EXPECT_NE(copy->objectForKey(""), texts->objectForKey(""));
    EXPECT_EQ(copy->valueForKey("")->str(), "value");
    EXPECT_EQ(copy->find<CCInteger>("b")->getValue(), 3);
    EXPECT_EQ(CCDictionary::createWithDictionary(numbers)->find<CCString>(-7)->str(), "value");
}

TEST_F(Containers, rawArraysKeepTheOrder) {
    // Only the addresses are used; the values are never read.
    int a, b, c;
    ValueArray *values = valueArrayNew(0);
    EXPECT_EQ(values->capacity(), 1u);
    valueArrayAppend(values, &a);
    valueArrayAppend(values, &c);
    valueArrayInsertAtIndex(values, &b, 1);
    valueArrayAppend(values, &a);
    EXPECT_EQ(values->items, (std::vector<void *>{&a, &b, &c, &a}));
    // Removes the first match only, leaving b, c, a; index 1 is then c.
    valueArrayRemove(values, &a);
    valueArrayRemoveAtIndex(values, 1);
    EXPECT_EQ(values->items, (std::vector<void *>{&b, &a}));
    EXPECT_FALSE(valueArrayContains(values, &c));
    valueArrayFree(values);

    ObjectArray *objects = objectArrayNew(0);
    EXPECT_EQ(objects->capacity(), 1u);
    // Room for five more takes the capacity from 1 to 8, the first doubling that is enough.
    objectArrayEnsureExtraCapacity(objects, 5);
    EXPECT_EQ(objects->capacity(), 8u);
    // Freeing also sets the caller's pointer to null, so the second call has nothing left to free.
    objectArrayFree(objects);
    EXPECT_EQ(objects, nullptr);
    objectArrayFree(objects);
}
