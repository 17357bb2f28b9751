/*
 * Defines the type of each request that the client can send, mostly as aliases that combine an
 * instruction with the types of its fields. The order of the template arguments is the order in
 * the body, so swapping two of them changes the protocol even where the code still compiles.
 * Structs stand where an alias isn't enough: where arguments are narrowed or reordered, where
 * values are remembered, or where the fields depend on the arguments. The aliases based on
 * JsonRequest name their fields by text instead of relying on position alone. Requests with a
 * variable body derive directly from BaseRequest and fill its data in their constructors.
 */
#pragma once

#include <string>
#include <vector>

#include "instruct_net/BaseRequest.h"
#include "instruct_net/Records.h"

// This class and the struct below are used here only by reference, so declaring them is enough and
// their headers aren't needed.
class BattleStrategy;
struct SurviveBattleResult;
// A scoped enumeration without a stated type is based on int, so these declarations already make
// complete types that can serve as template arguments. A definition elsewhere must keep int as its
// base, or it no longer matches. In a binary body PacketBody sends an enumeration as 2 bytes, so
// its values must fit into 16 bits.
enum class ArenaZhenRongType;
enum class BattleResult;
enum class BattleType;
enum class ChatType;
enum class GangPartyType;
enum class GetInfoType;
enum class LotteryDrawType;
enum class MineFightType;
enum class ShopType;

// All requests of the instruct protocol. Comments name the fields in their order. An int16_t has 2 bytes, an int 4.

// --- Login, role, tutorials

using LoginRequest = Request<RequestInstruction::Login, std::string, std::string>;  // name, password
using SdkLoginRequest =  // user id, user name, channel (app store), token, product code
    Request<RequestInstruction::SdkLogin, std::string, std::string, std::string, std::string, std::string>;
using GetGuideInfoRequest = Request<RequestInstruction::GetGuideInfo>;
using CompleteGuideRequest = Request<RequestInstruction::CompleteGuide, int16_t>;  // completed tutorial step
using TotalInfoRequest = Request<RequestInstruction::TotalInfo>;
using HeartBeatRequest = Request<RequestInstruction::HeartBeat>;

// Besides building the body, this request remembers its arguments in static members, so code that
// no longer has the request object can still find out what was asked for. Creating another request
// overwrites them, whether or not the earlier one succeeded.
struct CreateRoleRequest : Request<RequestInstruction::CreateRole, std::string, int> {
    static inline std::string newNickName;  // name in the last request to create a role
    // Holds the id as it was passed in, not the 16-bit value that is sent. It is 0 until the first
    // request is created.
    static inline int newLordID = 0;

    // The id passes through uint16_t and is then sent as an int, so the upper 2 of its 4 bytes are
    // always 0: an id of 258 gives the bytes 2, 1, 0, 0. Only ids from 0 to 65535 arrive
    // unchanged; 65537 would be sent as 1, and -1 as 65535.
    CreateRoleRequest(const std::string& nickName, int lordId) : Request(nickName, static_cast<uint16_t>(lordId)) {
        // Both members are set as soon as the object is constructed, before anything can be sent,
        // so they don't show that a role exists.
        newNickName = nickName;
        newLordID = lordId;
    }
};

// --- Battles and lineups

using GetZhenRongRequest = Request<RequestInstruction::GetZhenRong>;
using FighterShangZhenRequest = Request<RequestInstruction::FighterShangZhen, int16_t, int>;  // hero type, hero id
using BattleRequest = Request<RequestInstruction::StartBattle, int16_t, NetZhenRongInfo>;     // battle id, lineup
using BattleProgressRequest = Request<RequestInstruction::BattleProgress>;
using BattleResultRequest = Request<RequestInstruction::BattleResult, BattleResult, int16_t>;  // result, star count
using GetBattleRecordRequest = Request<RequestInstruction::GetBattleRecord>;
using WipeOutBattleRequest = Request<RequestInstruction::WipeOutBattle, int16_t, int16_t>;  // battle id, times
using BossBattleInfoRequest = Request<RequestInstruction::SpecialBattleInfo, BattleType>;
using StartBossBattleRequest =  // battle type, battle id, lineup
    Request<RequestInstruction::StartBossBattle, BattleType, int16_t, NetZhenRongInfo>;
