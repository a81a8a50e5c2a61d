#pragma once

// A function that a lower floor calls: a static object beside it is all it takes. Each occasion has a list of its own.
template <class Occasion, class Function>
class Hook {
public:
    explicit Hook(Function *function) : m_function(function), m_next(s_first) { s_first = this; }

    template <class... Values>
    static void runAll(Values... values) {
        for (const Hook *one = s_first; one; one = one->m_next)
            one->m_function(values...);
    }
    static bool isAny() { // whether one of them says yes
        for (const Hook *one = s_first; one; one = one->m_next)
            if (one->m_function())
                return true;
        return false;
    }

private:
    static inline const Hook *s_first = nullptr;
    Function *m_function;
    const Hook *m_next;
};
