#pragma once
#include <deque>
#include <string>
#include <vector>

#include "app/EventManager.h"
#include "platform/base/Tracked.h"

enum class ActionType;
enum class StandardStatus;

enum class ChatType { Private = 0, World = 1, Gang = 2, Team = 3 };

enum class ChatSendState { Sending = 0, OK = 1, TooBusy = 2, DstOffLine = 3 };

// What somebody has said to everybody, or a notice.
struct ChatEntity {
    int chatId = 0;                                   // both alone where lines are sent through
    ChatSendState curState = ChatSendState::Sending;  // ChatManager
    int Index = 0;                                    // the server's number of the line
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

// The talk of the whole server and the notices that run over every screen. Nobody holds a connection open: lines are
// asked for again and again. They outlast a log-out, but not a change of the server.
class ChatLogic {
public:
    static void Init();  // once in a run

    static std::deque<ChatEntity>& ChatQueue() { return Here(chat).record; }  // the oldest first
    static std::deque<ChatEntity>& NoticeQueue() { return Here(notices).record; }

    // Says so if the line can't be sent: it is too early for another one, or a word isn't allowed.
    static bool SendChat(const std::string& text);

    // What the server tells.
    static void TakeChat(std::vector<ChatEntity> lines) { Take(Here(chat), std::move(lines)); }
    static void TakeNotices(std::vector<ChatEntity> lines) { Take(Here(notices), std::move(lines)); }

private:
    struct Channel {
        ActionType poll;
        CustomEventType news;
        std::deque<ChatEntity> record;
        int lastIndex = 0;
        int serverId = 0;
        Ref<Tracked> player;
    };
    static Channel& Here(Channel& channel);  // without what another server has said
    static void OnSendChat(BaseEventBody& info);
    static void OnSendNotice(BaseEventBody& info);
    static void OnUpdateChat(BaseEventBody&) { Poll(chat); }
    static void OnUpdateNotice(BaseEventBody&) { Poll(notices); }
    static void Send(ActionType action, Channel& channel, const std::string& text, bool showsLoading);
    static void Poll(Channel& channel);
    static void Take(Channel& channel, std::vector<ChatEntity> lines);

    static Channel chat, notices;
    static int64_t _lastChatTime;
};
