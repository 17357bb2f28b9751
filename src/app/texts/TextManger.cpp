/*
 * Picks interface texts by number and composes a few from configuration. Most pickers hand a short
 * list to TextAt, which counts from 1 and falls back to a default text, so the order of a list
 * must follow the values of its enum. Names of items and texts by type come from ConfigManager,
 * whose tables must be loaded before.
 */
#include "app/texts/TextManger.h"

#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "config/texts/TextConfig.h"
#include "platform/base/Format.h"
#include "platform/services/Clock.h"

namespace TextManger {

// Returns the text for a number from 1 up, or the fallback if the list has no text for it.
template <size_t Count>
static const char* TextAt(const Texts<Count>& texts, int number, const char* fallback = "") {
    // The range is checked here because the list's own operator would give an empty text instead
    // of the fallback.
    return number >= 1 && number <= texts.Length ? texts[number - 1] : fallback;
}

std::string GetTextByType(TextConfigType type) {
    return ConfigManager::textConfig.GetConfigByType(type);
}

std::string GetItemNameByItemId(int itemId) {
    // Gold and diamonds are answered before the item table is consulted.
    if (itemId == ItemConfig::Gold) return "金币";
    if (itemId == ItemConfig::Diamond) return Diamond;
    const ItemConfig* item = ConfigManager::itemData.GetConfigByID(itemId);
    return item ? item->name : "";
}

std::string GetActivityTimeDesc(DateTime startTime, DateTime endTime) {
    // The year is left out, so a period over New Year reads like "12月28日 至 1月3日".
    const DateParts start = startTime.Local(), end = endTime.Local();
    return Format("{0}月{1}日 至 {2}月{3}日", start.month, start.day, end.month, end.day);
}

std::string GetShopRefreshDesc(int currType) {
    // Only the currency's name is inserted; {0:g} stays in the result for the caller's Format.
    return "是否花费{0:g}" + GetItemNameByItemId(currType) + "刷新该商店!";
}

// Type 4 has no entry and gets its name from the fallback, as does any other number outside 1 to
// 3.
const char* GetBeastName(int type) {
    return TextAt(Texts{"朱雀", "白虎", "青龙"}, type, "玄武");
}

const char* GetAttrDesc(FighterAttrEnum type) {
    constexpr const char* unknown = "未定义属性";
    // The position is the enum value: 1 is Hp, 12 is dodge, 18 and 19 have no name, and 20 is Hp
    // again.
    static constexpr Texts names{Hp,
                                 power_physical,
                                 armor_physical,
                                 crit_physical,
                                 resistance_physical,
                                 chuantou_physical,
                                 power_magical,
                                 armor_magical,
                                 crit_magical,
                                 resistance_magical,
                                 chuantou_magical,
                                 dodge,
                                 suck_blood,
                                 hp_recover_changeStage,
                                 skill_cdReduce,
                                 init_mana,
                                 mana_recover_changeStage,
                                 unknown,
                                 unknown,
                                 Hp};
    return TextAt(names, static_cast<int>(type), unknown);
}

const char* GetLordStageName(int stage) {
    return TextAt(Texts{"初出茅庐", "略有所成", "炉火纯青", "所向披靡", "出神入化", "登峰造极"}, stage);
}

// Chat types count from 0, so the list is indexed directly instead of through TextAt.
const char* GetChatTypeName(ChatType type) {
    return Texts{ChatPrivateTitle, ChatWorldTitle, ChatGangTitle, ChatTeamTitle}[static_cast<int>(type)];
}

const char* GetDiffcultyText(BattleDiffculty diff) {
    return TextAt(Texts{"不堪一击", "不可小觑", "旗鼓相当", "技高一筹"}, static_cast<int>(diff), "高深莫测");
}

const char* GetShopTitle(ShopType type) {
    return TextAt(Texts{"群英会军需商店", "珍宝阁", "护送主公奖励兑换", "神兵商店", "神秘商店"}, static_cast<int>(type),
                  "普通商店");
}

// Three sizes for each of three kinds: type 5 is the medium spring, type 9 the largest diamond
// mine.
const char* GetMineTitle(MineType type) {
    return TextAt(Texts{"贫瘠的金矿", "普通的金矿", "富庶的金矿", "贫瘠的经验泉水", "普通的经验泉水", "富庶的经验泉水",
                        "贫瘠的钻石矿", "普通的钻石矿", "富庶的钻石矿"},
                  static_cast<int>(type));
}

// The fallback is the word "null", not a null pointer.
const char* GetTroopName(int troopIndex) {
    return TextAt(Texts{"前军", "中军", "后军"}, troopIndex, "null");
}

}  // namespace TextManger
