/*
 * Describes an armature in plain structs and writes it as JSON, as XML or in the binary form, so
 * that one figure can be given to each decoder. json() and xml() walk the same bones, movements,
 * tracks and keys but differ in what a key says: JSON has it relative to the rest pose, XML as a
 * place in the whole armature, which placeInArmature works out through the parents. binary() is
 * made from what json() gives. Names are written as they are, so they have to be free of quotes
 * and markup.
 */
#pragma once

#include "tests/support/BinaryLayoutFile.h"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <string>
#include <vector>

// A small armature, and what a file of each form says of it.
struct Figure {
    // Everything after the frame has a default, so {20, 5} is a key at frame 20 that lies 5 to the
    // right. Keys of a track have to be in rising order of frames, as xml() takes the next one for
    // the end of the last.
    struct Key {
        int frame;
        float x = 0, y = 0; // from the rest pose
        float degrees = 0;  // clockwise
        std::string event = {};
        int easing = 0;
        int display = 0;
        // Written right after the closing quote of the event, so it has to begin with a comma.
        std::string more = {}; // JSON only: ", \"tweenFrame\": false"
    };
    // The bone has to be one of the figure's bones: placeInArmature uses what it finds without
    // checking.
    struct Track {
        std::string bone;
        std::vector<Key> keys;
        float delay = 0; // JSON only
    };
    struct Movement {
        std::string name;
        int duration;
        std::vector<Track> tracks;
        int durationTo = 0;
        bool loop = true;
        float scale = 1; // JSON only
    };
    struct Bone {
        std::string name;
        std::string parent = {};
        float x = 0, y = 0;
        std::vector<std::string> displays = {}; // sprite frames, "armature:NAME" or "particles:FILE"
        int z = 0;
    };

    std::string name;
    std::vector<Bone> bones;
    std::vector<Movement> movements;
    std::string sheet = {}; // JSON only

