#pragma once

#include <string>

class Painter;

// The running game without its window: folders, services, one frame after another. The window, the tour and the tests
// all run it through here.
struct Program {
    static constexpr const char* Title = "群英录";
    static constexpr const char* FirstScene = "Logo";

    static void Start(const std::string& assets, const std::string& writable);
    // Leads to another game server than the settings name: "127.0.0.1:30002".
    static bool SetServer(const std::string& address);
    static void Frame(float realSeconds);
    static void Draw(Painter& painter);  // the field and the interface before it
    static void End();
};
