#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <uthash.h>

namespace orvel2d {

class CCArray;
class CCString;

// One entry of a dictionary. It has a text or a number as its key; the other is empty or 0.
class CCDictElement {
public:
    const char *getStrKey() const { return m_text.c_str(); }
    std::intptr_t getIntKey() const { return m_number; }
    CCObject *getObject() const { return m_object; }

private:
    friend class CCDictionary;

    bool hasNumber() const { return hh.key == &m_number; }

    std::string m_text;
    std::intptr_t m_number = 0;
    StrongRef<CCObject> m_object;
    UT_hash_handle hh; // the table's links
};

// Objects by text or by number, one kind of key in each dictionary. Iteration keeps the order of insertion, and the
// body of a loop may remove the element it was given:
//     for (CCDictElement *element : *dictionary)
class CCDictionary : public CCObject {
public:
    class Iterator {
    public:
        explicit Iterator(CCDictElement *element) : m_element(element), m_next(after(element)) {}

        CCDictElement *operator*() const { return m_element; }
        Iterator &operator++() {
            m_element = m_next;
            m_next = after(m_element);
            return *this;
        }
        bool operator==(const Iterator &other) const { return m_element == other.m_element; }

    private:
        static CCDictElement *after(CCDictElement *element) {
            return element ? static_cast<CCDictElement *>(element->hh.next) : nullptr;
        }

        CCDictElement *m_element;
        CCDictElement *m_next;
    };

    static CCDictionary *create();
    static CCDictionary *createWithDictionary(CCDictionary *dictionary);
    // A property list; null when it cannot be read. The caller owns what loadFromFile gives.
    static CCDictionary *createWithContentsOfFile(const char *path);
    static CCDictionary *loadFromFile(const char *path);

    CCDictionary() = default;
    CCDictionary(const CCDictionary &) = delete;
    CCDictionary &operator=(const CCDictionary &) = delete;
    ~CCDictionary() override;

    unsigned count() const;
    // Of a text longer than 256 bytes the last 256 are the key.
    void setObject(CCObject *object, std::string_view key);
    void setObject(CCObject *object, std::intptr_t key);
    CCObject *objectForKey(std::string_view key) const;
    CCObject *objectForKey(std::intptr_t key) const;
    // The value when it is a T, else null: for what comes from files.
    template <class T, class Key>
    T *find(const Key &key) const {
        return dynamic_cast<T *>(objectForKey(key));
    }
    CCString *valueForKey(std::string_view key) const; // an empty string where no string stands
    void removeObjectForKey(std::string_view key);
    void removeObjectForKey(std::intptr_t key);
    void removeObjectsForKeys(CCArray *keys);
    void removeAllObjects();

    Iterator begin() const { return Iterator(m_elements); }
    Iterator end() const { return Iterator(nullptr); }

    // Copies the values too; one that cannot be copied is shared.
    CCObject *copyWithZone(CCZone *zone) override;
    void acceptVisitor(CCDataVisitor &visitor) override;

private:
    CCDictElement *elementFor(std::string_view key) const;
    CCDictElement *elementFor(std::intptr_t key) const;
    void replace(CCDictElement *old, CCDictElement *element, const void *key, std::size_t keySize);
    void remove(CCDictElement *element);

    CCDictElement *m_elements = nullptr;
};

} // namespace orvel2d
