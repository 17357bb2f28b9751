// Rank lists: 2101.
#include "net/GameAction.h"

class Action2101 : public GameAction {
    void SendParameter() override { SendInt("rankType"); }
    void DecodePackage() override {
        ReadDate("timeNow");
        ReadList("rankList", [&] {
            ReadInt("userId");
            ReadInt("ranking");
            ReadText("headIcon");
            ReadText("nickName");
            ReadInt("score");
            ReadInt("vipLv");
        });
        if (!ReadByteFlag("isMyRankingExist")) return;
        ReadInt("myRanking");
        ReadInt("myScore");
    }
};
static const Registered<Action2101> action2101(ActionType::RankInfo);
