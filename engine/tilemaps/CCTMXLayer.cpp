/*
 * Turns a grid of tile ids into quads in a batch node's atlas. Initialising takes the cells and
 * sizes from the map's records; `setupTiles` must follow to lay out the quads. For each filled
 * cell one shared sprite is given its picture, place and flips, and its quad is inserted.
 * `m_atlasIndexArray` runs parallel to the atlas, so that a removed quad leads back to its cell.
 * Places are worked out in pixels and divided by the content scale factor.
 */
#include "engine/tilemaps/CCTMXLayer.h"

#include "engine/base/CCDictionary.h"
#include "engine/base/CCString.h"
#include "engine/director/CCDirector.h"
#include "engine/nodes/CCSprite.h"
#include "engine/rendering/CCShaderCache.h"
#include "engine/rendering/CCTextureAtlas.h"
#include "engine/rendering/CCTextureCache.h"
#include "engine/tilemaps/CCTMXMapInfo.h"

namespace orvel2d {

// The classes that the header only declares are complete here, which releasing the `StrongRef`
// members can need.
CCTMXLayer::CCTMXLayer() = default;
CCTMXLayer::~CCTMXLayer() = default;

CCTMXLayer *CCTMXLayer::create(CCTMXTilesetInfo *tileset, CCTMXLayerInfo *layer, CCTMXMapInfo *map) {
    return createWith<CCTMXLayer>(&CCTMXLayer::initWithTilesetInfo, tileset, layer, map);
}

bool CCTMXLayer::initWithTilesetInfo(CCTMXTilesetInfo *tileset, CCTMXLayerInfo *layer, CCTMXMapInfo *map) {
    if (!tileset || layer->m_tiles.empty())
        return false;
    CCTexture2D *texture = CCTextureCache::sharedTextureCache()->addImage(tileset->m_sourceImage.c_str());
    // Most layers are sparse; the atlas grows where one isn't.
    const auto capacity = static_cast<unsigned>(layer->m_tiles.size() * 0.35f + 1);
    // The record is still untouched here, so a failure leaves it its cells.
    if (!texture || !initWithTexture(texture, capacity))
        return false;

    m_layerSize = layer->m_layerSize;
    m_tiles = std::move(layer->m_tiles);
    m_opacity = layer->m_opacity;
    m_properties = CCDictionary::createWithDictionary(layer->getProperties());
    m_contentScaleFactor = CCDirector::sharedDirector()->getContentScaleFactor();
    m_tileSet = tileset;
    m_mapTileSize = map->getTileSize();
    m_layerOrientation = map->getOrientation();
    // `calculateLayerOffset` reads the tile size and orientation, so both are set before.
    setPosition(calculateLayerOffset(layer->m_offset) / m_contentScaleFactor);
    setContentSize({m_layerSize.width * m_mapTileSize.width / m_contentScaleFactor,
                    m_layerSize.height * m_mapTileSize.height / m_contentScaleFactor});
    return true;
}

void CCTMXLayer::setTileSet(CCTMXTilesetInfo *tileset) {
    m_tileSet = tileset;
}

void CCTMXLayer::setProperties(CCDictionary *properties) {
    m_properties = properties;
}

CCString *CCTMXLayer::propertyNamed(const char *name) const {
    return m_properties->find<CCString>(name);
}

void CCTMXLayer::setupTiles() {
    CCTexture2D *texture = getTexture();
    m_tileSet->m_imageSize = texture->getContentSizeInPixels();
    texture->setAliasTexParameters();
    // Has to run before the loop, since each tile takes its depth from what is read here.
    parseInternalProperties();

    // The pointer moves in step with x and y, so `m_tiles` must hold at least width times height
    // cells. Id 0 marks an empty cell.
    const std::uint32_t *tile = m_tiles.data();
    for (float y = 0; y < m_layerSize.height; ++y)
        for (float x = 0; x < m_layerSize.width; ++x, ++tile)
            if (*tile != 0)
                appendTileForGID(*tile, {x, y});
}

// A layer may ask for a depth for its tiles, so that what walks between them can be hidden by them.
void CCTMXLayer::parseInternalProperties() {
    // Without the property the depth stays as it was, 0 by default. A number gives all tiles the
    // same depth, and "automatic" gives each a depth by its cell.
    const CCString *vertexZ = propertyNamed("cc_vertexz");
    if (!vertexZ)
        return;
    m_useAutomaticVertexZ = vertexZ->str() == "automatic";
    if (!m_useAutomaticVertexZ) {
        m_vertexZvalue = vertexZ->intValue();
        return;
    }
    const CCString *threshold = propertyNamed("cc_alpha_func");
    setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColorAlphaTest));
    // GL sets a uniform on the program in use, so the program is made current first.
    m_shaderProgram->use();
    m_shaderProgram->setUniformLocationWith1f(m_shaderProgram->getUniformLocation("CC_alpha_value"),
                                              threshold ? threshold->floatValue() : 0);
}

// The quad goes in at the array's present size and its cell is pushed after that, which keeps both
// lists in step. In a layer 10 wide, cell (3, 2) is stored as 23.
CCSprite *CCTMXLayer::appendTileForGID(std::uint32_t gid, const CCPoint &cell) {
    const CCRect pixels = m_tileSet->rectForGID(gid);
    const float scale = 1 / m_contentScaleFactor;
    CCSprite *tile = reusedTileWithRect(
        {pixels.origin.x * scale, pixels.origin.y * scale, pixels.size.width * scale, pixels.size.height * scale});
    setupTileSprite(tile, cell, gid);
    insertQuadFromSprite(tile, static_cast<unsigned>(m_atlasIndexArray.size()));
    m_atlasIndexArray.push_back(static_cast<unsigned>(cell.x + cell.y * m_layerSize.width));
    return tile;
}

