#pragma once

#include "standin/Clock.h"
#include "standin/MessageName.h"
#include "standin/Payload.h"
#include "standin/Refusals.h"
#include "standin/Remembered.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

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
    ~Player();

    const Seat &seat() const { return m_seat; }

    template <class Part>
    Part &part() {
        auto kept = m_parts.find(Part::kName);
        if (kept == m_parts.end()) {
            auto read = std::make_unique<KeptPart<Part>>();
            load(*read); // or it throws, and the file keeps what it has
            kept = m_parts.emplace(Part::kName, std::move(read)).first;
        }
        return dynamic_cast<KeptPart<Part> &>(*kept->second).part; // throws where two parts have one name
    }

    void send(MessageName name, const Payload &payload = Payload());

    Moment now();
    int secondsUntil(Moment moment); // 0 when it is past
    // Of what he awaits for an interval, not longer: if the clock was ahead when that began, it begins anew.
    int secondsUntil(Moment &awaited, int interval);
    void moveClock(int seconds); // of his world, for good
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
        virtual const char *name() const = 0;
        virtual const char *section() const = 0; // null for what is kept for good
        virtual void reset() = 0;
        virtual void transfer(const FilePlace &place) = 0;
    };
    template <class Part>
    struct KeptPart final : Kept {
        Part part;

        const char *name() const override { return Part::kName; }
        const char *section() const override {
            if constexpr (requires { Part::kSection; })
                return Part::kSection;
            return nullptr;
        }
        void reset() override { part = Part(); }
        void transfer(const FilePlace &place) override { standin::transfer(place, part); }
    };
    struct File;

    void read();
    void load(Kept &part);
    void storeParts();
    void loadParts();

    const Seat m_seat;
    const Clock &m_clock;
    std::unique_ptr<File> m_file;
    std::map<std::string, std::unique_ptr<Kept>> m_parts;
    std::vector<Told> m_outbox;
    std::multimap<double, Action> m_later;
    bool m_isInGame = false;
    Moment m_lastTick = 0;
};

} // namespace standin
