#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "battle/BattleInfo.h"
#include "modes/arena/ArenaBattleInfo.h"
#include "modes/troops/FriendBattleInfo.h"
#include "modes/troops/FriendBattleZhenRong.h"
#include "net/ActionResult.h"
#include "net/NetReader.h"
#include "net/records/NetAwards.h"
#include "net/records/NetBattleRecord.h"
#include "net/records/NetItemInfo.h"
#include "net/records/NetMailBrief.h"
#include "net/records/NetMineDetail.h"
#include "net/records/NetZhenRongInfo.h"

class ZhenRongInfo;
struct ChapterInfo;

// The records that several messages carry: how each is read from a reply and written into a request. A reader takes the
// record's own fields; the frame around it, where there is one, is the caller's. Of what comes twice the first stays.
namespace ActionGeneralTranslate {

// Items, awards, shops, mail
NetItemInfo DecodeItemInfo(NetReader& reader);
std::vector<NetItemInfo> DecodeNetItemList(NetReader& reader);
std::vector<NetChangeItemInfo> DecodeNetChangeItemInfos(NetReader& reader);
NetStrengInfo DecodeNetStrengInfo(NetReader& reader);
NetBattleAward DecodeBattleAwardInfo(NetReader& reader);
std::vector<NetMailBrief> DecodeNormalMailList(NetReader& reader);

// Heroes, lineups, formation, cast plans
std::shared_ptr<NetFighterInfo> DecodeNetFighterInfo(NetReader& reader);
std::shared_ptr<FighterBattleAttribute> DecodeFighterAttr(NetReader& reader, bool isLord);
void Learn(FighterBattleAttribute& fighter, const std::shared_ptr<SkillInfo>& skill);  // by its slot
void CompleteFromTables(FighterBattleAttribute& fighter);                              // one without a row throws
FighterAttributeList DecodeUserFighterList(NetReader& reader);                         // the lord comes first
std::shared_ptr<FighterBattleAttribute> DecodeZhenFaAttribute(NetReader& reader);
OrderedMap<int, int> DecodeAllActiveJiBan(NetReader& reader);
NetZhenRongInfo DecodeNetZhenRongInfo(NetReader& reader);
NetPlayerZhenInfo DecodeNetPlayerZhenInfo(NetReader& reader);
std::shared_ptr<BattleStrategy> DecodeUserBattleStrategy(NetReader& reader);

// The same from a result that holds its fields; none without a result.
std::optional<NetZhenRongInfo> ParseNetZhenRongInfo(const ActionResult* result);

// Battles
// The player's heroes, who cast as they can, and the enemies.
std::shared_ptr<BattleInfo> DecodeBattleSides(NetReader& reader);
// The whole set-up of a battle, with formation, bonds and what can drop.
std::shared_ptr<BattleInfo> DecodeNewBattle(NetReader& reader);
NetBattleProgress DecodeBattleProgress(NetReader& reader);
NetBattleRecord DecodeBattleRecord(NetReader& reader);
ChapterInfo DecodeChapterInfo(NetReader& reader);

// Modes
std::shared_ptr<ArenaBattleInfo> DecodeArenaBattleInfo(NetReader& reader);
// The fights of a battle between troops, led by their number; all share both sides' formation.
void DecodeFriendBattleQueue(NetReader& reader, FriendBattleInfo& battle);
FriendTargetZhenRong DecodeFriendTargetZhenRong(NetReader& reader);
FriendBattleZhenRong DecodeFriendBattleZhenRong(NetReader& reader);
std::vector<NetMineCity> DecodeMineCityList(NetReader& reader);

// What goes into requests. A lineup travels through the caller's parameters.
ActionParam PushZhenInfoIntoParam(const ZhenRongInfo* zhenRong);
void WriteZhenRongInfoInPacket(const ActionParam& actionParam);
void WriteItemListInPacket(const std::vector<NetItemInfo>& list);
void WriteFriendZhenRongInPacket(const FriendBattleZhenRong* zhenRong);
void WriteStrategyInPacket(const BattleStrategy* strategy);

}  // namespace ActionGeneralTranslate
