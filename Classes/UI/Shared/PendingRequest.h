#pragma once

#include "Classes/Data/Player/CPlayer.h"
#include "Classes/Game/NetDelayLayer.h"

#include <optional>
#include <vector>

namespace Dunmarrow {

// A hero, piece or item of the player, remembered by its code. It can be sold, used up, replaced by its next form or
// go with the player while a popup or a request still speaks of it: then `find` gives null.
template <class Object>
class Remembered {
public:
    Remembered(const Object *object = nullptr) : m_code(object ? object->GetUniqueCode() : 0) {}

    std::uint64_t code() const { return m_code; }
    Object *find() const {
        const Data::CPlayer &player = Data::CPlayer::getInstance();
        if constexpr (std::same_as<Object, Data::CHero>)
            return player.GetHeroByUniqueCode(m_code);
        else if constexpr (std::same_as<Object, Data::CEquip>)
            return player.GetEquipByUniqueCode(m_code);
        else
            return player.GetItemByUniqueCode(m_code);
    }

private:
    std::uint64_t m_code;
};

// A late answer can take a thing out of the bag while a list still shows it, so lists only remember theirs.
template <class Object>
using BagList = std::vector<Remembered<Object>>;

// The bag orders upwards, and the player reads from the top.
template <class Object>
BagList<Object> bestFirst(const std::vector<Object *> &ascending) {
    return {ascending.rbegin(), ascending.rend()};
}

// No answer will come to what has been asked so far: it was refused, or the line was lost.
void giveUpPendingRequests();

class PendingRequestBase {
protected:
    bool isAwaited() const;
    bool isNotGivenUp() const;
    bool isJustGivenUp() const;
    void await();
    void answered(bool wasAsked) const;

private:
    unsigned m_round = 0;
};

// A request whose answer doesn't say what it was about. The wait overlay gives up after a while, and the player may
// choose something else before the answer comes; so the request keeps its subject, as numbers and Remembered objects,
// and no second one leaves until the first is answered, refused or lost with the line.
//
//     PendingRequest<Remembered<Data::CHero>> m_evolution;
//
//     m_evolution.send(hero, kEvolveHero, hero->GetUniqueCode());
//
//     void CEvolutionLayer::OnEvolutionSuccess() {
//         if (Data::CHero *hero = m_evolution.take().value_or(nullptr).find())
//             hero->SetEvoLvl(hero->GetEvoLvl() + 1);
//     }
//
// A request without an answer needs none of this: its result is applied `if (SendRequest(...))`.
template <class Subject>
class PendingRequest : PendingRequestBase {
public:
    // Sends it and shows the wait overlay. False when nothing has left.
    template <class... Fields>
    bool send(Subject subject, const Fields &...request) {
        if (isWaiting()) {
            AddNetDelayLayer(true);
            return false;
        }
        if (!SendRequest(request...))
            return false;
        m_subject = std::move(subject);
        await();
        return true;
    }

    bool isWaiting() const { return m_subject && isAwaited(); } // for an answer that may also come unasked

    bool isOpen() const { return m_subject && isNotGivenUp(); } // also when the line is gone

    // The answer is here, and the overlay goes. Empty, with a line in the log, when nothing was asked.
    std::optional<Subject> take() {
        answered(m_subject.has_value());
        return std::exchange(m_subject, std::nullopt);
    }

    // When the line is back (onLineBack): what was still awaited on the old one. Only the player's new record can
    // show whether the server has done it.
    std::optional<Subject> takeLost() {
        return isJustGivenUp() ? std::exchange(m_subject, std::nullopt) : std::nullopt;
    }

private:
    std::optional<Subject> m_subject; // also behind a refusal, which may have been that of another request
};

} // namespace Dunmarrow
