#include "battle/lord/LordTransformDisplay.h"

#include <utility>

#include "app/fx/EffectController.h"
#include "app/fx/EffectPool.h"
#include "battle/fighter/FighterView.h"

static constexpr const char* AppearEffect = "transformToGod1";  // the same for every beast

void LordTransformDisplay::ShowAppear(GameObject* lord, std::function<void()> onShowEnd) {
    onAppearEnd = std::move(onShowEnd);
    orginalView->ActTransform();
    EffectPool::GetEffect(AppearEffect)->ShowAt(lord, {}, [this] { OnAppearAct(); });
}

void LordTransformDisplay::OnAppearAct() {
    const auto appeared = std::exchange(onAppearEnd, nullptr);
    if (!appeared) return;  // its lord has fallen meanwhile
    Exchange(*orginalView, *godView);
    appeared();
}

void LordTransformDisplay::ShowTransformEnd() {
    if (!std::exchange(onAppearEnd, nullptr)) Exchange(*godView, *orginalView);
}

// A hidden body forgets what holds it, so the other one hears of it first.
void LordTransformDisplay::Exchange(FighterView& gone, FighterView& next) {
    next.TakeOver(gone);
    gone.Hide();
    next.Show();
}
