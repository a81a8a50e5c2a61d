/*
 * Packs many pictures into one and lists where each of them lies. makeSheet cuts the pictures down
 * with findContent, has arrange place the frames in rows, and copies the pixels only then, because
 * the sheet's height isn't known earlier. listSheet writes the same frames as a property list.
 * Frames, pictures and names belong together by index, so their order must be the same in both
 * calls.
 */
#include "tools/pack/Sheet.h"

#include "platform/PropertyList.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <stdexcept>

namespace pack {

namespace {

constexpr int kGap = 2;        // keeps a neighbour's edge out of a picture drawn at another size
constexpr int kLargest = 4096; // what every graphics chip takes

// A frame's width and height are those of the upright picture; in the sheet a turned one swaps
// them.
int widthIn(const Sheet::Frame &frame) {
    return frame.isTurned ? frame.height : frame.width;
}
int heightIn(const Sheet::Frame &frame) {
    return frame.isTurned ? frame.width : frame.height;
}

// Sets the frames in rows, the highest first, and returns the sheet's height.
int arrange(std::vector<Sheet::Frame> &frames, int sheetWidth) {
    // Pointers are sorted, not the frames themselves, which have to keep the order of the
    // pictures.
    std::vector<Sheet::Frame *> order;
    order.reserve(frames.size());
    for (Sheet::Frame &frame : frames)
        order.push_back(&frame);
    std::ranges::stable_sort(order, std::greater(), [](const Sheet::Frame *frame) { return heightIn(*frame); });
    int x = 0, y = 0, rowHeight = 0;
    for (Sheet::Frame *frame : order) {
        // In a sheet 64 wide, frames of 40x30, 30x20 and 20x10 give: the first at 0,0; the second
        // would end at 42 + 30 = 72, so it starts a row at 0,32; the third follows at 32,32. The
        // height is 32 + 20 = 52. No frame may be wider than the sheet, as a new row wouldn't help
        // it.
        if (x + widthIn(*frame) > sheetWidth) {
            x = 0;
            y += rowHeight + kGap;
            rowHeight = 0;
        }
        frame->x = x;
        frame->y = y;
        x += widthIn(*frame) + kGap;
        rowHeight = std::max(rowHeight, heightIn(*frame));
    }
    return y + rowHeight;
}

std::string pair(double a, double b) {
    auto print = [](double number) {
        char text[32];
        std::snprintf(text, sizeof text, "%g", number);
        return std::string(text);
    };
    return "{" + print(a) + "," + print(b) + "}";
}

platform::PropertyValue text(const std::string &value) {
    return {platform::PropertyValue::Kind::Text, value, {}, {}};
}

platform::PropertyValue dictionary(std::vector<std::string> keys, std::vector<platform::PropertyValue> values) {
    return {platform::PropertyValue::Kind::Dictionary, {}, std::move(values), std::move(keys)};
}

} // namespace

Sheet::Frame findContent(const Bitmap &picture) {
    int left = picture.width, top = picture.height, right = 0, bottom = 0;
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            if (picture.at(x, y) != 0) {
                left = std::min(left, x);
                right = std::max(right, x + 1);
                top = std::min(top, y);
                bottom = std::max(bottom, y + 1);
            }
        }
    }
    // right is at least 1 once a pixel was found, so 0 means an empty picture, which gets a frame
    // without size.
    if (right == 0)
        return {};
    return {left, top, right - left, bottom - top};
}

Sheet makeSheet(const std::vector<Bitmap> &pictures, bool mayTurn) {
    Sheet sheet;
    int widest = 1;
    double area = 0;
    for (const Bitmap &picture : pictures) {
        Sheet::Frame frame = findContent(picture);
        // Only a picture more than twice as high as wide is turned: 10x21 is, 10x20 isn't.
        frame.isTurned = mayTurn && frame.height > 2 * frame.width;
        widest = std::max(widest, widthIn(frame));
        area += double(frame.width + kGap) * (frame.height + kGap);
        sheet.frames.push_back(frame);
    }
    // A power of two near the side of a square of the same area, but never less than the widest
    // frame. Three pictures of 30x30 take 3 * 32 * 32 = 3072 with their gaps; the root is 55, the
    // width 64.
    int width = int(std::bit_ceil(unsigned(std::max<double>(widest, std::sqrt(area)))));
    int height = std::max(1, arrange(sheet.frames, width));
    if (width > kLargest || height > kLargest) {
        throw std::runtime_error("a sheet would be " + std::to_string(width) + "x" + std::to_string(height) +
                                 "; it must fit into " + std::to_string(kLargest) + "x" + std::to_string(kLargest));
    }

    sheet.picture = Bitmap(width, height);
    for (size_t i = 0; i < pictures.size(); ++i) {
        const Sheet::Frame &frame = sheet.frames[i];
        for (int y = 0; y < frame.height; ++y) {
            for (int x = 0; x < frame.width; ++x) {
                // The upper left pixel of a turned picture goes to the upper right: with a height
                // of 30, 0,0 lands in column 29 of row 0.
                int column = frame.isTurned ? frame.height - 1 - y : x;
                int row = frame.isTurned ? x : y;
                sheet.picture.at(frame.x + column, frame.y + row) = pictures[i].at(frame.left + x, frame.top + y);
            }
        }
    }
    return sheet;
}

std::string listSheet(const Sheet &sheet, const std::vector<Bitmap> &pictures, const std::vector<std::string> &names,
                      const std::string &textureName) {
    std::vector<platform::PropertyValue> frames;
    for (size_t i = 0; i < names.size(); ++i) {
        const Sheet::Frame &frame = sheet.frames[i];
        const Bitmap &picture = pictures[i];
        // How far the middle of what is left lies from the picture's own; up is positive.
        double offsetX = frame.left + (frame.width - picture.width) / 2.0;
        // With 10 cut off the top of a picture 100 high and 40 left, the middle lies at 30 instead
        // of 50: (100 - 40) / 2 - 10 = 20 up.
        double offsetY = (picture.height - frame.height) / 2.0 - frame.top;
        frames.push_back(dictionary({"frame", "offset", "rotated", "sourceSize"},
                                    {text("{" + pair(frame.x, frame.y) + "," + pair(frame.width, frame.height) + "}"),
                                     text(pair(offsetX, offsetY)), text(frame.isTurned ? "1" : "0"),
                                     text(pair(picture.width, picture.height))}));
    }
    return platform::printPropertyList(dictionary(
        {"frames", "metadata"},
        {dictionary(names, std::move(frames)),
         dictionary({"format", "textureFileName", "size"},
                    {text("2"), text(textureName), text(pair(sheet.picture.width, sheet.picture.height))})}));
}

} // namespace pack
