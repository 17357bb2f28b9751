#pragma once

#include <string>
#include <string_view>
#include <vector>

class GameObject;

// Drives the interface by the texts on the screen, for tests and the automatic playthrough. "登录" finds the topmost
// widget with this text, or else an object with this name.
struct UiDriver {
    static GameObject* Find(std::string_view textOrName);
    static bool IsVisible(std::string_view textOrName) { return Find(textOrName) != nullptr; }
    // Taps a widget or an object of the scene. Returns false if it doesn't exist or can't be tapped now.
    static bool Tap(std::string_view textOrName);
    static bool FindAndTap(std::string_view textOrName);  // also scrolls lists to bring the widget into view
    static bool TapAtPositionOf(
        std::string_view textOrName);  // taps the widget's position, even if another one covers it
    // Types a text into a text input, which is found by its name or placeholder.
    static bool Type(std::string_view input, std::string_view text);
    static std::vector<std::string> Texts();  // all visible texts, from back to front
};
