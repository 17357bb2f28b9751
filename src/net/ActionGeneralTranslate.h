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

// Encoding and decoding of records that several messages share. A decoder reads only the fields of the record; if a
// record is framed by its size, the caller handles the frame. Of entries with the same key, the first one is kept.
namespace ActionGeneralTranslate {

// --- Decoders: items, rewards, stamina, mail
NetItemInfo DecodeItemInfo(NetReader& reader);
std::vector<NetItemInfo> DecodeNetItemList(NetReader& reader);
std::vector<NetChangeItemInfo> DecodeNetChangeItemInfos(NetReader& reader);
NetStrengInfo DecodeNetStrengInfo(NetReader& reader);
NetBattleAward DecodeBattleAwardInfo(NetReader& reader);
std::vector<NetMailBrief> DecodeNormalMailList(NetReader& reader);

// --- Decoders: heroes, lineups, formation, cast plans
std::shared_ptr<NetFighterInfo> DecodeNetFighterInfo(NetReader& reader);
std::shared_ptr<FighterBattleAttribute> DecodeFighterAttr(NetReader& reader, bool isLord);
void AddSkill(FighterBattleAttribute& fighter,
              const std::shared_ptr<SkillInfo>& skill);         // adds the skill to the fighter
void CompleteFromTables(FighterBattleAttribute& fighter);       // throws if the tables don't have this hero or lord
FighterAttributeList DecodeUserFighterList(NetReader& reader);  // the first fighter is the lord
std::shared_ptr<FighterBattleAttribute> DecodeZhenFaAttribute(NetReader& reader);
OrderedMap<int, int> DecodeAllActiveJiBan(NetReader& reader);
NetZhenRongInfo DecodeNetZhenRongInfo(NetReader& reader);
NetPlayerZhenInfo DecodeNetPlayerZhenInfo(NetReader& reader);
std::shared_ptr<BattleStrategy> DecodeUserBattleStrategy(NetReader& reader);

// Reads a lineup from the fields of a decoded reply; nullopt if there is no reply.
std::optional<NetZhenRongInfo> ParseNetZhenRongInfo(const ActionResult* result);

// --- Decoders: battles and chapters

// Decodes the player's fighters, with a default cast plan (order of automatic casting), and the enemies.
std::shared_ptr<BattleInfo> DecodeBattleSides(NetReader& reader);
// Decodes the complete set-up of a battle, including the formation, bonds between heroes, and drops.
std::shared_ptr<BattleInfo> DecodeNewBattle(NetReader& reader);
NetBattleProgress DecodeBattleProgress(NetReader& reader);
NetBattleRecord DecodeBattleRecord(NetReader& reader);
ChapterInfo DecodeChapterInfo(NetReader& reader);

// --- Decoders: arena, battles between troops, mines
std::shared_ptr<ArenaBattleInfo> DecodeArenaBattleInfo(NetReader& reader);
// Decodes the queue of fights in a battle between troops, preceded by their number. All fights share the formations of
// both sides.
void DecodeFriendBattleQueue(NetReader& reader, FriendBattleInfo& battle);
FriendTargetZhenRong DecodeFriendTargetZhenRong(NetReader& reader);
FriendBattleZhenRong DecodeFriendBattleZhenRong(NetReader& reader);
std::vector<NetMineCity> DecodeMineCityList(NetReader& reader);

// --- Request parameters. PushZhenInfoIntoParam stores a lineup in the caller's ActionParam, and
// WriteZhenRongInfoInPacket writes it into the request.
ActionParam PushZhenInfoIntoParam(const ZhenRongInfo* zhenRong);
void WriteZhenRongInfoInPacket(const ActionParam& actionParam);
void WriteItemListInPacket(const std::vector<NetItemInfo>& list);
void WriteFriendZhenRongInPacket(const FriendBattleZhenRong* zhenRong);
void WriteStrategyInPacket(const BattleStrategy* strategy);

}  // namespace ActionGeneralTranslate