using BossBattleResultRequest = Request<RequestInstruction::BossBattleResult, BattleResult>;
using DemoBattleRequest = Request<RequestInstruction::DemoBattle>;
using GuardBattleInfoRequest = Request<RequestInstruction::GuardBattleInfo>;
using GuardBattleRequest = Request<RequestInstruction::GuardBattle, int16_t, NetZhenRongInfo>;  // battle id, lineup
using GuardBattleResultRequest =  // result, number of waves won
    Request<RequestInstruction::GuardBattleResult, BattleResult, int16_t>;

// Needs its own constructor only for the conversion of the id; the body is a single int.
struct BuyBattleCntRequest : Request<RequestInstruction::BuyBattleCnt, int> {
    // As in CreateRoleRequest, the id is cut to 16 bits but takes 4 bytes. A battle id of 300 is
    // sent as 44, 1, 0, 0, and ids outside 0 to 65535 would lose their upper part. The constructor
    // is explicit, so a plain number doesn't silently turn into a request.
    explicit BuyBattleCntRequest(int battleId) : Request(static_cast<uint16_t>(battleId)) {}
};

// --- Arena

using StartArenaBattleRequest =
    Request<RequestInstruction::StartArenaBattle, int, NetZhenRongInfo>;  // opponent's id, lineup
using SaveArenaZhenRongRequest = Request<RequestInstruction::SaveArenaZhenRong, ArenaZhenRongType, NetZhenRongInfo>;
using RefreshArenaTargetRequest = Request<RequestInstruction::RefreshArenaTarget, int16_t>;  // number of opponents
using ArenaBattleResultRequest = Request<RequestInstruction::ArenaBattleResult, BattleResult>;
using ArenaBattleInfoRequest = Request<RequestInstruction::ArenaBattleInfo>;
using GetArenaStrategyRequest = Request<RequestInstruction::GetArenaStrategy>;
using CheckPlayerArenaZhenRongRequest = Request<RequestInstruction::CheckPlayerArenaZhenRong, int>;  // player id
using CheckArenaRankListRequest =
    Request<RequestInstruction::CheckArenaRankList, int16_t, int16_t>;  // first rank, last rank
using CheckArenaZhenRongRequest = Request<RequestInstruction::CheckArenaZhenRong, ArenaZhenRongType>;
using BuyArenaCntRequest = EmptyRequest<RequestInstruction::BuyArenaCnt>;
using ResetArenaCdRequest = Request<RequestInstruction::ResetArenaCd>;

// The protocol doesn't define an encoding of cast plans (the order of automatic casting), so the body is empty.
struct SaveArenaStrategyRequest : EmptyRequest<RequestInstruction::SaveArenaStrategy> {
    // The parameter has no name because nothing is taken from it: two different plans give the
    // same request. Code that needs the plan later has to keep it itself.
    explicit SaveArenaStrategyRequest(const BattleStrategy&) {}
};

// --- Mines. A mine is named by three numbers: its city, its page and the mine on this page.

using MineWorldInfoRequest = Request<RequestInstruction::MineWorldInfo>;
using MineCityPageInfoRequest = Request<RequestInstruction::MineCityPageInfo, int16_t, int16_t>;
using MineDetailInfoRequest = Request<RequestInstruction::MineDetailInfo, int16_t, int16_t, int16_t>;
using MineGetExtraAwardRequest = Request<RequestInstruction::MineGetExtraAward, int16_t, int16_t, int16_t>;
using SaveMineZhenRongRequest =
    Request<RequestInstruction::SaveMineZhenRong, int16_t, int16_t, int16_t, NetZhenRongInfo>;
using PrepareMineFightRequest = Request<RequestInstruction::PrepareMineFight, MineFightType, int16_t, int16_t, int16_t>;
using StartMineFightRequest =
    Request<RequestInstruction::StartMineFight, MineFightType, int16_t, int16_t, int16_t, NetZhenRongInfo>;
