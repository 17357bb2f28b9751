#pragma once

#include <deque>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"
#include "social/chat/ChatLogic.h"

class BaseResponse;
struct Rp_ChatRecevied;
enum class StandardStatus;

// World chat over a connection of its own, with pushed messages. No server supports it yet: the game uses ChatLogic.
class ChatManager : public Tracked {
public:
    static constexpr size_t MaxChatLog = 30;

    ChatManager();

    void SendChatToPerson(const std::string& content, const std::string& dstName);
    void SendChatToMulti(ChatType type, const std::string& content);

    void StartListen();
    void StopListen();
    void OnLogin(BaseResponse*) { StartListen(); }

    // onChatReceived: a message of another player. onChatSend: the result for a message of the player's own.
    HandlerList<const ChatEntity&> onChatReceived, onChatSend;

    std::deque<ChatEntity> chatLogQueue;  // the last messages received, oldest first

private:
    ChatEntity CreateChatEntity();
    const ChatEntity& CreateNewSendChat(ChatType type, const std::string& content);
    void OnSendResult(BaseResponse* reply);
    void OnRececiveChat();

    OrderedMap<int, ChatEntity> sendCheckMap;  // sent messages that wait for their result, by id
    int curSendChatCnt = 0;                    // id of the next message
    Rp_ChatRecevied* rpChatRecevied = nullptr;
};
