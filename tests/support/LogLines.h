/*
 * Sends the log into a memory stream and hands it out in lines, each call of take() starting where
 * the one before ended.
 */
#pragma once

#include "Classes/Common/GameLog.h"

#include <cstdio>
#include <cstdlib>
#include <sstream>
#include <string>
#include <vector>

// What the game writes into its log file while this lives.
class LogLines {
public:
    LogLines() : m_file(open_memstream(&m_text, &m_size)) { setLogFile(m_file); }
    LogLines(const LogLines &) = delete;
    LogLines &operator=(const LogLines &) = delete;
    ~LogLines() {
        // The log lets go of the stream before it is closed; the buffer is ours to free after
        // that.
        setLogFile(nullptr);
        std::fclose(m_file);
        std::free(m_text);
    }

    // Those written since the last call.
    std::vector<std::string> take() {
        // The stream brings m_text and m_size up to date on a flush, and the buffer may have moved
        // since.
        std::fflush(m_file);
        std::istringstream text(std::string(m_text + m_taken, m_size - m_taken));
        m_taken = m_size;
        std::vector<std::string> lines;
        for (std::string line; std::getline(text, line);)
            lines.push_back(line);
        return lines;
    }

private:
    char *m_text = nullptr;
    std::size_t m_size = 0;
    std::size_t m_taken = 0;
    std::FILE *m_file;
};
