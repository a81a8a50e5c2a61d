#pragma once

#include "engine/nodes/CCSpriteBatchNode.h"

#include <vector>

namespace orvel2d {

class CCDictionary;
class CCString;
class CCTMXLayerInfo;
class CCTMXMapInfo;
class CCTMXTilesetInfo;

// One layer of a tile map: a quad for each cell that isn't empty, all from one picture and drawn in one call. The tiles
// are no children; one sprite lays out each quad in turn.
class CCTMXLayer : public CCSpriteBatchNode {
public:
    CCTMXLayer();
    ~CCTMXLayer() override;

    // The layer takes over the record's cells.
    static CCTMXLayer *create(CCTMXTilesetInfo *tileset, CCTMXLayerInfo *layer, CCTMXMapInfo *map);
    bool initWithTilesetInfo(CCTMXTilesetInfo *tileset, CCTMXLayerInfo *layer, CCTMXMapInfo *map);
    void setupTiles();
    // Lays out one more tile. The sprite is that of every tile: it stands for this one until the next.
    CCSprite *appendTileForGID(std::uint32_t gid, const CCPoint &cell);

    virtual const CCSize &getLayerSize() const { return m_layerSize; } // in tiles
    virtual void setLayerSize(const CCSize &size) { m_layerSize = size; }
    virtual const CCSize &getMapTileSize() const { return m_mapTileSize; } // pixels
    virtual void setMapTileSize(const CCSize &size) { m_mapTileSize = size; }
    virtual const std::vector<std::uint32_t> &getTiles() const { return m_tiles; }
    virtual void setTiles(std::vector<std::uint32_t> tiles) { m_tiles = std::move(tiles); }
    virtual CCTMXTilesetInfo *getTileSet() const { return m_tileSet; }
    virtual void setTileSet(CCTMXTilesetInfo *tileset);
    virtual unsigned getLayerOrientation() const { return m_layerOrientation; }
    virtual void setLayerOrientation(unsigned orientation) { m_layerOrientation = orientation; }
    virtual CCDictionary *getProperties() const { return m_properties; }
    virtual void setProperties(CCDictionary *properties);
    CCString *propertyNamed(const char *name) const; // null when absent

    CCPoint positionAt(const CCPoint &cell) const; // lower left corner of a cell, in points

    using CCSpriteBatchNode::addChild;
    void addChild(CCNode *child, int z, int tag) override {}
    // Takes away the tile that was laid out last, and empties its cell.
    using CCSpriteBatchNode::removeChild;
    void removeChild(CCNode *child, bool cleanup) override;

private:
    void parseInternalProperties();
    CCSprite *reusedTileWithRect(const CCRect &rect);
    void setupTileSprite(CCSprite *sprite, const CCPoint &cell, std::uint32_t gid) const;
    CCPoint calculateLayerOffset(const CCPoint &offset) const;
    int vertexZForPos(const CCPoint &cell) const;

    CCSize m_layerSize;
    CCSize m_mapTileSize;
    std::vector<std::uint32_t> m_tiles; // row by row from the top
    StrongRef<CCTMXTilesetInfo> m_tileSet;
    unsigned m_layerOrientation = 0;
    StrongRef<CCDictionary> m_properties;
    std::uint8_t m_opacity = 255;
    int m_vertexZvalue = 0;
    bool m_useAutomaticVertexZ = false;
    StrongRef<CCSprite> m_reusedTile;
    std::vector<unsigned> m_atlasIndexArray; // the cell that each quad shows
    float m_contentScaleFactor = 1;
};

} // namespace orvel2d
