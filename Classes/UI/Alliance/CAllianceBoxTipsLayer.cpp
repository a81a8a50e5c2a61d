/*
 * Asks the player to confirm a step in the alliance and runs the stored action if he does. ask()
 * makes the popup, fills in its question and action, and only then adds it to the scene. Cancel
 * closes it without running the action.
 */
#include "Classes/UI/Alliance/CAllianceBoxTipsLayer.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Alliance/AllianceViews.h"

using namespace orvel2d;

namespace Dunmarrow {

void CAllianceBoxTipsLayer::ask(Question question, const std::string &name, std::function<void()> onConfirm) {
    auto *popup = isOpen() ? nullptr : createObject<CAllianceBoxTipsLayer>();
    if (!popup)
        return;
    popup->setTipsContent(std::move(onConfirm), name, question);
    Game::CRootScene::getInstance()->Add2ndNodeChild(popup);
}

bool CAllianceBoxTipsLayer::init() {
    enum { Confirm = 1, Cancel };
    if (!initializeFilterLayerFromJsonFile("json/gonghui_tips_layer08.json", kAllianceQuestionPriority))
        return false;
    onTap(Cancel, [this] { close(); });
    onTap(Confirm, [this] {
        close();
        m_onConfirm();
    });
    return true;
}

void CAllianceBoxTipsLayer::setTipsContent(std::function<void()> onConfirm, const std::string &name,
                                           Question question) {
    constexpr std::uint32_t kFirstQuestionText = 236;
    constexpr int kMessage = 3;
    m_onConfirm = std::move(onConfirm);
    // The texts lie in a row from 236 in the order of Question: Dismiss takes 236, Kick 239 and
    // Dissolve 241. A new question needs its text at the same place.
    find<ui::Label>(kMessage)->setText(say(kFirstQuestionText + question, name.c_str()));
    showEmblem(find<ui::ImageView>("emblem"), ownAlliance().icon);
}

} // namespace Dunmarrow
