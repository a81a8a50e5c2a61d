#pragma once

#include "Classes/Common/GameLog.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>
#include <string>
#include <typeinfo>

namespace Dunmarrow {

// What the single instances of all classes have in common.
class InstancePointer {
public:
    // The player signs out: what is left of his screens is no longer to be found.
    static void forgetAll() {
        for (InstancePointer *pointer = s_first; pointer; pointer = pointer->m_next)
            pointer->m_object = nullptr;
    }

private:
    template <class Screen>
    friend class SingleInstance;

    InstancePointer() : m_next(s_first) { s_first = this; }

    static inline InstancePointer *s_first = nullptr;
    InstancePointer *m_next;
    void *m_object = nullptr;
};

// A screen of which there is one at a time derives from this too. Message handlers and other screens ask for it first:
//     if (CMenuLayer *menu = CMenuLayer::instance())
//         menu->SetPresentRedPoint(true);
// Nobody is kept alive by it; a screen that outlives its place in the scene is handed to KeepSharedLayer.
template <class Screen>
class SingleInstance {
public:
    SingleInstance(const SingleInstance &) = delete;
    SingleInstance &operator=(const SingleInstance &) = delete;

    static Screen *instance() { return static_cast<Screen *>(static_cast<SingleInstance *>(s_pointer.m_object)); }
    // One that has been removed lives on until the frame ends. It is no longer open.
    static bool isOpen() { return instance() && instance()->getParent(); }

protected:
    SingleInstance() {
        if (isOpen())
            gameLog::assertion(className().c_str(), __LINE__);
        s_pointer.m_object = this;
        gameLog::createNow(className().c_str(), this, className().c_str(), __LINE__);
    }
    ~SingleInstance() {
        gameLog::destroyNow(className().c_str(), this, ("~" + className()).c_str(), __LINE__);
        if (s_pointer.m_object == this)
            s_pointer.m_object = nullptr;
    }

private:
    static const std::string &className() {
        static const std::string s_name = [] {
            const std::unique_ptr<char, decltype(&std::free)> name(
                abi::__cxa_demangle(typeid(Screen).name(), nullptr, nullptr, nullptr), std::free);
            const std::string whole = name ? name.get() : typeid(Screen).name();
            return whole.substr(whole.rfind(':') + 1);
        }();
        return s_name;
    }

    static inline InstancePointer s_pointer;
};

} // namespace Dunmarrow
