#include "tools/pack/screens.h"

#include "tools/pack/files.h"
#include "tools/pack/screens/printLayout.h"

#include <memory>

namespace pack {

namespace {

// What all screens are made with.
struct Kit {
    explicit Kit(const std::filesystem::path &source) : look(source / "look"), pictures(readPictureSizes(source)) {}

    Look look;
    PictureSizes pictures;
    Kinds kinds;
};

} // namespace

std::vector<Recipe> readScreens(const std::filesystem::path &source) {
    std::vector<Recipe> recipes;
    std::filesystem::path shared = source / "screens/kinds.ui";
    std::vector<std::filesystem::path> paths = filesBelow(source / "screens", ".ui");
    if (paths.empty()) {
        return recipes;
    }
    auto kit = std::make_shared<Kit>(source);
    std::string from = kit->look.fingerprint();
    for (const auto &[path, size] : kit->pictures) {
        from += path + ' ' + std::to_string(size.width) + 'x' + std::to_string(size.height) + '\n';
    }
    if (std::filesystem::exists(shared)) {
        std::string text = readFile(shared);
        from += text;
        for (const Line &line : kit->kinds.define(parseLines(text, shared.string()))) {
            line.kind.fail("kinds.ui holds kinds alone: 'kind NAME WIDGET'");
        }
    }
    for (const auto &path : paths) {
        if (path == shared) {
            continue;
        }
        std::string text = readFile(path);
        recipes.push_back({{"json/" + path.stem().string() + ".json"}, {path.string()}, from + text, [kit, path, text] {
                               Kinds kinds = kit->kinds;
                               std::vector<Line> lines = kinds.define(parseLines(text, path.string()));
                               return std::vector{printLayout(kinds.resolve(lines), kit->look, kit->pictures)};
                           }});
    }
    return recipes;
}

} // namespace pack