using MineFightResultRequest = Request<RequestInstruction::MineFightResult, BattleResult>;
using UserMineBriefRequest = Request<RequestInstruction::UserMineBrief>;
using GetMyInMineZhenRongRequest = Request<RequestInstruction::GetMyInMineZhenRong, int16_t, int16_t, int16_t>;
using GetMineBattleMailRequest = Request<RequestInstruction::GetMineBattleMail>;
using DeleteAllMineMailRequest = Request<RequestInstruction::DeleteAllMineMail>;
using GetMineRewardMailRequest = Request<RequestInstruction::GetMineRewardMail>;

// --- Survival

using SurviveInfoRequest = Request<RequestInstruction::SurviveInfo>;
using SurviveAwardRequest = Request<RequestInstruction::SurviveAward>;
using SurviveEnemyInfoRequest = Request<RequestInstruction::SurviveEnemyInfo>;
using SurviveFightPrepareRequest = Request<RequestInstruction::SurviveFightPrepare>;
using SurviveFightRequest = Request<RequestInstruction::SurviveFight, NetZhenRongInfo>;
using SurviveResetProgressRequest = Request<RequestInstruction::SurviveResetProgress>;
using SurviveRevivalRequest = Request<RequestInstruction::SurviveRevival>;

// Derives from BaseRequest because a fixed list of field types can't express this body: the
// details of the fight follow the result only after a win, and the number of heroes varies.
struct SurviveFightResultRequest : BaseRequest {
    // Everything needed from resultInfo is copied into the body during construction, so it needn't
    // outlive the call. Unless the result is a win, its contents have no effect. The constructor
    // throws if there are too many heroes for the 16-bit count or if the body exceeds the size of
    // a packet.
    SurviveFightResultRequest(BattleResult result, const SurviveBattleResult& resultInfo);
};

// --- Heroes, lord, beasts, items

using FighterInfoRequest = Request<RequestInstruction::FighterInfo>;
using ItemInfoRequest = Request<RequestInstruction::ItemInfo>;
using PutOnEquipRequest = Request<RequestInstruction::PutOnEquip, int, int16_t, int16_t>;  // hero id, item type, slot
using SellItemRequest = Request<RequestInstruction::SellItem, int16_t, int>;               // item type, count
using CompoundItemRequest = Request<RequestInstruction::CompoundItem, int16_t>;
using FighterUpStageRequest = Request<RequestInstruction::FighterUpStage, int>;
// In the next two requests, the last field is 0 if general soul stones may be used, and 1 if not.
using SoulStoneSummonRequest = Request<RequestInstruction::SoulStoneSummon, int16_t, int16_t>;
using FighterUpStarRequest = Request<RequestInstruction::FighterUpStar, int16_t, int, int16_t>;  // hero type, hero id
using GetSkillPointInfoRequest = Request<RequestInstruction::GetSkillPointInfo>;
using FighterUpSkillRequest =  // hero type, hero id, skill type, skill slot
    Request<RequestInstruction::FighterUpSkill, int16_t, int, int16_t, int16_t>;
using BuySkillPointRequest = Request<RequestInstruction::BuySkillPoint>;
using UseItemStrengthRequest = Request<RequestInstruction::UseItemStrength, int16_t, int16_t>;  // item type, count
using UseItemExpRequest = Request<RequestInstruction::UseItemExp, int16_t, int16_t, int>;  // item type, count, hero id
using LordInfoRequest = Request<RequestInstruction::LordInfo>;
using LordUpEquipLvRequest =  // slot, item type, whether to raise it to the maximum level
    Request<RequestInstruction::LordEquipUpLevel, int16_t, int16_t, bool>;
