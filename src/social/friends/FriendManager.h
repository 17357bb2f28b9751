#pragma once
#include <optional>

#include "platform/base/Tracked.h"
#include "social/friends/Slaver.h"

class ActionResult;

struct HasOtherPlayerApplyUModel {
    int result = 0;  // waiting applications
};

// The player's friends and those of them who work for the player.
class FriendManager : public Tracked {
public:
    SlaverListModel slaverListModel;
    std::optional<HasOtherPlayerApplyUModel> hasOtherPlayerApplyUModel;  // once the server has told

    void SendSlaverListReq(Handler<> callback, Handler<> onFailed = nullptr);
    void SendHasOtherPlayerApplyUReq(Handler<> callback, Handler<> onFailed = nullptr);

private:
    void TakeSlavers(const ActionResult& result);
};
