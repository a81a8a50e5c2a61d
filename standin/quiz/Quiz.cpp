#include "standin/quiz/Quiz.h"

#include "standin/Hooks.h"

namespace standin {

static void writeQuiz(Player &player, Payload &record) {
    record.at(87).u8(player.part<Quiz>().matches);
}

static const RecordFields s_recordFields(writeQuiz);

} // namespace standin
