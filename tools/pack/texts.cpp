#include "tools/pack/texts.h"

#include "platform/PropertyList.h"
#include "tools/pack/Csv.h"
#include "tools/pack/files.h"

#include <algorithm>
#include <map>

namespace pack {

namespace {

std::string makeTexts(const std::filesystem::path &path) {
    platform::PropertyValue list{platform::PropertyValue::Kind::Dictionary, {}, {}, {}};
    auto add = [&list](const std::string &key, const std::string &text) {
        list.keys.push_back(key);
        list.children.push_back({platform::PropertyValue::Kind::Text, text, {}, {}});
    };
    std::map<std::string, int> lines;
    long long highest = 0;
    bool isNumbered = true;
    for (const Row &row : readCsv(path, {"key", "text"})) {
        const auto &[key, text] = std::tie(row[0], row[1]);
        auto [first, isNew] = lines.emplace(key.text, key.place.line);
        if (!isNew) {
            key.fail("line " + std::to_string(first->second) + " has the key '" + key.text + "' too");
        }
        if (text.empty()) {
            text.fail("the text of '" + key.text + "' is missing; the game would show nothing");
        }
        isNumbered = isNumbered && std::ranges::all_of(key.text, [](char c) { return c >= '0' && c <= '9'; });
        if (isNumbered) {
            highest = std::max(highest, key.integer());
        }
        add(key.text, text.text);
    }
    if (isNumbered) {
        add("Number", std::to_string(highest));
    }
    return platform::printPropertyList(list);
}

} // namespace

std::vector<Recipe> readTexts(const std::filesystem::path &source) {
    std::vector<Recipe> recipes;
    for (const auto &path : filesBelow(source / "texts", ".csv")) {
        recipes.push_back(
            {{"localization/chs/fonts/" + path.stem().string() + ".xml"}, {path.string()}, readFile(path), [path] {
                 return std::vector{makeTexts(path)};
             }});
    }
    return recipes;
}

} // namespace pack
