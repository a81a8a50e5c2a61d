#pragma once

#include "Classes/UI/Shared/CShapeLayer.h"

namespace Dunmarrow {

struct SChapterBaseData;

enum MapKind { OrdinaryMap = 1, EliteMap = 2 };

// The map of the ordinary missions, or that of the elite ones: a page for each big chapter that the player has reached,
// on which its chapters stand as houses. It opens on his latest page, or on that of the battle he comes from.
class CLevelMapLayer : public CShapeLayer {
public:
    void onEnter() override;

protected:
    bool initMap(MapKind kind);

private:
    void fill() override;
    void turnTo(int page);
    int latestPage() const;
    void addChapter(const SChapterBaseData &chapter);
    void showPageDots();
    bool isStarRewardReady() const;
    void openStarRewards();

    MapKind m_kind = OrdinaryMap;
    int m_page = 1; // a big chapter's id
};

class COrdinaryLevelLayer : public CLevelMapLayer {
public:
    static COrdinaryLevelLayer *create() { return orvel2d::createObject<COrdinaryLevelLayer>(); }
    bool init() override { return initMap(OrdinaryMap); }
};

class CEliteLevelLayer : public CLevelMapLayer {
public:
    static CEliteLevelLayer *create() { return orvel2d::createObject<CEliteLevelLayer>(); }
    bool init() override { return initMap(EliteMap); }
};

} // namespace Dunmarrow
