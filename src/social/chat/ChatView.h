#pragma once
#include "app/ui/FullScreenWindow.h"
#include "social/chat/ChatLogic.h"

// A chat message on a brush stroke beside the sender's picture. The player's own messages are red and on the right.
class ChatItemView : public Component {
public:
    PieceWidget* senderIcon = nullptr;
    Brush* messageBrushStroke = nullptr;
    Label* nameLb = nullptr;
    Label* contentLb = nullptr;
    GameObject* contents = nullptr;  // parent of the widgets above

    void Show(const ChatEntity& message, int age);  // age 0 is the newest message
    void MoveDownFrom(int rows);                    // moves the contents to their place from this many rows above
};

// The world chat, drawn as writing on the wall of an inn.
class ChatView : public FullScreenWindow {
public:
    TextInput* contentInput = nullptr;
    GameObject* keyBoardBtn = nullptr;  // the brush: opens the keyboard, or sends the text if there is one
    List<ChatItemView>* itemTable = nullptr;

    void Init() override;
    void UpdateDisplay() override;
    static int GetNotifyNum();  // 1 if there are unread messages

private:
    void OnNewChatMessage();
    void ClickOnKeyBoard();
    void OnContentInputSubmint();

    int m_newestShownIndex = 0;  // number of the newest message in the list
};
