// The server agrees to a hero's training. Only the screen that has asked knows for whom, and at what price.

#include "Classes/Data/Player/Counting.h"
#include "Classes/Messages/Reader.h"
#include "Classes/UI/Heroes/CEvolutionLayer.h"
#include "Classes/UI/Heroes/CHeroListLayer.h"
#include "Classes/UI/Heroes/CTuPoLayer.h"

using namespace Dunmarrow;

static void Recv_NGH_HERO_EVOLUTION(Reader &) {
    if (CEvolutionLayer *page = CEvolutionLayer::instance())
        page->OnEvolutionSuccess();
}

static void Recv_NGH_HERO_SKILL_UP(Reader &) {
    countForTask(kSkillLevelTask);
    countForEvents(kSkillsRaised, 1);
    Data::CPlayer::getInstance().AddAchieveCount(1, kSkillsAchievement);
}

static void Recv_NGH_HERO_BREAKTHROUGH(Reader &reader) {
    const auto uniqueCode = reader.PopRef<std::uint64_t>();
    if (CTuPoLayer *page = CTuPoLayer::instance())
        page->OnBreakThroughSuccess(uniqueCode);
}

static void Recv_NGH_HERO_RAISE(Reader &reader) {
    const auto uniqueCode = reader.PopRef<std::uint64_t>();
    if (CHeroListLayer *list = CHeroListLayer::instance())
        list->ReceiveRaiseHeroFromServer(uniqueCode);
}

// What the client has applied by itself, and what it never asks for.
static constexpr MessageHandler kHandlers[] = {
    {kEvolveHero, Recv_NGH_HERO_EVOLUTION},
    {kRaiseSkill, Recv_NGH_HERO_SKILL_UP},
    {kBreakThrough, Recv_NGH_HERO_BREAKTHROUGH},
    {kRaiseHeroFromSouls, Recv_NGH_HERO_RAISE},
    {kEnhanceHero, ignore},
    {kPromoteHero, ignore},
    {{kEvolveHero.type, 0}, ignore},
    {{kEvolveHero.type, 5}, ignore},
    {{kEvolveHero.type, 6}, ignore},
};
static const MessageTable s_table(kHandlers);
