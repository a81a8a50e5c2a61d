/*
 * Reads the CSV lists of layers below pictures/ and turns them into recipes: what files come out,
 * where they were written down, a text of what they depend on, and a function that makes their
 * contents. Lines become layers, layers are gathered into pictures, and series are expanded into
 * several pictures before the path decides between a single PNG, a sheet or a font. Drawing waits
 * until a recipe's function runs, so sizes and arguments of layers are checked then, while paths
 * and the form of the lists are checked at once. All functions share one look, whose fingerprint
 * goes into their texts.
 */
#include "tools/pack/pictures.h"

#include "tools/pack/Arguments.h"
#include "tools/pack/BitmapFont.h"
#include "tools/pack/Csv.h"
#include "tools/pack/Series.h"
#include "tools/pack/Sheet.h"
#include "tools/pack/drawing/kinds.h"
#include "tools/pack/files.h"

#include <map>
#include <memory>
#include <sstream>

namespace pack {

namespace {

namespace fs = std::filesystem;

// The limit for either side of a layer, and so of a whole picture, whose size is that of its first
// layer.
constexpr int kLargest = 4096;

// A line of a list of pictures: path, kind, size, arguments.
struct Layer {
    Cell path, kind, size;
    Row arguments;

    // Leaves out the path, since textOf() adds it once for the whole picture. The line breaks keep
    // neighbouring values apart, so that 'ab', 'c' and 'a', 'bc' differ.
    std::string text() const {
        std::string text = kind.text + '\n' + size.text;
        for (const Cell &argument : arguments)
            text += '\n' + argument.text;
        return text;
    }
};

// The lines that make one picture, from back to front.
using Picture = std::vector<Layer>;

Layer readLayer(const Row &row) {
    if (row.size() < 3)
        row.back().fail("a picture has a path, a kind and a size");
    return {row[0], row[1], row[2], Row(row.begin() + 3, row.end())};
}

// WxH, or 'WxH at X Y' for a layer that doesn't fill its picture.
Box readBox(const Cell &size) {
    Box box;
    char by = 0;
    std::string at;
    std::istringstream text(size.text);
    text >> box.width >> by >> box.height;
    bool isRight = text && by == 'x' && box.width > 0 && box.height > 0;
    // Text that ends behind the height is complete. Anything further must be 'at' and two numbers
    // with nothing but blanks behind them: '100x100 at 20' and '100x100 at 20 30 5' both fail.
    if (isRight && text >> at)
        isRight = at == "at" && text >> box.x >> box.y && (text >> std::ws).eof();
    if (!isRight || box.width > kLargest || box.height > kLargest)
        size.fail("'" + size.text + "' is not a size; one is written 100x100, or '100x100 at 20 30' for a part");
    return box;
}

// name_[001-012] stands for twelve pictures.
std::vector<Picture> expand(const Picture &picture) {
    const Cell &path = picture[0].path;
    if (path.text.find('[') == std::string::npos)
        return {picture};
    std::optional<Series> series = findSeries(path.text);
    if (!series)
        path.fail("a row of pictures is written name_[001-012].png");
    // The picture is copied with all its layers, once for each member of the series, and then told
    // apart by path and stars. Kinds and sizes stay the same in all copies.
    std::vector<Picture> pictures(series->each.size(), picture);
    for (size_t i = 0; i < pictures.size(); ++i) {
        // The first layer alone carries a path, so the choice is made there, while stars are
        // replaced in the arguments of all layers. With a first of 1, the third picture has i = 2
        // and its stars become 3.
        series->pick(pictures[i][0].path.text, i);
        for (Layer &layer : pictures[i])
            for (Cell &argument : layer.arguments)
                replaceStars(argument.text, series->first + int(i));
    }
    return pictures;
}

std::vector<Picture> readPictureLines(const fs::path &path) {
    std::vector<Row> rows = readCsv(path);
    if (rows.empty() || rows[0][0].text != "path")
        throw SourceError({path.string()}, "the first line must name the columns: path,kind,size,arguments");
    std::vector<Picture> written;
    for (const Row &row : std::span(rows).subspan(1)) {
        Layer layer = readLayer(row);
        // A path begins a new picture; a line with an empty path is a further layer in front of
        // the one last begun.
        if (!layer.path.empty())
            written.emplace_back();
        else if (written.empty())
            layer.path.fail("a line without a path adds to the picture above it; there is none");
        written.back().push_back(std::move(layer));
    }
    // Expanding must wait until a picture has all its layers, as each member of a series needs a
    // copy of those that follow the first line too.
    std::vector<Picture> pictures;
    for (const Picture &picture : written)
        std::ranges::move(expand(picture), std::back_inserter(pictures));
    return pictures;
}

std::vector<Picture> readAllPictureLines(const fs::path &source) {
    std::vector<Picture> pictures;
    for (const fs::path &list : filesBelow(source / "pictures", ".csv"))
        std::ranges::move(readPictureLines(list), std::back_inserter(pictures));
    return pictures;
}

Bitmap draw(const Look &look, const Picture &picture) {
    Box size = readBox(picture[0].size);
    // The first layer's box doubles as the size of the canvas, which is counted in whole pixels.
    // 10.5x20 is refused here, though later layers may have such a size.
    if (size.x != 0 || size.y != 0 || size.width != int(size.width) || size.height != int(size.height))
        picture[0].size.fail("the first line of a picture gives its size: whole pixels, and no place");
    Painter painter(look, int(size.width), int(size.height));
    for (const Layer &layer : picture)
        drawKind(painter, layer.kind, readBox(layer.size), layer.arguments);
    return painter.bitmap();
}

std::string textOf(const Picture &picture) {
    std::string text = picture[0].path.text;
    for (const Layer &layer : picture)
        text += '\n' + layer.text();
    return text;
}

using SharedLook = std::shared_ptr<const Look>;

Recipe pictureRecipe(const SharedLook &look, const Picture &picture) {
    // The function holds its own copy of the picture and a share of the look, because the lists
    // that readPictures() read are gone by the time it runs.
    return {{picture[0].path.text}, picture[0].path.place, look->fingerprint() + textOf(picture), [look, picture] {
                return std::vector{draw(*look, picture).png()};
            }};
}

Recipe sheetRecipe(const SharedLook &look, const std::string &list, const std::vector<Picture> &pictures) {
    std::string texture = fs::path(list).replace_extension(".png").generic_string();
    std::string from = look->fingerprint();
    std::vector<std::string> names;
    for (const Picture &picture : pictures) {
        from += textOf(picture);
        // Drops the list's path and the slash behind it: 'ui/a.plist/door.png' is known in the
        // sheet as 'door.png'.
        names.push_back(picture[0].path.text.substr(list.size() + 1));
    }
    return {{list, texture}, pictures[0][0].path.place, from, [look, names, pictures, texture] {
                std::vector<Bitmap> bitmaps;
                bitmaps.reserve(pictures.size());
                for (const Picture &picture : pictures)
                    bitmaps.push_back(draw(*look, picture));
                Sheet sheet = makeSheet(bitmaps, true);
                std::string textureName = fs::path(texture).filename().string();
                // The contents stand in the order of the paths above, first the list and then its
                // texture. Bitmaps and names go by the same index, so neither may be reordered
                // alone.
                return std::vector{listSheet(sheet, bitmaps, names, textureName), sheet.picture.png()};
            }};
}

Recipe fontRecipe(const SharedLook &look, const Picture &picture) {
    const Layer &font = picture[0];
    if (font.kind.text != "font" || picture.size() > 1)
        font.kind.fail("a .fnt file is one line of the kind 'font', with the size of its letters");
    std::string page = fs::path(font.path.text).replace_extension(".png").generic_string();
    return {{font.path.text, page}, font.path.place, look->fingerprint() + textOf(picture), [look, font, page] {
                Arguments arguments(font.kind, font.arguments);
                // A font's size is one whole number, the height of its letters, and not a WxH as
                // for pictures.
                long long size = font.size.integer();
                if (size < 8 || size > 200)
                    font.size.fail("the letters of a font are 8 to 200 high");
                std::optional<Cell> colour = arguments.value("colour");
                std::string more = arguments.text("more");
                arguments.finish();
                // A font that names no colour takes the look's colour 'cut'.
                BitmapFont made =
                    makeBitmapFont(*look, int(size), more, colour ? look->colour(*colour) : look->colour("cut"),
                                   fs::path(page).filename().string());
                return std::vector{made.description, made.page};
            }};
}

} // namespace

std::vector<Recipe> readPictures(const fs::path &source) {
    const std::vector<Picture> all = readAllPictureLines(source);
    if (all.empty())
        return {};
    // Read after the check for an empty list, so that a source without pictures needs no look.
    SharedLook look = std::make_shared<const Look>(source / "look");
    std::vector<Recipe> recipes;
    // Sheets are gathered over all lists before any recipe is made, so lines in different CSV
    // files may add to one sheet. The pictures keep the order in which they were read.
    std::map<std::string, std::vector<Picture>> sheets;
    for (const Picture &picture : all) {
        const std::string &path = picture[0].path.text;
        // A property list stands in the path like a folder: its pictures go into one sheet.
        if (size_t end = path.find(".plist/"); end != std::string::npos)
            sheets[path.substr(0, end + 6)].push_back(picture);
        else if (path.ends_with(".fnt"))
            recipes.push_back(fontRecipe(look, picture));
        else if (path.ends_with(".png"))
            recipes.push_back(pictureRecipe(look, picture));
        else
            picture[0].path.fail("a picture's path ends in .png, a font's in .fnt");
    }
    for (const auto &[path, pictures] : sheets)
        recipes.push_back(sheetRecipe(look, path, pictures));
    return recipes;
}

// Goes by the lists alone, without the look and without drawing anything. Series are expanded
// first, so each member has its own entry, and fonts are left out because their size is not a WxH.
std::map<std::string, PictureSize> readPictureSizes(const fs::path &source) {
    std::map<std::string, PictureSize> sizes;
    for (const Picture &picture : readAllPictureLines(source)) {
        if (picture[0].path.text.ends_with(".png")) {
            Box box = readBox(picture[0].size);
            sizes[picture[0].path.text] = {int(box.width), int(box.height)};
        }
    }
    return sizes;
}

} // namespace pack
