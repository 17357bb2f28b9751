#pragma once

#include "app/BaseGameEntity.h"
#include "platform/ui/Tween.h"

// Blocks all taps while the game waits for the reply to a request that shows the loading mask, for at most ten seconds
// without a break. There is no limit during the login and while the result of a battle is reported: the player can't do
// anything else then.
class NetLoadingMask : public BaseGameEntity {
public:
    static constexpr float MaxSeconds = 10;

    GameObject* clickShelter = nullptr;
    TweenAlpha* hint = nullptr;  // the text 请稍候, which appears after a delay

    void ShowLoading(bool value) { clickShelter->SetActive(value); }

private:
    void Init() override;
    void Despose() override;
    void OnNetLoading();
    void OnNetLoadEnd();
    Routine CloseAfterMaxSeconds();

    RoutineHandle _autoClose;
};
