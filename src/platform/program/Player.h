#pragma once

#include <string>
#include <string_view>
#include <vector>

class GameObject;

// What somebody in front of the screen sees and does, told by the words that are read there: "登录" is the uppermost
// thing with this text, else with this object name.
struct Player {
    static GameObject* Find(std::string_view words);
    static bool Sees(std::string_view words) { return Find(words) != nullptr; }
    // False when it isn't there or can't be tapped now. Also finds what stands in the scene.
    static bool Tap(std::string_view words);
    static bool FindAndTap(std::string_view words);                   // also moves the lists until it appears
    static bool TapWhere(std::string_view words);                     // where it stands, whatever takes the tap there
    static bool Type(std::string_view input, std::string_view text);  // into a text input, by its name or placeholder
    static std::vector<std::string> Texts();                          // all that can be read, lowest first
};
