// Every message of the protocol, both ways: what the caller gives, what goes out, what comes back, what is kept of it.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <iostream>
#include <random>
#include <set>
#include <sstream>

#include "Password.h"
#include "battle/BattleInfo.h"
#include "modes/survival/SurviveRecords.h"
#include "modes/troops/FriendBattleZhenRong.h"
#include "net/ActionFactory.h"
#include "net/NetTables.h"
#include "net/Wire.h"
#include "net/records/NetZhenRongInfo.h"
#include "platform/base/Log.h"
#include "platform/services/Settings.h"

namespace {

struct Exchange {
    int id;
    // The fields of the request in their order: "id=i5 name=tLiu". The caller gives each under its key, but the message
    // itself adds those after "+" and leaves out those after "-". "*" is a password.
    std::string request;
    std::string reply;  // all of it is read
};

const std::string Lineup = " fCnt=i2 fId0=i11 fId1=i12 bId=s3 ";
const std::string Plan = " +skCnt=i1 +skPt0=i2 +skFid0=i11 ";
const std::string Troops = " +tCnt=i1 +tIdx0=i2 +tfCnt0=i1 +t0fId0=i21 +tbId0=s0 ";
const std::string Changes = " [ s331 i1 i2 | s332 i3 i4 ] ";
const std::string Strength = " s10 s100 i60 ";
const std::string Award = " i1 i2 i3 i4 ( s331 i1 i2 ) s1 s5 i6 i7 s1 ( s111 s5 i6 i7 ) s1 " + Strength;
const std::string TaskReward = " i1 i2 i3 i4 s5 " + Changes + " s6 i7 i8 " + Strength;
const std::string Record = " s101 s3 s5 s2 i50 ";
const std::string Chapter = " s1 s9 s30 s1 ";
const std::string Attributes = " i1 i2 i3 i4 i5 i6 i7 i8 i9 i10 i11 i12 i13 i1000 i15 ";
const std::string Lord = " i0 s1 s20 s1 " + Attributes + " i5 f1.5 f2 f3 s11 s4 ";
const std::string Hero = " i21 s111 s20 s2 " + Attributes + " ( s163 s1 s3 | s162 s3 s2 ) ";
const std::string Side = " ( i12 ) " + Lord + " ( " + Hero + " ) s0 ";  // bonds, fighters, no plan of its own
const std::string Fight = Attributes + Side + Attributes + Side;
const std::string Rounds = " i2 " + Attributes + Attributes + " { " + Side + Side + " } { " + Side + Side + " } ";
const std::string Stages = " s1 ( " + Hero + " ) s1 s7 i0 ( i21 | i21 | i5 ) ( ) ";
const std::string Drops = " i5 i6 [ s331 i2 | s331 i3 ] ";
const std::string NewBattle = Attributes + " ( i12 ) s60 " + Drops + Lord + " ( " + Hero + " ) " + Stages;
const std::string Slot = " i1 s2 s111 s1 i50 s0 i21 s111 ";
const std::string NetLineup = " [ i11 | i12 ] s3 ";
const std::string Player = " tCao tface s20 i900 [ s111 s20 s3 s5 ] ";
const std::string Opponent = " i9 i900 i7 tCao s1 s20 tface ";
const std::string Mine = " s1 tCao s20 [ s1000 i5 ] i1 i2 i3 i4 s1 s331 i2 ";
const std::string Login = " tsession t4711 b1 [ i7 tLiu i1 i2 i3 i1000 i20 ] ";
const std::string Islands =
    " StageList@ [ s1 [ s5 s0 | s6 s1 ] ] status=s0 CurIslandIndex=s1 CurLevelIndex=s5 CanGetExtraItem=s1 "
    "TodayResetCnt=s5 ResetDiamondCost=i6 ";
const std::string TargetTroops = " ( s1 s11 ( s111 s20 s3 s5 ) | s1 s12 ( s112 s20 s3 s5 ) ) ";
const std::string Mails = " [ i1 i1000 s2 s1 ] ";
const std::string Said =
    "chatList=[ fromUid=i1 fromLv=i2 fromVipLv=i3 fromNick=tCao content=thi index=i6 | fromUid=i1 fromLv=i2 "
    "fromVipLv=i3 fromNick=tCao content=tho index=i7 ]";

const Exchange exchanges[] = {
    {100, "", "Children_1=[ itemId=i1 itemNum=i2 | itemId=i3 itemNum=i4 ]"},
    {999, "", ""},
    {1000, "DeviceID=tphone", "PassportId=tp Password=tw"},
    {1001,
     "MobileType=i1 Pid=tLiu Pwd=t* RetailID=t0000 +GameType=i1 +ServerID=i1 DeviceID=tphone +NickName=tn +HeadID=t1 "
     "+ScreenX=s1280 +ScreenY=s720",
     "loginRp@ " + Login},
    {1002, "roleId=i7", ""},
    {1003, "retailToken=tabc retailType=i2", "loginRp@ " + Login},
    {1004, "payAmountStr=t6 selfOrderId=to1", "status=i0"},
    {1005, "extention=tx", "loginRp@ " + Login},
    {1006, "account=tLiu password=t* deviceid=tphone", "ret=i0"},
    {1007, "receipt=tr selfOrderId=to1", "result=i0"},
    {1100, "passportId=tp", "loginRp@ tsession t4711 b0"},
    {1104, "", "Children_1=[ fighterId=i11 | fighterId=i12 ] beastTypeId=s3"},
    {1105, "typeId=s1", "status=s0"},
    {1107, "nickName=tLiu roleTypeId=i1", "vipLv=i1 payTotal=i2 createTime=i3 userRoleId=i4"},
    {1108, "battleTypeId=s101" + Lineup, "newBattle@ " + NewBattle},
    {1110, "battleResult=s0 getStar=s3",
     "battleResult=e0 awardInfo@ " + Award +
         " isUpdateProgress?s1 updateProgress@ s1 s2 s3 isUpdateRecord?s1 "
         "updateRecord@ " +
         Record + " chapterInfo@ " + Chapter},
    {1110, "battleResult=s0 getStar=s3",
     "battleResult=e0 awardInfo@ i0 i0 i0 i0 ( ) s0 s0 s0 isUpdateProgress?s0 isUpdateRecord?s0"},
    {1110, "battleResult=s1 getStar=s0", "battleResult=e1"},
    {1111, "", "[ s111 i21 s20 i300 s3 s5 [ s1 b0 s0 s5001 ] [ s163 s1 s3 ] ]"},
    {1112, "",
     "Children_1=[ typeId=s331 curNum=i2 ] curStrength=s3 maxStrength=s4 leftCdTime=i5 leftBuyCnt=s6 needTypeId=s7 "
     "costItemCnt=i8"},
    {1113, "fighterID=i1 equipTypeID=s2 equipPositionIndex=s3", "typeID=s1 itemNum=i2"},
    {1114, "typeId=s1 sellNum=i2", "getGold=i1 curTotalGold=i2 sellTypeID=s3 curItemNum=i4"},
    {1115, "typeId=s1", "compundTypeID=s1 newItemNum=i2 Children_1=[ costTypeId=s3 curItemNum=i4 ]"},
    {1116, "fighterID=i1",
     "typeID=s1 id=i2 lv=s3 stage=s4 Children_1=[ position=s5 empty?b1 fumoLv=s7 equipTypeId=s8 | position=s6 empty?b0 "
     "fumoLv=s0 equipTypeId=s9 ] anyNewSkill?b1 skillTypeId=s10 skillSlotType=s11 skillLv=s12"},
    {1116, "fighterID=i1", "typeID=s1 id=i2 lv=s3 stage=s4 Children_1=[ ] anyNewSkill?b0"},
    {1122, "typeID=s1 useGeneralStone=b1",
     "typeID=s1 id=i2 lv=s3 exp=i4 star=s5 stage=s6 Children_1=[ position=s7 empty?b1 fumoLv=s9 equipTypeId=s10 ] "
     "Children_2=[ skillTypeId=s11 skillSlotType=s12 skillLv=s13 ] ssTypeId=s14 costssNum=i15 leftssNum=i16 "
     "gssTypeId=s17 costGssNum=i18 curGssNum=i19"},
    {1123, "fighterId=i1 useGStone=b0",
     "fighterId=i1 curStar=s2 ssTypeId=s3 costssNum=i4 leftssNum=i5 gssTypeId=s6 costGssNum=i7 curGssNum=i8"},
    {1124, "", "NextUpdateTimeLeft=i1 curSkillPoint=s2 nextDimaondCost=i3"},
    {1125, "fighterId=i1 skillSlot=s2", "slotType=s1 typeId=s2 lv=s3 curSkillPoint=s4 nextPointTimeLeft=s5 curGold=i6"},
    {1126, "", "NextUpdateTimeLeft=i1 curSkillPoint=s2 nextDimaondCost=i3 curDiamond=i4"},
    {1127, "targetUserId=i9" + Lineup, "curStatus=s0 cdToNextBattle=i2 leftBattleCnt=s3 battleInfo@ " + Fight},
    {1127, "targetUserId=i9" + Lineup, "curStatus=s1 cdToNextBattle=i2 leftBattleCnt=s3"},
    {1129, "zhenRongType=s1" + Lineup, "result=s0"},
    {1130, "targetNum=s3", "targetList@ [ " + Opponent + " | " + Opponent + " ]"},
    {1131, "battleResult=s0", "battleResult=e0 curRank=i2 maxRank=i3 awardInfo@ " + Award},
    {1131, "battleResult=s1", "battleResult=e1"},
    {1132, "", "curRank=i1 cdToNextBattle=i2 leftBattleCnt=s3 buyCntDiamondCost=i4 todayCanBuyCnt=s5"},
    {1134, "targetId=i9", "playerZhenRong@ " + Player},
    {1135, "startRank=s1 endRank=s50", "playerList@ ( " + Opponent + " | " + Opponent + " )"},
    {1135, "startRank=s1 endRank=s50", "( )"},
    {1136, "zhenRongType=s1", "zhenRongType=s1 fighterZhenRong@ " + NetLineup},
    {1137, "", "cdToNextBattle=i1 leftBattleCnt=s2 buyCntDiamondCost=i3 todayCanBuyCnt=s4 curDiamond=i5"},
    {1138, "", "leftBattleCnt=s1 curDiamond=i2"},
    {1139, "", "[ " + Record + " ]"},
    {1140, "battleConfigId=s101 swipeCnt=s3",
     "swipeAward@ " + Award + " IsUpdateBattleRecord?s1 newBattleRecord@ " + Record},
    {1141, "battleType=s4", "leftCnt=s1 Children_1=[ specialBattleTypeId=s2 ]"},
    {1142, "battleType=s4 battleConfigId=s101" + Lineup, "newBattle@ " + NewBattle},
    {1143, "battleResult=s0", "battleResult=e0 awardInfo@ " + Award},
    {1143, "battleResult=s1", "battleResult=e1"},
    {1150, "", "Children_1=[ taskId=i1 | taskId=i2 ]"},
    {1151, "tId=i1", "TaskRewardInfo@ " + TaskReward + " anyNextTask?1s0 nextTaskId=i2"},
    {1151, "tId=i1", "TaskRewardInfo@ " + TaskReward + " anyNextTask?0s1"},
    {1152, "", "taskList@ [ i1 s1 i5 | i2 s0 ]"},
    {1153, "tId=i1", "taskReward@ " + TaskReward},
    {1154, "", "curStrength=s1 maxStrength=s2 leftCdTime=i3"},
    {1155, "", "curStrength=s1 maxStrength=s2 leftCdTime=i3 leftBuyCnt=s4 needTypeId=s5 costItemCnt=i6 curItemCnt=i7"},
    {1160, "type=s2", "shop@ s2 s1001 i50 [ s331 s5 s1000 i100 | s331 s6 s1000 i200 ]"},
    {1161, "sType=s2 id=s331",
     "itemTypeId=s1 itemGetNum=i2 itemCurNum=i3 currencyType=s4 costCurrencyNum=i5 curCurrencyNum=i6"},
    {1162, "type=s2", "shop@ s2 s1001 i50 [ s331 s5 s1000 i100 ] costCurrency=i1 curCurrency=i2"},
    {1163, "itemTypeId=s1 useNum=s2", "curStrength=s1 maxStrength=s2 leftCdTime=i3 typeId=s4 curNum=i5"},
    {1164, "useTypeId=s1 useNum=i2 fighterId=i3", "fighterId=i1 curLv=s2 gainExp=i3 curExp=i4 typeId=s5 curNum=i6"},
    {1165, "", "IsOpen=s1 leftTime=i2"},
    {1166, "itemId=i1 itemNum=i2", "itemLeftNum=i1 gainExp=i2 curExp=i3 curLv=i4"},
    {1167, "itemId=i1 itemNum=i2", "itemLeftNum=i1 gainExp=i2 curExp=i3 curVipLv=i4"},
    {1168, "itemId=i1 itemNum=i2",
     "result?s1 itemLeftNum=i2 curVipLv=i3 curVipExp=i4 curPayTotal=i5 curDiamond=i6 douleRewardMap@ [ i6 i1 | i6 i0 ] "
     "buyStrengthCnt=i7 resetSurviveCnt=i8 qunxiongCanBuyCnt=i9"},
    {1168, "itemId=i1 itemNum=i2", "result?s0"},
    {1169, "itemId=i1 itemNum=i2", "result?s0 itemLeftNum=i2"},
    {1170, "", "newBattle@ s60 " + Lord + " ( " + Hero + " ) " + Stages},
    {1181, "lotteryType=s11",
     "status=e0 lotteryType=e11 leftGoldFreeTimes=s4 cdTimeLeft=i5 awardList@ ( s1 s1 s331 s2 i5 )"},
    {1181, "lotteryType=s12", "status=e0 lotteryType=e12 cdTimeLeft=i5 awardList@ ( s1 s0 s111 s0 s1 s4111 s30 i31 )"},
    {1181, "lotteryType=s4",
     "status=e0 lotteryType=e4 costCurrencyType=s1001 costCurrency=i5 curCurrency=i6 awardList@ ( s1 s0 s111 s0 s0 "
     "s111 i21 s1 i0 s2 s1 [ s1 b1 s0 s5001 ] [ s163 s1 s1 ] | s2 s9 )"},
    {1181, "lotteryType=s11", "status=e2 cdTimeLeft=i60"},
    {1181, "lotteryType=s11", "status=e1"},
    {1182, "",
     "freeGoldCnt=s1 freeGoldLeftCd=i2 freeDiamondLeftCd=i3 goldOneCost=i4 goldTenCost=i5 diamondOneCost=i6 "
     "diamondTenCost=i7"},
    {1185, "", "[ s1 s12 s2 ]"},
    {1186, "cityId=s12 page=s1", "s12 s1 [ i5 s1 s1 s0 | i6 s1 s2 s1 tCao s20 [ s1000 i5 ] | i7 s1 s3 s2 [ ] ]"},
    {1186, "cityId=s13 page=s1", "s13 s1 [ ]"},
    {1187, "id=i5", "mineDetail@ " + Mine},
    {1187, "id=i5", "mineDetail@ s0"},
    {1188, "id=i5", "awardList@ " + Changes},
    {1189, "mId=i5" + Lineup, "status=s0"},
    {1190, "type=s0 mId=i5", "status=e0 newStrengInfo@ " + Strength + " mineDetail@ " + Mine},
    {1190, "type=s0 mId=i5", "status=e1 mineCurDefenceInfo@ " + Player},
    {1190, "type=s0 mId=i5", "status=e2 mineDetail@ " + Mine},
    {1190, "type=s0 mId=i5", "status=e3"},
    {1191, "type=s1 mId=i5" + Lineup, "status=e0 strengthInfo@ " + Strength + " battleInfo@ " + Fight},
    {1191, "type=s1 mId=i5" + Lineup, "status=e3 strengthInfo@ " + Strength + " mineDetail@ " + Mine},
    {1192, "battleResult=s0 mId=i5", "battleResult=e0 type=e1 robItemList@ " + Changes},
    {1192, "battleResult=s0 mId=i5", "battleResult=e0 type=e0"},
    {1193, "", "mineBriefList@ [ s12 s1 | s12 s2 ]"},
    {1194, "mId=i5", "[ i21 i5 ] mineDefenceZhenRong@ " + NetLineup},
    {1195, "", "zhenrong@ " + NetLineup},
    {1201, "", "activityList=[ id=i1 type=s2 anyReward=s3 ]"},
    {1202, "id=i5", "id=i5 type=e5 infinite?s1 taskRewardMap@ i2 s1"},
    {1202, "id=i5", "id=i5 type=e2 infinite?s1 haveBuy?s0"},
    {1202, "id=i5", "id=i5 type=e4 infinite?s1 taskRewardMap@ i1 ( i0 s1 | i7 s0 )"},
    {1203, "actId=i5 tIndex=i0 taskId=i9", "rewardList@ " + Changes + " id=i5 type=e6 taskRewardMap@ s1 anyReward?1"},
    {1203, "actId=i5 tIndex=i0 taskId=i9", "rewardList@ " + Changes + " id=i5 type=e1 anyReward?0"},
    {1204, "activityId=i5", "costItemList@ " + Changes + " id=i5 infinite?s1 haveBuy?s1 taskRewardMap@ i0 s1"},
    {1210, "", "chapterList@ [ " + Chapter + " | " + Chapter + " ]"},
    {1211, "cId=i1", "awardList@ " + Changes},
    {1220, "sType=s1", "strategy@ s1 ( s1 i21 )"},
    {1221, "sType=s1" + Plan, "status=i0"},
    {1222, "sType=s5", "strategyMap@ ( i1 s0 | i2 s1 ( s1 i21 ) )"},
    {1223, "sType=s5 troopIndex=i2" + Plan, "status=E0"},
    {1224, "", "strategy@ s0"},
    {1225, Plan, "status=i0"},
    {1226, "mineId=i5", "strategy@ s0"},
    {1227, "mineId=i5" + Plan, "status=i0"},
    {1231, "",
     "curScore=i1 dailyScore=i2 todayRank=i3 curStage=i4 curStar=s5 haveGetFenglu?s1 todayLeftCnt=i7 nextBuyCost=i8 "
     "todayCanBuyCnt=i9 recordList@ [ tCao i2 i9 s1 s30 ] scoreRewardMap@ [ i100 s1 ] stageRewardMap@ [ i2 s0 ]"},
    {1232, "", "targetList@ [ tCao i2 i9 s30 tface ]"},
    {1233, "", "status=e0 rewardList@ " + Changes},
    {1233, "", "status=e1"},
    {1234, "rankCnt=i50", "rankList@ [ i9 tCao i1 i900 i5 ]"},
    {1235, "targetScore=i100", "status=e0 rewardList@ " + Changes},
    {1236, "requireStage=i2", "status=e0 rewardList@ " + Changes},
    {1237, "nick=tCao stage=i2 tUId=i9 getScore=s30" + Troops, "leftBattleCnt=i1 newBattle@ i9 " + Rounds},
    {1238, "result=i0", "status=E0 record@ tCao i2 i9 s1 s30 curScore=i2 curStage=i3 curStar=i4 dailyScore=i5"},
    {1238, "result=i1", "status=E1"},
    {1239, "", "NetZhenRong@ [ i1 " + NetLineup + " ]"},
    {1240, Troops, "status=E0"},
    {1241, "tUId=i9", "targetFriendBattleZhenRong@ " + TargetTroops},
    {1242, "buyCnt=i1", "curDiamondCnt=i1 curBattleCnt=i2 nextBuyCost=i3 todayCanBuyCnt=i4"},
    {1250, "", "curVipLv=i1 curVipExp=i2 payTotal=i3 curDiamond=i4 haveCharge?s1 douleRewardMap@ [ ]"},
    {1251, "selfOrderId=to1",
     "result?s1 curVipLv=i2 curVipExp=i3 curPayTotal=i4 curDiamond=i5 douleRewardMap@ [ i6 i1 ] buyStrengthCnt=i6 "
     "resetSurviveCnt=i7 qunxiongCanBuyCnt=i8"},
    {1251, "selfOrderId=to1", "result?s0"},
    {1252, "", "payCenterUrl=thttp://pay/"},
    {1253, "payAmountStr=t6 serverId=i2 retailId=i3 +customUserId=i4711", "selfOrderId=to1"},
    {1254, "", "todayBuyTotalFighterCnt=i1 canBuyTotalFighter?s1"},
    {1260, "", "curLv=i1 curExp=i2 slotList@ [ " + Slot + " | i2 s1 s0 s1 i5 s1 ]"},
    {1261, "slotIndex=i1 fighterId=i21 empty=s0", "slotInfo@ " + Slot},
    {1262, "slotIndex=i1", "slotInfo@ " + Slot + " costItems@ " + Changes},
    {1263, "upCnt=i1", "curLv=i1 curExp=i2 IsLvUp?s1 slotList@ [ " + Slot + " ] costItems@ " + Changes},
    {1263, "upCnt=i1", "curLv=i1 curExp=i2 IsLvUp?s0 costItems@ " + Changes},
    {1270, "", "evaluated?s1"},
    {1271, "", "awards@ " + Changes},
    {1272, "fromUid=i1 fromUserLv=i2 fromUserVip=i3 fromName=tLiu content=thello", "result=i0"},
    {1273, "lastChatIndex=i1", Said},
    {1273, "lastChatIndex=i1", "[ ]"},
    {1274, "fromUid=i1 fromUserLv=i2 fromUserVip=i3 fromName=tLiu content=thello", "result=i0"},
    {1275, "lastChatIndex=i1", Said},
    {1301, "", "mailList@ " + Mails},
    {1302, "typeId=s2 id=i1",
     "delete?s1 typeId=i2/s dynamicContent@ [ tone | ttwo ] anyAttachment?s1 attachment@ [ s331 i2 ]"},
    {1302, "typeId=s1000 id=i1", "delete?0s2 typeId=i1000/s customContent=tWords anyAttachment?0s2"},
    {1303, "typeId=s2 id=i1", "awardList@ " + Changes},
    {1304, "", "mailList@ [ i1 i1000 s2 [ t3 | ta | tb ] s1 [ s331 i2 ] | i2 i1000 s2 [ ] s0 ]"},
    {1305, "", "status=s0"},
    {1306, "", "[ i1 i1000 s2 [ t3 | t8 | tmore ] s1 [ s331 i2 ] | i2 i1000 s2 [ ] s0 ]"},
    {1401, "", Islands},
    {1402, "", "AwardList@ " + Changes + " status=s1 CurIslandIndex=s2 CurLevelIndex=s3"},
    {1403, "", "playerZhenRong@ " + Player},
    {1404, "", "zhenRong@ " + NetLineup + " lordInfo@ f0.5 fighterMap@ [ i21 f0.25 s0 | i21 f1 s1 ]"},
    {1405, Lineup,
     "battleInfo@ " + Attributes + " ( i12 ) " + Lord + " f0.25 s3 s9 ( " + Hero + " f0.5 ) " + Lord + " ( " + Hero +
         " ) s1 ( s1 i21 )"},
    {1406,
     "battleResult=s0 +lordCurHpPercent=i80 +curMana=s3 +curTransformCd=s0 +fighterCnt=i2 +fighterId0=i21 "
     "+fighterHp0=i50 +fighterDead0=s0 +fighterId1=i22 +fighterHp1=i48 +fighterDead1=s1",
     "battleResult=e0 awardInfo@ " + Award},
    {1406, "battleResult=s1", "battleResult=e1"},
    {1407, "", Islands + " CurDiamond=i7"},
    {1408, "", "status=s1 CurIslandIndex=s2 CurLevelIndex=s3 curDiamond=i4"},
    {1501, "", "Children_1=[ guardBattleTypeId=s1 battleConfigId=s2 battleStatus=s3 ]"},
    {1502, "battleConfigId=s101" + Lineup,
     "newBattle@ " + Attributes + " ( ) s60 " + Drops + Lord + " ( " + Hero + " ) s2 s5"},
    {1503, "battleResult=s0 completeWaves=s5", "battleResult=s0 Children_1=[ typeId=s2 getNum=i3 curNum=i4 ]"},
    {1601, "",
     "lordTypeId=s1 lordLv=s2 lordExp=i3 Children_1=[ beastTypeId=s4 beastLv=s5 beastLucky=s6 ] isTodaySighed=b1 "
     "monthSighTotal=i8 nextGiftBagIndex=i9 commonBattleProgress@ s1 s2 s3 eliteBattleProgress@ s2 s1 s0 "
     "freeGoldCnt=s10 freeGoldLeftCd=i11 freeDiamondLeftCd=i12 goldOneCost=i13 goldTenCost=i14 diamondOneCost=i15 "
     "diamondTenCost=i16 mailList@ " +
         Mails + " [ s3 s12 s2 ] mainTask@ [ i3 | i4 ] [ i5 ]"},
    {1611, "", "todayLeftCnt=i1 todayMaxCnt=i2 needDiamond=i3 getGold=i4"},
    {1612, "",
     "todayLeftCnt=i1 todayMaxCnt=i2 needDiamond=i3 getGold=i4 curDiamond=i5 curGold=i6 isCrit?b1 critCnt=i8"},
    {1612, "", "todayLeftCnt=i1 todayMaxCnt=i2 needDiamond=i3 getGold=i4 curDiamond=i5 curGold=i6 isCrit?b0"},
    {1620, "typeId=s1", "result=s1 newluckyValue=s2 Children_1=[ typeID=s3 num=i4 ] upStageBeastId=s5"},
    {1621, "beastTypeId=s1 upToMaxLv=s0", "newLv=s1 curGold=i2"},
    {1622, "typeId=s1 buyCnt=s2", "curDiamond=i1 typeID=i2 num=i3"},
    {1630, "", "status=i0 isTodaySighed?b1 monthSighTotal=i3 nextGiftBagIndex=i4"},
    {1630, "", "status=i2"},
    {1631, "", "status=i0 monthSighTotal=i2 awardNum=i3 awardList=[ typeId=i4 changeNum=i5 curNum=i6 ]"},
    {1631, "", "status=i2"},
    {1632, "", "status=i0 nextGiftBagIndex=i2 awardNum=i3 awardList=[ typeId=i4 changeNum=i5 curNum=i6 ]"},
    {1632, "", "status=i1"},
    {1640, "battleConfigId=s101", "curDiamond=i1 battleRecord@ " + Record},
    {1701, "", "result=i0 gangId=i2"},
    {1701, "", "result=i1"},
    {1702, "", "gangList=[ gangId=i1 icon=ta gangName=tb level=i4 mgrName=tc member=i6 exp=i7 applyState=i8 ]"},
    {1703, "gangName=tb logo=ta", "result=i0 gangId=i2"},
    {1703, "gangName=tb logo=ta", "result=i2"},
    {1705, "gangId=i1", "result=i0"},
    {1706, "", "result=i0 gangId=i2"},
    {1707, "gangId=i1", "result=i0"},
    {1708, "gangId=i1",
     "result=i1 badgeIcon=ta gangName=tb mgrId=i4 mgrName=tc notice=td gangLv=i7 exp=i8 userPos=i9 memberList=[ "
     "memberId=i10 headIcon=te nickName=tf userLv=i13 pos=i14 lastLoginTime=i15 donate=i16 ]"},
    {1709, "gangId=i1", "joinType=i1 limitLv=i2 applyerList=[ id=i3 applyerId=i4 headIcon=ta nickName=tb level=i7 ]"},
    {1710, "id=i1", "result=i0"},
    {1711, "id=i1", "result=i0"},
    {1712, "gangId=i1 newBadgeIcon=ta", "result=i0"},
    {1713, "newMgrId=i2 gangId=i1", "result=i0"},
    {1714, "memberId=i2 gangId=i1", "result=i0"},
    {1715, "deputyMgrId=i2 gangId=i1", "result=i0"},
    {1716, "deputyMgrId=i2 gangId=i1", "result=i0"},
    {1717, "gangId=i1", "result=i0"},
    {1718, "gangId=i1", "result=i0"},
    {1719, "gangId=i1 newJoinLimtType=i1 newLvLimit=i30", "result=i0"},
    {1719, "gangId=i1 newJoinLimtType=i0 -newLvLimit=i30", "result=i0"},
    {1720, "gangId=i1", "result=i0"},
    {1721, "gangId=i1 level=i2", "result=i0 myNewDonate=i2 newGangDonate=i3 newExp=i4 newGangLevel=i5"},
    {1721, "gangId=i1 level=i2", "result=i3"},
    {1722, "gangId=i1",
     "result=i1 isHasToayBest?b1 todayBestNickName=ta todayBestCount=i4 diceTimes=i5 changeThrowTimes=i6 gangLv=i7 "
     "nums=t1,2 awardList=[ itemId=i9 count=i10 ]"},
    {1722, "gangId=i1",
     "result=i2 isHasToayBest?b0 todayBestNickName=ta todayBestCount=i4 diceTimes=i5 changeThrowTimes=i6 gangLv=i7"},
    {1722, "gangId=i1", "result=i4"},
    {1723, "gangId=i1", "result=i0 nums=t1 awardList=[ itemId=i3 count=i4 ]"},
    {1723, "gangId=i1", "result=i2"},
    {1724, "gangId=i1 unSixNums=t1",
     "result=i0 newNums=t2 allNums=t2,6 diamondCost=i4 awardList=[ itemId=i5 count=i6 ]"},
    {1724, "gangId=i1 unSixNums=t1", "result=i4"},
    {1725, "gangId=i1 allNums=t6", "result=i0 awardList=[ itemId=i2 count=i3 ]"},
    {1725, "gangId=i1 allNums=t6", "result=i1"},
    {1726, "gangId=i1",
     "result=i0 gangPartyList=[ state=i1 lordId=i3 time=i4 nickName=ta partyId=i6 type=i1 | state=i0 type=i2 ]"},
    {1726, "gangId=i1", "result=i1"},
    {1727, "gangId=i1 type=i2", "result=i0 diamondCost=i2 curDiamond=i3 awardCount=i4 curAwardCount=i5"},
    {1727, "gangId=i1 type=i2", "result=i1"},
    {1728, "gangId=i1 partyId=i6", "result=i0 joinAwardCount=i2 curAwardCount=i3"},
    {1728, "gangId=i1 partyId=i6", "result=i1"},
    {1801, "",
     "friendList=[ lordId=i1 nickName=ta icon=tb powerState=i4 interactionState=i1 ownerId=i6 | lordId=i2 nickName=ta "
     "icon=tb powerState=i4 interactionState=i2 ]"},
    {1802, "", "result=i1"},
    {1803, "", "warReportList=[ id=i1 typeId=i2 paramsStr=tc otherSideIcon=ta mySideResult=i5 ]"},
    {1804, "type=i2 nickName=tCao", "players=[ lordId=i1 nickName=ta icon=tb ]"},
    {1804, "type=i1 -nickName=tCao", "players=[ ]"},
    {1805, "+lordId=i11 +lordId=i12", "result=i0"},
    {1806, "-type=i1", "applyers=[ id=i1 lordId=i2 icon=ta nickName=tb ]"},
    {1807, "lordId=i1", "result=i0"},
    {1808, "lordId=i1",
     "state=i0 result=i0 slaveTime=i3 output=i4 icon=ta nickName=tb remainCompressTimes=i7 remainCompressCDTime=i8 "
     "isSpeedup?b1 remainPlacateBullyTimes=i10 remainPlacateBullyCDTime=i11 level=i12 speed=i13 compressTotalTimes=i14 "
     "placateBullyTotalTimes=i15 isBuyCompressCD?b1 isBuyPlacateBullyCD?b0"},
    {1808, "lordId=i1", "state=i2 result=i3 slaveTime=i3 output=i4"},
    {1808, "lordId=i1", "state=i1"},
    {1810, "friendId=i1", "result=i0 myCurPower=i2 powerState=i3"},
    {1811, "friendId=i1 power=i2", "result=i1 myCurPower=i2 powerState=i3"},
    {1812, "lordId=i1", "result=i0"},
    {1813, "applyerId=i1", "result=i0"},
    {1814, "freindId=i1",
     "result=i0 gainGold=i1 curGold=i2 remainCompressTimes=i3 remainCompressCDTime=i4 compressTotalTimes=i5 "
     "compressTotalTimesToday=i6"},
    {1814, "freindId=i1",
     "result=i1 gainGold=i1 curGold=i2 costDiamond=i3 curDiamond=i4 remainCompressTimes=i5 remainCompressCDTime=i6 "
     "compressTotalTimes=i7 compressTotalTimesToday=i8"},
    {1814, "freindId=i1", "result=i3 output=i1 slaveTime=i2"},
    {1814, "freindId=i1", "result=i7 output=i1 slaveTime=i2"},
    {1814, "freindId=i1", "result=i4 remainCompressCDTime=i1"},
    {1814, "freindId=i1", "result=i2"},
    {1815, "friendId=i1", "result=i0 diamondCost=i2 curDiamond=i3"},
    {1815, "friendId=i1", "result=i3"},
    {1816, "friendId=i1", "result=i0 speed=i2 output=i3 diamondCost=i4 curDiamond=i5"},
    {1816, "friendId=i1", "result=i1"},
    {1817, "friendId=i1", "result=i0 output=i2 slaveTime=i3 curGold=i4"},
    {1817, "friendId=i1", "result=i1"},
    {1818, "friendId=i1 type=i44",
     "result=i0 itemId=i2 curCount=i3 changeCOunt=i4 diamondCost=i5 curDiamond=i6 remainPlacateBullyCDTime=i7 "
     "remainPlacateBullyTimes=i8 placateBullyTotalTimes=i9 isCrit?1b0"},
    {1818, "friendId=i1 type=i44", "result=i2 remainPlacateBullyCDTime=i1"},
    {1818, "friendId=i1 type=i44", "result=i3 curDiamond=i1"},
    {1818, "friendId=i1 type=i44", "result=i1"},
    {1819, "friendId=i1", "result=i0 diamondCost=i2 curDiamond=i3"},
    {1820, "friendId=i1 result=i0 prefabName=tDianWei", "state=i0 nextSlaveState=i2"},
    {1820, "friendId=i1 result=i1 -prefabName=tDianWei", "state=i1"},
    {1821, "friendId=i1 result=i2", "state=i0 nextSlaveState=i2"},
    {1822, "friendId=i1 result=i2", "state=i0 nextSlaveState=i2"},
    {1823, "",
     "Slavers=[ slaveId=i1 nickName=ta prefabName=tb icon=tc remainCompressTimes=i4 remainCompressCDTime=i5 "
     "isSpeedup?b1 level=i6 speed=i7 compressTotalTimes=i8 isBuyCompressCD?b0 slaveTime=i9 output=i10 ] "
     "compressTotalTimesToday=i11"},
    {1824, "", "result=i3"},
    {1825, "", "NetZhenRong@ [ i1 " + NetLineup + " ]"},
    {1826, Troops, "status=i0"},
    {1827, "type=s1 tUId=i9", "status=s0 targetFriendBattleZhenRong@ " + TargetTroops},
    {1827, "type=s1 tUId=i9", "status=s1"},
    {1828, "type=s1 tUId=i9" + Troops, "status=e0 newBattle@ s1 i9 " + Rounds},
    {1828, "type=s1 tUId=i9" + Troops, "status=e1"},
    {1829, "", "icon=tface"},
    {1830, "icon=tface", "success?b1"},
    {1901, "", "result=i0"},
    {1902, "", "count=i0"},
    {1903, "code=tabc", "result=i0 typeId=tgift"},
    {1903, "code=tabc", "result=i2"},
    {2001, "", "items=[ itemId=i314 count=i2 | itemId=i317 count=i2 buyKeyTimesToday=i3 | itemId=i9999 count=i1 ]"},
    {2002, "chestId=i314",
     "result=i0 usedChestId=i1 usedChestCount=i2 curChestCount=i3 usedChestKeyId=i4 usedChestKeyCount=i5 "
     "curChestKeyCount=i6 awardItemId=i7 awardItemCount=i8 curAwardItemCount=i9"},
    {2002, "chestId=i314", "result=i3"},
    {2003, "chestKeyId=i317",
     "result=i0 diamondCost=i1 curDiamondCount=i2 awardChestKeyId=i3 awardChestKeyCount=i4 curChestKeyCount=i5"},
    {2003, "chestKeyId=i317", "result=i2"},
    {2101, "rankType=i0",
     "timeNow=d86400 rankList=[ userId=i2 ranking=i3 headIcon=ta nickName=tb score=i6 vipLv=i7 ] isMyRankingExist?b1 "
     "myRanking=i9 myScore=i10"},
    {2101, "rankType=i0", "timeNow=d0 rankList=[ ] isMyRankingExist?b0"},
    {2201, "", "LastResetTime=d1 FreeAdTimeLimit=d2 AdDataList=[ AdId=ta TodayWatchCnt=i4 LastWatchTime=d5 ]"},
    {2202, "adId=ta", "isFree?b1"},
    {2203, "", "rewardList@ " + Changes + " lastWatchTime=d1"},
    {2205, "", "newstrength@ " + Strength + " lastWatchTime=d1"},
};

class MessagesTest : public testing::Test {
protected:
    MessagesTest() {
        Settings::Set("ClientPasswordKey", Key);
        NetWriter::SetUrl("http://127.0.0.1/");
        NetWriter::setUserID(4711);

        strategy->AddSkill(std::make_shared<AutoCastSkillInfo>(0, 12, false, 1));  // an empty entry isn't sent
        strategy->AddSkill(std::make_shared<AutoCastSkillInfo>(163, 11, false, 2));
        troops->ChangeFromNet(2, {{21}});
        troops->ChangeFromNet(4, {});  // there is no fourth troop
        survival->lordCurHpPercent = 80;
        survival->curMana = 3;
        survival->figherInfoMap.Add(21, {21, 49.5f, false});
        survival->figherInfoMap.Add(22, {22, 48.5f, true});
    }
    ~MessagesTest() override { NetWriter::SetUrl(""); }

