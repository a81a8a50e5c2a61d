// Opening a screen: thirty rows of ten widgets, from the file to the tree. The measure is the bare parsing of the same
// file.

#include "engine/base/CCAutoreleasePool.h"
#include "extensions/Studio/Reader/GUIReader.h"
#include "tests/widgets/LayoutFolder.h"
#include "tests/widgets/PackageStage.h"
#include "tests/widgets/editorFile.h"

#include <benchmark/benchmark.h>

using namespace orvel2d;

namespace {

// Times the making of a widget tree from a layout file against a plain rapidjson parse of the same
// text. layout() repeats one row thirty times below a root panel. fileToTree writes that text into
// a folder and has the reader open it in each round, after one opening off the clock, while parse
// keeps it in memory and fills a bare document. What the first figure has over the second is the
// cost of reading the file and building the widgets.
constexpr const char *kRow = R"({"classname": "Panel", "options": {"name": "row", "ignoreSize": false, "width": 376,
        "height": 80, "backGroundScale9Enable": true, "capInsetsX": 20, "capInsetsY": 20, "capInsetsWidth": 88,
        "capInsetsHeight": 18, "backGroundImageData":
            {"path": "texture/pic/pic_row_001.png", "plistFile": "", "resourceType": 0}}, "children": [
    {"classname": "ImageView", "options": {"name": "portrait", "x": 40, "y": 40, "scaleX": 0.6, "scaleY": 0.6,
        "scale9Enable": false, "fileNameData":
            {"path": "texture/monster/a/m_a_0004.png", "plistFile": "", "resourceType": 0}}, "children": [
        {"classname": "ImageView", "options": {"name": "frame", "scale9Enable": false, "fileNameData":
            {"path": "texture/pic/pic_biankuang_Q_5.png", "plistFile": "", "resourceType": 0}}}]},
    {"classname": "Label", "options": {"name": "hero", "x": 130, "y": 60, "text": "Sir Calder +1", "fontSize": 20}},
    {"classname": "Label", "options": {"name": "level", "x": 210, "y": 60, "text": "Lv 46", "fontSize": 20}},
    {"classname": "Label", "options": {"name": "rank", "x": 130, "y": 20, "text": "黄金骑士", "fontSize": 20}},
    {"classname": "Label", "options": {"name": "place", "x": 210, "y": 20, "text": "the gate", "fontSize": 20}},
    {"classname": "LabelAtlas", "options": {"name": "value", "x": 260, "y": 60, "stringValue": "18320",
        "itemWidth": 28, "itemHeight": 40, "startCharMap": "0", "charMapFileData":
            {"path": "texture/pic/sz/pic_shuzizuhe_005.png", "plistFile": "", "resourceType": 0}}},
    {"classname": "Button", "options": {"name": "train", "x": 320, "y": 30, "touchAble": true, "scale9Enable": false,
        "text": "Train", "fontSize": 26, "fontName": "", "textColorR": 255, "textColorG": 249, "textColorB": 236,
        "normalData": {"path": "texture/btn/btn_teal_001.png", "plistFile": "", "resourceType": 0},
        "pressedData": {"path": "texture/btn/btn_teal_002.png", "plistFile": "", "resourceType": 0},
        "disabledData": {"path": "texture/btn/btn_idle_001.png", "plistFile": "", "resourceType": 0}}, "children": [
        {"classname": "ImageView", "options": {"name": "badge", "x": 90, "y": 30, "scale9Enable": false,
            "fileNameData": {"path": "texture/pic/pic_wuxing_001.png", "plistFile": "", "resourceType": 0}}}]}]})";

std::string layout() {
    std::string rows = kRow;
    // Counts from 1 because rows already holds the first copy. Each further one brings its comma
    // along, so 30 rows get 29 commas and none trails, which JSON would refuse.
    for (int i = 1; i < 30; ++i)
        rows += std::string(",") + kRow;
    return textOf(editorFile(R"({"version": "1.2.0.0", "designWidth": 768, "designHeight": 1280, "widgetTree":
        {"classname": "Panel", "options": {"name": "root"}, "children": [)" +
                             rows + "]}}"));
}

void fileToTree(benchmark::State &state) {
    const PackageStage stage;
    const LayoutFolder folder;
    folder.write("json/rows.json", layout());
    const auto open = [] { return extension::GUIReader::shareReader()->widgetFromJsonFile("json/rows.json"); };
    open(); // and load the pictures
    for (auto _ : state) {
        // Made before open(), so that the widgets of this round land in it, and held by pointer,
        // so that it can end at a chosen point between the two timing calls instead of at the
        // closing brace, which is on the clock.
        auto pool = std::make_unique<CCThreadAutoreleasePool>();
        benchmark::DoNotOptimize(open());
        state.PauseTiming();
        pool.reset(); // the widgets go
        state.ResumeTiming();
    }
}

void parse(benchmark::State &state) {
    const std::string text = layout();
    for (auto _ : state) {
        // A new document for each round. Its freeing at the brace counts too, while fileToTree
        // leaves the widgets' end out.
        rapidjson::Document file;
        // Parsing from a const text with its length copies the strings that the document keeps, so
        // the text stays whole for the next round.
        file.Parse(text.data(), text.size());
        benchmark::DoNotOptimize(file.IsObject());
    }
}

BENCHMARK(fileToTree)->Name("Layout/300")->Unit(benchmark::kMillisecond);
BENCHMARK(parse)->Name("Layout/parse")->Unit(benchmark::kMillisecond);

} // namespace
