#pragma once

#include "engine/base/CCObject.h"
#include "engine/base/StrongRef.h"
#include "extensions/Studio/Action/ActionFrame.h"

namespace orvel2d {
class CCNode;
class CCSequence;
class CCSpawn;
} // namespace orvel2d

namespace orvel2d::ui {
class Widget;
}

namespace orvel2d::extension {

class LayoutOptions;

// One widget's share of an animation: up to five tracks of frames, and the actions made of them. It finds its widget by
// the action tag while the layout is read and doesn't keep it: whatever moves or asks for the widget may only be called
// while the widget lives.
class ActionNode : public CCObject {
public:
    ActionNode();
    ~ActionNode() override;

    virtual void initWithDictionary(const LayoutOptions &description, CCObject *root);

    void setUnitTime(float seconds); // how long an index lasts; makes the actions
    float getUnitTime() const { return m_unitTime; }
    void setActionTag(int tag) { m_actionTag = tag; }
    int getActionTag() const { return m_actionTag; }
    void setTarget(ui::Widget *widget) { m_target = widget; }
    virtual CCNode *getTargetNode() const;
    int getFirstFrameIndex() const;
    int getLastFrameIndex() const;

    virtual void play();
    virtual void stop();
    virtual bool isDone() const;
    virtual bool updateToTime(float seconds); // shows the widget as it is then; false before the last track begins

protected:
    virtual void bindToWidgetTree(CCObject *root);
    virtual CCSpawn *rebuildActions();
    virtual void runOnTarget();
    virtual void applyFrameAt(float duration, float progress, ActionFrame *previous, ActionFrame *frame);

private:
    float m_unitTime = 0.1f;
    int m_actionTag = 0;
    ui::Widget *m_target = nullptr;
    StrongRef<CCSpawn> m_builtActions;
    StrongRef<CCSequence> m_played;
    FrameTracks m_tracks;
};

} // namespace orvel2d::extension
