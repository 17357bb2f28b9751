#pragma once

#include <cstdint>
#include <span>

// clang-format off

// Events between subsystems that don't call each other: name and id. The comment beside an event names its data; events
// without one have no data.
#define CUSTOM_EVENTS(EVENT) \
    EVENT(None, 0) \
    EVENT(Battle_Start, 1) \
    EVENT(Battle_Win, 2) \
    EVENT(Battle_Lose, 3) \
    EVENT(Stage_Start, 4)  /* data: shared_ptr to the record of the stage (part of a battle); no data in the arena */ \
    EVENT(Stage_Completed, 5) \
    EVENT(Start_Fight, 6) \
    EVENT(Find_Target, 7) \
    EVENT(Fighter_prepare_normal_attack, 8) \
    EVENT(Fighter_normal_attack, 9) \
    EVENT(Fighter_underhurt, 10) \
    EVENT(Fighter_under_deadly_hurt, 11) \
    EVENT(Fighter_crit_hurt, 12) \
    EVENT(Fighter_curHp_minus, 13) \
    EVENT(Fighter_prepareToDie, 14) \
    EVENT(Fighter_dead, 15) \
    EVENT(Fighter_deadAnimaEnd, 16) \
    EVENT(Fighter_Registered, 17) \
    EVENT(Fighter_WipeOut, 18) \
    EVENT(Fighter_start_cast, 19)  /* data: Ref<BaseSkill>, the skill that will be cast */ \
    EVENT(Fighter_lanuch_skill, 20) \
    EVENT(Fighter_stop_castAnima, 21) \
    EVENT(Fighter_collide, 22) \
    EVENT(Fighter_Ready, 23) \
    EVENT(Fighter_Hit_BattleTrigger, 24) \
    EVENT(Fighter_CastSkill_StateChange, 25) \
    EVENT(Lord_Mana_Change, 26)  /* data: int, the lord's new mana */ \
    EVENT(Lord_Start_UltimateCast, 27) \
    EVENT(Lord_End_UltimateCast, 28) \
    EVENT(Start_Loading_Config_Data, 29) \
    EVENT(End_Loading_Config_Data, 30) \
    EVENT(Net_Loading, 31) \
    EVENT(Net_LoadEnd, 32) \
    EVENT(Fighter_Silent, 33) \
    EVENT(Fighter_Revive, 34) \
    EVENT(Fighter_BeenHeal, 35)  /* data: int, health restored */ \
    EVENT(Fighter_AddHp, 36)  /* data: int, health restored */ \
    EVENT(Lord_StartTransform, 37) \
    EVENT(Lord_EndTransform, 38) \
    EVENT(Fighter_reallyDead, 39) \
    EVENT(Battle_Restart, 40) \
    EVENT(Fighter_CastAnimaStart, 41) \
    EVENT(Skill_Lock, 42) \
    EVENT(Change_FighterInfo, 43)  /* data: shared_ptr<FighterInfo> */ \
    EVENT(Change_LordInfo, 44)  /* data: shared_ptr<LordInfo> if the lord has changed, none for a beast */ \
    EVENT(User_CurrencyNum_Change, 45)  /* data: int, CurrencyType */ \
    EVENT(User_ItemNum_Change, 46)  /* data: shared_ptr<ItemInfo> */ \
    EVENT(EquipSlotState_Change, 47)  /* data: shared_ptr<EquipSlotInfo> */ \
    EVENT(Lord_Equip_UpLevel, 48)  /* data: shared_ptr<LordEquipInfo> */ \
    EVENT(Lord_Equip_UpStage, 49)  /* data: shared_ptr<LordEquipInfo> */ \
    EVENT(User_SkillPoint_Change, 50) \
    EVENT(AddNewFighter, 51)  /* data: shared_ptr<FighterInfo> */ \
    EVENT(Fighter_Power_Change, 52) \
    EVENT(Fighter_Level_Up, 53)  /* data: shared_ptr<FighterInfo> */ \
    EVENT(Fighter_PutOn_Equip, 54) \
    EVENT(Fighter_Up_Skill, 55) \
    EVENT(Lord_Level_Up, 56)  /* data: shared_ptr<LordInfo> */ \
    EVENT(Lord_Stage_Up, 57)  /* data: shared_ptr<LordInfo> */ \
    EVENT(Fighter_Stage_Up, 58)  /* data: shared_ptr<FighterInfo> */ \
    EVENT(Fighter_Star_Up, 59)  /* data: shared_ptr<FighterInfo> */ \
    EVENT(Lord_GetNewSkill, 60) \
    EVENT(MainTask_CompleteProgress, 61)  /* data: shared_ptr to the main task */ \
    EVENT(MainTask_Finish, 62)  /* data: std::pair<int, int>, id of the finished task and id of the next one */ \
    EVENT(User_Strength_Change, 63) \
    EVENT(MailInfoChange, 64) \
    EVENT(LotteryInfoChange, 65) \
    EVENT(DailyTask_InfoChange, 66) \
    EVENT(DailyTask_Finish, 67)  /* data: shared_ptr to the daily task */ \
    EVENT(DailyTask_ProgressComplete, 68) \
    EVENT(MineBattleMailChange, 69) \
    EVENT(MineRewardMailChange, 70) \
    EVENT(NetTimeOut, 71) \
    EVENT(ArenaRankUp, 72)  /* data: shared_ptr to the rank-up record */ \
    EVENT(GoldExchangeCrit, 73)  /* data: shared_ptr to the exchange result */ \
    EVENT(VIP_Level_Up, 74) \
    EVENT(GuardBattleWin, 75)  /* data: const BattleConfig* */ \
    EVENT(SurrviewBattleComplete, 76) \
    EVENT(SighNotifyNumChange, 77) \
    EVENT(NewChatComing, 78) \
    EVENT(SdkInitSuccess, 79) \
    EVENT(SdkLoginSuccess_U8, 80)  /* data: shared_ptr<U8LoginResult> */ \
    EVENT(SdkLoginSuccess_Kuaifa, 81) \
    EVENT(SwichAccount, 82) \
    EVENT(SwichAccount_Kuaifa, 83) \
    EVENT(OnDiceAniComplete, 84) \
    EVENT(GameSpeedChange, 85) \
    EVENT(BeastLvUp, 86)  /* data: shared_ptr<BeastInfo> */ \
    EVENT(HasOtherPlayerApplyU, 87) \
    EVENT(ActivityNotifyChange, 88) \
    EVENT(SdkLogOutSuccess, 89) \
    EVENT(SdkCancelExit, 90) \
    EVENT(QunXiongNotifyChange, 91) \
    EVENT(PlacateBullyCrit, 92)  /* data: shared_ptr to the result of placating or bullying a slave */ \
    EVENT(StartResourceLoad, 93) \
    EVENT(EndResourceLoad, 94) \
    EVENT(StartGame, 95) \
    EVENT(ShowAccountLogin, 96) \
    EVENT(ShowRegister, 97) \
    EVENT(ShowQuickLogin, 98) \
    EVENT(StartPay, 99) \
    EVENT(GuideEnd, 100) \
    EVENT(StartEvaluate, 101) \
    EVENT(ApplicationBackFocus, 102) \
    EVENT(SuccessFromPVE, 10001)  /* data: int, type id of the battle */ \
    EVENT(CompleteMission, 10002) \
    EVENT(FighterPutOnAllEquip, 10003)  /* data: int, hero type id */ \
    EVENT(Ambush_Coming, 10004) \
    EVENT(LordReachTargetLevel, 10005) \
    EVENT(FirstTimeIntoTheGame, 10006) \
    EVENT(StartDemoBattle, 10007) \
    EVENT(EndDemoBattle, 10008) \
    EVENT(BackFromLottery, 10009)  /* data: int, number of draws */ \
    EVENT(BackFromSoulSummon, 10010)  /* data: int, type id of the summoned hero */ \
    EVENT(NextUIOpen, 10011) \
    EVENT(SendChat, 226924817)  /* data: std::string, the text to send */ \
    EVENT(UpdateChat, 4044767602) \
    EVENT(NewChat, 1322019659) \
    EVENT(SendGlobalNotice, 1277225198)  /* data: std::string, the text to send */ \
    EVENT(UpdateGlobalNotice, 4293526009) \
    EVENT(NewGlobalNotice, 3744847542) \
    EVENT(StartChooseRole, 3384824031)  /* data: shared_ptr to the list of roles */ \
    EVENT(ChooseRole, 569720076)  /* data: shared_ptr to the chosen role */ \
    EVENT(CloseNoticeWindow, 363785337) \
    EVENT(BuyAllFighterSuccess, 2883109561) \
    EVENT(AccountLogin, 2883109559) \
    EVENT(WatchAdTaskSuccess, 4030687729) \
    EVENT(ChangeIconSuccess, 2568545613) \
    EVENT(StartWatchAd, 3591790318) \
    EVENT(EndWatchAd, 1052130523)

enum class CustomEventType : uint32_t {
#define MEMBER(name, id) name = (id),
    CUSTOM_EVENTS(MEMBER)
#undef MEMBER
};

// clang-format on

// One of these events is raised at the end of each stage's fight.
inline constexpr CustomEventType FightEndEvents[] = {CustomEventType::Stage_Completed, CustomEventType::Battle_Win,
                                                     CustomEventType::Battle_Lose};

std::span<const CustomEventType> AllEventTypes();
const char* NameOf(CustomEventType type);
