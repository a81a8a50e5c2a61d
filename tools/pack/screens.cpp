/*
 * Makes one recipe for each .ui file below screens/ that is not a kinds.ui. The look, the sizes of
 * all pictures and the common kinds are read once; each folder then adds its own kinds to a copy
 * of the common ones. A recipe's function parses its screen, adds the kinds defined in it,
 * resolves its lines and prints the layout.
 */
#include "tools/pack/screens.h"

#include "tools/pack/files.h"
#include "tools/pack/screens/printLayout.h"

#include <map>
#include <memory>

namespace pack {

namespace {

constexpr std::string_view kKindsFile = "kinds.ui";

// What all screens are made with.
struct Kit {
    explicit Kit(const std::filesystem::path &source) : look(source / "look"), pictures(readPictureSizes(source)) {}

    Look look;
    PictureSizes pictures;
};

// The kinds that a folder's screens know, and all that they were made from.
struct FolderKinds {
    Kinds kinds;
    // Must grow with whatever goes into the kinds, as it becomes part of the text that each of the
    // folder's screens depends on.
    std::string from;

    void add(const std::filesystem::path &folder) {
        const std::filesystem::path path = folder / kKindsFile;
        if (!std::filesystem::exists(path))
            return;
        const std::string text = readFile(path);
        from += text;
        // define() gives back the lines that define no kind, and here the first of them is already
        // a mistake.
        for (const Line &line : kinds.define(parseLines(text, path.string())))
            line.kind.fail("kinds.ui holds kinds alone: 'kind NAME WIDGET'");
    }
};

} // namespace

std::vector<Recipe> readScreens(const std::filesystem::path &source) {
    std::vector<Recipe> recipes;
    const std::filesystem::path screens = source / "screens";
    const std::vector<std::filesystem::path> paths = filesBelow(screens, ".ui");
    if (paths.empty())
        return recipes;
    auto kit = std::make_shared<Kit>(source);
    FolderKinds common{{}, kit->look.fingerprint()};
    // A layout is printed with the pictures' sizes at hand, so a changed size has to change the
    // text of the screens as well.
    for (const auto &[path, size] : kit->pictures)
        common.from += path + ' ' + std::to_string(size.width) + 'x' + std::to_string(size.height) + '\n';
    common.add(screens);
    std::map<std::filesystem::path, std::shared_ptr<FolderKinds>> folders;
    for (const auto &path : paths) {
        std::shared_ptr<FolderKinds> &folder = folders[path.parent_path()];
        if (!folder) {
            // Starting from a copy keeps the kinds of one folder out of the others. A folder
            // further down gets the common kinds and its own, but not those of the folders
            // between.
            folder = std::make_shared<FolderKinds>(common);
            if (path.parent_path() != screens)
                folder->add(path.parent_path());
        }
        if (path.filename() == kKindsFile)
            continue;
        std::string text = readFile(path);
        recipes.push_back({{"json/" + path.stem().string() + ".json"},
                           {path.string()},
                           folder->from + text,
                           [kit, folder, path, text] {
                               // The folder's kinds are shared by its screens, so what this screen
                               // defines goes into a copy.
                               Kinds kinds = folder->kinds;
                               std::vector<Line> lines = kinds.define(parseLines(text, path.string()));
                               return std::vector{printLayout(kinds.resolve(lines), kit->look, kit->pictures)};
                           }});
    }
    return recipes;
}

} // namespace pack
