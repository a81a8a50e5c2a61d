/*
 * Holds the program's one script engine manager and the entries that tie a script handler's number
 * to an object's life. Destroying an entry hands its number back to the engine, if there is one.
 */
#include "engine/director/CCScriptSupport.h"

namespace orvel2d {

CCScriptEngineManager *CCScriptEngineManager::sharedManager() {
    static CCScriptEngineManager manager;
    return &manager;
}

CCScriptHandlerEntry::CCScriptHandlerEntry(int handler) : m_handler(handler) {
    // Shared by all entries, whatever their class, so they count in one sequence.
    static int s_lastEntryId = 0;
    m_entryId = ++s_lastEntryId;
}

CCScriptHandlerEntry::~CCScriptHandlerEntry() {
    CCScriptEngine *engine = CCScriptEngineManager::sharedManager()->getScriptEngine();
    if (engine && m_handler)
        engine->removeScriptHandler(m_handler);
}

CCTouchScriptHandlerEntry::CCTouchScriptHandlerEntry(int handler, bool isMultiTouches, int priority,
                                                     bool swallowsTouches)
    : CCScriptHandlerEntry(handler), m_isMultiTouches(isMultiTouches), m_priority(priority),
      m_swallowsTouches(swallowsTouches) {}

CCTouchScriptHandlerEntry *CCTouchScriptHandlerEntry::create(int handler, bool isMultiTouches, int priority,
                                                             bool swallowsTouches) {
    auto *entry = new CCTouchScriptHandlerEntry(handler, isMultiTouches, priority, swallowsTouches);
    // The caller gets no reference of its own and must retain the entry to keep it.
    entry->autorelease();
    return entry;
}

} // namespace orvel2d
