#pragma once
#include <string>
#include <vector>

#include "app/EventManager.h"
#include "platform/ui/Widget.h"

class BaseSkill;
class Fighter;

// Announces the great casts: a slip of paper with the skill's name, signed with its caster's seal, hangs down for a
// moment. Ours are white and hang on the left, theirs are black and hang on the right.
class CastSlips : public Widget {
public:
    void Announce(const Fighter* caster, const BaseSkill* skill);
    std::vector<std::string> Shown() const;  // the names, oldest first

    void OnAnimate() override;
    void Draw(Painter& painter) override;

private:
    struct Slip {
        std::string name, sign;
        bool isOurs = true;
        int place = 0;  // from the middle of the screen
        float age = 0;
    };
    void OnCreate() override;
    void OnCast(BaseEventBody& info);
    void OnUltimate(BaseEventBody& info);
    static void DrawSlip(Painter& painter, const Slip& slip);

    std::vector<Slip> m_slips;
};
