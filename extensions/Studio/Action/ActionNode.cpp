/*
 * Turns the frame tracks of one widget into engine actions, and either runs them on the widget or
 * poses it as it is at a given time. Reading the description fills the tracks and looks up the
 * widget. setUnitTime() then makes one sequence per track that has frames and joins them in a
 * spawn, so that the tracks run side by side. play() needs that spawn and does nothing without it.
 * updateToTime() goes back to the frames themselves and uses neither the spawn nor the played
 * sequence.
 */
#include "extensions/Studio/Action/ActionNode.h"

#include "engine/actions/CCActionInterval.h"
#include "engine/base/CCArray.h"
#include "extensions/Studio/Action/readFrames.h"
#include "extensions/Studio/GUI/UIHelper.h"
#include "extensions/Studio/GUI/Widget.h"
#include "extensions/Studio/Reader/LayoutOptions.h"

#include <algorithm>
#include <climits>
#include <optional>

namespace orvel2d::extension {

namespace {

// Between two frames; files may hold any number as an index.
float secondsBetween(const ActionFrame &from, const ActionFrame &to, float unitTime) {
    // Turned into floats before the subtraction, since the difference of two extreme ints could
    // overflow. Indexes 10 and 25 at 0.1 seconds give 1.5 seconds; a frame that lies before its
    // predecessor gives 0.
    const float indexes = static_cast<float>(to.getFrameIndex()) - static_cast<float>(from.getFrameIndex());
    return std::max(indexes, 0.0f) * unitTime;
}

// One track's actions, one after the other. The first frame is there at once, whatever its index.
CCSequence *makeSequence(const FrameTrack &track, float unitTime) {
    CCArray *actions = CCArray::create();
    ActionFrame *previous = nullptr;
    for (ActionFrame *frame : track) {
        const float duration = previous ? secondsBetween(*previous, *frame, unitTime) : 0;
        actions->addObject(frame->getAction(duration, previous));
        previous = frame;
    }
    return CCSequence::create(actions);
}

} // namespace

ActionNode::ActionNode() = default;
ActionNode::~ActionNode() = default;

void ActionNode::initWithDictionary(const LayoutOptions &description, CCObject *root) {
    m_actionTag = description.get("ActionTag", 0);
    m_tracks = readFrames(description);
    bindToWidgetTree(root);
}

int ActionNode::getFirstFrameIndex() const {
    // Stays empty when no track has a frame, which then yields 0. Tracks that start at 5 and 12
    // yield 5. Only the front of each track is looked at, so the order in the file counts.
    std::optional<int> first;
    for (const FrameTrack &track : m_tracks)
        if (!track.empty())
            first = std::min(first.value_or(INT_MAX), track.front()->getFrameIndex());
    return first.value_or(0);
}

int ActionNode::getLastFrameIndex() const {
    std::optional<int> last;
    for (const FrameTrack &track : m_tracks)
        if (!track.empty())
            last = std::max(last.value_or(INT_MIN), track.back()->getFrameIndex());
    return last.value_or(0);
}

// The widget

void ActionNode::bindToWidgetTree(CCObject *root) {
    m_target = ui::UIHelper::seekActionWidgetByActionTag(dynamic_cast<ui::Widget *>(root), m_actionTag);
}

CCNode *ActionNode::getTargetNode() const {
    return m_target;
}

void ActionNode::setUnitTime(float seconds) {
    m_unitTime = seconds;
    rebuildActions();
}

CCSpawn *ActionNode::rebuildActions() {
    // Without a widget nothing is made, and what was built before stays as it was.
    if (!m_target)
        return nullptr;
    CCArray *sequences = CCArray::create();
    for (const FrameTrack &track : m_tracks)
        if (!track.empty())
            sequences->addObject(makeSequence(track, m_unitTime));
    // This sequence wraps the old spawn. With it gone, isDone() is true and stop() does nothing
    // until the next play().
    m_played = nullptr;
    m_builtActions = CCSpawn::create(sequences);
    return m_builtActions;
}

// Playing

void ActionNode::play() {
    if (!m_target || !m_builtActions)
        return;
    // A new wrapper for each call; it is the handle by which stop() and isDone() know this run.
    m_played = CCSequence::create(m_builtActions.get());
    runOnTarget();
}

void ActionNode::runOnTarget() {
    if (CCNode *node = getTargetNode(); node && m_played)
        node->runAction(m_played);
}

void ActionNode::stop() {
    if (CCNode *node = getTargetNode(); node && m_played)
        node->stopAction(m_played);
}

bool ActionNode::isDone() const {
    return !m_played || m_played->isDone();
}

bool ActionNode::updateToTime(float seconds) {
    const auto timeOf = [this](const ActionFrame *frame) {
        return static_cast<float>(frame->getFrameIndex()) * m_unitTime;
    };
    bool hasBegun = false;
    for (const FrameTrack &track : m_tracks) {
        // The first frame at or after the wanted time. A track that has ended has none, and leaves
        // the widget as it is.
        const auto next = std::ranges::find_if(track, [&](ActionFrame *frame) { return timeOf(frame) >= seconds; });
        if (next == track.end())
            continue;
        const bool isThere = timeOf(*next) == seconds;
        hasBegun = isThere || next != track.begin();
        if (isThere || next == track.begin()) {
            // Progress 1 shows the frame in full. Before its first frame a track already shows
            // that frame.
            applyFrameAt(1, 1, nullptr, *next);
            continue;
        }
        ActionFrame *previous = *std::prev(next);
        const float duration = secondsBetween(*previous, **next, m_unitTime);
        // The earlier frame is applied in full first, so that the step to the next one sets out
        // from it and not from wherever the widget was. With frames at 10 and 20, a unit of 0.1
        // and a time of 1.25, the duration is 1 and the progress 0.25. The earlier frame lies
        // strictly before the time and the next one after it, so with a positive unit the duration
        // isn't 0.
        applyFrameAt(duration, 1, nullptr, previous);
        applyFrameAt(duration, (seconds - timeOf(previous)) / duration, previous, *next);
    }
    return hasBegun;
}

void ActionNode::applyFrameAt(float duration, float progress, ActionFrame *previous, ActionFrame *frame) {
    CCNode *node = getTargetNode();
    CCActionInterval *action = frame->getAction(duration, previous);
    if (!node || !action)
        return;
    action->startWithTarget(node);
    action->update(progress);
}

} // namespace orvel2d::extension
