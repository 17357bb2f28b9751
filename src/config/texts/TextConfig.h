/*
 * Declares two tables keyed by typeId: one of texts, one of id lists for the loading screen. Code
 * names a text by its TextConfigType; GetConfigByType casts that to its number, and GetConfigByID
 * finds the row with this typeId.
 */
#pragma once
#include <string>
#include <vector>

#include "config/ConfigTable.h"

// Ids of the texts that the code looks up.
enum class TextConfigType {
    // The numbers are the typeIds of rows in the JSON file, so a constant can't be renumbered
    // alone: FriendRule, for example, has to stay 54 as long as its text has the typeId 54.
    Friend_PlacateBullyRecord = 31,
    Friend_SaveFail = 32,
    Friend_SaveSuccess = 33,
    Friend_ArrestSuccess = 34,
    Friend_ArrestFail = 35,
    Friend_FightSuccess = 36,
    Friend_FightFail = 37,
    Friend_BeArrestFail = 38,
    Friend_BeArrestSuccess = 39,
    Friend_BeSaveSuccess = 40,
    Friend_BeSaveFail = 41,
    Friend_BeFightSuccess = 42,
    Friend_BeFightFail = 43,
    Friend_Placate1 = 44,
    Friend_Placate2 = 45,
    Friend_Placate3 = 46,
    Friend_Bully1 = 47,
    Friend_Bully2 = 48,
    Friend_Bully3 = 49,
    FriendBattleRuleTitle = 50,
    FriendBattleRule = 51,
    LotteryRule = 52,
    GuardBattleRule = 53,
    FriendRule = 54,
    BossBattleRule = 55,
    WeaponRule = 56,
    ChestRule = 57,
    BeastRule = 58,
    QunXiongRule = 59,
    SurviveRule = 60,
    MineRule = 61,
    GangRule = 62,
    DiceRule = 63,
    ArenaRule = 64,
    ZhenFaRule = 65,
    FriendTen = 66,
    NotEnoughGold = 67,
    NotEnoughLordLv = 68,
    NotEnoughDiamond = 69,
    NotEnoughStrength = 70,
    NotEnoughZhenFaUpLv = 71,
    NotEnoughBaoXiang = 72,
    NotEnoughKey = 73,
    JiBanRule = 74,
    // Gaps such as the one from 74 to 84 do no harm, since each value is written out.
    EvaluateTip = 84,
};

struct TextConfig {
    int typeId = 0;
    std::string textContent;  // format string with the placeholders {0}, {1}, …

    void Read(const Row& row);
};

class TextDataBase : public ConfigTable<TextConfig, &TextConfig::typeId> {
public:
    using ConfigTable::ConfigTable;

    // Hides the GetConfigByID of ConfigTable, which gives a pointer to the row. The result refers
    // to stored text, so copy it if it has to outlast the table's rows.
    const std::string& GetConfigByID(int id) const;  // empty if the id is unknown
    const std::string& GetConfigByType(TextConfigType type) const { return GetConfigByID(static_cast<int>(type)); }
};

// A group of tips for the loading screen.
struct TipTextConfig {
    int typeId = 0;
    std::vector<int> tipTextIdList;

    void Read(const Row& row);
};

class TipTextDataBase : public ConfigTable<TipTextConfig, &TipTextConfig::typeId> {
public:
    using ConfigTable::ConfigTable;

    // Hides the inherited method in the same way; a loop over the result needs no check first.
    const std::vector<int>& GetConfigByID(int id) const;  // empty if the id is unknown
};
