/*
 * Builds the bars and numbers that are shown for fighters as small widget trees. Each function
 * returns a root without a parent, for the caller to place. The parts that change later carry
 * tags, by which they can be found again under that root.
 */
#include "Classes/Battle/Scene/FighterBars.h"

#include "Classes/UI/Shared/Kinds.h"
#include "extensions/Studio/GUI/Label.h"
#include "extensions/Studio/GUI/LoadingBar.h"

#include <string>

using namespace orvel2d;

namespace Dunmarrow::Battle {

static constexpr int kFrameDepth = 2, kPartDepth = 3;

template <class Picture>
static Picture *create(const char *name) {
    Picture *picture = Picture::create();
    picture->loadTexture(("json/texture/pic/" + std::string(name) + ".png").c_str());
    return picture;
}

static void add(ui::Widget *group, ui::Widget *part, const CCPoint &position, int tag) {
    part->setPosition(position);
    group->addChild(part, kPartDepth, tag);
}

static ui::ImageView *createRaceImage(const char *file, float scale) {
    ui::ImageView *image = ui::ImageView::create();
    // Without a file the image stays empty but still takes its place and tag, so a picture can be
    // loaded into it later.
    if (file)
        image->loadTexture(file);
    image->setScale(scale);
    return image;
}

const char *raceImageFile(int race) {
    constexpr const char *kFiles[] = {"json/texture/pic/pic_biankuang_lan2.png",
                                      "json/texture/pic/pic_biankuang_hong2.png",
                                      "json/texture/pic/pic_biankuang_huang2.png"};
    // Races count from 1: race 1 takes the first file, while 0 or 4 gives null, which the bars
    // accept.
    return race >= 1 && race <= std::ssize(kFiles) ? kFiles[race - 1] : nullptr;
}

ui::ImageView *createHeroBloodBar(const char *raceImage) {
    auto *frame = create<ui::ImageView>("pic_newxuetiao_002");
    add(frame, create<ui::LoadingBar>("pic_newxuetiao_006"), {0, 4}, HpBarTag);
    add(frame, create<ui::LoadingBar>("pic_newxuetiao_007"), {0, -5}, EnergyBarTag);
    add(frame, createRaceImage(raceImage, 0.8f), {-47, 0}, RaceTag);
    return frame;
}

ui::ImageView *createBossBloodBar(const char *raceImage) {
    ui::ImageView *holder = ui::ImageView::create();
    ui::Label *name = ui::Label::create();
    name->setFontSize(20);
    name->setColor(kCut);
    add(holder, create<ui::ImageView>("pic_bossname_001"), {-10, 32}, NamePlateTag);
    add(holder, name, {-10, 32}, NameTag);
    // Parts of equal depth are drawn in the order in which they are added. The trail goes in
    // before the health bar at the same place, so it shows only where it is longer.
    add(holder, create<ui::LoadingBar>("pic_newxuetiao_009"), {0, 3}, TrailBarTag);
    add(holder, create<ui::LoadingBar>("pic_newxuetiao_004"), {0, 3}, HpBarTag);
    add(holder, create<ui::LoadingBar>("pic_newxuetiao_005"), {1, -8}, EnergyBarTag);
    add(holder, createRaceImage(raceImage, 1), {-196, 2}, RaceTag);
    // Added last but drawn behind the parts, because its depth is lower.
    holder->addChild(create<ui::ImageView>("pic_newxuetiao_001"), kFrameDepth);
    return holder;
}

ui::ImageView *createChantBar(bool isMonster) {
    auto *ground = create<ui::ImageView>(isMonster ? "pic_xuli_boss001" : "pic_xuli_huoban001");
    auto *bar = create<ui::LoadingBar>(isMonster ? "pic_xuli_boss002" : "pic_xuli_huoban002");
    bar->setPercent(0);
    // The filling carries the health bar's tag, so it is looked up in the same way.
    add(ground, bar, {0, 0}, HpBarTag);
    return ground;
}

ui::LabelAtlas *createNumberAtlasLabel(int value, const char *digitImage) {
    ui::LabelAtlas *label = ui::LabelAtlas::create();
    // The digits are cut from the image in cells of 37 by 52, beginning with "0". It has no cell
    // for a minus sign, so the value should not be negative.
    label->setProperty(std::to_string(value), digitImage, 37, 52, "0");
    return label;
}

} // namespace Dunmarrow::Battle
