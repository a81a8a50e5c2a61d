#pragma once

#include "tools/pack/Csv.h"
#include "tools/pack/sounding/Note.h"

#include <functional>

namespace pack {

// The sound of one note, from its start until nothing is left of it.
using Instrument = std::function<Wave(const Note &note, Chance &chance)>;

const Instrument &instrument(const Cell &name);

} // namespace pack
