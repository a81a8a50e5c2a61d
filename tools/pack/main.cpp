#include "tools/pack/Package.h"
#include "tools/pack/sources.h"

#include <cstdio>

// pack SOURCE TARGET: makes the application package in TARGET from the readable sources in SOURCE.
int main(int argc, char **argv) {
    if (argc != 3) {
        std::fprintf(stderr, "pack SOURCE TARGET makes the application package from the sources in a folder\n");
        return 2;
    }
    try {
        pack::Package package(argv[2]);
        std::vector<std::string> faults = package.update(pack::readSources(argv[1]));
        for (const std::string &fault : faults) {
            std::fprintf(stderr, "%s\n", fault.c_str());
        }
        if (package.made() > 0) {
            std::printf("%s: %d files made\n", argv[2], package.made());
        }
        return faults.empty() ? 0 : 1;
    } catch (const std::exception &fault) {
        std::fprintf(stderr, "%s\n", fault.what());
        return 1;
    }
}
