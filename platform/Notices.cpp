/*
 * Keeps a list of entries, each shared with the observer that stands for it. `post` copies the
 * matching entries under the lock and calls them without it, so that a handler can add or destroy
 * observers without a deadlock.
 */
#include "platform/Notices.h"

#include <algorithm>
#include <mutex>
#include <vector>

namespace platform::Notices {

struct Observer::Entry {
    std::string name;
    std::function<void(const Notice &)> handler;
    std::atomic<bool> gone{false};
};

using Entries = std::vector<std::shared_ptr<Observer::Entry>>;

static std::mutex s_lock;
static Entries s_entries;

Observer &Observer::operator=(Observer &&other) noexcept {
    // The entry held before goes to `other` and is unregistered when that is destroyed.
    std::swap(m_entry, other.m_entry);
    return *this;
}

Observer::~Observer() {
    if (!m_entry)
        return;
    // Set before the entry leaves the list, because a `post` under way may have it in its copy and
    // must skip it.
    m_entry->gone = true;
    const std::lock_guard guard(s_lock);
    std::erase(s_entries, m_entry);
}

Observer observe(const std::string &name, std::function<void(const Notice &notice)> handler) {
    auto entry = std::make_shared<Observer::Entry>(name, std::move(handler));
    const std::lock_guard guard(s_lock);
    s_entries.push_back(entry);
    return Observer(entry);
}

void post(const Notice &notice) {
    Entries entries;
    {
        const std::lock_guard guard(s_lock);
        std::ranges::copy_if(s_entries, std::back_inserter(entries),
                             [&](const auto &entry) { return entry->name == notice.name; });
    }
    for (const auto &entry : entries)
        if (!entry->gone)
            entry->handler(notice);
}

} // namespace platform::Notices
