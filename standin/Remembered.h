#pragma once

#include <concepts>
#include <cstddef>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

// Ends a struct that is a part of the player, or lies in one: its name, then the members that the file keeps. They may
// be numbers, texts, other such structs, and lists, sets and maps of these.
#define REMEMBERED(Type, ...)                                                                                          \
    [[maybe_unused]] static constexpr const char *kName = #Type;                                                       \
    static constexpr const char *kRemembered = #__VA_ARGS__;                                                           \
    auto remembered() {                                                                                                \
        return std::tie(__VA_ARGS__);                                                                                  \
    }

namespace standin {

// A place in the player's file, which is either written or read. It keeps the JSON library out of this header: every
// rule includes it, and would take three times as long to compile.
class FilePlace {
public:
    static FilePlace toWrite(nlohmann::json &place);
    static FilePlace toRead(const nlohmann::json &place);

    bool isRead() const { return m_read; }

    template <class Value>
        requires std::integral<Value> || std::same_as<Value, std::string>
    void transfer(Value &value) const; // for the types that the end of Remembered.cpp names

    std::size_t countEntries(std::size_t count) const; // where it is written, that many are made
    FilePlace entry(std::size_t index) const;
    // The first of the names, which goes from them. False where the file is older than the member.
    FilePlace member(std::string_view &names) const;
    explicit operator bool() const { return m_read || m_written; }

private:
    const nlohmann::json *m_read = nullptr;
    nlohmann::json *m_written = nullptr;
};

// The entries of a set or a map, which can't be changed where they are.
template <class Value>
auto entriesOf(const Value &value) {
    if constexpr (requires { typename Value::mapped_type; })
        return std::vector<std::pair<typename Value::key_type, typename Value::mapped_type>>(value.begin(),
                                                                                             value.end());
    else
        return std::vector<typename Value::key_type>(value.begin(), value.end());
}

// Writes the value, or reads it. What the file doesn't have stays as it is; what can't be read throws.
template <class Value>
void transfer(const FilePlace &place, Value &value) {
    if constexpr (requires { place.transfer(value); }) {
        place.transfer(value);
    } else if constexpr (std::is_enum_v<Value>) {
        int number = int(value);
        place.transfer(number);
        value = Value(number);
    } else if constexpr (requires { value.remembered(); }) {
        std::string_view names = Value::kRemembered;
        const auto transferNext = [&](auto &member) {
            if (const FilePlace itsPlace = place.member(names))
                transfer(itsPlace, member);
        };
        std::apply([&](auto &...members) { (transferNext(members), ...); }, value.remembered());
    } else if constexpr (requires { value.first; }) {
        place.countEntries(2);
        transfer(place.entry(0), value.first);
        transfer(place.entry(1), value.second);
    } else if constexpr (requires { typename Value::key_type; }) {
        auto entries = entriesOf(value);
        transfer(place, entries);
        value = Value(entries.begin(), entries.end());
    } else {
        const std::size_t count = place.countEntries(value.size());
        if constexpr (requires { value.resize(count); })
            if (place.isRead())
                value = Value(count);
        for (std::size_t i = 0; i < value.size(); ++i)
            transfer(place.entry(i), value[i]);
    }
}

} // namespace standin