    // The members of armatures and displays are in the order that the binary form wants.
    std::string json() const {
        std::ostringstream out;
        out << R"({"content_scale": 1, "armature_data": [{"strVersion": "", "version": 1.6, "name": ")" << name
            << R"(", "bone_data": [)";
        list(out, bones, [&](const Bone &bone) {
            out << R"({"name": ")" << bone.name << R"(", "parent": ")" << bone.parent << R"(", "x": )" << bone.x
                << R"(, "y": )" << bone.y << R"(, "z": )" << bone.z << R"(, "display_data": [)";
            list(out, bone.displays, [&](const std::string &display) {
                // The index in this list is also the displayType. "armature:victim" gives 1 and
                // loses 9 characters, which leaves "victim"; a sprite frame matches the empty
                // prefix and keeps its whole name.
                constexpr std::string_view kTypes[] = {"", "armature:", "particles:"};
                const int type = display.starts_with(kTypes[1]) ? 1 : display.starts_with(kTypes[2]) ? 2 : 0;
                const std::string name = display.substr(kTypes[type].size());
                out << R"({"name": ")" << name << R"(", "displayType": )" << type
                    << R"(, "skin_data": [{"x": 0}], "plist": ")" << name << "\"}";
            });
            out << "]}";
        });
        out << R"(]}], "animation_data": [{"name": ")" << name << R"(", "mov_data": [)";
        // The loop flag is spelled out, since a stream writes a bool as 1 or 0; xml() leaves it at
        // that.
        list(out, movements, [&](const Movement &movement) {
            out << R"({"name": ")" << movement.name << R"(", "dr": )" << movement.duration << R"(, "to": )"
                << movement.durationTo << R"(, "lp": )" << (movement.loop ? "true" : "false") << R"(, "sc": )"
                << movement.scale << R"(, "mov_bone_data": [)";
            list(out, movement.tracks, [&](const Track &track) {
                out << R"({"name": ")" << track.bone << R"(", "dl": )" << track.delay << R"(, "frame_data": [)";
                list(out, track.keys, [&](const Key &key) {
                    // A turn is written as two opposite skews in radians: 90 degrees give a kX of
                    // 1.5708 and a kY of -1.5708. xml() writes degrees instead, the same in both.
                    const float skew = key.degrees * kRadians;
                    out << R"({"fi": )" << key.frame << R"(, "x": )" << key.x << R"(, "y": )" << key.y << R"(, "kX": )"
                        << skew << R"(, "kY": )" << -skew << R"(, "dI": )" << key.display << R"(, "twE": )"
                        << key.easing << R"(, "evt": ")" << key.event << '"' << key.more << '}';
                });
                out << "]}";
            });
            out << "]}";
        });
        out << R"(]}], "texture_data": [], "config_file_path": [)" << (sheet.empty() ? "" : '"' + sheet + '"') << "]}";
        return out.str();
    }

    std::string binary() const {
        rapidjson::Document document;
        // Because it starts from json(), members marked as JSON only are handed on here as well,
        // and the order of members written there matters.
        document.Parse(json().c_str());
        return BinaryLayoutFile(document).bytes();
    }

    // Key frames tell where the bone is in the armature, with y down, and how long they last.
    std::string xml() const {
        std::ostringstream out;
        out << R"(<skeleton version="1.5"><armatures><armature name=")" << name << "\">";
        for (const Bone &bone : bones) {
            out << "<b name=\"" << bone.name << "\" parent=\"" << bone.parent << "\" z=\"" << bone.z << "\">";
            for (const std::string &display : bone.displays)
                out << "<d name=\"" << display << "\"/>";
            out << "</b>";
        }
        out << "</armature></armatures><animations><animation name=\"" << name << "\">";
        for (const Movement &movement : movements) {
            out << "<mov name=\"" << movement.name << "\" dr=\"" << movement.duration << "\" to=\""
                << movement.durationTo << "\" lp=\"" << movement.loop << "\">";
            for (const Track &track : movement.tracks) {
                out << "<b name=\"" << track.bone << "\">";
                for (std::size_t i = 0; i < track.keys.size(); ++i) {
                    const Key &key = track.keys[i];
                    // A key lasts until the next one, and the last until the movement ends: keys
                    // at 0, 9 and 20 in a movement of 21 last 9, 11 and 1.
                    const int end = i + 1 < track.keys.size() ? track.keys[i + 1].frame : movement.duration;
                    const Place place = placeInArmature(movement, track, key);
                    out << "<f x=\"" << place.x << "\" y=\"" << -place.y << "\" kX=\"" << place.degrees << "\" kY=\""
                        << place.degrees << "\" dr=\"" << end - key.frame << "\" dI=\"" << key.display << "\" twE=\""
                        << key.easing << "\" evt=\"" << key.event << "\"/>";
                }
                out << "</b>";
            }
            out << "</mov>";
        }
        out << "</animation></animations></skeleton>";
        return out.str();
    }

private:
    static constexpr float kRadians = 0.017453292f;

    struct Place {
        float x, y, degrees;
    };

    // Puts the comma before each item but the first, as JSON allows none after the last.
    template <class Items, class Write>
    static void list(std::ostream &out, const Items &items, Write write) {
        for (std::size_t i = 0; i < items.size(); ++i) {
            out << (i ? ", " : "");
            write(items[i]);
        }
    }

    Place placeInArmature(const Movement &movement, const Track &track, const Key &key) const {
        // Rest pose and key add up to a place relative to the parent: a bone at 1 with a key at 5
        // is at 6.
        const Bone &bone = *std::ranges::find(bones, track.bone, &Bone::name);
        Place place{bone.x + key.x, bone.y + key.y, key.degrees};
        const auto parent = std::ranges::find(movement.tracks, bone.parent, &Track::bone);
        // The climb ends at a root, or where the parent has no track in this movement.
        if (parent == movement.tracks.end())
            return place;
        // Takes the parent's last key at or before this frame, with no tweening towards its next:
        // if the parent has keys at 0 and 20, a child's key at 9 goes by the one at 0. The
        // parent's first key must therefore not come after the child's, or there is nothing before
        // later.
        const auto later =
            std::ranges::find_if(parent->keys, [&](const Key &other) { return other.frame > key.frame; });
        const Place above = placeInArmature(movement, *parent, *(later - 1));
        // Turns the place clockwise around the parent, with y up: under a parent at (10, 0) turned
        // by 90 degrees, a child at (5, 0) comes to (10, -5).
        const float sine = std::sin(above.degrees * kRadians), cosine = std::cos(above.degrees * kRadians);
        return {above.x + place.x * cosine + place.y * sine, above.y - place.x * sine + place.y * cosine,
                above.degrees + place.degrees};
    }
};
