#pragma once

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"

#include <cstdint>
#include <string>

// The text of this number, with the values in its places. Main thread only.
template <class... Values>
std::string say(std::uint32_t text, Values... values) {
    if constexpr (sizeof...(values) > 0)
        return formatString(GetString(text), values...);
    else
        return formatString("%s", GetString(text));
}
