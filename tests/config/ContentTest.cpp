// Checks the shipped tables, loaded as in the game. Every fault is reported, so one run shows them all.

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <map>
#include <set>
#include <sstream>

#include "ShippedAssets.h"
#include "app/GameFactory.h"
#include "app/texts/TextManger.h"
#include "config/BaseConfigData.h"
#include "config/ConfigManager.h"
#include "config/Row.h"
#include "config/activities/ActivityConfig.h"
#include "config/battle/BattleConfig.h"
#include "config/battle/ChapterConfig.h"
#include "config/battle/SpecialBattleConfig.h"
#include "config/city/DialogueConfig.h"
#include "config/city/GuideConfig.h"
#include "config/city/NewFeatureOpenConfig.h"
#include "config/city/ServerConfig.h"
#include "config/city/TaskConfig.h"
#include "config/economy/ChargeItemConfig.h"
#include "config/economy/ChestConfig.h"
#include "config/economy/DiceConfig.h"
#include "config/economy/ExchangeTypeConfig.h"
#include "config/economy/SighInConfig.h"
#include "config/economy/VipConfig.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/FighterGrowth.h"
#include "config/fighters/JiBanConfig.h"
#include "config/fighters/ZhenFaConfig.h"
#include "config/items/CompoundFomularConfig.h"
#include "config/items/FighterEquipConfig.h"
#include "config/items/ItemConfig.h"
#include "config/items/SuitConfig.h"
#include "config/lords/BeastConfig.h"
#include "config/lords/LordConfig.h"
#include "config/lords/LordEquipConfig.h"
#include "config/modes/ArenaAwardConfig.h"
#include "config/modes/GuardBattleConfig.h"
#include "config/modes/MineConfig.h"
#include "config/modes/QunXiongConfig.h"
#include "config/modes/SurviveStageConfig.h"
#include "config/parameters/GameConfig.h"
#include "config/skills/SkillConfig.h"
#include "config/social/FriendConfig.h"
#include "config/social/GangConfig.h"
#include "config/social/MailConfig.h"
#include "config/texts/TextConfig.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Template.h"
#include "platform/services/Files.h"
#include "platform/ui/Skin.h"
#include "platform/ui/Theme.h"
#include "skills/SkillInfo.h"

namespace {

// GoogleTest builds a new fixture for each test, so each one starts from freshly loaded tables.
// The folders have to be set before InitAllData, which would otherwise have no shipped assets to
// load from.
class ContentTest : public testing::Test {
protected:
    ContentTest() {
        Files::SetFolders(ShippedAssets(), testing::TempDir());
        ConfigManager::InitAllData({}, false);
    }
};

// Names a table row in failure messages.
std::string RowName(const char* table, int id) {
    // RowName("skill", 49) gives "skill 49". Enemies also uses the result as a map key, where the
    // first part keeps stage 5 and wave 5 apart.
    return std::string(table) + " " + std::to_string(id);
}

// ADD_FAILURE records the fault and lets the test go on, so code after a call must guard its own
// pointers. The reported source line is the one in this helper, so row and what have to identify
// the fault by themselves, as in "bond 7: binds nobody".
void Expect(const std::string& row, const char* what, bool found) {
    if (!found) ADD_FAILURE() << row << ": " << what;
}

// Expects the table to have the id that another row refers to.
template <class Table>
void ExpectReference(const std::string& row, const char* what, const Table& table, int id) {
    if (!table.GetConfigByID(id)) ADD_FAILURE() << row << ": there is no " << what << " " << id;
}
// A braced list of ids, such as {1, 2}, picks this overload. An empty list passes, so a caller
// that needs at least one id checks that separately.
template <class Table>
void ExpectReference(const std::string& row, const char* what, const Table& table, const std::vector<int>& ids) {
    for (int id : ids) ExpectReference(row, what, table, id);
}
// Expects the table to have this id, unless it is 0, which means that the row refers to nothing.
template <class Table>
void ExpectOptionalReference(const std::string& row, const char* what, const Table& table, int id) {
    if (id != 0) ExpectReference(row, what, table, id);
}

void ExpectItem(const std::string& row, int id) {
    ExpectReference(row, "item", ConfigManager::itemData, id);
}

// Checks a list of items with their counts: a cost, a reward or the content of a chest.
template <class List, class Id, class Count>
void ExpectItems(const std::string& row, const List& list, Id id, Count count) {
    // id and count are pointers to members, which lets chests, dice awards, exchange codes and
    // donations share this loop although their entries have different types. An empty list is a
    // fault here.
    Expect(row, "gives or costs nothing", !list.empty());
    for (const auto& entry : list) {
        ExpectItem(row, entry.*id);
        Expect(row, "counts an item without a number", entry.*count > 0);
    }
}
void ExpectItems(const std::string& row, const std::vector<NetItemInfo>& list) {
    ExpectItems(row, list, &NetItemInfo::typeID, &NetItemInfo::num);
}
void ExpectItems(const std::string& row, const OrderedMap<int, int>& list) {
    // A map of item id to count has no check for being empty, unlike the lists above. Beasts
    // therefore check theirs in LordAndBeastTablesAreValid.
    for (const auto& [id, count] : list) {
        ExpectItem(row, id);
        Expect(row, "counts an item without a number", count > 0);
    }
}

void ExpectText(const std::string& row, int id) {
    // This table gives the text itself and no pointer, so an empty text and a missing one look
    // alike and both are reported.
    if (ConfigManager::textConfig.GetConfigByID(id).empty()) ADD_FAILURE() << row << ": there is no text " << id;
}

// A monster's id begins with the id of its fighter.
void ExpectMonsters(const std::string& row, const std::vector<int>& ids) {
    // Integer division drops the last three digits: monster 12007 belongs to fighter 12. An id
    // below 1000 turns into fighter 0.
    for (int id : ids) ExpectReference(row, "fighter", ConfigManager::fighterConfig, id / 1000);
}

void ExpectSkill(const std::string& row, int id) {
    ExpectOptionalReference(row, "skill", ConfigManager::skillData, id);
}

// Expects ids without gaps, as for levels or days.
template <class Map>
void ExpectNoGaps(const char* table, const Map& map, int first, int last) {
    // Both ends belong to the range. Some callers pass the size of the table as last: ids 1, 2 and
    // 4 give a size of 3, and 3 is reported as missing. With last below first, as for an empty
    // table, nothing is checked.
    for (int id = first; id <= last; ++id) Expect(RowName(table, id), "is missing", map.Find(id) != nullptr);
}

// The longest chain of forging steps for an item whose materials must be forged as well.
int ForgingDepth(int formula, int depth) {
    // The recursion uses a material's id as the id of its formula, so a forged material is
    // expected to share its number with its formula. A material without such a row ends the chain.
    const CompoundFomularConfig* config = ConfigManager::compoundFomularData.GetConfigByID(formula);
    // The limit ends the recursion when formulas lead back to themselves. A circle climbs to 11
    // and returns that, which fails the check for less than 10 in ItemAndForgingTablesAreValid. A
    // piece made of a part that is made of a raw item gives 2.
    if (!config || depth > 10) return depth;
    int deepest = depth;
    for (const CompoundMatInfo& material : config->matInfoList)
        deepest = std::max(deepest, ForgingDepth(material.matID, depth + 1));
    return deepest;
}

}  // namespace

