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

// The interface of a battle. It displays the status and forwards taps, but contains no game rules.
class BattleUI : public Component {
public:
    // --- Buttons. The battle manager adds the handlers; buttons without one are hidden.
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

    // --- Displays of stage, time and loot
    void ShowStageProgress(int cur, int max);
    void BindProgressShow(std::function<void(int cur, int max)> listener) { onProgressChange = std::move(listener); }
    void ShowChangeStage(int cur, int max, std::function<void()> onShowEnd);
    void ShowLeftTime(int seconds);
    void ShowGetLoot(BattleLootType type, int num);
    GameObject* LootCounter(BattleLootType type) const { return loot[static_cast<int>(type)].counter; }

    // --- Result. The handler is called once, when the player leaves the result screen. The award was already applied
    // to the player's state.
    using Award = std::shared_ptr<const NetBattleAward>;
    void SetResultDelay(float seconds) { resultUIDelay = leaveDelay = seconds; }
    // Delays a mode's own result window until the player has seen the last hit.
    void CallAfterResultDelay(std::function<void()> showResult);
    void ShowResult(bool win, std::function<void()> handler, Award award, int getStar);
    void ShowNoStarResult(BattleResult result, std::function<void()> handler, Award award);
    void ShowArenaResult(BattleResult result, std::function<void()> handler, int newRank, int getDiamond);

    // --- Parents for widgets of other classes
    std::vector<GameObject*> user_Fighter_SkillUI_Position;
    LordUI* userLordUI = nullptr;
    GameObject* user_Lord_ui_Position = nullptr;
    GameObject* magicManagerPostion = nullptr;
    GameObject* normalHudRoot = nullptr;
    GameObject* specialUIPos = nullptr;
    DialogueManager* dialogueManager = nullptr;

    // --- Overlays, created when first needed
    StageChange* stageChangeEffect = nullptr;
    PauseGameMenu* pauseMenu = nullptr;
    ResultScreen* result = nullptr;

    // --- Widgets, set by the template of this interface
    struct LootCounterWidgets {
        GameObject* counter = nullptr;  // widget that collected loot flies to
        Label* label = nullptr;
        Tween* tween = nullptr;
        int num = 0;
    };
    LootCounterWidgets loot[3];  // index: BattleLootType
    GameObject* autoPlayObj = nullptr;
    Label* stageLabel = nullptr;
    Label* timeLabel = nullptr;
    Tween* timeCntScaleTween = nullptr;
    int urgencyTime = 10;  // remaining seconds from which the clock warns the player

    // Delays in real seconds after the server's reply: until the result is shown, and until a tap can leave the battle.
    // All modes use the same ones, so that the last hit and the falling fighters are seen first.
    float resultUIDelay = 1.9f, leaveDelay = 2;

private:
    void OnCreate() override;
    void OnWipeOut(BaseEventBody& info);
    void ShowResultScreen(ResultScreen::Result resultInfo, std::function<void()> handler);

    std::shared_ptr<const FighterBattleAttribute>
        m_beatenEnemy;  // enemy lord or last dead enemy, for the result screen

    std::function<void(int, int)> onProgressChange;
};
