#pragma once
#include "platform/ui/Ui.h"

// The last chat messages in a corner of the city. New ones are polled while it exists.
class SimpleChatView : public Component {
public:
    TextList* ChatList = nullptr;

private:
    void OnCreate() override;
    void OnStart() override;
    void ShowNewMessages();
    Routine PollChat();

    int _curChatIndex = 0;
};
