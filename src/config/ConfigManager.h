#pragma once
#include <functional>
#include <string>

// All configuration tables: `ConfigManager::itemData.GetConfigByID(id)`. Each table is defined in the file of its row
// type; include that header for lookups.
class ConfigManager {
public:
    static class GameConfigDataBase gameConfig;

    static class DiasbleWordDataBase DiasbleWord;
    static class TextDataBase textConfig;
    static class TipTextDataBase tipTextConfig;
    static class NickNameDataBase nickNameConfig;

    static class FighterEquipDataBase fighterEquipData;
    static class ItemDataBase itemData;

    static class FighterViewDataBase fighterViewConfig;
    static class FighterDataBase fighterConfig;
    static class FighterExpConfigDataBase fighterExpData;
    static class FighterStarDataBase starData;

    static class SkillDataBase skillData;
    static class ModleAnimaInfoDataBase animaInfoConfig;
    static class BuffDataBase buffConfig;
    static class NormalSkillDataBase normalSkillConfig;
    static class SkillActionDataBase skillActionConfig;
    static class TriggerSkillDataBase triggerSkillConfig;

    static class LordConfigDataBase lordData;
    static class LordEquipConfigDataBase lordEquipData;
    static class LordExpDataBase lordExpData;
    static class BeastDataBase beastConfig;

    static class BattleDataBase battleConfig;
    static class BattleStageDataBase stageConfig;
    static class ChapterDataBase chapterInfoConfig;
    static class BattleGlobalConfigDataBase battleGlobalConfig;
    static class SpecialBattleDataBase bossBattleConfig;
    static class SpecialBattleDataBase weaponBattleConfig;

    // JiBan: bonds between heroes. CompoundFomular: crafting recipes. Suit: sets of equipment. ZhenFa: the formation.
    static class JiBanConfigDataBase JiBanConfig;
    static class CompoundFomularDataBase compoundFomularData;
    static class SuitDataBase suitData;
    static class ZhenFaSlotConfigDataBase ZhenFaSlotConfig;
    static class ZhenFaConfigDataBase ZhenFaConfig;

    // TD (tower defence) tables belong to the guard battles, QunXiong tables to the league.
    static class ArenaAwardDataBase arenaAwardConfig;
    static class MineDataBase mineConfig;
    static class MineCityDataBase mineCityConfig;
    static class SurviveDataBase surviveConfig;
    static class TDBattleDataBase tdBattleConfig;
    static class TDWaveDataBase tdWaveConfig;
    static class GuardBattleDataBase guardBattleConfig;
    static class QunXiongRankRewardDataBase QunXiongRankReward;
    static class QunXiongScoreDailyRewardDataBase QunXiongScoreDailyReward;
    static class QunXiongStageConfigDataBase QunXiongStageConfig;

    static class ActivityDailyResetChainDataBase ActivityDailyResetChain;
    static class ActivityViewConfigDataBase ActivityViewConfig;
    static class ActivityTaskConfigDataBase ActivityTaskConfig;
    static class ActivityFoundationDataBase ActivityFoundation;
    static class ActivityDailyContinueTargetDataBase ActivityDailyContinueTarget;
    static class ActivityDailyChangeTargetDataBase ActivityDailyChangeTarget;
    static class ActivityChainTargetDataBase ActivityChainTarget;
    static class ActivityDailyResetTargetDataBase ActivityDailyResetTarget;

    static class SighInItemDataBase sighInItemConfig;
    static class SighInGiftBagDataBase sighInGiftConfig;
    static class VipDataBase vipConfig;
    static class ChargeDataBase chargeConfig;
    static class DiceAwardDataBase diceAwardConfig;
    static class DiceChangeThrowDataBase diceChangeThrowConfig;
    static class ExchangeTypeDataBase exchangeTypeConfig;
    static class ChestConfigDataBase chestConfig;
    static class ChestKeyConfigDataBase ChestKeyConfig;

    static class MailDataBase mailConfig;
    static class GangBaseDataBase gangBaseConfig;
    static class GangDataBase gangConfig;
    static class GangDonateDataBase gangDonateConfig;
    static class GangPartyDataBase gangPartyConfig;
    static class FriendSlaveDataBase friendSlaveConfig;
    static class FriendPlacateBullyAwardDataBase friendPlacateBullyAwardConfig;
    static class FriendPlacateBullyAwardDetailDataBase friendPlacateBullyAwardDetailConfig;
    static class FriendDataBase friendConfig;

    static class DialogueDataBase dialogueData;
    static class GuideDataBase guideConfig;
    static class TriggerGuideDataBase triggerGuideData;
    static class MainTaskDataBase mainTaskConfig;
    static class MainTaskDataBase dailyTaskConfig;
    static class NewFeatureOpenDataBase newFeatureOpenConfig;
    static class ServerDataBase serverConfig;

    // Passes the text of a file to onLoad, or an empty text if the file isn't available.
    using TextLoader = std::function<void(const std::string& file, std::function<void(std::string text)> onLoad)>;
    // Sets the source of downloaded tables. Without one, the built-in copies are read.
    static void SetRemoteLoader(TextLoader loader);

    // Reads every table once, then calls onLoadEnd. If the tables are loaded or loading already, it calls onLoadEnd at
    // once.
    static void InitAllData(std::function<void()> onLoadEnd, bool useRemote);
    static bool IsLoaded();
    // Empties all tables, as before the start of the program. Nothing may hold a row any more.
    static void Unload();
};
