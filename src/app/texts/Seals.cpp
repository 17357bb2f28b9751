#include <algorithm>
#include <cstring>
#include <map>
#include <set>

#include "app/texts/IconData.h"
#include "city/chests/scenery/ChestRoom.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/items/FighterEquipConfig.h"
#include "config/lords/BeastConfig.h"
#include "config/lords/LordEquipConfig.h"
#include "config/skills/SkillConfig.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/ui/Skin.h"
#include "platform/ui/Theme.h"

// Icons are drawn as seals: a Chinese character with a colour and a shape, which depend on the sprite's name.
namespace {

const std::map<std::string_view, Seal>& SealsByName() {
    static const std::map<std::string_view, Seal> seals{
        {"1000", {"金", Ink::Gold}},
        {"jb", {"金", Ink::Gold}},
        {"1001", {"钻", Ink::Jade}},
        {"sj", {"钻", Ink::Jade}},
        {"1002", {"护", Ink::Indigo}},
        {"1003", {"英", Ink::Red}},
        {"1004", {"陨", Ink::Black}},
        {"1005", {"体", Ink::Red}},
        {"2001", {"贡", Ink::Indigo}},
        {"314", {"普箱", ChestStyle::OfKind(0).woodColor}},  // chests, in the colours of the chest window
        {"315", {"黄箱", ChestStyle::OfKind(1).woodColor}},
        {"316", {"钻箱", ChestStyle::OfKind(2).woodColor}},
        {"317", {"木匙", Theme::SecondaryText}},  // the keys of these chests
        {"318", {"金匙", Ink::Gold}},
        {"319", {"玉匙", Ink::Jade}},
        {"lordExp", {"经", Ink::Indigo}},
        {"lootItem", {"物", Color::Bytes(166, 86, 66)}},
        {"beast1", {"朱", Ink::Red}},
        {"beast2", {"白", Theme::SecondaryText}},
        {"beast3", {"青", Ink::Jade}},
        {"beast4", {"玄", Ink::Black}},
        {"1", {"朱", Ink::Red}},
        {"2", {"白", Theme::SecondaryText}},
        {"3", {"青", Ink::Jade}},
        {"4", {"玄", Ink::Black}},
        {"name1", {"朱雀", Ink::Red}},
        {"name2", {"白虎", Theme::SecondaryText}},
        {"name3", {"青龙", Ink::Jade}},
        {"name4", {"玄武", Ink::Black}},
        {"plusY",
         {"+", Theme::SecondaryText, Seal::Shape::Round}},  // an empty slot for which the player has no equipment
        {"plusG", {"+", Ink::Jade, Seal::Shape::Round}},    // an empty slot for which the player has equipment
        {"pItemBg", {"关", Ink::Gold}},
        {"pItemBgD", {"关", Theme::SecondaryText}},
        {"S", {"S", Ink::Red, Seal::Shape::Round}},
        {"A", {"A", Ink::Gold, Seal::Shape::Round}},
        {"B", {"B", Ink::Jade, Seal::Shape::Round}},
        {"C", {"C", Ink::Indigo, Seal::Shape::Round}},
        {"JobTag1", {"战", Ink::Red, Seal::Shape::Round}},
        {"JobTag2", {"法", Ink::Indigo, Seal::Shape::Round}},
        {"JobTag3", {"射", Ink::Jade, Seal::Shape::Round}},
        {"JobTag4", {"刺", Ink::Black, Seal::Shape::Round}},
        {"lb_win", {"胜", Ink::Red}},
        {"lb_lose", {"败", Theme::SecondaryText}},
        {"friend_win", {"胜", Ink::Red, Seal::Shape::Round}},
        {"friend_fail", {"败", Theme::SecondaryText, Seal::Shape::Round}},
        {"rank1", {"冠", Color::Bytes(206, 146, 40), Seal::Shape::Round}},
        {"rank2", {"亚", Color::Bytes(140, 146, 152), Seal::Shape::Round}},
        {"rank3", {"季", Color::Bytes(168, 100, 58), Seal::Shape::Round}},
        {"lb_boss", {"群雄战", Ink::Red}},
        {"lb_weapon", {"武器战", Ink::Indigo}},
        {"flag1", {"旗", Ink::Red}},
        {"flag0", {"旗", Theme::SecondaryText}},
        {"flagMine", {"我", Ink::Jade}},
        {"flagEnemy", {"敌", Ink::Red}},
        {"troop1", {"前军", Ink::Red}},
        {"troop2", {"中军", Color::Bytes(170, 116, 30)}},
        {"troop3", {"后军", Ink::Jade}},
        {"mine_1", {"金", Ink::Gold}},
        {"mine_2", {"金", Ink::Gold}},
        {"mine_3", {"金", Ink::Gold}},
        {"mine_4", {"泉", Ink::Indigo}},
        {"mine_5", {"泉", Ink::Indigo}},
        {"mine_7", {"钻", Ink::Jade}},
        {"mine_8", {"钻", Ink::Jade}},
        {"diff_1", {"易", Ink::Jade}},
        {"diff_2", {"普", Ink::Indigo}},
        {"diff_3", {"难", Ink::Gold}},
        {"diff_4", {"险", Ink::Red}},
        {"diff_5", {"狱", Ink::Black}},
        {"jiasu", {"x1", Ink::Jade}},
        {"speedFast", {"x2", Ink::Jade}},
        {"speedVeryFast", {"x3", Ink::Gold}},
        {"speedVeryFastx4", {"x4", Ink::Red}},
        {"autoBattleBtn", {"自动", Ink::Black}},
        {"autoLock", {"自动", Theme::SecondaryText}},
    };
    return seals;
}

Seal FirstCharacterSeal(std::string_view name, Color color) {
    return {Text::Substring(name, 0, 1), color};
}

Seal LastCharacterSeal(std::string_view name, Color color) {
    return {Text::Substring(name, Text::Length(name) - 1), color};
}

// Returns the colour of a quality, from cool colours for common items to warm ones for rare items.
Color QualityColor(int rank) {
    constexpr Color colors[] = {Theme::SecondaryText, Ink::Jade, Ink::Indigo, Ink::Gold, Ink::Red};
    return colors[std::clamp(rank, 0, 4)];
}

// Heroes with the same surname (张飞, 张辽, 张角) need the last character of their name on the seal.
bool HasSharedSurname(const FighterConfig& hero) {
    static std::map<std::string, int> heroCountBySurname;
    // Address of the hero table's first row when the surnames were last counted. If it has changed, the table was
    // reloaded, and they are counted again.
    static const void* countedHeroTable = nullptr;
    const auto& heroes = ConfigManager::fighterConfig.GetAllConfig();
    if (std::exchange(countedHeroTable, &*heroes.begin()) != &*heroes.begin()) {
        heroCountBySurname.clear();
        for (const auto& [id, other] : heroes) {
            if (Text::Length(other.name) <= 3) ++heroCountBySurname[Text::Substring(other.name, 0, 1)];
        }
    }
    return heroCountBySurname[Text::Substring(hero.name, 0, 1)] > 1;
}

// A hero's seal shows a part of his name in the colour of his rarity.
Seal SealOfFighter(const FighterConfig& fighter) {
    const Color color = QualityColor(5 - static_cast<int>(fighter.rare));
    // A soldier's seal shows his weapon, the third character of his name, which begins with his army: "黄巾刀兵".
    if (Text::Length(fighter.name) > 3) return {Text::Substring(fighter.name, 2, 1), color};
    return HasSharedSurname(fighter) ? LastCharacterSeal(fighter.name, color) : FirstCharacterSeal(fighter.name, color);
}

// The last character of a name tells the kind of equipment, the first ones its quality: "粗制长刀", "小成·佩剑". Some
// kinds end alike or nearly so: "铠甲" and "皮甲", "长刀" and "双刃", "灵玉" and jade as a material.
Seal SealOfEquip(const std::string& name, int rank, int dotCount) {
    constexpr std::string_view sharedSuffixes[] = {"皮甲", "铠甲", "双刃", "灵玉"};
    const int length = Text::Length(name);
    const bool hasSharedSuffix =
        std::ranges::find(sharedSuffixes, Text::Substring(name, length - 2)) != std::end(sharedSuffixes);
    return {Text::Substring(name, length - (hasSharedSuffix ? 2 : 1), 1), QualityColor(rank), Seal::Shape::Square,
            dotCount};
}

// Returns the number of earlier stages with the same rarity.
int CountLowerStages(const FighterEquipConfig& equip) {
    std::set<int> requiredLevels;
    for (const auto& [id, other] : ConfigManager::fighterEquipData.ConfigMap()) {
        if (other.rare == equip.rare && other.requireLv < equip.requireLv) requiredLevels.insert(other.requireLv);
    }
    return static_cast<int>(requiredLevels.size());
}

// Returns the rank of an item's worth for QualityColor. Items without a price can't be bought with gold: they are the
// most precious ones.
int QualityRankOf(const ItemConfig& item) {
    constexpr std::string_view qualities[] = {"凡品", "良品", "上品", "极品"};
    for (int rank = 0; rank < std::ssize(qualities); ++rank) {
        if (item.name.starts_with(qualities[rank])) return rank;
    }
    constexpr int minPrices[] = {101, 501, 1001, 5000};  // the lowest price of each rank above 0
    if (item.price == 0) return std::ssize(minPrices);
    return static_cast<int>(std::ranges::upper_bound(minPrices, item.price) - std::begin(minPrices));
}

// The shape tells the kind of item: writings are scrolls, pills and food are round, materials have cut corners.
Seal::Shape SealShapeOf(const ItemConfig& item) {
    const auto endsWith = [&](std::initializer_list<const char*> suffixes) {
        return std::ranges::any_of(suffixes, [&](const char* suffix) { return item.name.ends_with(suffix); });
    };
    if (item.itemUseType == UseType::LordExp || endsWith({"卷", "书", "图谱"})) return Seal::Shape::Scroll;
    if (item.itemUseType == UseType::Exp || item.itemUseType == UseType::Strength || endsWith({"丹"}))
        return Seal::Shape::Round;
    return item.type == ItemType::CompoundMat ? Seal::Shape::Octagon : Seal::Shape::Square;
}

// Returns the characters that distinguish an item from others with its shape.
std::string SealTextOf(const ItemConfig& item) {
    const std::string firstCharacter = Text::Substring(item.name, 0, 1),
                      lastCharacter = Text::Substring(item.name, Text::Length(item.name) - 1);
    if (item.itemUseType == UseType::Charge) return std::to_string(item.useValue);
    if (item.itemUseType == UseType::LordExp) return lastCharacter;  // "兵法残篇", "兵法要略"
    if (Text::Substring(item.name, 1, 1) == "品") return Text::Substring(item.name, 2, 1);  // "良品铁料"
    // The first character names a material, so several items share it: "金钥匙", "金令牌", "金锭".
    const bool startsWithMaterial = item.type == ItemType::Chest || item.type == ItemType::ChestKey ||
                                    item.type == ItemType::Garbage || item.itemUseType == UseType::VipExp;
    return startsWithMaterial && SealShapeOf(item) == Seal::Shape::Square ? firstCharacter + lastCharacter
                                                                          : firstCharacter;
}

// A soul stone looks like a small piece of its hero.
Seal SealOfSoulStone(int id) {
    for (const auto& [type, fighter] : ConfigManager::fighterConfig.GetAllConfig()) {
        if (fighter.soulStoneID != id) continue;
        Seal seal = SealOfFighter(fighter);
        seal.shape = Seal::Shape::Stone;
        return seal;
    }
    return {"魂", Ink::Red, Seal::Shape::Stone};  // it can replace those of any hero
}

std::optional<Seal> SealOfItem(int id) {
    if (const auto* equip = ConfigManager::fighterEquipData.GetConfigByID(id)) {
        return SealOfEquip(equip->name, equip->rare - 1, CountLowerStages(*equip));
    }
    if (const auto* equip = ConfigManager::lordEquipData.ConfigMap().Find(id)) {
        const int stage = equip->levelToNextStage * LordEquipConfig::MaxStage / LordEquipConfig::MaxLv;  // from 1
        return SealOfEquip(equip->name, stage - 1, std::max(stage - 5, 0));
    }
    const ItemConfig* item = ConfigManager::itemData.GetConfigByID(id);
    if (!item) return {};
    if (item->type == ItemType::SoulStone) return SealOfSoulStone(id);
    return Seal{SealTextOf(*item), QualityColor(QualityRankOf(*item)), SealShapeOf(*item)};
}

template <class Table>
auto FindByIcon(const Table& table, std::string_view icon) -> const typename Table::Map::value_type::second_type* {
    for (const auto& [id, config] : table.ConfigMap()) {
        if (config.iconName == icon) return &config;
    }
    return nullptr;
}

// Returns the rest of the name after the prefix; empty if the name doesn't begin with it.
std::string_view TextAfterPrefix(std::string_view name, std::string_view prefix) {
    return name.starts_with(prefix) ? name.substr(prefix.size()) : std::string_view();
}

std::optional<Seal> SealOf(std::string_view name) {
    if (const auto found = SealsByName().find(name); found != SealsByName().end()) return found->second;
    if (const std::optional<int> id = ParseInt(name)) {
        const BeastConfig* beast = ConfigManager::beastConfig.GetConfigByID(*id);
        return beast ? SealOf(IconData::GetBeastIcon(beast->type)) : SealOfItem(*id);
    }
    for (const char* backgroundPrefix : {IconData::BeastHItemBg, IconData::BeastVItemBg}) {
        if (const std::string_view type = TextAfterPrefix(name, backgroundPrefix); !type.empty()) return SealOf(type);
    }
    if (const std::string_view count = TextAfterPrefix(name, "compoundNum"); !count.empty()) {
        return Seal{std::string(count), Ink::Indigo, Seal::Shape::Round};
    }
    if (const FighterConfig* fighter = FindByIcon(ConfigManager::fighterConfig, name)) {
        return SealOfFighter(*fighter);
    }
    if (const SkillConfig* skill = FindByIcon(ConfigManager::skillData, name)) {
        // The name of a beast's skill begins with the beast, so the seal shows the third character: "朱雀焚天".
        constexpr std::string_view beastNames[] = {"朱雀", "白虎", "青龙", "玄武"};
        const bool isBeastSkill =
            std::ranges::find(beastNames, Text::Substring(skill->name, 0, 2)) != std::end(beastNames);
        return Seal{Text::Substring(skill->name, isBeastSkill ? 2 : 0, 1), Skin::ColorOf(name)};
    }
    // The second lord is a woman, whose seal has another colour.
    if (name.starts_with("lord")) return Seal{"主", name.ends_with('2') ? Ink::Indigo : Ink::Red};
    if (name.starts_with(IconData::StageIconPrefix)) {
        constexpr const char* stageNames[] = {"白", "绿",   "绿+1", "蓝",   "蓝+1", "蓝+2",
                                              "紫", "紫+1", "紫+2", "紫+3", "紫+4", "橙"};
        const int stage = ParseInt(name.substr(std::strlen(IconData::StageIconPrefix))).value_or(0);
        if (stage >= 1 && stage <= std::ssize(stageNames)) return Seal{stageNames[stage - 1], Skin::StageColor(stage)};
    }
    return {};
}

const struct RegisterSeals {
    RegisterSeals() { Skin::SetSealLookup(SealOf); }
} seals;

}  // namespace