TEST_F(ContentTest, EveryTableFileExistsAndHasRows) {
    for (const BaseConfigData* table : BaseConfigData::All()) {
        int rows = 0;
        // ReadRows calls back for each row and tells whether the file was well formed. The count
        // matters too: the other tests loop over rows, and an empty table would pass such a loop
        // unchecked.
        const bool sound = ReadRows(Files::ReadAsset(table->FileUrl()).Text(), [&](const Row&) { ++rows; });
        Expect(table->FileUrl(), "is malformed or has no rows", sound && rows > 0);
    }
}

TEST_F(ContentTest, GeneratedTablesMatchTheirSourceLists) {
    // The command goes through the shell, so the quotes keep a path with spaces in one piece. -B
    // stops Python from writing bytecode files beside the sources. The test needs python3 on the
    // path and takes exit status 0 as agreement.
    EXPECT_EQ(std::system(("python3 -B '" + TableGenerator() + "' --check").c_str()), 0);
}

TEST_F(ContentTest, TableRowsUsedByTheCodeExist) {
    // These ids are written out by hand and have to follow the code: an id that the program starts
    // to use is checked once it is added here.
    for (int id : {300, 311, 312, 313, 314, 315, 316, 317, 318, 319, 320, 322, 400, 1000, 1001, 1002, 1003, 1004})
        ExpectItem("the program", id);
    for (int id = 31; id <= 74; ++id) ExpectText("the program", id);
    for (int id : {1, 2, 3, 4, 5, 6, 8, 9, 84, 10000, 10001}) ExpectText("the program", id);
    ExpectReference("the program", "battle", ConfigManager::battleConfig, 10001);
    ExpectReference("the program", "lord", ConfigManager::lordData, {1, 2});
    ExpectReference("the program", "activity", ConfigManager::ActivityViewConfig, 3);
    ExpectReference("the program", "beginning of the tutorial", ConfigManager::triggerGuideData, {1, 1000});
    ExpectReference("the program", "rules of gangs", ConfigManager::gangBaseConfig, 1);
    ExpectReference("the program", "rules of slaves", ConfigManager::friendSlaveConfig, 1);
    for (int id = 1; id <= 188; ++id) ExpectSkill("the program", id);
    for (int id = 1000; id <= 1004; ++id) ExpectSkill("the program", id);
    Expect("the loading scene", "has no tips", !ConfigManager::tipTextConfig.GetConfigByID(1).empty());
    for (int id : ConfigManager::tipTextConfig.GetConfigByID(1)) ExpectText("the loading scene", id);
    Expect("the login", "has no server", !ConfigManager::serverConfig.ConfigMap().empty());
}

