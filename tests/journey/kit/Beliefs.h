#pragma once

#include <map>
#include <string>
#include <vector>

// All that the client knows of its player and the server must know too, each figure under a name: "gold",
// "hero 10101 level". Left out is what can't be the same after a sign-in:
// - the step of the guide, and the gold ever earned, which only the server raises,
// - the order of lists, whether an achievement is reached, the properties of heroes outside the line-up, the record of
//   an alliance that was left, the boxes of the crazy adventure, and letters that were taken,
// - what only a screen asks for: ranks, boss, treasures, search, chat and drops.
// What the client applies before it is refused, a journey excuses by itself.
class Beliefs {
public:
    static Beliefs ofClient();

    // A sentence for each difference, but for those whose name begins with something excused.
    std::vector<std::string> against(const Beliefs &truth, const std::vector<std::string> &excused) const;

    void add(const std::string &name, std::int64_t number);
    void add(const std::string &name, const std::string &text) { m_exact[name] = '"' + text + '"'; }
    void addRoughly(const std::string &name, double number) { m_rough[name] = number; } // but for its last digits
    void addSeconds(const std::string &name, int left) { m_seconds[name] = left; }      // an answer takes its time

private:
    std::map<std::string, std::string> m_exact; // 0 is the same as nothing
    std::map<std::string, double> m_rough;
    std::map<std::string, int> m_seconds;
};
