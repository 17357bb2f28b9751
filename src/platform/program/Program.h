#pragma once

#include <string>

#include "platform/ui/Mesh.h"

class Painter;

// The game without a window: folders, services and frames. Used by the window, the automatic playthrough and the tests.
struct Program {
    static constexpr const char* Title = "群英录";
    static constexpr const char* FirstSceneName = "Logo";

    static void Start(const std::string& assets, const std::string& writable);
    // Overrides the game server of the settings: "127.0.0.1:30002".
    static bool SetServer(const std::string& address);
    static void Frame(float realSeconds);
    static void Draw(Painter& painter);  // draws scene and interface
    static void KeepBlurredPicture();    // the window keeps the picture of the last frame instead of drawing this one
    static bool HasBlurredPicture();
    static const Mesh& GetBlurredPicture();  // the last held picture, blurred; empty if the game runs without drawing
    static void End();
};
