/*
 * Lets a test write a short layout and get the full one. The tree is walked from "widgetTree" down
 * through "children", and each node's options get the keys they lack, while values already there
 * stay. Every node must have "classname" and "options", as both are read without asking. textOf
 * turns a part of the result back into JSON text.
 */
#pragma once

#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>
#include <set>
#include <string>

// A layout as the editor writes it, with every key of every widget, from one that has only those that say something.
inline rapidjson::Document editorFile(const std::string &layout) {
    rapidjson::Document file;
    file.Parse(layout.c_str());
    auto &allocator = file.GetAllocator();

    const auto addMissing = [&](rapidjson::Value &options, const char *usual) {
        // Parsed with the file's allocator because AddMember moves the values over without copying
        // them; memory of its own would be gone after this call.
        rapidjson::Document missing(&allocator);
        missing.Parse(usual);
        for (auto &member : missing.GetObject())
            if (!options.HasMember(member.name))
                options.AddMember(member.name, member.value, allocator);
    };
    // A lambda can't call itself by name, so it gets itself as an argument.
    const auto writeOut = [&](auto &self, rapidjson::Value &node) -> void {
        const std::set<std::string> panels{"Panel", "Layout", "ScrollView", "ListView", "PageView"};
        // The panels' keys come first, since the first value added wins: a panel gets the anchor
        // point 0, and the 0.5 below no longer applies.
        if (panels.contains(node["classname"].GetString()))
            addMissing(node["options"], R"({"clipAble": false, "colorType": 0, "bgColorR": 255, "bgColorG": 255,
                "bgColorB": 255, "bgStartColorR": 255, "bgStartColorG": 255, "bgStartColorB": 255, "bgEndColorR": 255,
                "bgEndColorG": 255, "bgEndColorB": 255, "bgColorOpacity": 255, "vectorX": 0, "vectorY": -1,
                "backGroundScale9Enable": false, "layoutType": 0, "anchorPointX": 0, "anchorPointY": 0})");
        addMissing(node["options"], R"({"ignoreSize": true, "sizeType": 0, "positionType": 0, "sizePercentX": 0,
            "sizePercentY": 0, "positionPercentX": 0, "positionPercentY": 0, "adaptScreen": false, "width": 0,
            "height": 0, "tag": 0, "actiontag": 0, "actionTag": 0, "touchAble": false, "name": "default", "x": 0,
            "y": 0, "scaleX": 1, "scaleY": 1, "rotation": 0, "visible": true, "ZOrder": 0, "opacity": 255,
            "colorR": 255, "colorG": 255, "colorB": 255, "anchorPointX": 0.5, "anchorPointY": 0.5, "flipX": false,
            "flipY": false})");
        if (node.HasMember("children"))
            for (auto &child : node["children"].GetArray())
                self(self, child);
    };
    writeOut(writeOut, file["widgetTree"]);
    return file;
}

inline std::string textOf(const rapidjson::Value &value) {
    rapidjson::StringBuffer text;
    rapidjson::Writer writer(text);
    value.Accept(writer);
    return text.GetString();
}
