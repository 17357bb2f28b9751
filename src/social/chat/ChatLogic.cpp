/*
 * Sends world chat and notices to the server and collects new ones by polling, with one Channel
 * for each kind. A text goes through Send, whose reply handler polls the channel, so even the
 * player's own message enters the queue as a received one. Poll handles no reply itself: messages
 * come in through AddChatMessages and AddNotices, and AddMessages then queues the channel's event
 * for the listeners. ResetIfServerChanged stands in front of each access to a queue, so numbers of
 * one server aren't mixed with those of another.
 */
#include "social/chat/ChatLogic.h"

#include <algorithm>

#include "app/texts/TextManger.h"
#include "app/ui/TipPool.h"
#include "config/ConfigManager.h"
#include "config/parameters/GameConfig.h"
#include "config/texts/DiasbleWord.h"
#include "login/payment/ChargeMgr.h"
#include "net/Net.h"
#include "net/records/StandardStatus.h"
#include "platform/base/Format.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/services/Preferences.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

static constexpr size_t MaxChatCnt = 50;

// Message numbers are counted per server.
static std::string LastReadMessageKey() {
    // On server 3 the key is lastReadChat3.
    return "lastReadChat" + std::to_string(UserInfo::CurServerId());
}

ChatLogic::Channel ChatLogic::chat{.pollAction = ActionType::GetChatRecord,
                                   .newMessageEvent = CustomEventType::NewChat};
ChatLogic::Channel ChatLogic::notices{.pollAction = ActionType::GetNotice,
                                      .newMessageEvent = CustomEventType::NewGlobalNotice};
int64_t ChatLogic::_lastChatTime = 0;

bool ChatEntity::isSelfSend() const {
    return fromUserId == UserInfo::RoleId;
}

void ChatEntity::UpdateStateFromNet(StandardStatus status) {
    // The exact status is lost here: anything but Success becomes DstOffLine for a private message
    // and TooBusy for the rest.
    const ChatSendState failureState =
        curType == ChatType::Private ? ChatSendState::DstOffLine : ChatSendState::TooBusy;
    curState = status == StandardStatus::Success ? ChatSendState::OK : failureState;
}

void ChatLogic::Init() {
    // Only the two fixed fields are kept. serverId becomes empty, so the next ResetIfServerChanged
    // sees a change and loads the number of the last read message.
    for (Channel* channel : {&chat, &notices})
        *channel = {.pollAction = channel->pollAction, .newMessageEvent = channel->newMessageEvent};
    // The interval counts from here too, so the first message has to wait for it.
    _lastChatTime = Clock::Now();
    const auto addListener = [](CustomEventType type, void (*handler)(BaseEventBody&)) {
        // Removing first keeps a second Init from registering the handler twice.
        EventManager::RemoveEventListener(type, handler);
        EventManager::AddEventListener(type, handler);
    };
    addListener(CustomEventType::SendChat, &ChatLogic::OnSendChat);
    addListener(CustomEventType::SendGlobalNotice, &ChatLogic::OnSendNotice);
    addListener(CustomEventType::UpdateChat, &ChatLogic::OnUpdateChat);
    addListener(CustomEventType::UpdateGlobalNotice, &ChatLogic::OnUpdateNotice);
}

// Drops the messages of another server.
ChatLogic::Channel& ChatLogic::ResetIfServerChanged(Channel& channel) {
    // Stores the new server while comparing the old one. An empty serverId differs from every
    // number, so the first use resets too.
    if (std::exchange(channel.serverId, UserInfo::CurServerId()) != UserInfo::CurServerId()) {
        channel.messages.clear();
        channel.lastMessageIndex = 0;
        channel.lastReadIndex = &channel == &chat ? Preferences::Int(LastReadMessageKey()).value_or(0) : 0;
    }
    if (channel.session != UserInfo::Session()) {  // after another login, old messages count as read
        channel.session = UserInfo::Session();
        for (ChatEntity& message : channel.messages) message.isRead = true;
    }
    return channel;
}

