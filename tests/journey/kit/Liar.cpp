#include "tests/journey/kit/Liar.h"

#include "Classes/Data/Player/MissionProgress.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Game/CInterfaceLayer.h"
#include "Classes/NetWork/ServerConnections.h"
#include "Classes/NetWork/findHandler.h"
#include "standin/Server.h"
#include "tests/journey/kit/Battles.h"
#include "tests/support/ReceivedPacket.h"

namespace {

constexpr std::size_t kLongestMessage = 4096;

// Bytes of no meaning. Small numbers get past a handler's first checks and the largest overflow, so both come often.
std::string noise(std::size_t length, Dice &dice) {
    constexpr unsigned char kEdges[] = {0, 0x7f, 0x80, 0xff, 0xff};
    const int kind = dice.below(4);
    std::string bytes(length, '\0');
    for (char &byte : bytes)
        byte = char(kind == 0   ? dice.below(256)
                    : kind == 1 ? dice.among(kEdges)
                    : kind == 2 ? dice.below(4)
                                : dice.oneIn(3) * dice.below(20));
    return bytes;
}

// A true message with a few places overwritten: the rest still names heroes, items and rows that exist.
std::string garble(std::string payload, Dice &dice) {
    constexpr std::size_t kLongestField = 8;
    for (int left = payload.empty() ? 0 : 1 + dice.below(1 + payload.size() / 32); left > 0; --left) {
        const std::size_t at = dice.below(payload.size());
        const std::size_t length = std::min<std::size_t>(1 + dice.below(kLongestField), payload.size() - at);
        payload.replace(at, length, noise(length, dice));
    }
    return payload;
}

bool runsOut(MessageName name, std::string_view payload) {
    ReceivedPacket packet(name.type, name.id, payload);
    Dunmarrow::Net::_SNetPacket::Iterator reader(packet);
    try {
        findHandler(name)(reader);
        return false;
    } catch (const Dunmarrow::Net::PacketEndException &) {
        return true;
    }
}

std::string nameOf(int type, int id) {
    return std::to_string(type) + "/" + std::to_string(id);
}

} // namespace

Liar::Liar(Traveller &traveller, unsigned seed, Manner manner)
    : m_traveller(traveller), m_dice(seed), m_manner(manner), m_serverId(g_nGameServerId) {
    for (int number = 0; number <= UINT16_MAX; ++number)
        if (const MessageName name{std::uint8_t(number >> 8), std::uint8_t(number)}; findHandler(name))
            m_handled.push_back(name);
    EXPECT_FALSE(m_handled.empty());
    traveller.forgives("");
    setenv("PATH", "/nowhere", 1); // some answers send the player to a web page: no browser must be found
    traveller.server().onAnswer = [this](standin::Message &answer) { overhears(answer); };
}

Liar::~Liar() {
    m_traveller.server().onAnswer = nullptr;
}

void Liar::overhears(standin::Message &answer) {
    constexpr int kAnswersForALie = 3, kLiesForACut = 4;
    std::string &payload = answer.payload;
    m_heard[{answer.type, answer.id}] = payload;
    m_said.push_back(answer);
    if (!damagesAnswers || !m_dice.oneIn(kAnswersForALie))
        return;
    m_traveller.note("is lied to in " + nameOf(answer.type, answer.id));
    payload =
        m_dice.oneIn(kLiesForACut) ? payload.substr(0, m_dice.below(payload.size() + 1)) : garble(payload, m_dice);
}

void Liar::tells(MessageName name) {
    constexpr std::size_t kShortMessage = 64;
    m_traveller.note("is told a tale in " + nameOf(name.type, name.id));
    const std::string &heard = m_heard[{name.type, name.id}];
    const std::string bytes = !heard.empty() && m_dice.oneIn(2)
                                  ? garble(heard, m_dice)
                                  : noise(m_dice.oneIn(3) ? m_dice.below(kShortMessage) : kLongestMessage, m_dice);
    g_pGameNetManager->Dispatch(ReceivedPacket(name.type, name.id, bytes));
}

void Liar::speaks() {
    if (m_manner == Repeats)
        repeats();
    else
        tells(m_dice.among(m_handled));
}

// All in one frame: what belongs to a page comes while that is being left.
void Liar::repeats() {
    constexpr int kMostSayings = 6, kLongestSpeech = 12;
    for (int sayings = 1 + m_dice.below(kMostSayings); sayings > 0 && !m_said.empty(); --sayings) {
        const std::size_t first = m_dice.below(m_said.size());
        const std::size_t count = m_dice.oneIn(4) ? 1 + m_dice.below(kLongestSpeech) : 1;
        for (int times = m_dice.oneIn(3) ? 2 : 1; times > 0; --times)
            for (std::size_t i = first; i < std::min(first + count, m_said.size()); ++i) {
                const auto &[type, id, payload] = m_said[i];
                m_traveller.note("hears again " + nameOf(type, id));
                g_pGameNetManager->Dispatch(ReceivedPacket(std::uint8_t(type), std::uint8_t(id), payload));
            }
    }
}

Script Liar::repeatsFor(int frames) {
    for (; frames > 0 && g_bInGame; --frames) {
        repeats();
        co_await m_traveller.frames(1);
    }
    co_await makesAmends();
}

Script Liar::repeatsOnEveryPage() {
    constexpr int kFrames = 12;
    for (int page = LoginInterface + 1; page < kInterfaceCount; ++page) {
        if (!canComeBackTo(page))
            continue;
        OpenInterface(page);
        co_await m_traveller.frames(2);
        co_await repeatsFor(kFrames);
    }
    co_await entersMission(m_traveller, kFirstMission);
    co_await repeatsFor(kFrames);
}

// One of zeros and one of ones stand beside the true message, if that was heard at all: in the second every list has an
// entry. A handler gets ever more of each, until it no longer runs out.
Script Liar::feeds(MessageName name) {
    constexpr int kFrames = 2, kTalesInAFrame = 6;
    const auto [type, id] = name;
    m_traveller.note("is told every beginning of " + nameOf(type, id));
    for (const std::string &whole :
         {m_heard[{type, id}], std::string(kLongestMessage, 0), std::string(kLongestMessage, 1)}) {
        for (std::size_t length = 0; length <= whole.size(); ++length)
            if (!runsOut(name, std::string_view(whole).substr(0, length)))
                break;
    }
    for (int frame = 0; frame < kFrames; ++frame) {
        for (int tale = 0; tale < kTalesInAFrame; ++tale)
            tells(name);
        co_await m_traveller.frames(1);
    }
}

Script Liar::feedsEveryHandler() {
    constexpr int kHandlersOfASession = 25;
    int fed = 0;
    for (const MessageName name : m_handled) {
        if (fed++ % kHandlersOfASession == 0)
            co_await makesAmends();
        co_await feeds(name);
    }
    co_await makesAmends();
}

Script Liar::makesAmends() {
    const bool damaged = std::exchange(damagesAnswers, false);
    g_nGameServerId = m_serverId; // a false list of servers may have led him to another
    co_await m_traveller.returns();
    damagesAnswers = damaged;
}
