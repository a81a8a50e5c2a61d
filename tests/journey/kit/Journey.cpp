// A journey's process, from the launch of the game to the word on how it went.

#include "Classes/Common/GameLog.h"
#include "Classes/Data/Player/PlayState.h"
#include "Classes/Game/CRootScene.h"
#include "ios/AppController.h"
#include "platform/Errand.h"
#include "tests/journey/kit/Sights.h"
#include "tests/journey/kit/Traveller.h"
#include "tests/journey/kit/World.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/Unpainted.h"
#include "tests/support/shownPicture.h"

#include <SDL.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// keepErrors adds under this lock, and readLog takes the whole list out under it.
std::mutex s_errorsLock;
std::vector<std::string> s_errors; // of the game's log, not yet looked at

void keepErrors(int level, const char *text) {
    constexpr int kError = 5;
    if (level < kError)
        return;
    const std::lock_guard guard(s_errorsLock);
    s_errors.emplace_back(text);
}

// Leaves what goes wrong in the journey's process where the test finds it, each line at once: a crash may follow.
class TroubleWriter : public testing::EmptyTestEventListener {
public:
    // The steps are kept by reference, so that lastSteps also sees those noted after the writer
    // was made.
    TroubleWriter(const std::string &file, const std::vector<std::string> &steps) : m_file(file), m_steps(steps) {}

    void OnTestPartResult(const testing::TestPartResult &result) override {
        if (!result.failed())
            return;
        if (std::string_view(result.file_name()).find("/kit/") == std::string_view::npos)
            m_file << result.file_name() << ':' << result.line_number() << ": ";
        std::string_view message = result.message();
        if (constexpr std::string_view kPreamble = "Failed\n"; message.starts_with(kPreamble))
            message.remove_prefix(kPreamble.size());
        m_file << message << "\n  (after: " << lastSteps() << ")" << std::endl;
    }

private:
    // Of six steps it joins the last four, as in "c; d; e; f". With fewer, std::min keeps last()
    // within the span.
    std::string lastSteps() const {
        constexpr std::size_t kMost = 4;
        std::string words;
        for (const std::string &step : std::span(m_steps).last(std::min(kMost, m_steps.size())))
            words += (words.empty() ? "" : "; ") + step;
        return words;
    }

    std::ofstream m_file;
    const std::vector<std::string> &m_steps;
};

// Pictures of an earlier run may have had other numbers.
void clearPictures(const std::string &journey) {
    std::filesystem::create_directories("build/shots");
    for (const auto &entry : std::filesystem::directory_iterator("build/shots")) {
        const std::string name = entry.path().filename();
        // For a journey "duel" this takes duel-07-home.png: a digit at index 5, a dash at index 7.
        // The size is checked first, so that both indices lie within the name.
        const bool isNumbered = name.starts_with(journey + "-") && name.size() > journey.size() + 3 &&
                                std::isdigit(name[journey.size() + 1]) && name[journey.size() + 3] == '-';
        if (isNumbered || name == journey + "-stuck.png")
            std::filesystem::remove(entry.path());
    }
}

} // namespace

void play(const Journey &journey, const Story &story) {
    const std::string troubles = troublesOf(journey, story);
    if (!troubles.empty())
        ADD_FAILURE() << "The journey \"" << journey.name << "\":\n" << troubles;
}

// The game is full of things that exist once and can't be made new, hence the process.
std::string troublesOf(const Journey &journey, const Story &story) {
    // Made before the fork, so that both processes know its path. The child leaves through
    // std::exit or std::_Exit, which destroy no locals, so the folder outlasts it.
    const TemporaryFolder folder;
    clearPictures(journey.name);
    // Text still in a buffer would be copied by the fork and could be written twice.
    std::fflush(nullptr);
    const pid_t process = fork();
    if (process == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        std::freopen(("build/shots/" + journey.name + ".log").c_str(), "w", stdout);
        // Written to a file, stdout would be buffered in blocks, and a crash or the std::_Exit in
        // giveUp would lose the last lines.
        std::setvbuf(stdout, nullptr, _IOLBF, 0);
        {
            // The block is there because std::exit doesn't unwind: traveller and world must be
            // gone before leaks are counted.
            World world(journey.folder.empty() ? folder.path() : journey.folder, journey.seed);
            Traveller traveller(journey, world);
            testing::UnitTest::GetInstance()->listeners().Append(
                new TroubleWriter(folder.path() + "troubles", traveller.m_steps));
            traveller.travel(story);
        }
        std::exit(0); // the sanitizer counts what is left
    }
    // Stays at -1 if waitpid fails, which then counts as a crash. Failed expectations leave the
    // status at 0 and reach the parent through the file.
    int status = -1;
    waitpid(process, &status, 0);
    return folder.read("troubles") + (status == 0 ? "" : "The game crashed or leaked: see above.\n");
}

