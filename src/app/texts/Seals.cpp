#include <algorithm>
#include <cstring>
#include <map>

#include "app/texts/IconData.h"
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

const std::map<std::string_view, Seal>& Named() {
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
        {"lordExp", {"经", Ink::Indigo}},
        {"lootItem", {"物", Color::Bytes(166, 86, 66)}},
        {"beast1", {"朱", Ink::Red}},
        {"beast2", {"白", Theme::Soft}},
        {"beast3", {"青", Ink::Jade}},
        {"beast4", {"玄", Ink::Black}},
        {"1", {"朱", Ink::Red}},
        {"2", {"白", Theme::Soft}},
        {"3", {"青", Ink::Jade}},
        {"4", {"玄", Ink::Black}},
        {"name1", {"朱雀", Ink::Red}},
        {"name2", {"白虎", Theme::Soft}},
        {"name3", {"青龙", Ink::Jade}},
        {"name4", {"玄武", Ink::Black}},
        {"plusY", {"+", Theme::Soft, Seal::Shape::Round}},  // an empty slot for which the player has no equipment
        {"plusG", {"+", Ink::Jade, Seal::Shape::Round}},    // an empty slot for which the player has equipment
        {"pItemBg", {"关", Ink::Gold}},
        {"pItemBgD", {"关", Theme::Soft}},
        {"S", {"S", Ink::Red, Seal::Shape::Round}},
        {"A", {"A", Ink::Gold, Seal::Shape::Round}},
        {"B", {"B", Ink::Jade, Seal::Shape::Round}},
        {"C", {"C", Ink::Indigo, Seal::Shape::Round}},
        {"JobTag1", {"战", Ink::Red, Seal::Shape::Round}},
        {"JobTag2", {"法", Ink::Indigo, Seal::Shape::Round}},
        {"JobTag3", {"射", Ink::Jade, Seal::Shape::Round}},
        {"JobTag4", {"刺", Ink::Black, Seal::Shape::Round}},
        {"lb_win", {"胜", Ink::Red}},
        {"lb_lose", {"败", Theme::Soft}},
        {"friend_win", {"胜", Ink::Red, Seal::Shape::Round}},
        {"friend_fail", {"败", Theme::Soft, Seal::Shape::Round}},
        {"rank1", {"冠", Color::Bytes(206, 146, 40), Seal::Shape::Round}},
        {"rank2", {"亚", Color::Bytes(140, 146, 152), Seal::Shape::Round}},
        {"rank3", {"季", Color::Bytes(168, 100, 58), Seal::Shape::Round}},
        {"lb_boss", {"群雄战", Ink::Red}},
        {"lb_weapon", {"武器战", Ink::Indigo}},
        {"flag1", {"旗", Ink::Red}},
        {"flag0", {"旗", Theme::Soft}},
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
        {"autoLock", {"锁", Theme::Soft}},
    };
    return seals;
}

Seal First(std::string_view name, Color color) {
    return {Text::Substring(name, 0, 1), color};
}

Seal Last(std::string_view name, Color color) {
    return {Text::Substring(name, Text::Length(name) - 1), color};
}

// Returns the colour of a quality, from cool colours for common items to warm ones for rare items.
Color OfQuality(int rank) {
    constexpr Color colors[] = {Theme::Soft, Ink::Jade, Ink::Indigo, Ink::Gold, Ink::Red};
    return colors[std::clamp(rank, 0, 4)];
}

std::optional<Seal> OfItem(int id) {
    // The seal shows the last character of an item's name, which tells its kind. The first ones tell its quality:
    // "粗制长刀", "小成·佩剑", "良品铁料".
    if (const auto* equip = ConfigManager::fighterEquipData.GetConfigByID(id)) {
        return Last(equip->name, OfQuality(equip->rare - 1));
    }
    if (const auto* equip = ConfigManager::lordEquipData.ConfigMap().Find(id)) {
        return Last(equip->name, OfQuality(equip->stage - 1));
    }
    const ItemConfig* item = ConfigManager::itemData.GetConfigByID(id);
    if (!item) return {};
    constexpr std::string_view qualities[] = {"凡品", "良品", "上品", "极品"};
    for (int rank = 0; rank < std::ssize(qualities); ++rank) {
        if (item->name.starts_with(qualities[rank])) return Seal{Text::Substring(item->name, 2, 1), OfQuality(rank)};
    }
    return First(item->name, Skin::ColorOf(item->icon));
}

