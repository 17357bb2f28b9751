#pragma once
#include <string>

class Fighter;

// The bodies that aren't on the field just now. A returned one is set up anew by its next user.
struct FighterPool {
    static Fighter* GetFighter(const std::string& name);
    static bool ReturnFighter(Fighter* backFighter);
    static void Depose();
};
