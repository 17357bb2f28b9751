#pragma once

#include <span>
#include <string_view>

// The windows of the main city, which are created once and reused.
enum class UIType {
    None = 0,
    SighInWindow = 1,
    FighterList = 2,
    FighterDetail = 3,
    FighterEquipDetail = 4,
    BattleInfo = 5,
    BattleChoose = 6,
    MineWorld = 7,
    SwipeResult = 8,
    ZhenRong = 9,
    FighterUpStageWindow = 10,
    Bag = 11,
    LordBeastWindow = 12,
    BossBattle = 13,
    WeaponBattle = 14,
    Shop = 15,
    Arena = 16,
    Lottery = 17,
    Mail = 18,
    MainTask = 19,
    DailyTask = 20,
    GetReward = 21,
    SurviveBattle = 22,
    GuardBattle = 23,
    TipMenu = 24,
    QunXiongWindow = 25,
    FriendWindow = 26,
    SettingWindow = 27,
    SpecialBattleWindow = 28,
    GangListWindow = 29,
    ChestWindow = 30,
    ActivityWindow = 31,
    ZhenFaWindow = 32,
    FriendSlaveWindow = 33,
    MailDetailView = 34,
    DiffcultyChooseWindow = 35,
    UseExpWindow = 36,
    SoulStoneWindow = 37,
    FriendZhenRongView = 38,
    FriendTroopsWindow = 39,
    GetGoldWindow = 40,
    FriendBattleWindow = 41,
    LotteryDisplayWindow = 42,
    ChatWindow = 43,
    ChargeWindow = 44,
    RuleView = 45,
    AllRankWindow = 46,
    JiBanView = 47,
    ShouChongWindow = 48,
    NoticeWindow = 49,
    UIAdTaskWindow = 50,
    UIChooseUserIconWindow = 51,
};

// The panels of the main city that contain the windows. Each value is the drawing depth of the panel.
enum class WindowLayer {
    BasePanel_4 = 4,
    MiddlePanel_9_12 = 9,
    TopPanel_13 = 13,
    Level_15 = 15,
    Level_21_25_Panel = 21,
    Level_26_30_Panel = 26,
    Level_31_40_Panel = 31,
    Level_41_50_Panel = 41,
    Level_51_60_Panel = 51
};

// The properties of one kind of window. Windows are preloaded in the order of their rows.
struct WindowDefinition {
    UIType type = UIType::None;
    std::string_view templateName{};  // name of the window's template in "Prefabs/UI/"; empty if the type has no window
    WindowLayer layer = WindowLayer::BasePanel_4;
    std::string_view name{};  // name of the window in the log, if it differs from the template's

    std::string_view Name() const { return name.empty() ? templateName : name; }
};
std::span<const WindowDefinition> WindowDefinitions();
const WindowDefinition& WindowDefinitionOf(UIType type);  // returns an empty row if the type has none
