#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

// Named notices for whoever wants to hear of them.
namespace platform::Notices {

struct Notice {
    std::string name;
    int error = 0; // 0 for success
    std::map<std::string, std::string> texts;
};

// Hears a notice for as long as it lives.
class Observer {
public:
    struct Entry;

    Observer() = default;
    explicit Observer(std::shared_ptr<Entry> entry) : m_entry(std::move(entry)) {}
    Observer(Observer &&other) noexcept = default;
    Observer &operator=(Observer &&other) noexcept;
    ~Observer();

private:
    std::shared_ptr<Entry> m_entry;
};

[[nodiscard]] Observer observe(const std::string &name, std::function<void(const Notice &notice)> handler);

// Calls the observers of that name in the order in which they came, on this thread, before it returns. They may come
// and go meanwhile.
void post(const Notice &notice);

} // namespace platform::Notices
