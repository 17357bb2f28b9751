/*
 * Runs the league's first page: it shows the player's score, stage and remaining fights, offers
 * opponents, and leads to ranks, salary, troops and purchases. Opening the page loads the player's
 * state first and the opponents after it; the state lives in the shared QunXiongManager, whose
 * change event redraws the page. Choosing an opponent starts a chain of requests: own troops, the
 * opponent's troops, the battle window, then the fight itself. Steps wrapped in UntilHidden belong
 * to the open page, while the start of a fight and the result of a salary claim are handled
 * without that limit.
 */
#include "modes/league/QunXiongMainView.h"

#include <algorithm>
#include <ranges>

#include "app/EngineUtils.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/ConfigManager.h"
#include "config/items/ItemConfig.h"
#include "config/modes/QunXiongConfig.h"
#include "game/GameManager.h"
#include "modes/league/QunXiongRankWindow.h"
#include "modes/league/QunXiongStageRuleWindow.h"
#include "modes/troops/FriendBattleWindow.h"
#include "modes/troops/FriendTroopsWindow.h"
#include "platform/base/Format.h"
#include "player/Funds.h"
#include "player/UserInfo.h"

static QunXiongManager& League() {
    return *UserInfo::QunXiongManager;
}

// Shows the name of a stage. Leaves the text unchanged if the table doesn't have the stage.
static void ShowStageName(Label* label, int stage) {
    if (const auto* config = ConfigManager::QunXiongStageConfig.GetConfigByID(stage)) label->text = config->Name;
}

// --- Opponents and past fights

void QunXiongTargetItem::Init(Handler<const QunXiongTargetInfo&> onClickItem) {
    onClick = std::move(onClickItem);
    // One handler serves the whole row and its button. It reads curInfo at the time of the tap, so
    // Init needs to run just once although Show changes the opponent.
    const Handler<GameObject*> onTap{this, [this] { onClick(curInfo); }};
    OnClick(gameObject, onTap);
    OnClick(challengeBtn, onTap);
    // The row stays hidden until UpdateTarget has an opponent for it.
    gameObject->SetActive(false);
}

void QunXiongTargetItem::Show(const QunXiongTargetInfo& target) {
    curInfo = target;
    icon->name = target.IconName;
    challengeBtn->Get<Button>()->SetText(TextManger::WinScore + std::to_string(target.CanGetScore));
    nameLb->text = target.TargetNickName;
    ShowStageName(leagueStageLb, target.TargetQunXiongStage);
}

void QunXiongRecordItem::Show(const QunXiongBattleRecord& record) {
    nameLb->text = record.TargetNickName;
    ShowStageName(leagueStageLb, record.TargetQunXiongStage);
    resultSprite->name = record.Win ? IconData::WinLb : IconData::LoseLb;
    // A victory worth 12 shows 积分+12; a defeat clears the text, so a reused row doesn't keep an
    // old score.
    scoreLb->text = record.Win ? Format("积分+{0}", record.GetScore) : "";
}

// --- The league's first page

void QunXiongMainView::Init() {
    OnClick(ZhenRongBtn, {this, &QunXiongMainView::OnZhenRongBtn});
    OnClick(FengluRuleBtn, {this, &QunXiongMainView::OnFengluRuleBtn});
    OnClick(GetFengluBtn, {this, &QunXiongMainView::OnFengluBtn});
    OnClick(RankBtn, {this, &QunXiongMainView::OnRankBtn});
    OnClick(BuyCntBtn, {this, &QunXiongMainView::OnBuyCnt});
    for (QunXiongTargetItem* item : TargetItemList) item->Init({this, &QunXiongMainView::OnChooseTarget});
    RankWindow->Init();
    StageRuleWindow->Init();
    FullScreenWindow::Init();
}

void QunXiongMainView::Show() {
    FullScreenWindow::Show();
    Listen(CustomEventType::QunXiongNotifyChange, &QunXiongMainView::UpdateDisplay);
    UpdateTarget({});  // hides the opponents until they are loaded
    RequestData();
}

