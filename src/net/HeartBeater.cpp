/*
 * Keeps a deadline that each Net_Loading event moves back by Interval, and sends a heartbeat once
 * a frame finds it passed.
 */
#include "net/HeartBeater.h"

#include "app/EventManager.h"
#include "game/GameManager.h"
#include "net/Net.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"

void HeartBeater::OnCreate() {
    ResetTime();
    EventManager::AddEventListener(CustomEventType::Net_Loading, {this, &HeartBeater::OnPacket});
}

void HeartBeater::ResetTime() {
    m_nextBeatTime = Time::RealNow() + Interval;
}

void HeartBeater::OnFrame() {
    if (Time::RealNow() < m_nextBeatTime) return;
    // Restarted before the scene check, so the login scene also waits a full Interval between
    // checks.
    ResetTime();
    if (Scenes::Current() == GameManager::LoginSceneName) return;
    constexpr bool ShowLoading = false;  // a heartbeat must not block taps, especially during a battle
    Net::Send(ActionType::HeartBeat, nullptr, {}, ShowLoading);
}
