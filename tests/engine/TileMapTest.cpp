/*
 * Writes tile maps as text into a temporary folder, paints the pictures that they name, and checks
 * what the engine makes of them. Cells are compressed and turned into base64 by writeLayer,
 * writeMap wraps the layers in a map with one tileset, and the path it returns goes to
 * CCTMXTiledMap::create. The TileMap tests look at the finished map: pixels, positions, depths and
 * tiles. The TileMapInfo tests look at the parsed data instead, and feed the reader damaged copies
 * of one large map.
 */
#include "engine/base/CCArray.h"
#include "engine/base/CCAutoreleasePool.h"
#include "engine/base/CCDictionary.h"
#include "engine/base/CCString.h"
#include "engine/nodes/CCSprite.h"
#include "engine/rendering/CCTextureAtlas.h"
#include "engine/tilemaps/CCTMXLayer.h"
#include "engine/tilemaps/CCTMXMapInfo.h"
#include "engine/tilemaps/CCTMXObjectGroup.h"
#include "engine/tilemaps/CCTMXTiledMap.h"
#include "tests/support/Stage.h"
#include "tests/support/paintPicture.h"

#include <gtest/gtest.h>
#include <zlib.h>

using namespace orvel2d;

namespace {

using Cells = std::vector<std::uint32_t>;

// Turns three bytes at a time into four letters and fills the last group up with '='. A single
// byte 1 becomes the group 0x010000, whose first two letters are A and Q; the other two lie past
// the end, which gives "AQ==".
std::string base64(std::string_view bytes) {
    constexpr char kLetters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string text;
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        std::uint32_t group = 0;
        // Bytes past the end count as zero. The cast to unsigned char matters: a negative char
        // would be widened with ones and overwrite the bytes already in the group.
        for (std::size_t k = i; k < i + 3; ++k)
            group = group << 8 | (k < bytes.size() ? static_cast<unsigned char>(bytes[k]) : 0);
        for (int k = 0; k < 4; ++k)
            text += i + k > bytes.size() ? '=' : kLetters[group >> (18 - 6 * k) & 63];
    }
    return text;
}

