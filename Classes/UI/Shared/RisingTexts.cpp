/*
 * Shows short texts that rise over a host and remove themselves. Each host has at most one set at
 * a time, found by a fixed tag: a new set or a single change text first removes what bears that
 * tag. Several texts share a group node, so that they can be replaced, timed and removed as one.
 */
#include "Classes/UI/Shared/RisingTexts.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Data/Player/BattleProps.h"
#include "Classes/UI/Shared/Animations.h"
#include "Classes/UI/Shared/ScreenEffects.h"
#include "Classes/UI/Shared/ValueTexts.h"
#include "engine/labels/CCLabelBMFont.h"
#include "extensions/Studio/GUI/Widget.h"

using namespace Dunmarrow;
using namespace orvel2d;

static constexpr int kTextZ = 20, kTextsTag = 2503;

// Null without the font.
static CCNode *createText(const RisingText &text) {
    CCLabelBMFont *label = CCLabelBMFont::create(text.text.c_str(), "fonts/equipehance.fnt");
    if (label)
        label->setPosition({384, text.y});
    return label;
}

static void addInPlaceOfTheLast(CCNode *host, CCNode *texts) {
    const auto *widget = dynamic_cast<ui::Widget *>(host);
    // A widget keeps its plain nodes apart from its child widgets, so the search must use the call
    // that fits the host.
    if (CCNode *last = widget ? widget->getNodeByTag(kTextsTag) : host->getChildByTag(kTextsTag))
        last->removeFromParentAndCleanup(true);
    texts->setTag(kTextsTag);
    addPlainNode(host, texts, kTextZ);
}

std::string propChangeText(int prop, float change) {
    // Properties behind Defence are fractions and are told in percent: 0.015 gives "+1.50%". The
    // others are told as whole numbers, 12 as "+12". The plus in the format writes the sign of a
    // gain too.
    const char *gain =
        prop > Defence ? formatString("%+.2f%%", double(change) * 100) : formatString("%+d", wholeOf(change));
    return formatString(GetWord("%s%s"), battlePropName(prop), gain);
}

void showRisingTexts(CCNode *host, const std::vector<RisingText> &texts, int rise, float seconds,
                     std::function<void()> then) {
    CCNode *group = CCNode::create();
    addInPlaceOfTheLast(host, group);
    for (const RisingText &text : texts) {
        if (CCNode *label = createText(text)) {
            group->addChild(label);
            runFadeUpAction(label, rise, nullptr, nullptr, nullptr, seconds);
        }
    }
    // The wait hangs on the group, so a group that is replaced early takes `then` with it. It runs
    // even when there are no texts or the font is missing.
    callAfter(group, seconds, [group, then = std::move(then)] {
        group->removeFromParentAndCleanup(true);
        if (then)
            then();
    });
}

void showChangeText(CCNode *host, const std::string &text) {
    // Without a label the former text is left alone, since it is removed only once there is
    // another to take its place.
    if (CCNode *label = createText({text, 690})) {
        addInPlaceOfTheLast(host, label);
        runNumberFlyAction(label, 175);
    }
}
