/*
 * Turns XML property lists into trees of PropertyValue and prints such trees as XML. Reader
 * follows expat's events with a stack of open elements: open pushes one, add gathers its text, and
 * close pops it and passes its value to the parent, or to m_result at the top. Whatever breaks the
 * rules stops the parser, and read then gives nothing. Numbers and booleans end up as plain text,
 * so a list that is read and printed again has strings in their place.
 */
#include "platform/PropertyList.h"

#include <algorithm>
#include <charconv>
#include <expat.h>
#include <glib.h>
#include <iterator>
#include <memory>

namespace platform {

namespace {

constexpr std::size_t kDeepest = 100; // far more than any list of the game needs
constexpr std::string_view kElements[] = {"plist", "dict", "array", "key",  "string", "integer",
                                          "real",  "true", "false", "date", "data"};

std::string_view trimmed(std::string_view text) {
    const auto first = text.find_first_not_of(" \t\r\n");
    if (first == std::string_view::npos)
        return {};
    return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

// The number in its plain form, so that 0x10 reads as 16, 1.50 as 1.5 and 1e5 as 100000.
template <class Number, class... Base>
bool normalizeNumber(std::string &text, std::string_view digits, Base... base) {
    // All the digits must be used up, so 12px fails, as does a number out of range; text is then
    // left alone.
    Number number{};
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number, base...);
    if (error != std::errc() || end != digits.data() + digits.size())
        return false;
    char plain[64];
    // The bound keeps the cast to long long within its range. Without the whole form, 1e5 would be
    // printed as 1e+05.
    const bool isWhole = std::abs(double(number)) < 1e18 && number == Number(static_cast<long long>(number));
    // digits may point into text, so it must not be used after this.
    text.assign(plain, isWhole ? std::to_chars(plain, std::end(plain), static_cast<long long>(number)).ptr
                               : std::to_chars(plain, std::end(plain), number).ptr);
    return true;
}

// std::from_chars knows neither a plus sign nor the prefix 0x, so both are taken off first. A sign
// before the prefix fails: of -0x10 it reads -0 and stops at the x.
bool normalizeInteger(std::string &text) {
    std::string_view digits = trimmed(text);
    if (digits.starts_with('+'))
        digits.remove_prefix(1);
    if (digits.starts_with("0x") || digits.starts_with("0X"))
        return normalizeNumber<long long>(text, digits.substr(2), 16);
    return normalizeNumber<long long>(text, digits, 10);
}

bool normalizeReal(std::string &text) {
    std::string_view digits = trimmed(text);
    if (digits.starts_with('+'))
        digits.remove_prefix(1);
    return normalizeNumber<double>(text, digits);
}

// Builds the value while expat walks the text.
class Reader {
public:
    // For one list only, since nothing is reset afterwards. The result is also empty when the list
    // held nothing but dates or data.
    std::optional<PropertyValue> read(std::string_view xml) {
        const std::unique_ptr<XML_ParserStruct, decltype(&XML_ParserFree)> parser(XML_ParserCreate(nullptr),
                                                                                  &XML_ParserFree);
        m_parser = parser.get();
        XML_SetUserData(m_parser, this);
        XML_SetElementHandler(
            m_parser, [](void *reader, const char *name, const char **) { static_cast<Reader *>(reader)->open(name); },
            [](void *reader, const char *) { static_cast<Reader *>(reader)->close(); });
        XML_SetCharacterDataHandler(m_parser, [](void *reader, const char *text, int length) {
            static_cast<Reader *>(reader)->add({text, static_cast<std::size_t>(length)});
        });
        // XML_Parse takes its length as an int, so long text goes in by pieces: 2.5 MiB as 1, 1
        // and 0.5. The last call, outside the loop, tells expat that the text is complete.
        for (constexpr std::size_t kPiece = 1 << 20; xml.size() > kPiece; xml.remove_prefix(kPiece))
            if (XML_Parse(m_parser, xml.data(), kPiece, false) != XML_STATUS_OK)
                return std::nullopt;
        if (XML_Parse(m_parser, xml.data(), static_cast<int>(xml.size()), true) != XML_STATUS_OK)
            return std::nullopt;
        return std::move(m_result);
    }

private:
    struct Element {
        std::string name;
        PropertyValue value;
        std::optional<std::string> key; // of a dictionary's next child
    };

    void fail() {
        m_failed = true; // expat may still end an element that it has begun
        // False means for good: XML_Parse then returns an error, which is how read learns of the
        // failure.
        XML_StopParser(m_parser, false);
    }

    // The depth is checked before the push, so m_open never holds more than 100 elements. One
    // unknown element name fails the whole list.
    void open(std::string_view name) {
        if (m_open.size() == kDeepest || std::ranges::find(kElements, name) == std::end(kElements))
            return fail();
        Element element{std::string(name), {}, {}};
        if (name == "dict")
            element.value.kind = PropertyValue::Kind::Dictionary;
        else if (name == "array")
            element.value.kind = PropertyValue::Kind::Array;
        m_open.push_back(std::move(element));
    }

