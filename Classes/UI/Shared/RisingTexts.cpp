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

static constexpr int kTextZ = 20;

// Null without the font.
static CCNode *addText(CCNode *host, const RisingText &text) {
    CCLabelBMFont *label = CCLabelBMFont::create(text.text.c_str(), "fonts/equipehance.fnt");
    if (label) {
        label->setPosition({384, text.y});
        addPlainNode(host, label, kTextZ);
    }
    return label;
}

std::string propChangeText(int prop, float change) {
    return prop <= Defence ? formatString(GetWord("%s%+d"), battlePropName(prop), wholeOf(change))
                           : formatString(GetWord("%s%+.2f%%"), battlePropName(prop), change * 100.0);
}

void showRisingTexts(CCNode *host, const std::vector<RisingText> &texts, int rise, float seconds,
                     std::function<void()> then) {
    CCNode *group = CCNode::create();
    addPlainNode(host, group, kTextZ);
    for (const RisingText &text : texts)
        if (CCNode *label = addText(group, text))
            runFadeUpAction(label, rise, nullptr, nullptr, nullptr, seconds);
    callAfter(group, seconds, [group, then = std::move(then)] {
        group->removeFromParentAndCleanup(true);
        if (then)
            then();
    });
}

void showChangeText(CCNode *host, const std::string &text) {
    constexpr int kChangeTag = 2503;
    const auto *widget = dynamic_cast<ui::Widget *>(host);
    if (CCNode *last = widget ? widget->getNodeByTag(kChangeTag) : host->getChildByTag(kChangeTag))
        last->removeFromParentAndCleanup(true);
    if (CCNode *label = addText(host, {text, 690})) {
        label->setTag(kChangeTag);
        runNumberFlyAction(label, 175);
    }
}
