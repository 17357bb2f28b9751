/*
 * Defines the JSON replies for friends, stamina gifts, war reports and slaves. The free Fields
 * overloads describe single records, and the replies' own Fields methods use them for lists or
 * nested objects. Apply then passes the data to the friend manager; replies without an Apply of
 * their own, such as the list of slave reports, just hold the data.
 */
#pragma once

#include <vector>

#include "instruct_net/BaseResponse.h"
#include "social/friends/Friend.h"
#include "social/friends/Slaver.h"

void Fields(JsonBody& body, Friend& friendInfo);
void Fields(JsonBody& body, WarReport& report);

// A player of whom only name and icon are known.
struct SuggestedPlayer : Friend {};
void Fields(JsonBody& body, SuggestedPlayer& player);

struct Rp_FriendList : JsonResponse {
    std::vector<Friend> friendList;
    // The list has no key here, unlike in Rp_MemberList, where it is a named value within an
    // object.
    void Fields(JsonBody& body) override { body.List(friendList); }
    void Apply() override;
};

struct Rp_AmICarried : JsonResponse {
    AmICarriedState amICarried{};
    void Fields(JsonBody& body) override { body("result", amICarried); }
    void Apply() override;
};

struct Rp_WarReport : JsonResponse {
    std::vector<WarReport> warReportList;
    void Fields(JsonBody& body) override { body.List(warReportList); }
    void Apply() override;
};

struct Rp_AddFriendInfo : JsonResponse {
    // Uses the reduced record, so members such as powerState keep their defaults and say nothing
    // about the player.
    std::vector<SuggestedPlayer> addFriendList;
    void Fields(JsonBody& body) override { body.List(addFriendList); }
    void Apply() override;
};

struct Rp_AddFriend : ResultResponse<AddFriendState> {};

struct Rp_FriendApplyList : JsonResponse {
    std::vector<SuggestedPlayer> applyList;
    void Fields(JsonBody& body) override { body.List(applyList); }
    void Apply() override;
};

struct Rp_DelFriend : ResultResponse<DelFriendState> {};

// For a former slave, only the earnings are sent.
struct Rp_ShowSlaveFriendInfo : JsonResponse {
    ShowSlaveFriendInfoState result{};
    std::string icon, nickName;
    bool isSpeedup = false;
    // The three remaining values are filled only while result is Slaving; output is filled for
    // each result.
    int output = 0, remainCompressCDTime = 0, remainPlacateBullyCDTime = 0, remainPlacateBullyTimes = 0;
    int slaveTime = 0;
    void Fields(JsonBody& body) override;
    void Apply() override;
};

// The numbers are written out so that adding a type can't shift the existing ones.
enum class SalveReportType { Compress = 0, Placate = 1, Bully = 2 };
struct AwardItem {
    int itemId = 0, count = 0;
};
struct SalveReport {
    SalveReportType type{};
    std::string nickName;
    AwardItem awardItem;
};
void Fields(JsonBody& body, AwardItem& item);
void Fields(JsonBody& body, SalveReport& report);

struct Rp_SalveReportList : JsonResponse {
    std::vector<SalveReport> reportList;
    void Fields(JsonBody& body) override { body.List(reportList); }
};

// The reply to receiving and to giving stamina.
struct Rp_ReceivePower : JsonResponse {
    StandardStatus result{};
    // Filled only if result is Success; otherwise it doesn't tell the current stamina.
    int myCurPower = 0;
    FriendPowerState powerState{};
    void Fields(JsonBody& body) override;
    void Apply() override;
};
// Inherits the fields unchanged, since both replies have the same body, but is a type of its own
// so that it can be registered for a second instruction.
struct Rp_GivePower : Rp_ReceivePower {
    void Apply() override;
};
