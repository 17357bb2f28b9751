/*
 * Small components that change how renderers and particles are drawn, by writing to their
 * materials or settings. Some act once when created, one after each enabling, and others every
 * frame or when a flag is set; the tweens write a value blended by a factor.
 */
#include "app/fx/DrawAdjusters.h"

#include "app/EngineUtils.h"
#include "platform/scene/Time.h"
#include "platform/ui/Widget.h"

void AdjustRenderQueue::OnCreate() {
    for (Renderer* renderer : gameObject->FindAllInSubtree<Renderer>()) {
        for (Material& material : renderer->Materials()) material.renderQueue += adjustRenderQueue;
    }
}

void SetRenderQueue::OnCreate() {
    for (Renderer* renderer : gameObject->FindAllInSubtree<Renderer>()) {
        // Sets an absolute queue on the first material only, whereas AdjustRenderQueue shifts
        // every material.
        if (!renderer->Materials().empty()) renderer->Materials().front().renderQueue = targetRenderQueue;
    }
}

void UIEffectRQAdjust::OnEnable() {
    // Waits until the widget has its final depth, which a window can still change while it opens.
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(0.05f, [this] { SetRQ(); }));
}

void UIEffectRQAdjust::SetRQ() {
    // The widget may be gone by the time the delay ends.
    if (!Exists(targetWidget)) return;
    for (Renderer* renderer : gameObject->FindAllInSubtree<Renderer>(true)) {
        for (Material& material : renderer->Materials()) {
            // Assigned, not added, so enabling again doesn't accumulate: depth 20 and adjustment 5
            // give 25 each time.
            material.renderQueue = targetWidget->depth + adjustRenderQueue;
        }
    }
}

void UVAnimaEffect::OnFrame() {
    if (!target || target->Materials().empty()) return;
    const double time = ignoreTimeScale ? Time::RealNow() : Time::Now();
    // Computed from the total time, not summed per frame: speed 0.5 at 10 seconds gives 5.
    target->Materials().front().textureOffset = {static_cast<float>(time * xSpeed), static_cast<float>(time * ySpeed)};
}

void StretchParticle::Stretch(float factor) {
    for (Particles* particles : targetList) particles->beamLengthScale = factor * unit;
}

void ParticleDelay::OnFrame() {
    // The flag works as a trigger: it is cleared as it is read, so setting it again applies the
    // delay once more.
    if (!std::exchange(StartSet, false)) return;
    for (Particles* particles : gameObject->FindAllInSubtree<Particles>()) particles->startDelay = Delay;
}

void MatReplaceTool::OnFrame() {
    if (!std::exchange(start, false)) return;
    for (Renderer* renderer : gameObject->FindAllInSubtree<Renderer>()) {
        // Keeps the number of material slots and fills each with srcMat.
        renderer->SetMaterials(std::vector(renderer->Materials().size(), srcMat));
    }
}

void TweenMatFloat::Apply(float factor) {
    auto* renderer = Get<Renderer>();
    if (!renderer || renderer->Materials().empty()) return;
    renderer->Materials().front().numbers[tweenPropertyName] = from + (to - from) * factor;
}

void TweenCustomColor::Apply(float factor) {
    auto* renderer = Get<Renderer>();
    if (!renderer || renderer->Materials().empty()) return;
    std::vector<Material>& materials = renderer->Materials();
    // An index past the end falls back to the last material. The check for an empty list must come
    // first, since size() - 1 would wrap around at 0.
    const size_t index = std::min(targetMatIndex, materials.size() - 1);
    materials[index].colorsByName[colorProperty] = Color::Mix(from, to, factor);
}
