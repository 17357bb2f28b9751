/*
 * Turns a skill's view type into the object that shows its effects and reports hits.
 * CreateSkillView picks a subclass, and NormalSkill then calls its Show with a handler that
 * applies the skill to one fighter. The subclasses differ in where the effect appears and in
 * whether they pass the handler on to the effect's hit event. They read the targets and the effect
 * name from the owning skill, so its target lists must be filled before Show.
 */
#include "skills/legacy/BaseSkillEntity.h"

#include "app/EngineUtils.h"
#include "app/fx/EffectController.h"
#include "app/fx/EffectPool.h"
#include "app/fx/MoveInLine.h"
#include "battle/fighter/Fighter.h"
#include "skills/FlyToFighter.h"
#include "skills/legacy/NormalSkill.h"

// Returns null for an empty name, so callers must test the result before they use the effect.
EffectController* BaseSkillEntity::ShowEffect(GameObject* point, const std::string& name, std::function<void()> onEnd) {
    if (name.empty()) {
        if (onEnd) onEnd();
        return nullptr;
    }
    EffectController* effect = EffectPool::GetEffect(name);
    effect->ShowAt(point, std::move(onEnd));
    return effect;
}

// Reached for view types without a subclass of their own, since CreateSkillView falls back to the
// base class.
void BaseSkillEntity::Show(Handler) {
    EngineUtils::LogError("error skill view type");
}

namespace {

// Returns a callback for the effect's hit event that calls the handler for every target.
std::function<void()> ForEachTarget(NormalSkill* skill, BaseSkillEntity::Handler handler) {
    // Captures the skill and not its target list, so the handler runs on whatever actTarget holds
    // when the effect hits.
    return [skill, handler = std::move(handler)] {
        // Loops over a copy because the handler can launch the skill's next cast, which clears and
        // refills actTarget and would invalidate the iterators.
        for (Fighter* each : std::vector(skill->actTarget)) handler(each);
    };
}

struct FlyToTargetSkillEntity : BaseSkillEntity {
    using BaseSkillEntity::BaseSkillEntity;
    void Show(Handler) override {  // only shows the effect: hits by a projectile aren't implemented
        for (size_t i = 0; i < m_owner->actTarget.size(); ++i) {
            EffectController* effect = EffectPool::GetEffect(m_owner->row->mainEffectName);
            effect->gameObject->GetOrAdd<FlyToFighter>();
            effect->ShowAt(nullptr);
        }
    }
};

struct ShowAtPointSkillEntity : BaseSkillEntity {
    using BaseSkillEntity::BaseSkillEntity;
    // Plays one effect per target, and each effect's hit calls the handler for its own fighter
    // alone.
    void Show(Handler handler) override {
        for (Fighter* each : std::vector(m_owner->actTarget))
            EffectPool::GetEffect(m_owner->row->mainEffectName)->ShowAt(each->gameObject, {}, [=] { handler(each); });
    }
};

struct PointTargetAoeSkillEntity : BaseSkillEntity {
    using BaseSkillEntity::BaseSkillEntity;
    // Plays a single effect on the first chosen fighter, but its hit applies to everyone in
    // actTarget.
    void Show(Handler handler) override {
        if (m_owner->canChooseTarget.empty()) return;
        EffectPool::GetEffect(m_owner->row->mainEffectName)
            ->ShowAt(m_owner->canChooseTarget[0]->gameObject, {}, ForEachTarget(m_owner, std::move(handler)));
    }
};

struct NoTargetAoeSkillEntity : BaseSkillEntity {
    using BaseSkillEntity::BaseSkillEntity;
    void Show(Handler handler) override {
        const auto& targets = m_owner->actTarget;
        // Without this return, an empty list would place the effect at the world origin.
        if (targets.empty()) return;
        glm::vec3 center(0);
        // Sums each position's share to get the average: targets at x = 2 and x = 6 contribute 1
        // and 3, so the effect appears at x = 4.
        for (const Fighter* each : targets) center += each->gameObject->Position() / static_cast<float>(targets.size());
        EffectPool::GetEffect(m_owner->row->mainEffectName)
            ->ShowAt(center, glm::quat(1, 0, 0, 0), {}, ForEachTarget(m_owner, std::move(handler)));
    }
};

struct LineColliderSKillEntity : BaseSkillEntity {
    using BaseSkillEntity::BaseSkillEntity;
    void Show(Handler) override {  // only shows the effect: hits by a projectile aren't implemented
        EffectController* effect = EffectPool::GetEffect(m_owner->row->mainEffectName);
        effect->ShowAt(m_owner->actor->gameObject);
        if (!effect->Get<MoveInLine>()) EngineUtils::LogError("No MoveInLine in the effect");
    }
};

// For skills without effects of their own: only the caster's animation is shown.
struct AnimaEffectSkillEntity : BaseSkillEntity {
    using BaseSkillEntity::BaseSkillEntity;
    void Show(Handler) override {}
};
struct ActorContinusSKillEntity : AnimaEffectSkillEntity {
    using AnimaEffectSkillEntity::AnimaEffectSkillEntity;
};

}  // namespace

std::unique_ptr<BaseSkillEntity> BaseSkillEntity::CreateSkillView(SkillViewType type, NormalSkill* owner) {
    switch (type) {
        case SkillViewType::FlyToPoint: return std::make_unique<FlyToTargetSkillEntity>(owner);
        case SkillViewType::ShowAtPoint: return std::make_unique<ShowAtPointSkillEntity>(owner);
        case SkillViewType::PointTargetAoe: return std::make_unique<PointTargetAoeSkillEntity>(owner);
        case SkillViewType::NonTargetAoe: return std::make_unique<NoTargetAoeSkillEntity>(owner);
        case SkillViewType::AlongTheRoad: return std::make_unique<LineColliderSKillEntity>(owner);
        case SkillViewType::ActorContinusSkill: return std::make_unique<ActorContinusSKillEntity>(owner);
        case SkillViewType::AnimaEffect: return std::make_unique<AnimaEffectSkillEntity>(owner);
        default: return std::make_unique<BaseSkillEntity>(owner);
    }
}
