#pragma once

#include "Classes/Common/GameLog.h"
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

// A request whose answer doesn't say what it was about. The wait overlay gives up after a while, and the player may
// choose something else before the answer comes; so the request keeps its subject, as numbers and Remembered objects,
// and no other leaves until the first is answered, refused or lost with the line.
//
//     PendingRequest<Remembered<Data::CHero>> m_evolution;
//
//     m_evolution.send(hero, kEvolveHero, hero->GetUniqueCode());
//
//     void CEvolutionLayer::OnEvolutionSuccess() {
//         if (Data::CHero *hero = m_evolution.take().value_or(nullptr).find())
//             hero->SetEvoLvl(hero->GetEvoLvl() + 1);
//     }
template <class Subject>
class PendingRequest {
public:
    // Sends it and shows the wait overlay. False when nothing has left.
    template <class... Fields>
    bool send(Subject subject, const Fields &...request) {
        if (m_subject && isAwaited(m_request)) {
            waitAgain(m_request);
            return false;
        }
        m_request = sendAndWait(writeRequest(request...));
        if (m_request != 0)
            m_subject = std::move(subject);
        return m_request != 0;
    }

    // Neither answered nor over; also when the line is lost.
    bool isOpen() const { return m_subject && g_pGameNetManager->openRequests().isOpen(m_request); }
    bool hasSubject() const { return m_subject.has_value(); } // for an answer that may also come unasked

    // The answer is here, and the overlay goes. Empty, with a line in the log, when nothing was asked.
    std::optional<Subject> take() {
        RemoveNetDelayLayer();
        if (!m_subject)
            logAssertInfo("an answer follows its request");
        return std::exchange(m_subject, std::nullopt);
    }

    // When the line is back (onLineBack): what was still awaited on the old one. Only the player's new record can
    // show whether the server has done it.
    std::optional<Subject> takeLost() {
        return g_pGameNetManager->openRequests().isLost(m_request) ? std::exchange(m_subject, std::nullopt)
                                                                   : std::nullopt;
    }

private:
    std::optional<Subject> m_subject; // also behind a refusal, which may have been that of another request
    OpenRequests::Number m_request = 0;
};

} // namespace Dunmarrow
