#pragma once

#include "platform/ui/OutlinedText.h"

// The background of the task windows: an archery ground. Each task is an arrow whose position shows the progress, from
// the bow to the target. Daily tasks have evening light.
void DrawArcheryGround(Painter& painter, bool isEvening);

class TaskArrow : public Widget {
public:
    // Animates the arrow if the task is the same as before.
    void Set(int taskId, float part, bool isTaken);
    int Task() const { return m_task; }
    float Part() const;     // the arrow's current position on its lane, 0 to 1
    glm::vec2 Tip() const;  // position of the arrow's tip, relative to the widget's centre

    void Draw(Painter& painter) override;

private:
    int m_task = 0;
    float m_from = 0, m_part = 0;
    double m_since = -10;
    bool m_isTaken = false;
};

// The grass at the edge of a lane, except below texts.
class LaneEdge : public Widget {
public:
    const TaskArrow* arrow = nullptr;
    void Draw(Painter& painter) override;
};

// The progress as numbers above the arrow.
class ArrowCount : public OutlinedText {
public:
    TaskArrow* arrow = nullptr;
    void Draw(Painter& painter) override;
};
