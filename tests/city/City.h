#pragma once
#include "Game.h"
#include "app/ui/UIType.h"
#include "city/MainCityManager.h"
#include "net/ActionType.h"

// Fixture for a player in the main city.
class City : public Game {
protected:
    // Logs in a new player, loads his state and enters the city.
    void Begin(const std::function<void(local_server::Role&)>& change = {});
    void BeginAsConqueror();  // like Begin, with all features unlocked and a hero ready to be upgraded
    void Enter();             // loads the city's scene; also simulates the return from a battle
    MainCityManager& Manager() { return *MainCityManager::Instance(); }

    std::vector<UIType> OpenWindows();
    static int RedDotCount(
        std::string_view button);  // the number on a button's red dot: 0 without a dot, 1 without a number
    int CountRequests(ActionType action) const;  // number of requests of this type so far
    // Expects the same items and currencies in client and server, at the latest after 3 s.
    void ExpectTheServersBag();
    // Replaces the role's heroes by one of each type, whose id is ten times the type id. The lineup is empty then.
    static void GiveHeroes(local_server::Role& role, const std::vector<int>& types);
};
