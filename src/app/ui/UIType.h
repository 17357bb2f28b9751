#pragma once

#include <string_view>
#include <vector>

// The windows that the main city keeps and reopens.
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

// A window that is made once in a run: its template's name, and where in the order of preloading it stands.
struct WindowTemplate {
    UIType type;
    std::string_view name;
};
const std::vector<WindowTemplate>& WindowTemplates();
const char* NameOf(UIType type);
