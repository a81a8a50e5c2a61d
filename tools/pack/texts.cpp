/*
 * Merges CSV files of keys and texts into property lists, one for each name directly below the
 * texts folder. Files are first grouped by that name, and each group becomes a recipe whose
 * closure reads the rows and prints the list. Keys must be unique across a whole group, not just
 * within a file.
 */
#include "tools/pack/texts.h"

#include "platform/PropertyList.h"
#include "tools/pack/Csv.h"
#include "tools/pack/files.h"

#include <algorithm>
#include <map>

namespace pack {

namespace {

std::string makeTexts(const std::vector<std::filesystem::path> &paths) {
    platform::PropertyValue list{platform::PropertyValue::Kind::Dictionary, {}, {}, {}};
    // Keys and children are matched by position, so both must grow together.
    auto add = [&list](const std::string &key, const std::string &text) {
        list.keys.push_back(key);
        list.children.push_back({platform::PropertyValue::Kind::Text, text, {}, {}});
    };
    std::vector<Row> rows;
    for (const auto &path : paths)
        std::ranges::move(readCsv(path, {"key", "text"}), std::back_inserter(rows));
    std::map<std::string, Place> places;
    long long highest = 0;
    for (const Row &row : rows) {
        const auto &[key, text] = std::tie(row[0], row[1]);
        // For a key already there, emplace leaves the first place untouched, which the message
        // then names.
        auto [first, isNew] = places.emplace(key.text, key.place);
        if (!isNew) {
            const Place &other = first->second;
            key.fail("line " + std::to_string(other.line) + (other.file == key.place.file ? "" : " of " + other.file) +
                     " has the key '" + key.text + "' too");
        }
        if (text.empty())
            text.fail("the text of '" + key.text + "' is missing; the game would show nothing");
        // Only keys made of digits alone count: "12" does, "12a" and "-3" do not.
        if (std::ranges::all_of(key.text, [](char c) { return c >= '0' && c <= '9'; }))
            highest = std::max(highest, key.integer());
        add(key.text, text.text);
    }
    // Without a numeric key above 0, the list gets no "Number".
    if (highest > 0)
        add("Number", std::to_string(highest));
    return platform::printPropertyList(list);
}

} // namespace

std::vector<Recipe> readTexts(const std::filesystem::path &source) {
    std::map<std::string, std::vector<std::filesystem::path>> lists;
    // The first part of the relative path decides: "menu.csv" and "menu/a.csv" both go to "menu".
    for (const auto &path : filesBelow(source / "texts", ".csv"))
        lists[path.lexically_relative(source / "texts").begin()->stem().string()].push_back(path);
    std::vector<Recipe> recipes;
    for (const auto &[name, paths] : lists) {
        std::string from;
        for (const auto &path : paths)
            from += readFile(path);
        // The closure copies the paths, since the map they come from ends with this function. A
        // group exists only once a path was added, so paths[0] is there.
        recipes.push_back({{"localization/chs/fonts/" + name + ".xml"}, {paths[0].string()}, from, [paths = paths] {
                               return std::vector{makeTexts(paths)};
                           }});
    }
    return recipes;
}

} // namespace pack
