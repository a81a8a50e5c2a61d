#include "tools/pack/Package.h"
#include "tools/pack/patches.h"
#include "tools/pack/sources.h"

#include <cstdio>

// pack SOURCE TARGET: makes the application package in TARGET from the readable sources in SOURCE.
// pack --publish PACKAGE FOLDER: lays a package out in the folder that a patch server serves.
int main(int argc, char **argv) {
    const bool publishes = argc > 1 && argv[1] == std::string_view("--publish");
    if (argc != (publishes ? 4 : 3)) {
        std::fprintf(stderr, "pack SOURCE TARGET makes the application package from the sources in a folder\n"
                             "pack --publish PACKAGE FOLDER lays it out in the folder of a patch server\n");
        return 2;
    }
    try {
        if (publishes) {
            std::printf("%s now offers version %s\n", argv[3], pack::publish(argv[2], argv[3]).c_str());
            return 0;
        }
        pack::Package package(argv[2]);
        std::vector<std::string> faults = package.update(pack::readSources(argv[1]));
        for (const std::string &fault : faults)
            std::fprintf(stderr, "%s\n", fault.c_str());
        if (package.made() > 0)
            std::printf("%s: %d files made\n", argv[2], package.made());
        return faults.empty() ? 0 : 1;
    } catch (const std::exception &fault) {
        std::fprintf(stderr, "%s\n", fault.what());
        return 1;
    }
}