template <class Table>
auto FindIcon(const Table& table, std::string_view icon) -> const typename Table::Map::value_type::second_type* {
    for (const auto& [id, config] : table.ConfigMap()) {
        if (config.iconName == icon) return &config;
    }
    return nullptr;
}

// Returns the rest of the name after the prefix; empty if the name doesn't begin with it.
std::string_view After(std::string_view name, std::string_view prefix) {
    return name.starts_with(prefix) ? name.substr(prefix.size()) : std::string_view();
}

// Heroes with the same surname (张飞, 张辽, 张角) need the last character of their name on the seal.
bool SharesItsSurname(const FighterConfig& hero) {
    static std::map<std::string, int> bearers;
    // Address of the hero table's first row when the surnames were last counted. If it has changed, the table was
    // reloaded, and they are counted again.
    static const void* table = nullptr;
    const auto& heroes = ConfigManager::fighterConfig.GetAllConfig();
    if (std::exchange(table, &*heroes.begin()) != &*heroes.begin()) {
        bearers.clear();
        for (const auto& [id, other] : heroes) {
            if (Text::Length(other.name) <= 3) ++bearers[Text::Substring(other.name, 0, 1)];
        }
    }
    return bearers[Text::Substring(hero.name, 0, 1)] > 1;
}

std::optional<Seal> SealOf(std::string_view name) {
    if (const auto found = Named().find(name); found != Named().end()) return found->second;
    if (const std::optional<int> id = ParseInt(name)) {
        const BeastConfig* beast = ConfigManager::beastConfig.GetConfigByID(*id);
        return beast ? SealOf(IconData::GetBeastIcon(beast->type)) : OfItem(*id);
    }
    for (const char* ground : {IconData::BeastHItemBg, IconData::BeastVItemBg}) {
        if (const std::string_view type = After(name, ground); !type.empty()) return SealOf(type);
    }
    if (const std::string_view count = After(name, "compoundNum"); !count.empty()) {
        return Seal{std::string(count), Ink::Indigo, Seal::Shape::Round};
    }
    if (const FighterConfig* fighter = FindIcon(ConfigManager::fighterConfig, name)) {
        const Color color = OfQuality(5 - static_cast<int>(fighter->rare));
        // A soldier's seal shows his weapon, the third character of his name, which begins with his army: "黄巾刀兵".
        if (Text::Length(fighter->name) > 3) return Seal{Text::Substring(fighter->name, 2, 1), color};
        return SharesItsSurname(*fighter) ? Last(fighter->name, color) : First(fighter->name, color);
    }
    if (const SkillConfig* skill = FindIcon(ConfigManager::skillData, name)) {
        // The name of a beast's skill begins with the beast, so the seal shows the third character: "朱雀焚天".
        constexpr std::string_view beasts[] = {"朱雀", "白虎", "青龙", "玄武"};
        const bool isBeast = std::ranges::find(beasts, Text::Substring(skill->name, 0, 2)) != std::end(beasts);
        return Seal{Text::Substring(skill->name, isBeast ? 2 : 0, 1), Skin::ColorOf(name)};
    }
    // The second lord is a woman, whose seal has another colour.
    if (name.starts_with("lord")) return Seal{"主", name.ends_with('2') ? Ink::Indigo : Ink::Red};
    if (name.starts_with(IconData::StageIconPrefix)) {
        constexpr const char* stages[] = {"白", "绿",   "绿+1", "蓝",   "蓝+1", "蓝+2",
                                          "紫", "紫+1", "紫+2", "紫+3", "紫+4", "橙"};
        const int stage = ParseInt(name.substr(std::strlen(IconData::StageIconPrefix))).value_or(0);
        if (stage >= 1 && stage <= std::ssize(stages)) return Seal{stages[stage - 1], Skin::StageColor(stage)};
    }
    return {};
}

const struct Seals {
    Seals() { Skin::SetLookup(SealOf); }
} seals;

}  // namespace
