#pragma once
#include "app/BaseEventBody.h"

class Fighter;

enum class HurtType { None = 0, NormalAttackHurt = 1, PhysicalSkillHurt = 2, MagicSkillHurt = 3, DebuffHurt = 4 };

// Damage that is about to be applied. The victim is the sender of the event; listeners may change the amount and the
// flags.
class HurtEventBody : public BaseEventBody {
public:
    HurtEventBody(HurtType hurtType, Fighter* hurtFrom, BaseGameEntity* dispatcher, int hurtNum, bool isCrit,
                  bool isDodge, CustomEventType myType)
        : BaseEventBody(myType, dispatcher),
          hurtType(hurtType),
          hurtNum(hurtNum),
          isCrit(isCrit),
          isDodge(isDodge),
          hurtFrom(hurtFrom) {}

    HurtType hurtType;
    int hurtNum;
    bool isCrit;
    bool isDodge;
    Fighter* hurtFrom;  // null if the damage has no source; the source may already be dead
};
