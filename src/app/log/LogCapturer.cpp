/*
 * Hands logged errors from the log handler to the popup through a mutex-guarded inbox, which
 * OnFrame empties before it touches the labels. OnCreate has to make the inbox before it starts
 * the routine, since the handler captures it. The first window stays alive across scenes; a later
 * one destroys itself while the first exists.
 */
#include "app/log/LogCapturer.h"

#include <mutex>

#include "app/EventManager.h"
#include "platform/scene/Time.h"

Ref<LogCapturer> LogCapturer::instance;

struct LogCapturer::LogInbox {
    std::mutex mutex;
    std::optional<LogLine> lastLine;
};

void LogCapturer::OnCreate() {
    if (instance) {
        Destroy(gameObject);
        return;
    }
    instance = this;
    gameObject->KeepAcrossScenes();
    m_inbox = std::make_shared<LogInbox>();
    viewObj->SetActive(false);
    OnClick(confirmBtn, {this, &LogCapturer::OnConfirm});
    OnClick(TestBtn, {this, &LogCapturer::OnClickTest});
    StartRoutine(RegisterMultyTimes());
}

// Registers the log handler repeatedly for 3 seconds, since SDKs that start later may replace it.
Routine LogCapturer::RegisterMultyTimes() {
    for (float secondsLeft = 3; secondsLeft > 0; secondsLeft -= Time::UnscaledDelta()) {
        Init();
        co_await NextFrame();
    }
}

void LogCapturer::Init() {
    // The handler shares ownership of the inbox and doesn't refer to the window, so a line logged
    // during the window's destruction still has a valid target.
    Log::SetLineHandler([inbox = m_inbox](const LogLine& line) {
        if (line.type == LogType::Warning || line.type == LogType::Line) return;
        const std::lock_guard lock(inbox->mutex);
        inbox->lastLine = line;
    });
}

void LogCapturer::OnFrame() {
    std::optional<LogLine> line;
    {
        const std::lock_guard lock(m_inbox->mutex);
        // Emptying the inbox keeps a confirmed popup from reopening with the same line. If three
        // errors arrive within one frame, the third is shown.
        line = std::exchange(m_inbox->lastLine, std::nullopt);
    }
    if (line) OnLogGet(*line);
}

void LogCapturer::OnLogGet(const LogLine& line) {
    contentLb->text = line.text;
    stackTraceLb->text = line.location;
    viewObj->SetActive(true);
}

void LogCapturer::OnDestroy() {
    // A duplicate destroyed by OnCreate must not remove the surviving window's handler.
    if (instance == this) Log::SetLineHandler({});
}

void LogCapturer::OnClickTest() {
    EventManager::DispatchSimpleEvent(CustomEventType::SdkLogOutSuccess);
}

static const Template<LogCapturer> logWindow("Prefabs/Tools/LogCapturer", [](LogCapturer& window, Layout& ui) {
    ui.FullScreen(3000);
    window.viewObj = ui.Sheet({.width = 900, .gap = 16}, [&] {
        ui.Title("出错了");
        window.contentLb = ui.Paragraph(20, 840, 200);
        window.stackTraceLb = ui.Label(16, 840, Theme::SecondaryText);
        ui.Row({.gap = 30}, [&] {
            window.TestBtn = ui.Button("测试退出登录", 200, 50, Style::Plain);
            window.confirmBtn = ui.Button("确定", 180, 50);
        });
    });
});
