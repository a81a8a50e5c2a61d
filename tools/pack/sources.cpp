/*
 * Joins the recipes of each kind of source into one list, in the order in which kKinds names the
 * readers. The folder is checked once up front, so a mistyped path gives an error of its own
 * before a reader looks into it.
 */
#include "tools/pack/sources.h"

#include "tools/pack/copies.h"
#include "tools/pack/figures.h"
#include "tools/pack/pictures.h"
#include "tools/pack/questions.h"
#include "tools/pack/screens.h"
#include "tools/pack/sounds.h"
#include "tools/pack/tables.h"
#include "tools/pack/texts.h"

#include <iterator>

namespace pack {

std::vector<Recipe> readSources(const std::filesystem::path &source) {
    constexpr ReadSources kKinds[] = {readCopies,   readTexts,   readTables,  readQuestions,
                                      readPictures, readScreens, readFigures, readSounds};
    if (!std::filesystem::is_directory(source))
        throw SourceError({source.string()}, "there is no such folder");
    std::vector<Recipe> recipes;
    for (ReadSources read : kKinds)
        std::ranges::move(read(source), std::back_inserter(recipes));
    return recipes;
}

} // namespace pack