void ChatLogic::MarkChatAsRead() {
    // ChatQueue checks the server first, so the number saved below belongs to the server in the
    // key.
    for (ChatEntity& message : ChatQueue()) message.isRead = true;
    if (chat.lastMessageIndex > 0) Preferences::Set(LastReadMessageKey(), chat.lastMessageIndex);
}

bool ChatLogic::SendChat(const std::string& text, Handler<> onFailed) {
    if (Text::IsBlank(text)) return false;
    if (!ConfigManager::DiasbleWord.Allows(text)) {
        SimpleTip::ShowTip(TextManger::ContainsDiableWord);
        return false;
    }
    const int64_t elapsed = Clock::Now() - _lastChatTime;
    Log::Line("聊天间隔:" + std::to_string(elapsed));
    // With an interval of 10 and 4 elapsed, the tip names 6.
    if (elapsed < GameGlobalConfig::ChatInterval()) {
        SimpleTip::ShowTip(Format(TextManger::ChatTooBusy, GameGlobalConfig::ChatInterval() - elapsed));
        return false;
    }
    // Set before the reply is known, so a message that fails also starts the interval.
    _lastChatTime = Clock::Now();
    Log::Line("发送聊天:" + text);
    Send(ActionType::SendChat, chat, text, true, std::move(onFailed));
    return true;
}

void ChatLogic::OnSendChat(BaseEventBody& info) {
    SendChat(info.eventData().Text().value_or(""));
}

void ChatLogic::OnSendNotice(BaseEventBody& info) {
    const std::string text = info.eventData().Text().value_or("");
    if (!Text::IsBlank(text)) Send(ActionType::SendNotice, notices, text, false);
}

void ChatLogic::Send(ActionType action, Channel& channel, const std::string& text, bool showsLoading,
                     Handler<> onFailed) {
    // onFailed is copied here because the original is moved into Net::Send below. The reply polls
    // even after a failure; a refused notice is dropped without a tip.
    const auto onReply = [&channel, onFailed](StandardStatus result) {
        Poll(channel);
        if (result == StandardStatus::Success || &channel != &chat) return;
        SimpleTip::ShowTip(TextManger::DataError);
        onFailed();
    };
    Net::Send(action, Net::Then(Handler<StandardStatus>{UserInfo::Session(), onReply}),
              ActionParam()
                  .Int("fromUid", UserInfo::RoleId)
                  .Int("fromUserLv", UserInfo::lordInfo->level)
                  .Int("fromUserVip", UserInfo::chargeMgr->VipLv)
                  .Text("fromName", UserInfo::nickname)
                  .Text("content", text),
              showsLoading, std::move(onFailed));
}

void ChatLogic::Poll(Channel& channel) {
    Net::Send(channel.pollAction, nullptr,
              ActionParam().Int("lastChatIndex", ResetIfServerChanged(channel).lastMessageIndex), false);
}

// Adds received messages to the channel. Two polls can be pending at the same time and return the same messages, so
// known ones are skipped.
void ChatLogic::AddMessages(Channel& channel, std::vector<ChatEntity> newMessages) {
    // The loop skips numbers up to the last one added, so 12 before 11 would lose 11.
    std::ranges::stable_sort(newMessages, {}, &ChatEntity::Index);
    // If even the newest message has a lower number, the server has begun to count anew.
    if (!newMessages.empty() && newMessages.back().Index < channel.lastReadIndex) channel.lastReadIndex = 0;
    bool hasNewMessages = false;
    for (ChatEntity& message : newMessages) {
        if (message.Index <= channel.lastMessageIndex) continue;
        hasNewMessages = true;
        channel.lastMessageIndex = message.Index;
        if (channel.messages.size() > MaxChatCnt) channel.messages.pop_front();
        // Notices start unread, which is how GlobalNoticeManager finds them.
        message.isRead = &channel == &chat && (message.isSelfSend() || message.Index <= channel.lastReadIndex);
        channel.messages.push_back(std::move(message));
    }
    if (hasNewMessages) EventManager::QueueSimpleEvent(channel.newMessageEvent);
}
