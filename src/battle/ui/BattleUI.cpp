#include "battle/ui/BattleUI.h"

#include "app/EngineUtils.h"
#include "battle/flow/BattleManager.h"
#include "battle/lord/LordUI.h"
#include "battle/ui/PauseGameMenu.h"
#include "city/guide/DialogueManager.h"
#include "platform/ui/Layout.h"

void BattleUI::OnCreate() {
    resultObj->SetActive(false);
    bannerLabel->gameObject->SetActive(false);
    autoPlayObj->SetActive(false);
    const auto leave = [this](GameObject*) {
        if (const auto handler = std::exchange(onClickHandle, nullptr)) handler();
    };
    OnClick(resultObj, {this, leave});
}

void BattleUI::ShowCurGameSpeed(BattleSpeedLevel level) {
    constexpr const char* texts[] = {"x1", "x2", "x3", "x4"};
    addSpeedBtn->SetText(texts[static_cast<int>(level)]);
}

void BattleUI::ShowAutoPlay(bool value) {
    autoPlayObj->SetActive(value);
}

void BattleUI::ShowAutoLock() {
    autoPlayBtn->SetEnabled(false);
}

void BattleUI::InitPauseAction(bool withRestart, std::function<void()> onQuit, std::function<void()> onResume,
                               std::function<void()> onRestart) {
    pauseMenu->Init(withRestart, std::move(onQuit), std::move(onResume), std::move(onRestart));
}

void BattleUI::ShowPauseGame(bool value) {
    if (value)
        pauseMenu->Show();
    else
        pauseMenu->Hide();
}

void BattleUI::ShowStageProgress(int cur, int max) {
    stageLabel->text = std::to_string(cur) + "/" + std::to_string(max);
    if (onProgressChange) onProgressChange(cur, max);
}

void BattleUI::BindProgressShow(std::function<void(int, int)> listener) {
    onProgressChange = std::move(listener);
}

void BattleUI::ShowChangeStage(int cur, int max, std::function<void()> onShowEnd) {
    bannerLabel->text = max == 1 ? "开战" : "第" + std::to_string(cur) + "阵";
    bannerLabel->gameObject->SetActive(true);
    const auto end = [this, onShowEnd = std::move(onShowEnd)] {
        bannerLabel->gameObject->SetActive(false);
        onShowEnd();
    };
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(0.6f, end));
}

void BattleUI::ShowLeftTime(int seconds) {
    timeLabel->text = EngineUtils::FormatTimeToMinute(seconds);
}

void BattleUI::SetResultDelay(float seconds) {
    resultUIDelay = leaveDelay = seconds;
}

void BattleUI::ShowResult(bool win, std::function<void()> handler, Award, int getStar) {
    std::string text = win ? "胜 " : "败";
    for (int i = 0; win && i < getStar; ++i) text += "★";
    ShowEnd(text, std::move(handler));
}

void BattleUI::ShowNoStarResult(BattleResult result, std::function<void()> handler, Award) {
    ShowEnd(result == BattleResult::Win ? "胜" : "败", std::move(handler));
}

void BattleUI::ShowEnd(const std::string& text, std::function<void()> handler) {
    const auto show = [this, text] {
        resultLabel->text = text;
        resultObj->SetActive(true);
    };
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(resultUIDelay, show));
    const auto allow = [this, handler = std::move(handler)] { onClickHandle = handler; };
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(leaveDelay, allow));
}

static const Template<BattleUI> battleUI("Prefabs/UI/BattleUI", [](BattleUI& view, Layout& ui) {
    ui.Screen();
    const auto button = [&](const char* text, const char* name) {
        GameObject* made = ui.Button(text, 90, 58, Style::Dark);
        made->name = name;
        return made->Get<Button>();
    };
    ui.Pin(Align::Start, Align::Start, [&] {
        ui.Row([&] {
            view.pauseBtn = button("停", "pauseBtn");
            view.addSpeedBtn = button("x1", "addSpeedBtn");
            view.autoPlayBtn = button("自动", "autoPlayBtn");
            view.autoPlayObj = ui.Sprite(20, 20, Skin::Check)->gameObject;
        });
    });
    ui.At(0, 325, [&] {
        ui.Ground(Skin::Note, {.padding = 10}, [&] {
            ui.Row([&] {
                view.stageLabel = ui.Text("0/0", 24, Theme::OnDark);
                view.timeLabel = ui.Text("00:00", 32, Theme::OnDark);
            });
        });
    });
    ui.At(0, 240, [&] { view.bannerLabel = ui.Text("开战", 80, Theme::Bad); });
    ui.At(540, 0, [&] {
        view.changeStageBtn = ui.Button("进军", 130, 70)->Get<Button>();
        ui.Name("changeStageBtn");
    });
    for (int i = 0; i < 4; ++i)
        view.user_Fighter_SkillUI_Position.push_back(ui.At(240 + 120 * static_cast<float>(i), -290, [] {}));
    view.magicManagerPostion = ui.At(-380, -330, [] {});
    view.user_Lord_ui_Position = ui.At(-560, -290, [] {});
    view.specialUIPos = ui.At(0, 260, [] {});
    view.normalHudRoot = ui.At(0, 0, [] {});
    view.userLordUI = ui.Add<LordUI>();
    view.dialogueManager = ui.Use<DialogueManager>("Prefabs/UI/DialogueManager");
    view.pauseMenu = ui.Use<PauseGameMenu>("Prefabs/UI/PauseGameMenu");
    view.resultObj =
        ui.Ground(Skin::Paper, {.width = 600, .height = 260, .align = Align::Middle, .across = Align::Middle},
                  [&] { view.resultLabel = ui.Text("胜", 90, Theme::Bad); });
    view.resultObj->name = "result";
});