// Without a compression the bytes stay as they are. "gzip" gets a gzip wrapper, and any other name
// the zlib one: 15 is the window size, and the 16 added to it for 31 asks zlib for the gzip
// header.
std::string pack(std::string_view bytes, std::string_view compression) {
    if (compression.empty())
        return std::string(bytes);
    z_stream stream{};
    deflateInit2(&stream, 9, Z_DEFLATED, compression == "gzip" ? 31 : 15, 8, Z_DEFAULT_STRATEGY);
    // With room for the worst case, the single call with Z_FINISH below can write everything. The
    // bound is asked for after deflateInit2 because it depends on the settings made there.
    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef *>(const_cast<char *>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = reinterpret_cast<Bytef *>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    // Cuts off the unused zeros, which would otherwise end up in the layer's data.
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

// Written with single quotes, which read better in code.
std::string xml(std::string text) {
    // Each single quote is turned, so a value can't contain an apostrophe: it would end the value
    // early.
    std::ranges::replace(text, '\'', '"');
    return text;
}

// The attributes and properties go into the layer's XML as they stand, with single quotes allowed.
// The compression is both written as an attribute and used to pack the cells, so the two can't
// disagree.
struct LayerText {
    Cells cells;
    std::string attributes = "", compression = "", properties = "";
};

std::string writeLayer(int width, int height, const LayerText &text) {
    // Four bytes per cell, in the order they have in memory. The format wants the lowest byte
    // first, so this needs a little-endian machine: the cell 1 is 01 00 00 00 and becomes
    // "AQAAAA==". The view points into text.cells and copies nothing.
    const std::string_view bytes(reinterpret_cast<const char *>(text.cells.data()), text.cells.size() * 4);
    return xml("<layer width='" + std::to_string(width) + "' height='" + std::to_string(height) + "' " +
               text.attributes + "><properties>" + text.properties + "</properties><data encoding='base64' " +
               "compression='" + text.compression + "'>\n   ") +
           base64(pack(bytes, text.compression)) + "\n  </data></layer>\n";
}

// A map whose one tileset is a picture of the same name.
std::string writeMap(const TemporaryFolder &folder, const std::string &name, const std::string &orientation, int width,
                     int height, const std::string &tileSize, const std::vector<LayerText> &layers) {
    // The tile size goes into both the map and the tileset, along with whatever else the caller
    // put into that string, such as spacing and margin. The tiles count from 1, since 0 stands for
    // an empty cell.
    std::string text = xml("<map orientation='" + orientation + "' width='" + std::to_string(width) + "' height='" +
                           std::to_string(height) + "' " + tileSize + "><tileset firstgid='1' " + tileSize +
                           "><image source='" + name + ".png'/></tileset>\n");
    for (const LayerText &layer : layers)
        text += writeLayer(width, height, layer);
    return folder.write(name + ".tmx", text + "</map>");
}

constexpr char kSquareTiles[] = "tilewidth='32' tileheight='32'";
constexpr char kFlatTiles[] = "tilewidth='64' tileheight='32'";

// Darkens a colour and leaves its alpha alone. The light has to stay between 0 and 1, as a larger
// one could leave the range of a byte.
ccColor4B mixed(ccColor4B color, float light) {
    return {std::uint8_t(color.r * light), std::uint8_t(color.g * light), std::uint8_t(color.b * light), color.a};
}

constexpr ccColor4B kClear{0, 0, 0, 0}, kGrass{96, 170, 80, 255}, kWater{60, 120, 200, 255}, kSand{220, 200, 130, 255};
constexpr ccColor4B kRed{220, 40, 40, 255}, kGreen{40, 160, 40, 255}, kBlue{40, 40, 220, 255},
    kWhite{255, 255, 255, 255};

// Allows a difference of up to 3 per channel, for rounding in blending and drawing. Alpha isn't
// compared, because the stage gives back three channels.
void expectColor(const Stage &stage, const CCPoint &point, ccColor4B expected, const std::string &where) {
    const ccColor3B seen = stage.pixel(point.x, point.y);
    EXPECT_TRUE(std::abs(seen.r - expected.r) < 4 && std::abs(seen.g - expected.g) < 4 &&
                std::abs(seen.b - expected.b) < 4)
        << where << ": " << int(seen.r) << ' ' << int(seen.g) << ' ' << int(seen.b);
}

// Layers are told apart by tag, counted from 0. The cast isn't checked, so the tag has to belong
// to a layer.
CCTMXLayer *layerOf(CCTMXTiledMap *map, int tag) {
    return static_cast<CCTMXLayer *>(map->getChildByTag(tag));
}

} // namespace

// Three maps in one picture, one of each orientation.
TEST(TileMap, laysOutEachOrientation) {
    Stage stage;
    const TemporaryFolder folder;

    // 32 x 32: grass, water, a tree, and one with four colours for the flips. Two pixels of margin and one between.
    paintPicture(folder, "square.png", 4 * 33 + 3, 36, [](int x, int y) {
        // A tile and the gap after it take 33 columns, and the margin shifts them by 2. Column 35
        // gives tile 1 and u = 0, the first column of the water; u = 32 is the gap. A gap or
        // margin that is read wrongly brings the loud colour below into view.
        const int tile = (x - 2) / 33, u = (x - 2) % 33, v = y - 2;
        if (x < 2 || u == 32 || v < 0 || v > 31)
            return ccColor4B{255, 0, 255, 255}; // never seen
        const float edge = u == 0 || v == 31 ? 0.85f : 1;
        // The tree is a round crown about (16, 14), darker on its right half, with a trunk below.
        // Around it the tile is clear, so that the layer underneath can be seen.
        if (tile == 2)
            return (u - 16) * (u - 16) + (v - 14) * (v - 14) < 150 ? mixed(kGreen, u > 16 ? 0.7f : 1)
                   : u > 13 && u < 19 && v > 14                    ? ccColor4B{110, 70, 30, 255}
                                                                   : kClear;
        if (tile == 3)
            return v < 16 ? (u < 16 ? kRed : kGreen) : (u < 16 ? kBlue : kWhite);
        return mixed(tile == 0 ? kGrass : kWater, edge);
    });
    // 64 x 32 diamonds and 32 x 32 hexagons: grass and sand.
    paintPicture(folder, "diamond.png", 128, 32, [](int x, int y) {
        // The reach is 0 in the middle of a diamond and 1 on its edge, because the half axes are
        // 32 and 16. The last tenth is darker, which makes the border of each tile visible.
        const float reach = std::abs(x % 64 - 31.5f) / 32 + std::abs(y - 15.5f) / 16;
        return reach > 1.01f ? kClear : mixed(x < 64 ? kGrass : kSand, reach > 0.9f ? 0.8f : 1);
    });
    paintPicture(folder, "hexagon.png", 64, 32, [](int x, int y) {
        const float across = std::abs(x % 32 - 15.5f), up = std::abs(y - 15.5f);
        // Half the width left at this height: almost 16 in the middle row and about 8 at the top
        // and bottom. The hexagon thus has its points at the left and right and flat edges above
        // and below.
        const float room = 16 - across - up / 2;
        return room < 0 ? kClear : mixed(x < 32 ? kGrass : kSand, room < 1.5f || up > 14 ? 0.8f : 1);
    });

    // The flags are bits set on top of the tile's number. The last row of the ground uses the
    // four-coloured tile with all eight combinations of them.
    constexpr std::uint32_t H = kCCTMXTileHorizontalFlag, V = kCCTMXTileVerticalFlag, D = kCCTMXTileDiagonalFlag;
    // clang-format off
    const Cells ground{1, 1, 1, 1, 2, 2, 2, 1,
                       1, 1, 1, 1, 1, 2, 2, 2,
                       1, 1, 1, 1, 1, 1, 1, 2,
                       4, 4 | H, 4 | V, 4 | H | V, 4 | D, 4 | D | H, 4 | D | V, 4 | D | H | V};
    // The layer is moved by one tile and half transparent, so the first tree stands over cell (1,
    // 0) of the ground. Its green 40, 160, 40 and the grass 96, 170, 80 meet halfway at 68, 165,
    // 60, the colour expected below.
    const Cells trees{3, 0, 0, 0, 0, 0, 0, 0,
                      0, 0, 3, 0, 0, 0, 0, 0,
                      3, 0, 0, 0, 0, 0, 0, 0,
                      0, 0, 0, 0, 0, 0, 0, 0};
    const Cells field{2, 1, 1, 1,
                      1, 2, 2, 1,
                      1, 1, 1, 1,
                      1, 1, 1, 1};
    // clang-format on
    const std::string cutTiles = std::string(kSquareTiles) + " spacing='1' margin='2'";
    // The sizes are whole tiles times cells: 8 * 32 by 4 * 32 for the first map and 4 * 64 by 4 *
    // 32 for the second. The hexagons count with their full width too, 4 * 32, although their
    // columns overlap. In the first map a hidden layer of water lies over the ground, and would
    // cover it if it were drawn.
    const struct {
        std::string path;
        CCPoint place;
        CCSize size;
    } maps[] = {
        {writeMap(folder, "square", "orthogonal", 8, 4, cutTiles,
                  {{ground, "", "zlib"}, {Cells(32, 2), "visible='0'"}, {trees, "opacity='0.5' x='1'", "gzip"}}),
         {100, 100},
         {256, 128}},
        {writeMap(folder, "diamond", "isometric", 4, 4, kFlatTiles, {{field}}), {100, 400}, {256, 128}},
        {writeMap(folder, "hexagon", "hexagonal", 4, 4, kSquareTiles, {{field}}), {500, 400}, {128, 128}},
    };
    std::vector<CCTMXTiledMap *> shown;
    for (const auto &[path, place, size] : maps) {
        CCTMXTiledMap *map = CCTMXTiledMap::create(path.c_str());
        ASSERT_NE(map, nullptr) << path;
        EXPECT_TRUE(map->getContentSize().equals(size)) << path;
        map->setPosition(place);
        stage.show(map);
        shown.push_back(map);
    }
    // One frame draws all three maps, and the colour checks below read from it, so the maps have
    // to be shown before.
    stage.frame();
    stage.savePicture("tile-maps");

    const CCPoint corner(100, 100);
    // Rows of a map count from the top, but points on the stage from the bottom, hence 3 - y for
    // four rows. Cell (0, 1) has its middle at (116, 180). This fits the first map only.
    const auto cellCenter = [&](int x, int y) { return corner + CCPoint(x * 32 + 16.f, (3 - y) * 32 + 16.f); };
    expectColor(stage, cellCenter(0, 1), kGrass, "grass");
    expectColor(stage, cellCenter(4, 0), kWater, "water");
    // The trees' layer stands one tile to the right; half of a tree shows the grass.
    expectColor(stage, cellCenter(1, 0) + CCPoint(-4, 2), {68, 165, 60, 255}, "tree");
    // The hidden layer gets no child and uses up no number: the trees come third in the file but
    // have tag 1 and z order 1.
    EXPECT_EQ(shown[0]->getChildrenCount(), 2u);
    EXPECT_EQ(layerOf(shown[0], 1)->getZOrder(), 1);

    // Upper left, upper right, lower left, lower right of the last row.
    const ccColor4B flips[8][4] = {{kRed, kGreen, kBlue, kWhite}, {kGreen, kRed, kWhite, kBlue},
                                   {kBlue, kWhite, kRed, kGreen}, {kWhite, kBlue, kGreen, kRed},
                                   {kRed, kBlue, kGreen, kWhite}, {kBlue, kRed, kWhite, kGreen},
                                   {kGreen, kWhite, kRed, kBlue}, {kWhite, kGreen, kBlue, kRed}};
    // Looks at the middle of each quarter, 8 away from the tile's middle. The diagonal flip comes
    // before the other two. With D and H, red green / blue white first becomes red blue / green
    // white, and the mirroring then gives blue red / white green; the other way round it would be
    // green white / red blue.
    for (int tile = 0; tile < 8; ++tile)
        for (int part = 0; part < 4; ++part)
            expectColor(stage, cellCenter(tile, 3) + CCPoint(part % 2 ? 8 : -8, part < 2 ? 8 : -8), flips[tile][part],
                        "flipped tile " + std::to_string(tile) + ", part " + std::to_string(part));

    // Cell (0, 0) is the top one, and (1, 1) right below it.
    expectColor(stage, {100 + 128, 400 + 112}, kSand, "diamond at the top");
    // A step in x goes 32 to the right and 16 down, a step in y 32 to the left and 16 down. For
    // (1, 1) the sideways parts cancel out, which leaves 32 down, from 112 to 80.
    expectColor(stage, {100 + 128, 400 + 80}, kSand, "diamond below it");
    expectColor(stage, {100 + 128 + 32, 400 + 96}, kGrass, "diamond to the right");
    // The corner belongs to the map's size but to no tile, so the black of the stage shows.
    expectColor(stage, {100 + 8, 400 + 120}, {0, 0, 0, 255}, "outside the diamonds");

    // Columns stand 24 apart, three quarters of a tile, and every other one hangs 16 lower. The
    // middle of cell (1, 0) is therefore at 24 + 16 = 40 and 112 - 16 = 96.
    expectColor(stage, {500 + 16, 400 + 112}, kSand, "first hexagon");
    expectColor(stage, {500 + 40, 400 + 96}, kGrass, "second hexagon, half a tile lower");
    expectColor(stage, {500 + 40, 400 + 64}, kSand, "the one below it");
}

TEST(TileMap, placesCells) {
    Stage stage;
    const TemporaryFolder folder;
    paintPicture(folder, "a.png", 64, 32, [](int, int) { return kWhite; });
    // The places are lower left corners in a map of 10 x 10. The top row of the orthogonal map
    // starts at 9 * 32 = 288. The top diamond has nine half tiles of 32 to its left and 18 half
    // heights of 16 below it, which gives 288 twice. The second column of hexagons stands at 24
    // and 16 lower than 288.
    const struct {
        const char *orientation, *size;
        CCPoint cell, place;
    } cases[] = {{"orthogonal", kSquareTiles, {0, 0}, {0, 288}},
                 {"orthogonal", kSquareTiles, {9, 9}, {288, 0}},
                 {"isometric", kFlatTiles, {0, 0}, {288, 288}},
                 {"hexagonal", kSquareTiles, {1, 0}, {24, 272}},
                 {"hexagonal", kSquareTiles, {2, 0}, {48, 288}}};
    for (const auto &[orientation, size, cell, place] : cases) {
        const std::string path = writeMap(folder, "a", orientation, 10, 10, size, {{Cells(100, 1)}});
        const CCPoint seen = layerOf(CCTMXTiledMap::create(path.c_str()), 0)->positionAt(cell);
        EXPECT_TRUE(seen.equals(place)) << orientation << ": " << seen.x << ", " << seen.y;
    }
}

TEST(TileMap, givesTilesADepth) {
    Stage stage;
    const TemporaryFolder folder;
    paintPicture(folder, "a.png", 64, 32, [](int, int) { return kWhite; });
    // A number holds for the whole layer. With "automatic" the depth grows towards the viewer: in
    // the orthogonal map of ten rows from -10 in the top row to -1 in the last one. The isometric
    // map starts at -(2 + 10) = -12 and gains one per step in x or y, so cell (1, 9) gets -12 + 10
    // = -2.
    const struct {
        const char *orientation;
        std::string depth;
        float first, last;
    } cases[] = {
        {"orthogonal", "-3", -3, -3}, {"orthogonal", "automatic", -10, -1}, {"isometric", "automatic", -12, -2}};
    for (const auto &[orientation, depth, first, last] : cases) {
        const std::string properties =
            "<property name='cc_vertexz' value='" + depth + "'/><property name='cc_alpha_func' value='0.5'/>";
        const std::string path =
            writeMap(folder, "a", orientation, 2, 10, kSquareTiles, {{Cells(20, 1), "", "", properties}});
        CCTMXLayer *layer = layerOf(CCTMXTiledMap::create(path.c_str()), 0);
        // No cell is empty, so the quads follow the cells: number 0 is the first cell and 19 the
        // last of 2 * 10.
        const ccV3F_C4B_T2F_Quad *quads = layer->getTextureAtlas()->getQuads();
        EXPECT_EQ(quads[0].bl.vertices.z, first) << orientation << ' ' << depth;
        EXPECT_EQ(quads[19].tr.vertices.z, last) << orientation << ' ' << depth;
        EXPECT_EQ(layer->propertyNamed("cc_vertexz")->str(), depth);
        EXPECT_EQ(layer->propertyNamed("depth"), nullptr);
    }
}

TEST(TileMap, takesAwayTheTileLaidOutLast) {
    Stage stage;
    const TemporaryFolder folder;
    paintPicture(folder, "a.png", 64, 32, [](int, int) { return kWhite; });
    // Two of the four cells hold a tile, so the atlas starts with two quads. Cell (1, 1) is the
    // last one and free.
    const std::string path = writeMap(folder, "a", "orthogonal", 2, 2, kSquareTiles, {{{1, 0, 2, 0}}});
    CCTMXLayer *layer = layerOf(CCTMXTiledMap::create(path.c_str()), 0);
    CCSprite *tile = layer->appendTileForGID(2, {1, 1});
    EXPECT_EQ(layer->getTextureAtlas()->getTotalQuads(), 3u);
    layer->removeChild(tile);
    // Removing a tile twice, a sprite from elsewhere or nothing at all has to leave the two
    // original quads alone.
    layer->removeChild(tile); // it is gone
    layer->removeChild(CCSprite::create());
    layer->removeChild(nullptr);
    EXPECT_EQ(layer->getTextureAtlas()->getTotalQuads(), 2u);
    // The appended tile stood at index 1 + 1 * 2 = 3, which has to be 0 again.
    EXPECT_EQ(layer->getTiles(), Cells({1, 0, 2, 0}));
    // A layer takes no plain nodes. Its own tiles don't count as children either: two are laid
    // out, and the count is 0.
    layer->addChild(CCNode::create());
    EXPECT_EQ(layer->getChildrenCount(), 0u);
}

namespace {

// Has one of nearly everything that the reader knows: a tileset inside the map and one in a file
// of its own, properties at each level, packed and unpacked layers, and an object with shapes. The
// polygon has a doubled space and a point without y on purpose. The tests depend on the exact
// values, and the damage test on the whole text.
const std::string kFullMap =
    xml(R"(<map version='1.0' orientation='isometric' width='10' height='10' tilewidth='32' tileheight='32'>
 <properties><property name='music' value='forest'/></properties>
 <tileset firstgid='1' name='one' tilewidth='32' tileheight='32' spacing='0' margin='0'>
  <property name='kind' value='ground'/>
  <image source='one.png'/>
  <tile id='3'><properties><property name='wet' value='yes'/></properties></tile>
 </tileset>
 <tileset firstgid='5' source='two.tsx'/>
)") +
    writeLayer(2, 2, {{1, 2, 3, 4}, "opacity='0.5' visible='false'", "gzip", "<property name='walk' value='1'/>"}) +
    writeLayer(2, 1, {{5, 0}}) + xml(R"( <objectgroup name='places' x='1' y='2'>
  <properties><property name='use' value='spawn'/></properties>
  <object name='gate' type='door' x='10' y='32' width='5' height='32'>
   <properties><property name='key' value='&lt;gold&gt;'/></properties>
   <polygon points='0,0 7,-3  4,'/>
   <polyline points='1,1 2,2'/>
  </object>
 </objectgroup>
</map>)");
// The firstgid in here has to give way to the 5 that the map states. The inner tileset names its
// own file, which would lead round in circles if it were followed.
const std::string kTilesetFile = xml(R"(<tileset firstgid='1' name='two' tilewidth='16' tileheight='8'>
 <image source='sheets/two.png'/><tileset firstgid='9' source='two.tsx'/></tileset>)");

// A missing key gives "nothing" and an empty value gives "", so a test can tell them apart. The
// pointer belongs to the string in the dictionary and lasts no longer than that.
const char *text(CCDictionary *dictionary, const char *key) {
    const CCString *value = dictionary->find<CCString>(key);
    return value ? value->getCString() : "nothing";
}

// Neither the type nor the index is checked here, which is why the tests assert the number of
// tilesets, layers and groups first.
template <class T>
T *at(CCArray *array, unsigned index) {
    return static_cast<T *>(array->objectAtIndex(index));
}

} // namespace

TEST(TileMapInfo, readsTheWholeFormat) {
    const CCThreadAutoreleasePool pool;
    const TemporaryFolder folder;
    // Has to be there before the map is read, because the map refers to it.
    folder.write("two.tsx", kTilesetFile);
    CCTMXMapInfo *map = CCTMXMapInfo::formatWithTMXFile(folder.write("map.tmx", kFullMap).c_str());
    ASSERT_NE(map, nullptr);
    EXPECT_EQ(map->getOrientation(), CCTMXOrientationIso);
    EXPECT_TRUE(map->getMapSize().equals({10, 10}));
    EXPECT_STREQ(text(map->getProperties(), "music"), "forest");

    ASSERT_EQ(map->getTilesets()->count(), 2u);
    auto *one = at<CCTMXTilesetInfo>(map->getTilesets(), 0), *two = at<CCTMXTilesetInfo>(map->getTilesets(), 1);
    EXPECT_EQ(one->m_sourceImage, folder.path() + "one.png");
    // The picture is looked up from the folder of the tileset's file, not taken as it stands.
    EXPECT_EQ(two->m_sourceImage, folder.path() + "sheets/two.png");
    EXPECT_EQ(two->m_name, "two");
    EXPECT_EQ(two->m_firstGid, 5u);
    // Properties are kept under the number used in cells: id 3 in a tileset that starts at 1 is
    // tile 4.
    EXPECT_STREQ(text(static_cast<CCDictionary *>(map->getTileProperties()->objectForKey(4)), "wet"), "yes");

    ASSERT_EQ(map->getLayers()->count(), 2u);
    auto *first = at<CCTMXLayerInfo>(map->getLayers(), 0), *second = at<CCTMXLayerInfo>(map->getLayers(), 1);
    EXPECT_EQ(first->m_tiles, Cells({1, 2, 3, 4}));
    // 0.5 * 255 is 127.5, and the fraction is dropped.
    EXPECT_EQ(first->m_opacity, 127);
    EXPECT_TRUE(first->m_visible); // only "0" hides
    EXPECT_STREQ(text(first->getProperties(), "walk"), "1");
    EXPECT_EQ(second->m_tiles, Cells({5, 0}));
    EXPECT_EQ(second->m_opacity, 255);

    ASSERT_EQ(map->getObjectGroups()->count(), 1u);
    auto *group = at<CCTMXObjectGroup>(map->getObjectGroups(), 0);
    EXPECT_STREQ(group->getGroupName(), "places");
    EXPECT_STREQ(text(group->getProperties(), "use"), "spawn");
    auto *gate = at<CCDictionary>(group->getObjects(), 0);
    EXPECT_STREQ(text(gate, "type"), "door");
    EXPECT_STREQ(text(gate, "key"), "<gold>");
    // An object without a gid still has the key, with an empty value.
    EXPECT_STREQ(text(gate, "gid"), "");
    // The group stands one tile to the right: 10 + 1 * 32 = 42.
    EXPECT_STREQ(text(gate, "x"), "42");
    EXPECT_STREQ(text(gate, "y"), "192"); // 320 - (32 + 64) - 32
    // The points are moved by the group's offset of (32, 64), but not turned upside down: 7,-3
    // becomes 39,61. The doubled space leaves a point without coordinates, and "4," one without y.
    // The polyline's points must not get in among them.
    std::string points;
    for (CCDictionary *point : gate->find<CCArray>("points")->as<CCDictionary>())
        points += std::string(text(point, "x")) + "," + text(point, "y") + " ";
    EXPECT_EQ(points, "32,64 39,61 nothing,nothing 36,nothing ");
}

TEST(TileMapInfo, findsTilesInTheirPicture) {
    const auto tileset = StrongRef<CCTMXTilesetInfo>::adopt(new CCTMXTilesetInfo());
    tileset->m_firstGid = 1;
    EXPECT_TRUE(tileset->rectForGID(1).equals(CCRectZero)); // no picture yet
    tileset->m_imageSize = {256, 256};
    EXPECT_TRUE(tileset->rectForGID(1).equals(CCRectZero)); // no tile size
    tileset->m_tileSize = {32, 32};
    // 256 / 32 makes eight tiles in a row, so tile 10, with index 9, is the second one in the
    // second row. The flip flags must be taken off before this is worked out.
    EXPECT_TRUE(tileset->rectForGID(10).equals({32, 32, 32, 32}));
    EXPECT_TRUE(tileset->rectForGID(10 | kCCFlippedAllFlags).equals({32, 32, 32, 32}));
    // Index 64 would be in row 8, which starts at 256, where the picture ends.
    EXPECT_TRUE(tileset->rectForGID(65).equals(CCRectZero)); // below the picture
    EXPECT_TRUE(tileset->rectForGID(0).equals(CCRectZero));
    tileset->m_spacing = 2;
    tileset->m_margin = 3;
    // With margin and spacing a row has room for (256 - 2 * 3 + 2) / 34 = 7 tiles. Index 8 is then
    // the second tile of the second row, at 3 + 34 = 37 both ways.
    EXPECT_TRUE(tileset->rectForGID(9).equals({37, 37, 32, 32})); // seven in a row
    // Wider than the picture, so no tile fits into a row, and a division by the number of columns
    // has to be avoided.
    tileset->m_tileSize = {300, 32};
    EXPECT_TRUE(tileset->rectForGID(1).equals(CCRectZero));
}

// Every cut and every number gone wrong gives a map or none, and what it gives can be shown.
TEST(TileMapInfo, survivesDamagedFiles) {
    Stage stage(96, 160);
    const TemporaryFolder folder;
    folder.write("two.tsx", kTilesetFile);
    for (const char *name : {"one.png", "sheets/two.png"}) {
        folder.write(name, "");
        paintPicture(folder, name, 64, 64, [](int x, int) { return x < 32 ? kRed : kBlue; });
    }
    int readable = 0;
    // Each try has its own pool, so that what one map leaves behind is released before the next. A
    // map that could be read is also drawn for one frame, since bad numbers may do their harm only
    // there, and is then taken off the stage.
    const auto tryMap = [&](const std::string &content) {
        const CCThreadAutoreleasePool pool;
        if (CCTMXTiledMap *map = CCTMXTiledMap::create(folder.write("map.tmx", content).c_str())) {
            ++readable;
            stage.show(map);
            stage.frame();
            map->removeFromParent();
        }
    };
    tryMap(kFullMap);
    EXPECT_EQ(readable, 1);
    // A cut map lacks at least part of its closing tag, so none of these may count as readable.
    for (std::size_t length = 0; length < kFullMap.size(); length += 13)
        tryMap(kFullMap.substr(0, length));
    EXPECT_EQ(readable, 1);

    // Goes from one attribute to the next and puts each bad value between its quotes. The change
    // is made in a copy, so the positions found in kFullMap stay right.
    for (std::size_t quote = kFullMap.find("=\""); quote != std::string::npos;
         quote = kFullMap.find("=\"", quote + 1)) {
        const std::size_t start = quote + 2, end = kFullMap.find('"', start);
        for (const char *bad : {"", "-1", "0", "nan", "1e30", "4294967295", "99999999999999999999", "two.tsx"})
            tryMap(std::string(kFullMap).replace(start, end - start, bad));
    }
    // Elements without those that they belong to.
    for (const char *lost : {"tile id=\"1\"", "image source=\"a\"", "data encoding=\"base64\"", "object x=\"1\"",
                             "property name=\"a\"", "polygon points=\"1,2\"", "tileset source=\"map.tmx\""})
        tryMap("<map><" + std::string(lost) + ">AAAA<property name=\"b\"/></" +
               std::string(lost).substr(0, std::string_view(lost).find(' ')) + "></map>");
    // Most wrong values have to leave a map that can be shown; a reader that refused them all
    // would fail here.
    EXPECT_GT(readable, 300);
}
