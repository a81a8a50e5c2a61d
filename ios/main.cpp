#include "ios/AppController.h"

int main(int count, char **arguments) {
    AppController controller({arguments + 1, arguments + count});
    return platform::Life::run(controller);
}
