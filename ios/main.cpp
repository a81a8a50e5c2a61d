#include "ios/AppController.h"

int main() {
    AppController controller;
    return platform::Life::run(controller);
}
