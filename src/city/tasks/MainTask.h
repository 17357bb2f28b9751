#pragma once
#include <initializer_list>
#include <memory>
#include <vector>

#include "app/CustomEventType.h"
#include "config/city/TaskConfig.h"
#include "platform/base/Registered.h"
#include "platform/base/Tracked.h"

// A main task. Its progress is computed from the player's state after each event that can change it.
class MainTask : public Tracked, public std::enable_shared_from_this<MainTask> {
public:
    // Creates the task for an id, of the class that belongs to its type. A task without a table row can't be completed.
    static std::shared_ptr<MainTask> TaskFactory(int taskId);

    template <class T>
    static void Register(TaskType type) {
        Register(type, [] { return std::shared_ptr<MainTask>(new T); });
    }

    const TaskConfig* config() const { return _config; }
    int curValue() const { return _curValue; }
    int requireValue() const { return _requireValue; }
    bool IsCompleted() const { return _config && _curValue >= _requireValue; }

protected:
    virtual void InitTask() {}
    virtual void UpdateTaskProgress();
    virtual int MeasureProgress() const { return 0; }

    void StartTask(const TaskConfig& config);
    // Subscribes to events until the task is completed.
    void TrackEvents(std::initializer_list<CustomEventType> events, int requireValue);

    const TaskConfig* _config = nullptr;
    int _curValue = 0;
    int _requireValue = 0;

private:
    static void Register(TaskType type, std::shared_ptr<MainTask> (*create)());
    void OnEvent() { UpdateTaskProgress(); }

    std::vector<CustomEventType> m_trackedEvents;
};
