#pragma once
#include "platform/base/Log.h"
#include "platform/ui/Ui.h"

// A developer tool that shows logged errors as popups, the latest on top. Enabled by the setting "showLogWindow".
class LogCapturer : public Component {
public:
    GameObject* viewObj = nullptr;
    Label* contentLb = nullptr;
    Label* stackTraceLb = nullptr;
    GameObject* confirmBtn = nullptr;
    GameObject* TestBtn = nullptr;  // button that logs the player out

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

    Routine RegisterMultyTimes();
    void Init();
    void OnLogGet(const LogLine& line);
    void OnConfirm() { viewObj->SetActive(false); }
    void OnClickTest();

    static Ref<LogCapturer> instance;
    struct LogInbox;
    std::shared_ptr<LogInbox> m_inbox;  // receives log lines on any thread; the last one is shown in the next frame
};
