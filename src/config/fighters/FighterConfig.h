#pragma once
#include <array>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "config/ConfigTable.h"
#include "config/fighters/FighterAttrMap.h"
#include "config/fighters/FighterTraits.h"
#include "platform/ui/Color.h"

struct FighterBattleAttribute;

struct FighterConfig : FighterTraits {
    static constexpr int CantRecruitFlag = -1;
    static constexpr int MaxStage = 12;
    static constexpr int MaxStar = 5;
    static constexpr int EliteStar = 3;

    int typeId = 0;
    int soulStoneID = 0;
    int soul2Fighter = 0;  // soul stones needed to recruit the hero
    std::string desc;
    int initStar = 0;
    FighterRare rare{};
    FighterPosition position = FighterPosition::All;
    FighterCountry country{};
    int specialSkillID = 0;
    int ultimateSkillID = 0;
    int normalSkill1ID = 0;
    int normalSkill2ID = 0;
    int normalSkill3ID = 0;
    // Cast orders: one for the start of a stage, and one that repeats afterwards. Each is a flat list of pairs, for
    // example {2, 17, 3, 28}: cast skill 17 after two normal attacks, then skill 28 after three more.
    std::vector<int> stageStartSkillSequence;
    std::vector<int> normalSkillSequence;
    std::vector<int> JiBanIdList;
    FighterAttrMap initAttrValueMap;
    FighterAttrMap growAttrValueMap;  // growth of the attributes per level
    std::array<int, MaxStage> stage_SuitList{};

    bool IsElite() const { return initStar >= EliteStar; }
    static Color GetFighterStageTextColor(int stage);
    static void SetFighterPosition(FighterConfig& target);  // derives the row in the lineup from the profession
    std::string GetAllJiBanDesc(Color nameColor, Color descColor) const;
    static std::string GetSingleJiBanDesc(int jibanId, Color nameColor, Color descColor);

    void Read(const Row& row);
};

class FighterDataBase : public ConfigTable<FighterConfig, &FighterConfig::typeId> {
public:
    using ConfigTable::ConfigTable;

    // The hero with this id, else the hero whose row has this number as its key in the file.
    const FighterConfig* GetConfigByID(int typeID) const;
    const Map& GetAllConfig() const { return configMap; }

    static int GetCurAttrValue(int curLevel, FighterAttrEnum type, const FighterConfig& config);
    // A battle record for fighters without a server record, such as summoned ones.
    std::shared_ptr<FighterBattleAttribute> GetLocalAttribute(int typeID, int curLevel) const;
    // Sets the fields that heroes and lords share to their values at the given level.
    static void SetAttributesFromConfig(FighterBattleAttribute& record, const FighterConfig& config, int level);

private:
    void OnClearData() override;
    void AddNewConfig(const Row& row) override;

    std::unordered_map<int, int> m_idsByRowKey;  // hero ids by row key, for rows whose key isn't the id
};

class FighterViewDataBase : public ConfigTable<FighterViewConfig, &FighterViewConfig::prefabName> {
public:
    using ConfigTable::ConfigTable;

    const FighterViewConfig* GetConfigByName(const std::string& name) const { return GetConfigByID(name); }
};
