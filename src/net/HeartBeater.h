#pragma once

#include "app/BaseEventBody.h"
#include "platform/ui/Tween.h"

// Keeps the session alive: when no request has shown loading for a while, it sends one itself, except before the login.
class HeartBeater : public Component {
public:
    float Interval = 30;  // seconds

    void ResetTime() { _curLeftTime = Interval; }

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnPacket(BaseEventBody&) { ResetTime(); }

    float _curLeftTime = 0;
};

// Holds the shelter that swallows all touches while a request shows loading, at most ten seconds at a stretch.
class NetLoadingMask : public BaseGameEntity {
public:
    GameObject* clickShelter = nullptr;
    TweenAlpha* hint = nullptr;  // says that something is under way, if it takes longer

    void ShowLoading(bool value) { clickShelter->SetActive(value); }

private:
    static constexpr float Longest = 10;

    void Init() override;
    void Despose() override;
    void OnNetLoading(BaseEventBody&);
    void OnNetLoadEnd(BaseEventBody&);

    RoutineHandle _autoClose;
};
