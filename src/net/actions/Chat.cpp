// Messages 1272 to 1275: chat and notices.
#include "net/GameAction.h"
#include "social/chat/ChatLogic.h"

class SendWordsAction : public GameAction {
    void SendParameter() override {
        SendInt("fromUid");
        SendInt("fromUserLv");
        SendInt("fromUserVip");
        SendText("fromName");
        SendText("content");
    }
    void DecodePackage() override { ReadInt("result"); }
};

static ChatEntity DecodeLine(NetReader& reader) {
    ChatEntity line;
    line.fromUserId = reader.getInt();
    line.fromUserLv = reader.getInt();
    line.FromUserVipLv = reader.getInt();
    line.fromName = reader.readString();
    line.content = reader.readString();
    line.Index = reader.getInt();
    return line;
}

// Gets the messages since the last one that the client has.
template <void (*Take)(std::vector<ChatEntity>)>
class GetWordsAction : public GameAction {
    void SendParameter() override { SendInt("lastChatIndex"); }
    void DecodePackage() override { lines = reader->RecordList(DecodeLine); }
    void Apply() override {
        AcceptStaleReply();  // chat messages are numbered, so their order of arrival doesn't matter
        Take(lines);
    }
    std::vector<ChatEntity> lines;
};

class Action1272 : public SendWordsAction {};
static const Registered<Action1272> action1272(ActionType::SendChat);

class Action1273 : public GetWordsAction<&ChatLogic::ApplyChat> {};
static const Registered<Action1273> action1273(ActionType::GetChatRecord);

class Action1274 : public SendWordsAction {};
static const Registered<Action1274> action1274(ActionType::SendNotice);

class Action1275 : public GetWordsAction<&ChatLogic::ApplyNotices> {};
static const Registered<Action1275> action1275(ActionType::GetNotice);
