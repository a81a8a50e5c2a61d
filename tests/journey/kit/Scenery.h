#pragma once

#include "engine/base/CCGeometry.h"

#include <string>
#include <vector>

// What the scene offers at one moment to somebody who doesn't know the game.
struct Scenery {
    struct Control {
        std::string
            name; // the same whenever it is met again, and in every row of a list: "CShopLayer shoplayer/3/BtnOk"
        orvel2d::CCPoint place;
        bool isButton = false;
        bool isGold = false;  // the next step, by the game's look
        bool hasNews = false; // it wears a red dot
    };

    static Scenery now();

    int interface = 0;
    int popups = 0;
    std::vector<std::string> layouts;
    // What lies in front of the foremost popup, or in it.
    std::vector<Control> controls;
    std::vector<Control> lists;
    // The controls behind it, and in groups that are switched off.
    std::vector<Control> covered;
};