    // What a caller puts into the bag, and what is to travel.
    ActionParam Bag(const Exchange& row, const std::string& sent, std::string& expected) {
        if (row.id == 1805) {
            expected = "&lordId=11&lordId=12";
            return ActionParam(std::vector<int>{11, 12});
        }
        ActionParam bag;
        bag.Set("strategy", strategy).Set("surviveResult", survival);
        for (const char* key : {"zhenRong", "myAttackZhenRong", "friendBattleZhenRong"}) bag.Set(key, troops);
        std::istringstream fields(row.request);
        for (std::string field; fields >> field;) {
            const char how = field[0] == '+' || field[0] == '-' ? field[0] : ' ';
            if (how != ' ') field.erase(0, 1);
            const std::string key = field.substr(0, field.find('='));
            const char kind = field[key.size() + 1];
            std::string value = field.substr(key.size() + 2);
            const bool isPassword = value == "*";
            if (how != '+') {
                if (kind == 'i') bag.Int(key, std::stoi(value));
                if (kind == 's') bag.Short(key, std::stoi(value));
                if (kind == 'b') bag.Byte(key, std::stoi(value));
                if (kind == 't') bag.Text(key, isPassword ? Password : value);
            }
            if (isPassword) value = Enciphered(sent, key);
            if (how != '-') expected += "&" + key + "=" + value;
        }
        return bag;
    }

