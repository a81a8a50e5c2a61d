#pragma once

#include <cstdint>
#include <string_view>

namespace orvel2d {

// Classes that can be told apart by a number.
class TypeInfo {
public:
    virtual ~TypeInfo() = default;
    virtual long getClassTypeInfo() = 0;
};

// The number of a class, from its name as typeid(…).name() gives it.
constexpr long typeInfoOf(std::string_view name) {
    std::uint32_t hash = 0;
    for (char c : name)
        hash = hash * 16777619u ^ static_cast<unsigned char>(c >= 'a' && c <= 'z' ? c - 'a' + 'A' : c);
    return hash;
}

} // namespace orvel2d
