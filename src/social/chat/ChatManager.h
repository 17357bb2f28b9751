#pragma once

#include <deque>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"
#include "social/chat/ChatLogic.h"

class BaseResponse;
struct Rp_ChatRecevied;
enum class StandardStatus;

// The talk over a connection of its own, where the server says what is new. No server does so yet: see ChatLogic.
class ChatManager : public Tracked {
public:
    static constexpr size_t MaxChatLog = 30;

    ChatManager();

    void SendChatToPerson(const std::string& content, const std::string& dstName);
    void SendChatToMulti(ChatType type, const std::string& content);

    void StartListen();
    void StopListen();
    void OnLogin(BaseResponse*) { StartListen(); }

    // Hears each line that somebody has said, and each own one when the server has answered it.
    HandlerList<const ChatEntity&> onChatReceived, onChatSend;

    const std::deque<ChatEntity>& ChatLog() const { return chatLogQueue; }  // the oldest first

private:
    ChatEntity CreateChatEntity();
    const ChatEntity& CreateNewSendChat(ChatType type, const std::string& content);
    void OnSendResult(BaseResponse* reply);
    void OnRececiveChat();

    std::deque<ChatEntity> chatLogQueue;
    OrderedMap<int, ChatEntity> sendCheckMap;  // by their numbers: lines that wait for their results
    int curSendChatCnt = 0;                    // of the next line
    Rp_ChatRecevied* rpChatRecevied = nullptr;
};
