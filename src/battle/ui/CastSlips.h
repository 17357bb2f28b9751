#pragma once
#include <string>
#include <vector>

#include "app/EventManager.h"
#include "platform/ui/Widget.h"

class BaseSkill;
class Fighter;

// Shows the name of a special skill when it is cast, on a hanging slip with the caster's seal: white on the left for
// the player's side, black on the right for the enemy.
class CastSlips : public Widget {
public:
    void Announce(const Fighter* caster, const BaseSkill* skill);
    std::vector<std::string> Shown() const;  // names of the displayed skills, oldest first

    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    struct Slip {
        std::string name, sign;
        bool isOurs = true;
        int place = 0;  // place among the slips of its side, counted from the centre of the screen
        float age = 0;
    };
    void OnCreate() override;
    void OnCast(BaseEventBody& info);
    void OnUltimate(BaseEventBody& info);
    static void DrawSlip(Painter& painter, const Slip& slip);

    std::vector<Slip> m_slips;
};
