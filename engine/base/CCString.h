#pragma once

#include "engine/base/CCObject.h"

#include <string>

namespace orvel2d {

// A text as an object; it may hold any bytes.
class CCString : public CCObject {
public:
    static CCString *create(const std::string &text);
    // At most 102399 characters.
    static CCString *createWithFormat(const char *format, ...) __attribute__((format(printf, 1, 2)));
    // Up to the first zero byte; null without data.
    static CCString *createWithData(const unsigned char *bytes, std::size_t length);
    static CCString *createWithContentsOfFile(const char *path);

    CCString() = default;
    explicit CCString(const char *text) : m_text(text) {}
    explicit CCString(std::string text) : m_text(std::move(text)) {}

    const char *getCString() const { return m_text.c_str(); }
    const std::string &str() const { return m_text; }
    unsigned length() const { return static_cast<unsigned>(m_text.size()); }

    // What the text starts with, as `atoi` and `atof` read it; 0 without a number.
    int intValue() const;
    float floatValue() const;
    double doubleValue() const;
    bool boolValue() const; // all but "", "0" and "false"

    bool isEqual(const CCObject *other) override;
    CCObject *copyWithZone(CCZone *zone) override;
    void acceptVisitor(CCDataVisitor &visitor) override;

private:
    std::string m_text;
};

} // namespace orvel2d