Traveller::Traveller(const Journey &journey, World &world) : m_journey(journey), m_world(world) {}

void Traveller::travel(const Story &story) {
    const Unpainted unpainted;
    setLogListener(keepErrors);
    if (m_journey.prepare)
        m_journey.prepare(server());
    AppController controller({});
    Script script = wholeWay(story);
    const int result = platform::Life::run(controller, [&] {
        if (m_frame++ == 0)
            script.start();
        // Once the script has ended there is no m_wait to look at, and frames only pass until the
        // quit event is handled.
        if (!script.hasEnded())
            betweenFrames();
    });
    EXPECT_EQ(result, 0) << "The game doesn't start.";
    EXPECT_TRUE(script.hasEnded()) << "The game ended before the journey did.";
    readLog();
    for (const Error &error : m_errors)
        if (error.isOwed)
            ADD_FAILURE() << "The game never said: " << error.words;
}

Script Traveller::wholeWay(const Story &story) {
    note("launches");
    if (m_journey.start != Start::launch)
        co_await arrives();
    co_await story(*this);
    if (g_bInGame)
        co_await signsInAnew();
    SDL_Event close{.type = SDL_QUIT};
    SDL_PushEvent(&close);
}

// What the last frame has asked for arrives, the script takes its next step, and the time of the next frame comes.
void Traveller::betweenFrames() {
    const auto settle = [this] {
        if (!m_world.settle(!m_journey.isHasty))
            giveUp("waits in vain for a message or a file that is on its way");
        readLog();
    };
    settle();
    // m_wait is cleared before the script resumes, since the script may set the next one at once.
    // In a hasty journey an errand under way moves the deadline along with the frames, so it uses
    // up none of the wait.
    if (m_wait->m_condition())
        std::exchange(m_wait, nullptr)->m_script.resume();
    else if (m_journey.isHasty && platform::Errand::isAnyUnderWay())
        ++m_wait->m_lastFrame;
    else if (m_frame > m_wait->m_lastFrame)
        giveUp("waits in vain for " + m_wait->m_what);
    if (!m_wait)
        return;
    // The step may have asked for something too: that arrives before the clock moves, and what the
    // new time sets off arrives after it.
    settle();
    if (!m_isTimeStopped && !platform::Errand::isAnyUnderWay())
        m_world.advance(m_journey.frame);
    settle();
}

// If framesIn gives 50 at frame 10, m_lastFrame is 60. The condition is tested before the
// deadline, so it gets a last chance in frame 61.
Traveller::Wait::Wait(Traveller &traveller, std::string what, std::function<bool()> condition, double seconds)
    : m_traveller(traveller), m_what(std::move(what)), m_condition(std::move(condition)),
      m_lastFrame(traveller.m_frame + traveller.framesIn(seconds)) {}

void Traveller::Wait::await_suspend(std::coroutine_handle<> script) {
    m_script = script;
    m_traveller.m_wait = this;
}

// An error that comes with every frame is told once.
void Traveller::readLog() {
    std::unique_lock guard(s_errorsLock);
    const std::vector<std::string> lines = std::exchange(s_errors, {});
    guard.unlock();
    for (const std::string &line : lines) {
        bool isKnown = false;
        for (Error &error : m_errors) {
            // No break follows a match, as one line may settle several expected errors. Empty
            // words are found in every line and so forgive the whole log.
            if (line.find(error.words) != line.npos) {
                error.isOwed = false;
                isKnown = true;
            }
        }
        if (!isKnown) {
            ADD_FAILURE() << "The game says: " << line;
            // The whole line is remembered, so one that differs in a number is told again.
            forgives(line);
        }
    }
}

void Traveller::note(const std::string &step) {
    std::printf("--- %.2f s: %s\n", double(m_frame) * m_journey.frame, step.c_str());
    m_steps.push_back(step);
}

// The failure comes first, so that it is in the file even if painting crashes. The script is still
// suspended halfway, hence the exit without destructors; its status of 0 keeps the parent from
// adding that the game crashed.
void Traveller::giveUp(const std::string &why) {
    const std::string picture = m_journey.name + "-stuck";
    ADD_FAILURE() << "It " << why << ". This shows, as in build/shots/" << picture
                  << ".png:" << sights::describeScene();
    paintScene(Dunmarrow::Game::CRootScene::getInstance());
    saveShownPicture(picture);
    std::_Exit(0);
}
