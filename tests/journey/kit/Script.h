#pragma once

#include <coroutine>
#include <exception>
#include <utility>

// Something that takes many frames, written as if it took none: a function that is left at every `co_await` and goes on
// when that has come about. One script can await another.
class [[nodiscard]] Script {
public:
    struct promise_type {
        std::coroutine_handle<> caller = std::noop_coroutine();

        Script get_return_object() { return Script(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        auto final_suspend() noexcept {
            struct BackToCaller {
                bool await_ready() noexcept { return false; }
                std::coroutine_handle<> await_suspend(Handle ended) noexcept { return ended.promise().caller; }
                void await_resume() noexcept {}
            };
            return BackToCaller{};
        }
        void return_void() {}
        void unhandled_exception() { std::terminate(); }
    };
    using Handle = std::coroutine_handle<promise_type>;

    explicit Script(Handle handle) : m_handle(handle) {}
    Script(Script &&other) noexcept : m_handle(std::exchange(other.m_handle, nullptr)) {}
    Script &operator=(Script &&) = delete;
    ~Script() {
        if (m_handle)
            m_handle.destroy();
    }

    void start() { m_handle.resume(); }
    bool hasEnded() const { return m_handle.done(); }

    bool await_ready() const { return false; }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<> caller) {
        m_handle.promise().caller = caller;
        return m_handle;
    }
    void await_resume() {}

private:
    Handle m_handle;
};
