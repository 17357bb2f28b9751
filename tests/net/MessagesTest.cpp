// Tests each message of the protocol: the request that is sent for given parameters, and the result that is read from
// the reply.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>
#include <sstream>

#include "Password.h"
#include "battle/BattleInfo.h"
#include "modes/survival/SurviveRecords.h"
#include "modes/troops/FriendBattleZhenRong.h"
#include "net/ActionFactory.h"
#include "net/CorruptedReplies.h"
#include "net/NetTables.h"
#include "net/Wire.h"
#include "net/records/NetZhenRongInfo.h"
#include "platform/base/Log.h"
#include "platform/services/Settings.h"

namespace {

// One exchange with the server: the id chooses the action that sends `request` and then decodes
// `reply`. Rows may share an id to cover the different forms of a request or a reply. 1190, for
// instance, has four rows, for status 0 to 3, and each status is followed by other data.
struct Exchange {
    // Must be known to ActionFactory: the test ends at the first row for which no action is
    // created, and the rows below it are not run.
    int id;
    // Expected fields of the request in order: "id=5 name='Liu'". The test passes each value to the message under the
    // same key. "+" marks a field that the message adds by itself, "-" a value that isn't sent, "*" an encrypted
    // password.
    std::string request;
    // Serves twice: Wire makes from it the bytes that the message decodes and the text that the
    // decoded result must show. The fuzz test uses only the bytes.
    std::string reply;  // in the format of Wire; the message must read all of it
};

// Constants are joined to rows and to each other, so this one needs the space at its start:
// without it "battleConfigId=101s" and "fCnt=2" would run together into one field. They are also
// built from top to bottom at program start, so a constant must stand below those it uses. In a
// request this one becomes "&fCnt=2&fId0=11&fId1=12&bId=3".
const std::string Lineup = " fCnt=2 fId0=11 fId1=12 bId=3s ";
// These values come from the strategy object in the fixture, not from the row, hence the "+". The
// fixture adds two skills but only one is sent, so the count is 1 and the keys end in 0.
const std::string Plan = " +skCnt=1 +skPt0=2 +skFid0=11 ";
// Comes from the `troops` object in the fixture. The number of the troop is a value, tIdx0=2,
// while the digit in the keys is its position in the request. Troop 2 is the only one that is
// filled, so it stands at position 0.
const std::string Troops = " +tCnt=1 +tIdx0=2 +tfCnt0=1 +t0fId0=21 +tbId0=0s ";
// Two entries with different values, so that a reader which skips or repeats an entry is noticed.
const std::string Changes = " [ 331s 1 2 | 332s 3 4 ] ";
const std::string Strength = " 10s 100s 60 ";
// Each of the three 1s values is followed by a part that is present: "5s 6 7", then the list with
// 111s, then Strength. The second row of 1110 has the opposite form, "0 0 0 0 ( ) 0s 0s 0s", where
// the list is empty and none of these parts follow.
const std::string Award = " 1 2 3 4 ( 331s 1 2 ) 1s 5s 6 7 1s ( 111s 5s 6 7 ) 1s " + Strength;
const std::string TaskReward = " 1 2 3 4 5s " + Changes + " 6s 7 8 " + Strength;
const std::string Record = " 101s 3s 5s 2s 50 ";
const std::string Chapter = " 1s 9s 30s 1s ";
// Lord and Hero contain this block, and through them so do Side, Fight, Rounds and NewBattle. A
// change to the number or the type of its values therefore reaches every message that reads one of
// these.
const std::string Attributes = " 1 2 3 4 5 6 7 8 9 10 11 12 13 1000 15 ";
const std::string Lord = " 0 1s 20s 1s " + Attributes + " 5 1.5f 2f 3f 11s 4s ";
const std::string Hero = " 21 111s 20s 2s " + Attributes + " ( 163s 1s 3s | 162s 3s 2s ) ";
// One side of a battle: its active bonds, lord and heroes; 0s: without an automatic cast order.
const std::string Side = " ( 12 ) " + Lord + " ( " + Hero + " ) 0s ";
// Both sides have the same content, each with its own Attributes in front. Rounds below differs in
// its order: both Attributes come first, and the sides follow in pairs.
const std::string Fight = Attributes + Side + Attributes + Side;
const std::string Rounds = " 2 " + Attributes + Attributes + " { " + Side + Side + " } { " + Side + Side + " } ";
const std::string Stages = " 1s ( " + Hero + " ) 1s 7s 0 ( 21 | 21 | 5 ) ( ) ";
const std::string Drops = " 5 6 [ 331s 2 | 331s 3 ] ";
// The full form of a new battle, for rows 1108 and 1142. Two rows spell out their own variants
// from the same pieces: 1170 starts at 60s and has neither the leading Attributes nor Drops, and
// 1502 has an empty first list and "2s 5s" in place of Stages.
const std::string NewBattle = Attributes + " ( 12 ) 60s " + Drops + Lord + " ( " + Hero + " ) " + Stages;
// The sixth value decides how long a slot is. Here it is 0s, and 21 and 111s follow. The second
// slot in row 1260 has 1s in that place and ends there.
const std::string Slot = " 1 2s 111s 1s 50 0s 21 111s ";
// Holds the same numbers as Lineup, 11, 12 and 3, but as a list and a short instead of numbered
// keys.
const std::string NetLineup = " [ 11 | 12 ] 3s ";
const std::string Player = " 'Cao' 'face' 20s 900 [ 111s 20s 3s 5s ] ";
const std::string Opponent = " 9 900 7 'Cao' 1s 20s 'face' ";
// Starts with 1s because details follow. The second row of 1187 covers the other case, a record
// that consists of a single 0s.
const std::string Mine = " 1s 'Cao' 20s [ 1000s 5 ] 1 2 3 4 1s 331s 2 ";
// The 1b announces the list after it. Row 1100 has 0b in this place, and its record ends there.
const std::string Login = " 'session' '4711' 1b [ 7 'Liu' 1 2 3 1000 20 ] ";
// Row 1407 expects all these fields and then CurDiamond, so the two messages 1401 and 1407 must
// read this part alike.
const std::string Islands =
    " StageList=record [ 1s [ 5s 0s | 6s 1s ] ] status=0s CurIslandIndex=1s CurLevelIndex=5s CanGetExtraItem=1s "
    "TodayResetCnt=5s ResetDiamondCost=6 ";
const std::string TargetTroops = " ( 1s 11s ( 111s 20s 3s 5s ) | 1s 12s ( 112s 20s 3s 5s ) ) ";
const std::string Mails = " [ 1 1000 2s 1s ] ";
const std::string Said = "[ 1 2 3 'Cao' 'hi' 6 | 1 2 3 'Cao' 'ho' 7 ]";

// Both tests go through this table. The first checks requests and replies row by row, and the
// second takes only the id and the reply bytes as material to damage. A message that is added to
// ActionFactory needs at least one row here, or the first test fails. Within a request the order
// of the fields matters, as the whole text is compared.
const Exchange exchanges[] = {
    {100, "", "Children_1=[ itemId=1 itemNum=2 | itemId=3 itemNum=4 ]"},
    {999, "", ""},
    {1000, "DeviceID='phone'", "PassportId='p' Password='w'"},
    {1001,
     "MobileType=1 Pid='Liu' Pwd=* RetailID='0000' +GameType=1 +ServerID=1 DeviceID='phone' +NickName='n' +HeadID='1' "
     "+ScreenX=1280s +ScreenY=720s",
     "loginRp=record " + Login},
    {1002, "roleId=7", ""},
    {1003, "retailToken='abc' retailType=2", "loginRp=record " + Login},
    {1004, "payAmountStr='6' selfOrderId='o1'", "status=0"},
    {1005, "extention='x'", "loginRp=record " + Login},
    {1006, "account='Liu' password=* deviceid='phone'", "ret=0"},
    {1007, "receipt='r' selfOrderId='o1'", "result=0"},
    {1100, "passportId='p'", "loginRp=record 'session' '4711' 0b"},
    {1104, "", "Children_1=[ fighterId=11 | fighterId=12 ] beastTypeId=3s"},
    {1105, "typeId=1s", "status=0s"},
    {1107, "nickName='Liu' roleTypeId=1", "vipLv=1 payTotal=2 createTime=3 userRoleId=4"},
    {1108, "battleTypeId=101s" + Lineup, "newBattle=record " + NewBattle},
    {1110, "battleResult=0s getStar=3s",
     "battleResult=0e awardInfo=record " + Award +
         " isUpdateProgress=true 1s updateProgress=record 1s 2s 3s isUpdateRecord=true 1s "
         "updateRecord=record " +
         Record + " chapterInfo=record " + Chapter},
    {1110, "battleResult=0s getStar=3s",
     "battleResult=0e awardInfo=record 0 0 0 0 ( ) 0s 0s 0s isUpdateProgress=false 0s isUpdateRecord=false 0s"},
    {1110, "battleResult=1s getStar=0s", "battleResult=1e"},
    {1111, "", "[ 111s 21 20s 300 3s 5s [ 1s 0b 0s 5001s ] [ 163s 1s 3s ] ]"},
    {1112, "",
     "Children_1=[ typeId=331s curNum=2 ] curStrength=3s maxStrength=4s leftCdTime=5 leftBuyCnt=6s needTypeId=7s "
     "costItemCnt=8"},
    {1113, "fighterID=1 equipTypeID=2s equipPositionIndex=3s", "typeID=1s itemNum=2"},
    {1114, "typeId=1s sellNum=2", "getGold=1 curTotalGold=2 sellTypeID=3s curItemNum=4"},
    {1115, "typeId=1s", "compundTypeID=1s newItemNum=2 Children_1=[ costTypeId=3s curItemNum=4 ]"},
    {1116, "fighterID=1",
     "typeID=1s id=2 lv=3s stage=4s Children_1=[ position=5s empty=true 1b fumoLv=7s equipTypeId=8s | position=6s "
     "empty=false 0b "
     "fumoLv=0s equipTypeId=9s ] anyNewSkill=true 1b skillTypeId=10s skillSlotType=11s skillLv=12s"},
    {1116, "fighterID=1", "typeID=1s id=2 lv=3s stage=4s Children_1=[ ] anyNewSkill=false 0b"},
    {1122, "typeID=1s useGeneralStone=1b",
     "typeID=1s id=2 lv=3s exp=4 star=5s stage=6s Children_1=[ position=7s empty=true 1b fumoLv=9s equipTypeId=10s ] "
     "Children_2=[ skillTypeId=11s skillSlotType=12s skillLv=13s ] ssTypeId=14s costssNum=15 leftssNum=16 "
     "gssTypeId=17s costGssNum=18 curGssNum=19"},
    {1123, "fighterId=1 useGStone=0b",
     "fighterId=1 curStar=2s ssTypeId=3s costssNum=4 leftssNum=5 gssTypeId=6s costGssNum=7 curGssNum=8"},
    {1124, "", "NextUpdateTimeLeft=1 curSkillPoint=2s nextDimaondCost=3"},
    {1125, "fighterId=1 skillSlot=2s", "slotType=1s typeId=2s lv=3s curSkillPoint=4s nextPointTimeLeft=5s curGold=6"},
    {1126, "", "NextUpdateTimeLeft=1 curSkillPoint=2s nextDimaondCost=3 curDiamond=4"},
    {1127, "targetUserId=9" + Lineup, "curStatus=0s cdToNextBattle=2 leftBattleCnt=3s battleInfo=record " + Fight},
    {1127, "targetUserId=9" + Lineup, "curStatus=1s cdToNextBattle=2 leftBattleCnt=3s"},
    {1129, "zhenRongType=1s" + Lineup, "result=0s"},
    {1130, "targetNum=3s", "targetList=record [ " + Opponent + " | " + Opponent + " ]"},
    {1131, "battleResult=0s", "battleResult=0e curRank=2 maxRank=3 awardInfo=record " + Award},
    {1131, "battleResult=1s", "battleResult=1e"},
    {1132, "", "curRank=1 cdToNextBattle=2 leftBattleCnt=3s buyCntDiamondCost=4 todayCanBuyCnt=5s"},
    {1134, "targetId=9", "playerZhenRong=record " + Player},
    {1135, "startRank=1s endRank=50s", "playerList=record ( " + Opponent + " | " + Opponent + " )"},
    {1135, "startRank=1s endRank=50s", "( )"},
    {1136, "zhenRongType=1s", "zhenRongType=1s fighterZhenRong=record " + NetLineup},
    {1137, "", "cdToNextBattle=1 leftBattleCnt=2s buyCntDiamondCost=3 todayCanBuyCnt=4s curDiamond=5"},
    {1138, "", "leftBattleCnt=1s curDiamond=2"},
    {1139, "", "[ " + Record + " ]"},
    {1140, "battleConfigId=101s swipeCnt=3s",
     "swipeAward=record " + Award + " IsUpdateBattleRecord=true 1s newBattleRecord=record " + Record},
    {1141, "battleType=4s", "leftCnt=1s Children_1=[ specialBattleTypeId=2s ]"},
    {1142, "battleType=4s battleConfigId=101s" + Lineup, "newBattle=record " + NewBattle},
    {1143, "battleResult=0s", "battleResult=0e awardInfo=record " + Award},
    {1143, "battleResult=1s", "battleResult=1e"},
    {1150, "", "Children_1=[ taskId=1 | taskId=2 ]"},
    {1151, "tId=1", "TaskRewardInfo=record " + TaskReward + " anyNextTask=true 0s nextTaskId=2"},
    {1151, "tId=1", "TaskRewardInfo=record " + TaskReward + " anyNextTask=false 1s"},
    {1152, "", "taskList=record [ 1 1s 5 | 2 0s ]"},
    {1153, "tId=1", "taskReward=record " + TaskReward},
    {1154, "", "curStrength=1s maxStrength=2s leftCdTime=3"},
    {1155, "", "curStrength=1s maxStrength=2s leftCdTime=3 leftBuyCnt=4s needTypeId=5s costItemCnt=6 curItemCnt=7"},
    {1160, "type=2s", "shop=record 2s 1001s 50 [ 331s 5s 1000s 100 | 331s 6s 1000s 200 ]"},
    {1161, "sType=2s id=331s",
     "itemTypeId=1s itemGetNum=2 itemCurNum=3 currencyType=4s costCurrencyNum=5 curCurrencyNum=6"},
    {1162, "type=2s", "shop=record 2s 1001s 50 [ 331s 5s 1000s 100 ] costCurrency=1 curCurrency=2"},
    {1163, "itemTypeId=1s useNum=2s", "curStrength=1s maxStrength=2s leftCdTime=3 typeId=4s curNum=5"},
    {1164, "useTypeId=1s useNum=2 fighterId=3", "fighterId=1 curLv=2s gainExp=3 curExp=4 typeId=5s curNum=6"},
    {1165, "", "IsOpen=1s leftTime=2"},
    {1166, "itemId=1 itemNum=2", "itemLeftNum=1 gainExp=2 curExp=3 curLv=4"},
    {1167, "itemId=1 itemNum=2", "itemLeftNum=1 gainExp=2 curExp=3 curVipLv=4"},
    {1168, "itemId=1 itemNum=2",
     "result=true 1s itemLeftNum=2 curVipLv=3 curVipExp=4 curPayTotal=5 curDiamond=6 douleRewardMap=record [ 6 1 | 6 0 "
     "] "
     "buyStrengthCnt=7 resetSurviveCnt=8 qunxiongCanBuyCnt=9"},
    {1168, "itemId=1 itemNum=2", "result=false 0s"},
    {1169, "itemId=1 itemNum=2", "result=false 0s itemLeftNum=2"},
    {1170, "", "newBattle=record 60s " + Lord + " ( " + Hero + " ) " + Stages},
    {1181, "lotteryType=11s",
     "status=0e lotteryType=11e leftGoldFreeTimes=4s cdTimeLeft=5 awardList=record ( 1s 1s 331s 2s 5 )"},
    {1181, "lotteryType=12s",
     "status=0e lotteryType=12e cdTimeLeft=5 awardList=record ( 1s 0s 111s 0s 1s 4111s 30s 31 )"},
    {1181, "lotteryType=4s",
     "status=0e lotteryType=4e costCurrencyType=1001s costCurrency=5 curCurrency=6 awardList=record ( 1s 0s 111s 0s 0s "
     "111s 21 1s 0 2s 1s [ 1s 1b 0s 5001s ] [ 163s 1s 1s ] | 2s 9s )"},
    {1181, "lotteryType=11s", "status=2e cdTimeLeft=60"},
    {1181, "lotteryType=11s", "status=1e"},
    {1182, "",
     "freeGoldCnt=1s freeGoldLeftCd=2 freeDiamondLeftCd=3 goldOneCost=4 goldTenCost=5 diamondOneCost=6 "
     "diamondTenCost=7"},
    {1185, "", "[ 1s 12s 2s ]"},
    {1186, "cityId=12s page=1s", "12s 1s [ 5 1s 1s 0s | 6 1s 2s 1s 'Cao' 20s [ 1000s 5 ] | 7 1s 3s 2s [ ] ]"},
    {1186, "cityId=13s page=1s", "13s 1s [ ]"},
    {1187, "id=5", "mineDetail=record " + Mine},
    {1187, "id=5", "mineDetail=record 0s"},
    {1188, "id=5", "awardList=record " + Changes},
    {1189, "mId=5" + Lineup, "status=0e"},
    {1190, "type=0s mId=5", "status=0e newStrengInfo=record " + Strength + " mineDetail=record " + Mine},
    {1190, "type=0s mId=5", "status=1e mineCurDefenceInfo=record " + Player},
    {1190, "type=0s mId=5", "status=2e mineDetail=record " + Mine},
    {1190, "type=0s mId=5", "status=3e"},
    {1191, "type=1s mId=5" + Lineup, "status=0e strengthInfo=record " + Strength + " battleInfo=record " + Fight},
    {1191, "type=1s mId=5" + Lineup, "status=3e strengthInfo=record " + Strength + " mineDetail=record " + Mine},
    {1192, "battleResult=0s mId=5", "battleResult=0e type=1e robItemList=record " + Changes},
    {1192, "battleResult=0s mId=5", "battleResult=0e type=0e"},
    {1193, "", "mineBriefList=record [ 12s 1s | 12s 2s ]"},
    {1194, "mId=5", "[ 21 5 ] mineDefenceZhenRong=record " + NetLineup},
    {1195, "", "zhenrong=record " + NetLineup},
    {1201, "", "[ 1 2s 3s ]"},
    {1202, "id=5", "id=5 type=5e infinite=true 1s taskRewardMap=record 2 1s"},
    {1202, "id=5", "id=5 type=2e infinite=true 1s haveBuy=false 0s"},
    {1202, "id=5", "id=5 type=4e infinite=true 1s taskRewardMap=record 1 ( 0 1s | 7 0s )"},
    {1203, "actId=5 tIndex=0 taskId=9",
     "rewardList=record " + Changes + " id=5 type=6e taskRewardMap=record 1s anyReward=true"},
    {1203, "actId=5 tIndex=0 taskId=9", "rewardList=record " + Changes + " id=5 type=1e anyReward=false"},
    {1204, "activityId=5",
     "costItemList=record " + Changes + " id=5 infinite=true 1s haveBuy=true 1s taskRewardMap=record 0 1s"},
    {1210, "", "chapterList=record [ " + Chapter + " | " + Chapter + " ]"},
    {1211, "cId=1", "awardList=record " + Changes},
    {1220, "sType=1s", "strategy=record 1s ( 1s 21 )"},
    {1221, "sType=1s" + Plan, "status=0"},
    {1222, "sType=5s", "strategyMap=record ( 1 0s | 2 1s ( 1s 21 ) )"},
    {1223, "sType=5s troopIndex=2" + Plan, "status=0"},
    {1224, "", "strategy=record 0s"},
    {1225, Plan, "status=0"},
    {1226, "mineId=5", "strategy=record 0s"},
    {1227, "mineId=5" + Plan, "status=0"},
    {1231, "",
     "curScore=1 dailyScore=2 todayRank=3 curStage=4 curStar=5s haveGetFenglu=true 1s todayLeftCnt=7 nextBuyCost=8 "
     "todayCanBuyCnt=9 recordList=record [ 'Cao' 2 9 1s 30s ] scoreRewardMap=record [ 100 1s ] stageRewardMap=record [ "
     "2 0s ]"},
    {1232, "", "targetList=record [ 'Cao' 2 9 30s 'face' ]"},
    {1233, "", "status=0e rewardList=record " + Changes},
    {1233, "", "status=1e"},
    {1234, "rankCnt=50", "rankList=record [ 9 'Cao' 1 900 5 ]"},
    {1235, "targetScore=100", "status=0e rewardList=record " + Changes},
    {1236, "requireStage=2", "status=0e rewardList=record " + Changes},
    {1237, "nick='Cao' stage=2 tUId=9 getScore=30s" + Troops, "leftBattleCnt=1 newBattle=record 9 " + Rounds},
    {1238, "result=0", "status=0 record=record 'Cao' 2 9 1s 30s curScore=2 curStage=3 curStar=4 dailyScore=5"},
    {1238, "result=1", "status=1"},
    {1239, "", "NetZhenRong=record [ 1 " + NetLineup + " ]"},
    {1240, Troops, "status=0"},
    {1241, "tUId=9", "targetFriendBattleZhenRong=record " + TargetTroops},
    {1242, "buyCnt=1", "curDiamondCnt=1 curBattleCnt=2 nextBuyCost=3 todayCanBuyCnt=4"},
    {1250, "", "curVipLv=1 curVipExp=2 payTotal=3 curDiamond=4 haveCharge=true 1s douleRewardMap=record [ ]"},
    {1251, "selfOrderId='o1'",
     "result=true 1s curVipLv=2 curVipExp=3 curPayTotal=4 curDiamond=5 douleRewardMap=record [ 6 1 ] buyStrengthCnt=6 "
     "resetSurviveCnt=7 qunxiongCanBuyCnt=8"},
    {1251, "selfOrderId='o1'", "result=false 0s"},
    {1252, "", "payCenterUrl='http://pay/'"},
    {1253, "payAmountStr='6' serverId=2 retailId=3 +customUserId=4711", "selfOrderId='o1'"},
    {1254, "", "todayBuyTotalFighterCnt=1 canBuyTotalFighter=true 1s"},
    {1260, "", "curLv=1 curExp=2 slotList=record [ " + Slot + " | 2 1s 0s 1s 5 1s ]"},
    {1261, "slotIndex=1 fighterId=21 empty=0s", "slotInfo=record " + Slot},
    {1262, "slotIndex=1", "slotInfo=record " + Slot + " costItems=record " + Changes},
    {1263, "upCnt=1", "curLv=1 curExp=2 IsLvUp=true 1s slotList=record [ " + Slot + " ] costItems=record " + Changes},
    {1263, "upCnt=1", "curLv=1 curExp=2 IsLvUp=false 0s costItems=record " + Changes},
    {1270, "", "evaluated=true 1s"},
    {1271, "", "awards=record " + Changes},
    {1272, "fromUid=1 fromUserLv=2 fromUserVip=3 fromName='Liu' content='hello'", "result=0"},
    {1273, "lastChatIndex=1", Said},
    {1273, "lastChatIndex=1", "[ ]"},
    {1274, "fromUid=1 fromUserLv=2 fromUserVip=3 fromName='Liu' content='hello'", "result=0"},
    {1275, "lastChatIndex=1", Said},
    {1301, "", Mails},
    {1302, "typeId=2s id=1", "1s 2s [ 'one' | 'two' ] 1s [ 331s 2 ]"},
    {1302, "typeId=1000s id=1", "2s 1000s 'Words' 2s"},
    {1303, "typeId=2s id=1", Changes},
    {1304, "", "mailList=record [ 1 1000 2s [ '3' | 'a' | 'b' ] 1s [ 331s 2 ] | 2 1000 2s [ ] 0s ]"},
    {1305, "", "status=0s"},
    {1306, "", "[ 1 1000 2s [ '3' | '8' | 'more' ] 1s [ 331s 2 ] | 2 1000 2s [ ] 0s ]"},
    {1401, "", Islands},
    {1402, "", "AwardList=record " + Changes + " status=1s CurIslandIndex=2s CurLevelIndex=3s"},
    {1403, "", "playerZhenRong=record " + Player},
    {1404, "", "zhenRong=record " + NetLineup + " lordInfo=record 0.5f fighterMap=record [ 21 0.25f 0s | 21 1f 1s ]"},
    {1405, Lineup,
     "battleInfo=record " + Attributes + " ( 12 ) " + Lord + " 0.25f 3s 9s ( " + Hero + " 0.5f ) " + Lord + " ( " +
         Hero + " ) 1s ( 1s 21 )"},
    {1406,
     "battleResult=0s +lordCurHpPercent=80 +curMana=3s +curTransformCd=0s +fighterCnt=2 +fighterId0=21 "
     "+fighterHp0=50 +fighterDead0=0s +fighterId1=22 +fighterHp1=48 +fighterDead1=1s",
     "battleResult=0e awardInfo=record " + Award},
    {1406, "battleResult=1s", "battleResult=1e"},
    {1407, "", Islands + " CurDiamond=7"},
    {1408, "", "status=1s CurIslandIndex=2s CurLevelIndex=3s curDiamond=4"},
    {1501, "", "[ 1s 2s 3s ]"},
    {1502, "battleConfigId=101s" + Lineup,
     "newBattle=record " + Attributes + " ( ) 60s " + Drops + Lord + " ( " + Hero + " ) 2s 5s"},
    {1503, "battleResult=0s completeWaves=5s", "battleResult=0s awardList=record " + Changes},
    {1601, "",
     "lordTypeId=1s lordLv=2s lordExp=3 Children_1=[ beastTypeId=4s beastLv=5s beastLucky=6s ] isTodaySighed=true 1b "
     "monthSighTotal=8 nextGiftBagIndex=9 commonBattleProgress=record 1s 2s 3s eliteBattleProgress=record 2s 1s 0s "
     "freeGoldCnt=10s freeGoldLeftCd=11 freeDiamondLeftCd=12 goldOneCost=13 goldTenCost=14 diamondOneCost=15 "
     "diamondTenCost=16 mailList=record " +
         Mails + " [ 3s 12s 2s ] mainTask=record [ 3 | 4 ] [ 5 ]"},
    {1611, "", "todayLeftCnt=1 todayMaxCnt=2 needDiamond=3 getGold=4"},
    {1612, "", "todayLeftCnt=1 todayMaxCnt=2 needDiamond=3 getGold=4 curDiamond=5 curGold=6 isCrit=true 1b critCnt=8"},
    {1612, "", "todayLeftCnt=1 todayMaxCnt=2 needDiamond=3 getGold=4 curDiamond=5 curGold=6 isCrit=false 0b"},
    {1620, "typeId=1s", "result=1s newluckyValue=2s Children_1=[ typeID=3s num=4 ] upStageBeastId=5s"},
    {1621, "beastTypeId=1s upToMaxLv=0s", "newLv=1s curGold=2"},
    {1622, "typeId=1s buyCnt=2s", "curDiamond=1 typeID=2 num=3"},
    {1630, "", "status=0 isTodaySighed=true 1b monthSighTotal=3 nextGiftBagIndex=4"},
    {1630, "", "status=2"},
    {1631, "", "status=0 monthSighTotal=2 awardNum=3 awardList=[ typeId=4 changeNum=5 curNum=6 ]"},
    {1631, "", "status=2"},
    {1632, "", "status=0 nextGiftBagIndex=2 awardNum=3 awardList=[ typeId=4 changeNum=5 curNum=6 ]"},
    {1632, "", "status=1"},
    {1640, "battleConfigId=101s", "curDiamond=1 battleRecord=record " + Record},
    {1701, "", "result=0 gangId=2"},
    {1701, "", "result=1"},
    {1702, "", "[ 1 'a' 'b' 4 'c' 6 7 8 ]"},
    {1703, "gangName='b' logo='a'", "result=0 gangId=2"},
    {1703, "gangName='b' logo='a'", "result=2"},
    {1705, "gangId=1", "result=0"},
    {1706, "", "result=0 gangId=2"},
    {1707, "gangId=1", "result=0"},
    {1708, "gangId=1", "result=1 'a' 'b' 4 'c' 'd' 7 8 9 [ 10 'e' 'f' 13 14 15 16 ]"},
    {1709, "gangId=1", "1 2 [ 3 4 'a' 'b' 7 ]"},
    {1710, "id=1", "result=0"},
    {1711, "id=1", "result=0"},
    {1712, "gangId=1 newBadgeIcon='a'", "result=0"},
    {1713, "newMgrId=2 gangId=1", "result=0"},
    {1714, "memberId=2 gangId=1", "result=0"},
    {1715, "deputyMgrId=2 gangId=1", "result=0"},
    {1716, "deputyMgrId=2 gangId=1", "result=0"},
    {1717, "gangId=1", "result=0"},
    {1718, "gangId=1", "result=0"},
    {1719, "gangId=1 newJoinLimtType=1 newLvLimit=30", "result=0"},
    {1719, "gangId=1 newJoinLimtType=0 -newLvLimit=30", "result=0"},
    {1720, "gangId=1", "result=0"},
    {1721, "gangId=1 level=2", "result=0 myNewDonate=2 newGangDonate=3 newExp=4 newGangLevel=5"},
    {1721, "gangId=1 level=2", "result=3"},
    {1722, "gangId=1", "result=1 1b 'a' 4 5 6 7 '1,2' [ 9 10 ]"},
    {1722, "gangId=1", "result=2 0b 'a' 4 5 6 7"},
    {1722, "gangId=1", "result=4"},
    {1723, "gangId=1", "result=0 nums='1' [ 3 4 ]"},
    {1723, "gangId=1", "result=2"},
    {1724, "gangId=1 unSixNums='1'", "result=0 newNums='2' allNums='2,6' diamondCost=4 [ 5 6 ]"},
    {1724, "gangId=1 unSixNums='1'", "result=4"},
    {1725, "gangId=1 allNums='6'", "result=0 [ 2 3 ]"},
    {1725, "gangId=1 allNums='6'", "result=1"},
    {1726, "gangId=1", "result=0 [ 1 3 4 'a' 6 1 | 0 2 ]"},
    {1726, "gangId=1", "result=1"},
    {1727, "gangId=1 type=2", "result=0 diamondCost=2 curDiamond=3 awardCount=4 curAwardCount=5"},
    {1727, "gangId=1 type=2", "result=1"},
    {1728, "gangId=1 partyId=6 -type=2", "result=0 joinAwardCount=2 curAwardCount=3"},
    {1728, "gangId=1 partyId=6 -type=2", "result=1"},
    {1801, "", "[ 1 'a' 'b' 4 1 6 | 2 'a' 'b' 4 2 ]"},
    {1802, "", "result=1"},
    {1803, "", "[ 1 2 'c' 'a' 5 ]"},
    {1804, "type=2 nickName='Cao'", "[ 1 'a' 'b' ]"},
    {1804, "type=1 -nickName='Cao'", "[ ]"},
    {1805, "+lordId=11 +lordId=12", "result=0"},
    {1806, "-type=1", "[ 1 2 'a' 'b' ]"},
    {1807, "lordId=1", "result=0"},
    {1808, "lordId=1", "0 0 3 4 'a' 'b' 7 8 1b 10 11 12 13 14 15 1b 0b"},
    {1808, "lordId=1", "2 3 3 4"},
    {1808, "lordId=1", "1"},
    {1810, "friendId=1", "result=0 myCurPower=2 powerState=3"},
    {1811, "friendId=1 power=2", "result=1 myCurPower=2 powerState=3"},
    {1812, "lordId=1", "result=0"},
    {1813, "applyerId=1", "result=0"},
    {1814, "freindId=1", "result=record 0 1 2 3 4 5 6"},
    {1814, "freindId=1", "result=record 1 1 2 3 4 5 6 7 8"},
    {1814, "freindId=1", "result=record 3 1 2"},
    {1814, "freindId=1", "result=record 7 1 2"},
    {1814, "freindId=1", "result=record 4 1"},
    {1814, "freindId=1", "result=record 2"},
    {1815, "friendId=1", "result=0 diamondCost=2 curDiamond=3"},
    {1815, "friendId=1", "result=3"},
    {1816, "friendId=1", "result=0 speed=2 output=3 diamondCost=4 curDiamond=5"},
    {1816, "friendId=1", "result=1"},
    {1817, "friendId=1", "result=record 0 2 3 4"},
    {1817, "friendId=1", "result=record 1"},
    {1818, "friendId=1 type=44", "result=record 0 2 3 4 5 6 7 8 9 0b"},
    {1818, "friendId=1 type=44", "result=record 2 1"},
    {1818, "friendId=1 type=44", "result=record 3 1"},
    {1818, "friendId=1 type=44", "result=record 1"},
    {1819, "friendId=1", "result=0 diamondCost=2 curDiamond=3"},
    {1820, "friendId=1 result=0 prefabName='DianWei'", "state=0 nextSlaveState=2"},
    {1820, "friendId=1 result=1 -prefabName='DianWei'", "state=1"},
    {1821, "friendId=1 result=2", "state=0 nextSlaveState=2"},
    {1822, "friendId=1 result=2", "state=0 nextSlaveState=2"},
    {1823, "", "[ 1 'a' 'b' 'c' 4 5 1b 6 7 8 0b 9 10 ] compressTotalTimesToday=11"},
    {1824, "", "result=3"},
    {1825, "", " [ 1 " + NetLineup + " ]"},
    {1826, Troops, "status=0"},
    {1827, "type=1s tUId=9", "status=0s targetFriendBattleZhenRong=record " + TargetTroops},
    {1827, "type=1s tUId=9", "status=1s"},
    {1828, "type=1s tUId=9" + Troops, "status=0e newBattle=record 1s 9 " + Rounds},
    {1828, "type=1s tUId=9" + Troops, "status=1e"},
    {1829, "", "icon='face'"},
    {1830, "icon='face'", "success=true 1b"},
    {1901, "", "result=0"},
    {1902, "", "count=0"},
    {1903, "code='abc'", "result=0 typeId='gift'"},
    {1903, "code='abc'", "result=2"},
    {2001, "", "items=[ itemId=314 count=2 | itemId=317 count=2 buyKeyTimesToday=3 | itemId=9999 count=1 ]"},
    {2002, "chestId=314",
     "result=0 usedChestId=1 usedChestCount=2 curChestCount=3 usedChestKeyId=4 usedChestKeyCount=5 "
     "curChestKeyCount=6 awardItemId=7 awardItemCount=8 curAwardItemCount=9"},
    {2002, "chestId=314", "result=3"},
    {2003, "chestKeyId=317",
     "result=0 diamondCost=1 curDiamondCount=2 awardChestKeyId=3 awardChestKeyCount=4 curChestKeyCount=5"},
    {2003, "chestKeyId=317", "result=2"},
    {2101, "rankType=0", "86400d [ 2 3 'a' 'b' 6 7 ] 1b 9 10"},
    {2101, "rankType=0", "0d [ ] 0b"},
    {2201, "", "1d 2d [ 'a' 4 5d ]"},
    {2202, "adId='a'", "isFree=true 1b"},
    {2203, "", "rewardList=record " + Changes + " lastWatchTime=1d"},
    {2205, "", "newstrength=record " + Strength + " lastWatchTime=1d"},
};

// Prepares what the messages need besides the values in a row: the password key, the URL and the
// user id as global settings, and three objects that are passed along as parameters. The
// constructor fills these objects with the values that the "+" fields in the table expect, so the
// two must be changed together. Bag() then turns one row into both the parameters for the message
// and the request text to compare with.
class MessagesTest : public testing::Test {
protected:
    MessagesTest() {
        // The message must encrypt with the same key that Enciphered() uses to decrypt, otherwise
        // the password check fails.
        Settings::Set("ClientPasswordKey", Key);
        NetWriter::SetUrl("http://127.0.0.1/");
        // Row 1253 expects this number as customUserId, a field that the message adds without
        // being given it.
        NetWriter::setUserID(4711);

        strategy->AddSkill(std::make_shared<AutoCastSkillInfo>(0, 12, false, 1));  // not sent: the skill id is 0
        // The only skill that is sent. The second argument becomes skFid0=11 and the last one
        // skPt0=2. Its index is 0 although it was added second, because the skill before it is
        // left out of the numbering too.
        strategy->AddSkill(std::make_shared<AutoCastSkillInfo>(163, 11, false, 2));
        // Gives the fields in Troops: the first argument is sent as tIdx0=2, and the single
        // fighter as tfCnt0=1 and t0fId0=21. Nothing is set here for tbId0, which is expected as
        // 0.
        troops->ChangeFromNet(2, {{21}});
        troops->ChangeFromNet(4, {});  // ignored: there is no fourth troop
        // These values are expected by the row of 1406 that has battleResult=0s. Its other row,
        // with battleResult=1s, gets the same object but expects none of them, which shows that
        // they are sent only after the first result.
        survival->lordCurHpPercent = 80;
        survival->curMana = 3;
        // The halves fix the way of rounding: 49.5 must be sent as 50 and 48.5 as 48, so a half
        // goes to the even neighbour. Rounding halves up would give 49 for the second fighter, and
        // cutting off the fraction would give 49 for the first.
        survival->figherInfoMap.Add(21, {21, 49.5f, false});
        survival->figherInfoMap.Add(22, {22, 48.5f, true});
    }
    // The URL is static state of NetWriter and outlasts the fixture, so it is emptied here for
    // whatever runs next.
    ~MessagesTest() override { NetWriter::SetUrl(""); }

