#include "ios/AppController.h"

#include <cstdio>

int main(int count, char **arguments) {
    std::setvbuf(stdout, nullptr, _IOLBF, 0); // a log that is kept in a file is whole, whatever happens
    AppController controller({arguments + 1, arguments + count});
    return platform::Life::run(controller);
}