TEST_F(ContentTest, HeroBondAndSkillTablesAreValid) {
    for (const auto& [id, hero] : ConfigManager::fighterConfig.GetAllConfig()) {
        const std::string row = RowName("fighter", id);
        Expect(row, "has no name, description or icon",
               !hero.name.empty() && !hero.desc.empty() && !hero.iconName.empty() && !hero.prefabName.empty());
        Expect(row, "has no view", ConfigManager::fighterViewConfig.GetConfigByName(hero.prefabName) != nullptr);
        Expect(row, "stands nowhere", hero.position != FighterPosition::All);
        Expect(
            row, "is ranged without a projectile",
            hero.attackType == FighterAttackType::Melee || (hero.projectileTypeID > 0 && hero.projectileFlySpeed > 0));
        // soulStoneID doubles as a flag: with CantRecruitFlag the fighter can't join the player,
        // so he needs neither a soul stone nor a value in soul2Fighter nor a special skill. Later
        // tests use the same flag to tell the player's heroes from the rest.
        if (hero.soulStoneID != FighterConfig::CantRecruitFlag) {
            ExpectItem(row, hero.soulStoneID);
            Expect(row, "can't be recruited", hero.soul2Fighter > 0);
            Expect(row, "has no special skill", hero.specialSkillID != 0);
        }
        const std::vector<int> normal = {hero.normalSkill1ID, hero.normalSkill2ID, hero.normalSkill3ID};
        ExpectSkill(row, hero.specialSkillID);
        for (int skill : normal) ExpectSkill(row, skill);
        // A sequence alternates between a number of normal attacks and the id of a skill.
        for (const std::vector<int>* sequence : {&hero.stageStartSkillSequence, &hero.normalSkillSequence}) {
            // In {2, 15, 1, 16} the indices 0 and 2 hold numbers of attacks and the indices 1 and
            // 3 the skills 15 and 16, so a complete sequence has an even length. An empty one
            // passes. The skills must come from the hero's own three normal slots.
            Expect(row, "ends a sequence without a skill", sequence->size() % 2 == 0);
            for (size_t i = 1; i < sequence->size(); i += 2)
                Expect(row, "casts a skill that it doesn't have", std::ranges::count(normal, (*sequence)[i]) > 0);
        }
        ExpectReference(row, "bond", ConfigManager::JiBanConfig, hero.JiBanIdList);
        for (int suit : hero.stage_SuitList) ExpectReference(row, "suit", ConfigManager::suitData, suit);
    }
    for (const auto& [id, bond] : ConfigManager::JiBanConfig.ConfigMap()) {
        const std::string row = RowName("bond", id);
        Expect(row, "has no name or description", !bond.Name.empty() && !bond.Desc.empty());
        Expect(row, "binds nobody", bond.RequireFighterList.size() > 1);
        ExpectSkill(row, bond.TriggerSkillId);
        for (int hero : bond.RequireFighterList) {
            ExpectReference(row, "fighter", ConfigManager::fighterConfig, hero);
            // ExpectReference only reports, so the row is fetched again and tested before use. The
            // link has to run both ways: the bond names the hero and the hero's JiBanIdList names
            // the bond. Adding a hero to a bond means changing both tables.
            const FighterConfig* config = ConfigManager::fighterConfig.GetConfigByID(hero);
            Expect(row, "is unknown to one of its heroes", config && std::ranges::count(config->JiBanIdList, id) > 0);
        }
    }
    for (const auto& [id, skill] : ConfigManager::skillData.ConfigMap()) {
        const std::string row = RowName("skill", id);
        Expect(row, "has no name, description or icon",
               !skill.name.empty() && !skill.desc.empty() && !skill.iconName.empty() && !skill.computeDesc.empty());
        // The placeholders of the description: a digit refers to a formula, a letter to a value.
        std::istringstream parts(skill.computeDesc);
        std::string part;
        // The first piece is the wording itself and is dropped; each further piece fills a
        // placeholder. In "text,1,A" the 1 asks for formula 1 and the A for the value of that
        // name. Only the ASCII comma splits, so Chinese commas may stand in the wording, but an
        // ASCII comma there would make the words after it count as a placeholder.
        std::getline(parts, part, ',');
        while (std::getline(parts, part, ','))
            Expect(
                row, "describes a number that it doesn't have",
                std::isdigit(part[0]) ? skill.formularMap.Contains(part[0] - '0') : skill.FindValue(part) != nullptr);
        for (const std::string* effect : {&skill.mainEffectName, &skill.castEffectName, &skill.hitEffectName_1,
                                          &skill.hitEffectName_2, &skill.hitEffectName_3}) {
            // Effects are named by strings, so a renamed or missing template shows up here and not
            // at compile time. A skill may go without an effect, hence the test for an empty name.
            if (!effect->empty() && !Templates::Find(GameFactory::EffectFolder + *effect))
                ADD_FAILURE() << row << ": there is no effect " << *effect;
        }
    }
}

TEST_F(ContentTest, SkillTextsShowTheEffectOfAnUpgrade) {
    std::set<int> upgradable;
    for (const auto& [id, hero] : ConfigManager::fighterConfig.GetAllConfig())
        if (hero.soulStoneID != FighterConfig::CantRecruitFlag)
            upgradable.insert({hero.specialSkillID, hero.normalSkill1ID, hero.normalSkill2ID, hero.normalSkill3ID});
    for (const int id : upgradable) {
        const std::string row = RowName("skill", id), text = SkillInfo(id, {}, 1).GetComputedDesc();
        const std::string& gain = ConfigManager::skillData.GetConfigByID(id)->upLvDesc;
        const bool onlyRaisesPower = gain == "战斗力提升";
        Expect(row, "doesn't say what grew after an upgrade", !gain.empty());
        // Comparing the two conditions with == works in both directions: a skill whose upgrade
        // brings just power must say so in its description, and one whose effect grows must not
        // contain that phrase.
        Expect(row, "doesn't say that its effect never grows",
               onlyRaisesPower == (text.find("只增加战斗力") != std::string::npos));
    }
    // The greatest increase of the damage against weak enemies is written out in words.
    const struct {
        int skill;
        const char* words;
        float percent;
    } executions[] = {{38, "至多翻倍", 100}, {1004, "至多再增五成", 50}};
    for (const auto& [id, words, percent] : executions) {
        const SkillConfig& skill = *ConfigManager::skillData.GetConfigByID(id);
        EXPECT_NE(skill.computeDesc.find(words), std::string::npos);
        // The result has to stay within 5 of what the words promise: "翻倍" is 100 percent more,
        // "五成" 50 percent more. With C at 20 and D at 125, for example, (100 - 20) * 125 / 100 is
        // 100. Changing either number may mean rewriting the words.
        EXPECT_NEAR((100 - skill.C) * skill.D / 100, percent, 5);
    }
}

// The skills that a fighter uses in battle: his special skill, and the normal skills in his cast sequences. Skills with
// a mana cost of 1 take effect without being cast.
static std::set<int> SkillsOf(const FighterConfig& fighter) {
    std::set<int> skills = {fighter.specialSkillID};
    for (const int id : {fighter.normalSkill1ID, fighter.normalSkill2ID, fighter.normalSkill3ID}) {
        const SkillConfig* skill = ConfigManager::skillData.GetConfigByID(id);
        bool acts = skill && skill->manaCost == 1;
        // Only the odd indices hold skills. Looking at all of them could take a number of attacks
        // for an id. A normal skill that costs other than 1 and stands in neither sequence never
        // acts and is left out.
        for (const std::vector<int>* sequence : {&fighter.stageStartSkillSequence, &fighter.normalSkillSequence})
            for (size_t i = 1; i < sequence->size(); i += 2) acts |= (*sequence)[i] == id;
        if (acts) skills.insert(id);
    }
    return skills;
}

