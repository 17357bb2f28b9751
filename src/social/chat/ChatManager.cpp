/*
 * Sends chat requests and matches each result to its message by id, and logs the messages pushed
 * by the server. CreateNewSendChat keeps a copy in sendCheckMap until OnSendResult takes it out
 * and reports it through onChatSend. Pushed messages arrive in rpChatRecevied, whose update calls
 * OnRececiveChat once StartListen has run.
 */
#include "social/chat/ChatManager.h"

#include <limits>

#include "game/GameManager.h"
#include "instruct_net/BasePacket.h"
#include "instruct_net/Requests.h"
#include "instruct_net/ResponseMap.h"
#include "instruct_net/replies/Chat.h"
#include "login/payment/ChargeMgr.h"
#include "player/LordInfo.h"
#include "player/UserInfo.h"

ChatManager::ChatManager()
    : rpChatRecevied(ResponseMap::instance().Get<Rp_ChatRecevied>(ResponseInstruction::ChatReceived_rp)) {}

ChatEntity ChatManager::CreateChatEntity() {
    ChatEntity message;
    message.chatId = curSendChatCnt;
    // Starts again at 0 after the largest int, since going past it would overflow.
    curSendChatCnt = curSendChatCnt == std::numeric_limits<int>::max() ? 0 : curSendChatCnt + 1;
    return message;
}

const ChatEntity& ChatManager::CreateNewSendChat(ChatType type, const std::string& content) {
    ChatEntity message = CreateChatEntity();
    message.fromName = UserInfo::nickname;
    message.content = content;
    message.curType = type;
    message.fromUserId = BasePacket::userID();
    message.fromUserLv = UserInfo::lordInfo->level;
    message.FromUserVipLv = UserInfo::chargeMgr->VipLv;
    message.isRead = true;
    // The returned reference is to the map's entry, not to the local message, so it lasts until
    // the entry is removed.
    return sendCheckMap[message.chatId] = message;
}

void ChatManager::SendChatToPerson(const std::string& content, const std::string& dstName) {
    const ChatEntity& message = CreateNewSendChat(ChatType::Private, content);
    GameManager::m_instance->SendChatRequest(ChatToPersonRequest(message.chatId, dstName, content),
                                             {this, &ChatManager::OnSendResult});
}

void ChatManager::SendChatToMulti(ChatType type, const std::string& content) {
    const ChatEntity& message = CreateNewSendChat(type, content);
    GameManager::m_instance->SendChatRequest(
        ChatToMultiRequest(message.chatId, type, content, message.fromUserLv, message.fromName),
        {this, &ChatManager::OnSendResult});
}

void ChatManager::OnSendResult(BaseResponse* reply) {
    const auto& result = static_cast<const Rp_ChatSendResult&>(*reply);
    const ChatEntity* sentMessage = sendCheckMap.Find(result.curChatId);
    // An id without an entry, such as a result that comes twice, is ignored.
    if (!sentMessage) return;
    // Copied, because the entry is removed before the listeners get the message.
    ChatEntity message = *sentMessage;
    message.UpdateStateFromNet(result.status);
    sendCheckMap.Remove(result.curChatId);
    onChatSend.Call(message);
}

void ChatManager::OnRececiveChat() {
    if (chatLogQueue.size() == MaxChatLog) chatLogQueue.pop_front();
    // The reply is copied field by field; the VIP level and Index aren't filled, so they stay 0.
    ChatEntity message;
    message.fromName = rpChatRecevied->fromNickName;
    message.content = rpChatRecevied->content;
    message.curType = rpChatRecevied->type;
    message.fromUserId = rpChatRecevied->fromUserId;
    message.fromUserLv = rpChatRecevied->fromUserLv;
    chatLogQueue.push_back(message);
    onChatReceived.Call(message);
}

void ChatManager::StartListen() {
    // Removing first means that a repeated login doesn't add the handler twice.
    StopListen();
    rpChatRecevied->OnDataUpdate.Add({this, &ChatManager::OnRececiveChat});
}

void ChatManager::StopListen() {
    rpChatRecevied->OnDataUpdate.Remove({this, &ChatManager::OnRececiveChat});
}
