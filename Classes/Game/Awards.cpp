/*
 * Takes the awards out of a server message and gives them to the player one by one. Both readers
 * go through give, which notes for each award whether it was a hero already owned. ReadAwardItems
 * also tells the observers, while ReadShowRaiseHeroes leaves the showing to its caller.
 */
#include "Classes/Game/Awards.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/NetDelayLayer.h"

using namespace Dunmarrow::Data;
using namespace Dunmarrow::GameNet;
using Dunmarrow::Net::_SNetPacket;

void AddOneItemAward(const SSAwardItem &award) {
    CPlayer &player = CPlayer::getInstance();
    switch (award.kind) {
    case AwardHero:
        player.AddHeroAward(award.id, award.uniqueCode);
        break;
    case AwardItem:
        player.AddItemAward(award.id, award.uniqueCode, award.count);
        break;
    case AwardEquip: {
        const SSCEquip equip{award.id, award.uniqueCode};
        player.AddEquip(CEquip::CreateEquip(&equip));
        break;
    }
    case AwardHeroDebris:
    case AwardEquipDebris:
        CDebrisItem::CreateOrAddDebris(award);
        break;
    case AwardBattleValue:
        player.AddBattleValue(award.count);
        break;
    case AwardExp:
        player.AddExp(award.count);
        break;
    case AwardHonour:
        player.AddHonor(award.count);
        break;
    case AwardReputation:
        player.AddReputation(award.count);
        break;
    case AwardDonatePts:
        player.AddDonatePts(award.count);
        break;
    // Adding them here too would count them twice.
    case AwardGold: // the server tells their new sums by itself
    case AwardDiamonds:
        break;
    default:
        logAssert();
    }
}

// Whether the hero is owned is asked before it is given.
static SShowRaiseHero give(const SSAwardItem &award) {
    // Afterwards the answer would be yes for a new hero as well.
    const bool isOwned = award.kind == AwardHero && CPlayer::getInstance().IsTheHeroExistById(award.id);
    AddOneItemAward(award);
    return {award, isOwned};
}

// Reading and giving are one step, so the same part of a message must not be read twice. What the
// list held before is dropped.
void ReadShowRaiseHeroes(_SNetPacket::Iterator &reader, std::vector<SShowRaiseHero> &awards) {
    awards.clear();
    reader.PopList<std::uint8_t, SSAwardItem>([&](const SSAwardItem &award) { awards.push_back(give(award)); });
}

void ReadAwardItems(_SNetPacket::Iterator &reader, bool show) {
    RemoveNetDelayLayer();
    std::vector<SShowRaiseHero> awards;
    ReadShowRaiseHeroes(reader, awards);
    // Everything has been given by now; this only shortens the list for the observers. With `show`
    // they are told even when no hero is left in it.
    std::erase_if(awards, [](const SShowRaiseHero &award) { return award.kind != AwardHero; });
    if (show)
        CPlayerObserver::tell(&CPlayerObserver::onHeroesAwarded, awards);
}
