#pragma once

#include "tools/pack/Recipe.h"

namespace pack {

// questions.csv becomes data/questions.db, a SQLite database with a table for each subject: number, question, the right
// answer, three wrong ones.
std::vector<Recipe> readQuestions(const std::filesystem::path &source);

} // namespace pack
