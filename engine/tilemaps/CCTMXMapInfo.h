#pragma once

#include "engine/base/CCGeometry.h"
#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "engine/files/CCSAXParser.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace orvel2d {

class CCArray;
class CCDictionary;
class CCTMXObjectGroup;

enum { CCTMXOrientationOrtho, CCTMXOrientationHex, CCTMXOrientationIso };

// A cell of a layer is the number of a tile, its GID, with these flags on top; 0 is an empty cell.
inline constexpr std::uint32_t kCCTMXTileHorizontalFlag = 0x80000000;
inline constexpr std::uint32_t kCCTMXTileVerticalFlag = 0x40000000;
inline constexpr std::uint32_t kCCTMXTileDiagonalFlag = 0x20000000;
inline constexpr std::uint32_t kCCFlippedAllFlags = 0xE0000000;
inline constexpr std::uint32_t kCCFlippedMask = 0x1FFFFFFF;

// One picture that is cut into tiles.
class CCTMXTilesetInfo : public CCObject {
public:
    // Where a tile lies in the picture, in pixels; the zero rectangle for one that the picture doesn't hold.
    CCRect rectForGID(std::uint32_t gid) const;

    std::string m_name;
    std::uint32_t m_firstGid = 0;
    CCSize m_tileSize; // pixels
    unsigned m_spacing = 0;
    unsigned m_margin = 0;
    std::string m_sourceImage;
    CCSize m_imageSize; // pixels, known once a layer has loaded the picture
};

class CCTMXLayerInfo : public CCObject {
public:
    CCTMXLayerInfo();
    ~CCTMXLayerInfo() override;

    virtual CCDictionary *getProperties() const { return m_properties; }
    virtual void setProperties(CCDictionary *properties);

    std::string m_name;
    CCSize m_layerSize;                 // in tiles
    std::vector<std::uint32_t> m_tiles; // row by row from the top; none, or one for each cell
    bool m_visible = true;
    std::uint8_t m_opacity = 255;
    CCPoint m_offset; // in tiles

private:
    StrongRef<CCDictionary> m_properties;
};

// Which record a property element belongs to.
enum { TMXPropertyNone, TMXPropertyMap, TMXPropertyLayer, TMXPropertyObjectGroup, TMXPropertyObject, TMXPropertyTile };

// How the cells of a layer are written.
enum { TMXLayerAttribNone = 1, TMXLayerAttribBase64 = 2, TMXLayerAttribGzip = 4, TMXLayerAttribZlib = 8 };

// Reads a TMX map into plain records, from which the nodes are built. What a file gets wrong is left out; a layer whose
// cells cannot be read has none.
class CCTMXMapInfo : public CCObject, public CCSAXDelegator {
public:
    CCTMXMapInfo();
    ~CCTMXMapInfo() override;

    static CCTMXMapInfo *formatWithTMXFile(const char *fileName); // null where there is no such map
    bool initWithTMXFile(const char *fileName);
    void internalInit(const char *fileName, const char *resourcesPath);
    bool parseXMLFile(const char *fileName);

    virtual int getOrientation() const { return m_orientation; }
    virtual void setOrientation(int orientation) { m_orientation = orientation; }
    virtual const CCSize &getMapSize() const { return m_mapSize; } // in tiles
    virtual void setMapSize(const CCSize &size) { m_mapSize = size; }
    virtual const CCSize &getTileSize() const { return m_tileSize; } // pixels
    virtual void setTileSize(const CCSize &size) { m_tileSize = size; }
    virtual CCArray *getLayers() const { return m_layers; }
    virtual void setLayers(CCArray *layers);
    virtual CCArray *getTilesets() const { return m_tilesets; }
    virtual void setTilesets(CCArray *tilesets);
    virtual CCArray *getObjectGroups() const { return m_objectGroups; }
    virtual void setObjectGroups(CCArray *groups);
    virtual CCDictionary *getProperties() const { return m_properties; }
    virtual void setProperties(CCDictionary *properties);
    CCDictionary *getTileProperties() const { return m_tileProperties; } // GID to dictionary

    // Where the reader stands.
    virtual int getParentElement() const { return m_parentElement; }
    virtual void setParentElement(int element) { m_parentElement = element; }
    virtual std::uint32_t getParentGID() const { return m_parentGID; }
    virtual void setParentGID(std::uint32_t gid) { m_parentGID = gid; }
    virtual int getLayerAttribs() const { return m_layerAttribs; }
    virtual void setLayerAttribs(int attribs) { m_layerAttribs = attribs; }
    virtual bool getStoringCharacters() const { return m_storingCharacters; }
    virtual void setStoringCharacters(bool storing) { m_storingCharacters = storing; }

    void startElement(void *context, const char *name, const char **attributes) override;
    void endElement(void *context, const char *name) override;
    void textHandler(void *context, const char *text, int length) override;

private:
    using Attributes = std::map<std::string_view, const char *>;
    using Reader = void (CCTMXMapInfo::*)(const Attributes &);
    static Reader readerOf(std::string_view element);
    static const char *valueForKey(std::string_view name, const Attributes &attributes); // "" when absent

    void readMap(const Attributes &attributes);
    void readTileset(const Attributes &attributes);
    void readTile(const Attributes &attributes);
    void readLayer(const Attributes &attributes);
    void readObjectGroup(const Attributes &attributes);
    void readImage(const Attributes &attributes);
    void readData(const Attributes &attributes);
    void readObject(const Attributes &attributes);
    void readProperty(const Attributes &attributes);
    void readPolygon(const Attributes &attributes);
    void storeTiles();

    std::string pathBesideMap(const std::string &source) const;
    CCTMXObjectGroup *lastObjectGroup() const;
    CCDictionary *lastObject() const;
    CCDictionary *propertiesOfParent() const;

    int m_orientation = CCTMXOrientationOrtho;
    CCSize m_mapSize;
    CCSize m_tileSize;
    StrongRef<CCArray> m_layers;
    StrongRef<CCArray> m_tilesets;
    StrongRef<CCArray> m_objectGroups;
    int m_parentElement = TMXPropertyNone;
    std::uint32_t m_parentGID = 0;
    int m_layerAttribs = TMXLayerAttribNone;
    bool m_storingCharacters = false;
    StrongRef<CCDictionary> m_properties;
    std::string m_tmxFileName;
    std::string m_resources;
    std::string m_currentString;
    StrongRef<CCDictionary> m_tileProperties;
    bool m_readingTilesetFile = false;
    std::uint32_t m_currentFirstGID = 0; // the map's word on the tileset file that is being read
};

} // namespace orvel2d
