// Chat and notices: 1272 to 1275.
#include "net/GameAction.h"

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

// What others have said since the last one the player has, in the order of its index.
class GetWordsAction : public GameAction {
    void SendParameter() override { SendInt("lastChatIndex"); }
    void DecodePackage() override {
        std::vector<ActionResult> lines = ReadResults([&] {
            ReadInt("fromUid");
            ReadInt("fromLv");
            ReadInt("fromVipLv");
            ReadText("fromNick");
            ReadText("content");
            ReadInt("index");
        });
        if (lines.empty()) return;
        std::ranges::stable_sort(lines, {}, [](const ActionResult& line) { return line.Int("index"); });
        Keep("chatList", std::move(lines));
    }
};

class Action1272 : public SendWordsAction {};
static const Registered<Action1272> action1272(ActionType::SendChat);

class Action1273 : public GetWordsAction {};
static const Registered<Action1273> action1273(ActionType::GetChatRecord);

class Action1274 : public SendWordsAction {};
static const Registered<Action1274> action1274(ActionType::SendNotice);

class Action1275 : public GetWordsAction {};
static const Registered<Action1275> action1275(ActionType::GetNotice);
