#pragma once
#include "app/EventManager.h"
#include "platform/ui/Ui.h"

// The last lines of the world's talk, in a corner of the city. While it is there, new ones are asked for.
class SimpleChatView : public Component {
public:
    TextList* ChatList = nullptr;

private:
    void OnCreate() override;
    void OnStart() override;
    void OnNewChat(BaseEventBody&) { ShowNewLines(); }
    void ShowNewLines();
    Routine AskAgain();

    int _curChatIndex = 0;
};