    // Returns the parameters that the caller passes to the message. Sets `expected` to the fields that must be sent.
    ActionParam Bag(const Exchange& row, const std::string& sent, std::string& expected) {
        // This message takes a plain list of ids instead of named values, and sends each id under
        // the same key. The row's own notation has no way to pass such a list, so the parameters
        // and the expected text are written out here. The request in the table serves only as a
        // label for this row: to test other ids, change these two lines.
        if (row.id == 1805) {
            expected = "&lordId=11&lordId=12";
            return ActionParam(std::vector<int>{11, 12});
        }
        ActionParam bag;
        // The objects go into the bag for each of the remaining messages, whether it uses them or
        // not. A message that sends fields from them without need fails the comparison, since its
        // row doesn't list these fields.
        bag.Set("strategy", strategy).Set("surviveResult", survival);
        // The same troops are offered under two keys, so a message finds them whichever of the two
        // it asks for.
        for (const char* key : {"zhenRong", "myAttackZhenRong"}) bag.Set(key, troops);
        // Fields are split at white space, so extra spaces between the joined constants do no
        // harm, but a quoted value must not contain a space.
        std::istringstream fields(row.request);
        for (std::string field; fields >> field;) {
            // Plain fields get a space as their mark, so that the tests below need only one
            // character. The mark is removed before the key is cut out.
            const char how = field[0] == '+' || field[0] == '-' ? field[0] : ' ';
            if (how != ' ') field.erase(0, 1);
            const std::string key = field.substr(0, field.find('='));
            // A field needs a "=" and at least one character after it. Without the "=" the key
            // would be the whole field, and substr() would throw because it starts behind the end.
            // An empty text is written as '' and passes.
            std::string value = field.substr(key.size() + 1);
            // The last character tells the type: a quote for text, s for a short, b for a byte, *
            // for the password, and a digit for an int.
            const char kind = value.back();
            if (kind == '\'') {
                value = value.substr(1, value.size() - 2);
            } else if (kind == 's' || kind == 'b') {
                value.pop_back();
            }
            // A "+" field is kept out of the bag, so the request can match only if the message
            // supplies the value itself.
            if (how != '+') {
                // The ending only chooses the setter and isn't part of the expected text:
                // "typeId=1s" is passed as a short and "itemId=1" as an int, but the request must
                // contain "&typeId=1" and "&itemId=1". On a "+" field the ending therefore has no
                // effect.
                switch (kind) {
                    case '\'': bag.Text(key, value); break;
                    case '*': bag.Text(key, Password); break;
                    case 's': bag.Short(key, std::stoi(value)); break;
                    case 'b': bag.Byte(key, std::stoi(value)); break;
                    default: bag.Int(key, std::stoi(value));
                }
            }
            // The encrypted text isn't known in advance, so it is taken from the request itself.
            // The comparison of this field then holds by construction, and the real check is the
            // decryption in Enciphered().
            if (kind == '*') value = Enciphered(sent, key);
            // Each field starts with "&", the first one too. A "-" field was put into the bag
            // above but is left out here. In the second row of 1719, newLvLimit=30 is passed
            // together with newJoinLimtType=0, and the request must not contain it.
            if (how != '-') expected += "&" + key + "=" + value;
        }
        return bag;
    }

