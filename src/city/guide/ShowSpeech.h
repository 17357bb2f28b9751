#pragma once

#include <string>

class Speech;

// Shows a line from the tables in a speech bubble. The name "a" is replaced by the player's name, the model "Lord" by
// the player's lord.
void ShowSpeech(Speech& speech, const std::string& name, const std::string& modelName, const std::string& text);
