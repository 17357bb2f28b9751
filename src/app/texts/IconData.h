/*
 * Names the sprites that windows ask for, as constants where the name is fixed and as functions
 * where it depends on a value. Constants with Prefix in their name are completed by the functions
 * in IconData.cpp. Seals.cpp uses many of the names as keys, so both places must agree.
 */
#pragma once
#include <string>

// A scoped enum declared without its values has int as its underlying type. This is enough for the
// signatures below and keeps the config headers out, but the definitions must keep int too.
enum class BattleDiffculty;
enum class BattleSpeedLevel;
enum class CurrencyType;
enum class FighterProfession;
enum class FighterRare;
enum class MineType;

// Sprite names that windows use. The sprite of an item or currency is its id.
namespace IconData {

constexpr const char* WinLb = "lb_win";
constexpr const char* LoseLb = "lb_lose";
constexpr const char* MineIconPrefix = "mine_";
constexpr const char* StageBorderPrefix = "stageBorder_";
constexpr const char* StageIconPrefix = "stageIcon";
constexpr const char* DiffcultyPrefix = "diff_";
// Both flags show the same character, red for flag1 and in the secondary text colour for flag0.
constexpr const char* SurviveLevelComplete = "flag1";
constexpr const char* SurviveLevelUnComplete = "flag0";
constexpr const char* SurviveTitle = "title";
constexpr const char* SurviveIcon = "ss";
constexpr const char* SurviveItem = "item";
constexpr const char* SurviveItemOn = "itemOn";
constexpr const char* GuardItemChoose = "item_choose";
constexpr const char* GuardItemNormal = "item_normal";
constexpr const char* GuardItemLock = "item_lock";
constexpr const char* GuardItemName = "lb_guard";
// The seal lookup removes this prefix or the next one and looks up the rest: beastHItem2 becomes
// "2", the seal of beast type 2.
constexpr const char* BeastHItemBg = "beastHItem";
constexpr const char* BeastVItemBg = "beastVItem";
constexpr const char* BeastName = "name";
constexpr const char* GoldIcon = "1000";
constexpr const char* DiamondIcon = "1001";
constexpr const char* StrengthIcon = "1005";
// Needs its own entry among the seals, since other names that begin with "lord" are drawn as a
// lord.
constexpr const char* ExpIcon = "lordExp";
constexpr const char* LootItem = "lootItem";  // for loot of any kind except gold and diamonds
constexpr const char* EnemyMineFlag = "flagEnemy";
constexpr const char* MyMineFlag = "flagMine";
constexpr const char* BossBattleTitle = "lb_boss";
constexpr const char* WeaponBattleTitle = "lb_weapon";
constexpr const char* ProduceItemBg = "pItemBg";
constexpr const char* ProduceItemBgDisable = "pItemBgD";
constexpr const char* AutoBattle = "autoBattleBtn";
constexpr const char* AutoBattleLock = "autoLock";
constexpr const char* GangDonate = "2001";

std::string GetRareIcon(FighterRare rare);
std::string GetGuardItemName(int id);
std::string GetActivityBg(int id);
std::string GetFriendFighterTroopIcon(int troopIndex);
std::string GetFriendTroopBg(int troopIndex);
std::string GetBattleSpeedBtnName(BattleSpeedLevel level);
std::string GetMineIcon(MineType type);
std::string GetStageBorder(int stage);
std::string GetDiffIcon(BattleDiffculty diff);
std::string GetStageIcon(int stage);
std::string GetBeastIcon(int type);
std::string GetItemIcon(int typeId);
std::string GetCurrencyBigIcon(CurrencyType type);
std::string GetAwardIcon(int typeId);  // returns the sprite name of an item or currency
std::string GetJobTag(FighterProfession type);

}  // namespace IconData
