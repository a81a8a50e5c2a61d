#pragma once

// Offers stamina for diamonds. False when nothing more can be bought today.
bool AddTiLiTipsLayer();
