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
    const auto onAppeared = std::exchange(onAppearEnd, nullptr);
    if (!onAppeared) return;  // the lord has died in the meantime
    SwitchView(*orginalView, *godView);
    onAppeared();
}

void LordTransformDisplay::ShowTransformEnd() {
    if (!std::exchange(onAppearEnd, nullptr)) SwitchView(*godView, *orginalView);
}

// Copy the state first, since hiding a body resets it.
void LordTransformDisplay::SwitchView(FighterView& previousView, FighterView& newView) {
    const float previousHeight = previousView.body.piece->DrawnPosition().y;
    newView.CopyRunningStateFrom(previousView);
    previousView.Hide();
    newView.Show();
    newView.body.piece->StartFallFrom(previousHeight - newView.body.piece->DrawnPosition().y);
}