// All enemies of each stage or wave, from the same cells that the server reads.
static std::map<std::string, std::vector<const FighterConfig*>> Enemies() {
    std::map<std::string, std::vector<const FighterConfig*>> squads;
    const auto read = [&](const char* table, const char* key, std::initializer_list<const char*> cells) {
        ReadRows(Files::ReadAsset(table).Text(), [&](const Row& row) {
            auto& squad = squads[RowName(key, row[key].Int())];
            // A cell with one id, like enemyLordID, is read the same way as a list. A fighter that
            // appears twice is kept twice, which the count of revivers in
            // EverySkillIsUsedByAFighterInBattle depends on. Monsters without a fighter are passed
            // over here.
            for (const char* cell : cells)
                for (const int monster : row[cell].Ints())
                    if (const auto* fighter = ConfigManager::fighterConfig.GetConfigByID(monster / 1000))
                        squad.push_back(fighter);
        });
    };
    read("Configs/battleStageConfig.json", "stageID", {"enemyLordID", "enemyIDList", "ambushIDList"});
    read("Configs/battleMode2_waveConfig.json", "waveID", {"enemyLordID", "enemyIDList"});
    return squads;
}

TEST_F(ContentTest, EverySkillIsUsedByAFighterInBattle) {
    // ours collects what the player's side can use: skills of heroes he can recruit, of beasts and
    // of bonds. theirs collects the skills of the enemies in stages and waves.
    std::set<int> ours, theirs;
    for (const auto& [id, fighter] : ConfigManager::fighterConfig.GetAllConfig())
        if (fighter.soulStoneID != FighterConfig::CantRecruitFlag) ours.merge(SkillsOf(fighter));
    for (const auto& [id, beast] : ConfigManager::beastConfig.ConfigMap()) {
        ours.insert({beast.activeSkill, beast.chooseTargetSkill});
        for (const auto* list : {&beast.passiveSkillList, &beast.transformPassiveSkillList})
            ours.insert(list->begin(), list->end());
    }
    for (const auto& [id, bond] : ConfigManager::JiBanConfig.ConfigMap()) ours.insert(bond.TriggerSkillId);

    for (const auto& [squad, fighters] : Enemies()) {
        int revivers = 0;
        for (const FighterConfig* fighter : fighters) {
            std::set<int> skills = SkillsOf(*fighter);
            // contains adds 1 or 0, so two copies of one fighter with skill 49 count as two.
            revivers += skills.contains(49);
            // This reads as an implication: whoever has skill 99 must also have 98. Fighters
            // without 99 pass.
            Expect(squad, "has somebody who can't be hurt and doesn't burn",
                   !skills.contains(99) || skills.contains(98));
            // merge moves the entries out of skills, so this has to stay after the checks that
            // look into it.
            theirs.merge(skills);
        }
        Expect(squad, "never ends, since two revive each other", revivers < 2);
    }
    // Both lists are kept by hand: the first must not reach an enemy, the second must not reach
    // the player's side. A skill that sits idle in a fighter's normal slot doesn't count, since
    // SkillsOf leaves it out.
    for (const int id : {8, 93, 128, 129, 159}) Expect(RowName("skill", id), "serves an enemy", !theirs.contains(id));
    for (const int id : {67, 88, 147}) Expect(RowName("skill", id), "is no enemy's", !ours.contains(id));
    // Skills 120 and 158 may be neither the special skill nor part of normalSkillSequence.
    // stageStartSkillSequence isn't looked at, so a cast there is allowed.
    for (const auto& [id, fighter] : ConfigManager::fighterConfig.GetAllConfig())
        for (const int healing : {120, 158})
            Expect(RowName("fighter", id), "heals himself for good again and again",
                   fighter.specialSkillID != healing && std::ranges::count(fighter.normalSkillSequence, healing) == 0);

    // seen starts as a copy, so ours stays whole, while merge takes entries out of theirs; checks
    // on theirs have to come before this.
    std::set<int> seen = ours;
    seen.merge(theirs);
    // A summoned fighter need not stand in any squad or be recruitable, so his skills are added
    // here, or the last loop could report them. The value named A is read as the fighter's id;
    // without it, id 0 is looked up. Only these four skills are followed, so a new summoner has to
    // join the list.
    for (const int summoner : {20, 82, 104, 170}) {
        const SkillConfig* skill = ConfigManager::skillData.GetConfigByID(summoner);
        const float* summon = skill->FindValue("A");
        const auto* fighter = ConfigManager::fighterConfig.GetConfigByID(summon ? static_cast<int>(*summon) : 0);
        Expect(RowName("skill", summoner), "summons nobody", fighter != nullptr);
        if (fighter) seen.merge(SkillsOf(*fighter));
    }
    // This runs over the whole table, so a new skill fails until a fighter, beast, bond or
    // summoned fighter uses it.
    for (const auto& [id, skill] : ConfigManager::skillData.ConfigMap())
        Expect(RowName("skill", id), "is carried by nobody, or never cast", seen.contains(id));
}

TEST_F(ContentTest, ItemAndForgingTablesAreValid) {
    const auto check = [](const std::string& row, const ItemConfig& item) {
        Expect(row, "has no name, description or icon", !item.name.empty() && !item.desc.empty() && !item.icon.empty());
        ExpectReference(row, "battle", ConfigManager::battleConfig, item.produceFrom);
        ExpectOptionalReference(row, "formula", ConfigManager::compoundFomularData, item.compoundFomularID);
        // An item without a formula gives depth 0 and passes. A circle returns 11 and fails, and
        // so does an honest chain of ten steps or more.
        Expect(row, "is made of itself", ForgingDepth(item.compoundFomularID, 0) < 10);
    };
    for (const auto& [id, item] : ConfigManager::itemData.ConfigMap()) check(RowName("item", id), item);
    for (const auto& [id, piece] : ConfigManager::fighterEquipData.ConfigMap()) {
        check(RowName("equipment", id), piece);
        ExpectReference(RowName("equipment", id), "item", ConfigManager::itemData, piece.relatedItem);
        // A piece has to be obtainable one way or the other: by forging or from one of the battles
        // in produceFrom, which check has already looked up.
        Expect(RowName("equipment", id), "comes from nowhere", piece.canCompound() || !piece.produceFrom.empty());
    }
    for (const auto& [id, piece] : ConfigManager::lordEquipData.ConfigMap()) {
        check(RowName("lord equipment", id), piece);
        ExpectOptionalReference(RowName("lord equipment", id), "next stage", ConfigManager::lordEquipData,
                                piece.nextEquipTypeId);
    }
    // A suit has six pieces and 0 gets no exemption, so a half-filled suit is reported.
    for (const auto& [id, suit] : ConfigManager::suitData.ConfigMap())
        ExpectReference(RowName("suit", id), "equipment", ConfigManager::fighterEquipData,
                        {suit.equip1Id, suit.equip2Id, suit.equip3Id, suit.equip4Id, suit.equip5Id, suit.equip6Id});
    for (const auto& [id, formula] : ConfigManager::compoundFomularData.ConfigMap()) {
        const std::string row = RowName("formula", id);
        Expect(row, "needs nothing", !formula.matInfoList.empty());
        for (const CompoundMatInfo& material : formula.matInfoList) {
            Expect(row, "needs a material without a number", material.matCount > 0);
            // matType decides which table the id belongs to; the same number may exist in another
            // table and would still be wrong. Types other than the two kinds of equipment are
            // looked up as items.
            if (material.matType == CompoundMatType::Equip)
                ExpectReference(row, "equipment", ConfigManager::fighterEquipData, material.matID);
            else if (material.matType == CompoundMatType::LordEquip)
                ExpectReference(row, "lord equipment", ConfigManager::lordEquipData, material.matID);
            else
                ExpectReference(row, "item", ConfigManager::itemData, material.matID);
        }
    }
}