using LordUpEquipStageRequest = Request<RequestInstruction::LordEquipUpStage, int16_t, int16_t>;
using LordUpAllEquipRequest = Request<RequestInstruction::LordAllEquipUpLevel>;
using BeastUpStageRequest = Request<RequestInstruction::BeastUpStage, int16_t>;
using BeastUpLvRequest =
    Request<RequestInstruction::BeastUpLv, int16_t, bool>;  // beast type, whether to raise it to the maximum level
using BeastBuyItemRequest = Request<RequestInstruction::BeastBuyItem, int16_t, int16_t>;  // beast type, count

// --- Tasks, stamina, shops, lottery, gold exchange and sign-in

using MainTaskInfoRequest = Request<RequestInstruction::MainTaskInfo>;
using FinishMainTaskRequest = RequestWithSubject<Request<RequestInstruction::FinishMainTask, int16_t>, int16_t>;
using DailyTaskInfoRequest = Request<RequestInstruction::DailyTaskInfo>;
using FinishDailyTaskRequest = RequestWithSubject<Request<RequestInstruction::FinishDailyTask, int16_t>, int16_t>;
using GetStrengthInfoRequest = Request<RequestInstruction::GetStrengthInfo>;
using BuyStrengthRequest = Request<RequestInstruction::BuyStrengh>;
using ShopInfoRequest = Request<RequestInstruction::ShopInfo, ShopType>;
using BuyShopItemRequest = RequestWithSubject<Request<RequestInstruction::BuyShopItem, ShopType, int16_t>, ShopType>;
using RefreshShopInfoRequest = Request<RequestInstruction::RefreshShopInfo, ShopType>;
using LotteryDrawRequest = Request<RequestInstruction::LotteryDraw, LotteryDrawType>;
using LotteryInfoRequest = Request<RequestInstruction::LotteryInfo>;
using GoldExchangeInfoRequest = Request<RequestInstruction::GoldExchangeInfo>;
using GoldExchangeStartRequest = Request<RequestInstruction::GoldExchangeStart>;
using SighInInfoRequest = Request<RequestInstruction::SighInInfo>;
using SighInTodayRequest = Request<RequestInstruction::SighInToday>;
using SighInGiftBagRequest = Request<RequestInstruction::SighInGiftBag>;

// --- Chat and mail

using ChatLoginRequest = Request<RequestInstruction::ChatLogin, std::string, std::string>;  // name, password
using ChatLogoutRequest = Request<RequestInstruction::ChatLogout>;
using ChatReceivedRequest = EmptyRequest<RequestInstruction::ChatReceived>;
using ChatToPersonRequest =  // message id, receiver's name, content
    Request<RequestInstruction::ChatToPerson, int, std::string, std::string>;
using GlobalNoticeRequest = Request<RequestInstruction::GlobalNotice, std::string>;
using GetMailListRequest = Request<RequestInstruction::GetMailList, GetInfoType>;
using GetMailDetailRequest = Request<RequestInstruction::GetMailDetail, int>;
using GetMailAttachmentRequest = Request<RequestInstruction::GetMailAttachment, int>;

// The fields are message id, chat type, level, the sender's name and the content.
struct ChatToMultiRequest : Request<RequestInstruction::ChatToMulti, int, ChatType, int16_t, std::string, std::string> {
    // The parameters are in another order than the fields: the content comes third here but last
    // in the body, after the level and the name. As content and name have the same type, the
    // compiler doesn't notice if a caller swaps them. The level is cut to 16 bits, so it has to
    // lie within -32768 to 32767.
    ChatToMultiRequest(int id, ChatType type, const std::string& content, int level, const std::string& name)
        : Request(id, type, static_cast<int16_t>(level), name, content) {}
};

// The list of receivers and the attachment are optional parts of this body, so it is put together
// in the constructor instead of by a list of field types. With sender "GM", all players as the
// range, content "Hi" and no attachment it takes 12 bytes: 4 for the sender, 2 for the range, 4
// for the content and 2 for the attachment flag.
struct GM_EmailRequest : BaseRequest {
    // These numbers are sent as they are, in 2 bytes, so they belong to the protocol and mustn't
    // be renumbered. The range also decides whether the receivers are part of the body.
    enum class SendRange { AllPlayer = 1, PartPlayer = 2 };
    // The arguments are taken by value because PacketBody binds its fields to variables that it
    // could modify, even when it only writes. The receivers count only for PartPlayer and are left
    // out for AllPlayer, even if the list isn't empty. Leaving out the attachment, or passing an
    // empty one, sends a false flag and no text after it.
    GM_EmailRequest(std::string sender, SendRange range, std::vector<std::string> receivers, std::string content,
                    std::string attachment = {});
};

