#pragma once

#include "Classes/Data/Player/CGameObject.h"
#include "Classes/NetWork/PlayerRecords.h"

#include <cstdint>
#include <memory>

namespace Dunmarrow {

enum EGuildPosition : std::uint8_t { GuildLeader = 1, GuildViceLeader, GuildMember };

namespace Data {

// A member of the player's alliance, the player among them, or one who asks to join it.
class CAllianceMember : public CGameObject {
public:
    // Null for null.
    static std::unique_ptr<CAllianceMember> CreateMember(const GameNet::SSAllianceMemberData *record);
    static std::unique_ptr<CAllianceMember> CreateApplicant(const GameNet::SSAllianceApplicantData *record);
    void SetMemberData(const GameNet::SSAllianceMemberData *record);
    const GameNet::SSAllianceMemberData *GetMemberData() const { return &m_record; }

    void SetcApplicantFlag(bool isApplicant) { m_isApplicant = isApplicant; }
    bool GetcApplicantFlag() const { return m_isApplicant; }
    void SetAllianceMemberPosition(EGuildPosition position) { m_record.position = position; }
    void SetDonateVal(int value) { m_record.donateValue = value; }
    bool IsTheMembeTop() const { return m_record.position == GuildLeader || m_record.position == GuildViceLeader; }

    int GetMemberBattleVal() const;
    std::int64_t GetMemberSortKey() const; // members before their leaders, the weaker first

private:
    CAllianceMember() : CGameObject(AllianceMemberObject) {}

    GameNet::SSAllianceMemberData m_record{};
    bool m_isApplicant = false;
};

} // namespace Data
} // namespace Dunmarrow
