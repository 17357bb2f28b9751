/*
 * Moves its object straight ahead for a set time, reports overlaps to a handler during the flight,
 * then puts it back at its start.
 */
#include "app/fx/MoveInLine.h"

#include "platform/scene/Time.h"

void MoveInLine::StartLanuch(float duration, HitHandler OnHitObj, float gameSpeed) {
    m_moveRoutine.Stop();
    m_gameSpeed = gameSpeed;
    m_hitHandler = std::move(OnHitObj);
    m_initPoint = gameObject->Position();
    m_direction = gameObject->DirectionToLocal(gameObject->Forward());
    m_flightSeconds = duration;
    m_moveRoutine = StartRoutine(MoveFoward());
}

Routine MoveInLine::MoveFoward() {
    for (elapsedTime = 0; elapsedTime < m_flightSeconds; elapsedTime += Time::Delta()) {
        // gameSpeed changes the distance, not the flight time: MoveSpeed 18 for 1 second at
        // gameSpeed 2 covers about 36.
        gameObject->Translate(m_direction * (MoveSpeed * Time::Delta() * m_gameSpeed));
        co_await NextFrame();
    }
    ResetToBeginning();
}

void MoveInLine::OnOverlap(GameObject* other) {
    if (elapsedTime < m_flightSeconds && m_hitHandler) m_hitHandler(other);
}

void MoveInLine::ResetToBeginning() {
    // Ends the hit reports, since OnOverlap compares these two.
    elapsedTime = m_flightSeconds;
    if (m_initPoint) gameObject->SetPosition(*m_initPoint);
}
