#pragma once
#include "platform/ui/Ui.h"

// Notices that scroll once across the top of the screen, above everything else. They don't block taps. A notice that is
// interrupted by a change of the scene starts again afterwards.
class GlobalNoticeView : public Component {
public:
    GameObject* viewObj = nullptr;
    Label* textLb = nullptr;
    float tweenSpeed = 100;  // units per second

private:
    void OnCreate() override;
    void OnFrame() override;
    void ShowNewNotice(const std::string& content);
    void OnTweenFinish();

    float m_textLeftX = 0;               // x of the text's left end
    float m_secondsUntilQueueCheck = 0;  // seconds until the next poll
    float m_secondsUntilServerPoll = 0;
    bool m_hasPolledServer = false;
    bool m_isInterrupted = false;  // the notice in textLb has to be shown again
};