    // Takes the password that was sent as it is, once the server has understood it.
    static std::string Enciphered(const std::string& sent, const std::string& key) {
        if (sent.empty()) return {};
        const size_t start = sent.find("&" + key + "=") + key.size() + 2;
        const std::string value = sent.substr(start, sent.find('&', start) - start);
        EXPECT_EQ(local_server::DecodePassword(Wire::Unescape(value), Key), u"secret 密");
        return value;
    }

    static constexpr const char* Key = "LordKey1";
    static constexpr const char* Password = "secret 密";

    NetTables tables;
    std::shared_ptr<BattleStrategy> strategy = std::make_shared<BattleStrategy>();
    std::shared_ptr<FriendBattleZhenRong> troops = std::make_shared<FriendBattleZhenRong>();
    std::shared_ptr<SurviveBattleResult> survival = std::make_shared<SurviveBattleResult>();
};

}  // namespace

TEST_F(MessagesTest, SendAndReadWhatTheServerExpects) {
    std::set<int> seen;
    for (const Exchange& row : exchanges) {
        SCOPED_TRACE(row.id);
        seen.insert(row.id);
        const auto action = ActionFactory::Create(row.id);
        ASSERT_TRUE(action);

        std::string expected;
        NetWriter::resetData();
        const std::string sent = Wire::Fields(action->Send(Bag(row, "", expected)));
        expected.clear();
        Bag(row, sent, expected);
        EXPECT_EQ(sent, expected);

        const Wire reply(row.reply);
        NetReader reader;
        reader.SetBuffer(reply.bytes);
        ASSERT_TRUE(action->TryDecodePackage(reader));
        const ActionResult* result = action->GetResponseData();
        EXPECT_EQ(result ? Wire::Show(*result) : "", reply.expected);
    }
    const std::vector<int> all = ActionFactory::All();
    EXPECT_EQ(all.size(), 207u);
    EXPECT_THAT(seen, testing::ElementsAreArray(all));
}

