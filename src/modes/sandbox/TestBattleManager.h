#pragma once

#include <memory>
#include <vector>

#include "battle/BattleInfo.h"
#include "platform/ui/Ui.h"

struct ArenaBattleInfo;

// A developer tool to test battles between two lineups without a server. It creates both sides from the tables, for a
// single arena battle or for three battles between troops. The game doesn't use its scenes.
class TestBattleManager : public Component {
public:
    int lordId = 1;  // id of the lord on both sides
    std::vector<int> leftFighterTypeList{121, 122, 123, 125};
    std::vector<int> rightFighterTypeList{131, 133, 135, 141};
    int leftLordBeastId = 11, rightLordBeastId = 21;
    int allDefalutLv = 30;
    int initMana = 3, initManaIncrease = 8;
    bool FriendBattle = false;  // three fights between troops instead of one
    int idSeq = 0;

private:
    void OnCreate() override;
    void OnStart() override;

    std::shared_ptr<ArenaBattleInfo> MakeBattle();
    FighterAttributeList MakeFighterList(const std::vector<int>& heroes, int beastId);
};

// Parameters of the battle, to be set by the developer.
class Test : public Component {
public:
    TextInput* userLordID = nullptr;
    TextInput* userFighterIDList = nullptr;
    TextInput* stageIDList = nullptr;
    Label* userNick = nullptr;
};
