#include "modes/troops/FriendBattleUI.h"

#include <algorithm>

#include "battle/ui/ResultSky.h"
#include "platform/base/Format.h"

static constexpr const char* Between = "Between";  // name of the routine that runs between two fights

// The results of the fights: won, lost or still to come.
class Verdicts : public Widget {
public:
    std::vector<bool> won;
    bool isOver = false;  // true once the whole battle is decided, not only one of its fights

    void Draw(Painter& painter) override;
};

void Verdicts::Draw(Painter& painter) {
    constexpr const char* Troops[] = {"前军", "中军", "后军"};
    constexpr float Step = 190, Size = 118;
    const int count = isOver ? static_cast<int>(won.size()) : 3;  // a troop that didn't have to fight isn't shown
    for (int i = 0; i < count; ++i) {
        const bool isFought = i < std::ssize(won);
        painter.Push({Step * (static_cast<float>(i) - static_cast<float>(count - 1) / 2), 0});
        if (!isFought) {
            painter.Ellipse({0, 0}, glm::vec2(Size / 2), Ink::Black.Faded(0.4f), Ink::Black.Faded(0.4f));
            painter.Ring({0, 0}, glm::vec2(Size / 2), 2, Theme::OnDark.Faded(0.5f));
        } else if (won[static_cast<size_t>(i)]) {
            Skin::DrawSeal(painter, {"胜", Ink::Red, Seal::Shape::Round}, glm::vec2(Size));
        } else {
            Skin::DrawSeal(painter, {"败", Theme::Soft, Seal::Shape::Round}, glm::vec2(Size));
        }
        painter.Text({0, -Size * 0.72f}, Troops[i], 24, Theme::OnDark.Faded(isFought ? 1 : 0.6f));
        painter.Pop();
    }
}

void FriendBattleUI::OnCreate() {
    OnClick(EndObj, {this, [this](GameObject*) {
                         if (!verdicts->isOver || FinalObj->WasSeen()) End();
                     }});
    EndObj->SetActive(false);
    FinalObj->leaveTip->SetActive(false);
}

void FriendBattleUI::ShowStageResult(BattleResult result, int userScore, int targetScore,
                                     std::function<void()> onShowEnd) {
    verdicts->won.push_back(result == BattleResult::Win);
    FinalObj->gameObject->SetActive(false);
    _onStageShowEndAction = std::move(onShowEnd);
    StartRoutine(ShowStage(userScore, targetScore), Between);
}

Routine FriendBattleUI::ShowStage(int userScore, int targetScore) {
    co_await Seconds(LastBlowTime);
    Show(userScore, targetScore);
    stamp->Restart();
    ResultObj->Get<Widget>()->SetAlpha(1);
    co_await Seconds(AutoEndTime);
    End();
}

void FriendBattleUI::ShowFinialResult(BattleResult result, int userScore, int targetScore,
                                      std::function<void()> onShowEnd) {
    if (userScore + targetScore > std::ssize(verdicts->won))
        verdicts->won.push_back(userScore > std::ranges::count(verdicts->won, true));
    verdicts->isOver = true;
    FinalObj->gameObject->SetActive(true);
    FinalObj->Begin(result == BattleResult::Win);
    ResultObj->localPosition.x = 200;  // moves the result text beside the sun of the final result
    _onStageShowEndAction = std::move(onShowEnd);
    Show(userScore, targetScore);
}

void FriendBattleUI::Show(int userScore, int targetScore) {
    ScoreLb->text = Format("{0} : {1}", userScore, targetScore);
    EndObj->SetActive(true);
    EndObj->Get<Widget>()->SetAlpha(1);
    veil->SetAlpha(0);
    TweenAlpha::Begin(veil->gameObject, 0.3f, 0.6f);
}

void FriendBattleUI::Stop() {
    _onStageShowEndAction = nullptr;
    StopRoutines(Between);
    EndObj->SetActive(false);
}

// Continues with the next fight. After the final result, the display stays visible until the scene changes.
void FriendBattleUI::End() {
    const auto end = std::exchange(_onStageShowEndAction, nullptr);
    if (!end) return;
    if (verdicts->isOver) return end();
    StopRoutines(Between);
    StartRoutine(ChangeTroops(end), Between);
}

Routine FriendBattleUI::ChangeTroops(std::function<void()> setUp) {
    constexpr float Darkens = 0.3f, Lifts = 0.5f;
    TweenAlpha::Begin(veil->gameObject, Darkens, 1);
    co_await RealSeconds(Darkens);
    co_await NextFrame();  // waits until the black overlay is drawn, since setting up the next fight may take long
    setUp();
    TweenAlpha::Begin(EndObj, Lifts, 0);
    co_await RealSeconds(Lifts);
    EndObj->SetActive(false);
}

static const Template<FriendBattleUI> friendBattleUI("Prefabs/UI/FriendBattleUI", [](FriendBattleUI& view, Layout& ui) {
    ui.Screen();
    view.EndObj = ui.At(0, 0, [&] {
        ui.Stack(Screen::Full, Screen::Full, [&] {
            view.veil = ui.Sprite(Screen::Full, Screen::Full, Skin::Black);
            view.veil->color = Ink::Black;
            view.FinalObj = ui.Add<ResultSky>(Screen::Full, Screen::Full);
            view.ResultObj = ui.At(0, 40, [&] {
                ui.Column({.width = 640, .gap = 46, .across = Align::Middle}, [&] {
                    view.ScoreLb = ui.Centred(96, 400, Theme::OnDark);
                    view.verdicts = ui.Add<Verdicts>(560, 130);
                });
            });
            view.stamp = view.ResultObj->Add<TweenScale>();
            view.stamp->from = glm::vec3(1.3f);
            view.stamp->seconds = 0.25f;
            view.FinalObj->AddWords(view.ResultObj);
            view.FinalObj->leaveTip =
                ui.AtEdge(Align::Middle, Align::End, 0, -334, [&] { ui.Text("点击屏幕离开", 20, Theme::OnDark); });
        });
    });
});
