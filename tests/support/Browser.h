/*
 * Puts a script called xdg-open at the front of PATH, where a program started by that name finds
 * it, and hands over the address it was given through a file. PATH belongs to the whole process,
 * so the old one is put back at the end.
 */
#pragma once

#include "tests/support/TemporaryFolder.h"

#include <chrono>
#include <thread>

// What the system opens addresses in, while this lives: it writes them down.
class Browser {
public:
    Browser() {
        // The script writes to another name and then renames, so opened() can't find a
        // half-written address.
        const std::string program = m_folder.write("xdg-open", "#!/bin/sh\ncd " + m_folder.path() +
                                                                   "\nprintf %s \"$1\" >part && mv part opened\n");
        std::filesystem::permissions(program, std::filesystem::perms::owner_all);
        setenv("PATH", (m_folder.path() + ":" + m_pathBefore).c_str(), 1);
    }
    Browser(const Browser &) = delete;
    Browser &operator=(const Browser &) = delete;
    ~Browser() { setenv("PATH", m_pathBefore.c_str(), 1); }

    // The next address; "" when none comes.
    std::string opened() const {
        const std::string file = m_folder.path() + "opened";
        // Waits at most about five seconds, 500 times 10 ms.
        for (int tries = 0; tries < 500 && !std::filesystem::exists(file); ++tries)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        const std::string address = m_folder.read("opened");
        // Once this is gone, the next call waits for a new address.
        std::filesystem::remove(file);
        return address;
    }
    const std::string &folder() const { return m_folder.path(); }

private:
    TemporaryFolder m_folder;
    std::string m_pathBefore = std::getenv("PATH");
};
