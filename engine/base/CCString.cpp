/*
 * Makes strings from text, formats, bytes and files, and reads them as numbers or truth values.
 * The factories all end in create, which leaves the new string to the current pool.
 */
#include "engine/base/CCString.h"

#include "engine/base/CCDataVisitor.h"
#include "engine/base/formatText.h"
#include "engine/files/CCFileUtils.h"

namespace orvel2d {

CCString *CCString::create(const std::string &text) {
    auto *string = new CCString(text);
    string->autorelease();
    return string;
}

CCString *CCString::createWithFormat(const char *format, ...) {
    std::va_list arguments;
    va_start(arguments, format);
    const std::string text = formatText(102399, format, arguments);
    va_end(arguments);
    return create(text);
}

CCString *CCString::createWithData(const unsigned char *bytes, std::size_t length) {
    if (!bytes)
        return nullptr;
    const auto *text = reinterpret_cast<const char *>(bytes);
    // Takes the text up to the first zero byte or up to length, whichever comes first, so the
    // bytes need no terminator.
    return create(std::string(text, strnlen(text, length)));
}

CCString *CCString::createWithContentsOfFile(const char *path) {
    unsigned long size = 0;
    const auto bytes = CCFileUtils::sharedFileUtils()->getFileData(path, "rb", &size);
    // The text is copied before the bytes are freed at the end of this call; null bytes give a
    // null string.
    return createWithData(bytes.get(), size);
}

int CCString::intValue() const {
    // Reads the number at the start: "12px" gives 12, and "px" gives 0.
    return std::atoi(getCString());
}

float CCString::floatValue() const {
    return static_cast<float>(doubleValue());
}

double CCString::doubleValue() const {
    return std::atof(getCString());
}

bool CCString::boolValue() const {
    // The comparison is exact, so "0.0" and "False" count as true.
    return !m_text.empty() && m_text != "0" && m_text != "false";
}

bool CCString::isEqual(const CCObject *other) {
    // The cast gives null for a null object as well as for one of another class, and both count as
    // unequal.
    const auto *string = dynamic_cast<const CCString *>(other);
    return string && string->m_text == m_text;
}

CCObject *CCString::copyWithZone(CCZone *zone) {
    return new CCString(getCString());
}

void CCString::acceptVisitor(CCDataVisitor &visitor) {
    visitor.visit(this);
}

} // namespace orvel2d