// --- Gang

using GetMyGangRequest = Request<RequestInstruction::GetMyGang>;
using CreateGangRequest = Request<RequestInstruction::CreateGang, std::string, std::string>;  // name, icon
using JoinGangRequest = Request<RequestInstruction::JoinGang, int>;
using QuickJoinGangRequest = Request<RequestInstruction::QuickJoinGang>;
using DiceShowRequest = Request<RequestInstruction::DiceShow>;
using ThrowDiceRequest = Request<RequestInstruction::ThrowDice>;
using ChangeThrowRequest = Request<RequestInstruction::ChangeThrow>;
using DiceOkRequest = Request<RequestInstruction::DiceOk>;
using MemberListRequest = Request<RequestInstruction::MemberList>;
using ChangeBadgeRequest = JsonRequest<RequestInstruction::ChangeBadge, "icon">;
using DissolveGangRequest = Request<RequestInstruction::dissolveGang>;
using ChangeNoticeRequest = JsonRequest<RequestInstruction::ChangeNotice, "content">;
using ApplyListRequest = Request<RequestInstruction::ApplyList>;
using AgreeJoinRequest = JsonRequest<RequestInstruction::AgreeJoin, "lordId">;
using RefuseJoinRequest = JsonRequest<RequestInstruction::RefuseJoin, "lordId">;
using GangDonateRequest = JsonRequest<RequestInstruction::GangDonate, "level">;
using GangPartyInfoRequest = Request<RequestInstruction::GangPartyInfo>;
using OpenGangPartyRequest = RequestWithSubject<JsonRequest<RequestInstruction::OpenGangParty, "type">, GangPartyType>;
using JoinGangPartyRequest = JsonRequest<RequestInstruction::JoinGangParty, "type">;

// --- Friends and slaves

using FriendListRequest = Request<RequestInstruction::FriendList>;
using AmICarriedRequest = Request<RequestInstruction::AmICarried>;
using WarReportRequest = JsonRequest<RequestInstruction::WarReport, "type">;
using FriendApplyListRequest = JsonRequest<RequestInstruction::FriendApplyList, "type">;
using DelFriendRequest = JsonRequest<RequestInstruction::DelFriend, "lordId">;
using ShowSlaveFriendInfoRequest = JsonRequest<RequestInstruction::ShowSlaveFriendInfo, "lordId">;
using SalveReportListRequest = JsonRequest<RequestInstruction::SalveReportList, "lordId">;
using ReceivePowerRequest = RequestWithSubject<JsonRequest<RequestInstruction::ReceivePower, "lordId", "power">, int>;
using GivePowerRequest = RequestWithSubject<JsonRequest<RequestInstruction::GivePower, "lordId", "power">, int>;

// Suggests players, or searches for a player by name.
struct AddFriendInfoRequest : BaseRequest {
    // The name decides which form is built: without one, the body has only the type, and with one
    // it has the type and the name. The two forms are different JsonRequest types, so this struct
    // derives from their common base and takes over the finished request.
    explicit AddFriendInfoRequest(int type, const std::string& nickName = {});
};
// Asks for several players in a single request. Its body is a JSON array with one element per
// player, which the JsonRequest aliases with their fixed fields can't produce.
struct AddFriendRequest : BaseRequest {
    // The elements keep the order of lordIds, and an id that occurs twice is sent twice. An empty
    // list still makes a request, with an empty array. The length grows with the number of ids,
    // and the constructor throws if the text is too large for a packet.
    explicit AddFriendRequest(const std::vector<int>& lordIds);
};
