/*
 * Turns rows of the hero and view tables into configs and derives display texts and battle records
 * from them. Reading goes from the view fields through the shared traits to the hero's own
 * columns; the view table then replaces the view part by prefab name, so it must be loaded by that
 * time. Lookups accept a hero id or a row key. A battle record is a config scaled to a level, and
 * lords reuse that step.
 */
#include "config/fighters/FighterConfig.h"

#include "app/EngineUtils.h"
#include "app/texts/ColorData.h"
#include "app/texts/TextManger.h"
#include "battle/FighterBattleAttribute.h"
#include "config/ConfigManager.h"
#include "config/Row.h"
#include "config/fighters/Attributes.h"
#include "config/fighters/JiBanConfig.h"
#include "config/skills/SkillConfig.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "skills/SkillInfo.h"

// Tables that are defined in the same source file are loaded in this order. FighterDataBase copies data from
// fighterViewConfig, so that table comes first.
FighterViewDataBase ConfigManager::fighterViewConfig("Configs/fighterViewConfig.json");
FighterDataBase ConfigManager::fighterConfig("Configs/newFighterConfig.json");

void FighterViewConfig::Read(const Row& row) {
    prefabName = row["prefabName"];
    iconName = row["iconName"];
    attackSound = row["attackSound"];
    specialSound = row["specialSound"];
    deadSound = row["deadSound"];
    normalHitEffectName = row["normalHitEffectName"];
    projectileFlySpeed = row["projectileFlySpeed"];
    projectileTypeID = row["projectileTypeID"];
}

void FighterTraits::Read(const Row& row) {
    FighterViewConfig::Read(row);
    name = row["name"];
    sex = row["sex"];
    profession = row["profession"];
    inFrontLineParam = row["inFrontLineParam"];
    attackType = row["attackType"];
    initAttackInterval = row["initAttackInterval"];
    attackRange = row["attackRange"];
    moveSpeed = row["moveSpeed"];
    turnSpeed = row["turnSpeed"];
}

void FighterConfig::Read(const Row& row) {
    FighterTraits::Read(row);
    // The cast limits the assignment to the base part, so the view fields are replaced together
    // and the other traits stay. Without a matching entry, the values from the hero's own row
    // remain.
    if (const FighterViewConfig* view = ConfigManager::fighterViewConfig.GetConfigByName(prefabName))
        static_cast<FighterViewConfig&>(*this) = *view;

    typeId = row["typeId"];
    soulStoneID = row["soulStoneID"];
    soul2Fighter = row["soul2Fighter"];
    desc = row["desc"];
    initStar = row["initStar"];
    rare = row["rare"];
    // Needs the profession, which FighterTraits::Read has already set.
    SetFighterPosition(*this);
    country = row["country"];
    specialSkillID = row["specialSkillID"];
    ultimateSkillID = row["ultimateSkillID"];
    normalSkill1ID = row["normalSkill1ID"];
    normalSkill2ID = row["normalSkill2ID"];
    normalSkill3ID = row["normalSkill3ID"];
    stageStartSkillSequence = row["stageStartSkillSequence"];
    normalSkillSequence = row["normalSkillSequence"];
    JiBanIdList = row["jiBanList"];
    initAttrValueMap = Attributes::ReadBaseValues(row);
    growAttrValueMap = Attributes::ReadGrowthPerLevel(row);
    // Columns count from 1 and the array from 0: stage1_Suit goes to index 0, stage12_Suit to
    // index 11.
    for (int stage = 1; stage <= MaxStage; ++stage)
        stage_SuitList[stage - 1] = row["stage" + std::to_string(stage) + "_Suit"];
}

// Stage 1 and numbers outside 1 to 12 get the default Color.
Color FighterConfig::GetFighterStageTextColor(int stage) {
    if (stage == 2 || stage == 3) return Color{0, 1, 0};
    if (stage >= 4 && stage <= 6) return ColorData::BlueColor;
    if (stage >= 7 && stage <= 11) return ColorData::PurpleColor;
    if (stage == 12) return ColorData::OrangeColor;
    return Color{};
}

// A profession outside the enum matches no case and leaves position as it was, which is All in a
// new config.
void FighterConfig::SetFighterPosition(FighterConfig& target) {
    switch (target.profession) {
        case FighterProfession::WARRIOR:
        case FighterProfession::KNIGHT:
        case FighterProfession::ROGUE: target.position = FighterPosition::Front; break;
        case FighterProfession::PRIEST:
        case FighterProfession::MAGIC: target.position = FighterPosition::Middle; break;
        case FighterProfession::HUNTER: target.position = FighterPosition::Behind; break;
    }
}

// An unknown bond yields an empty text and no separator: for A, unknown, C the result is A, a
// blank line, C. The NoJiBan text stands only for an empty id list.
std::string FighterConfig::GetAllJiBanDesc(Color nameColor, Color descColor) const {
    if (JiBanIdList.empty()) return EngineUtils::ColorSurrondText(nameColor, TextManger::NoJiBan);
    std::string text;
    for (const int id : JiBanIdList) {
        const std::string desc = GetSingleJiBanDesc(id, nameColor, descColor);
        if (!text.empty() && !desc.empty()) text += "\n\n";
        text += desc;
    }
    return text;
}

