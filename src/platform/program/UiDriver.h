#pragma once

#include <string>
#include <string_view>
#include <vector>

class GameObject;

// Drives the interface by the texts on the screen, for tests and the automatic playthrough. "登录" finds the topmost
// widget with this text, or else an object with this name.
struct UiDriver {
    static GameObject* Find(std::string_view words);
    static bool Sees(std::string_view words) { return Find(words) != nullptr; }
    // Returns false if it isn't there or can't be tapped now. Also finds objects of the scene.
    static bool Tap(std::string_view words);
    static bool FindAndTap(std::string_view words);  // also scrolls lists until it appears
    static bool TapWhere(std::string_view words);    // taps its position, whatever receives the tap
    static bool Type(std::string_view input,
                     std::string_view text);  // input is the name or placeholder of a text input
    static std::vector<std::string> Texts();  // all visible texts, from back to front
};
