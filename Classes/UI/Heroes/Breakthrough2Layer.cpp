/*
 * Shows a hero's new form beside the one before it, with stars, skills and the values that rose.
 * ShowBreakthrough2Layer creates the popup, fills it through SetHeroInfo and only then adds it to
 * the scene. showForm fills either half, told apart by the tags it is given. A touch closes the
 * popup and lets the guide go on.
 */
#include "Classes/UI/Heroes/Breakthrough2Layer.h"

#include "Classes/Data/Player/CHero.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectIds.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/UI/Guide/NoviceGuide.h"
#include "Classes/UI/Shared/BeforeAndAfter.h"
#include "Classes/UI/Shared/HeroDisplay.h"
#include "Classes/UI/Shared/ValueTexts.h"

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CHero;

// The hero has already changed when this is called, so the old critical rate must be passed in; it
// can't be read from him any more. While one popup is open, a second call does nothing.
void ShowBreakthrough2Layer(const CHero *hero, float criticalRateBefore) {
    if (!hero || Breakthrough2Layer::isOpen())
        return;
    if (Breakthrough2Layer *popup = Breakthrough2Layer::create()) {
        popup->SetHeroInfo(*hero, criticalRateBefore);
        Game::CRootScene::getInstance()->Add2ndNodeChild(popup);
    }
}

namespace Dunmarrow {

bool Breakthrough2Layer::init() {
    if (!initializeFilterLayerFromJsonFile("json/breakthroughlayer2.json", kOverFrontPriority))
        return false;
    m_modelHolder = find(2);
    m_aura.show(find("aura"), 0, kBrokenThroughEffect, m_modelHolder->getPosition(), 2, 2);
    m_headline.show(m_layout, 100, kBreakthroughHeadlineEffect, {384, 1210});
    return true;
}

void Breakthrough2Layer::SetHeroInfo(const CHero &hero, float criticalRateBefore) {
    constexpr int kFirstRowTag = 5;
    // The rows are tagged in the order of the props: a prop's number added to 5 gives its row.
    const auto row = [this](int prop) { return BeforeAndAfter(find(kFirstRowTag + prop)); };
    showHeroArmatureInWidget(m_modelHolder, hero.GetIconId(), kFeetBelow, 1);
    showForm(*hero.GetBase(), hero.GetEvoColorLvl(), 10, 50, 15);
    row(CriticalRate).showProp(CriticalRate, criticalRateBefore, hero.GetBattlePropValue(CriticalRate));

    // Relies on the table numbering the forms of a hero one after the other. Without a row for the
    // former one, its half and the rows from MaxHp to Defence are left unfilled.
    const SHeroBaseData *before = CGameDataManager::getInstance().GetBaseHeroData(hero.GetID() - 1);
    if (!before)
        return;
    showForm(*before, hero.GetEvoColorLvl(), 9, 60, 11);
    // The old value comes from the former form's table row, the new one from the hero himself.
    for (int prop = MaxHp; prop <= Defence; ++prop)
        row(prop).show(formatValueText(before->mainProps[prop].growth, false),
                       formatValueText(hero.GetHeroModifyPropValue(prop), false));
}

void Breakthrough2Layer::showForm(const SHeroBaseData &form, int grade, int nameTag, int starsTag, int firstSkillTag) {
    constexpr int kStarsApart = 40;
    find<ui::Label>(nameTag)->setText(form.name);
    find(nameTag)->setColor(getGradeColor(grade));
    ui::Widget *stars = find(starsTag);
    layoutStarIcons(findStarIcons(stars, starsTag), form.quality, kMostStars, int(stars->getSize().width / 2),
                    kStarsApart);
    // Skill icons have consecutive tags: from 15 for the new form, from 11 for the former one.
    for (int slot = 0; slot < CHero::kSkillSlots; ++slot)
        setSkillIconWithName(find<ui::ImageView>(firstSkillTag + slot), form.GetBaseSkillData(slot));
}

void Breakthrough2Layer::ccTouchEnded(CCTouch *, CCEvent *) {
    // Closed before the guide goes on, since findGuideTarget passes over controls that lie under
    // an open popup.
    close();
    nextGuideStepIfTriggerIn({kBrokenThroughTrigger});
}

} // namespace Dunmarrow
