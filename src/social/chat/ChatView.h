#pragma once
#include "app/ui/FullScreenWindow.h"
#include "social/chat/ChatLogic.h"

// What somebody said, in ink that begins at his piece. One's own words are red and come from the right.
class ChatItemView : public Component {
public:
    Carving* piece = nullptr;
    Brush* stroke = nullptr;
    Label* nameLb = nullptr;
    Label* contentLb = nullptr;

    void Show(const ChatEntity& info, int age);  // 0: the newest
};

// Everybody writes on the wall of an inn.
class ChatView : public FullScreenWindow {
public:
    TextInput* contentInput = nullptr;
    GameObject* keyBoardBtn = nullptr;  // the brush: it begins to write, and sends what is written
    List<ChatItemView>* itemTable = nullptr;

    void Init() override;
    void UpdateDisplay() override;
    int GetNotifyNum() const;

private:
    void OnNewChat(BaseEventBody&);
    void ClickOnKeyBoard(GameObject*);
    void OnContentInputSubmint();
};
