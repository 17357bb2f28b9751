#pragma once

#include "platform/ui/OutlinedText.h"

// The background of the task windows: an archery ground. Each task is an arrow whose position shows the progress, from
// the bow to the target. Daily tasks have evening light.
void DrawArcheryGround(Painter& painter, bool isEvening);

class TaskArrow : public Widget {
public:
    // Animates the arrow if the task is the same as before.
    void SetTask(int taskId, float progress, bool isClaimed);
    int TaskId() const { return m_taskId; }
    float ShownProgress() const;    // the arrow's current position on its lane, 0 to 1
    glm::vec2 TipPosition() const;  // position of the arrow's tip, relative to the widget's centre

    void Draw(Painter& painter) override;

private:
    int m_taskId = 0;
    float m_startProgress = 0, m_progress = 0;
    double m_progressChangeTime = -10;
    bool m_isClaimed = false;
};

// The lower edge of a lane: a line with tufts of grass.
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
