/*
 * Plays the effects found at the start once after a countdown, and feeds sample hurt, heal and
 * buff texts to a FighterUI at intervals.
 */
#include "app/debug/TestComponents.h"

#include "app/EngineUtils.h"
#include "app/fx/EffectController.h"
#include "battle/ui/FighterUI.h"
#include "platform/base/Random.h"
#include "platform/scene/Time.h"

void EffectTest::OnStart() {
    allEffect = FindComponents<EffectController>();
    StartRoutine(EngineUtils::TimeCountDown(delay, [this] {
        for (EffectController* effect : allEffect) {
            // The effect may have been destroyed during the delay.
            if (Exists(effect)) effect->ShowAt(nullptr);
        }
    }));
}

void HudTest::OnFrame() {
    elapese += Time::Delta();
    if (elapese <= interval) return;
    elapese = 0;
    // The health stays at half while the amounts vary, so successive rounds differ only in their
    // texts.
    constexpr int CurHp = 50, MaxHp = 100;
    const auto randomAmount = [] { return Random::Range(1, 100); };
    ui->ShowHurt(CurHp, MaxHp, randomAmount(), true, false);
    ui->ShowHeal(CurHp, MaxHp, randomAmount(), false);
    ui->ShowHurt(CurHp, MaxHp, randomAmount(), false, false);
    constexpr int BuffTextCount = static_cast<int>(BuffTextType::SlowDown) + 1;
    ui->ShowBuffType(
        static_cast<BuffTextType>(Random::Range(static_cast<int>(BuffTextType::CritIncrese), BuffTextCount)));
}