// Replies as no sound server sends them: cut short, with wrong counts, with pieces in the wrong place. Whatever comes,
// every message must get through it. NET_FUZZ_SECONDS lets this go on for longer, each time with other replies.
TEST_F(MessagesTest, GetThroughAnyReply) {
    const char* seconds = std::getenv("NET_FUZZ_SECONDS");
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds ? std::stod(seconds) : 1);
    const unsigned seed = seconds ? std::random_device()() : 1;
    std::cout << "seed " << seed << std::endl;
    std::mt19937 random(seed);
    const auto below = [&](size_t count) { return random() % std::max<size_t>(count, 1); };
    std::vector<std::pair<int, std::string>> replies;
    for (const Exchange& row : exchanges) replies.emplace_back(row.id, Wire(row.reply).bytes);

    Log::SetEcho(false);
    GameAction::OnMisfit() = nullptr;
    size_t count = 0;
    for (; std::chrono::steady_clock::now() < end; ++count) {
        auto [id, body] = replies[below(replies.size())];
        for (size_t changes = 1 + below(4); changes > 0; --changes) {
            const size_t place = below(body.size());
            switch (below(4)) {
                case 0: body.resize(place); break;
                case 1: body.insert(place, body.substr(below(body.size()), below(40))); break;
                case 2: body.erase(place, below(8)); break;
                default: {
                    static constexpr int telling[] = {0, 1, 2, 5, 21, 111, 1000, 0x7FFFFFFF, -1, -0x7FFFFFFF - 1};
                    const int value = below(2) ? telling[below(std::size(telling))] : static_cast<int>(random());
                    const std::string bytes = Wire::Number(value, 1 << below(3));
                    body.replace(place, bytes.size(), bytes);
                }
            }
        }
        NetReader reader;
        if (!below(8)) reader.pushNetStream(body);
        reader.SetBuffer(body);
        const auto action = ActionFactory::Create(id);
        if (action->TryDecodePackage(reader) && action->GetResponseData()) Wire::Show(*action->GetResponseData());
    }
    Log::SetEcho(true);
    EXPECT_GT(count, replies.size());
}
