#pragma once
#include <string>

class EffectController;

// Pool of unused effects.
struct EffectPool {
    static constexpr const char* NullEffect = "NullEffect";  // effect for empty and unknown names

    static EffectController* GetEffect(const std::string& effectName);  // the effect is hidden until ShowAt is called
    static bool ReturnEffect(EffectController* backEffect);  // false if the effect is null or already in the pool
    static void Depose();
};
