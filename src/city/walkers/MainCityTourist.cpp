/*
 * Drives one slave in the city as a small state machine: when no action is running, a frame picks
 * the next one, and a coroutine carries it out over the following frames. The flag actionEnd links
 * the two, since each action sets it when it is done and the next frame then starts another. A tap
 * breaks into this cycle through ShowSlaverInfoAni, which makes the turn towards the camera the
 * next action.
 */
#include "city/walkers/MainCityTourist.h"

#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "platform/base/Random.h"
#include "platform/scene/Time.h"
#include "player/DisplayFighter.h"

void MainCityTourist::OnFrame() {
    if (!actionEnd) return;
    if (curState != TourAction::ShowSlaverInfo) {
        const int roll = Random::Range(0, 100);
        // With 50 and 30 percent, a roll of 50 means Run, 51 to 80 Attack and 81 or more Think.
        curState = roll <= runProb                ? TourAction::Run
                   : roll <= runProb + attackProb ? TourAction::Attack
                                                  : TourAction::Think;
    }
    switch (curState) {
        case TourAction::Think: StartAction(Think()); break;
        case TourAction::Attack: StartAction(Attack()); break;
        case TourAction::Run:
            // movePath must hold at least one point, because one is picked without a check.
            StartAction(
                MoveToPoint(movePath[static_cast<size_t>(Random::Range(0, static_cast<int>(movePath.size())))]));
            break;
        case TourAction::ShowSlaverInfo: StartAction(ShowSlaverInfo()); break;
    }
}

void MainCityTourist::StartAction(Routine action) {
    actionEnd = false;
    curCoroutine = StartRoutine(std::move(action));
}

Routine MainCityTourist::Think() {
    co_await Seconds(Random::Fraction(1, 5));
    actionEnd = true;
}

Routine MainCityTourist::Attack() {
    const int times = Random::Range(1, 3);
    for (int i = 0; i < times; ++i) {
        figure->SetAnimaTrigger("attack");
        co_await Seconds(2);
    }
    actionEnd = true;
}

Routine MainCityTourist::MoveToPoint(glm::vec3 point) {
    constexpr float ArrivalDistance = 1;
    figure->SetAnimaBool("run", true);
    while (glm::distance(gameObject->localPosition, point) > ArrivalDistance) {
        gameObject->LookAt(point);
        // The loop runs only while the point is more than 1 away, so a step of at most 1 can't
        // overshoot it: at speed 4, a frame of 0.5 s would give 2 and is cut to 1. For the same
        // reason normalize never gets a zero vector.
        gameObject->localPosition +=
            glm::normalize(point - gameObject->localPosition) * std::min(moveSpeed * Time::Delta(), ArrivalDistance);
        co_await NextFrame();
    }
    figure->SetAnimaBool("run", false);
    co_await Seconds(1.5f);
    actionEnd = true;
}

void MainCityTourist::ShowSlaverInfoAni() {
    curCoroutine.Stop();
    // The stopped routine can no longer end its run animation or set actionEnd, so both are done
    // here. The test needs the old state and must come before the assignment.
    if (curState == TourAction::Run) figure->SetAnimaBool("run", false);
    curState = TourAction::ShowSlaverInfo;
    actionEnd = true;
}

Routine MainCityTourist::ShowSlaverInfo() {
    constexpr glm::quat CameraRotation{1, 0, 0, 0};
    float turnFraction = 0;
    // The target is the identity rotation, so the slave's own angle is the angle still to turn.
    // The fraction ends the loop after about a second at the latest.
    while (glm::degrees(glm::angle(gameObject->localRotation)) > 1 && turnFraction < 1) {
        turnFraction += Time::Delta();
        gameObject->localRotation = glm::slerp(gameObject->localRotation, CameraRotation, std::min(turnFraction, 1.0f));
        co_await NextFrame();
    }
    gameObject->localRotation = CameraRotation;
    co_await Seconds(0.5f);
    curState = TourAction::Attack;  // any state except ShowSlaverInfo lets the slave continue with random actions
    actionEnd = true;
    // Comes last, so that a state set by the handler isn't overwritten here.
    onTurnedToCamera(slaveId);
}
