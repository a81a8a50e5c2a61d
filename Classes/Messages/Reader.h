#pragma once

#include "Classes/NetWork/MessageNames.h"
#include "Classes/NetWork/NetPacket.h"

// What every handler is given: its message, from the start. Reading past the end throws, and ends the handler there.
using Reader = Dunmarrow::Net::_SNetPacket::Iterator;

// The handler of a message that a server may send and that tells the client nothing.
inline void ignore(Reader &) {}
