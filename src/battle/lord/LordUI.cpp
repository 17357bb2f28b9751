#include "battle/lord/LordUI.h"

#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/FighterView.h"
#include "battle/lord/Lord.h"
#include "battle/ui/HPBar.h"
#include "battle/ui/Medal.h"
#include "config/ConfigManager.h"
#include "config/lords/BeastConfig.h"
#include "platform/ui/Layout.h"

void LordUI::OnCreate() {
    EventManager::AddEventListener(CustomEventType::Fighter_reallyDead, {this, &LordUI::OnReallyDead});
    EventManager::AddEventListener(CustomEventType::Skill_Lock, {this, &LordUI::OnSkillLock});
    OnClick(transformBtn->gameObject, {this, &LordUI::OnTransform});
    for (const Component* hidden : {static_cast<Component*>(deadIcon), static_cast<Component*>(startTransformEffect)})
        hidden->gameObject->SetActive(false);
    startTransformEffect->onFinished.Add({this, [this] { startTransformEffect->gameObject->SetActive(false); }});
    ShowSkills(false);
    gameObject->SetActive(false);  // hidden until the lord is created
}

void LordUI::Init(Lord* bindLord) {
    const int typeId = bindLord->attribute->typeID;
    lordIcon->name = deadIcon->name = typeId == 2 || typeId == 5 ? "lordIcon_2" : "lordIcon_1";
    if (const auto* record = dynamic_cast<const LordBattleAttribute*>(bindLord->attribute.get())) {
        const BeastConfig* beast = ConfigManager::beastConfig.GetConfigByID(record->curBeastTypeId);
        if (beast) godIcon->name = transformBtn->name = "beast" + std::to_string(beast->type);
    }
    _lord = bindLord;
    blockUsrInput = isShowSkill = false;
    ShowSkills(false);
    for (Tween* tween : skillUITween) tween->Reset();
    gameObject->SetActive(true);
    deadIcon->gameObject->SetActive(false);
    _lord->view->SetUiHpBar(hpBar);
    _lord->onCanTransformChange.Add({this, &LordUI::OnCanTransformChange});
    _lord->onInTransformChange.Add({this, &LordUI::OnInTransformChange});
    _lord->BindTransformCdChangeAction({this, &LordUI::OnCdChange});
    _lord->BindTransformDurationChangeAction({this, &LordUI::OnDurationChange});
    IconShowUpdateDisplay();
}

void LordUI::Release() {
    Lord* lord = std::exchange(_lord, nullptr);
    if (!Exists(lord)) return;
    lord->onCanTransformChange.Remove({this, &LordUI::OnCanTransformChange});
    lord->onInTransformChange.Remove({this, &LordUI::OnInTransformChange});
    lord->UnBindTransformCdChangeAction({this, &LordUI::OnCdChange});
    lord->UnBindTransformDurationChangeAction({this, &LordUI::OnDurationChange});
}

// Shows either the transformation button, the lord's portrait or his beast. Isn't called when the cooldown ends, so the
// button only appears at the next change of the lord's state.
void LordUI::IconShowUpdateDisplay() {
    const bool isGod = _lord->isInTransform(),
               isReady = !blockUsrInput && _lord->canTransform() && !_lord->IsInTransformCd();
    transformBtn->gameObject->SetActive(!isGod && isReady);
    lordIcon->gameObject->SetActive(!isGod && !isReady);
    cdBar->gameObject->SetActive(!isGod);
    godIcon->gameObject->SetActive(isGod);
    inTransformEffect->SetActive(isGod);
    transDurationBar->gameObject->SetActive(isGod);
}

void LordUI::OnInTransformChange(bool value) {
    IconShowUpdateDisplay();
    if (!value && !isShowSkill) {
        ShowSkills(false);
        return;
    }
    if (value) {
        isShowSkill = true;
        ShowSkills(true);
    }
    for (Tween* tween : skillUITween) {
        tween->onFinished.Clear();
        value ? tween->Forward() : tween->Back();
    }
    if (!value) skillUITween.front()->onFinished.Add({this, &LordUI::OnTweenEnd});
    startTransformEffect->gameObject->SetActive(true);
    startTransformEffect->Restart();
}

