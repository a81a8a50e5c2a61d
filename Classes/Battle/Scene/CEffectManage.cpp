/*
 * Brings a battle's armatures into the shared reader, either at once or on the loading thread with
 * a callback at the end. An asynchronous load raises a count for each file that it asks for, and
 * each answer lowers it; the callback runs when the count reaches zero. Meanwhile a scheduled step
 * finishes loaded files a few at a time, so that frames stay short. The count and the callback
 * belong to the one instance, so overlapping loads share them and the callback waits for the files
 * of both.
 */
#include "Classes/Battle/Scene/CEffectManage.h"

#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "Classes/Game/NetDelayLayer.h"
#include "engine/director/CCDirector.h"
#include "engine/director/CCScheduler.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"
#include "platform/Clock.h"

#include <utility>

using namespace orvel2d;
using orvel2d::extension::CCArmatureDataManager;

namespace Dunmarrow::EffectManage {

static CCArmatureDataManager &armatures() {
    return *CCArmatureDataManager::sharedArmatureDataManager();
}

static std::string pathOf(const char *effectFile) {
    return std::string("json/texture/jntx2/") + effectFile;
}

CEffectManage &CEffectManage::getInstance() {
    static auto *const s_instance = new CEffectManage(); // never destroyed: the reader may hold it to the end
    return *s_instance;
}

void CEffectManage::loadAsync(const std::vector<int> &skillEffects, const std::vector<std::string> &armatureFiles,
                              std::function<void()> then) {
    m_then = std::move(then);
    // With two files that are not loaded yet, the count goes to 1, then 3, and the call at the end
    // of this method takes it to 2; the two answers bring it to 0. Without the extra one, a first
    // file that answers at once would end the load before the second is asked for.
    ++m_awaited; // for the asking itself: a file that is known already is answered at once
    for (const int effectId : skillEffects)
        loadSkillEffectAsync(effectId);
    for (const std::string &file : armatureFiles)
        loadArmatureAsync(file);
    // Runs in every frame until completeMore() finds no callback left. If the load ends within
    // this call, the first run just unschedules it.
    CCDirector::sharedDirector()->getScheduler()->scheduleSelector(schedule_selector(CEffectManage::completeMore), this,
                                                                   0, false);
    onArmatureLoaded(1);
}

void CEffectManage::loadSkillEffectAsync(int effectId) {
    // An unknown id returns before it is counted; otherwise the count would wait for an answer
    // that never comes.
    const SSkillEffectData *row = CGameDataManager::getInstance().GetSkillEffectByID(effectId);
    if (!row)
        return;
    ++m_awaited;
    armatures().addArmatureFileInfoAsyncWithPlist(pathOf(row->imageFile), pathOf(row->plistFile),
                                                  pathOf(row->armatureFile), this,
                                                  schedule_selector(CEffectManage::onArmatureLoaded));
}

void CEffectManage::loadArmatureAsync(const std::string &file) {
    ++m_awaited;
    armatures().addArmatureFileInfoAsync(file, this, schedule_selector(CEffectManage::onArmatureLoaded));
}

// On a slow machine all of them take longer than the overlay waits for an answer.
void CEffectManage::onArmatureLoaded(float) {
    if (m_then)
        ProlongNetDelayLayer();
    // The count goes down even after cancel(), so that it stays right for the next load. The
    // callback is taken out of the member before it runs, so it may itself start a new load
    // without losing the new callback.
    if (--m_awaited == 0 && m_then)
        std::exchange(m_then, nullptr)();
}

// A battle has more than fifty files: one in a frame would take a second.
void CEffectManage::completeMore(float) {
    constexpr std::int64_t kMicroseconds = 6000;
    const std::int64_t start = platform::Clock::now();
    // The time is checked only between files, so one big file may overrun the 6 ms. The callback
    // is tested again before each file, because the load may have ended or been cancelled since.
    while (m_then && platform::Clock::now() - start < kMicroseconds && armatures().completeNextFile()) {
    }
    if (!m_then)
        CCDirector::sharedDirector()->getScheduler()->unscheduleSelector(schedule_selector(CEffectManage::completeMore),
                                                                         this);
}

void CEffectManage::loadSkillEffect(int effectId) {
    if (const SSkillEffectData *row = CGameDataManager::getInstance().GetSkillEffectByID(effectId))
        armatures().addArmatureFileInfoWithPlist(pathOf(row->imageFile), pathOf(row->plistFile),
                                                 pathOf(row->armatureFile));
}

void CEffectManage::loadArmature(const std::string &file) {
    armatures().addArmatureFileInfo(file);
}

} // namespace Dunmarrow::EffectManage
