#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"

namespace Dunmarrow {

class RowList;

// What the two popups of WhereToGet.h have in common: a thing, how many of it the player has, and a row for each place
// that gives more. One stays open while the player is away in a mission, and counts anew when he is back.
class CSkipLayer : public CFilterLayer {
protected:
    struct Source {
        std::string place;
        std::string name;
        bool isOpen = false;
        std::function<void()> go; // of a shut one it says why
    };

    [[nodiscard]] bool initSkipLayer(const char *layout);
    void setWayBack(int returnInterface, int heroId);
    void showSources(std::vector<Source> sources);
    Source missionSource(int missionId, const std::string &chapter);

    virtual void refill() = 0; // what a mission can change, here and on the screen below

private:
    void leaveFor(int missionId);

    int m_returnInterface = 0;
    int m_heroId = 0;
    RowList *m_list = nullptr;
};

// For a material of evolution: missions and hunts.
class MaterialSkipLayer : public CSkipLayer, public SingleInstance<MaterialSkipLayer> {
public:
    static MaterialSkipLayer *create() { return orvel2d::createObject<MaterialSkipLayer>(); }
    bool init() override;

    void SetMaterialSkipInfo(int itemId, int returnInterface, int heroId);

private:
    void refill() override;

    int m_itemId = 0;
};

// For a hero's souls: elite missions, or a sentence.
class HeroSoulSkipLayer : public CSkipLayer, public SingleInstance<HeroSoulSkipLayer> {
public:
    static HeroSoulSkipLayer *create() { return orvel2d::createObject<HeroSoulSkipLayer>(); }
    bool init() override { return initSkipLayer("json/hero_soul_skipinfo_layer.json"); }

    void SetHeroSoulSkipInfo(int heroId, int returnInterface);

private:
    void refill() override;

    int m_soulsOf = 0;
};

} // namespace Dunmarrow
