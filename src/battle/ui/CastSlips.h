#pragma once
#include <string>
#include <vector>

#include "app/EventManager.h"
#include "platform/ui/Widget.h"

class BaseSkill;
class Fighter;

// Shows the name of a special skill when it is cast, on a slip with the caster's seal: white on the left for the
// player's side, black on the right for the enemy.
class CastSlips : public Widget {
public:
    void AddSlip(const Fighter* caster, const BaseSkill* skill);
    std::vector<std::string> VisibleNames() const;  // names of the displayed skills, oldest first

    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    struct NameSlip {
        std::string name, sealText;
        bool isOnPlayerSide = true;
        const Fighter* caster = nullptr;  // may already be destroyed
        int slot = 0;                     // place among the slips of its side
        float age = 0;
    };
    void OnCreate() override;
    void OnCast(BaseEventBody& info);
    void OnTargetChoice(BaseEventBody& info);
    struct Area {
        glm::vec2 center, size;
    };
    static Area AreaOf(const NameSlip& slip);  // relative to the widget
    static void DrawSlip(Painter& painter, const NameSlip& slip, float width);

    std::vector<NameSlip> m_nameSlips;
    const BaseSkill* m_announcedSkill = nullptr;  // skill whose name was shown at the beginning of its target choice
};
