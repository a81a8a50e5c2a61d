/*
 * Turns a tree of values into text by double dispatch: each object's acceptVisitor calls the visit
 * of its kind, which appends to m_result. Containers write an opening tag, their items and a
 * closing tag. Results add up until clear is called.
 */
#include "engine/base/CCArray.h"
#include "engine/base/CCDataVisitor.h"
#include "engine/base/CCDictionary.h"
#include "engine/base/CCSet.h"
#include "engine/base/CCString.h"
#include "engine/base/CCValues.h"

namespace orvel2d {

CCPrettyPrinter::CCPrettyPrinter(int indentLevel) : m_indent(indentLevel, '\t') {}

void CCPrettyPrinter::visitObject(const CCObject *object) {
    char address[32];
    std::snprintf(address, sizeof address, "%p", static_cast<const void *>(object));
    m_result += address;
}

void CCPrettyPrinter::visit(const CCBool *value) {
    m_result += value->getValue() ? "true" : "false";
}

void CCPrettyPrinter::visit(const CCInteger *value) {
    m_result += std::to_string(value->getValue());
}

void CCPrettyPrinter::visit(const CCFloat *value) {
    m_result += std::to_string(value->getValue());
}

void CCPrettyPrinter::visit(const CCDouble *value) {
    m_result += std::to_string(value->getValue());
}

void CCPrettyPrinter::visit(const CCString *value) {
    m_result += value->str();
}

void CCPrettyPrinter::visit(const CCArray *value) {
    open("array");
    int index = 0;
    for (CCObject *object : *value) {
        // Pads the index to two digits: "00: ", "09: ", "10: ".
        const std::string number = std::to_string(index);
        item(index++, (number.size() < 2 ? "0" : "") + number + ": ", object);
    }
    close("array");
}

void CCPrettyPrinter::visit(const CCDictionary *value) {
    open("dict");
    int index = 0;
    for (CCDictElement *element : *value)
        item(index++, std::string(element->getStrKey()) + ": ", element->getObject());
    close("dict");
}

void CCPrettyPrinter::visit(const CCSet *value) {
    open("set");
    int index = 0;
    for (CCObject *object : *value)
        item(index++, "", object);
    close("set");
    m_result += "\n";
}

void CCPrettyPrinter::open(const std::string &tag) {
    // Starts with a line break, so that a container within another begins below its index or key.
    m_result += "\n" + m_indent + "<" + tag + ">\n";
    m_indent.push_back('\t');
}

void CCPrettyPrinter::item(int index, const std::string &head, CCObject *object) {
    // A printer of its own for each item, starting at the present depth: a nested container puts
    // its tags level with the item and its own items one tab deeper.
    CCPrettyPrinter printer(static_cast<int>(m_indent.size()));
    object->acceptVisitor(printer);
    // The first item needs no line break, since open has ended its line, and close brings its own.
    // An array with just the integer 7 becomes "\n<array>\n\t00: 7\n</array>".
    m_result += (index > 0 ? "\n" : "") + m_indent + head + printer.getResult();
}

void CCPrettyPrinter::close(const std::string &tag) {
    m_indent.pop_back();
    m_result += "\n" + m_indent + "</" + tag + ">";
}

} // namespace orvel2d
