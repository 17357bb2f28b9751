#pragma once
#include <filesystem>
#include <string>

// A temporary folder for the files that the game writes, one for each process. The destructor deletes it.
struct TemporaryFolder {
    std::string path;
    TemporaryFolder();
    ~TemporaryFolder() { std::filesystem::remove_all(path); }
};

// The game in an empty scene, with all tables loaded and a new player who owns nothing yet.
struct EmptyGame {
    static constexpr const char* SceneName = "Empty";

    TemporaryFolder temporaryFolder;
    EmptyGame();
    ~EmptyGame();
};
