/*
 * Lets a rider and his horse act as one fighter. The animation overrides first call FighterView
 * for the rider and then repeat the change on the horse's animator. GameFactory::CreateLord hangs
 * the horse below horsePos and stores its animator and renderers; this must happen before Init,
 * which seats the rider's model on the horse. The template family at the end builds the models
 * that CreateLord asks for.
 */
#include "battle/lord/LordView.h"

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "battle/lord/HorseView.h"
#include "battle/lord/Lord.h"
#include "config/ConfigManager.h"
#include "config/lords/LordConfig.h"
#include "platform/base/Format.h"
#include "platform/ui/Skin.h"

void LordView::Init(Fighter* owner, FighterUI* ui, GameObject* trans) {
    FighterView::Init(owner, ui, trans);
    // Without a horse the rider's model keeps its place, and the null checks in the other methods
    // let him act alone.
    const auto* horse = horseAnimator ? horseAnimator->gameObject->FindInAncestors<HorseView>() : nullptr;
    if (!horse) {
        EngineUtils::LogError("没有horseView");
        return;
    }
    body.model->SetParent(horse->mountPoint);
    if (auto* piece = horseAnimator->Get<Piece>()) piece->discMaterial = body.piece->discMaterial;
}

void LordView::SetAnimatorTrigger(const std::string& triggerName) {
    FighterView::SetAnimatorTrigger(triggerName);
    if (horseAnimator) horseAnimator->Trigger(triggerName);
}

void LordView::SetAnimatorBool(const std::string& boolName, bool value) {
    FighterView::SetAnimatorBool(boolName, value);
    if (horseAnimator) horseAnimator->Set(boolName, value);
}

void LordView::SetAnimatorInt(const std::string& intName, int value) {
    FighterView::SetAnimatorInt(intName, value);
    if (horseAnimator) horseAnimator->SetIntParameter(intName, value);
}

void LordView::SetAnimaSpeed(float speed) {
    FighterView::SetAnimaSpeed(speed);
    // The horse needs the same base factor as its rider to keep in step: with motionSpeed 1.2, a
    // speed of 0.5 plays it at 0.6.
    if (horseAnimator) horseAnimator->speed = motionSpeed * speed;
}

void LordView::AnimaIgnoreTime(bool value) {
    FighterView::AnimaIgnoreTime(value);
    if (horseAnimator) horseAnimator->usesUnscaledTime = value;
}

void LordView::SetAllRenderLayer(int layer) {
    FighterView::SetAllRenderLayer(layer);
    for (Renderer* renderer : horseRenderList) renderer->gameObject->layer = layer;
}

// Switches the model and the horse but not the lord's own object, which carries the Lord component
// and has to go on working while the beast is shown.
void LordView::SetVisible(bool value) {
    body.model->SetActive(value);
    if (horseAnimator) horseAnimator->gameObject->SetActive(value);
}

static constexpr const char* NullLord = "NullLord";

// Expects a LordView on the created object. Build adds one to each model, including the
// placeholder that is used when the requested model can't be created.
Lord* GameFactory::CreateLord(int lordId, int lordStage, int horseId) {
    GameObject* object = CreateObjectOrPlaceholder(LordFolder, Format(LordNamePattern, lordId, lordStage), NullLord,
                                                   "无法加载主公预制件，PrefabName:");
    auto* lord = object->Add<Lord>();
    auto* view = object->Get<LordView>();
    HorseView* horse = CreateHorse(horseId);
    horse->gameObject->SetParent(view->horsePos);
    view->horseAnimator = horse->anima;
    view->horseRenderList = horse->rendererList;
    return lord;
}

static void Build(GameObject& root, const Seal& seal, int stage) {
    auto* view = root.Add<LordView>();
    view->CreateBody(seal);
    view->body.piece->ringColor = Skin::StageColor(2 * stage);  // heroes have twice as many upgrade stages as lords
    view->horsePos = GameObject::Create("horsePos", &root);
}

// Models are named "Lord1Stage3": the lord's type and upgrade stage.
static const TemplateFamily lords(GameFactory::LordFolder, [](std::string_view name) -> Templates::Builder {
    if (name == NullLord) return [](GameObject& root) { Build(root, {"主", Ink::Red}, 0); };
    // Compares the name with each valid combination instead of parsing it, so only configured
    // lords and stages from 1 to LordMaxStage match.
    for (const auto& [id, config] : ConfigManager::lordData.ConfigMap()) {
        for (int stage = 1; stage <= LordConfig::LordMaxStage; ++stage) {
            if (name != Format(GameFactory::LordNamePattern, id, stage)) continue;
            // The seal and the stage are captured by value, because the builder outlives this
            // loop.
            return [seal = Skin::SealOf(config.iconName), stage](GameObject& root) { Build(root, seal, stage); };
        }
    }
    return {};
});