    // Appends, because expat may deliver one text in several calls. The white space between the
    // children of a dictionary or an array is dropped here.
    void add(std::string_view text) {
        if (m_open.back().value.kind == PropertyValue::Kind::Text)
            m_open.back().value.text += text;
    }

    void close() {
        if (m_failed)
            return;
        Element element = std::move(m_open.back());
        // Popped before the value is handed on, so that keepKey and store find the parent on top.
        m_open.pop_back();
        const std::string &name = element.name;
        std::string &text = element.value.text;
        if (name == "plist")
            return;
        if (name == "key")
            return keepKey(std::move(text));
        // A key still waiting here belongs to a dictionary that ended without its value. The two
        // normalize functions also rewrite the text in place.
        if (element.key || (name == "integer" && !normalizeInteger(text)) || (name == "real" && !normalizeReal(text)))
            return fail();
        if (name == "true" || name == "false")
            text = name == "true" ? "1" : "0";
        // Dates and data must stand in a proper place like other values, but are then dropped
        // together with their key.
        store(std::move(element.value), name != "date" && name != "data");
    }

    // A key is allowed only directly in a dictionary, and not while another one waits for its
    // value.
    void keepKey(std::string &&key) {
        if (m_open.empty() || m_open.back().value.kind != PropertyValue::Kind::Dictionary || m_open.back().key)
            return fail();
        m_open.back().key = std::move(key);
    }

    void store(PropertyValue &&value, bool kept) {
        // A value may stand within plist or be the root itself. Another one after a kept value
        // fails.
        if (m_open.empty() || m_open.back().name == "plist") {
            if (m_result)
                return fail();
            if (kept)
                m_result = std::move(value);
            return;
        }
        Element &parent = m_open.back();
        // The parent is a plain element, as in a string with an array inside.
        if (parent.value.kind == PropertyValue::Kind::Text)
            return fail();
        if (parent.value.kind == PropertyValue::Kind::Dictionary) {
            if (!parent.key)
                return fail();
            // keys and children grow together, so keys[i] belongs to children[i], and print relies
            // on that. A key that comes twice is kept twice.
            if (kept)
                parent.value.keys.push_back(std::move(*parent.key));
            parent.key.reset();
        }
        if (kept)
            parent.value.children.push_back(std::move(value));
    }

    XML_Parser m_parser = nullptr;
    bool m_failed = false;
    std::vector<Element> m_open;
    std::optional<PropertyValue> m_result;
};

void printText(std::string &out, std::string_view element, const std::string &text) {
    out.append("<").append(element).append(">");
    // Malformed UTF-8 is replaced by marks, since XML parsers refuse it.
    const std::unique_ptr<char, decltype(&g_free)> valid(
        g_utf8_make_valid(text.data(), static_cast<gssize>(text.size())), &g_free);
    for (const char *c = valid.get(); *c; ++c) {
        switch (*c) {
        case '&':
            out += "&amp;";
            break;
        case '<':
            out += "&lt;";
            break;
        case '>':
            out += "&gt;";
            break;
        case '\r':
            out += "&#13;"; // a bare one would be read as a line feed
            break;
        default:
            // Without the cast, bytes of multibyte characters would count as negative where char
            // is signed, and be left out.
            if (static_cast<unsigned char>(*c) >= ' ' || *c == '\t' || *c == '\n') // XML has no place for the others
                out += *c;
        }
    }
    out.append("</").append(element).append(">\n");
}

// Calls itself for each child with one more tab. A dictionary with "1" under the key a gives a
// line for the key and one for the string, both a tab deeper than the dict tags.
void print(std::string &out, const PropertyValue &value, std::size_t depth) {
    out.append(depth, '\t');
    if (value.kind == PropertyValue::Kind::Text)
        return printText(out, "string", value.text);

    const bool dictionary = value.kind == PropertyValue::Kind::Dictionary;
    out += dictionary ? "<dict>\n" : "<array>\n";
    for (std::size_t i = 0; i < value.children.size(); ++i) {
        if (dictionary) {
            out.append(depth + 1, '\t');
            printText(out, "key", value.keys[i]);
        }
        print(out, value.children[i], depth + 1);
    }
    out.append(depth, '\t').append(dictionary ? "</dict>\n" : "</array>\n");
}

} // namespace

std::optional<PropertyValue> parsePropertyList(std::string_view xml) {
    return Reader().read(xml);
}

std::string printPropertyList(const PropertyValue &value) {
    std::string out = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n";
    print(out, value, 0);
    return out += "</plist>\n";
}

} // namespace platform
