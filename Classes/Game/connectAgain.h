#pragma once

// While the line was down the server went on alone, and nobody knows what it has still done of the player's requests.
// So he signs in anew, and comes back to the page that he was on. It serves too when the server refuses what the client
// has applied already.
//
// What no sign-in brings back goes on first, with no more than the player's record.
void connectAgain();
bool takeWhetherTold(); // that he is connected again, while what was under way went on

// A battle, a match, a box that can be opened only now. Beside the code of such a screen or popup, this is all it
// takes:
//     static const UnderWay s_underWay(CWizardEndLayer::isOpen);
class UnderWay {
public:
    explicit UnderWay(bool (*is)()) : m_is(is), m_next(s_first) { s_first = this; }

    static bool isAnything() {
        for (const UnderWay *one = s_first; one; one = one->m_next)
            if (one->m_is())
                return true;
        return false;
    }

private:
    static inline const UnderWay *s_first = nullptr;
    bool (*m_is)();
    const UnderWay *m_next;
};
