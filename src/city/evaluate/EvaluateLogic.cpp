#include "city/evaluate/EvaluateLogic.h"

#include "config/parameters/GameConfig.h"
#include "net/Net.h"

void EvaluateLogic::UpdateInfo(Handler<> onUpdateEnd, Handler<> onFailed) {
    if (!GameGlobalConfig::OpenEvaluate()) {
        onUpdateEnd();
        return;
    }
    auto onReply = [this, onUpdateEnd](ActionResult* result) {
        Evaluated = result->Bool("evaluated");
        onUpdateEnd();
    };
    Net::Send(ActionType::EvaluateInfo, {this, onReply}, {}, true, onFailed);
}
