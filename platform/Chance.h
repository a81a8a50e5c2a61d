#pragma once

// All the dice of the program. They fall differently in every run, unless a test gives them a seed. Main thread only.
namespace platform::Chance {

int below(int count); // 0 to count - 1; 0 where there is nothing to choose from
float fraction();     // from 0 to just under 1

void seed(unsigned value);

} // namespace platform::Chance
