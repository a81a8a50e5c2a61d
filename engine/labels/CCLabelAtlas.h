#pragma once

#include "engine/labels/CCLabelProtocol.h"
#include "engine/nodes/CCAtlasNode.h"

#include <string>

namespace orvel2d {

// One line of text from a picture that holds the characters in equal cells, in the order of their codes. Good for
// numbers that change often: a new text only fills a few quads.
class CCLabelAtlas : public CCAtlasNode, public CCLabelProtocol {
public:
    // The start character is that of the picture's first cell. Cell sizes are points.
    bool initWithString(const char *text, const char *charMapFile, unsigned itemWidth, unsigned itemHeight,
                        unsigned startCharMap);
    bool initWithString(const char *text, CCTexture2D *texture, unsigned itemWidth, unsigned itemHeight,
                        unsigned startCharMap);

    void setString(const char *text) override;
    const char *getString() const override { return m_string.c_str(); }
    void updateAtlasValues() override;

private:
    std::string m_string; // a byte a character
    unsigned m_mapStartChar = 0;
};

} // namespace orvel2d
