/*
 * Turns a TMX file into records by answering the events of a SAX parser. An opening tag is looked
 * up in a table and handed to its reader, and what belongs to an enclosing element goes to the
 * newest record of the shared arrays, so the order of the file matters. m_parentElement remembers
 * who owns a property, while the text of a data element gathers in m_currentString and is decoded
 * at its closing tag. internalInit has to run before parsing, since it creates the arrays and
 * dictionaries that the readers fill. A tileset file is parsed by this same object in the middle
 * of the map.
 */
#include "engine/tilemaps/CCTMXMapInfo.h"

#include "engine/base/CCArray.h"
#include "engine/base/CCDictionary.h"
#include "engine/base/CCString.h"
#include "engine/base/base64.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/compression.h"
#include "engine/tilemaps/CCTMXObjectGroup.h"

namespace orvel2d {

namespace {

// More cells than that are no map.
constexpr std::size_t kMostCells = 1 << 24;

// Numbers as files have them. What is missing, no number or beyond all reason is 0.
float number(const char *text) {
    const double value = std::atof(text);
    // NaN and infinity fail this comparison too and become 0.
    return std::fabs(value) < 1e9 ? static_cast<float>(value) : 0;
}

int integer(const char *text) {
    const double value = std::atof(text);
    // The limit lies inside the range of a 32-bit int, so the cast is defined. It drops the
    // fraction: "3.9" gives 3, and "3000000000" gives 0.
    return std::fabs(value) < 1e9 ? static_cast<int>(value) : 0;
}

// A place inside a group that is itself out of place.
std::int64_t shifted(const char *text, float offset) {
    // Both parts lose their fraction before they are added, so "10.7" with an offset of 5.6 gives
    // 15, not 16. The sum is 64 bits wide because an offset is a product of two numbers from the
    // file.
    return integer(text) + static_cast<std::int64_t>(offset);
}

// For sizes and distances.
float extent(const char *text) {
    return std::max(number(text), 0.f);
}

void setText(CCDictionary &dictionary, const char *key, const std::string &text) {
    dictionary.setObject(CCString::create(text), key);
}

// Cuts the text up to the separator off its front.
std::string cutFront(std::string_view &text, char separator) {
    // Without a separator find returns npos, and the whole text becomes the front. "1,2 3,4" cut
    // at a space returns "1,2" and leaves "3,4"; a leading separator returns an empty front.
    const std::size_t end = std::min(text.find(separator), text.size());
    std::string front(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
    return front;
}

} // namespace

CCRect CCTMXTilesetInfo::rectForGID(std::uint32_t gid) const {
    // The flip flags have to go before the subtraction. A GID below m_firstGid wraps round to a
    // huge number, whose row then falls to the height check at the end.
    const std::uint32_t tile = (gid & kCCFlippedMask) - m_firstGid;
    const float stepX = m_tileSize.width + m_spacing, stepY = m_tileSize.height + m_spacing;
    // The last column has no spacing behind it, so one spacing is added before dividing. With a
    // width of 68, margin 1, spacing 2 and tiles 32 wide, this is (68 - 2 + 2) / 34 = 2 columns;
    // the fourth tile then lies in column 1, row 1, at x = 35.
    const float across = (m_imageSize.width - 2.f * m_margin + m_spacing) / stepX;
    // Has to come before the cast and the modulo: a step of 0 would make the quotient infinite or
    // NaN, and less than one column would divide by zero. A picture whose size is not yet known
    // normally ends here as well.
    if (stepX < 1 || across < 1)
        return CCRectZero;
    const auto columns = static_cast<std::uint32_t>(across);
    const std::uint32_t column = tile % columns, row = tile / columns;
    const CCRect rect(column * stepX + m_margin, row * stepY + m_margin, m_tileSize.width, m_tileSize.height);
    return rect.origin.y < m_imageSize.height ? rect : CCRectZero;
}

CCTMXLayerInfo::CCTMXLayerInfo() : m_properties(CCDictionary::create()) {}
CCTMXLayerInfo::~CCTMXLayerInfo() = default;

void CCTMXLayerInfo::setProperties(CCDictionary *properties) {
    m_properties = properties;
}

CCTMXMapInfo::CCTMXMapInfo() = default;
CCTMXMapInfo::~CCTMXMapInfo() = default;

CCTMXMapInfo *CCTMXMapInfo::formatWithTMXFile(const char *fileName) {
    return createWith<CCTMXMapInfo>(&CCTMXMapInfo::initWithTMXFile, fileName);
}

bool CCTMXMapInfo::initWithTMXFile(const char *fileName) {
    // The path is resolved here first, because m_tmxFileName is also what pathBesideMap takes the
    // directory from.
    internalInit(fileName, nullptr);
    return parseXMLFile(m_tmxFileName.c_str());
}

void CCTMXMapInfo::internalInit(const char *fileName, const char *resourcesPath) {
    m_layers = CCArray::create();
    m_tilesets = CCArray::create();
    m_objectGroups = CCArray::createWithCapacity(4);
    m_properties = CCDictionary::create();
    m_tileProperties = CCDictionary::create();
    m_tmxFileName = CCFileUtils::sharedFileUtils()->fullPathForFilename(fileName);
    // Null leaves m_resources as it was. It only counts where the file name has no directory.
    if (resourcesPath)
        m_resources = resourcesPath;
    m_currentString.clear();
    m_storingCharacters = false;
    m_layerAttribs = TMXLayerAttribNone;
    m_parentElement = TMXPropertyNone;
    m_currentFirstGID = 0;
}

// Also called by readTileset while the map is still being parsed, so each call has a parser of its
// own, and all of them report to this object.
bool CCTMXMapInfo::parseXMLFile(const char *fileName) {
    CCSAXParser parser;
    parser.init("UTF-8");
    parser.setDelegator(this);
    return parser.parse(CCFileUtils::sharedFileUtils()->fullPathForFilename(fileName).c_str());
}

void CCTMXMapInfo::setLayers(CCArray *layers) {
    m_layers = layers;
}

void CCTMXMapInfo::setTilesets(CCArray *tilesets) {
    m_tilesets = tilesets;
}

void CCTMXMapInfo::setObjectGroups(CCArray *groups) {
    m_objectGroups = groups;
}

void CCTMXMapInfo::setProperties(CCDictionary *properties) {
    m_properties = properties;
}

CCTMXMapInfo::Reader CCTMXMapInfo::readerOf(std::string_view element) {
    static constexpr std::pair<std::string_view, Reader> kReaders[] = {
        {"map", &CCTMXMapInfo::readMap},
        {"tileset", &CCTMXMapInfo::readTileset},
        {"tile", &CCTMXMapInfo::readTile},
        {"layer", &CCTMXMapInfo::readLayer},
        {"objectgroup", &CCTMXMapInfo::readObjectGroup},
        {"image", &CCTMXMapInfo::readImage},
        {"data", &CCTMXMapInfo::readData},
        {"object", &CCTMXMapInfo::readObject},
        {"property", &CCTMXMapInfo::readProperty},
        {"polygon", &CCTMXMapInfo::readPolygon},
    };
    // An element that is not in the table yields null, and startElement passes over it; its
    // children are still reported and looked up by themselves.
    for (const auto &[name, reader] : kReaders)
        if (name == element)
            return reader;
    return nullptr;
}

void CCTMXMapInfo::startElement(void *, const char *name, const char **attributes) {
    const Reader reader = readerOf(name);
    if (!reader)
        return;
    // The parser gives names and values in turn, ended by a null name. The map only points into
    // that memory, so readers must copy whatever they keep. Of two equal names the first one
    // stays.
    Attributes values;
    for (; attributes[0]; attributes += 2)
        values.emplace(attributes[0], attributes[1]);
    (this->*reader)(values);
}

void CCTMXMapInfo::endElement(void *, const char *name) {
    const std::string_view element = name;
    // The cells can be decoded only now, when their text is complete.
    if (element == "data")
        storeTiles();
    else if (element == "map" || element == "layer" || element == "objectgroup" || element == "object")
        m_parentElement = TMXPropertyNone;
}

void CCTMXMapInfo::textHandler(void *, const char *text, int length) {
    // A SAX parser may deliver one text in several pieces, hence the appending. The text is
    // measured by its length, not by a closing zero.
    if (m_storingCharacters)
        m_currentString.append(text, length);
}

const char *CCTMXMapInfo::valueForKey(std::string_view name, const Attributes &attributes) {
    const auto attribute = attributes.find(name);
    return attribute == attributes.end() ? "" : attribute->second;
}

// Runs before the other readers, as map is the root element. Object groups and objects need both
// sizes to turn tiles into pixels and to flip y. An unknown orientation leaves the current one.
void CCTMXMapInfo::readMap(const Attributes &attributes) {
    const std::string_view orientation = valueForKey("orientation", attributes);
    if (orientation == "orthogonal")
        m_orientation = CCTMXOrientationOrtho;
    else if (orientation == "isometric")
        m_orientation = CCTMXOrientationIso;
    else if (orientation == "hexagonal")
        m_orientation = CCTMXOrientationHex;
    m_mapSize = {extent(valueForKey("width", attributes)), extent(valueForKey("height", attributes))};
    m_tileSize = {extent(valueForKey("tilewidth", attributes)), extent(valueForKey("tileheight", attributes))};
    m_parentElement = TMXPropertyMap;
}

// A tileset may stand in a file of its own, which then can't name a further one.
void CCTMXMapInfo::readTileset(const Attributes &attributes) {
    const std::string source = valueForKey("source", attributes);
    if (!source.empty()) {
        if (m_readingTilesetFile)
            return;
        m_readingTilesetFile = true;
        m_currentFirstGID = integer(valueForKey("firstgid", attributes));
        // Comes back into this method through startElement, this time without a source, and the
        // tileset is added there. The result is not looked at, so a map loads even if a tileset
        // file does not.
        parseXMLFile(pathBesideMap(source).c_str());
        // Clears the number if the file held no tileset to take it; otherwise the next tileset of
        // the map would start at it.
        m_currentFirstGID = 0;
        m_readingTilesetFile = false;
        return;
    }
    const auto tileset = StrongRef<CCTMXTilesetInfo>::adopt(new CCTMXTilesetInfo());
    tileset->m_name = valueForKey("name", attributes);
    // Taking the number also resets it, so it serves one tileset only. 0 means that none was
    // handed over, and the element's own firstgid counts.
    tileset->m_firstGid = std::exchange(m_currentFirstGID, 0);
    if (tileset->m_firstGid == 0)
        tileset->m_firstGid = integer(valueForKey("firstgid", attributes));
    tileset->m_spacing = static_cast<unsigned>(extent(valueForKey("spacing", attributes)));
    tileset->m_margin = static_cast<unsigned>(extent(valueForKey("margin", attributes)));
    tileset->m_tileSize = {extent(valueForKey("tilewidth", attributes)), extent(valueForKey("tileheight", attributes))};
    m_tilesets->addObject(tileset);
}

void CCTMXMapInfo::readTile(const Attributes &attributes) {
    m_parentElement = TMXPropertyTile;
    m_parentGID = 0;
    if (const auto *tileset = static_cast<CCTMXTilesetInfo *>(m_tilesets->lastObject())) {
        // The file numbers tiles within their tileset: id 3 in a tileset that starts at 17 is GID
        // 20. The dictionary is stored at once, so that the properties that follow can find it
        // under m_parentGID.
        m_parentGID = tileset->m_firstGid + integer(valueForKey("id", attributes));
        m_tileProperties->setObject(CCDictionary::create(), m_parentGID);
    }
}

void CCTMXMapInfo::readLayer(const Attributes &attributes) {
    const auto layer = StrongRef<CCTMXLayerInfo>::adopt(new CCTMXLayerInfo());
    layer->m_name = valueForKey("name", attributes);
    // Rounded down so that width times height is a whole count of cells.
    layer->m_layerSize = {std::floor(extent(valueForKey("width", attributes))),
                          std::floor(extent(valueForKey("height", attributes)))};
    // The string_view makes this compare characters rather than addresses. Anything but "0", even
    // a missing attribute, means visible.
    layer->m_visible = valueForKey("visible", attributes) != std::string_view("0");
    const char *opacity = valueForKey("opacity", attributes);
    // A missing opacity must not be read as 0, which would make the layer transparent. "0.5"
    // becomes 127, since the cast cuts 127.5 off.
    if (*opacity)
        layer->m_opacity = static_cast<std::uint8_t>(clampFloat(number(opacity), 0, 1) * 255);
    layer->m_offset = {number(valueForKey("x", attributes)), number(valueForKey("y", attributes))};
    m_layers->addObject(layer);
    m_parentElement = TMXPropertyLayer;
}

void CCTMXMapInfo::readObjectGroup(const Attributes &attributes) {
    const auto group = StrongRef<CCTMXObjectGroup>::adopt(new CCTMXObjectGroup());
    group->setGroupName(valueForKey("name", attributes));
    // Stored in pixels, unlike a layer's offset: x = 2 with tiles 32 wide gives 64.
    group->setPositionOffset({number(valueForKey("x", attributes)) * m_tileSize.width,
                              number(valueForKey("y", attributes)) * m_tileSize.height});
    m_objectGroups->addObject(group);
    m_parentElement = TMXPropertyObjectGroup;
}

void CCTMXMapInfo::readImage(const Attributes &attributes) {
    if (auto *tileset = static_cast<CCTMXTilesetInfo *>(m_tilesets->lastObject()))
        tileset->m_sourceImage = pathBesideMap(valueForKey("source", attributes));
}

void CCTMXMapInfo::readData(const Attributes &attributes) {
    m_currentString.clear();
    m_layerAttribs = TMXLayerAttribNone;
    // Text in another encoding is not gathered, and storeTiles then leaves the layer without
    // tiles.
    m_storingCharacters = valueForKey("encoding", attributes) == std::string_view("base64");
    if (!m_storingCharacters)
        return;
    const std::string_view compression = valueForKey("compression", attributes);
    // Added to the None bit, so plain base64 gives 3, not 2. Test single bits, as storeTiles does,
    // instead of comparing the whole value.
    m_layerAttribs |= TMXLayerAttribBase64;
    if (compression == "gzip")
        m_layerAttribs |= TMXLayerAttribGzip;
    else if (compression == "zlib")
        m_layerAttribs |= TMXLayerAttribZlib;
}

void CCTMXMapInfo::storeTiles() {
    m_storingCharacters = false;
    auto *layer = static_cast<CCTMXLayerInfo *>(m_layers->lastObject());
    if (!layer || !(m_layerAttribs & TMXLayerAttribBase64))
        return;
    const auto cells =
        static_cast<std::size_t>(layer->m_layerSize.width) * static_cast<std::size_t>(layer->m_layerSize.height);
    // Checked before anything is decoded or allocated, as the size comes straight from the file.
    // The limit of 16777216 cells amounts to 64 MiB.
    if (cells == 0 || cells > kMostCells)
        return;
    const std::size_t size = cells * sizeof(std::uint32_t);
    std::vector<std::uint8_t> bytes = decodeBase64(m_currentString);
    if (m_layerAttribs & (TMXLayerAttribGzip | TMXLayerAttribZlib)) {
        ZipUtils::Bytes inflated;
        ZipUtils::inflateMemoryWithHint(bytes, inflated, size);
        bytes = std::move(inflated);
    }
    // Also catches a failed inflation, whose result is not looked at. 100 by 100 cells need 40000
    // bytes; with fewer, m_tiles stays empty, and bytes beyond that are ignored.
    if (bytes.size() < size)
        return;
    layer->m_tiles.resize(cells);
    // TMX stores cells as little-endian 32-bit numbers, so a plain copy fits machines with that
    // byte order. The flip flags stay in the cells.
    std::memcpy(layer->m_tiles.data(), bytes.data(), size);
}

// The file counts y downwards, the scene upwards.
void CCTMXMapInfo::readObject(const Attributes &attributes) {
    m_parentElement = TMXPropertyObject;
    const CCTMXObjectGroup *group = lastObjectGroup();
    if (!group)
        return;
    // The object's own properties later go into this same dictionary, so they share its keys with
    // "x", "name" and the rest.
    CCDictionary *object = CCDictionary::create();
    for (const char *key : {"name", "type", "width", "height", "gid"})
        setText(*object, key, valueForKey(key, attributes));
    const CCPoint &offset = group->getPositionOffset();
    const std::int64_t mapHeight = m_mapSize.height * m_tileSize.height;
    const std::int64_t top = shifted(valueForKey("y", attributes), offset.y);
    setText(*object, "x", std::to_string(shifted(valueForKey("x", attributes), offset.x)));
    // Gives the lower edge, measured from the bottom of the map. In a map of 10 rows of 32 pixels,
    // y = 64 and height 32 become 320 - 64 - 32 = 224.
    setText(*object, "y", std::to_string(mapHeight - top - integer(valueForKey("height", attributes))));
    group->getObjects()->addObject(object);
}

void CCTMXMapInfo::readProperty(const Attributes &attributes) {
    if (CCDictionary *properties = propertiesOfParent())
        setText(*properties, valueForKey("name", attributes), valueForKey("value", attributes));
}

// "x,y x,y …"
void CCTMXMapInfo::readPolygon(const Attributes &attributes) {
    CCDictionary *object = lastObject();
    if (!object)
        return;
    // Not null here, because lastObject has found an object in that group.
    const CCPoint &offset = lastObjectGroup()->getPositionOffset();
    CCArray *points = CCArray::create();
    for (std::string_view text = valueForKey("points", attributes); !text.empty();) {
        // "0,0 32,16" yields two points. "5" alone yields a point with only "x", and two spaces in
        // a row yield an empty one, so whoever reads the points has to expect missing keys. y
        // keeps the file's downward direction.
        const std::string pair = cutFront(text, ' ');
        std::string_view rest = pair;
        CCDictionary *point = CCDictionary::create();
        if (!rest.empty())
            setText(*point, "x", std::to_string(shifted(cutFront(rest, ',').c_str(), offset.x)));
        if (!rest.empty())
            setText(*point, "y", std::to_string(shifted(cutFront(rest, ',').c_str(), offset.y)));
        points->addObject(point);
    }
    object->setObject(points, "points");
}

std::string CCTMXMapInfo::pathBesideMap(const std::string &source) const {
    // With the map at "maps/a.tmx", "tiles.png" becomes "maps/tiles.png".
    const std::size_t slash = m_tmxFileName.rfind('/');
    if (slash != std::string::npos)
        return m_tmxFileName.substr(0, slash + 1) + source;
    return m_resources.empty() ? source : m_resources + "/" + source;
}

CCTMXObjectGroup *CCTMXMapInfo::lastObjectGroup() const {
    return static_cast<CCTMXObjectGroup *>(m_objectGroups->lastObject());
}

CCDictionary *CCTMXMapInfo::lastObject() const {
    const CCTMXObjectGroup *group = lastObjectGroup();
    return group ? static_cast<CCDictionary *>(group->getObjects()->lastObject()) : nullptr;
}

// Null means that nobody takes the property, and readProperty then drops it. Layers, groups and
// objects are found as the newest of their kind, so a record has to be added before its properties
// arrive.
CCDictionary *CCTMXMapInfo::propertiesOfParent() const {
    switch (m_parentElement) {
    case TMXPropertyMap:
        return m_properties;
    case TMXPropertyLayer: {
        const auto *layer = static_cast<CCTMXLayerInfo *>(m_layers->lastObject());
        return layer ? layer->getProperties() : nullptr;
    }
    case TMXPropertyObjectGroup: {
        const CCTMXObjectGroup *group = lastObjectGroup();
        return group ? group->getProperties() : nullptr;
    }
    case TMXPropertyObject:
        return lastObject();
    case TMXPropertyTile:
        return m_tileProperties->find<CCDictionary>(static_cast<std::intptr_t>(m_parentGID));
    default:
        return nullptr;
    }
}

} // namespace orvel2d
