#pragma once

#include "platform/ui/Lettering.h"

// The archery ground: each task is an arrow that flies as far as the player has come. In the target it is done, on the
// bow not begun. The tasks of the day have evening light.
void DrawArcheryGround(Painter& painter, bool isEvening);

class TaskArrow : public Widget {
public:
    // The arrow of the task that it showed before flies on.
    void Set(int taskId, float part, bool isTaken);
    int Task() const { return m_task; }
    float Part() const;     // of its way, now
    glm::vec2 Tip() const;  // from the middle

    void Draw(Painter& painter) override;

private:
    int m_task = 0;
    float m_from = 0, m_part = 0;
    double m_since = -10;
    bool m_isTaken = false;
};

// Where its lane ends. Grass grows there, and nowhere below the words.
class LaneEdge : public Widget {
public:
    const TaskArrow* arrow = nullptr;
    void Draw(Painter& painter) override;
};

// How far it has come, in numbers; they fly along.
class ArrowCount : public EdgedText {
public:
    TaskArrow* arrow = nullptr;
    void Draw(Painter& painter) override;
};
