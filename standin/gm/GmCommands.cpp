/*
 * Runs the commands typed behind "/gm ". Other files register theirs by name through static
 * GmCommands objects; obey looks the name up and hands over the rest of the line, from which the
 * command reads its own numbers.
 */
#include "standin/gm/GmCommands.h"

#include "standin/Replies.h"

namespace standin {

int GmArguments::number(int lowest, int highest) {
    int value = 0;
    require(m_words >> value && lowest <= value && value <= highest, Refusal::UnknownCommand);
    return value;
}

const TableRow &GmArguments::row(const std::string &tableName) {
    return table(tableName).at(number(), Refusal::UnknownCommand);
}

// The map is made on first use, so it is there for static GmCommands objects in whatever order the
// files are initialised.
static std::map<std::string, GmCommands::Command> &commands() {
    static std::map<std::string, GmCommands::Command> s_commands;
    return s_commands;
}

GmCommands::GmCommands(std::initializer_list<std::pair<const std::string, Command>> added) {
    commands().insert(added);
}

static void obey(Player &player, Fields request) {
    std::istringstream words(request.text());
    std::string prefix, name, rest;
    words >> prefix >> name;
    require(prefix == "/gm" && commands().contains(name), Refusal::UnknownCommand);
    commands().at(name)(player, GmArguments(words));
    require(!(words >> rest), Refusal::UnknownCommand);
}

static void writeGmFlag(Player &, Payload &record) {
    record.at(67).u8(true);
}

static const RecordFields s_recordFields(writeGmFlag);
static const Replies s_replies{{kGmCommand, obey}};

} // namespace standin
