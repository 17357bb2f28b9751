/*
 * Keeps the protocol's message numbers in one list and expands it into a request and a reply
 * enumeration. Code that needs something for each message defines a two-argument macro, passes it
 * to INSTRUCTIONS and undefines it again, as the enumerations here and the InstructionName
 * switches do. One new EACH entry therefore adds the request, its reply and both names. Messages
 * whose reply is named differently are written by hand in the enumerations and need their own
 * cases in InstructionName.
 */
#pragma once

#include <cstdint>
#include <string_view>

// clang-format off

// Numbers of requests and replies. A reply has the same name as its request and its number plus 1000, except
// for the three pairs that the enumerations add.
#define INSTRUCTIONS(EACH) \
    EACH(1001, Register) EACH(1002, Login) EACH(1003, Logout) \
    EACH(1104, GetZhenRong) EACH(1105, CompleteGuide) EACH(1106, GetGuideInfo) EACH(1107, CreateRole) \
    EACH(1108, StartBattle) EACH(1109, BattleProgress) EACH(1110, BattleResult) EACH(1111, FighterInfo) \
    EACH(1112, ItemInfo) EACH(1113, PutOnEquip) EACH(1114, SellItem) EACH(1115, CompoundItem) \
    EACH(1116, FighterUpStage) EACH(1117, LordInfo) EACH(1118, LordEquipUpLevel) EACH(1119, LordEquipUpStage) \
    EACH(1120, LordAllEquipUpLevel) EACH(1122, SoulStoneSummon) EACH(1123, FighterUpStar) \
    EACH(1124, GetSkillPointInfo) EACH(1125, FighterUpSkill) EACH(1126, BuySkillPoint) EACH(1127, StartArenaBattle) \
    EACH(1128, SaveArenaStrategy) EACH(1129, SaveArenaZhenRong) EACH(1130, RefreshArenaTarget) \
    EACH(1131, ArenaBattleResult) EACH(1132, ArenaBattleInfo) EACH(1133, GetArenaStrategy) \
    EACH(1134, CheckPlayerArenaZhenRong) EACH(1135, CheckArenaRankList) EACH(1136, CheckArenaZhenRong) \
    EACH(1137, BuyArenaCnt) EACH(1138, ResetArenaCd) EACH(1139, GetBattleRecord) EACH(1140, WipeOutBattle) \
    EACH(1142, StartBossBattle) EACH(1143, BossBattleResult) EACH(1150, MainTaskInfo) EACH(1151, FinishMainTask) \
    EACH(1152, DailyTaskInfo) EACH(1153, FinishDailyTask) EACH(1154, GetStrengthInfo) EACH(1155, BuyStrengh) \
    EACH(1160, ShopInfo) EACH(1161, BuyShopItem) EACH(1162, RefreshShopInfo) EACH(1163, UseItemStrength) \
    EACH(1164, UseItemExp) EACH(1170, DemoBattle) EACH(1181, LotteryDraw) EACH(1182, LotteryInfo) \
    EACH(1185, MineWorldInfo) EACH(1186, MineCityPageInfo) EACH(1187, MineDetailInfo) EACH(1188, MineGetExtraAward) \
    EACH(1189, SaveMineZhenRong) EACH(1190, PrepareMineFight) EACH(1191, StartMineFight) EACH(1192, MineFightResult) \
    EACH(1193, UserMineBrief) EACH(1194, GetMyInMineZhenRong) \
    EACH(1200, FighterShangZhen) EACH(1201, ChatLogin) EACH(1202, ChatLogout) EACH(1204, ChatReceived) \
    EACH(1205, ChatToMulti) EACH(1211, GlobalNotice) \
    EACH(1301, GetMailList) EACH(1302, GetMailDetail) EACH(1303, GetMailAttachment) EACH(1304, GetMineBattleMail) \
    EACH(1305, DeleteAllMineMail) EACH(1306, GetMineRewardMail) EACH(1307, GM_Email) \
    EACH(1401, SurviveInfo) EACH(1402, SurviveAward) EACH(1403, SurviveEnemyInfo) EACH(1404, SurviveFightPrepare) \
    EACH(1405, SurviveFight) EACH(1406, SurviveFightResult) EACH(1407, SurviveResetProgress) \
    EACH(1408, SurviveRevival) \
    EACH(1501, GuardBattleInfo) EACH(1502, GuardBattle) EACH(1503, GuardBattleResult) \
    EACH(1601, TotalInfo) EACH(1611, GoldExchangeInfo) EACH(1612, GoldExchangeStart) EACH(1620, BeastUpStage) \
    EACH(1621, BeastUpLv) EACH(1622, BeastBuyItem) EACH(1630, SighInInfo) EACH(1631, SighInToday) \
    EACH(1632, SighInGiftBag) EACH(1640, BuyBattleCnt) \
    EACH(1701, GetMyGang) EACH(1702, CreateGang) EACH(1703, JoinGang) EACH(1704, QuickJoinGang) EACH(1705, DiceShow) \
    EACH(1706, ThrowDice) EACH(1707, ChangeThrow) EACH(1708, DiceOk) EACH(1709, MemberList) EACH(1710, ChangeBadge) \
    EACH(1711, dissolveGang) EACH(1712, ChangeNotice) EACH(1713, ApplyList) EACH(1714, AgreeJoin) \
    EACH(1715, RefuseJoin) EACH(1716, GangDonate) EACH(1717, GangPartyInfo) EACH(1718, OpenGangParty) \
    EACH(1719, JoinGangParty) \
    EACH(1801, FriendList) EACH(1802, AmICarried) EACH(1803, WarReport) EACH(1804, AddFriendInfo) \
    EACH(1805, AddFriend) EACH(1806, FriendApplyList) EACH(1807, DelFriend) EACH(1808, ShowSlaveFriendInfo) \
    EACH(1809, SalveReportList) EACH(1810, ReceivePower) EACH(1811, GivePower) \
    EACH(1913, HeartBeat)

// The underlying type is that of the instruction number in packets, so values can be cast and
// compared without loss. Each enumerator has an explicit number, so the order of the list doesn't
// matter, and gaps are fine.
enum class RequestInstruction : uint16_t {
#define REQUEST(number, name) name = (number),
    // Two entries with the same number would still compile here, but they would give the switch in
    // InstructionName duplicate case labels, which is a compile error. The same holds for a list
    // entry that takes the number of a hand-written one.
    INSTRUCTIONS(REQUEST)
#undef REQUEST
    SdkLogin = 1012,  // has the same reply as Login
    // Answered by BossBattleInfo_rp (2141). The list would give the reply the request's name, so
    // this pair can't be an EACH entry.
    SpecialBattleInfo = 1141,
    // Answered by ChatToPercen_rp (2203), again under another name. The spelling there differs
    // from the request's, so search for both when changing this message.
    ChatToPerson = 1203,
};

// Login (1002), for example, gives Login_rp = 2002. SdkLogin (1012) has no counterpart 2012 here,
// so a request's reply can't be found in every case by adding 1000.
enum class ResponseInstruction : uint16_t {
#define RESPONSE(number, name) name##_rp = (number) + 1000,
    INSTRUCTIONS(RESPONSE)
#undef RESPONSE
    BossBattleInfo_rp = 2141,
    ChatToPercen_rp = 2203,
};

// clang-format on

std::string_view InstructionName(RequestInstruction inst);
// The enumeration type picks the overload, so a raw number must be cast first. A value without an
// enumerator gives an empty name.
std::string_view InstructionName(ResponseInstruction inst);
