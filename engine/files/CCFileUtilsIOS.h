#pragma once

#include "engine/files/CCFileUtils.h"

namespace orvel2d {

// What the file utilities ask the system for. Relative paths are those of the application package.
class CCFileUtilsIOS : public CCFileUtils {
public:
    std::string getWritablePath() override;
    bool isFileExist(const std::string &path) override;
    bool isAbsolutePath(const std::string &path) override;
    CCDictionary *createCCDictionaryWithContentsOfFile(const std::string &name) override;
    CCArray *createCCArrayWithContentsOfFile(const std::string &name) override;
    bool writeToFile(CCDictionary *dictionary, const std::string &fullPath) override;

protected:
    std::string getFullPathForDirectoryAndFilename(const std::string &directory, const std::string &file) override;
};

} // namespace orvel2d
