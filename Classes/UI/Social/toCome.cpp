// What this folder offers, and has no screen for yet. Each goes from here to the screen that does it.

#include "Classes/Game/sayNotOpenYet.h"
#include "Classes/UI/Social/SocialScreens.h"

void openGiftLayer() {
    sayNotOpenYet();
}

bool openChatLayer() {
    sayNotOpenYet();
    return false;
}
