/*
 * Writes a picture of coloured squares in a row and the plist that tells where each lies, which
 * gives tests sprite frames to look up by name.
 */
#pragma once

#include "tests/support/paintPicture.h"

#include <sstream>
#include <string>
#include <vector>

// A sprite sheet of squares, NAME.plist with NAME.png: each frame "COLOR.png" in one colour, 32 points wide.
struct SheetFrame {
    std::string name;
    orvel2d::ccColor3B color;
};

inline void writeSheet(const TemporaryFolder &folder, const std::string &name, const std::vector<SheetFrame> &frames) {
    constexpr int kSize = 32, kGap = 2; // what lies between keeps its neighbour's colour
    constexpr int kStep = kSize + kGap;
    std::ostringstream list;
    list << "<?xml version=\"1.0\"?><plist version=\"1.0\"><dict><key>frames</key><dict>";
    // Each square sits 1 in from the edges of a cell 34 wide, so the second starts at 34 + 1 = 35.
    for (std::size_t i = 0; i < frames.size(); ++i)
        list << "<key>" << frames[i].name << "</key><dict><key>frame</key><string>{{" << i * kStep + kGap / 2 << ","
             << kGap / 2 << "},{" << kSize << "," << kSize
             << "}}</string><key>offset</key><string>{0,0}</string><key>rotated</key><false/>"
                "<key>sourceSize</key><string>{"
             << kSize << "," << kSize << "}</string></dict>";
    list << "</dict><key>metadata</key><dict><key>format</key><integer>2</integer></dict></dict></plist>";
    folder.write(name + ".plist", list.str());
    // Paints the whole cell, gap included, so smoothing at a square's edge brings in no other
    // colour. An x from 34 to 67 gives the second frame.
    paintPicture(folder, name + ".png", int(frames.size()) * kStep, kStep, [&](int x, int) {
        const orvel2d::ccColor3B &color = frames[std::size_t(x / kStep)].color;
        return orvel2d::ccc4(color.r, color.g, color.b, 255);
    });
}
