// Answers to the team's screen. It knows what it has asked for; without it they change nothing.

#include "Classes/Messages/Reader.h"
#include "Classes/UI/Team/CPartnerLayer.h"

using Dunmarrow::CPartnerLayer;

static void Recv_NGH_HERO_EQUIP_ENHANCE(Reader &reader) {
    if (CPartnerLayer *deck = CPartnerLayer::instance())
        deck->OnOneKeyEnhanceSuccess(reader);
}

static void Recv_NGE_EQUIP_BATCH(Reader &) {
    if (CPartnerLayer *deck = CPartnerLayer::instance())
        deck->OnBatchEquipSuccess();
}

static constexpr MessageHandler kHandlers[] = {
    {kPlaceHero, [](Reader &) {}},
    {kEnhanceWornEquips, Recv_NGH_HERO_EQUIP_ENHANCE},
    {kWearEquips, Recv_NGE_EQUIP_BATCH},
};
static const MessageTable s_table(kHandlers);
