#pragma once

// What a feature keeps beside the player's model and its screens must not reach the next player. Beside such a value,
// this is all it takes to have it put back when he signs out:
//     static const SignOutReset s_reset([] { s_sale = {}; });
// The model is empty by then, and the screens have left the scene.
class SignOutReset {
public:
    explicit SignOutReset(void (*reset)()) : m_reset(reset), m_next(s_first) { s_first = this; }

    static void runAll() {
        for (const SignOutReset *one = s_first; one; one = one->m_next)
            one->m_reset();
    }

private:
    static inline const SignOutReset *s_first = nullptr;
    void (*m_reset)();
    const SignOutReset *m_next;
};
