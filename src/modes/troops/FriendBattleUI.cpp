#include "modes/troops/FriendBattleUI.h"

#include <algorithm>

#include "battle/ui/ResultSky.h"
#include "platform/base/Format.h"
#include "platform/scene/Time.h"

static constexpr const char* BetweenFights = "Between";  // name of the routine that runs between two fights

// The results of the fights: won, lost or still to come.
class FightResults : public Widget {
public:
    std::vector<bool> fightsWon;
    bool isBattleDecided = false;  // true once the whole battle is decided, not only one of its fights

    void Draw(Painter& painter) override;
};

void FightResults::Draw(Painter& painter) {
    constexpr const char* TroopNames[] = {"前军", "中军", "后军"};
    constexpr float Step = 190, Size = 118;
    const int count =
        isBattleDecided ? static_cast<int>(fightsWon.size()) : 3;  // a troop that didn't have to fight isn't shown
    for (int i = 0; i < count; ++i) {
        const bool wasFought = i < std::ssize(fightsWon);
        painter.Push({Step * (static_cast<float>(i) - static_cast<float>(count - 1) / 2), 0});
        if (!wasFought) {
            painter.Ellipse({0, 0}, glm::vec2(Size / 2), Ink::Black.Faded(0.4f), Ink::Black.Faded(0.4f));
            painter.Ring({0, 0}, glm::vec2(Size / 2), 2, Theme::TextOnDark.Faded(0.5f));
        } else if (fightsWon[static_cast<size_t>(i)]) {
            Skin::DrawSeal(painter, {"胜", Ink::Red, Seal::Shape::Round}, glm::vec2(Size));
        } else {
            Skin::DrawSeal(painter, {"败", Theme::SecondaryText, Seal::Shape::Round}, glm::vec2(Size));
        }
        painter.Text({0, -Size * 0.72f}, TroopNames[i], 24, Theme::TextOnDark.Faded(wasFought ? 1 : 0.6f));
        painter.Pop();
    }
}

void FriendBattleUI::OnCreate() {
    OnClick(EndObj, {this, [this] {
                         if (!fightResults->isBattleDecided || FinalObj->IsOpeningFinished()) End();
                     }});
    EndObj->SetActive(false);
    FinalObj->leaveTip->SetActive(false);
}

void FriendBattleUI::ShowStageResult(BattleResult result, int userScore, int targetScore,
                                     std::function<void()> onShowEnd) {
    fightResults->fightsWon.push_back(result == BattleResult::Win);
    FinalObj->gameObject->SetActive(false);
    _onStageShowEndAction = std::move(onShowEnd);
    StartRoutine(ShowInterimScore(userScore, targetScore), BetweenFights);
}

// Waits in real seconds, without those while the game is paused.
static Routine::Wait ReadingSeconds(float seconds) {
    return Until([secondsLeft = seconds]() mutable {
        if (!Time::IsPaused()) secondsLeft -= Time::UnscaledDelta();
        return secondsLeft <= 0;
    });
}

// Fades a widget. The wait ends with the fade, or after a pause that began meanwhile.
static Routine::Wait FadeTo(float alpha, float seconds, GameObject* widget) {
    const Tween* fade = TweenAlpha::Begin(widget, seconds, alpha);
    return Until([fade] { return !fade->IsRunning() && !Time::IsPaused(); });
}

Routine FriendBattleUI::ShowInterimScore(int userScore, int targetScore) {
    co_await ReadingSeconds(ScoreDelaySeconds);
    Show(userScore, targetScore);
    resultTween->Restart();
    ResultObj->Get<Widget>()->SetAlpha(1);
    co_await ReadingSeconds(AutoEndTime);
    End();
}

void FriendBattleUI::ShowFinialResult(BattleResult result, int userScore, int targetScore,
                                      std::function<void()> onShowEnd) {
    if (userScore + targetScore > std::ssize(fightResults->fightsWon))
        fightResults->fightsWon.push_back(userScore > std::ranges::count(fightResults->fightsWon, true));
    fightResults->isBattleDecided = true;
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
    blackOverlay->SetAlpha(0);
    // The interim score is drawn above the fighters, who would make it hard to read: the overlay almost hides them.
    TweenAlpha::Begin(blackOverlay->gameObject, 0.3f, fightResults->isBattleDecided ? 0.6f : 0.92f);
}

void FriendBattleUI::ShowNote(const std::string& text) {
    noteLb->text = text;
    noteLb->gameObject->SetActive(true);
}

void FriendBattleUI::Stop() {
    _onStageShowEndAction = nullptr;
    StopRoutines(BetweenFights);
    EndObj->SetActive(false);
}

// Continues with the next fight. After the final result, the display stays visible until the scene changes.
void FriendBattleUI::End() {
    const auto end = std::exchange(_onStageShowEndAction, nullptr);
    if (!end) return;
    if (fightResults->isBattleDecided) return end();
    StopRoutines(BetweenFights);
    StartRoutine(DarkenAndChangeTroops(end), BetweenFights);
}

Routine FriendBattleUI::DarkenAndChangeTroops(std::function<void()> setUpNextFight) {
    co_await FadeTo(1, 0.3f, blackOverlay->gameObject);
    co_await NextFrame();  // waits until the black overlay is drawn, since setting up the next fight may take long
    setUpNextFight();
    co_await FadeTo(0, 0.5f, EndObj);
    EndObj->SetActive(false);
}

static const Template<FriendBattleUI> friendBattleUI("Prefabs/UI/FriendBattleUI", [](FriendBattleUI& view, Layout& ui) {
    ui.FullScreen();
    view.EndObj = ui.At(0, 0, [&] {
        ui.Stack(Screen::Full, Screen::Full, [&] {
            view.blackOverlay = ui.Sprite(Screen::Full, Screen::Full, Skin::Black);
            view.blackOverlay->color = Ink::Black;
            view.FinalObj = ui.Add<ResultSky>(Screen::Full, Screen::Full);
            view.ResultObj = ui.At(0, 40, [&] {
                ui.Column({.width = 640, .gap = 46, .crossAlign = Align::Middle}, [&] {
                    view.ScoreLb = ui.CenteredLabel(96, 400, Theme::TextOnDark);
                    view.fightResults = ui.Add<FightResults>(560, 130);
                    view.noteLb = ui.CenteredLabel(34, 640, Theme::TextOnDark);
                });
            });
            view.noteLb->gameObject->SetActive(false);
            view.resultTween = view.ResultObj->Add<TweenScale>();
            view.resultTween->from = glm::vec3(1.3f);
            view.resultTween->seconds = 0.25f;
            view.FinalObj->AddFadingText(view.ResultObj);
            view.FinalObj->leaveTip =
                ui.AtEdge(Align::Middle, Align::End, 0, -334, [&] { ui.Text("点击屏幕离开", 20, Theme::TextOnDark); });
        });
    });
});
