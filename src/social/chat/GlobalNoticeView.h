#pragma once
#include "platform/ui/Ui.h"

// What others have achieved runs once across the upper edge of any screen, in front of all else and in nobody's way.
class GlobalNoticeView : public Component {
public:
    GameObject* viewObj = nullptr;
    Label* textLb = nullptr;
    float tweenSpeed = 100;  // units a second

private:
    void OnCreate() override;
    void OnFrame() override;
    void ShowNewNotice(const std::string& content);
    void OnTweenFinish();

    float m_place = 0;       // of the text's left end
    float m_untilCheck = 0;  // seconds
    float m_untilPoll = 0;
    bool m_hasPolled = false;
};
