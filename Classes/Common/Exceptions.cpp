/*
 * Copies exceptions along with their chain of causes and builds their names and texts.
 */
#include "Classes/Common/Exceptions.h"

#include <typeinfo>

namespace Dunmarrow {

// Clone is virtual, so a nested cause keeps its own type.
Exception::Exception(const Exception &other)
    : std::exception(other), m_message(other.m_message), m_nested(other.m_nested ? other.m_nested->Clone() : nullptr),
      m_code(other.m_code) {}

const char *Exception::GetClassName() const {
    return typeid(*this).name();
}

std::string Exception::GetDisplayText() const {
    return m_message.empty() ? GetName() : std::string(GetName()) + ": " + m_message;
}

} // namespace Dunmarrow