// Colors title and description separately. If the bond requires heroes, the title also holds a
// rule with their names, such as "A,B"; ids without a hero config are left out.
std::string FighterConfig::GetSingleJiBanDesc(int jibanId, Color nameColor, Color descColor) {
    const JiBanConfig* jiban = ConfigManager::JiBanConfig.GetConfigByID(jibanId);
    if (!jiban) return "";
    std::string title = jiban->Name + ":";
    std::string names;
    for (const int id : jiban->RequireFighterList) {
        const FighterConfig* fighter = ConfigManager::fighterConfig.GetConfigByID(id);
        if (fighter) names += (names.empty() ? "" : ",") + fighter->name;
    }
    if (!jiban->RequireFighterList.empty()) title += Format(TextManger::JiBanRule, names);
    return EngineUtils::ColorSurrondText(nameColor, title) +
           EngineUtils::ColorSurrondText(descColor, jiban->Desc + "。");
}

// The aliases must go together with the rows. Otherwise a reload would keep old row keys, which
// emplace doesn't overwrite.
void FighterDataBase::OnClearData() {
    ConfigTable::OnClearData();
    m_idsByRowKey.clear();
}

// A row with key 7 and typeId 1007 adds the alias 7 for 1007. Keys that aren't numbers or equal
// the id need none; for a repeated key the first alias stays.
void FighterDataBase::AddNewConfig(const Row& row) {
    ConfigTable::AddNewConfig(row);
    const int id = row["typeId"];
    const std::optional<int> rowKey = ParseInt(row.Name());
    if (rowKey && *rowKey != id) m_idsByRowKey.emplace(*rowKey, id);
}

// Real ids take precedence, so an alias can't hide a hero whose id is the same number. Returns
// null if neither matches.
const FighterConfig* FighterDataBase::GetConfigByID(int typeID) const {
    if (const FighterConfig* fighter = configMap.Find(typeID)) return fighter;
    const auto idByRowKey = m_idsByRowKey.find(typeID);
    return idByRowKey == m_idsByRowKey.end() ? nullptr : configMap.Find(idByRowKey->second);
}

// Level 1 already includes one step of growth: with initial 10 and growth 2.5, level 1 gives 12.5,
// rounded to 12, and level 3 gives 17.5, rounded to 18. Without an initial value the result is 0,
// whatever the growth.
int FighterDataBase::GetCurAttrValue(int curLevel, FighterAttrEnum type, const FighterConfig& config) {
    const float* initial = config.initAttrValueMap.Find(type);
    return initial ? RoundHalfEven(*initial + config.growAttrValueMap.Get(type) * curLevel) : 0;
}

// Returns null for an unknown hero.
std::shared_ptr<FighterBattleAttribute> FighterDataBase::GetLocalAttribute(int typeID, int curLevel) const {
    const FighterConfig* config = GetConfigByID(typeID);
    if (!config) return nullptr;
    const auto makeSkill = [&](int id, SkillSlotType slot) -> std::shared_ptr<SkillInfo> {
        // Empty slots and ids from PassiveSkillID_Flag upwards yield null, so specialSkillInfo can
        // be null.
        const bool isActiveSkill = id != SkillConfig::NullSkillID && id < SkillConfig::PassiveSkillID_Flag;
        return isActiveSkill ? std::make_shared<SkillInfo>(id, slot, curLevel) : nullptr;
    };
    auto record = std::make_shared<FighterBattleAttribute>();
    SetAttributesFromConfig(*record, *config, curLevel);
    record->specialSkillInfo = makeSkill(config->specialSkillID, SkillSlotType::SpecialSkill);
    // Null entries are dropped, so the list can be shorter than three and an index in it doesn't
    // tell the slot; SkillInfo receives the slot for that.
    for (auto& info : {makeSkill(config->normalSkill1ID, SkillSlotType::NormalSkill_1),
                       makeSkill(config->normalSkill2ID, SkillSlotType::NormalSkill_2),
                       makeSkill(config->normalSkill3ID, SkillSlotType::NormalSkill_3)})
        if (info) record->normalSkillList.push_back(info);
    record->normalSkillSequence = config->normalSkillSequence;
    record->startStageSkillSequence = config->stageStartSkillSequence;
    return record;
}

void FighterDataBase::SetAttributesFromConfig(FighterBattleAttribute& record, const FighterConfig& config, int level) {
    using enum FighterAttrEnum;
    const auto attributeValue = [&](FighterAttrEnum type) { return GetCurAttrValue(level, type, config); };
    // Copies only the traits and view fields; the level-dependent fields are set one by one below.
    static_cast<FighterTraits&>(record) = config;
    record.typeID = config.typeId;
    record.level = level;
    record.power_physical = attributeValue(Power_physical);
    record.armor_physical = attributeValue(Armor_physical);
    record.crit_physical = attributeValue(Crit_physical);
    record.resisitance_physical = attributeValue(Resistance_physical);
    record.chuantou_physical = attributeValue(Chuantou_physical);
    record.power_magical = attributeValue(Power_magical);
    record.armor_magical = attributeValue(Armor_magical);
    record.crit_magical = attributeValue(Crit_magical);
    record.resisitance_magical = attributeValue(Resistance_magical);
    record.chuantou_magical = attributeValue(Chuantou_magical);
    record.suck_blood = attributeValue(Suck_blood);
    record.dodge = attributeValue(Dodge);
    record.skill_cd_reduce = attributeValue(Skill_CD_Reduce);
    record.maxHp = record.curHp = attributeValue(Hp);
    record.hpRecovery_changeStage = attributeValue(HpRecovery_changeStage);
}
