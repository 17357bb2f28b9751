#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "battle/BattleInfo.h"
#include "city/lottery/LotteryAward.h"
#include "city/shops/ShopViewModel.h"
#include "login/accounts/LoginResponse.h"
#include "modes/arena/ArenaBattleInfo.h"
#include "modes/chapters/ChapterInfo.h"
#include "modes/league/QunXiongRecords.h"
#include "modes/survival/SurviveRecords.h"
#include "modes/troops/FriendBattleInfo.h"
#include "modes/troops/FriendBattleZhenRong.h"
#include "net/ActionResult.h"
#include "net/NetReader.h"
#include "net/records/NetArenaPlayerInfo.h"
#include "net/records/NetAwards.h"
#include "net/records/NetBattleRecord.h"
#include "net/records/NetItemInfo.h"
#include "net/records/NetMailBrief.h"
#include "net/records/NetMineDetail.h"
#include "net/records/NetZhenRongInfo.h"
#include "player/ZhenFaSlotInfo.h"

class ZhenRongInfo;

// The records that several messages carry: how each is read from a reply and written into a request. A reader takes the
// record's own fields; the frame around it, where there is one, is the caller's. Of what comes twice the first stays.
namespace ActionGeneralTranslate {

// Items, awards, shops, mail
NetItemInfo DecodeItemInfo(NetReader& reader);
std::vector<NetItemInfo> DecodeNetItemList(NetReader& reader);
std::vector<NetChangeItemInfo> DecodeNetChangeItemInfos(NetReader& reader);
NetStrengInfo DecodeNetStrengInfo(NetReader& reader);
NetBattleAward DecodeBattleAwardInfo(NetReader& reader);
NetTaskRewardInfo DecodeNetTaskRewardInfo(NetReader& reader);
BattleDropInfo DecodeBattleDropInfo(NetReader& reader);
LotteryAward DecodeLotteryAward(NetReader& reader);
ShopItemInfo DecodeShopItemInfo(NetReader& reader);
std::vector<NetMailBrief> DecodeNormalMailList(NetReader& reader);

// Heroes, lineups, formation, cast plans
std::shared_ptr<NetFighterInfo> DecodeNetFighterInfo(NetReader& reader);
EquipSlotMap DecodeEquipSlots(NetReader& reader, const std::shared_ptr<FighterInfo>& owner);
SkillMap DecodeSkills(NetReader& reader);
std::shared_ptr<FighterBattleAttribute> DecodeFighterAttr(NetReader& reader, bool isLord);
FighterAttributeList DecodeUserFighterList(NetReader& reader);  // the lord comes first
std::shared_ptr<FighterBattleAttribute> DecodeZhenFaAttribute(NetReader& reader);
ZhenFaSlotInfo DecodeZhenFaSlotInfo(NetReader& reader);
std::vector<ZhenFaSlotInfo> DecodeZhenFaSlotList(NetReader& reader);
OrderedMap<int, int> DecodeAllActiveJiBan(NetReader& reader);
NetZhenRongInfo DecodeNetZhenRongInfo(NetReader& reader);
NetPlayerZhenInfo DecodeNetPlayerZhenInfo(NetReader& reader);
std::shared_ptr<BattleStrategy> DecodeUserBattleStrategy(NetReader& reader);
std::shared_ptr<BattleStrategy> DecodeEnemyBattleStrategy(NetReader& reader, const FighterAttributeList& fighters);
OrderedMap<int, std::shared_ptr<BattleStrategy>> DecodeTroopStrategies(NetReader& reader);  // by troop

// The same from a result that holds its fields; none without a result.
std::optional<NetZhenRongInfo> ParseNetZhenRongInfo(const ActionResult* result);

// Battles and chapters
std::shared_ptr<BattleInfo> DecodeBattleInfo(NetReader& reader);  // the enemies alone
// The player's heroes, who cast as they can, and the enemies.
std::shared_ptr<BattleInfo> DecodeBattleSides(NetReader& reader);
// The whole set-up of a battle, with formation, bonds and what can drop.
std::shared_ptr<BattleInfo> DecodeNewBattle(NetReader& reader);
NetBattleProgress DecodeBattleProgress(NetReader& reader);
NetBattleRecord DecodeBattleRecord(NetReader& reader);
ChapterInfo DecodeChapterInfo(NetReader& reader);

// Login and modes
LoginResponse DecodeLoginResponse(NetReader& reader);  // the next requests are this session's
std::shared_ptr<ArenaBattleInfo> DecodeArenaBattleInfo(NetReader& reader);
std::shared_ptr<ArenaBattleInfo> DecodeFirendBattleInfo(NetReader& reader);
// The fights of a battle between troops, led by their number; all share both sides' formation.
void DecodeFriendBattleQueue(NetReader& reader, FriendBattleInfo& battle);
FriendTargetZhenRong DecodeFriendTargetZhenRong(NetReader& reader);
FriendBattleZhenRong DecodeFriendBattleZhenRong(NetReader& reader);
NetArenaPlayerInfo DecodeNetArenaPlayerInfo(NetReader& reader);
QunXiongBattleRecord DecodeQunXiongBattleRecord(NetReader& reader);
NetMineDetail DecodeMineDetail(NetReader& reader);
NetMineDetail DecodeMineOwner(NetReader& reader);  // the owner alone, and what has gathered there
void DecodeMineCityList(NetReader& reader);        // straight into the mine world

// What goes into requests. A lineup travels through the caller's parameters.
ActionParam PushZhenInfoIntoParam(const ZhenRongInfo* zhenRong);
void WriteZhenRongInfoInPacket(const ActionParam& actionParam);
void WriteItemListInPacket(const std::vector<NetItemInfo>& list);
void WriteStrategyInPacket(const BattleStrategy* strategy);
void WriteFriendZhenRongInPacket(const FriendBattleZhenRong* zhenRong);
void WriteSurviveBattleResultInPacket(const SurviveBattleResult* result);

}  // namespace ActionGeneralTranslate
