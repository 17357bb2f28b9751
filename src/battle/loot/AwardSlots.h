#pragma once
#include <memory>

#include "platform/scene/Component.h"

class AnimaExpBar;
class Carving;
class FighterBriefItem;
class FighterInfo;
class Label;
class LordInfo;
struct FighterAwardInfo;
struct FighterBattleAttribute;

// Somebody who won a battle, on its result screen: he cheers, and what he learned grows. It is in the player's state
// already. Where nobody learns he just stands there.
class AwardSlot : public Component {
public:
    void Show() { gameObject->SetActive(true); }
    void Hide() { gameObject->SetActive(false); }

    // By the template
    GameObject* growth = nullptr;  // all that tells of his experience
    AnimaExpBar* expBar = nullptr;
    Label* lvLb = nullptr;
    Label* expLb = nullptr;
    GameObject* levelUpObj = nullptr;
    GameObject* cheering = nullptr;

protected:
    void ShowGrowth(const FighterAwardInfo& award, int oldMax, int newMax);

private:
    void OnAnimate() override;
    void ShowLevel(int level, bool isNew);
};

class LordAwardSlot : public AwardSlot {
public:
    void GetAward(const LordInfo& lord, const FighterAwardInfo& award);
    void Stand(const FighterBattleAttribute& lord);

    Carving* icon = nullptr;
};

class FighterAwardSlot : public AwardSlot {
public:
    void GetAward(const std::shared_ptr<FighterInfo>& hero, const FighterAwardInfo& award);
    void Stand(const FighterBattleAttribute& hero);

    FighterBriefItem* icon = nullptr;
};
