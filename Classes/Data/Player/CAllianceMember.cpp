/*
 * Wraps a server record of an alliance member in a bag object. Applicants are turned into member
 * records first, so both kinds take the same way through CreateMember, and only the flag tells
 * them apart.
 */
#include "Classes/Data/Player/CAllianceMember.h"

#include "Classes/Data/Player/heroSummaries.h"

#include <iterator>

namespace Dunmarrow::Data {

std::unique_ptr<CAllianceMember> CAllianceMember::CreateMember(const GameNet::SSAllianceMemberData *record) {
    if (!record)
        return nullptr;
    std::unique_ptr<CAllianceMember> member(new CAllianceMember);
    member->SetUniqueCode(record->roleId);
    member->SetMemberData(record);
    return member;
}

std::unique_ptr<CAllianceMember> CAllianceMember::CreateApplicant(const GameNet::SSAllianceApplicantData *record) {
    if (!record)
        return nullptr;
    const GameNet::SSAllianceMemberData asMember{*record};
    auto applicant = CreateMember(&asMember);
    applicant->SetcApplicantFlag(true);
    return applicant;
}

void CAllianceMember::SetMemberData(const GameNet::SSAllianceMemberData *record) {
    if (!record)
        return;
    m_record = *record;
    *std::rbegin(m_record.name) = '\0';
}

int CAllianceMember::GetMemberBattleVal() const {
    return battleValueOf(m_record.heroes);
}

std::int64_t CAllianceMember::GetMemberSortKey() const {
    // Positions 1, 2 and 3 give ranks 3, 2 and 1, and 0 gives 0. One rank weighs 16777216, which
    // donations and battle value together must stay below to keep the ranks apart.
    const int rank = m_record.position != 0 ? 4 - m_record.position : 0;
    return rank * std::int64_t{0x1000000} + m_record.donateValue + GetMemberBattleVal();
}

} // namespace Dunmarrow::Data
