/*
 * Keeps nothing in memory: every question parses the file anew, and a change reads all values,
 * alters one and replaces the whole file. Everything is stored as text. `integer` and `flag`
 * interpret that text on reading, and their setters turn the value into text before they call
 * `setText`.
 */
#include "platform/Settings.h"
#include "platform/Complaint.h"
#include "platform/Folders.h"
#include "platform/PropertyList.h"
#include "platform/WholeFile.h"

#include <charconv>

namespace platform::Settings {

static std::string path() {
    return Folders::writable() + "settings.plist";
}

static std::map<std::string, std::string> read() {
    std::map<std::string, std::string> values;
    std::size_t size = 0;
    const auto file = readWholeFile(path(), size);
    const auto list = file ? parsePropertyList({reinterpret_cast<const char *>(file.get()), size}) : std::nullopt;
    // An absent file takes this path too, as does a list whose root isn't a dictionary; the caller
    // then starts from no values.
    if (!list || list->kind != PropertyValue::Kind::Dictionary) {
        putAside(path());
        return values;
    }
    // Keys and children run in parallel, so one index serves both.
    for (std::size_t i = 0; i < list->children.size(); ++i)
        values[list->keys[i]] = list->children[i].text;
    return values;
}

static void write(const std::map<std::string, std::string> &values) {
    PropertyValue list{.kind = PropertyValue::Kind::Dictionary};
    for (const auto &[key, value] : values) {
        list.keys.push_back(key);
        list.children.push_back({.text = value});
    }
    // A failure is only complained of; the setters report nothing to their callers, and the next
    // read finds what the file holds.
    if (!replaceFile(path(), printPropertyList(list)))
        complain("%s could not be written", path().c_str());
}

long integer(const std::string &key) {
    const std::string value = text(key);
    long number = 0;
    const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), number);
    // The whole text must be a number that fits: "12" gives 12, but "12a", "" and a number too
    // large for a long give 0.
    return error == std::errc() && end == value.data() + value.size() ? number : 0;
}

bool flag(const std::string &key) {
    return text(key) == "true";
}

std::string text(const std::string &key) {
    const auto values = read();
    // An absent key and an empty text look the same here; `has` tells them apart.
    const auto found = values.find(key);
    return found == values.end() ? "" : found->second;
}

bool has(const std::string &key) {
    return read().contains(key);
}

void setInteger(const std::string &key, long value) {
    setText(key, std::to_string(value));
}

void setFlag(const std::string &key, bool value) {
    setText(key, value ? "true" : "false");
}

void setText(const std::string &key, const std::string &value) {
    auto values = read();
    values[key] = value;
    write(values);
}

void remove(const std::string &key) {
    auto values = read();
    // Without such a key the file is left untouched.
    if (values.erase(key))
        write(values);
}

} // namespace platform::Settings
