#pragma once

#include "standin/Player.h"
#include "standin/Tables.h"

#include <istream>
#include <limits>

namespace standin {

// The numbers behind a command's name. One that is missing or out of bounds refuses the command.
class GmArguments {
public:
    explicit GmArguments(std::istream &words) : m_words(words) {}

    int number(int lowest = 0, int highest = std::numeric_limits<int>::max());
    const TableRow &row(const std::string &tableName); // named by its id

private:
    std::istream &m_words;
};

// What a game master can type behind "/gm "; every role is one. A theme makes its own known, and lists them in the
// README:
//     static const GmCommands s_commands{{"ban", ban}};
class GmCommands {
public:
    using Command = void (*)(Player &player, GmArguments arguments);

    GmCommands(std::initializer_list<std::pair<const std::string, Command>> commands);
};

} // namespace standin
