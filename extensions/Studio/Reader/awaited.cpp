#include "extensions/Studio/Action/ActionManager.h"
#include "extensions/Studio/Action/TimelineActionData.h"

// Stand aside for the layout animations as soon as those are there, and then this file goes.

[[gnu::weak]] studio::timeline::TimelineActionData *studio::timeline::TimelineActionData::create(int) {
    return nullptr;
}

namespace orvel2d::extension {

[[gnu::weak]] ActionManager *ActionManager::shareManager() {
    static auto *const manager = new ActionManager;
    return manager;
}

[[gnu::weak]] void ActionManager::initWithDictionary(const char *, const rapidjson::Value &, CCObject *) {}
[[gnu::weak]] void ActionManager::initWithBinary(const char *, CCObject *, const StudioLoader &, const StudioNode &) {}

} // namespace orvel2d::extension
