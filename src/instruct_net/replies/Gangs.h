/*
 * Defines the replies for gangs: membership, the dice game, donations and parties. Some have a
 * binary body (PacketBody), others are JSON, which uses keys instead of a fixed order. Changes to
 * the player are made in Apply, in part through the gang manager, whose dice model is carried from
 * one dice reply to the next: a throw stores the numbers that a later change replaces in part.
 * Replies that only report a result have no body fields of their own.
 */
#pragma once

#include <string>
#include <vector>

#include "instruct_net/BaseResponse.h"
#include "instruct_net/replies/Friends.h"
#include "social/gang/GangRecords.h"

// A forward declaration is enough, as Rp_DiceShow only holds a pointer to it.
struct DiceAwardConfig;

// The player's gang, or the gangs that he can join.
struct Rp_GetMyGang : StatusResponse<> {
    // position is filled only for the player's own gang; in the entries of gangList it keeps its
    // default.
    struct GangInfo : Gang {
        GangPosition position{};
    };
    bool isJoined = false;
    GangInfo myGangInfo;
    // Use this as the limit when going through gangList, not the size of the vector, which may
    // include entries of an earlier reply.
    int gangCnt = 0;
    std::vector<GangInfo> gangList;  // only the first gangCnt entries belong to this reply
    void Fields(PacketBody& body) override;
};

struct Rp_CreateGang : StatusResponse<> {};

enum class JoinStatus { Joined = 0, Applyed = 1, ApplyTimesUp = 2 };
// The template argument is the type of the status. Replies that give none, such as Rp_CreateGang,
// use the default, which is compared with StandardStatus elsewhere.
struct Rp_JoinGang : StatusResponse<JoinStatus> {};

enum class QuickJoinStatus { Success = 0, NoFitGang = 1 };
struct Rp_QuickJoinGang : StatusResponse<QuickJoinStatus> {};

// The state decides the form of Rp_DiceShow: only turnning comes with dice numbers.
enum class DiceState { newTurn = 0, turnning = 1 };
struct Rp_DiceShow : PacketResponse {
    DiceState state{};
    int remainTimes = 0, changeTimes = 0, diamondChangeTimes = 0;
    std::string todayBest;
    std::vector<int> diceNums;
    // Points to a row of the configuration and isn't owned here, so it must not be deleted. It is
    // null until a reply with at least one six has been read.
    const DiceAwardConfig* award = nullptr;  // reward for the current number of sixes
    void Fields(PacketBody& body) override;
};

enum class ThrowDiceState { Success = 0, TimesEnough = 1, Throwing = 2 };
struct Rp_ThrowDice : StatusResponse<ThrowDiceState> {
    std::vector<int> diceNums;
    void Fields(PacketBody& body) override { body(diceNums); }
    void Apply() override;
};

enum class ChangeThrowState { Success = 0, TimesEnough = 1 };
struct Rp_ChangeThrow : StatusResponse<ChangeThrowState> {
    // Holds only the dice thrown again, so its size can be smaller than the number of dice, and an
    // index here isn't an index into the dice on the table.
    std::vector<int> diceNums;
    void Fields(PacketBody& body) override { body(diceNums); }
    void Apply() override;
};

struct DiceAwardModel {
    // count is the amount of this award and curCount the total in the bag afterwards; Apply uses
    // just the latter.
    int typeId = 0, count = 0, curCount = 0;
};
void Fields(PacketBody& body, DiceAwardModel& award);
struct Rp_DiceOk : StatusResponse<> {
    std::vector<DiceAwardModel> awardList;
    void Fields(PacketBody& body) override { body(awardList); }
    void Apply() override;
};

struct Member {
    int lordId = 0;
    std::string icon, nickName;
    int lv = 0;
    GangPosition position{};
    int lastLoginTime = 0, contribute = 0;
};
struct Applyer {
    int lordId = 0;
    std::string icon, nickName;
    int lv = 0;
};
void Fields(JsonBody& body, Member& member);
void Fields(JsonBody& body, Applyer& applyer);

// The list stands under a key, so body is called with a name instead of body.List.
struct Rp_MemberList : JsonResponse {
    std::vector<Member> memberList;
    void Fields(JsonBody& body) override { body("memberList", memberList); }
};
struct Rp_ApplyList : JsonResponse {
    std::vector<Applyer> applyList;
    void Fields(JsonBody& body) override { body("applyList", applyList); }
};

struct Rp_ChangeBadge : ResultResponse<> {};
struct Rp_DissoloveGang : ResultResponse<> {};
struct Rp_ChangeNotice : ResultResponse<> {};
struct Rp_AgreeJoin : ResultResponse<> {};
struct Rp_RefuseJoin : ResultResponse<> {};

struct Rp_GangDonate : JsonResponse {
    StandardStatus result{};
    // Cleared by Fields if the result isn't Success, which Apply relies on. AwardItem is shared
    // with the slave reports.
    std::vector<AwardItem> awards;
    void Fields(JsonBody& body) override;
    void Apply() override;
};

void Fields(JsonBody& body, GangParty& party);
struct Rp_GangPartyInfo : JsonResponse {
    std::vector<GangParty> gangPartyList;
    void Fields(JsonBody& body) override { body.List(gangPartyList); }
    void Apply() override;
};

// Holds the new total of an item, in contrast to AwardItem, whose count is a difference in the
// donation reply.
struct ItemModel {
    int itemId = 0, curItemCount = 0;
};
void Fields(JsonBody& body, ItemModel& item);

enum class OpenGangPartyResult { Success = 0, OpenedByOthers = 1 };
struct Rp_OpenGangParty : JsonResponse {
    OpenGangPartyResult result{};
    std::vector<ItemModel> itemList;
    int curPower = -1;  // -1 if the reply doesn't contain the stamina
    void Fields(JsonBody& body) override;
    void Apply() override;
};

enum class JoinGangPartyResult { Success = 0, Closed = 1, HaveJoined = 2 };
struct Rp_JoinGangParty : JsonResponse {
    JoinGangPartyResult result{};
    // An itemId of 0 means that the reply brought no item.
    ItemModel item;
    // Unlike in Rp_OpenGangParty, the stamina is handled without asking whether it is present, and
    // Apply ignores 0.
    int curPower = 0;
    void Fields(JsonBody& body) override;
    void Apply() override;
};
