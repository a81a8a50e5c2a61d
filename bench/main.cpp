#include <benchmark/benchmark.h>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <memory>
#include <string>
#include <unistd.h>

// The results go to where the program writes; what the engine and the game say meanwhile goes nowhere.
int main(int count, char **arguments) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("ALSOFT_DRIVERS", "null", 0);
    benchmark::Initialize(&count, arguments);
    std::ofstream results("/dev/fd/" + std::to_string(dup(STDOUT_FILENO)), std::ios::app);
    if (!std::freopen("/dev/null", "w", stdout))
        return 1;
    const std::unique_ptr<benchmark::BenchmarkReporter> reporter(benchmark::CreateDefaultDisplayReporter());
    reporter->SetOutputStream(&results);
    benchmark::RunSpecifiedBenchmarks(reporter.get());
}
