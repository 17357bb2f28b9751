#include "social/chat/ChatManager.h"

#include <limits>

#include "app/GameManager.h"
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
    ChatEntity line;
    line.chatId = curSendChatCnt;
    curSendChatCnt = curSendChatCnt == std::numeric_limits<int>::max() ? 0 : curSendChatCnt + 1;
    return line;
}

const ChatEntity& ChatManager::CreateNewSendChat(ChatType type, const std::string& content) {
    ChatEntity line = CreateChatEntity();
    line.fromName = UserInfo::nickname;
    line.content = content;
    line.curType = type;
    line.fromUserId = BasePacket::userID();
    line.fromUserLv = UserInfo::lordInfo->level;
    line.FromUserVipLv = UserInfo::chargeMgr->VipLv;
    line.isRead = true;
    return sendCheckMap[line.chatId] = line;
}

void ChatManager::SendChatToPerson(const std::string& content, const std::string& dstName) {
    const ChatEntity& line = CreateNewSendChat(ChatType::Private, content);
    GameManager::m_instance->SendChatRequest(ChatToPersonRequest(line.chatId, dstName, content),
                                             {this, &ChatManager::OnSendResult});
}

void ChatManager::SendChatToMulti(ChatType type, const std::string& content) {
    const ChatEntity& line = CreateNewSendChat(type, content);
    GameManager::m_instance->SendChatRequest(
        ChatToMultiRequest(line.chatId, type, content, line.fromUserLv, line.fromName),
        {this, &ChatManager::OnSendResult});
}

void ChatManager::OnSendResult(BaseResponse* reply) {
    const auto& result = static_cast<const Rp_ChatSendResult&>(*reply);
    const ChatEntity* sent = sendCheckMap.Find(result.curChatId);
    if (!sent) return;
    ChatEntity line = *sent;
    line.UpdateStateFromNet(result.status);
    sendCheckMap.Remove(result.curChatId);
    onChatSend.Call(line);
}

void ChatManager::OnRececiveChat() {
    if (chatLogQueue.size() == MaxChatLog) chatLogQueue.pop_front();
    ChatEntity line;
    line.fromName = rpChatRecevied->fromNickName;
    line.content = rpChatRecevied->content;
    line.curType = rpChatRecevied->type;
    line.fromUserId = rpChatRecevied->fromUserId;
    line.fromUserLv = rpChatRecevied->fromUserLv;
    chatLogQueue.push_back(line);
    onChatReceived.Call(line);
}

void ChatManager::StartListen() {
    StopListen();
    rpChatRecevied->OnDataUpdate.Add({this, &ChatManager::OnRececiveChat});
}

void ChatManager::StopListen() {
    rpChatRecevied->OnDataUpdate.Remove({this, &ChatManager::OnRececiveChat});
}
