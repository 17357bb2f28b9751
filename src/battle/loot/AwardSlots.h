#pragma once
#include <memory>

#include "platform/scene/Component.h"

class AnimaExpBar;
class PieceWidget;
class FighterBriefItem;
class FighterInfo;
class Label;
class LevelExpDataBase;
class LordInfo;
struct FighterAwardInfo;
struct FighterBattleAttribute;

// One of the winners on the result screen, with his gained experience, which is already part of the player's state. In
// modes without experience only his portrait is shown.
class AwardSlot : public Component {
public:
    void Show() { gameObject->SetActive(true); }
    void Hide() { gameObject->SetActive(false); }

    // Set by the widget template.
    GameObject* experienceObj = nullptr;
    AnimaExpBar* expBar = nullptr;
    Label* lvLb = nullptr;
    Label* expLb = nullptr;
    GameObject* levelUpObj = nullptr;
    GameObject* bouncingPortrait = nullptr;

protected:
    void ShowExperienceGain(const FighterAwardInfo& award, const LevelExpDataBase& table);

private:
    void OnAnimate() override;
    void ShowLevel(int level, bool isNew);
};

class LordAwardSlot : public AwardSlot {
public:
    void GetAward(const LordInfo& lord, const FighterAwardInfo& award);
    void ShowPortraitOnly(const FighterBattleAttribute& lord);

    PieceWidget* icon = nullptr;
};

class FighterAwardSlot : public AwardSlot {
public:
    void GetAward(const std::shared_ptr<FighterInfo>& hero, const FighterAwardInfo& award);
    void ShowPortraitOnly(const FighterBattleAttribute& hero);

    FighterBriefItem* icon = nullptr;
};