void LordUI::ShowSkills(bool value) {
    bigSkillUIPos->SetActive(value);
    smallSkillUIPos->SetActive(value);
}

void LordUI::OnCdChange(float left, float total) {
    cdBar->Set(total - left, total);
}

void LordUI::OnDurationChange(float left, float total) {
    transDurationBar->Set(left, total);
}

void LordUI::OnSkillLock(BaseEventBody&) {
    blockUsrInput = true;
    if (_lord) IconShowUpdateDisplay();
}

void LordUI::OnTransform(GameObject*) {
    if (_lord && !blockUsrInput) _lord->OnTransformCommand();
}

void LordUI::OnReallyDead(BaseEventBody& info) {
    if (!_lord || info.dispather() != _lord) return;
    Release();
    deadIcon->gameObject->SetActive(true);
    for (const Sprite* gone : {transformBtn, lordIcon, godIcon}) gone->gameObject->SetActive(false);
}

static const Template<LordUI> lordUI("Prefabs/UI/LordUI", [](LordUI& view, Layout& ui) {
    constexpr float Face = 104, Ring = 128;
    ui.Size(370, 160);
    const auto ring = [&](Color color) {
        auto* made = ui.Add<TimeRing>(Ring, Ring);
        made->color = color;
        return made;
    };
    ui.At(-118, -8, [&] {
        ui.Stack(Ring, Ring, [&] {
            Glow* burst = ui.Glow(ui.Here(), true);
            burst->enabled = true;
            burst->reach = 46;
            auto* growing = burst->gameObject->Add<TweenScale>();
            growing->from = glm::vec3(0.7f);
            growing->to = glm::vec3(1.25f);
            growing->ease = Tween::Ease::Arc;
            growing->seconds = 0.7f;
            view.startTransformEffect = growing;
            view.cdBar = ring(Color::Bytes(150, 150, 150));
            view.transDurationBar = ring(Color::Bytes(240, 154, 62));
            view.lordIcon = ui.Add<Medal>(Face, Face);
            view.deadIcon = ui.Add<Medal>(Face, Face);
            view.deadIcon->color = Color::Bytes(110, 106, 104);
            ui.On(view.deadIcon->gameObject, 0, 0, [&] {
                ui.Path({{-42, 32}, {0, 2}, {44, -30}}, 18, Ink::Black)->stroke.wet = 0.5f;
            });
            view.godIcon = ui.Add<Medal>(Face, Face);
            view.inTransformEffect = ui.Add<Widget>(Ring, Ring)->gameObject;
            ui.Glow(view.inTransformEffect, true)->enabled = true;
            view.transformBtn = ui.Add<Medal>(Face + 8, Face + 8);
            ui.Name("transformBtn");
            ClickListener::Of(view.transformBtn->gameObject)->looksPressed = true;
            ui.Glow(view.transformBtn->gameObject, true)->enabled = true;
            ui.On(view.transformBtn->gameObject, 0, -52,
                  [&] { ui.Ground(Skin::Note, {.padding = 6}, [&] { ui.Text("化身", 18, Ink::Light); }); });
        });
    });
    const auto place = [&](float x, float scale) {
        GameObject* anchor = ui.At(x, 28, [] {});
        auto* growing = anchor->Add<TweenScale>();
        growing->from = glm::vec3(0.01f);
        growing->to = glm::vec3(scale);
        growing->ease = Tween::Ease::Overshoot;
        anchor->localScale = growing->from;
        view.skillUITween.push_back(growing);
        return anchor;
    };
    view.bigSkillUIPos = place(8, 1);
    view.smallSkillUIPos = place(118, 0.9f);
    ui.At(62, -43, [&] {
        ui.Stack(218, 18, [&] {
            ui.Sprite(218, 18, Skin::Note);
            view.hpBar = ui.Here()->Add<HPBar>();
            view.hpBar->bar = ui.Bar(210, 11, Color::Bytes(66, 158, 128));
        });
    });
});
