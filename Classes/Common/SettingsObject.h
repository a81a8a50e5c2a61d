#pragma once

#include <cstdint>
#include <memory>
#include <rapidjson/document.h>
#include <string>
#include <string_view>
#include <vector>

// A JSON object of a settings file or a reply. Each `read` takes one member into a value; a member that is absent
// leaves the value alone, and so does one of another kind, with a line in the log. An object that isn't there has no
// members.
class SettingsObject {
public:
    // A file of the package. When it holds no object, the log says why.
    static SettingsObject fromFile(const std::string &name);
    static SettingsObject fromText(std::string_view text, const std::string &name);

    explicit operator bool() const { return m_object; }

    bool has(const char *key) const { return m_object && m_object->HasMember(key); }
    bool read(const char *key, std::int32_t &value) const;
    bool read(const char *key, std::int64_t &value) const;
    bool read(const char *key, std::string &value) const;
    // A text that doesn't fit into the field, its terminator included, is of another kind.
    template <std::size_t N>
    bool read(const char *key, char (&field)[N]) const {
        return readField(key, field, N);
    }

    SettingsObject object(const char *key) const;
    std::vector<SettingsObject> objects(const char *key) const; // those in an array
    std::vector<std::string> keys() const;

private:
    using Value = rapidjson::Value;

    bool readField(const char *key, char *field, std::size_t size) const;
    const Value *find(const char *key, bool (Value::*isWanted)() const, const char *wanted) const;
    void complain(const char *key, const char *wanted) const;
    SettingsObject child(const Value *object, const std::string &name) const;

    std::shared_ptr<const rapidjson::Document> m_file;
    const Value *m_object = nullptr;
    std::string m_place; // the file, and the way to the object in it
};
