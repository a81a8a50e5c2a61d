#pragma once

#include <exception>
#include <memory>
#include <string>

namespace Dunmarrow {

// The game's own failures: a text for people and a code for the program. A copy is whole, with a copy of its own of the
// exception inside.
class Exception : public std::exception {
public:
    explicit Exception(std::string message = {}, int code = 0) : m_message(std::move(message)), m_code(code) {}
    Exception(const Exception &other);
    Exception &operator=(const Exception &) = delete;

    const char *what() const noexcept override { return GetName(); } // the kind of failure, not the message
    virtual const char *GetName() const noexcept { return "Exception"; }
    const char *GetClassName() const; // as the compiler's type information spells it
    virtual std::unique_ptr<Exception> Clone() const { return std::make_unique<Exception>(*this); }
    [[noreturn]] virtual void Rethrow() const { throw Exception(*this); }

    int code() const { return m_code; }
    std::string GetDisplayText() const; // "name: message"

    // The failure that led to this one, if any.
    const Exception *nested() const { return m_nested.get(); }
    void setNested(const Exception &cause) { m_nested = cause.Clone(); }

private:
    std::string m_message;
    std::unique_ptr<Exception> m_nested;
    int m_code;
};

// Gives a class its name, and copies and throws it as what it is. Self names itself in kName.
template <class Self, class Base>
class ExceptionKind : public Base {
public:
    using Base::Base;

    const char *GetName() const noexcept override { return Self::kName; }
    std::unique_ptr<Exception> Clone() const override { return std::make_unique<Self>(self()); }
    [[noreturn]] void Rethrow() const override { throw Self(self()); }

private:
    const Self &self() const { return static_cast<const Self &>(*this); }
};

class RuntimeException : public ExceptionKind<RuntimeException, Exception> {
public:
    static constexpr const char *kName = "Runtime exception";
    using ExceptionKind::ExceptionKind;
};

class IOException : public ExceptionKind<IOException, RuntimeException> {
public:
    static constexpr const char *kName = "I/O error";
    using ExceptionKind::ExceptionKind;
};

namespace Net {

class NetException : public ExceptionKind<NetException, IOException> {
public:
    static constexpr const char *kName = "Net Exception";
    using ExceptionKind::ExceptionKind;
};

} // namespace Net

} // namespace Dunmarrow
