#pragma once

#include "standin/Server.h"

#include <string>

// All around the game of one journey: its clock, its folders, and servers on ports of their own, which its package
// names. The servers have no thread: they work in `settle`, so what they say always reaches the same frame.
class World {
public:
    World(const std::string &folder, unsigned seed);
    ~World();

    // Serves until every byte that one side has sent has arrived at the other, and no errand is under way that is to be
    // waited for. False if that takes minutes.
    bool settle(bool waitsForErrands);
    // Whether, since the last call, anything was on its way or has waited for the game.
    bool takeActivity() { return std::exchange(m_wasActive, false); }

    void advance(double seconds);

    static double serversTime() { return s_serversTime; } // seconds that they have had of the processor

    standin::Server server;

private:
    void makePackage(const std::string &folder);
    bool serve(int milliseconds);

    static inline double s_serversTime = 0;

    std::string m_folder;
    int m_errands = 0; // begun at the last settling
    bool m_wasActive = false;
};
