#pragma once

// Letters and chat, as other screens reach them. The friends are FriendInterface.

void openGiftLayer(); // the letters

// False when it is open already or can't be made. When it closes, it tells CMainBottomLayer2::ShowLatestChat.
bool openChatLayer();
