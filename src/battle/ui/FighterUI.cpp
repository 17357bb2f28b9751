/*
 * Shows a fighter's health bar and the texts that float up beside him for damage, healing and
 * status changes. Build creates the widgets for four templates, which differ in side and rank, and
 * CreateFighterHUD picks one and attaches it to a fighter. The bar and the texts have separate
 * followers and separate rules for visibility: OnAnimate fades the bar, while OnFrame hides the
 * texts some time after the last one was added.
 */
#include "battle/ui/FighterUI.h"

#include <algorithm>

#include "app/GameFactory.h"
#include "battle/ui/MotionProgressBar.h"
#include "platform/field/Body.h"
#include "platform/scene/Time.h"
#include "platform/ui/ClearAreas.h"
#include "platform/ui/FloatingText.h"
#include "platform/ui/Follower.h"
#include "platform/ui/Layout.h"

namespace {

constexpr Color DamageColor = Color::Bytes(190, 40, 34), HealColor = Color::Bytes(38, 128, 98),
                ControlColor = Color::Bytes(84, 60, 122), BuffColor = Ink::Jade,
                DebuffColor = Color::Bytes(120, 50, 60);

// Words in coloured stamps, which are drawn in place of single characters of the floating texts.
const FloatingText::SealWords CritWords = {{'a', {"暴", Ink::Gold}}};

const FloatingText::SealWords& BuffWords() {
    // Built at the first call and kept until the program ends, so each interface can store a
    // pointer to the same table.
    static const FloatingText::SealWords words = [] {
        FloatingText::SealWords stampedWords;
        const auto addWord = [&](BuffTextType type, const char* text, Color color) {
            // The enum value itself is the character that stands for the word, so it must fit into
            // a char and be unique in this table. A new BuffTextType needs an entry here to get
            // its stamp.
            stampedWords[static_cast<char>(type)] = {text, color};
        };
        addWord(BuffTextType::CritIncrese, "暴升", BuffColor);
        addWord(BuffTextType::PowerIncrese, "攻升", BuffColor);
        addWord(BuffTextType::DefenceIncrese, "防升", BuffColor);
        addWord(BuffTextType::SpeedIncrese, "加速", BuffColor);
        addWord(BuffTextType::Immune, "免疫", Ink::Gold);
        addWord(BuffTextType::Dodge, "闪避", Ink::Indigo);
        addWord(BuffTextType::Summon, "召唤", Ink::Indigo);
        addWord(BuffTextType::Silence, "沉默", ControlColor);
        addWord(BuffTextType::DefenceDecrese, "防降", DebuffColor);
        addWord(BuffTextType::PowerDecrese, "攻降", DebuffColor);
        addWord(BuffTextType::Prison, "禁锢", ControlColor);
        addWord(BuffTextType::SlowDown, "减速", ControlColor);
        addWord(BuffTextType::Stun, "晕眩", ControlColor);
        addWord(BuffTextType::AbsorbDamage, "吸收", Ink::Gold);
        return stampedWords;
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
    hud.hpFollower = hud.hpObj->Add<Follower>();
    // Hands the position from the layout, 11 from the origin, to the follower as its offset from
    // the followed point.
    hud.hpFollower->screenOffset = hud.hpObj->localPosition;
    hud.hudUIObj = ui.At(0, 36, [&] {
        // Damage is shown above the head, healing on the side of the fighter's back, and status texts on the side of
        // his face.
        const float backDirection = isFriend ? -1 : 1;
        const auto addFloatingText = [&](float x, float y, Color color) {
            FloatingText* floatingText = nullptr;
            ui.At(x, y, [&] { floatingText = ui.Add<FloatingText>(1, 1); });
            floatingText->gameObject->localScale = glm::vec3(1.4f);
            floatingText->color = color;
            floatingText->riseHeight = 44;
            return floatingText;
        };
        // Both pointers share one widget, so normal and critical damage rise from the same place
        // in the same colour.
        hud.hudHurt = hud.hurtCrit = addFloatingText(0, 0, DamageColor);
        // The tables have to stay separate: 'a' is 97, which is also the value of CritIncrese.
        // Here it becomes the stamp for a critical hit, in BuffWords the one for a raised chance.
        // Normal damage contains no letter and is not affected.
        hud.hurtCrit->sealWordsByCharacter = &CritWords;
        // For a friend, healing appears at x = -58 and status texts at 58; for an enemy the two
        // are swapped.
        hud.hudHeal = addFloatingText(backDirection * 58, -14, HealColor);
        hud.buffSprite = addFloatingText(backDirection * -58, -18, Ink::Paper);
        hud.buffSprite->sealWordsByCharacter = &BuffWords();
        hud.buffSprite->fontSize = 18;
        // Replaces the 44 set by addFloatingText: status words rise less than numbers.
        hud.buffSprite->riseHeight = 16;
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
    // These names must equal the last part of the template paths above, letter for letter.
    auto* hud = CreateUIOBJ<FighterUI>(isFriend ? (isLord ? "FriendLordHUD" : "FriendFighterHUD")
                                                : (isLord ? "EnmeyLordHUD" : "EnemyFighterHUD"));
    hud->gameObject->SetLayerRecursively(layer);
    hud->Init(followTarget);
    return hud;
}

void FighterUI::Init(GameObject* target) {
    isUIShow = false;
    hudUIObj->SetActive(false);
    // A target without a Body has no special points for texts and bar, so both follow the target
    // itself.
    const Body* body = Body::Of(target);
    uiFollow->Follow(body ? body->floatingTextPoint : target);
    hpFollower->Follow(body ? body->healthBarPoint : target);
}

void FighterUI::UpdatePosition() {
    // Calling the followers directly updates both positions at once, without waiting for their
    // next turn.
    uiFollow->OnAnimate();
    hpFollower->OnAnimate();
}

void FighterUI::ShowHurt(int curHp, int maxHp, int hurtNum, bool isCrit, bool isDodge) {
    // A dodge shows just its word. It returns before the bar is updated, so curHp and hurtNum have
    // no effect.
    if (isDodge) {
        ShowBuffType(BuffTextType::Dodge);
        return;
    }
    ShowFloatingTexts();
    const std::string text = "-" + std::to_string(hurtNum);
    if (isCrit)
        hurtCrit->Add("a" + text, hurtCrit->color, 0, CritSize);
    else
        hudHurt->Add(text, hudHurt->color, 0, NormalSize);
    UpdateHpBar(static_cast<float>(curHp), static_cast<float>(maxHp));
}

void FighterUI::ShowHeal(int curHp, int maxHp, int healNum, bool /*isCrit*/) {
    ShowFloatingTexts();
    hudHeal->Add("+" + std::to_string(healNum), hudHeal->color, 0, NormalSize);
    UpdateHpBar(static_cast<float>(curHp), static_cast<float>(maxHp));
}

void FighterUI::ShowBuffType(BuffTextType type) {
    ShowFloatingTexts();
    const std::string tag(1, static_cast<char>(type));
    // A word that is still visible is not added a second time, so repeated effects do not pile up.
    // The call above has already restarted the timer, so even a repetition keeps the texts active
    // for longer.
    if (std::ranges::count(buffSprite->VisibleTexts(), tag) == 0) buffSprite->Add(tag);
}

void FighterUI::UpdateHpBar(float cur, float max) {
    hpBar->UpdateProgress(cur, max);
}

void FighterUI::OnAnimate() {
    constexpr float FadeOutSeconds = 0.08f, FadeInSeconds = 0.25f, Margin = 5;
    // The bar disappears for a moment while another fighter's face is behind it.
    const bool isVisible =
        isHealthBarShown && !ClearAreas::FindCovered(hpBar->gameObject->Position(), hpBar->size / 2.0f + Margin);
    // Negative while the bar should vanish: a frame of 0.02 seconds takes away 0.25 of the opacity
    // but gives back just 0.08 of it.
    const float change = Time::Delta() / (isVisible ? FadeInSeconds : -FadeOutSeconds);
    hpBar->SetAlpha(std::clamp(hpBar->Alpha() + change, 0.0f, 1.0f));
    // A fully transparent bar is switched off. The bar has a different object from this component,
    // so OnAnimate can go on and switch it on again.
    hpBar->gameObject->SetActive(hpBar->Alpha() > 0);
}

void FighterUI::Clear() {
    // Removes the whole interface, so the pointer from CreateFighterHUD must not be used after
    // this.
    Destroy(gameObject);
}

void FighterUI::ShowFloatingTexts() {
    // Despite its name this counts up, from 0 to disapearTime. Each new text sets it back, so the
    // time is measured from the latest one.
    timeToDisapear = 0;
    isUIShow = true;
    hudUIObj->SetActive(true);
}

void FighterUI::OnFrame() {
    if (!isUIShow) return;
    // The frame that reaches the limit still returns here; the texts are hidden in the following
    // one.
    if (timeToDisapear < disapearTime) {
        timeToDisapear += Time::Delta();
        return;
    }
    isUIShow = false;
    hudUIObj->SetActive(false);
}
