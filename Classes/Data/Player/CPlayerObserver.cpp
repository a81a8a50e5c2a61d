/*
 * Keeps the list of living observers that tell() walks by index; one that ends leaves a null there
 * until no telling runs.
 */
#include "Classes/Data/Player/CPlayerObserver.h"

#include <algorithm>

namespace Dunmarrow::Data {

static int s_tellings = 0;

std::vector<CPlayerObserver *> &CPlayerObserver::observers() {
    static std::vector<CPlayerObserver *> s_observers; // the first observer makes it, so it outlives them all
    return s_observers;
}

CPlayerObserver::CPlayerObserver() {
    observers().push_back(this);
}

CPlayerObserver::~CPlayerObserver() {
    std::ranges::replace(observers(), this, nullptr);
    const Telling clearsGaps;
}

CPlayerObserver::Telling::Telling() {
    ++s_tellings;
}

CPlayerObserver::Telling::~Telling() {
    // A tell() inside another must not erase, or the outer loop's index would skip an observer.
    if (--s_tellings == 0)
        std::erase(observers(), nullptr);
}

} // namespace Dunmarrow::Data
