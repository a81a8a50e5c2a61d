#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Heroes/CTrainingPage.h"

namespace Dunmarrow {

// Levels for gold: one, or as many of the next ten as the player's level and purse allow. The server doesn't answer;
// it works out the same.
class CEnhanceLayer : public CTrainingPage, public SingleInstance<CEnhanceLayer>, public Data::CPlayerObserver {
public:
    static CEnhanceLayer *create() { return orvel2d::createObject<CEnhanceLayer>(); }
    bool init() override;

    void SetHeroInfo();
    void refresh() override { SetHeroInfo(); }
    void onPlayerChanged() override; // other gold buys another number of levels

private:
    void showValues(const Data::CHero &hero);
    void showOffers(const Data::CHero &hero);
    void enhance(int mostLevels);

    BeforeAndAfter m_level;
    std::array<BeforeAndAfter, Defence + 1> m_props;
    orvel2d::ui::Button *m_oneLevel = nullptr;
    orvel2d::ui::Button *m_tenLevels = nullptr;
};

} // namespace Dunmarrow
