#pragma once
#include <functional>
#include <memory>
#include <string>

class EffectController;
class Fighter;
class GameObject;
class NormalSkill;
enum class SkillViewType;

// How a skill that is told by rows alone is seen, and when it reaches its targets.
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
    // The end comes at once without a name.
    static EffectController* ShowEffect(GameObject* point, const std::string& name, std::function<void()> onEnd);

    NormalSkill* m_owner;
};
