/*
 * Defines the rows of four skill tables, the enums for their cells and a table class for each. The
 * default values describe an empty row, which three of the lookups return for an unknown id. Each
 * table's GetConfigByID hides the inherited function of that name and isn't const, because it may
 * have to load the table first.
 */
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "config/ConfigTable.h"

// The fixed underlying type makes the enum complete here, so a row can hold one without including
// its definition. The definition must name the same type.
enum class CustomEventType : uint32_t;

// Tables of the older skill system, which defines skills by rows alone, without a class for each. A trigger skill waits
// for an event, a normal skill chooses targets, and skill actions apply the effects. The game uses none of them, so
// these tables are loaded on first use.

enum class TargetChooseRange {
    // In the enums of this file, 0 is the value that a field has by default. The other numbers are
    // read from the tables, so a new enumerator needs an unused number and the existing ones must
    // keep theirs.
    None = 0,
    AllFriend = 1,
    AllEnemy = 2,
    FriendLord = 3,
    EnemyLord = 4,
    AllUnits = 5,
    Self = 6,
    NormalAttackTarget = 7,
};
enum class TargetChooseStyle { None = 0, AllInRange = 1, Random = 2, Collider = 3, OutsideParam = 4 };
enum class AoeTargetChooseStyle { None = 0, Cricle_With_ChooseTarget = 1, Sector_In_Front_Of_ChooseTarget = 2 };
enum class TriggerTimeLimit { None = 0, Times = 1, CountDown = 2 };
enum class TriggerSkillTarget { None = 0, Dispatcher = 1, Receiver = 2 };
// Goes with an integer field in the rows, such as paramValueType with paramValue, and tells how
// that integer is meant: 30 can be a percentage or the amount itself.
enum class ValueType { None = 0, Percentage = 1, Specific = 2, Bool = 3 };
enum class CastType { None = 0, Instant = 1, Continue = 2, Append = 3 };
enum class SkillViewType {
    None = 0,
    FlyToPoint = 1,
    ShowAtPoint = 2,
    PointTargetAoe = 3,
    NonTargetAoe = 4,
    AlongTheRoad = 5,
    ActorContinusSkill = 6,
    AnimaEffect = 7,
};
// A normal skill has four fields of this type, one each for its logic test, the base of a
// percentage, the comparison and the condition, so a new attribute becomes selectable in all of
// them.
enum class TargetAttributeSelect {
    None = 0,
    ID = 1,
    CurHp = 2,
    MaxHp = 3,
    Physic_armor = 4,
    ImmuneHurtCnt = 5,
    NormalAttackCritCnt = 6,
    SheildValue = 7,
    IsImmuneHurt = 8,
    IsImmuneCrit = 9,
    IsImmuneTaunt = 10,
};
enum class LogicMethod { None = 0, GreaterOrEqual = 1, LessOrEqual = 2, Equal = 3 };
enum class CompareMethod { None = 0, Max = 1, Min = 2 };
// The zero value is called Skip here, not None, and is the default of conditionMethod.
enum class SkillActionConditionType { Skip = 0, LogicCondition = 1, FriendCondition = 2 };
// An action row has one actionType and one actionParam, so each of these types has a single float
// to work with.
enum class SkillActionType {
    None = 0,
    GetBuff = 1,
    LoseBuff = 2,
    Heal = 3,
    PhysicHurt = 4,
    MagicHurt = 5,
    IntoStunState = 6,
    Summon = 7,
    Blink = 8,
    BeatBack = 9,
    ImmnueNextHurt = 10,
    GetTriggerSkill = 11,
    LoseTriggerSkill = 12,
    Taunt = 13,
    AddNormalAttackCritCnt = 14,
    BeatFly = 15,
};

// Links an event to a skill id. The two ranges are separate fields, one for the dispatcher and one
// for the receiver of the event.
struct TriggerSkillConfig {
    int id = 0;
    std::string name;
    std::string desc;
    // Starts as the value 0, since the enumerators aren't known in this header.
    CustomEventType listenEvent{};
    TargetChooseRange dispatcherRange = TargetChooseRange::None;
    TargetChooseRange receiverRange = TargetChooseRange::None;
    int trigger_probabilty = 0;  // probability in percent
    TriggerTimeLimit timeLimit = TriggerTimeLimit::None;
    int timeParam = 0;  // seconds; not read from the file
    int skillID = 0;
    TriggerSkillTarget targetAssign = TriggerSkillTarget::None;
    bool assignActionParam = false;
    ValueType paramValueType = ValueType::None;
    int paramValue = 0;
    std::string activeEffectName;

