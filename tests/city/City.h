#pragma once
#include "Game.h"
#include "app/ui/UIType.h"
#include "city/MainCityManager.h"
#include "net/ActionType.h"

// A player in the main city.
class City : public Game {
protected:
    // A new player with all of his state.
    void Begin(const std::function<void(local_server::Role&)>& change = {});
    void BeginAsConqueror();  // every feature is open, and his first hero can rise a stage
    void Enter();             // also again, as after a battle
    MainCityManager& Manager() { return *MainCityManager::Instance(); }

    std::vector<UIType> OpenWindows();
    static int Dot(std::string_view button);  // the number on a button's red dot, 0 without one
    int Asked(ActionType action) const;       // how often the server was
    // The role has one hero of each of these kinds, whose id is ten times that of his kind, and nobody in his lineup.
    static void GiveHeroes(local_server::Role& role, const std::vector<int>& types);
};
