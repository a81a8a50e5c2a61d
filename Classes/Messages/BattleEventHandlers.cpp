// Who answers the war's events: the war front those of the rules, the stage those that are to be seen.

#include "Classes/Battle/CBattleLayerData.h"
#include "Classes/Battle/CBattleStage.h"
#include "Classes/Battle/Rules/CWarFront.h"
#include "Classes/Game/StartRoutine.h"

using namespace Dunmarrow::Battle;
using Dunmarrow::Front::CWarFront;

namespace {

// Asked for anew inside each handler, so that registering the handlers at start doesn't create or
// touch the war front yet.
CWarFront &front() {
    return CWarFront::getInstance();
}

// A handler is a lambda that keeps nothing, so its type is all there is to remember.
template <class Event, class Handle>
void on(Handle) {
    // The lambda handed over captures nothing: it builds the handler afresh from its type with
    // Handle{}, which works only for lambdas without a capture. Give one a capture and this no
    // longer compiles. The cast isn't checked at run time, so Event::kType has to be the type of
    // Event and of no other event.
    RegisterBaseEventHandler(Event::kType,
                             [](Dunmarrow::strBaseEvent *event) { Handle{}(*static_cast<Event *>(event)); });
}

// The member function is a template argument and not a parameter, so the lambda below needs no
// capture and can go through on(). It fits only methods that take the event itself by const
// reference; the two that take no argument are registered by hand in registerRules().
template <class Event, void (CWarFront::*handle)(const Event &)>
void rule() {
    on<Event>([](const Event &event) { (front().*handle)(event); });
}

enum When { Always, WhileWarRuns };

// The event is named by the caller, Show is deduced from the lambda, and when stands between them
// with a default. So show<strBlockEvent>(...) is shown at all times, and show<strNumberEvent,
// WhileWarRuns>(...) only during the war.
template <class Event, When when = Always, class Show>
void show(Show) {
    on<Event>([](const Event &event) {
        // The stage is looked up when the event comes and not when the handler is registered,
        // since it comes and goes with battles. Without one the event is dropped, not kept for
        // later.
        CBattleStage *stage = CBattleStage::current();
        // IsWarStart() is asked at the moment of the event, and not at all for events that are
        // shown always.
        if (stage && (when == Always || front().IsWarStart()))
            Show{}(*stage, event);
    });
}

void registerRules() {
    // These two events serve as mere signals: nothing in them is read.
    on<strAutoReleaseEvent>([](auto &) { front().AutoReleaseOwn(); });
    on<strNextWaveEvent>([](auto &) { front().HandleNextWave(); });
    rule<strAddBuffEvent, &CWarFront::HandleAttackData>();
    rule<strPassiveSkillEvent, &CWarFront::HandlePassiveSkill>();
    rule<strDamageEvent, &CWarFront::HandleDamage>();
    rule<strDeathEvent, &CWarFront::HandleDeath>();
    rule<strHeroActionEvent, &CWarFront::HandleHeroAction>();
    rule<strMonsterActionEvent, &CWarFront::HandleMonsterAction>();
    rule<strSkillHitEvent, &CWarFront::HandleSkillHit>();
    rule<strManualReleaseEvent, &CWarFront::HandleManualRelease>();
}

void registerWhatIsShown() {
    show<strFighterEnterEvent>([](auto &stage, auto &event) {
        if (event.isReplacement)
            stage.ShowReplacementFighter(event);
        else
            stage.ShowFighter(event);
    });
    show<strRemoveFighterEvent>([](auto &stage, auto &event) { stage.ShowFighterDeath(event.position); });
    show<strMonsterDeathEvent>([](auto &stage, auto &event) { stage.ShowMonsterRemoval(event); });
    show<strCaptainChangeEvent>([](auto &stage, auto &event) { stage.ShowCaptainChange(event); });
    // Not bound to WhileWarRuns, so the stage hears of the end even if the war no longer counts as
    // started by then.
    show<strWarOverEvent>([](auto &stage, auto &) { stage.OnWarOver(); });

    show<strChantStartEvent>([](auto &stage, auto &event) { stage.ShowChantStart(event); });
    show<strChantPercentEvent>([](auto &stage, auto &event) { stage.SetChantPercent(event.position, event.percent); });
    show<strChantBreakEvent>([](auto &stage, auto &event) { stage.EndHeroChant(event.position); });
    show<strAttackEffectEvent>([](auto &stage, auto &event) { stage.QueueAttackEffect(event); });
    show<strReleaseShotEvent>([](auto &stage, auto &event) { stage.ShowTapAttack(event); });
    show<strReleaseFlashEvent>([](auto &stage, auto &event) { stage.ShowStrikeMark(event.position); });
    show<strHitEffectEvent>([](auto &stage, auto &event) { stage.ShowHitEffect(event); });
    show<strBlockEvent>([](auto &stage, auto &event) { stage.ShowBlockEffect(event.position); });
    show<strMaxSkillStateEvent>(
        [](auto &stage, auto &event) { stage.UpdateMaxSkillIcon(event.state, event.position, event.iconId); });
    show<strUltimateUnavailableEvent>(
        [](auto &stage, auto &event) { stage.SetUltimateIconEnabled(event.position, event.isIconEnabled); });
    // The count in the battle data is kept by the same handler as the picture, so both happen
    // together: a drop of 50 shows 50 and adds 50, and with no stage it does neither.
    show<strGoldDropEvent>([](auto &stage, auto &event) {
        stage.ShowGoldDrop(event.gold);
        CBattleLayerData::getInstance().addGoldDropNum(event.gold);
    });

    // From here on come numbers, icons and bars that follow the fight. They stop changing once
    // IsWarStart() is false, so late events don't alter what the stage shows.
    show<strNumberEvent, WhileWarRuns>([](auto &stage, auto &event) { stage.ShowDamageNumber(event); });
    show<strBuffIconEvent, WhileWarRuns>([](auto &stage, auto &event) { stage.ShowBuffEffect(event); });
    show<strHpPercentEvent, WhileWarRuns>(
        [](auto &stage, auto &event) { stage.SetHeroHpPercent(event.position, event.percent); });
    show<strEnergyPercentEvent, WhileWarRuns>(
        [](auto &stage, auto &event) { stage.SetHeroEnergyPercent(event.position, event.percent); });
    show<strShieldPercentEvent, WhileWarRuns>(
        [](auto &stage, auto &event) { stage.SetCaptainShieldPercent(event.position, event.percent); });
}

void registerWhatConcernsBoth() {
    // The skill takes effect first and in any case. Only the end of the chant on the screen
    // depends on a stage.
    on<strChantDoneEvent>([](const strChantDoneEvent &event) {
        front().HandleChantedSkill(event);
        if (CBattleStage *stage = CBattleStage::current())
            stage->EndHeroChant(event.attack.attacker);
    });
    // An event that isn't granted yet is a question for the rules. One that is granted goes to the
    // stage alone, which asks for the prompt; without a stage nothing happens.
    on<strUltimateReadyEvent>([](const strUltimateReadyEvent &event) {
        if (!event.isGranted)
            front().CheckUltimateReady(event.position);
        else if (CBattleStage *stage = CBattleStage::current())
            stage->RequestPrompt(event.position);
    });
    // The event always ends in one of two ways: the missile is shown, or the captain's ultimate is
    // dropped. The second branch is what keeps the war front from being left with an ultimate
    // whose missile can't be shown, either because there is no stage or because the war isn't
    // running.
    on<strMissileAttackEvent>([](const strMissileAttackEvent &event) {
        CBattleStage *stage = CBattleStage::current();
        if (stage && front().IsWarStart())
            stage->ShowMissileAttack(event);
        else
            front().DropCaptainUltimate();
    });
}

} // namespace

// Nobody asks for the minutes of an arena's war.
void RegisterBattleEventHandlers() {
    registerRules();
    registerWhatIsShown();
    registerWhatConcernsBoth();
}
