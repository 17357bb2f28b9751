/*
 * Reads the command line, starts the program and runs it either in a window until the player quits
 * or as an automatic playthrough. Some options are applied to Settings, Device or Program as soon
 * as they are read; the folders are collected in Arguments and used afterwards. The value returned
 * by the window loop or by the playthrough becomes the exit code.
 */
#include <SDL.h>

#include <filesystem>
#include <iostream>
#include <optional>
#include <string>

#include "platform/base/Numbers.h"
#include "platform/program/Program.h"
#include "platform/program/Tour.h"
#include "platform/sdl/Window.h"
#include "platform/services/Device.h"
#include "platform/services/Settings.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* Usage =
    R"(usage: client [--assets DIR] [--writable DIR] [--server HOST:PORT] [--SETTING=VALUE]...
       client --tour DIR [--steps DIR] [--size WIDTHxHEIGHT] ...

  --assets DIR        the game's own files; by default, the client looks for them beside the program
  --writable DIR      the folder for files that the game writes
  --server HOST:PORT  the game server, instead of the one in the settings
  --SETTING=VALUE     any entry of settings.json, for this run
  --tour DIR          runs the automatic playthrough without a window, and saves its screenshots in DIR
  --steps DIR         the folder with the steps of the playthrough; by default tests/tour
  --size 1680x720     the size of the playthrough's screen in pixels
)";

constexpr int NoDisplay = 3;  // exit code if there is no display; ./play relies on it

struct Arguments {
    std::string assets, writable, tour, steps = "tests/tour";
};

bool SetScreenSize(const std::string& size) {
    const size_t cross = size.find('x');
    // For "1680x720" the cross is at index 4, which gives 1680 and 720. Without a cross, find
    // returns npos, and the limit makes the second substr start at the end of the text, so that it
    // yields an empty height instead of throwing.
    const auto width = ParseInt(size.substr(0, cross)),
               height = ParseInt(size.substr(std::min(cross, size.size() - 1) + 1));
    if (!width || !height || *width <= 0 || *height <= 0) return false;
    Device::SetScreenSize(*width, *height);
    return true;
}

std::optional<Arguments> Read(int count, char** arguments) {
    Arguments read;
    for (int i = 1; i < count; ++i) {
        const std::string name = arguments[i];
        // Settings are tried first, since they hold name and value in a single argument. The
        // options below take the next argument as their value, hence the extra step of i.
        if (Settings::SetFromArgument(name)) continue;
        // A name at the very end has no value, so main prints the usage and returns 2.
        if (i + 1 == count) return {};
        const std::string value = arguments[++i];
        if (name == "--assets") {
            read.assets = value;
        } else if (name == "--writable") {
            read.writable = value;
        } else if (name == "--tour") {
            read.tour = value;
        } else if (name == "--steps") {
            read.steps = value;
        } else if (name == "--size") {
            if (!SetScreenSize(value)) return {};
        } else if (name != "--server" || !Program::SetServer(value)) {
            return {};
        }
    }
    return read;
}

std::string TakeText(char* text) {
    const std::string copy = text ? text : "";
    // SDL hands over the ownership of these texts. They may be null, which SDL_free accepts.
    SDL_free(text);
    return copy;
}

std::string FindAssets() {
    const fs::path program = TakeText(SDL_GetBasePath());
    for (const fs::path& folder : {program / "assets", program / "../../assets"})
        if (fs::exists(folder / "settings.json")) return folder.lexically_normal().string();
    // If neither place has a settings.json, the folder is looked up relative to the working
    // directory.
    return "assets";
}

int Show() {
    const auto window = Window::Open(Program::Title);
    if (!window) {
        std::cerr << "There is no display to show the game on." << std::endl;
        return NoDisplay;
    }
    while (!Device::IsQuitRequested()) {
        Program::Frame(window->BeginFrame());
        window->EndFrame(Program::HasBlurredPicture() ? nullptr : Program::Draw);
    }
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    const auto read = Read(count, arguments);
    if (!read) {
        std::cerr << Usage;
        return 2;
    }
    const std::string assets = read->assets.empty() ? FindAssets() : read->assets;
    const std::string writable =
        read->writable.empty() ? TakeText(SDL_GetPrefPath(nullptr, "qunyinglu")) : read->writable;
    Program::Start(assets, writable);
    // Show returns its code instead of exiting when there is no display, so End runs in that case
    // too.
    const int code = read->tour.empty() ? Show() : Tour(read->steps, read->tour).Play();
    Program::End();
    return code;
}