// Loads the state before the opponents, because UpdateAllInfo may find that a new day has begun
// and mark the opponents as outdated. In the other order GetTargetInfo could return the old list.
void QunXiongMainView::RequestData() {
    League().UpdateAllInfo(UntilHidden(&QunXiongMainView::LoadTargets));
}

void QunXiongMainView::LoadTargets() {
    League().GetTargetInfo(UntilHidden(&QunXiongMainView::UpdateTarget));
}

void QunXiongMainView::Hide() {
    RankWindow->Hide();
    StageRuleWindow->Hide();
    FullScreenWindow::Hide();
}

void QunXiongMainView::UpdateDisplay() {
    const QunXiongManager& league = League();
    icon->name = UserInfo::UserIcon;
    scoreLb->text = std::to_string(league.CurScore);
    dailyScoreLb->text = std::to_string(league.DailyScore);
    ShowStageName(leagueStageLb, league.CurStage);
    const auto* stage = ConfigManager::QunXiongStageConfig.GetConfigByID(league.CurStage);
    // Without a table row for the stage no stars are shown, and max keeps the range from ending
    // before it starts. With StarToNextStage 5 and CurStar 2, indexes 0 and 1 get the full star
    // and 2 to 4 the empty one.
    stars->Show(std::views::iota(0, stage ? std::max(0, stage->StarToNextStage) : 0),
                [&](Sprite& star, int index) { star.name = index < league.CurStar ? Skin::Star : Skin::EmptyStar; });
    leftCntLb->text = std::to_string(league.TodayLeftCnt);
    BuyCntBtn->Get<Button>()->SetReady(league.TodayCanBuyCnt > 0);
    FengluNotifyView->ShowNotify(league.FengluAwardNum);
    recordList->Show(league.DailyRecoredList, &QunXiongRecordItem::Show);
    noFightRecordsObj->SetActive(league.DailyRecoredList.empty());
}

void QunXiongMainView::UpdateTarget(const QunXiongManager::TargetList& list) {
    ShowRows(TargetItemList, list, &QunXiongTargetItem::Show);
}

// --- The player's troops

void QunXiongMainView::OnZhenRongBtn() {
    League().troops.GetZhenRong(UntilHidden(&QunXiongMainView::OnTroopsLoaded));
}

// The argument isn't needed: the window gets League().troops as a whole, and it opens only after
// the strategy has been requested too.
void QunXiongMainView::OnTroopsLoaded(const QunXiongManager::ZhenRong&) {
    League().troops.GetZhenRongStrategy(UntilHidden(&QunXiongMainView::OpenTroopsWindow));
}

void QunXiongMainView::OpenTroopsWindow() {
    MainCityManager::Open<FriendTroopsWindow>(League().troops);
}

// --- Salary, ranks and purchases

void QunXiongMainView::OnFengluRuleBtn() {
    StageRuleWindow->Show(League().CurStage);
}

void QunXiongMainView::OnFengluBtn() {
    // A plain handler instead of UntilHidden: the reward is shown even if the page was closed
    // before the reply.
    League().GetFenglu({this, &QunXiongMainView::OnFengluClaimed});
}

void QunXiongMainView::OnFengluClaimed(StandardStatus status, const AwardViewModel::List& rewards) {
    if (status == StandardStatus::Success)
        MainCityManager::Open<RewardView>(TextManger::FengluAward, rewards);
    else
        SimpleTip::ShowTip(TextManger::HaveGotFenglu);
}

void QunXiongMainView::OnRankBtn() {
    League().GetRankList(UntilHidden(&QunXiongMainView::OnRankListLoaded));
}

void QunXiongMainView::OnRankListLoaded(const std::vector<QunXiongRankInfo>& list) {
    RankWindow->Show(list);
}

