#pragma once

#include "engine/base/CCObject.h"

#include <string>

namespace orvel2d {

class CCArray;
class CCBool;
class CCDictionary;
class CCDouble;
class CCFloat;
class CCInteger;
class CCSet;
class CCString;

// Told by an object what it is: `acceptVisitor` of each value class calls the operation of its kind.
class CCDataVisitor {
public:
    virtual ~CCDataVisitor() = default;

    virtual void visitObject(const CCObject *object) = 0; // of no kind below
    virtual void visit(const CCBool *value) = 0;
    virtual void visit(const CCInteger *value) = 0;
    virtual void visit(const CCFloat *value) = 0;
    virtual void visit(const CCDouble *value) = 0;
    virtual void visit(const CCString *value) = 0;
    virtual void visit(const CCArray *value) = 0;
    virtual void visit(const CCDictionary *value) = 0;
    virtual void visit(const CCSet *value) = 0;
};

// Writes values as indented text, for people to read.
class CCPrettyPrinter : public CCDataVisitor {
public:
    explicit CCPrettyPrinter(int indentLevel = 0);

    virtual void clear() { m_result.clear(); }
    virtual std::string getResult() { return m_result; }

    void visitObject(const CCObject *object) override;
    void visit(const CCBool *value) override;
    void visit(const CCInteger *value) override;
    void visit(const CCFloat *value) override;
    void visit(const CCDouble *value) override;
    void visit(const CCString *value) override;
    void visit(const CCArray *value) override;
    void visit(const CCDictionary *value) override;
    void visit(const CCSet *value) override;

private:
    void open(const std::string &tag);
    void item(int index, const std::string &head, CCObject *object);
    void close(const std::string &tag);

    std::string m_indent; // one tab a level
    std::string m_result;
};

} // namespace orvel2d
