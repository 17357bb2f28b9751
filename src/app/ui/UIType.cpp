/*
 * Holds the fixed table that links each window type to its template, layer and log name, and gives
 * access to it as a whole or by type. The window cache walks the whole table to fill its preload
 * queue, and looks up single rows to find the template to create or the name to log. Both
 * functions refer to static data, so their results stay valid for the whole run and no caller has
 * to free or copy them.
 */
#include "app/ui/UIType.h"

#include <algorithm>

using enum UIType;
using enum WindowLayer;

// The order of the rows is the preload order, so Mail is created first, whatever its enum value. A
// type should have just one row, because a lookup stops at the first match. The last four rows
// have no templateName: they are skipped when preloading, and a request for them yields no window,
// but their name still appears in the log. Fields that are left out keep their defaults, which
// means BasePanel_4 for the layer and the template's name for the log, as with SettingWindow.
static constexpr WindowDefinition Rows[] = {
    {.type = Mail, .templateName = "MailView", .layer = BasePanel_4, .name = "Mail"},
    {.type = BattleChoose, .templateName = "ChooseBattleWindow", .layer = BasePanel_4, .name = "BattleChoose"},
    {.type = SighInWindow, .templateName = "SighinWindow", .layer = BasePanel_4, .name = "SighInWindow"},
    {.type = Arena, .templateName = "ArenaWindow", .layer = BasePanel_4, .name = "Arena"},
    {.type = GuardBattle, .templateName = "GuardBattleWindow1", .layer = BasePanel_4, .name = "GuardBattle"},
    {.type = Lottery, .templateName = "LotteryWindow", .layer = BasePanel_4, .name = "Lottery"},
    {.type = FriendWindow, .templateName = "FriendMgrWindow", .layer = BasePanel_4, .name = "FriendWindow"},
    {.type = SettingWindow, .templateName = "SettingWindow", .layer = BasePanel_4},
    {.type = SpecialBattleWindow, .templateName = "SpecialBattleWindow", .layer = BasePanel_4},
    {.type = GangListWindow, .templateName = "GangListWindow", .layer = BasePanel_4},
    {.type = ChestWindow, .templateName = "ChestWindow", .layer = BasePanel_4},
    {.type = Bag, .templateName = "BagWindow", .layer = MiddlePanel_9_12, .name = "Bag"},
    {.type = MainTask, .templateName = "MainTaskWindow", .layer = MiddlePanel_9_12, .name = "MainTask"},
    {.type = DailyTask, .templateName = "DailyTaskWindow", .layer = MiddlePanel_9_12, .name = "DailyTask"},
    {.type = LordBeastWindow, .templateName = "LordBeastWindow", .layer = MiddlePanel_9_12},
    {.type = FighterList, .templateName = "FighterListWindow", .layer = MiddlePanel_9_12, .name = "FighterList"},
    {.type = ActivityWindow, .templateName = "ActivityWindow", .layer = MiddlePanel_9_12},
    {.type = ZhenFaWindow, .templateName = "ZhenFaWindow", .layer = MiddlePanel_9_12},
    {.type = FriendSlaveWindow, .templateName = "FriendSlaveWindow", .layer = MiddlePanel_9_12},
    {.type = QunXiongWindow, .templateName = "QunXiongWindow", .layer = TopPanel_13},
    {.type = FighterDetail, .templateName = "FighterDetailWindow", .layer = Level_15, .name = "FighterDetail"},
    {.type = MailDetailView, .templateName = "MailDetailView", .layer = Level_15},
    {.type = FighterEquipDetail,
     .templateName = "FighterEquipDetailWindow",
     .layer = Level_21_25_Panel,
     .name = "FighterEquipDetail"},
    {.type = UseExpWindow, .templateName = "UseExpWindow", .layer = Level_21_25_Panel},
    {.type = MineWorld, .templateName = "MineWorldWindow", .layer = Level_21_25_Panel, .name = "MineWorld"},
    {.type = SoulStoneWindow, .templateName = "SoulStoneWindow", .layer = Level_21_25_Panel},
    {.type = BattleInfo, .templateName = "BattleInfoWindow", .layer = Level_26_30_Panel, .name = "BattleInfo"},
    {.type = ZhenRong, .templateName = "ZhenRongView", .layer = Level_26_30_Panel, .name = "ZhenRong"},
    {.type = FriendZhenRongView,
     .templateName = "FriendZhenRongWindow",
     .layer = Level_26_30_Panel,
     .name = "FriendZhenRongView"},
    {.type = FriendTroopsWindow, .templateName = "FriendTroopsWindow", .layer = Level_26_30_Panel},
    {.type = SwipeResult, .templateName = "SwipeResultWindow", .layer = Level_31_40_Panel, .name = "SwipeResult"},
    {.type = GetGoldWindow, .templateName = "GetGoldWindow", .layer = Level_31_40_Panel},
    {.type = FriendBattleWindow, .templateName = "FriendBattleWindow", .layer = Level_31_40_Panel},
    {.type = GetReward, .templateName = "RewardView", .layer = Level_41_50_Panel, .name = "GetReward"},
    {.type = Shop, .templateName = "ShopView", .layer = Level_41_50_Panel, .name = "Shop"},
    {.type = ChatWindow, .templateName = "ChatWindow", .layer = Level_51_60_Panel},
    {.type = ChargeWindow, .templateName = "ChargeWindow", .layer = Level_51_60_Panel},
    {.type = RuleView, .templateName = "RuleView", .layer = Level_51_60_Panel},
    {.type = AllRankWindow, .templateName = "AllRankWindow", .layer = Level_51_60_Panel},
    {.type = JiBanView, .templateName = "JiBanView", .layer = Level_51_60_Panel},
    {.type = ShouChongWindow, .templateName = "ShouChongWindow", .layer = MiddlePanel_9_12},
    {.type = SurviveBattle, .templateName = "SurviveBattleWindow", .layer = Level_31_40_Panel, .name = "SurviveBattle"},
    {.type = DiffcultyChooseWindow, .templateName = "DiffcultyChooseWindow", .layer = Level_15},
    {.type = LotteryDisplayWindow, .templateName = "LotteryDisplayWindow", .layer = Level_41_50_Panel},
    {.type = NoticeWindow, .templateName = "NoticeWindow", .layer = BasePanel_4},
    {.type = UIAdTaskWindow, .templateName = "UIAdTaskWindow", .layer = BasePanel_4},
    {.type = UIChooseUserIconWindow, .templateName = "UIChooseUserIconWindow", .layer = MiddlePanel_9_12},
    {.type = FighterUpStageWindow, .name = "FighterUpStageWindow"},
    {.type = BossBattle, .name = "BossBattle"},
    {.type = WeaponBattle, .name = "WeaponBattle"},
    {.type = TipMenu, .name = "TipMenu"},
};

// The span points directly at the table, so its order is the order of the rows and it includes
// rows without a template. Callers that create windows must check templateName first.
std::span<const WindowDefinition> WindowDefinitions() {
    return Rows;
}

// Searches the rows one by one by their type, so the table needn't follow the enum's values and
// can be reordered without changing the result. UIType::None has no row and gets the empty
// definition; callers therefore needn't check for a missing row, only for an empty templateName.
const WindowDefinition& WindowDefinitionOf(UIType type) {
    // Static because the function returns a reference to it, which would dangle if this were an
    // ordinary local variable.
    static constexpr WindowDefinition emptyDefinition;
    const auto* row = std::ranges::find(Rows, type, &WindowDefinition::type);
    // For Bag this returns the row with "BagWindow" and MiddlePanel_9_12. For None both names are
    // empty, so UiCacheMgr::GetUiName returns an empty string and no window is created.
    return row == std::end(Rows) ? emptyDefinition : *row;
}