void QunXiongMainView::OnBuyCnt() {
    if (League().TodayCanBuyCnt <= 0) return SimpleTip::ShowTip(TextManger::NoBuyCount);
    const auto greenNumber = [](int number) {
        return EngineUtils::ColorSurrondText(Theme::Good, std::to_string(number));
    };
    TipOption::Ask(
        Format(TextManger::BuyQunXiongCntCost, greenNumber(League().NextBuyCost), greenNumber(League().TodayCanBuyCnt)),
        [this] { BuyFight(); });
}

void QunXiongMainView::BuyFight() {
    // Price and funds are checked when the player confirms, so the price is the current one even
    // if it changed while the question was open.
    if (!CheckFunds(CurrencyType::Diamond, League().NextBuyCost)) return;
    League().BuyBattleCnt({this, [this] {
                               SimpleTip::ShowTip(TextManger::BuySuccess);
                               // ApplyBoughtFights raises no change event, so the page has to
                               // redraw the count and the button itself.
                               UpdateDisplay();
                           }});
}

// --- Starting a fight

void QunXiongMainView::OnChooseTarget(const QunXiongTargetInfo& target) {
    // A copy, because target refers to the row's curInfo, which the next loaded list overwrites.
    curChooseTarget = target;
    League().troops.GetZhenRong(UntilHidden(&QunXiongMainView::OnOwnTroopsLoaded));
}

void QunXiongMainView::OnOwnTroopsLoaded(const QunXiongManager::ZhenRong& troops) {
    m_ownTroops = troops;
    using Troops = std::shared_ptr<FriendTargetZhenRong>;
    const Handler<const QunXiongTargetInfo&, const Troops&> onTroopsLoaded =
        UntilHidden(&QunXiongMainView::OnTargetTroopsLoaded);
    // The request carries its own copy of the opponent. If the player taps A and then B, a late
    // reply for A still arrives with A, and OnTargetTroopsLoaded sets curChooseTarget to match the
    // troops shown. On failure the manager is already marked for reload, so RequestData fetches
    // the state and the opponents again.
    League().GetTargetZhenRong(curChooseTarget.TargetUserId,
                               {this, [onTroopsLoaded, target = curChooseTarget](
                                          const Troops& targetTroops) { onTroopsLoaded(target, targetTroops); }},
                               UntilHidden(&QunXiongMainView::RequestData));
}

void QunXiongMainView::OnTargetTroopsLoaded(const QunXiongTargetInfo& target,
                                            const std::shared_ptr<FriendTargetZhenRong>& troops) {
    curChooseTarget = target;
    MainCityManager::Open<FriendBattleWindow>(m_ownTroops, troops,
                                              FriendBattleWindow::StartBattle{this, &QunXiongMainView::OnConfirmFight});
}

// Requests the fight. After the server's reply it starts even if the player has closed this window.
void QunXiongMainView::OnConfirmFight(const QunXiongManager::ZhenRong& lineup) {
    // StartBattle returns silently when no fights are left, calling neither handler, so the player
    // must be told here.
    if (League().TodayLeftCnt <= 0)
        SimpleTip::ShowTip(TextManger::NoQunXiongBattleCnt);
    else
        League().StartBattle(curChooseTarget, lineup, {this, &QunXiongMainView::OnBattleReady},
                             UntilHidden(&QunXiongMainView::OnFightRefused));
}

// The opponents may have changed meanwhile, or the day's fights are used up: returns to the list and loads it again.
void QunXiongMainView::OnFightRefused() {
    MainCityManager::Window<FriendBattleWindow>()->Hide();
    RequestData();
}

void QunXiongMainView::OnBattleReady(const std::shared_ptr<FriendBattleInfo>& battle) {
    // The reply may come after the city was left; then the battle isn't opened.
    if (!MainCityManager::Instance()) return;
    MainCityManager::_recoverUI = UIType::QunXiongWindow;
    GameManager::m_instance->CurFriendBattleInfo = battle;
    GameManager::m_instance->GoScene("FriendBattle");
}
