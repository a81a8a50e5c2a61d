/*
 * Holds the passing state of one battle and moves it on with each call of battleDataUpdate.
 * Attacks in the air are counted down through up to two delays and then handed to the rules as
 * skill hit events; the guide's pause and the delayed lists run on in the same call. Files loaded
 * for the battle are noted in lists without doubles, so that releasePreloadEffects knows what to
 * unload. resetBattleData clears it all for the next battle, except what the result still needs.
 */
#include "Classes/Battle/CBattleLayerData.h"

#include "Classes/Battle/CBattleStage.h"
#include "Classes/Battle/Rules/DelayedEvents.h"
#include "Classes/Common/GameLog.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/fit.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Data/Tables/EffectTable.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace Dunmarrow::Battle {

using orvel2d::extension::CCArmatureDataManager;

// The record starts in its second phase with no effect, so advance counts only flightTime and then
// reports the hit; ShowAttackEffect is not called for it.
strAttackEffectUIEvent strAttackEffectUIEvent::shot(int attacker, int target, float flightTime) {
    strAttackEffectUIEvent record{.attack = {.attacker = attacker, .action = CaptainShot}, .secondDelay = flightTime};
    record.attack.targets.add(target);
    return record;
}

std::string skillEffectFile(int effectId) {
    return formatString("json/texture/jntx2/jntx_a_%03d.ExportJson", effectId);
}

// Variants count from 0 but the files from 1: effect 7 with variant 0 gives jntx_a_007_1.
std::string buffEffectFile(int effectId, int variant) {
    return formatString("json/texture/jntx2/jntx_a_%03d_%d.ExportJson", effectId, variant + 1);
}

std::string fighterFigureFile(int figureId) {
    return formatString("json/texture/monster/b/m_b_%04d.ExportJson", figureId);
}

CBattleLayerData &CBattleLayerData::getInstance() {
    static CBattleLayerData s_data;
    return s_data;
}

ControlMode CBattleLayerData::getTapState() const {
    return IsFestivalChallengeBattle() ? AutoControl : m_controlMode;
}

// The sum is made in 64 bits, because two large ints would overflow before fit could look at the
// result.
void CBattleLayerData::addGoldDropNum(int gold) {
    m_gold = fit<int>(std::int64_t{m_gold} + gold);
}

// The list has 30 places, so a wave outside 0 to 29 is dropped here, and getDropBoxFlag answers 0
// for it.
void CBattleLayerData::setDropBoxFlagFromServer(int flag, int wave) {
    if (wave >= 0 && wave < std::ssize(m_dropBoxFlags))
        m_dropBoxFlags[wave] = flag;
}

int CBattleLayerData::getDropBoxFlag(int wave) const {
    return wave >= 0 && wave < std::ssize(m_dropBoxFlags) ? m_dropBoxFlags[wave] : 0;
}

void CBattleLayerData::updateGuideTime(float dt) {
    if (m_guideTime <= 0)
        return;
    // Cutting off at 0 makes the comparison below exact: with 0.01 left, a frame of 0.016 gives 0
    // and not -0.006. The next frame returns at the top, so one pause advances the guide once at
    // most.
    m_guideTime = std::max(m_guideTime - dt, 0.0f);
    if (m_guideTime == 0 && CBattleStage::current())
        CBattleStage::current()->AdvanceBattleGuide();
}

// The icons of the ultimates

int CBattleLayerData::pushBackMaxSkillIcon(int slot) {
    if (!isOwnPosition(slot)) {
        gameLog::assertion(__func__, 661);
        // The caller gets -1 both for a slot that isn't an own position and for one that is
        // already in the row.
        return -1;
    }
    if (hasMaxSkillIcon(slot))
        return -1;
    m_iconSlots.push_back(slot);
    return getMaxSkillIconCount() - 1;
}

int CBattleLayerData::removeMaxSkillIcon(int slot) {
    const auto icon = std::ranges::find(m_iconSlots, slot);
    if (icon == m_iconSlots.end())
        return -1;
    // The place is worked out before the erase, which makes the iterator invalid. Icons behind it
    // move up by one: when place 1 of three goes, the third icon has place 1.
    const int place = static_cast<int>(icon - m_iconSlots.begin());
    m_iconSlots.erase(icon);
    return place;
}

bool CBattleLayerData::hasMaxSkillIcon(int slot) const {
    return std::ranges::find(m_iconSlots, slot) != m_iconSlots.end();
}

