#pragma once
#include <string>

class Fighter;

// Pool of unused fighter bodies. A reused body is initialised again.
struct FighterPool {
    static Fighter* GetFighter(const std::string& name);
    static bool ReturnFighter(Fighter* backFighter);
    static void Depose();
};
