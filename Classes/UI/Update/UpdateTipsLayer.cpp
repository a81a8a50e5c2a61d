/*
 * Puts the size into the prompt and answers its two buttons: yes closes it and lets
 * CLoadResourcesLayer go on to the download, no quits the game.
 */
#include "Classes/UI/Update/UpdateTipsLayer.h"

#include "Classes/Game/StartRoutine.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Update/CLoadResourcesLayer.h"

using namespace orvel2d;

namespace Dunmarrow {

bool UpdateTipsLayer::init() {
    if (!initializeFilterLayerFromJsonFile("json/update_prompt_boxlayer.json", kPopupPriority))
        return false;
    // Quiet, because sounds are loaded after the update.
    onQuietTap(4, [this] { BtnOk(); });
    onQuietTap(5, [this] { BtnCancel(); });
    m_size = find<ui::Label>(6);
    return true;
}

void UpdateTipsLayer::ShowDownloadSize(std::uint64_t bytes) {
    // Rounded down, but at least 1 KB: 500 bytes show as 1 KB, while 1536000 bytes are 1500 KB and
    // show as 1 MB.
    const std::uint64_t kilobytes = std::max<std::uint64_t>(bytes / 1024, 1), megabytes = kilobytes / 1024;
    m_size->setText(megabytes > 0 ? std::to_string(megabytes) + " MB" : std::to_string(kilobytes) + " KB");
}

void UpdateTipsLayer::BtnOk() {
    logTips("UpdateTipsLayer::BtnOk  startUpdate!");
    close();
    if (CLoadResourcesLayer *screen = CLoadResourcesLayer::instance())
        screen->confirm();
}

void UpdateTipsLayer::BtnCancel() {
    quitGame();
}

} // namespace Dunmarrow
