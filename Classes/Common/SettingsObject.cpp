/*
 * Reads settings out of JSON and puts up with what is absent or of the wrong type. fromFile passes
 * the bytes to fromText, which parses them; object and objects then give views of inner objects,
 * and the read functions copy values out. These lookups go through find, which is silent about an
 * absent key and logs one of the wrong type. Each view shares ownership of the parsed document, so
 * it may outlive the view it came from.
 */
#include "Classes/Common/SettingsObject.h"

#include "engine/base/CCLog.h"
#include "engine/files/CCFileUtils.h"

#include <cstring>
#include <rapidjson/error/en.h>

using orvel2d::CCLog;
using orvel2d::CCLogError;

SettingsObject SettingsObject::fromFile(const std::string &name) {
    unsigned long size = 0;
    const auto bytes = orvel2d::CCFileUtils::sharedFileUtils()->getFileData(name, "r", &size);
    if (!bytes || size == 0 || bytes[0] == 0) {
        CCLogError("read json file[%s] error!\n", name.c_str());
        return {};
    }
    SettingsObject root = fromText({reinterpret_cast<const char *>(bytes.get()), size}, name);
    if (!root.m_object)
        CCLogError("The game goes on without %s", name.c_str());
    return root;
}

SettingsObject SettingsObject::fromText(std::string_view text, const std::string &name) {
    SettingsObject root;
    const auto file = std::make_shared<rapidjson::Document>();
    // The length is passed because the text need not end in a zero. The iterative mode keeps
    // deeply nested input from using up the call stack.
    file->Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size());
    if (file->HasParseError()) {
        CCLog("%s is damaged at byte %zu and is not used: %s", name.c_str(), file->GetErrorOffset(),
              rapidjson::GetParseError_En(file->GetParseError()));
    } else if (!file->IsObject()) {
        CCLog("%s holds no JSON object and is not used", name.c_str());
    } else {
        root.m_file = file;
        root.m_object = file.get();
        root.m_place = name;
    }
    return root;
}

void SettingsObject::complain(const char *key, const char *wanted) const {
    // m_place holds the way to the object, so a line reads: localization/config.json, Chat:
    // "ChatWorldInterval" is not a whole number of 32 bits and is not used.
    CCLog("%s: \"%s\" is not %s and is not used", m_place.c_str(), key, wanted);
}

// Null without such a member.
const rapidjson::Value *SettingsObject::find(const char *key, bool (Value::*isWanted)() const,
                                             const char *wanted) const {
    if (!m_object)
        return nullptr;
    const auto member = m_object->FindMember(key);
    if (member == m_object->MemberEnd())
        return nullptr;
    // The caller names the type test, and its Get call relies on it, as RapidJSON asserts on a
    // value of another type.
    if ((member->value.*isWanted)())
        return &member->value;
    complain(key, wanted);
    return nullptr;
}

bool SettingsObject::read(const char *key, std::int32_t &value) const {
    // IsInt refuses 3000000000 and 1.5 alike; value then keeps what the caller put there.
    const Value *found = find(key, &Value::IsInt, "a whole number of 32 bits");
    if (found)
        value = found->GetInt();
    return found;
}

bool SettingsObject::read(const char *key, std::int64_t &value) const {
    const Value *found = find(key, &Value::IsInt64, "a whole number");
    if (found)
        value = found->GetInt64();
    return found;
}

bool SettingsObject::read(const char *key, std::string &value) const {
    const Value *found = find(key, &Value::IsString, "a text");
    if (found)
        value = found->GetString();
    return found;
}

bool SettingsObject::readField(const char *key, char *field, std::size_t size) const {
    std::string text;
    if (!read(key, text))
        return false;
    // The closing zero needs a place too: a field of 16 takes 15 bytes. A longer text is refused
    // whole, not cut, and the field stays as it was.
    if (text.size() >= size) {
        complain(key, ("at most " + std::to_string(size - 1) + " bytes long").c_str());
        return false;
    }
    std::strcpy(field, text.c_str());
    return true;
}

SettingsObject SettingsObject::child(const Value *object, const std::string &name) const {
    SettingsObject result;
    // A null object gives an empty view, whose lookups find nothing, so calls can be chained
    // without a check between them.
    if (object) {
        result.m_file = m_file;
        result.m_object = object;
        result.m_place = m_place + ", " + name;
    }
    return result;
}

SettingsObject SettingsObject::object(const char *key) const {
    return child(find(key, &Value::IsObject, "an object"), key);
}

std::vector<SettingsObject> SettingsObject::objects(const char *key) const {
    std::vector<SettingsObject> result;
    if (const Value *array = find(key, &Value::IsArray, "an array")) {
        // Elements that are no objects are passed over without a log entry, so the result may be
        // shorter than the array.
        for (const Value &element : array->GetArray())
            if (element.IsObject())
                result.push_back(child(&element, key));
    }
    return result;
}

std::vector<std::string> SettingsObject::keys() const {
    // Names come in the order of the file; an empty view gives an empty list.
    std::vector<std::string> result;
    if (m_object)
        for (const auto &member : m_object->GetObject())
            result.emplace_back(member.name.GetString());
    return result;
}
