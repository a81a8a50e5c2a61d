#pragma once

#include "Classes/UI/Shared/ListRow.h"

namespace Dunmarrow {

namespace Data {
class CAllianceMember;
}

void showMember(orvel2d::ui::Widget *parent, const Data::CAllianceMember &member); // the kind `member` in it
void setOnlineStateText(orvel2d::ui::Label *label, int offlineSeconds);
void setButtonPictures(orvel2d::ui::Button *button, int number); // one of the hall's; pressed, it has the next

// A member in the hall, with the way to his popup or, for the player, out of the alliance; or an applicant, with the
// two answers.
class CCongressItemLayer : public ListRow {
public:
    static CCongressItemLayer *create() { return orvel2d::createObject<CCongressItemLayer>(); }
    bool init() override;

    void setAllianceMember(const Data::CAllianceMember &member);

private:
    void answer(bool approves) const;
    void act() const;

    std::uint64_t m_roleId = 0;
};

} // namespace Dunmarrow
