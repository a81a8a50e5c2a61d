// Stands in until the labels are there; each of their files takes its lines away from here.
#include "engine/labels/CCLabelAtlas.h"
#include "engine/labels/CCLabelBMFont.h"

namespace orvel2d {

void CCLabelBMFont::purgeCachedData() {}
void CCLabelAtlas::setString(const char *) {}
void CCLabelAtlas::updateAtlasValues() {}
bool CCLabelAtlas::initWithString(const char *, CCTexture2D *, unsigned, unsigned, unsigned) {
    return false;
}

} // namespace orvel2d
