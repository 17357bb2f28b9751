#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "platform/scene/Component.h"

class Label;
class LordAwardSlot;
class ResultSky;
class Table;
class Tween;
enum class UIType;
struct NetBattleAward;

// How the battle ended, what it brought, and the way out: a tap anywhere, or after a loss one of three ways to grow
// stronger. Its clocks run on while the game stands still.
class ResultScreen : public Component {
public:
    struct Result {
        bool win = false;
        int star = -1;     // below 0: this kind of battle has none
        int diamond = -1;  // of the arena
        std::shared_ptr<const NetBattleAward> award;
    };
    void Show(const Result& result, std::function<void()> onLeave);

    float resultUIDelay = 1.9f;
    float leaveDelay = 2;

    // By the template
    GameObject* viewObj = nullptr;
    ResultSky* sky = nullptr;
    std::vector<Tween*> starScale;
    GameObject* resultObj = nullptr;  // what was won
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
    bool TellLevelUp();  // false when there is nothing to tell
    void JumpTo(UIType window);
    void Leave();

    std::function<void()> onClickHandle;
    bool m_canLeave = false;
    Ref<GameObject> m_levelUp;  // the lord's news wait until he is seen to have learned enough
};