    // Returns the encrypted password from the request, after checking that the server can decrypt it.
    static std::string Enciphered(const std::string& sent, const std::string& key) {
        // On the first of the two calls for a row nothing has been sent yet. The expected text
        // from that call is thrown away, so an empty value does no harm.
        if (sent.empty()) return {};
        // The 2 stands for the "&" and the "=" around the key: for Pwd the value starts 5
        // characters after the "&". Searching with both signs keeps the key from matching inside a
        // longer key or a value.
        const size_t start = sent.find("&" + key + "=") + key.size() + 2;
        // If the password is the last field, find() returns npos. The count is then larger than
        // the rest of the text, and substr() stops at the end.
        const std::string value = sent.substr(start, sent.find('&', start) - start);
        // The value is escaped for the request, so it is unescaped before it is decrypted. The
        // result is compared as UTF-16, while the message was given a narrow string, so the
        // conversion of the characters is checked as well.
        EXPECT_EQ(local_server::DecodePassword(Wire::Unescape(value), Key), u"secret 密");
        // Returned in its escaped form, because it is compared with the request as it was sent.
        return value;
    }

    static constexpr const char* Key = "LordKey1";
    // Contains a space and a character outside ASCII, which both have to survive conversion,
    // encryption and escaping. It must stay equal to the text that Enciphered() expects.
    static constexpr const char* Password = "secret 密";

