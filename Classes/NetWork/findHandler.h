#pragma once

#include "Classes/NetWork/GameNetManager.h"

// Whom the message switch gives this message to, once the handlers are registered; null for nobody.
decltype(MessageHandler::handler) findHandler(MessageName message);
