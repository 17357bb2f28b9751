#pragma once
#include <functional>
#include <memory>
#include <string>

class EffectController;
class Fighter;
class GameObject;
class NormalSkill;
enum class SkillViewType;

// Shows the effects of a table-driven skill and calls a handler for each target that is hit.
class BaseSkillEntity {
public:
    using Handler = std::function<void(Fighter*)>;

    static std::unique_ptr<BaseSkillEntity> CreateSkillView(SkillViewType type, NormalSkill* owner);

    explicit BaseSkillEntity(NormalSkill* owner) : m_owner(owner) {}
    virtual ~BaseSkillEntity() = default;
    virtual void Show(Handler handler);
    virtual void StopShow() {}
    virtual void ChangeEffectLayer(int /*layer*/) {}

protected:
    // Shows an effect at the point and calls onEnd when the effect ends, or immediately if the effect name is empty.
    static EffectController* ShowEffect(GameObject* point, const std::string& name, std::function<void()> onEnd);

    NormalSkill* m_owner;
};
