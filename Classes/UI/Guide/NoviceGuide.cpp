/*
 * Moves the guide from step to step and keeps its overlay in line with that. g_GuideId is the
 * step, g_bGuideStepShown says that it waits for the player, and s_called is the row that the
 * overlay shows as soon as its control can be pressed. showNoviceGuide starts a step,
 * checkNoviceGuideClick ends it and either calls the next one or rests until a screen asks again.
 * updateOverlay runs as a frame routine, and also straight from call, and is what lays the overlay
 * on the scene or takes it off.
 */
#include "Classes/UI/Guide/NoviceGuide.h"

#include "Classes/Common/PlatformConfig.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Data/Player/Counting.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/GuideSteps.h"
#include "Classes/Data/Tables/GuideTables.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/FrameRoutine.h"
#include "Classes/Game/RewardIcons.h"
#include "Classes/Game/SignOutReset.h"
#include "Classes/NetWork/GameNetManager.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Guide/CGrayBackground.h"

using namespace Dunmarrow;
using Data::CPlayer;

static const SFreshmanGuide *s_called = nullptr; // the step to show, whenever its control can be pressed
static const SFreshmanGuide *s_tapped = nullptr; // the step whose control was tapped in this frame
// Where the guide stood when the star reward steps interrupted it, and where it returns after
// them.
static int s_stepBeforeStarReward = 0;

static const SignOutReset s_reset([] {
    g_bGuideStepShown = false;
    s_called = s_tapped = nullptr;
});

static const SFreshmanGuide *rowOf(int step) {
    return CGameDataManager::getInstance().GetGuideInfoData(std::uint16_t(step));
}

// The overlay

static CGrayBackground *overlay() {
    if (CGrayBackground::instance())
        return CGrayBackground::instance();
    auto *made = orvel2d::createObject<CGrayBackground>();
    if (!made)
        return nullptr;
    made->onWordsTapped = checkNoviceGuideClick;
    // Only notes the tap. The control's own handler, which comes later, decides whether the guide
    // goes on.
    made->onControlTapped = [] { s_tapped = s_called; };
    KeepSharedLayer(made);
    return made;
}

static void updateOverlay(float dt) {
    // If the handler went on, call has cleared s_tapped and this finds nothing to drop. If the
    // press was refused, the tapped step is still the called one and is dropped here until a
    // screen calls it again. A step that no longer matches g_GuideId goes as well.
    if (std::exchange(s_tapped, nullptr) == s_called || (s_called && (s_called->id != g_GuideId || !g_bGuideStepShown)))
        s_called = nullptr;
    orvel2d::CCNode *control = s_called ? findGuideTarget(s_called->target) : nullptr;
    // A target of 0 means words alone, which need no control; any other step waits unseen until
    // its control is found.
    if (s_called && (control || s_called->target == 0) && overlay()) {
        if (!isNoviceGuideShown())
            Game::CRootScene::getInstance()->Add1stNodeChild(overlay());
        overlay()->show(*s_called, control ? std::optional(guideTargetBox(control)) : std::nullopt, dt);
        // An aside that has had its time goes on as if it had been tapped.
        if (overlay()->isOver())
            checkNoviceGuideClick();
    } else if (isNoviceGuideShown()) {
        overlay()->removeFromParentAndCleanup(false);
    }
}

static const FrameTicker s_ticker(FrameStep::noviceGuide, updateOverlay);

static void call(const SFreshmanGuide *step) {
    s_called = step;
    s_tapped = nullptr;
    // Applied at once, so that the overlay doesn't lag a frame behind the step; the 0 adds nothing
    // to the step's age.
    updateOverlay(0);
}

bool isNoviceGuideShown() {
    return CGrayBackground::isOpen();
}

void hideNoviceGuide() {
    call(nullptr);
}

void setGuidePointerVisible(bool isVisible) {
    if (CGrayBackground *shown = CGrayBackground::instance())
        shown->setPointerVisible(isVisible);
}

// Where it stands

static bool isAtTrigger(std::initializer_list<int> triggers) {
    // Doesn't ask FreshmanStatus. isGuideTriggerIn does so first, and nextGuideStepIfTriggerIn
    // leaves it to showNoviceGuide.
    const SFreshmanGuide *step = rowOf(g_GuideId);
    return step && isValueInList(step->trigger, triggers);
}

static bool isStarRewardStep(int step) {
    return step >= kFirstStarRewardStep && step <= kLastStarRewardStep;
}