    void Read(const Row& row);
};

class TriggerSkillDataBase : public ConfigTable<TriggerSkillConfig, &TriggerSkillConfig::id> {
public:
    using ConfigTable::ConfigTable;
    const TriggerSkillConfig& GetConfigByID(int id);  // returns an empty row if the id is unknown
};

// The fields form groups: the cast, the effects, the choice of targets, the area, the filters by
// attribute, and a condition with one action list for a match and another for no match.
struct NormalSkillConfig {
    int id = 0;
    std::string name;
    std::string desc;
    int manaCost = 0;
    float cdTime = 0;
    CastType castType = CastType::None;
    int castAnimaType = 0;
    int castCount = 0;
    float continueTime = 0;
    float continueIntervalTime = 0;
    std::string iconName;
    std::string castEffectName;
    std::string matchActEffectName;
    std::string notMatchActEffectName;
    std::string mainEffectName;
    SkillViewType viewType = SkillViewType::None;
    TargetChooseRange chooseRange = TargetChooseRange::None;
    TargetChooseStyle chooseStyle = TargetChooseStyle::None;
    int maxChooseTargetNum = 0;
    int probabilty_ChooseMeleeTarget = 0;  // probability in percent
    float lineColliderWidth = 0;
    TargetChooseRange aoeChooseRange = TargetChooseRange::None;
    int aoeMaxTargetNum = 0;
    AoeTargetChooseStyle aoeTargetStyle = AoeTargetChooseStyle::None;
    float areaRadius = 0;
    float sectorDegree = 0;
    bool IsIncludePointTarget = false;
    // The logicSelect fields describe a test against a value, while the compSelect pair below has
    // no value, since Max and Min rank the targets among themselves.
    TargetAttributeSelect logicSelectAttr = TargetAttributeSelect::None;
    LogicMethod logicSelectMethod = LogicMethod::None;
    ValueType logicSelectValueType = ValueType::None;
    TargetAttributeSelect logicPercentRativeAttr = TargetAttributeSelect::None;
    int logicSelectValue = 0;
    TargetAttributeSelect compSelectAttr = TargetAttributeSelect::None;
    CompareMethod compSelectMethod = CompareMethod::None;
    TargetAttributeSelect conditionAttr = TargetAttributeSelect::None;
    SkillActionConditionType conditionMethod = SkillActionConditionType::Skip;
    LogicMethod conditionLogicMethod = LogicMethod::None;
    ValueType conditionValueType = ValueType::None;
    int conditionValue = 0;
    // Stored beside the list and not computed from its size; the same holds for
    // notMatchActionCount.
    int matchActionCount = 0;
    std::vector<int> matchActionIDList;
    int notMatchActionCount = 0;
    std::vector<int> notMatchActionIDList;

    void Read(const Row& row);
};

class NormalSkillDataBase : public ConfigTable<NormalSkillConfig, &NormalSkillConfig::id> {
public:
    using ConfigTable::ConfigTable;
    // Returns null if the id is unknown, while the other three lookups return an empty row.
    const NormalSkillConfig* GetConfigByID(int id);
};

struct SkillActionConfig {
    int id = 0;
    int act_probabilty = 0;  // probability in percent
    SkillActionType actionType = SkillActionType::None;
    bool useOutSideParam = false;
    // The only parameter of an action, and a float, unlike the integer paramValue of a trigger
    // skill.
    float actionParam = 0;

    void Read(const Row& row);
};

class SkillActionDataBase : public ConfigTable<SkillActionConfig, &SkillActionConfig::id> {
public:
    using ConfigTable::ConfigTable;
    const SkillActionConfig& GetConfigByID(int id);  // returns an empty row if the id is unknown
};

struct BuffConfig {
    int id = 0;
    std::string name;
    std::string buffEffectName;
    int tag = 0;
    // This and the codes down to loseCondition are plain integers, so the compiler won't notice if
    // two of them are swapped, as it would with the enum fields of the other rows.
    int attrToChange = 0;
    int changeMethod = 0;
    int valueType = 0;
    int actType = 0;
    int actTypeParam = 0;
    int loseCondition = 0;
    bool IsReverseValue = false;

    void Read(const Row& row);
};

class BuffDataBase : public ConfigTable<BuffConfig, &BuffConfig::id> {
public:
    using ConfigTable::ConfigTable;
    // Compare the returned id with the requested one to recognise an empty row, whose id is 0.
    const BuffConfig& GetConfigByID(int id);  // returns an empty row if the id is unknown
};
