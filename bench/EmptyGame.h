#pragma once
#include <filesystem>
#include <string>

// A folder for the game to write into, one for each process.
struct Writable {
    std::string path;
    Writable();
    ~Writable() { std::filesystem::remove_all(path); }
};

// The game in an empty scene, with all tables and a player who has nothing yet.
struct EmptyGame {
    static constexpr const char* Scene = "Empty";

    Writable writable;
    EmptyGame();
    ~EmptyGame();
};
