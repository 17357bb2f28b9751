#pragma once

#include "app/BaseEventBody.h"
#include "app/BaseGameEntity.h"
#include "platform/ui/Tween.h"

// The loading shelter: swallows all touches while a request shows loading, at most ten seconds at a stretch,
// and all the way from the login into the game.
class NetLoadingMask : public BaseGameEntity {
public:
    static constexpr float Longest = 10;

    GameObject* clickShelter = nullptr;
    TweenAlpha* hint = nullptr;  // says that something is under way, if it takes longer

    void ShowLoading(bool value) { clickShelter->SetActive(value); }

private:
    void Init() override;
    void Despose() override;
    void OnNetLoading(BaseEventBody&);
    void OnNetLoadEnd(BaseEventBody&);

    RoutineHandle _autoClose;
};