TEST_F(ContentTest, LordAndBeastTablesAreValid) {
    for (const auto& [id, lord] : ConfigManager::lordData.ConfigMap()) {
        const std::string row = RowName("lord", id);
        Expect(row, "has no name or icon", !lord.name.empty() && !lord.iconName.empty());
        Expect(row, "has no beast", !lord.beastList.empty());
        for (const auto& [level, beast] : lord.beastList)
            ExpectReference(row, "beast", ConfigManager::beastConfig, beast);
        for (const auto& [stage, skills] : lord.stageSkillMap) {
            for (int skill : skills.activeSkillId_List) ExpectSkill(row, skill);
            for (int skill : skills.passiveSkillId_List) ExpectSkill(row, skill);
        }
    }
    for (const auto& [id, beast] : ConfigManager::beastConfig.ConfigMap()) {
        const std::string row = RowName("beast", id);
        ExpectText(row, beast.descId);
        Expect(row, "has no view", ConfigManager::fighterViewConfig.GetConfigByName(beast.prefabName) != nullptr);
        for (int skill : {beast.activeSkill, beast.chooseTargetSkill, beast.unlockSkill}) ExpectSkill(row, skill);
        for (int skill : beast.passiveSkillList) ExpectSkill(row, skill);
        for (int skill : beast.transformPassiveSkillList) ExpectSkill(row, skill);
        for (const auto* locked : {&beast.lockActiveSkillMap, &beast.lockPassiveSkillMap})
            for (const auto& [skill, stage] : *locked) {
                ExpectSkill(row, skill);
                // A lock must point to a later stage. For a beast at stage 2, a skill locked for
                // stage 3 passes and one locked for stage 2 is reported, as the beast is already
                // there.
                Expect(row, "has a skill locked for a stage that it has passed", stage > beast.stage);
            }
        // A beast at its last stage has nothing to grow into and needs no food. Checks meant for
        // all beasts belong above this line.
        if (beast.IsMaxStage()) continue;
        ExpectReference(row, "next stage", ConfigManager::beastConfig, beast.nextStageTypeId);
        ExpectItem(row, beast.needItemTypeId);
        ExpectItems(row, beast.upStageNeedMap);
        Expect(row, "is fed nothing", !beast.upStageNeedMap.empty());
    }
}

TEST_F(ContentTest, BattleAndChapterTablesAreValid) {
    for (const auto& [id, battle] : ConfigManager::battleConfig.ConfigMap()) {
        const std::string row = RowName("battle", id);
        Expect(row, "has no name, description or icon",
               !battle.name.empty() && !battle.desc.empty() && !battle.icon.empty());
        // Battles in tower defence mode bring their own place, so sceneBg isn't checked for them.
        const bool hasItsOwn = battle.battleMode == BattleMode::TowerDefence;
        Expect(row, "has no painted place", hasItsOwn || Scenes::Exists(battle.sceneBg));
        ExpectMonsters(row, battle.fighterIDList);
        // The boss is not optional: the one-element list goes through the same check, and a bossID
        // of 0 asks for fighter 0. A wave, in contrast, may have no lord.
        ExpectMonsters(row, {battle.bossID});
        ExpectReference(row, "item", ConfigManager::itemData, battle.dropItemList);
        Expect(row, "has no length", ConfigManager::battleGlobalConfig.GetConfigByType(battle.battleType) != nullptr);
        if (battle.CanSaoDang)
            Expect(row, "is swept for nothing", battle.SaoDangCostItem && battle.SaoDangCostItem->num > 0);
    }
    for (const auto& [id, stage] : ConfigManager::stageConfig.ConfigMap())
        ExpectReference(RowName("stage", id), "dialogue", ConfigManager::dialogueData, stage.dialogueSequence);
    const auto& chapters = ConfigManager::chapterInfoConfig.ConfigMap();
    ExpectNoGaps("chapter", chapters, 1, static_cast<int>(chapters.size()));
    for (const auto& [id, chapter] : chapters) {
        const std::string row = RowName("chapter", id);
        Expect(row, "has no title", !chapter.mapName.empty());
        Expect(row, "has no stars to collect", chapter.RewardNeedStar() > 0);
        for (const auto& [sequence, type] : {std::pair(&chapter.commonBattleSequence, BattleType::CommonBattle),
                                             std::pair(&chapter.eliteBattleSequence, BattleType::EliteBattle)}) {
            Expect(row, "has no battles of a kind", !sequence->empty());
            // level remembers the requirement of the battle before and starts again for each
            // sequence. Requirements of 5, 7, 7 pass; with 5, 7, 6 the third battle is reported.
            int level = 0;
            for (int battle : *sequence) {
                const BattleConfig* config = ConfigManager::battleConfig.GetConfigByID(battle);
                ExpectReference(row, "battle", ConfigManager::battleConfig, battle);
                // ExpectReference has already reported the missing battle; the checks below would
                // read through a null pointer.
                if (!config) continue;
                Expect(row, "has a battle of another kind or chapter",
                       config->battleType == type && config->chapterID == id);
                Expect(row, "grows easier on the way", config->lvRequire >= level);
                level = config->lvRequire;
            }
        }
    }
    for (const SpecialBattleDataBase* table : {&ConfigManager::weaponBattleConfig, &ConfigManager::bossBattleConfig})
        for (const auto& [id, special] : table->ConfigMap()) {
            const std::string row = RowName("weapon or boss battle", id);
            Expect(row, "has no description or icon", !special.desc.empty() && !special.icon.empty());
            ExpectReference(row, "item", ConfigManager::itemData, special.awardIdList);
            for (const auto& [difficulty, battle] : special.difficultyIdMap) {
                ExpectReference(row, "battle", ConfigManager::battleConfig, battle);
                const BattleConfig* config = ConfigManager::battleConfig.GetConfigByID(battle);
                Expect(row, "names a difficulty in another way than its button",
                       config && config->name.ends_with(TextManger::GetDiffcultyText(difficulty)));
            }
        }
}

