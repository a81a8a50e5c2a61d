#pragma once

#include "engine/nodes/CCNode.h"

namespace orvel2d {

class CCDictionary;
class CCTMXLayer;
class CCTMXLayerInfo;
class CCTMXMapInfo;
class CCTMXTilesetInfo;

// A tile map as a node: one child for each visible layer, in the file's order, with 0, 1, 2 … as z order and tag.
class CCTMXTiledMap : public CCNode {
public:
    CCTMXTiledMap();
    ~CCTMXTiledMap() override;

    static CCTMXTiledMap *create(const char *fileName); // null where there is no such map
    bool initWithTMXFile(const char *fileName);

    virtual const CCSize &getMapSize() const { return m_mapSize; } // in tiles
    virtual void setMapSize(const CCSize &size) { m_mapSize = size; }
    virtual const CCSize &getTileSize() const { return m_tileSize; } // pixels
    virtual void setTileSize(const CCSize &size) { m_tileSize = size; }
    virtual int getMapOrientation() const { return m_mapOrientation; }
    virtual void setMapOrientation(int orientation) { m_mapOrientation = orientation; }
    virtual CCArray *getObjectGroups() const { return m_objectGroups; }
    virtual void setObjectGroups(CCArray *groups);
    virtual CCDictionary *getProperties() const { return m_properties; }
    virtual void setProperties(CCDictionary *properties);

private:
    void buildWithMapInfo(CCTMXMapInfo *map);
    CCTMXLayer *parseLayer(CCTMXLayerInfo *layer, CCTMXMapInfo *map);
    CCTMXTilesetInfo *tilesetForLayer(CCTMXLayerInfo *layer, CCTMXMapInfo *map);

    CCSize m_mapSize;
    CCSize m_tileSize;
    int m_mapOrientation = 0;
    StrongRef<CCArray> m_objectGroups;
    StrongRef<CCDictionary> m_properties;
};

} // namespace orvel2d
