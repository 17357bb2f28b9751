/*
 * Keeps the lord's panel in step with one bound Lord. Init subscribes to the lord's four handler
 * lists and UnbindLord removes the same four; in between, the handlers redraw icons, rings and
 * skill anchors from the lord's state. A click goes the other way: OnTransform only passes the
 * command to the lord, and the icons change when his handlers report back. The template at the end
 * builds the widgets and fills in the pointers, which OnCreate already dereferences.
 */
#include "battle/lord/LordUI.h"

#include "battle/FighterBattleAttribute.h"
#include "battle/fighter/FighterView.h"
#include "battle/lord/Lord.h"
#include "battle/ui/HPBar.h"
#include "battle/ui/Medal.h"
#include "config/ConfigManager.h"
#include "config/lords/BeastConfig.h"
#include "platform/ui/HarmlessArea.h"
#include "platform/ui/Layout.h"

// These listeners belong to the panel and not to a lord, so they can fire while no lord is bound.
// OnSkillLock and OnReallyDead therefore test _lord themselves.
void LordUI::OnCreate() {
    EventManager::AddEventListener(CustomEventType::Fighter_reallyDead, {this, &LordUI::OnReallyDead});
    EventManager::AddEventListener(CustomEventType::Skill_Lock, {this, &LordUI::OnSkillLock});
    OnClick(transformBtn->gameObject, {this, &LordUI::OnTransform});
    for (const Component* hidden : {static_cast<Component*>(deadIcon), static_cast<Component*>(startTransformEffect)})
        hidden->gameObject->SetActive(false);
    // The flash hides itself when it has played; OnInTransformChange activates it again before
    // each restart.
    startTransformEffect->onFinished.Add({this, [this] { startTransformEffect->gameObject->SetActive(false); }});
    ShowSkills(false);
    gameObject->SetActive(false);  // hidden until the lord is created
}

void LordUI::Init(Lord* bindLord) {
    const int typeId = bindLord->attribute->typeID;
    // Types 2 and 5 share one portrait and the others use the first. Both icons get the same name,
    // so the dead lord shows the same portrait, only tinted grey by the template.
    lordIcon->name = deadIcon->name = typeId == 2 || typeId == 5 ? "lordIcon_2" : "lordIcon_1";
    if (const auto* record = dynamic_cast<const LordBattleAttribute*>(bindLord->attribute.get())) {
        const BeastConfig* beast = ConfigManager::beastConfig.GetConfigByID(record->curBeastTypeId);
        // The button shows the beast that the lord would become, so it shares the picture of
        // godIcon: type 3 gives "beast3". Without a beast both names stay as they were.
        if (beast) godIcon->name = transformBtn->name = "beast" + std::to_string(beast->type);
    }
    _lord = bindLord;
    // A lock from an earlier battle must not carry over, because nothing else clears
    // blockUsrInput.
    blockUsrInput = isShowSkill = false;
    ShowSkills(false);
    for (Tween* tween : skillUITween) tween->Reset();
    gameObject->SetActive(true);
    deadIcon->gameObject->SetActive(false);
    _lord->view->SetUiHpBar(hpBar);
    _lord->onCanTransformChange.Add({this, &LordUI::OnCanTransformChange});
    _lord->onInTransformChange.Add({this, &LordUI::OnInTransformChange});
    // Binding calls OnCdChange at once, which may go on to IconShowUpdateDisplay, so _lord has to
    // be set before this point.
    _lord->BindTransformCdChangeAction({this, &LordUI::OnCdChange});
    _lord->BindTransformDurationChangeAction({this, &LordUI::OnDurationChange});
    // Needed although the handlers have just run: OnCdChange skips the icons while a cooldown is
    // still counting.
    IconShowUpdateDisplay();
}

// Clears _lord first, so that the panel counts as unbound even if the lord's object is already
// gone. The removed pairs of object and method must match those added in Init.
void LordUI::UnbindLord() {
    Lord* lord = std::exchange(_lord, nullptr);
    if (!Exists(lord)) return;
    lord->onCanTransformChange.Remove({this, &LordUI::OnCanTransformChange});
    lord->onInTransformChange.Remove({this, &LordUI::OnInTransformChange});
    lord->UnBindTransformCdChangeAction({this, &LordUI::OnCdChange});
    lord->UnBindTransformDurationChangeAction({this, &LordUI::OnDurationChange});
}

// Shows either the transformation button, the lord's portrait or his beast.
void LordUI::IconShowUpdateDisplay() {
    // Exactly one of button, portrait and beast icon is active after this. With 3 seconds of
    // cooldown left the portrait is shown, and at 0 the button takes its place, provided that
    // input isn't blocked and the lord can transform.
    const bool isTransformed = _lord->isInTransform(),
               canTransformNow = !blockUsrInput && _lord->canTransform() && !_lord->IsInTransformCd();
    transformBtn->gameObject->SetActive(!isTransformed && canTransformNow);
    lordIcon->gameObject->SetActive(!isTransformed && !canTransformNow);
    cdBar->gameObject->SetActive(!isTransformed);
    godIcon->gameObject->SetActive(isTransformed);
    inTransformEffect->SetActive(isTransformed);
    transDurationBar->gameObject->SetActive(isTransformed);
}

// Opens the skill anchors at the start of a transformation and closes them at its end, with a
// flash both times. Since isShowSkill is cleared only in Init, the early return applies until the
// lord's first transformation: there is nothing to animate away yet.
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
        // Drops the OnTweenEnd of an earlier closing. Otherwise the next opening would end by
        // hiding the skills it has just shown.
        tween->onFinished.Clear();
        value ? tween->PlayForward() : tween->PlayBackward();
    }
    // One tween is enough to report the end, since OnTweenEnd hides both anchors. They must stay
    // active until then, or the closing animation couldn't be seen.
    if (!value) skillUITween.front()->onFinished.Add({this, &LordUI::OnTweenEnd});
    startTransformEffect->gameObject->SetActive(true);
    startTransformEffect->Restart();
}