TEST_F(ContentTest, BattleModeAndRewardTablesAreValid) {
    for (const auto& [id, guard] : ConfigManager::guardBattleConfig.ConfigMap()) {
        ExpectReference(RowName("guard battle", id), "battle", ConfigManager::battleConfig, guard.battleConfigId);
        ExpectReference(RowName("guard battle", id), "item", ConfigManager::itemData, guard.awardIdList);
        // The guard battle's own id is also the key of its waves in tdBattleConfig, so the two
        // tables must use the same numbers.
        ExpectReference(RowName("guard battle", id), "set of waves", ConfigManager::tdBattleConfig, id);
    }
    for (const auto& [id, mode] : ConfigManager::tdBattleConfig.ConfigMap())
        ExpectReference(RowName("guard mode", id), "wave", ConfigManager::tdWaveConfig, mode.waveIDSequence);
    for (const auto& [id, wave] : ConfigManager::tdWaveConfig.ConfigMap()) {
        Expect(RowName("wave", id), "brings nobody", !wave.enemyIDList.empty());
        ExpectMonsters(RowName("wave", id), wave.enemyIDList);
        if (wave.enemyLordID != 0) ExpectMonsters(RowName("wave", id), {wave.enemyLordID});
    }
    for (const auto& [id, stage] : ConfigManager::surviveConfig.ConfigMap())
        Expect(RowName("survival stage", id), "has no title or icon", !stage.title.empty() && !stage.iconName.empty());
    for (const auto& [id, city] : ConfigManager::mineCityConfig.ConfigMap())
        Expect(RowName("mine city", id), "has no name or icon", !city.name.empty() && !city.icon.empty());
    for (const auto& [id, mine] : ConfigManager::mineConfig.ConfigMap())
        ExpectItem(RowName("mine", id), mine.outPutTypeId);

    const auto& league = ConfigManager::QunXiongStageConfig.AllConfigs();
    ExpectNoGaps("league stage", league, 1, static_cast<int>(league.size()));
    for (const auto& [id, stage] : league) {
        Expect(RowName("league stage", id), "has no name", !stage.Name.empty());
        ExpectItems(RowName("league stage", id), stage.EveryDayAwardList);
        ExpectItems(RowName("league stage", id), stage.EveryMonthAwardList);
    }
    for (const auto& [id, day] : ConfigManager::QunXiongScoreDailyReward.AllConfig())
        ExpectItems(RowName("league score", id), day.DailyAwardList);
    for (const auto& [id, band] : ConfigManager::QunXiongRankReward.AllConfigs())
        ExpectItems(RowName("league band", id), band.RankAwardList);
    // Ranks 1 to 19999 are tried one by one, so a hole between two bands can't hide. The loop
    // stops at the first bad rank, as a missing band would otherwise print a message for each rank
    // in it.
    for (int rank = 1; rank < 20000; ++rank) {
        const ArenaAwardConfig* band = ConfigManager::arenaAwardConfig.GetConfigByRank(rank);
        if (!band || band->awardList.size() < 3) {
            ADD_FAILURE() << "the arena has fewer than three awards for rank " << rank;
            break;
        }
    }
    for (int rank = 1; rank < 20000; ++rank)
        if (!ConfigManager::QunXiongRankReward.GetConfigByRank(rank)) {
            ADD_FAILURE() << "the league has no award for rank " << rank;
            break;
        }
}

TEST_F(ContentTest, ActivityTablesAreValid) {
    // The ids of an activity's tasks are in the table of its type.
    const auto targets = [](const ActivityViewConfig& view) -> std::vector<int> {
        // A missing row gives an empty list, which the caller reports as an activity without
        // tasks. The activity's own id is the key in each of these tables.
        const auto of = [&](const auto& table) {
            const auto* config = table.GetConfigByID(view.Id);
            return config ? config->TargetIdList : std::vector<int>();
        };
        // The switch has no default, so a compiler can warn about a new kind that isn't handled.
        // DailyResetTarget leaves the switch because its table holds a single DailyTaskId, which
        // is turned into a list of one.
        switch (view.ActivityType) {
            case ActivityTypes::ServerParm: return {};
            case ActivityTypes::Foundation: return of(ConfigManager::ActivityFoundation);
            case ActivityTypes::DailyChangeTarget: return of(ConfigManager::ActivityDailyChangeTarget);
            case ActivityTypes::DailyContinueTarget: return of(ConfigManager::ActivityDailyContinueTarget);
            case ActivityTypes::ChainTarget: return of(ConfigManager::ActivityChainTarget);
            case ActivityTypes::DailyResetChainTarget: return of(ConfigManager::ActivityDailyResetChain);
            case ActivityTypes::DailyResetTarget: break;
        }
        const auto* config = ConfigManager::ActivityDailyResetTarget.GetConfigByID(view.Id);
        return config ? std::vector{config->DailyTaskId} : std::vector<int>();
    };
    std::set<ActivityTypes> kinds;
    for (const auto& [id, view] : ConfigManager::ActivityViewConfig.ConfigMap()) {
        const std::string row = RowName("activity", id);
        kinds.insert(view.ActivityType);
        Expect(row, "has no title or description", !view.Title.empty() && !view.Desc.empty());
        Expect(row, "has no tasks", view.ActivityType == ActivityTypes::ServerParm || !targets(view).empty());
        ExpectReference(row, "task", ConfigManager::ActivityTaskConfig, targets(view));
    }
    // Seven is the number of kinds in the switch above; the set counts each kind once. A new kind
    // raises the number.
    EXPECT_EQ(kinds.size(), 7u) << "a kind of activity never happens";
    for (const auto& [id, task] : ConfigManager::ActivityTaskConfig.ConfigMap()) {
        Expect(RowName("activity task", id), "has no description", !task.Desc.empty());
        ExpectItems(RowName("activity task", id), task.Rewards);
    }
    for (const auto& [id, fund] : ConfigManager::ActivityFoundation.ConfigMap())
        ExpectItems(RowName("growth fund", id), fund.CostItemList);
}

