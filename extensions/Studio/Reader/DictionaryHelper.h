#pragma once

#include <rapidjson/document.h>
#include <string>

namespace orvel2d::extension {

using JsonValue = rapidjson::Value;

// Reads JSON documents. They come from outside: what is missing, null, of another kind than asked for or past the end
// of its array gives the caller's default or a null value. Texts and values live as long as their document.
class DictionaryHelper {
public:
    // For callers that want an object; there is nothing in it.
    static DictionaryHelper *shareHelper();

    // A whole file, found through the search paths. False where it can't be read, is no JSON or nests deeper than any
    // real file, so that whoever walks a document may call himself.
    static bool readFile(const char *fileName, rapidjson::Document &document);
    static bool parse(const std::string &text, rapidjson::Document &document);

    static int getIntValue_json(const JsonValue &object, const char *key, int fallback = 0); // cuts a fraction off
    static float getFloatValue_json(const JsonValue &object, const char *key, float fallback = 0);
    static bool getBooleanValue_json(const JsonValue &object, const char *key, bool fallback = false);
    static const char *getStringValue_json(const JsonValue &object, const char *key, const char *fallback = nullptr);
    static const JsonValue &getSubDictionary_json(const JsonValue &object, const char *key);

    // Elements of the array that a member holds
    static int getArrayCount_json(const JsonValue &object, const char *key, int fallback = 0);
    static const JsonValue &getDictionaryFromArray_json(const JsonValue &object, const char *key, int index);
    static const JsonValue &getSubDictionaryFromArray_json(const JsonValue &object, const char *key, int index) {
        return getDictionaryFromArray_json(object, key, index);
    }
    static float getFloatValueFromArray_json(const JsonValue &object, const char *key, int index, float fallback = 0);
    static const char *getStringValueFromArray_json(const JsonValue &object, const char *key, int index,
                                                    const char *fallback = nullptr);
    static const JsonValue &getArrayElement_json(const JsonValue &array, int index);

    static bool isNotNull_json(const JsonValue &value) { return !value.IsNull(); }
    static bool checkObjectExist_json(const JsonValue &object, const char *key); // of a null member too
    static bool isArrayIndexValid_json(const JsonValue &array, int index);
};

} // namespace orvel2d::extension
