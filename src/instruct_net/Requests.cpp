/*
 * Builds the requests whose body depends on the values passed in. Two write a binary body through
 * PacketBody and take its bytes at the end; the friend requests are made from JsonRequest objects.
 */
#include "instruct_net/Requests.h"

#include "battle/BattleResult.h"
#include "modes/survival/SurviveRecords.h"
#include "platform/base/Numbers.h"

SurviveFightResultRequest::SurviveFightResultRequest(BattleResult result, const SurviveBattleResult& resultInfo)
    : BaseRequest{RequestInstruction::SurviveFightResult, {}} {
    PacketBody body;
    body(result);
    // Any other result ends the body after its 2 bytes. A win with two heroes takes 30: 2 for the
    // result, 8 for the lord, 2 for the count, 16 for the heroes and 2 for the closing number.
    if (result == BattleResult::Win) {
        int lordHp = resultInfo.lordCurHpPercent, mana = resultInfo.curMana, transformCd = resultInfo.lordTransformCd;
        body(lordHp, Short{mana}, Short{transformCd});
        body.Count(resultInfo.figherInfoMap.size());
        for (const auto& [fighterId, fighter] : resultInfo.figherInfoMap) {
            int id = fighterId, hp = RoundHalfEven(fighter.hpPercent);
            body(id, hp);
        }
        body.SkipNumber();
    }
    data = body.Take();
}

GM_EmailRequest::GM_EmailRequest(std::string sender, SendRange range, std::vector<std::string> receivers,
                                 std::string content, std::string attachment)
    : BaseRequest{RequestInstruction::GM_Email, {}} {
    PacketBody body;
    body(sender, range);
    if (range == SendRange::PartPlayer) body(receivers);
    // The flag tells the receiver whether an attachment text follows.
    bool anyAttachment = !attachment.empty();
    body(content, anyAttachment);
    if (anyAttachment) body(attachment);
    data = body.Take();
}

AddFriendInfoRequest::AddFriendInfoRequest(int type, const std::string& nickName) {
    // An empty name is left out instead of being sent as an empty field.
    if (nickName.empty()) {
        *static_cast<BaseRequest*>(this) = JsonRequest<RequestInstruction::AddFriendInfo, "type">(type);
    } else {
        *static_cast<BaseRequest*>(this) =
            JsonRequest<RequestInstruction::AddFriendInfo, "type", "nickName">(type, nickName);
    }
}

AddFriendRequest::AddFriendRequest(const std::vector<int>& lordIds) : BaseRequest{RequestInstruction::AddFriend, {}} {
    std::string list;
    for (const int id : lordIds) {
        if (!list.empty()) list += ", ";
        list += JsonRequest<RequestInstruction::AddFriend, "lordId">(id).data;
    }
    // Two ids give "[ A, B ]", where A and B are the bodies of single requests; no ids give "[
    // ]". CheckSize throws if the text is too large.
    data = PacketBody::CheckSize("[ " + list + " ]");
}