    // As the first member it is constructed before the objects below and destroyed after them, so
    // it exists while the constructor fills them.
    NetTables tables;
    // This object and the two below are created once for each test, not for each row. All rows of
    // a test are given the same ones, so a message that changed one of them would affect the rows
    // after it.
    std::shared_ptr<BattleStrategy> strategy = std::make_shared<BattleStrategy>();
    std::shared_ptr<FriendBattleZhenRong> troops = std::make_shared<FriendBattleZhenRong>();
    std::shared_ptr<SurviveBattleResult> survival = std::make_shared<SurviveBattleResult>();
};

}  // namespace

// Runs each row in two halves. First the request is built, sent and compared, then the reply is
// decoded by the same action and its result is compared as text. A wrong field only records a
// failure and the loop goes on, while a missing action or a failed decoding ends the test.
TEST_F(MessagesTest, EveryMessageSendsAndReadsTheExpectedFields) {
    std::set<int> testedIds;
    for (const Exchange& row : exchanges) {
        // Names the row in each failure reported inside the loop, including those from
        // Enciphered() and from the handler for decode errors, which don't know the row.
        SCOPED_TRACE("message " + std::to_string(row.id) + ", request " + row.request);
        testedIds.insert(row.id);
        const auto action = ActionFactory::Create(row.id);
        ASSERT_TRUE(action);

        std::string expected;
        // NetWriter is shared by all rows, so it is reset before each message writes its fields.
        NetWriter::resetData();
        // Bag() is called twice for a row. This call provides the parameters, and its expected
        // text is still without the encrypted password, which exists only after sending.
        const std::string sent = Wire::Fields(action->Send(Bag(row, "", expected)));
        // Bag() appends to the text, so the fields from the first call must go first, or each
        // would be expected twice.
        expected.clear();
        // Only the expected text matters this time, and the returned parameters are dropped. Row
        // 1105 with "typeId=1s" gives "&typeId=1".
        Bag(row, sent, expected);
        EXPECT_EQ(sent, expected);

        const Wire reply(row.reply);
        NetReader reader;
        reader.SetBuffer(reply.bytes);
        // Decoding must succeed even if the server refuses the request. A reply such as
        // "battleResult=1e" is a valid message with less content, not an error.
        ASSERT_TRUE(action->TryDecodePackage(reader));
        // A message may have no result object. This counts as an empty text, so its row must not
        // expect any values.
        const ActionResult* result = action->GetResponseData();
        EXPECT_EQ(result ? Wire::Show(*result) : "", reply.expected);
    }
    // Catches messages that were added to the factory without a row. It runs after the loop, when
    // the ids of all rows have been collected.
    for (const int id : ActionFactory::All()) EXPECT_TRUE(testedIds.contains(id)) << "no row for message " << id;
}

