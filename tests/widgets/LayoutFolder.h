#pragma once

#include "engine/files/CCFileUtils.h"
#include "platform/Folders.h"
#include "tests/support/TemporaryFolder.h"

#include <filesystem>

// A place for layout files, with the package's pictures beside them. It needs a stage.
class LayoutFolder {
public:
    LayoutFolder() {
        const std::string package = platform::Folders::package();
        std::filesystem::create_directory(m_folder.path() + "json");
        for (const char *name : {"json/texture", "fonts"})
            std::filesystem::create_directory_symlink(package + name, m_folder.path() + name);
        orvel2d::CCFileUtils::sharedFileUtils()->addSearchPath(m_folder.path(), true);
    }

    void write(const std::string &name, std::string_view content) const { m_folder.write(name, content); }

private:
    TemporaryFolder m_folder;
};