bool isGuideStep(int step) {
    return isGuideStepIn({step});
}

bool isGuideStepIn(std::initializer_list<int> steps) {
    return FreshmanStatus != 0 && isValueInList(g_GuideId, steps);
}

bool isGuideTriggerIn(std::initializer_list<int> triggers) {
    return FreshmanStatus != 0 && isAtTrigger(triggers);
}

// Going on

static void restAt(int step) {
    g_GuideId = std::uint16_t(step);
    // With the flag off, the next showNoviceGuide takes the step after this one.
    g_bGuideStepShown = false;
    hideNoviceGuide();
}

void showNoviceGuide(const SFreshmanGuide &step) {
    // The row is kept by pointer and must last. g_GuideId and g_bGuideStepShown must already stand
    // for this step, or updateOverlay drops it straight away.
    if (FreshmanStatus != 0)
        call(&step);
}

// What the lessons teach that wait for a level. Meanwhile the player may find it out by himself.

template <AchievementKind kind>
static bool hasAchieved() {
    return CPlayer::getInstance().GetAchieveProgress(kind, 1) > 0;
}

static bool hasTakenPresent() {
    const CPlayer &player = CPlayer::getInstance();
    return player.GetSignIndx() > 0 || player.GetLoginAwardIndx() > 0 || player.GetStateFlag(CPlayer::SignedInToday) ||
           player.GetStateFlag(CPlayer::LoginAwardTaken);
}

static bool hasFriend() {
    return CPlayer::getInstance().GetFriendNum() > 0;
}

struct Lesson {
    int restsAt; // it begins with the step after it
    bool (*isLearnt)();
};
static constexpr Lesson kLessons[] = {
    {kSkillsLessonStep, hasAchieved<kSkillsAchievement>},
    {kEventsLessonStep, hasTakenPresent},
    {kEvolutionLessonStep, hasAchieved<kEvolvedHeroesAchievement>},
    {kFriendsLessonStep, hasFriend},
    {kArenaLessonStep, hasAchieved<kArenaAchievement>},
    {kRefiningLessonStep, hasAchieved<kRefinedPiecesAchievement>},
    {kPromotionLessonStep, hasAchieved<kPromotedHeroesAchievement>},
};

// Also one that has been called, but waits for the page where it begins.
static void passWhatIsLearnt() {
    for (const Lesson &lesson : kLessons) {
        const SFreshmanGuide *first = rowOf(lesson.restsAt + 1);
        // Asks for the resting step or the first one only, so a lesson that is further on runs to
        // its end. g_GuideId is read anew for each lesson: if nextStep is where a later one in the
        // table rests, that one can be passed in the same run.
        if (first && isValueInList(g_GuideId, {lesson.restsAt, first->id}) && lesson.isLearnt())
            restAt(first->nextStep);
    }
}

void showNoviceGuide() {
    passWhatIsLearnt();
    // Resting at 20, it looks up 21; if 20 is already waiting for the player, it shows 20 again.
    const SFreshmanGuide *step = FreshmanStatus != 0 ? rowOf(g_bGuideStepShown ? g_GuideId : g_GuideId + 1) : nullptr;
    // Nothing has been changed yet, so a step above the player's level leaves the guide resting
    // where it was, to be tried again later.
    if (!step || step->level > CPlayer::getInstance().GetLevel())
        return;
    g_GuideId = std::uint16_t(step->id);
    g_bGuideStepShown = true;
    call(step);
}

void checkNoviceGuideClick() {
    const SFreshmanGuide *done = g_bGuideStepShown ? rowOf(g_GuideId) : nullptr;
    if (!done)
        return;
    // Returns before the save below, as the server was never told of the star reward steps.
    if (done->id == kLastStarRewardStep)
        return restAt(s_stepBeforeStarReward);
    const SFreshmanGuide *next = rowOf(done->id + 1);
    if (!next || next->silent) {
        // A silent row is not shown; the guide rests on it. Where no row follows, the finished one
        // names the place to rest.
        restAt(next ? next->id : done->nextStep);
    } else {
        g_GuideId = std::uint16_t(next->id);
        // A step that waits becomes the current one without being shown. The flag stays on, so the
        // next showNoviceGuide shows this very step and not the one after it.
        call(next->waits ? nullptr : next);
    }
    saveGuideIdToServer(g_GuideId);
}

void nextGuideStepIf(int step) {
    nextGuideStepIfIn({step});
}

void nextGuideStepIfIn(std::initializer_list<int> steps) {
    if (isValueInList(g_GuideId, steps))
        showNoviceGuide();
}

