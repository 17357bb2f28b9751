#pragma once

#include <memory>
#include <vector>

#include "battle/BattleInfo.h"
#include "platform/ui/Ui.h"

struct ArenaBattleInfo;

// Tries fights between two lineups without a server: it builds both sides from the tables alone and hands them to the
// scene of the arena, or three such fights to that of the troops. Both of its scenes are for developers; nothing in the
// game leads to them.
class TestBattleManager : public Component {
public:
    int lordId = 1;  // of both sides
    std::vector<int> leftFighterTypeList{121, 122, 123, 125};
    std::vector<int> rightFighterTypeList{131, 133, 135, 141};
    int leftLordBeastId = 11, rightLordBeastId = 21;
    int allDefalutLv = 30;
    int initMana = 3, initManaIncrease = 8;
    bool FriendBattle = false;  // of troops, else a single fight
    int idSeq = 0;

private:
    void OnCreate() override;
    void OnStart() override;

    std::shared_ptr<ArenaBattleInfo> MakeBattle();
    FighterAttributeList MakeSide(const std::vector<int>& heroes, int beastId);
};

// What a developer would type in before a fight.
class Test : public Component {
public:
    TextInput* userLordID = nullptr;
    TextInput* userFighterIDList = nullptr;
    TextInput* stageIDList = nullptr;
    Label* userNick = nullptr;
};