// Decodes damaged versions of the replies in the table. Nothing is compared, since a damaged reply
// may be refused or may give odd values. The test is about decoding and then reading the result
// without a crash.
TEST_F(MessagesTest, CorruptedRepliesCauseNoCrash) {
    std::vector<CorruptedReply> replies;
    // The intact replies are built once. CorruptReplies() copies a reply before it changes it, so
    // damage doesn't add up from one round to the next.
    for (const Exchange& row : exchanges) replies.push_back({row.id, Wire(row.reply).bytes});
    // The handler set in DecodeErrors.cpp fails the running test on each mismatch. Here mismatches
    // are the expected outcome, so it has to be removed before the first damaged reply is decoded.
    GameAction::OnDecodeError() = nullptr;
    CorruptReplies(replies, [](const CorruptedReply& reply, bool streams) {
        NetReader reader;
        // If the flag is set, the damaged body is also handed over as a stream, so that messages
        // which read from one get some data there. Otherwise they find no stream, which they must
        // survive too.
        if (streams) reader.pushNetStream(reply.body);
        reader.SetBuffer(reply.body);
        // Only bodies are damaged, never ids, so each id here comes from the table. A new action
        // for each reply keeps the remains of one decoding out of the next.
        const auto action = ActionFactory::Create(reply.id);
        // Refusing the reply is a good outcome. If it is accepted, the result is also turned into
        // text, though the text isn't used, so that values read from damaged bytes are really
        // visited and not just stored.
        if (action->TryDecodePackage(reader) && action->GetResponseData()) Wire::Show(*action->GetResponseData());
    });
}
