// Texts are what a screen has most of: some dozens are made when it opens, and a few change while it shows.

#include "engine/labels/CCLabelTTF.h"
#include "tests/support/Stage.h"

#include <benchmark/benchmark.h>

using namespace orvel2d;

namespace {

constexpr const char *kTexts[] = {"Sir Calder +1", "黄金骑士团长", "Lv 46  18320",
                                  "The chests of this wave stay in the hill."};

// Sixty labels, made as the screens make theirs.
void LabelScreen(benchmark::State &state) {
    const Stage stage;
    for (auto _ : state) {
        for (int i = 0; i < 60; ++i) {
            const auto label = StrongRef<CCLabelTTF>::adopt(new CCLabelTTF());
            label->init();
            label->setFontName("");
            label->setFontSize(float(20 + i % 4 * 4));
            label->setString(kTexts[i % std::size(kTexts)]);
        }
    }
}

void LabelChange(benchmark::State &state) {
    const Stage stage;
    const auto label = StrongRef<CCLabelTTF>::adopt(new CCLabelTTF());
    label->init();
    int number = 0;
    for (auto _ : state)
        label->setString(std::to_string(number++ % 100000).c_str());
}

BENCHMARK(LabelScreen)->Unit(benchmark::kMillisecond);
BENCHMARK(LabelChange)->Unit(benchmark::kMicrosecond);

} // namespace
