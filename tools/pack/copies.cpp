/*
 * Makes a recipe of each file below files. The content is read at once, and the recipe's function
 * returns that copy without opening the file again.
 */
#include "tools/pack/copies.h"

#include "tools/pack/files.h"

namespace pack {

std::vector<Recipe> readCopies(const std::filesystem::path &source) {
    std::vector<Recipe> recipes;
    for (const auto &path : filesBelow(source / "files")) {
        std::string name = path.lexically_relative(source / "files").generic_string();
        std::string content = readFile(path);
        recipes.push_back({{name}, {path.string()}, content, [content] { return std::vector{content}; }});
    }
    return recipes;
}

} // namespace pack
