#pragma once

#include "tools/pack/Csv.h"
#include "tools/pack/drawing/Path.h"

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace pack {

struct Colour {
    double red = 0;
    double green = 0;
    double blue = 0;
    double opacity = 1;

    Colour faded(double to) const { return {red, green, blue, opacity * to}; }
    Colour towards(const Colour &other, double part) const;
    bool isLight() const; // whether dark text reads better on it
    bool operator==(const Colour &) const = default;
};

// One card or mark of a shape: a small letter is cut and folded, a capital lies flat.
struct Piece {
    char paint = 0; // always the small letter
    bool cut = false;
    double width = 0; // of a line; 0 fills the path
    Path path;
};

using Shape = std::vector<Piece>;

// The game's look, read from resources/look: its colours, measures and shapes. Everything drawn takes them from here.
class Look {
public:
    explicit Look(const std::filesystem::path &folder);

    const Colour &colour(std::string_view name) const;
    const Colour *letter(char letter) const;
    // A colour's name or #RRGGBB.
    Colour colour(const Cell &cell) const;

    // What lies beyond a fold: darker, and by less than that for an amount below 1.
    Colour shade(const Colour &colour, double amount = 1) const;

    double measure(std::string_view name) const;

    const Shape &shape(std::string_view name) const;
    const Shape &shapeBehind(std::string_view name) const; // what stands before the | in the kit
    const Shape &shape(const Cell &cell) const;

    // The list's entry for a number, going round at its end.
    const Colour &pick(std::string_view list, int number) const;
    const std::vector<std::string> &words(std::string_view list) const;

    // The cards of a puppet, from back to front, each with its joint.
    struct Joint {
        std::string name;
        std::string on; // the card that it hangs on; empty for one that stands by itself
        Point place;    // from that card's joint, or from between the feet
        double scale = 1;
    };
    const std::vector<Joint> &joints(std::string_view figure) const;

    // Degrees by joint, and all, x and y of the whole puppet.
    using Pose = std::map<std::string, double, std::less<>>;
    const Pose &pose(std::string_view figure, const Cell &name) const;

    // Changes whenever anything in the folder does.
    const std::string &fingerprint() const { return m_fingerprint; }

private:
    struct Kit {
        Shape behind;
        Shape front;
    };
    void readKit(const std::filesystem::path &path);
    Shape parseShape(std::string_view text, Place place) const;

    template <typename Value>
    using Table = std::map<std::string, Value, std::less<>>;

    std::string m_fingerprint;
    Table<Colour> m_colours;
    std::map<char, Colour> m_letters;
    std::vector<std::pair<Colour, Colour>> m_shades;
    Table<double> m_measures;
    Table<Kit> m_shapes;
    Table<std::vector<Colour>> m_palettes;
    Table<std::vector<std::string>> m_words;
    Table<std::vector<Joint>> m_joints;
    Table<Pose> m_poses;
};

} // namespace pack
