#pragma once
#include "skills/BaseSkill.h"

// A skill of the lord's beast that lasts as long as he is transformed, without a clip of its own: it begins with
// OnCastBegin and ends with Deactive. Its main effect is shown for as long.
class SustainedSkill : public BaseSkill {
public:
    bool StartAct() override {
        KeepWhileCasting(ShowEffect(main, m_actor));
        CastBegin();
        return true;
    }
};
