#pragma once

#include <cstddef>

namespace orvel2d {

// Told of a document's elements and texts, in order. Names and texts are UTF-8 and last for the call; the context is
// the parser.
class CCSAXDelegator {
public:
    virtual ~CCSAXDelegator() = default;

    // Attributes: name, value, name, value … and a null.
    virtual void startElement(void *context, const char *name, const char **attributes) = 0;
    virtual void endElement(void *context, const char *name) = 0;
    virtual void textHandler(void *context, const char *text, int length) = 0;
};

class CCSAXParser {
public:
    bool init(const char *encoding) { return true; }
    void setDelegator(CCSAXDelegator *delegator) { m_delegator = delegator; }

    // False for a missing or empty file and for malformed XML, of which nothing is told.
    bool parse(const char *fileName);
    bool parse(const char *text, std::size_t length);

private:
    friend class XmlSaxHander;

    CCSAXDelegator *m_delegator = nullptr;
};

} // namespace orvel2d
