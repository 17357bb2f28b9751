#pragma once
#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "app/EventManager.h"
#include "platform/base/Tracked.h"

enum class ActionType;
enum class StandardStatus;

enum class ChatType { Private = 0, World = 1, Gang = 2, Team = 3 };

enum class ChatSendState { Sending = 0, OK = 1, TooBusy = 2, DstOffLine = 3 };

// A chat message or notice.
struct ChatEntity {
    int chatId = 0;                                   // only used by ChatManager
    ChatSendState curState = ChatSendState::Sending;  // only used by ChatManager
    int Index = 0;                                    // number of the message on the server
    ChatType curType = ChatType::World;
    int fromUserId = 0;
    int fromUserLv = 0;
    int FromUserVipLv = 0;
    std::string fromName;
    std::string content;
    bool isRead = false;

    bool isSelfSend() const;
    void UpdateStateFromNet(StandardStatus status);
};

// The world chat and the scrolling notices. Both are polled, since there is no lasting connection. They survive a
// log-out, but not a change of the server.
class ChatLogic {
public:
    static constexpr int MaxMessageLength = 60;  // in characters

    static void Init();  // called once, when the game starts

    static std::deque<ChatEntity>& ChatQueue() { return ResetIfServerChanged(chat).messages; }  // oldest first
    static std::deque<ChatEntity>& NoticeQueue() { return ResetIfServerChanged(notices).messages; }

    // Returns false and tells the player why if the text can't be sent: the last message was too recent, or the text
    // has a forbidden word. onFailed is called if the request fails later.
    static bool SendChat(const std::string& text, Handler<> onFailed = nullptr);

    static void MarkChatAsRead();  // also remembers it for the next start of the game

    // Add messages from a reply.
    static void AddChatMessages(std::vector<ChatEntity> newMessages) {
        AddMessages(ResetIfServerChanged(chat), std::move(newMessages));
    }
    static void AddNotices(std::vector<ChatEntity> newMessages) {
        AddMessages(ResetIfServerChanged(notices), std::move(newMessages));
    }

private:
    struct Channel {
        ActionType pollAction;
        CustomEventType newMessageEvent;
        std::deque<ChatEntity> messages;
        int lastMessageIndex = 0;
        int lastReadIndex = 0;  // number of the last message that the player read before the game was started
        std::optional<int> serverId;
        Ref<Tracked> session;
    };
    static Channel& ResetIfServerChanged(Channel& channel);  // returns the channel, cleared if the server has changed
    static void OnSendChat(BaseEventBody& info);
    static void OnSendNotice(BaseEventBody& info);
    static void OnUpdateChat(BaseEventBody&) { Poll(chat); }
    static void OnUpdateNotice(BaseEventBody&) { Poll(notices); }
    static void Send(ActionType action, Channel& channel, const std::string& text, bool showsLoading,
                     Handler<> onFailed = nullptr);
    static void Poll(Channel& channel);
    static void AddMessages(Channel& channel, std::vector<ChatEntity> newMessages);

    static Channel chat, notices;
    static int64_t _lastChatTime;
};
