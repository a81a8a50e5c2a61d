/*
 * Builds a node tree from a parsed map. The map info is needed only while loading: sizes are
 * copied from it, object groups and properties are held on to, and each visible layer becomes a
 * child drawn from a single tileset.
 */
#include "engine/tilemaps/CCTMXTiledMap.h"

#include "engine/base/CCArray.h"
#include "engine/base/CCDictionary.h"
#include "engine/tilemaps/CCTMXLayer.h"
#include "engine/tilemaps/CCTMXMapInfo.h"

namespace orvel2d {

CCTMXTiledMap::CCTMXTiledMap() = default;
CCTMXTiledMap::~CCTMXTiledMap() = default;

CCTMXTiledMap *CCTMXTiledMap::create(const char *fileName) {
    return createWith<CCTMXTiledMap>(&CCTMXTiledMap::initWithTMXFile, fileName);
}

bool CCTMXTiledMap::initWithTMXFile(const char *fileName) {
    // The size has to start at zero, since building only ever enlarges it to the largest layer.
    setContentSize(CCSizeZero);
    CCTMXMapInfo *map = CCTMXMapInfo::formatWithTMXFile(fileName);
    if (!map)
        return false;
    buildWithMapInfo(map);
    return true;
}

void CCTMXTiledMap::setObjectGroups(CCArray *groups) {
    m_objectGroups = groups;
}

void CCTMXTiledMap::setProperties(CCDictionary *properties) {
    m_properties = properties;
}

void CCTMXTiledMap::buildWithMapInfo(CCTMXMapInfo *map) {
    m_mapSize = map->getMapSize();
    m_tileSize = map->getTileSize();
    m_mapOrientation = map->getOrientation();
    m_objectGroups = map->getObjectGroups();
    m_properties = map->getProperties();

    int shown = 0;
    for (auto *info : map->getLayers()->as<CCTMXLayerInfo>()) {
        CCTMXLayer *layer = info->m_visible ? parseLayer(info, map) : nullptr;
        if (!layer)
            continue;
        addChild(layer, shown, shown);
        // Counts only layers that became children, so hidden or failed ones leave no gap in z
        // order and tags.
        ++shown;
        const CCSize &size = layer->getContentSize();
        setContentSize({std::max(m_contentSize.width, size.width), std::max(m_contentSize.height, size.height)});
    }
}

CCTMXLayer *CCTMXTiledMap::parseLayer(CCTMXLayerInfo *info, CCTMXMapInfo *map) {
    CCTMXLayer *layer = CCTMXLayer::create(tilesetForLayer(info, map), info, map);
    if (layer)
        layer->setupTiles();
    return layer;
}

// The last tileset that reaches down to some tile of the layer; null for a layer without tiles.
CCTMXTilesetInfo *CCTMXTiledMap::tilesetForLayer(CCTMXLayerInfo *info, CCTMXMapInfo *map) {
    std::uint32_t highest = 0;
    // Flags have to be masked off, or a flipped tile would outrank every real GID.
    for (const std::uint32_t tile : info->m_tiles)
        highest = std::max(highest, tile & kCCFlippedMask);
    CCTMXTilesetInfo *result = nullptr;
    for (auto *tileset : map->getTilesets()->as<CCTMXTilesetInfo>())
        if (highest != 0 && highest >= tileset->m_firstGid)
            result = tileset;
    return result;
}

} // namespace orvel2d
