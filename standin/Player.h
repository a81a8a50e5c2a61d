#pragma once

#include "standin/Clock.h"
#include "standin/MessageName.h"
#include "standin/Payload.h"
#include "standin/Refusals.h"

#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

// Ends a struct that is a part of the player, or lies in one: its name, then the members that the file keeps.
#define REMEMBERED(Type, ...)                                                                                          \
    [[maybe_unused]] static constexpr const char *kName = #Type;                                                       \
    NLOHMANN_DEFINE_TYPE_INTRUSIVE_WITH_DEFAULT(Type, __VA_ARGS__)

namespace standin {

// A part that derives from one of these begins anew with each day, or with each of the role's weeks.
struct Daily {
    static constexpr const char *kSection = "today";
};
struct Weekly {
    static constexpr const char *kSection = "this week";
};

// One player on one game server, with a world of his own: its time, its chance, and all he has, which is kept in a file
// between runs. That is made of parts, and each theme brings its own:
//     struct Prayers : Daily {
//         int said = 0;
//         REMEMBERED(Prayers, said)
//     };
// is all there is to do; `++player.part<Prayers>().said` is remembered, until tomorrow.
class Player {
public:
    using Action = std::function<void(Player &)>;
    struct Seat {
        std::string account;
        int serverId = 0;
        std::string file;
    };
    struct Told {
        MessageName name;
        Payload payload;
    };

    Player(Seat seat, const Clock &clock, std::uint64_t seed); // the seed counts while the file has none

    const Seat &seat() const { return m_seat; }

    template <class Part>
    Part &part() {
        std::unique_ptr<Kept> &kept = m_parts[Part::kName];
        if (!kept)
            kept = std::make_unique<KeptPart<Part>>(m_state);
        return dynamic_cast<KeptPart<Part> &>(*kept).part; // throws where two parts have one name
    }

    void send(MessageName name, const Payload &payload = Payload());

    Moment now();
    int secondsUntil(Moment moment); // 0 when it is past
    void moveClock(int seconds);     // of his world, for good
    // What the world does in a while. It waits while the line is cut, and a new sign-in drops it.
    void later(double seconds, Action what);

    int roll(int sides); // 0 to sides - 1

    // Does something whole or not at all: a refusal or an exception takes back all that it has changed, sent or
    // planned. Requests, hooks and `later` are run this way; what comes from elsewhere, such as the web port, calls it
    // itself.
    void act(const Action &what);

    // For the way in, and the connection.
    bool isInGame() const { return m_isInGame; }
    void enterGame() { m_isInGame = true; }
    void leaveGame();
    void forget(const char *section); // the daily parts, or the weekly ones
    void passTime();                  // does what is due
    std::vector<Told> takeMessages() { return std::exchange(m_outbox, {}); }
    void save(); // when something has changed

private:
    struct Kept {
        virtual ~Kept() = default;
        virtual void load(const nlohmann::json &state) = 0;
        virtual void store(nlohmann::json &state) const = 0;
    };
    template <class Part>
    struct KeptPart final : Kept {
        Part part;

        explicit KeptPart(const nlohmann::json &state) { load(state); }
        void load(const nlohmann::json &state) override {
            part = state.contains(place()) ? state.at(place()).template get<Part>() : Part();
        }
        void store(nlohmann::json &state) const override { state[place()] = part; }

        static nlohmann::json::json_pointer place() {
            if constexpr (requires { Part::kSection; })
                return nlohmann::json::json_pointer() / Part::kSection / Part::kName;
            else
                return nlohmann::json::json_pointer() / Part::kName;
        }
    };

    void read();
    void storeParts();
    void loadParts();

    const Seat m_seat;
    const Clock &m_clock;
    nlohmann::json m_state = nlohmann::json::object(); // also of the parts that nobody has asked for
    nlohmann::json m_written;
    bool m_hasComplained = false;
    std::map<std::string, std::unique_ptr<Kept>> m_parts;
    std::vector<Told> m_outbox;
    std::multimap<double, Action> m_later;
    bool m_isInGame = false;
    Moment m_lastTick = 0;
};

} // namespace standin
