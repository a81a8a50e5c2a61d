#pragma once

#include "Classes/Data/Player/CMyseriousTreasureUIData.h"
#include "Classes/Game/SingleInstance.h"
#include "Classes/UI/Shared/CListShape.h"
#include "Classes/UI/Shared/PendingRequest.h"

namespace Dunmarrow {

// The search of the selected treasure: the player fills its places and sends the heroes, follows their log, and
// harvests when the time is up. Until they are sent, only this screen knows who stands in the places.
class CMysteriousTreasureExploreLayer : public CListShape, public SingleInstance<CMysteriousTreasureExploreLayer> {
public:
    static CMysteriousTreasureExploreLayer *create() {
        return orvel2d::createObject<CMysteriousTreasureExploreLayer>();
    }
    bool init() override;
    void onEnter() override;

    bool isChosen(const Data::CHero &hero) const;
    void setSelectedHero(Data::CHero *hero); // for the place that was tapped
    // The player has the harvest already. Its box is free again, whichever is selected by now.
    static void onHarvested(std::uint8_t property);

private:
    void fill() override;
    void everySecond() override { fill(); }
    void showPlace(int place);
    void showTime();
    void showLog();
    Verb mainVerb();
    void chooseFor(int place);
    void send();

    orvel2d::ui::Widget *m_head = nullptr;
    std::array<Remembered<Data::CHero>, kTreasurePlaces> m_chosen;
    int m_place = 0; // that a hero is being chosen for
};

} // namespace Dunmarrow