TEST_F(ContentTest, ChestPurchaseAndRewardTablesAreValid) {
    for (const auto& [id, chest] : ConfigManager::chestConfig.ConfigMap()) {
        ExpectItem(RowName("chest", id), id);
        ExpectReference(RowName("chest", id), "key", ConfigManager::ChestKeyConfig, chest.chestKeyId);
        ExpectItems(RowName("chest", id), chest.itemList, &ChestItem::itemId, &ChestItem::count);
    }
    for (const auto& [id, key] : ConfigManager::ChestKeyConfig.ConfigMap()) {
        ExpectItem(RowName("chest key", id), id);
        ExpectReference(RowName("chest key", id), "chest", ConfigManager::chestConfig, key.chestId);
        // Prices are numbered from 1. An empty costDic makes the range empty and passes, hence the
        // separate check after it.
        ExpectNoGaps("price of a chest key", key.costDic, 1, static_cast<int>(key.costDic.size()));
        Expect(RowName("chest key", id), "has no price", !key.costDic.empty());
    }
    for (const auto& [id, charge] : ConfigManager::chargeConfig.allConfig()) {
        ExpectText(RowName("charge", id), charge.priceTypeTextId);
        Expect(RowName("charge", id), "costs or brings nothing", charge.price > 0 && charge.diamondGet > 0);
    }
    ExpectNoGaps("VIP level", ConfigManager::vipConfig.ConfigMap(), VipConfig::VipLvMin, VipConfig::VipLvMax);
    for (const auto& [level, vip] : ConfigManager::vipConfig.ConfigMap())
        if (level >= VipConfig::VipLvMin) ExpectText(RowName("VIP level", level), vip.descId);
    // All 31 days are needed, so that the longest months are covered.
    ExpectNoGaps("day of the month", ConfigManager::sighInItemConfig.ConfigMap(), 1, 31);
    for (const auto& [day, award] : ConfigManager::sighInItemConfig.ConfigMap()) {
        ExpectItem(RowName("day of the month", day), award.awardItemId);
        Expect(RowName("day of the month", day), "brings nothing", award.awardNum > 0);
    }
    for (const auto& [id, bag] : ConfigManager::sighInGiftConfig.ConfigMap())
        ExpectItems(RowName("gift bag", id), bag.awardMap);
    for (const auto& [id, code] : ConfigManager::exchangeTypeConfig.ConfigMap())
        ExpectItems("exchange code " + id, code.items, &ExchangeTypeItem::ItemId, &ExchangeTypeItem::Count);
    // No six at all is a result with its own row, so the range starts at 0.
    ExpectNoGaps("number of sixes", ConfigManager::diceAwardConfig.ConfigMap(), 0, 6);
    for (const auto& [sixes, award] : ConfigManager::diceAwardConfig.ConfigMap())
        ExpectItems(RowName("number of sixes", sixes), award.awardList, &DiceAward::itemId, &DiceAward::count);
    ExpectNoGaps("throw", ConfigManager::diceChangeThrowConfig.ConfigMap(), 1,
                 ConfigManager::diceChangeThrowConfig.GetMaxTimes());
    // The cost is stored as a string. If that is empty, an empty list goes to ExpectItems, which
    // reports it, and RefreshSlotCost is not called.
    ExpectItems("a formation slot", ConfigManager::gameConfig.GetStrByType(GameParamType::ZhenFaSlotRefreshCost).empty()
                                        ? std::vector<NetItemInfo>()
                                        : GameGlobalConfig::RefreshSlotCost());
}