void LordUI::ShowSkills(bool value) {
    bigSkillUIPos->SetActive(value);
    smallSkillUIPos->SetActive(value);
}

void LordUI::OnCdChange(float remainingSeconds, float total) {
    // Fills up while the cooldown runs down: with 5 of 20 seconds left the ring stands at 15 of
    // 20.
    cdBar->Set(total - remainingSeconds, total);
    if (remainingSeconds <= 0) IconShowUpdateDisplay();
}

void LordUI::OnDurationChange(float remainingSeconds, float total) {
    // Runs the opposite way to the cooldown ring and empties: 4 of 10 seconds left show as 4 of
    // 10.
    transDurationBar->Set(remainingSeconds, total);
}

// Lasts until the next Init. It swaps the button for the portrait but leaves a running
// transformation alone.
void LordUI::OnSkillLock() {
    blockUsrInput = true;
    if (_lord) IconShowUpdateDisplay();
}

void LordUI::OnTransform() {
    if (_lord && !blockUsrInput) _lord->OnTransformCommand();
}

void LordUI::OnReallyDead(BaseEventBody& info) {
    if (!_lord || info.dispather() != _lord) return;
    // Unbinding comes first, so that later changes of this lord can't switch the icons back on or
    // reach IconShowUpdateDisplay, which needs _lord.
    UnbindLord();
    deadIcon->gameObject->SetActive(true);
    for (const Sprite* hiddenIcon : {transformBtn, lordIcon, godIcon}) hiddenIcon->gameObject->SetActive(false);
}

static const Template<LordUI> lordUI("Prefabs/UI/LordUI", [](LordUI& view, Layout& ui) {
    constexpr float PortraitSize = 104, RingSize = 128;
    ui.Size(370, 160);
    // Both rings lie in the same stack around the portrait, with a margin of (128 - 104) / 2 = 12.
    // IconShowUpdateDisplay shows one at a time.
    const auto addRing = [&](Color color) {
        auto* newRing = ui.Add<TimeRing>(RingSize, RingSize);
        newRing->color = color;
        return newRing;
    };
    ui.At(-118, -8, [&] {
        ui.Stack(RingSize, RingSize, [&] {
            Glow* transformGlow = ui.Glow(ui.Here(), true);
            transformGlow->enabled = true;
            transformGlow->glowWidth = 46;
            auto* glowTween = transformGlow->gameObject->Add<TweenScale>();
            glowTween->from = glm::vec3(0.7f);
            glowTween->to = glm::vec3(1.25f);
            glowTween->ease = Tween::Ease::Arc;
            glowTween->seconds = 0.7f;
            // The tween sits on the glow's own object, so activating the tween's object also shows
            // the glow.
            view.startTransformEffect = glowTween;
            view.cdBar = addRing(Color::Bytes(150, 150, 150));
            view.transDurationBar = addRing(Color::Bytes(240, 154, 62));
            view.lordIcon = ui.Add<Medal>(PortraitSize, PortraitSize);
            view.deadIcon = ui.Add<Medal>(PortraitSize, PortraitSize);
            view.deadIcon->color = Color::Bytes(110, 106, 104);
            ui.InFrontOf(view.deadIcon->gameObject, 0, 0, [&] {
                ui.Path({{-42, 32}, {0, 2}, {44, -30}}, 18, Ink::Black)->stroke.wetFraction = 0.5f;
            });
            view.godIcon = ui.Add<Medal>(PortraitSize, PortraitSize);
            view.inTransformEffect = ui.Add<Widget>(RingSize, RingSize)->gameObject;
            ui.Glow(view.inTransformEffect, true)->enabled = true;
            view.transformBtn = ui.Add<Medal>(PortraitSize + 8, PortraitSize + 8);
            ui.Name("transformBtn");
            ClickListener::Of(view.transformBtn->gameObject)->isButton = true;
            view.transformBtn->gameObject->Add<HarmlessArea>();
            ui.Glow(view.transformBtn->gameObject, true)->enabled = true;
            ui.InFrontOf(view.transformBtn->gameObject, 0, -52,
                         [&] { ui.Background(Skin::Note, {.padding = 6}, [&] { ui.Text("化身", 18, Ink::Light); }); });
        });
    });
    // The skill buttons are children of these anchors and grow with them. Playing backward shrinks
    // an anchor to 0.01 before OnTweenEnd hides it.
    const auto addSkillAnchor = [&](float x, float scale) {
        GameObject* anchor = ui.At(x, 28, [] {});
        auto* buttonTween = anchor->Add<TweenScale>();
        buttonTween->from = glm::vec3(0.01f);
        buttonTween->to = glm::vec3(scale);
        buttonTween->ease = Tween::Ease::Overshoot;
        anchor->localScale = buttonTween->from;
        view.skillUITween.push_back(buttonTween);
        return anchor;
    };
    view.bigSkillUIPos = addSkillAnchor(8, 1);
    view.smallSkillUIPos = addSkillAnchor(118, 0.9f);
    ui.At(62, -43, [&] {
        ui.Stack(218, 18, [&] {
            ui.Sprite(218, 18, Skin::Note);
            view.hpBar = ui.Here()->Add<HPBar>();
            view.hpBar->bar = ui.Bar(210, 11, Color::Bytes(66, 158, 128));
        });
    });
});
