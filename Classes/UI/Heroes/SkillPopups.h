#pragma once

#include "Classes/Data/Player/CPlayerObserver.h"
#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/Game/TouchPriorities.h"

namespace Dunmarrow {
struct SKillBaseData;
}

// What a skill does at a level. A popup that is open shows this one instead.
void AddSkillInfoLayer(const Dunmarrow::SKillBaseData *skill, int level);

// Offers all skill points anew, for diamonds.
void AddBuySkillPointsTipsLayer();
int skillPointPurchasesLeft(); // today

namespace Dunmarrow {

// A touch that ends beside its card closes it.
class CSkillInfoLayer : public CFilterLayer, public SingleInstance<CSkillInfoLayer> {
public:
    static CSkillInfoLayer *create() { return orvel2d::createObject<CSkillInfoLayer>(); }
    bool init() override {
        return initializeFilterLayerFromJsonFile("json/heroskillinfo_tips_layer.json", kDetailPriority);
    }
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;

    void SetSkillInfo(const SKillBaseData &skill, int level);
};

// The price rises from purchase to purchase, and the VIP level says how many a day allows.
class CBuySkillPointsTipsLayer : public CFilterLayer,
                                 public SingleInstance<CBuySkillPointsTipsLayer>,
                                 public Data::CPlayerObserver {
public:
    static CBuySkillPointsTipsLayer *create() { return orvel2d::createObject<CBuySkillPointsTipsLayer>(); }
    bool init() override;
    void onEnter() override;

    void RefreshBuyInfo();
    void onPurchase(int kind) override;

private:
    void buy();

    int m_price = 0;
};

} // namespace Dunmarrow
