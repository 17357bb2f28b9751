// Messages 1272 to 1275: chat and notices.
#include "net/GameAction.h"
#include "net/PlayerTexts.h"
#include "social/chat/ChatLogic.h"

// Sends chat messages and notices, and fetches those that others have written. Both kinds share
// the same fields, so the four messages are thin subclasses of two bases. For fetching, template
// arguments choose how the content is read and which ChatLogic method receives the decoded list.
class SendMessageAction : public GameAction {
    void SendParameter() override {
        SendInt("fromUid");
        SendInt("fromUserLv");
        SendInt("fromUserVip");
        SendText("fromName");
        SendText("content");
    }
    void DecodePackage() override { ReadInt("result"); }
};

// ReadContent is a template argument so that each instance is a plain function that RecordList can
// call with just the reader. The fields are read in the order of the packet, with the index last,
// after the content.
template <std::string (*ReadContent)(NetReader&)>
static ChatEntity DecodeMessage(NetReader& reader) {
    ChatEntity message;
    message.fromUserId = reader.getInt();
    message.fromUserLv = reader.getInt();
    message.FromUserVipLv = reader.getInt();
    message.fromName = PlayerTexts::ReadName(reader);
    message.content = ReadContent(reader);
    message.Index = reader.getInt();
    return message;
}

// Gets the messages since the last one that the client has.
template <std::string (*ReadContent)(NetReader&), void (*ApplyMessages)(std::vector<ChatEntity>)>
class GetMessagesAction : public GameAction {
    void SendParameter() override { SendInt("lastChatIndex"); }
    // The messages go into a member instead of the keyed result, and Apply takes them from there.
    void DecodePackage() override { messages = reader->RecordList(DecodeMessage<ReadContent>); }
    void Apply() override {
        // Has to come before the messages are handed over.
        AcceptStaleReply();  // chat messages are numbered, so their order of arrival doesn't matter
        // ApplyMessages takes its list by value, so this passes a copy and the member stays
        // intact.
        ApplyMessages(messages);
    }
    std::vector<ChatEntity> messages;
};

class Action1272 : public SendMessageAction {};
static const Registered<Action1272> sendChat(ActionType::SendChat);

class Action1273 : public GetMessagesAction<&PlayerTexts::ReadChatMessage, &ChatLogic::AddChatMessages> {};
static const Registered<Action1273> getChatRecord(ActionType::GetChatRecord);

class Action1274 : public SendMessageAction {};
static const Registered<Action1274> sendNotice(ActionType::SendNotice);

class Action1275 : public GetMessagesAction<&PlayerTexts::ReadNotice, &ChatLogic::AddNotices> {};
static const Registered<Action1275> getNotice(ActionType::GetNotice);
