#pragma once
#include <string>

class EffectController;

// Pool of unused effects.
struct EffectPool {
    static constexpr const char* NullEffect = "NullEffect";  // used for empty and unknown names

    static EffectController* GetEffect(const std::string& effectName);  // returned hidden; call ShowAt
    static bool ReturnEffect(EffectController* backEffect);  // false if the effect is null or already in the pool
    static void Depose();
};
