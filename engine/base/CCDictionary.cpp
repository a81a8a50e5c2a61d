/*
 * Keeps objects in a uthash table, under text or number keys that live inside the elements.
 * Setting a value looks up the old element, builds a new one and has replace swap them; lookups
 * and removals start from elementFor. The table links its elements in the order they were added,
 * which iteration and copying follow.
 */
#include "engine/base/CCDictionary.h"

#include "engine/base/CCArray.h"
#include "engine/base/CCDataVisitor.h"
#include "engine/base/CCString.h"
#include "engine/files/CCFileUtils.h"

namespace orvel2d {

static constexpr std::size_t kLongestKey = 256;

CCDictionary *CCDictionary::create() {
    auto *dictionary = new CCDictionary();
    dictionary->autorelease();
    return dictionary;
}

CCDictionary *CCDictionary::createWithDictionary(CCDictionary *dictionary) {
    return static_cast<CCDictionary *>(dictionary->copy()->autorelease());
}

CCDictionary *CCDictionary::createWithContentsOfFile(const char *path) {
    CCDictionary *dictionary = loadFromFile(path);
    if (dictionary)
        dictionary->autorelease();
    return dictionary;
}

CCDictionary *CCDictionary::loadFromFile(const char *path) {
    return CCFileUtils::sharedFileUtils()->createCCDictionaryWithContentsOfFile(path);
}

CCDictionary::~CCDictionary() {
    removeAllObjects();
}

unsigned CCDictionary::count() const {
    return HASH_COUNT(m_elements);
}

CCDictElement *CCDictionary::elementFor(std::string_view key) const {
    CCDictElement *element = nullptr;
    HASH_FIND(hh, m_elements, key.data(), key.size(), element);
    return element;
}

// The table compares the bytes of a key and their count, not its type. A text with the same bytes
// as the number would match too, so the two kinds must not be mixed in one dictionary.
CCDictElement *CCDictionary::elementFor(std::intptr_t key) const {
    CCDictElement *element = nullptr;
    HASH_FIND(hh, m_elements, &key, sizeof key, element);
    return element;
}

void CCDictionary::setObject(CCObject *object, std::string_view key) {
    // Keeps the end of the text: a key of 300 bytes loses its first 44.
    if (key.size() > kLongestKey)
        key.remove_prefix(key.size() - kLongestKey);
    CCDictElement *old = elementFor(key);
    // The same object again changes nothing. Another object moves the key to the end of the order,
    // because the old element is deleted and the new one appended.
    if (old && old->m_object == object)
        return;
    auto *element = new CCDictElement();
    // Copied before replace deletes the old element, so the key may point into that element's own
    // text.
    element->m_text = key;
    element->m_object = object;
    // The table keeps this pointer and makes no copy of the key: the text must stay unchanged
    // while the element is in the table.
    replace(old, element, element->m_text.data(), element->m_text.size());
}

void CCDictionary::setObject(CCObject *object, std::intptr_t key) {
    CCDictElement *old = elementFor(key);
    if (old && old->m_object == object)
        return;
    auto *element = new CCDictElement();
    element->m_number = key;
    element->m_object = object;
    replace(old, element, &element->m_number, sizeof element->m_number);
}

void CCDictionary::replace(CCDictElement *old, CCDictElement *element, const void *key, std::size_t keySize) {
    // The old value may end with this call; the table is whole by then.
    const StrongRef<CCObject> oldValue = old ? old->m_object : nullptr;
    // The old element has to leave first, as HASH_ADD_KEYPTR doesn't look for duplicates and would
    // let two elements stand under one key.
    if (old)
        remove(old);
    HASH_ADD_KEYPTR(hh, m_elements, key, keySize, element);
}

void CCDictionary::remove(CCDictElement *element) {
    HASH_DEL(m_elements, element);
    delete element;
}

CCObject *CCDictionary::objectForKey(std::string_view key) const {
    const CCDictElement *element = elementFor(key);
    return element ? element->getObject() : nullptr;
}

CCObject *CCDictionary::objectForKey(std::intptr_t key) const {
    const CCDictElement *element = elementFor(key);
    return element ? element->getObject() : nullptr;
}

CCString *CCDictionary::valueForKey(std::string_view key) const {
    auto *value = find<CCString>(key);
    // The empty string is a new, autoreleased one and isn't stored in the dictionary.
    return value ? value : CCString::create("");
}

void CCDictionary::removeObjectForKey(std::string_view key) {
    if (CCDictElement *element = elementFor(key))
        remove(element);
}

void CCDictionary::removeObjectForKey(std::intptr_t key) {
    if (CCDictElement *element = elementFor(key))
        remove(element);
}

void CCDictionary::removeObjectsForKeys(CCArray *keys) {
    for (CCString *key : keys->as<CCString>())
        removeObjectForKey(key->str());
}

void CCDictionary::removeAllObjects() {
    // HASH_DEL moves m_elements on to the next element and makes it null with the last, which ends
    // the loop.
    while (m_elements)
        remove(m_elements);
}

CCObject *CCDictionary::copyWithZone(CCZone *zone) {
    auto *copy = new CCDictionary();
    for (CCDictElement *element : *this) {
        const StrongRef<CCObject> value = copyOrShare(element->getObject());
        // An unset number is 0 and an unset text is empty, and both are possible keys as well. So
        // hasNumber goes by where the table's key pointer points, not by the values.
        if (element->hasNumber())
            copy->setObject(value, element->m_number);
        else
            copy->setObject(value, element->m_text);
    }
    return copy;
}

void CCDictionary::acceptVisitor(CCDataVisitor &visitor) {
    visitor.visit(this);
}

} // namespace orvel2d
