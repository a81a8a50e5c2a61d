/*
 * Writes a figure in the two forms that the game loads: a JSON text of bones, movements and
 * pictures, and a sheet of the pictures with its property list. printFigure() goes through the
 * armatures twice, for their bones and for their movements, then through the skins, and hands each
 * part to a print function that writes into the same Json. Numbers that equal their usual value
 * are left out. Bones, textures and sheet find each other by name, so the prefix and the '.png'
 * have to agree between them. trimSkin() prepares the skins beforehand.
 */
#include "tools/pack/figures/Armature.h"

#include "tools/pack/Sheet.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>
#include <sstream>

namespace pack {

namespace {

// Writes what isn't usual, since the game knows the rest.
class Json {
public:
    // One flag serves all depths: object() sets it when it opens and clears it when it closes,
    // since by then the object outside has a member.
    void key(const char *name) {
        m_text << (m_isFirst ? "\"" : ",\"") << name << "\":";
        m_isFirst = false;
    }
    // The value is written as it stands, without escapes, so it must hold no quotation mark or
    // backslash.
    void text(const std::string &value) { m_text << '"' << value << '"'; }
    void object(const std::function<void()> &write) {
        m_text << '{';
        m_isFirst = true;
        write();
        m_text << '}';
        m_isFirst = false;
    }

    // Sets the commas between elements itself, so `write` has to print exactly one value each time
    // it is called.
    void list(const char *name, size_t count, const std::function<void(size_t)> &write) {
        key(name);
        m_text << '[';
        for (size_t i = 0; i < count; ++i) {
            m_text << (i > 0 ? "," : "");
            write(i);
        }
        m_text << ']';
    }
    void text(const char *name, const std::string &value) {
        key(name);
        text(value);
    }
    void flag(const char *name, bool value) {
        key(name);
        m_text << (value ? "true" : "false");
    }
    // Rounds to a multiple of `step` and leaves out what then equals `usual`. With a step of 0.1,
    // 2.34 is written as 2.3, while 0.04 becomes 0 and is dropped when 0 is usual.
    void number(const char *name, double value, double usual = 0, double step = 1) {
        value = std::round(value / step) * step;
        // Half a step is the margin because multiples of 0.1 or 0.001 aren't exact in binary. The
        // stream's six digits hide the same error in what is written.
        if (std::abs(value - usual) >= step / 2) {
            key(name);
            m_text << value;
        }
    }

