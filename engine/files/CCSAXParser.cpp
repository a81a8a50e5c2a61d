/*
 * Reads XML and reports it as a series of calls to a delegator. The text is first parsed into a
 * whole document, which is then walked in order, so the calls begin only after parsing has
 * succeeded. The delegator has to be set before that, as the visitor uses it without a test.
 */
#include "engine/files/CCSAXParser.h"

#include "engine/files/CCFileUtils.h"

#include <tinyxml2.h>

namespace orvel2d {

// Tells a parser's delegator of each node that the library visits.
class XmlSaxHander : public tinyxml2::XMLVisitor {
public:
    explicit XmlSaxHander(CCSAXParser *parser) : m_parser(parser) {}

    bool VisitEnter(const tinyxml2::XMLElement &element, const tinyxml2::XMLAttribute *attribute) override {
        // One list serves all elements and is refilled for each, so a delegator must copy what it
        // wants to keep. For x="1" y="2" it holds x, 1, y, 2, null; without attributes, just the
        // null.
        m_attributes.clear();
        for (; attribute; attribute = attribute->Next()) {
            m_attributes.push_back(attribute->Name());
            m_attributes.push_back(attribute->Value());
        }
        m_attributes.push_back(nullptr);
        m_parser->m_delegator->startElement(m_parser, element.Name(), m_attributes.data());
        return true;
    }

    bool VisitExit(const tinyxml2::XMLElement &element) override {
        m_parser->m_delegator->endElement(m_parser, element.Name());
        return true;
    }

    bool Visit(const tinyxml2::XMLText &text) override {
        m_parser->m_delegator->textHandler(m_parser, text.Value(), static_cast<int>(std::strlen(text.Value())));
        return true;
    }

private:
    using XMLVisitor::Visit;
    using XMLVisitor::VisitEnter;
    using XMLVisitor::VisitExit;

    CCSAXParser *m_parser;
    std::vector<const char *> m_attributes;
};

bool CCSAXParser::parse(const char *fileName) {
    unsigned long size = 0;
    const auto bytes = CCFileUtils::sharedFileUtils()->getFileData(fileName, "rt", &size);
    // The buffer has no terminating zero, so the length must go along with it.
    return bytes && parse(reinterpret_cast<const char *>(bytes.get()), size);
}

bool CCSAXParser::parse(const char *text, std::size_t length) {
    // Entities are decoded, and white space inside texts isn't collapsed.
    tinyxml2::XMLDocument document(true, tinyxml2::PRESERVE_WHITESPACE);
    if (document.Parse(text, length) != tinyxml2::XML_SUCCESS)
        return false;
    XmlSaxHander handler(this);
    return document.Accept(&handler);
}

} // namespace orvel2d
