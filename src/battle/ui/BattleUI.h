#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "battle/BattleResult.h"
#include "battle/ui/ResultScreen.h"
#include "platform/scene/Component.h"

class BaseEventBody;
class Button;
class DialogueManager;
class Label;
class LordUI;
class PauseGameMenu;
class StageChange;
class Tween;
enum class BattleSpeedLevel;

enum class BattleLootType { Gold = 0, Item = 1, Diamond = 2 };

// The screen of a battle: shows how it stands and hands on what is tapped. It decides nothing.
class BattleUI : public Component {
public:
    // --- Buttons, bound by the battle manager; those that a mode doesn't bind are hidden
    Button* autoPlayBtn = nullptr;
    Button* pauseBtn = nullptr;
    Button* addSpeedBtn = nullptr;
    Button* changeStageBtn = nullptr;

    void ShowCurGameSpeed(BattleSpeedLevel level);
    void ShowAutoPlay(bool value);
    void ShowAutoLock();
    void InitPauseAction(bool withRestart, std::function<void()> onQuit, std::function<void()> onResume,
                         std::function<void()> onRestart);
    void ShowPauseGame(bool value);

    // --- How it stands
    void ShowStageProgress(int cur, int max);
    void BindProgressShow(std::function<void(int cur, int max)> listener) { onProgressChange = std::move(listener); }
    void ShowChangeStage(int cur, int max, std::function<void()> onShowEnd);
    void ShowLeftTime(int seconds);
    void ShowGetLoot(BattleLootType type, int num);
    GameObject* LootCounter(BattleLootType type) const { return loot[static_cast<int>(type)].counter; }

    // --- The end. The handler runs once, when the player leaves. What was won is in his state already.
    using Award = std::shared_ptr<const NetBattleAward>;
    void SetResultDelay(float seconds) { resultUIDelay = leaveDelay = seconds; }
    void AfterLastBlow(std::function<void()> showResult);  // for modes that show a result of their own
    void ShowResult(bool win, std::function<void()> handler, Award award, int getStar);
    void ShowNoStarResult(BattleResult result, std::function<void()> handler, Award award);
    void ShowArenaResult(BattleResult result, std::function<void()> handler, int newRank, int getDiamond);

    // --- Places for what others make
    std::vector<GameObject*> user_Fighter_SkillUI_Position;
    LordUI* userLordUI = nullptr;
    GameObject* user_Lord_ui_Position = nullptr;
    GameObject* magicManagerPostion = nullptr;
    GameObject* normalHudRoot = nullptr;
    GameObject* specialUIPos = nullptr;
    DialogueManager* dialogueManager = nullptr;

    // --- Made when they are needed
    StageChange* stageChangeEffect = nullptr;
    PauseGameMenu* pauseMenu = nullptr;
    ResultScreen* result = nullptr;

    // --- By the template
    struct Counter {
        GameObject* counter = nullptr;  // loot flies here
        Label* label = nullptr;
        Tween* tween = nullptr;
        int num = 0;
    };
    Counter loot[3];  // by BattleLootType
    GameObject* autoPlayObj = nullptr;
    Label* stageLabel = nullptr;
    Label* timeLabel = nullptr;
    Tween* timeCntScaleTween = nullptr;
    int urgencyTime = 10;  // seconds

    // Real seconds from the server's reply to the result, and until a tap may leave it. They are the same in all modes:
    // the last blow is seen and the beaten fall before anything covers them.
    float resultUIDelay = 1.9f, leaveDelay = 2;

private:
    void OnCreate() override;
    void OnWipeOut(BaseEventBody& info);
    void ShowEnd(ResultScreen::Result end, std::function<void()> handler);

    std::shared_ptr<const FighterBattleAttribute> m_beaten;  // their lord, else who fell last

    std::function<void(int, int)> onProgressChange;
};
