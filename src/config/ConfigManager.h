#pragma once
#include <functional>
#include <string>

// All tables of the game: `ConfigManager::itemData.GetConfigByID(id)`. Each is defined in the file of its rows; include
// that header to look something up.
class ConfigManager {
public:
    // Parameters
    static class GameConfigDataBase gameConfig;

    // Words
    static class DiasbleWordDataBase DiasbleWord;
    static class TextDataBase textConfig;
    static class TipTextDataBase tipTextConfig;
    static class NickNameDataBase nickNameConfig;

    // Items
    static class FighterEquipDataBase fighterEquipData;
    static class ItemDataBase itemData;

    // Heroes
    static class FighterViewDataBase fighterViewConfig;
    static class FighterDataBase fighterConfig;
    static class FighterExpConfigDataBase fighterExpData;
    static class FighterStarDataBase starData;

    // Skills
    static class SkillDataBase skillData;
    static class ModleAnimaInfoDataBase animaInfoConfig;
    static class BuffDataBase buffConfig;
    static class NormalSkillDataBase normalSkillConfig;
    static class SkillActionDataBase skillActionConfig;
    static class TriggerSkillDataBase triggerSkillConfig;

    // Lords and beasts
    static class LordConfigDataBase lordData;
    static class LordEquipConfigDataBase lordEquipData;
    static class LordExpDataBase lordExpData;
    static class BeastDataBase beastConfig;

    // Battles and chapters
    static class BattleDataBase battleConfig;
    static class BattleStageDataBase stageConfig;
    static class ChapterDataBase chapterInfoConfig;
    static class BattleGlobalConfigDataBase battleGlobalConfig;
    static class SpecialBattleDataBase bossBattleConfig;
    static class SpecialBattleDataBase weaponBattleConfig;

    // Formation, bonds, suits and forging
    static class JiBanConfigDataBase JiBanConfig;
    static class CompoundFomularDataBase compoundFomularData;
    static class SuitDataBase suitData;
    static class ZhenFaSlotConfigDataBase ZhenFaSlotConfig;
    static class ZhenFaConfigDataBase ZhenFaConfig;

    // Battle modes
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

    // Activities
    static class ActivityDailyResetChainDataBase ActivityDailyResetChain;
    static class ActivityViewConfigDataBase ActivityViewConfig;
    static class ActivityTaskConfigDataBase ActivityTaskConfig;
    static class ActivityFoundationDataBase ActivityFoundation;
    static class ActivityDailyContinueTargetDataBase ActivityDailyContinueTarget;
    static class ActivityDailyChangeTargetDataBase ActivityDailyChangeTarget;
    static class ActivityChainTargetDataBase ActivityChainTarget;
    static class ActivityDailyResetTargetDataBase ActivityDailyResetTarget;

    // Economy
    static class SighInItemDataBase sighInItemConfig;
    static class SighInGiftBagDataBase sighInGiftConfig;
    static class VipDataBase vipConfig;
    static class ChargeDataBase chargeConfig;
    static class DiceAwardDataBase diceAwardConfig;
    static class DiceChangeThrowDataBase diceChangeThrowConfig;
    static class ExchangeTypeDataBase exchangeTypeConfig;
    static class ChestConfigDataBase chestConfig;
    static class ChestKeyConfigDataBase ChestKeyConfig;

    // Gangs, friends and mail
    static class MailDataBase mailConfig;
    static class GangBaseDataBase gangBaseConfig;
    static class GangDataBase gangConfig;
    static class GangDonateDataBase gangDonateConfig;
    static class GangPartyDataBase gangPartyConfig;
    static class FriendSlaveDataBase friendSlaveConfig;
    static class FriendPlacateBullyAwardDataBase friendPlacateBullyAwardConfig;
    static class FriendPlacateBullyAwardDetailDataBase friendPlacateBullyAwardDetailConfig;
    static class FriendDataBase friendConfig;

    // Guides, dialogues, tasks, features, servers
    static class DialogueDataBase dialogueData;
    static class GuideDataBase guideConfig;
    static class TriggerGuideDataBase triggerGuideData;
    static class MainTaskDataBase mainTaskConfig;
    static class MainTaskDataBase dailyTaskConfig;
    static class NewFeatureOpenDataBase newFeatureOpenConfig;
    static class ServerDataBase serverConfig;

    // Gives the text of a file once it has it, or an empty one when there is none to be had.
    using LoadText = std::function<void(const std::string& file, std::function<void(std::string text)> onLoad)>;
    // Where the downloaded copies come from; without it the built-in ones are read in any case.
    static void SetRemoteLoader(LoadText load);

    // Reads every table once and then calls; when that was done or begun before, it only calls.
    static void InitAllData(std::function<void()> onLoadEnd, bool useRemote);
    static bool IsLoaded();
};
