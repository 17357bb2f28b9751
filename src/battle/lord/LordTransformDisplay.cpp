#include "battle/lord/LordTransformDisplay.h"

#include <utility>

#include "app/fx/EffectController.h"
#include "app/fx/EffectPool.h"
#include "battle/fighter/FighterView.h"

static constexpr const char* AppearEffect = "transformToGod1";  // name of the light effect, the same for all beasts

void LordTransformDisplay::ShowAppear(GameObject* lord, std::function<void()> onShowEnd) {
    onAppearEnd = std::move(onShowEnd);
    orginalView->ActTransform();
    EffectPool::GetEffect(AppearEffect)->ShowAt(lord, {}, [this] { OnAppearAct(); });
}

void LordTransformDisplay::OnAppearAct() {
    const auto appeared = std::exchange(onAppearEnd, nullptr);
    if (!appeared) return;  // the lord has died in the meantime
    Exchange(*orginalView, *godView);
    appeared();
}

void LordTransformDisplay::ShowTransformEnd() {
    if (!std::exchange(onAppearEnd, nullptr)) Exchange(*godView, *orginalView);
}

// Copy the state first, since hiding a body resets it.
void LordTransformDisplay::Exchange(FighterView& gone, FighterView& next) {
    const float height = gone.body.piece->RestsAt().y;
    next.TakeOver(gone);
    gone.Hide();
    next.Show();
    next.body.piece->ComeFromHeight(height - next.body.piece->RestsAt().y);
}
