#pragma once

#include "engine/base/StrongRef.h"
#include "engine/nodes/CCComponent.h"
#include "engine/nodes/CCNode.h"

#include <rapidjson/fwd.h>

namespace orvel2d::extension {

// Shows something on its node: a picture, a tile map, particles, an armature or a whole layout file.
class CCComRender : public CCComponent {
public:
    CCComRender();

    static CCComRender *create();
    static CCObject *createInstance() { return create(); }

    void onEnter() override;
    void onExit() override;
    bool serialize(void *description) override; // a ComSerializeData; false where nothing can be shown

    virtual CCNode *getNode() const { return m_render; }
    virtual void setNode(CCNode *node) { m_render = node; } // shown from the next `onEnter` on

    static bool readJson(const char *fileName, rapidjson::Document &document);

private:
    StrongRef<CCNode> m_render;
};

} // namespace orvel2d::extension
