#pragma once

#include <string>

class Speech;

// Lets somebody of the tables speak: his name, the model that he is, and his words. The name "a" stands for the
// player, the model "Lord" for the player's lord.
void Speak(Speech& speech, const std::string& name, const std::string& model, const std::string& words);
