#pragma once

#include "Classes/UI/Shared/PendingRequest.h"
#include "Classes/UI/Shared/ShapeRows.h"

// How the events ask for their rewards. No answer says what it is about, and it may come when its screen has gone; so
// the claim that is on its way is kept here, and the answer's handler marks the model by it.

namespace Dunmarrow::Event {

inline PendingRequest<int> g_claim; // of a row, an id or a level, as each answer needs it

// The button of a row that is ready.
template <class... Fields>
Verb claimVerb(int subject, MessageName claim, Fields... fields) {
    return {.act = [=] { g_claim.send(subject, claim, fields...); }};
}

// For a reward that may go by the team's power, which only the client knows.
template <class Id>
Verb claimVerbWithPower(MessageName claim, Id id) {
    return {.act = [=] {
        Data::CPlayer::getInstance().SendHeroBattleValue(false);
        g_claim.send(id, claim, id);
    }};
}

inline ClaimState stateOf(bool isTaken, bool isDue, ClaimState otherwise) {
    return isTaken ? ClaimState::Taken : isDue ? ClaimState::Ready : otherwise;
}

template <class Rewards>
std::vector<SRewardItem> listOf(const Rewards &rewards) {
    return {std::begin(rewards), std::end(rewards)};
}

// The model has changed: every screen of the events that is open follows, and so do the home page's buttons.
void refreshEventScreens();
void refreshEventButtons(); // only those

} // namespace Dunmarrow::Event
