#pragma once
#include "platform/base/Log.h"
#include "platform/ui/Ui.h"

// For developers: a popup with each error that is logged, the last one on top. It exists only where the settings ask
// for it ("showLogWindow").
class LogCapturer : public Component {
public:
    GameObject* viewObj = nullptr;
    Label* contentLb = nullptr;
    Label* stackTraceLb = nullptr;
    GameObject* confirmBtn = nullptr;
    GameObject* TestBtn = nullptr;  // logs the player out

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

    Routine RegisterMultyTimes();
    void Init();
    void OnLogGet(const LogLine& line);
    void OnConfirm(GameObject*) { viewObj->SetActive(false); }
    void OnClickTest(GameObject*);

    static Ref<LogCapturer> instance;
    struct Inbox;
    std::shared_ptr<Inbox> m_inbox;  // lines come from any thread and are shown by the next frame
};
