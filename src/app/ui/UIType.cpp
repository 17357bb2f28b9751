#include "app/ui/UIType.h"

#include <algorithm>

using enum UIType;
using enum WindowLayer;

static constexpr WindowRow Rows[] = {
    {.type = Mail, .prefab = "MailView", .layer = BasePanel_4, .name = "Mail"},
    {.type = BattleChoose, .prefab = "ChooseBattleWindow", .layer = BasePanel_4, .name = "BattleChoose"},
    {.type = SighInWindow, .prefab = "SighinWindow", .layer = BasePanel_4, .name = "SighInWindow"},
    {.type = Arena, .prefab = "ArenaWindow", .layer = BasePanel_4, .name = "Arena"},
    {.type = GuardBattle, .prefab = "GuardBattleWindow1", .layer = BasePanel_4, .name = "GuardBattle"},
    {.type = Lottery, .prefab = "LotteryWindow", .layer = BasePanel_4, .name = "Lottery"},
    {.type = FriendWindow, .prefab = "FriendMgrWindow", .layer = BasePanel_4, .name = "FriendWindow"},
    {.type = SettingWindow, .prefab = "SettingWindow", .layer = BasePanel_4},
    {.type = SpecialBattleWindow, .prefab = "SpecialBattleWindow", .layer = BasePanel_4},
    {.type = GangListWindow, .prefab = "GangListWindow", .layer = BasePanel_4},
    {.type = ChestWindow, .prefab = "ChestWindow", .layer = BasePanel_4},
    {.type = Bag, .prefab = "BagWindow", .layer = MiddlePanel_9_12, .name = "Bag"},
    {.type = MainTask, .prefab = "MainTaskWindow", .layer = MiddlePanel_9_12, .name = "MainTask"},
    {.type = DailyTask, .prefab = "DailyTaskWindow", .layer = MiddlePanel_9_12, .name = "DailyTask"},
    {.type = LordBeastWindow, .prefab = "LordBeastWindow", .layer = MiddlePanel_9_12},
    {.type = FighterList, .prefab = "FighterListWindow", .layer = MiddlePanel_9_12, .name = "FighterList"},
    {.type = ActivityWindow, .prefab = "ActivityWindow", .layer = MiddlePanel_9_12},
    {.type = ZhenFaWindow, .prefab = "ZhenFaWindow", .layer = MiddlePanel_9_12},
    {.type = FriendSlaveWindow, .prefab = "FriendSlaveWindow", .layer = MiddlePanel_9_12},
    {.type = QunXiongWindow, .prefab = "QunXiongWindow", .layer = TopPanel_13},
    {.type = FighterDetail, .prefab = "FighterDetailWindow", .layer = Level_15, .name = "FighterDetail"},
    {.type = MailDetailView, .prefab = "MailDetailView", .layer = Level_15},
    {.type = FighterEquipDetail,
     .prefab = "FighterEquipDetailWindow",
     .layer = Level_21_25_Panel,
     .name = "FighterEquipDetail"},
    {.type = UseExpWindow, .prefab = "UseExpWindow", .layer = Level_21_25_Panel},
    {.type = MineWorld, .prefab = "MineWorldWindow", .layer = Level_21_25_Panel, .name = "MineWorld"},
    {.type = SoulStoneWindow, .prefab = "SoulStoneWindow", .layer = Level_21_25_Panel},
    {.type = BattleInfo, .prefab = "BattleInfoWindow", .layer = Level_26_30_Panel, .name = "BattleInfo"},
    {.type = ZhenRong, .prefab = "ZhenRongView", .layer = Level_26_30_Panel, .name = "ZhenRong"},
    {.type = FriendZhenRongView,
     .prefab = "FriendZhenRongWindow",
     .layer = Level_26_30_Panel,
     .name = "FriendZhenRongView"},
    {.type = FriendTroopsWindow, .prefab = "FriendTroopsWindow", .layer = Level_26_30_Panel},
    {.type = SwipeResult, .prefab = "SwipeResultWindow", .layer = Level_31_40_Panel, .name = "SwipeResult"},
    {.type = GetGoldWindow, .prefab = "GetGoldWindow", .layer = Level_31_40_Panel},
    {.type = FriendBattleWindow, .prefab = "FriendBattleWindow", .layer = Level_31_40_Panel},
    {.type = GetReward, .prefab = "RewardView", .layer = Level_41_50_Panel, .name = "GetReward"},
    {.type = Shop, .prefab = "ShopView", .layer = Level_41_50_Panel, .name = "Shop"},
    {.type = ChatWindow, .prefab = "ChatWindow", .layer = Level_51_60_Panel},
    {.type = ChargeWindow, .prefab = "ChargeWindow", .layer = Level_51_60_Panel},
    {.type = RuleView, .prefab = "RuleView", .layer = Level_51_60_Panel},
    {.type = AllRankWindow, .prefab = "AllRankWindow", .layer = Level_51_60_Panel},
    {.type = JiBanView, .prefab = "JiBanView", .layer = Level_51_60_Panel},
    {.type = ShouChongWindow, .prefab = "ShouChongWindow", .layer = MiddlePanel_9_12},
    {.type = SurviveBattle, .prefab = "SurviveBattleWindow", .layer = Level_31_40_Panel, .name = "SurviveBattle"},
    {.type = DiffcultyChooseWindow, .prefab = "DiffcultyChooseWindow", .layer = Level_15},
    {.type = LotteryDisplayWindow, .prefab = "LotteryDisplayWindow", .layer = Level_41_50_Panel},
    {.type = NoticeWindow, .prefab = "NoticeWindow", .layer = BasePanel_4},
    {.type = UIAdTaskWindow, .prefab = "UIAdTaskWindow", .layer = BasePanel_4},
    {.type = UIChooseUserIconWindow, .prefab = "UIChooseUserIconWindow", .layer = MiddlePanel_9_12},
    {.type = FighterUpStageWindow, .name = "FighterUpStageWindow"},
    {.type = BossBattle, .name = "BossBattle"},
    {.type = WeaponBattle, .name = "WeaponBattle"},
    {.type = TipMenu, .name = "TipMenu"},
};

std::span<const WindowRow> WindowRows() {
    return Rows;
}

const WindowRow& WindowRowOf(UIType type) {
    static constexpr WindowRow emptyRow;
    const auto* row = std::ranges::find(Rows, type, &WindowRow::type);
    return row == std::end(Rows) ? emptyRow : *row;
}
