#pragma once

#include <functional>
#include <string>
#include <vector>

// A question of the system to the player. It lies over the picture and takes all touches until a button is pressed.
namespace platform::Dialog {

struct Question {
    std::string title;
    std::string text;
    std::vector<std::string> buttons; // one to three, from the top
};

// The answer is the index of the button. A question that is asked meanwhile waits for its turn.
void ask(Question question, std::function<void(int button)> answered);

const Question *current(); // null for none
void press(int button);    // as a finger would

} // namespace platform::Dialog