// The first call makes the sprite; later ones detach it while its rectangle changes. Either way it
// leaves here attached to this layer, ready to be laid out.
CCSprite *CCTMXLayer::reusedTileWithRect(const CCRect &rect) {
    if (!m_reusedTile) {
        m_reusedTile = StrongRef<CCSprite>::adopt(new CCSprite());
        m_reusedTile->initWithTexture(getTexture(), rect, false);
    } else {
        m_reusedTile->setBatchNode(nullptr);
        m_reusedTile->setTextureRect(rect, false, rect.size);
    }
    m_reusedTile->setBatchNode(this);
    return m_reusedTile;
}

// Both branches set anchor, position, rotation and flips, because the sprite still carries those
// of the tile before.
void CCTMXLayer::setupTileSprite(CCSprite *sprite, const CCPoint &cell, std::uint32_t gid) const {
    const CCPoint corner = positionAt(cell);
    const bool diagonal = gid & kCCTMXTileDiagonalFlag;
    const bool horizontal = gid & kCCTMXTileHorizontalFlag;
    const bool vertical = gid & kCCTMXTileVerticalFlag;
    sprite->setVertexZ(static_cast<float>(vertexZForPos(cell)));
    sprite->setOpacity(m_opacity);
    if (diagonal) { // a flip across the diagonal is a quarter turn, mirrored unless another flip goes with it
        const CCSize &size = sprite->getContentSize();
        sprite->setAnchorPoint({0.5f, 0.5f});
        // After a quarter turn width and height change places: a 32 by 16 tile covers 16 by 32, so
        // its centre lies at (8, 16) from the corner.
        sprite->setPosition(corner + CCPoint(size.height / 2, size.width / 2));
        // With the horizontal flip it is 90 degrees and with the vertical one 270, both
        // unmirrored. The diagonal alone is 270 mirrored, and all three flips are 90 mirrored.
        sprite->setRotation(horizontal ? 90 : 270);
        sprite->setFlipX(horizontal == vertical);
        sprite->setFlipY(false);
    } else {
        sprite->setAnchorPoint(CCPointZero);
        sprite->setPosition(corner);
        sprite->setRotation(0);
        sprite->setFlipX(horizontal);
        sprite->setFlipY(vertical);
    }
}

// Offsets count tiles with y downwards, while the result is in pixels with y upwards. An
// orthogonal offset of (2, 3) with tiles of 32 by 32 gives (64, -96).
CCPoint CCTMXLayer::calculateLayerOffset(const CCPoint &offset) const {
    const float width = m_mapTileSize.width, height = m_mapTileSize.height;
    switch (m_layerOrientation) {
    case CCTMXOrientationOrtho:
        return {offset.x * width, -offset.y * height};
    case CCTMXOrientationIso:
        return {width / 2 * (offset.x - offset.y), height / 2 * (-offset.x - offset.y)};
    default:
        return CCPointZero;
    }
}

CCPoint CCTMXLayer::positionAt(const CCPoint &cell) const {
    const float width = m_mapTileSize.width, height = m_mapTileSize.height;
    // Rows count from the top but positions from the bottom: of 10 rows, row 0 is 9 tiles up and
    // row 9 is at 0.
    const float fromBottom = m_layerSize.height - cell.y - 1;
    CCPoint pixels;
    switch (m_layerOrientation) {
    case CCTMXOrientationOrtho:
        pixels = {cell.x * width, fromBottom * height};
        break;
    case CCTMXOrientationIso:
        // In a 10 by 10 layer with tiles of 64 by 32, cell (0, 0) lies at (288, 288) and cell (9,
        // 9) at (288, 0), so the diagonal runs straight down.
        pixels = {width / 2 * (m_layerSize.width + cell.x - cell.y - 1),
                  height / 2 * (m_layerSize.height * 2 - cell.x - cell.y - 2)};
        break;
    case CCTMXOrientationHex: // every second column hangs half a tile lower
        pixels = {cell.x * width * 3 / 4, fromBottom * height - (static_cast<int>(cell.x) % 2 ? height / 2 : 0)};
        break;
    }
    return pixels / m_contentScaleFactor;
}

// Automatic depths grow towards the bottom of the picture and stay below 0. With 10 orthogonal
// rows they run from -10 to -1; in a 10 by 10 isometric layer, from -20 to -2.
int CCTMXLayer::vertexZForPos(const CCPoint &cell) const {
    if (!m_useAutomaticVertexZ)
        return m_vertexZvalue;
    switch (m_layerOrientation) {
    case CCTMXOrientationOrtho:
        return static_cast<int>(cell.y - m_layerSize.height);
    case CCTMXOrientationIso:
        return static_cast<int>(cell.x + cell.y - m_layerSize.width - m_layerSize.height);
    default:
        return 0;
    }
}

void CCTMXLayer::removeChild(CCNode *child, bool) {
    const auto *tile = dynamic_cast<CCSprite *>(child);
    // Only the shared sprite is accepted, and only while its index names a quad of this layer.
    // Other nodes are ignored, null too.
    if (!tile || tile != m_reusedTile || tile->getAtlasIndex() >= m_atlasIndexArray.size())
        return;
    const unsigned index = tile->getAtlasIndex();
    // The cell is looked up before its entry is erased. With entries 4, 7, 9 and index 1, cell 7
    // is emptied and 4, 9 remain; the atlas loses the same index.
    m_tiles[m_atlasIndexArray[index]] = 0;
    m_atlasIndexArray.erase(m_atlasIndexArray.begin() + index);
    m_textureAtlas->removeQuadAtIndex(index);
    // The sprite is kept for the next tile, and `reusedTileWithRect` attaches it again.
    m_reusedTile->setBatchNode(nullptr);
}

} // namespace orvel2d
