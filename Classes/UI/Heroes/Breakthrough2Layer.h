#pragma once

#include "Classes/Game/CFilterLayer.h"
#include "Classes/Game/EffectFigure.h"
#include "Classes/Game/SingleInstance.h"

namespace Dunmarrow {
struct SHeroBaseData;
namespace Data {
class CHero;
}
} // namespace Dunmarrow

// Of a hero who has just broken through. Nothing happens for nobody, or while the popup is open.
void ShowBreakthrough2Layer(const Dunmarrow::Data::CHero *hero, float criticalRateBefore);

namespace Dunmarrow {

// The curtain call after a breakthrough: the old form beside the new one, with their stars, growth and skills. Any
// touch closes it.
class Breakthrough2Layer : public CFilterLayer, public SingleInstance<Breakthrough2Layer> {
public:
    static Breakthrough2Layer *create() { return orvel2d::createObject<Breakthrough2Layer>(); }
    bool init() override;
    void ccTouchEnded(orvel2d::CCTouch *touch, orvel2d::CCEvent *event) override;

    void SetHeroInfo(const Data::CHero &hero, float criticalRateBefore);

private:
    void showForm(const SHeroBaseData &form, int grade, int nameTag, int starsTag, int firstSkillTag);

    orvel2d::ui::Widget *m_modelHolder = nullptr;
    EffectFigure m_aura;
    EffectFigure m_headline;
};

} // namespace Dunmarrow
