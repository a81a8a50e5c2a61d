#pragma once

namespace orvel2d {

// Whatever shows a text of its own.
class CCLabelProtocol {
public:
    virtual ~CCLabelProtocol() = default;
    virtual void setString(const char *text) = 0; // null is an empty text
    virtual const char *getString() const = 0;
};

} // namespace orvel2d