void nextGuideStepIfTriggerIn(std::initializer_list<int> triggers) {
    if (isAtTrigger(triggers))
        showNoviceGuide();
}

void replaceGuideStep(int from, int to) {
    // Only the number changes. If the old step was on the screen, updateOverlay takes it off, and
    // the next showNoviceGuide starts from the new number.
    if (g_GuideId == from)
        g_GuideId = static_cast<std::uint16_t>(to);
}

void checkNoviceGuideClickAt(int step) {
    if (isGuideStep(step))
        checkNoviceGuideClick();
}

void checkNoviceGuideClickAtTrigger(int trigger) {
    if (isGuideTriggerIn({trigger}))
        checkNoviceGuideClick();
}

int tryShowNoviceGuide() {
    // Comes before the flag is read, because passing a learnt lesson can switch it off. The 1 is
    // returned even if showNoviceGuide then finds no step for this level.
    passWhatIsLearnt();
    if (g_bGuideStepShown)
        return 0;
    showNoviceGuide();
    return 1;
}

void saveGuideIdToServer(int step) {
    if (!isStarRewardStep(step))
        SendRequest(kSaveGuideStep, static_cast<std::uint16_t>(step));
}

static bool isRestingStep(int step) {
    const SFreshmanGuide *row = rowOf(step);
    // A resting step is silent and names itself as the next, so resting there again changes
    // nothing.
    return row && row->silent && row->nextStep == step;
}

// A group's first step is held at home. Where a group would begin again, its step waits instead, or a press that is
// always refused would shut the home page.
void dropUnfinishedGuideGroup() {
    const SFreshmanGuide *step = rowOf(g_GuideId);
    if (!step || isStarRewardStep(step->id))
        return;
    // With 30 a resting step, 31 is the first of its group and stays. At 33 with nextStep 40 the
    // rest is dropped and the guide rests at 40. Were nextStep 30, the group would begin again, so
    // 33 stays.
    if (step->silent || (!isRestingStep(step->id - 1) && step->nextStep > step->id))
        restAt(step->nextStep);
}

// What a level opens

bool areFirstLessonsOver() {
    return FreshmanStatus == 0 || g_GuideId >= kSkillsLessonStep;
}

std::array<LevelLesson, 4> levelLessons() {
    return {{{kEvolutionLessonStep, LevelFunctionLimit.Open_HeroEvo},
             {kFriendsLessonStep, LevelFunctionLimit.Open_Friend},
             {kRefiningLessonStep, LevelFunctionLimit.Open_EquipRefine},
             {kPromotionLessonStep, LevelFunctionLimit.Open_HeroShenGe}}};
}

bool beginLessonOfLevel(int level) {
    const auto lessons = levelLessons();
    const auto lesson = std::ranges::find(lessons, level, &LevelLesson::level);
    if (lesson == lessons.end() || FreshmanStatus == 0 || g_GuideId == kNoMoreLessonsStep)
        return false;
    nextGuideStepIf(lesson->step);
    // True says that the level has a lesson, even if the guide stands elsewhere and nothing has
    // been shown.
    return true;
}

// The first star reward

void offerStarRewardGuide() {
    if (FreshmanStatus == 0 || g_bGuideStepShown || isStarRewardStep(g_GuideId) ||
        CPlayer::getInstance().GetStateFlag(CPlayer::ChapterMapGuided))
        return;
    // The flag is off at this point, so showNoviceGuide begins with the row after
    // kFirstStarRewardStep.
    s_stepBeforeStarReward = std::exchange(g_GuideId, kFirstStarRewardStep);
    showNoviceGuide();
}

void onStarRewardTaken() {
    CPlayer &player = CPlayer::getInstance();
    // The flag is set here as well as reported, so the server hears of it once and
    // offerStarRewardGuide stops offering.
    if (!player.GetStateFlag(CPlayer::ChapterMapGuided)) {
        player.SetStateFlag(CPlayer::ChapterMapGuided, true);
        SendRequest(kGuideFinished);
    }
    nextGuideStepIf(kStarRewardTakenStep);
}

void endStarRewardGuide() {
    // If the last step is on the screen, this already goes back to the earlier step, and the check
    // below finds nothing to do. From any other star reward step the guide is taken back here.
    checkNoviceGuideClickAt(kLastStarRewardStep);
    if (isStarRewardStep(g_GuideId))
        restAt(s_stepBeforeStarReward);
}
