#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "platform/scene/Component.h"

class Label;
class LordAwardSlot;
class ResultSky;
class Table;
class Tween;
enum class UIType;
struct FighterBattleAttribute;
struct NetBattleAward;

// Shows the result and the rewards of a battle. A tap anywhere leaves; after a defeat, buttons also lead to three ways
// to become stronger. In modes without experience, the winners are shown beside the beaten opponent. Its animations use
// unscaled time.
class ResultScreen : public Component {
public:
    struct Result {
        bool win = false;
        int star = -1;     // -1 if this type of battle has no stars
        int diamond = -1;  // diamonds of an arena reward; -1 if there is none
        std::shared_ptr<const NetBattleAward> award;
        std::string battleName;  // the battle's name, shown instead of stars; may be empty
        std::vector<std::shared_ptr<const FighterBattleAttribute>> winners;
        std::shared_ptr<const FighterBattleAttribute> beatenEnemy;
    };
    // Both delays are in real seconds from now: until the result is shown, and until a tap can leave the battle. It
    // also can't during the opening animation, unless the player has quit the battle.
    void Show(const Result& result, float resultUIDelay, float leaveDelay, std::function<void()> onLeave);

    // Set by the widget template.
    GameObject* viewObj = nullptr;
    ResultSky* sky = nullptr;
    std::vector<Tween*> starScale;
    GameObject* resultObj = nullptr;  // parent of the widgets for a victory
    Label* battleNameLb = nullptr;
    Label* goldAward = nullptr;
    Label* diamondAward = nullptr;
    Table* itemAwardGrid = nullptr;
    Table* fighterAwardGrid = nullptr;
    LordAwardSlot* lordAwardItem = nullptr;
    GameObject* LoseObj = nullptr;
    GameObject* JumpToLottery = nullptr;
    GameObject* JumpFighter = nullptr;
    GameObject* JumpLord = nullptr;
    GameObject* leaveTip = nullptr;

private:
    void OnCreate() override;
    void Display(const Result& result);
    void ShowReward(const NetBattleAward& award);
    void ShowWinners(const Result& result);
    bool ShowLevelUp();  // returns false if there was no level-up, or if its window was already closed
    void JumpTo(UIType window);
    void Leave();

    std::function<void()> onClickHandle;
    bool m_canLeave = false;
    Ref<GameObject> m_levelUpWindow;  // the level-up window, which opens after the experience animation
};
