#pragma once

#include "Classes/Game/CGameBaseLayer.h"
#include "Classes/NetWork/PlayerRecords.h"

// What several screens of the alliances show alike.

namespace Dunmarrow {

struct SAllianceLvlData;

inline constexpr int kEmblems = 20, kUsualEmblem = 16; // they count from 1
enum JoinMode : std::uint8_t { JoinAtOnce = 1, JoinByApplication };

const GameNet::SSAllianceData &ownAlliance();
const SAllianceLvlData *ownAllianceLevel(); // null, with a line in the log, for a level that the table lacks

void showEmblem(orvel2d::ui::ImageView *image, int emblem); // the usual one for a number that is none
void showAllianceExperience(orvel2d::ui::Widget *gauge, orvel2d::ui::Label *label, const SAllianceLvlData &level);
void showNotice(orvel2d::ui::Label *label);
std::string membersText(const SAllianceLvlData &level); // "5/26"

// The base of the alliances' interfaces. It has the bars while it is shown, and its popups go when it leaves, for the
// player can be thrown out at any moment.
class CAlliancePage : public CGameBaseLayer {
public:
    void onEnter() override;
    void onExit() override;

protected:
    enum Bars { NoBars, BottomBar, BottomBarAndMoney };
    [[nodiscard]] bool initPage(const char *layout, Bars bars);

private:
    Bars m_bars = NoBars;
};

} // namespace Dunmarrow