TEST_F(ContentTest, LevelTablesHaveNoGaps) {
    ExpectNoGaps("hero level", ConfigManager::fighterExpData.ConfigMap(), 1, 98);
    ExpectNoGaps("lord level", ConfigManager::lordExpData.ConfigMap(), 1, 98);
    ExpectNoGaps("star", ConfigManager::starData.ConfigMap(), 1, FighterStarConfig::MaxStar);
    const auto& formation = ConfigManager::ZhenFaConfig.ConfigMap();
    ExpectNoGaps("formation level", formation, 1, static_cast<int>(formation.size()));
    for (const auto& [level, config] : formation) {
        const std::string row = RowName("formation level", level);
        Expect(row, "has no name or icon", !config.name.empty() && !config.icon.empty());
        // Exactly the highest level may carry LastLv: with ten levels it must be true for level 10
        // and false for 1 to 9. The last one needs no cost, as nothing comes after it.
        Expect(row, "says wrongly whether it is the last",
               config.LastLv == (level == static_cast<int>(formation.size())));
        if (!config.LastLv) ExpectItems(row, config.upLvNeedList);
    }
    for (const auto& [index, slot] : ConfigManager::ZhenFaSlotConfig.ConfigMap()) {
        Expect(RowName("formation slot", index), "has no name", !slot.Name.empty());
        ExpectReference(RowName("formation slot", index), "formation level", ConfigManager::ZhenFaConfig,
                        slot.RequireLv);
    }
    ExpectNoGaps("gang level", ConfigManager::gangConfig.ConfigMap(), 1, ConfigManager::gangConfig.GetMaxLevel());
    ExpectNoGaps("donation", ConfigManager::gangDonateConfig.ConfigMap(), 1, 3);
    for (const auto& [level, donation] : ConfigManager::gangDonateConfig.ConfigMap())
        ExpectItems(RowName("donation", level), donation.awardList, &GangDonateAwardItem::itemId,
                    &GangDonateAwardItem::count);
    for (GangPartyType type : {GangPartyType::Power, GangPartyType::Gold})
        Expect("gang party", "is missing", ConfigManager::gangPartyConfig.GetConfigByType(type) != nullptr);
    // next is the level at which the following band must begin. Bands 1 to 10 and 11 to 20 pass;
    // if the second began at 12, or at 10, it would be reported. The rows have to be walked in
    // rising order of level. After a fault, next follows the band that was found, so one hole
    // gives one message.
    int next = 1;
    for (const auto& [id, band] : ConfigManager::friendPlacateBullyAwardConfig.ConfigMap()) {
        Expect(RowName("award for slaves", id), "leaves out a level", band.beginLv == next);
        next = band.endLv + 1;
        const auto awards = ConfigManager::friendPlacateBullyAwardDetailConfig.GetConfigsByAwardId(id);
        Expect(RowName("award for slaves", id), "brings nothing", !awards.empty());
        for (const auto* award : awards) ExpectItem(RowName("award for slaves", id), award->itemId);
    }
}

TEST_F(ContentTest, TutorialTaskAndMailTablesAreValid) {
    for (const auto& [id, trigger] : ConfigManager::triggerGuideData.ConfigMap()) {
        Expect(RowName("tutorial", id), "has no steps", !trigger.guideSequence.empty());
        ExpectReference(RowName("tutorial", id), "step", ConfigManager::guideConfig, trigger.guideSequence);
    }
    for (const auto& [id, step] : ConfigManager::guideConfig.ConfigMap())
        Expect(RowName("step", id), "has no view", !step.prefabName.empty());
    for (const auto& [id, line] : ConfigManager::dialogueData.ConfigMap())
        Expect(RowName("dialogue", id), "has no speaker or text", !line.name.empty() && !line.dialogue.empty());
    for (const auto& [feature, config] : ConfigManager::newFeatureOpenConfig.ConfigMap()) {
        const std::string row = RowName("feature", static_cast<int>(feature));
        Expect(row, "doesn't say what opens it", !config.notOpenTips.empty());
        ExpectOptionalReference(row, "battle", ConfigManager::battleConfig, config.needBattleId);
    }
    for (const MainTaskDataBase* table : {&ConfigManager::mainTaskConfig, &ConfigManager::dailyTaskConfig})
        for (const auto& [id, task] : table->ConfigMap()) {
            const std::string row = RowName("task", id);
            Expect(row, "has no name, description or icon",
                   !task.name.empty() && !task.desc.empty() && !task.icon.empty());
            // conditionValue is looked up as a battle in these two types only; a new type that
            // refers to a battle has to be added here.
            if (task.taskType == TaskType::CommonBattleToID || task.taskType == TaskType::EliteBattleToID)
                ExpectReference(row, "battle", ConfigManager::battleConfig, task.conditionValue);
            Expect(row, "brings nothing",
                   task.gold_reward + task.diamond_reward + task.strength_reward + task.lordExp_reward > 0 ||
                       !task.rewardItemList.empty());
            for (const RewardItemInfo& reward : task.rewardItemList) ExpectItem(row, reward.typeId);
        }
    for (const auto& [id, mail] : ConfigManager::mailConfig.ConfigMap())
        Expect(RowName("mail", id), "has no title, sender or text",
               !mail.title.empty() && !mail.fromName.empty() && !mail.content.empty());
}

// Two goods that lie side by side in a shop, a bag or among rewards must not have the same picture.
TEST_F(ContentTest, EveryItemHasADifferentIcon) {
    std::map<std::string, std::string> items;  // names by picture
    const auto look = [&](const std::string& name, const std::string& icon) {
        const Seal seal = Skin::SealOf(icon);
        const Color& color = seal.color;
        // The key joins all that is compared: text, colour, shape and number of dots. Transparency
        // is left out, so it doesn't make two seals different. The comma keeps shape 1 with 12
        // dots apart from shape 11 with 2, which would both read 112.
        const std::string picture = seal.text + testing::PrintToString(std::array{color.r, color.g, color.b}) +
                                    std::to_string(static_cast<int>(seal.shape)) + "," + std::to_string(seal.dotCount);
        // emplace leaves an existing entry alone and returns it, so the message can name the item
        // that had the picture first.
        const auto [other, isNew] = items.emplace(picture, name);
        EXPECT_TRUE(isNew) << name << " looks like " << other->second << ": " << picture;
    };
    // All three tables fill the same map, so an item can't look like a piece of equipment either.
    // Lord equipment is looked up by its id instead of an icon name.
    for (const auto& [id, item] : ConfigManager::itemData.ConfigMap()) look(item.name, item.icon);
    for (const auto& [id, item] : ConfigManager::fighterEquipData.ConfigMap()) look(item.name, item.icon);
    for (const auto& [id, item] : ConfigManager::lordEquipData.ConfigMap()) look(item.name, std::to_string(id));
}

// The colour of a pill's seal tells its worth.
TEST_F(ContentTest, PillIconColorsShowThePillsRank) {
    const Color ranks[] = {Theme::SecondaryText, Ink::Jade, Ink::Indigo, Ink::Gold, Ink::Red};
    // Pills 331 to 335 follow the order of the array: i = 2 reads the seal of 333 and expects
    // indigo. The printed index tells which one failed.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(Skin::SealOf(std::to_string(331 + i)).color, ranks[i]) << i;
}
