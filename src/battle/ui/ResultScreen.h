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

// How the battle ended, what it brought, and the way out: a tap anywhere, or after a loss one of three ways to grow
// stronger. Where nobody learned anything, the winners stand beside whom they beat. Its clocks run on while the game
// stands still.
class ResultScreen : public Component {
public:
    struct Result {
        bool win = false;
        int star = -1;     // below 0: this kind of battle has none
        int diamond = -1;  // of the arena
        std::shared_ptr<const NetBattleAward> award;
        std::string place;  // where it was fought, if that has a name
        std::vector<std::shared_ptr<const FighterBattleAttribute>> winners;
        std::shared_ptr<const FighterBattleAttribute> beaten;
    };
    // The delays are real seconds from now: until the result is shown, and until a tap may leave it.
    void Show(const Result& result, float resultUIDelay, float leaveDelay, std::function<void()> onLeave);

    // By the template
    GameObject* viewObj = nullptr;
    ResultSky* sky = nullptr;
    std::vector<Tween*> starScale;
    GameObject* resultObj = nullptr;  // what was won
    Label* placeLb = nullptr;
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
    bool TellLevelUp();  // false when there is nothing to tell
    void JumpTo(UIType window);
    void Leave();

    std::function<void()> onClickHandle;
    bool m_canLeave = false;
    Ref<GameObject> m_levelUp;  // the lord's news wait until he is seen to have learned enough
};
