#pragma once
#include <string>

class EffectController;

// The effects that aren't shown just now.
struct EffectPool {
    static constexpr const char* NullEffect = "NullEffect";  // what no name, or an unknown one, gives

    static EffectController* GetEffect(const std::string& effectName);  // not shown yet
    static bool ReturnEffect(EffectController* backEffect);  // false for none and for one that is back already
    static void Depose();
};
