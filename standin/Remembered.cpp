/*
 * Does the JSON work behind transfer: a FilePlace points at a JSON value either to read or to
 * write, and each operation goes by which pointer is set, so one walk over a struct both saves and
 * loads it. The places own nothing, so the JSON must outlive them.
 */
#include "standin/Remembered.h"

#include <nlohmann/json.hpp>

namespace standin {

FilePlace FilePlace::toRead(const nlohmann::json &place) {
    FilePlace read;
    read.m_read = &place;
    return read;
}

FilePlace FilePlace::toWrite(nlohmann::json &place) {
    FilePlace written;
    written.m_written = &place;
    return written;
}

std::size_t FilePlace::countEntries(std::size_t count) const {
    if (m_read)
        return m_read->size();
    *m_written = nlohmann::json::array_t(count);
    return count;
}

FilePlace FilePlace::entry(std::size_t index) const {
    return m_read ? toRead(m_read->at(index)) : toWrite(m_written->at(index));
}

FilePlace FilePlace::member(std::string_view &names) const {
    const std::size_t end = names.find(',');
    const std::string name(names.substr(0, end));
    // With "said, left" the comma is at 4 and the next name begins at 6, so "left" remains; after
    // the last name nothing does.
    names.remove_prefix(end == names.npos ? names.size() : names.find_first_not_of(' ', end + 1));
    if (!m_read)
        return toWrite((*m_written)[name]);
    const auto found = m_read->find(name);
    return found != m_read->end() ? toRead(*found) : FilePlace();
}

template <class Value>
    requires std::integral<Value> || std::same_as<Value, std::string>
void FilePlace::transfer(Value &value) const {
    if (m_read)
        m_read->get_to(value);
    else
        *m_written = value;
}

// The template's body is in this file alone, so a type that isn't listed here compiles elsewhere
// but doesn't link.
template void FilePlace::transfer(bool &) const;
template void FilePlace::transfer(int &) const;
template void FilePlace::transfer(unsigned &) const;
template void FilePlace::transfer(std::int64_t &) const;
template void FilePlace::transfer(std::uint64_t &) const;
template void FilePlace::transfer(std::string &) const;

} // namespace standin
