/*
 * Supplies the Chinese texts of the interface as constants, as lists and through functions that
 * choose a text by number. Some constants are complete, some need a value appended, and some hold
 * placeholders such as {0}, which must be filled in the order of their numbers before the text is
 * shown. Lists are Texts objects, whose reads are checked against the range. Those that begin with
 * an empty entry can be read with numbers from 1, the others start at 0. Order of entries and
 * meaning of placeholders are therefore part of what callers rely on.
 */
#pragma once
#include <cstddef>
#include <string>

// Declarations suffice here, even for DateTime, which is passed by value: only code that defines
// or calls those functions needs its full definition. The enums have int as their underlying type,
// which their definitions must keep.
struct DateTime;
enum class BattleDiffculty;
enum class ChatType;
enum class FighterAttrEnum;
enum class MineType;
enum class ShopType;
enum class TextConfigType;

// Texts that several parts of the interface use. The caller appends a value to texts that end with a colon.
namespace TextManger {

// A list of texts; an index out of range reads as an empty text.
template <size_t Count>
struct Texts {
    // Public and without a constructor, so that a list can be filled with braces at compile time.
    // The list doesn't own the texts; the pointers must stay valid as long as they are used, which
    // string literals do.
    const char* entries[Count];

    // The sign is tested before the cast, since -1 as a size_t would become a huge number. With
    // three entries, index 2 gives the last text, while 3 and -1 give "".
    constexpr const char* operator[](int index) const {
        return index >= 0 && static_cast<size_t>(index) < Count ? entries[index] : "";
    }
    // An int, so that it can be compared with int numbers without mixing signed and unsigned
    // values.
    static constexpr int Length = static_cast<int>(Count);
};
// Lets the compiler count the entries: Texts{"安抚", "欺负"} becomes Texts<2>. The parameters are
// taken by value, so literals of different lengths all arrive as const char* pointers.
template <class... Entries>
Texts(Entries...) -> Texts<sizeof...(Entries)>;

// Texts for chat, sweeps, levels, attributes and equipment.
constexpr const char* AudioMsg = "[语音]";
// Shown alone, while a text such as Lv, with its colon, waits for a value: "等级:" and 12 give
// "等级:12".
constexpr const char* CantSwipe = "无法扫荡";
constexpr const char* Lv = "等级:";
// Has no colon, unlike Lv, so a value put right behind it would run into the word.
constexpr const char* SkillLv = "技能等级";
constexpr const char* StrengthLimit = "体力上限:";
constexpr const char* Exp = "经验:";
constexpr const char* PowerNum = "战斗力:";
// GetAttrDesc returns this text for two attributes, 1 and 20; a change shows in both.
constexpr const char* Hp = "生命上限";
constexpr const char* Stage = "阶";
// The attribute names from here to mana_recover_changeStage become entries of the list in
// GetAttrDesc. The order of that list, not the order here, ties them to enum values: power_magical
// is the third name here but attribute 7.
constexpr const char* power_physical = "物理攻击";
constexpr const char* armor_physical = "物理防御";
constexpr const char* power_magical = "法术强度";
constexpr const char* armor_magical = "法术防御";
constexpr const char* resistance_magical = "法术抗性";
constexpr const char* resistance_physical = "物理抗性";
constexpr const char* crit_physical = "物理暴击";
constexpr const char* crit_magical = "法术暴击";
constexpr const char* chuantou_magical = "法术穿透";
constexpr const char* chuantou_physical = "物理穿透";
constexpr const char* suck_blood = "普攻吸血";
constexpr const char* dodge = "闪避";
constexpr const char* hp_recover_changeStage = "过场生命恢复";
constexpr const char* skill_cdReduce = "技能冷却缩减";
constexpr const char* init_mana = "初始魔法值";
constexpr const char* mana_recover_changeStage = "过场魔法恢复";
// The space between the characters is part of the label, as in btn_return. Code that compares or
// searches for the text has to include it.
constexpr const char* btn_equip = "装 备";
constexpr const char* btn_return = "返 回";
constexpr const char* btn_comFormular = "合成公式";
constexpr const char* btn_getFrom = "获得途径";
constexpr const char* own_num = "拥有";
constexpr const char* tip_needfighterLv = "需要武将等级:";
constexpr const char* tip_equipBind = "装备后会与该武将绑定";
constexpr const char* Cannot_upStage_noEquip = "全套装备未穿齐,无法进阶";
constexpr const char* FighterReachMaxStage = "主公,这个武将已经是最高阶了!";
constexpr const char* StageLock = "该关卡还未解锁!";
constexpr const char* MaxStage = "该装备已经达到最高阶，无需升阶！";
constexpr const char* MaxLevel = "已经达到最高等级!";
constexpr const char* Compound = "合   成";
constexpr const char* Upstage = "进阶";
constexpr const char* NotEnoughGold = "您的金币不足了";
constexpr const char* NotEnoughDiamond = "您的钻石不足了";
constexpr const char* NotEnoughStrength = "您的体力不足了";
constexpr const char* EquipBeyondLordLv = "装备等级不能超过主公等级!";
constexpr const char* NoLordEquipCanUpLv = "没有可以升级的主公装备!";
constexpr const char* LordLvNotEnough = "主公等级不足！";
constexpr const char* LordEquipLvNotEnough = "主公装备等级不足,无法进阶!";
constexpr const char* LordEquipmatNotEnough = "材料不足,无法合成！";
constexpr const char* LordEquipUpStageFail = "进阶失败！";

// Texts for heroes, soul stones and skills.
constexpr const char* UseGeneralStoneSummon = "魂石不足,是否确定使用{0:g}个万能魂石召唤武将?";
constexpr const char* UseGeneralStoneUpStar = "魂石不足,是否确定使用{0:g}个万能魂石进行升星?";
constexpr const char* NotEnoughSoulStone = "魂石不足";
constexpr const char* LeftSkillPoint = "剩余技能点:";
constexpr const char* NotEnougSkillPoint = "技能点数不足";
constexpr const char* SkillLvBeyondFighterLv = "技能等级不能超过武将等级！";
// The amount of 20 points is written into the text and only the price is appended. If the amount
// sold changes, this text must change with it.
constexpr const char* BuySkillPointTip = "购买20技能点将花费钻石:";
constexpr const char* BuySkillPointSuccess = "购买技能点成功!";
constexpr const char* CanSummon = "点击召唤";

// Texts for the arena, lineups and battles.
constexpr const char* CurRank = "当前排名:";
constexpr const char* leftCnt = "剩余次数:";
constexpr const char* ArenaInCd = "战斗还在冷却中!";
constexpr const char* ArenaIsBusy = "目标正在战斗中!";
constexpr const char* ArenaNotEnoughCnt = "剩余战斗次数不足!";
constexpr const char* SaveZhenRongSuccess = "保存阵容成功!";
constexpr const char* SaveZhenRongFail = "阵容信息错误，保存失败!";
// Begins with "后" (after), so the remaining time goes in front of it: "05:00" gives "05:00后再次挑战".
constexpr const char* InFightCd = "后再次挑战";
// A part of a sprite name, not a text for the player. It equals IconData::StageBorderPrefix, and
// the two must change together to name the same sprites.
constexpr const char* FighterBorderPrefix = "stageBorder_";
constexpr const char* ResetArenaCd = "重置竞技场冷却时间需要花费{0:D}钻石";
// The placeholder is the price; the single battle bought for it is fixed in the text.
constexpr const char* BuyArenaCnt = "购买1次竞技场战斗次数需要花费{0:D}钻石";
constexpr const char* ResetArenaSuccess = "重置成功!";
constexpr const char* StrategyManaOverFlow = "技能所需的魔法值超出上限!";
constexpr const char* NotEnoughBattleCnt = "该战役今天攻打的次数已经用完了!";
// {0:D} stands for a whole number, the position in a series of sweeps: 3 gives "第3次扫荡". SwipeTime,
// by contrast, tells how many sweeps there are.
constexpr const char* SwipeBattleIndex = "第{0:D}次扫荡";
constexpr const char* ChapterIndex = "第{0:D}章";
// The placeholder is the limit itself, not the number of skills chosen. PassiveSkillOverFlow works
// alike for passive skills.
constexpr const char* ActiveSkillOverFlow = "最多同时上阵{0:D}个主动技能";
constexpr const char* PassiveSkillOverFlow = "最多同时上阵{0:D}个被动技能";
constexpr const char* LordStageUnLockSkill = "主公实力达到{0:g}后解锁该技能";
constexpr const char* LordSkillTip = "主公技能威力随主公等级提升";
constexpr const char* TaskNotFinish = "任务尚未完成";
constexpr const char* TaskFinish = "完成任务:";

// Texts for purchases.
constexpr const char* NotEnoughCurrency = "货币不足";
constexpr const char* BuySuccess = "购买成功!";
constexpr const char* BuyFail = "购买失败!";
constexpr const char* GetSuccess = "领取成功!";
constexpr const char* NoBuyCount = "今天的购买次数已经用完了";
// {0:g} is the strength gained and {1:g} the price in diamonds. Swapped arguments would still give
// a readable but wrong offer.
constexpr const char* BuyStrength = "购买{0:g}体力需要花费{1:g}钻石";
// For a hero the player already owns: {0} is the star count of the new one and {1} the number of
// soul stones given instead. The text has two lines, so its label needs room for both.
constexpr const char* RepeatFighter = "已拥此武将,{0}星武将转换为魂石{1}个\n魂石可用于武将升星";
constexpr const char* Free = "免费";
constexpr const char* BossBattle = "群雄战";
constexpr const char* WeaponBattle = "武器战";
// Like InFightCd, this follows a remaining time and isn't a sentence by itself.
constexpr const char* TimeToFree = "后免费";
constexpr const char* FreeCnt = "今日免费次数:";

// Texts for mines.
constexpr const char* MyMine = "我的矿产";
constexpr const char* EmptyMine = "无人占领";
constexpr const char* CantOccupy = "现在还不能攻占这个矿";
constexpr const char* CantRob = "这个矿区已经被洗劫一空";
constexpr const char* OccupySuccess = "占领成功";
constexpr const char* OccupyFail = "占领失败";
// {0} is the number of mines the player may hold at present, so it has to be filled even though
// the text is an error message.
constexpr const char* OccupyFull = "当前最多只能占领{0}个矿";
constexpr const char* RobFail = "探索失败";
constexpr const char* RobSuccess = "探索成功";
constexpr const char* XiaZhenFromOtherMine = "这个武将已经驻守在其他矿区,是否让他撤回?";
constexpr const char* GetExtraAwardFail = "获取额外奖励失败";
constexpr const char* GetExtraAward = "获得额外奖励";
constexpr const char* CantIntoCityLvNotEnough = "主公等级不足,无法进入该城市！";
constexpr const char* CantIntoCityLvNotGang = "帮派专属城市暂未开启!";
constexpr const char* DeleteSuccess = "删除成功!";
constexpr const char* SwipeTime = "扫荡{0:d}次";
constexpr const char* MineBusy = "这个矿区正处于交战状态";
constexpr const char* MineProtect = "这个矿区正处于保护状态";

// Texts for items, survival, chat and gold exchange.
constexpr const char* NotEnoughItem = "物品数量不足:";
constexpr const char* UseItemFail = "使用物品失败";
constexpr const char* GainStrength = "获得体力:";
constexpr const char* FighterLvOverFlow = "武将等级不能超过主公等级";
constexpr const char* FighterIsDead = "武将已阵亡!";
constexpr const char* NetError = "网络信息错误";
constexpr const char* SurviveAward = "护送奖励";
constexpr const char* SurviveFail = "主公已阵亡,明日再战吧!";
constexpr const char* SurviveComplete = "今日已通关";
constexpr const char* SurviveNotBegun = "护送还没有开始，不用重置";
constexpr const char* BeastNotOpen = "暂未开放该神兽";
// {0:g} is the lord's level at which the beast becomes available.
constexpr const char* BeastNeedLv = "主公等级达到{0:g}解锁该神兽!加油吧!";
// GetChatTypeName lists the four titles in this order for the types 0 to 3: private, world, gang
// and team.
constexpr const char* ChatPrivateTitle = "私聊";
constexpr const char* ChatWorldTitle = "世界";
constexpr const char* ChatGangTitle = "帮派";
constexpr const char* ChatTeamTitle = "组队";
// The multiplier is appended directly: 2 gives "暴击x2".
constexpr const char* ExchangeCrit = "暴击x";
constexpr const char* GetGold = "获得金币:";
constexpr const char* NotEnoughGoldExchangeCnt = "今日金币兑换次数用完了!";
// {0} is the number of seconds left until the next message to the world channel.
constexpr const char* ChatTooBusy = "主公喝口水休息下,{0}秒后才能继续世界聊天！";
constexpr const char* StageBlue = "蓝色品阶";
constexpr const char* StagePurple = "紫色品阶";
constexpr const char* StageOrange = "橙色品阶";
constexpr const char* NotEnoughResetTimes = "今日可重置次数为0";
constexpr const char* ResetSurviveProgerssTip = "是否花费{0}钻石，重新开始护送主公?";
constexpr const char* VipLvNotEnough = "VIP等级不足";
constexpr const char* ResetSuccess = "重置成功！";
// The count belongs in the placeholder, although the text ends like those to which a value is
// appended.
constexpr const char* DaliyResetTimes = "今日可重置次数:{0}";

// Texts for beasts.
constexpr const char* UpLvSuccess = "升级成功!";
constexpr const char* UpLvFail = "升级失败！";
constexpr const char* BeastLvOverFlow = "神兽等级不能超过主公等级:(";
constexpr const char* PerLvUp = "每级提升";
// {0} is the price in diamonds and {1} the number of feeding items bought for it.
constexpr const char* BuyBeastItem = "是否花费{0}钻石购买{1}个喂养物品?";
constexpr const char* BeastUpStageNotEnoughItem = "喂养物品不足";
constexpr const char* BeastUpStageSuccess = "喂养成功,灵犀值+1！";
constexpr const char* BeastUpStageFail = "喂养失败";
// {0} takes the beast's name, for example from GetBeastName: type 1 gives "主公的朱雀已达到最高阶了".
constexpr const char* BeastMaxStage = "主公的{0}已达到最高阶了,不能再进阶了!";

// Texts for the monthly sign-in.
constexpr const char* SighDays = "第{0}天";
constexpr const char* SighDaysTotal = "本月签到{0}次";
constexpr const char* GetGiftBagFail = "获取礼包失败";
constexpr const char* SighFail = "签到失败";
constexpr const char* SighAward = "签到奖励";
constexpr const char* GiftBagAward = "礼包奖励";
constexpr const char* GiftBagNull = "本月礼包已领完";
constexpr const char* GiftBagNotMeetNeed = "未达到签到次数";
constexpr const char* AlreadySigh = "主公今天已经签到过了,请明日再来吧！";

// Texts for payments and VIP.
constexpr const char* TodayBuyCnt = "今日可购买次数{0}";
// {0} is the amount still to be paid. The sentence stops after "become", so the name of the next
// VIP level has to follow it.
constexpr const char* UpVipLvTip = "再充值{0}即可成为";
constexpr const char* BuyBattleCnt = "是否花费{0}钻石重置精英次数";
constexpr const char* NotOpenMultiSwipe = "VIP等级不足,无法多次扫荡";
constexpr const char* VipBtnText = "查看特权";
constexpr const char* ChargeBtnText = "充 值";
constexpr const char* PayDoubleAward = "现在充值加送{0}钻石";
constexpr const char* FirstPayAward = "首次充值加送{0}钻石";
constexpr const char* PayDoubleCd = "距离下次双倍奖励还有:";
// Days, hours and minutes, already split by the caller. 1565 minutes are one day (1440), two hours
// (120) and 5 minutes: "1日2时5分".
constexpr const char* CHNTime = "{0}日{1}时{2}分";
// Also the name that GetItemNameByItemId returns for diamonds, so it appears inside the question
// of GetShopRefreshDesc.
constexpr const char* Diamond = "钻石";
constexpr const char* ChargeVipTip = "充值即可提升VIP等级";
constexpr const char* DisconectFromGame = "与服务器断开连接,点击确认尝试重新连接";
constexpr const char* QuitGame = "确定要退出游戏吗？";

// Texts for survival, guard battles and ranks.
constexpr const char* SurvivalRevival = "花费{0}钻石可复活阵亡主公和武将，并使全员满血";
constexpr const char* SurvivalRevivalItem = "使用{0}可复活阵亡主公和武将，并使全员满血";
// {0} is the number of waves the player withstood. GuardBattleWin has no placeholder; in both, the
// rewards come after the final colon.
constexpr const char* GuardBattleLose = "主公守卫了{0}波敌人的进攻\n获得奖励:";
constexpr const char* GuardBattleWin = "恭喜主公,成功抵挡了所有敌人的进攻\n获得奖励:";
constexpr const char* HaveGear = "可装备";
constexpr const char* NoGear = "无装备";
constexpr const char* NotReachLv = "差等级";
constexpr const char* AwardRole = "每日排名奖励规则：";
// The hour of delivery and the limit of seven nights are fixed in the text and must match the rule
// by which rewards are sent.
constexpr const char* AwardRoleDesc = "根据当前排名，每天21:00发放邮件奖励（最多补发七晚），规则如下";
constexpr const char* CurAward = "当前排名奖励：";
// For an open range of ranks, from {0} on; between serves a range with both ends: 11 and 20 give
// "11-20名".
constexpr const char* fruture = "{0}以后";
constexpr const char* between = "{0}-{1}名";
// Takes seven arguments. Those in brackets, 0, 1, 3, 4 and 6, each open a span that the next [-]
// closes; {2} is the number of experience pills and {5} the level the hero reaches. Losing a
// bracket would break the pairs.
constexpr const char* useExpTipDesc = "[{0}]使用[-][{1}]{2}[-][{3}]个经验丹,武将达到[-][{4}]{5}[-][{6}]级[-]";
constexpr const char* GuardComplete = "(已通关)";
// Stands in parentheses like GuardComplete; {0} is the level required besides finishing the
// earlier stages.
constexpr const char* GuardLock = "(通关之前关卡并达到{0}级后开启)";
// The server's number comes first, then its name: 3 and a name give "3区", a space and the name.
constexpr const char* ServerDesc = "{0}区 {1}";
constexpr const char* LastServerDesc = "上次登录服务器:    {0}";
constexpr const char* ServerTimeOut = "连接服务器超时,请重新连接";

// Texts for gangs.
constexpr const char* UserLvNotArrive = "主公等级不足";
constexpr const char* DiamondNotArrive = "钻石不足";
constexpr const char* UserHasCreatedGang = "您已经创建了帮派,无法再次创建";
// The limit of three applications is fixed in the text, so it has to follow any change of the
// rule.
constexpr const char* ApplyTimesUp = "最多只能申请3个帮派";
constexpr const char* UserIsJoinSomeGang = "玩家已加入某帮派";
constexpr const char* GangMemberEnough = "帮派人数已满,无法加入";
constexpr const char* UserHasApplyed = "您已申请过该帮派";
constexpr const char* OperSucc = "操作成功";
constexpr const char* JoinSucc = "加入成功,进入帮派";
constexpr const char* DataError = "数据错误, 请稍后重试";
constexpr const char* SettingGangJoinLimitSucc = "修改成功";
constexpr const char* NotInt = "您输入的不是整数";
constexpr const char* ExitGangSuccess = "退出帮派成功";
constexpr const char* GangDissolution = "帮派解散";
constexpr const char* GangDissolutionSucc = "帮派解散成功";
constexpr const char* NoAuthority = "无操作权限";
constexpr const char* DeputyMgrEnough = "副帮主人数已满";
constexpr const char* AppointGangDeputyMgrSucc = "任命成功";
constexpr const char* KikOutGangMemberSucc = "逐出成员成功";
constexpr const char* CancelGangDeputyMgrSucc = "取消副帮主成功";
constexpr const char* ActiveTransferSucc = "移交成功";
constexpr const char* QuickJoinSuc = "快速加入帮派成功, 进入帮派";
constexpr const char* QuickJoinFail = "没有发现适合的帮派";
// The required level is appended; UserLvNotArrive says the same without naming a level.
constexpr const char* UserLevelNotEnough = "主公等级不足,需要:";
constexpr const char* DiceMaxAward = "最高奖励:武将魂石、帮派贡献等";
constexpr const char* DiceAward = "奖励:武将魂石、帮派贡献等";
// The first line is for {0}, the second tells how many sixes were thrown, {1}.
constexpr const char* GangDiceTodayBestDesc = "{0}\n掷出{1}个六";
constexpr const char* GangDiceTimesEnoughDesc = "今日投掷次数已满";
constexpr const char* TodayExitSomeGang = "您今天刚退出了其他帮派,不能参加帮派活动";
constexpr const char* GangActivityHasOpend = "活动已开启,不能重复开启";
constexpr const char* PlayerOpenedGangPartyToday = "您今天已经开启过盛宴";
constexpr const char* RemainTimesNotEnough = "掷骰子剩余次数不足";
constexpr const char* OnThrowing = "正在投掷中,不能再次投掷";
constexpr const char* NotStartThrow = "还未开始投掷,不能改投";
constexpr const char* GangDiceCompleteSucc = "见好就收成功";
constexpr const char* DiamondChangeTimesOver = "钻石改投次数已用完";
// Asked once the free changes are used up; {0} is the price of one more in diamonds.
constexpr const char* ChangeThrowingByDiamond = "免费改投次数已用完, 是否花费{0}钻石继续改投?";
constexpr const char* AllSix = "恭喜主公,全部是6!";
constexpr const char* AllSixError = "全部是6,不需要改投";
constexpr const char* SuperSpeedVipLvNotEnough = "需要VIP{0},才能开启超级加速.";
constexpr const char* GoldNotEnough = "金币不足";
constexpr const char* DiamondNotEnough = "钻石不足";
constexpr const char* GangSameLogo = "与原来徽章相同,不用修改";
constexpr const char* GangChangeLogoSucc = "更换徽章成功";
constexpr const char* ActiveTransferGangNotice = "您确定要将帮主之位拱手相让吗?";
constexpr const char* ExitGangNotice = "您确定要退出帮派吗?";
constexpr const char* DissolveGangNotice = "您确定要解散帮派吗?";
constexpr const char* KikOutGangMemberNotice = "您确定要逐出他吗?";
constexpr const char* DonateTimesOver = "今日捐献次数已用完";
constexpr const char* NotAllowedJoinGangActivity = "今天您退出过帮派, 将不能参加任何帮派活动";
constexpr const char* DonateSuccess = "捐献成功";
constexpr const char* OpenByOthers = "其他成员已经开启了盛宴";
constexpr const char* HaveJoined = "您已经参加过该盛宴";
constexpr const char* OverDue = "盛宴已经结束";
constexpr const char* JoinSuccess = "参与成功";
constexpr const char* CannotJoinSelfOpenedGangParty = "不能参加自己开启的盛宴";
constexpr const char* GangPartyNotExist = "盛宴不存在";
constexpr const char* GangPartyPlayerJoinTimesEnough = "今日参与次数已满";
// The two arguments stand side by side without a space: 50 and "体力" give "奖励50体力".
// GangPartyJoinSuccess is filled in the same way.
constexpr const char* GangPartyOpenSuccess = "开启成功,奖励{0}{1}";
constexpr const char* GangPartyJoinSuccess = "参与成功,奖励{0}{1}";

// Texts for friends and slaves.
constexpr const char* ApplyFriendSuccess = "好友申请已发出";
constexpr const char* FriendFull = "好友已满,无法添加";
constexpr const char* shouldInput = "请输入玩家名";
constexpr const char* AddFriendplaceHold = "请输入聊天内容...";
// The amounts of strength in this text and the next are fixed: 2 points for the receiver, 1 for
// the giver. They must match what is really granted.
constexpr const char* ReceivePowerSuc = "获得2点体力";
constexpr const char* GivePowerSuc = "赠予对方2点体力,自己获得1点体力";
constexpr const char* NoGiftsLeft = "今天的体力已经送完了，明天再送吧";
constexpr const char* FightSuc = "斗地主成功";
constexpr const char* ArrestSuc = "抓捕成功";
constexpr const char* RescueSuc = "解救成功";
constexpr const char* ApplyerFriendsEnough = "申请者好友已满,无法添加";
constexpr const char* MyFriendsEnough = "您好友已满,无法添加";
constexpr const char* FriendAddSuccess = "添加成功";
constexpr const char* RefuseFriendFail = "数据错误";
constexpr const char* RefuseFriendSucc = "操作成功";
constexpr const char* ArrestFail = "抓捕失败";
// This text and the next two tell how the capture ended: a rescue, the friend's own escape or the
// end of the time. In all three {0} is the gold earned.
constexpr const char* Saved = "该好友已被解救,你共获得金币{0},请到驿站查收邮件";
constexpr const char* SaveBySelf = "该好友已被自己解救,你共获得金币{0},请到驿站查收邮件";
constexpr const char* TimesUpFreedom = "该好友的奴隶时间到,你共获得金币{0},请到驿站查收邮件";
// The unit, gold per hour, is part of the text, so {0} must be an hourly rate. FriendSlave_Output
// shows an amount without a time.
constexpr const char* FriendSlave_Speed = "效率:{0}金/小时";
constexpr const char* FriendSlave_SlaveTime = "时长:{0}";
constexpr const char* FriendSlave_Output = "产出:{0}金";
constexpr const char* FriendSlave_remainPlacateBullyTimes = "今日剩余次数:{0}";
// {0} is a time, which the caller must bring into readable form first; the same holds for
// FriendSlave_CompressCDTimes.
constexpr const char* FriendSlave_PlacateBullyCDTimes = "下次互动时间:{0}";
constexpr const char* FriendSlave_CompressCDTimes = "下次压榨时间:{0}";
constexpr const char* CDTiming = "冷却时间未到";
constexpr const char* CompressSuccess = "压榨成功,获得{0}金币";
constexpr const char* AlreadySpeedup = "您已经提速过了";
constexpr const char* SpeedupSuccess = "提速成功";
constexpr const char* BuyCompressCDWarn = "冷却时间未到,是否花费{0}钻石清除冷却时间";
constexpr const char* BuyCompressCDSuccess = "冷却时间已清除";
constexpr const char* BuyCompressTimesWarn = "压榨次数用完,是否花费{0}钻石购买";
constexpr const char* CompressTimesTodayEnough = "今日压榨次数用完,不能压榨好友";
constexpr const char* BuyPlacateBullyTimesWarn = "安抚欺负次数用完,是否花费{0}钻石购买";
// {0} is the action, such as an entry of FriendPlacateBully, and {1}*{2} describes what was
// gained.
constexpr const char* PlacateBullySuccess = "{0}成功,获得{1}*{2}";
constexpr const char* RelaseFriendWarn = "是否确定释放该好友?";
constexpr const char* RelaseFriendSuccess = "释放成功,获得{0}金币";
constexpr const char* SlaverEnough = "奴隶已满,不能抓捕";
constexpr const char* SaveFriendFail = "解救失败";
constexpr const char* FightFriendFail = "斗地主失败";
constexpr const char* FriendIsMySlaver = "好友正在为您干活, 请先释放再删除";
constexpr const char* FriendDelSuccess = "删除成功";
// The doubling is expressed in words and only the price is inserted, so another factor would need
// another text.
constexpr const char* FriendSpeedUpWarn = "是否花费{0}钻石将奴隶的产出效率提升一倍?";
constexpr const char* ExchangeFriendFighter = "该武将已经在其他队伍中了，是否让他交换到新队伍中?";

// Texts for activities, chapters and cast plans (the order in which heroes cast their skills automatically).
constexpr const char* ActivityTimeTitle = "[活动时间]";
// The two leading spaces set the text off from a title in front of it.
constexpr const char* ActivityTimeInfinite = "  无限时活动";
constexpr const char* ActivityDescTitle = "[活动描述]";
constexpr const char* ActivityFoundationCost = "花费:";
constexpr const char* NoChapterAward = "还不能领取章节奖励";
constexpr const char* ChapterAwardClaimed = "章节奖励已经领取过了";
constexpr const char* ChapterAward = "章节奖励";
constexpr const char* ActivityAward = "活动奖励";
constexpr const char* ContainsDiableWord = "包含敏感词汇";
constexpr const char* SaveStrategyOK = "保存技能顺序成功";
constexpr const char* SaveStrategyFail = "保存技能顺序失败！错误的上阵信息";
constexpr const char* StrategyNotComplete = "有上阵武将没有配置在技能顺序中,是否由系统自动配置?";
constexpr const char* CantSetStrategy = "需要主公达到{0}级，才能设置技能施放顺序，加油吧!";
constexpr const char* EmptyLineup = "请先安排上阵武将";
constexpr const char* ZhenRongFull = "最多只能{0}个武将参加战斗!";

// Texts for the league.
constexpr const char* Score = "积分:";
// The plus sign takes the place of a colon: 3 points give "胜利积分+3".
constexpr const char* WinScore = "胜利积分+";
constexpr const char* ScoreTarget = "今日积分目标：";
constexpr const char* HaveGotFenglu = "已经获取过俸禄了!";
constexpr const char* FengluAward = "每日俸禄";
constexpr const char* DailyScoreAward = "每日积分奖励";
constexpr const char* NoQunXiongBattleCnt = "今日群英会剩余战斗次数不足!";
constexpr const char* FengluRule = "每天可领取一次朝廷的俸禄，官阶越高，俸禄越多";
constexpr const char* CantGetScoreReward = "今天还没有到达积分目标哦";
constexpr const char* HaveGotScoreReward = "已经领取过这个积分奖励了哦";
constexpr const char* StageReward = "官阶奖励";
// {0} is the price and {1} the number of sweeps. UseDiamondToSwipe asks a similar question with
// the price alone, so they can't share their arguments blindly.
constexpr const char* NotEnoughSaoDangJuan = "没有足够的扫荡卷,是否花费{0}钻石扫荡{1}次?";
constexpr const char* UseDiamondToSwipe = "是否花费{0}钻石进行扫荡?";
constexpr const char* NotEnoughConfigItem = "{0}不足";
// The first line holds the price of a purchase, the second the number of purchases left today.
constexpr const char* BuyQunXiongCntCost = "当前购买战斗次数需要花费{0}钻石\n今日剩余购买次数{1}";
constexpr const char* BeastSkillStage = "进阶到{0}阶开启";
constexpr const char* NotEnoughSaoDangLv = "主公达到{0}级，才能开启这个关卡的扫荡功能!";
constexpr const char* CommonRule = "功能说明";
constexpr const char* PaySuccess = "小手一抖，钻石到手!主公，充值已经成功了！";
constexpr const char* PaySuccessFirstTime = "主公，充值已经成功了！首充礼包已发送至主公邮箱";

// Texts for the formation.
constexpr const char* FighterInZhenFa = "武将在站阵中，无法参与战斗";
constexpr const char* Empty = "空";
constexpr const char* EmptyGangName = "帮派名不能为空";
// {0} is the name of the attribute that the slot raises for the heroes in battle.
constexpr const char* ZhenFaSlotAddAttr = "提升上阵武将{0}";
constexpr const char* ZhenFaSlotRequireFghter = "专属站阵武将:";
constexpr const char* ZhenFaSlotLock = "该栏位需要学习{0}才能解锁";
constexpr const char* ZhenFaSlotCnt = "守卫个数:";
constexpr const char* ZhenFaUpLv = "恭喜主公领悟新的阵法，解锁阵法栏位!";
constexpr const char* NoJiBan = "该武将无羁绊";
// Ends with a comma: {0} names the heroes who must take part together, and the caller adds the
// effect behind it.
constexpr const char* JiBanRule = "当{0}同时参战或在阵法中时,";
constexpr const char* GainLordExp = "主公获得经验:";
// {0} is the experience gained, {1} the resulting VIP level.
constexpr const char* GainVipExp = "获得VIP经验:{0},当前等级{1}";
constexpr const char* RefreshSlotUseDiamond = "物品数量不足,是否花费{0}钻石直接刷新?";
constexpr const char* VipLvNotReachBuyFoundation = "抱歉,只有GM2等级以上的玩家才能购买开服基金";
constexpr const char* LordLvRequire = "主公等级不足！(";
constexpr const char* NoNet = "当前网络不可用，请确认网络连接后重启游戏";
constexpr const char* GetEvaluateReward = "评价成功!奖励已发放!";
constexpr const char* UseChargeCardSuccess = "使用充值卡成功,充值:";
constexpr const char* CantBuyAllFighterBag = "全武将礼包购买次数已达上限,无法购买";
constexpr const char* AllFighterBagTitle = "全武将礼包";
// Price, diamonds and the daily limit are written out here and don't come from configuration, so
// they must be kept in step with the real offer.
constexpr const char* AllFighterBagContent =
    "充值100元,立即获得全部武将X1，钻石200000，已有武将将转换为对应魂石\n每天限购1次，武将升星飚不停";

// Names of the ranks 1 to 10.
inline constexpr Texts ranks{"",       "第一名", "第二名", "第三名", "第四名", "第五名",
                             "第六名", "第七名", "第八名", "第九名", "第十名"};
// Starts at index 0, unlike ranks above, where the empty first entry lets rank 1 be read with
// index 1.
inline constexpr Texts GangPositions{"帮主", "副帮主", "帮众"};
// Only the middle entry has a placeholder, the number of days; the last stands for a week and
// takes no value.
inline constexpr Texts LastLoginTimeDesc{"今天", "{0}天前", "一周前"};
inline constexpr Texts GangDonateBtnLbArr{"初级捐献", "中级捐献", "高级捐献"};
inline constexpr Texts JoinLimtDescArr{"允许任何人加入", "需要验证"};
// The empty first entry makes the numbers start at 1: 1 is the strength feast, 2 the gold feast.
inline constexpr Texts PartyNames{"", "体力盛宴", "金币盛宴"};
// Numbered like PartyNames. {0} is the reward for the member who opens the feast, {1} what each
// member of the gang can collect.
inline constexpr Texts PartyDescs{"", "开启后立刻奖励{0}体力,帮派的每个成员都可以领取{1}体力,同时给予开启者体力返还.",
                                  "开启后立刻奖励{0}金币,帮派的每个成员都可以领取{1}金币,同时给予开启者金币返还"};
// Starts at 0, so the feast with number 1 in PartyNames has its type at index 0 here.
inline constexpr Texts GangPartyTypes{"体力", "金币"};
inline constexpr Texts PowerStateDesc{"收体力", "送体力"};
// The index selects the action: 0 captures, 1 rescues and 2 fights.
inline constexpr Texts InteractionStateDesc{"抓捕", "解救", "斗地主"};
inline constexpr Texts FriendPlacateBully{"安抚", "欺负"};

std::string GetTextByType(TextConfigType type);  // from TextConfig; empty if the table has no such text
std::string GetItemNameByItemId(int itemId);     // empty if the item is unknown
std::string GetActivityTimeDesc(DateTime startTime, DateTime endTime);
std::string GetShopRefreshDesc(int currType);  // a format string: the caller inserts the price
// This function and those below return pointers to string literals: they are not null, stay valid
// for the whole run and must not be freed. Numbers outside a list give a default or an empty text.
const char* GetBeastName(int type);
const char* GetAttrDesc(FighterAttrEnum type);
const char* GetLordStageName(int stage);
const char* GetChatTypeName(ChatType type);
const char* GetDiffcultyText(BattleDiffculty diff);
const char* GetShopTitle(ShopType type);
const char* GetMineTitle(MineType type);
const char* GetTroopName(int troopIndex);

}  // namespace TextManger
