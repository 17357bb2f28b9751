#include "battle/ui/FighterUI.h"

#include "app/GameFactory.h"
#include "platform/scene/Time.h"
#include "platform/ui/FloatingText.h"
#include "platform/ui/Follower.h"

void FighterUI::Init(GameObject* target) {
    if (uiFollow) uiFollow->Follow(target);
}

void FighterUI::ShowHurt(int curHp, int maxHp, int hurtNum, bool isCrit, bool isDodge) {
    if (isDodge) {
        ShowBuffType(BuffTextType::Dodge);
        return;
    }
    ShowAgain();
    if (FloatingText* texts = isCrit ? hurtCrit : hudHurt) texts->Add("-" + std::to_string(hurtNum));
    UpdateHpBar(static_cast<float>(curHp), static_cast<float>(maxHp));
}

void FighterUI::ShowHeal(int curHp, int maxHp, int healNum, bool) {
    ShowAgain();
    if (hudHeal) hudHeal->Add("+" + std::to_string(healNum));
    UpdateHpBar(static_cast<float>(curHp), static_cast<float>(maxHp));
}

void FighterUI::ShowBuffType(BuffTextType type) {
    ShowAgain();
    if (buffSprite) buffSprite->Add(std::string(1, static_cast<char>(type)));
}

void FighterUI::UpdateHpBar(float, float) {}

void FighterUI::Clear() {
    Destroy(gameObject);
}

void FighterUI::ShowAgain() {
    timeToDisapear = 0;
    isUIShow = true;
    if (hudUIObj) hudUIObj->SetActive(true);
}

void FighterUI::OnFrame() {
    if (!isUIShow) return;
    if (timeToDisapear >= disapearTime) {
        isUIShow = false;
        if (hudUIObj) hudUIObj->SetActive(false);
    }
    timeToDisapear += Time::Delta();
}

FighterUI* GameFactory::CreateFighterHUD(GameObject* followTarget, int layer, bool isFriend, bool isLord) {
    auto* hud = CreateUIOBJ<FighterUI>(isFriend ? (isLord ? "FriendLordHUD" : "FriendFighterHUD")
                                                : (isLord ? "EnmeyLordHUD" : "EnemyFighterHUD"));
    if (!hud) return nullptr;
    hud->gameObject->SetLayerOfAll(layer);
    hud->Init(followTarget);
    return hud;
}
