#pragma once
#include <string>
#include <vector>

#include "config/BaseConfigData.h"
#include "platform/base/OrderedMap.h"

enum class FighterAnimaClipType {
    Idle = 0,
    Attack = 1,
    UnderAttack = 2,
    Run = 3,
    Dead = 4,
    FlyDead = 5,
    NormalSkill1 = 6,
    NormalSkill2 = 7,
    SpecialSkill = 8,
    Win = 9,
    Stun = 10,
    Display = 11,
    NpcIdle = 12,
};

struct ClipInfo {
    std::string clipName;
    int startFrame = 0;
    int endFrame = 0;
    bool isLoop = false;
};

struct FighterAnimaInfo {
    int id = 0;
    std::vector<ClipInfo> animaInfoList;
};

// The frame ranges of a model's animation clips. The built-in models don't need them, so the table is loaded on first
// use.
class ModleAnimaInfoDataBase : public BaseConfigData {
public:
    using BaseConfigData::BaseConfigData;

    FighterAnimaInfo GetInfoById(int id);

private:
    void OnClearData() override { m_infosByModel.Clear(); }
    void AddNewConfig(const Row& row) override;

    OrderedMap<int, FighterAnimaInfo> m_infosByModel;
};