    std::string take() const { return m_text.str(); }

private:
    std::ostringstream m_text;
    bool m_isFirst = true;
};

void printStance(Json &json, const Stance &stance) {
    constexpr double kPoint = 0.1, kPart = 0.001;
    // From degrees to radians: a turn of 90 gives a kX of 1.571 and a kY of -1.571.
    double turn = stance[kTurn] * std::numbers::pi / 180;
    json.number("x", stance[kRight], 0, kPoint);
    // A stance counts downwards and the file upwards, hence the sign.
    json.number("y", -stance[kDown], 0, kPoint);
    json.number("kX", turn, 0, kPart);
    json.number("kY", -turn, 0, kPart);
    json.number("cX", stance[kWide], 1, kPart);
    json.number("cY", stance[kHigh], 1, kPart);
}

void printBone(Json &json, const Armature::Bone &bone, const std::vector<Skin> &skins, const std::string &prefix) {
    json.object([&] {
        json.text("name", bone.name);
        json.text("parent", bone.on);
        json.number("z", bone.layer);
        printStance(json, bone.rest);
        json.list("display_data", bone.pictures.size(), [&](size_t i) {
            // A bone's pictures are indices into the skins of the whole figure, and a key's
            // `display` in turn counts within this list.
            const Skin &skin = skins[bone.pictures[i]];
            json.object([&] {
                json.text("name", prefix + skin.name + ".png");
                if (skin.scale != 1) {
                    json.list("skin_data", 1, [&](size_t) {
                        json.object([&] {
                            json.number("cX", skin.scale);
                            json.number("cY", skin.scale);
                        });
                    });
                }
            });
        });
    });
}

// A bone that fades anywhere says everywhere how much of it is seen.
void printTrack(Json &json, const Armature::Track &track, bool fades) {
    json.object([&] {
        json.text("name", track.bone);
        json.list("frame_data", track.keys.size(), [&](size_t i) {
            const FrameKey &key = track.keys[i];
            json.object([&] {
                // The key at frame 0 is written without 'fi', as 0 is usual.
                json.number("fi", key.frame);
                printStance(json, key.stance);
                json.number("z", track.layer);
                json.number("twE", key.easing);
                // The first picture, 0, is left out; -1, for none, is written.
                json.number("dI", key.display);
                if (fades) {
                    json.key("color");
                    // A key that is wholly seen still gets its colour, as an empty object, because
                    // 255 is left out. Half seen is 127.5 and is written as 128.
                    json.object([&] { json.number("a", key.stance[kSeen] * 255, 255); });
                }
                if (!key.event.empty())
                    json.text("evt", key.event);
            });
        });
    });
}

// Looks through all movements of the armature: a single key that isn't wholly seen makes the
// bone's tracks carry colour in the others as well.
bool fades(const Armature &armature, const std::string &bone) {
    return std::ranges::any_of(armature.movements, [&](const Armature::Movement &movement) {
        return std::ranges::any_of(movement.tracks, [&](const Armature::Track &track) {
            return track.bone == bone &&
                   std::ranges::any_of(track.keys, [](const FrameKey &key) { return key.stance[kSeen] != 1; });
        });
    });
}

void printMovement(Json &json, const Armature &armature, const Armature::Movement &movement) {
    json.object([&] {
        json.text("name", movement.name);
        json.number("dr", movement.length);
        json.number("to", movement.comesIn);
        // Unlike the numbers, a flag is written whatever its value.
        json.flag("lp", movement.loops);
        json.list("mov_bone_data", movement.tracks.size(), [&](size_t i) {
            const Armature::Track &track = movement.tracks[i];
            printTrack(json, track, fades(armature, track.bone));
        });
    });
}

} // namespace

Skin trimSkin(const std::string &name, const Bitmap &bitmap, Point pivot) {
    Sheet::Frame content = findContent(bitmap);
    // At least one pixel each way, since printFigure() divides by width and height. The pivot
    // moves with the cut: at 25 across, with 10 empty columns to its left, it becomes 15.
    Skin skin{name,
              Bitmap(std::max(content.width, 1), std::max(content.height, 1)),
              {pivot.x - content.left, pivot.y - content.top}};
    for (int y = 0; y < content.height; ++y)
        for (int x = 0; x < content.width; ++x)
            skin.bitmap.at(x, y) = bitmap.at(content.left + x, content.top + y);
    return skin;
}

std::vector<std::string> printFigure(const std::string &fileName, const std::vector<Armature> &armatures,
                                     const std::vector<Skin> &skins) {
    std::string prefix = fileName + '_';
    Json json;
    json.object([&] {
        json.list("armature_data", armatures.size(), [&](size_t i) {
            const Armature &armature = armatures[i];
            json.object([&] {
                json.text("name", armature.name);
                // Needs the finer step, as a step of 1 would round it to 2.
                json.number("version", 1.6, 0, 0.1);
                json.list("bone_data", armature.bones.size(),
                          [&](size_t bone) { printBone(json, armature.bones[bone], skins, prefix); });
            });
        });
        json.list("animation_data", armatures.size(), [&](size_t i) {
            const Armature &armature = armatures[i];
            json.object([&] {
                json.text("name", armature.name);
                json.list("mov_data", armature.movements.size(),
                          [&](size_t movement) { printMovement(json, armature, armature.movements[movement]); });
            });
        });
        json.list("texture_data", skins.size(), [&](size_t i) {
            // Taken apart by position, so this has to follow the order of the fields in Skin.
            const auto &[name, bitmap, pivot, scale] = skins[i];
            json.object([&] {
                // Here the name goes without '.png', which the bones and the sheet do have.
                json.text("name", prefix + name);
                json.number("width", bitmap.width);
                json.number("height", bitmap.height);
                // The pivot as a part of the picture's size, with the height counted from below:
                // 30 down in a picture 100 high gives 0.7.
                json.number("pX", pivot.x / bitmap.width, 0, 0.0001);
                json.number("pY", 1 - pivot.y / bitmap.height, 0, 0.0001);
            });
        });
        json.list("config_file_path", 1, [&](size_t) { json.text(fileName + ".plist"); });
    });

    std::vector<Bitmap> bitmaps;
    std::vector<std::string> names;
    for (const Skin &skin : skins) {
        // Bitmaps and names are filled side by side, so that the same index means the same skin in
        // both.
        bitmaps.push_back(skin.bitmap);
        names.push_back(prefix + skin.name + ".png");
    }
    Sheet sheet = makeSheet(bitmaps, true);
    return {json.take(), listSheet(sheet, bitmaps, names, fileName + ".png"), sheet.picture.png()};
}

} // namespace pack