int CBattleLayerData::getMaxSkillIconSlot(int place) const {
    return place >= 0 && place < getMaxSkillIconCount() ? m_iconSlots[place] : 0;
}

// Attacks in the air

void CBattleLayerData::removeAttackEffectUIEvent(int attacker) {
    // Records are added at the end, so this finds the attacker's oldest; any later ones of the
    // same attacker stay in the air.
    const auto first =
        std::ranges::find(m_attacks, attacker, [](const auto &record) { return record.attack.attacker; });
    if (first != m_attacks.end())
        m_attacks.erase(first);
}

// True when it hits.
static bool advance(strAttackEffectUIEvent &record, CBattleStage &stage, float dt) {
    float &delay = record.isFirstPhase ? record.firstDelay : record.secondDelay;
    delay -= dt;
    if (delay > 0)
        return false;
    // The first phase ends here. With an effect, the stage shows it and its answer becomes the
    // second delay: a first delay of 0.3 and an answer of 0.5 hit after about 0.8 seconds. Without
    // an effect the record hits now, after 0.3. A record already in its second phase has
    // isFirstPhase false and hits too.
    const bool isLaunched = std::exchange(record.isFirstPhase, false) && record.effectId != 0;
    if (isLaunched)
        record.secondDelay = stage.ShowAttackEffect(record);
    return !isLaunched;
}

void CBattleLayerData::updateAttackEffectUIEvents(float dt) {
    CBattleStage *stage = CBattleStage::current();
    // Without a stage nobody can show the flights, so they are dropped and raise no hits.
    if (!stage)
        return clearAttackEffectUIEvents();
    for (auto record = m_attacks.begin(); record != m_attacks.end();) {
        const bool hits = advance(*record, *stage, dt);
        // The hit is pushed before the erase, since it reads the record. Nothing called in this
        // loop may add to or remove from m_attacks, or the iterator would no longer be valid.
        if (hits)
            PushSkillHitEvent(record->attack, record->displayValue);
        record = hits ? m_attacks.erase(record) : record + 1;
    }
}

// The files of this battle

void CBattleLayerData::addPreloadId(PreloadList list, int id) {
    // hasPreloadId says yes to 0, so 0 never gets into a list and no file is asked for under it.
    if (!hasPreloadId(list, id))
        m_preloadIds[list].push_back(id);
}

bool CBattleLayerData::hasPreloadId(PreloadList list, int id) const {
    return id == 0 || std::ranges::find(m_preloadIds[list], id) != m_preloadIds[list].end();
}

void CBattleLayerData::addBuffEffect(int effectId, int variant) {
    const SBuffEffect effect{effectId, variant};
    if (std::ranges::find(m_buffEffects, effect) != m_buffEffects.end())
        return;
    m_buffEffects.push_back(effect);
    CCArmatureDataManager::sharedArmatureDataManager()->addArmatureFileInfo(buffEffectFile(effectId, variant));
}

static void releaseFile(const std::string &path) {
    CCArmatureDataManager::sharedArmatureDataManager()->removeArmatureFileInfo(path);
}

void CBattleLayerData::releasePreloadEffects() {
    constexpr int kIconPressed = 55, kIconGlow = 56, kTap = 57;
    // The exchange empties the list as it is read, so a second call does not release the same
    // figures again. The skill effects below work the same way.
    for (const int figure : std::exchange(m_preloadIds[Figures], {}))
        releaseFile(fighterFigureFile(figure));
    for (const int effect : std::exchange(m_preloadIds[SkillEffects], {}))
        releaseFile(skillEffectFile(effect));
    // This list is only read here and not emptied, which is why resetBattleData clears it after
    // the release and not before.
    for (const auto &[effect, variant] : m_buffEffects)
        releaseFile(buffEffectFile(effect, variant));
    if (g_nTableLoadState != TablesPending) // until then the loading thread has the table
        CGameDataManager::getInstance().GetEffectData().releaseEffects({kIconPressed, kIconGlow, kTap});
}

void CBattleLayerData::resetBattleData() {
    m_iconSlots.clear();
    m_guideTime = 0;
    m_dropBoxFlags = {};
    releasePreloadEffects();
    clearAttackEffectUIEvents();
    clearBuffEffects();
}

void battleDataUpdate(float dt) {
    CBattleLayerData &data = CBattleLayerData::getInstance();
    data.updateAttackEffectUIEvents(dt);
    data.updateGuideTime(dt);
    UpdateMoreTimeAtkList(dt);
    UpdateShadeEventList(dt);
}

} // namespace Dunmarrow::Battle
