#include "battle/ui/FighterUI.h"

#include "app/GameFactory.h"
#include "battle/flow/BattleManager.h"
#include "battle/ui/MotionProgressBar.h"
#include "platform/field/Body.h"
#include "platform/scene/Time.h"
#include "platform/ui/FloatingText.h"
#include "platform/ui/Follower.h"
#include "platform/ui/Layout.h"

namespace {

constexpr Color Damage = Color::Bytes(190, 40, 34), Gained = Color::Bytes(38, 128, 98),
                Strange = Color::Bytes(84, 60, 122), Better = Ink::Jade, Worse = Color::Bytes(120, 50, 60);

// Words in coloured stamps, which are drawn in place of single characters of the floating texts.
const FloatingText::Words CritWords = {{'a', {"暴", Ink::Gold}}};

const FloatingText::Words& BuffWords() {
    static const FloatingText::Words words = [] {
        FloatingText::Words all;
        const auto word = [&](BuffTextType type, const char* text, Color color) {
            all[static_cast<char>(type)] = {text, color};
        };
        word(BuffTextType::CritIncrese, "暴升", Better);
        word(BuffTextType::PowerIncrese, "攻升", Better);
        word(BuffTextType::DefenceIncrese, "防升", Better);
        word(BuffTextType::SpeedIncrese, "加速", Better);
        word(BuffTextType::Immune, "免疫", Ink::Gold);
        word(BuffTextType::Dodge, "闪避", Ink::Indigo);
        word(BuffTextType::Summon, "召唤", Ink::Indigo);
        word(BuffTextType::Silence, "沉默", Strange);
        word(BuffTextType::DefenceDecrese, "防降", Worse);
        word(BuffTextType::PowerDecrese, "攻降", Worse);
        word(BuffTextType::Prison, "禁锢", Strange);
        word(BuffTextType::SlowDown, "减速", Strange);
        word(BuffTextType::Stun, "晕眩", Strange);
        word(BuffTextType::AbsorbDamage, "吸收", Ink::Gold);
        return all;
    }();
    return words;
}

void Build(FighterUI& hud, Layout& ui, bool isFriend, bool isLord) {
    ui.Size(1, 1);
    hud.uiFollow = hud.gameObject->Add<Follower>();
    hud.hpObj = ui.At(0, 11, [&] {
        hud.hpBar = ui.Add<MotionProgressBar>(isLord ? 98.0f : 74.0f, 12.0f);
        hud.hpBar->color = isFriend ? Color::Bytes(66, 158, 128) : Color::Bytes(206, 62, 52);
        hud.hpBar->isLord = isLord;
    });
    hud.hpFollow = hud.hpObj->Add<Follower>();
    hud.hpFollow->screenOffset = hud.hpObj->localPosition;
    hud.hudUIObj = ui.At(0, 36, [&] {
        // Damage is shown above the head, healing on the side of the fighter's back, and status texts on the side of
        // his face.
        const float back = isFriend ? -1 : 1;
        const auto text = [&](float x, float y, Color color) {
            FloatingText* floating = nullptr;
            ui.At(x, y, [&] { floating = ui.Add<FloatingText>(1, 1); });
            floating->gameObject->localScale = glm::vec3(1.4f);
            floating->color = color;
            floating->rise = 44;
            return floating;
        };
        hud.hudHurt = hud.hurtCrit = text(0, 0, Damage);
        hud.hurtCrit->words = &CritWords;
        hud.hudHeal = text(back * 58, -14, Gained);
        hud.buffSprite = text(back * -58, -18, Ink::Paper);
        hud.buffSprite->words = &BuffWords();
        hud.buffSprite->fontSize = 15;
        hud.buffSprite->rise = 16;
    });
}

const Template<FighterUI> friendFighter("Prefabs/UI/FriendFighterHUD",
                                        [](FighterUI& hud, Layout& ui) { Build(hud, ui, true, false); });
const Template<FighterUI> friendLord("Prefabs/UI/FriendLordHUD",
                                     [](FighterUI& hud, Layout& ui) { Build(hud, ui, true, true); });
const Template<FighterUI> enemyFighter("Prefabs/UI/EnemyFighterHUD",
                                       [](FighterUI& hud, Layout& ui) { Build(hud, ui, false, false); });
const Template<FighterUI> enemyLord("Prefabs/UI/EnmeyLordHUD",
                                    [](FighterUI& hud, Layout& ui) { Build(hud, ui, false, true); });

}  // namespace

FighterUI* GameFactory::CreateFighterHUD(GameObject* followTarget, int layer, bool isFriend, bool isLord) {
    auto* hud = CreateUIOBJ<FighterUI>(isFriend ? (isLord ? "FriendLordHUD" : "FriendFighterHUD")
                                                : (isLord ? "EnmeyLordHUD" : "EnemyFighterHUD"));
    hud->gameObject->SetLayerOfAll(layer);
    hud->Init(followTarget);
    return hud;
}

void FighterUI::Init(GameObject* target) {
    isUIShow = false;
    hudUIObj->SetActive(false);
    const Body* body = Body::Of(target);
    uiFollow->Follow(body ? body->textPoint : target);
    hpFollow->Follow(body ? body->headPoint : target);
}

void FighterUI::UpdatePosition() {
    uiFollow->OnAnimate();
    hpFollow->OnAnimate();
}

void FighterUI::ShowHurt(int curHp, int maxHp, int hurtNum, bool isCrit, bool isDodge) {
    if (isDodge) {
        ShowBuffType(BuffTextType::Dodge);
        return;
    }
    ShowAgain();
    const std::string text = "-" + std::to_string(hurtNum);
    if (isCrit)
        hurtCrit->Add("a" + text, hurtCrit->color, 0, CritSize);
    else
        hudHurt->Add(text, hudHurt->color, 0, NormalSize);
    UpdateHpBar(static_cast<float>(curHp), static_cast<float>(maxHp));
}

void FighterUI::ShowHeal(int curHp, int maxHp, int healNum, bool /*isCrit*/) {
    ShowAgain();
    hudHeal->Add("+" + std::to_string(healNum), hudHeal->color, 0, NormalSize);
    UpdateHpBar(static_cast<float>(curHp), static_cast<float>(maxHp));
}

void FighterUI::ShowBuffType(BuffTextType type) {
    ShowAgain();
    buffSprite->Add(std::string(1, static_cast<char>(type)));
}

void FighterUI::UpdateHpBar(float cur, float max) {
    hpBar->UpdateProgress(cur, max);
}

void FighterUI::Clear() {
    Destroy(gameObject);
}

void FighterUI::ShowAgain() {
    timeToDisapear = 0;
    isUIShow = true;
    hudUIObj->SetActive(true);
    // Texts disappear sooner at higher battle speeds, so that the numbers of several hits don't overlap.
    const BattleManager* battle = BattleManager::instance();
    const float seconds = battle ? std::min(1.0f, 1.5f / battle->GameSpeed()) : 1;
    for (FloatingText* text : {hudHurt, hudHeal, hurtCrit, buffSprite}) text->seconds = seconds;
}

void FighterUI::OnFrame() {
    if (!isUIShow) return;
    if (timeToDisapear < disapearTime) {
        timeToDisapear += Time::Delta();
        return;
    }
    isUIShow = false;
    hudUIObj->SetActive(false);
}
